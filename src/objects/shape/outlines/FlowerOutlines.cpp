/*
 * Draws flowers and plants into vector paths, chosen by m_subKind: below 7 rosettes of petals,
 * from 7 to 12 flowers on a stem, from 13 on plants seen from above. AddPlantPath gives the whole
 * outline; for a flower on a stem it joins what FlowerStem, FlowerHead and FlowerHearts return,
 * and these can also be asked for one by one. The stem flowers share the Flower helper, which
 * wraps a Sketch on the target path and turns shares of the box into lengths. The dots of
 * FlowerSeeds stay out of the joined outline.
 */
#include "objects/shape/outlines/FlowerOutlines.h"

#include <array>

#include "objects/shape/outlines/PlantParts.h"
#include "objects/shape/outlines/Sketch.h"

namespace {

// Both numbers also serve as offsets into kHeads and kFromAbove, so the order of those tables has
// to follow the kinds.
constexpr int kFirstOnStem = 7, kFirstFromAbove = 13;

// --- Rosettes: the angular step gives the number of petals, p their width and q where they are widest ---

// Petals with a slender base.
void AddSlenderPetals(VectorPath& path, const Plant& plant, int count, float widest, float spread) {
  for (int i = 0; i < count; ++i) {
    const float axis = 360.f * static_cast<float>(i) / static_cast<float>(count);
    const PointF tip = plant.At(1, axis);
    // Up one side, over the tip and down the other. The spread acts only at the widest place; near
    // the centre and near the tip the edges stay 5 degrees off the axis, which keeps the base
    // slender.
    path.AddClosedCurve(std::array{plant.centre, plant.At(0.3f * widest, axis - 5),
                                   plant.At(widest, axis - spread), plant.At(0.85f, axis - 5), tip, tip,
                                   plant.At(0.85f, axis + 5), plant.At(widest, axis + spread),
                                   plant.At(0.3f * widest, axis + 5)});
  }
}

void AddRosette(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int count = StepsAround(shape);
  // Leaving here keeps the step below from being divided by zero.
  if (count < 1) return;
  const Plant plant(box);
  const float p = shape.m_adjust1, q = shape.m_adjust2, step = 360 / static_cast<float>(count);
  switch (shape.m_subKind) {
    case 1:
      // With 8 petals the step is 45 degrees, so p = 0.5 gives a spread of 1.2 * 0.5 * 45 = 27
      // degrees.
      AddPetals(path, plant, count, 0, 0, q, 1, 1.2f * p * step);
      break;
    case 2:
      AddSlenderPetals(path, plant, count, q, 1.2f * p * step);
      break;
    case 3:
      AddPetals(path, plant, count, 0, q, p, 1, p * step / 2);
      // A shorter ring, reaching 0.6 instead of 1, that is given half a step where the first ring
      // has 0: 22.5 degrees for 8 petals.
      AddPetals(path, plant, count, step / 2, q, 0.5f, 0.6f, p * step / 2);
      break;
    case 6:
      AddSlenderPetals(path, plant, count, q, p * step / 2);
      break;
    default:
      AddPetals(path, plant, count, 0, 0, q, 1, 1.2f * p * step);
      // An inner ring of twice as many petals, half as long and a quarter as wide as the outer
      // ones.
      AddPetals(path, plant, 2 * count, 0, 0, 0.3f, 0.5f, 0.3f * p * step);
      break;
  }
}

// --- Flowers on a stem, in shares of the box; stems keep their width ---

struct Flower {
  // Places count from the corner of the box: only its width and height are kept here, and its
  // position is left to the sketch.
  Flower(VectorPath& path, const CDrawObject& shape, const RectF& box)
      : sketch(path, shape, box), w(box.width), h(box.height) {}

