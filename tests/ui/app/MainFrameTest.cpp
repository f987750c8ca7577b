#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QComboBox>
#include <QContextMenuEvent>
#include <QDialog>
#include <QDialogButtonBox>
#include <QDockWidget>
#include <QDoubleSpinBox>
#include <QLabel>
#include <QLineEdit>
#include <QMenu>
#include <QMessageBox>
#include <QMimeData>
#include <QPushButton>
#include <QScrollArea>
#include <QTest>
#include <QToolBar>
#include <QTreeWidget>
#include <QVBoxLayout>

#include "app/MainFrame.h"
#include "app/RulerView.h"
#include "controls/ButtonQx.h"
#include "controls/Icons.h"
#include "controls/Looks.h"
#include "controls/PaneDrawer.h"
#include "dialogs/text/TextDialogs.h"
#include "document/EditStep.h"
#include "document/editing/LayerEditing.h"
#include "document/editing/TextEditing.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/TextObject.h"
#include "panes/Pane.h"
#include "platform/Settings.h"
#include "ui/ModalDialog.h"
#include "view/InplaceEditor.h"

namespace {

void Show(CMainFrame& frame, QSize size = {1366, 730}) {
  frame.resize(size);
  frame.show();
  QApplication::processEvents();
}

QDockWidget* Dock(CMainFrame& frame, const char* name) { return frame.findChild<QDockWidget*>(name); }

void Draw(CMainFrame& frame) {
  EditStep step(frame.ActivePage());
  const ObjectId id = step.Add(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{10, 10, 90, 90})).m_id;
  step.Commit();
  frame.ActivePage().Select(id);
}

void ClickPin(const QWidget& pane) {
  pane.parentWidget()->findChild<CButtonQx*>({}, Qt::FindDirectChildrenOnly)->click();
  QTest::qWait(10);
}

}  // namespace

class MainFrameTest : public testing::Test {
protected:
  MainFrameTest() { UserConfiguration().clear(); }
  ~MainFrameTest() override { UserConfiguration().clear(); }
};

TEST_F(MainFrameTest, FitsSmallWindows) {
  CMainFrame frame;
  Show(frame);
  EXPECT_EQ(frame.size(), QSize(1366, 730));
  const QWidget* last = frame.findChild<QWidget*>("33740");
  ASSERT_TRUE(last);
  EXPECT_FALSE(last->visibleRegion().isEmpty()) << "the toolbox scrolls";
  // A window at double scale.
  EXPECT_LE(frame.minimumSizeHint().width(), 683);
  EXPECT_LE(frame.minimumSizeHint().height(), 384);
}

TEST_F(MainFrameTest, ActionsFollowTheSelection) {
  CMainFrame frame;
  Show(frame);
  EXPECT_FALSE(frame.Action(CommandId::Shadow)->isEnabled());
  // What applies a pane's settings goes with the command that shows it.
  const auto* apply = frame.ShowPane(PaneId::Bevel)->findChild<QWidget*>("1899");
  EXPECT_FALSE(apply->isEnabled());
  Draw(frame);
  QApplication::processEvents();
  EXPECT_TRUE(frame.Action(CommandId::Bevel)->isEnabled());
  EXPECT_TRUE(apply->isEnabled());
  EXPECT_TRUE(frame.Action(CommandId::SelectionTool)->isChecked());
}

TEST_F(MainFrameTest, RemembersItsPanes) {
  {
    CMainFrame frame;
    Show(frame);
    EXPECT_TRUE(Dock(frame, "QuickPropertyPane"));
    EXPECT_FALSE(Dock(frame, "ShadowPane"));
    Draw(frame);
    frame.RunCommand(CommandId::DropShadow);
    ASSERT_TRUE(Dock(frame, "ShadowPane"));
    frame.addDockWidget(Qt::LeftDockWidgetArea, Dock(frame, "ShadowPane"));
    Dock(frame, "QuickPropertyPane")->close();
    frame.Document().SetModified(false);
    EXPECT_TRUE(frame.close());
  }
  CMainFrame next;
  Show(next);
  ASSERT_TRUE(Dock(next, "ShadowPane"));
  EXPECT_TRUE(Dock(next, "ShadowPane")->isVisible());
  EXPECT_EQ(next.dockWidgetArea(Dock(next, "ShadowPane")), Qt::LeftDockWidgetArea);
  EXPECT_FALSE(Dock(next, "QuickPropertyPane"));
  EXPECT_TRUE(next.ShowPane(PaneId::QuickProperties));
}

TEST_F(MainFrameTest, PanesLeaveThePageItsRoom) {
  constexpr int kRoom = 900;
  {
    CMainFrame frame;
    Show(frame);
    const int strip = Dock(frame, "ParameterPane")->width();
    for (const PaneDescriptor& pane : PaneDescriptors()) frame.ShowPane(pane.id);
    EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().width() > kRoom; }, 2000)) << frame.View().width();
    // A toolbox that begins to scroll takes its bar's width, which leaves the colours their size.
    EXPECT_NEAR(Dock(frame, "ParameterPane")->width(), strip, 20);
    EXPECT_TRUE(frame.close());
  }
  CMainFrame next;
  Show(next);
  EXPECT_TRUE(QTest::qWaitFor([&] { return next.View().width() > kRoom; }, 2000)) << next.View().width();
}

