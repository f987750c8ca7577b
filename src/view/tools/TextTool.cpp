#include "view/tools/TextTool.h"

#include <ranges>

#include "document/EditStep.h"
#include "document/editing/TextEditing.h"
#include "view/Command.h"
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
  const auto runs = [&view](int command) {
    return [&view, command] { view.Surroundings().RunCommand(command); };
  };
  const Command* markUp = FindCommand(33397);
  return {{2897,
           QObject::tr("Convert to Formatted Text"),
           {},
           markUp && markUp->run ? runs(33397) : std::function<void()>()},
          {702, {}, Qt::CTRL | Qt::Key_B, runs(702)},
          {703, {}, Qt::CTRL | Qt::Key_I, runs(703)},
          {704, {}, Qt::CTRL | Qt::Key_U, runs(704)}};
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

bool EditTextAt(CKaliqView& view, PointF at) {
  const PageState& page = view.ActivePage().State();
  for (const ObjectPtr& object : page.Objects() | std::views::reverse) {
    if (object->m_objectKind != ObjectKind::Text || !page.IsEditable(*object) || !object->HitTest(at))
      continue;
    if (static_cast<const CTextObject&>(*object).m_textMode == TextMode::Html) return false;
    const ObjectId id = object->m_id;
    view.ActivePage().Select(id);
    EditTextFrame(view, id);
    return true;
  }
  return false;
}

void EditTextFrame(CKaliqView& view, const ObjectId& id) {
  const Page* page = &view.ActivePage();
  EditorTask task;
  task.read = [&view, page, id]() -> std::optional<EditableText> {
    const bool isThere = &view.ActivePage() == page && view.CurrentToolId() == ToolId::Select;
    const auto* frame = isThere ? dynamic_cast<const CTextObject*>(page->Find(id)) : nullptr;
    return frame ? std::optional(ReadFrame(*frame)) : std::nullopt;
  };
  task.store = [&view, id, goesOn = false](const QString& text, Point size) mutable {
    StoreTypedText(view.ActivePage(), id, text, size, std::exchange(goesOn, true));
  };
  task.commands = FrameCommands(view);
  CInplaceEditor::Open(view, std::move(task));
}
