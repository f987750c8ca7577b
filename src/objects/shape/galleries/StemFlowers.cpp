/*
 * Draws six flowers, each described by a StemFlower that names the functions for its head, stem,
 * hearts and seeds. A drawing function works on a Flower, which turns shares of the box into
 * sketch points. The same description is used twice: AddFlower joins the parts into one plain
 * outline, and Pieces gives each part its own colour and line. OnStem binds both to a gallery row.
 * Parts drawn by different functions meet at matching coordinates, so moving one edge often means
 * moving its partner too.
 */
#include <array>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/galleries/Sketch.h"

namespace {

// --- Flowers on a stem, in shares of the box; stems keep their width ---

struct Flower {
  // The box's position goes to the sketch alone. All points made here are measured from the box's
  // corner.
  Flower(VectorPath& path, const CDrawObject& shape, const RectF& box)
      : sketch(path, shape, box), w(box.width), h(box.height) {}

  // In a box of 80 by 110, the shares 0.5 and 0.4 give the point (40, 44).
  SketchPoint At(float across, float down) const { return {across * w, down * h}; }
  std::vector<SketchPoint> Places(std::initializer_list<PointF> shares) const {
    std::vector<SketchPoint> places;
    for (const PointF share : shares) places.push_back(At(share.x, share.y));
    return places;
  }
  // Takes shares but returns the Sketch, so a Close can follow directly. A Curve chained to the
  // result would be the sketch's own, which expects points instead of shares.
  Sketch& Curve(std::initializer_list<PointF> shares) { return sketch.Curve(Places(shares)); }
  Sketch& Bezier(PointF from, PointF control1, PointF control2, PointF to) {
    return sketch.Bezier(At(from.x, from.y), At(control1.x, control1.y), At(control2.x, control2.y),
                         At(to.x, to.y));
  }
  // From its base to the tip and back. The mirrored one runs the same way round, so that filling covers both.
  void Leaf(SketchPoint base, PointF out1, PointF out2, PointF tip, PointF back1, PointF back2,
            bool isMirrored = false) {
    // Mirroring alone would reverse the direction of the outline. Swapping the outward controls
    // with the returning ones walks it backwards, which restores the direction.
    if (isMirrored) {
      std::swap(out1, back2);
      std::swap(out2, back1);
    }
    // The base isn't mirrored, since it is already a sketch point. Callers that mirror a leaf
    // therefore put its base on the middle line.
    const auto at = [&](PointF share) { return At(isMirrored ? 1 - share.x : share.x, share.y); };
    sketch.Begin()
        .Bezier(base, at(out1), at(out2), at(tip))
        .Bezier(at(tip), at(back1), at(back2), base)
        .Close();
  }
  // Centred on the middle and reaching the bottom of the box. At a growth of 1 it is 6 units wide
  // in a box of any width.
  void Stem(float top) { sketch.Rect(w / 2 - Own(3), top, Own(6), h - top); }
  // A length that doesn't follow the box.
  float Own(float units) const { return units * sketch.Shape().m_growth; }