TEST_F(MainFrameTest, PanesSlideAwayToTheWindowsEdge) {
  int room = 0;
  {
    CMainFrame frame;
    Show(frame);
    Draw(frame);
    const QWidget& layers = *frame.ShowPane(PaneId::Layers);
    const QWidget& stroke = *frame.ShowPane(PaneId::Stroke);
    QTest::qWait(10);
    const int beside = frame.View().width();
    ClickPin(stroke);
    room = frame.View().width();
    EXPECT_GT(room, beside + 200);
    EXPECT_TRUE(Dock(frame, "LayerPane")->isHidden()) << "tabs of one another go together";

    const QList<CButtonQx*> tabs = frame.findChild<DrawerTabs*>()->findChildren<CButtonQx*>();
    ASSERT_EQ(tabs.size(), 2);
    for (CButtonQx* tab : tabs) {
      QTest::mouseClick(tab, Qt::LeftButton);
      EXPECT_EQ(stroke.isVisible(), tab->text() == "Stroke");
      EXPECT_NE(stroke.isVisible(), layers.isVisible());
    }
    frame.RunCommand(CommandId::StrokeStyle);
    ASSERT_TRUE(stroke.isVisible());
    // Its lists and fields work as ever; the next press on the page takes what was typed.
    auto& style = *stroke.findChild<QComboBox*>();
    QTest::mouseClick(&style, Qt::LeftButton);
    ASSERT_TRUE(QApplication::activePopupWidget());
    QTest::mouseClick(style.view()->viewport(), Qt::LeftButton, {}, {20, 30});
    auto& width = *stroke.findChild<QDoubleSpinBox*>("1607");
    QTest::mouseClick(&width, Qt::LeftButton, {}, {8, width.height() / 2});
    width.selectAll();
    QTest::keyClicks(&width, "7");
    EXPECT_TRUE(stroke.isVisible());
    const ObjectId drawn = frame.ActivePage().Selected().current;
    QTest::mouseClick(frame.View().viewport(), Qt::LeftButton, {}, {500, 400});
    EXPECT_FALSE(stroke.isVisible());
    EXPECT_EQ(frame.ActivePage().Find(drawn)->m_outlineWidth, 7);
    EXPECT_TRUE(frame.View().hasFocus());

    frame.ActivePage().Select(drawn);
    frame.ShowPane(PaneId::Layers);
    QTest::keyClick(&frame.View(), Qt::Key_Escape);
    EXPECT_FALSE(layers.isVisible());
    EXPECT_EQ(frame.ActivePage().Selected().current, drawn);
    // What is dragged to the page finds it free.
    frame.ShowPane(PaneId::Layers);
    const QMimeData data;
    QDragEnterEvent drag({500, 400}, Qt::CopyAction, &data, Qt::LeftButton, {});
    QApplication::sendEvent(frame.View().viewport(), &drag);
    EXPECT_FALSE(layers.isVisible());
    frame.Document().SetModified(false);
    EXPECT_TRUE(frame.close());
  }
  CMainFrame next;
  Show(next);
  EXPECT_TRUE(QTest::qWaitFor([&] { return next.View().width() == room; }, 2000)) << next.View().width();
  const QWidget& stroke = *next.ShowPane(PaneId::Stroke);
  EXPECT_TRUE(stroke.isVisible());
  EXPECT_EQ(next.View().width(), room);
  ClickPin(stroke);
  EXPECT_TRUE(stroke.isVisible());
  EXPECT_TRUE(Dock(next, "LayerPane")->isVisible());
  EXPECT_LT(next.View().width(), room - 200);
  // While another one stays beside the page, the next opens there, too. It may still follow its tabs.
  next.addDockWidget(Qt::RightDockWidgetArea, Dock(next, "LayerPane"));
  ClickPin(stroke);
  const QWidget& shadow = *next.ShowPane(PaneId::Shadow);
  EXPECT_TRUE(Dock(next, "ShadowPane")->isVisible());
  ClickPin(shadow);
  EXPECT_FALSE(shadow.isVisible());
  next.ShowPane(PaneId::Stroke);
  EXPECT_TRUE(stroke.isVisible());
  EXPECT_TRUE(Dock(next, "LayerPane")->isVisible());
}

TEST_F(MainFrameTest, PanesAtTheEdgeLeaveKeysAndMenusTheirMeaning) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  const auto choose = [&](const QString& name) {
    const std::unique_ptr<QMenu> menu(frame.createPopupMenu());
    for (QAction* item : menu->actions())
      if (item->text() == name) item->trigger();
    QTest::qWait(10);
  };
  const QWidget& layers = *frame.ShowPane(PaneId::Layers);
  Dock(frame, "LayerPane")->close();
  const QWidget& stroke = *frame.ShowPane(PaneId::Stroke);
  ClickPin(stroke);
  frame.ShowPane(PaneId::Stroke);
  // Escape means the menu that is open.
  frame.View().setFocus();
  QTest::keyClick(&frame, Qt::Key_F, Qt::AltModifier);
  ASSERT_TRUE(QApplication::activePopupWidget());
  QTest::keyClick(QApplication::activePopupWidget(), Qt::Key_Escape);
  EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().hasFocus(); }));
  EXPECT_TRUE(stroke.isVisible());
  // The toolkit's menu opens a pane where the others are.
  choose("Layer Manager");
  EXPECT_TRUE(layers.isVisible());
  EXPECT_TRUE(Dock(frame, "LayerPane")->isHidden());
  choose("Layer Manager");
  EXPECT_FALSE(layers.isVisible());
  // So does the first one after all were closed.
  choose("Stroke");
  frame.ShowPane(PaneId::Stroke);
  EXPECT_TRUE(Dock(frame, "StrokePane")->isHidden());
  // A tool ends by the same Escape.
  frame.View().SetTool(ToolId::Draw);
  QTest::keyClick(&frame.View(), Qt::Key_Escape);
  EXPECT_FALSE(stroke.isVisible());
  EXPECT_EQ(frame.View().CurrentToolId(), ToolId::Select);
  // Back beside the page, the pane's own controls still have the keyboard first.
  frame.ShowPane(PaneId::Stroke);
  ClickPin(stroke);
  EXPECT_EQ(FirstControl(*Dock(frame, "StrokePane")), stroke.findChild<QComboBox*>());
  // Also below the page, where the strip is always open. That has no title for a pin.
  frame.addDockWidget(Qt::BottomDockWidgetArea, Dock(frame, "StrokePane"));
  ClickPin(stroke);
  choose("Stroke");
  frame.ShowPane(PaneId::Stroke);
  EXPECT_TRUE(Dock(frame, "StrokePane")->isHidden());
  Dock(frame, "ParameterPane")->close();
  frame.ShowPane(PaneId::ColorStrip);
  EXPECT_TRUE(Dock(frame, "ParameterPane")->isVisible());
}

