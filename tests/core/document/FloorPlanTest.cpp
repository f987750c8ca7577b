#include <gtest/gtest.h>

#include "core/objects/TestObjects.h"
#include "document/Moving.h"
#include "document/NativeFile.h"
#include "document/PagePainter.h"
#include "document/PlaceOnPage.h"
#include "document/PressMeaning.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/ClipboardEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/RichFillEditing.h"
#include "document/editing/ShapingEditing.h"
#include "document/editing/StyleEditing.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapeInside.h"
#include "objects/text/TextObject.h"

namespace {

constexpr int kRoom = 1, kWall = 7, kDoor = 16, kWindow = 12, kLattice = 31;
constexpr ColorRef kRed = MakeColorRef(220, 60, 60), kBlue = MakeColorRef(60, 60, 220);

Rect BoxInWall(const ShapeIdentity& opening, Point from, Point to, const PageState& page) {
  return OpeningInWall(opening, from, to, page).m_rect;
}

class FloorPlanTest : public testing::Test {
protected:
  ObjectId Add(int kind, const Rect& rect, ColorRef color = 0xFFFFFF) {
    EditStep step(page);
    auto item = std::make_unique<CDrawObject>(
        ShapeIdentity{ShapeCategory::FloorPlan, ShapeFamily::Walls, kind}, rect);
    item->m_fillColor = color;
    item->m_outlineColor = MakeColorRef(120, 120, 120);
    const ObjectId id = step.Add(std::move(item)).m_id;
    step.Commit();
    return id;
  }
  QImage Paint() const {
    QImage image(500, 300, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    QPainter painter(&image);
    Canvas canvas(painter);
    PaintObjects(canvas, page.State());
    return image;
  }
  ColorRef At(int x, int y) const { return ToColorRef(Paint().pixel(x, y) & 0xFFFFFF); }

  Page page;
};

}  // namespace

// The wall runs along y = 200; the door spans x 60 to 140.
TEST_F(FloorPlanTest, DoorsShowTheFloorOnWhichTheyStand) {
  Add(kRoom, {20, 20, 220, 200}, kRed);
  const ObjectId other = Add(kRoom, {260, 20, 460, 200}, kBlue);
  const ObjectId door = Add(kDoor, {60, 196, 140, 204});
  EXPECT_EQ(At(100, 197), kRed);
  EXPECT_EQ(At(100, 203), kRed);
  EXPECT_NE(At(180, 200), kRed);  // the wall goes on

  page.Select(door);
  EditSelected(page, Kinds::All(), [](CDiagramObject& object) { object.MoveBy(240, 0); });
  EXPECT_EQ(At(340, 200), kBlue);
  page.Select(other);
  ApplyFillColorToSelection(page, MakeColorRef(10, 200, 10));
  EXPECT_EQ(At(340, 200), MakeColorRef(10, 200, 10));
  EditSelected(page, Kinds::All(), [](FillStyle& fill) {
    QImage wood(8, 8, QImage::Format_RGB32);
    wood.fill(qRgb(180, 120, 40));
    fill.m_fillKind = FillKind::Texture;
    fill.m_textureFile = PictureFile(QStringLiteral("wood.png"), wood);
  });
  EXPECT_EQ(At(100, 100), kRed);
  EXPECT_EQ(At(340, 100), MakeColorRef(180, 120, 40));
  EXPECT_EQ(At(340, 200), MakeColorRef(180, 120, 40));
  page.Select(door);
  ApplyFillColorToSelection(page, MakeColorRef(250, 250, 0));
  EXPECT_EQ(At(340, 200), MakeColorRef(250, 250, 0));
}

// A floor drawn as a rectangle, whose line is a wall, and an arrow on the way out.
TEST_F(FloorPlanTest, DoorsShowAnyGround) {
  const auto add = [&](const Rect& rect, ColorRef fill, float line) {
    EditStep step(page);
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, rect);
    TakeFillColor(*shape, fill);
    shape->m_outlineColor = 0;
    shape->m_outlineWidth = line;
    step.Add(std::move(shape));
    step.Commit();
  };
  add({0, 0, 500, 200}, kRed, 8);
  Add(kWall, {20, 98, 320, 102});
  add({84, 80, 116, 120}, kBlue, 2);
  for (const int y : {100, 200}) Add(kDoor, {60, y - 4, 140, y + 4});
  for (const int y : {96, 100, 104}) {
    EXPECT_EQ(At(100, y), kBlue) << y;
    EXPECT_EQ(At(116, y), 0) << y;
    EXPECT_EQ(At(124, y), kRed) << y;
  }
  EXPECT_EQ(At(100, 198), kRed);
  EXPECT_EQ(At(100, 202), 0xFFFFFF);
  EXPECT_EQ(At(180, 200), 0) << "the wall goes on";

