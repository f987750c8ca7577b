#include "view/commands/ConnectorCommands.h"

namespace {

constexpr auto kIsConnector = When::CurrentIs<ObjectKind::Connector>;
constexpr auto kHasArrows = When::CurrentIs<ObjectKind::Connector, ObjectKind::Table>;

constexpr Command kCommands[] = {
    {.id = 33308,
     .text = "Arrowhead Style",
     .prompt = "Choose the arrowheads",
     .icon = "draw-arrow",
     .enabled = When::CurrentIs<ObjectKind::Curve, ObjectKind::Connector>},
    {.id = 33282,
     .text = "Reverse Arrowhead",
     .prompt = "Put the arrowhead on the other end",
     .icon = "draw-arrow-back",
     .enabled = kHasArrows},
    {.id = 33318,
     .text = "Remove Arrowhead",
     .prompt = "Take the arrowhead away",
     .icon = "draw-line",
     .enabled = kHasArrows},
    {.id = 33940,
     .text = "Label Font Name",
     .prompt = "Choose the font of the label",
     .icon = "gtk-select-font",
     .enabled = kIsConnector},
    {.id = 33941,
     .text = "Label Font Size",
     .prompt = "Choose the font size of the label",
     .icon = "format-font-size-more",
     .enabled = kIsConnector},
    {.id = 33859,
     .text = "Suppress Auto Dimension Calculation",
     .prompt = "Keep the label when the line changes",
     .enabled = kIsConnector},
};

}  // namespace

std::span<const Command> ConnectorCommands() { return kCommands; }
