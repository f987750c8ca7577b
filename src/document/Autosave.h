#pragma once

#include <functional>
#include <optional>

#include <QDateTime>
#include <QObject>
#include <QThreadPool>

#include "document/NativeFile.h"

// A backup copy with work that was never saved: its program ended without closing the document.
struct RecoverableCopy {
  QString path;
  // Empty for a document that was never saved.
  QString documentPath;
  QDateTime written;
};

// Where backup copies go: the folder of the settings, or the program's own.
QString BackupFolder();
// The newest one there; none while everything was closed in order.
std::optional<RecoverableCopy> FindRecoverableCopy();
// Its work is in an open document again. Later copies may replace it.
void ForgetRecoverableCopy(const RecoverableCopy& copy);
// The user doesn't want it. It is not offered again, but an answer given in haste must not cost the work: it
// stays in the folder under a name that no later copy takes. The answer is its path.
QString SetAsideRecoverableCopy(const RecoverableCopy& copy);

// Writes backup copies of a document on a thread of its own, from page states that never change.
//
// While a copy holds work that is saved nowhere else, a note lies beside it that this program keeps locked.
// The system releases the lock when the program ends, however it ends: a note without a lock tells the next
// start about a crash.
class Autosave final : public QObject {
public:
  // The function is called in the thread of this object.
  explicit Autosave(std::function<void(const QString& reason)> failed);
  ~Autosave() override;

  void Write(const DocumentContents& contents, const QString& documentPath, bool hasUnsavedWork);
  // The document was saved, closed or given up.
  void NothingUnsaved();
  void WaitUntilWritten() { m_worker.waitForDone(); }

private:
  class Note;

  const std::function<void(const QString& reason)> m_failed;
  std::unique_ptr<Note> m_note;
  // One thread, so that copies are written in their order.
  QThreadPool m_worker;
};
