#include "document/editing/Placing.h"

#include <limits>

#include "document/EditStep.h"
#include "document/Selecting.h"
#include "objects/base/FillPainter.h"

namespace {

constexpr int kStep = 10, kGap = 20;

Point Scaled(Point size, double scale) {
  return {std::max(1, Truncate(size.x * scale + 0.5)), std::max(1, Truncate(size.y * scale + 0.5))};
}

double ScaleInto(Point size, Point room) {
  return std::min(double(room.x) / std::max(size.x, 1), double(room.y) / std::max(size.y, 1));
}

Rect FrameAt(Point corner, Point size) { return {corner.x, corner.y, corner.x + size.x, corner.y + size.y}; }

Rect BoundsOf(std::span<CDiagramObject* const> objects) {
  Rect all = objects.front()->GetBoundRect();
  for (const CDiagramObject* object : objects) all = all.United(object->GetBoundRect());
  return all;
}

// Or leaves too little of one to see and take.
bool HidesAnObject(const PageState& page, const Rect& frame) {
  const Rect around = frame.Inflated(kStep - 1, kStep - 1);
  return std::ranges::any_of(page.Objects(), [&](const ObjectPtr& object) {
    return page.IsVisible(*object) && LiesWithin(object->GetBoundRect(), around);
  });
}

// What a text takes: its frame, as others will write there, or only its words.
enum class TextRoom { Frame, Words };

// The page in squares, and how many objects each one touches.
class TakenRoom {
public:
  // For things of that size: what is smaller has no room within itself.
  TakenRoom(const Page& page, Point size, TextRoom texts = TextRoom::Frame)
      : m_square(std::max(kStep, std::max(page.m_size.x, page.m_size.y) / kMostSquares)),
        m_columns(page.m_size.x / m_square + 2),
        m_rows(page.m_size.y / m_square + 2),
        m_counts(static_cast<size_t>(m_columns) * m_rows) {
    for (const ObjectPtr& object : page.State().Objects()) {
      if (!page.State().IsVisible(*object)) continue;
      const bool isWords = texts == TextRoom::Words && object->m_objectKind == ObjectKind::Text;
      const Rect extent = isWords ? Covering(object->SeenIn({})) : object->PaintedExtent(page.State());
      const bool hasRoom = extent.Width() > size.x && extent.Height() > size.y;
      if (hasRoom && IsBackground(page, *object))
        TakeEdges(extent);
      else
        Take(extent.Inflated(kStep / 2, kStep / 2));
    }
    // From changes at corners to objects, and from these to sums.
    for (int pass = 0; pass < 2; ++pass) AddUp();
  }

  bool IsFree(const Rect& frame) const {
    const Rect squares = SquaresOf(frame);
    return SumBefore(squares.right, squares.bottom) - SumBefore(squares.left, squares.bottom) -
               SumBefore(squares.right, squares.top) + SumBefore(squares.left, squares.top) ==
           0;
  }

private:
  static constexpr int kMostSquares = 500;

  int64_t& At(int column, int row) { return m_counts[static_cast<size_t>(row) * m_columns + column]; }
  int64_t SumBefore(int column, int row) const {
    return column > 0 && row > 0 ? m_counts[static_cast<size_t>(row - 1) * m_columns + column - 1] : 0;
  }

  // All that the part touches, as far as the page has them.
  Rect SquaresOf(const Rect& part) const {
    const auto first = [this](int at, int count) { return std::clamp(at / m_square, 0, count - 1); };
    const auto end = [this](int at, int count) {
      return std::clamp((at + m_square - 1) / m_square, 0, count - 1);
    };
    return {first(part.left, m_columns), first(part.top, m_rows), end(part.right, m_columns),
            end(part.bottom, m_rows)};
  }

  void Take(const Rect& part) {
    const Rect squares = SquaresOf(part);
    if (squares.IsEmpty()) return;
    ++At(squares.left, squares.top);
    --At(squares.right, squares.top);
    --At(squares.left, squares.bottom);
    ++At(squares.right, squares.bottom);
  }

