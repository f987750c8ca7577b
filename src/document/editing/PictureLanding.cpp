#include "document/editing/PictureLanding.h"

#include "document/Stretching.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/ImageEditing.h"
#include "objects/base/FillPainter.h"
#include "objects/image/PixelCuts.h"
#include "objects/table/TableObject.h"
#include "platform/LibraryFolders.h"
#include "platform/SizeMark.h"

namespace {

struct Use {
  // Photos cover what they fill; all others fit into it.
  bool isPhoto = false;
  Point room;
};

// Half a file may tell its size and yet show nothing. A small photo is read in a moment.
bool CanBeShown(const PictureFile& file) {
  return file.Size() != Point{} &&
         (file.IsMetafile() || !file.Load(file.IsOpaque() ? ScaleFor(3) : 1).IsNull());
}

Use UseOf(const PictureFile& file, Point page) {
  constexpr Point kIcon{120, 80}, kDrawing{200, 200};
  // The library's drawings have no size of their own that anybody chose.
  if (file.IsMetafile()) return {false, FindLibraryFile(file.Name()).isEmpty() ? file.Size() : kDrawing};
  if (file.HasEnding("gif") || !file.IsOpaque()) return {false, kIcon};
  return {true, LargestOn(page)};
}

constexpr Kinds kPictureHolders = Kinds(ObjectKind::Image) | ObjectKind::Table;

// What an image or a shape shows already. Picture cards wait for the next picture, whatever they show.
const PictureFile* ShownPicture(const CDiagramObject& object) {
  if (const auto* image = dynamic_cast<const CImageObject*>(&object))
    return image->IsEmptyFrame() ? nullptr : &image->m_file;
  return object.m_fillOn && ShowsPhoto(object) ? &object.m_textureFile : nullptr;
}

ObjectId SelectedFrame(const Page& page) {
  const auto isWaiting = [](const CDiagramObject& object) {
    return object.TakesDroppedPicture() && !ShownPicture(object);
  };
  const CDiagramObject* frame = ShownObject(page, {kPictureHolders, isWaiting});
  return frame ? frame->m_id : ObjectId();
}

// Wholly below a photo or a filled shape nobody would see the picture.
bool IsHidden(const Page& page, const CDiagramObject& object, PointF at) {
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  const auto own = std::ranges::find(objects, &object, &ObjectPtr::get);
  return std::any_of(own + 1, objects.end(), [&](const ObjectPtr& above) {
    const bool isFilled =
        Kinds(Can::Reshape).Has(above->m_objectKind) && above->m_fillOn && above->m_fillAlpha == 255;
    return (isFilled || CanBeFramed(*above)) && !above->IsClipped() && page.State().IsVisible(*above) &&
           above->ShowsAt(at) && LiesWithin(object.GetBoundRect(), above->GetBoundRect());
  });
}

// Shapes that are drawn round others wait for no picture.
ObjectPtr FindPictureTarget(const Page& page, Point at) {
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  const auto target = std::find_if(objects.rbegin(), objects.rend(), [&](const ObjectPtr& object) {
    if (!page.State().IsEditable(*object) || !object->HitTest(ToFloat(at)) ||
        !object->TakesDroppedPicture() || IsHidden(page, *object, ToFloat(at)))
      return false;
    if (ShownPicture(*object)) return !CoversMostOf(page, *object);
    return kPictureHolders.Has(object->m_objectKind) || !IsBorder(page, *object);
  });
  return target == objects.rend() ? nullptr : *target;
}

Rect InMiddleOf(const Rect& frame, Point size) {
  const Point corner{frame.left + (frame.Width() - size.x) / 2, frame.top + (frame.Height() - size.y) / 2};
  return {corner.x, corner.y, corner.x + size.x, corner.y + size.y};
}

// Photos lose what lies outside, all others leave room.
void FillFrame(CImageObject& image, const PictureFile& file, bool isPhoto) {
  const auto fileName = [](const PictureFile& picture) {
    return picture.Name().section(u'\\', -1).toCaseFolded();
  };
  // The lost picture itself: it looks as before.
  if (image.HasPicture() && fileName(image.m_file) == fileName(file)) {
    image.m_file = file;
    return;
  }
  // Upright in the frame as one sees it. Only an empty one that hung askew becomes level.
  const bool hangsAskew = image.m_rotation % 90 != 0;
  if (!hangsAskew) image.m_rect = image.GetBoundRect();
  if (!hangsAskew || image.IsEmptyFrame()) image.OwnTurn() = {};
  image.Take(file);
  const Point pixels = file.Size(), frame{image.m_rect.Width(), image.m_rect.Height()};
  if (frame.x <= 0 || frame.y <= 0) return;
  if (!isPhoto) return image.MoveResizeTo(InMiddleOf(image.m_rect, FittedInto(pixels, frame)));
  const Point seen = FittedInto(frame, pixels);
  if (seen == pixels) return;
  const Rect part = InMiddleOf({0, 0, pixels.x, pixels.y}, seen);
  image.EditPixels({PixelEditKind::Crop, PixelSelection{.box = ToFloat(part)}.ToValues()});
}

// Photos cover the shape, all others fit into it. A heart is smaller than its frame.
void FillShape(CDiagramObject& object, const PictureFile& file, bool isPhoto) {
  VectorPath outline;
  object.AddShapePath(outline, object.OwnBox());
  const PointF origin = object.Origin();
  // Rounding leaves no gap at the edge.
  const RectF frame = outline.Bounds().MovedBy(origin.x, origin.y).Inflated(1, 1);
  const PointF pixels = ToFloat(file.Size()), middle = frame.Centre();
  const float across = frame.width / pixels.x, down = frame.height / pixels.y;
  const PointF half = pixels * ((isPhoto ? std::max(across, down) : std::min(across, down)) / 2);
  FillWithPicture(object, file, {middle.x - half.x, middle.y - half.y, 2 * half.x, 2 * half.y},
                  object.ToPage());
}

// They lie above it and would hide its fill.
QSet<ObjectId> PhotosClippedBy(const PageState& page, const CDiagramObject& frame, PointF at) {
  QSet<ObjectId> photos;
  for (const ObjectPtr& object : page.Objects())
    if (frame.m_linked && object->m_objectKind == ObjectKind::Image && object->IsClipped() &&
        object->m_linkName == frame.m_linkName && object->HitTest(at))
      photos.insert(object->m_id);
  return photos;
}

bool ShowsPictureAt(const Page& page, const CDiagramObject& object, Point at) {
  const PictureFile* shown = ShownPicture(object);
  return shown ? !shown->IsLost() : !PhotosClippedBy(page.State(), object, ToFloat(at)).isEmpty();
}

// So that the largest pictures, which leave one, have it on all sides.
Rect WithMargin(Point page, const Rect& frame) {
  const Rect inner = MovedOnto(LargestOn(page), frame.MovedBy(-kPageMargin, -kPageMargin));
  return inner.MovedBy(kPageMargin, kPageMargin);
}

Point SizeInRow(Point page, Point size, int inRow) {
  const Point largest = LargestOn(page);
  return ShrunkInto(size, {(largest.x - (inRow - 1) * kPageMargin) / inRow, largest.y});
}

// The fewest with which an empty page has room for so many alike.
int LeastInRow(Point page, Point size, int coming) {
  const Point largest = LargestOn(page);
  int inRow = 1;
  for (; inRow < coming; ++inRow) {
    const Point one = SizeInRow(page, size, inRow);
    const int columns = (largest.x + kPageMargin) / (one.x + kPageMargin),
              rows = (largest.y + kPageMargin) / (one.y + kPageMargin);
    if (columns * rows >= coming) break;
  }
  return inRow;
}

std::optional<Rect> FindRoom(const Page& page, Point size, std::optional<Point> usual, int coming) {
  return coming > 1 && usual ? FindNextPlace(page, size, *usual) : FindFreePlace(page, size, usual);
}

// Beside what is there already, if need be as small as four in a row, or half as large as an empty page would
// show all of its photos. Those that would fill the page are two in a row then, so that it has room for more.
Rect FindPhotoPlace(const Page& page, Point size, std::optional<Point> usual, int coming, int tallest) {
  const Point largest = LargestOn(page.m_size);
  const bool fillsPage = size.x >= largest.x || size.y >= largest.y;
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  const auto photos = std::ranges::count(objects, ObjectKind::Image, &CDiagramObject::m_objectKind);
  const int first = std::max(fillsPage && !objects.empty() ? 2 : 1, LeastInRow(page.m_size, size, coming)),
            most = std::max(4, 2 * LeastInRow(page.m_size, size, coming + static_cast<int>(photos)));
  for (int inRow = first; inRow <= most; ++inRow) {
    const Point one = SizeInRow(page.m_size, size, inRow);
    if (const auto free = FindRoom(page, ShrunkInto(one, {one.x, tallest}), usual, coming)) return *free;
  }
  const Point smallest = SizeInRow(page.m_size, size, most);
  if (const std::optional<Rect> panel = FindEmptyPanel(page, smallest))
    return InMiddleOf(*panel, ShrunkInto(size, {panel->Width(), panel->Height()}));
  return FindPlace(page, smallest, usual);
}

}  // namespace

