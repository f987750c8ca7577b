#include "document/Recovery.h"

#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <QDir>
#include <QFile>
#include <QJsonDocument>
#include <QJsonObject>
#include <QObject>

#include "document/Autosave.h"
#include "document/PicturesBeside.h"
#include "platform/FileReplacement.h"
#include "platform/LibraryFolders.h"

namespace {

using namespace std::chrono_literals;

const QString kNoteEnding = QStringLiteral(".unsaved");
constexpr QIODevice::OpenMode kToWrite = QIODevice::ReadWrite | QIODevice::Unbuffered;
const QString kPath = QStringLiteral("document"), kTime = QStringLiteral("fileTime");

QString RecoveryFolder() { return CurrentLibraryRoots().user + QStringLiteral("/recovery"); }

bool Lock(const QFile& file) { return flock(file.handle(), LOCK_EX | LOCK_NB) == 0; }

// Some disks lock only what is open for writing; others can only be read any more, after an error.
bool OpenToLock(QFile& note) {
  return (note.open(kToWrite | QIODevice::ExistingOnly) || note.open(QIODevice::ReadOnly)) && Lock(note);
}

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

// What programs left that were killed while they wrote a copy.
void RemovePartsOfCopies() {
  const QDir folder(RecoveryFolder());
  for (const QFileInfo& part : folder.entryInfoList({QStringLiteral("*.kqf.??????")}, QDir::Files)) {
    QFile note(folder.filePath(part.completeBaseName() + kNoteEnding));
    if (!note.exists() || OpenToLock(note)) QFile::remove(part.filePath());
  }
}

// A name that none of the backup copies takes.
QString NewBackupPath(const RecoveredDocument& document, const QDateTime& written) {
  const QDir folder(BackupFolder());
  folder.mkpath(QStringLiteral("."));
  const QString name = ShortName(document) + u' ' + written.toString(QStringLiteral("yyyy-MM-dd hh.mm.ss"));
  QString path = folder.filePath(name + QStringLiteral(".kqf"));
  for (int number = 2; QFile::exists(path); ++number)
    path = folder.filePath(QStringLiteral("%1 %2.kqf").arg(name).arg(number));
  return path;
}

// The file last: until then nobody takes it for whole.
QString CopyWithPictures(const QString& from, const QString& to) {
  const QString reason = PicturesBeside(from).CopyTo(PicturesBeside(to));
  return reason.isEmpty() && !ShareFile(from, to) ? CopyFile(from, to) : reason;
}

void AddCopiesIn(const QString& path, bool isOfBackups, std::vector<RecoverableCopy>& copies) {
  const QDir folder(path);
  for (const QFileInfo& note : folder.entryInfoList({u'*' + kNoteEnding}, QDir::Files)) {
    QFile file(note.filePath());
    if (!OpenToLock(file)) continue;
    const QFileInfo copy(note.filePath().chopped(kNoteEnding.size()));
    // The program ended before it had written one. Among the backups an older one may lie there.
    const bool isMissing = !copy.exists() || (isOfBackups && copy.lastModified() < note.lastModified());
    if (isMissing) {
      PicturesBeside(copy.filePath()).Remove();
      file.remove();
    } else {
      copies.push_back({copy.filePath(), ReadNote(file.readAll(), note.lastModified()), copy.lastModified()});
    }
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
  RemovePartsOfCopies();
  std::vector<RecoverableCopy> copies;
  AddCopiesIn(RecoveryFolder(), false, copies);
  // Where earlier versions kept theirs.
  AddCopiesIn(BackupFolder(), true, copies);
  std::ranges::sort(copies, std::greater(), &RecoverableCopy::written);
  return copies;
}

QString SetAsideRecoverableCopy(const RecoverableCopy& copy) {
  const std::unique_ptr<RecoveryNote> note = RecoveryNote::Take(copy);
  return note ? note->SetAside(copy.written) : QObject::tr("Another window has opened it.");
}

// --- Notes ---

RecoveryNote::RecoveryNote(const QString& copyPath, const RecoveredDocument& document)
    : m_copyPath(copyPath), m_document(document), m_file(copyPath + kNoteEnding) {}

std::unique_ptr<RecoveryNote> RecoveryNote::MakeAt(const QString& copyPath,
                                                   const RecoveredDocument& document) {
  std::unique_ptr<RecoveryNote> note(new RecoveryNote(copyPath, document));
  // A program that starts just now may take it for what a crash left.
  const bool isOurs =
      note->m_file.open(kToWrite | QIODevice::NewOnly) && Lock(note->m_file) && note->m_file.exists();
  return isOurs ? std::move(note) : nullptr;
}

std::unique_ptr<RecoveryNote> RecoveryNote::Make(const RecoveredDocument& document,
                                                 std::shared_ptr<RecoveryNote> former) {
  const QDir folder(RecoveryFolder());
  folder.mkpath(QStringLiteral("."));
  if (former && !former->IsThere()) {
    // Whatever is left of its copy is written again.
    if (std::unique_ptr<RecoveryNote> note = MakeAt(former->m_copyPath, document)) return note;
    former = nullptr;
  }
  constexpr int kMostCopies = 1000;
  for (int number = 1; number <= kMostCopies; ++number) {
    const QString path = folder.filePath(QStringLiteral("%1 %2.kqf").arg(ShortName(document)).arg(number));
    // Whatever is there belongs to another document, or waits for the next start.
    std::unique_ptr<RecoveryNote> note = QFile::exists(path) ? nullptr : MakeAt(path, document);
    if (!note) continue;
    note->m_former = std::move(former);
    return note;
  }
  return nullptr;
}

std::unique_ptr<RecoveryNote> RecoveryNote::Take(const RecoverableCopy& copy) {
  std::unique_ptr<RecoveryNote> note(new RecoveryNote(copy.path, copy.document));
  if (!OpenToLock(note->m_file)) return nullptr;
  if (QFileInfo(copy.path).dir() == QDir(RecoveryFolder())) return note;
  // Backup copies stay where they are.
  std::unique_ptr<RecoveryNote> own = Make(copy.document);
  if (!own || !own->WriteText().isEmpty() || !QFile::copy(copy.path, own->CopyPath())) return nullptr;
  note->m_file.remove();
  return own;
}

bool RecoveryNote::IsThere() const {
  struct stat file {};
  return HasName() && fstat(m_file.handle(), &file) == 0 && file.st_nlink > 0;
}

// On the disk before the copy, which would belong to no document without it.
QString RecoveryNote::WriteText() {
  if (m_file.size() > 0) return {};
  const QByteArray text = TextOf(m_document);
  if (m_file.write(text) == text.size()) {
    fsync(m_file.handle());
    return {};
  }
  const QString reason = m_file.errorString();
  m_file.resize(0);
  return reason;
}

QString RecoveryNote::WriteCopy(const DocumentContents& contents, PicturesBeside& pictures) {
  QString reason = WriteText();
  if (reason.isEmpty()) reason = SaveDocumentFile(contents, m_copyPath, pictures);
  if (reason.isEmpty()) DiscardFormer();
  return reason;
}

void RecoveryNote::DiscardFormer() {
  if (m_former) std::exchange(m_former, nullptr)->Discard();
}

void RecoveryNote::DiscardCopy() {
  DiscardFormer();
  if (!IsNameOfAnother()) QFile::remove(m_copyPath);
}

// The note last: until then the next start brings this to its end.
void RecoveryNote::Discard() {
  DiscardCopy();
  if (IsNameOfAnother()) return;
  PicturesBeside(m_copyPath).Remove();
  m_file.remove();
}

QString RecoveryNote::SetAside(const QDateTime& written) {
  const QString path = NewBackupPath(m_document, written);
  const ReadResult work = LoadDocumentFile(m_copyPath);
  const QString reason =
      work.IsGood() ? SaveDocumentFile(work.contents, path) : CopyWithPictures(m_copyPath, path);
  if (reason.isEmpty()) Discard();
  return reason;
}

// --- The copy of an open document ---

Recovery::Recovery(std::function<Work()> read, std::function<void(const QString& reason)> failed)
    : m_read(std::move(read)), m_failed(std::move(failed)) {
  m_timer.setSingleShot(true);
  connect(&m_timer, &QTimer::timeout, this, &Recovery::WriteNow);
  m_worker.setMaxThreadCount(1);
}

Recovery::~Recovery() {
  StartAnew();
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
  if (!m_note || m_note->Document() != work.document || !m_note->IsThere()) {
    std::unique_ptr<RecoveryNote> note = RecoveryNote::Make(work.document, m_note);
    if (!note) return TellFailure(QObject::tr("%1 can't be written to.").arg(RecoveryFolder()));
    m_note = std::move(note);
  }
  ++m_waiting;
  m_worker.start([this, contents = std::move(work.contents), note = m_note] {
    const auto start = std::chrono::steady_clock::now();
    PicturesBeside pictures(note->CopyPath());
    const QString reason = note->WriteCopy(contents, pictures);
    // New pictures take their time once.
    const bool isLikeTheNext = !reason.isEmpty() || !pictures.AreSomeNew();
    if (isLikeTheNext)
      m_took = std::chrono::ceil<std::chrono::milliseconds>(std::chrono::steady_clock::now() - start);
    --m_waiting;
    QMetaObject::invokeMethod(this, [this, reason] { TellFailure(reason); });
  });
}

// Once for each reason, not every ten seconds.
void Recovery::TellFailure(const QString& reason) {
  if (std::exchange(m_lastReason, reason) != reason && !reason.isEmpty()) m_failed(reason);
}

void Recovery::NothingUnsaved() {
  m_timer.stop();
  // After copies that are still being written.
  if (m_note) m_worker.start([note = m_note] { note->DiscardCopy(); });
}

void Recovery::StartAnew() {
  m_timer.stop();
  if (m_note) m_worker.start([note = std::exchange(m_note, nullptr)] { note->Discard(); });
}
