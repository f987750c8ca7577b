/*
 * Checks edits that turn shapes, text and strokes into curves, cut or erase them, or combine their
 * outlines. A test usually puts objects on a Page through Add, selects some, runs an edit and
 * compares areas, object counts, shared state or painted pictures with what was there before. The
 * edits work on the page's selection, so Select or SelectTwo has to come first. Undo serves both
 * to show that an edit was one step and to get back to the start for the next edit.
 */
#include <gtest/gtest.h>
#include <random>

#include "SameDocument.h"
#include "document/PagePainter.h"
#include "document/Selecting.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/LinkEditing.h"
#include "document/editing/MeshEditing.h"
#include "document/editing/PathEditing.h"
#include "document/editing/ShapingEditing.h"
#include "document/editing/ThreeDEditing.h"
#include "objects/base/FillHandles.h"
#include "objects/connector/Connector.h"
#include "objects/shape/ShapeTable.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"
#include "platform/PathBooleans.h"

namespace {

// Commits a step of its own for each object, so that one Undo after a test's edit takes back that
// edit and leaves the objects on the page. The page takes ownership; tests go on with the id.
ObjectId Add(Page& page, std::unique_ptr<CDiagramObject> object) {
  EditStep step(page);
  const ObjectId id = step.Add(std::move(object)).m_id;
  step.Commit();
  return id;
}

// The rect is given as left, top, right, bottom, so {10, 10, 110, 60} is 100 wide and 50 high.
// Category and family are fixed, which leaves the sub-kind to tell the shapes apart.
std::unique_ptr<CDrawObject> Shape(int subKind, const Rect& rect) {
  auto shape =
      std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Basic, subKind}, rect);
  shape->m_fillOn = true;
  return shape;
}

// The path is dereferenced unchecked, so the object must be of a kind that has an outline.
double AreaOf(const CDiagramObject& object) { return PathArea(*object.OutlinePath()); }

// Needs a current object. The cast is to a reference, so an object that isn't a curve throws
// std::bad_cast and fails the test instead of giving a null pointer.
const CCurveObject& CurveOf(const Page& page) { return dynamic_cast<const CCurveObject&>(*page.Current()); }

// The second object becomes the current one. Which of the two is left after a subtraction doesn't
// follow from that: here as elsewhere in these tests the object added first is what remains.
void SelectTwo(Page& page, const ObjectId& a, const ObjectId& b) { page.Select(Selection{{a, b}, b}); }

}  // namespace

TEST(CurveEditing, ConvertsShapesInPlace) {
  Page page;
  const ObjectId shape = Add(page, Shape(1, {10, 10, 110, 60}));
  // A second object above the first gives the position check a meaning: a curve that was merely
  // appended would end up at 1 instead of 0.
  Add(page, Shape(1, {200, 10, 210, 60}));
  page.Select(shape);
  const double area = AreaOf(*page.Current());
  ConvertToCurve(page);
  // The reference leads into the page's present state, so it is read only before the Undo below.
  const CCurveObject& curve = CurveOf(page);
  EXPECT_EQ(page.State().PositionOf(curve.m_id), 0);
  EXPECT_EQ(curve.m_curveKind, CurveKind::Bezier);
  EXPECT_TRUE(curve.m_closed && curve.m_fillOn);
  // The box is 100 by 50, so both areas are about 5000 and may differ by half a unit.
  EXPECT_NEAR(AreaOf(curve), area, 0.5);
  page.Undo();
  EXPECT_NE(page.Find(shape), nullptr);
  EXPECT_EQ(page.State().Objects().size(), 2u);
}

// The frame of a turned shape's curve is another one.
TEST(CurveEditing, ConvertedShapesKeepTheirFill) {
  constexpr int kTriangle = 8;
  struct Fill {
    FillKind kind;
    int style;
  };
  using enum FillKind;
  // The step gradient comes in three styles, so that a conversion that is right for one of them
  // alone doesn't pass.
  constexpr Fill kFills[] = {{LinearGradient, 1},
                             {PathGradient, GradientStyle::kTwoColours},
                             {StepGradient, 1},
                             {StepGradient, 19},
                             {StepGradient, 21}};
  for (const Fill& fill : kFills)
    for (const int degrees : {0, 75}) {
      Page page;
      auto shape = Shape(kTriangle, {100, 100, 300, 260});
      shape->m_fillKind = fill.kind;
      shape->m_gradientStyle = fill.style;
      // The two colours lie at 0 and 160 in blue, which is the channel compared below, so a
      // shifted gradient shows up there.
      shape->m_fillColor = MakeColorRef(250, 220, 0);
      shape->m_secondColor = MakeColorRef(0, 40, 160);
      shape->m_rotation = degrees;
      shape->m_flipHorizontal = degrees != 0;
      page.Select(Add(page, std::move(shape)));
      const QImage before = PaintedPage(page.State(), {400, 400});
      ConvertToCurve(page);
      const QImage after = PaintedPage(page.State(), {400, 400});
      int changed = 0;
      // A pixel counts when its blue differs by more than 24, about a seventh of the way from one
      // fill colour to the other. Fewer than 100 of the 160000 pixels may do so, which leaves room
      // for softened edges.
      for (int y = 0; y < 400; ++y)
        for (int x = 0; x < 400; ++x)
          changed += std::abs(qBlue(before.pixel(x, y)) - qBlue(after.pixel(x, y))) > 24;
      EXPECT_LT(changed, 100) << static_cast<int>(fill.kind) << " " << fill.style << " at " << degrees;
    }
}

// If the overlap of two leaves were read as a hole, the page would show through. The fill has 40
// in green and the white page 255, a difference of 215, well over the limit of 100 used below.
TEST(CurveEditing, LeavesThatOverlapStayFilled) {
  for (int rosette = 1; rosette <= 6; ++rosette) {
    Page page;
    auto flower = std::make_unique<CDrawObject>(
        ShapeIdentity{ShapeCategory::Nature, ShapeFamily::Plants, rosette}, Rect{50, 50, 350, 350});
    flower->m_fillOn = true;
    flower->m_fillColor = MakeColorRef(160, 40, 60);
    page.Select(Add(page, std::move(flower)));
    const QImage before = PaintedPage(page.State(), {400, 400});
    ConvertToCurve(page);
    // Stops here if nothing was converted, since two pictures of the same untouched shape would
    // match and prove nothing.
    ASSERT_EQ(page.Current()->m_objectKind, ObjectKind::Curve);
    const QImage after = PaintedPage(page.State(), {400, 400});
    int changed = 0;
    for (int y = 0; y < 400; ++y)
      for (int x = 0; x < 400; ++x)
        changed += std::abs(qGreen(before.pixel(x, y)) - qGreen(after.pixel(x, y))) > 100;
    EXPECT_LT(changed, 100) << rosette;
  }
}

