#include "commands/EditCommands.h"

#include <QClipboard>
#include <QGuiApplication>

#include "commands/DrawingFiles.h"
#include "commands/EditCommand.h"
#include "commands/ToolCommand.h"
#include "dialogs/text/SearchPhotoDialog.h"
#include "document/LongTables.h"
#include "document/Selecting.h"
#include "document/editing/ClipboardEditing.h"
#include "document/editing/Copying.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LinkEditing.h"
#include "document/editing/StyleCopy.h"
#include "document/editing/TableEditing.h"
#include "interchange/CopyMark.h"
#include "interchange/OutsidePaste.h"
#include "interchange/SelectionPicture.h"
#include "view/FileDrop.h"
#include "view/InplaceEditor.h"
#include "view/ToolOptions.h"
#include "view/tools/CellClipboard.h"
#include "view/tools/ImageSelectTool.h"

namespace {

bool HasPickedCells(const Page& page) { return page.Selected().cells.HasCells(); }

// While somebody types, the clipboard belongs to the words. The editor goes on when the command has ended.
template <auto change>
bool ChangeWords(bool isMeant) {
  CInplaceEditor* editor = CInplaceEditor::Current();
  if (!editor || !isMeant) return false;
  return QMetaObject::invokeMethod(editor, change, Qt::QueuedConnection);
}

bool HasSelectedWords() {
  return CInplaceEditor::Current() && CInplaceEditor::Current()->textCursor().hasSelection();
}

void OnDelete(Workspace& workspace) {
  if (ChangeWords<&CInplaceEditor::DeleteMarked>(HasSelectedWords())) return;
  if (DeleteEmptyBranch(workspace.ActivePage())) return;
  Page& page = workspace.ActivePage();
  // By key the tool comes first: a node of a curve goes, a part of a photo, the page's clip rectangle.
  QKeyEvent key(QEvent::KeyPress, Qt::Key_Delete, Qt::NoModifier);
  if (workspace.View().CurrentTool().KeyPress(key)) return;
  if (page.Selected().cells.kind != CellPick::Kind::None) {
    ClearPickedTexts(page);
  } else if (IsOnlyLockedObjectSelected(page)) {
    workspace.Tell(QObject::tr("The Object is currently locked!"));
  } else {
    DeleteSelection(page);
  }
}

// As by Delete, the marked part of a photo is meant, not the photo. This is the page with that part alone in
// the photo's place, selected; null where nothing is marked, or all of it.
std::unique_ptr<Page> CroppedToMarkedPart(Workspace& workspace) {
  const ImageSelection* part = ImageSelectTool::SelectionIn(workspace.View());
  // Whoever has selected more since means all of that.
  if (!part || workspace.ActivePage().Selected().ids != QSet{part->image}) return nullptr;
  auto cropped = std::make_unique<Page>(workspace.ActivePage().SharedState());
  CropImage(*cropped, *part);
  if (cropped->Find(part->image) == workspace.ActivePage().Find(part->image)) return nullptr;
  cropped->Select(part->image);
  ReleaseClip(*cropped);
  UngroupSelection(*cropped);
  cropped->Select(part->image);
  return cropped;
}

void GivePicture(Workspace& workspace) {
  const std::unique_ptr<Page> cropped = CroppedToMarkedPart(workspace);
  const Page& page = cropped ? *cropped : workspace.ActivePage();
  if (std::unique_ptr<QMimeData> data = SelectionPicture(page.SharedState(), ObjectsToCopy(page), {}))
    QGuiApplication::clipboard()->setMimeData(data.release());
}

// What the document keeps now, with a picture of the objects on the page that had them.
void GiveKept(Workspace& workspace, const std::shared_ptr<const PageState>& page,
              std::vector<ObjectPtr> objects) {
  std::unique_ptr<QMimeData> data =
      SelectionPicture(page, std::move(objects), workspace.Document().AppClipboard());
  if (!data) {
    data = std::make_unique<QMimeData>();
    CopyMark::Put(*data, {}, true);
  }
  AddCellTexts(workspace, *data);
  QGuiApplication::clipboard()->setMimeData(data.release());
}

enum class Taken { Copied, Cut };

bool KeepMarkedPart(Workspace& workspace, Taken taken) {
  const std::unique_ptr<Page> cropped = CroppedToMarkedPart(workspace);
  if (!cropped) return false;
  const std::vector<ObjectPtr> photo = ObjectsToCopy(*cropped);
  workspace.Document().ClearAppClipboard();
  // With a name of its own a part that was cut goes back into its hole; copies lie beside their original.
  for (const ObjectPtr& object : photo)
    workspace.Document().CopyToAppClipboard(
        taken == Taken::Cut ? ObjectPtr(std::move(CopiesOf({&object, 1}).front())) : object);
  GiveKept(workspace, cropped->SharedState(), photo);
  return true;
}

void OnCopy(Workspace& workspace) {
  if (ChangeWords<&QTextEdit::copy>(HasSelectedWords())) return;
  if (KeepMarkedPart(workspace, Taken::Copied)) return;
  if (!CopyPickedCells(workspace)) CopySelection(workspace.Document());
  const Page& page = workspace.ActivePage();
  GiveKept(workspace, page.SharedState(), ObjectsToCopy(page));
}

void OnCut(Workspace& workspace) {
  const CInplaceEditor* editor = CInplaceEditor::Current();
  // A caret alone takes nothing, least of all the whole frame.
  if (ChangeWords<&QTextEdit::cut>(editor && !editor->MeansCell())) return;
  if (KeepMarkedPart(workspace, Taken::Cut)) return OnDelete(workspace);
  Page& page = workspace.ActivePage();
  if (HasPickedCells(page)) {
    OnCopy(workspace);
    ClearPickedTexts(page);
  } else {
    const std::shared_ptr<const PageState> before = page.SharedState();
    std::vector<ObjectPtr> taken = ObjectsToCut(page);
    CutSelection(workspace.Document());
    if (!taken.empty()) GiveKept(workspace, before, std::move(taken));
  }
}

void PasteFromOthers(Workspace& workspace, PasteKind kind) {
  const QMimeData* data = QGuiApplication::clipboard()->mimeData();
  if (!data) return;
  const std::optional<PointF> clicked = workspace.View().ContextPoint();
  if (HasFilesToPlace(*data)) {
    PasteFiles(workspace, *data, clicked);
    return workspace.View().ResetToolState();
  }
  const NewPlace place = clicked ? NewPlace(Truncate(*clicked)) : NewPlace::Near({kPageMargin, kPageMargin});
  const Page& page = workspace.ActivePage();
  const int lastEdit = page.LastEdit();
  const ImportedDrawing pasted = PasteFromOutside(workspace.ActivePage(), *data, place, kind);
  int rowsBelowPaper = 0;
  if (page.LastEdit() != lastEdit) {
    workspace.View().ResetToolState();
    if (!clicked) workspace.View().ScrollToSelection();
    for (const ObjectPtr& table : MeantObjects(page, ObjectKind::Table))
      rowsBelowPaper +=
          RowsBelowPaper(static_cast<const CTableObject&>(*table), workspace.Document().Setup());
  }
  const QString summary = WithRowsBelowPaper(pasted.summary, rowsBelowPaper);
  if (!summary.isEmpty()) workspace.ShowStatus(summary);
  if (!pasted.error.isEmpty()) workspace.Tell(QObject::tr("This can't be pasted: %1").arg(pasted.error));
}

void OnPasteImageFromClipboard(Workspace& workspace) { PasteFromOthers(workspace, PasteKind::Picture); }

// The program that has the clipboard may be slow to answer, so it is only asked when the clipboard has
// changed.
struct ClipboardContent {
  bool isEmpty = true;
  bool isOwnCopy = false;
  bool hasPicture = false;
  // Copied files come with their addresses, which nobody means.
  bool hasFiles = false;
  bool hasText = false;

