#include <QColorDialog>

#include "ViewFixture.h"
#include "document/NativeFile.h"
#include "document/Selecting.h"
#include "objects/mesh/MeshObject.h"
#include "objects/text/TextObject.h"
#include "ui/ModalDialog.h"
#include "view/Workspace.h"

namespace {

constexpr ColorRef kRed = MakeColorRef(200, 20, 20), kYellow = MakeColorRef(250, 220, 60);

class MeshToolTest : public ViewTest {
protected:
  MeshToolTest() {
    AddShape({100, 100, 300, 300}, MakeColorRef(230, 240, 220));
    Click({200, 200});
    frame.RunCommand(CommandId::MeshFill);
  }
  const MeshGrid& Grid() { return static_cast<const CMeshObject&>(*ActivePage().Current()).Grid(); }
  const MeshPick& Pick() { return ActivePage().Selected().mesh; }
  // As the colour strip does.
  void Choose(ColorRef color) { EXPECT_TRUE(View().CurrentTool().TakeColor(color)); }
};

}  // namespace

TEST_F(MeshToolTest, ShadesAShape) {
  ASSERT_EQ(ActivePage().Current()->m_objectKind, ObjectKind::Mesh);
  ASSERT_EQ(View().CurrentToolId(), ToolId::Mesh);
  EXPECT_FALSE(View().CurrentTool().TakeColor(kRed));
  Click({200, 200});
  Choose(kRed);
  // A patch.
  Click({240, 160});
  EXPECT_TRUE(Pick().IsPatch());
  Choose(kYellow);
  EXPECT_EQ(Grid().Nodes()[2].colour, kYellow);
  const ColorRef fill = ActivePage().Current()->m_fillColor;
  InDialogThenOk([](QDialog& dialog) {
    static_cast<QColorDialog&>(dialog).setCurrentColor(ToQColor(kRed, 255));
  });
  frame.RunCommand(CommandId::SolidFill);
  EXPECT_NE(Grid().Nodes()[2].colour, kYellow) << "by menu, too";
  EXPECT_EQ(ActivePage().Current()->m_fillColor, fill);

  // A row and a column through the place; on a line of nodes only the one that crosses it.
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({250, 150}));
  Release({250, 150});
  EXPECT_EQ(Grid().Rows(), 3);
  EXPECT_EQ(Grid().Columns(), 3);
  ASSERT_TRUE(Pick().IsNode());
  const PointF added = Grid().Nodes()[Grid().NodeIndex(Pick().row, Pick().column)].at;
  EXPECT_LT(Distance(added, {150, 50}), 2);
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({150, 200}));
  Release({150, 200});
  EXPECT_EQ(Grid().Rows(), 3);
  EXPECT_EQ(Grid().Columns(), 4);
  frame.RunCommand(CommandId::AddMeshRow);
  EXPECT_EQ(Grid().Rows(), 4);

  // The middle node has its place where it was clicked; the outline goes along with one at the border.
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  Drag({200, 200}, {210, 220});
  EXPECT_TRUE(Pick().IsNode());
  const int middle = Grid().NodeIndex(Pick().row, Pick().column);
  EXPECT_EQ(Grid().Nodes()[middle].at, (PointF{110, 120}));
  Drag({300, 200}, {330, 200});
  EXPECT_EQ(ActivePage().Current()->m_rect.right, 330);
  Press({330, 200});
  MoveTo({380, 200});
  QTest::keyClick(&View(), Qt::Key_Escape);
  EXPECT_EQ(ActivePage().Current()->m_rect.right, 330);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Mesh);
  frame.RunCommand(CommandId::Undo);
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ActivePage().SharedState(), before);

  // The same after saving and opening.
  const QImage shown = View().viewport()->grab().toImage();
  const QByteArray file = WriteDocument({{}, {{ActivePage().SharedState(), {}}}, 0});
  const ReadResult read = ReadDocument(file);
  const auto& mesh = static_cast<const CMeshObject&>(*read.contents.pages[0].state->Objects()[0]);
  EXPECT_EQ(mesh.Grid(), Grid());
  while (ActivePage().CanUndo()) frame.RunCommand(CommandId::Undo);
  EXPECT_TRUE(ActivePage().State().Objects().empty());
}

TEST_F(MeshToolTest, GoesOnWithAnotherMesh) {
  const ObjectId first = ActivePage().Current()->m_id;
  frame.RunCommand(CommandId::SelectionTool);
  AddShape({400, 100, 500, 200});
  Click({450, 150});
  frame.RunCommand(CommandId::MeshFill);
  EXPECT_NE(ActivePage().Current()->m_id, first);
  Click({140, 140});
  EXPECT_EQ(ActivePage().Current()->m_id, first);
  EXPECT_TRUE(Pick().IsPatch());
  // The key takes away the row and the column of a node, and never the mesh while one is picked.
  Click({200, 200});
  frame.RunCommand(CommandId::Delete);
  ASSERT_TRUE(ActivePage().Current());
  EXPECT_EQ(Grid().Rows(), 1);
  Click({100, 100});
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_EQ(ActivePage().Current()->m_id, first);
}

// A text was clicked last; the points of the topmost mesh or curve show all the same.
TEST_F(MeshToolTest, WorksOnOneOfSeveral) {
  frame.RunCommand(CommandId::Undo);
  const ObjectId top = AddShape({400, 100, 500, 200});
  EditStep step(ActivePage());
  step.Add(std::make_unique<CTextObject>());
  step.Commit();
  SelectAll(ActivePage());
  const auto expect = [&](ToolId tool) {
    EXPECT_EQ(View().CurrentToolId(), tool);
    EXPECT_EQ(ActivePage().Selected().current, top);
    EXPECT_EQ(ActivePage().Selected().ids.size(), 3);
  };
  frame.RunCommand(CommandId::MeshFill);
  expect(ToolId::Mesh);
  frame.RunCommand(CommandId::Undo);
  frame.RunCommand(CommandId::ConvertToCurve);
  EXPECT_EQ(ActivePage().Current()->m_objectKind, ObjectKind::Text);
  frame.RunCommand(CommandId::ReversePath);
  expect(ToolId::EditNodes);
}

TEST_F(MeshToolTest, ARightClickBesideTheMeshIsForWhatLiesThere) {
  const ObjectId mesh = ActivePage().Current()->m_id, other = AddShape({400, 400, 500, 500});
  ActivePage().Select(mesh);
  const auto click = [&](PointF at) {
    QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At(at));
    return ActivePage().Selected().current;
  };
  EXPECT_EQ(click({200, 200}), mesh);
  EXPECT_TRUE(Pick().IsNode());
  EXPECT_EQ(click({450, 450}), other);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
}