TEST_F(MainFrameTest, StaysOpenWhenClosingIsCancelled) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  QTimer::singleShot(0, [] { qobject_cast<QMessageBox*>(QApplication::activeModalWidget())->reject(); });
  EXPECT_FALSE(frame.close());
  EXPECT_TRUE(frame.isVisible());
  EXPECT_TRUE(frame.Document().IsModified());
}

TEST_F(MainFrameTest, HintsDontHideWhatWasJustTold) {
  CMainFrame frame;
  QStatusTipEvent hint("Draw a line");
  QApplication::sendEvent(&frame, &hint);
  EXPECT_EQ(frame.statusBar()->currentMessage(), "Draw a line");
  frame.ShowStatus("3 objects imported.");
  QApplication::sendEvent(&frame, &hint);
  EXPECT_EQ(frame.statusBar()->currentMessage(), "3 objects imported.");
}

TEST_F(MainFrameTest, MessagesGoWhenTheNextThingIsDone) {
  CMainFrame frame;
  Draw(frame);
  const std::function<void()> things[] = {[&] { frame.RunCommand(CommandId::Undo); }, [&] { Draw(frame); },
                                          [&] { frame.ActivePage().SelectNone(); }};
  for (const std::function<void()>& next : things) {
    frame.ShowStatus("1 object imported.");
    // It tells of an edit that ends just now.
    Draw(frame);
    QApplication::processEvents();
    EXPECT_EQ(frame.statusBar()->currentMessage(), "1 object imported.");
    next();
    QApplication::processEvents();
    EXPECT_EQ(frame.statusBar()->currentMessage(), "");
  }
}

TEST_F(MainFrameTest, TitleHasItsStarWhileSomebodyWrites) {
  CMainFrame frame;
  Show(frame);
  CKaliqView& view = frame.View();
  view.SetTool(ToolId::Text);
  QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, view.ToDevice({100, 100}).toPoint());
  frame.Document().SetModified(false);
  QApplication::processEvents();
  EXPECT_FALSE(frame.isWindowModified());
  QTest::keyClicks(CInplaceEditor::Current(), "a");
  QApplication::processEvents();
  EXPECT_FALSE(frame.Document().IsModified());
  EXPECT_TRUE(frame.isWindowModified());
  CInplaceEditor::CommitCurrent();
}

TEST_F(MainFrameTest, RightClickBesideAllObjectsMeansThePage) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  const auto menuAt = [&frame](PointF at) {
    QWidget& page = *frame.View().viewport();
    const QPoint place = frame.View().ToDevice(at).toPoint();
    QContextMenuEvent event(QContextMenuEvent::Mouse, place, page.mapToGlobal(place));
    QApplication::sendEvent(&page, &event);
    auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
    const QString first = menu ? menu->actions().front()->text() : QString();
    if (menu) menu->close();
    return first.section(u'\t', 0, 0);
  };
  EXPECT_EQ(menuAt({50, 50}), "Copy");
  EXPECT_EQ(menuAt({300, 300}), "Paste");
  EXPECT_EQ(frame.ActivePage().Selected().ids.size(), 1);
}

TEST_F(MainFrameTest, RightClickThatTremblesOpensAMenuAndChoosesNothing) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  QWidget& page = *frame.View().viewport();
  const QPoint at = page.mapTo(&frame, frame.View().ToDevice({50, 50}).toPoint());
  int chosen = 0;
  const auto clickTo = [&](QPoint end) {
    QTest::mousePress(frame.windowHandle(), Qt::RightButton, {}, at);
    auto* menu = qobject_cast<QMenu*>(QApplication::activePopupWidget());
    ASSERT_TRUE(menu);
    QObject::connect(menu, &QMenu::triggered, [&] { ++chosen; });
    for (int i = 0; i < 10; ++i) QTest::mouseMove(frame.windowHandle(), end + QPoint(i % 2, 0));
    QTest::mouseRelease(frame.windowHandle(), Qt::RightButton, {}, end);
  };
  clickTo(at + QPoint(4, 5));
  EXPECT_EQ(chosen, 0);
  ASSERT_TRUE(QApplication::activePopupWidget());
  QApplication::activePopupWidget()->close();
  // Who drags to an entry means it.
  clickTo(at + QPoint(30, 12));
  EXPECT_EQ(chosen, 1);
  EXPECT_FALSE(QApplication::activePopupWidget());
}

// A hand holds a button down for a while, and the keyboard goes back to the page only then.
TEST_F(MainFrameTest, FloatingPaneHearsTheClicksOfAHand) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  frame.RunCommand(CommandId::StrokeStyle);
  auto* button = frame.findChild<QAbstractButton*>("1620");
  ASSERT_TRUE(button);
  QDockWidget* pane = nullptr;
  for (QWidget* part = button; !pane; part = part->parentWidget()) pane = qobject_cast<QDockWidget*>(part);
  pane->setFloating(true);
  ASSERT_TRUE(QTest::qWaitForWindowExposed(pane));
  bool isHeard = false;
  QObject::connect(button, &QAbstractButton::clicked, [&] { isHeard = true; });
  QTest::mousePress(button, Qt::LeftButton);
  QTest::qWait(50);
  QTest::mouseRelease(button, Qt::LeftButton);
  EXPECT_TRUE(isHeard);
  EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().hasFocus(); }));
}

