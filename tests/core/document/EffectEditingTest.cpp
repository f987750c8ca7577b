/*
 * Most of these tests edit a small page in memory through the editing functions and check what the
 * objects then hold. A test usually adds shapes in an EditStep, selects them, calls an editing
 * function and reads the result back through Current, Find or State. Selection comes first because
 * the editing functions work on what is selected. Several tests keep a value or a page state from
 * before a call and compare it afterwards, so a change that must leave something alone is checked
 * as strictly as one that must alter it. Others paint to an image or write the document and read
 * it again. Each test builds its own objects, so none depends on another having run.
 */
#include <gtest/gtest.h>

#include "SameDocument.h"
#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/NativeFile.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/ThreeDEditing.h"
#include "document/editing/WarpEditing.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/FillPainter.h"
#include "objects/base/GroupGround.h"
#include "objects/base/SoftShadow.h"
#include "objects/base/WarpHandles.h"

namespace {

// Returns the id and not the object, since tests look the object up again after later edits. The
// new shape isn't selected here, and every shape gets the same frame, so two of them lie exactly
// on top of each other until a test moves one.
ObjectId AddShape(Page& page) {
  EditStep step(page);
  const ObjectId id = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 100, 50})).m_id;
  step.Commit();
  return id;
}

}  // namespace

TEST(EffectEditing, ShadowKeepsSizeAndDirectionApart) {
  struct Case {
    int x, y;
    bool softEdge, allRound;
    EffectKind kind;
    ShadowDirection direction;
  };
  // The sign of each offset picks the direction, while the stored offsets are the bare sizes: 4,
  // -6 gives TopRight with 4 and 6. Zero counts as positive, so 5, 0 falls to the BottomRight and
  // 0, -5 to the TopRight. The last row shows that allRound gives a soft shadow even with softEdge
  // off.
  constexpr Case kCases[] = {
      {4, 6, true, false, EffectKind::SoftShadow, ShadowDirection::BottomRight},
      {-4, -6, false, false, EffectKind::FlatShadow, ShadowDirection::TopLeft},
      {4, -6, false, false, EffectKind::FlatShadow, ShadowDirection::TopRight},
      {-4, 6, true, false, EffectKind::SoftShadow, ShadowDirection::BottomLeft},
      {5, 0, true, false, EffectKind::SoftShadow, ShadowDirection::BottomRight},
      {0, -5, false, false, EffectKind::FlatShadow, ShadowDirection::TopRight},
      {4, 6, false, true, EffectKind::SoftShadow, ShadowDirection::AllRound},
  };
  Page page;
  page.Select(AddShape(page));
  // All rows go to the same shape in turn, so each call must also replace the kind and direction
  // left by the row before.
  for (const Case& row : kCases) {
    ApplyShadowSettings(
        page, {.offsetX = row.x, .offsetY = row.y, .softEdge = row.softEdge, .allRound = row.allRound});
    const EffectStyle& effect = page.Current()->Effect();
    EXPECT_EQ(effect.m_effectKind, row.kind) << row.x << ' ' << row.y;
    EXPECT_EQ(effect.m_shadowDirection, row.direction) << row.x << ' ' << row.y;
    EXPECT_EQ(effect.m_effectOffsetX, std::abs(row.x));
    EXPECT_EQ(effect.m_effectOffsetY, std::abs(row.y));
  }
  RemoveShadow(page);
  EXPECT_EQ(page.Current()->m_effectKind, EffectKind::None);
}

TEST(EffectEditing, AnOlderSoftShadowKeepsItsFormWithAnotherColour) {
  Page page;
  page.Select(AddShape(page));
  ApplyShadowSettings(page, {.offsetX = 9});
  EXPECT_TRUE(FallsToOneSide(*page.Current()));
  {
    // Variant 0 is the older form. It is set directly on the object because ApplyShadowSettings
    // has just given the shape the newer one, which falls to one side.
    EditStep step(page);
    step.Modify(page.Current()->m_id).m_effectVariant = 0;
    step.Commit();
  }
  // With the offset still 9 only the colour differs, so the older form stays. Going to 10 in the
  // next call changes the shadow's geometry, and the newer form takes over.
  ApplyShadowSettings(page, {.color = 0x0000FF, .offsetX = 9});
  EXPECT_FALSE(FallsToOneSide(*page.Current()));
  ApplyShadowSettings(page, {.color = 0x0000FF, .offsetX = 10});
  EXPECT_TRUE(FallsToOneSide(*page.Current()));
}

