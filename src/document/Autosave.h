#pragma once

#include <functional>

#include <QObject>
#include <QThreadPool>

#include "document/NativeFile.h"

// Where backup copies go: the folder of the settings, or the program's own.
QString BackupFolder();
QString OwnBackupFolder();

// Writes backup copies of a document, which stay, on a thread of its own, from page states that never change.
class Autosave final : public QObject {
public:
  // The function is called in the thread of this object.
  explicit Autosave(std::function<void(const QString& reason)> failed);
  ~Autosave() override;

  void Write(const DocumentContents& contents, const QString& documentPath);
  void WaitUntilWritten() { m_worker.waitForDone(); }

private:
  const std::function<void(const QString& reason)> m_failed;
  // One thread, so that copies are written in their order.
  QThreadPool m_worker;
};
