/*
 * Paints gradients over meshes of patches and checks how their colours run: evenly, without
 * creases at the lines of the mesh and without seams between separately painted areas. Grid builds
 * the meshes and Paint turns them into pictures, while one test asks PatchColours directly to get
 * values finer than a pixel's. The sides of the patches run unevenly on purpose, so that a
 * gradient that merely follows their parameter fails.
 */
#include <gtest/gtest.h>

#include "platform/PatchGradient.h"
#include "platform/PatchMesh.h"

namespace {

constexpr Argb kRed = 0xFFFF0000, kBlue = 0xFF0000FF, kWhite = 0xFFFFFFFF;

// Lines at these places, straight but with control points that make them run unevenly.
PatchMesh Grid(const std::vector<float>& x, const std::vector<float>& y, std::vector<Argb> colours) {
  // There is one patch fewer than lines each way, but a colour for each crossing, row by row.
  // Grid({0, 90, 200}, {0, 60, 160}) has 2 × 2 patches, 6 sides across, 6 down and needs 9
  // colours.
  PatchMesh mesh{static_cast<int>(y.size()) - 1, static_cast<int>(x.size()) - 1, {}, {}, std::move(colours)};
  const auto line = [](PointF from, PointF to) {
    // Even control points would lie at a third and two thirds. These make a side start at 3 × 0.2
    // = 0.6 of its mean speed and end at 3 × 0.3 = 0.9.
    return PatchSide(Bezier{from, Between(from, to, 0.2f), Between(from, to, 0.7f), to});
  };
  for (const float top : y)
    for (size_t i = 0; i + 1 < x.size(); ++i) mesh.across.push_back(line({x[i], top}, {x[i + 1], top}));
  for (size_t i = 0; i + 1 < y.size(); ++i)
    for (const float left : x) mesh.down.push_back(line({left, y[i]}, {left, y[i + 1]}));
  return mesh;
}

// A ground of 0 is transparent, so the alpha of the picture is that of the mesh alone.
QImage Paint(const PatchMesh& mesh, const QRect& area, Argb ground = 0) {
  return PatchPicture({mesh, ground, {}}, {}, area);
}

}  // namespace

TEST(PatchGradient, KeepsAnEvenRunEvenAcrossUnevenPatches) {
  constexpr auto grey = [](int value) { return 0xFF000000 | static_cast<Argb>(value * 0x10101); };
  std::vector<Argb> colours;
  for (int row = 0; row < 3; ++row)
    for (const int x : {0, 20, 140, 200}) colours.push_back(grey(x));
  const QImage picture = Paint(Grid({0, 20, 140, 200}, {0, 70, 100}, colours), {0, 0, 200, 100});
  // The grey at each node equals its x, so an even run has the value x everywhere. The half is
  // there because a pixel is painted for its middle.
  for (int y = 1; y < 100; y += 14)
    for (int x = 0; x < 200; ++x) EXPECT_NEAR(qRed(picture.pixel(x, y)), x + 0.5, 1.5) << x << ' ' << y;
}

TEST(PatchGradient, GoesSmoothlyThroughNodesAndNeverBeyondThem) {
  const std::vector<Argb> colours{kWhite, kRed, kBlue, kWhite, kBlue, kRed, kWhite, kWhite, kRed};
  const QImage picture = Paint(Grid({0, 90, 200}, {0, 60, 160}, colours), {0, 0, 200, 160});
  EXPECT_EQ(picture.pixel(90, 60), kBlue);
  // The rows 59 and 61 lie close to both sides of the mesh line at 60, where a crease would be
  // strongest.
  for (const int y : {30, 59, 61, 110}) {
    int former = 0;
    for (int x = 2; x < 198; ++x) {
      const auto value = [&](int at) { return qRed(picture.pixel(at, y)); };
      // A crease is a step in how fast the colour changes.
      const int bend = value(x + 1) - 2 * value(x) + value(x - 1);
      // Values of 10, 12, 14 have a bend of 0. If 14, 16, 30 came next, the bend would jump to 12
      // and fail.
      EXPECT_LE(std::abs(bend - former), 3) << x << ' ' << y;
      former = bend;
    }
  }
}