// One that is a single area, and one painted in many passes.
TEST(CurveEditing, ShapingTakesWhatABrushPaints) {
  constexpr int kEvenBody = 11, kGlow = 15, kWidth = 20;
  // The second value of each pair is the sign of the change in area: a subtraction takes the
  // stroke's part inside the box away, a union adds the parts outside it.
  for (const int style : {kEvenBody, kGlow})
    for (const auto& [shaping, change] : {std::pair{Shaping::Subtract, -1}, std::pair{Shaping::Unite, 1}}) {
      Page page;
      const ObjectId box = Add(page, Shape(1, {100, 100, 200, 200}));
      VectorPath line;
      // All four control points lie at y 150, so this is a straight stroke from x 50 to 250 that
      // sticks out of the box by 50 on either side.
      line.AddBezier({50, 150}, {100, 150}, {200, 150}, {250, 150});
      auto stroke = std::make_unique<CCurveObject>(line);
      stroke->m_brushKind = BrushKind::Calligraphy;
      stroke->m_brushStyle = style;
      stroke->m_brushWidth = kWidth;
      SelectTwo(page, box, Add(page, std::move(stroke)));
      EXPECT_EQ(ShapeSelection(page, shaping), QString());
      ASSERT_EQ(page.State().Objects().size(), 1u);
      // Inside the box the stroke covers 100 by 20, and its two ends outside cover 50 by 20 each,
      // 2000 either way. That makes 8000 after Subtract and 12000 after Unite; the tolerance of
      // 100 allows for the shape of the ends.
      EXPECT_NEAR(AreaOf(*page.Current()), 100 * 100 + change * 100 * kWidth, 100) << style;
    }
}

// A connector, and a shape that is clipped.
TEST(CurveEditing, WhatIsTiedToAShapeStaysTied) {
  // The eraser's entry below captures this by reference, so it has to outlive the table and the
  // loop over it.
  const StrokeBrush brush{BrushTip::Round, 20};
  const std::pair<const char*, std::function<void(Page&)>> edits[] = {
      {"Convert", ConvertToCurve},
      {"Edit Curve", [](Page& page) { PrepareNodes(page); }},
      {"Eraser",
       [&](Page& page) {
         // Rubs out only a piece at the left edge of the shape, which starts at x 10, so that most
         // of it is left to carry the ties.
         BrushAlong(page, PathBrush::Erase, {{10, 60}, {30, 60}}, brush);
       }},
      {"Knife",
       [](Page& page) {
         CutAlong(page, {{90, 0}, {90, 120}}, 4);
       }},
      {"Knife on the other side",
       [](Page& page) {
         // With the cut at x 30 the larger part lies on the right, with the one at x 90 on the
         // left. Together they show that the ties follow the size of a piece and not its side.
         CutAlong(page, {{30, 0}, {30, 120}}, 4);
       }},
      {"Pipe", [](Page& page) { ApplyTubeStyle(page, {.diameter = 20}); }},
      {"Mesh", [](Page& page) { ConvertToMesh(page); }},
  };
  for (const auto& [name, edit] : edits) {
    SCOPED_TRACE(name);
    Page page;
    const ObjectId clipping = Add(page, Shape(4, {10, 10, 110, 110}));
    const ObjectId clipped = Add(page, Shape(1, {50, 50, 200, 90}));
    const ObjectId box = Add(page, Shape(1, {300, 50, 350, 90}));
    auto line = std::make_unique<CConnector>(ConnectorKind::Line, std::array{Point{60, 60}, Point{325, 70}});
    // End 0 goes to the shape that is edited, end 1 to a box that stays where it is. Point 0 of
    // the connector therefore tells whether the tie still holds.
    line->Attach(0, *page.Find(clipping), {60, 60});
    line->Attach(1, *page.Find(box), {325, 70});
    const ObjectId connector = Add(page, std::move(line));
    SelectTwo(page, clipping, clipped);
    ClipSelection(page);
    // Only the clipping shape is selected for the edit; the clipped one must keep its link without
    // being part of the selection.
    page.Select(clipping);
    edit(page);
    const CDiagramObject& now = *page.Current();
    EXPECT_NE(now.m_objectKind, ObjectKind::Shape);
    // The shape is 100 wide and either knife cut leaves about 80 and 20, so a width over 70 means
    // that the current object is the large piece.
    EXPECT_GT(now.m_rect.Width(), 70);
    EXPECT_TRUE(now.m_linked && page.Find(clipped)->m_linked);
    // The two find each other by this shared name, and role 1 marks the one that clips. A new name
    // or role on the curve would leave the clipped object without its frame.
    EXPECT_EQ(now.m_linkName, page.Find(clipped)->m_linkName);
    EXPECT_EQ(now.m_linkRole, 1);

    // Looks the connector up anew on each call, so that the second call sees the state after the
    // move and not an object from before it.
    const auto start = [&] { return dynamic_cast<const CConnector&>(*page.Find(connector)).Points()[0]; };
    const Point before = start();
    EditStep step(page);
    // Moving the converted object has to take the attached end along by the same 200, which it
    // does only if the connector is tied to the new object.
    step.Modify(now.m_id).MoveBy(0, 200);
    step.Commit();
    EXPECT_EQ(start().y, before.y + 200);
  }
}

