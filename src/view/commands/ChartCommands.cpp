#include "view/commands/ChartCommands.h"

namespace {

constexpr auto kIsChart = When::CurrentIs<ObjectKind::Chart>;

constexpr Command kCommands[] = {
    {.id = 772, .text = "Chart", .prompt = "Insert a chart", .icon = "office-chart-bar"},
    {.id = 34001,
     .text = "Create Chart",
     .prompt = "Show the numbers of the table as a chart",
     .icon = "office-chart-pie",
     .enabled = When::CurrentIs<ObjectKind::Table>},
    {.id = 310,
     .text = "Style",
     .prompt = "Choose the kind of chart",
     .icon = "office-chart-line",
     .enabled = kIsChart},
    {.id = 309,
     .text = "Color",
     .prompt = "Choose the colours of the chart",
     .icon = "color-management",
     .enabled = kIsChart},
    {.id = 33081,
     .text = "Font",
     .prompt = "Choose the fonts of the chart",
     .icon = "gtk-select-font",
     .enabled = kIsChart},
    {.id = 33549,
     .text = "Options",
     .prompt = "Choose what the chart shows",
     .icon = "configure",
     .enabled = kIsChart},
    {.id = 33665,
     .text = "Position",
     .prompt = "Place the parts of the chart",
     .icon = "transform-move",
     .enabled = kIsChart},
    {.id = 32939,
     .text = "Line Style",
     .prompt = "Choose the lines of the chart",
     .icon = "format-border-style",
     .enabled = kIsChart},
    {.id = 33552,
     .text = "Edit Label",
     .prompt = "Edit the labels",
     .icon = "edit-rename",
     .enabled = kIsChart},
    {.id = 312,
     .text = "Edit Data",
     .prompt = "Edit the numbers",
     .icon = "document-edit",
     .enabled = kIsChart},
};

}  // namespace

std::span<const Command> ChartCommands() { return kCommands; }
