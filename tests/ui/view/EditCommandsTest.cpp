#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QMimeData>
#include <QTimer>
#include <QTreeWidget>

#include "SameDocument.h"
#include "ViewFixture.h"
#include "document/editing/GroupEditing.h"
#include "objects/ObjectFactory.h"
#include "objects/curve/CurveObject.h"
#include "panes/Pane.h"
#include "view/commands/ArrangeCommands.h"
#include "view/commands/ConnectorCommands.h"
#include "view/commands/CurveCommands.h"
#include "view/commands/EditCommands.h"
#include "view/commands/FillCommands.h"
#include "view/commands/NodeCommands.h"
#include "view/commands/ShapeCommands.h"
#include "view/commands/ShapingCommands.h"

namespace {

constexpr int kUndo = 57643, kRedo = 57644, kCut = 952, kCopy = 32996, kPaste = 32997, kDelete = 33016,
              kGetStyle = 768, kApplyStyle = 769;

class EditCommandsTest : public ViewTest {
protected:
  // Two overlapping shapes, then one object of every kind that there is, and a group of two.
  void FillPage() {
    EditStep step(ActivePage(), QStringLiteral("Fill"));
    for (const Rect& rect : {Rect{100, 100, 180, 160}, Rect{150, 130, 210, 220}, Rect{300, 290, 330, 320},
                             Rect{300, 400, 340, 450}, Rect{350, 410, 420, 470}}) {
      auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, rect);
      shape->m_fillOn = true;
      shape->m_effectKind = EffectKind::SoftShadow;
      m_ids.push_back(step.Add(std::move(shape)).m_id);
    }
    for (int kind = 1; kind <= 11; ++kind) {
      std::unique_ptr<CDiagramObject> object = MakeObject(static_cast<ObjectKind>(kind));
      if (!object) continue;
      if (auto* curve = dynamic_cast<CCurveObject*>(object.get()))
        curve->SetPagePath(OpenLine(), CurveKind::Polyline);
      else
        object->MoveResizeTo({500, 40 * kind, 560, 40 * kind + 30});
      m_ids.push_back(step.Add(std::move(object)).m_id);
    }
    step.Commit();
    ActivePage().Select(Selection{{m_ids[3], m_ids[4]}, m_ids[3]});
    GroupSelection(ActivePage());
  }

  static VectorPath OpenLine() {
    VectorPath line;
    line.AddLines(std::array{PointF{400, 100}, PointF{450, 130}, PointF{420, 180}});
    return line;
  }

  std::vector<Selection> Selections() const {
    std::vector<Selection> selections{Selection{{m_ids[0], m_ids[1]}, m_ids[1]},
                                      Selection{{m_ids[0], m_ids[1], m_ids[2]}, m_ids[0]}};
    Selection all;
    for (const ObjectId& id : m_ids) {
      selections.push_back({{id}, id});
      all.ids.insert(id);
    }
    all.current = m_ids[0];
    selections.push_back(all);
    return selections;
  }

  std::vector<ObjectId> m_ids;
};

// Whatever asks is answered with Cancel.
class CancelsDialogs {
public:
  CancelsDialogs() {
    QObject::connect(&m_timer, &QTimer::timeout, [] {
      if (QWidget* dialog = QApplication::activeModalWidget()) dialog->close();
    });
    m_timer.start(1);
  }

private:
  QTimer m_timer;
};

}  // namespace

