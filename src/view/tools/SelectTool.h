#pragma once

#include <optional>

#include "document/EditStep.h"
#include "document/PressMeaning.h"
#include "view/Tool.h"
#include "view/overlay/MyRectTracker.h"
#include "view/tools/ConnectorDrag.h"
#include "view/tools/TableMouse.h"
#include "view/tools/TextTool.h"

// Picks objects, moves them, and resizes them by the handles round a single one, a group or several things.
class SelectTool final : public Tool {
public:
  explicit SelectTool(CKaliqView& view) : Tool(view), m_tracker(view), m_connectorDrag(view), m_cells(view) {}

  void Press(const ToolEvent& event) override;
  void PressRight(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool DoubleClick(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;
  QCursor CursorAt(PointF at) const override;
  bool Cancel() override;
  void PaintOverlay(QPainter& painter) const override;

  // By which what is selected is resized.
  bool HasHandleAt(PointF at) const;

private:
  // The single object whose handles the mouse can take; null for none.
  const CDiagramObject* TrackedObject() const;
  // Round what is selected; none where the mouse can take no handles.
  std::optional<CMyRectTracker> Tracker() const;
  // The same as a press there takes them.
  std::optional<CMyRectTracker> TrackerAt(PointF at) const;
  bool IsOtherClicked() const;
  bool EditTableText(PointF at);
  bool FillCardAt(PointF at);
  bool EditChartAt(PointF at);
  void BeginDrag();
  void Drag();

  enum class Stage { Idle, Pressed, Dragging, RubberBand, InTable };

  Stage m_stage = Stage::Idle;
  QPointF m_pressedAt;
  PointF m_from;
  PointF m_to;
  // Of the table that the last click selected.
  std::optional<ClickedText> m_clicked;
  // What the press meant that is under way.
  PressMeaning m_press;
  CMyRectTracker m_tracker;
  ConnectorDrag m_connectorDrag;
  TableMouse m_cells;
  std::optional<EditStep> m_step;
  std::vector<ObjectPtr> m_dragged;
  // So many that they move as a whole and get their new places when the button is released; null for others.
  std::shared_ptr<const QSet<ObjectId>> m_whole;
};
