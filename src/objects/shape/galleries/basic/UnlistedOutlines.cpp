#include "objects/shape/galleries/basic/UnlistedOutlines.h"

#include <array>

void AddArcPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  path.StartFigure();
  path.AddArc(box, static_cast<float>(shape.m_startAngle), static_cast<float>(shape.m_sweepAngle));
}

// a1 is the eyes' size, a2 the mood: it smiles below 0.45 and frowns above 0.55.
void AddSmileyPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float eye = 0.2f * h * shape.m_adjust1, middle = x + w / 2, lips = y + 0.7f * h;
  const float mood = shape.m_adjust2 >= 0.55f ? -1.0f : shape.m_adjust2 > 0.45f ? 0.0f : 1.0f;
  path.AddEllipse(box);
  path.AddEllipse({middle - 0.275f * w, y + h / 4, eye, eye});
  path.AddEllipse({middle + 0.275f * w - eye, y + h / 4, eye, eye});
  path.StartFigure();
  path.AddCurve(std::array{PointF{x + 0.25f * w, lips}, PointF{x + 0.375f * w, lips + 0.1f * mood * h},
                           PointF{middle, lips + 0.13f * mood * h},
                           PointF{x + 0.625f * w, lips + 0.1f * mood * h}, PointF{x + 0.75f * w, lips}});
}

void AddCloudPath(VectorPath& path, const CDrawObject&, const RectF& box) {
  struct Puff {
    RectF box;  // in eighths of the width and sixths of the height
    float start;
    float sweep;
  };
  constexpr std::array<Puff, 12> kPuffs{{{{1, 1, 1, 2}, 180, 135},
                                         {{2, 0.5f, 1, 1.6f}, 180, 180},
                                         {{3, 0, 2, 2}, 180, 180},
                                         {{5, 0.5f, 1, 1.6f}, 180, 180},
                                         {{6, 1, 1, 2}, -135, 135},
                                         {{6, 2, 2, 2}, -90, 180},
                                         {{5, 3, 2, 2}, 0, 90},
                                         {{5, 4.5f, 1, 1}, 0, 180},
                                         {{3, 4, 2, 2}, 0, 180},
                                         {{2, 4.5f, 1, 1}, 0, 180},
                                         {{1, 3, 2, 2}, 90, 90},
                                         {{0, 2, 2, 2}, 90, 180}}};
  const float across = box.width / 8, down = box.height / 6;
  path.StartFigure();
  for (const Puff& puff : kPuffs)
    path.AddArc({box.x + puff.box.x * across, box.y + puff.box.y * down, puff.box.width * across,
                 puff.box.height * down},
                puff.start, puff.sweep);
  path.CloseFigure();
}

// Rows of half circles along the sides, a2 tenths of the smaller side in radius.
void AddFourArcPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const float radius = 0.1f * shape.m_adjust2 * std::min(box.width, box.height), size = 2 * radius;
  if (radius <= 0.01f) return;
  const auto [x, y, w, h] = box.Inflated(-radius, -radius);
  const int columns = Truncate(w / size), rows = Truncate(h / size);
  const auto add = [&](float centreX, float centreY, float start) {
    path.AddArc({centreX - radius, centreY - radius, size, size}, start, 180);
  };
  path.StartFigure();
  for (int i = 0; i <= columns; ++i) add(x + size * static_cast<float>(i), y, 180);
  for (int i = 0; i <= rows; ++i) add(x + w, y + size * static_cast<float>(i), -90);
  for (int i = 0; i <= columns; ++i) add(x + w - size * static_cast<float>(i), y + h, 0);
  for (int i = 0; i <= rows; ++i) add(x, y + h - size * static_cast<float>(i), 90);
  path.CloseFigure();
}

void AddVertexPolygonPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  constexpr int kMostCorners = 100;
  const int count = std::clamp(shape.m_vertexCount, 0, kMostCorners);
  std::vector<PointF> corners;
  for (int i = 0; i < count; ++i)
    corners.push_back(Around(box.Centre(), std::min(box.width, box.height) / 2.5f, i * 2 * kPi / count));
  path.AddPolygon(corners);
}

namespace {

void AddPointer(VectorPath& path, const CDrawObject& shape, const RectF& box, float radius) {
  const PointF centre = box.Centre();
  const float hub = 4 + 0.01f * shape.m_adjust2 * box.width;
  const float angle =
      static_cast<float>(shape.m_startAngle) + shape.m_adjust1 * static_cast<float>(shape.m_sweepAngle);
  const RectF disc{centre.x - hub, centre.y - hub, 2 * hub, 2 * hub};
  path.StartFigure();
  path.AddArc(disc, angle - 90, -180);
  path.AddLine(path.LastPoint(), Polar(centre, radius * (1 - 0.1f * shape.m_adjust2), angle));
  path.CloseFigure();
  path.AddArc(disc, angle - 90, 180);
  path.AddArc(disc, angle + 90, -180);
}

}  // namespace

void AddProtractorPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const PointF centre = box.Centre();
  const float radius = HalfSmallerSide(box), inner = radius * (1 - 0.8f * shape.m_adjust2);
  const float start = static_cast<float>(shape.m_startAngle), sweep = static_cast<float>(shape.m_sweepAngle);
  path.StartFigure();
  path.AddArc({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius}, start, sweep);
  path.AddArc({centre.x - inner, centre.y - inner, 2 * inner, 2 * inner}, start + sweep, -sweep);
  path.CloseFigure();
  for (int tick = 0; tick <= std::min(shape.m_sweepAngle, 360); tick += 2) {
    const float length = tick % 10 == 0 ? 14 : 7, angle = start + static_cast<float>(tick);
    AddStroke(path, Polar(centre, radius, angle), Polar(centre, radius - length, angle));
  }
  if (!shape.m_fillOn) AddPointer(path, shape, box, radius);
}
