#include "document/editing/ImageEditing.h"

#include <QBuffer>
#include <QCoreApplication>
#include <QFileInfo>

#include "document/Selecting.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/ImageSelection.h"
#include "platform/FileReplacement.h"
#include "platform/LibraryFolders.h"
#include "platform/Settings.h"

namespace {

QString Tr(const char* text) { return QCoreApplication::translate("ImageEditing", text); }

Point ShrunkInto(Point size, Point room) {
  const double scale = std::min({1.0, double(room.x) / size.x, double(room.y) / size.y});
  return {std::max(1, Truncate(size.x * scale)), std::max(1, Truncate(size.y * scale))};
}

// As large as fits into the room.
Point FittedInto(Point size, Point room) {
  const double scale = std::min(double(room.x) / size.x, double(room.y) / size.y);
  return {std::max(1, Truncate(size.x * scale + 0.5)), std::max(1, Truncate(size.y * scale + 0.5))};
}

Point FrameSize(Point pixels, LibraryCategory category, Point pageSize) {
  constexpr Point kIcon{120, 80}, kClipArt{200, 200};
  if (category == LibraryCategory::Icons) return FittedInto(pixels, kIcon);
  if (category == LibraryCategory::ClipArt) return FittedInto(pixels, kClipArt);
  return ShrunkInto(pixels, pageSize);
}

void FillObjectWithFile(CDiagramObject& object, const QString& stored) {
  if (object.m_objectKind == ObjectKind::Image) {
    auto& image = static_cast<CImageObject&>(object);
    image.m_rotation = 0;
    image.LoadImageFile(stored);
    return;
  }
  object.m_fillKind = FillKind::Texture;
  object.m_fillOn = true;
  object.m_textureFile = stored;
}

}  // namespace

LibraryCategory CategoryOfPicture(const QString& path) {
  const QString extension = QFileInfo(path).suffix().toLower();
  if (extension == QLatin1String("png") || extension == QLatin1String("gif")) return LibraryCategory::Icons;
  if (extension == QLatin1String("emf") || extension == QLatin1String("wmf")) return LibraryCategory::ClipArt;
  return LibraryCategory::Pictures;
}

bool PlaceFileAtPoint(Page& page, const QString& path, LibraryCategory category, Point at, Point pageSize) {
  auto image = std::make_unique<CImageObject>();
  image->LoadImageFile(ToStoredPath(path));
  const Point pixels = image->PixelSize();
  if (pixels.x <= 0 || pixels.y <= 0) return false;

  EditStep step(page, QStringLiteral("Insert Image"));
  if (const ObjectPtr target = FindDropTargetAt(page.State(), at)) {
    FillObjectWithFile(step.Modify(target->m_id), image->m_filePath);
    step.Select(target->m_id);
  } else {
    const Point size = FrameSize(pixels, category, pageSize);
    image->m_rect = {at.x, at.y, at.x + size.x, at.y + size.y};
    step.Select(step.Add(std::move(image)).m_id);
  }
  step.Commit();
  return true;
}

QString KeepInLibrary(const char* pattern, const QByteArray& bytes, QString& reason) {
  int& number = CurrentSettings().nextPastedImage;
  const QString path = NewLibraryFile(QString::fromLatin1(pattern), number);
  ++number;
  StoreSettings();
  reason =
      path.isEmpty() ? Tr("The folder for your pictures can't be written to.") : ReplaceFile(path, bytes);
  return reason.isEmpty() ? ToStoredPath(path) : QString();
}

QString KeepPicture(const QImage& picture, QString& reason) {
  // PNG files keep what shows through, but have no effects; all others are photos.
  const bool isOpaque = Picture(picture).PaintView().format() == QImage::Format_RGB32;
  const QImage pixels = picture.convertToFormat(isOpaque ? QImage::Format_RGB32 : QImage::Format_ARGB32);
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  pixels.save(&file, isOpaque ? "BMP" : "PNG");
  return KeepInLibrary(
      isOpaque ? "\\Images\\temp\\pastedbitmap_%1.bmp" : "\\Images\\temp\\pastedbitmap_%1.png", file.data(),
      reason);
}

QString ClipImage(Page& page) {
  const CDiagramObject* current = CurrentOf(page, Can::Gradient);
  if (!current) return {};
  const auto* curve = dynamic_cast<const CCurveObject*>(current);
  if (curve && !curve->m_closed) return {};
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  const auto found = std::ranges::find_if(objects, [&](const ObjectPtr& object) {
    return object->m_objectKind == ObjectKind::Image && page.State().IsVisible(*object) &&
           object->m_rect.Intersects(current->m_rect);
  });
  if (found == objects.end()) return Tr("There is no picture under the object.");
  const auto& image = static_cast<const CImageObject&>(**found);
  const Point pixels = image.PixelSize();
  if (pixels.x <= 0 || pixels.y <= 0) return Tr("The picture's file can't be read.");
  QString file = image.m_filePath, reason;
  // A texture is a file; this one looks otherwise by now.
  if (!image.m_pixelEdits.empty()) file = KeepPicture(image.Load().PaintView(), reason);
  if (file.isEmpty()) return reason;

  EditStep step(page, QStringLiteral("Clip Image"));
  if (!step.MayChange(current->m_id)) return {};
  CDiagramObject& object = current->m_objectKind == ObjectKind::Shape
                               ? *ReplaceByCurve(step, current->m_id, CurveKind::TypedPath)
                               : step.Modify(current->m_id);
  object.m_fillKind = FillKind::Texture;
  object.m_fillOn = true;
  object.m_noOutline = true;
  object.m_textureFile = file;
  object.m_textureScaleX = static_cast<float>(image.m_rect.Width()) / static_cast<float>(pixels.x);
  object.m_textureScaleY = static_cast<float>(image.m_rect.Height()) / static_cast<float>(pixels.y);
  const PointF way = object.Origin() - ToFloat(Point{image.m_rect.left, image.m_rect.top});
  object.m_textureOffsetX = qRound(way.x / object.m_textureScaleX);
  object.m_textureOffsetY = qRound(way.y / object.m_textureScaleY);
  step.Commit();
  return {};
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