TEST_F(EditCommandsTest, EveryEditIsOneStepAndComesBackExactly) {
  const CancelsDialogs cancelsDialogs;
  FillPage();
  Page& page = ActivePage();
  page.Select(m_ids[0]);
  frame.RunCommand(kCopy);
  frame.RunCommand(kGetStyle);
  const std::shared_ptr<const PageState> start = page.SharedState();
  QSet<int> changing;
  for (const auto group : {ArrangeCommands(), ConnectorCommands(), CurveCommands(), EditCommands(),
                           FillCommands(), NodeCommands(), ShapeCommands(), ShapingCommands()}) {
    for (const Command& command : group) {
      if (command.id == kUndo || command.id == kRedo) continue;
      for (const Selection& selection : Selections()) {
        page.Select(selection);
        frame.Document().SetModified(false);
        frame.RunCommand(command.id);
        const std::shared_ptr<const PageState> changed = page.SharedState();
        if (changed == start) continue;
        changing.insert(command.id);
        EXPECT_TRUE(frame.Document().IsModified()) << command.text;
        ASSERT_TRUE(ComesBackTheSame(frame.Document().Contents(), {600, 500})) << command.text;
        page.Undo();
        ASSERT_EQ(page.SharedState(), start) << command.text;
        EXPECT_EQ(page.Selected(), selection) << command.text;
        page.Redo();
        EXPECT_EQ(page.SharedState(), changed) << command.text;
        page.Undo();
        if (command.id == kCut) {
          page.Select(m_ids[0]);
          frame.RunCommand(kCopy);
        }
      }
    }
  }
  constexpr int kRotateWithMouse = 955, kUnlock = 721;
  for (const Command& command : ArrangeCommands()) {
    const bool changesHere = command.id != kRotateWithMouse && command.id != kUnlock;
    EXPECT_EQ(changing.contains(command.id), changesHere) << command.text;
  }
  for (const int id : {kCut, kPaste, kDelete, kApplyStyle}) EXPECT_TRUE(changing.contains(id)) << id;
}

TEST_F(EditCommandsTest, StyleGoesToWhatIsClicked) {
  const ObjectId red = AddShape({100, 100, 200, 200}), green = AddShape({300, 100, 400, 200}, 0x00FF00);
  ActivePage().Select(red);
  frame.RunCommand(kGetStyle);
  EXPECT_EQ(View().CurrentToolId(), ToolId::ApplyStyle);
  Click({350, 150});
  EXPECT_EQ(ActivePage().Find(green)->m_fillColor, 0x0000FFu);
}

TEST_F(EditCommandsTest, CopyGivesAPictureToOtherPrograms) {
  ActivePage().Select(AddShape({100, 100, 200, 150}));
  frame.RunCommand(kCopy);
  const QMimeData& data = *QApplication::clipboard()->mimeData();
  EXPECT_EQ(data.data(QStringLiteral("image/x-emf")).mid(40, 4), " EMF");
  const auto picture = data.imageData().value<QImage>();
  EXPECT_EQ(picture.pixelColor(picture.rect().center()), QColor(Qt::red));
  EXPECT_EQ(picture.pixelColor(0, 0).alpha(), 0);
}

// A group is taken by its handles as one object.
TEST_F(EditCommandsTest, GroupsAreResizedAsOneRightAfterGrouping) {
  const ObjectId first = AddShape({100, 100, 200, 200}), second = AddShape({200, 200, 300, 300});
  ActivePage().Select(Selection{{first, second}, first});
  GroupSelection(ActivePage());
  Drag({300, 300}, {500, 300});
  EXPECT_EQ(RectOf(second), (Rect{300, 200, 500, 300}));
}

TEST_F(EditCommandsTest, LayerPaneFollowsThePage) {
  const std::unique_ptr<Pane> pane(FindPaneDescriptor(2207)->make(frame));
  pane->show();
  auto* list = pane->findChild<QTreeWidget*>(QStringLiteral("1080"));
  pane->findChild<QAbstractButton*>(QStringLiteral("1081"))->click();
  QApplication::processEvents();
  ASSERT_EQ(list->topLevelItemCount(), 2);
  const auto click = [&](int row, int column) {
    const QRect cell = list->visualRect(list->model()->index(row, column));
    QTest::mouseClick(list->viewport(), Qt::LeftButton, {}, cell.center());
    QApplication::processEvents();
  };
  click(1, 2);
  EXPECT_EQ(ActivePage().Properties().currentLayer, 1);
  click(0, 0);
  EXPECT_FALSE(ActivePage().Properties().layers[0].visible);
  EXPECT_EQ(ActivePage().Properties().currentLayer, 0);
  click(1, 1);
  EXPECT_TRUE(ActivePage().Properties().layers[1].locked);
  pane->findChild<QAbstractButton*>(QStringLiteral("1004"))->click();
  QApplication::processEvents();
  EXPECT_EQ(list->topLevelItemCount(), 1);
}
