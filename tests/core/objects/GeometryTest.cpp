#include <gtest/gtest.h>

#include "TestObjects.h"
#include "objects/base/FillHandles.h"
#include "objects/base/WarpHandles.h"

namespace {

constexpr Rect kRect{100, 50, 200, 90};

}  // namespace

TEST(Geometry, BoundsFollowFromFieldsAtOnce) {
  TestStar star(kRect);
  EXPECT_EQ(star.GetBoundRect(), kRect);
  EXPECT_EQ(TestLeaf(kRect).GetBoundRect(), kRect.Inflated(2, 2));

  // A quarter turn exchanges the sides about the centre, also at negative coordinates.
  star.m_rotation = 90;
  EXPECT_EQ(star.GetBoundRect(), (Rect{130, 20, 170, 120}));
  star.MoveBy(-300, -200);
  EXPECT_EQ(star.GetBoundRect(), (Rect{-170, -180, -130, -80}));

  TestStar table(kRect, ObjectKind::Table);
  table.m_rotation = 90;
  EXPECT_EQ(table.GetBoundRect(), kRect);
}

TEST(Geometry, MovingTakesAlongWhatIsKeptInPageUnits) {
  TestStar star(kRect);
  TestLeaf leaf(kRect);
  for (CDiagramObject* object : {static_cast<CDiagramObject*>(&star), static_cast<CDiagramObject*>(&leaf)}) {
    object->m_fillKind = FillKind::LinearGradient;
    InitFillHandles(*object);
    const PointF corner = object->m_cornerHandles[3], side = object->m_envelopePoints[3],
                 gradient = object->m_fillHandleEnd;
    object->MoveBy(7, -3);
    const PointF distance = object->KeepsPoints() ? PointF{} : PointF{7, -3};
    EXPECT_EQ(object->m_rect, kRect.MovedBy(7, -3));
    EXPECT_EQ(object->m_cornerHandles[3], corner + distance);
    EXPECT_EQ(object->m_envelopePoints[3], side + distance);
    EXPECT_EQ(object->m_fillHandleEnd, gradient);
    object->m_fillHandlesFollow = true;
    object->MoveBy(10, 0);
    EXPECT_EQ(object->m_fillHandleEnd, gradient + (PointF{10, 0}));
    EXPECT_EQ(object->m_radialSpotCentre, (PointF{-1, -1}));
  }
}

// Whatever an object looks like, pulling one side of its bounds leaves the other three where they are.
TEST(Geometry, ResizingMovesOnlyThePulledSide) {
  const std::vector<std::pair<const char*, std::function<void(CDiagramObject&)>>> changes{
      {"plain", [](CDiagramObject&) {}},
      {"on its side", [](CDiagramObject& o) { o.m_rotation = 90; }},
      {"upside down", [](CDiagramObject& o) { o.m_rotation = -180; }},
      {"warped",
       [](CDiagramObject& o) {
         o.m_cornerMode = CornerMode::Perspective;
         o.m_cornerHandles[1] += {20, -10};
       }},
      {"in an envelope",
       [](CDiagramObject& o) {
         o.m_envelopeMode = EnvelopeMode::Free;
         o.m_envelopePoints[1].y -= 20;
       }},
      {"repeated", [](CDiagramObject& o) {
         o.m_repeatKind = RepeatKind::HorizontalLine;
         o.m_repeatTiles = 2;
       }}};
  for (const auto& [name, change] : changes) {
    TestStar star(kRect);
    TestLeaf leaf(kRect);
    for (CDiagramObject* object :
         {static_cast<CDiagramObject*>(&star), static_cast<CDiagramObject*>(&leaf)}) {
      SCOPED_TRACE(std::string(name) + (object->KeepsPoints() ? " leaf" : " star"));
      change(*object);
      const auto bounds = [&] {
        return object->m_envelopeMode == EnvelopeMode::Off ? object->GetBoundRect()
                                                           : object->GetEnvelopeBoundRect();
      };
      Rect target = bounds();
      target.left -= target.Width();
      object->MoveResizeTo(target);
      const Rect now = bounds();
      EXPECT_EQ(now.right, target.right);
      EXPECT_NEAR(now.left, target.left, 3);
      EXPECT_NEAR(now.top, target.top, 1);
      EXPECT_NEAR(now.bottom, target.bottom, 1);
    }
  }
}

