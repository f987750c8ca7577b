#pragma once

#include <span>
#include <type_traits>

#include <QWidget>

#include "document/Selecting.h"
#include "view/CommandId.h"
#include "view/PaneId.h"
#include "view/Workspace.h"

// The content of a docking pane.
class Pane : public QWidget {
  Q_OBJECT

public:
  explicit Pane(Workspace& workspace) : m_workspace(workspace) {}

  // Shows the settings of an object: that one of the selected ones whose values the pane shows; null for
  // none. Called whenever the selection or the page has changed.
  virtual void LoadFrom(const CDiagramObject*) {}
  // The options were changed just now.
  virtual void TakeOptions() {}
  // Whether its settings would do something now. Else what applies them is grey.
  virtual void LetApply(bool) {}
  // The command that has just shown the pane. One with several galleries or libraries turns to the one meant.
  virtual void OpenedBy(CommandId) {}

protected:
  // What happens when the user does that to a part of the pane. Like a command it may fail for want of
  // memory, and the program goes on.
  template <class Part, class Source, class... Values, class Work>
  void WhenUsed(const Part* part, void (Source::*signal)(Values...), Work work) {
    connect(part, signal, this, [this, work](const Values&... values) {
      m_workspace.Try([&] {
        if constexpr (std::is_invocable_v<const Work&, const Values&...>)
          work(values...);
        else
          work();
      });
    });
  }

  Workspace& m_workspace;
};

// One docking pane, as the main frame makes and shows it.
struct PaneDescriptor {
  PaneId id;
  // Shows the pane; lends it its picture.
  CommandId command = CommandId::None;
  // By which the window's layout is remembered.
  const char* objectName = "";
  const char* caption = "";
  const char* icon = "";
  // What the pane works on; without kinds also on nothing.
  Kinds kinds = {};
  // Which of these objects; null for all.
  bool (*canTake)(const CDiagramObject&) = nullptr;
  Pane* (*make)(Workspace&) = nullptr;
  Qt::DockWidgetArea area = Qt::RightDockWidgetArea;
  bool shownAtStart = false;

  ObjectTest CanTake() const { return {kinds.IsEmpty() ? Kinds::All() : kinds, canTake}; }
};

std::span<const PaneDescriptor> PaneDescriptors();
const PaneDescriptor& DescriptorOf(PaneId id);
