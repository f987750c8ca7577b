#pragma once

#include <QTimer>

#include "controls/PictureCursor.h"
#include "document/editing/ImageSelection.h"
#include "view/Tool.h"
#include "view/overlay/MyRectTracker.h"

// Selects a part of a photo for Crop, Trim and what else is done with a part: a rectangle or an ellipse,
// which can be moved and resized afterwards, or a freehand loop, which can be moved. Delete trims, and never
// takes the photo. A click beside the photo ends the tool.
class ImageSelectTool final : public Tool {
public:
  explicit ImageSelectTool(CKaliqView& view);

  // As long as the tool is in use; null for another tool or while nothing is selected.
  static const ImageSelection* SelectionIn(CKaliqView& view);

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  // On the photo with the selected part the menu is for that, whatever lies above it.
  void PressRight(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF at) const override;
  void PaintOverlay(QPainter& painter) const override;

private:
  bool IsFreehand() const { return m_shape == SelectionShape::Freehand; }
  void Select(ImageSelection selection);
  // Whoever has selected more since a part was marked means all of that.
  bool AreMoreSelected() const;
  bool IsInLoop(PointF at) const;
  void MoveTo(const Rect& box);

  const SelectionShape m_shape;
  ImageSelection m_selection;
  CMyRectTracker m_tracker;
  bool m_isDrawing = false;
  std::vector<PointF> m_loop;
  // The outline moves.
  QTimer m_timer;
  int m_phase = 0;
};

// Takes up the colour of a pixel, which the next clicks give to other pixels and to objects.
class ColourPickerTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  QCursor CursorAt(PointF) const override { return m_cursor; }

private:
  const QCursor m_cursor = PictureCursor(QStringLiteral("color-picker"), {3, 18});
};

class ColourApplyTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  // After a single press that was the picker's: a double click picks, too.
  bool DoubleClick(const ToolEvent&) override { return !m_wasPressed; }
  QCursor CursorAt(PointF) const override { return m_cursor; }

private:
  const QCursor m_cursor = PaintBucketCursor();
  bool m_wasPressed = false;
};
