#pragma once

#include <span>

#include <QtGlobal>

#include "document/Selecting.h"
#include "objects/curve/PathPick.h"
#include "objects/mesh/MeshPick.h"
#include "objects/table/CellPick.h"
#include "view/CommandId.h"

class Workspace;

// What enabling tests may ask about the page and its selection, computed once for each change.
struct SelectionFacts {
  // Objects, a group counted as one.
  int count = 0;
  // The one that others align to. Null while nothing is selected.
  const CDiagramObject* current = nullptr;
  // Of a current curve.
  PathPick path = {};
  // Of a current table.
  CellPick cells = {};
  // All that are selected.
  Kinds kinds;
  bool hasLocked = false;
  bool hasUnlocked = false;
  // A member of a group, and one that is linked with another.
  bool hasGrouped = false;
  bool hasLinked = false;
  int pageObjectCount = 0;
  bool canUndo = false;
  bool canRedo = false;
  // At least two open curves are selected.
  bool canWeld = false;
  // Outlines that Unite, Subtract and the like take.
  int shapingCount = 0;
  // Of a current mesh.
  MeshPick mesh = {};

  static SelectionFacts Of(const Page& page);

  bool Has(ObjectKind kind) const { return kinds.Has(kind); }
  // No group either, but for a member that is picked alone.
  bool IsSingleObject() const { return m_isSingle; }
  // Selected or not, on any layer.
  bool PageHas(Kinds kinds) const;
  // What a command would show the values of; null where no selected object can take it.
  const CDiagramObject* Shown(const ObjectTest& canTake) const;
  template <class Object>
  const Object* Shown(ObjectKind kind) const {
    return static_cast<const Object*>(Shown(kind));
  }

private:
  const Page* m_page = nullptr;
  bool m_isSingle = false;
};

// A key that runs a command wherever the focus is on the page or the window, beside the shortcuts of the
// menus.
struct PageKey {
  enum With { Anything, Control, ControlOrShift };
  int key = 0;
  With with = Control;
};

// One thing that the program can do, wherever it is offered. Each group of commands has a file of its own
// that exports its table; menus, toolbox and context menus are lists of names.
struct Command {
  CommandId id = CommandId::None;
  const char* text = "";
  // For the status bar and the tooltip.
  const char* prompt = "";
  // Said in its place while the command is disabled, where people may wonder why.
  const char* whyDisabled = "";
  // By which people may look for it in the help, beside those that it shows.
  const char* words = "";
  // Of the icon theme; empty for none.
  const char* icon = "";
  // As QKeySequence reads it; several stand apart by "; ".
  const char* keys = "";
  PageKey pageKey = {};
  // Null while the work behind it is not there: the command is shown disabled.
  void (*run)(Workspace&) = nullptr;
  // Null for always.
  bool (*enabled)(const SelectionFacts&) = nullptr;
  // Where the selection alone doesn't tell; null for always.
  bool (*available)(const Workspace&) = nullptr;
  // Null for a command that is never shown checked.
  bool (*checked)(const Workspace&) = nullptr;
};

// Tests that many rows share.
namespace When {
inline bool AnySelected(const SelectionFacts& facts) { return facts.count > 0; }
inline bool SeveralSelected(const SelectionFacts& facts) { return facts.count > 1; }
// Something that is selected can take the command: `When::CanTake<Can::Fill>`.
template <auto... some>
bool CanTake(const SelectionFacts& facts) {
  return facts.Shown((Kinds(some) | ...));
}
// The edit itself says which objects can: `When::Allows<CanWarpCorners>`. Where only some kinds come into
// question, the others aren't asked: `When::Allows<HasPixels, ObjectKind::Image>`.
template <ObjectTest::Function can, auto... some>
bool Allows(const SelectionFacts& facts) {
  if constexpr (sizeof...(some) == 0)
    return facts.Shown(can);
  else
    return facts.Shown({(Kinds(some) | ...), can});
}
}  // namespace When

// Whether the command would do something now.
bool IsEnabled(const Command& command, const SelectionFacts& facts, const Workspace& workspace);
