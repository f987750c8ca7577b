#pragma once

#include <functional>

#include <QString>

#include "view/CommandId.h"
#include "view/PaneId.h"

class CKaliqDoc;
class CKaliqView;
class Page;
class Pane;
class QAction;
class QKeyEvent;
class QWidget;
struct ToolOptions;

// What commands, tools and panes know of the window around them.
class Workspace {
public:
  virtual ~Workspace() = default;

  virtual CKaliqDoc& Document() = 0;
  virtual const CKaliqDoc& Document() const = 0;
  virtual CKaliqView& View() = 0;
  virtual const CKaliqView& View() const = 0;
  // Parent of dialogs.
  virtual QWidget* Window() = 0;

  virtual ToolOptions& Tools() = 0;
  virtual const ToolOptions& Tools() const = 0;

  virtual void RunCommand(CommandId id) = 0;
  // Runs what a key means on the page, beside the shortcuts of the menus. False for any other key.
  virtual bool RunPageKey(const QKeyEvent& event) = 0;
  // The window's own: enabled, checked and named as everywhere else. Null for a command that no group has.
  virtual QAction* Action(CommandId id) = 0;
  virtual Pane* ShowPane(PaneId id) = 0;
  virtual void OnViewCustomize() = 0;
  // A message that the user has to see.
  virtual void Tell(const QString& message) = 0;
  // In the status bar.
  virtual void ShowStatus(const QString& text) = 0;

  Page& ActivePage();
  // Runs what a command, a tool or a pane does. When memory runs out or no layer takes a new object, the page
  // stays as it was and the user is told; the program goes on.
  void Try(const std::function<void()>& work);
  // Such work may have a dialog open, or be between two.
  bool IsTrying() const { return m_tries > 0; }

private:
  int m_tries = 0;
};