  void TakeEdges(const Rect& part) {
    Take({part.left, part.top, part.right, part.top + kStep});
    Take({part.left, part.bottom - kStep, part.right, part.bottom});
    Take({part.left, part.top, part.left + kStep, part.bottom});
    Take({part.right - kStep, part.top, part.right, part.bottom});
  }

  void AddUp() {
    for (int row = 0; row < m_rows; ++row)
      for (int column = 1; column < m_columns; ++column) At(column, row) += At(column - 1, row);
    for (int row = 1; row < m_rows; ++row)
      for (int column = 0; column < m_columns; ++column) At(column, row) += At(column, row - 1);
  }

  const int m_square;
  const int m_columns;
  const int m_rows;
  std::vector<int64_t> m_counts;
};

// How far it is from the usual place.
using Way = int64_t (*)(int64_t x, int64_t y);
int64_t Straight(int64_t x, int64_t y) { return x * x + y * y; }
// As one reads; what lies before the usual place comes after all others.
int64_t InRows(int64_t x, int64_t y) {
  constexpr int64_t kRow = int64_t(1) << 32, kPage = int64_t(1) << 62;
  const int64_t way = y * kRow + x;
  return way < 0 ? way + kPage : way;
}

// The free place within an area that is nearest to the usual one.
std::optional<Rect> NearestFree(const TakenRoom& taken, const Rect& area, const Rect& usual,
                                Way wayTo = Straight) {
  // Whole steps from the usual place, so that things keep standing in line.
  const auto first = [](int usualAt, int from) { return usualAt - (usualAt - from) / kStep * kStep; };
  std::optional<Rect> nearest;
  int64_t least = std::numeric_limits<int64_t>::max();
  for (int top = first(usual.top, area.top); top + usual.Height() <= area.bottom; top += kStep)
    for (int left = first(usual.left, area.left); left + usual.Width() <= area.right; left += kStep) {
      const int64_t way = wayTo(left - usual.left, top - usual.top);
      const Rect frame = FrameAt({left, top}, {usual.Width(), usual.Height()});
      if (way >= least || !LiesWithin(frame, area) || !taken.IsFree(frame)) continue;
      nearest = frame;
      least = way;
    }
  return nearest;
}

Rect InnerPage(Point page) { return Rect{0, 0, page.x, page.y}.Inflated(-kPageMargin, -kPageMargin); }

// Where it goes on an empty page.
Rect UsualFrame(const Page& page, Point size, std::optional<Point> usual) {
  const Rect whole{0, 0, page.m_size.x, page.m_size.y};
  const Rect seen = page.PartInSight().Intersected(whole);
  if (usual && LiesWithin(FrameAt(*usual, size), seen)) return FrameAt(*usual, size);
  // What is too tall to be seen whole begins there, or as far above as it needs.
  const bool isTall = size.y > LargestOn({seen.Width(), seen.Height()}).y;
  if (usual && isTall && LiesWithin(FrameAt(*usual, {size.x, 0}), seen)) {
    const int lowest = std::max(kPageMargin, page.m_size.y - kPageMargin - size.y);
    return FrameAt({usual->x, std::min(usual->y, lowest)}, size);
  }
  const Point middle = seen.IsEmpty() ? whole.Centre() : seen.Centre();
  return MovedOnto(page.m_size, FrameAt({middle.x - size.x / 2, middle.y - size.y / 2}, size));
}

std::optional<Rect> FreePlace(const Page& page, Point size, std::optional<Point> usual, TextRoom texts) {
  const Rect frame = UsualFrame(page, size, usual), inner = InnerPage(page.m_size);
  const TakenRoom taken(page, size, texts);
  if (taken.IsFree(frame)) return frame;
  const std::optional<Rect> inSight = NearestFree(taken, inner.Intersected(page.PartInSight()), frame);
  return inSight ? inSight : NearestFree(taken, inner, frame);
}

// Each one that is hidden shows a corner after a few steps: down to the right as cards are laid, or whichever
// way there is room.
Rect WithoutHiding(const Page& page, const Rect& frame) {
  constexpr Point kWays[] = {{1, 1}, {0, 1}, {1, 0}, {-1, 1}, {1, -1}, {-1, 0}, {0, -1}, {-1, -1}};
  const Rect whole{0, 0, page.m_size.x, page.m_size.y};
  bool hasRoom = true;
  for (int shift = 0; hasRoom; shift += kStep) {
    hasRoom = false;
    for (const Point way : kWays) {
      const Rect moved = frame.MovedBy(shift * way.x, shift * way.y);
      if (!LiesWithin(moved, whole)) continue;
      hasRoom = true;
      if (!HidesAnObject(page.State(), moved)) return moved;
    }
  }
  return frame;
}

}  // namespace

