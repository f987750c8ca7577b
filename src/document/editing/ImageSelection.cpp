#include "document/editing/ImageSelection.h"

#include "document/EditStep.h"
#include "document/editing/ImageEditing.h"
#include "objects/connector/Connector.h"
#include "objects/image/CornerWarp.h"
#include "objects/image/ImageObject.h"

namespace {

// The outline of the selection where the photo lies in another way than its pixels.
std::vector<PointF> OutlineOf(const ImageSelection& selection) {
  if (selection.shape == SelectionShape::Freehand) return selection.polygon;
  VectorPath outline;
  if (selection.shape == SelectionShape::Ellipse)
    outline.AddEllipse(ToFloat(selection.box));
  else
    outline.AddRectangle(ToFloat(selection.box));
  outline.Flatten();
  return outline.Points();
}

// From places on the page to pixels.
class PixelMap {
public:
  explicit PixelMap(const CImageObject& image)
      : m_image(image),
        m_toFrame(image.ToPage().inverted()),
        m_size(image.PixelSize()),
        m_frame(ToFloat(image.m_rect)),
        m_corners(image.m_cornerHandles) {}

  PointF operator()(PointF at) const {
    at = Mapped(m_toFrame, at);
    CornerShare share{(at.x - m_frame.x) / m_frame.width, (at.y - m_frame.y) / m_frame.height};
    if (m_image.m_cornerMode != CornerMode::Off) share = m_corners.Find(at.x, at.y);
    return {static_cast<float>(share.across * m_size.x), static_cast<float>(share.down * m_size.y)};
  }

private:
  const CImageObject& m_image;
  const QTransform m_toFrame;
  const Point m_size;
  const RectF m_frame;
  const CornerMap m_corners;
};

PixelSelection ToPixels(const CImageObject& image, const ImageSelection& selection) {
  const PixelMap toPixel(image);
  PixelSelection pixels{selection.shape, {}};
  if (selection.shape != SelectionShape::Freehand && LiesStraight(image)) {
    const RectF box = ToFloat(selection.box);
    const PointF from = toPixel({box.x, box.y}), to = toPixel({box.Right(), box.Bottom()});
    pixels.box = {from.x, from.y, to.x - from.x, to.y - from.y};
    return pixels;
  }
  pixels.shape = SelectionShape::Freehand;
  for (const PointF at : OutlineOf(selection)) pixels.polygon.push_back(toPixel(at));
  VectorPath outline;
  outline.AddPolygon(pixels.polygon);
  pixels.box = outline.Bounds();
  return pixels;
}

// The frame that shows this part of the pixels where it was.
void TakePart(CImageObject& image, const Rect& part, Point size) {
  const double left = double(part.left) / size.x, right = double(part.right) / size.x,
               top = double(part.top) / size.y, bottom = double(part.bottom) / size.y;
  const CornerMap map(image.m_cornerHandles);
  image.m_cornerHandles = {map.PlaceOf(left, top), map.PlaceOf(right, top), map.PlaceOf(left, bottom),
                           map.PlaceOf(right, bottom)};
  const auto whole = [](double place) { return static_cast<int>(std::lround(place)); };
  image.ChangeFrame([&] {
    const Rect before = image.m_rect;
    image.m_rect = {whole(before.left + left * before.Width()), whole(before.top + top * before.Height()),
                    std::max(whole(before.left + right * before.Width()), before.left + 1),
                    std::max(whole(before.top + bottom * before.Height()), before.top + 1)};
    // In perspective the frame follows the corners.
    image.CorrectValues();
  });
}

// What pointed at something in the photo does so in what is left of it.
void KeepPointing(EditStep& step, const CDiagramObject& photo) {
  for (const ObjectPtr& object : std::vector(step.Objects())) {
    const auto* line = dynamic_cast<const CConnector*>(object.get());
    for (const size_t end : {0, 1})
      if (line && line->m_pointsInto[end] && line->m_ends[end].object == photo.m_id)
        step.Modify<CConnector>(line->m_id).JoinWhereItStands(end, photo);
  }
}

const CImageObject* PhotoOf(const Page& page, const ImageSelection& selection) {
  const auto* image = dynamic_cast<const CImageObject*>(page.Find(selection.image));
  const bool isMeant = image && !selection.IsEmpty() && image->HasPixels();
  return isMeant && page.State().IsEditable(*image) ? image : nullptr;
}

// Edits the pixels, and the frame where `changeFrame` does.
template <class ChangeFrame>
void Edit(Page& page, const CImageObject& image, PixelEdit edit, ChangeFrame changeFrame) {
  EditStep step(page);
  auto& changed = step.Modify<CImageObject>(image.m_id);
  changeFrame(changed);
  changed.EditPixels(std::move(edit));
  KeepPointing(step, changed);
  step.Select(image.m_id);
  step.Commit();
}

PixelEdit PartEdit(const Page& page, const ImageSelection& selection, PixelEditKind kind,
                   std::vector<float> values) {
  if (const CImageObject* image = PhotoOf(page, selection)) {
    const std::vector<float> part = ToPixels(*image, selection).ToValues();
    values.insert(values.end(), part.begin(), part.end());
  }
  return {kind, std::move(values)};
}

bool LiesAskew(const CImageObject& image) {
  const QTransform toPage = image.ToPage();
  return image.m_cornerMode != CornerMode::Off || (toPage.m11() != 0 && toPage.m12() != 0);
}

// An upright part of a photo that isn't: what is left has no turn any more, so that borders lie along its
// sides.
void CutStraight(Page& page, const CImageObject& image, const Rect& part) {
  if (part.IsEmpty()) return;
  const std::unique_ptr<CDiagramObject> copy = image.Clone();
  auto& bare = static_cast<CImageObject&>(*copy);
  static_cast<ImageFrameStyle&>(bare) = {};
  bare.Effect() = {};
  bare.m_fillAlpha = 255;
  EditStep step(page);
  auto& changed = step.Modify<CImageObject>(image.m_id);
  changed.Take(AsSeen(bare, page.State(), part));
  changed.OwnTurn() = {};
  changed.Warp() = {};
  changed.m_rect = part;
  KeepPointing(step, changed);
  step.Select(image.m_id);
  step.Commit();
}

// What is left when a band along a whole side goes; empty when the selection is no such band. A hand that
// begins just inside the photo's corner means the corner: thin lines would be left.
Rect WithoutBand(const Rect& frame, const Rect& selected) {
  const int reach = std::min(4, std::min(frame.Width(), frame.Height()) / 20);
  const Rect band = selected.Intersected(frame);
  const bool left = band.left <= frame.left + reach, top = band.top <= frame.top + reach,
             right = band.right >= frame.right - reach, bottom = band.bottom >= frame.bottom - reach;
  if (band.IsEmpty() || left + top + right + bottom != 3) return {};
  if (!right) return {band.right, frame.top, frame.right, frame.bottom};
  if (!left) return {frame.left, frame.top, band.left, frame.bottom};
  if (!bottom) return {frame.left, band.bottom, frame.right, frame.bottom};
  return {frame.left, frame.top, frame.right, band.top};
}

template <class Test>
ObjectPtr FindTopmostPhoto(const PageState& page, const std::vector<ObjectPtr>& objects, Test test) {
  const auto found = std::find_if(objects.rbegin(), objects.rend(), [&](const ObjectPtr& object) {
    const auto* image = dynamic_cast<const CImageObject*>(object.get());
    return image && image->HasPixels() && page.IsEditable(*image) && test(*image);
  });
  return found == objects.rend() ? nullptr : *found;
}

// A selected photo that the selection meets is meant, whatever lies above it. It is only grazed where people
// begin a little beside another photo, so on its neighbour.
ImageSelection ForPhotoThere(const Page& page, ImageSelection selection) {
  const PointF middle = ToFloat(selection.box).Centre();
  const ObjectPtr there = FindImageAt(page.State(), middle);
  const auto isGrazed = [&](const CImageObject& image) {
    const Rect shared = image.GetBoundRect().Intersected(selection.box);
    return there && !image.HitTest(middle) &&
           5.0 * shared.Width() * shared.Height() < double(selection.box.Width()) * selection.box.Height();
  };
  const ObjectPtr photo =
      FindTopmostPhoto(page.State(), page.SelectedObjects(), [&](const CImageObject& image) {
        return !ToPixels(image, selection).Within(image.PixelSize()).IsEmpty() && !isGrazed(image);
      });
  if (photo || there) selection.image = (photo ? photo : there)->m_id;
  return selection;
}

}  // namespace

