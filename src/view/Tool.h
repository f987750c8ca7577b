#pragma once

#include <functional>

#include <QCursor>
#include <QKeyEvent>
#include <QPainter>

#include "platform/Canvas.h"
#include "platform/Colour.h"
#include "platform/Geometry.h"

class CKaliqView;
class Page;
struct ToolOptions;

enum class ToolId : int {
  Select = 0,
  Blend = 1,
  Draw = 2,
  SymbolPath = 3,
  Text = 5,
  Place = 7,
  GalleryItem = 12,
  Knife = 16,
  Erase = 17,
  Smudge = 18,
  Liquid = 19,
  Roughen = 21,
  DeleteSegment = 22,
  EditClipRect = 23,
  EditNodes = 24,
  SmoothCorner = 25,
  Rotate = 26,
  CornerWarp = 27,
  Mesh = 28,
  ActiveFill = 29,
  ColourPicker = 30,
  ColourApply = 31,
  ApplyStyle = 32,
  FloodFill = 33,
  SelectPixels = 34,
};

// One mouse event.
struct ToolEvent {
  PointF at;                              // in page units
  QPointF device;                         // in pixels of the view
  Qt::MouseButton button = Qt::NoButton;  // the one pressed or released
  Qt::MouseButtons held;
  Qt::KeyboardModifiers modifiers;

  bool IsDrag() const { return held & Qt::LeftButton; }
  // Far enough from where the button went down; what is less was a click.
  bool IsDragFrom(QPointF pressedAt) const {
    constexpr double kStart = 3.5;
    return (device - pressedAt).manhattanLength() >= kStart;
  }
  bool HasShift() const { return modifiers & Qt::ShiftModifier; }
  bool HasControl() const { return modifiers & Qt::ControlModifier; }
};

// One way to use the mouse on the page. A tool holds the state of what is under way; the view holds one tool.
class Tool {
public:
  explicit Tool(CKaliqView& view) : m_view(view) {}
  virtual ~Tool() = default;
  Tool(const Tool&) = delete;
  Tool& operator=(const Tool&) = delete;

  // The left button.
  virtual void Press(const ToolEvent&) {}
  // With and without a button. While one is held near the window's edge the view scrolls by itself.
  virtual void Move(const ToolEvent&) {}
  virtual void Release(const ToolEvent&) {}
  // The right button, before its menu opens: selects what that is for, in a table also the cell.
  virtual void PressRight(const ToolEvent& event);
  // False when it means nothing here: then it counts as another press, and may begin a drag.
  virtual bool DoubleClick(const ToolEvent&) { return false; }
  // Before the view's own keys. False when the key is not the tool's. While something grows click by click,
  // Return ends it and Delete means the last click, not all of it.
  virtual bool KeyPress(QKeyEvent& event);
  // A colour chosen outside the page. False when the tool has nothing grabbed that takes it: then it is for
  // the selection.
  virtual bool TakeColor(ColorRef) { return false; }
  virtual QCursor CursorAt(PointF) const { return Qt::ArrowCursor; }
  // Gives up what is under way, as Escape, another tool and another page do; the page is then as before it
  // began. What grows click by click keeps what the clicks have made. False when nothing was under way.
  virtual bool Cancel() { return false; }
  // Undo while something grows click by click: takes back the last one. False when the page's history is
  // meant.
  virtual bool TakeBack() { return false; }
  // Something grows click by click. False also when the page was edited otherwise since the last one.
  virtual bool IsDrawing() const { return false; }
  // Feedback over the page, in pixels of the view: its own, instead of the handles of what is selected.
  // CKaliqView::UpdateOverlay() asks for it.
  virtual void PaintOverlay(QPainter& painter) const;

protected:
  Page& ActivePage() const;
  ToolOptions& Options() const;
  // What a click that draws nothing means: it selects what lies there, as with the arrow.
  void PickAt(const ToolEvent& click);
  // Ends this tool: the press is one of the arrow.
  void LeavePressToArrow(const ToolEvent& press);
  // Paints in page units, for a tool's feedback.
  void PaintOnPage(QPainter& painter, const std::function<void(Canvas&)>& paint) const;
  // Those of all selected curves. False where there is none.
  bool PaintNodes(QPainter& painter) const;

  CKaliqView& m_view;
};
