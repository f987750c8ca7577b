#include "app/MainFrame.h"

#include <QActionGroup>
#include <QApplication>
#include <QClipboard>
#include <QFileInfo>
#include <QMenuBar>
#include <QMimeData>
#include <QScreen>

#include "app/CustomizeDlg.h"
#include "app/FlatSplitterWnd.h"
#include "commands/CommandTable.h"
#include "commands/FileCommands.h"
#include "commands/PageKeys.h"
#include "commands/WindowCommands.h"
#include "controls/Messages.h"
#include "platform/Settings.h"
#include "view/FileDrop.h"
#include "view/InplaceEditor.h"
#include "view/WorkBeside.h"

namespace {

constexpr int kMinute = 60'000;  // ms
constexpr int kUsualAutosave = 5;

const QString kState = QStringLiteral("General/BarState");
const QString kStateSum = QStringLiteral("General/BarStateSum");
const QString kPanes = QStringLiteral("General/OpenPanes");
const QString kPaneWidths = QStringLiteral("General/PaneWidths");
const QString kDrawers = QStringLiteral("General/PanesInDrawers");
const QString kDrawerSides = QStringLiteral("General/DrawerSides");

// Empty where there is none. The toolkit takes what it gets, and a damaged one would end every start.
QByteArray StoredState(const QSettings& configuration) {
  const QByteArray state = configuration.value(kState).toByteArray();
  const uint sum = qChecksum(state);
  return configuration.value(kStateSum, sum).toUInt() == sum ? state : QByteArray();
}

}  // namespace

CMainFrame::CMainFrame()
    : m_view(*this),
      m_actions(*this),
      m_panes(*this, *this),
      m_textToolBar(*this),
      m_toolBox(m_actions),
      m_toolBars(*this, m_actions, m_toolBox, m_textToolBar),
      m_buttonDrag(m_toolBars, *this),
      m_status(m_view),
      m_keyboard(*this) {
  setAcceptDrops(true);
  setCentralWidget(new CFlatSplitterWnd(*this, m_view));
  SetCorners();
  addDockWidget(Qt::LeftDockWidgetArea, &m_toolBox);
  FreeMouseWhenDocked(m_toolBox);
  addToolBar(&m_textToolBar);
  setStatusBar(&m_status);
  MakeMenus();

  m_document.AddListener(this);
  m_update.setSingleShot(true);
  connect(&m_update, &QTimer::timeout, this, &CMainFrame::UpdateNow);
  connect(&m_view, &CKaliqView::PageChanged, this, &CMainFrame::UpdateSoon);
  connect(&m_view, &CKaliqView::ToolChanged, this, &CMainFrame::UpdateSoon);
  // What another program copies can be pasted a moment later: asked at once, some don't answer, and the
  // window would wait for them.
  constexpr int kUntilReady = 300;
  connect(QGuiApplication::clipboard(), &QClipboard::dataChanged, this,
          [this] { QTimer::singleShot(kUntilReady, this, &CMainFrame::UpdateSoon); });
  connect(&m_view, &CKaliqView::ContextMenuWanted, this, &CMainFrame::ShowContextMenu);
  // The options may be changed meanwhile.
  connect(&m_autosave, &QTimer::timeout, this, [this, minutes = 0]() mutable {
    const int wanted = CurrentSettings().autosaveMinutes;
    if (++minutes < (wanted < 1 ? kUsualAutosave : wanted)) return;
    minutes = 0;
    m_document.BackUpChanges();
  });
  m_autosave.start(kMinute);
  TitleChanged(m_document);
  UpdateNow();
}

// What shows the document goes before it.
CMainFrame::~CMainFrame() {
  m_view.setParent(this);
  delete centralWidget();
  m_panes.Clear();
  m_document.RemoveListener(this);
}

// --- Commands ---

void CMainFrame::RunCommand(CommandId id) {
  m_keyboard.StoreField();
  // What is dragged may be gone after the command. Undo means no more than the drag.
  Tool& tool = m_view.CurrentTool();
  if (m_view.IsPressed() && !tool.IsDrawing() && tool.Cancel() && id == CommandId::Undo) return UpdateSoon();
  if (CInplaceEditor* editor = CInplaceEditor::Current(); editor && editor->TakeCommand(id))
    return UpdateSoon();
  const CInplaceEditor::Pause typing;
  // Commands work on the page, not on what a drag shows of it: another step gives up that one. Undo itself
  // takes back the drag.
  if (id != CommandId::Undo) ActivePage().GiveUpOpenStep();
  const Command* command = FindCommand(id);
  if (command && IsEnabled(*command, SelectionFacts::Of(ActivePage()), *this))
    Try([&] { command->run(*this); });
  UpdateSoon();
}