bool LiesStraight(const CImageObject& image) {
  return image.ToPage().isIdentity() && image.m_cornerMode == CornerMode::Off;
}

ObjectPtr FindImageAt(const PageState& page, PointF at) {
  return FindTopmostPhoto(page, page.Objects(), [&](const CImageObject& image) { return image.HitTest(at); });
}

ImageSelection SelectInRect(const Page& page, SelectionShape shape, const Rect& rect) {
  const ImageSelection selection = ForPhotoThere(page, {{}, shape, rect});
  if (!selection.IsEmpty()) return selection;
  const ObjectPtr image =
      FindTopmostPhoto(page.State(), page.State().Objects(),
                       [&](const CImageObject& photo) { return photo.GetBoundRect().Intersects(rect); });
  return image ? ImageSelection{image->m_id, shape, rect} : ImageSelection();
}

ImageSelection SelectInLoop(const Page& page, const std::vector<PointF>& loop) {
  if (loop.size() < 3) return {};
  VectorPath outline;
  outline.AddPolygon(loop);
  ImageSelection selection =
      ForPhotoThere(page, {{}, SelectionShape::Freehand, Covering(outline.Bounds()), loop});
  if (selection.image.isEmpty())
    if (const ObjectPtr image = FindImageAt(page.State(), loop.front())) selection.image = image->m_id;
  return selection;
}