  SketchPoint At(float across, float down) const { return {across * w, down * h}; }
  std::vector<SketchPoint> Places(std::initializer_list<PointF> shares) const {
    std::vector<SketchPoint> places;
    for (const PointF share : shares) places.push_back(At(share.x, share.y));
    return places;
  }
  Sketch& Curve(std::initializer_list<PointF> shares) { return sketch.Curve(Places(shares)); }
  Sketch& Bezier(PointF from, PointF control1, PointF control2, PointF to) {
    return sketch.Bezier(At(from.x, from.y), At(control1.x, control1.y), At(control2.x, control2.y),
                         At(to.x, to.y));
  }
  // From its base to the tip and back. The mirrored one runs the same way round, so that filling covers both.
  void Leaf(SketchPoint base, PointF out1, PointF out2, PointF tip, PointF back1, PointF back2,
            bool isMirrored = false) {
    // Mirroring alone would reverse the direction of the outline. Swapping the control points
    // walks the leaf from its other edge, which reverses it once more. The base is not mirrored,
    // so a mirrored leaf needs one on the centre line, at w / 2.
    if (isMirrored) {
      std::swap(out1, back2);
      std::swap(out2, back1);
    }
    const auto at = [&](PointF share) { return At(isMirrored ? 1 - share.x : share.x, share.y); };
    sketch.Begin()
        .Bezier(base, at(out1), at(out2), at(tip))
        .Bezier(at(tip), at(back1), at(back2), base)
        .Close();
  }
  // Six units wide around the middle whatever the size of the box, from top down to the lower
  // edge.
  void Stem(float top) { sketch.Rect(w / 2 - 3, top, 6, h - top); }