  // No paper shows at the edges of slanted walls.
  SelectAll(page);
  DeleteSelection(page);
  add({0, 0, 500, 300}, kRed, 1);
  Add(kWall, {20, 60, 420, 200});
  EditStep step(page);
  step.Add(OpeningInWall({ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor}, {220, 130}, {220, 130},
                         page.State())
               .Clone());
  step.Commit();
  const QImage seen = Paint();
  for (int y = 100; y < 160; ++y)
    for (int x = 190; x < 250; ++x) EXPECT_LE(qGreen(seen.pixel(x, y)), 62) << x << ' ' << y;
}

TEST_F(FloorPlanTest, WindowsShowNoLensThatShowsThem) {
  Add(kWall, {20, 98, 320, 102});
  EditStep step(page);
  auto lens = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{60, 60, 200, 140});
  lens->m_lensOn = true;
  lens->m_lensScale = 2;
  step.Add(std::move(lens));
  step.Commit();
  Add(kWindow, {100, 96, 180, 104});
  EXPECT_EQ(At(110, 102), 0xFFFFFF);
}

TEST_F(FloorPlanTest, OpeningsClearAWallThatLiesALittleAside) {
  const ObjectId wall = Add(kWall, {20, 98, 320, 102});
  page.Select(wall);
  EditSelected(page, Kinds::All(), [](OutlineStyle& outline) { outline.m_outlineColor = kRed; });
  for (const int aside : {-4, 0, 4}) {
    const ObjectId window = Add(kWindow, {100, 96 + aside, 180, 104 + aside});
    for (int y = 94; y <= 106; ++y) EXPECT_TRUE(At(112, y) != kRed && At(112, y) != 0) << aside << ' ' << y;
    EXPECT_EQ(At(95, 100), kRed);
    EditStep step(page);
    step.Remove(window);
    step.Commit();
  }
}

TEST(FloorPlan, OpeningsAreCentredOnTheirWall) {
  constexpr ShapeIdentity kOpeningDoor{ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor},
      kOpeningWindow{ShapeCategory::FloorPlan, ShapeFamily::Walls, kWindow},
      kRecess{ShapeCategory::FloorPlan, ShapeFamily::Walls, 29};
  const PageState page;
  EXPECT_EQ(BoxInWall(kOpeningWindow, {100, 200}, {100, 200}, page), (Rect{62, 196, 138, 204}));
  EXPECT_EQ(BoxInWall(kOpeningWindow, {100, 200}, {150, 212}, page), (Rect{100, 196, 150, 204}));
  EXPECT_EQ(BoxInWall(kOpeningWindow, {100, 200}, {97, 130}, page), (Rect{96, 130, 104, 200}));
  EXPECT_EQ(BoxInWall(kOpeningDoor, {100, 200}, {160, 250}, page), (Rect{100, 196, 160, 204}));
  EXPECT_EQ(BoxInWall(kOpeningDoor, {100, 200}, {103, 260}, page), (Rect{96, 200, 104, 260}));
  EXPECT_EQ(BoxInWall(kRecess, {100, 200}, {100, 200}, page).bottom, 204);
}

TEST_F(FloorPlanTest, AClickPutsADoorAlongTheWall) {
  Add(kRoom, {20, 20, 220, 200});
  const ShapeIdentity door{ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor};
  const Rect level = BoxInWall(door, {100, 200}, {100, 200}, page.State());
  const Rect upright = BoxInWall(door, {220, 100}, {220, 100}, page.State());
  EXPECT_EQ(upright, BoxInWall(door, {220, upright.top}, {220, upright.bottom}, page.State()));
  EXPECT_EQ(level.Centre().x, 100);
  EXPECT_EQ(upright.Centre().y, 100);
  EXPECT_EQ(upright.Height(), level.Width());
  // The whole wall can be hit, not only its middle.
  EXPECT_EQ(BoxInWall(door, {100, 196}, {100, 196}, page.State()), level);
  EXPECT_EQ(BoxInWall(door, {224, 100}, {224, 100}, page.State()), upright);
  EXPECT_EQ(BoxInWall(door, {100, 204}, {160, 230}, page.State()).top, level.top);
  Add(kLattice, {20, 248, 320, 252});
  EXPECT_EQ(BoxInWall(door, {100, 246}, {100, 246}, page.State()).Centre().y, 250);
}

