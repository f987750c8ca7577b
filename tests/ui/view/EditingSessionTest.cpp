#include <map>
#include <random>

#include "EditingFixture.h"
#include "Seed.h"
#include "platform/Settings.h"
#include "ui/AnyTool.h"
#include "view/InplaceEditor.h"
#include "view/WorkBeside.h"

namespace {

// Somebody who does anything that can be done with mouse, keys and menus, in any order. Whatever it was, Undo
// and Redo must bring back exactly the page that was there.
class EditingSessionTest : public EditingTest {
protected:
  // A page as it was after an edit.
  struct Moment {
    std::shared_ptr<const PageState> state;
    QByteArray bytes;
  };
  // What the page's own history must agree with.
  struct Model {
    std::vector<Moment> moments;
    size_t now = 0;
  };

  EditingSessionTest() : m_commands(EditingCommands()) {
    frame.resize(700, 600);
    FillPage();
    Begin(ActivePage());
    frame.Document().InsertPage(1);
    Begin(ActivePage());
    frame.Document().SetActivePage(0);
  }

  int Random(int count) { return static_cast<int>(m_random() % static_cast<unsigned>(count)); }

  void Begin(Page& page) {
    page.Reset(page.SharedState());
    m_models[&page] = {{{page.SharedState(), BytesOf(page.SharedState())}}, 0};
  }

  // One action of the user is at most one edit, which can come from work beside the window.
  template <class Action>
  void Do(Action action) {
    Page& page = ActivePage();
    action();
    WaitForWorkBeside(frame);
    Model& model = m_models[&page];
    if (page.SharedState() == model.moments[model.now].state) return;
    // A new text frame that nobody wrote in leaves no trace.
    if (model.now > 0 && page.SharedState() == model.moments[model.now - 1].state)
      return model.moments.resize(model.now--);
    model.moments.resize(++model.now);
    model.moments.push_back({page.SharedState(), BytesOf(page.SharedState())});
    if (model.now <= static_cast<size_t>(CurrentSettings().undoSteps)) return;
    model.moments.erase(model.moments.begin());
    --model.now;
  }

  void GoThroughHistory(CommandId command) {
    Page& page = ActivePage();
    // With nothing to bring back it only ends typing that went on beside another selection, and a new frame
    // that nobody wrote in goes with that.
    if (command == CommandId::Redo && !page.CanRedo()) EndTyping();
    Model& model = m_models[&page];
    if (command == CommandId::Undo && model.now > 0) --model.now;
    if (command == CommandId::Redo && model.now + 1 < model.moments.size()) ++model.now;
    frame.RunCommand(command);
    const Moment& moment = model.moments[model.now];
    ASSERT_EQ(page.SharedState(), moment.state);
    ASSERT_EQ(BytesOf(page.SharedState()), moment.bytes);
    ASSERT_EQ(page.CanUndo(), model.now > 0);
    ASSERT_EQ(page.CanRedo(), model.now + 1 < model.moments.size());
  }

  // Before actions that would do so themselves and then go on.
  void EndTyping() {
    Do([] { CInplaceEditor::CommitCurrent(); });
  }

  // --- What the user does ---

  void SelectSome() {
    const std::vector<ObjectPtr>& objects = ActivePage().State().Objects();
    Selection selection;
    for (int i = Random(4); i >= 0 && !objects.empty(); --i) {
      selection.current = objects[static_cast<size_t>(Random(static_cast<int>(objects.size())))]->m_id;
      selection.ids.insert(selection.current);
    }
    ActivePage().Select(selection);
  }

  QPoint Anywhere() {
    const QSize window = View().viewport()->size();
    return {Random(window.width()), Random(window.height())};
  }

