#include "document/Recovery.h"

#include <sys/file.h>

#include <QDir>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QObject>

#include "document/Autosave.h"
#include "platform/LibraryFolders.h"

namespace {

using namespace std::chrono_literals;

const QString kNoteEnding = QStringLiteral(".unsaved");
const QString kPath = QStringLiteral("document"), kTime = QStringLiteral("fileTime");

QString RecoveryFolder() { return CurrentLibraryRoots().user + QStringLiteral("/recovery"); }

bool Lock(const QFile& file) { return flock(file.handle(), LOCK_EX | LOCK_NB) == 0; }

QByteArray TextOf(const RecoveredDocument& document) {
  return QJsonDocument(QJsonObject{{kPath, document.path}, {kTime, document.fileTime.toMSecsSinceEpoch()}})
      .toJson(QJsonDocument::Compact);
}

// Long names leave no room for what is added to them here.
QString ShortName(const RecoveredDocument& document) {
  constexpr int kLongest = 40;
  return QFileInfo(document.Title()).completeBaseName().left(kLongest);
}

// Earlier versions noted only the document's path, at the first copy after its last save.
RecoveredDocument ReadNote(const QByteArray& text, const QDateTime& noted) {
  if (text.startsWith('{')) {
    const QJsonObject note = QJsonDocument::fromJson(text).object();
    return {note[kPath].toString(), QDateTime::fromMSecsSinceEpoch(note[kTime].toInteger())};
  }
  RecoveredDocument document{QString::fromUtf8(text), {}};
  const QDateTime fileTime = QFileInfo(document.path).lastModified();
  if (fileTime <= noted) document.fileTime = fileTime;
  return document;
}

void AddCopiesIn(const QString& path, bool isOfBackups, std::vector<RecoverableCopy>& copies) {
  const QDir folder(path);
  for (const QFileInfo& note : folder.entryInfoList({u'*' + kNoteEnding}, QDir::Files)) {
    QFile file(note.filePath());
    if (!file.open(QIODevice::ReadWrite) || !Lock(file)) continue;
    const QFileInfo copy(note.filePath().chopped(kNoteEnding.size()));
    // The program ended before it had written one. Among the backups an older one may lie there.
    const bool isMissing = !copy.exists() || (isOfBackups && copy.lastModified() < note.lastModified());
    if (isMissing)
      file.remove();
    else
      copies.push_back({copy.filePath(), ReadNote(file.readAll(), note.lastModified()), copy.lastModified()});
  }
}

}  // namespace

QString RecoveredDocument::Title() const {
  return path.isEmpty() ? QObject::tr("Untitled") : QFileInfo(path).fileName();
}

bool RecoveredDocument::HasFileChanged() const {
  const QFileInfo file(path);
  return !path.isEmpty() && file.exists() && file.lastModified() != fileTime;
}

std::vector<RecoverableCopy> FindRecoverableCopies() {
  std::vector<RecoverableCopy> copies;
  AddCopiesIn(RecoveryFolder(), false, copies);
  // Where earlier versions kept theirs.
  AddCopiesIn(BackupFolder(), true, copies);
  std::ranges::sort(copies, std::greater(), &RecoverableCopy::written);
  return copies;
}

QString SetAsideRecoverableCopy(const RecoverableCopy& copy) {
  const std::unique_ptr<RecoveryNote> note = RecoveryNote::Take(copy);
  if (!note) return copy.path;
  const QString time = copy.written.toString(QStringLiteral("yyyy-MM-dd hh.mm.ss"));
  const QString name = ShortName(copy.document);
  const QDir folder(BackupFolder());
  folder.mkpath(QStringLiteral("."));
  QString path;
  for (int number = 1; path.isEmpty() || QFile::exists(path); ++number)
    path = folder.filePath(name + u' ' + time + (number > 1 ? QStringLiteral(" %1").arg(number) : QString()) +
                           QStringLiteral(".kqf"));
  if (!QFile::rename(note->CopyPath(), path)) return note->CopyPath();
  note->Discard();
  return path;
}

// --- Notes ---

