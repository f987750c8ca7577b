#include <gtest/gtest.h>

#include "document/PageState.h"
#include "document/records/StoredPlace.h"
#include "objects/base/ExtrudeMesh.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/ShapeInside.h"
#include "objects/text/TextArtObject.h"
#include "platform/PathBooleans.h"

// What effects see of shapes that are more than one area.

namespace {

constexpr int kSnowflake = 25, kClock = 12, kGift = 14;

CDrawObject Shape(ShapeFamily family, int kind) {
  CDrawObject shape({ShapeCategory::Shapes, family, kind}, {100, 100, 200, 200});
  shape.m_fillOn = true;
  shape.m_fillKind = FillKind::Solid;
  shape.m_fillColor = MakeColorRef(230, 120, 70);
  shape.CorrectValues();
  return shape;
}

QImage Painted(const CDiagramObject& shape) {
  QImage image(700, 300, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  Canvas canvas(painter);
  shape.Draw(canvas, PageState());
  return image;
}

void GiveBevel(CDiagramObject& object, EffectKind kind) {
  object.m_effectKind = kind;
  object.m_effectVariant = 8;
  object.m_effectOffsetX = object.m_effectOffsetY = 10;
  object.m_shadowColor = 0x565656;
  object.m_lightAngle = 225;
  object.m_lightIntensity = 100;
}

// Lines and hands of a dial.
int DarkPixels(const QImage& image) {
  int dark = 0;
  for (int y = 0; y < image.height(); ++y)
    for (int x = 0; x < image.width(); ++x) dark += qGray(image.pixel(x, y)) < 80;
  return dark;
}

}  // namespace

TEST(SeenByEffects, ShapesCoverTheirPieces) {
  const CDrawObject gift = Shape(ShapeFamily::CommonSymbols, kGift);
  ASSERT_TRUE(IsFilled(gift));
  const VectorPath covered = CoveredArea(gift, *gift.OutlinePath());
  EXPECT_EQ(covered.FigureCount(), 1);
  EXPECT_GT(PathArea(covered), 1.2 * PathArea(*gift.OutlinePath()));
  // Lines enclose nothing that a shadow could have the form of.
  EXPECT_FALSE(IsFilled(Shape(ShapeFamily::Stars, kSnowflake)));
}

TEST(SeenByEffects, EveryCopyHasAllPieces) {
  CDrawObject clock = Shape(ShapeFamily::CommonSymbols, kClock);
  for (const RepeatKind kind : {RepeatKind::HorizontalLine, RepeatKind::Circular}) {
    clock.m_repeatKind = kind;
    clock.m_repeatTiles = 2;
    clock.m_repeatSpacing = 20;
    clock.m_repeatAngle = 360;
    clock.m_repeatSweep = 180;
    clock.m_repeatCentre = 4;
    clock.m_repeatOffsetX = 10;
    const QImage image = Painted(clock);
    const int own = DarkPixels(image.copy(100, 100, 100, 100));
    EXPECT_GT(own, 300);
    EXPECT_NEAR(DarkPixels(image.copy(220, 100, 100, 100)), own, own / 10) << static_cast<int>(kind);
  }
}

// Neither a ball below tall shapes nor a pit below wide ones.
TEST(SeenByEffects, SpotsBelowShapesAreFlat) {
  constexpr int kStraightDown = 8;
  for (const Rect& frame : {Rect{100, 20, 160, 220}, Rect{100, 100, 500, 130}}) {
    CDrawObject shape({}, frame);
    shape.m_fillOn = true;
    shape.m_effectKind = EffectKind::CastShadow;
    shape.m_effectVariant = kStraightDown;
    shape.m_shadowColor = 0;
    const QImage image = Painted(shape);
    int height = 0;
    for (int y = frame.bottom + 2; y < image.height(); ++y)
      height += qGray(image.pixel(frame.Centre().x, y)) < 128;
    EXPECT_NEAR(height, std::min(frame.Width(), frame.Height()) / 4, 3);
  }
}

// A row of cards: each hides the right edge of the one before it, and there is no hole between them.
TEST(SeenByEffects, CopiesLieOneOverTheOther) {
  constexpr int kRectangle = 1;
  CDrawObject card = Shape(ShapeFamily::Basic, kRectangle);
  card.m_repeatKind = RepeatKind::HorizontalLine;
  card.m_repeatTiles = 2;
  card.m_repeatSpacing = -40;
  for (const EffectKind effect : {EffectKind::None, EffectKind::Reflection}) {
    card.m_effectKind = effect;
    const QImage image = Painted(card);
    for (const int x : {120, 180, 200, 240, 260, 300})
      EXPECT_EQ(image.pixelColor(x, 150), QColor(230, 120, 70)) << x;
    EXPECT_LT(qGray(image.pixel(160, 150)), 100);
  }
  for (const float x : {120.f, 180.f, 240.f})
    EXPECT_TRUE(card.HitTest({x, 150}) && card.ShowsAt({x, 150})) << x;
}

// The hands of a clock on its solid and its stepped blend.
TEST(SeenByEffects, FrontsShowWhatTheShapeDoes) {
  CDrawObject clock = Shape(ShapeFamily::CommonSymbols, kClock);
  const int dark = DarkPixels(Painted(clock));
  clock.m_threeDDepth = 20;
  for (const ThreeDMode mode : {ThreeDMode::Extrusion, ThreeDMode::SteppedBlend}) {
    clock.m_threeDMode = mode;
    EXPECT_GT(DarkPixels(Painted(clock)), dark * 9 / 10) << static_cast<int>(mode);
  }
}

TEST(SeenByEffects, BevelsLeaveTheFillSharp) {
  constexpr int kRectangle = 1;
  CDrawObject shape = Shape(ShapeFamily::Basic, kRectangle);
  shape.m_secondColor = MakeColorRef(20, 60, 200);
  shape.m_gradientSteps = 4;
  shape.m_patternKind = 5;
  shape.m_patternCellWidth = shape.m_patternCellHeight = 12;
  shape.m_noOutline = true;
  const auto middle = [&] { return Painted(shape).copy(130, 130, 40, 40); };
  for (const FillKind fill : {FillKind::StepGradient, FillKind::Pattern}) {
    shape.m_effectKind = EffectKind::None;
    shape.m_fillKind = fill;
    const QImage plain = middle();
    for (const EffectKind kind :
         {EffectKind::BevelRelief, EffectKind::BevelSoftEdge, EffectKind::BevelSideFaces}) {
      GiveBevel(shape, kind);
      EXPECT_EQ(middle(), plain) << static_cast<int>(fill) << ' ' << static_cast<int>(kind);
    }
  }
}

// Also those of pale bevels, which have next to no room for it.
TEST(SeenByEffects, SlantedSidesGetLighterByTheirGradient) {
  constexpr int kRectangle = 1;
  CDrawObject shape = Shape(ShapeFamily::Basic, kRectangle);
  GiveBevel(shape, EffectKind::BevelSideFaces);
  for (const ColorRef color : {0x000000u, 0x565656u, 0xC0C0C0u, 0xFFFFFFu}) {
    shape.m_shadowColor = color;
    int before = 0;
    for (const int gradient : {0, 25, 50, 100}) {
      shape.m_lightGradient = gradient;
      const QImage image = Painted(shape);
      const int difference = qGray(image.pixel(195, 150)) - qGray(image.pixel(105, 150));
      EXPECT_TRUE(gradient == 0 ? difference == 0 : difference > before + 10) << color << ' ' << gradient;
      before = difference;
    }
  }
}

TEST(SeenByEffects, BevelsStayWhereADistortionWentBackToNothing) {
  constexpr int kRectangle = 1;
  CDrawObject shape = Shape(ShapeFamily::Basic, kRectangle);
  GiveBevel(shape, EffectKind::BevelRelief);
  const QImage before = Painted(shape);
  for (const DistortionStyle& nothing :
       {DistortionStyle{.m_distortionKind = DistortionKind::Push, .m_distortionAmount = 1},
        DistortionStyle{.m_distortionKind = DistortionKind::Pull},
        DistortionStyle{.m_distortionKind = DistortionKind::TwirlClockwise},
        DistortionStyle{.m_distortionKind = DistortionKind::ZigzagWave, .m_distortionAmount = 10}}) {
    static_cast<DistortionStyle&>(shape) = nothing;
    shape.SettleOnPage();
    EXPECT_EQ(Painted(shape), before) << static_cast<int>(nothing.m_distortionKind);
  }
}

TEST(SeenByEffects, SolidsOfRevolutionAreNoneForBevels) {
  CCurveObject vase(CurveKind::Spline, {{100, 100}, {200, 130}, {180, 220}, {120, 240}});
  vase.m_closed = vase.m_fillOn = true;
  vase.m_threeDMode = ThreeDMode::Revolve;
  vase.CorrectValues();
  const QImage before = Painted(vase);
  for (const EffectKind kind : {EffectKind::InnerShadow, EffectKind::BevelRelief, EffectKind::BevelRing,
                                EffectKind::BevelSideFaces}) {
    GiveBevel(vase, kind);
    EXPECT_EQ(Painted(vase), before) << static_cast<int>(kind);
  }
}

// Lines that run to and fro, teeth and spikes of small parts.
TEST(SeenByEffects, DistortedPartsFitTogether) {
  CDrawObject snowflake = Shape(ShapeFamily::Stars, kSnowflake);
  snowflake.m_distortionKind = DistortionKind::ZigzagSharp;
  snowflake.m_distortionAmount = 10;
  snowflake.m_distortionAmount2 = 5;
  EXPECT_LT(PathArea(*snowflake.OutlinePath()), 1);
  CDrawObject clock = Shape(ShapeFamily::CommonSymbols, kClock);
  const int dark = DarkPixels(Painted(clock));
  clock.m_distortionKind = DistortionKind::Push;
  clock.m_distortionAmount = 0.6f;
  EXPECT_LT(DarkPixels(Painted(clock)), dark * 3 / 2);
}

TEST(SeenByEffects, ContoursLeaveRoomBetweenThickLines) {
  CDrawObject gift = Shape(ShapeFamily::CommonSymbols, kGift);
  gift.m_outlineWidth = 6;
  gift.m_contourCount = 10;
  gift.m_contourStep = 3;
  EXPECT_LT(DarkPixels(Painted(gift)), 200 * 200 / 2);
}

TEST(SeenByEffects, SolidsStandWhereTheirOutlineIs) {
  for (const ShapeFamily family : {ShapeFamily::Basic, ShapeFamily::Shields, ShapeFamily::CommonSymbols}) {
    for (const ShapeRow& row : ShapeRows(family)) {
      CDrawObject shape = Shape(family, row.subKind);
      const RectF flat = shape.TransformedFrame();
      shape.m_threeDMode = ThreeDMode::Extrusion;
      shape.m_threeDDepth = 15;
      const auto solid = shape.ExtrusionMesh();
      if (!solid || flat.IsEmpty()) continue;
      const RectF bounds = solid->Bounds();
      EXPECT_NEAR(bounds.x, flat.x, 1) << row.name;
      EXPECT_NEAR(bounds.Bottom(), flat.Bottom(), 1) << row.name;
    }
  }
}

// Below them there was a spot, as below a shape.
TEST(SeenByEffects, LettersLieInTheirShadow) {
  constexpr int kStraightDown = 8, kToTheRight = 9;
  int last = 0;
  for (const int direction : {kStraightDown, kToTheRight}) {
    CTextArtObject art;
    art.m_text = "I I I";
    art.m_fillOn = true;
    art.ResizeLetters(60);
    art.MoveBy(100, 50);
    art.m_effectKind = EffectKind::CastShadow;
    art.m_effectVariant = direction;
    art.m_shadowColor = 0;
    const RectF letters = art.OutlinePath()->Bounds().MovedBy(art.Origin().x, art.Origin().y);
    const QImage image = Painted(art);
    const int y = static_cast<int>(letters.Bottom() + letters.height * 0.4f), before = last;
    int count = 0;
    for (int x = 1; x < image.width(); ++x) {
      const bool isShadow = qGray(image.pixel(x, y)) < 250;
      count += isShadow && qGray(image.pixel(x - 1, y)) >= 250;
      if (isShadow) last = x;
    }
    EXPECT_EQ(count, 3) << direction;
    EXPECT_GT(last, before);
  }
}

TEST(SeenByEffects, PulledSolidsReachTheMouse) {
  for (const int kind : {1, 17}) {
    CDrawObject shape = Shape(ShapeFamily::Basic, kind);
    shape.m_threeDMode = ThreeDMode::Extrusion;
    shape.m_threeDDepth = 60;
    shape.m_extrudeAngleX = shape.m_extrudeAngleY = 30;
    const Rect before = shape.GetBoundRect();
    const Rect target{before.left, before.top, before.right + 150, before.bottom + 90};
    shape.MoveResizeTo(target);
    const Rect after = shape.GetBoundRect();
    EXPECT_NEAR(after.right, target.right, 2) << kind;
    EXPECT_NEAR(after.bottom, target.bottom, 2) << kind;
  }
  // A dial stays round: its frame must not grow without end.
  CDrawObject clock = Shape(ShapeFamily::CommonSymbols, kClock);
  clock.m_threeDMode = ThreeDMode::Extrusion;
  const Rect before = clock.GetBoundRect();
  clock.MoveResizeTo({before.left, before.top, before.right + 100, before.bottom + 150});
  EXPECT_LT(clock.m_rect.Height(), 300);
}

// Records lay the mean of the outline's points on the middle of the frame.
TEST(SeenByEffects, SolidsOfOldFilesStayWhereOneSeesThem) {
  CDrawObject shape = Shape(ShapeFamily::Basic, 17);
  shape.m_threeDMode = ThreeDMode::Extrusion;
  shape.m_threeDDepth = 30;
  shape.m_extrudeAngleY = 30;
  const std::unique_ptr<CDiagramObject> stored = AsStored(shape, StoredGroups({}));
  EXPECT_NE(stored->m_rect, shape.m_rect);
  TakeStoredPlace(*stored);
  EXPECT_EQ(stored->m_rect, shape.m_rect);
}
