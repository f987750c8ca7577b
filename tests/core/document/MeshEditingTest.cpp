/*
 * Turns curves into colour meshes and edits their rows, columns, colours and intensity through the
 * page. MeshPage supplies a selected curve between two small shapes; a test converts it, picks a
 * node or patch where the command needs one, runs the command and reads the grid of the current
 * object. Edits replace objects on the page instead of changing them, so the mesh is fetched again
 * after each one. The pick is part of the page's selection and decides which commands are
 * possible.
 */
#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/MeshEditing.h"
#include "objects/curve/CurveObject.h"
#include "objects/mesh/MeshColours.h"
#include "objects/shape/DrawObject.h"

namespace {

// Has little green, while the curve's fill is mostly green, so a painted pixel tells which of the
// two it shows.
constexpr ColorRef kRed = MakeColorRef(220, 30, 30);

// A page with one curve of these figures, selected and filled.
struct MeshPage {
  explicit MeshPage(const VectorPath& path) {
    auto curve = std::make_unique<CCurveObject>(path);
    curve->m_fillOn = true;
    curve->m_fillColor = MakeColorRef(10, 200, 30);
    curve->m_outlineWidth = 3;
    EditStep step(page);
    // The shapes before and after put the curve at position 1, where a change of order would show,
    // and give SelectAll three objects to convert.
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{300, 0, 310, 10}));
    step.Select(step.Add(std::move(curve)).m_id);
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{400, 0, 410, 10}));
    step.Commit();
  }
  // The cast is unchecked, so this may be called only once the current object is a mesh.
  const CMeshObject& Mesh() const { return static_cast<const CMeshObject&>(*page.Current()); }
  void Pick(MeshPick::Kind kind, int row, int column) { page.PickOfMesh({kind, row, column}); }

  Page page;
};

// RectF takes a width and height, whereas Rect takes edges: {20, 30, 100, 60} here becomes {20,
// 30, 120, 90} as a Rect.
VectorPath Box(const RectF& box) {
  VectorPath path;
  path.AddRectangle(box);
  return path;
}

}  // namespace

TEST(MeshEditing, TurnsACurveIntoAMeshInItsPlace) {
  MeshPage test(Box({20, 30, 100, 60}));
  const ObjectId curve = test.page.Current()->m_id;
  // An empty text means success; otherwise it holds the reason for refusing.
  EXPECT_EQ(ConvertToMesh(test.page), QString());
  ASSERT_EQ(test.page.Current()->m_objectKind, ObjectKind::Mesh);
  const CMeshObject& mesh = test.Mesh();
  EXPECT_EQ(test.page.State().PositionOf(mesh.m_id), 1);
  EXPECT_EQ(mesh.m_rect, (Rect{20, 30, 120, 90}));
  EXPECT_EQ(mesh.m_fillColor, MakeColorRef(10, 200, 30));
  EXPECT_EQ(mesh.m_outlineWidth, 3);
  // Four sides of two segments each.
  EXPECT_EQ(mesh.Grid().Outline().Points().size(), 25u);
  // A new mesh has two by two patches and so three by three nodes, counted row by row. Number 4 is
  // the middle one, at 20 + 100 / 2 = 70 on the page.
  EXPECT_EQ(mesh.PageGrid().Nodes()[4].at.x, 70);
  // A single undo brings the curve back with its old id, so the conversion is one step.
  test.page.Undo();
  EXPECT_EQ(test.page.Current()->m_id, curve);
}

