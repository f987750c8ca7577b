#include "view/Command.h"

#include "document/Page.h"
#include "document/Selecting.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/ShapingEditing.h"
#include "objects/curve/CurveObject.h"
#include "platform/Parallel.h"
#include "view/InplaceEditor.h"

namespace {

// What takes a look at every object; asked several times for each change of a page.
struct Counts {
  PageMark of;
  int openCurves = 0, shapingCount = 0;
};

Counts Count(const Page& page) {
  const auto count = [&](Counts& counts, const ObjectPtr& object) {
    if (!page.State().IsEditable(*object)) return;
    counts.openCurves += IsOpenPath(*object);
    counts.shapingCount += CanBeShaped(*object);
  };
  return FindInParallel(*page.Answers().objects, Counts{PageMark(page)}, count,
                        [](Counts& all, const Counts& some) {
                          all.openCurves += some.openCurves;
                          all.shapingCount += some.shapingCount;
                        });
}

const Counts& CountsOn(const Page& page) {
  static Counts known;
  if (!known.of.IsStill(page)) known = Count(page);
  return known;
}

}  // namespace

SelectionFacts SelectionFacts::Of(const Page& page) {
  const Counts& counts = CountsOn(page);
  SelectionFacts facts;
  const SelectionAnswers& selected = page.Answers();
  facts.count = selected.things;
  facts.kinds = selected.kinds;
  facts.hasLocked = selected.hasLocked;
  facts.hasUnlocked = selected.hasUnlocked;
  facts.hasGrouped = selected.hasGrouped;
  facts.hasLinked = selected.hasLinked;
  facts.canWeld = counts.openCurves > 1;
  facts.shapingCount = counts.shapingCount;
  facts.m_page = &page;
  facts.m_isSingle = selected.objects->size() == 1;
  facts.current = page.Current();
  facts.path = page.Selected().path;
  facts.cells = page.Selected().cells;
  facts.mesh = page.Selected().mesh;
  facts.pageObjectCount = static_cast<int>(page.State().Objects().size());
  const CInplaceEditor* editor = CInplaceEditor::Current();
  facts.canUndo = page.CanUndo() || (editor && editor->Typed().CanUndo());
  facts.canRedo = editor ? editor->Typed().CanRedo() : page.CanRedo();
  return facts;
}

const CDiagramObject* SelectionFacts::Shown(const ObjectTest& canTake) const {
  return m_page ? ShownObject(*m_page, canTake) : nullptr;
}

bool SelectionFacts::PageHas(Kinds kinds) const {
  return m_page && std::ranges::any_of(m_page->State().Objects(), [&](const ObjectPtr& object) {
           return kinds.Has(object->m_objectKind);
         });
}

bool IsEnabled(const Command& command, const SelectionFacts& facts, const Workspace& workspace) {
  return command.run && (!command.enabled || command.enabled(facts)) &&
         (!command.available || command.available(workspace));
}
