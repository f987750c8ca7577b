#include "commands/PaneCommands.h"

#include "commands/EditCommand.h"
#include "commands/ToolCommand.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/PathEditing.h"
#include "document/editing/WarpEditing.h"
#include "objects/base/OwnColours.h"
#include "objects/curve/BrushStrokes.h"
#include "panes/DrawingsPane.h"
#include "panes/Pane.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

using enum CommandId;

// What the pane works on is selected.
bool IsUseful(PaneId pane, const SelectionFacts& facts) {
  return DescriptorOf(pane).kinds.IsEmpty() || facts.Shown(DescriptorOf(pane).CanTake());
}

bool Always(const SelectionFacts&) { return true; }

template <CommandId id, PaneId pane, bool (*test)(const SelectionFacts&) = Always>
constexpr Command Opens(const char* text, const char* prompt, const char* icon, const char* words = "") {
  return {.id = id,
          .text = text,
          .prompt = prompt,
          .words = words,
          .icon = icon,
          .run =
              [](Workspace& workspace) {
                if (Pane* shown = workspace.ShowPane(pane)) shown->OpenedBy(id);
              },
          .enabled = [](const SelectionFacts& facts) { return IsUseful(pane, facts) && test(facts); }};
}

// The pane holds the settings of a tool, which starts at once.
template <CommandId id, PaneId pane, ToolId tool, PathUse use>
constexpr Command Starts(const char* text, const char* prompt, const char* icon) {
  return {.id = id,
          .text = text,
          .prompt = prompt,
          .icon = icon,
          .run =
              [](Workspace& workspace) {
                workspace.ShowPane(pane);
                workspace.View().SetTool(tool);
              },
          .enabled = [](const SelectionFacts& facts) { return facts.Shown(HasPathFor(use)) != nullptr; },
          .checked = IsToolInUse<tool>};
}

void OnPen(Workspace& workspace) {
  if (Pane* shown = workspace.ShowPane(PaneId::Drawings)) shown->OpenedBy(PenTool);
  ToolOptions& options = workspace.Tools();
  options.shapeToDraw = {ShapeCategory::Curves, {}, static_cast<int>(options.lastCurve)};
  // As the pencil, it draws a plain line until a brush is chosen.
  options.style.brush = {};
  workspace.View().SetTool(ToolId::Draw);
}

bool HasShadowOfFill(const CDiagramObject& object) {
  return CanThrowShadow(object) &&
         ((Kinds(ObjectKind::Symbol) | ObjectKind::TextArt).Has(object.m_objectKind) ||
          object.m_fillKind != FillKind::None || OwnColours::Of(object));
}

template <BrushKind kind>
bool HasBrushes(const SelectionFacts&) {
  return !BrushStyles(kind).empty();
}

template <CommandId gallery>
bool HasItems(const SelectionFacts&) {
  return HasGalleryItems(gallery);
}

