/*
 * Drives the main window with mouse and commands and compares the shape's rectangle after each
 * stage. The stages build on each other: the moved rectangle is what Redo must bring back and what
 * the saved file must hold.
 */
#include <gtest/gtest.h>

#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

#include "app/MainFrame.h"
#include "document/EditStep.h"
#include "view/WorkBeside.h"

namespace {

void Drag(CMainFrame& frame, PointF from, PointF to) {
  CKaliqView& view = frame.View();
  const QPoint start = view.ToDevice(from).toPoint(), end = view.ToDevice(to).toPoint();
  QTest::mousePress(view.viewport(), Qt::LeftButton, {}, start);
  QTest::mouseMove(view.viewport(), (start + end) / 2);
  QTest::mouseMove(view.viewport(), end);
  QTest::mouseRelease(view.viewport(), Qt::LeftButton, {}, end);
}

}  // namespace

// One plain shape through the whole program: drawn, moved, undone, saved and opened.
TEST(OneShape, LivesThroughTheWholeProgram) {
  CMainFrame frame;
  frame.resize(1000, 800);
  frame.show();
  frame.View().SetTool(ToolId::Draw);
  Drag(frame, {100, 100}, {200, 160});

  Page& page = frame.ActivePage();
  ASSERT_EQ(page.State().Objects().size(), 1u);
  EXPECT_EQ(page.Current()->m_rect, (Rect{100, 100, 200, 160}));
  EXPECT_TRUE(frame.Document().IsModified());

  {
    EditStep step(page);
    // The next drag starts at {150, 130}, the middle of the shape, far from its outline.
    step.Modify(page.Current()->m_id).m_fillOn = true;
    step.Commit();
  }
  frame.View().ResetToolState();
  Drag(frame, {150, 130}, {180, 150});
  // The drag went 30 across and 20 down: 100 + 30 = 130 and 160 + 20 = 180.
  EXPECT_EQ(page.Current()->m_rect, (Rect{130, 120, 230, 180}));
  // The fill was committed as a step of its own, so one Undo takes back just the move.
  frame.RunCommand(CommandId::Undo);
  EXPECT_EQ(page.Current()->m_rect, (Rect{100, 100, 200, 160}));
  frame.RunCommand(CommandId::Redo);
  EXPECT_EQ(page.Current()->m_rect, (Rect{130, 120, 230, 180}));

  const QTemporaryDir folder;
  const QString path = folder.filePath("shape.kqf");
  ASSERT_EQ(frame.Document().SaveAs(path), QString());
  EXPECT_FALSE(frame.Document().IsModified());
  // Empties the page, so the shape found at the end has to come from the file.
  frame.Document().StartNew();
  ASSERT_TRUE(frame.ActivePage().State().Objects().empty());
  frame.OpenDocumentFile(path);
  WaitForWorkBeside(frame);
  ASSERT_EQ(frame.ActivePage().State().Objects().size(), 1u);
  EXPECT_EQ(frame.ActivePage().State().Objects()[0]->m_rect, (Rect{130, 120, 230, 180}));
}