TEST_F(FloorPlanTest, DoorsOpenToTheSideOfTheMouse) {
  Add(kRoom, {20, 20, 220, 200});
  const ShapeIdentity door{ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor};
  struct Case {
    Point from, to;
    bool isInside;
  };
  for (const auto& [from, to, isInside] :
       {Case{{100, 18}, {100, 18}, false}, Case{{100, 22}, {100, 22}, true},
        Case{{100, 202}, {100, 202}, false}, Case{{100, 198}, {100, 198}, true},
        Case{{18, 100}, {18, 100}, false}, Case{{22, 100}, {22, 100}, true},
        Case{{222, 100}, {222, 100}, false}, Case{{218, 100}, {218, 100}, true},
        Case{{60, 20}, {140, 40}, true}, Case{{60, 20}, {140, 5}, false}}) {
    const CDrawObject opening = OpeningInWall(door, from, to, page.State());
    const RectF leaf = opening.BoundsIn({});
    EXPECT_EQ(RectF({20, 20, 200, 180}).Contains(leaf.Centre()), isInside) << to.x << ' ' << to.y;
  }
}

// From the wall into the room, from there to the wall, and across it.
TEST_F(FloorPlanTest, DoorsDrawnAsABoxLieInTheWallThatItMeets) {
  const ObjectId room = Add(kRoom, {20, 20, 220, 200});
  const ShapeIdentity door{ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor};
  struct Case {
    Point inWall, inRoom;
    int length;
  };
  for (const auto& [inWall, inRoom, length] :
       {Case{{60, 20}, {100, 80}, 40}, Case{{60, 20}, {120, 60}, 60}, Case{{60, 200}, {100, 140}, 40},
        Case{{20, 60}, {80, 100}, 40}, Case{{20, 60}, {60, 120}, 60}, Case{{220, 60}, {160, 100}, 40},
        Case{{60, 8}, {130, 40}, 70}, Case{{230, 60}, {205, 120}, 60}})
    for (const auto& [from, to] : {std::pair{inWall, inRoom}, {inRoom, inWall}}) {
      const CDrawObject opening = OpeningInWall(door, from, to, page.State());
      EXPECT_TRUE(StandsInWall(opening, *page.Find(room))) << from.x << ' ' << from.y;
      EXPECT_EQ(std::max(opening.m_rect.Width(), opening.m_rect.Height()), length);
      EXPECT_TRUE(RectF({20, 20, 200, 180}).Contains(opening.BoundsIn({}).Centre()))
          << from.x << ' ' << from.y;
    }
}

TEST_F(FloorPlanTest, ADoorBesideACornerLeavesTheCornerWhole) {
  Add(kRoom, {20, 20, 220, 200});
  const ShapeIdentity door{ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor};
  const auto boxAt = [&](Point at) { return BoxInWall(door, at, at, page.State()); };
  EXPECT_EQ(boxAt({30, 200}).left, 24);
  EXPECT_EQ(boxAt({210, 200}).right, 216);
  EXPECT_EQ(boxAt({220, 190}).bottom, 196);
}

TEST_F(FloorPlanTest, DoorsLieInTheWallsOfATurnedHouse) {
  const ShapeIdentity door{ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor};
  for (const int angle : {17, 330, 100}) {
    const ObjectId room = Add(kRoom, {100, 60, 340, 240}, kRed);
    page.Select(room);
    RotateSelection(page, angle);
    const QTransform toPage = page.Find(room)->ToPage();
    for (const auto& [wall, along] : {std::pair{PointF{220, 60}, PointF{1, 0}},
                                      {PointF{220, 240}, PointF{1, 0}},
                                      std::pair{PointF{100, 150}, PointF{0, 1}},
                                      {PointF{340, 150}, PointF{0, 1}}}) {
      const PointF inside = wall + (PointF{220, 150} - wall) * 0.04f;
      const Point click = Truncate(Mapped(toPage, inside));
      EditStep step(page);
      const CDiagramObject& opening = step.Add(OpeningInWall(door, click, click, page.State()).Clone());
      const PointF leaf = Mapped(toPage.inverted(), opening.BoundsIn({}).Centre());
      EXPECT_TRUE(ToFloat(page.Find(room)->m_rect).Contains(leaf)) << angle;
      step.Commit();
      const auto colourAt = [&](float way) {
        const PointF at = Mapped(toPage, wall + along * way);
        return At(qRound(at.x), qRound(at.y));
      };
      for (const float way : {-28.f, 0.f, 28.f}) EXPECT_EQ(colourAt(way), kRed) << angle << ' ' << way;
      for (const float way : {-50.f, 50.f}) EXPECT_NE(colourAt(way), kRed) << angle << ' ' << way;
    }
    SelectAll(page);
    DeleteSelection(page);
  }
}

