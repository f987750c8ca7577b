#include <cmath>
#include <gtest/gtest.h>

#include "TimeGrowth.h"
#include "document/PageState.h"
#include "document/Stretching.h"
#include "objects/base/Distortions.h"
#include "objects/base/FillPainter.h"
#include "objects/base/PatternCells.h"
#include "objects/base/SoftShadow.h"
#include "platform/PathBooleans.h"
#include "samples/ShapeFamilies.h"

namespace {

CDrawObject Make(ShapeFamily family, int kind, const Rect& rect) {
  CDrawObject shape({ShapeCategory::Shapes, family, kind}, rect);
  shape.CorrectValues();
  return shape;
}

QImage Paint(const CDrawObject& shape) {
  QImage image(200, 200, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  Canvas canvas(painter);
  shape.Draw(canvas, PageState());
  // Painters leave the canvas as they found it: this reaches every pixel.
  canvas.Fill(RectF{0, 0, 1, 1}, SolidBrush{0xFF00FF00});
  EXPECT_EQ(image.pixel(0, 0), 0xFF00FF00u) << static_cast<int>(shape.m_effectKind);
  image.setPixel(0, 0, 0xFFFFFFFF);
  return image;
}

}  // namespace

// Each has one of its own, also where a family has several files.
TEST(Shapes, NumbersOfAFamilyFollowOneAnother) {
  for (const ShapeFamily family : ShapeFamilies())
    for (const ShapeRow& row : ShapeRows(family))
      EXPECT_EQ(FindShapeRow(family, row.subKind), &row) << row.subKind << ' ' << row.name;
}

TEST(Shapes, EveryListedItemHasAnOutlineInAnyBox) {
  for (const ShapeFamily family : ShapeFamilies()) {
    for (const ShapeRow& row : ShapeRows(family)) {
      for (const Rect& rect : {Rect{10, 10, 110, 110}, Rect{-300, -50, -100, 0}, Rect{0, 0, 1, 1}}) {
        const CDrawObject shape = Make(family, row.subKind, rect);
        const VectorPath outline = shape.BuildOutlinePath();
        EXPECT_TRUE(outline.PointCount() > 1 || rect.Width() == 1 || !row.name[0]) << row.name;
        for (const PointF point : outline.Points())
          ASSERT_TRUE(std::isfinite(point.x) && std::isfinite(point.y)) << row.name;
      }
    }
  }
}

// Whatever a file or a form puts into the adjust values, building ends and stays small.
TEST(Shapes, OutlinesBearAnyAdjustValues) {
  for (const ShapeFamily family : ShapeFamilies()) {
    for (const ShapeRow& row : ShapeRows(family)) {
      for (const float ratio : {-1e9f, -0.5f, 0.0f, 1e-9f, 0.5f, 1.0f, 7.0f, 1e9f}) {
        for (const int angle : {-359, -1, 1, 360, 2000000}) {
          CDrawObject shape({ShapeCategory::Shapes, family, row.subKind}, {0, 0, 100, 100});
          shape.Adjust() = {angle, angle, ratio, ratio};
          shape.m_vertexCount = angle;
          shape.CorrectValues();
          ASSERT_LT(shape.BuildOutlinePath().PointCount(), 100'000) << row.name;
        }
      }
    }
  }
}

TEST(Shapes, CreationFollowsTheTable) {
  const CDrawObject circle = Make(ShapeFamily::Basic, 3, {0, 0, 100, 60});
  EXPECT_EQ(circle.m_rect, (Rect{0, 0, 60, 60}));
  struct Case {
    ShapeFamily family;
    int kind;
    AdjustValues given;
    AdjustValues kept;
  };
  const Case cases[] = {
      {ShapeFamily::Basic, 5, {0, 0, 0.3f, 0.5f}, {0, 72, 0.5f, 0.5f}},
      {ShapeFamily::Basic, 30, {0, 200, 0, 0.15f}, {0, 270, 0, 0.15f}},
      {ShapeFamily::Basic, 32, {90, 0, 0, 0}, {180, 0, 0, 0}},
      {ShapeFamily::BlockArrows, 1, {0, 0, 0.8f, 0.7f}, {0, 0, 0.5f, 0.5f}},
      {ShapeFamily::BlockArrows, 15, {0, 0, 0.15f, 0.95f}, {0, 0, 0.15f, 0.9f}},
      {ShapeFamily::Stars, 1, {0, 0, 0, 0.65f}, {0, 45, 0, 0.65f}},
      {ShapeFamily::Banners, 9, {0, 0, 0.7f, 0.1f}, {0, 0, 0.7f, 0.2f}},
      {ShapeFamily::Swirls, 19, {0, 0, 0.2f, 0.9f}, {0, 0, 0.5f, 0.6f}},
      {ShapeFamily::Buildings, 1, {0, 0, 0, 0.5f}, {0, 0, 0.01f, 0.5f}},
      {ShapeFamily::Buildings, 15, {0, 0, 0, 0}, {0, 0, 0, 0}},
      {ShapeFamily::CommonSymbols, 9, {0, 0, 0.4f, 0.2f}, {0, 0, 0.25f, 0.2f}},
      {ShapeFamily::CommonSymbols, 11, {0, 0, 0.5f, 0.2f}, {0, 180, 0.5f, 0.2f}},
      {ShapeFamily::CommonSymbols, 12, {0, 90, 0.5f, 0.2f}, {0, 360, 0.5f, 0.2f}},
      {ShapeFamily::CommonSymbols, 13, {0, 0, 0.5f, 0}, {0, 0, 0.5f, 0.2f}},
      {ShapeFamily::CommonSymbols, 24, {0, 0, 0, 0}, {0, 0, 0.25f, 0.1f}},
      {ShapeFamily::Solids, 3, {0, 0, 0.9f, 0.6f}, {0, 0, 0.5f, 0.6f}},
      {ShapeFamily::Solids, 14, {0, 0, 0.6f, 0.7f}, {0, 0, 0.6f, 0.5f}},
      {ShapeFamily::Solids, 15, {90, 0, 0.6f, 0.85f}, {180, 0, 0.6f, 0.85f}},
  };
  for (const Case& test : cases) {
    CDrawObject shape({ShapeCategory::Shapes, test.family, test.kind}, {0, 0, 100, 100});
    shape.Adjust() = test.given;
    shape.CorrectValues();
    EXPECT_EQ(shape.Adjust(), test.kept) << static_cast<int>(test.family) << ' ' << test.kind;
  }
}

TEST(Shapes, OutlinesHaveExactAreas) {
  struct Case {
    ShapeFamily family;
    int kind;
    float adjust1;
    float adjust2;
    double area;
  };
  const Case cases[] = {
      {ShapeFamily::Basic, 1, 0.25f, 0.25f, 5000},  // a checkerboard
      {ShapeFamily::Basic, 3, 0, 0.5f, 7853.98},    // a disc
      {ShapeFamily::Basic, 3, 0, 0.25f, 5890.49},   // a ring of a quarter of the diameter
      {ShapeFamily::Basic, 7, 0.5f, 0.5f, 5000},
      {ShapeFamily::BlockArrows, 1, 0.25f, 0.25f, 5000},
      {ShapeFamily::BlockArrows, 11, 0, 1, 10000},
      // What the knobs add, the holes for others take away.
      {ShapeFamily::CommonSymbols, 9, 0.15f, 0.15f, 6985},
      {ShapeFamily::CommonSymbols, 10, 0.15f, 0.15f, 6985},
  };
  for (const Case& test : cases) {
    CDrawObject shape = Make(test.family, test.kind, {0, 0, 100, 100});
    shape.m_adjust1 = test.adjust1;
    shape.m_adjust2 = test.adjust2;
    EXPECT_NEAR(PathArea(shape.BuildOutlinePath()), test.area, 15) << test.kind;
  }
}

TEST(Shapes, EveryFillAndEffectPaintsAndLeavesTheCanvasAlone) {
  const CDrawObject plain = Make(ShapeFamily::Stars, 1, {50, 50, 150, 150});
  QImage blank(200, 200, QImage::Format_ARGB32_Premultiplied);
  blank.fill(Qt::white);
  for (int effect = 0; effect <= 16; ++effect) {
    for (int fill = 0; fill <= 7; ++fill) {
      CDrawObject shape = plain;
      shape.m_effectKind = static_cast<EffectKind>(effect);
      shape.m_effectOffsetX = shape.m_effectOffsetY = 6;
      shape.m_effectVariant = 1;
      shape.m_fillOn = true;
      shape.m_fillKind = static_cast<FillKind>(fill);
      EXPECT_NE(Paint(shape), blank) << effect << ' ' << fill;
    }
  }
}

// What a change repaints is the painted extent: anything beyond would stay behind.
// Damaged documents have such ones.
TEST(Shapes, EndlessOnesPaintWithEveryEffect) {
  for (int effect = 0; effect <= static_cast<int>(EffectKind::BevelShadowPlate); ++effect) {
    CDrawObject shape({.subKind = 1}, {-1'900'000'000, 10, 200'000'000, 50});
    shape.m_fillOn = true;
    shape.m_effectKind = static_cast<EffectKind>(effect);
    Paint(shape);
  }
}

TEST(Shapes, PaintNothingBeyondTheirExtent) {
  constexpr Rect kBox{70, 70, 130, 130};
  for (const ShapeFamily family : ShapeFamilies()) {
    for (const ShapeRow& row : ShapeRows(family)) {
      for (const auto& [isFilled, rotation] : {std::pair{false, 0}, {true, 0}, {true, 30}}) {
        CDrawObject shape({ShapeCategory::Shapes, family, row.subKind}, kBox);
        shape.m_fillOn = isFilled;
        shape.m_rotation = rotation;
        if (shape.m_fillKind == FillKind::None) shape.m_fillKind = FillKind::Solid;
        shape.m_fillColor = 0;
        shape.CorrectValues();
        QImage image = Paint(shape);
        const Rect extent = shape.PaintedExtent(PageState()).Inflated(1, 1);
        QPainter(&image).fillRect(extent.left, extent.top, extent.Width(), extent.Height(), Qt::white);
        QImage blank = image.copy();
        blank.fill(Qt::white);
        EXPECT_EQ(image, blank) << static_cast<int>(family) << ' ' << row.subKind << ' ' << row.name << ' '
                                << rotation;
      }
    }
  }
}

// Walls join where their boxes meet, whatever else a plan's symbols draw.
TEST(Shapes, RoomsStandWhereTheirAdjustValuesSay) {
  using Points = std::vector<PointF>;
  struct Case {
    int kind;
    Rect rect;
    Points outline;
  };
  const Case cases[] = {
      {2, {0, 0, 100, 90}, {{0, 0}, {50, 0}, {50, 40}, {100, 40}, {100, 90}, {0, 90}}},
      {3, {0, 0, 100, 86}, {{0, 0}, {40, 0}, {40, 17}, {100, 17}, {100, 68}, {40, 68}, {40, 86}, {0, 86}}},
      {7, {0, 0, 200, 4}, {{0, 0}, {200, 0}, {200, 4}, {0, 4}}},
      {7, {0, 0, 4, 200}, {{0, 0}, {0, 200}, {4, 200}, {4, 0}}},
  };
  for (const Case& test : cases) {
    CDrawObject room({ShapeCategory::FloorPlan, ShapeFamily::Walls, test.kind}, {0, 0, 100, 100});
    room.m_rect = test.rect;
    EXPECT_EQ(room.BuildOutlinePath().Points(), test.outline) << test.kind;
  }
}

TEST(Shapes, HatchedRoomsKeepTheirPattern) {
  CDrawObject room({ShapeCategory::FloorPlan, ShapeFamily::Walls, 4}, {0, 0, 100, 100});
  room.m_fillKind = FillKind::Solid;
  room.m_fillColor = MakeColorRef(10, 20, 30);
  room.CorrectValues();
  EXPECT_EQ(room.m_fillKind, FillKind::Pattern);
  EXPECT_EQ(room.m_innerColor, room.m_fillColor);
  EXPECT_EQ(room.m_patternKind, 4);
}

// Whatever the colour, parts in the shade are no lighter than the fill and lit ones no darker.
TEST(Shapes, ShadesStayWithinTheirColour) {
  struct Case {
    ShapeFamily family;
    int kind;
    ColorRef fill;
    bool isLit;
  };
  constexpr Case kCases[] = {{ShapeFamily::Banners, 2, MakeColorRef(0, 128, 0), false},
                             {ShapeFamily::Banners, 2, MakeColorRef(128, 0, 32), false},
                             {ShapeFamily::Stars, 5, MakeColorRef(255, 250, 240), true}};
  for (const Case& test : kCases) {
    CDrawObject shape = Make(test.family, test.kind, {20, 20, 180, 180});
    shape.m_fillOn = true;
    shape.m_fillKind = FillKind::Solid;
    shape.m_fillColor = test.fill;
    shape.m_noOutline = true;
    const QImage image = Paint(shape);
    const QColor fill = ToQColor(test.fill, 255);
    bool hasShade = false;
    for (int y = 20; y < 180; ++y) {
      for (int x = 20; x < 180; ++x) {
        const QColor pixel = image.pixelColor(x, y);
        // Edges mix with the page.
        const bool isPlain =
            image.pixel(x - 1, y) == image.pixel(x, y) && image.pixel(x + 1, y) == image.pixel(x, y);
        if (!isPlain || pixel == Qt::white || pixel == fill) continue;
        hasShade = true;
        EXPECT_EQ(test.isLit, pixel.lightness() > fill.lightness()) << pixel.name().toStdString();
        x = y = 180;
      }
    }
    EXPECT_TRUE(hasShade);
  }
}

// Pieces of one colour show a gradient, a texture or a pattern, too, and one gradient runs over them all.
TEST(Shapes, EveryFillShowsOnEveryShape) {
  constexpr int kSide = 50, kLeastSeen = 100;
  const auto differences = [](const QImage& a, const QImage& b) {
    int count = 0;
    for (int y = 0; y < kSide; ++y)
      for (int x = 0; x < kSide; ++x) count += a.pixel(x, y) != b.pixel(x, y);
    return count;
  };
  for (const ShapeFamily family : ShapeFamilies()) {
    for (const ShapeRow& row : ShapeRows(family)) {
      if (!row.name[0] || !row.paint.isShown || !row.paint.takesFill) continue;
      CDrawObject shape = Make(family, row.subKind, {2, 2, kSide - 2, kSide - 2});
      // Tiled floors are always patterned.
      if (shape.m_fillKind == FillKind::Pattern) continue;
      shape.m_fillColor = MakeColorRef(0, 0, 255);
      shape.m_secondColor = MakeColorRef(255, 255, 0);
      shape.m_gradientStyle = GradientStyle::kTwoColours;
      shape.m_patternKind = 56;
      shape.m_textureFile = PictureFile(QStringLiteral("grey.png"), [] {
        QImage grey(4, 4, QImage::Format_RGB32);
        grey.fill(Qt::lightGray);
        return grey;
      }());
      const QImage unfilled = Paint(shape);
      shape.m_fillOn = true;
      shape.m_fillKind = FillKind::Solid;
      const QImage solid = Paint(shape);
      // What has next to no area.
      if (differences(solid, unfilled) < kLeastSeen) continue;
      using enum FillKind;
      for (const FillKind kind : {LinearGradient, PathGradient, StepGradient, Texture, Pattern}) {
        shape.m_fillKind = kind;
        EXPECT_GT(differences(Paint(shape), solid), 0) << row.name << " " << static_cast<int>(kind);
      }
    }
  }
}

// Folds, ribbons and stems fade with the rest, and none shows through another.
TEST(Shapes, TransparencyFadesTheWholeInside) {
  constexpr std::pair<ShapeFamily, int> kSeveralPieces[] = {
      {ShapeFamily::Banners, 2}, {ShapeFamily::CommonSymbols, 2}, {ShapeFamily::CommonSymbols, 14}};
  for (const auto& [family, kind] : kSeveralPieces) {
    CDrawObject shape = Make(family, kind, {20, 20, 180, 180});
    shape.m_fillOn = shape.m_noOutline = true;
    shape.m_fillKind = FillKind::Solid;
    shape.m_fillColor = MakeColorRef(200, 40, 90);
    const QImage opaque = Paint(shape);
    SetFillAlpha(shape, 51);
    const QImage faded = Paint(shape);
    int wrong = 0;
    for (int y = 20; y < 180; ++y)
      for (int x = 20; x < 180; ++x) {
        const QRgb full = opaque.pixel(x, y), part = faded.pixel(x, y);
        wrong += std::abs(qRed(part) - (255 - (255 - qRed(full)) / 5)) > 20;
        wrong += std::abs(qBlue(part) - (255 - (255 - qBlue(full)) / 5)) > 20;
      }
    EXPECT_EQ(wrong, 0) << static_cast<int>(family) << " " << kind;
  }
}

TEST(Shapes, WithoutFillNothingIsFilled) {
  for (int fill = 0; fill <= 7; ++fill) {
    CDrawObject shape = Make(ShapeFamily::Basic, 1, {50, 50, 150, 150});
    shape.m_fillKind = static_cast<FillKind>(fill);
    EXPECT_EQ(Paint(shape).pixel(90, 90), 0xFFFFFFFF) << fill;
  }
}

TEST(Distortions, KeepWhatTheyCannotBend) {
  VectorPath square;
  square.AddRectangle({0, 0, 100, 100});
  const auto bent = [&](DistortionKind kind, float amount, float amount2) {
    VectorPath path = square;
    DistortPath(path, {kind, 0, 0, 0, amount, amount2}, {0, 0, 100, 100});
    return path;
  };
  EXPECT_EQ(bent(DistortionKind::Pull, 0, 0), square);
  EXPECT_EQ(bent(DistortionKind::TwirlClockwise, 0, 0), square);
  EXPECT_EQ(bent(DistortionKind::ZigzagSharp, 0, 5), square);
  EXPECT_NEAR(PathArea(bent(DistortionKind::ZigzagSharp, 200, 5)), 10000, 1);  // teeth wider than any side
  // Straight sides stay straight when every control point lies on its corner.
  EXPECT_NEAR(PathArea(bent(DistortionKind::Push, 1, 0)), 10000, 1);
  const VectorPath twirled = bent(DistortionKind::TwirlClockwise, 90, 0);
  EXPECT_NEAR(Distance(twirled.Points().front(), {0, 0}), 0, 0.01);  // corners lie outermost and stay
  EXPECT_NEAR(PathArea(twirled), 10000, 60);                         // and turning moves no area in or out
}

TEST(Distortions, LeaveLinesOpen) {
  // By clicks the pen sets each control point on its anchor.
  constexpr PointF kFrom{0, 0}, kCorner{100, 0}, kTo{100, 100};
  for (const auto& [kind, end] : {std::pair(DistortionKind::Push, kTo), {DistortionKind::Pull, {75, 75}}}) {
    VectorPath line;
    line.AddBeziers(std::array{kFrom, kFrom, kCorner, kCorner, kCorner, kTo, kTo});
    DistortPath(line, {kind, 0, 0, 0, 0.5f, 0}, {0, 0, 100, 100});
    EXPECT_EQ(std::ranges::distance(line.Segments()), 2);
    EXPECT_EQ(line.LastPoint(), end);
    EXPECT_FALSE(line.Figures().begin()->isClosed);
  }
}

TEST(Patterns, CellsStandInWholeUnits) {
  const std::vector<PatternStep> squares = PatternCell(41, 7, 7);
  ASSERT_EQ(squares.size(), 1u);
  EXPECT_EQ(squares[0].path.Points()[1], (PointF{1, 0}));  // a fifth of 7
  EXPECT_EQ(squares[0].path.Points()[4], (PointF{2, 0}));  // two fifths
  for (int kind = -1; kind <= 100; ++kind) {
    const bool hasCell =
        (kind >= 0 && kind <= 17) || (kind >= 27 && kind <= 52) || kind == 54 || (kind >= 65 && kind <= 73);
    EXPECT_EQ(PatternCell(kind, 40, 40).empty(), !hasCell) << kind;
    PatternCell(kind, 1, 1);
  }
}

// Thousands of cells are painted as one picture that repeats: nobody sees where that begins.
TEST(Patterns, ManyCellsLookLikeFew) {
  constexpr int kGrid = 4, kFlower = 20, kSquares = 50, kBricks = 72;
  for (const int kind : {kGrid, kFlower, kSquares, kBricks}) {
    const auto paint = [&](int side) {
      CDrawObject shape({ShapeCategory::Shapes, ShapeFamily::Basic, 1}, {3, 5, 3 + side, 5 + side});
      shape.m_fillOn = true;
      shape.m_fillKind = FillKind::Pattern;
      shape.m_patternKind = kind;
      shape.m_secondColor = MakeColorRef(200, 0, 0);
      shape.m_patternCellWidth = shape.m_patternCellHeight = 12;
      return Paint(shape).copy(10, 10, 150, 150);
    };
    const QImage few = paint(180), many = paint(1200);
    int different = 0;
    for (int y = 0; y < few.height(); ++y)
      for (int x = 0; x < few.width(); ++x)
        if (std::abs(qGray(few.pixel(x, y)) - qGray(many.pixel(x, y))) > 40) ++different;
    EXPECT_LT(different, 100) << kind;
  }
}

TEST(Patterns, FinestAreAPlainColourAtOnce) {
  CDrawObject shape({ShapeCategory::Shapes, ShapeFamily::Basic, 1}, {0, 0, 2000, 2000});
  shape.m_fillOn = true;
  shape.m_fillKind = FillKind::Pattern;
  const double growth = TimeGrowth(1, [&](int fineness) {
    shape.m_patternCellWidth = shape.m_patternCellHeight = 8 / fineness;
    for (const int kind : {0, 20, 50, 70, 72}) {
      shape.m_patternKind = kind;
      const QImage image = Paint(shape);
      if (fineness == 1) continue;
      EXPECT_EQ(image.pixel(50, 50), image.pixel(101, 120)) << kind;
      if (kind == 72) {
        EXPECT_EQ(image.pixel(50, 50), 0xFF000000u) << "lines without gaps";
      }
    }
  });
  EXPECT_LT(growth, kGrowsWithAmount);
}

// What is as wide as high by its nature keeps that while a corner is pulled, not exactly, and stays round
// when it is small. A side makes it wide.
TEST(Shapes, EvenOnesKeepTheirFormUntilASideIsPulled) {
  constexpr int kStar = 1, kEllipse = 4;
  CDrawObject star = Make(ShapeFamily::Stars, kStar, {100, 100, 200, 200});
  star.MoveResizeTo({100, 100, 300, 290});
  EXPECT_EQ(star.m_rect, (Rect{100, 100, 300, 300}));
  star.MoveResizeTo({100, 100, 500, 300});
  EXPECT_EQ(star.m_rect, (Rect{100, 100, 500, 300}));
  EXPECT_NEAR(star.BuildOutlinePath().Bounds().width, 400, 0.01);
  EXPECT_NEAR(star.BuildOutlinePath().Bounds().height, 200, 0.01);
  constexpr int kCircle = 3;
  CDrawObject circle = Make(ShapeFamily::Basic, kCircle, {100, 100, 200, 200});
  circle.MoveResizeTo({100, 100, 300, 200});
  EXPECT_EQ(circle.m_rect, (Rect{100, 50, 300, 250})) << "stays round";
  CDrawObject oval = Make(ShapeFamily::Basic, kEllipse, {100, 100, 200, 200});
  oval.MoveResizeTo({100, 100, 300, 200});
  EXPECT_EQ(oval.m_rect, (Rect{100, 100, 300, 200}));

  CDrawObject dot = Make(ShapeFamily::Basic, kEllipse, {100, 101, 107, 108});
  StretchObject(dot, QTransform::fromScale(0.5, 0.5));
  EXPECT_EQ(dot.m_rect.Width(), dot.m_rect.Height());
}

// New shapes fill the frame that they are drawn in, with all their spikes and pieces; those of older
// documents look as before.
TEST(Shapes, NewOnesFillTheirFrame) {
  constexpr int kFacetedStar = 5, kExplosion = 16, kCross = 23;
  const Rect wide{0, 0, 180, 60};
  for (const auto& [family, kind] :
       {std::pair{ShapeFamily::Stars, kFacetedStar}, std::pair{ShapeFamily::Basic, kExplosion}}) {
    CDrawObject shape = Make(family, kind, wide);
    EXPECT_LT(shape.BuildOutlinePath().Bounds().width, 80) << kind;
    shape.FillFrame();
    shape.m_fillOn = true;
    shape.SettleOnPage();
    const RectF bounds = shape.BuildOutlinePath().Bounds(),
                inside = shape.CoveredArea(*shape.OutlinePath()).Bounds();
    EXPECT_GT(bounds.width, 160) << kind;
    EXPECT_GT(inside.width, 160) << kind;
    EXPECT_GT(bounds.y, -0.01f) << kind;
    EXPECT_LT(bounds.Bottom(), 60.01f) << kind;
  }
  CDrawObject cross = Make(ShapeFamily::Basic, kCross, wide);
  cross.FillFrame();
  const VectorPath outline = cross.BuildOutlinePath();
  EXPECT_NEAR(outline.Points()[0].x + outline.Points()[1].x, 180, 0.01) << "the upright stands in the middle";
  CDrawObject rectangle = Make(ShapeFamily::Basic, 1, wide);
  rectangle.FillFrame();
  EXPECT_FALSE(rectangle.m_fillsFrame);
}

TEST(Shapes, ASoftShadowFallsToOneSide) {
  CDrawObject shape = Make(ShapeFamily::Basic, 1, {60, 60, 140, 140});
  shape.m_fillOn = true;
  shape.m_effectKind = EffectKind::SoftShadow;
  shape.m_shadowDirection = ShadowDirection::BottomRight;
  shape.m_effectOffsetX = 20;
  shape.m_shadowAlpha = 20;
  const auto isDark = [&](int x) { return Paint(shape).pixel(x, 100) != 0xFFFFFFFF; };
  EXPECT_TRUE(isDark(50)) << "as in older documents";
  shape.m_effectVariant = kShadowToOneSide;
  EXPECT_FALSE(isDark(55));
  EXPECT_TRUE(isDark(155));
}
