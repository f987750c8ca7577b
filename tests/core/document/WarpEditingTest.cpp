#include <gtest/gtest.h>

#include "TimeGrowth.h"
#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/LinkEditing.h"
#include "document/editing/RichFillEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/ThreeDEditing.h"
#include "document/editing/WarpEditing.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/DrawObject.h"

namespace {

class ObjectEditing : public testing::Test {
protected:
  ObjectId AddShape(const Rect& rect) {
    EditStep step(page);
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, rect);
    shape->m_fillOn = true;
    const ObjectId id = step.Add(std::move(shape)).m_id;
    step.Commit();
    page.Select(id);
    return id;
  }
  void TakeFill() {
    EditStep step(page);
    step.Modify(Current().m_id).Fill() = {};
    step.Commit();
  }
  const CDiagramObject& Current() { return *page.Current(); }

  Page page;
};

}  // namespace

TEST_F(ObjectEditing, DistortionsKeepWhatIsNotTheirs) {
  AddShape({0, 0, 100, 50});
  ApplyTwisterDistortion(page, {.m_distortionKind = DistortionKind::TwirlClockwise,
                                .m_distortionCentre = 5,
                                .m_distortionAmount = 90.7f,
                                .m_distortionAmount2 = 3});
  EXPECT_EQ(Current().m_distortionAmount, 90);
  EXPECT_EQ(Current().m_distortionAmount2, 0);
  ApplyPushPullDistortion(page, {.m_distortionKind = DistortionKind::Pull, .m_distortionAmount = 0.37f});
  EXPECT_EQ(Current().m_distortionCentre, 5);
  EXPECT_EQ(Current().m_distortionAmount, 0.37f);
  page.Undo();
  EXPECT_EQ(Current().m_distortionKind, DistortionKind::TwirlClockwise);
}

TEST_F(ObjectEditing, EnvelopeStartsAsTheFrame) {
  AddShape({10, 20, 110, 70});
  const VectorPath before = *Current().OutlinePath();
  ASSERT_TRUE(StartEnvelope(page, EnvelopeMode::Straight));
  EXPECT_EQ(Current().m_envelopePoints[3], (PointF{110, 45}));
  EXPECT_EQ(Current().GetEnvelopeBoundRect(), (Rect{10, 20, 110, 70}));
  EXPECT_EQ(Current().OutlinePath()->Bounds(), before.Bounds());
}

TEST_F(ObjectEditing, SolidsOfRevolutionAndPipesMakeShapesCurvesInOneStep) {
  const ObjectId id = AddShape({0, 0, 100, 50});
  ApplyFillColorToSelection(page, 0x0000FF);
  Apply3DRevolve(page, {.m_revolveFillMode = 2});
  EXPECT_EQ(Current().m_objectKind, ObjectKind::Curve);
  EXPECT_EQ(Current().m_threeDMode, ThreeDMode::Revolve);
  EXPECT_FALSE(Current().m_fillOn);
  // The choice works both ways, and a colour that is given later stays.
  Apply3DRevolve(page, {.m_revolveFillMode = 1});
  EXPECT_TRUE(Current().m_fillOn);
  Apply3DRevolve(page, {.m_revolveFillMode = 2});
  {
    EditStep step(page);
    step.Modify(Current().m_id).m_fillOn = true;
    step.Commit();
  }
  Apply3DRevolve(page, {.m_revolveEndAngle = 90, .m_revolveFillMode = 2});
  EXPECT_TRUE(Current().m_fillOn);
  for (int i = 0; i < 5; ++i) page.Undo();
  EXPECT_EQ(Current().m_id, id);
  ApplyTubeStyle(page, {.diameter = 20});
  EXPECT_EQ(static_cast<const CCurveObject&>(Current()).m_brushKind, BrushKind::Tube);
  page.Undo();
  EXPECT_EQ(Current().m_id, id);
}

TEST_F(ObjectEditing, ASolidOfLinesStaysOneInEveryFillMode) {
  AddShape({0, 0, 100, 50});
  TakeFill();
  for (const int mode : {1, 0, 1, 2, 0}) {
    Apply3DRevolve(page, {.m_revolveFillMode = mode});
    EXPECT_FALSE(Current().m_fillOn) << mode;
  }
}