// The desktop makes a window active before the click arrives there.
TEST_F(MainFrameTest, FloatingPaneGivesTheKeyboardBackAndMarksItsNumbers) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  frame.RunCommand(CommandId::StrokeStyle);
  QDockWidget* pane = Dock(frame, "StrokePane");
  pane->setFloating(true);
  const auto click = [&](QWidget& part, QPoint at) {
    QWidget* window = part.window();
    window->activateWindow();
    EXPECT_TRUE(QTest::qWaitForWindowActive(window));
    QTest::mouseClick(window->windowHandle(), Qt::LeftButton, {}, part.mapTo(window, at));
  };
  const auto isBack = [&] { return QTest::qWaitFor([&] { return frame.View().hasFocus(); }); };

  auto* width = pane->findChild<QDoubleSpinBox*>();
  for (const char* number : {"3", "4"}) {
    click(*width, {8, width->height() / 2});
    QTest::keyClicks(width, number);
    QTest::keyClick(width, Qt::Key_Return);
    EXPECT_TRUE(isBack());
  }
  EXPECT_EQ(width->value(), 4);
  // What was typed counts from the press on.
  click(*width, {8, width->height() / 2});
  QTest::keyClicks(width, "5");
  QTest::mousePress(pane->windowHandle(), Qt::LeftButton, {}, {40, 8});
  EXPECT_EQ(width->value(), 5);
  QTest::mouseRelease(pane->windowHandle(), Qt::LeftButton, {}, {40, 8});
  EXPECT_TRUE(isBack());

  auto* box = pane->findChild<QComboBox*>();
  click(*box, box->rect().center());
  QWidget* list = QApplication::activePopupWidget();
  ASSERT_TRUE(list);
  QTest::mouseClick(list->windowHandle(), Qt::LeftButton, {}, {20, list->height() - 30});
  EXPECT_FALSE(QApplication::activePopupWidget());
  EXPECT_GT(box->currentIndex(), 0);
  EXPECT_TRUE(isBack());
}

TEST_F(MainFrameTest, FloatingBarLeavesTheTextThatIsTyped) {
  CMainFrame frame;
  Show(frame);
  CKaliqView& view = frame.View();
  view.SetTool(ToolId::Text);
  QTest::mouseClick(view.viewport(), Qt::LeftButton, {}, view.ToDevice({100, 100}).toPoint());
  QTest::keyClicks(CInplaceEditor::Current(), "one");
  QApplication::processEvents();
  // As when it was dragged out.
  auto* bar = frame.findChild<QToolBar*>("TextToolBar");
  bar->setWindowFlags(Qt::Tool);
  bar->show();
  bar->activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(bar));
  QWidget* bold = bar->widgetForAction(frame.Action(CommandId::Bold));
  QTest::mouseClick(bar->windowHandle(), Qt::LeftButton, {}, bold->mapTo(bar, bold->rect().center()));
  EXPECT_TRUE(
      QTest::qWaitFor([] { return CInplaceEditor::Current() && CInplaceEditor::Current()->hasFocus(); }));
  EXPECT_TRUE(frame.Action(CommandId::Bold)->isChecked());
  // So does the list of sizes that Escape closes.
  auto& sizes = *bar->findChildren<QComboBox*>().back();
  bar->activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(bar));
  QTest::mouseClick(bar->windowHandle(), Qt::LeftButton, {},
                    sizes.mapTo(bar, QPoint(sizes.width() - 5, sizes.height() / 2)));
  ASSERT_TRUE(QApplication::activePopupWidget());
  QTest::keyClick(sizes.view(), Qt::Key_Escape);
  bar->activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(bar));
  // Desktops give it back to the box.
  QFocusEvent back(QEvent::FocusIn, Qt::PopupFocusReason);
  QApplication::sendEvent(&sizes, &back);
  QTest::qWait(300);
  EXPECT_TRUE(CInplaceEditor::Current() && CInplaceEditor::Current()->hasFocus());
}

TEST_F(MainFrameTest, ListStaysOpenUnderASlowHand) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  QApplication::processEvents();
  auto* width = frame.findChild<QComboBox*>("1991");
  ASSERT_TRUE(width && width->isEnabled());
  const int usual = QApplication::doubleClickInterval();
  QApplication::setDoubleClickInterval(10);
  const QPoint at = width->mapTo(&frame, width->rect().center());
  QTest::mousePress(frame.windowHandle(), Qt::LeftButton, {}, at);
  QTest::qWait(30);
  QTest::mouseRelease(frame.windowHandle(), Qt::LeftButton, {}, at);
  QApplication::setDoubleClickInterval(usual);
  EXPECT_TRUE(QApplication::activePopupWidget());
}

TEST_F(MainFrameTest, SizeTakesThePlaceOfTheLastOneInADialogAfterItsList) {
  QDialog dialog;
  auto* box = MakeTextSizeBox();
  (new QVBoxLayout(&dialog))->addWidget(box);
  ShowSize(*box, 24);
  dialog.show();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&dialog));
  box->setFocus();
  box->showPopup();
  QTest::keyClick(box->view(), Qt::Key_Escape);
  QTest::keyClicks(box, "48");
  EXPECT_EQ(box->currentText(), "48");
  // Also after one was chosen there.
  box->showPopup();
  QTest::keyClick(box->view(), Qt::Key_Down);
  QTest::keyClick(box->view(), Qt::Key_Return);
  EXPECT_NE(box->currentText(), "48");
  QApplication::processEvents();
  QTest::keyClicks(box, "36");
  EXPECT_EQ(box->currentText(), "36");
}