// With a text among them that was clicked last, apart and as one group.
TEST(CurveEditing, ConversionsReachAllThatIsSelected) {
  const struct {
    const char* name;
    void (*convert)(Page&);
    // Only converting the stroke adds something: the filled box stays and its outline becomes an
    // object beside it, so two boxes give 4 + 2 * 1 = 6 objects on the page.
    size_t added;  // for each shape
    ObjectKind kind = ObjectKind::Curve;
  } conversions[] = {{"Convert", ConvertToCurve, 0},
                     {"Stroke", ConvertStrokeToShape, 1},
                     {"Break up", BreakUpSelection, 0},
                     {"Mesh", [](Page& page) { ConvertToMesh(page); }, 0, ObjectKind::Mesh},
                     {"Pipe", [](Page& page) { ApplyTubeStyle(page, {.diameter = 20}); }, 0}};
  for (const auto& [name, convert, added, kind] : conversions)
    for (const bool isGroup : {false, true}) {
      SCOPED_TRACE(testing::Message() << name << (isGroup ? " in a group" : ""));
      Page page;
      Selection all;
      for (const int x : {0, 200}) all.ids.insert(Add(page, Shape(1, {x, 0, x + 100, 100})));
      // The text is made the current object, which would catch a conversion that looks at the
      // current object alone and finds nothing to convert.
      all.ids.insert(all.current = Add(page, std::make_unique<CTextObject>()));
      const ObjectId other = Add(page, Shape(1, {400, 0, 500, 100}));
      page.Select(all);
      if (isGroup) GroupSelection(page);
      // Taken after grouping, because the same pointer is expected after the conversion: an equal
      // pointer means that the text was not replaced.
      const ObjectPtr text = page.SelectedObjects().back();
      const Selection before = page.Selected();
      const int lastEdit = page.LastEdit();

      convert(page);
      const std::vector<ObjectPtr> selected = page.SelectedObjects();
      EXPECT_EQ(std::ranges::count(selected, kind, &CDiagramObject::m_objectKind), 2);
      // Apart, the selection stays at three: two results and the text. As a group it covers every
      // member, so for the stroke the boxes left behind count too, which makes 3 + 2 = 5.
      EXPECT_EQ(selected.size(), 3 + (isGroup ? 2 * added : 0));
      EXPECT_EQ(selected.back(), text);
      EXPECT_EQ(page.State().Objects().size(), 4 + 2 * added);
      EXPECT_EQ(page.Find(other)->m_objectKind, ObjectKind::Shape);
      page.Undo();
      // One Undo has to bring back the earlier edit number, so a conversion that commits a step
      // per object fails here.
      EXPECT_EQ(page.LastEdit(), lastEdit);
      EXPECT_EQ(page.Selected(), before);
    }
}

// A ring has two figures, an outer edge and a hole. Whatever joins them into one curve must
// enclose no area of its own, and the hole must still count as a hole.
TEST(CurveEditing, ChainsFiguresWithoutChangingTheArea) {
  Page page;
  auto ring = Shape(3, {10, 10, 110, 110});
  ring->m_adjust2 = 0.4f;
  const std::unique_ptr<CCurveObject> chain = OneCurveOf(*ring, CurveKind::Bezier);
  const std::unique_ptr<CCurveObject> path = OneCurveOf(*ring, CurveKind::TypedPath);
  EXPECT_NEAR(AreaOf(*chain), AreaOf(*ring), 1);
  EXPECT_NEAR(AreaOf(*path), AreaOf(*ring), 1);
}

TEST(CurveEditing, WeldsOpenCurvesInOneStep) {
  Page page;
  // The nearest ends are (50, 0) and (50, 9), the last points of both curves. Welding them means
  // running through the second one backwards, and joining two different kinds of curve.
  const ObjectId first =
      Add(page, std::make_unique<CCurveObject>(CurveKind::Polyline, std::vector<PointF>{{0, 0}, {50, 0}}));
  const ObjectId second =
      Add(page, std::make_unique<CCurveObject>(CurveKind::Pencil, std::vector<PointF>{{99, 50}, {50, 9}}));
  SelectTwo(page, first, second);
  WeldSelectedCurves(page);
  EXPECT_EQ(page.State().Objects().size(), 1u);
  // The welded curve goes on under the id of the first, so that id can be selected again after the
  // Undo.
  EXPECT_EQ(page.Current()->m_id, first);
  page.Undo();
  EXPECT_EQ(page.State().Objects().size(), 2u);
  page.Select(first);
  // With a single curve selected there is nothing to weld. The same state pointer afterwards shows
  // that no step was committed, not even an empty one.
  const auto state = page.SharedState();
  WeldSelectedCurves(page);
  EXPECT_EQ(page.SharedState(), state);
}

TEST(CurveEditing, BreaksShapesIntoTheirFigures) {
  Page page;
  auto ring = Shape(25, {10, 10, 110, 110});
  ring->m_fillColor = 0x123456;
  // Counted before the ring is moved into the page, after which the local pointer is empty.
  const auto figures = static_cast<size_t>(ring->OutlinePath()->FigureCount());
  Add(page, std::move(ring));
  page.Select(page.State().Objects()[0]->m_id);
  BreakUpSelection(page);
  // More than one figure but a single object is the point of the test: it would mean little if the
  // shape had just one figure to begin with.
  ASSERT_GT(figures, 1u);
  ASSERT_EQ(page.State().Objects().size(), 1u) << "a hole stays in the figure around it";
  EXPECT_EQ(page.State().Objects()[0]->m_fillColor, 0x123456u);
  EXPECT_NE(page.Current(), nullptr);
  page.Undo();
  EXPECT_EQ(page.State().Objects()[0]->m_objectKind, ObjectKind::Shape);
}

// The rays of a sun touch its disc.
TEST(CurveEditing, NoFigureIsLostWhereTheyTouch) {
  Page page;
  constexpr int kSun = 3;
  page.Select(
      Add(page, std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Stars, kSun},
                                              Rect{50, 270, 210, 430})));
  const int figures = page.Current()->OutlinePath()->FigureCount();
  BreakUpSelection(page);
  EXPECT_EQ(page.State().Objects().size(), static_cast<size_t>(figures));
}

