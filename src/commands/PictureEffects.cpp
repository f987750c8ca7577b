#include "commands/PictureEffects.h"

#include <QColorDialog>
#include <QRandomGenerator>

#include "controls/DialogPlace.h"
#include "controls/KeptColours.h"
#include "dialogs/fill/FillSelectionDlg.h"
#include "dialogs/image/ImageLevelDlg.h"
#include "dialogs/image/LiveImageForm.h"
#include "document/EditStep.h"
#include "document/PlaceOnPage.h"
#include "document/editing/ImageSelection.h"
#include "interchange/ImportDrawing.h"
#include "interchange/MetafileReader.h"
#include "view/tools/ImageSelectTool.h"

namespace PictureEffects {

namespace {

bool IsReadableMetafile(const CDiagramObject& object) {
  const auto* image = dynamic_cast<const CImageObject*>(&object);
  return image && image->IsMetafile() && image->PixelSize() != Point{};
}

ReadDrawing PiecesOf(const CImageObject& image) {
  const Rect frame = image.m_rect;
  ReadDrawing pieces =
      BreakMetafile(image.m_file.Bytes(), QRectF(frame.left, frame.top, frame.Width(), frame.Height()));
  if (image.IsTurned())
    for (const auto& piece : pieces.objects) TurnSeen(*piece, image.m_rotation, image.Middle());
  return pieces;
}

// Seeds are kept as numbers that a float holds exactly.
constexpr int kMostSeeds = 1 << 24;

// Hands on the selected part of a photo, which alone is meant, whatever was selected since. Without one the
// user can select it next.
template <class Edit>
void WithSelection(Workspace& workspace, Edit edit) {
  const ImageSelection* selection = ImageSelectTool::SelectionIn(workspace.View());
  if (selection && workspace.ActivePage().Find(selection->image)) {
    workspace.ActivePage().Select(selection->image);
    return edit(*selection);
  }
  SelectPart<SelectionShape::Rectangle>(workspace);
  workspace.ShowStatus(QObject::tr("Select a part of the picture first."));
}

}  // namespace

bool IsMetafile(const SelectionFacts& facts) { return facts.Shown({ObjectKind::Image, IsReadableMetafile}); }

void OnBreakMetafile(Workspace& workspace) {
  Page& page = workspace.ActivePage();
  ReadDrawing all;
  QString problem;
  for (const ObjectPtr& image : MeantImages(page, IsReadableMetafile)) {
    ReadDrawing pieces = PiecesOf(static_cast<const CImageObject&>(*image));
    std::ranges::move(pieces.objects, std::back_inserter(all.objects));
    all.notes.Add(pieces.notes);
    if (pieces.error.isEmpty()) continue;
    problem = pieces.error;
    all.notes.Say(problem);
  }
  if (all.objects.empty()) all.error = problem;
  const ImportedDrawing added = AddDrawing(page, std::move(all));
  if (!added.error.isEmpty()) return workspace.Tell(added.error);
  workspace.ShowStatus(added.summary);
}

float RandomSeed() { return static_cast<float>(QRandomGenerator::global()->bounded(kMostSeeds)); }

void OnColorize(Workspace& workspace) {
  LiveImageEdit edit(workspace);
  QColorDialog dialog(Qt::black, workspace.Window());
  QObject::connect(&dialog, &QColorDialog::currentColorChanged, &dialog, [&](const QColor& color) {
    edit.Show([&](CImageObject& image, size_t) {
      image.EditPixels({PixelEditKind::Colorize, {static_cast<float>(FromQColor(color))}});
    });
  });
  MoveBeside(dialog, edit.PlaceOnScreen());
  if (RunColourDialog(dialog)) edit.Keep();
}

void OnTexture(Workspace& workspace) {
  const QString chosen = CFillSelectionDlg::Choose(workspace.Window(), {});
  if (chosen.isEmpty()) return;
  const PictureFile texture(chosen);
  CImageLevelDlg::Ask(workspace, QObject::tr("Texture"), 10, 5, [&](int level) {
    return PixelEdit{PixelEditKind::Texture, {static_cast<float>(level * 10)}, {{texture, {}}}};
  });
}

void OnJitter(Workspace& workspace) {
  CImageLevelDlg::Ask(workspace, QObject::tr("Jitter"), 10, 5, [](int level) {
    return PixelEdit{PixelEditKind::Jitter, {static_cast<float>(level), 1}};
  });
}

// The same smoke gets thicker.
void OnSmoke(Workspace& workspace) {
  CImageLevelDlg::Ask(workspace, QObject::tr("Smoke"), 10, 5, [seed = RandomSeed()](int level) {
    return PixelEdit{PixelEditKind::Smoke, {seed, static_cast<float>(level)}};
  });
}

void OnCrop(Workspace& workspace) {
  WithSelection(workspace, [&](const ImageSelection& selection) {
    CropImage(workspace.ActivePage(), selection);
    workspace.View().ResetToolState();
  });
}

void OnTrim(Workspace& workspace) {
  WithSelection(workspace, [&](const ImageSelection& selection) {
    TrimImage(workspace.ActivePage(), selection);
    workspace.View().ResetToolState();
  });
}

void OnPixelate(Workspace& workspace) {
  WithSelection(workspace, [&](const ImageSelection& selection) {
    const Page& page = workspace.ActivePage();
    const ImageSelection part = selection;
    CImageLevelDlg::Ask(workspace, QObject::tr("Mosaic"), 100, 10,
                        [&](int level) { return PixelateEdit(page, part, std::max(level, 1)); });
  });
}

void OnFadePart(Workspace& workspace) {
  WithSelection(workspace, [&](const ImageSelection& selection) {
    const Page& page = workspace.ActivePage();
    const ImageSelection part = selection;
    CImageLevelDlg::Ask(workspace, QObject::tr("Selective Fade"), 10, 4,
                        [&](int level) { return FadePartEdit(page, part, std::clamp(level / 2, 1, 4)); });
  });
}

}  // namespace PictureEffects