TEST(EffectEditing, EachBevelStyleBelongsToItsKind) {
  Page page;
  page.Select(AddShape(page));
  // Each pair is a style and the number of the effect kind it must lead to. Styles 8 and 9 share
  // kind 9, so the kind alone can't tell them apart; the style is therefore also expected in
  // m_effectVariant. Only the first pair spells out its type, which the others then take.
  for (const auto& [style, kind] :
       {std::pair{1, 11}, {2, 8}, {3, 12}, {5, 7}, {6, 13}, {7, 14}, {8, 9}, {9, 9}}) {
    ApplyBevelEffect(page, {.style = style});
    EXPECT_EQ(static_cast<int>(page.Current()->m_effectKind), kind) << style;
    EXPECT_EQ(page.Current()->m_effectVariant, style);
  }
}

TEST(EffectEditing, ReachesAllThatIsSelectedInOneStep) {
  struct Case {
    void (*apply)(Page& page);
    bool (*hasIt)(const CDiagramObject& object);
  };
  // Each row pairs an edit with a test for its mark on one object. The lambdas capture nothing, so
  // they convert to plain function pointers and the table can be constexpr.
  constexpr Case kCases[] = {
      {[](Page& page) { ApplyShadowSettings(page, {}); },
       [](const CDiagramObject& object) { return object.m_effectKind == EffectKind::SoftShadow; }},
      {[](Page& page) { ApplyBevelEffect(page, {}); },
       [](const CDiagramObject& object) { return object.m_effectKind == EffectKind::BevelRelief; }},
      {[](Page& page) { Apply3DExtrude(page, {}); },
       [](const CDiagramObject& object) { return object.m_threeDMode == ThreeDMode::Extrusion; }},
      {[](Page& page) { ApplyContour(page, {.m_contourStep = 3, .m_contourCount = 4}); },
       [](const CDiagramObject& object) { return object.m_contourCount == 4; }},
      {[](Page& page) { Apply3DRevolve(page, {}); },
       [](const CDiagramObject& object) { return object.m_threeDMode == ThreeDMode::Revolve; }},
      {[](Page& page) { ApplyTubeStyle(page, {}); },
       [](const CDiagramObject& object) { return object.m_objectKind == ObjectKind::Curve; }},
  };
  Page page;
  const ObjectId first = AddShape(page), second = AddShape(page);
  page.Select(Selection{{first, second}, first});
  // Holding the shared state keeps the old objects alive for the comparisons after each Undo.
  const std::shared_ptr<const PageState> before = page.SharedState();
  for (const Case& row : kCases) {
    row.apply(page);
    // Both objects must still be selected afterwards, also where the edit turns them into another
    // kind of object, as the tube does with curves.
    EXPECT_EQ(page.SelectedObjects().size(), 2u);
    EXPECT_TRUE(std::ranges::all_of(page.State().Objects(),
                                    [&](const ObjectPtr& object) { return row.hasIt(*object); }));
    // A single Undo has to bring back both objects. Had the edit made one step per object, one of
    // them would still carry the change here. It also gives the next row a fresh start.
    page.Undo();
    EXPECT_EQ(page.State().Objects(), before->Objects());
  }
}

// Another form of its sides leaves an envelope where it was pulled to.
TEST(EffectEditing, AnEnvelopeGoesOnInAnotherMode) {
  Page page;
  page.Select(AddShape(page));
  StartEnvelope(page, EnvelopeMode::Free);
  {
    EditStep step(page);
    CDiagramObject& shape = step.Modify(page.Current()->m_id);
    // The three handles are pulled outside the 100 by 50 frame, above, to the right and below, so
    // an envelope that fell back to the frame would be noticed.
    for (const auto& [handle, to] : {std::pair{1, PointF{60, -20}}, {2, {110, 10}}, {5, {50, 70}}})
      MoveEnvelopeHandle(shape, handle, to);
    step.Commit();
  }
  // A copy, because the loop below edits the page and the points must be compared with those from
  // before.
  const auto points = page.Current()->m_envelopePoints;
  using enum EnvelopeMode;
  // Free comes up again after the others, and Arc twice in a row, so both returning to a mode and
  // choosing the current one again must leave the points alone.
  for (const EnvelopeMode mode : {Arc, Smooth, Straight, Free, Arc, Arc}) {
    StartEnvelope(page, mode);
    EXPECT_EQ(page.Current()->m_envelopeMode, mode);
    EXPECT_EQ(page.Current()->m_envelopePoints, points);
    for (const PointF point : points)
      EXPECT_TRUE(page.Current()->OutlinePath()->IsOnLine(point, 1))
          << static_cast<int>(mode) << ": " << point.x << ' ' << point.y;
  }
}

