#pragma once

#include <optional>

#include "document/EditStep.h"
#include "objects/connector/Connector.h"
#include "view/Tool.h"

// Draws connectors and dimension lines, one after another. Most are dragged from end to end; the ends take
// hold of what lies there. Steps and polylines grow click by click until a double-click. The line of a
// dimension follows the mouse once both measured points are set, and the next click places it.
class ConnectorTool final : public Tool {
public:
  explicit ConnectorTool(CKaliqView& view);

  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  // What is being drawn keeps the menu, but the first click alone is nothing yet.
  void PressRight(const ToolEvent& event) override {
    if (IsOnPage() && IsDrawing()) return;
    Cancel();
    Tool::PressRight(event);
  }
  bool DoubleClick(const ToolEvent& event) override;
  bool Cancel() override;
  bool TakeBack() override;
  bool IsDrawing() const override;
  QCursor CursorAt(PointF) const override { return Qt::CrossCursor; }
  void PaintOverlay(QPainter& painter) const override;

private:
  enum class Stage { Idle, Drags, PlacesLine, Grows };

  // The page's last edit is what was drawn of the line so far.
  bool IsOnPage() const { return m_kept && m_kept->Find(m_connector); }
  bool HasLeft(Point from, PointF at) const;
  bool IsOnNumber(PointF at) const;
  // All points, were the mouse clicked there.
  std::vector<Point> PointsTo(PointF at) const;
  // What an end takes hold of there.
  const CDiagramObject* TargetAt(Point at, std::optional<Point> otherEnd) const;
  std::unique_ptr<CConnector> CreateConnector(const std::vector<Point>& points) const;
  // The connector through these points, until the next call or until Keep().
  void Show(const std::vector<Point>& points);
  // The points so far are there to stay.
  void Keep();
  // Another one, where the button went down.
  void Begin();
  void Finish();

  const ConnectorKind m_kind;
  // Whether clicks add points to the line.
  const bool m_grows;
  Stage m_stage = Stage::Idle;
  std::vector<Point> m_points;
  PointF m_pressedAt;
  std::optional<EditStep> m_step;
  // Empty until the page has it.
  ObjectId m_connector;
  // The page as this tool left it.
  std::shared_ptr<const PageState> m_kept;
  std::optional<Point> m_mouse;
  // The click that placed a line may be the first of a double-click.
  bool m_hasJustPlaced = false;
};
