#include "commands/FillCommands.h"

#include <QColorDialog>

#include "commands/EditCommand.h"
#include "commands/ToolCommand.h"
#include "controls/FormDialog.h"
#include "dialogs/fill/DirectSampleDlg.h"
#include "dialogs/fill/FillOPatternSelDlg.h"
#include "dialogs/fill/FillSelectionDlg.h"
#include "document/EditStep.h"
#include "document/editing/FillEditing.h"
#include "document/editing/RichFillEditing.h"
#include "objects/base/FillPainter.h"
#include "objects/shape/ShapePainter.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

void OnSolidFill(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const QColor color = QColorDialog::getColor(ToQColor(page.Current()->m_fillColor, 255), workspace.Window());
  if (color.isValid()) ApplyFillToSelection(page, {.kind = FillKind::Solid, .solidColor = FromQColor(color)});
}

void OnTextureFill(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const QString chosen = CFillSelectionDlg::Choose(
      workspace.Window(), page.Current() ? page.Current()->m_textureFile.Name() : QString());
  if (!chosen.isEmpty()) ApplyTextureFillToSelection(page, chosen);
}

// The gradient's handles can be dragged next.
void OnCustomFill(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  FillStyle fill = page.Current()->Fill();
  if (!CDirectSampleDlg::Edit(workspace.Window(), fill)) return;
  ApplyCustomFillToSelection(page, fill);
  if (fill.m_fillKind != FillKind::StepGradient) workspace.View().SetTool(ToolId::ActiveFill);
}

void OnActiveFill(Workspace& workspace) {
  if (TakesActiveFill(workspace.ActivePage())) workspace.View().SetTool(ToolId::ActiveFill);
}

bool CanFade(const CDiagramObject& object) {
  if (object.m_fillKind == FillKind::Pattern) return false;
  if (object.m_objectKind == ObjectKind::Image || object.m_objectKind == ObjectKind::Symbol) return true;
  if (object.m_objectKind == ObjectKind::TextArt) return object.m_fillKind != FillKind::None;
  return Kinds(Can::Reshape).Has(object.m_objectKind) && object.m_fillOn;
}

struct Transparency {
  int percent = 0;
};

// Shown on the objects while the slider is used.
void OnObjectTransparency(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  std::vector<ObjectPtr> objects = page.SelectedObjects();
  std::erase_if(objects, [](const ObjectPtr& object) { return !CanFade(*object); });
  Transparency values{(255 - FillAlphaOf(*page.Current())) * 100 / 255};
  EditStep step(page);
  const auto show = [&](const Transparency& chosen) {
    for (CDiagramObject* object : step.ModifyAll(objects))
      SetFillAlpha(*object, 255 - chosen.percent * 255 / 100);
    step.Show();
  };
  using F = Fields<Transparency>;
  const std::vector<Field<Transparency>> fields{
      F::Slider<&Transparency::percent>(1117, "Transparency:", 0, 100).Unit(" %")};
  const int before = values.percent;
  if (!EditInDialog(workspace.Window(), QObject::tr("Object Transparency"), fields, values, {show})) return;
  if (values.percent == before) return;
  show(values);
  step.Commit();
}

// The shapes drawn next have none either: for that nothing needs to be selected.
void RemoveFills(Workspace& workspace) {
  workspace.Tools().style.fillsShapes = false;
  RemoveFill(workspace.ActivePage());
}

bool CanLoseFill(const SelectionFacts& facts) {
  return facts.count == 0 ||
         facts.kinds.HasAnyOf(Kinds(Can::Fill) | ObjectKind::Calendar | ObjectKind::Chart);
}

template <Can ability>
bool CanFill(const SelectionFacts& facts) {
  return facts.Shown({ability, [](const CDiagramObject& object) { return TakesFill(object); }});
}

template <auto flag>
bool CurrentHas(const Workspace& workspace) {
  const CDiagramObject* current = workspace.View().ActivePage().Current();
  return current && current->*flag;
}

constexpr Command kCommands[] = {
    {.id = CommandId::SolidFill,
     .text = "Solid Fill",
     .prompt = "Fill the selected objects with one color",
     .icon = "fill-color",
     .run = OnSolidFill,
     .enabled = CanFill<Can::Fill>},
    {.id = CommandId::CustomFill,
     .text = "Custom Fill",
     .prompt = "Fill selected object with specified fill style\nCustom Fill",
     .icon = "custom-fill",
     .run = OnCustomFill,
     .enabled = When::CanTextureFill},
    {.id = CommandId::PatternFill,
     .text = "Pattern Fill",
     .prompt = "Fill with a repeated pattern",
     .icon = "pattern-fill",
     .run = CFillOPatternSelDlg::ShowFor,
     .enabled = When::CanTextureFill},
    {.id = CommandId::TextureFill,
     .text = "Texture Fill",
     .prompt = "Fill with a picture",
     .icon = "texture",
     .run = OnTextureFill,
     .enabled = When::CanTextureFill},
    {.id = CommandId::ActiveFill,
     .text = "Active Fill",
     .prompt = "Place the colors of a gradient with the mouse",
     .icon = "active-fill",
     .run = OnActiveFill,
     .enabled = CanFill<Can::Effects>},
    {.id = CommandId::FloodFill,
     .text = "Flood Fill",
     .prompt = "Fill the area around a point",
     .icon = "tool_flood_fill",
     .run = UseTool<ToolId::FloodFill>,
     .enabled = When::PageHasOutlines},
    {.id = CommandId::WindingFill,
     .text = "Winding Fill",
     .prompt = "Fill what the outline runs round twice, too",
     .run = Edit<ToggleWindingFill>,
     .enabled =
         [](const SelectionFacts& facts) {
           return facts.Shown({Can::Fill, &CDiagramObject::m_fillOn}) != nullptr;
         },
     .checked = CurrentHas<&CDiagramObject::m_windingFill>},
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
     .enabled = [](const SelectionFacts& facts) { return facts.kinds.HasAnyOf(Can::Outline); },
     .checked = CurrentHas<&CDiagramObject::m_noOutline>},
    {.id = CommandId::Transparency,
     .text = "Transparency",
     .prompt = "Choose how much shows through the object",
     .words = "opacity",
     .icon = "edit-opacity",
     .run = OnObjectTransparency,
     .enabled = When::Allows<CanFade>},
};

}  // namespace

std::span<const Command> FillCommands() { return kCommands; }