  Sketch sketch;
  float w;
  float h;
};

void AddRoseCurls(Flower& f) {
  constexpr float kTop = 1 / 16.f;
  // Each curve begins where the last one ended, and the swings widen from side to side: 0.425,
  // 0.6, 0.37, 0.68, 0.27. They pass above and below the same level in turn, which makes the curl.
  f.sketch.Begin();
  f.Curve({{0.425f, kTop}, {0.5f, 3 / 64.f}, {0.6f, kTop}});
  f.Curve({{0.6f, kTop}, {0.5f, 5 / 64.f}, {0.37f, kTop}});
  f.Curve({{0.37f, kTop}, {0.5f, 1 / 32.f}, {0.68f, kTop}});
  f.Curve({{0.68f, kTop}, {0.5f, 3 / 32.f}, {0.27f, kTop}}).Close();
}

void AddRoseHead(Flower& f) {
  constexpr float kTop = 1 / 16.f, kLow = 3 / 32.f;
  constexpr PointF kBase{0.5f, 0.4f};
  // The outer petals: the right one leaves the base and returns to it, then the left one does the
  // same. The controls at 1.1 and -0.1 lie outside the box, but the curves themselves stay between
  // about 0.175 and 0.825.
  f.sketch.Begin();
  f.Bezier(kBase, {0.5f, 0.25f}, {0.7f, kLow}, {0.825f, kTop});
  f.Bezier({0.825f, kTop}, {0.65f, kLow}, {1.1f, 0.4f}, kBase);
  f.Bezier(kBase, {-0.1f, 0.4f}, {0.35f, kLow}, {0.175f, kTop});
  f.Bezier({0.175f, kTop}, {0.5f, 5 / 64.f}, {0.25f, 0.35f}, kBase).Close();
  // The inner bud is a second figure over the same base. Close supplies the short edge from 0.725
  // back to 0.77.
  f.sketch.Begin();
  f.Curve({{0.77f, kTop}, {0.5f, 1 / 64.f}, {0.27f, kTop}});
  f.Bezier({0.27f, kTop}, {0.5f, 0.15f}, {0.25f, 0.35f}, kBase);
  f.Bezier(kBase, {0.5f, 0.25f}, {0.725f, kLow}, {0.725f, kLow}).Close();
}

void AddRoseLeaves(Flower& f) {
  // The bases stand 3 own units from the middle, half the width of Stem, so the leaves meet the
  // stem's edges in a box of any width. The sunflower uses these leaves as well.
  f.Leaf({f.w / 2 - f.Own(3), 0.625f * f.h}, {0.25f, 0.625f}, {2 / 15.f, 0.45f}, {1 / 12.f, 0.45f},
         {0.2f, 0.45f}, {0.3f, 0.45f});
  f.Leaf({f.w / 2 + f.Own(3), 0.75f * f.h}, {0.75f, 0.75f}, {0.85f, 0.625f}, {0.9f, 0.625f}, {0.75f, 0.625f},
         {0.55f, 0.625f});
}

void AddTulipHead(Flower& f) {
  // Starts and ends at the top middle, and the left half repeats the right half's numbers
  // mirrored, such as 5/9 and 4/9. A change on one side needs its match on the other.
  f.sketch.Begin();
  f.Curve({{0.5f, 0}, {5 / 9.f, 0.05f}, {0.5625f, 1 / 15.f}});
  f.Curve({{0.5625f, 1 / 15.f}, {0.625f, 1 / 35.f}, {2 / 3.f, 0.025f}});
  f.Bezier({2 / 3.f, 0.025f}, {7 / 12.f, 0.15f}, {1, 0.35f}, {0.5f, 0.35f});
  f.Bezier({0.5f, 0.35f}, {0, 0.35f}, {5 / 12.f, 0.15f}, {1 / 3.f, 0.025f});
  f.Curve({{1 / 3.f, 0.025f}, {0.375f, 1 / 35.f}, {0.4375f, 1 / 15.f}});
  f.Curve({{0.4375f, 1 / 15.f}, {4 / 9.f, 0.05f}, {0.5f, 0}}).Close();
  // Two inner lines run from the foot of the head to the notches in its rim: 0.5 plus or minus
  // 1/16 gives 0.5625 and 0.4375, the same corners as in the outline above.
  for (const float side : {-1.f, 1.f})
    f.sketch.TurnBack([&] {
      f.sketch.Begin();
      f.Bezier({0.5f, 0.35f}, {0.5f, 0.15f}, {0.5f + side / 30, 0.125f}, {0.5f + side / 16, 1 / 15.f});
    });
}

void AddTulipLeaves(Flower& f) {
  // The base is the bottom middle, which mirroring leaves in place, so both leaves grow from one
  // point.
  for (const bool isMirrored : {false, true})
    f.Leaf(f.At(0.5f, 1), {0.25f, 0.875f}, {0.375f, 0.625f}, {0.25f, 0.5f}, {0.375f, 0.625f}, {0.45f, 0.75f},
           isMirrored);
}

void AddCallaThroat(Flower& f) {
  f.sketch.Begin();
  // The first two curves repeat the edge in AddCallaHead number for number. If only one of them is
  // moved, a gap or an overlap appears between throat and head.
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
  // The two shorter veins start at (0.55, 0.42), a point that the first vein passes through, so
  // they branch off it.
  addVein({{0.84f, 0.44f}, {0.55f, 0.42f}, {0.28f, 0.34f}, {0.21f, 0.2f}});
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
  // Five points cover one step in quarters. With 12 petals they stand at 0, 7.5, 15, 22.5 and 30
  // degrees, so a petal ends at the angle where the next begins. They meet only if the first and
  // last radii are equal.
  const float step = 360.f / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    std::vector<SketchPoint> points;
    for (size_t k = 0; k < radii.size(); ++k) {
      // A radius of 1 means a quarter of the box's width. Height plays no part, so the ring stays
      // round in a tall box.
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
  // The second ring is turned by 15 degrees, half a petal, so its tips stand over the gaps of the
  // first.
  for (const float first : {0.f, 15.f})
    AddHumps(f, SunflowerCentre(f), 12, first, {0.35f, 0.75f, 1, 0.75f, 0.35f});
}

void AddStemFlowerHead(Flower& f) { AddHumps(f, StemFlowerCentre(f), 6, 0, {0.8f, 0.95f, 1, 0.95f, 0.8f}); }

void AddStemFlowerStem(Flower& f) {
  // The stem begins where two petals meet: 60 degrees is the first joint of six petals, and w / 5
  // equals their end radius of 0.8 * w / 4. Changing the petals' count or radii means changing
  // this too.
  const PointF petal = Polar(StemFlowerCentre(f), f.w / 5, 60);
  const SketchPoint top{petal.x, petal.y}, upper = f.At(0.725f, 0.65f), lower = f.At(0.7f, 0.85f);
  // Down one side and back 3 own units to the left of it. Both curves share their end points, so
  // the stem tapers to a point at the top and the bottom.
  f.sketch.Begin()
      .Curve({top, upper, lower, {top.x, top.y + f.h / 2}})
      .Curve({{top.x, top.y + f.h / 2}, {lower.x - f.Own(3), lower.y}, {upper.x - f.Own(3), upper.y}, top})
      .Close();
  f.Leaf(lower, {0.575f, 0.85f}, {0.55f, 0.7f}, {0.5125f, 0.65f}, {0.55f, 0.65f}, {0.6125f, 0.55f});
  // Leaf takes shares, so the height of the stem's top is divided by h to put the tip level with
  // it.
  f.Leaf(upper, {0.7875f, 0.5f}, {0.85f, 0.35f}, {0.9125f, top.y / f.h}, {0.9125f, 0.35f}, {0.85f, 0.45f});
}

void AddBud(Flower& f) {
  constexpr PointF kFoot{0.5f, 41 / 60.f}, kTip{0.5f, 0.25f};
  f.sketch.Begin();
  // Up the left side from foot to tip, then down the right, as one closed figure.
  f.Bezier(kFoot, {11 / 30.f, 0.65f}, {1 / 3.f, 0.475f}, kTip);
  f.Bezier(kTip, {2 / 3.f, 0.45f}, {19 / 30.f, 0.65f}, kFoot).Close();
}

void AddBudLeaves(Flower& f) {
  // Three pairs of leaves spring from this one point, just below the bud's foot at 41/60 of the
  // height.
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
RectF SunflowerHeart(const Flower& f) { return Disc(SunflowerCentre(f), f.w / 7); }
// The first adjust value sets the heart's diameter as a share of half the smaller side: 0.55 in a
// box of 100 by 110 gives 27.5.
RectF StemFlowerHeart(const Flower& f) {
  return Disc(StemFlowerCentre(f), f.sketch.Shape().m_adjust1 * std::min(f.w, f.h) / 2);
}

// The heart is a template argument so that each instance still fits the plain function pointer in
// Part.
template <RectF (*heart)(const Flower&)>
void AddHeart(Flower& f) {
  const RectF disc = heart(f);
  f.sketch.Ellipse(disc.x, disc.y, disc.width, disc.height);
}

template <RectF (*heart)(const Flower&)>
void AddSeeds(Flower& f) {
  const RectF disc = heart(f);
  // The cap of an eighth of the disc keeps seeds in proportion when the heart is small.
  const float size = std::min(f.Own(3), disc.width / 8);
  const auto addRing = [&](int count, float distance) {
    for (int i = 0; i < count; ++i) {
      const PointF seed = Polar(disc.Centre(), distance * disc.width,
                                360.f * static_cast<float>(i) / static_cast<float>(count));
      f.sketch.Circle({seed.x, seed.y}, size);
    }
  };
  // One seed in the middle, then rings of 6 and 12, 19 in all. Distances are shares of the
  // diameter, so the outer ring at 1/3 stays inside the edge at 1/2.
  addRing(1, 0);
  addRing(6, 1 / 6.f);
  addRing(12, 1 / 3.f);
}

// --- Stems with their leaves ---

void AddRoseStem(Flower& f) {
  // Starts at 0.4 of the height, which is the base of the rose's petals.
  f.Stem(0.4f * f.h);
  AddRoseLeaves(f);
}
void AddTulipStem(Flower& f) {
  // Starts at 0.35 of the height, where the tulip's head has its foot.
  f.Stem(0.35f * f.h);
  AddTulipLeaves(f);
}
// This stem doesn't use Own: its width is a fifteenth of the box, so it grows with the throat
// above it.
void AddCallaStem(Flower& f) { f.sketch.Rect(17 * f.w / 30, 0.888f * f.h, f.w / 15, 0.112f * f.h); }
void AddSunflowerStem(Flower& f) {
  // The petals reach w / 4 below their centre, so 0.24 of the width starts the stem just under
  // their edge. In a wide box the limit of 0.6 of the height applies, which keeps the top above
  // the upper leaf's base at 0.625.
  f.Stem(std::min(f.h / 4 + 0.24f * f.w, 0.6f * f.h));
  AddRoseLeaves(f);
}

// --- The gallery ---

constexpr Argb kBlack = 0xFF000000, kLeafGreen = 0xFF008040, kBrightGreen = 0xFF009600, kRoseRed = 0xFFD70000,
               kSpatheWhite = 0xFFF2F2F2, kSpadixYellow = 0xFFFFFF00, kCentreYellow = 0xFFD7FF00,
               kCentrePurple = 0xFF6400C8, kSeedGrey = 0xFF535353, kSeedBed = 0xFF643200;
// Purple on yellow petals, else yellow.
constexpr Argb kContrasting = 0;

// A null draw means that the flower lacks this part. The colour 0 is a marker for HeartBrush, so
// it can't be used as a real colour for a heart.
struct Part {
  void (*draw)(Flower& flower) = nullptr;
  Argb color = kContrasting;
};

// Head, stem, then what lies over the head, the lowest first.
struct StemFlower {
  // The head has no colour here because it takes the shape's own fill.
  void (*head)(Flower& flower);
  Part stem;
  std::array<Part, 2> hearts = {};
  Part seeds = {};
  bool isBetweenLeaves = false;
};

// Each part gets a fresh path, so it can be filled and outlined apart from the others.
VectorPath Drawn(void (*draw)(Flower& flower), const CDrawObject& shape, const RectF& box) {
  VectorPath path;
  Flower flower(path, shape, box);
  draw(flower);
  return path;
}

template <const StemFlower& flower>
void AddFlower(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  // Seeds are left out of the plain outline, and isBetweenLeaves isn't consulted here.
  path.Append(Drawn(flower.stem.draw, shape, box));
  path.Append(Drawn(flower.head, shape, box));
  for (const Part& heart : flower.hearts)
    if (heart.draw) path.Append(Drawn(heart.draw, shape, box));
}

// Full red and green with blue below 200. White fails because its blue is 255.
bool IsYellow(ColorRef color) { return RedOf(color) == 255 && GreenOf(color) == 255 && BlueOf(color) < 200; }

SolidBrush HeartBrush(const CDrawObject& shape, Argb color) {
  if (color != kContrasting) return {color};
  return {IsYellow(shape.m_fillColor) ? kCentrePurple : kCentreYellow};
}

// Stem, head and heart with their own lines, so that what lies behind doesn't show through.
template <const StemFlower& flower>
std::vector<ShapePiece> Pieces(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  const std::optional<Pen> pen = shape.m_noOutline ? std::nullopt : std::optional(EdgePen(shape));
  // Stem and head must be the first two pieces, because the swap below exchanges them by position.
  // For the bud, that draws the leaves after the head.
  std::vector<ShapePiece> pieces{{Drawn(flower.stem.draw, shape, box), SolidBrush{flower.stem.color}, pen},
                                 {Drawn(flower.head, shape, box), SolidBrush{fill.Own()}, pen, true}};
  if (flower.isBetweenLeaves) std::swap(pieces[0], pieces[1]);
  // Leaves overlap their stem and the sunflower's rings overlap each other. Winding keeps such
  // places filled as long as the figures run the same way round. Hearts are added later and keep
  // the rule of their own paths.
  for (ShapePiece& piece : pieces) piece.path.SetRule(FillRule::Winding);
  for (const Part& heart : flower.hearts)
    if (heart.draw) pieces.push_back({Drawn(heart.draw, shape, box), HeartBrush(shape, heart.color), pen});
  // Seeds come last, over the heart, and have no pen.
  if (const Part seeds = flower.seeds; seeds.draw)
    pieces.push_back({Drawn(seeds.draw, shape, box), SolidBrush{seeds.color}});
  return pieces;
}

std::vector<Pen> PenWhileUnfilled(const CDrawObject& shape) {
  // While the fill is on, the pieces bring their own lines, so no further pen is given. Without a
  // fill, one edge pen is returned.
  return shape.m_fillOn ? std::vector<Pen>() : std::vector{EdgePen(shape)};
}

// The flower is a template argument by reference, so the descriptions need static storage. Only
// the stem flower passes a named heart range, as its heart alone reads the first adjust value.
template <const StemFlower& flower>
constexpr ShapeRow OnStem(int kind, const char* name, Point size, ShapeParameter heart = 0.55f) {
  return {kind,
          name,
          {heart, 0.55f},
          AddFlower<flower>,
          {},
          {.onlyPieces = true, .piecesAbove = Pieces<flower>, .pens = PenWhileUnfilled},
          size};
}

// Hearts are drawn in the order listed, so the calla's spadix lies over its throat.
constexpr StemFlower kRose{AddRoseHead, {AddRoseStem, kLeafGreen}, {{{AddRoseCurls, kRoseRed}}}},
    kTulip{AddTulipHead, {AddTulipStem, kLeafGreen}},
    kCalla{AddCallaHead,
           {AddCallaStem, kLeafGreen},
           {{{AddCallaThroat, kSpatheWhite}, {AddCallaSpadix, kSpadixYellow}}}},
    kSunflower{AddSunflowerHead,
               {AddSunflowerStem, kLeafGreen},
               {{{AddHeart<SunflowerHeart>, kSeedBed}}},
               {AddSeeds<SunflowerHeart>, kBlack}},
    kStemFlower{AddStemFlowerHead,
                {AddStemFlowerStem, kBrightGreen},
                {{{AddHeart<StemFlowerHeart>, kContrasting}}},
                {AddSeeds<StemFlowerHeart>, kSeedGrey}},
    kBud{.head = AddBud, .stem = {AddBudLeaves, kBrightGreen}, .isBetweenLeaves = true};

// Kinds 7 to 12 also occur in the table of stars, so a number identifies a row only within its own
// gallery.
constexpr std::array<ShapeRow, 6> kRows{{
    OnStem<kRose>(7, "Rose", {80, 110}),
    OnStem<kTulip>(8, "Tulip", {80, 110}),
    OnStem<kCalla>(9, "Calla lily", {80, 100}),
    OnStem<kSunflower>(10, "Sunflower", {90, 110}),
    OnStem<kStemFlower>(11, "Stem flower", {100, 110}, {"Heart", 0.55f, 0.1f, 0.6f}),
    OnStem<kBud>(12, "Flower bud", {100, 100}),
}};

}  // namespace

std::span<const ShapeRow> StemFlowers() { return kRows; }
