#include "document/EditStep.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/ImageEditing.h"
#include "objects/base/FillHandles.h"
#include "objects/base/WarpHandles.h"
#include "ui/view/ViewFixture.h"

namespace {

class HandleToolsTest : public ViewTest {};

// What the view was asked to paint.
class PaintedParts : public QObject {
public:
  explicit PaintedParts(QWidget& widget) { widget.installEventFilter(this); }
  bool eventFilter(QObject*, QEvent* event) override {
    if (event->type() == QEvent::Paint) all += static_cast<QPaintEvent*>(event)->region();
    return false;
  }
  QRegion all;
};

}  // namespace

TEST_F(HandleToolsTest, HandlesOfGradientsAreDraggedAndColoured) {
  const ObjectId id = AddShape({100, 100, 300, 200});
  ActivePage().Select(id);
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  frame.RunCommand(CommandId::ActiveFill);
  ASSERT_EQ(View().CurrentToolId(), ToolId::ActiveFill);
  EXPECT_EQ(ActivePage().SharedState(), before) << "nothing has been dragged yet";
  const PointF end = FillAsShown(*ActivePage().Find(id)).m_fillHandleEnd;
  Drag(end, end + PointF{0, 60});
  EXPECT_NEAR(ActivePage().Find(id)->m_fillHandleEnd.y, end.y + 60, 1.5);
  EXPECT_TRUE(View().CurrentTool().TakeColor(0x00FF00));
  EXPECT_EQ(ActivePage().Find(id)->m_fillColor, 0x00FF00u);
  // Beside them the press selects.
  Click({150, 150});
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
}

// The first drag would make it a gradient.
TEST_F(HandleToolsTest, PhotosInShapesHaveNoHandles) {
  const ObjectId id = AddShape({100, 100, 300, 200});
  ActivePage().Select(id);
  frame.RunCommand(CommandId::ActiveFill);
  const PointF end = FillAsShown(*ActivePage().Find(id)).m_fillHandleEnd;
  QImage photo(20, 10, QImage::Format_RGB32);
  photo.fill(Qt::red);
  EditStep step(ActivePage());
  FillWithPicture(step.Modify(id), PictureFile("photo.png", photo), {100, 100, 300, 200});
  step.Commit();
  QApplication::processEvents();
  EXPECT_FALSE(frame.Action(CommandId::ActiveFill)->isEnabled());
  Drag(end, end + PointF{0, 60});
  EXPECT_EQ(ActivePage().Find(id)->m_fillKind, FillKind::Texture);
}

TEST_F(HandleToolsTest, EnvelopesAndCornersBendTheObjectInOneStep) {
  struct Case {
    CommandId command;
    PointF from;
    PointF to;
  };
  constexpr Case kCases[] = {{CommandId::EnvelopeFree, {300, 100}, {340, 60}},
                             {CommandId::EnvelopeFree, {305, 95}, {340, 60}},
                             {CommandId::PerspectiveWarp, {300, 100}, {340, 60}},
                             {CommandId::Skew, {200, 100}, {230, 100}}};
  for (const Case& row : kCases) {
    const ObjectId id = AddShape({100, 100, 300, 200});
    ActivePage().Select(id);
    frame.RunCommand(row.command);
    const RectF before = ActivePage().Find(id)->OutlinePath()->Bounds();
    Drag(row.from, row.to);
    EXPECT_EQ(View().CurrentToolId(), ToolId::CornerWarp) << "not resized with the arrow";
    EXPECT_GT(ActivePage().Find(id)->OutlinePath()->Bounds().Right(), before.Right() + 20)
        << static_cast<int>(row.command);
    ActivePage().Undo();
    EXPECT_EQ(ActivePage().Find(id)->OutlinePath()->Bounds(), before) << static_cast<int>(row.command);
    View().ResetToolState();
  }
}

TEST_F(HandleToolsTest, CornersOfWhatIsSkewedDontResizeIt) {
  const ObjectId id = AddShape({100, 100, 300, 200});
  ActivePage().Select(id);
  frame.RunCommand(CommandId::Skew);
  const RectF before = ActivePage().Find(id)->OutlinePath()->Bounds();
  Drag({300, 100}, {340, 60});
  EXPECT_EQ(ActivePage().Find(id)->OutlinePath()->Bounds(), before);
  EXPECT_EQ(View().CurrentToolId(), ToolId::CornerWarp);
}

TEST_F(HandleToolsTest, TheObjectStaysMarkedWhenItsBendIsUndone) {
  ActivePage().Select(AddShape({100, 100, 300, 200}));
  View().WaitForPicture();
  const QImage marked = View().viewport()->grab().toImage();
  frame.RunCommand(CommandId::PerspectiveWarp);
  ActivePage().Undo();
  View().WaitForPicture();
  EXPECT_EQ(View().CurrentToolId(), ToolId::CornerWarp);
  EXPECT_EQ(View().viewport()->grab().toImage(), marked);
}