RecoveryNote::RecoveryNote(const QString& copyPath) : m_copyPath(copyPath), m_file(copyPath + kNoteEnding) {}

std::unique_ptr<RecoveryNote> RecoveryNote::Make(const RecoveredDocument& document) {
  const QDir folder(RecoveryFolder());
  folder.mkpath(QStringLiteral("."));
  constexpr int kMostCopies = 1000;
  for (int number = 1; number <= kMostCopies; ++number) {
    const QString path = folder.filePath(QStringLiteral("%1 %2.kqf").arg(ShortName(document)).arg(number));
    std::unique_ptr<RecoveryNote> note(new RecoveryNote(path));
    // Whatever is there belongs to another document, or waits for the next start.
    if (QFile::exists(path) || !note->m_file.open(QIODevice::NewOnly | QIODevice::ReadWrite)) continue;
    Lock(note->m_file);
    note->m_file.write(TextOf(document));
    note->m_file.flush();
    return note;
  }
  return nullptr;
}

std::unique_ptr<RecoveryNote> RecoveryNote::Take(const RecoverableCopy& copy) {
  std::unique_ptr<RecoveryNote> note(new RecoveryNote(copy.path));
  const bool isMine = note->m_file.open(QIODevice::ReadWrite | QIODevice::ExistingOnly) && Lock(note->m_file);
  if (!isMine) return nullptr;
  if (QFileInfo(copy.path).dir() == QDir(RecoveryFolder())) return note;
  // Backup copies stay where they are.
  std::unique_ptr<RecoveryNote> own = Make(copy.document);
  if (!own || !QFile::copy(copy.path, own->CopyPath())) return nullptr;
  note->m_file.remove();
  return own;
}

void RecoveryNote::Discard() {
  QFile::remove(m_copyPath);
  m_file.remove();
}

// --- The copy of an open document ---

Recovery::Recovery(std::function<Work()> read, std::function<void(const QString& reason)> failed)
    : m_read(std::move(read)), m_failed(std::move(failed)) {
  m_timer.setSingleShot(true);
  connect(&m_timer, &QTimer::timeout, this, &Recovery::WriteNow);
  m_worker.setMaxThreadCount(1);
}

Recovery::~Recovery() {
  NothingUnsaved();
  m_worker.waitForDone();
}

void Recovery::WorkChanged() {
  if (m_timer.isActive()) return;
  // The copy is there when ten seconds are over. A slow disk gets four times as long to rest as it worked.
  constexpr std::chrono::milliseconds kUsual = 9s;
  const std::chrono::milliseconds took = m_took;
  m_timer.start(std::max(kUsual - took, 4 * took));
}

void Recovery::WriteNow() {
  m_timer.stop();
  // A slow disk is not given more than it can take.
  if (m_waiting > 0) return WorkChanged();
  Work work = m_read();
  if (!m_note) m_note = RecoveryNote::Make(work.document);
  if (!m_note) return TellFailure(QObject::tr("%1 can't be written to.").arg(RecoveryFolder()));
  ++m_waiting;
  m_worker.start([this, contents = std::move(work.contents), path = m_note->CopyPath()] {
    const auto start = std::chrono::steady_clock::now();
    const QString reason = SaveDocumentFile(contents, path);
    m_took = std::chrono::ceil<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
    --m_waiting;
    QMetaObject::invokeMethod(this, [this, reason] { TellFailure(reason); });
  });
}

// Once for each reason, not every ten seconds.
void Recovery::TellFailure(const QString& reason) {
  if (std::exchange(m_lastReason, reason) != reason && !reason.isEmpty()) m_failed(reason);
}

void Recovery::StartAnew() {
  // The former copy goes when the new one is there.
  const std::shared_ptr<RecoveryNote> former = std::exchange(m_note, nullptr);
  WriteNow();
  if (former) m_worker.start([former] { former->Discard(); });
}

void Recovery::NothingUnsaved() {
  m_timer.stop();
  // After copies that are still being written.
  if (m_note) m_worker.start([note = std::exchange(m_note, nullptr)] { note->Discard(); });
}