Point LargestOn(Point page) {
  return {std::max(1, page.x - 2 * kPageMargin), std::max(1, page.y - 2 * kPageMargin)};
}

Point ShrunkInto(Point size, Point room) { return Scaled(size, std::min(1.0, ScaleInto(size, room))); }
Point FittedInto(Point size, Point room) { return Scaled(size, ScaleInto(size, room)); }

Rect MovedOnto(Point page, const Rect& frame) {
  const auto shift = [](int least, int most, int end) {
    return least < 0 ? -least : std::max(std::min(0, end - most), -least);
  };
  return frame.MovedBy(shift(frame.left, frame.right, page.x), shift(frame.top, frame.bottom, page.y));
}

bool CoversMostOf(const Page& page, const CDiagramObject& object) {
  const Rect frame = object.GetBoundRect();
  return 2.0 * frame.Width() * frame.Height() > double(page.m_size.x) * page.m_size.y;
}

bool IsBorder(const Page& page, const CDiagramObject& object) {
  const Rect frame = object.GetBoundRect();
  const auto encloses = [&](const ObjectPtr& other) {
    return other.get() != &object && page.State().IsVisible(*other) &&
           LiesWithin(other->GetBoundRect(), frame);
  };
  return CoversMostOf(page, object) || std::ranges::any_of(page.State().Objects(), encloses);
}

bool IsBackground(const Page& page, const CDiagramObject& object) {
  constexpr Kinds kBackgrounds = Kinds(ObjectKind::Image) | ObjectKind::Shape | ObjectKind::Curve |
                                 ObjectKind::Symbol | ObjectKind::Mesh;
  return kBackgrounds.Has(object.m_objectKind) &&
         (object.IsGrouped() || ShowsPhoto(object) ? CoversMostOf(page, object) : IsBorder(page, object));
}

std::optional<Rect> FindEmptyPanel(const Page& page, Point least) {
  const auto sizeOf = [](const Rect& frame) { return double(frame.Width()) * frame.Height(); };
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  std::optional<Rect> largest;
  for (auto object = objects.begin(); object != objects.end(); ++object) {
    const CDiagramObject& panel = **object;
    if (!(Kinds(ObjectKind::Shape) | ObjectKind::Curve).Has(panel.m_objectKind) || !panel.m_fillOn ||
        panel.IsGrouped() || ShowsPhoto(panel) || !page.State().IsVisible(panel))
      continue;
    const Rect frame = panel.GetBoundRect().Intersected(InnerPage(page.m_size));
    if (frame.Width() < least.x || frame.Height() < least.y) continue;
    const bool isEmpty = std::none_of(object + 1, objects.end(), [&](const ObjectPtr& above) {
      return page.State().IsVisible(*above) && above->GetBoundRect().Intersects(frame);
    });
    if (isEmpty && (!largest || sizeOf(frame) > sizeOf(*largest))) largest = frame;
  }
  return largest;
}

std::optional<Rect> FindFreePlace(const Page& page, Point size, std::optional<Point> usual) {
  return FreePlace(page, size, usual, TextRoom::Frame);
}

std::optional<Rect> FindNextPlace(const Page& page, Point size, Point first) {
  return NearestFree(TakenRoom(page, size), InnerPage(page.m_size), FrameAt(first, size), InRows);
}

Rect FindPlace(const Page& page, Point size, std::optional<Point> usual) {
  for (const TextRoom texts : {TextRoom::Frame, TextRoom::Words})
    if (const std::optional<Rect> free = FreePlace(page, size, usual, texts)) return *free;
  return WithoutHiding(page, UsualFrame(page, size, usual));
}

