/*
 * Shows a live form with a single slider and turns its level into a pixel edit through the
 * function that the caller passes.
 */
#include "dialogs/image/ImageLevelDlg.h"

#include "dialogs/image/LiveImageForm.h"

namespace {

struct LevelValues {
  int level = 0;
};

}  // namespace

void CImageLevelDlg::Ask(Workspace& workspace, const QString& caption, int most, int start,
                         const std::function<PixelEdit(int)>& makeEdit) {
  using V = LevelValues;
  // The level runs from 0 to most. The function is held by reference, so it can be used only until
  // Ask returns.
  EditImagesLive<V>(workspace, {.title = caption,
                                .fields = {Fields<V>::Slider<&V::level>(1117, "Level", 0, most)},
                                .start = {start},
                                .take = [&](CImageObject& image, const V& values) {
                                  image.EditPixels(makeEdit(values.level));
                                }});
}
