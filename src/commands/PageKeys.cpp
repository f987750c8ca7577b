#include "commands/PageKeys.h"

#include "commands/CommandTable.h"
#include "document/Page.h"
#include "view/InplaceEditor.h"
#include "view/Workspace.h"

namespace {

bool Fits(const PageKey& key, const QKeyEvent& event) {
  if (key.key == 0 || key.key != event.key()) return false;
  switch (key.with) {
    case PageKey::Control:
      // Together with Shift it may be another command's, also while that has nothing to do.
      return (event.modifiers() & (Qt::ControlModifier | Qt::ShiftModifier)) == Qt::ControlModifier;
    case PageKey::ControlOrShift:
      return event.modifiers() & (Qt::ControlModifier | Qt::ShiftModifier);
    default:
      return true;
  }
}

}  // namespace

bool RunPageKey(const QKeyEvent& event, Workspace& workspace) {
  for (const std::span<const Command> group : CommandGroups()) {
    for (const Command& command : group) {
      if (!Fits(command.pageKey, event)) continue;
      // The text that is being typed would come back with its selection.
      const CInplaceEditor::Pause typing;
      workspace.RunCommand(command.id);
      // By key this tool begins with nothing selected, too. What was typed into a field was still for that.
      if (command.id == CommandId::SelectionTool) workspace.ActivePage().SelectNone();
      return true;
    }
  }
  return false;
}

QKeySequence SequenceOf(const PageKey& key) {
  return key.with == PageKey::Anything ? QKeySequence(key.key)
                                       : QKeySequence(key.key | static_cast<int>(Qt::CTRL));
}