TEST(EffectEditing, ATwirlIsThereAgainWithoutContour) {
  Page page;
  page.Select(AddShape(page));
  ApplyTwisterDistortion(page,
                         {.m_distortionKind = DistortionKind::TwirlClockwise, .m_distortionAmount = 60});
  const VectorPath twirled = *page.Current()->OutlinePath();
  ContourStyle contour{.m_contourStep = 3, .m_contourCount = 4};
  ApplyContour(page, contour);
  EXPECT_FALSE(*page.Current()->OutlinePath() == twirled);
  // The pane leaves their distance.
  contour.m_contourCount = 0;
  // A count of 0 means no contour, even though the step is still 3. The outline must then equal
  // the twirled one exactly, which shows that the contour had only covered the distortion and not
  // erased it.
  ApplyContour(page, contour);
  EXPECT_TRUE(*page.Current()->OutlinePath() == twirled);
  EXPECT_TRUE(CanTwirl(*page.Current()));
}

TEST(EffectEditing, AContourShowsOnWhatIsBlurred) {
  const ShapeIdentity square{};
  CDrawObject shape(square, Rect{50, 50, 250, 250});
  CCurveObject curve(CurveKind::Polyline, {{50, 50}, {250, 50}, {250, 250}, {50, 250}});
  curve.m_closed = true;
  // The list type is written out because the two addresses have different pointer types and no
  // common one would be deduced.
  for (CDiagramObject* object : std::initializer_list<CDiagramObject*>{&shape, &curve}) {
    // Sets the contour on the object itself but paints a clone, so the page state has an object of
    // its own while the original stays on the stack for the next call.
    const auto paint = [&](int contours, int fill) {
      object->m_contourCount = contours;
      object->m_contourStep = 2;
      object->m_contourFill = fill;
      return PaintedPage(PageState({}, {object->CloneAsNew()}), {300, 300});
    };
    object->m_fillOn = true;
    object->m_fillColor = MakeColorRef(250, 210, 0);
    object->m_secondColor = MakeColorRef(180, 0, 90);
    object->m_effectKind = EffectKind::Blur;
    object->m_effectOffsetX = object->m_effectOffsetY = 5;
    for (const int variant : {1, 2}) {
      object->m_effectVariant = variant;
      // The same blurred object without contours is the reference; both contour fills must look
      // different from it, in either blur variant.
      const QImage plain = paint(0, 0);
      for (const int fill : {0, 1}) EXPECT_FALSE(paint(4, fill) == plain) << variant << ' ' << fill;
    }
  }
}

TEST(EffectEditing, AWholePushIsNone) {
  Page page;
  EditStep step(page);
  constexpr int kEllipse = 4;
  step.Add(std::make_unique<CDrawObject>(ShapeIdentity{.subKind = kEllipse}, Rect{0, 0, 100, 50}));
  step.Add(std::make_unique<CCurveObject>(CurveKind::Pencil, std::vector<PointF>{{0, 0}, {50, 0}, {50, 90}}));
  step.Commit();
  for (const ObjectPtr& object : page.State().Objects()) {
    // Copied before any distortion, as both checks below compare with the untouched outline.
    const VectorPath outline = *object->OutlinePath();
    page.Select(object->m_id);
    // The amount of 0.6 proves that a push does alter this object; without it the next check would
    // also pass if pushing did nothing at all.
    ApplyPushPullDistortion(page, {.m_distortionKind = DistortionKind::Push, .m_distortionAmount = 0.6f});
    EXPECT_FALSE(*page.Current()->OutlinePath() == outline);
    // Applied over the earlier push, so the full amount must replace 0.6 and not add to it for the
    // outline to come back.
    ApplyPushPullDistortion(page, {.m_distortionKind = DistortionKind::Push, .m_distortionAmount = 1});
    EXPECT_TRUE(*page.Current()->OutlinePath() == outline);
  }
}

