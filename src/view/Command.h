#pragma once

#include <span>

#include <QtGlobal>

#include "objects/base/DiagramObject.h"
#include "objects/curve/PathPick.h"
#include "objects/table/CellPick.h"

class Page;
class Workspace;

// What enabling tests may ask about the page and its selection, computed once for each change.
struct SelectionFacts {
  int count = 0;
  // Null while nothing is selected.
  const CDiagramObject* current = nullptr;
  // Of a current curve.
  PathPick path = {};
  // Of a current table.
  CellPick cells = {};
  // One bit for each kind that is selected.
  quint32 kinds = 0;
  int pageObjectCount = 0;
  // One bit for each kind that the page has.
  quint32 pageKinds = 0;
  bool canUndo = false;
  bool canRedo = false;

  static SelectionFacts Of(const Page& page);

  bool Has(ObjectKind kind) const { return kinds >> static_cast<int>(kind) & 1; }
  bool CurrentIs(ObjectKind kind) const { return current && current->m_objectKind == kind; }
};

// One thing that the program can do, wherever it is offered. Each group of commands has a file of its own
// that exports its table; menus, toolbox, context menus and keys are lists of identifiers.
struct Command {
  int id = 0;
  const char* text = "";
  // For the status bar and the tooltip.
  const char* prompt = "";
  // Of the icon theme; empty for none.
  const char* icon = "";
  // As QKeySequence reads it; several stand apart by "; ".
  const char* keys = "";
  // Null while the work behind it is not there: the command is shown disabled.
  void (*run)(Workspace&) = nullptr;
  // Null for always.
  bool (*enabled)(const SelectionFacts&) = nullptr;
  // Null for a command that is never shown checked.
  bool (*checked)(const Workspace&) = nullptr;
};

// Tests that many rows share.
namespace When {
inline bool AnySelected(const SelectionFacts& facts) { return facts.count > 0; }
inline bool OneSelected(const SelectionFacts& facts) { return facts.count == 1; }
inline bool SeveralSelected(const SelectionFacts& facts) { return facts.count > 1; }
template <ObjectKind... kinds>
bool CurrentIs(const SelectionFacts& facts) {
  return (facts.CurrentIs(kinds) || ...);
}
constexpr auto CurrentIsOutline = CurrentIs<ObjectKind::Shape, ObjectKind::Curve>;
// On any layer.
bool PageHasOutlines(const SelectionFacts& facts);
// Shadows, bevels and patterns.
bool CanHaveEffects(const SelectionFacts& facts);
bool CanGradientFill(const SelectionFacts& facts);
bool CanTextureFill(const SelectionFacts& facts);
bool CanTwirl(const SelectionFacts& facts);
}  // namespace When

// Null for an identifier that no group has.
const Command* FindCommand(int id);
// Every group's table.
std::span<const std::span<const Command>> CommandGroups();
// Whether the command would do something now.
bool IsEnabled(const Command& command, const SelectionFacts& facts);