  // A program that gave no answer may have one by the time that its copy is pasted.
  static const ClipboardContent& Now(bool isPasted = false) {
    static std::optional<ClipboardContent> known;
    QClipboard* clipboard = QGuiApplication::clipboard();
    [[maybe_unused]] static const QMetaObject::Connection connection =
        QObject::connect(clipboard, &QClipboard::dataChanged, clipboard, [] { known.reset(); });
    if (!known || (isPasted && known->isEmpty)) {
      const QMimeData* data = clipboard->mimeData();
      known = data && !data->formats().isEmpty() ? Of(*data) : ClipboardContent();
    }
    return *known;
  }
  static ClipboardContent Of(const QMimeData& data) {
    const bool hasFiles = HasFilesToPlace(data);
    return {false, CopyMark::IsLatest(data), hasFiles || CanPastePicture(data), hasFiles,
            CanPasteText(data) && !hasFiles};
  }
  // Kept objects count until something else is copied.
  bool LeavesKeptOnes() const { return isEmpty || isOwnCopy; }
};

void OnPaste(Workspace& workspace) {
  const ClipboardContent& content = ClipboardContent::Now(true);
  const QMimeData* data = QGuiApplication::clipboard()->mimeData();
  const bool isTyped = CInplaceEditor::Current() && content.hasText;
  if (ChangeWords<&QTextEdit::paste>(isTyped && !TextFromOutside(*data).IsEmpty())) return;
  const bool hasCells = !content.isEmpty && !content.hasFiles;
  if (data && hasCells && PasteIntoCells(workspace, *data, false)) return;
  const std::optional<PointF> clicked = workspace.View().ContextPoint();
  const std::optional<Point> place = clicked ? std::optional(Truncate(*clicked)) : std::nullopt;
  if (content.LeavesKeptOnes())
    PasteObjects(workspace.Document(), place);
  else if (const std::vector<ObjectPtr> others = ObjectsOfOtherWindow(*data); !others.empty())
    PasteObjects(workspace.ActivePage(), others, place);
  else
    return PasteFromOthers(workspace, PasteKind::Anything);
  // It can be moved at once, also by people who were drawing.
  workspace.View().ResetToolState();
  const Rect pasted = GetSelectionBounds(workspace.ActivePage());
  if (!workspace.ActivePage().PartInSight().Intersects(pasted)) workspace.View().ScrollIntoView(pasted);
}

bool CanPaste(const Workspace& workspace) {
  const ClipboardContent& content = ClipboardContent::Now();
  return content.LeavesKeptOnes() ? !workspace.Document().AppClipboard().empty()
                                  : content.hasPicture || content.hasText;
}

bool CanPastePictureNow(const Workspace&) { return ClipboardContent::Now().hasPicture; }

void OnSelectAll(Workspace& workspace) {
  if (ChangeWords<&QTextEdit::selectAll>(true)) return;
  // By key the tool comes first: with picked cells all of their table is meant.
  QKeyEvent key(QEvent::KeyPress, Qt::Key_A, Qt::ControlModifier);
  if (workspace.View().CurrentTool().KeyPress(key)) return;
  const Page& page = workspace.ActivePage();
  SelectAll(workspace.ActivePage());
  const auto held = std::ranges::count_if(
      page.State().Objects(), [&](const ObjectPtr& object) { return !page.State().IsEditable(*object); });
  if (held > 0)
    workspace.ShowStatus(
        QObject::tr("Locked or hidden, and left as they are: %1 of the selected objects").arg(held));
}

// This tool is the one in use while somebody writes, so choosing it must end that by itself.
void OnSelectionTool(Workspace& workspace) {
  CInplaceEditor::CommitCurrent();
  workspace.View().ResetToolState();
}

void OnGetStyle(Workspace& workspace) {
  const Page& page = workspace.ActivePage();
  workspace.Tools().pickedStyle = FindShared(page.State(), ShownObject(page, HasStyleToCopy)->m_id);
  workspace.View().SetTool(ToolId::ApplyStyle);
}

void OnApplyStyle(Workspace& workspace) {
  ApplyStyleToSelection(workspace.ActivePage(), *workspace.Tools().pickedStyle);
}

constexpr Command kCommands[] = {
    {.id = CommandId::Undo,
     .text = "&Undo",
     .prompt = "Take back the last change",
     .icon = "edit-undo",
     .keys = "Ctrl+Z; Alt+Backspace",
     .run =
         [](Workspace& workspace) {
           if (!workspace.View().CurrentTool().TakeBack()) workspace.ActivePage().Undo();
         },
     .enabled = [](const SelectionFacts& facts) { return facts.canUndo; }},
    {.id = CommandId::Redo,
     .text = "&Redo",
     .prompt = "Bring back what was taken back",
     .icon = "edit-redo",
     .keys = "Ctrl+Y; Ctrl+Shift+Z",
     .run = [](Workspace& workspace) { workspace.ActivePage().Redo(); },
     .enabled = [](const SelectionFacts& facts) { return facts.canRedo; }},
    {.id = CommandId::Delete,
     .text = "&Delete",
     .prompt = "Delete the selected objects",
     .words = "remove",
     .icon = "edit-delete",
     .pageKey = {Qt::Key_Delete, PageKey::Anything},
     .run = OnDelete,
     .enabled = When::AnySelected},
    {.id = CommandId::Cut,
     .text = "Cu&t",
     .prompt = "Take the selected objects away and keep them for Paste",
     .icon = "edit-cut",
     .keys = "Ctrl+X; Shift+Del",
     .run = OnCut,
     .enabled = When::AnySelected},
    {.id = CommandId::Copy,
     .text = "&Copy",
     .prompt = "Keep copies of the selected objects for Paste",
     .words = "duplicate",
     .icon = "edit-copy",
     .keys = "Ctrl+C; Ctrl+Ins",
     .run = OnCopy,
     .enabled = When::AnySelected},
    {.id = CommandId::Paste,
     .text = "&Paste",
     .prompt = "Put copies of the kept objects on the page",
     .words = "duplicate",
     .icon = "edit-paste",
     .keys = "Ctrl+V; Shift+Ins",
     .run = OnPaste,
     .available = CanPaste},
    {.id = CommandId::CopyImage,
     .text = "Copy Image to Clipboard",
     .prompt = "Give a picture of the selected objects to other programs",
     .run = GivePicture,
     .enabled = When::AnySelected},
    {.id = CommandId::PasteImage,
     .text = "Paste Image from Clipboard",
     .prompt = "Put the picture of another program on the page",
     .run = OnPasteImageFromClipboard,
     .available = CanPastePictureNow},
    {.id = CommandId::ClearKeptObjects,
     .text = "Clear Application Clipboard",
     .prompt = "Forget the objects that are kept for Paste",
     .icon = "edit-clear-history",
     .run = [](Workspace& workspace) { workspace.Document().ClearAppClipboard(); }},
    {.id = CommandId::SelectAll,
     .text = "Select All",
     .prompt = "Select every object of the page",
     .icon = "edit-select-all",
     .pageKey = {Qt::Key_A},
     .run = OnSelectAll,
     .enabled = [](const SelectionFacts& facts) { return facts.pageObjectCount > 0; }},
    {.id = CommandId::SelectionTool,
     .text = "Selection Tool",
     .prompt = "Select, move and resize objects\nPick Tool",
     .icon = "edit-select",
     .pageKey = {Qt::Key_D},
     .run = OnSelectionTool,
     .checked = IsToolInUse<ToolId::Select>},
    {.id = CommandId::GetStyle,
     .text = "Get Style",
     .prompt = "Get selected object's appearance property\nGet Style",
     .words = "format painter copy formatting",
     .icon = "tool_color_picker",
     .pageKey = {Qt::Key_G},
     .run = OnGetStyle,
     .enabled = When::Allows<HasStyleToCopy>},
    {.id = CommandId::ApplyStyle,
     .text = "Apply Style",
     .prompt = "Apply the style to selected objects\nApply Style",
     .icon = "edit-paste-style",
     .pageKey = {Qt::Key_E},
     .run = OnApplyStyle,
     .enabled = When::AnySelected,
     .available = [](const Workspace& workspace) { return workspace.Tools().pickedStyle != nullptr; }},
    {.id = CommandId::Search,
     .text = "Search",
     .prompt = "Find and replace text",
     .icon = "edit-find-replace",
     .pageKey = {Qt::Key_F},
     .run = CSearchPhotoDialog::ShowFor},
    {.id = CommandId::FindNext,
     .text = "Find Next",
     .prompt = "Find the text again",
     .icon = "go-down-search",
     .pageKey = {Qt::Key_F3, PageKey::Anything},
     .run = CSearchPhotoDialog::FindNext},
    {.id = CommandId::SaveAsImage,
     .text = "Save As &Image",
     .prompt = "Write the page or the selected objects as a picture",
     .words = "jpg png resolution dpi",
     .icon = "viewimage",
     .pageKey = {Qt::Key_B},
     .run = OnSaveAsImage},
};

}  // namespace

std::span<const Command> EditCommands() { return kCommands; }