TEST(EffectEditing, SolidsThrowNoShadow) {
  // The unary plus turns each lambda into a function pointer, giving both the one type that the
  // list needs.
  for (const auto makeSolid : {+[](Page& page) { Apply3DExtrude(page, {}); },
                               +[](Page& page) { ApplyFancy3D(page, {}); }}) {
    Page page;
    page.Select(AddShape(page));
    makeSolid(page);
    const std::shared_ptr<const PageState> before = page.SharedState();
    ApplyShadowSettings(page, {});
    // Compares the pointers and not the contents: the refused shadow must not even leave a new
    // page state behind.
    EXPECT_EQ(page.SharedState(), before);
  }
}

// Also where its turn is no longer the last thing that is done to it.
TEST(EffectEditing, ASteppedBlendRisesAsItsObjectStands) {
  Page page;
  page.Select(AddShape(page));
  {
    EditStep step(page);
    CDiagramObject& shape = step.Modify(page.Current()->m_id);
    shape.m_rotation = 30;
    shape.m_flipHorizontal = true;
    step.Commit();
  }
  ApplyFancy3D(page, {});
  // For a distance of 10 the sideways part is 5, which is 10 times the sine of the 30 degrees
  // turned above.
  const PointF way = StepOfBlend(*page.Current(), 10);
  EXPECT_NEAR(way.x, 5, 0.01);
  SetCircularPatternEffect(page, {.m_repeatSweep = 90});
  // The pattern leaves m_rotation at 0, so the direction can no longer be read from that field,
  // yet the blend must step the same way as before.
  EXPECT_EQ(page.Current()->m_rotation, 0);
  EXPECT_EQ(StepOfBlend(*page.Current(), 10), way);
  ApplyShadowSettings(page, {.offsetY = 12});
  RemoveShadow(page);
  EXPECT_EQ(StepOfBlend(*page.Current(), 10), way);
}

TEST(EffectEditing, BevelsAndInnerShadowsNeedAnInside) {
  constexpr int kRayFan = 21, kSnowflake = 25, kTube = 168, kTelevision = 178;
  Page page;
  EditStep step(page);
  const auto add = [&](ShapeFamily family, int kind) {
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::Shapes, family, kind},
                                           Rect{0, 0, 100, 100}));
  };
  for (const int kind : {kRayFan, kSnowflake}) add(ShapeFamily::Stars, kind);
  for (const int kind : {kTube, kTelevision}) add(ShapeFamily::Electrical, kind);
  // Three points and never closed, so this curve has no inside either.
  step.Add(
      std::make_unique<CCurveObject>(CurveKind::Polyline, std::vector<PointF>{{0, 0}, {50, 0}, {50, 90}}));
  step.Commit();
  for (const ObjectPtr& object : page.State().Objects()) {
    EXPECT_FALSE(HasInside(*object)) << object->m_name.toStdString();
    page.Select(object->m_id);
    // The one check after both calls covers both: whichever effect took hold would show as a kind
    // other than None.
    ApplyInnerShadow(page, {});
    ApplyBevelEffect(page, {});
    EXPECT_EQ(page.Current()->m_effectKind, EffectKind::None);
  }
  // The counterpart: an ordinary shape has an inside, so HasInside can't pass above by refusing
  // everything.
  page.Select(AddShape(page));
  EXPECT_TRUE(HasInside(*page.Current()));
}

TEST(FillEditing, EveryKindOfFillFadesButNoStoredOneByItself) {
  // Draws on a transparent image, so the alpha read back is that of the fill alone. The pixel at
  // 40, 45 lies about 11 from the centre of the radial spot, well within its radius of 30.
  const auto centre = [](const CDrawObject& shape) {
    QImage image(100, 100, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::transparent);
    QPainter painter(&image);
    Canvas canvas(painter);
    shape.Draw(canvas, PageState());
    return qAlpha(image.pixel(40, 45));
  };
  for (const FillKind kind : {FillKind::Solid, FillKind::LinearGradient, FillKind::PathGradient,
                              FillKind::RadialSpot, FillKind::StepGradient}) {
    CDrawObject shape({}, {0, 0, 100, 100});
    shape.m_fillOn = true;
    shape.m_fillKind = kind;
    // The gradient and spot fields are set for every kind, so that one setup serves the whole
    // loop.
    shape.m_gradientStyle = GradientStyle::kMultiStop;
    shape.m_gradientStops.count = 2;
    shape.m_gradientStops.positions[1] = 1;
    shape.m_radialSpotCentre = {50, 50};
    shape.m_radialSpotRadius = 30;
    // Of a solid fill that it had before.
    if (kind != FillKind::Solid) shape.m_fillAlpha = 50;
    // A stored alpha of 50 must not show on the other kinds of fill, which still paint fully
    // opaque. Only SetFillAlpha below makes them fade, and the tolerance of 2 allows for rounding.
    EXPECT_EQ(centre(shape), 255) << static_cast<int>(kind);
    SetFillAlpha(shape, 100);
    EXPECT_EQ(FillAlphaOf(shape), 100);
    EXPECT_NEAR(centre(shape), 100, 2) << static_cast<int>(kind);
  }
}