TEST_F(FloorPlanTest, DoorsStayInTheirWall) {
  Add(kRoom, {20, 20, 220, 200});
  const ObjectId door = Add(kDoor, {60, 196, 140, 204});
  const auto gap = [&] { return WallGapOf(static_cast<const CDrawObject&>(*page.Find(door))).Bounds(); };
  const auto leaf = [&] { return page.Find(door)->BoundsIn({}); };
  const RectF before = gap(), leafBefore = leaf();
  ASSERT_GT(leafBefore.height, 2 * before.height);
  page.Select(door);
  for (const auto& change : std::initializer_list<std::function<void()>>{
           [&] { FlipSelection(page, Direction::Down); }, [&] { RotateSelection(page, 180); }}) {
    change();
    EXPECT_GT(std::abs(leaf().y - leafBefore.y), 20);
    EXPECT_NEAR(gap().x, before.x, 1);
    EXPECT_NEAR(gap().y, before.y, 1);
    page.Undo();
  }
}

TEST_F(FloorPlanTest, NamesStayInTheirRoomsWhenAPlanIsMirrored) {
  const ObjectId kitchen = Add(kRoom, {20, 20, 120, 200}), hall = Add(kRoom, {120, 20, 420, 200});
  const auto name = [&](const char* words, Point corner) {
    EditStep step(page);
    auto text = std::make_unique<CTextObject>();
    text->m_text = QString::fromLatin1(words);
    text->m_fontSize = 12;
    text->m_rect = {corner.x, corner.y, corner.x + 250, corner.y + 100};
    const ObjectId id = step.Add(std::move(text)).m_id;
    step.Commit();
    return id;
  };
  const ObjectId names[] = {name("Kitchen", {40, 100}), name("Hall", {260, 30})};
  SelectAll(page);
  const std::shared_ptr<const PageState> before = page.SharedState();
  for (const Direction direction : {Direction::Across, Direction::Down}) {
    FlipSelection(page, direction);
    for (const auto& [text, room] : {std::pair(names[0], kitchen), {names[1], hall}}) {
      const Rect words = Covering(page.Find(text)->SeenIn({}));
      EXPECT_TRUE(LiesWithin(words, page.Find(room)->GetBoundRect()));
    }
    FlipSelection(page, direction);
    for (const ObjectPtr& object : page.State().Objects())
      EXPECT_EQ(object->m_rect, before->Find(object->m_id)->m_rect);
  }
}

// Whatever stands in a room is taken by its middle, unless that is bare floor.
TEST_F(FloorPlanTest, ThingsAreTakenByTheirMiddle) {
  constexpr float kHand = 3;
  Add(kRoom, {0, 0, 1000, 1000});
  constexpr auto kPlan = ShapeCategory::FloorPlan;
  // There may stand a table between their sides.
  const QStringList open{"Corner sofa",        "Counter on three sides", "Corner partition",
                         "U-shaped partition", "Curved partition",       "L-shaped block"};
  for (int family = 11; family <= 18; ++family) {
    for (const ShapeRow& row : ShapeRows(static_cast<ShapeFamily>(family))) {
      if (!*row.name || !StandsOnFloors(row)) continue;
      for (const int angle : {0, 30, 90}) {
        EditStep step(page);
        const Point size = row.naturalSize;
        auto thing =
            std::make_unique<CDrawObject>(ShapeIdentity{kPlan, static_cast<ShapeFamily>(family), row.subKind},
                                          Rect{400, 400, 400 + size.x, 400 + size.y});
        thing->m_rotation = angle;
        const ObjectId id = step.Add(std::move(thing)).m_id;
        step.Show();
        const CDiagramObject& added = *page.Find(id);
        EXPECT_EQ(FindObjectAt(page.State(), added.Pivot(), kHand)->m_id == id, !open.contains(row.name))
            << row.name << angle;
      }
    }
  }
}

TEST_F(FloorPlanTest, OwnShapesAreTakenByTheirEmptyInside) {
  const ObjectId room = Add(kRoom, {20, 20, 420, 320});
  EditStep step(page);
  const auto add = [&step](const Rect& rect) {
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, rect);
    shape->m_fillOn = false;
    return step.Add(std::move(shape)).m_id;
  };
  add({0, 0, 500, 400});  // a frame around the plan
  const ObjectId cupboard = add({100, 100, 200, 140});
  step.Commit();
  EXPECT_EQ(FindObjectAt(page.State(), {300, 200})->m_id, room);
  EXPECT_EQ(FindObjectAt(page.State(), {150, 120})->m_id, cupboard);
}

