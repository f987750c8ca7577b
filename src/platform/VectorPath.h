#pragma once

#include <vector>

#include <QPainterPath>
#include <QTransform>

#include "platform/PathSegments.h"
#include "platform/ToolkitGeometry.h"

struct Pen;

inline PointF Mapped(const QTransform& matrix, PointF point) {
  return ToPointF(matrix.map(QPointF(point.x, point.y)));
}

enum class FillRule { Alternate, Winding };

// An outline of straight lines and cubic Beziers: points and their types in two arrays, which files,
// library records and editing tools read by index.
//
// A line, arc, Bezier or spline continues the open figure and is joined to its last point by a line where the
// two differ. After a closed figure the next piece starts a new one.
class VectorPath {
public:
  VectorPath() = default;
  // Takes over stored points. Types that make no path (a Bezier without its three points, a first point that
  // does not start a figure) and coordinates that are no numbers are mended, never refused.
  VectorPath(std::vector<PointF> points, std::vector<std::uint8_t> types,
             FillRule rule = FillRule::Alternate);
  // A part of another path.
  explicit VectorPath(const PathFigure& figure, FillRule rule = FillRule::Alternate);
  explicit VectorPath(const Segment& segment);

  bool operator==(const VectorPath& other) const;

  bool IsEmpty() const { return m_points.empty(); }
  int PointCount() const { return static_cast<int>(m_points.size()); }
  const std::vector<PointF>& Points() const { return m_points; }
  const std::vector<std::uint8_t>& Types() const { return m_types; }
  FillRule Rule() const { return m_rule; }
  void SetRule(FillRule rule) { m_rule = rule; }
  void Clear();

  // --- Walking along it: of its points nobody else need count which ends what ---
  SegmentRange Segments() const& { return {m_points.data(), m_types.data(), 0, PointCount()}; }
  FigureRange Figures() const& { return {m_points, m_types}; }
  // They would outlive a path that nobody keeps.
  SegmentRange Segments() const&& = delete;
  FigureRange Figures() const&& = delete;
  int FigureCount() const;

  // --- Building ---
  // The next piece starts a new figure, the open one stays open.
  void StartFigure() { m_figureOpen = false; }
  void CloseFigure();
  void CloseAllFigures();
  void AddLine(PointF from, PointF to);
  void AddLines(std::span<const PointF> points);
  void AddBezier(PointF from, PointF control1, PointF control2, PointF to);
  // Start, then three points for each Bezier.
  void AddBeziers(std::span<const PointF> points);
  // Angles in degrees, clockwise on the page from the right; on an ellipse they are those of the ray from the
  // centre. A box without positive size adds nothing.
  void AddArc(const RectF& box, float startAngle, float sweepAngle);
  // Cardinal splines through the points.
  void AddCurve(std::span<const PointF> points, float tension = 0.5f);
  void AddClosedCurve(std::span<const PointF> points, float tension = 0.5f);
  // Always figures of their own, closed.
  void AddRectangle(const RectF& box);
  void AddPolygon(std::span<const PointF> points);
  void AddEllipse(const RectF& box);
  void AddPie(const RectF& box, float startAngle, float sweepAngle);
  // Joined: the first figure of `other` continues the open figure, unless it is closed itself.
  void Append(const VectorPath& other, bool joined = false);

  // --- Changing ---
  void Reverse();
  void Transform(const QTransform& matrix);
  void Translate(float dx, float dy);
  // Turns by degrees, clockwise on the page.
  void Rotate(float angle, PointF centre);
  // Only lines, in source order.
  void Flatten(float flatness = 0.25f);
  // Flattened, with overlaps resolved by the winding rule; figures that are holes by the path's own rule stay
  // holes. Figures without area are dropped unless there is nothing else; where nothing overlaps the order of
  // the points stays.
  void WindingOutline(float flatness = 0.25f);
  // Becomes the outline of the stroke that the pen draws along it.
  void Widen(const Pen& pen, float flatness = 0.25f);
  // Flattens, then maps the box onto the four corners in perspective. A box or target without area leaves the
  // path unchanged.
  void Warp(const RectF& box, PointF topLeft, PointF topRight, PointF bottomLeft, PointF bottomRight,
            float flatness = 0.25f);

  // --- Asking ---
  // {0, 0} for an empty path.
  PointF LastPoint() const { return m_points.empty() ? PointF{} : m_points.back(); }
  // True extents of the curves, not of their control points.
  RectF Bounds() const;
  // Inside the area that filling it paints.
  bool Contains(PointF point) const;
  // On the stroke of a pen of that width.
  bool IsOnLine(PointF point, float width) const;

  // For one painting thread alone: the toolkit keeps caches in its paths, so none is ever shared.
  QPainterPath ToPainterPath() const;
  static VectorPath FromPainterPath(const QPainterPath& path);

private:
  // Makes `point` the end of the open figure: starts a figure, or adds a line where it differs from the last.
  void ContinueAt(PointF point);
  void Push(PointF point, std::uint8_t type);
  bool IsFirstFigureClosed() const;

  std::vector<PointF> m_points;
  std::vector<std::uint8_t> m_types;
  FillRule m_rule = FillRule::Alternate;
  bool m_figureOpen = false;
};