TEST(Geometry, ResizingIsExactWithoutTransform) {
  TestStar star(kRect);
  star.MoveResizeTo({30, 50, 201, 90});
  EXPECT_EQ(star.m_rect, (Rect{30, 50, 201, 90}));
  EXPECT_EQ(star.m_cornerHandles[0], (PointF{30, 50}));
  star.MoveResizeTo({-33, -90, -20, 7});
  EXPECT_EQ(star.m_rect, (Rect{-33, -90, -20, 7}));

  // A side without length stays as it is.
  TestStar line({10, 10, 60, 10});
  line.MoveResizeTo({10, 10, 110, 10});
  EXPECT_EQ(line.m_rect, (Rect{10, 10, 110, 10}));
}

TEST(Geometry, CornerHandles) {
  for (const bool keepsPoints : {false, true}) {
    TestStar star(kRect, keepsPoints ? ObjectKind::Symbol : ObjectKind::Shape);
    star.m_cornerMode = CornerMode::Perspective;
    EXPECT_EQ(HitTestCornerHandle(star, {200, 50}), 1);
    EXPECT_EQ(HitTestCornerHandle(star, {196, 86}), 3);
    EXPECT_EQ(HitTestCornerHandle(star, {204, 90}), -1);
    star.m_cornerMode = CornerMode::Skew;
    EXPECT_EQ(HitTestCornerHandle(star, {150, 50}), 0);
    const auto before = star.m_cornerHandles;
    MoveCornerHandle(star, 0, {160, 20});
    EXPECT_EQ(star.m_cornerHandles[0], before[0] + (PointF{10, 0}));
    EXPECT_EQ(star.m_cornerHandles[1], before[1] + (PointF{10, 0}));
    EXPECT_EQ(star.m_cornerHandles[2], before[2]);
  }
}

TEST(Geometry, EnvelopeHandlesMoveAsTheirModeAllows) {
  struct Case {
    EnvelopeMode mode;
    int handle;
    std::array<PointF, 8> moved;  // by dragging the handle by (10, -6)
  };
  const std::vector<Case> cases{
      {EnvelopeMode::Arc, 2, {}},
      {EnvelopeMode::Arc, 1, {{{}, {0, -6}}}},
      {EnvelopeMode::Smooth, 3, {{{}, {}, {}, {10, 0}}}},
      {EnvelopeMode::Free, 0, {{{10, -6}}}},
      {EnvelopeMode::Straight, 0, {}},
      {EnvelopeMode::Straight, 2, {{{}, {}, {10, -6}, {10, -6}, {10, -6}}}},
      {EnvelopeMode::Straight, 4, {{{}, {}, {10, -6}, {10, -6}, {10, -6}}}},
  };
  for (const Case& c : cases) {
    TestLeaf leaf(kRect);
    leaf.m_envelopeMode = c.mode;
    const auto before = leaf.m_envelopePoints;
    MoveEnvelopeHandle(leaf, c.handle, before[c.handle] + leaf.Origin() + PointF{10, -6});
    for (int i = 0; i < 8; ++i)
      EXPECT_EQ(leaf.m_envelopePoints[i], before[i] + c.moved[i])
          << static_cast<int>(c.mode) << ' ' << c.handle << ' ' << i;
  }
}

// All that the effects paint lies within the extent, or tiles would miss it.
TEST(Geometry, PaintedExtentHoldsEffects) {
  const EmptyPage page;
  const auto extent = [&](const std::function<void(CDiagramObject&)>& change) {
    TestStar star(kRect);
    star.m_effectOffsetX = 10;
    star.m_effectOffsetY = 20;
    change(star);
    return star.PaintedExtent(page);
  };
  const auto holds = [](const Rect& outer, const Rect& inner) { return outer.United(inner) == outer; };
  EXPECT_TRUE(holds(extent([](CDiagramObject& o) { o.m_outlineWidth = 20; }), kRect.Inflated(50, 50)));
  EXPECT_TRUE(holds(extent([](CDiagramObject& o) { o.m_effectKind = EffectKind::SoftShadow; }),
                    kRect.MovedBy(5, 10).Inflated(40, 40)));
  EXPECT_TRUE(
      holds(extent([](CDiagramObject& o) { o.m_effectKind = EffectKind::Blur; }), kRect.Inflated(20, 20)));
  EXPECT_TRUE(holds(extent([](CDiagramObject& o) { o.m_effectKind = EffectKind::Reflection; }),
                    {100, 50, 200, 90 + 2 + 40}));
  // Laid down to the right, 1.5 heights below the top.
  EXPECT_TRUE(holds(extent([](CDiagramObject& o) {
                      o.m_effectKind = EffectKind::CastShadow;
                      o.m_effectVariant = 6;
                    }),
                    {110, 50, 255, 130}));
  EXPECT_FALSE(holds(extent([](CDiagramObject&) {}), kRect.Inflated(10, 10)));
}