TEST_F(ObjectEditing, ColouringASolidDoesNotMeasureItsFacets) {
  constexpr int kWidestStep = 16;
  const double growth = TimeGrowth(1, [&](int fineness) {
    AddShape({0, 0, 100, 50});
    Apply3DRevolve(page, {.m_revolveAngleStep = kWidestStep / fineness});
    EditStep step(page);
    step.Modify<CCurveObject>(Current().m_id).m_closed = false;
    step.Commit();
    ApplyFillColorToSelection(page, 0x0000FF);
  });
  EXPECT_LT(growth, kGrowsWithAmount);
}

TEST_F(ObjectEditing, TheLowestClipsTheOthersUntilTheyAreReleased) {
  const ObjectId below = AddShape({0, 0, 100, 100}), above = AddShape({50, 50, 200, 150});
  const ObjectId other = AddShape({0, 0, 10, 10});
  page.Select(Selection{{below, above}, above});
  ClipSelection(page);
  EXPECT_EQ(page.Find(below)->m_linkRole, 1);
  EXPECT_EQ(page.Find(above)->m_linkRole, 0);
  EXPECT_EQ(page.Find(above)->m_linkName, page.Find(below)->m_linkName);
  EXPECT_TRUE(AreInOneGroup(*page.Find(above), *page.Find(below)));
  EXPECT_FALSE(page.Find(other)->m_linked);
  ReleaseClip(page);
  EXPECT_FALSE(page.Find(below)->m_linked);
  EXPECT_FALSE(page.Find(above)->IsGrouped());
  page.Undo();
  EXPECT_TRUE(page.Find(below)->m_linked);
}

TEST_F(ObjectEditing, ABlendNeedsTwoObjects) {
  const ObjectId first = AddShape({0, 0, 50, 50}), second = AddShape({200, 0, 250, 50});
  LinkBlendObjects(page, {10, 10}, {20, 20});
  EXPECT_FALSE(page.Find(first)->m_blendStart);
  LinkBlendObjects(page, {210, 10}, {10, 10});
  EXPECT_TRUE(page.Find(first)->m_blendStart);
  EXPECT_TRUE(page.Find(second)->m_blendEnd);
  EXPECT_EQ(page.Find(first)->m_blendName, page.Find(second)->m_blendName);

  const ObjectId ground = AddShape({-50, -50, 400, 200});
  {
    EditStep step(page);
    std::vector<ObjectPtr> order = step.Objects();
    std::rotate(order.begin(), order.end() - 1, order.end());
    step.Reorder(order);
    step.Commit();
  }
  EXPECT_TRUE(LinkBlendObjects(page, {10, 10}, {210, 10}).isEmpty());
  EXPECT_FALSE(page.Find(ground)->m_blendStart);

  {
    EditStep step(page);
    step.Add(std::make_unique<CCurveObject>(CurveKind::Polyline, std::vector<PointF>{{300, 0}, {390, 90}}));
    step.Commit();
  }
  const auto before = page.SharedState();
  EXPECT_FALSE(LinkBlendObjects(page, {10, 10}, {345, 45}).isEmpty()) << "a shape and a curve";
  EXPECT_EQ(page.SharedState(), before);
}

TEST_F(ObjectEditing, ABlendIsClickedBetweenItsEnds) {
  const ObjectId card = AddShape({-50, -50, 400, 200});
  const ObjectId first = AddShape({0, 0, 50, 50}), second = AddShape({200, 0, 250, 50});
  for (const bool isFilled : {false, true}) {
    EditStep step(page);
    for (const ObjectId& id : {card, first, second}) step.Modify(id).m_fillOn = isFilled || id == card;
    step.Commit();
    LinkBlendObjects(page, {10, 10}, {210, 10});
    EXPECT_EQ(FindObjectAt(page.State(), {80, 1}, 2)->m_id, first);
    EXPECT_EQ(FindObjectAt(page.State(), {170, 1}, 2)->m_id, second);
    EXPECT_EQ(FindObjectAt(page.State(), {125, 60}, 2)->m_id, card);
    page.Undo();
  }
  // Not an area above that only begins beside the place.
  LinkBlendObjects(page, {10, 10}, {210, 10});
  AddShape({82, -10, 120, 60});
  EXPECT_EQ(FindObjectAt(page.State(), {80, 20}, 3)->m_id, first);
}

