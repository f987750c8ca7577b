#include "ViewFixture.h"
#include "objects/curve/CurveObject.h"

using CurveCommandsTest = ViewTest;

TEST_F(CurveCommandsTest, ShapeTheSelectionAndUndo) {
  const ObjectId first = AddShape({100, 100, 200, 200}), second = AddShape({150, 150, 250, 250}, 0x00FF00);
  ActivePage().Select(Selection{{first, second}, second});
  frame.RunCommand(CommandId::Unite);
  ASSERT_EQ(ActivePage().State().Objects().size(), 1u);
  EXPECT_EQ(ColorAt({120, 120}), QColor(Qt::red));
  EXPECT_EQ(ColorAt({230, 230}), QColor(Qt::red));
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(ColorAt({230, 230}), QColor(0, 255, 0));

  frame.RunCommand(CommandId::Subtract);
  EXPECT_EQ(ColorAt({120, 120}), QColor(Qt::red));
  EXPECT_EQ(ColorAt({180, 180}), QColor(Qt::white));
  frame.RunCommand(CommandId::Undo);
  ActivePage().Select(first);
  frame.RunCommand(CommandId::ConvertToCurve);
  EXPECT_EQ(ActivePage().Current()->m_objectKind, ObjectKind::Curve);
  EXPECT_EQ(ColorAt({120, 120}), QColor(Qt::red));
}

TEST_F(CurveCommandsTest, OpenCurvesAreClickedOnTheirLine) {
  EditStep step(ActivePage());
  const ObjectId line =
      step.Add(std::make_unique<CCurveObject>(CurveKind::Polyline,
                                              std::vector<PointF>{{100, 100}, {200, 100}, {200, 200}}))
          .m_id;
  step.Commit();
  Click({180, 120});
  EXPECT_TRUE(ActivePage().Selected().ids.isEmpty());
  Click({150, 102});
  EXPECT_TRUE(ActivePage().Selected().Contains(line));
}
