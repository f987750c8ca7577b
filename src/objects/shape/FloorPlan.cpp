#include "objects/shape/FloorPlan.h"

#include "objects/base/FillPainter.h"
#include "objects/base/OwnColours.h"
#include "objects/curve/CurveObject.h"
#include "objects/curve/PathNodes.h"
#include "objects/shape/ShapeInside.h"
#include "objects/shape/galleries/plans/FloorPlan.h"
#include "platform/PlaneGeometry.h"

namespace {

// A wall is 8 units thick; its smoothed edges reach a little farther.
constexpr float kWall = 8, kWallWithEdges = 10;

bool IsUnitedRoom(const CDiagramObject& object) {
  if (object.m_objectKind != ObjectKind::Curve) return false;
  const auto& curve = static_cast<const CCurveObject&>(object);
  return curve.m_isRoom && curve.m_closed && !curve.m_noOutline && curve.m_brushKind == BrushKind::None;
}

bool IsInWall(PointF middle, const VectorPath& wall) { return wall.IsOnLine(middle, kWall + 1); }

struct Below {
  // What shows in place of the wall, the lowest first.
  std::vector<const CDiagramObject*> ground;
  // Middles of the walls that the opening lies on.
  VectorPath walls;
};

// Floors, and the colour given to an opening, fill all of the gap.
bool FillsGap(const CDiagramObject& ground) { return IsOfFloorPlan(ground) || IsFloor(ground); }

Below WhatLiesBelow(const CDrawObject& opening, const RectF& reach, PointF middle, const ObjectLookup& page) {
  Below below;
  const auto add = [&](const CDiagramObject& ground) {
    if (FillsGap(ground) && FillAlphaOf(ground) == 255) below.ground.clear();
    below.ground.push_back(&ground);
  };
  for (const ObjectPtr& object : page.Objects()) {
    if (object->m_id == opening.m_id) break;
    if (!page.IsVisible(*object)) continue;
    // A lens shows the opening itself.
    if (IsFloor(*object) ? object->m_fillOn && object->HitTest(middle)
                         : !IsOfFloorPlan(*object) && !object->ShowsOthers() &&
                               object->PaintedExtent(page).Intersects(Covering(reach)))
      add(*object);
    if (const VectorPath wall = WallOf(*object); IsInWall(middle, wall)) below.walls.Append(wall);
  }
  if (opening.m_fillOn) add(opening);
  return below;
}

// All of it, unless the opening lies on its line: that is a wall, too.
void DrawGround(Canvas& canvas, const CDiagramObject& object, PointF middle, const ObjectLookup& page) {
  if (!IsInWall(middle - object.Origin(), *object.OutlinePath())) return object.Draw(canvas, page);
  if (!IsFilled(object)) return;
  const std::unique_ptr<CDiagramObject> bare = object.Clone();
  bare->m_noOutline = true;
  bare->Draw(canvas, page);
}

}  // namespace

std::optional<Segment> WallAt(PointF from, PointF to, const ObjectLookup& page, float reach) {
  reach = std::max(kWall, reach);
  std::optional<Segment> found;
  float best = -reach;
  for (const ObjectPtr& object : page.Objects()) {
    if (!page.IsVisible(*object)) continue;
    const VectorPath wall = WallOf(*object);
    for (const Segment& piece : wall.Segments()) {
      if (!IsStraight(piece)) continue;
      const PointF first = NearestOnSegment(from, piece.from, piece.to),
                   last = NearestOnSegment(to, piece.from, piece.to);
      const bool isBetween = Dot(from - first, to - last) < 0;
      const float aside = isBetween ? 0 : std::min(Distance(from, first), Distance(to, last));
      const float fit = Distance(first, last) - aside;
      if (aside > reach || fit < best) continue;
      best = fit;
      found = piece;
    }
  }
  return found;
}

VectorPath WallOf(const CDiagramObject& object) {
  const ShapeRow* row = FindShapeRow(object);
  if (row && row->paint.wallLine) return Placed(row->paint.wallLine, static_cast<const CDrawObject&>(object));
  return IsUnitedRoom(object) ? static_cast<const CCurveObject&>(object).PagePath() : VectorPath();
}

bool IsFloor(const CDiagramObject& object) {
  const ShapeRow* row = FindShapeRow(object);
  return row ? row->paint.isFloor : IsUnitedRoom(object);
}

