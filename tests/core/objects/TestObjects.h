/*
 * Gives tests two objects that can be drawn, copied and stretched, and a page with nothing on it.
 * TestObject sets rectangle, colours, corner handles and envelope points once, on construction,
 * and paints its outline moved to its origin; TestStar and TestLeaf supply their geometry in
 * AddShapePath and copy themselves in Clone. The star works out its points from the box it is
 * handed, while the leaf keeps points of its own, which ScaleContent has to stretch.
 */
#pragma once

#include <array>
#include <ostream>

#include "objects/base/DiagramObject.h"

// How failed comparisons show them.
inline void PrintTo(const Rect& r, std::ostream* out) {
  *out << r.left << ' ' << r.top << ' ' << r.right << ' ' << r.bottom;
}
inline void PrintTo(PointF point, std::ostream* out) { *out << point.x << ' ' << point.y; }

// Two objects to try on what every object can: one made for its box, one with a list of points.

class TestObject : public CDiagramObject {
public:
  void Render(Canvas& canvas, const ObjectLookup&) const override {
    const CanvasState state(canvas);
    canvas.Translate(Origin().x, Origin().y);
    if (m_fillOn) canvas.Fill(*OutlinePath(), SolidBrush{ToArgb(m_fillColor, m_fillAlpha)});
    if (!m_noOutline) canvas.Stroke(*OutlinePath(), Pen(ToArgb(m_outlineColor), m_outlineWidth));
  }

protected:
  TestObject(ObjectKind kind, const Rect& rect) : CDiagramObject(kind) {
    m_rect = rect;
    m_fillOn = true;
    m_fillColor = MakeColorRef(90, 160, 220);
    // Taken after m_rect is set. The corners run by rows, top left, top right, bottom left, bottom
    // right, while the envelope goes round clockwise from the top left, corners and middles of
    // sides by turns.
    const RectF box = OwnBox();
    const float right = box.Right(), bottom = box.Bottom(), x = box.Centre().x, y = box.Centre().y;
    m_cornerHandles = {{{box.x, box.y}, {right, box.y}, {box.x, bottom}, {right, bottom}}};
    m_envelopePoints = {{{box.x, box.y},
                         {x, box.y},
                         {right, box.y},
                         {right, y},
                         {right, bottom},
                         {x, bottom},
                         {box.x, bottom},
                         {box.x, y}}};
  }
  // Protected, so that a copy is made through a subclass: Clone calls its implicit copy
  // constructor, which calls this one.
  TestObject(const TestObject&) = default;
};

// A star of five points that touches its box at the top and both sides, made for any box.
class TestStar final : public TestObject {
public:
  explicit TestStar(const Rect& rect, ObjectKind kind = ObjectKind::Shape) : TestObject(kind, rect) {}
  std::unique_ptr<CDiagramObject> Clone() const override { return std::make_unique<TestStar>(*this); }
  void AddShapePath(VectorPath& path, const RectF& box) const override {
    // Tips and inner corners by turns, as fractions of the box: in a box at x = 10 that is 200
    // wide, 0.62 becomes 134.
    constexpr std::array<PointF, 10> kStar{{{0.5f, 0},
                                            {0.62f, 0.38f},
                                            {1, 0.38f},
                                            {0.69f, 0.62f},
                                            {0.81f, 1},
                                            {0.5f, 0.76f},
                                            {0.19f, 1},
                                            {0.31f, 0.62f},
                                            {0, 0.38f},
                                            {0.38f, 0.38f}}};
    if (box.IsEmpty()) return;
    std::array<PointF, 10> points;
    std::ranges::transform(kStar, points.begin(), [&](PointF part) {
      return PointF{box.x + part.x * box.width, box.y + part.y * box.height};
    });
    path.AddPolygon(points);
  }
};

// A leaf of two Beziers from the top left to the bottom right.
class TestLeaf final : public TestObject {
public:
  explicit TestLeaf(const Rect& rect) : TestObject(ObjectKind::Curve, rect) {
    const auto width = static_cast<float>(rect.Width()), height = static_cast<float>(rect.Height());
    // A start and three points for each Bezier. Both control points of the first lie at the top
    // right, those of the way back at the bottom left. They count from the rectangle's corner, not
    // from the page's.
    m_points = {{0, 0}, {width, 0}, {width, 0}, {width, height}, {0, height}, {0, height}, {0, 0}};
  }
  std::unique_ptr<CDiagramObject> Clone() const override { return std::make_unique<TestLeaf>(*this); }
  void AddShapePath(VectorPath& path, const RectF&) const override {
    path.StartFigure();
    path.AddBeziers(m_points);
    path.CloseFigure();
  }

protected:
  void ScaleContent(const QTransform& scale) override {
    for (PointF& point : m_points) point = Mapped(scale, point);
  }

private:
  std::vector<PointF> m_points;
};

// Find yields null for any id, so code that looks up other objects takes its path for missing
// ones.
class EmptyPage final : public ObjectLookup {
public:
  const CDiagramObject* Find(const ObjectId&) const override { return nullptr; }
  const std::vector<ObjectPtr>& Objects() const override { return m_objects; }
  bool IsVisible(const CDiagramObject&) const override { return true; }
  ColorRef PageColor() const override { return 0xFFFFFF; }
  Measure LengthMeasure() const override { return {}; }

private:
  std::vector<ObjectPtr> m_objects;
};
