#include "document/Autosave.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <QDir>
#include <QFile>

#include "platform/LibraryFolders.h"
#include "platform/Settings.h"

namespace {

const QString kNoteEnding = QStringLiteral(".unsaved");

// Never the document's own file, also where backups go to its folder.
QString CopyPath(const QString& documentPath, int number) {
  const QFileInfo document(documentPath);
  QString name = documentPath.isEmpty() ? QStringLiteral("Untitled") : document.completeBaseName();
  if (number > 1) name += QStringLiteral(" %1").arg(number);
  const QDir folder(BackupFolder());
  if (!documentPath.isEmpty() && document.dir().canonicalPath() == folder.canonicalPath())
    name += QStringLiteral(".backup");
  return folder.filePath(name + QStringLiteral(".kqf"));
}

bool Lock(const QFile& file) { return flock(file.handle(), LOCK_EX | LOCK_NB) == 0; }

}  // namespace

// Says that a copy holds work that is saved nowhere else.
class Autosave::Note {
public:
  Note(const QString& copyPath, const QString& documentPath)
      : m_copyPath(copyPath), m_documentPath(documentPath), m_file(copyPath + kNoteEnding) {
    if (!m_file.open(QIODevice::NewOnly | QIODevice::WriteOnly)) return;
    Lock(m_file);
    m_file.write(documentPath.toUtf8());
    m_file.flush();
  }
  ~Note() {
    if (m_file.isOpen()) m_file.remove();
  }

  const QString m_copyPath;
  const QString m_documentPath;

private:
  QFile m_file;
};

QString BackupFolder() {
  const QString& chosen = CurrentSettings().autosaveFolder;
  if (!chosen.isEmpty()) return chosen;
  return CurrentLibraryRoots().user + QStringLiteral("/backup");
}

std::optional<RecoverableCopy> FindRecoverableCopy() {
  std::optional<RecoverableCopy> newest;
  const QDir folder(BackupFolder());
  for (const QFileInfo& note : folder.entryInfoList({u'*' + kNoteEnding}, QDir::Files)) {
    QFile file(note.filePath());
    if (!file.open(QIODevice::ReadWrite) || !Lock(file)) continue;
    const QFileInfo copy(note.filePath().chopped(kNoteEnding.size()));
    if (!copy.exists() || copy.lastModified() < note.lastModified()) {
      // The program ended before it had written the copy; what lies there is an older one.
      file.remove();
    } else if (!newest || copy.lastModified() > newest->written) {
      newest = {copy.filePath(), QString::fromUtf8(file.readAll()), copy.lastModified()};
    }
  }
  return newest;
}

void ForgetRecoverableCopy(const RecoverableCopy& copy) { QFile::remove(copy.path + kNoteEnding); }

QString SetAsideRecoverableCopy(const RecoverableCopy& copy) {
  const QFileInfo file(copy.path);
  const QString time = copy.written.toString(QStringLiteral("yyyy-MM-dd hh.mm.ss"));
  const QString path = file.dir().filePath(file.completeBaseName() + u' ' + time + QStringLiteral(".kqf"));
  const bool isMoved = QFile::rename(copy.path, path);
  ForgetRecoverableCopy(copy);
  return isMoved ? path : copy.path;
}

Autosave::Autosave(std::function<void(const QString& reason)> failed) : m_failed(std::move(failed)) {
  m_worker.setMaxThreadCount(1);
}

Autosave::~Autosave() { m_worker.waitForDone(); }

void Autosave::NothingUnsaved() { m_note.reset(); }

void Autosave::Write(const DocumentContents& contents, const QString& documentPath, bool hasUnsavedWork) {
  QDir().mkpath(BackupFolder());
  if (m_note && m_note->m_documentPath != documentPath) m_note.reset();
  QString path = m_note ? m_note->m_copyPath : CopyPath(documentPath, 1);
  // A copy with a note of another program, running or crashed, is not ours to replace.
  for (int number = 2; !m_note && QFile::exists(path + kNoteEnding); ++number)
    path = CopyPath(documentPath, number);
  if (!m_note && hasUnsavedWork) m_note = std::make_unique<Note>(path, documentPath);

  m_worker.start([this, contents, path] {
    const QString reason = SaveDocumentFile(contents, path);
    if (!reason.isEmpty()) QMetaObject::invokeMethod(this, [this, reason] { m_failed(reason); });
  });
}
