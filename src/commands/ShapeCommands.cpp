#include "commands/ShapeCommands.h"

#include "commands/EditCommand.h"
#include "commands/ToolCommand.h"
#include "document/SymbolLibrary.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/LinkEditing.h"
#include "document/editing/WarpEditing.h"
#include "panes/Pane.h"
#include "panes/ShadowPane.h"

namespace {

// Shows the handles that the object is bent by.
template <auto start, auto mode>
void Bend(Workspace& workspace) {
  if (start(workspace.ActivePage(), mode)) workspace.View().SetTool(ToolId::CornerWarp);
}

// Their handles belong to one object.
template <bool (*can)(const SelectionFacts&)>
bool IsSingleAnd(const SelectionFacts& facts) {
  return facts.IsSingleObject() && can(facts);
}
constexpr char kBendsShape[] = "Bends a single shape: a second click on a group picks one of its parts";
constexpr char kPullsObject[] =
    "Pulls a single shape or photo: a second click on a group picks one of its parts";

void OnClipImage(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  const int before = page.LastEdit();
  const QString reason = ClipImage(page);
  if (!reason.isEmpty()) return workspace.Tell(reason);
  if (page.LastEdit() == before) return;
  // The piece can be moved at once, also by people who were drawing.
  workspace.View().ResetToolState();
  workspace.ShowStatus(QObject::tr("The photo itself is still below."));
}

// The first one of the Shadow pane, but for its edge.
template <bool softEdge, bool allRound>
void ApplyShadow(Workspace& workspace) {
  ApplyShadowSettings(workspace.ActivePage(), InitialShadow(softEdge, allRound));
}

void OnSaveAsSymbol(Workspace& workspace) {
  const QString reason = SaveSelectionAsSymbol(workspace.ActivePage());
  if (!reason.isEmpty()) return workspace.Tell(reason);
  if (Pane* pane = workspace.ShowPane(PaneId::Libraries)) pane->OpenedBy(CommandId::SaveAsSymbol);
  const auto isOutline = [](const ObjectPtr& object) {
    return Kinds(Can::Reshape).Has(object->m_objectKind);
  };
  if (!std::ranges::all_of(workspace.ActivePage().SelectedObjects(), isOutline))
    workspace.Tell(
        QObject::tr("A symbol keeps outlines of one colour: texts, pictures and connectors were left out."));
}

constexpr Command kCommands[] = {
    {.id = CommandId::NoShadow,
     .text = "No Shadow",
     .prompt = "Take the shadow away",
     .run = Edit<RemoveShadow>,
     .enabled = When::Allows<CanRemoveShadow>},
    {.id = CommandId::SoftShadow,
     .text = "Soft Shadow",
     .prompt = "Give the object a soft shadow",
     .run = ApplyShadow<true, false>,
     .enabled = When::Allows<CanThrowShadow>},
    {.id = CommandId::GlowShadow,
     .text = "Glow Shadow",
     .prompt = "Let the object glow",
     .run = ApplyShadow<false, true>,
     .enabled = When::Allows<CanThrowShadow>},
    {.id = CommandId::Lens,
     .text = "Lens",
     .prompt = "Look through the shape as through a lens",
     .icon = "zoom-draw",
     .run = Edit<ApplyLens>,
     .enabled = When::CanTake<ObjectKind::Shape>},
    {.id = CommandId::Skew,
     .text = "Skew",
     .prompt = "Pull the sides of the object against each other",
     .whyDisabled = kPullsObject,
     .icon = "transform-skew-horizontal",
     .run = Bend<StartCornerWarp, CornerMode::Skew>,
     .enabled = IsSingleAnd<When::Allows<CanWarpCorners>>},
    {.id = CommandId::PerspectiveWarp,
     .text = "Perspective Warp",
     .prompt = "Pull the corners of the object",
     .whyDisabled = kPullsObject,
     .icon = "transform-crop-and-resize",
     .run = Bend<StartCornerWarp, CornerMode::Perspective>,
     .enabled = IsSingleAnd<When::Allows<CanWarpCorners>>},
    {.id = CommandId::EnvelopeArc,
     .text = "Envelope: Arc Edge",
     .prompt = "Bend the shape with arcs",
     .whyDisabled = kBendsShape,
     .icon = "envelope-arc",
     .run = Bend<StartEnvelope, EnvelopeMode::Arc>,
     .enabled = IsSingleAnd<When::CanTake<Can::Envelope>>},
    {.id = CommandId::EnvelopeSmooth,
     .text = "Envelope: Smooth Edge",
     .prompt = "Bend the shape with smooth curves",
     .whyDisabled = kBendsShape,
     .icon = "envelope-smooth",
     .run = Bend<StartEnvelope, EnvelopeMode::Smooth>,
     .enabled = IsSingleAnd<When::CanTake<Can::Envelope>>},
    {.id = CommandId::EnvelopeFree,
     .text = "Envelope: Free Move",
     .prompt = "Bend the shape by free points",
     .whyDisabled = kBendsShape,
     .icon = "envelope-free",
     .run = Bend<StartEnvelope, EnvelopeMode::Free>,
     .enabled = IsSingleAnd<When::CanTake<Can::Envelope>>},
    {.id = CommandId::EnvelopeStraight,
     .text = "Envelope: Straight Line",
     .prompt = "Bend the shape with straight lines",
     .whyDisabled = kBendsShape,
     .icon = "envelope-straight",
     .run = Bend<StartEnvelope, EnvelopeMode::Straight>,
     .enabled = IsSingleAnd<When::CanTake<Can::Envelope>>},
    {.id = CommandId::Blend,
     .text = "Blend",
     .prompt = "Blend one object into another step by step",
     .icon = "blend",
     .run = UseTool<ToolId::Blend>,
     .enabled = [](const SelectionFacts& facts) { return facts.PageHas(Can::Blend); }},
    {.id = CommandId::Clip,
     .text = "Clip",
     .prompt = "Clip the second shape with the first shape\nClip",
     .words = "mask photo",
     .icon = "path-clip-edit",
     .run = Edit<ClipSelection>,
     .enabled =
         [](const SelectionFacts& facts) { return facts.count > 1 && facts.kinds.HasAnyOf(Can::Effects); }},
    {.id = CommandId::Link,
     .text = "Link",
     .prompt = "Tie two objects together",
     .run = Edit<LinkSelection>,
     .enabled =
         [](const SelectionFacts& facts) { return facts.count == 2 && When::CanTake<Can::Blend>(facts); }},
    {.id = CommandId::ReleaseClip,
     .text = "Release Clip",
     .prompt = "Release combined shapes\nRelease",
     .run = Edit<ReleaseClip>,
     .enabled = [](const SelectionFacts& facts) { return facts.hasLinked; }},
    {.id = CommandId::ClipImage,
     .text = "Clip Image",
     .prompt = "Fill the object with the picture under it",
     .words = "mask photo",
     .icon = "path-mask-edit",
     .run = OnClipImage,
     .enabled = When::Allows<CanFillRichly>},
    {.id = CommandId::SaveAsSymbol,
     .text = "Save As Symbol",
     .prompt = "Keep the object in the symbol library",
     .icon = "document-save",
     .run = OnSaveAsSymbol,
     .enabled = When::CanTake<Can::Reshape>},
};

}  // namespace

std::span<const Command> ShapeCommands() { return kCommands; }
