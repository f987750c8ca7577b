#include "commands/PageCommands.h"

#include "commands/ToolCommand.h"
#include "controls/FormDialog.h"
#include "controls/Messages.h"
#include "document/Document.h"
#include "document/EditStep.h"
#include "view/Printing.h"

namespace {

void OnRenamePage(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  QString name = page.Properties().name;
  if (!AskForName(workspace.Window(), QObject::tr("Rename Page"), "Page Name:", name)) return;
  if (name == page.Properties().name) return;
  EditStep step(page);
  step.Properties().name = name;
  step.Commit();
}

// Undo can't bring back a page, only what was on the last one.
void OnDeletePage(Workspace& workspace) {
  CKaliqDoc& document = workspace.Document();
  const PageState& page = workspace.ActivePage().State();
  const QString question =
      QObject::tr("Delete %1 with everything on it? This can't be undone.").arg(page.Properties().name);
  if (document.PageCount() > 1 && !page.Objects().empty() &&
      Ask(workspace.Window(), QObject::tr("Delete Page"), question, QMessageBox::No) != QMessageBox::Yes)
    return;
  document.RemovePage(document.ActiveIndex());
}

// Places count from the active page.
template <int after>
void InsertPage(Workspace& workspace) {
  workspace.Document().InsertPage(workspace.Document().ActiveIndex() + after);
}

constexpr Command kCommands[] = {
    {.id = CommandId::AddPage,
     .text = "Add Page",
     .prompt = "Add a page at the end",
     .words = "new page",
     .icon = "document-new",
     .run = [](Workspace& workspace) { workspace.Document().InsertPage(workspace.Document().PageCount()); }},
    {.id = CommandId::InsertPageBefore,
     .text = "Insert Before",
     .prompt = "Insert a page before this one",
     .run = InsertPage<0>},
    {.id = CommandId::InsertPageAfter,
     .text = "Insert After",
     .prompt = "Insert a page after this one",
     .run = InsertPage<1>},
    {.id = CommandId::RenamePage,
     .text = "Rename Page",
     .prompt = "Give the page another name",
     .run = OnRenamePage},
    {.id = CommandId::DeletePage,
     .text = "Delete Page",
     .prompt = "Delete the page with everything on it",
     .icon = "edit-delete",
     .run = OnDeletePage},
    {.id = CommandId::EditClipRectangle,
     .text = "Edit Clip Rectangle",
     .prompt = "Show only what lies in a rectangle of the page",
     .icon = "transform-crop-and-resize",
     .run = UseTool<ToolId::EditClipRect>,
     .checked = IsToolInUse<ToolId::EditClipRect>},
    {.id = CommandId::Print,
     .text = "&Print...",
     .prompt = "Print the document",
     .icon = "document-print",
     .keys = "Ctrl+P",
     .run = OnFilePrint},
    {.id = CommandId::PrintPreview,
     .text = "Print Pre&view",
     .prompt = "Show the pages as they will be printed",
     .icon = "document-print-preview",
     .run = OnFilePrintPreview},
    {.id = CommandId::ZoomIn,
     .text = "Zoom In",
     .prompt = "Zoom in",
     .icon = "zoom-in",
     .run = [](Workspace& workspace) { workspace.View().OnZoomIn(); }},
    {.id = CommandId::ZoomOut,
     .text = "Zoom Out",
     .prompt = "Zoom out",
     .icon = "zoom-out",
     .run = [](Workspace& workspace) { workspace.View().OnZoomOut(); }},
    {.id = CommandId::ZoomOrigin,
     .text = "Zoom Origin",
     .prompt = "Zoom Origin",
     .icon = "zoom-original",
     .run = [](Workspace& workspace) { workspace.View().OnZoomOrigin(); }},
};

}  // namespace

std::span<const Command> PageCommands() { return kCommands; }
