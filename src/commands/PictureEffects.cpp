#include "commands/PictureEffects.h"

#include <QColorDialog>
#include <QRandomGenerator>

#include "dialogs/fill/FillSelectionDlg.h"
#include "dialogs/image/ImageLevelDlg.h"
#include "document/EditStep.h"
#include "document/editing/ImageSelection.h"
#include "view/tools/ImageSelectTool.h"

namespace PictureEffects {

namespace {

const CImageObject* CurrentImage(const SelectionFacts& facts) {
  return dynamic_cast<const CImageObject*>(facts.current);
}

// Seeds are kept as numbers that a float holds exactly.
constexpr int kMostSeeds = 1 << 24;

// Hands on the selected part of a photo. Without one the user can select it next.
template <class Edit>
void WithSelection(Workspace& workspace, Edit edit) {
  if (const ImageSelection* selection = ImageSelectTool::SelectionIn(workspace.View()))
    return edit(*selection);
  SelectPart<SelectionShape::Rectangle>(workspace);
  workspace.ShowStatus(QObject::tr("Select a part of the picture first."));
}

}  // namespace

bool IsPicture(const SelectionFacts& facts) {
  const CImageObject* image = CurrentImage(facts);
  return image && image->HasPicture() && !image->IsMetafile();
}

bool IsPhoto(const SelectionFacts& facts) {
  const CImageObject* image = CurrentImage(facts);
  return image && image->IsPhoto();
}

float RandomSeed() { return static_cast<float>(QRandomGenerator::global()->bounded(kMostSeeds)); }

void AskForLevel(Workspace& workspace, const char* caption, int most,
                 const std::function<PixelEdit(int)>& makeEdit, int start) {
  Page& page = workspace.ActivePage();
  const ObjectId id = page.Selected().current;
  EditStep step(page, QString::fromLatin1(caption));
  const auto show = [&](int level) {
    step.StartOver();
    step.Modify<CImageObject>(id).EditPixels(makeEdit(level));
    step.Show();
  };
  int level = start;
  if (!CImageLevelDlg::Ask(workspace.Window(), QObject::tr(caption), most, level, show)) return;
  show(level);
  step.Commit();
}

void OnColorize(Workspace& workspace) {
  const QColor color = QColorDialog::getColor(Qt::black, workspace.Window());
  if (color.isValid())
    EditCurrentPixels(workspace.ActivePage(),
                      {PixelEditKind::Colorize, {static_cast<float>(FromQColor(color))}});
}

void OnTexture(Workspace& workspace) {
  const QString file = CFillSelectionDlg::Choose(workspace.Window(), {});
  if (file.isEmpty()) return;
  const auto makeEdit = [&](int level) {
    return PixelEdit{PixelEditKind::Texture, {static_cast<float>(level * 10)}, {{file, {}}}};
  };
  AskForLevel(workspace, "Texture", 10, makeEdit, 5);
}

void OnJitter(Workspace& workspace) {
  AskForLevel(workspace, "Jitter", 10, [](int level) {
    return PixelEdit{PixelEditKind::Jitter, {static_cast<float>(level), 1}};
  });
}

void OnSmoke(Workspace& workspace) {
  int level = 0;
  // Thinner than that there is none.
  if (CImageLevelDlg::Ask(workspace.Window(), QObject::tr("Smoke"), 10, level) && level > 1)
    ApplyAtRandom<PixelEditKind::Smoke>(workspace);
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
    int level = 0;
    if (CImageLevelDlg::Ask(workspace.Window(), QObject::tr("Mosaic"), 100, level))
      PixelateImage(workspace.ActivePage(), selection, level);
  });
}

void OnFadePart(Workspace& workspace) {
  WithSelection(workspace, [&](const ImageSelection& selection) {
    int level = 0;
    if (CImageLevelDlg::Ask(workspace.Window(), QObject::tr("Selective Fade"), 10, level))
      FadeImagePart(workspace.ActivePage(), selection, std::clamp(level / 2, 1, 4));
  });
}

}  // namespace PictureEffects