bool IsRoom(const CDiagramObject& object) {
  const ShapeRow* row = FindShapeRow(object);
  return IsFloor(object) && (!row || row->paint.wallLine);
}

bool IsOfFloorPlan(const CDiagramObject& object) {
  const ShapeRow* row = FindShapeRow(object);
  return row && !row->paint.takesShadow;
}

bool IsBareFloorAt(const CDiagramObject& floor, PointF at, float reach) {
  return IsFloor(floor) && !floor.OutlinePath()->IsOnLine(at - floor.Origin(), std::max(kWall, 2 * reach));
}

double GrowthInPlan(int scale) { return scale == 1 ? 1 : double{kGalleryScale} / scale; }

Point SizeInPlan(const ShapeIdentity& identity, int scale) {
  const ShapeRow* row = FindShapeRow(identity.family, identity.subKind);
  if (!row) return {};
  // Walls are as thick in every plan.
  const auto sized = [growth = GrowthInPlan(scale)](int side) {
    constexpr int kThick = static_cast<int>(kWall);
    return side <= kThick ? side : std::max(static_cast<int>(std::lround(side * growth)), kThick);
  };
  return {sized(row->naturalSize.x), sized(row->naturalSize.y)};
}

PointF SizeInGroup(const CDiagramObject& object, PointF stretched) {
  const ShapeRow* row = FindShapeRow(object);
  const bool isWall = row && row->paint.isStraightWall;
  if (!isWall && !IsWallOpening(row)) return stretched;
  // However often the group is resized: a slanted piece comes back from what it was at least.
  const StretchedFrame& frame = object.m_stretched;
  const PointF size{static_cast<float>(frame.given.x * frame.across),
                    static_cast<float>(frame.given.y * frame.down)};
  const auto [width, height] = ToFloat(Point{object.m_rect.Width(), object.m_rect.Height()});
  if (!isWall) {
    if (std::min(width, height) > kThinOpening) return stretched;
    return height <= width ? PointF{std::max(size.x, height + 1), height}
                           : PointF{width, std::max(size.y, width + 1)};
  }
  constexpr float kThick = kThinWall + 1;
  if (height <= kThinWall) return {size.x, height};
  return {width <= kThinWall ? width : std::max(size.x, kThick), std::max(size.y, kThick)};
}

VectorPath WallGapOf(const CDrawObject& opening) {
  const ShapeRow* row = FindShapeRow(opening);
  return IsWallOpening(row) ? Placed(row->paint.gap, opening) : VectorPath();
}

bool StandsInWall(const CDrawObject& opening, const CDiagramObject& wall) {
  return StandsInWall(opening, WallOf(wall));
}

bool StandsInWall(const CDrawObject& opening, const VectorPath& walls) {
  const VectorPath gap = WallGapOf(opening);
  return !gap.IsEmpty() && IsInWall(gap.Bounds().Centre(), walls);
}

Point WayWithWall(const CDrawObject& opening, const VectorPath& wall, const VectorPath& to) {
  const RectF gap = WallGapOf(opening).Bounds();
  if (gap.IsEmpty() || wall.PointCount() != to.PointCount()) return {};
  const PointF middle = gap.Centre();
  float nearest = (kWall + 1) / 2;
  PointF way;
  auto moved = to.Segments().begin();
  for (const Segment& piece : wall.Segments()) {
    const Segment now = *moved;
    ++moved;
    const PointF place = NearestOnSegment(middle, piece.from, piece.to);
    const float aside = Distance(middle, place);
    if (aside > nearest) continue;
    nearest = aside;
    // As far as both ends of the wall went; where it ends there now, as far from the end as it was.
    const PointF start = now.from - piece.from, end = now.to - piece.to;
    const auto shared = [](float a, float b) { return std::clamp(0.0f, std::min(a, b), std::max(a, b)); };
    const PointF wanted = place + PointF{shared(start.x, end.x), shared(start.y, end.y)};
    const float length = std::max(Distance(now.from, now.to), 1.0f);
    const auto room = [&](PointF corner) {
      const float half = (std::max(gap.width, gap.height) + kWall) / 2;
      return (now.to - now.from) * (std::min({half, Distance(place, corner), length / 2}) / length);
    };
    way = NearestOnSegment(wanted, now.from + room(piece.from), now.to - room(piece.to)) - place;
  }
  return {qRound(way.x), qRound(way.y)};
}

