#include "document/Document.h"

#include <sys/stat.h>

#include <QCoreApplication>
#include <QFileInfo>
#include <QThreadPool>
#include <QTimer>

#include "document/EditStep.h"
#include "platform/FreedMemory.h"
#include "platform/KeepForCallers.h"

namespace {

// The last page of a recovery copy may have this name, which nobody types.
const QString kClipboardPage = QStringLiteral("Clipboard\u200B");

dev_t DiskOf(const QString& path) {
  const QFileInfo file(path);
  const QByteArray name = QFile::encodeName(QFileInfo(file.isSymLink() ? file.symLinkTarget() : path).path());
  struct stat folder {};
  return !path.isEmpty() && stat(name.constData(), &folder) == 0 ? folder.st_dev : 0;
}

// What was cut and lies on no page yet would be gone after a crash.
DocumentContents WithClipboard(DocumentContents contents, const std::vector<ObjectPtr>& clipboard) {
  const auto isOnPage = [&](const ObjectPtr& object) {
    return std::ranges::any_of(contents.pages,
                               [&](const auto& page) { return page.state->Find(object->m_id); });
  };
  if (std::ranges::all_of(clipboard, isOnPage)) return contents;
  PageProperties properties;
  properties.name = kClipboardPage;
  contents.pages.push_back({std::make_shared<const PageState>(properties, clipboard), {}});
  return contents;
}

// Empty where there was none.
std::vector<ObjectPtr> TakeClipboard(DocumentContents& contents) {
  if (contents.pages.size() < 2 || contents.pages.back().state->Properties().name != kClipboardPage)
    return {};
  const std::shared_ptr<const PageState> page = contents.pages.back().state;
  contents.pages.pop_back();
  return page->Objects();
}

}  // namespace

CKaliqDoc::CKaliqDoc()
    : m_autosave([this](const QString& reason) {
        m_editsInBackup = -1;
        TellAutosaveFailed(reason);
      }),
      m_recovery(
          [this] {
            return Recovery::Work{WithClipboard(Contents(), m_appClipboard), {m_path, m_fileTime}};
          },
          [this](const QString& reason) { TellAutosaveFailed(reason); }) {
  StartNew();
}

CKaliqDoc::~CKaliqDoc() = default;

template <class Call>
void CKaliqDoc::Tell(Call call) {
  // A listener may leave while it is told.
  for (DocumentListener* listener : std::vector(m_listeners))
    if (std::ranges::find(m_listeners, listener) != m_listeners.end()) call(*listener);
}

void CKaliqDoc::TellPages() {
  for (const auto& page : m_pages) page->m_size = {m_setup.width, m_setup.height};
  Tell([this](DocumentListener& listener) { listener.PagesChanged(*this); });
}

void CKaliqDoc::TellAutosaveFailed(const QString& reason) {
  Tell([&](DocumentListener& listener) { listener.AutosaveFailed(*this, reason); });
}

void CKaliqDoc::SetActivePage(int index) {
  index = std::clamp(index, 0, PageCount() - 1);
  if (index == m_activePage) return;
  m_activePage = index;
  TellPages();
}

std::unique_ptr<Page> CKaliqDoc::MakePage(std::shared_ptr<const PageState> state) {
  auto page = std::make_unique<Page>(std::move(state));
  page->AddListener(this);
  return page;
}

void CKaliqDoc::InsertPage(int index) {
  // Colour and unit are those of the document, the scale is that of the page in front.
  PageProperties properties;
  properties.pageColor = ActivePage().Properties().pageColor;
  properties.measuringUnit = ActivePage().Properties().measuringUnit;
  properties.drawingScale = ActivePage().Properties().drawingScale;
  properties.name = QStringLiteral("new page");
  index = std::clamp(index, 0, PageCount());
  m_pages.insert(m_pages.begin() + index, MakePage(std::make_shared<const PageState>(properties)));
  m_activePage = index;
  SetModified(true);
  TellPages();
}

void CKaliqDoc::RemovePage(int index) {
  if (PageCount() == 1) {
    QSet<ObjectId> ids;
    for (const ObjectPtr& object : ActivePage().State().Objects()) ids.insert(object->m_id);
    EditStep step(ActivePage(), EditReach::Everything);
    step.Remove(ids);
    step.Commit();
  } else {
    // Views let go of it while they are told.
    const std::shared_ptr<Page> removed = std::move(m_pages.at(static_cast<size_t>(index)));
    m_pages.erase(m_pages.begin() + index);
    if (m_cutFrom == removed.get()) m_cutFrom = nullptr;
    m_activePage = std::min(index, PageCount() - 1);
    TellPages();
    KeepForCallers(removed, QCoreApplication::instance());
  }
  SetModified(true);
}

void CKaliqDoc::ClearAppClipboard() {
  m_appClipboard.clear();
  m_areCellsKept = false;
  m_cutFrom = nullptr;
  m_beforeCut = nullptr;
}

