#include "commands/FillCommands.h"

#include "commands/EditCommand.h"
#include "commands/ToolCommand.h"
#include "controls/FormDialog.h"
#include "controls/KeptColours.h"
#include "dialogs/fill/DirectSampleDlg.h"
#include "dialogs/fill/FillOPatternSelDlg.h"
#include "dialogs/fill/FillSelectionDlg.h"
#include "document/editing/Editing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/MeshEditing.h"
#include "document/editing/RichFillEditing.h"
#include "document/editing/TableEditing.h"
#include "objects/base/FillPainter.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

void OnSolidFill(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const ColorRef shown = ShownObject(page, CanFill)->m_fillColor;
  const QColor color = AskForColour(ToQColor(shown, 255), workspace.Window());
  if (!color.isValid()) return;
  // A node or a patch that is picked, as for the colour strip.
  const bool isOfMesh = workspace.View().CurrentToolId() == ToolId::Mesh;
  if (isOfMesh && ColourPickedOfMesh(page, FromQColor(color))) return;
  ApplyFillToSelection(page, {.kind = FillKind::Solid, .solidColor = FromQColor(color)});
}

void OnTextureFill(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const QString chosen =
      CFillSelectionDlg::Choose(workspace.Window(), ShownObject(page, CanFillRichly)->m_textureFile.Name());
  if (!chosen.isEmpty()) ApplyTextureFillToSelection(page, chosen);
}

void OnActiveFill(Workspace& workspace) {
  UseToolOn(workspace, *ShownObject(workspace.ActivePage(), TakesActiveFill), ToolId::ActiveFill);
}

void OnCustomFill(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const ObjectTest canTake = WithoutPhotos(page, CanFillRichly);
  auto [fills, shown] = SettingsOf<FillStyle>(page, canTake);
  if (!CDirectSampleDlg::Edit(workspace.Window(), fills, shown)) return;
  auto fill = fills.begin();
  EditSelected(page, canTake, [&](CDiagramObject& object) {
    if (*fill != object.Fill()) TakeCustomFill(object, *fill);
    ++fill;
  });
  // The gradient's handles can be dragged next.
  if (fills[shown].m_fillKind != FillKind::StepGradient)
    UseToolOn(workspace, *ShownObject(page, canTake), ToolId::ActiveFill);
}

bool CanFade(const CDiagramObject& object) {
  if (object.m_fillKind == FillKind::Pattern) return false;
  if (object.m_objectKind == ObjectKind::Image || object.m_objectKind == ObjectKind::Symbol) return true;
  if (object.m_objectKind == ObjectKind::TextArt) return object.m_fillKind != FillKind::None;
  return Kinds(Can::Reshape).Has(object.m_objectKind) && object.m_fillOn;
}

struct Opacity {
  std::uint8_t alpha = 255;

  bool operator==(const Opacity&) const = default;
};
Opacity OpacityOf(const CDiagramObject& object) { return {static_cast<std::uint8_t>(FillAlphaOf(object))}; }

// Shown on the objects while the slider is used.
void OnObjectTransparency(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const std::vector<ObjectPtr> objects = MeantObjects(page, CanFade);
  auto [each, shown] = SettingsOf<Opacity, OpacityOf>(page, CanFade);
  const std::vector<Opacity> before = each;
  EditStep step(page);
  const auto show = [&](const std::vector<Opacity>& now) {
    step.StartOver();
    const std::vector<CDiagramObject*> changed = step.ModifyAll(objects);
    for (size_t i = 0; i < changed.size(); ++i)
      if (now[i] != before[i]) SetFillAlpha(*changed[i], now[i].alpha);
    step.Show();
  };
  const std::vector<Field<Opacity>> fields{
      Fields<Opacity>::Transparency<&Opacity::alpha>(1117, "Transparency:")};
  if (!EditEachInDialog<Opacity>(workspace.Window(), QObject::tr("Object Transparency"), fields, each, shown,
                                 {show}) ||
      each == before)
    return;
  show(each);
  step.Commit();
}