bool CMainFrame::RunPageKey(const QKeyEvent& event) { return ::RunPageKey(event, *this); }

void CMainFrame::MakeMenus() {
  auto* looks = new QActionGroup(this);
  for (const CommandId id : LookCommands()) looks->addAction(m_actions.Find(id));
  const auto fill = [this](CommandId place, QMenu& menu) {
    const auto add = [&](const QString& text, auto fillPopup) {
      QMenu* popup = menu.addMenu(text);
      connect(popup, &QMenu::aboutToShow, this, [popup, fillPopup] {
        popup->clear();
        fillPopup(*popup);
      });
    };
    if (place == MenuPlace::RecentFiles)
      add(tr("&Recent Files"), [this](QMenu& popup) { FillRecentFiles(popup); });
    if (place == MenuPlace::Panes) add(tr("P&anes"), [this](QMenu& popup) { m_panes.FillMenu(popup); });
    if (place == MenuPlace::ToolBars)
      add(tr("&Toolbar"), [this](QMenu& popup) {
        popup.addAction(m_toolBox.toggleViewAction());
        popup.addAction(m_textToolBar.toggleViewAction());
        m_toolBars.FillMenu(popup);
      });
  };
  for (const MenuItem& item : MainMenu()) {
    QMenu* menu = menuBar()->addMenu(tr(item.text.c_str()));
    connect(menu, &QMenu::aboutToShow, this, &CMainFrame::UpdateNow);
    m_actions.Fill(*menu, item.items, fill);
  }
}

void CMainFrame::FillRecentFiles(QMenu& menu) {
  LoadRecentFiles();
  for (const QString& path : CurrentSettings().recentFiles) {
    QAction* action = menu.addAction(QFileInfo(path).fileName().replace(u'&', QLatin1String("&&")));
    action->setStatusTip(path);
    connect(action, &QAction::triggered, this, [this, path] { OpenDocumentFile(path); });
  }
  if (menu.isEmpty()) menu.addAction(tr("No files yet"))->setEnabled(false);
}

void CMainFrame::ShowContextMenu(QPoint screen, bool isForPage) {
  UpdateNow();
  const SelectionFacts facts = isForPage ? SelectionFacts() : SelectionFacts::Of(ActivePage());
  auto* menu = new QMenu(this);
  menu->setAttribute(Qt::WA_DeleteOnClose);
  m_actions.Fill(*menu, ContextMenuFor(facts, m_view.CurrentToolId()));
  connect(menu, &QObject::destroyed, &m_view,
          [this, at = m_view.ContextPoint()] { m_view.ForgetContextPoint(at); });
  menu->popup(screen);
}

QMenu* CMainFrame::createPopupMenu() {
  QMenu* menu = QMainWindow::createPopupMenu();
  menu->addSeparator();
  menu->addAction(m_actions.Find(CommandId::Customize));
  return menu;
}

void CMainFrame::OnViewCustomize() {
  if (auto* open = findChild<CustomizeDlg*>()) return open->activateWindow();
  (new CustomizeDlg(m_toolBars, this))->show();
}

// --- What the user is told ---

void CMainFrame::Tell(const QString& message) {
  const QPointer<QDialog> dialog = qobject_cast<QDialog*>(QApplication::activeWindow());
  ShowMessage(this, tr("Tavorin"), message);
  // The next keys are for it again, not for the page.
  if (dialog && dialog->isVisible()) dialog->activateWindow();
}

void CMainFrame::ShowStatus(const QString& text) {
  constexpr int kShown = 10'000, kLeast = 3000;
  m_status.showMessage(text, kShown);
  m_told.setRemainingTime(kLeast);
  m_isNews = true;
  UpdateSoon();
}

// When a dialog closes, the mouse may come to lie over a button, whose hint would take the message's place.
bool CMainFrame::event(QEvent* event) {
  return (event->type() == QEvent::StatusTip && !m_told.hasExpired()) || QMainWindow::event(event);
}

void CMainFrame::UpdateSoon() {
  if (!m_update.isActive()) m_update.start(0);
}

void CMainFrame::UpdateNow() {
  m_actions.Update();
  m_textToolBar.ShowSelection();
  m_status.ShowSelection();
  m_panes.FollowSelection();
  ShowUnsaved();
  if (std::exchange(m_isNews, false)) {
    m_toldAt = PageMark(ActivePage());
  } else if (m_toldAt && !m_toldAt->IsStill(ActivePage())) {
    m_toldAt.reset();
    m_told = {};
    m_status.clearMessage();
  }
}