Point PixelAt(const CImageObject& image, PointF at) { return Truncate(PixelMap(image)(at)); }

void CropImage(Page& page, const ImageSelection& selection) {
  const CImageObject* image = PhotoOf(page, selection);
  if (!image) return;
  const Point size = image->PixelSize();
  const PixelSelection pixels = ToPixels(*image, selection);
  const Rect part = pixels.Within(size);
  const bool isAll = part == Rect{0, 0, size.x, size.y} && selection.shape == SelectionShape::Rectangle;
  if (part.IsEmpty() || isAll) return;
  if (selection.shape == SelectionShape::Rectangle && LiesAskew(*image))
    return CutStraight(page, *image, selection.box.Intersected(image->GetBoundRect()));
  Edit(page, *image, {PixelEditKind::Crop, pixels.ToValues()},
       [&](CImageObject& changed) { TakePart(changed, part, size); });
}

void TrimImage(Page& page, const ImageSelection& selection) {
  const CImageObject* image = PhotoOf(page, selection);
  if (!image) return;
  const bool canBeBand = selection.shape == SelectionShape::Rectangle && LiesStraight(*image);
  const Rect rest = canBeBand ? WithoutBand(image->m_rect, selection.box) : Rect();
  if (rest.IsEmpty()) {
    const bool isOnPicture = !ToPixels(*image, selection).Within(image->PixelSize()).IsEmpty();
    if (isOnPicture)
      Edit(page, *image, PartEdit(page, selection, PixelEditKind::Erase, {}), [](CImageObject&) {});
    return;
  }
  CropImage(page, {selection.image, SelectionShape::Rectangle, rest});
}

PixelEdit PixelateEdit(const Page& page, const ImageSelection& selection, int cellSize) {
  const CImageObject* image = PhotoOf(page, selection);
  const float unit = image ? std::max(image->PixelsPerPageUnit(), 1.0f) : 1;
  return PartEdit(page, selection, PixelEditKind::Pixelate,
                  {std::round(static_cast<float>(cellSize) * unit)});
}

PixelEdit FadePartEdit(const Page& page, const ImageSelection& selection, int curve) {
  return PartEdit(page, selection, PixelEditKind::FadePart, {static_cast<float>(curve)});
}