  Sketch sketch;
  float w;
  float h;
};

// One figure of four arcs, bent up and down in turn, where each starts at the end of the one
// before. Their ends lie on the same height, so closing adds a level line from 0.27 back to 0.425.
void AddRoseCurls(Flower& f) {
  constexpr float kTop = 1 / 16.f;
  f.sketch.Begin();
  f.Curve({{0.425f, kTop}, {0.5f, 3 / 64.f}, {0.6f, kTop}});
  f.Curve({{0.6f, kTop}, {0.5f, 5 / 64.f}, {0.37f, kTop}});
  f.Curve({{0.37f, kTop}, {0.5f, 1 / 32.f}, {0.68f, kTop}});
  f.Curve({{0.68f, kTop}, {0.5f, 3 / 32.f}, {0.27f, kTop}}).Close();
}

void AddRoseHead(Flower& f) {
  constexpr float kTop = 1 / 16.f, kLow = 3 / 32.f;
  constexpr PointF kBase{0.5f, 0.4f};
  f.sketch.Begin();
  f.Bezier(kBase, {0.5f, 0.25f}, {0.7f, kLow}, {0.825f, kTop});
  // The control point at 1.1 lies outside the box but only pulls the curve: half way along it is
  // at (0.825 + 3 * 0.65 + 3 * 1.1 + 0.5) / 8, about 0.82 of the width.
  f.Bezier({0.825f, kTop}, {0.65f, kLow}, {1.1f, 0.4f}, kBase);
  f.Bezier(kBase, {-0.1f, 0.4f}, {0.35f, kLow}, {0.175f, kTop});
  f.Bezier({0.175f, kTop}, {0.5f, 5 / 64.f}, {0.25f, 0.35f}, kBase).Close();
  f.sketch.Begin();
  f.Curve({{0.77f, kTop}, {0.5f, 1 / 64.f}, {0.27f, kTop}});
  f.Bezier({0.27f, kTop}, {0.5f, 0.15f}, {0.25f, 0.35f}, kBase);
  f.Bezier(kBase, {0.5f, 0.25f}, {0.725f, kLow}, {0.725f, kLow}).Close();
}

// The bases sit on the edges of the 6 wide stem, hence 3 units from the middle instead of a share.
// The sunflower uses these leaves too.
void AddRoseLeaves(Flower& f) {
  f.Leaf({f.w / 2 - 3, 0.625f * f.h}, {0.25f, 0.625f}, {2 / 15.f, 0.45f}, {1 / 12.f, 0.45f}, {0.2f, 0.45f},
         {0.3f, 0.45f});
  f.Leaf({f.w / 2 + 3, 0.75f * f.h}, {0.75f, 0.75f}, {0.85f, 0.625f}, {0.9f, 0.625f}, {0.75f, 0.625f},
         {0.55f, 0.625f});
}

void AddTulipHead(Flower& f) {
  f.sketch.Begin();
  f.Curve({{0.5f, 0}, {5 / 9.f, 0.05f}, {0.5625f, 1 / 15.f}});
  f.Curve({{0.5625f, 1 / 15.f}, {0.625f, 1 / 35.f}, {2 / 3.f, 0.025f}});
  f.Bezier({2 / 3.f, 0.025f}, {7 / 12.f, 0.15f}, {1, 0.35f}, {0.5f, 0.35f});
  f.Bezier({0.5f, 0.35f}, {0, 0.35f}, {5 / 12.f, 0.15f}, {1 / 3.f, 0.025f});
  f.Curve({{1 / 3.f, 0.025f}, {0.375f, 1 / 35.f}, {0.4375f, 1 / 15.f}});
  f.Curve({{0.4375f, 1 / 15.f}, {4 / 9.f, 0.05f}, {0.5f, 0}}).Close();
  // Two inner lines from the foot to the notches of the outline, at 0.5 - 1/16 = 0.4375 and 0.5 +
  // 1/16 = 0.5625.
  for (const float side : {-1.f, 1.f})
    f.sketch.TurnBack([&] {
      f.sketch.Begin();
      f.Bezier({0.5f, 0.35f}, {0.5f, 0.15f}, {0.5f + side / 30, 0.125f}, {0.5f + side / 16, 1 / 15.f});
    });
}

void AddTulipLeaves(Flower& f) {
  for (const bool isMirrored : {false, true})
    f.Leaf(f.At(0.5f, 1), {0.25f, 0.875f}, {0.375f, 0.625f}, {0.25f, 0.5f}, {0.375f, 0.625f}, {0.45f, 0.75f},
           isMirrored);
}

void AddCallaThroat(Flower& f) {
  f.sketch.Begin();
  // This edge and the next are the same curves as in AddCallaHead; change them together, or the
  // throat and the head no longer meet.
  f.Bezier({0.6f, 0.84f}, {2 / 3.f, 0.7f}, {0.84f, 0.6f}, {0.84f, 0.44f});
  f.Bezier({0.84f, 0.44f}, {0.6f, 0.48f}, {0.4f, 0.48f}, {0.2f, 0.4f});
  f.Bezier({0.2f, 0.4f}, {0.24f, 0.4f}, {0.54f, 0.72f}, {0.54f, 0.84f});
  f.Curve(
       {{0.54f, 0.84f}, {0.52f, 0.86f}, {0.54f, 0.885f}, {0.66f, 0.885f}, {0.68f, 0.865f}, {0.66f, 0.785f}})
      .Close();
}

void AddCallaHead(Flower& f) {
  f.sketch.Begin();
  f.Curve({{0, 0.025f},
           {0.15f, 0.025f},
           {0.3f, 0.05f},
           {0.46f, 0.12f},
           {0.92f, 0.24f},
           {1, 0.44f},
           {0.88f, 0.6f},
           {0.76f, 0.7f},
           {0.6f, 0.84f}});
  f.Bezier({0.6f, 0.84f}, {2 / 3.f, 0.7f}, {0.84f, 0.6f}, {0.84f, 0.44f});
  f.Bezier({0.84f, 0.44f}, {0.6f, 0.48f}, {0.4f, 0.48f}, {0.2f, 0.4f});
  f.Bezier({0.2f, 0.4f}, {0.01f, 0.4f}, {0.24f, 0.025f}, {0, 0.025f}).Close();
  const auto addVein = [&](std::initializer_list<PointF> shares) {
    f.sketch.TurnBack([&] {
      f.sketch.Begin();
      f.Curve(shares);
    });
  };
  addVein({{0.84f, 0.44f}, {0.55f, 0.42f}, {0.28f, 0.34f}, {0.21f, 0.2f}});
  // This vein and the next branch off the first one at its second point.
  addVein({{0.55f, 0.42f}, {0.48f, 0.4f}, {0.38f, 0.34f}, {0.31f, 0.26f}});
  addVein({{0.55f, 0.42f}, {0.48f, 0.4f}, {0.42f, 0.34f}, {0.38f, 0.28f}});
}

void AddCallaSpadix(Flower& f) {
  f.sketch.Begin();
  f.Curve({{0.55f, 0.44f}, {0.55f, 0.34f}, {0.6f, 0.34f}, {0.6f, 0.44f}}).Close();
}

// Petals side by side along a ring, each a hump of five points.
void AddHumps(Flower& f, PointF centre, int count, float first, const std::array<float, 5>& radii) {
  f.sketch.Begin();
  const float step = 360.f / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    std::vector<SketchPoint> points;
    for (size_t k = 0; k < radii.size(); ++k) {
      const PointF point = Polar(centre, radii[k] * f.w / 4,
                                 first + step * (static_cast<float>(i) + static_cast<float>(k) / 4));
      points.emplace_back(point.x, point.y);
    }
    f.sketch.Curve(points);
  }
  f.sketch.Close();
}