TEST_F(FloorPlanTest, ADragFromTheBareFloorFramesWhatStandsThere) {
  const ObjectId room = Add(kRoom, {20, 20, 420, 320});
  using enum PressMeaning::Drag;
  EXPECT_EQ(MeaningOfPress(page, {200, 100}, 0, false, false).drag, Move);
  Add(kWall, {60, 200, 160, 204});
  page.SelectNone();
  const PressMeaning floor = MeaningOfPress(page, {200, 100}, 0, false, false);
  EXPECT_EQ(floor.drag, RubberBand);
  EXPECT_EQ(floor.onClick.current, room);
  EXPECT_EQ(MeaningOfPress(page, {200, 21}, 0, false, false).drag, Move) << "its wall";
}

TEST_F(FloorPlanTest, DoorsStayOpenWhicheverWallCameLast) {
  const auto isOpen = [&] { return At(100, 200) == 0xFFFFFF; };
  const ObjectId room = Add(kRoom, {20, 200, 220, 280});
  const ObjectId door = Add(kDoor, {60, 196, 140, 204});
  const ObjectId elsewhere = Add(kWindow, {100, 236, 180, 244});
  const ObjectId next = Add(kRoom, {20, 20, 220, 200});
  EXPECT_TRUE(isOpen());
  Add(kWall, {20, 198, 220, 202});
  EXPECT_TRUE(isOpen());
  for (const ObjectId& wall : {room, next}) {
    page.Select(wall);
    StackSelection(page, Stacking::PageFront);
    EXPECT_TRUE(isOpen());
    EXPECT_EQ(FindObjectAt(page.State(), {100, 200})->m_id, door);
  }
  page.Select(door);
  StackSelection(page, Stacking::PageBack);
  EXPECT_TRUE(isOpen());
  EXPECT_EQ(FindObjectAt(page.State(), {110, 180})->m_id, door) << "below its leaf";
  // What lies elsewhere is nobody's business.
  EXPECT_LT(page.State().PositionOf(elsewhere), page.State().PositionOf(next));
}

TEST_F(FloorPlanTest, NewFloorsGoBelowWhatStandsThere) {
  const ObjectId ground = Add(kRoom, {20, 20, 220, 200}), wall = Add(kWall, {20, 98, 220, 102}),
                 window = Add(kWindow, {100, 96, 180, 104}), tiles = Add(4, {90, 60, 200, 180});
  const auto place = [&](const ObjectId& id) { return page.State().PositionOf(id); };
  EXPECT_LT(place(ground), place(tiles));
  EXPECT_LT(place(tiles), place(wall));
  EXPECT_LT(place(wall), place(window));
  const ObjectId yard = Add(4, {0, 0, 300, 280}), carpet = Add(4, {18, 18, 222, 202});
  EXPECT_LT(place(yard), place(ground)) << "around the house";
  EXPECT_LT(place(ground), place(carpet)) << "over the room";
  const ObjectId inner = Add(kWall, {400, 98, 500, 102});
  Add(kRoom, {600, 20, 700, 200});
  const ObjectId neighbour = Add(kRoom, {400, 20, 604, 200});
  EXPECT_LT(place(neighbour), place(inner)) << "though it reaches into the wall of the next room";
}

TEST_F(FloorPlanTest, UnitedRoomsKeepTheirWallsAndDoors) {
  const ObjectId left = Add(kRoom, {20, 20, 220, 200}, kRed);
  Add(kDoor, {60, 196, 140, 204});
  const ObjectId right = Add(kRoom, {220, 20, 420, 200}, kRed);
  const ColorRef wall = At(300, 198);
  page.Select(Selection{{left, right}, right});
  ASSERT_EQ(ShapeSelection(page, Shaping::Unite), QString());
  EXPECT_EQ(At(220, 100), kRed) << "one room";
  for (const int y : {198, 200, 202}) {
    EXPECT_EQ(At(300, y), wall);
    EXPECT_EQ(At(100, y), kRed) << "the door";
  }
  EXPECT_TRUE(IsRoom(*page.Current()));
  const ShapeIdentity door{ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor};
  const Rect upright = BoxInWall(door, {420, 100}, {420, 100}, page.State());
  EXPECT_GT(upright.Height(), upright.Width());
  EXPECT_EQ(BoxInWall(door, {220, 20}, {220, 20}, page.State()).Centre().x, 220) << "where the rooms met";
  EditSelected(page, Kinds::All(), [](FillStyle& fill) {
    QImage planks(30, 30, QImage::Format_RGB32);
    planks.fill(qRgb(180, 120, 40));
    for (int y = 0; y < 30; ++y) planks.setPixel(7, y, 0);
    fill.m_fillKind = FillKind::Texture;
    fill.m_textureFile = PictureFile(QStringLiteral("planks.png"), planks);
  });
  const QImage floor = Paint();
  for (int x = 70; x < 130; ++x) EXPECT_EQ(floor.pixel(x, 198), floor.pixel(x, 100)) << x;
}