// Also where its list was opened before, which leaves the keyboard to the page after a choice.
TEST_F(MainFrameTest, SizeBoxTakesWhatIsTyped) {
  CMainFrame frame;
  Show(frame);
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  EditStep step(frame.ActivePage());
  auto text = std::make_unique<CTextObject>();
  text->m_text = "words";
  text->m_rect = {10, 10, 300, 100};
  step.Select(step.Add(std::move(text)).m_id);
  step.Commit();
  QApplication::processEvents();
  auto& box = *frame.findChild<QToolBar*>("TextToolBar")->findChildren<QComboBox*>().back();
  const auto size = [&] { return CurrentLetters(frame.ActivePage())->m_fontSize; };
  QTest::mouseClick(box.lineEdit(), Qt::LeftButton);
  QTest::keyClicks(&box, "28");
  QTest::keyClick(&box, Qt::Key_Return);
  EXPECT_EQ(size(), 28);
  EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().hasFocus(); }));
  const auto closeListAt = [&](const QWidget& clicked) {
    box.showPopup();
    QCursor::setPos(clicked.mapToGlobal(clicked.rect().center()));
    box.hidePopup();
  };
  closeListAt(frame.View());
  frame.activateWindow();
  QTest::qWait(50);
  EXPECT_TRUE(frame.View().hasFocus());
  closeListAt(box);
  frame.activateWindow();
  EXPECT_TRUE(QTest::qWaitFor([&] { return box.hasFocus(); }));
  QTest::keyClicks(&box, "31");
  QTest::keyClick(&box, Qt::Key_Return);
  EXPECT_EQ(size(), 31);
  EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().hasFocus(); }));
  // Escape gives up to choose a size, also to type one.
  box.showPopup();
  QTest::keyClick(box.view(), Qt::Key_Escape);
  frame.activateWindow();
  QTest::qWait(50);
  EXPECT_FALSE(box.view()->isVisible());
  EXPECT_TRUE(frame.View().hasFocus());
  // Also when it is left otherwise; an empty one shows the size again.
  QTest::mouseClick(box.lineEdit(), Qt::LeftButton);
  QTest::keyClicks(&box, "44");
  QTest::keyClick(&box, Qt::Key_Tab);
  EXPECT_EQ(size(), 44);
  QTest::mouseClick(box.lineEdit(), Qt::LeftButton);
  QTest::keyClick(&box, Qt::Key_Backspace);
  frame.View().setFocus();
  EXPECT_EQ(box.currentText(), "44");
  // A command stores it, and the next one takes its place.
  QTest::mouseClick(box.lineEdit(), Qt::LeftButton);
  QTest::keyClicks(&box, "30");
  frame.RunCommand(CommandId::ZoomIn);
  EXPECT_EQ(size(), 30);
  QTest::keyClicks(&box, "25");
  EXPECT_EQ(box.currentText(), "25");
  // So it does after the arrow keys.
  QTest::keyClick(&box, Qt::Key_Down);
  QApplication::processEvents();
  QTest::keyClicks(&box, "40");
  EXPECT_EQ(box.currentText(), "40");
}

TEST_F(MainFrameTest, StripTellsWhatItsButtonsDo) {
  CMainFrame frame;
  Show(frame);
  const auto* copy = Dock(frame, "QuickPropertyPane")->findChild<QWidget*>("2003");
  ASSERT_TRUE(copy);
  EXPECT_EQ(copy->toolTip(), "Copy (Ctrl+C)");
  EXPECT_EQ(copy->statusTip(), frame.Action(CommandId::Copy)->statusTip());
  EXPECT_FALSE(copy->whatsThis().isEmpty());
}

TEST_F(MainFrameTest, HelpFindsWhatPeopleAskFor) {
  CMainFrame frame;
  InDialog([](QDialog& dialog) {
    auto& search = *dialog.findChild<QLineEdit*>();
    const auto& topics = *dialog.findChild<QTreeWidget*>();
    const auto found = [&](const char* words) {
      search.setText(words);
      int count = 0;
      for (int i = 0; i < topics.topLevelItemCount(); ++i) count += !topics.topLevelItem(i)->isHidden();
      return count;
    };
    for (const char* words :
         {"photo",   "numbering", "list",        "A4",       "landscape",      "duplicate", "distribute",
          "colour",  "centre",    "opacity",     "triangle", "heart",          "callout",   "rounded",
          "barcode", "QR",        "clip art",    "emoji",    "format painter", "add text",  "new page",
          "backup",  "units",     "shift+click", "wheel",    "recover",        "total",     "legend",
          "measure", "DXF",       "ruler"})
      EXPECT_GT(found(words), 0) << words;
    for (const auto& [words, command] : {std::pair("jpg", "Save As Image"),
                                         {"resolution", "Resample"},
                                         {"dpi", "Save As Image"},
                                         {"margins", "Margins"},
                                         {"enlarge", "Change the size"},
                                         {"shrink", "Change the size"},
                                         {"stretch", "Change the size"},
                                         {"locked", "Unlock"},
                                         {"deselect", "Select nothing"},
                                         {"autosave", "Options"},
                                         {"recent files", "Recent files"},
                                         {"header", "Headers and footers"},
                                         {"footer", "Headers and footers"},
                                         {"caption", "Text"},
                                         {"crossword", "Crosswords and word searches"},
                                         {"bingo", "Table"},
                                         {"word search", "Crosswords and word searches"},
                                         {"fraction", "Symbol Character"},
                                         {"slice", "Knife"},
                                         {"superscript", "Convert to HTML Format"},
                                         {"subscript", "Convert to HTML Format"},
                                         {"formula", "Convert to HTML Format"},
                                         {"family tree", "Family tree"},
                                         {"checkbox", "Symbol Character"},
                                         {"speech bubble", "Speech bubble"}}) {
      found(words);
      const QList<QTreeWidgetItem*> items = topics.findItems(command, Qt::MatchExactly);
      EXPECT_TRUE(std::ranges::any_of(items, [](const auto* item) { return !item->isHidden(); })) << words;
    }
    const auto* nothing = dialog.findChild<QLabel*>("NothingFound");
    EXPECT_TRUE(nothing->isHidden());
    EXPECT_EQ(found("xyzzy"), 0);
    EXPECT_FALSE(nothing->isHidden());
    dialog.reject();
  });
  frame.RunCommand(CommandId::HelpTopics);
}

TEST_F(MainFrameTest, KeyboardReachesPanes) {
  CMainFrame frame;
  Show(frame);
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  frame.View().setFocus();
  std::set<QWidget*> reached;
  for (int i = 0; i < 4; ++i) {
    reached.insert(QApplication::focusWidget());
    EXPECT_FALSE(qobject_cast<QScrollArea*>(QApplication::focusWidget())) << "nobody sees where that is";
    frame.RunCommand(CommandId::NextPane);
  }
  EXPECT_EQ(reached.size(), 4u);
  EXPECT_EQ(QApplication::focusWidget(), &frame.View());
  // The next key means what is selected there.
  QTest::keyClick(&frame.View(), Qt::Key_Tab);
  EXPECT_EQ(QApplication::focusWidget(), &frame.View());
  // Whoever came by key stays.
  frame.RunCommand(CommandId::PreviousPane);
  EXPECT_TRUE(reached.contains(QApplication::focusWidget()));
  EXPECT_NE(QApplication::focusWidget(), &frame.View());
}

