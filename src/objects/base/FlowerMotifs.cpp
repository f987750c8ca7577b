/*
 * Paints one flower of a pattern about a point of its grid. A table holds the flowers as layers of
 * petals, each petal a few points in polar form. PaintFlower scales these points to the pattern's
 * cell, turns them once for each petal, skews the result with the object, then fills and strokes
 * it. The disc comes last and covers the petals' inner ends. One pattern kind bypasses the table
 * and goes to PaintSunflower, which has its own geometry and mostly fixed colours.
 */
#include "objects/base/FlowerMotifs.h"

#include <array>

namespace {

constexpr Argb kGold = 0xFFFFD700, kViolet = 0xFF8000FF, kIndigo = 0xFF46008C, kBrown = 0xFF643200;
// The same gold as kGold, but as a ColorRef, so that it can be compared with the object's outline
// colour.
constexpr ColorRef kGoldOutline = MakeColorRef(255, 215, 0);
constexpr float kRadians = 3.14159265f / 180;

// A petal's point: its angle from the petal's axis and its distance as a share of the cell's width or height
// divided by the pattern's divisor, one for each direction.
struct PetalPoint {
  // In degrees. It is added to the direction of the petal, so 0 lies on the petal's axis and equal
  // angles of opposite sign make both sides alike.
  float angle;
  float acrossWidth;
  float acrossHeight;
  float downWidth;
  float downHeight;
};
// Both radii come from the width, so the flower stays round in a cell that isn't square.
constexpr PetalPoint ByWidth(float share, float angle) { return {angle, share, 0, share, 0}; }
constexpr PetalPoint ByHeight(float share, float angle) { return {angle, 0, share, 0, share}; }
// The horizontal radius follows the width and the vertical one the height, so the flower stretches
// with its cell. In a cell of 80 by 40 with a divisor of 2, a share of 1 reaches 40 sideways and
// 20 up or down.
constexpr PetalPoint ByBoth(float share, float angle) { return {angle, share, 0, 0, share}; }
constexpr PetalPoint kCentre = ByWidth(0, 0);

// Alternating takes the fill colour or the second colour by the flower's place in the grid, Fill
// ignores that place, and Outline is derived from the outline colour.
enum class PetalColour { Alternating, Fill, Outline };

struct PetalLayer {
  int count;
  // Degrees by which the whole layer is turned, for instance 22.5 to put 8 petals into the gaps of
  // 8 others.
  float start;
  std::vector<PetalPoint> points;
  PetalColour colour;
  Argb pen;  // 0 for the object's outline
  // Sizes count from the whole cell.
  bool isUndivided = false;
};

struct Flower {
  // Painted in this order, so later layers lie over earlier ones.
  std::vector<PetalLayer> layers;
  // Half the disc, as shares of the cell: across of the width, down of the width and of the height.
  float discAcross;
  float discDownWidth;
  float discDownHeight;
  Argb disc;        // 0 for none
  Argb discOnGold;  // where the outline is gold
};

// As a layer's pen, kGrey also chooses the line's width: PaintFlower strokes such layers with
// m_growth instead of PatternLineWidth.
constexpr Argb kPale = 0xFFD7D7D7, kGrey = 0xFF808080;

// The rows stand in the order of the pattern kinds, starting with kFirstFlower, so a row can't be
// moved or removed without changing what documents show. The sixth row is empty but has to stay:
// it holds the place of kind 23, which PaintSunflower paints.
const std::array<Flower, 9>& Flowers() {
  using enum PetalColour;
  static const std::array<Flower, 9> flowers{{
      {{{12, 0, {kCentre, ByHeight(1, -13), ByWidth(1, 0), ByHeight(1, 13)}, Alternating, 0}},
       1 / 5.6f,
       0,
       1 / 5.6f,
       kGold,
       kGold},
      {{{10, 0, {kCentre, ByWidth(0.65f, -13), ByBoth(1, 0), ByBoth(0.65f, 13)}, Alternating, 0}},
       0.1f,
       0,
       0.1f,
       kGold,
       kGold},
      {{{12, 0, {kCentre, ByWidth(0.45f, -28), ByWidth(1, 0), ByWidth(0.45f, 28)}, Alternating, 0},
        {12, 0, {kCentre, ByWidth(0.09f, -12), ByWidth(1 / 5.2f, 0), ByWidth(0.09f, 12)}, Outline, 0, true}},
       1 / 14.0f,
       1 / 14.0f,
       0,
       kGold,
       kGold},
      {{{16, 0, {kCentre, ByWidth(0.6f, -8), ByWidth(1, 0), ByWidth(0.6f, 8)}, Alternating, 0}},
       0.1f,
       0.1f,
       0,
       kGold,
       kIndigo},
      {{{20, 0, {kCentre, ByHeight(0.75f, -8), ByWidth(1, 0), ByHeight(0.75f, 8)}, Alternating, kPale}},
       0.1f,
       0,
       0.1f,
       kViolet,
       kViolet},
      {{}, 0, 0, 0, 0, 0},
      {{{8,
         0,
         {ByHeight(0.15f, 0), ByWidth(0.85f, -19.125f), ByWidth(1, 0), ByWidth(0.85f, 19.125f)},
         Fill,
         kGrey},
        {8,
         22.5f,
         {ByHeight(0.15f, 0), ByWidth(0.5f, -19.125f), ByWidth(0.6f, 0), ByWidth(0.5f, 19.125f)},
         Fill,
         kGrey}},
       0,
       0,
       0,
       0,
       0},
      {{{6, 0, {kCentre, ByWidth(1, -21.6f), ByWidth(1, 0), ByWidth(1, 21.6f)}, Fill, kGrey},
        {12, 0, {kCentre, ByWidth(0.2f, -5.4f), ByWidth(0.5f, 0), ByWidth(0.2f, 5.4f)}, Fill, kGrey}},
       0,
       0,
       0,
       0,
       0},
      {{{6,
         0,
         {kCentre, ByHeight(0.18f, -5), ByHeight(0.6f, -20), ByWidth(0.8f, -5), ByWidth(1, 0),
          ByWidth(0.8f, 5), ByHeight(0.6f, 20), ByHeight(0.18f, 5)},
         Fill,
         kPale}},
       1 / 16.0f,
       0,
       1 / 16.0f,
       kGold,
       kViolet},
  }};
  return flowers;
}

Argb PetalArgb(const CDiagramObject& object, PetalColour colour, bool isEven) {
  if (colour == PetalColour::Outline) {
    const ColorRef line = object.m_outlineColor;
    // Each part wraps, which turns dark outlines into bright petals.
    return ToArgb(MakeColorRef(RedOf(line) - 50, GreenOf(line), BlueOf(line) + 50));
  }
  return ToArgb(colour == PetalColour::Fill || isEven ? object.m_fillColor : object.m_secondColor);
}

// A skewed object skews its flowers, each about its own centre.
void Skew(VectorPath& path, const CDiagramObject& object, PointF centre, const RectF& around) {
  // Petals and disc are both warped from the same box to the same corners, so they lean together.
  if (object.m_cornerMode != CornerMode::Skew) return;
  const std::array<PointF, 4> corners = MapCornersToRect(object, centre, around.width, around.height);
  path.Warp(around, corners[0], corners[1], corners[2], corners[3]);
}

void PaintSunflower(Canvas& canvas, const CDiagramObject& object, PointF centre, float width, float height) {
  // A divisor below 1 counts as 1, which also prevents a division by zero.
  const float radius = width / static_cast<float>(std::max(1, object.m_patternDivisor));
  const auto at = [&](float share, float degrees) {
    return centre + PointF{std::cos(degrees * kRadians), std::sin(degrees * kRadians)} * (share * radius);
  };
  // Two rounds of 12 petals. The second is turned by half the 30 degrees between petals, so its
  // tips show between those of the first.
  for (const float turn : {0.0f, 15.0f}) {
    VectorPath petals;
    for (int i = 0; i < 12; ++i) {
      // Each petal spans 30 degrees and has its tip in the middle. With i = 1 and a turn of 15 it
      // runs from 45 to 75 degrees, with the tip at 60. Neighbours meet at 0.35 of the radius,
      // which leaves the centre to the disc.
      const float angle = 30.0f * static_cast<float>(i) + turn;
      petals.StartFigure();
      petals.AddCurve(std::array{at(0.35f, angle), at(0.75f, angle + 7.5f), at(1, angle + 15),
                                 at(0.75f, angle + 22.5f), at(0.35f, angle + 30)});
    }
    canvas.Fill(petals, SolidBrush{kGold});
    canvas.Stroke(petals, Pen(0xFF535353, object.m_growth));
  }
  VectorPath disc, seeds;
  disc.AddEllipse({centre.x - width / 8, centre.y - width / 8, width / 4, height / 4});
  canvas.Fill(disc, SolidBrush{kBrown});
  // The seeds are laid about the middle of the disc as it was drawn, not about `centre`.
  const PointF middle = disc.Bounds().Centre();
  const float seed = 1.5f * object.m_growth;
  const auto addSeeds = [&](float distance, int count) {
    for (int i = 0; i < count; ++i) {
      const float angle = 360.0f * static_cast<float>(i) / static_cast<float>(count) * kRadians;
      seeds.AddEllipse({middle.x + distance * std::cos(angle) - seed,
                        middle.y + distance * std::sin(angle) - seed, 2 * seed, 2 * seed});
    }
  };
  // One seed in the middle and rings of 6 and 12. In a cell 48 wide the rings have radii of 2 and
  // 4, within the disc's half width of 6.
  addSeeds(0, 1);
  addSeeds(width / 24, 6);
  addSeeds(width / 12, 12);
  canvas.Fill(seeds, SolidBrush{kBrown});
  // The seeds have the disc's own brown, so it is this stroke that sets them off.
  canvas.Stroke(seeds, Pen(ToArgb(object.m_outlineColor), object.m_growth));
}

}  // namespace