TEST(StyleEditing, ChangesOnlyWhatIsGivenAndNothingLocked) {
  Page page;
  const ObjectId first = AddShape(page), second = AddShape(page);
  {
    EditStep step(page);
    step.Modify(first).m_outlineColor = 0x123456;
    step.Modify(second).m_locked = true;
    step.Commit();
  }
  page.Select(Selection{{first, second}, first});
  // Only the width is given, so the first shape must keep its colour 0x123456, and the locked
  // second one its width of 1.
  ApplyStrokeSettings(page, {.width = 5.f});
  EXPECT_EQ(page.Find(first)->m_outlineWidth, 5);
  EXPECT_EQ(page.Find(first)->m_outlineColor, 0x123456u);
  EXPECT_EQ(page.Find(second)->m_outlineWidth, 1);

  // Giving a colour also switches the fill on and makes it solid; the locked shape stays unfilled.
  ApplyFillColorToSelection(page, 0xFF);
  EXPECT_TRUE(page.Find(first)->m_fillOn);
  EXPECT_EQ(page.Find(first)->m_fillKind, FillKind::Solid);
  EXPECT_FALSE(page.Find(second)->m_fillOn);
  page.Undo();
  EXPECT_FALSE(page.Find(first)->m_fillOn);
}

namespace {

// Where the ground of each part lies on the page; none for those that stand for themselves.
std::vector<std::optional<Rect>> Grounds(const PageState& page) {
  std::vector<std::optional<Rect>> grounds;
  for (const ObjectPtr& object : page.Objects()) {
    const std::optional<RectF> box = GroupBox(*object);
    // The box is relative to the object's origin, so it is moved onto the page and cut to whole
    // units for exact comparison. Objects without one still add an empty entry, which keeps the
    // indices in line with Objects().
    grounds.push_back(box ? std::optional(Truncate(box->MovedBy(object->Origin().x, object->Origin().y)))
                          : std::nullopt);
  }
  return grounds;
}

}  // namespace

TEST(EffectEditing, PartsOfAGroupAreReflectedFromItsLowestEdge) {
  Page page;
  const ObjectId roof = AddShape(page), wall = AddShape(page);
  page.Select(Selection{{roof, wall}, wall});
  {
    EditStep step(page);
    // Puts the wall directly below the roof, so the lowest edge of the group isn't that of the
    // roof.
    step.Modify(wall).MoveBy(0, 50);
    step.Commit();
  }
  GroupSelection(page);
  const auto expectGround = [&](const char* when) {
    Rect all;
    // The expected ground is the union of what is seen of all parts, and every part must carry
    // this same rectangle.
    for (const ObjectPtr& object : page.State().Objects()) all = all.United(object->SeenFrame());
    EXPECT_EQ(Grounds(page.State()), std::vector(page.State().Objects().size(), std::optional(all))) << when;
  };
  ApplyReflection(page, {});
  expectGround("reflected");
  ApplyCastShadow(page, {});
  expectGround("with a cast shadow");

  // The edits build on each other, each in a step of its own. The last one moves the wall alone,
  // yet the roof's ground has to follow too.
  const std::pair<const char*, std::function<void(EditStep&)>> kEdits[] = {
      {"moved", [&](EditStep& step) { MoveObjects(step, page.SelectedObjects(), 30, -7); }},
      {"stretched",
       [&](EditStep& step) {
         ResizeObjects(step, page.SelectedObjects(), {10, 10, 90, 210});
       }},
      {"turned", [&](EditStep& step) { TurnObjects(step, page.SelectedObjects(), 35); }},
      {"one part moved", [&](EditStep& step) { step.Modify(wall).MoveBy(0, 40); }},
  };
  for (const auto& [when, edit] : kEdits) {
    EditStep step(page);
    edit(step);
    step.Commit();
    expectGround(when);
  }

  // The grounds must survive being written and read. The page count is asserted because the next
  // line reads the first page.
  const ReadResult read = ReadDocument(WriteDocument({{}, {{page.SharedState(), {}}}}));
  ASSERT_EQ(read.contents.pages.size(), 1u);
  EXPECT_EQ(Grounds(*read.contents.pages[0].state), Grounds(page.State()));
  UngroupSelection(page);
  // Two empty entries: once ungrouped, neither part keeps a ground.
  EXPECT_EQ(Grounds(page.State()), std::vector<std::optional<Rect>>(2));
}

