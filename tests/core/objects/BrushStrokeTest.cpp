/*
 * Checks brush strokes in two ways: as outlines, asked for their bounds, points and contents, and
 * as pictures painted in memory, whose pixels are read back. RoundStroke() gives the bare outline
 * of a curve, LevelStroke() a picture of a straight line, and PaintedBox() measures what a picture
 * shows. The pictures begin transparent, so that whatever isn't clear was painted by the curve;
 * only the conversion to a shape is compared on white.
 */
#include <gtest/gtest.h>

#include "TestObjects.h"
#include "document/PageState.h"
#include "document/editing/CurveEditing.h"
#include "objects/curve/BentOutline.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/curve/StrokeSpine.h"

namespace {

// Only the first spine is used, so this suits curves of a single figure. The result counts from
// the corner of the curve's frame, not from that of the page.
VectorPath RoundStroke(const CCurveObject& curve, float width) {
  const std::vector<Spine> spines = BuildSpines(curve, *curve.OutlinePath(), width);
  return StrokeBody(
      spines.front(), [width](const SpinePoint&) { return width; }, true, true);
}

// The box of what is not transparent.
Rect PaintedBox(const QImage& picture) {
  // Right and bottom lie one beyond the last painted pixel. A faint pixel counts as much as a full
  // one.
  Rect box;
  for (int y = 0; y < picture.height(); ++y)
    for (int x = 0; x < picture.width(); ++x)
      if (qAlpha(picture.pixel(x, y)) > 0) box = box.United({x, y, x + 1, y + 1});
  return box;
}

// 400 pixels long, in the first style.
QImage LevelStroke(CurveKind curve, BrushKind brush, int width) {
  // The picture is 440 by 60, which leaves 20 pixels beyond each end of the line and 30 above and
  // below it for the brush.
  CCurveObject line(curve, {{20, 30}, {420, 30}});
  line.m_brushKind = brush;
  line.m_brushStyle = 1;
  line.m_brushWidth = width;
  QImage picture(440, 60, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  Canvas canvas(painter);
  line.Draw(canvas, PageState());
  return picture;
}

}  // namespace

TEST(BrushStroke, RoundEndsReachHalfTheWidthBeyondTheLine) {
  const CCurveObject line(CurveKind::Polyline, {{20, 30}, {120, 30}});
  const RectF bounds = RoundStroke(line, 20).Bounds();
  // The line runs from 20 to 120 on the page, so from 0 to 100 in its frame. Half of the width of
  // 20 is added at each end, which makes -10 to 110.
  EXPECT_NEAR(bounds.x, -10, 0.02);
  EXPECT_NEAR(bounds.Right(), 110, 0.02);
  EXPECT_NEAR(bounds.y, -10, 0.02);
  EXPECT_NEAR(bounds.Bottom(), 10, 0.02);
}

TEST(BrushStroke, BendsTighterThanTheBrushHaveNoHoles) {
  VectorPath circle;
  // The circle has a radius of 6 about 6, 6 in its own frame, and the brush reaches 10 to either
  // side. So the body must fill everything up to 16 from the centre: 6, 15 is 9 away and inside,
  // 6, 23 is 17 away and outside.
  circle.AddEllipse({100, 100, 12, 12});
  const CCurveObject curve(circle);
  const VectorPath body = RoundStroke(curve, 20);
  for (const PointF at : {PointF{6, 6}, {3, 6}, {6, 9}, {9, 4}, {-3, 6}, {6, 15}})
    EXPECT_TRUE(body.Contains(at)) << at.x;
  EXPECT_FALSE(body.Contains({6, 23}));
}

// Whatever a style paints is painted anew when the curve moves away.
TEST(BrushStroke, EveryStylePaintsWithinItsExtent) {
  const PageState page;
  for (const BrushKind kind :
       {BrushKind::Calligraphy, BrushKind::Artistic, BrushKind::Bristle, BrushKind::Scatter}) {
    const std::span<const BrushStyleRow> styles = BrushStyles(kind);
    EXPECT_GE(styles.size(), 10u);
    for (size_t i = 0; i < styles.size(); ++i) {
      CCurveObject curve(CurveKind::Pencil, {{120, 150}, {160, 110}, {200, 150}, {190, 170}, {250, 160}});
      curve.m_brushKind = kind;
      // Styles count from 1, the rows from 0.
      curve.m_brushStyle = static_cast<int>(i) + 1;
      curve.m_brushWidth = 20;
      QImage picture(400, 300, QImage::Format_ARGB32_Premultiplied);
      picture.fill(Qt::transparent);
      QPainter painter(&picture);
      // Smoothed edges spread into pixels that the extent has to hold as well.
      painter.setRenderHint(QPainter::Antialiasing);
      Canvas canvas(painter);
      curve.Draw(canvas, page);
      const Rect painted = PaintedBox(picture);
      EXPECT_FALSE(painted.IsEmpty()) << styles[i].name;
      // The common part equals the painted box only if the extent holds all of it.
      EXPECT_EQ(curve.PaintedExtent(page).Intersected(painted), painted) << styles[i].name;
    }
  }
}

TEST(BrushStroke, EffectsShowWhatTheBrushPaints) {
  const PageState page;
  const auto paint = [&](const CCurveObject& curve) {
    QImage picture(400, 400, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    Canvas canvas(painter);
    curve.Draw(canvas, page);
    return picture;
  };
  constexpr int kDown = 60, kAlmostClear = 3;
  for (const BrushKind kind : {BrushKind::Calligraphy, BrushKind::Artistic, BrushKind::Bristle,
                               BrushKind::Scatter, BrushKind::Tube}) {
    CCurveObject curve(CurveKind::Bezier, {{100, 150}, {150, 150}, {200, 150}, {250, 150}});
    curve.m_brushKind = kind;
    curve.m_brushStyle = 1;
    curve.m_brushWidth = 20;
    // Painted before any effect is set, as the measure for the flat shadow below.
    const QImage plain = paint(curve);
    curve.m_effectOffsetY = kDown;
    curve.m_shadowDirection = ShadowDirection::BottomRight;
    for (const EffectKind effect : {EffectKind::FlatShadow, EffectKind::SoftShadow, EffectKind::Blur,
                                    EffectKind::CastShadow, EffectKind::Reflection}) {
      curve.m_effectKind = effect;
      const QImage picture = paint(curve);
      const Rect painted = PaintedBox(picture);
      EXPECT_EQ(curve.PaintedExtent(page).Intersected(painted), painted)
          << static_cast<int>(kind) << ' ' << static_cast<int>(effect);
      // The brush is 20 wide, so a box higher than 35 speaks for an effect that paints beyond the
      // stroke.
      EXPECT_GT(painted.Height(), 35) << static_cast<int>(kind) << ' ' << static_cast<int>(effect);
      // The flat shadow alone is compared pixel by pixel, as a copy of the stroke 60 lower. Rows
      // 130 to 169 are looked up at 190 to 229, well below the line at 150.
      if (effect != EffectKind::FlatShadow) continue;
      for (int x = 90; x < 260; ++x)
        for (int y = 130; y < 170; ++y)
          EXPECT_NEAR(qAlpha(picture.pixel(x, y + kDown)), qAlpha(plain.pixel(x, y)), kAlmostClear);
    }
  }
}

// However few points the line has.
TEST(BrushStroke, ScatteredItemsStandEvenlyFromEndToEnd) {
  const QImage picture = LevelStroke(CurveKind::Polyline, BrushKind::Scatter, 16);
  std::vector<int> starts;
  // An item starts where a painted pixel follows a clear one in the row of the line. The items
  // must not touch there, or two would count as one.
  for (int x = 1; x < picture.width(); ++x)
    if (qAlpha(picture.pixel(x, 30)) > 0 && qAlpha(picture.pixel(x - 1, 30)) == 0) starts.push_back(x);
  // The line is 400 long: 20 gaps of 20 pixels, with an item at both ends, make 21.
  ASSERT_EQ(starts.size(), 21u);
  for (size_t i = 1; i < starts.size(); ++i) EXPECT_NEAR(starts[i] - starts[i - 1], 20, 1);
}

// Of a file that was damaged: the line shows without the brush.
TEST(BrushStroke, NoOutlineLiesFarFromItsFrame) {
  VectorPath zigzag;
  for (int i = 0; i < 100; ++i) zigzag.AddLine({0, static_cast<float>(i)}, {100, static_cast<float>(i)});
  EXPECT_FALSE(BrushOutline(zigzag, 100, 100).IsEmpty());
  // The outline is 100 wide, ten million times this frame. The last case keeps the usual frame but
  // adds a single point at 1e20.
  EXPECT_TRUE(BrushOutline(zigzag, 1e-5f, 100).IsEmpty());
  zigzag.AddLine({0, 0}, {1e20f, 0});
  EXPECT_TRUE(BrushOutline(zigzag, 100, 100).IsEmpty());
}

// Nor does one within its frame take all memory.
TEST(BrushStroke, OutlinesThatRunToAndFroBendInFewerPlaces) {
  // The points jump between 0 and 100 while they sink slowly to about 100, which gives 2998 long
  // runs. The bend stretches each to 5000, the whole length of the line.
  std::vector<PointF> points;
  for (int i = 0; i < 2999; ++i) points.push_back({i % 2 == 0 ? 0.f : 100.f, static_cast<float>(i) / 30});
  VectorPath zigzag;
  zigzag.AddLines(points);
  const CCurveObject line(CurveKind::Polyline, {{0, 0}, {5000, 0}});
  const Spine spine = BuildSpines(line, *line.OutlinePath(), 0).front();
  const OutlineBend bend{spine, [](PointF at) { return PointF{at.x * 50, at.y}; }, {50, 1}};
  const VectorPath bent = BendFigure(*zigzag.Figures().begin(), bend);
  // This leaves about 66 points for each run. The width below shows that the runs still reach from
  // end to end.
  EXPECT_LT(bent.PointCount(), 200'000);
  EXPECT_NEAR(bent.Bounds().width, 5000, 1);
}

TEST(BrushStroke, HairsBeginWhereAStraightLineDoes) {
  const QImage picture = LevelStroke(CurveKind::Bezier, BrushKind::Bristle, 20);
  // The line goes from 20 to 420, so the hairs may miss either end by less than 5 pixels.
  EXPECT_LT(PaintedBox(picture).left, 25);
  EXPECT_GT(PaintedBox(picture).right, 415);
}

TEST(BrushStroke, CalligraphyBecomesAShapeThatLooksTheSame) {
  const PageState page;
  const auto paint = [&page](const CCurveObject& curve) {
    QImage picture(300, 200, QImage::Format_ARGB32_Premultiplied);
    picture.fill(Qt::white);
    QPainter painter(&picture);
    painter.setRenderHint(QPainter::Antialiasing);
    Canvas canvas(painter);
    curve.Draw(canvas, page);
    return picture;
  };
  for (const int style : {1, 2, 4, 7, 10}) {
    CCurveObject curve(CurveKind::Pencil, {{40, 150}, {90, 50}, {150, 110}, {120, 140}, {250, 60}});
    curve.m_brushKind = BrushKind::Calligraphy;
    curve.m_brushStyle = style;
    curve.m_brushWidth = 20;
    // Turned, so that a conversion that loses the rotation shows in the second picture.
    curve.m_rotation = 20;
    // With one colour for both, the pictures can't differ merely because the shape shows its fill.
    curve.m_fillColor = curve.m_outlineColor;
    const QImage before = paint(curve);
    // This changes the curve itself, so the picture of the brush has to be painted before.
    ASSERT_TRUE(ConvertBrushToShape(curve));
    EXPECT_EQ(curve.m_brushKind, BrushKind::None);
    EXPECT_LT(curve.PointCount(), 130);
    const QImage after = paint(curve);
    // The brush folds over itself in narrow bends, where smoothed edges look a little heavier.
    int differing = 0;
    for (int y = 0; y < before.height(); ++y)
      for (int x = 0; x < before.width(); ++x)
        differing += std::abs(qRed(before.pixel(x, y)) - qRed(after.pixel(x, y))) > 60;
    // Fewer than 20 of the 60,000 pixels may be off by more than 60 in red.
    EXPECT_LT(differing, 20) << style;
  }
}