PointF SunflowerCentre(const Flower& f) { return {f.w / 2, f.h / 4}; }
PointF StemFlowerCentre(const Flower& f) { return {f.w / 2, 0.3f * f.h}; }

void AddSunflowerHead(Flower& f) {
  // The second ring is turned by half of the 30 degree step, so its tips stand over the notches of
  // the first.
  for (const float first : {0.f, 15.f})
    AddHumps(f, SunflowerCentre(f), 12, first, {0.35f, 0.75f, 1, 0.75f, 0.35f});
}

void AddStemFlowerHead(Flower& f) { AddHumps(f, StemFlowerCentre(f), 6, 0, {0.8f, 0.95f, 1, 0.95f, 0.8f}); }

void AddStemFlowerStem(Flower& f) {
  // The notch between two petals: their edge is at 0.8 * w / 4 = w / 5, and 60 degrees is one step
  // of six petals.
  const PointF petal = Polar(StemFlowerCentre(f), f.w / 5, 60);
  const SketchPoint top{petal.x, petal.y}, upper = f.At(0.725f, 0.65f), lower = f.At(0.7f, 0.85f);
  f.sketch.Begin()
      .Curve({top, upper, lower, {top.x, top.y + f.h / 2}})
      .Curve({{top.x, top.y + f.h / 2}, {lower.x - 3, lower.y}, {upper.x - 3, upper.y}, top})
      .Close();
  f.Leaf(lower, {0.575f, 0.85f}, {0.55f, 0.7f}, {0.5125f, 0.65f}, {0.55f, 0.65f}, {0.6125f, 0.55f});
  // Leaf expects shares, so the height of the stem's top is divided by h to bring the leaf's tip
  // level with it.
  f.Leaf(upper, {0.7875f, 0.5f}, {0.85f, 0.35f}, {0.9125f, top.y / f.h}, {0.9125f, 0.35f}, {0.85f, 0.45f});
}

void AddBud(Flower& f) {
  constexpr PointF kFoot{0.5f, 41 / 60.f}, kTip{0.5f, 0.25f};
  f.sketch.Begin();
  f.Bezier(kFoot, {11 / 30.f, 0.65f}, {1 / 3.f, 0.475f}, kTip);
  f.Bezier(kTip, {2 / 3.f, 0.45f}, {19 / 30.f, 0.65f}, kFoot).Close();
}

void AddBudLeaves(Flower& f) {
  const SketchPoint base = f.At(0.5f, 0.7f);
  for (const bool isMirrored : {false, true}) {
    f.Leaf(base, {0.375f, 0.875f}, {0.25f, 0.65f}, {1 / 6.f, 0.75f}, {0.25f, 0.6f}, {0.375f, 0.8f},
           isMirrored);
    f.Leaf(base, {0.375f, 0.7f}, {0.25f, 0.55f}, {0.125f, 0.5f}, {0.25f, 0.5f}, {0.375f, 0.65f}, isMirrored);
    f.Leaf(base, {0.375f, 0.65f}, {11 / 32.f, 0.525f}, {0.3125f, 0.45f}, {0.375f, 0.45f}, {0.375f, 0.65f},
           isMirrored);
  }
}

RectF Disc(PointF centre, float diameter) {
  return {centre.x - diameter / 2, centre.y - diameter / 2, diameter, diameter};
}
// Uses the same centres as the heads, so that heart and petals stay concentric when a centre is
// moved. The sunflower's heart follows the width alone; the other one takes its size from
// m_adjust1, e.g. 0.5 * 100 / 2 = 25 in a box of 100 by 200.
RectF HeartOf(const Flower& f, const CDrawObject& shape) {
  constexpr int kSunflower = 10;
  return shape.m_subKind == kSunflower ? Disc(SunflowerCentre(f), f.w / 7)
                                       : Disc(StemFlowerCentre(f), shape.m_adjust1 * std::min(f.w, f.h) / 2);
}