TEST(MeshEditing, SaysWhyAnObjectCantBecomeAMesh) {
  VectorPath ring = Box({0, 0, 100, 100}), parts = Box({0, 0, 40, 40}), lined = Box({0, 0, 100, 100}), fine;
  // A second closed figure is refused both inside the first and beside it, while the open line
  // added to the third path does no harm.
  ring.Append(Box({30, 30, 40, 40}));
  parts.Append(Box({60, 60, 40, 40}));
  lined.AddLine({0, 0}, {50, 50});
  // A zigzag between heights 0 and 3, in which each line starts where the last one ended. With the
  // two sides that close it, the figure has over 200 segments, too many for a mesh.
  for (int i = 0; i < 200; ++i)
    fine.AddLine({static_cast<float>(i), i % 2 * 3.f}, {static_cast<float>(i + 1), (i + 1) % 2 * 3.f});
  fine.AddLine({200, 0}, {200, 100});
  fine.CloseFigure();
  const struct {
    const char* name;
    VectorPath path;
    bool becomesMesh;
  } cases[] = {
      {"hole", ring, false}, {"parts", parts, false}, {"inner line", lined, true}, {"points", fine, false}};
  for (const auto& [name, path, becomesMesh] : cases) {
    SCOPED_TRACE(name);
    MeshPage test(path);
    // A refusal must not leave an edit behind, so the number may change only when a mesh was made.
    const int lastEdit = test.page.LastEdit();
    EXPECT_EQ(ConvertToMesh(test.page).isEmpty(), becomesMesh);
    EXPECT_EQ(test.page.Current()->m_objectKind == ObjectKind::Mesh, becomesMesh);
    EXPECT_EQ(test.page.LastEdit() == lastEdit, !becomesMesh);
  }
}

TEST(MeshEditing, OffersOnlyWhatChangesSomething) {
  MeshPage test(Box({0, 0, 100, 100}));
  ConvertToMesh(test.page);
  // Reads the object and the pick at each call, so the answers follow the edits made in between.
  const auto can = [&](MeshEdit edit) {
    return CanEditMesh(test.page.Current(), test.page.Selected().mesh, edit);
  };
  using enum MeshEdit;
  // Nothing is picked and no node has a colour yet, so none of these has anything to work on.
  for (const MeshEdit edit :
       {AddCross, AddRow, DeleteRow, DeleteColumn, ColourRow, RemoveColour, ClearColours})
    EXPECT_FALSE(can(edit)) << static_cast<int>(edit);
  // Intensity belongs to the mesh as a whole and needs no pick.
  EXPECT_TRUE(can(HoldRowsLonger));

  // Row 1 lies between the outer rows 0 and 2 and can go, but column 0 is an edge and has to stay.
  // The node has no colour yet that could be spread along its row.
  test.Pick(MeshPick::Kind::Node, 1, 0);
  EXPECT_TRUE(can(DeleteRow));
  EXPECT_FALSE(can(DeleteColumn));
  EXPECT_FALSE(can(ColourRow));
  EXPECT_TRUE(ColourPickedOfMesh(test.page, kRed));
  EXPECT_TRUE(can(ColourRow));
  EditMesh(test.page, ColourRow);
  // The whole row has the colour now, so doing it again would change nothing.
  EXPECT_FALSE(can(ColourRow));
  // Row 1, column 2 of three columns of nodes: 1 * 3 + 2 = 5.
  EXPECT_TRUE(test.Mesh().Grid().Nodes()[5].hasColour);

  // The same patch stays picked, so that a command can be repeated.
  test.Pick(MeshPick::Kind::Patch, 0, 1);
  // The cross makes three by three patches of two by two, and the row then makes four by three.
  EditMesh(test.page, AddCross);
  EditMesh(test.page, AddRow);
  EXPECT_EQ(test.Mesh().Grid().Rows(), 4);
  EXPECT_EQ(test.Mesh().Grid().Columns(), 3);
  EXPECT_EQ(test.page.Selected().mesh, (MeshPick{MeshPick::Kind::Patch, 0, 1}));
  test.Pick(MeshPick::Kind::Node, 1, 1);
  EditMesh(test.page, DeleteCross);
  // The picked node went with its row and column, so the pick is cleared.
  EXPECT_EQ(test.page.Selected().mesh, MeshPick());
  // Three by two patches are left, which have 4 * 3 nodes.
  EXPECT_EQ(test.Mesh().Grid().Nodes().size(), 12u);
}