TEST_F(FloorPlanTest, CurvesAreRoomsWhereTheyWereMadeOfThem) {
  const ObjectId name = Add(kWindow, {100, 60, 160, 80});
  EditStep step(page);
  const auto add = [&step](const Rect& rect) {
    auto ring = std::make_unique<CDrawObject>(ShapeIdentity{}, rect);
    ring->m_outlineWidth = 8;
    return step.Add(std::move(ring)).m_id;
  };
  const ObjectId left = add({60, 20, 160, 120}), right = add({120, 20, 220, 120});
  step.Commit();
  page.Select(Selection{{left, right}, left});
  ASSERT_EQ(ShapeSelection(page, Shaping::Unite), QString());
  EXPECT_FALSE(IsRoom(*page.Current())) << "a thick line is no wall";
  EXPECT_GT(page.State().PositionOf(page.Selected().current), page.State().PositionOf(name));
  const ObjectId room = Add(kRoom, {200, 20, 300, 120});
  page.Select(Selection{{page.Selected().current, room}, room});
  ASSERT_EQ(ShapeSelection(page, Shaping::Unite), QString());
  EXPECT_TRUE(IsRoom(*page.Current()));
  EXPECT_FALSE(WriteDocument({{}, {{page.SharedState(), {}}}, 0}).contains("isRoom"))
      << "older files lack it";
}

TEST_F(FloorPlanTest, DoorsAndWallsStayAsThickInAGroup) {
  for (const bool isUnited : {false, true}) {
    const ObjectId room = Add(kRoom, {20, 20, 120, 100}, kRed);
    if (isUnited) {
      page.Select(Selection{{room, Add(kRoom, {60, 20, 120, 100}, kRed)}, room});
      ASSERT_EQ(ShapeSelection(page, Shaping::Unite), QString());
    }
    Add(kDoor, {50, 96, 90, 104});
    Add(kDoor, {116, 40, 124, 80});
    SelectAll(page);
    for (const auto& [width, height] : {std::pair{300, 240}, {50, 40}, {400, 240}}) {
      EditStep step(page);
      ResizeObjects(step, page.SelectedObjects(), {20, 20, 20 + width, 20 + height});
      step.Commit();
      for (const ObjectPtr& object : page.State().Objects()) {
        if (IsRoom(*object)) continue;
        const RectF gap = WallGapOf(static_cast<const CDrawObject&>(*object)).Bounds();
        EXPECT_EQ(std::min(gap.width, gap.height), 10) << width;
        EXPECT_GT(std::max(gap.width, gap.height), std::min(width, height) / 4) << width;
      }
      EXPECT_TRUE(std::ranges::any_of(page.State().Objects(),
                                      [](const ObjectPtr& object) { return IsRoom(*object); }));
    }
    DeleteSelection(page);
  }
}

// Plain, L- and T-shaped, turned and united rooms, with a window in each piece of wall.
TEST_F(FloorPlanTest, WindowsGoWithTheirPieceOfWall) {
  constexpr int kTurned = 0, kAskew = -1, kUnited = -2;
  for (const int kind : {kRoom, 2, 3, kTurned, kAskew, kUnited}) {
    const ObjectId first = Add(std::max(kind, kRoom), {100, 100, 300, 260});
    page.Select(first);
    if (kind == kTurned) RotateSelection(page, 90);
    if (kind == kAskew) RotateSelection(page, 30);
    if (kind == kUnited) {
      page.Select(Selection{{first, Add(kRoom, {300, 100, 380, 190})}, first});
      ASSERT_EQ(ShapeSelection(page, Shaping::Unite), QString());
    }
    const ObjectId room = page.Selected().current;
    const VectorPath wall = WallOf(*page.Find(room));
    std::vector<ObjectId> windows;
    for (const Segment& piece : wall.Segments()) {
      const Point at = Truncate((piece.from + piece.to) * 0.5f);
      EditStep step(page);
      windows.push_back(
          step.Add(std::make_unique<CDrawObject>(OpeningInWall(
                       {ShapeCategory::FloorPlan, ShapeFamily::Walls, kWindow}, at, at, page.State())))
              .m_id);
      step.Commit();
    }
    page.Select(room);
    const auto pull = [&](const Rect& way) {
      const Rect from = PlaceOf(page.SelectedObjects()).frame;
      EditStep step(page);
      ResizeObjects(
          step, page.SelectedObjects(),
          {from.left + way.left, from.top + way.top, from.right + way.right, from.bottom + way.bottom});
      step.Commit();
    };
    const auto places = [&] {
      std::vector<PointF> middles;
      for (const ObjectId& window : windows)
        middles.push_back(WallGapOf(static_cast<const CDrawObject&>(*page.Find(window))).Bounds().Centre());
      return middles;
    };
    const std::vector<PointF> before = places();
    pull({0, 0, 40, 0});
    pull({0, 0, -40, 0});
    for (size_t i = 0; i < before.size(); ++i) EXPECT_LE(Distance(places()[i], before[i]), 2) << kind;
    for (const Rect& way : {Rect{0, 0, 40, 0}, {-30, 0, 0, 0}, {0, -50, 0, 60}, {0, 0, -150, -120}}) {
      pull(way);
      const VectorPath now = WallOf(*page.Find(room));
      for (const PointF middle : places())
        EXPECT_TRUE(now.IsOnLine(middle, 3)) << kind << ' ' << way.left << ' ' << way.right;
    }
    SelectAll(page);
    DeleteSelection(page);
  }
}

