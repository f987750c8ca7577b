#include "objects/shape/galleries/basic/SymbolOutlines.h"

#include <array>

// Tips at the full radius; between two the outline dips.
void AddQuatrefoilPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int count = StepsAround(shape);
  if (count < 1) return;
  const PointF centre = box.Centre();
  const float turn = 2 * kPi / count, half = turn / 2, radius = HalfSmallerSide(box);
  const float a1 = shape.m_adjust1, inner = radius * shape.m_adjust2;
  path.StartFigure();
  for (int i = 0; i < count; ++i) {
    const float from = i * turn, to = from + turn;
    path.AddCurve(std::array{Around(centre, radius, from), Around(centre, inner, from + a1 * half),
                             Around(centre, 0.6f * inner, from + half), Around(centre, inner, to - a1 * half),
                             Around(centre, radius, to)});
  }
  path.CloseFigure();
}

// Each corner is cut by a quarter ellipse about it.
void AddPlaquePath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float cutX = w * shape.m_adjust2, cutY = h * shape.m_adjust2;
  const auto around = [&](float cornerX, float cornerY) {
    return RectF{cornerX - cutX, cornerY - cutY, 2 * cutX, 2 * cutY};
  };
  path.StartFigure();
  path.AddLine({x + cutX, y}, {x + w - cutX, y});
  path.AddArc(around(x + w, y), 180, -90);
  path.AddLine({x + w, y + cutY}, {x + w, y + h - cutY});
  path.AddArc(around(x + w, y + h), -90, -90);
  path.AddLine({x + w - cutX, y + h}, {x + cutX, y + h});
  path.AddArc(around(x, y + h), 0, -90);
  path.AddLine({x, y + h - cutY}, {x, y + cutY});
  path.AddArc(around(x, y), 90, -90);
  path.CloseFigure();
}

void AddBalloonPath(VectorPath& path, const CDrawObject&, const RectF& box) {
  const auto [x, y, w, h] = box;
  const PointF top{x + w / 2, y}, bottom{x + w / 2, y + h};
  path.StartFigure();
  path.AddBezier(top, {x, y}, {x, y + h / 2}, bottom);
  path.AddBezier(bottom, {x + w, y + h / 2}, {x + w, y}, top);
  path.CloseFigure();
}

void AddExplosionPath(VectorPath& path, const CDrawObject&, const RectF& box) {
  constexpr std::array kReach{1.0f, 1.1f, 1.3f, 1.1f, 0.9f, 0.9f, 0.9f, 1.1f, 1.3f, 1.1f, 1.0f, 1.1f};
  const PointF centre = box.Centre();
  const float radius = HalfSmallerSide(box), turn = 2 * kPi / kReach.size();
  std::vector<PointF> points;
  for (size_t i = 0; i < kReach.size(); ++i) {
    const float angle = static_cast<float>(i) * turn, inner = i >= 3 && i <= 7 ? 0.6f : 0.75f;
    points.push_back(Around(centre, radius * kReach[i], angle));
    points.push_back(Around(centre, radius * inner, angle + turn / 2));
  }
  path.AddPolygon(points);
}

// a1 draws the lobes in from the sides, a2 sets how deep the notch between them is.
void AddHeartPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a1 = shape.m_adjust1, a2 = shape.m_adjust2;
  const PointF notch{x + w / 2, y + 1.2f * h * a2}, point{x + w / 2, y + h};
  const float lobe = y + 0.25f * h * a2, side = y + h * (1 - a2);
  path.StartFigure();
  path.AddBezier(notch, {x + 0.5f * w * a1, lobe}, {x + w * a1, side}, point);
  path.AddBezier(point, {x + w - w * a1, side}, {x + w - 0.5f * w * a1, lobe}, notch);
  path.CloseFigure();
}