TEST(MeshEditing, CountsEveryPressOfIntensity) {
  MeshPage test(Box({0, 0, 100, 100}));
  ConvertToMesh(test.page);
  const std::array<MeshHold, 2> before = test.Mesh().Grid().Holds();
  for (int i = 0; i < 3; ++i) EditMesh(test.page, MeshEdit::HoldRowsLonger);
  EXPECT_EQ(test.Mesh().Grid().Hold(MeshAxis::Rows), (MeshHold{6, -2}));
  // The amounts in this test fit k / (|k| + 4) after k presses: 3 / 7 here and -1 / 5 below. Each
  // press therefore adds less than the one before, and the amount stays below 1.
  EXPECT_NEAR(test.Mesh().Grid().Hold(MeshAxis::Rows).Amount(), 3.0 / 7, 1e-9);
  for (int i = 0; i < 3; ++i) EditMesh(test.page, MeshEdit::HoldRowsShorter);
  // Compared exactly, so pressing back as often must return to the very start without rounding.
  EXPECT_EQ(test.Mesh().Grid().Holds(), before);
  EditMesh(test.page, MeshEdit::HoldColumnsShorter);
  EXPECT_NEAR(test.Mesh().Grid().Hold(MeshAxis::Columns).Amount(), -1.0 / 5, 1e-9);
}

TEST(MeshEditing, TheIntensityOfAllMeshesButTheNodesOfOne) {
  MeshPage test(Box({0, 0, 100, 100}));
  SelectAll(test.page);
  ASSERT_EQ(ConvertToMesh(test.page), QString());
  const auto changed = [&](MeshEdit edit) {
    // Holding the old pointers keeps those objects alive, so a new object can't turn up at an old
    // address and be taken for unchanged.
    const std::vector<ObjectPtr> before = test.page.State().Objects();
    EditMesh(test.page, edit);
    return std::ranges::count_if(test.page.State().Objects(),
                                 [&](const ObjectPtr& mesh) { return !std::ranges::count(before, mesh); });
  };
  EXPECT_EQ(changed(MeshEdit::HoldRowsLonger), 3);
  test.Pick(MeshPick::Kind::Node, 1, 0);
  // A pick names a node of the current mesh only, so the other two stay as they are although they
  // are selected.
  EXPECT_EQ(changed(MeshEdit::DeleteRow), 1);
  EXPECT_EQ(test.page.Selected().mesh, MeshPick());
}

// Every effect that meshes take shows the colour of the only node that has one.
TEST(MeshEditing, KeepsItsColoursUnderEffects) {
  // The first entry does nothing and shows that the colour is there before any effect is applied.
  const std::pair<const char*, void (*)(Page&)> effects[] = {
      {"none", [](Page&) {}},
      {"shadow", [](Page& page) { ApplyShadowSettings(page, {}); }},
      {"inner shadow", [](Page& page) { ApplyInnerShadow(page, {}); }},
      {"cast shadow", [](Page& page) { ApplyCastShadow(page, {}); }},
      {"reflection", [](Page& page) { ApplyReflection(page, {}); }},
      {"soft bevel", [](Page& page) { ApplyBevelEffect(page, {.style = 1}); }},
      {"relief", [](Page& page) { ApplyBevelEffect(page, {.style = 2}); }},
      {"ring", [](Page& page) { ApplyBevelEffect(page, {.style = 5}); }},
      {"plate", [](Page& page) { ApplyBevelEffect(page, {.style = 7}); }},
      {"faces", [](Page& page) { ApplyBevelEffect(page, {.style = 8}); }},
  };
  for (const auto& [name, apply] : effects) {
    SCOPED_TRACE(name);
    MeshPage test(Box({10, 10, 100, 100}));
    ConvertToMesh(test.page);
    // The middle node lies at 10 + 50 = 60 both ways, which is the pixel read below.
    test.Pick(MeshPick::Kind::Node, 1, 1);
    ColourPickedOfMesh(test.page, kRed);
    const ObjectPtr before = test.page.SelectedObjects().front();
    apply(test.page);
    // A replaced object proves that the effect was taken and not refused. The view compares the
    // letters of the name, where plain pointers would compare addresses.
    EXPECT_EQ(test.page.Current() != before.get(), QByteArrayView(name) != "none");
    QImage image(160, 220, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    QPainter painter(&image);
    Canvas canvas(painter);
    test.page.Current()->Draw(canvas, test.page.State());
    painter.end();
    const QRgb middle = image.pixel(60, 60);
    // The limits leave room for an effect to shade the red of 220 and green of 30, but the green
    // fill and the white ground both fail them.
    EXPECT_GT(qRed(middle), 180);
    EXPECT_LT(qGreen(middle), 90);
  }
}