TEST(EffectEditing, GroupingLeavesReflectionsWhereTheyFell) {
  Page page;
  std::vector<ObjectId> shapes;
  for (int i = 0; i < 5; ++i) shapes.push_back(AddShape(page));
  const ObjectId words = shapes[4];
  {
    EditStep step(page);
    // Shapes 50 high are set 150 apart, so none touch and each pair gets a ground of its own.
    for (int i = 0; i < 5; ++i) step.Modify(shapes[static_cast<size_t>(i)]).MoveBy(10 * i, 150 * i);
    step.Commit();
  }
  // Groups and reflects shapes 0 and 1, then 2 and 3. The fifth stays without a reflection.
  for (const size_t logo : {0, 2}) {
    page.Select(Selection{{shapes[logo], shapes[logo + 1]}, shapes[logo]});
    GroupSelection(page);
    ApplyReflection(page, {});
  }
  const std::vector<std::optional<Rect>> fell = Grounds(page.State());
  EXPECT_EQ(fell[0], fell[1]);
  EXPECT_EQ(fell[2], fell[3]);
  EXPECT_NE(fell[0], fell[2]);
  EXPECT_EQ(fell[4], std::nullopt);

  page.Select(Selection{{shapes.begin(), shapes.end()}, words});
  GroupSelection(page);
  // The outer group takes in all five, but each inner pair keeps its own ground and the fifth
  // still has none.
  EXPECT_EQ(Grounds(page.State()), fell);
  // Each change is committed as one step, which lets the Undo further down take back exactly the
  // last one.
  const auto edit = [&](auto change) {
    EditStep step(page);
    change(step);
    step.Commit();
  };
  edit([&](EditStep& step) { step.Modify(words).MoveBy(0, 90); });
  EXPECT_EQ(Grounds(page.State()), fell);
  // As one moves it to and fro.
  edit([&](EditStep& step) {
    for (const int way : {70, 40}) {
      // Drops the move by 70 before the one by 40 is made, so the ground's bottom ends 40 lower
      // and not 110. Only the pair with the moved shape may change.
      step.StartOver();
      step.Modify(shapes[1]).MoveBy(0, way);
      step.Show();
    }
  });
  EXPECT_EQ(Grounds(page.State())[0], Grounds(page.State())[1]);
  EXPECT_EQ(Grounds(page.State())[0]->bottom, fell[0]->bottom + 40);
  EXPECT_EQ(Grounds(page.State())[2], fell[2]);
  // Takes back the move of the lower shape, so the grounds can be compared with those in fell
  // again.
  page.Undo();
  edit([&](EditStep& step) { step.Remove({words}); });
  // The removed shape was the last in order, so the others keep their places and only the final
  // entry goes.
  EXPECT_EQ(Grounds(page.State()), std::vector(fell.begin(), fell.end() - 1));
  ConvertToCurve(page);
  const std::vector<std::optional<Rect>> curves = Grounds(page.State());
  EXPECT_EQ(curves[0], curves[1]);
  EXPECT_EQ(curves[2], curves[3]);
  // Both grounds must exist, since the equalities above would also hold between two empty entries.
  EXPECT_TRUE(curves[0] && curves[2] && curves[0] != curves[2]);
}

TEST(EffectEditing, ReflectionsFadeWithTheirShapeButInOlderDocuments) {
  Page page;
  const ObjectId shape = AddShape(page), older = AddShape(page);
  page.Select(Selection{{shape}, shape});
  ApplyReflection(page, {});
  {
    EditStep step(page);
    // Sets the kind alone, without ApplyReflection, so the object lacks whatever else that call
    // stores. After writing and reading, this difference must still decide which reflection fades.
    step.Modify(older).m_effectKind = EffectKind::Reflection;
    step.Commit();
  }
  const ReadResult read = ReadDocument(WriteDocument({{}, {{page.SharedState(), {}}}}));
  ASSERT_EQ(read.contents.pages.size(), 1u);
  const std::vector<ObjectPtr>& objects = read.contents.pages[0].state->Objects();
  EXPECT_TRUE(FadesReflection(*objects[0]));
  EXPECT_FALSE(FadesReflection(*objects[1]));
}
