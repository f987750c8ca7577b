#pragma once

#include <QString>

class CKaliqDoc;
class CKaliqView;
class Page;
class Pane;
class QWidget;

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

  virtual void RunCommand(int id) = 0;
  // Null for a pane that is not there.
  virtual Pane* ShowPane(int paneId) = 0;
  virtual void OnViewCustomize() = 0;
  // A message that the user has to see.
  virtual void Tell(const QString& message) = 0;
  // In the status bar.
  virtual void ShowStatus(const QString& text) = 0;

  Page& ActivePage();
};