// The handles of turned objects may lie far beside what one sees of them.
TEST_F(HandleToolsTest, PulledHandlesArePaintedWhereverTheyLie) {
  const ObjectId id = AddShape({150, 20, 250, 120});
  EditStep step(ActivePage());
  auto& heart = static_cast<CDrawObject&>(step.Modify(id));
  heart.m_subKind = 17;
  heart.m_rotation = 45;
  step.Commit();
  ActivePage().Select(id);
  frame.RunCommand(CommandId::EnvelopeFree);
  constexpr int kBottomRight = 4;
  const auto handle = [&] {
    const CDiagramObject& shape = *ActivePage().Find(id);
    return Mapped(HandlesToPage(shape), shape.m_envelopePoints[kBottomRight]);
  };
  const PointF from = handle(), to = from + PointF{0, 200};
  Press(from);
  MoveTo(Between(from, to, 0.9f));
  View().WaitForPicture();
  QApplication::processEvents();
  PaintedParts painted(*View().viewport());
  MoveTo(to);
  View().WaitForPicture();
  QApplication::processEvents();
  EXPECT_NEAR(Distance(handle(), to), 0, 2);
  EXPECT_TRUE(painted.all.contains(At(to)));
  Release(to);
}

TEST_F(HandleToolsTest, OneObjectIsBentAndOthersAreToldWhyNot) {
  const ObjectId a = AddShape({100, 100, 200, 200}), b = AddShape({300, 100, 400, 200});
  const auto isOffered = [&](CommandId command, const Selection& selection) {
    ActivePage().Select(selection);
    QApplication::processEvents();
    const QAction& action = *frame.Action(command);
    EXPECT_NE(action.isEnabled(), action.statusTip().contains("single shape")) << action.text().toStdString();
    EXPECT_NE(action.isEnabled(), action.toolTip().contains("single shape")) << action.text().toStdString();
    return action.isEnabled();
  };
  for (const CommandId command : {CommandId::Skew, CommandId::PerspectiveWarp, CommandId::EnvelopeArc}) {
    EXPECT_FALSE(isOffered(command, {{a, b}, a}));
    GroupSelection(ActivePage());
    EXPECT_FALSE(isOffered(command, {{a, b}, a}));
    EXPECT_TRUE(isOffered(command, {{a}, a}));
    frame.RunCommand(command);
    EXPECT_EQ(ActivePage().Find(b)->m_cornerMode, CornerMode::Off);
    EXPECT_EQ(ActivePage().Find(b)->m_envelopeMode, EnvelopeMode::Off);
    while (ActivePage().CanUndo() && ActivePage().Find(a)->IsGrouped()) ActivePage().Undo();
  }
}

// As far from their middle, counted in pixels.
TEST_F(HandleToolsTest, HandlesAreAsLargeAtEveryZoom) {
  const ObjectId id = AddShape({100, 100, 300, 200});
  for (const CommandId command :
       {CommandId::EnvelopeFree, CommandId::PerspectiveWarp, CommandId::ActiveFill}) {
    ActivePage().Select(id);
    frame.RunCommand(command);
    const CDiagramObject& object = *ActivePage().Find(id);
    const PointF handle =
        command == CommandId::ActiveFill ? FillAsShown(object).m_fillHandleEnd : PointF{300, 200};
    for (const double zoom : {0.25, 1.0, 4.0}) {
      View().SetZoom(zoom);
      const auto isHandle = [&](double pixels) {
        const PointF at = handle + PointF{View().PageLength(pixels), 0};
        return View().CurrentTool().CursorAt(at).shape() == Qt::SizeAllCursor;
      };
      EXPECT_TRUE(isHandle(3)) << static_cast<int>(command) << ' ' << zoom;
      EXPECT_FALSE(isHandle(12)) << static_cast<int>(command) << ' ' << zoom;
    }
    View().ResetToolState();
  }
}

TEST_F(HandleToolsTest, BlendIsDraggedFromObjectToObject) {
  const ObjectId first = AddShape({50, 50, 100, 100}), second = AddShape({300, 50, 350, 100});
  ActivePage().Select(first);
  frame.RunCommand(CommandId::Blend);
  Drag({75, 75}, {325, 75});
  EXPECT_TRUE(ActivePage().Find(first)->m_blendStart);
  EXPECT_TRUE(ActivePage().Find(second)->m_blendEnd);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  // The drag says what is meant: nothing need be selected.
  ActivePage().Select(Selection{});
  QApplication::processEvents();
  EXPECT_TRUE(frame.Action(CommandId::Blend)->isEnabled());
}
