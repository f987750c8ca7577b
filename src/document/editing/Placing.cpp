#include "document/editing/Placing.h"

#include <cmath>

namespace {

constexpr int kStep = 10, kGap = 20;

Point Scaled(Point size, double scale) {
  return {std::max(1, Truncate(size.x * scale + 0.5)), std::max(1, Truncate(size.y * scale + 0.5))};
}

double ScaleInto(Point size, Point room) {
  return std::min(double(room.x) / std::max(size.x, 1), double(room.y) / std::max(size.y, 1));
}

Rect FrameAt(Point corner, Point size) { return {corner.x, corner.y, corner.x + size.x, corner.y + size.y}; }

bool LiesWithin(const Rect& inner, const Rect& outer) {
  return inner.left >= outer.left && inner.top >= outer.top && inner.right <= outer.right &&
         inner.bottom <= outer.bottom;
}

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

// Each one that is hidden shows a corner after a few steps: down to the right as cards are laid, or whichever
// way there is room.
Rect WithoutHiding(const PageState& page, Point size, const Rect& frame) {
  constexpr Point kWays[] = {{1, 1}, {0, 1}, {1, 0}, {-1, 1}, {1, -1}, {-1, 0}, {0, -1}, {-1, -1}};
  const Rect whole{0, 0, size.x, size.y};
  bool hasRoom = true;
  for (int shift = 0; hasRoom; shift += kStep) {
    hasRoom = false;
    for (const Point way : kWays) {
      const Rect moved = frame.MovedBy(shift * way.x, shift * way.y);
      if (!LiesWithin(moved, whole)) continue;
      hasRoom = true;
      if (!HidesAnObject(page, moved)) return moved;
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

Rect FindPlace(const PageState& page, const PageRoom& room, Point size, std::optional<Point> usual) {
  const Rect whole{0, 0, room.page.x, room.page.y};
  const Rect seen = room.seen.Intersected(whole);
  if (usual) {
    const Rect frame = FrameAt(*usual, size);
    if (LiesWithin(frame, seen)) return WithoutHiding(page, room.page, frame);
  }
  const Point middle = seen.IsEmpty() ? whole.Centre() : seen.Centre();
  const Rect frame = FrameAt({middle.x - size.x / 2, middle.y - size.y / 2}, size);
  return WithoutHiding(page, room.page, MovedOnto(room.page, frame));
}

std::optional<Point> FindFreePlace(const PageState& page, const PageRoom& room, Point size) {
  const Rect whole{0, 0, room.page.x, room.page.y};
  const Rect seen = room.seen.Intersected(whole).Inflated(-kPageMargin, -kPageMargin);
  std::vector<Rect> taken;
  for (const ObjectPtr& object : page.Objects())
    if (const Rect bounds = object->GetBoundRect(); page.IsVisible(*object) && !LiesWithin(seen, bounds))
      taken.push_back(bounds.Inflated(kStep, kStep));
  for (int top = seen.top; top + size.y <= seen.bottom; top += kStep) {
    for (int left = seen.left; left + size.x <= seen.right;) {
      const Rect frame = FrameAt({left, top}, size);
      const auto other =
          std::ranges::find_if(taken, [&](const Rect& rect) { return rect.Intersects(frame); });
      if (other == taken.end()) return Point{left, top};
      left = other->right;
    }
  }
  return {};
}

void NewPlace::Settle(const PageState& page, std::span<CDiagramObject* const> objects) const {
  if (!room || objects.empty()) return;
  Rect block = BoundsOf(objects);
  const Point largest = LargestOn(room->page);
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
  const Rect place = FindPlace(page, *room, {block.Width(), block.Height()}, corner);
  for (CDiagramObject* object : objects) object->MoveBy(place.left - block.left, place.top - block.top);
}

void MoveIntoFreeRoom(const PageState& page, Point pageSize, std::span<CDiagramObject* const> objects) {
  const Rect block = BoundsOf(objects);
  std::vector<Rect> taken;
  for (const ObjectPtr& object : page.Objects())
    if (page.IsVisible(*object)) taken.push_back(object->GetBoundRect());
  const auto isFree = [&](const Rect& frame) {
    return std::ranges::none_of(
        taken, [&](const Rect& other) { return other.Intersects(frame) && !LiesWithin(frame, other); });
  };
  if (isFree(block)) return;
  std::optional<Point> nearest;
  const auto length = [](Point way) { return std::hypot(way.x, way.y); };
  const Point last = LargestOn(pageSize);
  for (int y = kPageMargin; y + block.Height() <= last.y + kPageMargin; y += kStep)
    for (int x = kPageMargin; x + block.Width() <= last.x + kPageMargin; x += kStep) {
      const Point way{x - block.left, y - block.top};
      if ((!nearest || length(way) < length(*nearest)) && isFree(block.MovedBy(way.x, way.y))) nearest = way;
    }
  for (CDiagramObject* object : objects)
    if (nearest) object->MoveBy(nearest->x, nearest->y);
}

Rect FindPlaceBeside(const PageState& page, const PageRoom& room, Point size, const Rect& other) {
  const Point largest = LargestOn(room.page);
  size = ShrunkInto(size, largest);
  struct Side {
    Point room;
    // Of the thing's corner, once its size is known.
    Point (*corner)(const Rect& other, Point size);
  };
  const int right = room.page.x - kPageMargin, bottom = room.page.y - kPageMargin;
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
  if (!best) return FindPlace(page, room, size);
  size = Scaled(size, scale);
  return MovedOnto(room.page, FrameAt(best->corner(other, size), size));
}
