#include "document/editing/ImageEditing.h"

#include <QObject>

#include "document/Selecting.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/ImageSelection.h"
#include "document/editing/StyleEditing.h"

PictureFile MakePictureFile(const QImage& picture, const QString& name) {
  return {name.endsWith(QLatin1String(".png"), Qt::CaseInsensitive) ? name : name + QStringLiteral(".png"),
          picture};
}

namespace {

// What one sees of an image that has a form of its own, as a picture of that part of the page.
PictureFile AsSeen(const CImageObject& image, const PageState& page, const Rect& area) {
  constexpr double kMostPixels = 16e6;
  const double scale =
      std::clamp(double(image.PixelsPerPageUnit()), 1.0,
                 std::max(std::sqrt(kMostPixels / (double(area.Width()) * area.Height())), 0.01));
  QImage picture((QSizeF(area.Width(), area.Height()) * scale).toSize(), QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.scale(picture.width() / double(area.Width()), picture.height() / double(area.Height()));
  painter.translate(-area.left, -area.top);
  Canvas canvas(painter);
  canvas.Transform(image.ToPage());
  image.Render(canvas, page);
  painter.end();
  return MakePictureFile(picture, image.m_file.Name());
}

// A fill is a file; this picture may look otherwise by now.
PictureFile WholePicture(const CImageObject& image) {
  return image.m_pixelEdits.empty() ? image.m_file
                                    : MakePictureFile(image.Load().PaintView(), image.m_file.Name());
}

// The topmost below the object that shows in its middle, else anywhere in it. Objects drawn over a photo may
// have gone below it since.
const CImageObject* FindImageBelow(const PageState& page, const CDiagramObject& object) {
  const Rect area = object.GetBoundRect();
  const CImageObject* found = nullptr;
  int best = 0;
  bool isBelow = true;
  for (const ObjectPtr& other : page.Objects()) {
    if (other->m_id == object.m_id) isBelow = false;
    if (other->m_objectKind != ObjectKind::Image || !page.IsVisible(*other) ||
        !other->GetBoundRect().Intersects(area))
      continue;
    const int rank = (isBelow ? 2 : 0) + (other->HitTest(object.SeenMiddle()) ? 2 : 1);
    if (rank < best) continue;
    best = rank;
    found = static_cast<const CImageObject*>(other.get());
  }
  return found;
}

}  // namespace

QString ClipImage(Page& page) {
  const CDiagramObject* current = ShownObject(page, Can::Gradient);
  if (!current) return {};
  const auto* curve = dynamic_cast<const CCurveObject*>(current);
  if (curve && !curve->m_closed) return {};
  const CImageObject* image = FindImageBelow(page.State(), *current);
  if (!image) return QObject::tr("There is no picture under the object.");
  if (image->PixelSize() == Point{}) return QObject::tr("The picture's file can't be read.");
  const Rect area = current->GetBoundRect();
  if (area.IsEmpty()) return {};
  const bool isWhole = image->m_cornerMode == CornerMode::Off;
  const PictureFile picture = isWhole ? WholePicture(*image) : AsSeen(*image, page.State(), area);
  const RectF frame = ToFloat(isWhole ? image->m_rect : area);
  const QTransform toPage = isWhole ? image->ToPage() : QTransform();

  EditStep step(page);
  if (!step.MayChange(current->m_id)) return {};
  CDiagramObject* clip = current->m_objectKind == ObjectKind::Shape
                             ? ReplaceByCurve(step, current->m_id, CurveKind::TypedPath)
                             : &step.Modify(current->m_id);
  // A flat shape has no outline to clip with.
  if (!clip) return {};
  clip->m_noOutline = true;
  FillWithPicture(*clip, picture, frame, toPage);
  step.Commit();
  return {};
}

void FillWithPicture(CDiagramObject& object, const PictureFile& file, const RectF& frame,
                     const QTransform& toPage) {
  const QTransform toObject = toPage * object.ToPage().inverted();
  object.m_fillOn = object.m_fillAxisPlaced = true;
  object.m_fillKind = FillKind::Texture;
  object.m_textureFile = file;
  object.ShowChosenFill();
  object.m_fillHandleStart = Mapped(toObject, {frame.x, frame.y});
  object.m_fillHandleEnd = Mapped(toObject, {frame.Right(), frame.y});
  object.m_midpointHandle1 = Mapped(toObject, {frame.x, frame.Bottom()});
}

bool HasPixels(const CDiagramObject& object) {
  const auto* image = dynamic_cast<const CImageObject*>(&object);
  return image && image->HasPixels();
}

bool CanBeFramed(const CDiagramObject& object) {
  const auto* image = dynamic_cast<const CImageObject*>(&object);
  return image && image->IsPhoto();
}

void EditPixels(Page& page, const PixelEdit& edit) {
  EditSelected(page, HasPixels,
               [&](CDiagramObject& object) { static_cast<CImageObject&>(object).EditPixels(edit); });
}

void SetFrameShape(Page& page, FrameShape shape) {
  EditSelected(page, CanBeFramed, [&](CDiagramObject& object) {
    auto& image = static_cast<CImageObject&>(object);
    image.m_frameShape = shape;
    image.m_tornEdgeOn = false;
  });
}

ColorRef GetPixelColor(const CImageObject& image, PointF at) {
  const QImage pixels = image.Load().View();
  const Point place = PixelAt(image, at);
  return pixels.valid(place.x, place.y) ? ArgbToColorRef(pixels.pixel(place.x, place.y)) : 0;
}

void SetPixelColor(Page& page, const CImageObject& image, PointF at, ColorRef color) {
  const Point place = PixelAt(image, at);
  EditStep step(page);
  step.Modify<CImageObject>(image.m_id)
      .EditPixels({PixelEditKind::Paint,
                   {static_cast<float>(color), static_cast<float>(place.x), static_cast<float>(place.y)}});
  step.Commit();
}

void FillObjectsAt(Page& page, PointF at, ColorRef color) {
  EditStep step(page);
  for (const ObjectPtr& object : page.State().Objects()) {
    if (!Kinds(Can::Fill).Has(object->m_objectKind) || !page.State().IsEditable(*object) ||
        !object->HitTest(at))
      continue;
    TakeFillColor(step.Modify(object->m_id), color);
  }
  step.Commit();
}