// Whatever is pressed beside the page, the next key means the page, but for fields and names.
TEST_F(MainFrameTest, ClicksLeaveTheKeyboardToThePage) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  for (const PaneId pane : {PaneId::Shadow, PaneId::Layers, PaneId::Libraries, PaneId::Drawings}) {
    QWidget* shown = frame.ShowPane(pane);
    // The last lists that opened had taken it.
    frame.activateWindow();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
    for (QWidget* part :
         shown->findChildren<QWidget*>() + Dock(frame, "QuickPropertyPane")->findChildren<QWidget*>()) {
      if (part->visibleRegion().isEmpty() || !part->isEnabled() || qobject_cast<QLineEdit*>(part) ||
          qobject_cast<QDoubleSpinBox*>(part) || qobject_cast<QTreeWidget*>(part->parentWidget()))
        continue;
      QTest::mousePress(part, Qt::LeftButton, {}, part->rect().center());
      if (QWidget* list = QApplication::activePopupWidget()) list->close();
      // Beside a button, so that it does nothing.
      QTest::mouseRelease(part, Qt::LeftButton, {}, {-50, -50});
      EXPECT_EQ(QApplication::focusWidget(), &frame.View())
          << part->metaObject()->className() << part->objectName().toStdString();
    }
  }
  // The triangle of a folder is a button, too.
  auto& folders = *frame.ShowPane(PaneId::Libraries)->findChild<QTreeWidget*>();
  const QRect name = folders.visualRect(folders.model()->index(0, 0));
  QTest::mouseClick(folders.viewport(), Qt::LeftButton, {}, {name.left() - 8, name.center().y()});
  EXPECT_TRUE(frame.View().hasFocus());
  QTest::mouseClick(folders.viewport(), Qt::LeftButton, {}, name.center());
  EXPECT_TRUE(folders.hasFocus());
}

// Its first click chooses the layer, and all rows are made anew.
TEST_F(MainFrameTest, DoubleClickAndKeyAskForTheNameOfAnyLayer) {
  CMainFrame frame;
  Show(frame);
  AddLayer(frame.ActivePage());
  auto& layers = *frame.ShowPane(PaneId::Layers)->findChild<QTreeWidget*>();
  QTest::qWait(10);
  const QPoint name = layers.visualRect(layers.model()->index(1, 2)).center();
  int asked = 0;
  QTimer answer;
  answer.callOnTimeout([&asked] {
    if (auto* question = qobject_cast<QDialog*>(QApplication::activeModalWidget()))
      ++asked, question->reject();
  });
  answer.start(20);
  QTest::mouseClick(layers.viewport(), Qt::LeftButton, {}, name);
  QTest::qWait(10);
  QTest::mouseDClick(layers.viewport(), Qt::LeftButton, {}, name);
  EXPECT_EQ(asked, 1);
  // Libraries have the same key.
  Dock(frame, "LayerPane")->setFloating(true);
  frame.ShowPane(PaneId::Libraries);
  layers.activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(layers.window()));
  QTest::mouseClick(layers.viewport(), Qt::LeftButton, {}, name);
  QTest::keyClick(&layers, Qt::Key_F2);
  EXPECT_EQ(asked, 2);
}

TEST_F(MainFrameTest, NamesAndArrowsThatAreClickedHaveTheKeyboard) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  const size_t objects = frame.ActivePage().State().Objects().size();
  for (const bool isFloating : {false, true}) {
    SCOPED_TRACE(isFloating);
    AddLayer(frame.ActivePage());
    const QWidget* pane = frame.ShowPane(PaneId::Layers);
    Dock(frame, "LayerPane")->setFloating(isFloating);
    QTest::qWait(10);
    auto& layers = *pane->findChild<QTreeWidget*>();
    const int count = layers.topLevelItemCount();
    const auto click = [&](int column) {
      const QRect place = layers.visualRect(layers.model()->index(count - 1, column));
      pane->window()->activateWindow();
      EXPECT_TRUE(QTest::qWaitForWindowActive(pane->window()));
      QTest::mouseClick(layers.viewport(), Qt::LeftButton, {}, place.center());
      QTest::qWait(150);
    };
    // Its eye is a button.
    click(0);
    EXPECT_TRUE(frame.View().hasFocus());
    click(2);
    ASSERT_TRUE(layers.hasFocus());
    QTest::keyClick(&layers, Qt::Key_Delete);
    EXPECT_TRUE(QTest::qWaitFor([&] { return layers.topLevelItemCount() == count - 1; }));
    // With its objects it goes only after a question.
    DuplicateLayer(frame.ActivePage(), 0);
    QTest::qWait(10);
    ASSERT_EQ(layers.topLevelItemCount(), count);
    click(2);
    int asked = 0;
    QTimer answer;
    answer.callOnTimeout([&asked] {
      auto* question = qobject_cast<QMessageBox*>(QApplication::activeModalWidget());
      if (question && ++asked) question->button(QMessageBox::No)->click();
    });
    answer.start(20);
    QTest::keyClick(&layers, Qt::Key_Delete);
    EXPECT_EQ(asked, 1);
    pane->findChild<QAbstractButton*>(QStringLiteral("1004"))->click();
    EXPECT_EQ(asked, 2);
    EXPECT_EQ(layers.topLevelItemCount(), count);
    // Else the next key would mean what is selected on the page.
    frame.activateWindow();
    QTest::qWait(150);
    EXPECT_TRUE(QTest::qWaitFor([&] { return layers.hasFocus(); }));
    EXPECT_TRUE(QTest::qWaitForWindowActive(pane->window()));
    frame.ActivePage().Undo();
    EXPECT_EQ(frame.ActivePage().State().Objects().size(), objects);
    QTest::keyClick(&layers, Qt::Key_Escape);
    EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().hasFocus(); }));
  }
  auto& width = *frame.ShowPane(PaneId::Stroke)->findChild<QDoubleSpinBox*>("1607");
  QApplication::processEvents();
  const auto clickArrow = [&] {
    QTest::mouseClick(&width, Qt::LeftButton, {}, {width.width() - 6, width.height() / 4});
  };
  // Any key but those of a number is for what is selected.
  clickArrow();
  const double clicked = width.value();
  QTest::keyClick(frame.windowHandle(), Qt::Key_Down);
  EXPECT_EQ(frame.ActivePage().SelectedObjects().front()->m_rect.top, 11);
  EXPECT_EQ(width.value(), clicked);
  clickArrow();
  QTest::keyClick(frame.windowHandle(), Qt::Key_Escape);
  EXPECT_FALSE(frame.ActivePage().Selected().ids.isEmpty()) << "only the field is left";
  clickArrow();
  ASSERT_TRUE(width.hasFocus());
  QTest::keyClicks(&width, "3");
  // Any command takes what was typed, as saving does.
  frame.RunCommand(CommandId::ZoomIn);
  EXPECT_EQ(frame.ActivePage().SelectedObjects().front()->m_outlineWidth, 3);
  EXPECT_TRUE(width.hasFocus());
  QTest::keyClicks(&width, "4");
  frame.RunCommand(CommandId::ZoomOut);
  QTest::keyClick(&width, Qt::Key_Escape);
  EXPECT_EQ(frame.ActivePage().SelectedObjects().front()->m_outlineWidth, 4);
}