namespace {

// Paints at double scale, so the 600 pixels show the page from 0 to 300 in both directions.
// Whatever lies beyond doesn't take part in a comparison.
QImage Painted(const Page& page) {
  QImage image(600, 600, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  {
    // The painter lives in a block of its own so that it has finished with the image before that
    // is returned.
    QPainter painter(&image);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(2, 2);
    Canvas canvas(painter);
    PaintObjects(canvas, page.State());
  }
  return image;
}

}  // namespace

// A circle of cards that lie one over the other.
TEST(CurveEditing, CopiesOfARepeatBecomeCurvesThatLieAlike) {
  auto card = Shape(1, {110, 30, 190, 100});
  auto curve = OneCurveOf(*card, CurveKind::Bezier);
  for (CDiagramObject* object :
       {static_cast<CDiagramObject*>(card.get()), static_cast<CDiagramObject*>(curve.get())}) {
    object->m_fillKind = FillKind::LinearGradient;
    object->m_secondColor = MakeColorRef(20, 40, 160);
    object->m_repeatKind = RepeatKind::Circular;
    // A full circle of 360 in steps of 45 gives 360 / 45 = 8 copies, the number of objects
    // expected below.
    object->m_repeatAngle = 360;
    object->m_repeatSweep = 45;
    object->m_repeatCentre = 2;
    object->m_repeatOffsetY = 40;
    for (const auto convert : {ConvertToCurve, BreakUpSelection}) {
      Page page;
      // Works on a clone, because Add takes ownership and the object is needed again for the next
      // conversion.
      page.Select(Add(page, object->Clone()));
      const QImage before = Painted(page);
      convert(page);
      if (object == curve.get() && convert == BreakUpSelection) continue;
      EXPECT_EQ(page.State().Objects().size(), 8u);
      const QImage after = Painted(page);
      int differing = 0;
      for (int y = 0; y < before.height(); ++y)
        for (int x = 0; x < before.width(); ++x)
          differing += std::abs(qGray(before.pixel(x, y)) - qGray(after.pixel(x, y))) > 40;
      EXPECT_LT(differing, 100);
    }
  }
}

// The fields of a board, before and after a corner is cut away.
TEST(CurveEditing, CopiesKeepTheirOwnGradients) {
  auto field = Shape(1, {20, 20, 80, 80});
  field->m_fillKind = FillKind::PathGradient;
  field->m_secondColor = MakeColorRef(20, 40, 160);
  field->m_repeatKind = RepeatKind::HorizontalLine;
  field->m_repeatTiles = 2;
  // The small box overlaps the first field only from 20 to 24 in both directions, 8 by 8 pixels in
  // the picture, so the fields stay comparable after the cut.
  const auto cutCorner = [](Page& page) {
    const ObjectId board = page.Current()->m_id, corner = Add(page, Shape(1, {10, 10, 24, 24}));
    // The board is the current object here although the corner was added later; the corner is
    // still what gets subtracted.
    page.Select(Selection{{board, corner}, board});
    EXPECT_EQ(ShapeSelection(page, Shaping::Subtract), QString());
  };
  for (const std::function<void(Page&)>& edit : {std::function<void(Page&)>(ConvertToCurve), {cutCorner}}) {
    Page page;
    page.Select(Add(page, field->Clone()));
    const QImage before = Painted(page);
    edit(page);
    // Both edits split the row into its fields, and a tile count of 2 gives three of them.
    EXPECT_EQ(page.State().Objects().size(), 3u);
    const QImage after = Painted(page);
    int differing = 0;
    for (int y = 0; y < before.height(); ++y)
      for (int x = 0; x < before.width(); ++x)
        differing += std::abs(qGray(before.pixel(x, y)) - qGray(after.pixel(x, y))) > 40;
    EXPECT_LT(differing, 60);
  }
}

// Thin, thick, dashed and arrowed, open and closed, with a fill and without.
TEST(CurveEditing, LinesBecomeShapesThatLookAlike) {
  struct Case {
    const char* name;
    std::function<std::unique_ptr<CDiagramObject>()> make;
    // One object where the line has no fill, as the new area takes its place. The filled disc
    // gives two, the disc itself and the area of its outline.
    size_t objects;
  };
  const auto wave = [](CurveKind kind) {
    return std::make_unique<CCurveObject>(kind,
                                          std::vector<PointF>{{40, 60}, {110, 20}, {180, 220}, {260, 90}});
  };
  const Case cases[] = {
      {"thin", [&] { return wave(CurveKind::Spline); }, 1},
      {"dashed",
       [&] {
         auto curve = wave(CurveKind::Polyline);
         curve->m_outlineWidth = 12;
         curve->m_dashStyle = 1;
         return curve;
       },
       1},
      {"arrowed",
       [&] {
         auto curve = wave(CurveKind::Pencil);
         curve->m_outlineWidth = 5;
         curve->m_endArrowOn = true;
         curve->m_endArrowStyle = 2;
         return curve;
       },
       1},
      {"filled",
       [&] {
         auto disc = Shape(3, {30, 30, 230, 230});
         disc->m_outlineWidth = 20;
         disc->m_fillColor = MakeColorRef(240, 150, 20);
         return disc;
       },
       2},
  };
  for (const Case& test : cases) {
    SCOPED_TRACE(test.name);
    Page page;
    page.Select(Add(page, test.make()));
    const QImage before = Painted(page);
    ConvertStrokeToShape(page);
    EXPECT_EQ(page.State().Objects().size(), test.objects);
    // The stroke is now a fill, so a pen around it would draw the line too thick.
    EXPECT_TRUE(page.Current()->m_noOutline);
    // Keeps the result editable: an outline made of a great many tiny pieces would look right but
    // go over this limit.
    EXPECT_LT(CurveOf(page).PointCount(), 200);
    const QImage after = Painted(page);
    int differing = 0;
    for (int y = 0; y < before.height(); ++y)
      for (int x = 0; x < before.width(); ++x)
        differing += std::abs(qGray(before.pixel(x, y)) - qGray(after.pixel(x, y))) > 120;
    // Only differences above 120 in grey were counted, so softened edges pass, but not a single
    // pixel may be plainly covered in one picture and bare in the other.
    EXPECT_EQ(differing, 0);
    page.Undo();
    EXPECT_EQ(page.State().Objects().size(), 1u);
  }
}

// The three boxes lie inside the square, apart from it, and against it at the corner (100, 100)
// alone. Intersect, Unite and Exclude must refuse them all with a message and leave the very same
// state.
TEST(Shaping, LeavesOutlinesThatDontCross) {
  Page page;
  const ObjectId square = Add(page, Shape(1, {0, 0, 100, 100}));
  for (const Rect& other : {Rect{20, 20, 60, 60}, Rect{200, 0, 300, 90}, Rect{100, 100, 150, 150}}) {
    const ObjectId id = Add(page, Shape(1, other));
    SelectTwo(page, square, id);
    const auto before = page.SharedState();
    for (const Shaping shaping : {Shaping::Intersect, Shaping::Unite, Shaping::Exclude})
      EXPECT_FALSE(ShapeSelection(page, shaping).isEmpty());
    EXPECT_EQ(page.SharedState(), before);
    // Subtract does work on the box inside, since it cuts a hole: 10000 - 40 * 40 = 8400. For the
    // other two there is nothing to take away, so it returns a message as well.
    const bool isInside = other.right < 100;
    EXPECT_EQ(ShapeSelection(page, Shaping::Subtract).isEmpty(), isInside);
    if (!isInside) continue;
    EXPECT_NEAR(AreaOf(*page.Current()), 10000 - 1600, 1) << "a ring";
    page.Undo();
  }
}

// The boxes are added from 0, 160 and 80, so the first two don't meet until the third bridges
// them. Together they reach from 0 to 260, which makes 260 * 100 = 26000.
TEST(Shaping, TakesAnyNumberInAnyOrder) {
  Page page;
  Selection all;
  for (const int x : {0, 160, 80}) all.ids.insert(all.current = Add(page, Shape(1, {x, 0, x + 100, 100})));
  page.Select(all);
  ShapeSelection(page, Shaping::Unite);
  ASSERT_EQ(page.State().Objects().size(), 1u);
  EXPECT_NEAR(AreaOf(*page.Current()), 26000, 1);
  page.Undo();
  EXPECT_EQ(page.State().Objects().size(), 3u);
  // Subtract doesn't take three objects, and none of them may be lost in trying. The Undo before
  // it has brought back the selection that it works on.
  ShapeSelection(page, Shaping::Subtract);
  EXPECT_EQ(page.State().Objects().size(), 3u);
  ShapeSelection(page, Shaping::Combine);
  // Combine puts the outlines side by side in one curve without merging them, so the three boxes
  // stay three figures.
  EXPECT_EQ(CurveOf(page).PagePath().FigureCount(), 3);
}

// The last one crosses only what the second covers of the first.
TEST(Shaping, UnitesWhatEndsInsideOthers) {
  Page page;
  Selection all;
  for (const Rect& rect : {Rect{0, 0, 100, 100}, Rect{50, -50, 200, 150}, Rect{80, 40, 120, 60}})
    all.ids.insert(all.current = Add(page, Shape(1, rect)));
  page.Select(all);
  EXPECT_EQ(ShapeSelection(page, Shaping::Unite), QString());
  EXPECT_NEAR(AreaOf(*page.Current()), 30000 + 5000, 1);
}

// What is left of a group stays one, and what takes no part neither hinders nor changes.
TEST(Shaping, WorksInGroupsAndAmongOthers) {
  // The text is in the group and is the current object, yet has no part in the shaping. Afterwards
  // the group consists of the shaped curve and that text.
  for (const Shaping shaping : {Shaping::Unite, Shaping::Subtract}) {
    Page page;
    Selection all;
    for (const int x : {0, 50}) all.ids.insert(Add(page, Shape(1, {x, 0, x + 100, 100})));
    all.ids.insert(all.current = Add(page, std::make_unique<CTextObject>()));
    page.Select(all);
    GroupSelection(page);
    const ObjectPtr text = page.SelectedObjects().back();
    EXPECT_EQ(ShapeSelection(page, shaping), QString());
    ASSERT_EQ(page.SelectedObjects().size(), 2u);
    // The pointer was read after grouping, so an equal one means that the shaping left the text
    // untouched.
    EXPECT_EQ(page.SelectedObjects().back(), text);
    EXPECT_TRUE(AreInOneGroup(*page.Current(), *text));
    EXPECT_EQ(page.Current()->m_objectKind, ObjectKind::Curve);
  }
}

TEST(Shaping, WhatIsLeftKeepsItsLook) {
  Page page;
  // The disc has a radius of 20 and its centre on the right edge of the square, so half of it, 200
  // * pi or about 628, lies on either side.
  auto square = Shape(1, {0, 0, 100, 100}), disc = Shape(3, {80, 30, 120, 70});
  disc->m_fillColor = 0x123456;
  const ObjectId first = Add(page, std::move(square)), second = Add(page, std::move(disc));
  SelectTwo(page, first, second);
  ShapeSelection(page, Shaping::Subtract);
  EXPECT_NE(page.Current()->m_fillColor, 0x123456u);
  EXPECT_NEAR(AreaOf(*page.Current()), 10000 - 628, 5);
  page.Undo();
  ShapeSelection(page, Shaping::Exclude);
  // Exclude leaves what the upper object has outside the lower one, here the right half of the
  // disc, so the colour is that of the disc.
  EXPECT_EQ(page.Current()->m_fillColor, 0x123456u);
  EXPECT_NEAR(AreaOf(*page.Current()), 628, 5);
}

// The words on a tag stay above it when its hole is cut.
TEST(Shaping, WhatIsLeftLiesWhereItLay) {
  Page page;
  const ObjectId tag = Add(page, Shape(1, {0, 0, 100, 100}));
  // The words lie between the tag and the hole, at position 1, and are not selected.
  Add(page, Shape(1, {20, 40, 80, 60}));
  const ObjectId hole = Add(page, Shape(3, {90, 40, 110, 60}));
  SelectTwo(page, tag, hole);
  // These four give a result in the place of the tag, at 0 and below the words. Exclude leaves a
  // piece of the hole instead, which lies above them: with the tag gone, the words are at 0 and
  // the piece at 1.
  for (const Shaping shaping : {Shaping::Subtract, Shaping::Unite, Shaping::Intersect, Shaping::Combine}) {
    EXPECT_EQ(ShapeSelection(page, shaping), QString());
    EXPECT_EQ(page.State().PositionOf(page.Current()->m_id), 0);
    page.Undo();
  }
  EXPECT_EQ(ShapeSelection(page, Shaping::Exclude), QString());
  EXPECT_EQ(page.State().PositionOf(page.Current()->m_id), 1);
}

// Objects on whole coordinates share corners and edges as drawn ones do.
TEST(Shaping, AGradientRunsOverAllThatIsUnited) {
  // Run once with a plain shape and once with a curve, as both carry a gradient into the union.
  // The boxes share their upper and lower edges, from 0 to 100 and from 50 to 500.
  for (const bool isCurve : {false, true}) {
    Page page;
    const ObjectId small = Add(page, Shape(1, {0, 0, 100, 100}));
    const ObjectId large = Add(page, Shape(1, {50, 0, 500, 100}));
    page.Select(small);
    ApplyFillToSelection(page, {.kind = FillKind::LinearGradient});
    // The id of the shape is used again right after this, so the test relies on the conversion
    // keeping it.
    if (isCurve) ConvertToCurve(page);
    SelectTwo(page, small, large);
    ASSERT_EQ(ShapeSelection(page, Shaping::Unite), QString());
    const FillStyle shown = FillAsShown(*page.Current());
    // The handles must span the union from 0 to 500 and not stop at 100, where the small box
    // ended. Taking the smaller and the larger x leaves open which way the gradient runs.
    EXPECT_LT(std::min(shown.m_fillHandleStart.x, shown.m_fillHandleEnd.x), 1);
    EXPECT_GT(std::max(shown.m_fillHandleStart.x, shown.m_fillHandleEnd.x), 499);
  }
}

// Checks the shaping against sums that hold for two areas of whatever form, so no expected outline
// is needed. The fixed seed draws the same pairs on each run of a build, and the trace names the
// pair that fails.
TEST(Shaping, AreasAddUpForSeededPairs) {
  std::mt19937 random(8);
  // Gives multiples of 10 below limit * 10, for instance 0 to 90 for a limit of 10. On so coarse a
  // grid, corners and edges often coincide, which is the hard case for crossing outlines.
  const auto whole = [&](unsigned limit) { return static_cast<int>(random() % limit) * 10; };
  const auto make = [&]() -> std::unique_ptr<CDiagramObject> {
    const int x = whole(10), y = whole(10);
    if (random() % 2 == 0)
      return Shape(1 + static_cast<int>(random() % 4), {x, y, x + 10 + whole(10), y + 10 + whole(10)});
    // Three to six points in random order, so the outline may cross itself.
    std::vector<PointF> points(3 + random() % 4);
    for (PointF& point : points) point = ToFloat(Point{whole(20), whole(20)});
    constexpr CurveKind kKinds[] = {CurveKind::Polyline, CurveKind::Spline, CurveKind::Cloud,
                                    CurveKind::BSpline};
    auto curve = std::make_unique<CCurveObject>(kKinds[random() % 4], points);
    curve->m_closed = true;
    curve->m_rotation = random() % 4 == 0 ? 30 : 0;
    return curve;
  };
  int shaped = 0;
  for (int i = 0; i < 1500; ++i) {
    SCOPED_TRACE(i);
    Page page;
    const ObjectId a = Add(page, make()), b = Add(page, make());
    SelectTwo(page, a, b);
    const double areaA = AreaOf(*page.Find(a)), areaB = AreaOf(*page.Find(b));
    // Returns -1 if the shaping was refused, which shows in an unchanged state pointer. Otherwise
    // it takes the step back, so that the next shaping starts from the same pair.
    const auto area = [&](Shaping shaping) {
      const auto before = page.SharedState();
      ShapeSelection(page, shaping);
      if (page.SharedState() == before) return -1.0;
      const double result = AreaOf(*page.Current());
      page.Undo();
      return result;
    };
    const double united = area(Shaping::Unite);
    if (united < 0) continue;
    ++shaped;
    // A refused intersection comes back as -1 and counts as no common area.
    const double common = std::max(0.0, area(Shaping::Intersect));
    // Outlines that only touch take nothing from one another.
    const double rest = area(Shaping::Subtract), cut = rest >= 0 ? rest : common < areaA / 2 ? areaA : 0;
    // Grows with the size, as curved outlines are compared: a union of 10000 may be off by 0.5 +
    // 20 = 20.5.
    const double tolerance = 0.5 + 0.002 * united;
    // What two areas have in common is counted twice in their sum, so union and intersection
    // together must equal both areas. In the same way, what is cut from the first and what is left
    // of it make up the whole.
    EXPECT_NEAR(united + common, areaA + areaB, tolerance);
    EXPECT_NEAR(cut + common, areaA, tolerance);
  }
  // Pairs that can't be united are skipped above. This makes sure that more than 800 of the 1500
  // were really checked.
  EXPECT_GT(shaped, 800);
}

TEST(CurveEditing, TheKnifePartsAllThatItCrosses) {
  Page page;
  auto ring = Shape(3, {0, 0, 100, 100});
  ring->m_adjust2 = 0.1f;
  page.Select(Add(page, std::move(ring)));
  const double area = AreaOf(*page.Current());
  ASSERT_EQ(page.Current()->OutlinePath()->FigureCount(), 2);
  // The line starts and ends outside the ring and passes through its hole, so the hole opens into
  // the cut and each half has a single outline.
  EXPECT_TRUE(CutAlong(page, {{-10, 40}, {110, 40}}, 4));
  ASSERT_EQ(page.State().Objects().size(), 2u);
  double sum = 0;
  for (const ObjectPtr& half : page.State().Objects()) {
    EXPECT_EQ(half->OutlinePath()->FigureCount(), 1);
    sum += AreaOf(*half);
  }
  // The knife only parts the ring, so the two halves must add up to the whole area.
  EXPECT_NEAR(sum, area, 1);
  // The part below the cut comes first and the one above it second; y grows downwards.
  EXPECT_EQ(page.State().Objects()[0]->SeenFrame().top, 40);
  EXPECT_EQ(page.State().Objects()[1]->SeenFrame().bottom, 40);
}

// In one step, and nothing else on the page.
TEST(CurveEditing, KnifeAndEraserMeanAllThatTheyCrossOfWhatIsSelected) {
  struct Case {
    const char* name;
    void (*edit)(Page& page);
    // Objects added by the edit. The knife splits two boxes and gives 4 + 2 = 6, while the eraser
    // leaves each box one object, even though it is rubbed through from side to side.
    int pieces;
  };
  const Case kCases[] = {{"Knife",
                          [](Page& page) {
                            CutAlong(page, {{-10, 50}, {600, 50}}, 4);
                          },
                          2},
                         {"Eraser",
                          [](Page& page) {
                            BrushAlong(page, PathBrush::Erase, {{-10, 50}, {600, 50}}, {BrushTip::Round, 10});
                          },
                          0}};
  for (const Case& row : kCases) {
    SCOPED_TRACE(row.name);
    Page page;
    // The line at y 50 crosses the upper three boxes. The one between isn't selected, and the one
    // below is selected but not crossed, so both must stay as they are.
    const ObjectId left = Add(page, Shape(1, {0, 0, 100, 100})),
                   between = Add(page, Shape(1, {150, 0, 250, 100})),
                   right = Add(page, Shape(1, {300, 0, 400, 100})),
                   below = Add(page, Shape(1, {0, 200, 100, 300}));
    SelectTwo(page, left, right);
    GroupSelection(page);
    // Taken after grouping, so that the comparison after the Undo covers the edit alone.
    const auto before = page.SharedState();
    page.Select(Selection{{left, right, below}, below});
    row.edit(page);
    EXPECT_EQ(page.State().Objects().size(), 4u + static_cast<size_t>(row.pieces));
    // Equal pointers show that the object was not even replaced by an equal copy.
    EXPECT_EQ(FindShared(page.State(), between), FindShared(*before, between));
    EXPECT_EQ(FindShared(page.State(), below), FindShared(*before, below));
    for (const ObjectId& id : {left, right}) {
      EXPECT_EQ(page.Find(id)->m_objectKind, ObjectKind::Curve);
      // The eraser takes a strip of 100 by 10 and leaves 9000, and the knife leaves one half under
      // the old id, so both stay below 9100.
      EXPECT_LT(AreaOf(*page.Find(id)), 9100);
    }
    // The group stays one, and is still selected as a whole.
    EXPECT_EQ(GroupOf(page.State(), *page.Find(left)).size(), 2u + static_cast<size_t>(row.pieces));
    // The new pieces join the selection beside left, right and below, which makes 5 after the
    // knife and 3 after the eraser.
    EXPECT_EQ(page.Selected().ids.size(), 3 + row.pieces);
    EXPECT_EQ(page.Selected().current, below);
    page.Undo();
    EXPECT_EQ(page.SharedState(), before);
    // Picked alone, a member is cut alone.
    page.Select(left);
    row.edit(page);
    EXPECT_EQ(FindShared(page.State(), right), FindShared(*before, right));
    // In a selection of one member, the piece that the knife adds is not selected along with it.
    EXPECT_EQ(page.Selected().ids, QSet<ObjectId>{left});
  }
}

// Three letters, of which a plotter would cut each by itself.
TEST(CurveEditing, JoinedLettersBecomeOneOutline) {
  // Letters that join are separate, overlapping figures at first. They have to be merged, or the
  // lines where they overlap would remain in the curve.
  for (const TextArtStyle style : {TextArtStyle::Plain, TextArtStyle::DoubleOutline}) {
    Page page;
    auto word = std::make_unique<CTextArtObject>();
    word->m_text = QStringLiteral("\u0633\u062D\u0631");
    word->m_faceName = QStringLiteral("DejaVu Sans");
    word->m_textArtStyle = style;
    page.Select(Add(page, std::move(word)));
    EXPECT_GT(page.Current()->OutlinePath()->FigureCount(), 1);
    ConvertToCurve(page);
    // Goes through whatever objects the conversion made, as the double outline may give more than
    // one.
    for (const ObjectPtr& curve : page.State().Objects()) EXPECT_EQ(curve->OutlinePath()->FigureCount(), 1);
  }
}

// This shape is made of lines that don't close. Closing them in the conversion would draw an extra
// edge from the last point back to the first.
TEST(CurveEditing, WhatWasOpenStaysOpen) {
  Page page;
  page.Select(Add(page, Shape(19, {0, 0, 100, 100})));
  ConvertToCurve(page);
  EXPECT_TRUE(std::ranges::none_of(page.Current()->OutlinePath()->Figures(), &PathFigure::isClosed));
}

// Within a frame, too, the rotor's disc shows only there.
TEST(CurveEditing, AFillApartFromItsLinesStaysInTheirFrame) {
  Page page;
  const ObjectId frame = Add(page, Shape(1, {0, 0, 60, 60})), rotor = Add(page, Shape(27, {0, 0, 100, 100}));
  SelectTwo(page, frame, rotor);
  ClipSelection(page);
  page.Select(rotor);
  ConvertToCurve(page);
  EXPECT_EQ(std::ranges::count_if(page.State().Objects(),
                                  [](const ObjectPtr& object) { return object->IsClipped(); }),
            2);
}

// The rotor's disc is no part of its lines.
TEST(CurveEditing, AFillApartFromItsLinesStaysWithThem) {
  Page page;
  page.Select(Add(page, Shape(27, {0, 0, 100, 100})));
  ConvertToCurve(page);
  ASSERT_EQ(page.State().Objects().size(), 2u);
  // The disc comes first and so lies under the lines. These references lead into the present state
  // and are not used after the Undo below.
  const CDiagramObject &disc = *page.State().Objects()[0], &lines = *page.State().Objects()[1];
  EXPECT_TRUE(disc.m_fillOn && !lines.m_fillOn);
  EXPECT_EQ(disc.m_groupName, lines.m_groupName);
  page.Undo();
  // Cuts the unconverted rotor, so disc and lines are split from each other and both are parted at
  // y 40: 2 * 2 = 4 pieces.
  EXPECT_TRUE(CutAlong(page, {{-10, 40}, {110, 40}}, 4));
  const std::vector<ObjectPtr>& pieces = page.State().Objects();
  ASSERT_EQ(pieces.size(), 4u);
  // One unit of tolerance at the cut; the lower pieces reach far below it.
  const auto isAbove = [](const ObjectPtr& piece) { return piece->SeenFrame().bottom <= 41; };
  // Two pieces share a group name exactly when they lie on the same side of the cut, so that each
  // half can be moved as one.
  for (const ObjectPtr& piece : pieces)
    EXPECT_EQ(piece->m_groupName == pieces[0]->m_groupName, isAbove(piece) == isAbove(pieces[0]));
}

namespace {

// Places that look otherwise by more than a softened edge, away from a cut down the middle.
int Differing(const QImage& a, const QImage& b) {
  constexpr int kAtCut = 16;
  const auto differ = [](QRgb first, QRgb second) {
    return std::max({std::abs(qRed(first) - qRed(second)), std::abs(qGreen(first) - qGreen(second)),
                     std::abs(qBlue(first) - qBlue(second))}) > 48;
  };
  int differing = 0;
  // Leaves out the outermost pixels, so that the neighbours read below lie inside the image.
  for (int y = 1; y + 1 < a.height(); ++y)
    for (int x = 1; x + 1 < a.width(); ++x) {
      // Ignores a strip of 16 pixels on either side of the middle, where a cut may show. For an
      // image from Painted that is x 142 to 158 on the page.
      bool isOther = std::abs(x - a.width() / 2) > kAtCut;
      for (int dy = -1; dy <= 1; ++dy)
        for (int dx = -1; dx <= 1; ++dx) isOther = isOther && differ(a.pixel(x, y), b.pixel(x + dx, y + dy));
      differing += isOther;
    }
  return differing;
}

}  // namespace

// Upright with a plain fill, and turned with a gradient.
TEST(CurveEditing, PiecesKeepTheirColours) {
  using enum ShapeFamily;
  constexpr struct {
    const char* name;
    ShapeFamily family;
    int subKind;
  } kShapes[] = {{"bowl", Basic, 32},
                 {"faceted star", Stars, 5},
                 {"arched ribbon", Banners, 10},
                 {"scroll", Banners, 3},
                 {"calla", Plants, 9},
                 {"umbrella", CommonSymbols, 2},
                 {"clock", CommonSymbols, 12},
                 {"balloon", CommonSymbols, 13},
                 {"gift", CommonSymbols, 14},
                 {"camera", CommonSymbols, 15},
                 {"cube", Solids, 2}};
  // The cuts run along x 150, the middle of the shape's rect and also of the picture from Painted.
  // The eraser's 4 units are 8 pixels there, well within the strip that Differing leaves out.
  const std::pair<const char*, std::function<void(Page&)>> edits[] = {
      {"Convert", ConvertToCurve},
      {"Break up", BreakUpSelection},
      {"Edit Curve", [](Page& page) { PrepareNodes(page); }},
      {"Knife",
       [](Page& page) {
         CutAlong(page, {{150, 0}, {150, 300}}, 4);
       }},
      {"Eraser",
       [](Page& page) {
         BrushAlong(page, PathBrush::Erase, {{150, 0}, {150, 300}}, {BrushTip::Round, 4});
       }},
  };
  for (const auto& [shapeName, family, subKind] : kShapes)
    for (const bool isTurned : {false, true}) {
      auto shape = std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::Shapes, family, subKind},
                                                 Rect{60, 80, 240, 220});
      shape->m_fillOn = true;
      shape->m_fillKind = isTurned ? FillKind::LinearGradient : FillKind::Solid;
      shape->m_fillColor = MakeColorRef(240, 150, 20);
      shape->m_secondColor = MakeColorRef(20, 40, 160);
      shape->m_rotation = isTurned ? 30 : 0;
      for (const auto& [name, edit] : edits) {
        SCOPED_TRACE(testing::Message() << name << ": " << shapeName << (isTurned ? ", turned" : ""));
        Page page;
        // Each edit gets a clone on a page of its own, so no edit sees the result of another.
        page.Select(Add(page, shape->Clone()));
        const QImage before = Painted(page);
        edit(page);
        // These shapes are painted in several areas of different colour, and one curve has one
        // fill, so the result must consist of several objects.
        EXPECT_GT(page.State().Objects().size(), 1u);
        EXPECT_LT(Differing(before, Painted(page)), 60);
        page.Undo();
        EXPECT_EQ(page.State().Objects().size(), 1u);
      }
    }
}

