#include "objects/shape/galleries/basic/PlainOutlines.h"

namespace {

float Whole(float value) { return static_cast<float>(Truncate(value)); }

// How many steps of a ratio fit into the whole; never more than one a page unit.
int StepsOf(float ratio, float length) {
  return std::min(Truncate(1.0 / ratio), std::max(1, Truncate(length)));
}

// Lines back and forth across the box, so that every other band between them stays unfilled.
void AddBands(VectorPath& path, int count, auto from, auto to, PointF edgeFrom, PointF edgeTo) {
  path.StartFigure();
  for (int i = 1; i < count; i += 2) {
    path.AddLine(from(i), to(i));
    path.AddLine(to(i + 1), from(i + 1));
  }
  path.AddLine(edgeFrom, edgeTo);
}

// Pointed: one corner straight up, else a flat side on top.
void AddRegularPolygon(VectorPath& path, const CDrawObject& shape, const RectF& box, bool isPointed) {
  const int count = StepsAround(shape);
  if (count < 1) return;
  const PointF centre = box.Centre();
  const float step = static_cast<float>(shape.m_sweepAngle), offset = isPointed ? step - 90 : step / 2;
  std::vector<PointF> corners;
  for (int i = 0; i < count; ++i)
    corners.push_back(Polar(centre, HalfSmallerSide(box), 360.0f * i / count + offset));
  if (shape.m_adjust2 == 0 || shape.m_adjust1 == 0) {
    path.AddPolygon(corners);
    return;
  }
  // Sides bulge outwards: a1 is how little, a2 how far from the corners.
  path.StartFigure();
  for (int i = 0; i < count; ++i) {
    const PointF from = corners[i], to = corners[(i + 1) % count], middle = Between(from, to, 0.5f);
    const auto push = [&](PointF p) { return centre + (p - centre) * (1 / shape.m_adjust1); };
    path.AddBezier(from, push(Between(from, middle, shape.m_adjust2)),
                   push(Between(to, middle, shape.m_adjust2)), to);
  }
  path.CloseFigure();
}

}  // namespace

// a1 sets rows, a2 columns; each leaves every other one unfilled.
void AddRectanglePath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  path.AddRectangle(box);
  const float left = Whole(box.x), right = Whole(box.Right()), top = Whole(box.y),
              bottom = Whole(box.Bottom());
  if (shape.m_adjust2 > 0) {
    const int count = StepsOf(shape.m_adjust2, box.width);
    const auto at = [&](int i) { return Whole(box.x + i * (box.width / count)); };
    const auto upper = [&](int i) { return PointF{at(i), top}; };
    const auto lower = [&](int i) { return PointF{at(i), bottom}; };
    AddBands(path, count, upper, lower, {right, top}, {left, top});
  }
  if (shape.m_adjust1 > 0) {
    const int count = StepsOf(shape.m_adjust1, box.height);
    const auto at = [&](int i) { return Whole(box.y + i * (box.height / count)); };
    const auto leftEnd = [&](int i) { return PointF{left, at(i)}; };
    const auto rightEnd = [&](int i) { return PointF{right, at(i)}; };
    AddBands(path, count, leftEnd, rightEnd, {left, bottom}, {left, top});
  }
}

// a2 is the corners' diameter as a share of the smaller side. Corners stand at whole page units, and the far
// ones end where the frame does.
void AddRoundRectPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const float diameter = shape.m_adjust2 * std::min(box.width, box.height);
  const float corner = Whole(diameter), left = Whole(box.x), top = Whole(box.y);
  const float right = Whole(box.Right()) - corner, bottom = Whole(box.Bottom()) - corner;
  if (corner <= 0) {
    path.AddRectangle(box);
    return;
  }
  path.StartFigure();
  path.AddArc({left, top, corner, corner}, 180, 90);
  path.AddArc({right, top, corner, corner}, 270, 90);
  path.AddArc({right, bottom, corner, corner}, 0, 90);
  path.AddArc({left, bottom, corner, corner}, 90, 90);
  path.CloseFigure();
}

// A part of a ring runs along its inner edge and back.
void AddRing(VectorPath& path, const CDrawObject& shape, const RectF& outer, float width) {
  const float start = static_cast<float>(shape.m_startAngle), sweep = static_cast<float>(shape.m_sweepAngle);
  const RectF inner = outer.Inflated(-width, -width);
  path.StartFigure();
  path.AddArc(outer, start, sweep);
  if (width <= 0 || inner.IsEmpty()) return;
  if (std::abs(sweep) >= 360) {
    path.CloseFigure();
    path.StartFigure();
  }
  path.AddArc(inner, start + sweep, -sweep);
}