TEST_F(MainFrameTest, FieldsHaveTheKeyboardUntilTheyAreDone) {
  CMainFrame frame;
  Show(frame);
  Draw(frame);
  ASSERT_TRUE(QTest::qWaitForWindowActive(&frame));
  auto& box = *frame.ShowPane(PaneId::Shadow)->findChild<QDoubleSpinBox*>("1133");
  QApplication::processEvents();
  auto& line = *box.findChild<QLineEdit*>();
  const auto undo = [&] { QTest::keyClick(QApplication::focusWidget(), Qt::Key_Z, Qt::ControlModifier); };
  for (const Qt::Key end : {Qt::Key_Return, Qt::Key_Escape}) {
    QTest::mouseClick(&line, Qt::LeftButton);
    line.selectAll();
    QTest::keyClicks(&box, "7");
    EXPECT_TRUE(box.hasFocus());
    QTest::keyClick(&box, end);
    EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().hasFocus(); }));
  }
  EXPECT_TRUE(frame.ActivePage().CanUndo());
  // Escape goes back to what was typed before, also when that was stored without Enter.
  auto& beside = *frame.ShowPane(PaneId::Shadow)->findChild<QDoubleSpinBox*>("1283");
  for (const QString number : {"15", "18"}) {
    QTest::mouseClick(&line, Qt::LeftButton);
    QTest::keyClicks(&box, number);
    if (number == "15") {
      QTest::mouseClick(beside.findChild<QLineEdit*>(), Qt::LeftButton);
      QTest::mouseClick(&line, Qt::LeftButton);
    } else {
      frame.RunCommand(CommandId::ZoomIn);
    }
    QTest::keyClicks(&box, "20");
    EXPECT_EQ(line.text(), "20");
    QTest::keyClick(&box, Qt::Key_Escape);
    EXPECT_EQ(line.text(), number);
    EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().hasFocus(); }));
  }
  // First what was typed goes, then the page's last step.
  QTest::mouseClick(&line, Qt::LeftButton);
  const QString before = line.text();
  line.selectAll();
  QTest::keyClicks(&box, "9");
  const auto page = frame.ActivePage().SharedState();
  undo();
  EXPECT_EQ(line.text(), before);
  EXPECT_EQ(frame.ActivePage().SharedState(), page);
  undo();
  EXPECT_NE(frame.ActivePage().SharedState(), page);
  // It may also have taken away what the field is for.
  for (QWidget* disabled : {static_cast<QWidget*>(&box), box.parentWidget()}) {
    QTest::mouseClick(&line, Qt::LeftButton);
    ASSERT_TRUE(box.hasFocus());
    disabled->setEnabled(false);
    EXPECT_TRUE(QTest::qWaitFor([&] { return frame.View().hasFocus(); }));
    disabled->setEnabled(true);
  }
}

TEST_F(MainFrameTest, UserToolBarsComeBack) {
  {
    CMainFrame frame;
    auto& bars = *frame.findChild<UserToolBars*>();
    bars.Change(bars.Setups() + QList{ToolBarSetup{"Mine", {CommandId::Undo, CommandId::Group}}});
  }
  CMainFrame next;
  const auto* bar = next.findChild<QToolBar*>("UserToolBar1");
  ASSERT_TRUE(bar);
  EXPECT_EQ(bar->windowTitle(), "Mine");
  EXPECT_EQ(bar->actions().value(1)->iconText(), "Group");
  EXPECT_EQ(bar->actions().size(), 4);
}

// A bar that somebody has changed gets the buttons of a later version all the same.
TEST_F(MainFrameTest, ButtonsStayWhereTheyAreDragged) {
  using enum CommandId;
  const auto button = [](CMainFrame& frame, CommandId command) {
    return frame.findChild<QWidget*>(QString::number(static_cast<int>(command)));
  };
  const QString known = "ToolBox/Known", knife = QString::number(static_cast<int>(Knife));
  {
    CMainFrame frame;
    Show(frame);
    const auto drag = [&](CommandId command, const QWidget& target, QPoint at) {
      QWidget& from = *button(frame, command);
      QTest::mousePress(&from, Qt::LeftButton, Qt::AltModifier);
      const QPoint screen = target.mapToGlobal(at);
      QMouseEvent move(QEvent::MouseMove, from.mapFromGlobal(screen), screen, Qt::NoButton, Qt::LeftButton,
                       Qt::AltModifier);
      QApplication::sendEvent(&from, &move);
      QTest::mouseRelease(&from, Qt::LeftButton, Qt::AltModifier);
      QApplication::processEvents();
    };
    QToolBar& text = *frame.findChild<QToolBar*>("TextToolBar");
    const QWidget& bold = *text.widgetForAction(frame.Action(Bold));
    drag(PenTool, bold, {bold.width() - 1, 5});
    EXPECT_EQ(text.actions().indexOf(frame.Action(PenTool)), text.actions().indexOf(frame.Action(Bold)) + 1);
    drag(TextTool, *button(frame, SelectionTool), {1, 5});
    for (const CommandId command : {Knife, Eraser}) drag(command, frame.View(), {300, 300});
    for (const CommandId command : {PenTool, Knife, Eraser}) EXPECT_FALSE(button(frame, command));
    EXPECT_TRUE(frame.close());
  }
  ChangeConfiguration([&](QSettings& configuration) {
    QStringList commands = configuration.value(known).toStringList();
    EXPECT_EQ(commands.removeAll(knife), 1);
    configuration.setValue(known, commands);
  });
  CMainFrame next;
  const QList<ToolBarSetup>& setups = next.findChild<UserToolBars*>()->Setups();
  EXPECT_EQ(setups[0].commands.first(6),
            (QList{TextTool, SelectionTool, PencilTool, EditCurve, Knife, Smudge}));
  EXPECT_EQ(setups[1].commands.first(2), (QList{Bold, PenTool}));
}

