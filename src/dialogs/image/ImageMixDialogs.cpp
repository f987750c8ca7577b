#include "dialogs/image/ImageMixDialogs.h"

#include <QObject>

#include "controls/FormDialog.h"
#include "document/EditStep.h"
#include "document/editing/ImageEditing.h"
#include "objects/image/PictureMixing.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

namespace {

using Photo = std::shared_ptr<const CImageObject>;

// In drawing order.
std::vector<Photo> SelectedPhotos(const Page& page) {
  std::vector<Photo> photos;
  for (const ObjectPtr& object : MeantImages(page, HasPixels))
    photos.push_back(std::static_pointer_cast<const CImageObject>(object));
  return photos;
}

// A new image where the first one lies, above everything.
void AddMixed(Page& page, const Photo& first, PixelEdit edit) {
  EditStep step(page);
  std::unique_ptr<CDiagramObject> mixed = first->CloneAsNew();
  static_cast<CImageObject&>(*mixed).EditPixels(std::move(edit));
  step.Select(step.Add(std::move(mixed)).m_id);
  step.Commit();
}

// --- Previews ---

constexpr QSize kPreview{200, 200};

double PreviewScale(const Photo& photo) {
  const Point size = photo->PixelSize();
  return std::min(1.0, static_cast<double>(kPreview.width()) / std::max({size.x, size.y, 1}));
}

QImage SmallPicture(const Photo& photo, double scale) {
  const Point size = photo->PixelSize();
  return photo->Load(scale)
      .View()
      .scaled(std::max(1, Truncate(size.x * scale)), std::max(1, Truncate(size.y * scale)),
              Qt::IgnoreAspectRatio, Qt::SmoothTransformation)
      .convertToFormat(QImage::Format_ARGB32);
}

void PaintPreview(QPainter& painter, const QRectF& box, const QImage& picture) {
  QRectF place(QPointF(), QSizeF(picture.size()).scaled(box.size(), Qt::KeepAspectRatio));
  if (picture.width() <= box.width() && picture.height() <= box.height()) place.setSize(picture.size());
  place.moveCenter(box.center());
  painter.fillRect(place, QColor(192, 192, 192));
  painter.drawImage(place, picture);
}

// --- Mix ---

constexpr const char* kOperations[] = {"Average",     "Add",  "And",         "Exclusive Or",     "Or",
                                       "Screen",      "Mask", "Copy Source", "Copy Destination", "Subtract",
                                       "Blend Source"};

struct MixValues {
  MixOperation operation = MixOperation::Average;
  int offsetX = 0;
  int offsetY = 0;
  bool mixesAlpha = false;
  int source = 1;
  int destination = 0;
  // Small ones at one scale, so that they lie on each other as the large ones will.
  std::array<QImage, 2> pictures;
  double scale = 1;
};

void PaintMix(QPainter& painter, const QRectF& box, const MixValues& values) {
  QImage mixed = values.pictures[values.destination];
  MixImage(mixed, values.pictures[values.source], values.operation, Truncate(values.offsetX * values.scale),
           Truncate(values.offsetY * values.scale), values.mixesAlpha);
  PaintPreview(painter, box, mixed);
}

}  // namespace

bool AreTwoPhotosSelected(const Workspace& workspace) {
  return SelectedPhotos(workspace.View().ActivePage()).size() == 2;
}

