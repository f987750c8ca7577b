#include "commands/ConnectorCommands.h"

#include "commands/EditCommand.h"
#include "dialogs/connector/ArrowStyleDlg.h"
#include "dialogs/text/TextDialogs.h"
#include "document/editing/ConnectorEditing.h"
#include "document/editing/TableCellEditing.h"
#include "document/editing/TableEditing.h"
#include "view/KaliqView.h"

namespace {

// Curves have arrowheads, too.
void ChooseArrowheads(Workspace& workspace) {
  const CDiagramObject* current = workspace.ActivePage().Current();
  const auto* arrows = dynamic_cast<const ArrowheadStyle*>(current);
  if (!arrows) return;
  ArrowheadStyle chosen = *arrows;
  // Who asks for them on a curve wants to see them.
  if (current->m_objectKind == ObjectKind::Curve) chosen.m_startArrowOn = chosen.m_endArrowOn = true;
  if (EditArrowheads(workspace.Window(), chosen)) SetArrowheads(workspace.ActivePage(), chosen);
}

void ChooseLabelFont(Workspace& workspace) {
  const CConnector* connector = ShownConnector(workspace.ActivePage());
  if (!connector) return;
  QString face = connector->m_faceName;
  if (ChooseFontFace(workspace.Window(), face)) SetLabelFont(workspace.ActivePage(), face);
}

void ChooseLabelSize(Workspace& workspace) {
  const CConnector* connector = ShownConnector(workspace.ActivePage());
  if (!connector) return;
  int size = qRound(connector->m_fontSize);
  if (ChooseTextSize(workspace.Window(), size)) SetLabelSize(workspace.ActivePage(), size);
}

bool KeepsLabel(const Workspace& workspace) {
  const CConnector* connector = ShownConnector(workspace.View().ActivePage());
  return connector && connector->m_labelTyped;
}

constexpr auto kIsConnector = When::CanTake<ObjectKind::Connector>;
// The lines of ready-made table designs have arrowheads, too.
bool CanRemoveArrows(const Workspace& workspace) {
  const Page& page = workspace.View().ActivePage();
  const CTableObject* table = ShownTable(page);
  return table ? table->Traits().TakesArrows() && table->m_arrowMode != 0 : CanRemoveArrowhead(page);
}
// Some designs are made of arrows.
bool CanReverseArrows(const Workspace& workspace) {
  const Page& page = workspace.View().ActivePage();
  const CTableObject* table = ShownTable(page);
  return table ? table->Traits().design.arrows != DesignArrows::None : CanReverseArrowhead(page);
}

void ReverseArrows(Workspace& workspace) {
  ReverseArrowhead(workspace.ActivePage());
  ReverseTableArrows(workspace.ActivePage());
}

void RemoveArrows(Workspace& workspace) {
  RemoveArrowhead(workspace.ActivePage());
  ChangeTableArrows(workspace.ActivePage(), [](int) { return 0; });
}

constexpr Command kCommands[] = {
    {.id = CommandId::ArrowheadStyle,
     .text = "Arrowhead Style",
     .prompt = "Choose the arrowheads",
     .icon = "draw-arrow",
     .run = ChooseArrowheads,
     .enabled = When::CanTake<Can::HaveArrowheads>},
    {.id = CommandId::ReverseArrowhead,
     .text = "Reverse Arrowhead",
     .prompt = "Put the arrowhead on the other end",
     .icon = "draw-arrow-back",
     .run = ReverseArrows,
     .available = CanReverseArrows},
    {.id = CommandId::RemoveArrowhead,
     .text = "Remove Arrowhead",
     .prompt = "Take the arrowhead away",
     .icon = "draw-line",
     .run = RemoveArrows,
     .available = CanRemoveArrows},
    {.id = CommandId::LabelFontName,
     .text = "Label Font Name",
     .prompt = "Choose the font of the label",
     .icon = "gtk-select-font",
     .run = ChooseLabelFont,
     .enabled = kIsConnector},
    {.id = CommandId::LabelFontSize,
     .text = "Label Font Size",
     .prompt = "Choose the font size of the label",
     .icon = "format-font-size-more",
     .run = ChooseLabelSize,
     .enabled = kIsConnector},
    {.id = CommandId::SuppressDimensionText,
     .text = "Suppress Auto Dimension Calculation",
     .prompt = "Keep the label when the line changes",
     .run = Edit<ToggleMeasuring>,
     .enabled = kIsConnector,
     .checked = KeepsLabel},
};

}  // namespace

std::span<const Command> ConnectorCommands() { return kCommands; }