// The pattern kind must lie between kFirstFlower and kLastFlower: it becomes an index into the
// table without a check.
void PaintFlower(Canvas& canvas, const CDiagramObject& object, PointF centre, bool isEven) {
  constexpr int kSunflower = 23;
  const float width = static_cast<float>(object.m_patternCellWidth),
              height = static_cast<float>(object.m_patternCellHeight);
  if (object.m_patternKind == kSunflower) {
    PaintSunflower(canvas, object, centre, width, height);
    return;
  }
  const Flower& flower = Flowers()[object.m_patternKind - kFirstFlower];
  // Flowers without a disc still need a box that isn't empty to skew their petals by, so they get
  // an eighth of the cell to each side.
  const float discX = width * (flower.discAcross > 0 ? flower.discAcross : 0.125f);
  const float discY =
      flower.discAcross > 0 ? width * flower.discDownWidth + height * flower.discDownHeight : height * 0.125f;
  const RectF around{centre.x - discX, centre.y - discY, 2 * discX, 2 * discY};
  for (const PetalLayer& layer : flower.layers) {
    const float divisor = layer.isUndivided ? 1.0f : static_cast<float>(std::max(1, object.m_patternDivisor));
    VectorPath petals;
    for (int i = 0; i < layer.count; ++i) {
      std::vector<PointF> points;
      for (const PetalPoint& point : layer.points) {
        // The petal's direction, the layer's turn and the point's own angle add up. For the second
        // petal of 12, a point at 13 degrees lies at 30 + 0 + 13 = 43.
        const float angle =
            (360.0f * static_cast<float>(i) / static_cast<float>(layer.count) + layer.start + point.angle) *
            kRadians;
        points.push_back(
            {centre.x + (point.acrossWidth * width + point.acrossHeight * height) / divisor * std::cos(angle),
             centre.y + (point.downWidth * width + point.downHeight * height) / divisor * std::sin(angle)});
      }
      petals.AddClosedCurve(points);
    }
    // Petals of one layer overlap near the centre and stay whole there.
    petals.SetRule(FillRule::Winding);
    // The path is skewed before it is stroked, so the lines keep an even width.
    Skew(petals, object, centre, around);
    canvas.Fill(petals, SolidBrush{PetalArgb(object, layer.colour, isEven)});
    // A pen of 0 stands for the outline colour here, not for a transparent line.
    canvas.Stroke(petals, layer.pen == kGrey ? Pen(kGrey, object.m_growth)
                                             : Pen(layer.pen ? layer.pen : ToArgb(object.m_outlineColor),
                                                   PatternLineWidth(object)));
  }
  // Kinds 24 and 25 end here, as their petals make up the whole flower.
  if (!flower.disc) return;
  VectorPath disc;
  disc.AddEllipse(around);
  Skew(disc, object, centre, around);
  // With exactly this gold as outline colour, kinds 21 and 26 change their gold disc to indigo or
  // violet. The other discs keep their colour.
  canvas.Fill(disc, SolidBrush{object.m_outlineColor == kGoldOutline ? flower.discOnGold : flower.disc});
}