// The eye finds the faintest crease in a ball with light and shade.
TEST(PatchGradient, RunsOnAcrossColumnsWhereShadesTurn) {
  constexpr auto grey = [](int value) { return 0xFF000000 | static_cast<Argb>(value * 0x10101); };
  const PatchMesh mesh =
      Grid({0, 100, 200}, {0, 100, 200},
           {grey(0), grey(0), grey(0), grey(100), grey(100), grey(100), grey(200), grey(100), grey(0)});
  const PatchColours colours(mesh);
  // How much of the way the sides of the grid go at their ends.
  constexpr double kStep = 0.01, kBefore = kStep / 0.9, kAfter = kStep / 0.6;
  // The sides end at 0.9 of their mean speed and start at 0.6, so dividing by these makes both
  // steps one unit long on the page. Only then do equal changes of colour mean that the slope runs
  // on across the line.
  for (const double down : {0.2, 0.5, 0.8}) {
    const auto at = [&](int column, double across) { return colours.At(1, column, across, down).part[1]; };
    EXPECT_NEAR(at(0, 1) - at(0, 1 - kBefore), at(1, kAfter) - at(1, 0), 0.1) << down;
  }
}

TEST(PatchGradient, HoldsColoursLongerOrMixesThemSooner) {
  PatchMesh mesh = Grid({0, 100}, {0, 20}, {kBlue, kRed, kBlue, kRed});
  // The mesh is captured by reference, so each call paints with the hold set last.
  const auto redAt = [&](int x) { return qRed(Paint(mesh, {0, 0, 100, 20}).pixel(x, 10)); };
  const int even = redAt(20);
  // At 20 the blue node is the nearer one: holding it longer leaves less red there, and a negative
  // hold mixes red in sooner.
  mesh.holdAcross = 0.5;
  EXPECT_LT(redAt(20), even - 10);
  mesh.holdAcross = -0.5;
  EXPECT_GT(redAt(20), even + 10);
}

TEST(PatchGradient, LetsTheGroundThroughWhereNodesHaveNoColour) {
  const PatchMesh mesh = Grid({0, 100}, {0, 20}, {0, 0x80FF0000, 0, 0x80FF0000});
  const QImage open = Paint(mesh, {0, 0, 100, 20}), laid = Paint(mesh, {0, 0, 100, 20}, kWhite);
  EXPECT_LE(qAlpha(open.pixel(0, 10)), 2);
  EXPECT_NEAR(qAlpha(open.pixel(99, 10)), 0x80, 2);
  for (int x = 0; x < 100; ++x) {
    EXPECT_EQ(qAlpha(laid.pixel(x, 10)), 255);
    // Red has no green in it, so the green of the laid picture is the share of the white ground:
    // an alpha of 128 leaves 127.
    EXPECT_NEAR(qGreen(laid.pixel(x, 10)), 255 - qAlpha(open.pixel(x, 10)), 2);
  }
}

// Pictures of neighbouring areas are one picture, also where the mesh is turned and mirrored.
TEST(PatchGradient, LeavesNoSeamBetweenAreas) {
  const std::vector<Argb> colours{kWhite, kRed, kBlue, kWhite, kBlue, kRed, kWhite, 0, kRed};
  // The matrix mirrors and turns but keeps sizes, as its determinant is -1. The corner (200, 0)
  // goes to (10, 130) and (0, 160) to (266, 138), so the whole mesh lies within the picture of 280
  // × 260.
  const PatchFill brush{Grid({0, 90, 200}, {0, 60, 160}, colours), kWhite,
                        QTransform(-0.8, 0.6, 0.6, 0.8, 170, 10)};
  const QImage whole = PatchPicture(brush, {}, {0, 0, 280, 260});
  for (int top = 0; top < 260; top += 65) {
    const QImage part = PatchPicture(brush, {}, {70, top, 70, 65});
    for (int y = 0; y < 65; ++y) {
      for (int x = 0; x < 70; ++x) {
        const QRgb a = part.pixel(x, y), b = whole.pixel(70 + x, top + y);
        EXPECT_LE(std::abs(qRed(a) - qRed(b)) + std::abs(qBlue(a) - qBlue(b)), 2) << x << ' ' << top + y;
      }
    }
  }
}