// The bathroom and the bedroom beside it, which share a wall.
TEST_F(FloorPlanTest, WindowsGoWithSeveralRooms) {
  const ObjectId left = Add(kRoom, {100, 100, 200, 200}), right = Add(kRoom, {200, 100, 350, 200});
  const std::array openings{Add(kDoor, {196, 130, 204, 170}), Add(kWindow, {120, 196, 160, 204}),
                            Add(kWindow, {260, 196, 300, 204}), Add(kWindow, {346, 130, 354, 170})};
  page.Select(Selection{{left, right}, left});
  for (const Rect& frame : {Rect{100, 100, 350, 260}, {100, 100, 600, 260}, {100, 100, 350, 200}}) {
    EditStep step(page);
    ResizeObjects(step, page.SelectedObjects(), frame);
    step.Commit();
    for (const ObjectId& id : openings) {
      const auto& opening = static_cast<const CDrawObject&>(*page.Find(id));
      EXPECT_TRUE(StandsInWall(opening, *page.Find(left)) || StandsInWall(opening, *page.Find(right)))
          << frame.right << ' ' << frame.bottom;
    }
  }
}

TEST_F(FloorPlanTest, ASketchBelowARoomCanBeSeen) {
  const ObjectId sketch = Add(4, {0, 0, 400, 300});
  page.Select(Add(kRoom, {20, 20, 220, 200}, kRed));
  EXPECT_EQ(At(100, 100), kRed);
  EditSelected(page, Kinds::All(), [](FillStyle& fill) { fill.m_fillOn = false; });
  EXPECT_NE(At(100, 100), kRed);
  EXPECT_EQ(FindObjectAt(page.State(), {100, 100})->m_id, sketch);
}

TEST_F(FloorPlanTest, NewThingsFollowTheScaleOfThePlan) {
  constexpr ShapeIdentity kNewRoom{ShapeCategory::FloorPlan, ShapeFamily::Walls, kRoom},
      kNewDoor{ShapeCategory::FloorPlan, ShapeFamily::Walls, kDoor};
  EXPECT_EQ(SizeInPlan(kNewRoom, 50), (Point{302, 227}));
  EXPECT_EQ(SizeInPlan(kNewRoom, 1), (Point{302, 227}));
  EXPECT_EQ(SizeInPlan(kNewRoom, 100), (Point{151, 114}));
  EXPECT_EQ(SizeInPlan(kNewDoor, 100), (Point{38, 8})) << "walls are as thick in every plan";
  {
    EditStep step(page);
    step.Properties().drawingScale = 100;
    step.Commit();
  }
  page.Select(Add(kRoom, {20, 20, 220, 200}));
  ApplyTextureFillToSelection(page, {});
  EXPECT_EQ(page.Current()->m_textureScaleX, 0.5f);
}

