#include "view/Command.h"

#include "document/Page.h"
#include "document/Selecting.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/ShapingEditing.h"
#include "objects/curve/CurveObject.h"
#include "view/InplaceEditor.h"

namespace {

// What takes a look at every object; asked several times for each change of a page.
struct Counts {
  std::weak_ptr<SelectionAnswers> of;
  int openCurves = 0, shapingCount = 0;
  Kinds pageKinds = {};
  bool hasLocked = false, hasUnlocked = false, hasEffect = false;
};

Counts Count(const Page& page) {
  Counts counts{page.Answers().weak_from_this()};
  for (const CDiagramObject* object : page.Answers().objects) {
    (object->m_locked ? counts.hasLocked : counts.hasUnlocked) = true;
    counts.hasEffect = counts.hasEffect || CanRemoveShadow(*object);
    if (!page.State().IsEditable(*object)) continue;
    counts.openCurves += IsOpenPath(*object);
    counts.shapingCount += CanBeShaped(*object);
  }
  for (const ObjectPtr& object : page.State().Objects()) counts.pageKinds |= object->m_objectKind;
  return counts;
}

const Counts& CountsOn(const Page& page) {
  static Counts known;
  if (known.of.lock().get() != &page.Answers()) known = Count(page);
  return known;
}

}  // namespace

SelectionFacts SelectionFacts::Of(const Page& page) {
  const Counts& counts = CountsOn(page);
  SelectionFacts facts;
  facts.count = page.Answers().things;
  facts.kinds = page.Answers().kinds;
  facts.hasLocked = counts.hasLocked;
  facts.hasUnlocked = counts.hasUnlocked;
  facts.hasEffect = counts.hasEffect;
  facts.canWeld = counts.openCurves > 1;
  facts.shapingCount = counts.shapingCount;
  facts.m_page = &page;
  facts.m_isSingle = page.Answers().objects.size() == 1;
  facts.current = page.Current();
  facts.path = page.Selected().path;
  facts.cells = page.Selected().cells;
  facts.mesh = page.Selected().mesh;
  facts.pageKinds = counts.pageKinds;
  facts.pageObjectCount = static_cast<int>(page.State().Objects().size());
  const CInplaceEditor* editor = CInplaceEditor::Current();
  facts.canUndo = page.CanUndo() || (editor && editor->Typed().CanUndo());
  facts.canRedo = editor ? editor->Typed().CanRedo() : page.CanRedo();
  return facts;
}

const CDiagramObject* SelectionFacts::Shown(const ObjectTest& canTake) const {
  return m_page ? ShownObject(*m_page, canTake) : nullptr;
}

bool When::PageHasOutlines(const SelectionFacts& facts) { return facts.pageKinds.HasAnyOf(Can::Reshape); }

bool IsEnabled(const Command& command, const SelectionFacts& facts, const Workspace& workspace) {
  return command.run && (!command.enabled || command.enabled(facts)) &&
         (!command.available || command.available(workspace));
}
