#include <QClipboard>
#include <QStatusBar>

#include "EditingFixture.h"
#include "document/editing/LayerEditing.h"
#include "view/ToolOptions.h"
#include "view/WorkBeside.h"

namespace {

// With its only layer locked, or hidden.
class ClosedLayersTest : public EditingTest, public testing::WithParamInterface<bool> {
protected:
  void CloseLayers() {
    GetParam() ? SetLayerLocked(ActivePage(), 0, true) : SetLayerVisible(ActivePage(), 0, false);
    m_state = ActivePage().SharedState();
    ActivePage().SelectNone();
  }
  void ExpectNothing(const std::string& what) {
    EXPECT_EQ(ActivePage().SharedState(), m_state) << what;
    EXPECT_EQ(frame.statusBar()->currentMessage(), "Nothing was added: all layers are hidden or locked.")
        << what;
    frame.statusBar()->clearMessage();
  }

  std::shared_ptr<const PageState> m_state;
};

}  // namespace

INSTANTIATE_TEST_SUITE_P(LockedOrHidden, ClosedLayersTest, testing::Bool());

TEST_P(ClosedLayersTest, ToolsAddNothingAndSayWhy) {
  CloseLayers();
  std::vector<ShapeIdentity> drawn{{ShapeCategory::Shapes, ShapeFamily::Basic, 1}};
  for (int kind = 1; kind <= 11; ++kind) drawn.push_back({ShapeCategory::Curves, {}, kind});
  for (const ShapeIdentity& identity : drawn) {
    frame.Tools().shapeToDraw = identity;
    View().SetTool(ToolId::Draw);
    // An arc or a Bezier curve comes with the second or third point.
    for (const PointF at : {PointF{100, 100}, {200, 160}, {260, 90}}) Drag(at, {at.x + 30, at.y + 40});
    ExpectNothing("curve or shape " + std::to_string(identity.subKind));
  }
  View().SetTool(ToolId::Text);
  Drag({100, 100}, {200, 160});
  ExpectNothing("text");
}

TEST_P(ClosedLayersTest, CommandsAddNothing) {
  CancelsDialogs dialogs;
  FillPage();
  CloseLayers();
  for (const Command* command : EditingCommands()) {
    frame.RunCommand(command->id);
    WaitForWorkBeside(frame);
    dialogs.CloseAll();
    View().SetTool(ToolId::Select);
    EXPECT_EQ(ActivePage().State().Objects(), m_state->Objects()) << command->text;
  }
  CloseLayers();
  // What another test left there would be pasted in its place.
  QGuiApplication::clipboard()->clear();
  frame.Document().CopyToAppClipboard(m_state->Objects()[0]);
  frame.RunCommand(CommandId::Paste);
  ExpectNothing("Paste");
}