void MoveToFreePlace(const Page& page, std::span<CDiagramObject* const> objects) {
  if (objects.empty()) return;
  const Rect block = BoundsOf(objects);
  const Point size{block.Width(), block.Height()};
  if (TakenRoom(page, size).IsFree(block)) return;
  const Rect place = FindPlace(page, size, Point{block.left, block.top});
  for (CDiagramObject* object : objects) object->MoveBy(place.left - block.left, place.top - block.top);
}

void NewPlace::Settle(const Page& page, std::span<CDiagramObject* const> objects) const {
  if (isExact || objects.empty()) return;
  Rect block = BoundsOf(objects);
  const Point largest = LargestOn(page.m_size);
  double scaleX = std::min(1.0, double(largest.x) / std::max(block.Width(), 1));
  double scaleY = std::min(1.0, double(largest.y) / std::max(block.Height(), 1));
  // Rows and columns of a table become narrower each for itself, a text goes on below its frame.
  const ObjectKind kind = objects.front()->m_objectKind;
  if (kind == ObjectKind::Text) scaleX = scaleY = 1;
  if (kind != ObjectKind::Table) scaleX = scaleY = std::min(scaleX, scaleY);
  if (scaleX < 1 || scaleY < 1) {
    const auto scaled = [](int from, int at, double scale) { return from + Truncate((at - from) * scale); };
    for (CDiagramObject* object : objects) {
      const Rect own = object->GetBoundRect();
      object->MoveResizeTo({scaled(block.left, own.left, scaleX), scaled(block.top, own.top, scaleY),
                            scaled(block.left, own.right, scaleX), scaled(block.top, own.bottom, scaleY)});
    }
    block = BoundsOf(objects);
  }
  const Rect place = FindPlace(page, {block.Width(), block.Height()}, corner);
  for (CDiagramObject* object : objects) object->MoveBy(place.left - block.left, place.top - block.top);
}

void PlaceNew(Page& page, std::unique_ptr<CDiagramObject> object, const NewPlace& place) {
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  objects.push_back(std::move(object));
  PlaceNew(page, std::move(objects), place);
}

void PlaceNew(Page& page, std::vector<std::unique_ptr<CDiagramObject>> objects, const NewPlace& place) {
  EditStep step(page);
  std::vector<CDiagramObject*> added;
  Selection selection;
  for (std::unique_ptr<CDiagramObject>& object : objects) {
    added.push_back(&step.Add(std::move(object)));
    selection.current = added.back()->m_id;
    selection.ids.insert(selection.current);
  }
  place.Settle(page, added);
  step.Select(std::move(selection));
  step.Commit();
}

Rect FindPlaceBeside(const Page& page, Point size, const Rect& other) {
  const Point largest = LargestOn(page.m_size);
  size = ShrunkInto(size, largest);
  struct Side {
    Point room;
    // Of the thing's corner, once its size is known.
    Point (*corner)(const Rect& other, Point size);
  };
  const int right = page.m_size.x - kPageMargin, bottom = page.m_size.y - kPageMargin;
  const Side sides[] = {
      {{right - other.right - kGap, largest.y},
       [](const Rect& o, Point) {
         return Point{o.right + kGap, o.top};
       }},
      {{largest.x, bottom - other.bottom - kGap},
       [](const Rect& o, Point) {
         return Point{o.left, o.bottom + kGap};
       }},
      {{other.left - kGap - kPageMargin, largest.y},
       [](const Rect& o, Point s) {
         return Point{o.left - kGap - s.x, o.top};
       }},
      {{largest.x, other.top - kGap - kPageMargin},
       [](const Rect& o, Point s) {
         return Point{o.left, o.top - kGap - s.y};
       }},
  };
  // Below half its size it could hardly be read.
  constexpr double kSmallest = 0.5;
  const Side* best = nullptr;
  double scale = kSmallest;
  for (const Side& side : sides) {
    const double fit = std::min(1.0, ScaleInto(size, side.room));
    if (fit <= scale && (best || fit < kSmallest)) continue;
    best = &side;
    scale = fit;
  }
  if (!best) return FindPlace(page, size);
  size = Scaled(size, scale);
  const Rect frame = MovedOnto(page.m_size, FrameAt(best->corner(other, size), size));
  return NearestFree(TakenRoom(page, size), InnerPage(page.m_size), frame).value_or(frame);
}