CDrawObject OpeningInWall(const ShapeIdentity& identity, Point from, Point to, const ObjectLookup& page,
                          int scale, float reach) {
  constexpr float kShortest = 20;
  const PointF start = ToFloat(from), end = ToFloat(to);
  const bool isClick = from == to;
  const std::optional<Segment> found = WallAt(start, end, page, reach);
  const Segment wall = found.value_or(Segment{start, start, start, start});
  const PointF way = wall.to - wall.from, drawn = found ? way : end - start;
  const bool isUpright = std::abs(drawn.y) > std::abs(drawn.x);

  // As if the wall were level.
  const int lean = qRound(std::remainder(qRadiansToDegrees(std::atan2(way.y, way.x)), 90));
  const QTransform leaning = QTransform::fromTranslate(-start.x, -start.y) * QTransform().rotate(lean) *
                             QTransform::fromTranslate(start.x, start.y);
  const auto laid = [isUpright, straight = leaning.inverted()](PointF at) {
    const PointF stood = Mapped(straight, at);
    return isUpright ? PointF{stood.y, stood.x} : stood;
  };
  const PointF pressed = laid(start), now = laid(end);
  const Point size = SizeInPlan(identity, scale);
  const float length = std::max(isClick ? size.x : std::abs(now.x - pressed.x), kShortest);
  float begin = now.x < pressed.x ? pressed.x - length : pressed.x;
  if (isClick) {
    begin -= length / 2;
    const auto [low, high] = std::minmax({laid(wall.from).x, laid(wall.to).x});
    if (high - low >= length + kWall) begin = std::clamp(begin, low + kWall / 2, high - kWall / 2 - length);
  }

  CDrawObject opening(identity, {});
  const auto lay = [&](float line) {
    const Rect box = Truncate(RectF{begin, line, length, static_cast<float>(size.y)});
    opening.m_rect = isUpright ? Rect{box.top, box.left, box.bottom, box.right} : box;
  };
  const float middle = std::round(laid(NearestOnSegment(start, wall.from, wall.to)).y);
  (isUpright ? opening.m_flipHorizontal : opening.m_flipVertical) = pressed.y + now.y > 2 * middle;
  lay(middle);
  // The gap need not lie in the middle of the box.
  const PointF gap = WallGapOf(opening).Bounds().Centre();
  lay(2 * middle - std::trunc(isUpright ? gap.x : gap.y));
  if (lean != 0) {
    const PointF place = Mapped(leaning, opening.Middle());
    // It is turned before it is mirrored.
    opening.m_rotation = opening.m_flipHorizontal != opening.m_flipVertical ? -lean : lean;
    opening.MoveMiddleTo(place);
  }
  return opening;
}

void PaintWallGap(Canvas& canvas, const CDrawObject& opening, const ObjectLookup& page) {
  const VectorPath gap = WallGapOf(opening);
  if (gap.IsEmpty()) return;
  const VectorPath reach = Placed(FindShapeRow(opening)->paint.gapReach, opening);
  const PointF middle = gap.Bounds().Centre();
  const Below below = WhatLiesBelow(opening, gap.Bounds().United(reach.Bounds()), middle, page);
  const CDiagramObject* lowest = below.ground.empty() ? nullptr : below.ground.front();
  const auto clear = [&](const VectorPath& area, const VectorPath& withEdges) {
    if (!lowest || !FillsGap(*lowest) || FillAlphaOf(*lowest) < 255)
      canvas.Fill(area, SolidBrush{ToArgb(page.PageColor())});
    for (const CDiagramObject* object : below.ground) {
      const CanvasState state(canvas);
      if (!FillsGap(*object)) {
        canvas.Clip(withEdges, ClipMode::Intersect);
        DrawGround(canvas, *object, middle, page);
        continue;
      }
      const PointF origin = object->Origin();
      canvas.Translate(origin.x, origin.y);
      VectorPath own = area;
      own.Translate(-origin.x, -origin.y);
      PaintOwnFillWithin(canvas, *object, own);
    }
  };
  clear(gap, gap);
  // A wall whose middle lies beside the opening's line is cleared all the same.
  const CanvasState state(canvas);
  canvas.Clip(reach, ClipMode::Intersect);
  // Ground reaches over the smoothed edges of the paper below it, or slanted ones would show as fine lines.
  clear(StrokeOutline(below.walls, Pen(0, kWallWithEdges)),
        StrokeOutline(below.walls, Pen(0, kWallWithEdges + 2)));
}
