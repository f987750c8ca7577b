#pragma once

#include <QDeadlineTimer>
#include <QMainWindow>
#include <QTimer>

#include "app/ButtonDrag.h"
#include "app/CommandActions.h"
#include "app/PageKeyboard.h"
#include "app/PaneDocks.h"
#include "app/StatusBar.h"
#include "app/TextToolBar.h"
#include "app/ToolsPalette.h"
#include "app/UserToolBars.h"
#include "controls/SteadyMenus.h"
#include "document/Document.h"
#include "panes/Pane.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

// The main window: menus, toolbox, panes and status bar round the pages of the one open document.
class CMainFrame final : public QMainWindow, public Workspace, private DocumentListener {
  Q_OBJECT

public:
  CMainFrame();
  ~CMainFrame() override;

  CKaliqDoc& Document() override { return m_document; }
  const CKaliqDoc& Document() const override { return m_document; }
  CKaliqView& View() override { return m_view; }
  const CKaliqView& View() const override { return m_view; }
  QWidget* Window() override { return this; }
  ToolOptions& Tools() override { return m_tools; }
  const ToolOptions& Tools() const override { return m_tools; }
  void RunCommand(CommandId id) override;
  bool RunPageKey(const QKeyEvent& event) override;
  QAction* Action(CommandId id) override { return m_actions.Find(id); }
  Pane* ShowPane(PaneId id) override { return m_panes.Show(id); }
  void OnViewCustomize() override;
  void Tell(const QString& message) override;
  void ShowStatus(const QString& text) override;

  // Asks about unsaved changes first.
  void OpenDocumentFile(const QString& path);
  // What a right click on a bar or on the title of a pane offers.
  QMenu* createPopupMenu() override;

protected:
  bool event(QEvent* event) override;
  void showEvent(QShowEvent* event) override;
  void closeEvent(QCloseEvent* event) override;
  void dragEnterEvent(QDragEnterEvent* event) override;
  void dropEvent(QDropEvent* event) override;

private:
  void PagesChanged(CKaliqDoc& document) override;
  void TitleChanged(CKaliqDoc& document) override;
  void ChangedTogether(CKaliqDoc&, const QString& summary) override { ShowStatus(summary); }
  void AutosaveFailed(CKaliqDoc& document, const QString& reason) override;

  void MakeMenus();
  void FillRecentFiles(QMenu& menu);
  void ShowContextMenu(QPoint screen, bool isForPage);
  // A star in the title, also for what is just being typed.
  void ShowUnsaved();
  // Many changes in a row are shown once.
  void UpdateSoon();
  void UpdateNow();
  void SetCorners();
  void RestoreLayout();
  void StoreLayout();

  CKaliqDoc m_document;
  ToolOptions m_tools;
  CKaliqView m_view;
  CommandActions m_actions;
  PaneDocks m_panes;
  TextToolBar m_textToolBar;
  CToolsPalette m_toolBox;
  UserToolBars m_toolBars;
  ButtonDrag m_buttonDrag;
  StatusBar m_status;
  PageKeyboard m_keyboard;
  SteadyMenus m_steadyMenus;
  QTimer m_update;
  QTimer m_autosave;
  // While nothing hides what was told last.
  QDeadlineTimer m_told;
  // The next thing that is done ends it. What it tells of is still under way while it is news.
  bool m_isNews = false;
  std::optional<PageMark> m_toldAt;
  bool m_isLaidOut = false;
};