using PlantFromAbove = void (*)(VectorPath& path, const Plant& plant);
constexpr std::array<PlantFromAbove, 8> kFromAbove{AddFloweringPlant, AddAgave,    AddSwirlShrub, AddFern,
                                                   AddDenseShrub,     AddFullFern, AddSucculent,  AddVine};

}  // namespace

VectorPath FlowerHead(const CDrawObject& shape, const RectF& box) {
  static constexpr std::array<void (*)(Flower&), 6> kHeads{AddRoseHead,      AddTulipHead,      AddCallaHead,
                                                           AddSunflowerHead, AddStemFlowerHead, AddBud};
  VectorPath head;
  Flower flower(head, shape, box);
  // Needs a kind from 7 to 12; AddPlantPath has sorted out the others before it calls.
  kHeads[shape.m_subKind - kFirstOnStem](flower);
  return head;
}

VectorPath FlowerStem(const CDrawObject& shape, const RectF& box) {
  VectorPath green;
  Flower f(green, shape, box);
  switch (shape.m_subKind) {
    case 7:
      f.Stem(0.4f * f.h);
      AddRoseLeaves(f);
      break;
    case 8:
      f.Stem(0.35f * f.h);
      AddTulipLeaves(f);
      break;
    case 9:
      // Centred on 0.6 of the width, below the throat, and ending at the lower edge. Unlike Stem,
      // it grows with the box.
      f.sketch.Rect(17 * f.w / 30, 0.888f * f.h, f.w / 15, 0.112f * f.h);
      break;
    case 10:
      // The petals reach w / 4 below the centre, so 0.24 * w starts the stem just under their
      // tips. The limit matters in wide boxes: 200 by 100 would give 73 and gets 60, still above
      // the upper leaf's base at 0.625 of the height.
      f.Stem(std::min(f.h / 4 + 0.24f * f.w, 0.6f * f.h));
      AddRoseLeaves(f);
      break;
    case 11:
      AddStemFlowerStem(f);
      break;
    default:
      AddBudLeaves(f);
      break;
  }
  return green;
}

// The tulip and the bud have no such parts and give an empty list.
std::vector<VectorPath> FlowerHearts(const CDrawObject& shape, const RectF& box) {
  std::vector<VectorPath> hearts;
  const auto add = [&](void (*draw)(Flower&)) {
    VectorPath heart;
    Flower flower(heart, shape, box);
    draw(flower);
    hearts.push_back(std::move(heart));
  };
  if (shape.m_subKind == 7) add(AddRoseCurls);
  if (shape.m_subKind == 9) {
    add(AddCallaThroat);
    add(AddCallaSpadix);
  }
  if (shape.m_subKind == 10 || shape.m_subKind == 11) {
    VectorPath heart;
    Flower flower(heart, shape, box);
    const RectF disc = HeartOf(flower, shape);
    flower.sketch.Ellipse(disc.x, disc.y, disc.width, disc.height);
    hearts.push_back(std::move(heart));
  }
  return hearts;
}

VectorPath FlowerSeeds(const CDrawObject& shape, const RectF& box) {
  VectorPath seeds;
  Flower flower(seeds, shape, box);
  const RectF disc = HeartOf(flower, shape);
  // Dots grow with the heart until it is 24 wide, then stay at 3.
  const float size = std::min(3.f, disc.width / 8);
  const auto addRing = [&](int count, float distance) {
    for (int i = 0; i < count; ++i) {
      const PointF seed = Polar(disc.Centre(), distance * disc.width,
                                360.f * static_cast<float>(i) / static_cast<float>(count));
      flower.sketch.Circle({seed.x, seed.y}, size);
    }
  };
  // One seed in the middle, then rings of 6 and 12. Distances are shares of the diameter, so 1/3
  // stays inside the rim at 1/2.
  addRing(1, 0);
  addRing(6, 1 / 6.f);
  addRing(12, 1 / 3.f);
  return seeds;
}

void AddPlantPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const int kind = shape.m_subKind, above = kind - kFirstFromAbove;
  if (kind < kFirstOnStem) return AddRosette(path, shape, box);
  if (above >= 0) return kFromAbove[above](path, Plant(box));
  // Green goes first and the hearts last, the order in which the parts lie on each other.
  path.Append(FlowerStem(shape, box));
  path.Append(FlowerHead(shape, box));
  for (const VectorPath& heart : FlowerHearts(shape, box)) path.Append(heart);
}
