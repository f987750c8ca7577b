#include "commands/ArrangeCommands.h"

#include "commands/EditCommand.h"
#include "commands/PictureEffects.h"
#include "commands/ToolCommand.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LayerEditing.h"

namespace {

// Several things change places, whatever they are.
bool AreSeveral(const SelectionFacts& facts) { return facts.count > 1 || facts.hasGrouped; }

bool CanFlip(const SelectionFacts& facts) {
  if (AreSeveral(facts)) return true;
  return facts.Has(ObjectKind::Image) ? PictureEffects::IsPicture(facts) || PictureEffects::IsMetafile(facts)
                                      : When::CanTake<Can::FlipAlone>(facts);
}
bool CanTurnByQuarters(const SelectionFacts& facts) {
  return AreSeveral(facts) || When::CanTake<Can::Turn, ObjectKind::Calendar>(facts);
}

template <int degrees>
void Turn(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  RotateSelection(page, degrees);
  const auto staysUpright = [](const ObjectPtr& object) {
    return object->m_objectKind == ObjectKind::Table || object->m_objectKind == ObjectKind::Chart;
  };
  if (std::ranges::any_of(page.SelectedObjects(), staysUpright))
    workspace.ShowStatus(
        QObject::tr("Tables, charts and boxes with text only change places: they stay upright."));
}

template <Direction direction>
void Space(Workspace& workspace) {
  const QString reason = SpaceSelection(workspace.ActivePage(), direction);
  if (!reason.isEmpty()) workspace.ShowStatus(reason);
}

// Counted from 0.
template <int layer>
constexpr Command PlacesInLayer(CommandId id, const char* text) {
  return {.id = id,
          .text = text,
          .prompt = "Move the selected objects to this layer",
          .run = Edit<PlaceInLayer, layer>,
          .available = [](const Workspace& workspace) {
            return CanPlaceInLayer(workspace.View().ActivePage(), layer);
          }};
}

constexpr Command kCommands[] = {
    {.id = CommandId::BringToPageFront,
     .text = "Bring to Page Front",
     .prompt = "Bring the selected objects before all others of the page",
     .icon = "object-order-front",
     .run = Edit<StackSelection, Stacking::PageFront>,
     .enabled = When::AnySelected},
    {.id = CommandId::SendToPageBack,
     .text = "Send to Page Back",
     .prompt = "Send the selected objects behind all others of the page",
     .icon = "object-order-back",
     .run = Edit<StackSelection, Stacking::PageBack>,
     .enabled = When::AnySelected},
    {.id = CommandId::BringToLayerFront,
     .text = "Bring to Layer Front",
     .prompt = "Bring the selected objects before all others of their layer",
     .icon = "layer-front",
     .run = Edit<StackSelection, Stacking::LayerFront>,
     .enabled = When::AnySelected},
    {.id = CommandId::SendToLayerBack,
     .text = "Send to Layer Back",
     .prompt = "Send the selected objects behind all others of their layer",
     .icon = "layer-back",
     .run = Edit<StackSelection, Stacking::LayerBack>,
     .enabled = When::AnySelected},
    {.id = CommandId::BringForward,
     .text = "Bring One Step Forward",
     .prompt = "Bring the selected objects before the next one",
     .icon = "object-order-raise",
     .run = Edit<StackSelection, Stacking::OneForward>,
     .enabled = When::AnySelected},
    {.id = CommandId::SendBackward,
     .text = "Send One Step Backward",
     .prompt = "Send the selected objects behind the next one",
     .icon = "object-order-lower",
     .run = Edit<StackSelection, Stacking::OneBackward>,
     .enabled = When::AnySelected},
    {.id = CommandId::AlignLeft,
     .text = "Left",
     .prompt = "Align the left edges with the current object",
     .icon = "align-horizontal-left",
     .run = Edit<AlignSelection, Alignment::Left>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::AlignRight,
     .text = "Right",
     .prompt = "Align the right edges with the current object",
     .icon = "align-horizontal-right",
     .run = Edit<AlignSelection, Alignment::Right>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::AlignTop,
     .text = "Top",
     .prompt = "Align the top edges with the current object",
     .icon = "align-vertical-top",
     .run = Edit<AlignSelection, Alignment::Top>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::AlignBottom,
     .text = "Bottom",
     .prompt = "Align the bottom edges with the current object",
     .icon = "align-vertical-bottom",
     .run = Edit<AlignSelection, Alignment::Bottom>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::CenterHorizontally,
     .text = "Center Horizontally",
     .prompt = "Put the centers on one horizontal line",
     .icon = "align-vertical-center",
     .run = Edit<AlignSelection, Alignment::CentreDown>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::CenterVertically,
     .text = "Center Vertically",
     .prompt = "Put the centers on one vertical line",
     .icon = "align-horizontal-center",
     .run = Edit<AlignSelection, Alignment::CentreAcross>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::CenterOnPage,
     .text = "Center",
     .prompt = "Put the centers on one point",
     .icon = "snap-bounding-box-center",
     .run = Edit<AlignSelection, Alignment::Centre>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::SpaceAcross,
     .text = "Cross Spacing",
     .prompt = "Make the gaps from left to right equal",
     .words = "distribute evenly",
     .icon = "distribute-horizontal-gaps",
     .run = Space<Direction::Across>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::SpaceDown,
     .text = "Down Spacing",
     .prompt = "Make the gaps from top to bottom equal",
     .words = "distribute evenly",
     .icon = "distribute-vertical-gaps",
     .run = Space<Direction::Down>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::SameWidth,
     .text = "Same Width",
     .prompt = "Give all the width of the current object",
     .icon = "transform-scale-horizontal",
     .run = Edit<MakeSameSize, Direction::Across>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::SameHeight,
     .text = "Same Height",
     .prompt = "Give all the height of the current object",
     .icon = "transform-scale-vertical",
     .run = Edit<MakeSameSize, Direction::Down>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::RotateLeft,
     .text = "Rotate Left",
     .prompt = "Turn by a quarter to the left",
     .icon = "object-rotate-left",
     .run = Turn<-90>,
     .enabled = CanTurnByQuarters},
    {.id = CommandId::RotateRight,
     .text = "Rotate Right",
     .prompt = "Turn by a quarter to the right",
     .icon = "object-rotate-right",
     .run = Turn<90>,
     .enabled = CanTurnByQuarters},
    {.id = CommandId::RotateByAngle,
     .text = "Rotate Angle",
     .prompt = "Turn the selected objects with the mouse",
     .icon = "transform-rotate",
     .run = UseTool<ToolId::Rotate>,
     .enabled = When::CanTake<Can::Turn, ObjectKind::Connector>},
    {.id = CommandId::FlipHorizontally,
     .text = "Flip Horizontally",
     .prompt = "Mirror selected object\nMirror Object",
     .icon = "object-flip-horizontal",
     .run = Edit<FlipSelection, Direction::Across>,
     .enabled = CanFlip},
    {.id = CommandId::FlipVertically,
     .text = "Flip Vertically",
     .prompt = "Flip selected object\nFlip Object",
     .icon = "object-flip-vertical",
     .run = Edit<FlipSelection, Direction::Down>,
     .enabled = CanFlip},
    {.id = CommandId::Group,
     .text = "Group",
     .prompt = "Treat the selected objects as one",
     .icon = "object-group",
     .pageKey = {Qt::Key_J},
     .run = Edit<GroupSelection>,
     .enabled = When::SeveralSelected},
    {.id = CommandId::Ungroup,
     .text = "Ungroup",
     .prompt = "Let the objects of the group go",
     .icon = "object-ungroup",
     .pageKey = {Qt::Key_K},
     .run = Edit<UngroupSelection>,
     .enabled = [](const SelectionFacts& facts) { return facts.hasGrouped; }},
    {.id = CommandId::Lock,
     .text = "Lock",
     .prompt = "Keep the selected objects from being changed",
     .icon = "object-locked",
     .pageKey = {Qt::Key_L},
     .run = Edit<LockSelection, true>,
     .enabled = [](const SelectionFacts& facts) { return facts.hasUnlocked; }},
    {.id = CommandId::Unlock,
     .text = "Unlock",
     .prompt = "Let the selected objects be changed again",
     .words = "locked",
     .icon = "object-unlocked",
     .pageKey = {Qt::Key_U},
     .run = Edit<LockSelection, false>,
     .enabled = [](const SelectionFacts& facts) { return facts.hasLocked; }},
    PlacesInLayer<0>(CommandId::PlaceInLayer1, "Place in Layer 1"),
    PlacesInLayer<1>(CommandId::PlaceInLayer2, "Place in Layer 2"),
    PlacesInLayer<2>(CommandId::PlaceInLayer3, "Place in Layer 3"),
};

}  // namespace

std::span<const Command> ArrangeCommands() { return kCommands; }
