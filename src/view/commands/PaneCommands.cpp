#include "view/commands/PaneCommands.h"

#include "document/editing/Editing.h"
#include "objects/curve/BrushStrokes.h"
#include "panes/DrawToolPageDlg.h"
#include "panes/Pane.h"
#include "view/Workspace.h"

namespace {

constexpr int kBrushes = 2132;
constexpr int kLibraries = 2134;
// Libraries of pictures have no pane.
constexpr int kPictures = 0;
constexpr int kDrawings = 2211;

// What the pane works on is selected. A pane that is not there can't be opened.
bool IsUseful(int paneId, const SelectionFacts& facts) {
  const PaneDescriptor* pane = FindPaneDescriptor(paneId);
  return pane && (pane->kinds == 0 || (facts.current && IsOneOf(facts.current->m_objectKind, pane->kinds)));
}

bool Always(const SelectionFacts&) { return true; }

template <int id, int paneId, bool (*test)(const SelectionFacts&) = Always>
constexpr Command Opens(const char* text, const char* prompt, const char* icon) {
  return {.id = id,
          .text = text,
          .prompt = prompt,
          .icon = icon,
          .run =
              [](Workspace& workspace) {
                if (Pane* pane = workspace.ShowPane(paneId)) pane->OpenedBy(id);
              },
          .enabled = [](const SelectionFacts& facts) { return IsUseful(paneId, facts) && test(facts); }};
}

bool IsFilled(const SelectionFacts& facts) { return facts.current && facts.current->m_fillOn; }

bool HasVisibleFill(const SelectionFacts& facts) {
  return When::CurrentIs<ObjectKind::Symbol, ObjectKind::TextArt>(facts) ||
         (facts.current && facts.current->m_fillKind != FillKind::None);
}

template <BrushKind kind>
bool HasBrushes(const SelectionFacts&) {
  return !BrushStyles(kind).empty();
}

template <int gallery>
bool HasItems(const SelectionFacts&) {
  return HasGalleryItems(gallery);
}

constexpr Command kCommands[] = {
    // --- Effects ---
    Opens<32984, 2185>("Drop Shadow", "Give the object a shadow", "drop-shadow"),
    Opens<722, 2185, HasVisibleFill>("Shadow", "Give the object a shadow", "drop-shadow"),
    Opens<33225, 2193>("Inner Shadow", "Let the edge throw a shadow into the object", "inner-shadow"),
    Opens<33226, 2194>("Cast Shadow", "Let the object throw a shadow on the ground", "cast-shadow"),
    Opens<33227, 2195>("Reflection", "Reflect the object as in water", "reflection"),
    Opens<33229, 2188>("Bevel Effect", "Give the object slanted edges", "bevel"),
    Opens<33900, 2208>("Blur Effect", "Blur the object", "blurfx"),
    Opens<33813, 2197>("3D Extrude", "Pull the object out into space", "extrude"),
    Opens<33814, 2198>("3D Revolve", "Turn the outline round an axis", "revolve"),
    Opens<33908, 2209>("3D Fancy", "Build the object up in steps", "draw-cuboid"),
    Opens<33936, 2212>("Pipe Effect", "Show the outline as a pipe", "pipe"),
    Opens<785, 2210>("Direct Effect", "Choose from ready effects", "tools-wizard"),
    Opens<33656, 2202>("Contour", "Repeat the outline inside or outside", "contour"),
    Opens<127, 2203>("Circular Patttern", "Repeat the object in a circle", "circular-pattern"),
    Opens<33789, 2204>("Rectangler Pattern", "Repeat the object in rows", "view-grid"),
    Opens<33810, 2205>("Spiral Pattern", "Repeat the object in a spiral", "draw-spiral"),
    Opens<33730, 2200>("Push&&Pull", "Push the outline in or pull it out", "push-pull"),
    Opens<33731, 2199, When::CanTwirl>("Twirl", "Twirl the outline", "twirl"),
    Opens<33732, 2201>("Zipper&&Wave", "Give the outline teeth or waves", "zigzag"),
    Opens<723, 2187, When::CanGradientFill>("Gradient Fill", "Fill from colour to colour", "color-gradient"),
    Opens<737, 2186>("Stroke Style", "Choose width, dashes and ends of the outline", "edit-line-width"),
    Opens<264, 2206, IsFilled>("Transparency", "Choose how much shows through the fill", "edit-opacity"),
    Opens<125, 2196>("Smooth Corner", "Round or cut the corners", "node-type-auto-smooth"),
    Opens<141, 2213>("Smudge", "Smear the outline with the mouse", "smudge"),
    Opens<154, 2214>("Liquid Tool", "Let the outline flow under the mouse", "liquid"),
    Opens<33750, 2215>("Eraser", "Rub parts of the object out", "draw-eraser"),
    Opens<33863, 2207>("Layer Manager", "Show, hide, lock and order layers", "layer-visible-on"),
    Opens<33233, 2189>("Adjust Parametres", "Show the colours at the lower edge", "configure"),
    // --- Libraries ---
    Opens<34105, kLibraries>("Vector Library", "Choose from the symbol library", "view-catalog"),
    Opens<109, kPictures>("Toggle Image Folder", "Choose from folders of drawings", "folder-sync"),
    Opens<293, kPictures>("Icons", "Choose from the icons", "view-list-icons"),
    Opens<33796, kBrushes, HasBrushes<BrushKind::Calligraphy>>("Calligraphy brush", "Draw with a pen",
                                                               "draw-calligraphic"),
    Opens<33797, kBrushes, HasBrushes<BrushKind::Artistic>>("Artistic brush", "Draw with a drawn stroke",
                                                            "draw-brush"),
    Opens<33798, kBrushes, HasBrushes<BrushKind::Bristle>>("Bristle brush", "Draw with bristles",
                                                           "tool_brush"),
    Opens<33799, kBrushes, HasBrushes<BrushKind::Scatter>>("Scatter brush", "Strew drawings along the line",
                                                           "tool_spraycan"),
    // --- Galleries of the shape tool pane ---
    Opens<740, kDrawings, HasItems<740>>("Connector", "Connect two objects", "draw-connector"),
    Opens<33948, kDrawings, HasItems<33948>>("Dimension", "Draw a dimension line", "measure"),
    Opens<404, kDrawings, HasItems<404>>("Pen tool", "Draw lines and curves", "draw-bezier-curves"),
    Opens<741, kDrawings, HasItems<741>>("Basic Shapes", "Draw basic shapes", "shapes"),
    Opens<731, kDrawings, HasItems<731>>("Extended Shapes", "Draw more shapes", "shape-choose"),
    Opens<401, kDrawings, HasItems<401>>("Stars", "Draw stars", "draw-star"),
    Opens<403, kDrawings, HasItems<403>>("Banners", "Draw banners", "banner"),
    Opens<402, kDrawings, HasItems<402>>("Shields", "Draw shields", "shield"),
    Opens<93, kDrawings, HasItems<93>>("Common Symbols", "Draw common symbols", "symbols"),
    Opens<116, kDrawings, HasItems<116>>("Plant", "Draw plants", "plant"),
    Opens<92, kDrawings, HasItems<92>>("Floor Plan", "Draw walls and furniture", "floor-plan"),
    Opens<33945, kDrawings, HasItems<33945>>("AcademicShape", "Draw solids", "shape-cuboid"),
    Opens<33947, kDrawings, HasItems<33947>>("Network", "Draw the parts of a network", "network-connect"),
    Opens<2000, kDrawings, HasItems<2000>>("Flow Chart", "Draw a flow chart", "distribute-graph-directed"),
    Opens<779, kDrawings, HasItems<779>>("BPMN", "Draw a business process", "view-process-tree"),
    Opens<778, kDrawings, HasItems<778>>("Tables", "Choose a table design", "table"),
};

}  // namespace

std::span<const Command> PaneCommands() { return kCommands; }
