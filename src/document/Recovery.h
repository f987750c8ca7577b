#pragma once

#include <atomic>
#include <chrono>
#include <functional>
#include <memory>
#include <vector>

#include <QDateTime>
#include <QFile>
#include <QObject>
#include <QThreadPool>
#include <QTimer>

#include "document/NativeFile.h"

// Copies of unsaved work, so that a crash or a power cut costs seconds. Beside each of them lie its pictures,
// which are written once, and a note that its program keeps locked. The system releases the lock when the
// program ends, however it ends: a note without a lock tells the next start about a crash.

// The document that a copy belongs to.
struct RecoveredDocument {
  // Empty when it was never saved.
  QString path;
  // What its file had when it was last read or written.
  QDateTime fileTime;

  QString Title() const;
  // The file is another by now: something else was saved there.
  bool HasFileChanged() const;

  bool operator==(const RecoveredDocument&) const = default;
};

struct RecoverableCopy {
  QString path;
  RecoveredDocument document;
  QDateTime written;
};

// What waits, the newest first; nothing while everything was closed in order.
std::vector<RecoverableCopy> FindRecoverableCopies();
// The user doesn't want it. See RecoveryNote::SetAside().
QString SetAsideRecoverableCopy(const RecoverableCopy& copy);

// A copy with its pictures and its note, which nobody else has while this lives.
class RecoveryNote {
public:
  // Null when the folder can't be written to. The former one, if any, goes when the new copy is there.
  static std::unique_ptr<RecoveryNote> Make(const RecoveredDocument& document,
                                            std::shared_ptr<RecoveryNote> former = nullptr);
  // Null when another program has it.
  static std::unique_ptr<RecoveryNote> Take(const RecoverableCopy& copy);

  // False when somebody emptied the folder: then nobody would find the copy.
  bool IsThere() const;
  const QString& CopyPath() const { return m_copyPath; }
  const RecoveredDocument& Document() const { return m_document; }
  // Empty when that went well, else the reason why the former copy stays.
  QString WriteCopy(const DocumentContents& contents, PicturesBeside& pictures);
  // The work is saved. Its pictures stay for the next copy.
  void DiscardCopy();
  // Nothing of it is wanted.
  void Discard();
  // It is not offered again, but an answer given in haste must not cost the work: the copy goes to the backup
  // copies under a name that none of them takes; one that can't be read goes as it is. On any thread. Empty
  // when that went well, else the reason why it stays.
  QString SetAside(const QDateTime& written);

private:
  RecoveryNote(const QString& copyPath, const RecoveredDocument& document);
  // Null when the name is taken.
  static std::unique_ptr<RecoveryNote> MakeAt(const QString& copyPath, const RecoveredDocument& document);
  // The folder was emptied, and another program has the name since.
  bool IsNameOfAnother() const { return HasName() && !IsThere(); }
  // Asks the disk each time, on any thread.
  bool HasName() const { return QFile::exists(m_file.fileName()); }
  QString WriteText();
  void DiscardFormer();

  const QString m_copyPath;
  const RecoveredDocument m_document;
  QFile m_file;
  std::shared_ptr<RecoveryNote> m_former;
};

// Keeps the copy of one open document at most ten seconds behind it, from page states that never change, on a
// thread of its own.
class Recovery final : public QObject {
public:
  struct Work {
    DocumentContents contents;
    RecoveredDocument document;
  };

  // Both functions are called in the thread of this object.
  Recovery(std::function<Work()> read, std::function<void(const QString& reason)> failed);
  // Whatever is unsaved now is given up.
  ~Recovery() override;

  void WorkChanged();
  void WriteNow();
  // The document was saved.
  void NothingUnsaved();
  // It was closed or given up.
  void StartAnew();
  // Goes on with the copy of work that was just opened again.
  void GoOnWith(std::unique_ptr<RecoveryNote> note) { m_note = std::move(note); }
  void WaitUntilWritten() { m_worker.waitForDone(); }

private:
  void TellFailure(const QString& reason);

  const std::function<Work()> m_read;
  const std::function<void(const QString& reason)> m_failed;
  QString m_lastReason;
  std::shared_ptr<RecoveryNote> m_note;
  QTimer m_timer;
  // The last copy that was like the next one will be.
  std::atomic<std::chrono::milliseconds> m_took = std::chrono::milliseconds(0);
  std::atomic<int> m_waiting = 0;
  // One thread, so that copies are written in their order. The last member: it ends first.
  QThreadPool m_worker;
};