void ShowMixDlg(Workspace& workspace) {
  using V = MixValues;
  using F = Fields<V>;
  const std::vector<Photo> photos = SelectedPhotos(workspace.ActivePage());
  V values;
  values.scale = PreviewScale(photos[0]);
  // Else what one sees through would become black.
  values.mixesAlpha = std::ranges::any_of(photos, [](const Photo& photo) { return photo->HasOwnOutline(); });
  for (size_t i = 0; i < photos.size(); ++i) values.pictures[i] = SmallPicture(photos[i], values.scale);
  const QByteArray names[] = {photos[0]->m_name.toUtf8(), photos[1]->m_name.toUtf8()};
  const std::vector<FormOption> images{{names[0].constData(), 0}, {names[1].constData(), 1}};
  std::vector<FormOption> operations;
  for (const char* name : kOperations) operations.push_back({name, static_cast<int>(operations.size())});
  const bool isConfirmed =
      EditInDialog<V>(workspace.Window(), QObject::tr("Mix Images"),
                      {F::Choice<&V::source>(1975, "Source:", images),
                       F::Choice<&V::destination>(1974, "Destination:", images),
                       F::Choice<&V::operation>(1976, "Operation:", operations), F::Heading("Source options"),
                       F::Number<&V::offsetX>(1133, "X Offset:", -10'000, 10'000),
                       F::Number<&V::offsetY>(1403, "Y Offset:", -10'000, 10'000),
                       F::Check<&V::mixesAlpha>(1136, "Mix alpha channel"), F::NextColumn(),
                       F::Preview(1977, kPreview, PaintMix)},
                      values);
  if (!isConfirmed) return;
  const auto number = [](auto value) { return static_cast<float>(value); };
  AddMixed(
      workspace.ActivePage(), photos[values.destination],
      {PixelEditKind::Mix,
       {number(values.operation), number(values.offsetX), number(values.offsetY), number(values.mixesAlpha)},
       {photos[values.source]->Source()}});
}

// --- Combine ---

namespace {

struct CombineValues {
  static constexpr int kNone = -1;

  int red = 0;
  int green = 1;
  int blue = 0;
  int alpha = kNone;
  ColorSpace space = ColorSpace::Rgb;
  // Small ones for the preview.
  std::array<QImage, 2> pictures = {};
};

void PaintCombined(QPainter& painter, const QRectF& box, const CombineValues& values) {
  const auto picture = [&](int index) {
    return index == CombineValues::kNone ? QImage() : values.pictures[static_cast<size_t>(index)];
  };
  PaintPreview(painter, box,
               CombineChannels(picture(values.red), picture(values.green), picture(values.blue),
                               picture(values.alpha), values.space));
}

}  // namespace

void ShowCombineDlg(Workspace& workspace) {
  using V = CombineValues;
  using F = Fields<V>;
  const std::vector<Photo> photos = SelectedPhotos(workspace.ActivePage());
  const QByteArray names[] = {photos[0]->m_name.toUtf8(), photos[1]->m_name.toUtf8()};
  const std::vector<FormOption> images{{names[0].constData(), 0}, {names[1].constData(), 1}};
  std::vector<FormOption> alphas = images;
  alphas.insert(alphas.begin(), {"None", V::kNone});
  V values;
  for (size_t i = 0; i < photos.size(); ++i) {
    values.pictures[i] = SmallPicture(photos[i], PreviewScale(photos[i]));
    if (photos[i]->HasOwnOutline()) values.alpha = static_cast<int>(i);
  }
  const bool isConfirmed = EditInDialog<V>(
      workspace.Window(), QObject::tr("Combine"),
      {F::Choice<&V::red>(1012, "Red / H / Y / X Channel", images),
       F::Choice<&V::green>(1014, "Green / S / U / I / Y Channel", images),
       F::Choice<&V::blue>(1016, "Blue / L / V / Q / Z Channel", images),
       F::Choice<&V::alpha>(1018, "Alpha Channel Source", alphas),
       F::Choice<&V::space>(1813,
                            "Color Space:", {{"RGB", 0}, {"HSL", 1}, {"YUV", 2}, {"YIQ", 3}, {"XYZ", 4}}),
       F::NextColumn(), F::Preview(1977, kPreview, PaintCombined)},
      values);
  if (!isConfirmed) return;
  PixelEdit edit{PixelEditKind::Combine,
                 {static_cast<float>(values.space)},
                 {photos[values.green]->Source(), photos[values.blue]->Source()}};
  if (values.alpha != V::kNone) edit.others.push_back(photos[values.alpha]->Source());
  AddMixed(workspace.ActivePage(), photos[values.red], std::move(edit));
}