Point SizeOnPage(const PictureFile& file, Point page) {
  if (const std::optional<Point> own = MarkedSize(file)) return ShrunkInto(*own, LargestOn(page));
  const Use use = UseOf(file, page);
  return use.isPhoto ? ShrunkInto(SizeInPrint(file), use.room)
                     : ShrunkInto(FittedInto(file.Size(), use.room), LargestOn(page));
}

Rect FindPicturePlace(const Page& page, const PictureFile& file, std::optional<Point> usual, int coming,
                      int tallest) {
  const Point size = SizeOnPage(file, page.m_size);
  if (UseOf(file, page.m_size).isPhoto)
    return WithMargin(page.m_size, FindPhotoPlace(page, size, usual, coming, tallest));
  const std::optional<Rect> free = FindRoom(page, size, usual, coming);
  return WithMargin(page.m_size, free ? *free : FindPlace(page, size, usual));
}

bool InsertPicture(Page& page, const PictureFile& file, std::optional<Point> usual,
                   std::optional<Point> size) {
  if (file.Size() == Point{}) return false;
  const Rect place =
      size ? WithMargin(page.m_size, FindPlace(page, ShrunkInto(*size, LargestOn(page.m_size)), usual))
           : FindPicturePlace(page, file, usual);
  Landing landing(page, {place.left, place.top});
  return landing.Add(file, Point{place.Width(), place.Height()}) && landing.Finish();
}

