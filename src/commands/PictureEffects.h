#pragma once

#include "commands/EditCommand.h"
#include "dialogs/image/ImageLevelDlg.h"
#include "document/editing/ImageEditing.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"

// What the rows of BitmapCommands.cpp run: effects on the pixels of the selected images, some of which ask
// for a strength. Those on a part of the picture mean the one image that has it.

namespace PictureEffects {

// --- Which images have an effect ---
constexpr auto IsPicture = When::Allows<HasPixels, ObjectKind::Image>;
constexpr auto IsPhoto = When::Allows<CanBeFramed, ObjectKind::Image>;
bool IsMetafile(const SelectionFacts& facts);

// --- At once ---
template <PixelEditKind kind, int... values>
void Apply(Workspace& workspace) {
  EditPixels(workspace.ActivePage(), {kind, {static_cast<float>(values)...}});
}
float RandomSeed();
// Each time with other random numbers, which all images share.
template <PixelEditKind kind>
void ApplyAtRandom(Workspace& workspace) {
  EditPixels(workspace.ActivePage(), {kind, {RandomSeed()}});
}

// --- After a question for the strength, which shows what it does ---
template <PixelEditKind kind, int most, int start>
void AskForLevel(Workspace& workspace, const char* caption) {
  CImageLevelDlg::Ask(workspace, QObject::tr(caption), most, start, [](int level) {
    return PixelEdit{kind, {static_cast<float>(level)}};
  });
}

void OnColorize(Workspace& workspace);
void OnTexture(Workspace& workspace);
void OnJitter(Workspace& workspace);
void OnSmoke(Workspace& workspace);

// --- Parts of one picture ---
template <SelectionShape shape>
void SelectPart(Workspace& workspace) {
  workspace.Tools().imageSelectShape = shape;
  workspace.View().SetTool(ToolId::SelectPixels);
}
template <SelectionShape shape>
bool IsSelectingPart(const Workspace& workspace) {
  return workspace.View().CurrentToolId() == ToolId::SelectPixels &&
         workspace.Tools().imageSelectShape == shape;
}
void OnCrop(Workspace& workspace);
void OnTrim(Workspace& workspace);
void OnPixelate(Workspace& workspace);
void OnFadePart(Workspace& workspace);

// --- Drawings ---
// The pieces lie exactly over the picture, which stays.
void OnBreakMetafile(Workspace& workspace);

// --- Frames ---
template <FrameShape shape>
bool IsInShape(const Workspace& workspace) {
  const CImageObject* image = ShownImage(workspace.View().ActivePage(), CanBeFramed);
  return image && image->m_frameShape == shape && !image->m_tornEdgeOn;
}
// Chosen again, it gives the rectangle back.
template <FrameShape shape>
void ShowInShape(Workspace& workspace) {
  SetFrameShape(workspace.ActivePage(), IsInShape<shape>(workspace) ? FrameShape::Plain : shape);
}

}  // namespace PictureEffects
