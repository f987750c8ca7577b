#include "document/Autosave.h"

#include <QDir>

#include "platform/LibraryFolders.h"
#include "platform/Settings.h"

namespace {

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

}  // namespace

QString OwnBackupFolder() { return CurrentLibraryRoots().user + QStringLiteral("/backup"); }

// What somebody typed may begin at home, as in a terminal or by itself.
QString BackupFolder() {
  const QString& chosen = CurrentSettings().autosaveFolder;
  if (chosen.isEmpty()) return OwnBackupFolder();
  return QDir::home().filePath(chosen.startsWith(QLatin1String("~/")) ? chosen.sliced(2) : chosen);
}

Autosave::Autosave(std::function<void(const QString& reason)> failed) : m_failed(std::move(failed)) {
  m_worker.setMaxThreadCount(1);
}

Autosave::~Autosave() { m_worker.waitForDone(); }

void Autosave::Write(const DocumentContents& contents, const QString& documentPath) {
  QDir().mkpath(BackupFolder());
  QString path = CopyPath(documentPath, 1);
  // Earlier versions kept unsaved work here, too. It waits for its owner.
  for (int number = 2; QFile::exists(path + QStringLiteral(".unsaved")); ++number)
    path = CopyPath(documentPath, number);
  m_worker.start([this, contents, path] {
    const QString reason = SaveDocumentFile(contents, path);
    if (!reason.isEmpty()) QMetaObject::invokeMethod(this, [this, reason] { m_failed(reason); });
  });
}