  void UseMouse() {
    constexpr std::array kKeys{Qt::NoModifier, Qt::NoModifier, Qt::ShiftModifier, Qt::ControlModifier};
    QWidget* window = View().viewport();
    const Qt::KeyboardModifiers keys = kKeys[static_cast<size_t>(Random(kKeys.size()))];
    // Half of the time on the current object or its handles, else anywhere.
    const CDiagramObject* current = ActivePage().Current();
    const QRectF box = current ? View().ToDeviceRect(current->GetBoundRect()) : QRectF();
    const QPointF onObject(box.x() + box.width() * Random(3) / 2, box.y() + box.height() * Random(3) / 2);
    QPoint at = current && Random(2) ? onObject.toPoint() : Anywhere();
    QTest::mousePress(window, Qt::LeftButton, keys, at);
    for (int moves = Random(4); moves > 0; --moves) {
      at = Random(2) ? Anywhere() : at + QPoint(Random(60) - 30, Random(60) - 30);
      QTest::mouseMove(window, at);
    }
    if (Random(8) == 0) QTest::keyClick(&View(), Qt::Key_Escape);
    QTest::mouseRelease(window, Qt::LeftButton, keys, at);
    // Ends a curve that would go on with the next click.
    QTest::keyClick(&View(), Qt::Key_Return);
  }

  void ChooseTool() { Random(2) ? View().SetTool(ToolId::Select) : TakeAnyTool(frame, m_random); }

  void HoldArrowKey() {
    // Else it would be one step with the one held before.
    emit View().PageChanged();
    const int key = Qt::Key_Left + Random(4);
    const Qt::KeyboardModifiers keys = Random(3) ? Qt::NoModifier : Qt::ShiftModifier;
    for (int i = 0; i <= Random(4); ++i) {
      QKeyEvent press(QEvent::KeyPress, key, keys, QString(), i > 0);
      QCoreApplication::sendEvent(&View(), &press);
    }
  }

  void TypeSomewhere() {
    EndTyping();
    Do([&] {
      View().SetTool(Random(2) ? ToolId::Text : ToolId::Select);
      QTest::mouseClick(View().viewport(), Qt::LeftButton, {}, Anywhere());
    });
    Do([&] {
      if (QWidget* editor = View().findChild<CInplaceEditor*>()) QTest::keyClicks(editor, "a b");
      CInplaceEditor::CommitCurrent();
    });
  }

  void DeleteSomeOfMany() {
    const std::vector<ObjectPtr>& objects = ActivePage().State().Objects();
    Selection old;
    for (size_t i = 0; i + 20 < objects.size(); ++i) old.ids.insert(objects[i]->m_id);
    ActivePage().Select(old);
    Do([&] { frame.RunCommand(CommandId::Delete); });
  }

  void Act() {
    switch (Random(20)) {
      case 0:
      case 1:
      case 2:
        return GoThroughHistory(CommandId::Undo);
      case 3:
      case 4:
        return GoThroughHistory(CommandId::Redo);
      case 5:
        return Do([&] { ChooseTool(); });
      case 6:
        // Who types moves the caret.
        EndTyping();
        return Do([&] { HoldArrowKey(); });
      case 7:
        return Random(4) ? SelectSome() : TypeSomewhere();
      case 8:
        return Do([&] { View().SetZoom(0.5 * (1 + Random(5))); });
      case 9:
        EndTyping();
        if (Random(4) == 0) frame.Document().SetActivePage(Random(2));
        return;
      case 10:
      case 11:
      case 12:
      case 13:
        EndTyping();
        return Do([&] { UseMouse(); });
      default:
        SelectSome();
        const Command* command = m_commands[static_cast<size_t>(Random(static_cast<int>(m_commands.size())))];
        if (command->id == CommandId::Undo || command->id == CommandId::Redo) return;
        SCOPED_TRACE(command->text);
        Do([&] { frame.RunCommand(command->id); });
    }
  }

  std::mt19937 m_random{FirstSeed()};
  const std::vector<const Command*> m_commands;
  std::map<const Page*, Model> m_models;
};

}  // namespace

TEST_F(EditingSessionTest, ComesBackExactlyWhateverWasDone) {
  constexpr int kActions = 5000;
  constexpr size_t kManyObjects = 60;
  CancelsDialogs dialogs;
  for (int i = 0; i < kActions && !HasFatalFailure(); ++i) {
    SCOPED_TRACE(i);
    Act();
    dialogs.CloseAll();
    if (ActivePage().State().Objects().size() > kManyObjects) DeleteSomeOfMany();
    if (i % 20 == 0) QApplication::processEvents();
  }
}