// Every corner turns inwards to the point half a notch away from it.
void AddNotchedRectPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float f = shape.m_adjust2 * std::min(w, h), right = x + w, bottom = y + h;
  path.StartFigure();
  path.AddBezier({x, y + f}, {x, y + f / 2}, {x + f / 4, y + f / 2}, {x + f / 2, y + f / 2});
  path.AddBezier({x + f / 2, y + f / 2}, {x + f / 2, y + f / 4}, {x + f / 2, y}, {x + f, y});
  path.AddBezier({right - f, y}, {right - f / 2, y}, {right - f / 2, y + f / 4}, {right - f / 2, y + f / 2});
  path.AddBezier({right - f / 2, y + f / 2}, {right - f / 4, y + f / 2}, {right, y + f / 2}, {right, y + f});
  path.AddBezier({right, bottom - f}, {right, bottom - f / 2}, {right - f / 4, bottom - f / 2},
                 {right - f / 2, bottom - f / 2});
  path.AddBezier({right - f / 2, bottom - f / 2}, {right - f / 2, bottom - f / 4}, {right - f / 2, bottom},
                 {right - f, bottom});
  path.AddBezier({x + f, bottom}, {x + f / 2, bottom}, {x + f / 2, bottom - f / 4},
                 {x + f / 2, bottom - f / 2});
  path.AddBezier({x + f / 2, bottom - f / 2}, {x + f / 4, bottom - f / 2}, {x, bottom - f / 2},
                 {x, bottom - f});
  path.CloseFigure();
}

void AddWirelessPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int count = shape.m_adjust2 > 0 ? Truncate(1.0 / shape.m_adjust2) : 10;
  // Each arc lies a tenth of the box further in, so the fifth is the last that has a size.
  for (int i = 0; i < std::min(count, 5); ++i) {
    const float inset = 0.1f * static_cast<float>(i);
    path.StartFigure();
    path.AddArc(box.Inflated(-inset * box.width, -inset * box.height), static_cast<float>(shape.m_startAngle),
                static_cast<float>(shape.m_sweepAngle));
  }
}

void AddDangerPath(VectorPath& path, const CDrawObject&, const RectF& box) {
  constexpr std::array<PointF, 11> kBolt{{{0, 0.2f},
                                          {0.4f, 0},
                                          {0.6f, 0.3f},
                                          {0.5f, 1 / 3.0f},
                                          {0.75f, 0.6f},
                                          {0.7f, 0.62f},
                                          {1, 1},
                                          {0.5f, 0.7f},
                                          {0.6f, 0.67f},
                                          {0.25f, 0.45f},
                                          {0.4f, 0.4f}}};
  std::vector<PointF> points;
  for (const PointF at : kBolt) points.push_back({box.x + at.x * box.width, box.y + at.y * box.height});
  path.AddPolygon(points);
}

// Two heads whose stems are joined by a beam, in one line.
void AddMusicNotePath(VectorPath& path, const CDrawObject&, const RectF& box) {
  const auto [x, y, w, h] = box;
  const RectF leftHead{x + w / 5, y + 4 * h / 5, w / 3.5f, h / 5.6f};
  const RectF rightHead{x + 3 * w / 5, y + 0.7f * h, w / 3.5f, h / 5.6f};
  const auto endOf = [](const RectF& head) {
    VectorPath arc;
    arc.AddArc(head, 0, 290);
    return arc.LastPoint();
  };
  const PointF leftStem = endOf(leftHead), rightStem = endOf(rightHead);
  path.StartFigure();
  path.AddLine({leftStem.x, y + h / 6}, {rightHead.Right(), y + h / 9});
  path.AddArc(rightHead, 0, 290);
  path.AddLine({rightStem.x, y + h / 4}, {leftHead.Right(), y + h / 3.6f});
  path.AddArc(leftHead, 0, 290);
  path.AddLine(path.LastPoint(), {leftStem.x, y + h / 6});
  path.CloseFigure();
}

