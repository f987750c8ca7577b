#include "document/editing/ImageEditing.h"

#include <QObject>

#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/ImageSelection.h"
#include "document/editing/StyleCopy.h"
#include "document/editing/StyleEditing.h"
#include "objects/image/ImageFraming.h"

PictureFile MakePictureFile(const QImage& picture, const QString& name) {
  return {name.endsWith(QLatin1String(".png"), Qt::CaseInsensitive) ? name : name + QStringLiteral(".png"),
          picture};
}

namespace {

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

// Several objects over one image share its picture.
using WholePictures = QHash<ObjectId, PictureFile>;

// False for what has no inside.
bool FillWithImage(EditStep& step, const CDiagramObject& object, const CImageObject& image,
                   const PageState& page, WholePictures& wholePictures) {
  const Rect area = object.GetBoundRect();
  if (area.IsEmpty()) return false;
  CDiagramObject* clip = object.m_objectKind == ObjectKind::Shape
                             ? ReplaceByCurve(step, object.m_id, CurveKind::TypedPath)
                             : &step.Modify(object.m_id);
  if (!clip) return false;
  clip->m_noOutline = true;
  if (image.m_cornerMode != CornerMode::Off) {
    FillWithPicture(*clip, AsSeen(image, page, area), ToFloat(area));
    return true;
  }
  PictureFile& whole = wholePictures[image.m_id];
  if (whole.IsEmpty()) whole = WholePicture(image);
  FillWithPicture(*clip, whole, ToFloat(image.m_rect), image.ToPage());
  return true;
}

}  // namespace

PictureFile WholePicture(const CImageObject& image) {
  return image.m_pixelEdits.empty() ? image.m_file
                                    : MakePictureFile(image.Load().PaintView(), image.m_file.Name());
}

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

QString ClipImage(Page& page) {
  EditStep step(page);
  WholePictures wholePictures;
  Selection selection{page.Selected().ids, page.Selected().current};
  bool isAnyClipped = false;
  QString reason;
  for (const ObjectPtr& object : MeantObjects(page, CanFillRichly)) {
    if (!step.MayChange(object->m_id)) continue;
    const CImageObject* image = FindImageBelow(page.State(), *object);
    if (!image) {
      reason = QObject::tr("There is no picture under the object.");
    } else if (image->PixelSize() == Point{}) {
      reason = QObject::tr("The picture's file can't be read.");
    } else if (FillWithImage(step, *object, *image, page.State(), wholePictures)) {
      isAnyClipped = true;
      // What is done next is meant for the shape alone.
      selection.ids.remove(image->m_id);
      if (selection.current == image->m_id) selection.current = object->m_id;
    }
  }
  step.Select(selection);
  step.Commit();
  return isAnyClipped ? QString() : reason;
}

void FillWithPicture(CDiagramObject& object, const PictureFile& file, const RectF& frame,
                     const QTransform& toPage) {
  const QTransform toObject = toPage * object.ToPage().inverted();
  object.m_fillOn = object.m_fillAxisPlaced = true;
  object.m_fillKind = FillKind::Texture;
  object.m_textureFile = file;
  object.m_fillHandleStart = Mapped(toObject, {frame.x, frame.y});
  object.m_fillHandleEnd = Mapped(toObject, {frame.Right(), frame.y});
  object.m_midpointHandle1 = Mapped(toObject, {frame.x, frame.Bottom()});
}

bool HasPixels(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Image && static_cast<const CImageObject&>(object).HasPixels();
}

bool CanBeFramed(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Image && static_cast<const CImageObject&>(object).IsPhoto();
}

const CImageObject* ShownImage(const Page& page, const ObjectTest& canTake) {
  return static_cast<const CImageObject*>(ShownObject(page, canTake));
}

void EditPixels(Page& page, const PixelEdit& edit, const ObjectTest& canTake) {
  EditSelected(page, canTake,
               [&](CDiagramObject& object) { static_cast<CImageObject&>(object).EditPixels(edit); });
}

bool ClearBackground(Page& page) {
  constexpr float kFromEdge = 2, kAlsoEnclosed = 3;
  bool isMoreToCome = false;
  EditSelected(page, HasPixels, [&](CDiagramObject& object) {
    auto& image = static_cast<CImageObject&>(object);
    std::vector<PixelEdit>& edits = image.m_pixelEdits;
    const bool isOnceMore = !edits.empty() && edits.back().kind == PixelEditKind::ClearBackground &&
                            edits.back().values.back() == kFromEdge;
    // All in one go: pale rims of what the first time has left would pass for background.
    if (isOnceMore) edits.pop_back();
    image.EditPixels({PixelEditKind::ClearBackground, {isOnceMore ? kAlsoEnclosed : kFromEdge}});
    isMoreToCome |= !isOnceMore;
  });
  return isMoreToCome;
}

std::vector<ObjectPtr> MeantImages(const Page& page, const ObjectTest& canTake) {
  std::vector<ObjectPtr> images = MeantObjects(page, canTake);
  const auto isVisible = [&](const ObjectPtr& image) { return page.State().IsVisible(*image); };
  if (std::ranges::any_of(images, isVisible)) std::erase_if(images, std::not_fn(isVisible));
  return images;
}

void SetFrameShape(Page& page, FrameShape shape) {
  EditSelected(page, CanBeFramed, [&](CDiagramObject& object) {
    auto& image = static_cast<CImageObject&>(object);
    SetShape(image, shape);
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

void FillObjectAt(Page& page, PointF at, float reach, ColorRef color) {
  const CDiagramObject* object = FindTakerAt(page.State(), at, reach, Can::Fill);
  if (!object) return;
  EditStep step(page);
  TakeFillColor(step.Modify(object->m_id), color);
  step.Commit();
}