TEST_F(ObjectEditing, ABallIsClickedAlsoRightBesideItsHighlight) {
  for (const bool isFromHighlight : {false, true}) {
    const ObjectId ball = AddShape({0, 0, 200, 200}), highlight = AddShape({50, 50, 60, 60});
    const PointF edge{190, 190}, light{55, 55};
    LinkBlendObjects(page, isFromHighlight ? light : edge, isFromHighlight ? edge : light);
    EXPECT_EQ(FindObjectAt(page.State(), {65, 65}, 2)->m_id, ball);
    EXPECT_EQ(FindObjectAt(page.State(), light, 2)->m_id, highlight);
  }
}

TEST_F(ObjectEditing, ABlendOfNarrowFillsIsClickedAnywhereBetweenItsEnds) {
  const ObjectId first = AddShape({0, 0, 3, 50}), second = AddShape({200, 20, 203, 70});
  EditStep step(page);
  for (const ObjectId& id : {first, second}) step.Modify(id).m_fillOn = true;
  step.Commit();
  LinkBlendObjects(page, {1, 10}, {201, 30});
  for (int x = 10; x < 190; ++x) EXPECT_TRUE(FindObjectAt(page.State(), {x + 0.5f, 35}, 0)) << x;
  EXPECT_FALSE(FindObjectAt(page.State(), {100, 5}, 0));
}

TEST_F(ObjectEditing, ABlendTakesWhatOnePointsAt) {
  const auto addCurve = [&](CurveKind kind, std::vector<PointF> points) {
    EditStep step(page);
    const ObjectId id = step.Add(std::make_unique<CCurveObject>(kind, std::move(points))).m_id;
    step.Commit();
    return id;
  };
  const auto isBlended = [&](const ObjectId& id) { return !page.Find(id)->m_blendName.isEmpty(); };
  const std::vector<PointF> star{{200, 200}, {250, 200}, {225, 250}, {200, 200}};
  const ObjectId level = addCurve(CurveKind::Polyline, {{10, 20}, {110, 20}});
  const ObjectId unfilled = addCurve(CurveKind::Polyline, star);
  const ObjectId border = addCurve(CurveKind::Polyline, {{0, 0}, {400, 0}, {400, 400}, {0, 400}, {0, 0}});
  EXPECT_EQ(LinkBlendObjects(page, {50, 20}, {225, 215}), QString());
  EXPECT_TRUE(isBlended(level) && isBlended(unfilled));
  EXPECT_FALSE(isBlended(border));

  const ObjectId straight = addCurve(CurveKind::StraightLine, {{10, 300}, {110, 320}});
  const auto before = page.SharedState();
  EXPECT_FALSE(LinkBlendObjects(page, {60, 310}, {225, 215}).isEmpty());
  EXPECT_FALSE(isBlended(straight));
  EXPECT_EQ(page.SharedState(), before);
}

TEST_F(ObjectEditing, RichFillEditingLeaveOutWhatIsLocked) {
  const ObjectId free = AddShape({10, 20, 210, 120}), locked = AddShape({0, 0, 10, 10});
  {
    EditStep step(page);
    step.Modify(locked).m_locked = true;
    step.Commit();
  }
  page.Select(Selection{{free, locked}, free});
  FillStyle fill;
  fill.m_fillKind = FillKind::RadialSpot;
  ApplyCustomFillToSelection(page, fill);
  EXPECT_EQ(page.Find(free)->m_radialSpotCentre, (PointF{110, 70}));
  EXPECT_NEAR(page.Find(free)->m_radialSpotRadius, 111.8, 0.01);
  EXPECT_EQ(page.Find(locked)->m_fillKind, FillKind::None);
  EXPECT_TRUE(TakesActiveFill(*page.Find(free)));
}