void AddWaterDropPath(VectorPath& path, const CDrawObject&, const RectF& box) {
  const auto [x, y, w, h] = box;
  path.StartFigure();
  path.AddArc({x, y + h / 3, w, 2 * h / 3}, -40, 260);
  const PointF left = path.LastPoint(), tip{x + w / 2, y};
  const float dx = left.x - tip.x, dy = left.y - y;
  path.AddBezier(left, {tip.x + 0.55f * dx, y + 0.75f * dy}, {tip.x, y + 0.25f * dy}, tip);
  path.AddBezier(tip, {tip.x, y + 0.25f * dy}, {tip.x - 0.5f * dx, y + 0.75f * dy}, {tip.x - dx, left.y});
  path.CloseFigure();
}

// a1 sets the upright's right edge, a2 the crossbar's lower edge.
void AddCrossPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float bar = 0.2f * std::min(w, h);
  // Both bars are as thick as the smaller side says, so their middles stay where a square has them.
  const float asideX = shape.m_fillsFrame ? (bar - 0.2f * w) / 2 : 0,
              asideY = shape.m_fillsFrame ? (bar - 0.2f * h) / 2 : 0;
  const float right = x + w * (1 - shape.m_adjust1) + asideX, lower = y + h * (1 - shape.m_adjust2) + asideY;
  const float left = right - bar, upper = lower - bar;
  path.AddPolygon(std::array{PointF{right, y + h}, PointF{left, y + h}, PointF{left, lower}, PointF{x, lower},
                             PointF{x, upper}, PointF{left, upper}, PointF{left, y}, PointF{right, y},
                             PointF{right, upper}, PointF{x + w, upper}, PointF{x + w, lower},
                             PointF{right, lower}});
}

// a1 turns both arcs and flattens the inner one, a2 is the inner one's width.
void AddCrescentPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a1 = shape.m_adjust1, a2 = shape.m_adjust2, flat = 0.1f * h * a1;
  path.StartFigure();
  path.AddArc({x + (1 - a2) * w, y + flat, a2 * w, h - 2 * flat}, 90 * a1 - 90, (1 - a1) * 180 - 360);
  path.AddArc(box, 90 - 90 * a1, 360 - (1 - a1) * 180);
  path.CloseFigure();
}

void AddNoSignPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const float size = std::min(box.width, box.height), inner = size * shape.m_adjust2;
  const PointF centre = box.Centre();
  const RectF hole{centre.x - inner / 2, centre.y - inner / 2, inner, inner};
  path.AddEllipse({centre.x - size / 2, centre.y - size / 2, size, size});
  path.AddArc(hole, 38, -166);
  path.CloseFigure();
  path.AddArc(hole, 52, 166);
  path.CloseFigure();
}

// Half ellipses, each starting where the last one ended: a2 is how fast they close in, a1 how far they sink.
void AddSpiralPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const float step = shape.m_adjust2;
  RectF turn = box;
  path.StartFigure();
  for (int i = 0; i < 20 && !turn.IsEmpty(); ++i) {
    const bool isUpper = i % 2 == 0;
    path.AddArc(turn, isUpper ? 0.0f : 180.0f, -180);
    const auto [x, y, w, h] = turn;
    turn = {isUpper ? x : x + 2 * w * step, y + h * (step + shape.m_adjust1), w * (1 - 2 * step),
            h * (1 - 2 * step)};
  }
}

void AddMathCurvePath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int count = StepsAround(shape);
  const PointF centre = box.Centre();
  const float outer = HalfSmallerSide(box), inner = outer * (1 - shape.m_adjust2);
  // The degrees are taken for radians, which is what gathers the petals into blades.
  const float turn = static_cast<float>(shape.m_sweepAngle), reach = shape.m_adjust1 * turn;
  for (int i = 0; i < count; ++i) {
    const float from = static_cast<float>(i) * turn, to = from + turn;
    path.StartFigure();
    path.AddCurve(std::array{Around(centre, inner, from), Around(centre, outer, from + reach),
                             Around(centre, outer, to - reach), Around(centre, inner, to)});
    // Only blades from the centre end where they start.
    if (inner <= 0) path.CloseFigure();
  }
}
