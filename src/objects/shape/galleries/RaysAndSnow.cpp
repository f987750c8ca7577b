#include <array>

#include "objects/shape/galleries/StarRows.h"

// The stars from 21 on: rays, discs and snowflakes.
namespace {

void AddSquareSunburst(VectorPath& path, const Star& star) {
  path.AddRectangle(star.box);
  const float far = std::sqrt(star.box.width * star.box.width + star.box.width * star.box.height);
  const auto edge = [&](float angle) { return Within(star.box, Polar(star.centre, far, angle)); };
  for (int first = 0; first < 2; ++first)
    for (int i = first; i < star.count; i += 2)
      path.AddPolygon(std::array{star.centre, edge(star.Top(i)), edge(star.Top(i) + star.turn / 2)});
}

struct Twig {
  float from;   // share of the radius on the arm
  float to;     // share of the radius at the twig's end
  float angle;  // from the arm to either side
};

// Six arms with pairs of twigs, all lines out and back; dots of 3 page units at the ends where an item has
// them.
void AddSnowflake(VectorPath& path, const Star& star, std::initializer_list<Twig> twigs, bool withDots) {
  const auto dot = [&](PointF at) { path.AddEllipse({at.x - 1.5f, at.y - 1.5f, 3, 3}); };
  for (int i = 0; i < 6; ++i) {
    const float angle = i * 60.0f - 90;
    AddStroke(path, star.centre, star.At(1, angle));
    if (withDots) dot(star.At(1, angle));
    for (const Twig& twig : twigs) {
      for (const float side : {twig.angle, -twig.angle}) {
        AddStroke(path, star.At(twig.from, angle), star.At(twig.to, angle + side));
        if (withDots) dot(star.At(twig.to, angle + side));
      }
    }
  }
}

void AddSnowflake25(VectorPath& path, const Star& star) {
  AddSnowflake(path, star, {{0.6f, 0.9f, 24}}, false);
}

void AddSnowflake26(VectorPath& path, const Star& star) {
  AddSnowflake(path, star, {{0.75f, 0.9f, 16}, {0.45f, 0.55f, 12}}, true);
}

void AddSnowflake27(VectorPath& path, const Star& star) {
  AddSnowflake(path, star, {{0.75f, 0.95f, 12}, {0.6f, 0.75f, 30}}, false);
  for (int i = 0; i < 12; ++i) {
    const PointF end = star.At(0.55f, i / 2 * 60.0f - 90 + (i % 2 == 0 ? 30 : -30));
    AddStroke(path, star.centre, end);
    path.AddEllipse({end.x - 1.5f, end.y - 1.5f, 3, 3});
  }
}

void AddSnowflake28(VectorPath& path, const Star& star) {
  AddSnowflake(path, star, {{0.8f, 0.95f, 12}, {0.6f, 0.75f, 20}, {0.3f, 0.55f, 15}}, false);
}

// The parts of a line through `from` that lie inside the frame, which is flattened.
void AddLineInside(VectorPath& path, const VectorPath& frame, PointF from, float degrees) {
  const PointF along = Polar({}, 1, degrees);
  std::vector<float> crossings;
  const std::vector<PointF>& points = frame.Points();
  for (size_t i = 0; i < points.size(); ++i) {
    const PointF a = points[i] - from, b = points[(i + 1) % points.size()] - from;
    const float sideA = along.x * a.y - along.y * a.x, sideB = along.x * b.y - along.y * b.x;
    if ((sideA < 0) == (sideB < 0)) continue;
    const PointF cut = Between(a, b, sideA / (sideA - sideB));
    crossings.push_back(along.x * cut.x + along.y * cut.y);
  }
  std::ranges::sort(crossings);
  for (size_t i = 0; i + 1 < crossings.size(); i += 2)
    AddStroke(path, from + along * crossings[i], from + along * crossings[i + 1]);
}

void AddRays(VectorPath& path, const CDrawObject& shape, VectorPath frame, PointF from) {
  if (shape.m_sweepAngle <= 0) return;
  frame.Flatten(0.1f);
  for (int angle = shape.m_startAngle - 90; angle <= 90 - shape.m_startAngle; angle += shape.m_sweepAngle)
    AddLineInside(path, frame, from, static_cast<float>(angle));
}

// Lines through a point that both adjust values place, within the box's ellipse.
void AddRayFan(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  VectorPath frame;
  frame.AddEllipse(box);
  AddRays(path, shape, frame, {box.x + shape.m_adjust1 * box.width, box.y + shape.m_adjust2 * box.height});
}

void AddRayBurst(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  VectorPath frame;
  AddFourArcPath(frame, shape, box);
  AddRays(path, shape, frame, box.Centre());
}

// The slices of the disc, every other one by itself.
void AddSunburstSlices(VectorPath& path, const CDrawObject& shape, const RectF& box, bool odd) {
  const int step = shape.m_sweepAngle;
  if (step <= 0) return;
  for (int i = odd; i * step < 360; i += 2)
    path.AddPie(box, (static_cast<float>(i) - 0.5f) * static_cast<float>(step), static_cast<float>(step));
}

void AddSunburst(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  AddSunburstSlices(path, shape, box, false);
  AddSunburstSlices(path, shape, box, true);
}

std::vector<ShapePiece> SunburstSlices(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  std::vector<ShapePiece> pieces{{{}, SolidBrush{ToArgb(shape.m_secondColor)}}, FillPiece({}, fill.Own())};
  AddSunburstSlices(pieces[0].path, shape, box, false);
  AddSunburstSlices(pieces[1].path, shape, box, true);
  return pieces;
}

constexpr ShapePaint kThin{.isHitInBox = true}, kOnlyLines{.takesFill = false, .isHitInBox = true};

constexpr std::array<ShapeRow, 8> kRows{{
    StarRow(21, "Star, ray fan", AddRayFan,
            {{"Center, across", 0.4f, 0, 1},
             {"Center, down", 0.6f, 0, 1},
             {"Opening", 30, 0, 85},
             {"Distance", 10, 2, 45}},
            10, kOnlyLines),
    StarRow(22, "Star, ray burst", AddRayBurst,
            {0.3f, {"Waves", 0.3f, 0.05f, 1}, {"Opening", 45, 0, 85}, {"Distance", 6, 2, 45}}, 10,
            kOnlyLines),
    StarRow(23, "Star, sunburst", AddStar<AddSquareSunburst>, {0, 0.8f}, 10),
    StarRow(24, "Star, disc", AddSunburst, {0.3f, 0.3f, 45, CountOf("Slices", 6, 90)}, 10,
            {.onlyPieces = true, .piecesAbove = SunburstSlices}),
    StarRow(25, "Snowflake 1", AddStar<AddSnowflake25>, {.shapeFlag = 0}, 0, kThin),
    StarRow(26, "Snowflake 2", AddStar<AddSnowflake26>, {.shapeFlag = 0}, 0, kThin),
    StarRow(27, "Snowflake 3", AddStar<AddSnowflake27>, {.shapeFlag = 0}, 0, kThin),
    StarRow(28, "Snowflake 4", AddStar<AddSnowflake28>, {.shapeFlag = 0}, 0, kThin),
}};

}  // namespace

std::span<const ShapeRow> RaysAndSnow() { return kRows; }
