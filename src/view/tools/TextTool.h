#pragma once

#include "document/Page.h"
#include "view/InplaceEditor.h"
#include "view/Tool.h"

// Opens the text that is clicked. Where there is none it puts a frame there, or one as large as it is
// dragged, and opens that.
class TextTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF) const override { return Qt::IBeamCursor; }
  void PaintOverlay(QPainter& painter) const override;

private:
  std::optional<PointF> m_from;
  PointF m_to;
};

// Whether a text means the mouse that lies below something else.
enum class TextBelow { Counts, IsHidden };
// Opens the topmost text there for typing, or tells that it is locked. False when there is none.
bool EditTextAt(CKaliqView& view, PointF at, TextBelow below = TextBelow::Counts);
// Where a single text is selected, a letter goes on writing it; it begins the first text of a table or design
// while that has none. So a new one needs no click to be written in. What was clicked goes on with its own
// text. Picked cells take letters in any case, in place of their old text. False for other keys.
struct ClickedText {
  ObjectId object;
  TextId text;
};
bool TypeIntoSelected(CKaliqView& view, QKeyEvent& event, const std::optional<ClickedText>& clicked = {});
// The corner between the headings of a table has no text until somebody wants to write one.
bool EditPickedCorner(CKaliqView& view);
// The caret goes to that place, or behind the text.
void EditText(CKaliqView& view, const ObjectId& object, const TextId& text, std::optional<PointF> at = {});