void CKaliqDoc::CopyToAppClipboard(const ObjectPtr& object) {
  m_appClipboard.push_back(object);
  m_appClipboardPageSize = ActivePage().m_size;
}

void CKaliqDoc::KeepCells(const ObjectPtr& cells) {
  ClearAppClipboard();
  CopyToAppClipboard(cells);
  m_areCellsKept = true;
}

void CKaliqDoc::KeepPageBeforeCut() {
  m_cutFrom = &ActivePage();
  m_beforeCut = ActivePage().SharedState();
}

void CKaliqDoc::EditPages(EditReach reach, const std::function<void(Page&, EditStep&)>& edit) {
  const int number = Page::NewEdit();
  bool hasChanged = false;
  for (const auto& page : m_pages) {
    EditStep step(*page, reach);
    step.Join(number);
    edit(*page, step);
    hasChanged = step.Commit() || hasChanged;
  }
  if (hasChanged) ActivePage().TakePartIn(number);
}

void CKaliqDoc::EditUndone(Page& from, int edit) {
  for (const auto& page : m_pages) page->UndoEdit(edit);
  TellChangedTogether(edit, false);
  const auto change = m_setupChanges.find(edit);
  if (change == m_setupChanges.end()) return;
  // Where work came after it, it waits though another page has taken it back: then the step before is meant.
  if (m_setup == change->second.after)
    ShowSetup(change->second.before);
  else
    from.Undo();
}

void CKaliqDoc::EditRedone(Page& from, int edit) {
  for (const auto& page : m_pages) page->RedoEdit(edit);
  TellChangedTogether(edit, true);
  const auto change = m_setupChanges.find(edit);
  if (change == m_setupChanges.end()) return;
  if (m_setup == change->second.before)
    ShowSetup(change->second.after);
  else
    from.Redo();
}

void CKaliqDoc::TellChangedTogether(int edit, bool isDone) {
  int all = 0, changed = 0;
  for (const auto& page : m_pages) {
    const std::optional<bool> isDoneThere = page->IsDone(edit);
    if (isDoneThere) ++all;
    if (isDoneThere == isDone) ++changed;
  }
  if (all == 0 || (all == 1 && ActivePage().IsDone(edit))) return;
  const QString pages = all == 1         ? QObject::tr("another page")
                        : changed == all ? QObject::tr("%1 pages").arg(all)
                                         : QObject::tr("%1 of %2 pages: the others were changed since")
                                               .arg(QString::number(changed), QString::number(all));
  const QString summary = (isDone ? QObject::tr("Done again on %1") : QObject::tr("Undone on %1")).arg(pages);
  Tell([&](DocumentListener& listener) { listener.ChangedTogether(*this, summary); });
}

void CKaliqDoc::SetSetup(const PageSetup& setup) {
  if (setup == m_setup) return;
  const int edit = Page::NewEdit();
  m_setupChanges[edit] = {m_setup, setup};
  // All pages show it, so Undo means it on each.
  for (const auto& page : m_pages) page->GiveUpOpenStep().TakePartIn(edit);
  ShowSetup(setup);
}

void CKaliqDoc::ShowSetup(const PageSetup& setup) {
  m_setup = setup;
  // Each page lies elsewhere in its window now, also those that don't show.
  for (const auto& page : m_pages) page->m_isPlaced = false;
  SetModified(true);
  TellPages();
}

QString CKaliqDoc::Title() const {
  return IsUntitled() ? QStringLiteral("Untitled") : QFileInfo(m_path).fileName();
}

// A drag that goes on for long is work, too.
void CKaliqDoc::StateChanged(Page&, const PageState&) {
  if (m_modified) m_recovery.WorkChanged();
}

void CKaliqDoc::SetModified(bool modified) {
  if (modified) ++m_editCount;
  modified = modified && !IsAsSaved();
  if (modified) m_recovery.WorkChanged();
  if (modified != m_modified) SetFile(m_path, modified);
}

void CKaliqDoc::KeepSaved(const DocumentContents& contents) {
  m_savedSetup = contents.setup;
  m_savedPages.clear();
  for (const auto& page : contents.pages) m_savedPages.push_back(page.state);
}

// Undo brings back the very states that were saved.
bool CKaliqDoc::IsAsSaved() const {
  const auto isSame = [](const auto& page, const auto& saved) { return page->SharedState() == saved.lock(); };
  return m_setup == m_savedSetup && std::ranges::equal(m_pages, m_savedPages, isSame);
}

void CKaliqDoc::SetFile(const QString& path, bool isModified) {
  m_path = path;
  m_modified = isModified;
  if (!isModified) {
    KeepSaved(Contents());
    m_recovery.NothingUnsaved();
  }
  Tell([this](DocumentListener& listener) { listener.TitleChanged(*this); });
}

bool CKaliqDoc::HasFileChanged() const { return RecoveredDocument{m_path, m_fileTime}.HasFileChanged(); }