// A photo in a circle, a ribbon with a shadow and a headline with two outlines, in one group.
TEST(CurveEditing, ABadgeKeepsItsColours) {
  Page page;
  auto photo = Shape(3, {80, 50, 220, 190});
  QImage picture(60, 60, QImage::Format_RGB32);
  // Red grows to the right and blue downwards, so a picture that is shifted, turned or scaled
  // wrongly in a piece shows as a change of colour.
  for (int y = 0; y < 60; ++y)
    for (int x = 0; x < 60; ++x) picture.setPixel(x, y, qRgb(4 * x, 120, 4 * y));
  FillWithPicture(*photo, MakePictureFile(picture, QStringLiteral("photo")), {80, 50, 140, 140});
  auto ribbon = std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Banners, 1},
                                              Rect{30, 150, 270, 220});
  ribbon->m_fillOn = true;
  ribbon->m_fillKind = FillKind::Solid;
  ribbon->m_fillColor = MakeColorRef(200, 30, 40);
  ribbon->m_effectKind = EffectKind::FlatShadow;
  ribbon->m_shadowDirection = ShadowDirection::BottomRight;
  ribbon->m_effectOffsetX = ribbon->m_effectOffsetY = 6;
  auto headline = std::make_unique<CTextArtObject>();
  headline->m_text = QStringLiteral("Winner");
  headline->m_textArtStyle = TextArtStyle::DoubleOutline;
  headline->m_fillOn = true;
  headline->m_fillKind = FillKind::Solid;
  headline->m_fillColor = MakeColorRef(250, 220, 0);
  headline->m_innerColor = MakeColorRef(20, 40, 160);
  headline->m_outlineWidth = 2;
  headline->m_secondPenReduction = 4;
  headline->ResizeLetters(24);
  // Comes after ResizeLetters, which may change the rect: the offset is worked out from the final
  // one and puts its corner at (100, 165), on the ribbon.
  headline->MoveBy(100 - headline->m_rect.left, 165 - headline->m_rect.top);
  Selection all;
  // A braced list is evaluated from left to right, so the photo is added before the ribbon and
  // lies under it. The headline follows on top.
  all.ids = {Add(page, std::move(photo)), Add(page, std::move(ribbon))};
  all.ids.insert(all.current = Add(page, std::move(headline)));
  page.Select(all);
  GroupSelection(page);
  // Turned as a group, so that the picture, the shadow and both outlines have to be cut in a frame
  // that is no longer upright.
  RotateSelection(page, 20);
  const QImage before = Painted(page);
  EXPECT_TRUE(CutAlong(page, {{150, 0}, {150, 300}}, 4));
  EXPECT_LT(Differing(before, Painted(page)), 200);
  // Works on the pieces of the cut, without an Undo in between, and is compared with the picture
  // from before both edits.
  ConvertToCurve(page);
  EXPECT_LT(Differing(before, Painted(page)), 200);
  for (const ObjectPtr& object : page.State().Objects()) EXPECT_EQ(object->m_objectKind, ObjectKind::Curve);
  // The group was selected as a whole, so every piece that the two edits made has to be in the
  // selection too.
  EXPECT_EQ(page.SelectedObjects().size(), page.State().Objects().size());
}
