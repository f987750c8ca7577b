#include "dialogs/image/PhotoEffectDlg.h"

#include <QObject>

#include "dialogs/image/LiveImageForm.h"
#include "document/editing/PhotoEffects.h"

namespace {

constexpr QSize kThumbnail{80, 60};
constexpr int kNameHeight = 18;

struct EffectValues {
  int effect = 0;
  // With each effect.
  std::vector<QImage> thumbnails = {};
};

void PaintThumbnail(QPainter& painter, const QRectF& box, const EffectValues& values) {
  const auto effect = static_cast<size_t>(values.effect);
  const QImage& image = values.thumbnails[effect];
  const QRectF room = box.adjusted(0, 0, 0, -kNameHeight);
  QRectF place(QPointF(), QSizeF(image.size()).scaled(room.size(), Qt::KeepAspectRatio));
  place.moveCenter(room.center());
  painter.setRenderHint(QPainter::SmoothPixmapTransform);
  painter.drawImage(place, image);
  painter.drawText(QRectF(box.left(), room.bottom(), box.width(), kNameHeight), Qt::AlignCenter,
                   QObject::tr(PhotoEffects()[effect].name));
}

// Small as it is, each looks as the photo would on the page.
std::vector<QImage> MakeThumbnails(const CImageObject& photo) {
  constexpr double kSharpness = 2;
  const Point size = photo.PixelSize();
  const double scale = kSharpness * std::min(double(kThumbnail.width()) / std::max(size.x, 1),
                                             double(kThumbnail.height()) / std::max(size.y, 1));
  std::vector<QImage> thumbnails;
  for (const PhotoEffect& effect : PhotoEffects()) {
    const std::unique_ptr<CDiagramObject> copy = photo.Clone();
    auto& image = static_cast<CImageObject&>(*copy);
    effect.apply(image);
    thumbnails.push_back(image.Load(scale).PaintView().copy());
  }
  return thumbnails;
}

}  // namespace

void ShowPhotoEffectDlg(Workspace& workspace) {
  using V = EffectValues;
  using F = Fields<V>;
  std::vector<FormOption> options;
  for (const PhotoEffect& effect : PhotoEffects())
    options.push_back({effect.name, static_cast<int>(options.size())});
  EditImagesLive<V>(workspace, {.title = QObject::tr("Photo Effects"),
                                .fields = {F::Samples<&V::effect>(
                                    "", 5, kThumbnail + QSize(16, kNameHeight + 4), options, PaintThumbnail)},
                                .start = {0, MakeThumbnails(*ShownImage(workspace.ActivePage()))},
                                .take = [](CImageObject& image, const V& values) {
                                  PhotoEffects()[static_cast<size_t>(values.effect)].apply(image);
                                }});
}