bool CKaliqDoc::IsDriveGone() const {
  const dev_t disk = DiskOf(m_path);
  return disk != 0 && m_disk != 0 && disk != m_disk && !QFileInfo::exists(m_path);
}

DocumentContents CKaliqDoc::Contents() const {
  DocumentContents contents{m_setup, {}, m_activePage};
  for (const auto& page : m_pages) contents.pages.push_back({page->SharedState(), page->m_scrollPosition});
  return contents;
}

void CKaliqDoc::SetContents(const DocumentContents& contents) {
  ++m_number;
  ++m_openCount;
  m_recovery.StartAnew();
  // Views let go of the old pages while they are told, so these live until then.
  const auto old = std::make_shared<std::vector<std::unique_ptr<Page>>>(std::exchange(m_pages, {}));
  for (const auto& [state, scrollPosition] : contents.pages) {
    m_pages.push_back(MakePage(state));
    m_pages.back()->m_scrollPosition = scrollPosition;
  }
  m_setup = contents.setup;
  m_setupChanges.clear();
  m_activePage = contents.activePage;
  TellPages();
  KeepForCallers(old, QCoreApplication::instance());
  // By then nobody needs its photos any more.
  constexpr int kPause = 1000;  // ms
  QTimer::singleShot(kPause, QCoreApplication::instance(),
                     [] { QThreadPool::globalInstance()->start(GiveBackFreedMemory); });
}

void CKaliqDoc::StartNew() {
  PageProperties properties;
  properties.name = QStringLiteral("Page 1");
  SetContents({{}, {{std::make_shared<const PageState>(properties), {}}}, 0});
  SetFile({}, false);
}

ReadResult CKaliqDoc::Load(const QString& file, const QString& path, bool isModified) {
  ReadResult result = LoadDocumentFile(file);
  TakeOver(result, path, isModified);
  return result;
}

void CKaliqDoc::TakeOver(const ReadResult& result, const QString& path, bool isModified) {
  if (!result.IsGood()) return;
  SetContents(result.contents);
  // What could be read of a damaged file must not replace it: saving asks for another name.
  const bool isWhole = result.warning.isEmpty();
  m_fileTime = result.fileTime;
  m_disk = DiskOf(path);
  SetFile(isWhole ? path : QString(), isModified || !isWhole);
}

ReadResult CKaliqDoc::OpenTemplate(const QString& path) { return Load(path, {}, false); }

ReadResult CKaliqDoc::Recover(const RecoverableCopy& copy) {
  std::unique_ptr<RecoveryNote> note = RecoveryNote::Take(copy);
  if (!note) return {QObject::tr("Another window has opened it."), {}, {}};
  ReadResult result = LoadDocumentFile(note->CopyPath());
  if (!result.IsGood()) {
    // It would come back at every start.
    if (note->SetAside(copy.written).isEmpty())
      result.error += u'\n' + QObject::tr("It stays as it is in %1.").arg(BackupFolder());
    return result;
  }
  m_appClipboard = TakeClipboard(result.contents);
  TakeOver(result, copy.document.path, true);
  // Not the time that the file has now: somebody may have saved other work there since.
  m_fileTime = copy.document.fileTime;
  // After a restart its drive may not be back yet.
  if (!QFileInfo::exists(m_path)) m_disk = ~dev_t{};
  // Another crash must find the copy again.
  m_recovery.GoOnWith(std::move(note));
  return result;
}

void CKaliqDoc::AutoSaveDocument() {
  m_editsInBackup = m_editCount;
  m_autosave.Write(Contents(), m_path);
}

void CKaliqDoc::BackUpChanges() {
  if (m_editsInBackup != m_editCount) AutoSaveDocument();
}

void CKaliqDoc::SecureUnsavedWork() {
  if (!m_modified) return;
  m_recovery.WaitUntilWritten();
  m_recovery.WriteNow();
  m_recovery.WaitUntilWritten();
}

QString CKaliqDoc::SaveAs(const QString& path) {
  DocumentSave save = BeginSave(path);
  Progress progress;
  const QString reason = save.Write(progress);
  if (reason.isEmpty()) EndSave(save);
  return reason;
}

void CKaliqDoc::EndSave(const DocumentSave& save) {
  if (save.number != m_number) return;
  KeepSaved(save.contents);
  const bool isAllSaved = IsAsSaved();
  m_fileTime = save.fileTime;
  m_disk = DiskOf(save.path);
  SetFile(save.path, !isAllSaved);
  // What was done since belongs to that file now.
  if (!isAllSaved) m_recovery.WriteNow();
}

void CKaliqDoc::FailSave(const DocumentSave& save) {
  if (save.number != m_number || save.path != m_path) return;
  m_savedPages.clear();
  SetModified(true);
}

QString DocumentSave::Write(Progress& progress) {
  const QString reason = SaveDocumentFile(contents, path, progress);
  fileTime = QFileInfo(path).lastModified();
  return reason;
}
