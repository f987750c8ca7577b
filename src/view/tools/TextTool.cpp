#include "view/tools/TextTool.h"

#include <ranges>

#include "document/EditStep.h"
#include "document/editing/TextArtEditing.h"
#include "document/editing/TextEditing.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

constexpr int kNewWidth = 300, kNewHeight = 100;

Qt::Alignment EditorAlignment(ParagraphAlign alignment) {
  switch (alignment) {
    case ParagraphAlign::Centre:
      return Qt::AlignHCenter;
    case ParagraphAlign::Right:
      return Qt::AlignRight;
    default:
      return Qt::AlignLeft;
  }
}

EditableText ReadFrame(const CTextObject& frame) {
  return {.text = frame.m_text,
          .frame = frame.m_rect,
          .font = frame.TextFont(),
          .color = frame.TextColor(),
          .alignment = EditorAlignment(frame.m_alignment),
          .lineSpacing = frame.m_lineSpacing,
          .longest = CTextObject::kLongestText};
}

// The usual keys for letters mean other things on the page.
std::vector<EditorCommand> FrameCommands(CKaliqView& view) {
  const auto runs = [&view](CommandId command) {
    return [&view, command] { view.Surroundings().RunCommand(command); };
  };
  return {{2897, QObject::tr("Convert to Formatted Text"), {}, runs(CommandId::FormattedText)},
          {702, {}, Qt::CTRL | Qt::Key_B, runs(CommandId::Bold)},
          {703, {}, Qt::CTRL | Qt::Key_I, runs(CommandId::Italic)},
          {704, {}, Qt::CTRL | Qt::Key_U, runs(CommandId::Underline)}};
}

}  // namespace

void TextTool::Press(const ToolEvent& event) {
  const Point at = Truncate(event.at);
  EditStep step(ActivePage(), QStringLiteral("Text"));
  auto frame = std::make_unique<CTextObject>();
  frame->m_rect = {at.x, at.y, at.x + kNewWidth, at.y + kNewHeight};
  const ObjectId id = step.Add(std::move(frame)).m_id;
  step.Select(id);
  step.Commit();
  CKaliqView& view = m_view;
  view.ResetToolState();
  EditTextFrame(view, id);
}

namespace {

// Whether what was typed can still go where it came from.
template <class Object>
const Object* FindTyped(const CKaliqView& view, const Page* page, const ObjectId& id) {
  const bool isThere = &view.ActivePage() == page && view.CurrentToolId() == ToolId::Select;
  return isThere ? dynamic_cast<const Object*>(page->Find(id)) : nullptr;
}

void EditTextArt(CKaliqView& view, const ObjectId& id) {
  const Page* page = &view.ActivePage();
  EditorTask task;
  task.id = 1013;
  task.read = [&view, page, id]() -> std::optional<EditableText> {
    const auto* art = FindTyped<CTextArtObject>(view, page, id);
    if (!art) return {};
    // One line as long as the page has room for.
    Rect frame = art->GetBoundRect();
    frame.right = std::max(frame.right, view.GetPageRect().right);
    return EditableText{.text = art->m_text,
                        .frame = frame,
                        .font = art->TextFont(),
                        .color = ToArgb(art->m_fillColor),
                        .longest = CTextArtObject::kLongestText};
  };
  task.store = [&view, id, goesOn = false](const QString& text, Point) mutable {
    StoreTextArt(view.ActivePage(), id, text, std::exchange(goesOn, true));
  };
  CInplaceEditor::Open(view, std::move(task));
}

}  // namespace

void EditTextFrame(CKaliqView& view, const ObjectId& id) {
  const Page* page = &view.ActivePage();
  EditorTask task;
  task.read = [&view, page, id]() -> std::optional<EditableText> {
    const auto* frame = FindTyped<CTextObject>(view, page, id);
    return frame ? std::optional(ReadFrame(*frame)) : std::nullopt;
  };
  task.store = [&view, id, goesOn = false](const QString& text, Point size) mutable {
    StoreTypedText(view.ActivePage(), id, text, size, std::exchange(goesOn, true));
  };
  task.commands = FrameCommands(view);
  CInplaceEditor::Open(view, std::move(task));
}

bool EditTextAt(CKaliqView& view, PointF at) {
  const PageState& page = view.ActivePage().State();
  for (const ObjectPtr& object : page.Objects() | std::views::reverse) {
    const bool isArt = object->m_objectKind == ObjectKind::TextArt;
    if ((!isArt && object->m_objectKind != ObjectKind::Text) || !page.IsEditable(*object) ||
        !object->HitTest(at))
      continue;
    const bool isMarkedUp = !isArt && static_cast<const CTextObject&>(*object).m_textMode == TextMode::Html;
    const ObjectId id = object->m_id;
    view.ActivePage().Select(id);
    if (isMarkedUp)
      view.Surroundings().RunCommand(CommandId::FormattedText);
    else if (isArt)
      EditTextArt(view, id);
    else
      EditTextFrame(view, id);
    return true;
  }
  return false;
}