// --- Landing ---

Landing::Landing(Page& page, const NewPlace& at, int coming)
    : m_step(page),
      m_page(page),
      m_frame(SelectedFrame(page)),
      m_at(at.corner),
      m_isExact(at.isExact),
      m_coming(coming) {}

Rect Landing::NextPlace(Point size, bool isExact) {
  if (isExact && m_selection.ids.isEmpty())
    return MovedOnto(m_page.m_size, {m_at.x, m_at.y, m_at.x + size.x, m_at.y + size.y});
  // The page tells what has come so far.
  m_step.Show();
  return FindPlace(m_page, size, m_at);
}

void Landing::Select(const ObjectId& id) {
  m_selection.ids.insert(id);
  m_selection.current = id;
}

bool Landing::Add(const PictureFile& file, std::optional<Point> size) {
  if (!CanBeShown(file)) return false;
  if (m_frame.isEmpty() || !m_selection.ids.isEmpty()) return AddImage(file, size);
  PutInto(m_frame, file);
  return true;
}

void Landing::PutInto(const ObjectId& id, const PictureFile& file) {
  CDiagramObject& object = m_step.Modify(id);
  const bool isPhoto = UseOf(file, m_page.m_size).isPhoto;
  if (object.m_objectKind == ObjectKind::Image)
    FillFrame(static_cast<CImageObject&>(object), file, isPhoto);
  else if (object.m_objectKind == ObjectKind::Table)
    static_cast<CTableObject&>(object).TakePicture(file);
  else {
    FillShape(object, file, isPhoto);
    m_step.Remove(PhotosClippedBy(m_page.State(), object, ToFloat(m_at)));
  }
  Select(id);
}

bool Landing::AddImage(const PictureFile& file, std::optional<Point> given) {
  auto image = std::make_unique<CImageObject>();
  image->Take(file);
  if (!given || m_coming > 1) {
    m_step.Show();
    const Rect room = FindPicturePlace(m_page, file, m_at, m_coming, m_rowHeight);
    image->m_rect = m_selection.ids.isEmpty() ? NextPlace({room.Width(), room.Height()}) : room;
    // The first photo tells how high rows are, though not as low as a panorama.
    if (m_rowHeight == kAnyHeight && UseOf(file, m_page.m_size).isPhoto)
      m_rowHeight = std::max(room.Height(), room.Width() * 3 / 4);
    m_at = {image->m_rect.left, image->m_rect.top};
  } else {
    image->m_rect = NextPlace(*given);
  }
  Select(m_step.Add(std::move(image)).m_id);
  return true;
}

bool Landing::Drop(const PictureFile& file) {
  if (!CanBeShown(file)) return false;
  const ObjectPtr target = m_selection.ids.isEmpty() ? FindPictureTarget(m_page, m_at) : nullptr;
  // A logo belongs on a photo, and an icon beside another one, not in its place.
  if (!target || (!UseOf(file, m_page.m_size).isPhoto && ShowsPictureAt(m_page, *target, m_at)))
    return AddImage(file);
  PutInto(target->m_id, file);
  return true;
}

void Landing::Add(std::vector<std::unique_ptr<CDiagramObject>> objects) {
  Rect bounds;
  for (const auto& object : objects) bounds = bounds.United(object->GetBoundRect());
  if (objects.empty()) return;
  const Point size{std::max(bounds.Width(), 1), std::max(bounds.Height(), 1)};
  const Point fitted = ShrunkInto(size, LargestOn(m_page.m_size));
  const Rect place = NextPlace(fitted, m_isExact);
  MakeOneGroup(objects);
  const QTransform stretch =
      Stretch({bounds.left, bounds.top, bounds.left + size.x, bounds.top + size.y}, place);
  for (std::unique_ptr<CDiagramObject>& object : objects) {
    StretchObject(*object, stretch);
    Select(m_step.Add(std::move(object)).m_id);
  }
}

bool Landing::Finish() {
  if (m_selection.ids.isEmpty()) return false;
  m_step.Select(m_selection);
  return m_step.Commit();
}