// a2 is the width of a ring as a share of the diameter; from a half on the disc is whole.
void AddCirclePath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const float diameter = std::min(box.width, box.height);
  AddRing(path, shape, {box.x, box.y, diameter, diameter}, diameter * shape.m_adjust2);
  path.CloseFigure();
}

// A part of an ellipse stays open.
void AddEllipsePath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  AddRing(path, shape, box, box.width * shape.m_adjust2);
  if (std::abs(shape.m_sweepAngle) >= 360) path.CloseFigure();
}

void AddPentagonPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int corners = StepsAround(shape);
  AddRegularPolygon(path, shape, box, corners >= 3 && corners <= 5);
}

void AddOctagonPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int corners = StepsAround(shape);
  AddRegularPolygon(path, shape, box, corners % 2 == 1 && corners >= 3 && corners <= 9);
}

void CorrectPolygon(CDrawObject& shape) {
  if (shape.m_adjust2 != 0) shape.m_adjust1 = std::max(shape.m_adjust1, 0.5f);
}

// a1 and a2 are the depths of the two round ends; 0 makes an end straight.
void AddRaceTrackPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a1 = shape.m_adjust1, a2 = shape.m_adjust2;
  const auto addEnd = [&path](bool isRound, const RectF& arc, float start, PointF from, PointF to) {
    if (isRound) {
      path.AddArc(arc, start, 180);
    } else {
      path.AddLine(from, to);
    }
  };
  path.StartFigure();
  if (w >= h) {
    addEnd(a2 != 0, {x, y, h * a2, h}, 90, {x, y + h}, {x, y});
    addEnd(a1 != 0, {x + w - h * a1, y, h * a1, h}, 270, {x + w, y}, {x + w, y + h});
  } else {
    addEnd(a2 != 0, {x, y, w, w * a2}, 180, {x, y}, {x + w, y});
    addEnd(a1 != 0, {x, y + h - w * a1, w, w * a1}, 0, {x + w, y + h}, {x, y + h});
  }
  path.CloseFigure();
}

// a1 moves the upper and lower corner sideways, a2 the others up and down.
void AddRhombusPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float across = x + w * shape.m_adjust1, down = y + h * shape.m_adjust2;
  path.AddPolygon(std::array{PointF{across, y + h}, PointF{x, down}, PointF{across, y}, PointF{x + w, down}});
}

// a1 places the apex, a2 rounds the corners.
void AddTrianglePath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float apex = x + w * shape.m_adjust1, round = shape.m_adjust2;
  const PointF apexLeft{apex - 0.06f * w * round, y + 0.1f * h * round};
  const PointF apexRight{apex + 0.06f * w * round, y + 0.1f * h * round};
  const PointF sideLeft{x + 0.1f * w * round, y + h - 0.2f * h * round};
  const PointF sideRight{x + w - 0.1f * w * round, y + h - 0.2f * h * round};
  const PointF baseLeft{x + 0.2f * w * round, y + h}, baseRight{x + w - 0.2f * w * round, y + h};
  const PointF left{x, y + h}, right{x + w, y + h}, top{apex, y};
  path.StartFigure();
  if (round > 0) path.AddBezier(sideLeft, left, left, baseLeft);
  path.AddLine(baseLeft, baseRight);
  if (round > 0) path.AddBezier(baseRight, right, right, sideRight);
  path.AddLine(sideRight, apexRight);
  if (round > 0) path.AddBezier(apexRight, top, top, apexLeft);
  path.CloseFigure();
}

void AddTwoCornerRoundRectPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float corner = h * shape.m_adjust2;
  path.StartFigure();
  path.AddLine({x, y + h}, {x, y + corner});
  path.AddArc({x, y, corner, corner}, 180, 90);
  path.AddLine(path.LastPoint(), {x + w, y});
  path.AddLine({x + w, y + corner}, {x + w, y + h - corner});
  path.AddArc({x + w - corner, y + h - corner, corner, corner}, 0, 90);
  path.CloseFigure();
}

void AddHookPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float size = std::min(w, h) * shape.m_adjust2, middle = y + h / 2;
  path.StartFigure();
  path.AddArc({x, middle - size / 2, size, size}, 0, 180);
  path.AddBezier(path.LastPoint(), {x, y}, {x + w / 2, y}, {x + w, y});
  path.AddBezier({x + w, y}, {x + size, y + 0.1f * size}, {x + 0.9f * size, middle - size / 2},
                 {x + size, middle});
  path.CloseFigure();
}

void AddCutCornerTrianglePath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float cut = shape.m_adjust2 / 2;
  path.AddPolygon(
      std::array{PointF{x, y + h}, PointF{x, y + h * cut}, PointF{x + w * cut, y}, PointF{x + w, y}});
}