// The toolkit ended the program at every start with it.
TEST_F(MainFrameTest, ADamagedLayoutIsForgotten) {
  {
    CMainFrame frame;
    Show(frame);
    EXPECT_TRUE(frame.close());
  }
  const QString layout = QStringLiteral("General/BarState");
  ChangeConfiguration([&](QSettings& configuration) {
    QByteArray state = configuration.value(layout).toByteArray();
    // How many panes there are at the left.
    constexpr qsizetype kCount = 26;
    state[kCount] = 100;
    configuration.setValue(layout, state.first(state.size() / 2));
  });
  CMainFrame next;
  Show(next);
  EXPECT_TRUE(next.findChild<QWidget*>("ToolBox")->isVisible());
}

// Its buttons were gone until it was unfolded again.
TEST_F(MainFrameTest, AToolBarThatFoldsUpCanBeChanged) {
  CMainFrame frame;
  Show(frame, {500, 700});
  QToolBar& bar = *frame.findChild<QToolBar*>("TextToolBar");
  auto* more = bar.findChild<QToolButton*>("qt_toolbar_ext_button");
  QTest::mouseClick(more, Qt::LeftButton);
  QTest::qWait(300);
  QTest::mouseClick(more, Qt::LeftButton);
  frame.findChild<UserToolBars*>()->MoveButton(CommandId::Italic, 1, {});
  QTest::qWait(300);
  EXPECT_GT(std::ranges::count_if(bar.findChildren<QToolButton*>(), &QWidget::isVisible), 3);
}

TEST_F(MainFrameTest, EnterAddsACommandToAToolBarOnce) {
  CMainFrame frame;
  Show(frame);
  auto& bars = *frame.findChild<UserToolBars*>();
  bars.Change(bars.Setups() + QList{ToolBarSetup{"Mine", {}}});
  frame.RunCommand(CommandId::Customize);
  auto& dialog = *frame.findChild<QDialog*>("CustomizeDlg");
  auto& commands = *dialog.findChild<QTreeWidget*>("Commands");
  dialog.activateWindow();
  commands.setFocus();
  ASSERT_TRUE(QTest::qWaitFor([&] { return commands.hasFocus(); }));
  commands.setCurrentItem(commands.topLevelItem(1)->child(0));
  for (int i = 0; i < 2; ++i) QTest::keyClick(&commands, Qt::Key_Return);
  EXPECT_EQ(bars.Setups().back().commands, QList{CommandId::Undo});
  EXPECT_TRUE(dialog.isVisible());
  auto& close = *dialog.findChild<QDialogButtonBox*>()->button(QDialogButtonBox::Close);
  close.setFocus();
  QTest::keyClick(&close, Qt::Key_Return);
  EXPECT_FALSE(dialog.isVisible());
}

// Zero stands at the page's edge at every zoom and place, and the labelled ticks at round numbers.
TEST_F(MainFrameTest, RulersCountFromThePage) {
  CMainFrame frame;
  Show(frame);
  const QList<CRulerView*> rulers = frame.findChildren<CRulerView*>();
  ASSERT_EQ(rulers.size(), 2);
  for (const auto& [zoom, distance] : {std::pair(1.0, 100), {0.5, 200}, {2.0, 50}, {3.0, 40}}) {
    frame.View().SetZoom(zoom);
    frame.View().UpdatePageExtent();
    for (CRulerView* ruler : rulers) {
      const bool isAcross = ruler->width() > ruler->height();
      const QPoint edge = ruler->mapFrom(
          &frame, frame.View().viewport()->mapTo(&frame, frame.View().ToDevice({0, 0}).toPoint()));
      const QImage picture = ruler->grab().toImage();
      const auto lightnessAt = [&](QPoint place) {
        const QPointF middle = (QPointF(place) + QPointF(0.5, 0.5)) * ruler->devicePixelRatioF();
        return picture.pixelColor(Truncate(middle.x()), Truncate(middle.y())).lightness();
      };
      for (const int step : {0, Truncate(distance * zoom)}) {
        const QPoint tick = isAcross ? QPoint(edge.x() + step, 1) : QPoint(1, edge.y() + step);
        EXPECT_LT(lightnessAt(tick), 128) << zoom << " " << step;
        const QPoint beside = tick + (isAcross ? QPoint(1, 0) : QPoint(0, 1));
        EXPECT_GT(lightnessAt(beside), 128) << zoom << " " << step;
      }
    }
  }
}

TEST_F(MainFrameTest, IconsShowOnDarkLooks) {
  const auto ink = [] {
    const QImage icon = ThemeIcon("draw-text").pixmap(22).toImage();
    int lightest = 0;
    for (int x = 0; x < 22; ++x)
      for (int y = 0; y < 22; ++y)
        if (icon.pixelColor(x, y).alpha() == 255)
          lightest = std::max(lightest, icon.pixelColor(x, y).lightness());
    return lightest;
  };
  EXPECT_EQ(ChooseLook(2216), QString());
  EXPECT_GT(ink(), 200);
  ChooseLook(2210);
  EXPECT_LT(ink(), 60);
  ChangeSettings([](Settings& settings) { settings = {}; });
}