TEST_F(FloorPlanTest, WallsKeepTheirDirectionInAGroup) {
  const ObjectId room = Add(kRoom, {20, 20, 420, 320});
  struct Case {
    const char* name;
    Rect frame;
    bool isLevel;
    bool isUpright;
    ObjectId id = {};
  };
  Case cases[] = {{"lying", {20, 98, 320, 102}, true, false},
                  {"standing", {98, 100, 102, 300}, false, true},
                  {"short and standing", {198, 100, 202, 108}, false, true},
                  {"slanted", {200, 200, 300, 207}, false, false},
                  {"steep", {400, 200, 408, 300}, false, false}};
  Selection all{{room}, room};
  for (Case& wall : cases) all.ids.insert(wall.id = Add(kWall, wall.frame));
  page.Select(all);
  GroupSelection(page);
  const auto resize = [&](int width, int height) {
    EditStep step(page);
    ResizeObjects(step, page.SelectedObjects(), {20, 20, 20 + width, 20 + height});
    step.Commit();
  };
  for (const Point size : {Point{566, 424}, {1600, 1200}, {200, 150}, {100, 300}, {400, 300}}) {
    resize(size.x, size.y);
    for (const Case& wall : cases) {
      const auto& shape = static_cast<const CDrawObject&>(*page.Find(wall.id));
      const RectF line =
          Placed(FindShapeRow(shape.m_family, shape.m_subKind)->paint.wallLine, shape).Bounds();
      EXPECT_EQ(line.height == 0, wall.isLevel) << wall.name << size.x;
      EXPECT_EQ(line.width == 0, wall.isUpright) << wall.name << size.x;
    }
  }
  for (const Case& wall : cases) {
    const Rect now = page.Find(wall.id)->m_rect;
    EXPECT_EQ(now.Width(), wall.frame.Width()) << wall.name;
    EXPECT_EQ(now.Height(), wall.frame.Height()) << wall.name;
  }
}

TEST_F(FloorPlanTest, OpeningsGoWithWhatIsArranged) {
  const ObjectId first = Add(kRoom, {20, 20, 120, 120}), second = Add(kRoom, {140, 40, 240, 140}),
                 third = Add(kRoom, {240, 40, 340, 140}), last = Add(kRoom, {400, 20, 480, 120}),
                 door = Add(kDoor, {150, 136, 190, 144}), shared = Add(kDoor, {236, 70, 244, 110});
  const auto places = [&](int Rect::*side) {
    return std::tuple(page.Find(second)->m_rect.*side, page.Find(door)->m_rect.*side,
                      page.Find(shared)->m_rect.*side);
  };
  page.Select(door);
  EditSelected(page, Kinds::All(), [](CDiagramObject& object) { object.m_locked = true; });
  const QSet<ObjectId> rooms{first, second, third, last};
  for (const QSet<ObjectId>& openings : {QSet<ObjectId>(), {door, shared}}) {
    page.Select(Selection{rooms + openings, first});
    AlignSelection(page, Alignment::Top);
    EXPECT_EQ(places(&Rect::top), std::tuple(20, 116, 50));
    page.Undo();
    EXPECT_EQ(places(&Rect::top), std::tuple(40, 136, 70));
    // The shared door goes with one of its rooms.
    SpaceSelection(page, Direction::Across);
    EXPECT_EQ(places(&Rect::left), std::tuple(146, 156, 242));
    page.Undo();
  }
  // The door also opens a room that stays.
  page.Select(Selection{{first, second}, first});
  AlignSelection(page, Alignment::Top);
  EXPECT_EQ(places(&Rect::top), std::tuple(20, 116, 70));
  page.Undo();
  // A door comes to the middle of its wall.
  page.Select(Selection{{second, door}, second});
  AlignSelection(page, Alignment::CentreAcross);
  EXPECT_EQ(places(&Rect::left), std::tuple(140, 170, 236));
}

// One of them also opens a room that stays.
TEST_F(FloorPlanTest, OpeningsGoWithARoomThatIsTurnedOrMirrored) {
  const ObjectId room = Add(kRoom, {100, 100, 300, 200});
  Add(kRoom, {300, 100, 400, 200});
  const ObjectId door = Add(kDoor, {120, 196, 160, 204}), shared = Add(kDoor, {296, 130, 304, 170});
  const auto middleOf = [&](const ObjectId& id) { return Truncate(page.Find(id)->Pivot()); };
  page.Select(room);
  FlipSelection(page, Direction::Across);
  EXPECT_EQ(middleOf(door), (Point{260, 200}));
  FlipSelection(page, Direction::Down);
  EXPECT_EQ(middleOf(door), (Point{260, 100}));
  page.Undo();
  RotateSelection(page, 90);
  EXPECT_EQ(middleOf(room), (Point{200, 150}));
  EXPECT_EQ(middleOf(door), (Point{150, 210}));
  EXPECT_EQ(middleOf(shared), (Point{300, 150}));
  // There it still opens that wall, and goes on with it.
  for (int i = 0; i < 3; ++i) RotateSelection(page, 90);
  EXPECT_EQ(middleOf(door), (Point{260, 200}));
}