constexpr Command kCommands[] = {
    // --- Effects ---
    Opens<DropShadow, PaneId::Shadow>("Drop Shadow", "Give the object a shadow", "drop-shadow"),
    Opens<Shadow, PaneId::Shadow, When::Allows<HasShadowOfFill>>("Shadow", "Give the object a shadow",
                                                                 "drop-shadow"),
    Opens<InnerShadow, PaneId::InnerShadow>("Inner Shadow", "Let the edge throw a shadow into the object",
                                            "inner-shadow"),
    Opens<CastShadow, PaneId::CastShadow>("Cast Shadow", "Let the object throw a shadow on the ground",
                                          "cast-shadow"),
    Opens<Reflection, PaneId::Reflection>("Reflection", "Reflect the object as in water", "reflection"),
    Opens<Bevel, PaneId::Bevel>("Bevel Effect", "Give the object slanted edges", "bevel"),
    Opens<Blur, PaneId::Blur>("Blur Effect", "Blur the object", "blurfx"),
    Opens<Extrude, PaneId::Extrude>("3D Extrude", "Pull the object out into space", "extrude"),
    Opens<Revolve, PaneId::Revolve>("3D Revolve", "Turn the outline round an axis", "revolve"),
    Opens<Fancy3D, PaneId::Fancy3D>("3D Fancy", "Build the object up in steps", "draw-cuboid"),
    Opens<Pipe, PaneId::Pipe>("Pipe Effect", "Show the outline as a pipe", "pipe"),
    Opens<DirectEffect, PaneId::DirectEffect>("Direct Effect", "Choose from ready effects", "tools-wizard"),
    Opens<Contour, PaneId::Contour>("Contour", "Repeat the outline inside or outside", "contour"),
    Opens<CircularPattern, PaneId::CircularPattern>("Circular Pattern", "Repeat the object in a circle",
                                                    "circular-pattern"),
    Opens<RectangularPattern, PaneId::RectangularPattern>("Rectangular Pattern", "Repeat the object in rows",
                                                          "view-grid"),
    Opens<SpiralPattern, PaneId::SpiralPattern>("Spiral Pattern", "Repeat the object in a spiral",
                                                "draw-spiral"),
    Opens<PushPull, PaneId::PushPull>("Push&&Pull", "Push the outline in or pull it out", "push-pull"),
    Opens<Twirl, PaneId::Twirl>("Twirl", "Twirl the outline", "twirl"),
    Opens<Zigzag, PaneId::Zigzag>("Zipper&&Wave", "Give the outline teeth or waves", "zigzag"),
    Opens<GradientFill, PaneId::Fill>("Gradient Fill", "Fill from color to color", "color-gradient",
                                      "color transition"),
    Opens<StrokeStyle, PaneId::Stroke>("Stroke Style", "Choose width, dashes and ends of the outline",
                                       "edit-line-width", "border frame line thickness transparent"),
    Opens<ColorBalance, PaneId::ColorBalance>("Color Balance", "Shift the colors of the object", "adjustrgb"),
    Starts<SmoothCorner, PaneId::SmoothCorner, ToolId::SmoothCorner, PathUse::SmoothCorner>(
        "Smooth Corner", "Round or cut the corners that are clicked", "node-type-auto-smooth"),
    Starts<Smudge, PaneId::Smudge, ToolId::Smudge, PathUse::Brush>(
        "Smudge", "Smear the outline with the mouse", "smudge"),
    Starts<Liquid, PaneId::Liquid, ToolId::Liquid, PathUse::Brush>(
        "Liquid Tool", "Let the outline flow under the mouse", "liquid"),
    Starts<Eraser, PaneId::Eraser, ToolId::Erase, PathUse::Brush>("Eraser", "Rub parts of the object out",
                                                                  "draw-eraser"),
    Opens<LayerManager, PaneId::Layers>("Layer Manager", "Show, hide, lock and order layers",
                                        "layer-visible-on"),
    Opens<ColorStrip, PaneId::ColorStrip>("Color Strip", "Show the colors at the lower edge", "configure",
                                          "text color of letters words white red fill background palette"),
    // --- Libraries ---
    Opens<SymbolLibrary, PaneId::Libraries>("Vector Library", "Choose from the symbol library",
                                            "view-catalog"),
    Opens<DrawingLibrary, PaneId::Libraries>("SVG Drawings", "Choose from frames, seals and other drawings",
                                             "draw-path", "clip art"),
    Opens<IconLibrary, PaneId::Libraries>("Icons", "Choose from the icons", "view-list-icons", "clip art"),
    Opens<CalligraphyBrushes, PaneId::Brushes, HasBrushes<BrushKind::Calligraphy>>(
        "Calligraphy brush", "Draw with a pen", "draw-calligraphic"),
    Opens<ArtisticBrushes, PaneId::Brushes, HasBrushes<BrushKind::Artistic>>(
        "Artistic brush", "Draw with a drawn stroke", "draw-brush"),
    Opens<BristleBrushes, PaneId::Brushes, HasBrushes<BrushKind::Bristle>>(
        "Bristle brush", "Draw with bristles", "draw-watercolor"),
    Opens<ScatterBrushes, PaneId::Brushes, HasBrushes<BrushKind::Scatter>>(
        "Scatter brush", "Strew drawings along the line", "tool_spraycan"),
    // --- Galleries of the shape tool pane ---
    Opens<Connectors, PaneId::Drawings, HasItems<Connectors>>("Connector", "Connect two objects",
                                                              "draw-connector"),
    Opens<Dimensions, PaneId::Drawings, HasItems<Dimensions>>("Dimension", "Draw a dimension line", "measure",
                                                              "measure length distance"),
    {.id = PenTool,
     .text = "Pen tool",
     .prompt = "Draw lines and curves",
     .icon = "draw-bezier-curves",
     .run = OnPen},
    Opens<BasicShapes, PaneId::Drawings, HasItems<BasicShapes>>("Basic Shapes", "Draw basic shapes",
                                                                "shapes"),
    Opens<ExtendedShapes, PaneId::Drawings, HasItems<ExtendedShapes>>("Extended Shapes", "Draw block arrows",
                                                                      "block-arrow"),
    Opens<Stars, PaneId::Drawings, HasItems<Stars>>("Stars", "Draw stars", "draw-star"),
    Opens<Banners, PaneId::Drawings, HasItems<Banners>>("Banners", "Draw banners", "banner"),
    Opens<Shields, PaneId::Drawings, HasItems<Shields>>("Shields", "Draw shields", "shield"),
    Opens<CommonSymbols, PaneId::Drawings, HasItems<CommonSymbols>>("Common Symbols", "Draw common symbols",
                                                                    "symbols"),
    Opens<Plants, PaneId::Drawings, HasItems<Plants>>("Plant", "Draw plants", "plant"),
    Opens<FloorPlan, PaneId::Drawings, HasItems<FloorPlan>>("Floor Plan", "Draw walls and furniture",
                                                            "floor-plan"),
    Opens<Solids, PaneId::Drawings, HasItems<Solids>>("3D Solids", "Draw solids", "shape-cuboid"),
    Opens<FlowChart, PaneId::Drawings, HasItems<FlowChart>>("Flow Chart", "Draw a flow chart",
                                                            "distribute-graph-directed"),
    Opens<Bpmn, PaneId::Drawings, HasItems<Bpmn>>("BPMN", "Draw a business process", "view-process-tree"),
    Opens<TableDesigns, PaneId::Drawings, HasItems<TableDesigns>>("Tables", "Choose a table design", "table"),
};

}  // namespace

std::span<const Command> PaneCommands() { return kCommands; }
