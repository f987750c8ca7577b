#pragma once

#include <optional>

#include "document/EditStep.h"
#include "objects/curve/CurveObject.h"
#include "view/Tool.h"

// Draws one curve after another. What a click adds is on the page at once, and everything up to the end of
// the curve is one step to undo. A press on the end of the current open curve goes on with that one.
class CurveTool : public Tool {
public:
  // What is being drawn keeps the menu, but the first click alone is nothing yet.
  void PressRight(const ToolEvent& event) override {
    if (m_isOnPage && IsDrawing()) return;
    Cancel();
    Tool::PressRight(event);
  }
  bool DoubleClick(const ToolEvent& event) override;
  // For the curve that is being drawn.
  bool TakeColor(ColorRef color) override;
  bool Cancel() override;
  bool TakeBack() override;
  bool IsDrawing() const override;
  // A brush while one is picked.
  QCursor CursorAt(PointF) const override { return HasBrush() ? m_brushCursor : m_cursor; }
  void PaintOverlay(QPainter& painter) const override;

protected:
  CurveTool(CKaliqView& view, CurveKind kind);

  bool HasLeft(PointF from, PointF to, double pixels) const;
  // Takes up the current curve when the press means its end, else begins a new one there.
  void Begin(PointF at);
  // The curve through these points, until the next call or until Keep().
  void Show(const std::vector<PointF>& points);
  bool IsShown() const { return m_step.has_value(); }
  // The points so far are there to stay. True when they close the curve.
  bool Keep();
  void Finish();
  // By a click, which may be the first of a double-click.
  void FinishByClick();

  // All points, were the mouse clicked there.
  virtual std::vector<PointF> PointsTo(PointF at) const = 0;
  // Whether a curve of that kind can grow by this tool's points.
  virtual bool GoesOnWith(CurveKind kind) const = 0;
  // Before a click's points are taken back.
  virtual void Forget(const std::vector<PointF>& points) { (void)points; }

  const CurveKind m_kind;
  // Of the curve that is being drawn, on the page.
  std::vector<PointF> m_points;
  bool m_isPressed = false;
  PointF m_from;
  // Where the next click would be.
  std::optional<PointF> m_hover;

private:
  bool IsAtEndOf(const CCurveObject& curve, PointF at) const;
  bool HasBrush() const;
  std::unique_ptr<CCurveObject> CreateCurve(const std::vector<PointF>& points) const;

  const QCursor m_cursor;
  const QCursor m_brushCursor;
  std::optional<EditStep> m_step;
  // Empty until the page has it.
  ObjectId m_curve;
  // The page as this tool left it: another edit ends the curve.
  std::shared_ptr<const PageState> m_kept;
  // The page's last edit is what was drawn of the curve so far.
  bool m_isOnPage = false;
  // What the curve had when it was begun or taken up.
  size_t m_firstCount = 1;
  bool m_hasJustFinished = false;
};

// Point by point: lines, splines, clouds, arcs and what three points give.
class PointCurveTool final : public CurveTool {
public:
  explicit PointCurveTool(CKaliqView& view);
  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;

private:
  std::vector<PointF> PointsTo(PointF at) const override;
  bool GoesOnWith(CurveKind kind) const override;
  bool IsComplete() const;
};

// Each press sets an anchor, the drag from it pulls out its control points.
class BezierTool final : public CurveTool {
public:
  explicit BezierTool(CKaliqView& view);
  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  void PaintOverlay(QPainter& painter) const override;

private:
  std::vector<PointF> PointsTo(PointF at) const override;
  bool GoesOnWith(CurveKind kind) const override { return kind == CurveKind::Bezier; }
  void Forget(const std::vector<PointF>& points) override { m_handle = points.front(); }

  // The control point that the next segment leaves the last anchor with.
  PointF m_handle;
  // False while a press on the last anchor changes only what follows it.
  bool m_addsAnchor = false;
};

// One stroke, smoothed while it is drawn.
class PencilTool final : public CurveTool {
public:
  explicit PencilTool(CKaliqView& view);
  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool DoubleClick(const ToolEvent& event) override;
  // The line alone.
  void PaintOverlay(QPainter&) const override {}

private:
  std::vector<PointF> PointsTo(PointF at) const override;
  std::vector<PointF> PointsWith(std::span<const PointF> stroke) const;
  bool GoesOnWith(CurveKind kind) const override;

  // Of the curve that the stroke goes on with: what stays as it is, and what is one spline with the stroke.
  std::vector<PointF> m_before;
  std::vector<PointF> m_spline;
  // Where the mouse has been since.
  std::vector<PointF> m_stroke;
};