void CMainFrame::ShowUnsaved() {
  const CInplaceEditor* editor = CInplaceEditor::Current();
  setWindowModified(m_document.IsModified() || (editor && !editor->Typed().IsStored()));
}

// --- Documents ---

void CMainFrame::OpenDocumentFile(const QString& path) {
  m_keyboard.StoreField();
  CInplaceEditor::CommitCurrent();
  Try([&] {
    if (ConfirmDiscard(*this)) OpenBeside(*this, path);
  });
}

void CMainFrame::PagesChanged(CKaliqDoc& document) { m_view.ShowPage(&document.ActivePage()); }

void CMainFrame::TitleChanged(CKaliqDoc& document) {
  setWindowTitle(document.Title() + QStringLiteral("[*] - Tavorin"));
  ShowUnsaved();
}

void CMainFrame::AutosaveFailed(CKaliqDoc&, const QString& reason) {
  ShowStatus(tr("Your work can't be backed up: %1").arg(reason));
}

void CMainFrame::dragEnterEvent(QDragEnterEvent* event) {
  if (!DocumentIn(*event->mimeData()).isEmpty()) event->acceptProposedAction();
}

void CMainFrame::dropEvent(QDropEvent* event) {
  event->acceptProposedAction();
  // The program that the file comes from waits for the end of this event.
  QTimer::singleShot(0, this, [this, path = DocumentIn(*event->mimeData())] { OpenDocumentFile(path); });
}

// --- Layout ---

// The toolbox takes the whole height. The strips above and below the page go on over the panes, so that
// nothing in them moves when one opens.
void CMainFrame::SetCorners() {
  setCorner(Qt::BottomLeftCorner, Qt::LeftDockWidgetArea);
  setCorner(Qt::BottomRightCorner, Qt::BottomDockWidgetArea);
}

void CMainFrame::showEvent(QShowEvent* event) {
  QMainWindow::showEvent(event);
  if (std::exchange(m_isLaidOut, true)) return;
  RestoreLayout();
}

void CMainFrame::RestoreLayout() {
  const QSettings configuration = UserConfiguration();
  const QByteArray state = StoredState(configuration);
  const bool isFirst = state.isEmpty();
  const QStringList open = configuration.value(kPanes).toStringList();
  m_panes.ShowFirst(isFirst ? nullptr : &open);
  // Panes that float stay above the window only if it is there before them. Once seen, a desktop that hides
  // them late would hide them for good.
  const QList<QWidget*> parts = findChildren<QWidget*>(Qt::FindDirectChildrenOnly);
  for (QWidget* part : parts) part->setAttribute(Qt::WA_DontShowOnScreen);
  if (!isFirst) restoreState(state);
  for (QWidget* part : parts) {
    part->setAttribute(Qt::WA_DontShowOnScreen, false);
    if (!part->isWindow() || !part->isVisible()) continue;
    part->hide();
    // Where several come at once, some desktops tell them the screen's corner for their place, and lists
    // would open there. Once they have settled, they hear the right one.
    constexpr int kSettled = 300;  // ms
    QTimer::singleShot(0, part, [part, place = part->pos()] {
      part->show();
      QTimer::singleShot(kSettled, part, [part, place] {
        const bool isLost = part->isWindow() && part->pos().isNull();
        if (isLost && part->screen()->virtualGeometry().contains(place)) part->move(place);
      });
    });
  }
  // The state has those of the program that wrote it.
  SetCorners();
  m_panes.RestoreWidths(configuration.value(kPaneWidths).toMap());
  m_panes.RestoreDrawers(configuration.value(kDrawers).toStringList(),
                         configuration.value(kDrawerSides).toInt());
}

void CMainFrame::StoreLayout() {
  // Before it was shown all panes look closed.
  if (!m_isLaidOut) return;
  ChangeConfiguration([this](QSettings& configuration) {
    const QByteArray state = saveState();
    configuration.setValue(kState, state);
    configuration.setValue(kStateSum, qChecksum(state));
    configuration.setValue(kPanes, m_panes.OpenPanes());
    configuration.setValue(kPaneWidths, m_panes.ChosenWidths());
    configuration.setValue(kDrawers, m_panes.PanesInDrawers());
    configuration.setValue(kDrawerSides, m_panes.DrawerSides());
  });
}

void CMainFrame::closeEvent(QCloseEvent* event) {
  m_keyboard.StoreField();
  CInplaceEditor::CommitCurrent();
  StoreLayout();
  if (!ConfirmDiscard(*this) || !MayEndWorkBeside(*this)) return event->ignore();
  m_document.SetModified(false);
  m_autosave.stop();
  event->accept();
}
