#include "document/editing/ImageEditing.h"

#include <QObject>

#include "document/Selecting.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/ImageSelection.h"

PictureFile MakePictureFile(const QImage& picture, const QString& name) {
  return {name.endsWith(QLatin1String(".png"), Qt::CaseInsensitive) ? name : name + QStringLiteral(".png"),
          picture};
}

namespace {

// Part of a picture as a texture shows it: tiles of that size on the page, the first at that place.
struct Cutting {
  PictureFile file;
  RectF place;
};

// A texture can't be turned against its shape, so of a photo that doesn't lie straight it takes what one
// sees.
Cutting AsSeen(const CImageObject& image, const PageState& page, const Rect& area) {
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
  return {MakePictureFile(picture, image.m_file.Name()), ToFloat(area)};
}

Cutting WholePhoto(const CImageObject& image) {
  // A texture is a file; this one looks otherwise by now.
  return {image.m_pixelEdits.empty() ? image.m_file
                                     : MakePictureFile(image.Load().PaintView(), image.m_file.Name()),
          ToFloat(image.m_rect)};
}

}  // namespace

QString ClipImage(Page& page) {
  const CDiagramObject* current = CurrentOf(page, Can::Gradient);
  if (!current) return {};
  const auto* curve = dynamic_cast<const CCurveObject*>(current);
  if (curve && !curve->m_closed) return {};
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  const auto found = std::ranges::find_if(objects, [&](const ObjectPtr& object) {
    return object->m_objectKind == ObjectKind::Image && page.State().IsVisible(*object) &&
           object->GetBoundRect().Intersects(current->GetBoundRect());
  });
  if (found == objects.end()) return QObject::tr("There is no picture under the object.");
  const auto& image = static_cast<const CImageObject&>(**found);
  if (image.PixelSize() == Point{}) return QObject::tr("The picture's file can't be read.");
  const Rect area = current->GetBoundRect();
  if (area.IsEmpty()) return {};
  const Cutting part = LiesStraight(image) ? WholePhoto(image) : AsSeen(image, page.State(), area);

  EditStep step(page, QStringLiteral("Clip Image"));
  if (!step.MayChange(current->m_id)) return {};
  CDiagramObject* clip = current->m_objectKind == ObjectKind::Shape
                             ? ReplaceByCurve(step, current->m_id, CurveKind::TypedPath)
                             : &step.Modify(current->m_id);
  // A flat shape has no outline to clip with.
  if (!clip) return {};
  clip->m_noOutline = true;
  FillWithPicture(*clip, part.file, part.place);
  step.Commit();
  return {};
}

void FillWithPicture(CDiagramObject& object, const PictureFile& file, const RectF& place) {
  const Point size = file.Size();
  object.m_fillOn = true;
  object.m_fillKind = FillKind::Texture;
  object.m_textureFile = file;
  object.m_textureScaleX = place.width / static_cast<float>(size.x);
  object.m_textureScaleY = place.height / static_cast<float>(size.y);
  // Offsets count in pixels, from where the object's own points do.
  const PointF way = object.Origin() - PointF{place.x, place.y};
  object.m_textureOffsetX = qRound(way.x / object.m_textureScaleX);
  object.m_textureOffsetY = qRound(way.y / object.m_textureScaleY);
}

void EditCurrentPixels(Page& page, PixelEdit edit) {
  EditCurrent(page, "Picture Effect", ObjectKind::Image, [&](CDiagramObject& object) {
    static_cast<CImageObject&>(object).EditPixels(std::move(edit));
  });
}

void SetFrameShape(Page& page, FrameShape shape) {
  EditCurrent(page, "Frame", ObjectKind::Image, [&](CDiagramObject& object) {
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
  EditStep step(page, QStringLiteral("Paint"));
  step.Modify<CImageObject>(image.m_id)
      .EditPixels({PixelEditKind::Paint,
                   {static_cast<float>(color), static_cast<float>(place.x), static_cast<float>(place.y)}});
  step.Commit();
}

void FillObjectsAt(Page& page, PointF at, ColorRef color) {
  EditStep step(page, QStringLiteral("Fill"));
  for (const ObjectPtr& object : page.State().Objects()) {
    if (!Kinds(Can::Fill).Has(object->m_objectKind) || !page.State().IsEditable(*object) ||
        !object->HitTest(at))
      continue;
    FillStyle& fill = step.Modify(object->m_id);
    fill.m_fillKind = FillKind::Solid;
    fill.m_fillOn = true;
    fill.m_fillColor = color;
  }
  step.Commit();
}