// The shapes drawn next have none either, unless cells are meant: for that nothing needs to be selected.
void RemoveFills(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  if (page.Selected().cells.kind == CellPick::Kind::None) workspace.Tools().style.fillsShapes = false;
  RemoveFill(page);
}

bool CanLoseFill(const SelectionFacts& facts) {
  const bool hasCells =
      facts.cells.kind != CellPick::Kind::None && IsTableWith<&TableTraits::IsGrid>(*facts.current);
  return facts.count == 0 || hasCells ||
         facts.kinds.HasAnyOf(Kinds(Can::Fill) | ObjectKind::Calendar | ObjectKind::Chart);
}

// As the command leaves them.
template <auto flag, auto canTake>
bool ShownHas(const Workspace& workspace) {
  const CDiagramObject* shown = ShownObject(workspace.View().ActivePage(), canTake);
  return shown && shown->*flag;
}

constexpr Command kCommands[] = {
    {.id = CommandId::SolidFill,
     .text = "Solid Fill",
     .prompt = "Fill the selected objects with one color",
     .icon = "fill-color",
     .run = OnSolidFill,
     .enabled = When::Allows<CanFill>},
    {.id = CommandId::CustomFill,
     .text = "Custom Fill",
     .prompt = "Fill selected object with specified fill style\nCustom Fill",
     .icon = "custom-fill",
     .run = OnCustomFill,
     .enabled = When::Allows<CanFillRichly>},
    {.id = CommandId::PatternFill,
     .text = "Pattern Fill",
     .prompt = "Fill with a repeated pattern",
     .icon = "pattern-fill",
     .run = CFillOPatternSelDlg::ShowFor,
     .enabled = When::Allows<CanFillRichly>},
    {.id = CommandId::TextureFill,
     .text = "Texture Fill",
     .prompt = "Fill with a picture",
     .icon = "texture",
     .run = OnTextureFill,
     .enabled = When::Allows<CanFillRichly>},
    {.id = CommandId::ActiveFill,
     .text = "Active Fill",
     .prompt = "Place the colors of a gradient with the mouse",
     .icon = "active-fill",
     .run = OnActiveFill,
     .enabled = When::Allows<TakesActiveFill>},
    {.id = CommandId::FloodFill,
     .text = "Flood Fill",
     .prompt = "Fill the area around a point",
     .icon = "tool_flood_fill",
     .run = UseTool<ToolId::FloodFill>,
     .enabled = [](const SelectionFacts& facts) { return facts.PageHas(Can::Reshape); }},
    {.id = CommandId::WindingFill,
     .text = "Winding Fill",
     .prompt = "Fill what the outline runs round twice, too",
     .run = Edit<ToggleWindingFill>,
     .enabled = When::Allows<HasFillOn>,
     .checked = ShownHas<&CDiagramObject::m_windingFill, HasFillOn>},
    {.id = CommandId::NoFill,
     .text = "No Fill",
     .prompt = "Show the selected objects without fill",
     .icon = "edit-none",
     .run = RemoveFills,
     .enabled = CanLoseFill},
    {.id = CommandId::NoOutline,
     .text = "No Outline",
     .prompt = "Hide the outlines of the selected objects, or show them again",
     .icon = "edit-none",
     .run = Edit<ToggleNoOutline>,
     .enabled = When::CanTake<Can::Outline>,
     .checked = ShownHas<&CDiagramObject::m_noOutline, Can::Outline>},
    {.id = CommandId::Transparency,
     .text = "Transparency",
     .prompt = "Choose how much shows through the object",
     .words = "opacity transparent see through",
     .icon = "edit-opacity",
     .run = OnObjectTransparency,
     .enabled = When::Allows<CanFade>},
};

}  // namespace

std::span<const Command> FillCommands() { return kCommands; }
