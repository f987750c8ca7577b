#include "commands/ConnectorCommands.h"

#include "commands/EditCommand.h"
#include "dialogs/connector/ArrowStyleDlg.h"
#include "dialogs/text/TextDialogs.h"
#include "document/editing/ConnectorEditing.h"
#include "view/KaliqView.h"

namespace {

// Curves have arrowheads, too.
void ChooseArrowheads(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  auto [each, shown] = SettingsOf<ArrowheadStyle>(page, Can::HaveArrowheads);
  if (!each.empty() && EditArrowheads(workspace.Window(), each, shown)) SetArrowheads(page, each);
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

template <auto canDo>
bool IsPossible(const Workspace& workspace) {
  return canDo(workspace.View().ActivePage());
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
     .run = Edit<ReverseArrowhead>,
     .available = IsPossible<CanReverseArrowhead>},
    {.id = CommandId::RemoveArrowhead,
     .text = "Remove Arrowhead",
     .prompt = "Take the arrowhead away",
     .icon = "draw-line",
     .run = Edit<RemoveArrowhead>,
     .available = IsPossible<CanRemoveArrowhead>},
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
