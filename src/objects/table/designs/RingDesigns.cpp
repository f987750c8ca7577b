/*
 * Lays out and paints the designs 701 to 705, arrows or sectors around a middle, and 706, nested
 * ellipses. For the first five, Fields() and Paint() both start from Items(), so texts and shapes
 * come from the same geometry. HalfRing() sets the thickness, a Sector describes the area of one
 * row, RoomIn() searches the box for its words and Item() joins that with the row's cell. The
 * order of items matters: a disc is appended last so that it covers the sectors, and Fields()
 * brings its text to the front.
 */
#include "objects/table/designs/DesignItems.h"
#include "platform/Polar.h"

// Arrows and sectors about a common middle. Angles are degrees, clockwise from the right.

namespace {

constexpr TableShapeId kArrowCycle = 701, kRingAndCentre = 702, kPie = 703, kRing = 704, kOpenRing = 705;

// With a disc, row 0 of the grid belongs to the disc and the sectors start at row 1.
bool HasDisc(TableShapeId id) { return id == kRingAndCentre || id == kOpenRing; }

// Part of the area between two ellipses about the same middle. A pie's slice has no inner one.
struct Sector {
  RectF outer;
  RectF inner;
  float from;
  float sweep;

  // Share 0 is the inner edge and 1 the outer one along that ray. With an empty inner ellipse
  // share 0 is the middle itself.
  PointF At(float angle, float share) const {
    const PointF middle = outer.Centre();
    return Between(Polar(middle, Reach(inner, angle), angle), Polar(middle, Reach(outer, angle), angle),
                   share);
  }
  bool Contains(PointF point) const {
    const PointF middle = outer.Centre(), way = point - middle;
    const float angle = std::atan2(way.y, way.x) / kRadians;
    // fmod keeps the sign, so 720 is added to stay positive: from -90, a point at -135 gives 675
    // and so a turn of 315.
    const float turn = std::fmod(angle - from + 720, 360.f), distance = std::hypot(way.x, way.y);
    return turn <= sweep && Reach(inner, angle) <= distance && distance <= Reach(outer, angle);
  }
  VectorPath Outline() const {
    VectorPath path;
    path.AddArc(outer, from, sweep);
    if (inner.IsEmpty())
      path.AddLine(path.LastPoint(), outer.Centre());
    else
      path.AddArc(inner, from + sweep, -sweep);
    path.CloseFigure();
    return path;
  }

private:
  // From the middle of the ellipse to its edge.
  static float Reach(const RectF& ellipse, float angle) {
    if (ellipse.IsEmpty()) return 0;
    const PointF way = Polar({}, 1, angle);
    // Scaled by the half axes, the way to the edge has length 1. An ellipse of 200 by 100 gives
    // 100 at 0 degrees and 50 at 90.
    return 1 / std::hypot(way.x * 2 / ellipse.width, way.y * 2 / ellipse.height);
  }
};

// The largest box about the point that lies in the sector and is made for words.
RectF RoomIn(const Sector& sector, PointF middle) {
  constexpr float kWordShape = 2.5f;
  // Seven halvings settle a size to 1/128 of the range, that is 2 for a range of 256.
  constexpr int kHalvings = 7;
  const auto box = [middle](float width, float height) {
    return RectF{middle.x - width / 2, middle.y - height / 2, width, height};
  };
  const auto fits = [&](const RectF& room) {
    for (const float across : {0.f, .5f, 1.f})
      for (const float down : {0.f, .5f, 1.f})
        if (!sector.Contains({room.x + across * room.width, room.y + down * room.height})) return false;
    return true;
  };
  const auto largest = [&](float most, auto boxOf) {
    float least = 0;
    for (int i = 0; i < kHalvings; ++i) {
      const float tried = (least + most) / 2;
      (fits(boxOf(tried)) ? least : most) = tried;
    }
    // The lower bound has passed fits(), or is still 0 when no tried size did.
    return least;
  };
  const float width = largest(sector.outer.width, [&](float w) { return box(w, w / kWordShape); });
  // Grows the height at the found width. This search has steps of its own and can end just below
  // width / 2.5, which is known to fit, hence the maximum.
  const float height =
      std::max(largest(sector.outer.height, [&](float h) { return box(width, h); }), width / kWordShape);
  return box(width, height);
}

RectF Square(const RectF& frame) {
  const float side = std::min(frame.width, frame.height);
  return {frame.x, frame.y, side, side};
}

// Half the width of a ring. Its share of the frame falls with every item, as long as the ring looks like one.
float HalfRing(TableShapeId id, int rows, float side) {
  constexpr int kFewestOfRing = 3, kMostOfRing = 6, kFewestAboutDisc = 5, kFewestOpen = 4;
  if (id == kArrowCycle || id == kRing) {
    // Beyond six rows the width stays the same: with a side of 400 five rows give .4 * 400 / 4 =
    // 40, six or more give 32.
    const int count = std::clamp(rows, kFewestOfRing, kMostOfRing);
    return (count == 3 ? .25f : count == 4 ? .35f : .4f) * side / static_cast<float>(count - 1);
  }
  const int count = std::max(rows, id == kOpenRing ? kFewestOpen : kFewestAboutDisc);
  const float share = count == 4 ? .5f : count <= 6 ? .65f : count < 10 ? .8f : .9f;
  return share * side / static_cast<float>(count - 1);
}

// `apart` is the way to the neighbours' words.
DesignItem Item(const CTableObject& table, int row, VectorPath shape, const RectF& room, float apart) {
  const TablePart part = GridCell(table, row, 1);
  const ColorRef color = ItemColor(table, part);
  DesignItem item{std::move(shape), color};
  if (table.HasPart(part)) {
    item.field = FieldOn(part, room, color);
    KeepWordsWhole(table, *item.field, apart);
  }
  return item;
}

// --- Arrows ---

// Each one's tail takes up the tip of the one before; against the clock the tails are straight.
std::vector<DesignItem> Arrows(const CTableObject& table) {
  constexpr int kClockwise = 1;
  constexpr float kLongestHead = 15, kWidestHead = 15;
  const RectF box = Square(DesignBox(table));
  const PointF middle = box.Centre();
  const auto count = static_cast<float>(table.RowCount());
  const float half = HalfRing(kArrowCycle, table.RowCount(), box.width), radius = box.width / 2 - half;
  // The head takes 15 degrees, or half a step when there are more than 12 arrows. `notch` shrinks
  // the angles of the tail along with it.
  const float step = 360 / count, head = std::min(kLongestHead, step / 2), notch = head / kLongestHead;
  // The wings stick out on both sides of the ring, so the heads reach past the box by up to 15.
  const float wing = half + std::min(kWidestHead, box.width / 10);
  const RectF inner = box.Inflated(-2 * half, -2 * half);
  const auto at = [&](float angle, float distance) { return Polar(middle, std::max(distance, 0.f), angle); };
  const bool isClockwise = table.m_arrowMode == kClockwise;
  std::vector<DesignItem> arrows;
  for (int row = 0; row < table.RowCount(); ++row) {
    const auto index = static_cast<float>(row);
    VectorPath shape;
    // The arrow without its head, which is where the words have to fit.
    Sector body{box, inner, 0, 0};
    if (isClockwise) {
      // With four rows the first tip is at 0, its neck at -15 and the edges of its tail at -98 and
      // -101, behind the point at -90 where the tip before it ends.
      const float tip = (index + 1) * step - 90, neck = tip - head;
      const float innerTail = tip - step - 8 * notch, outerTail = tip - step - 11 * notch;
      shape.AddLine(at(tip, radius), at(neck, radius - wing));
      shape.AddArc(inner, neck, innerTail - neck);
      shape.AddLine(shape.LastPoint(), at(tip - step, radius));
      shape.AddArc(box, outerTail, neck - outerTail);
      shape.AddLine(at(neck, radius + wing), at(tip, radius));
      body.from = tip - step;
      body.sweep = neck - body.from;
    } else {
      // Starts at the bottom with falling angles: with four rows the first tail is at 90, its tip
      // at 0 and its neck at 15. The body starts at the neck, as Contains() needs a positive
      // sweep.
      const float tail = 90 - index * step, tip = tail - step, neck = tip + head;
      shape.AddArc(box, tail, neck - tail);
      shape.AddLine(at(neck, radius + wing), at(tip, radius));
      shape.AddLine(at(tip, radius), at(neck, radius - wing));
      shape.AddArc(inner, neck, tail - neck);
      body.from = neck;
      body.sweep = tail - neck;
    }
    shape.CloseFigure();
    const PointF centre = body.At(body.from + body.sweep / 2, .5f);
    // A lone arrow is its own neighbour, a full turn away at distance 0, so the width of the box
    // is the limit there.
    const float apart = Distance(centre, body.At(body.from + body.sweep / 2 + step, .5f));
    arrows.push_back(
        Item(table, row, std::move(shape), RoomIn(body, centre), table.RowCount() > 1 ? apart : box.width));
  }
  return arrows;
}

// --- Sectors ---

// Where a slice is widest and still has room: nearer to the rim the more there are. A single one has an edge
// as far as the middle.
float MiddleOfSlice(float sweep) {
  constexpr float kOfNarrowSlice = .7f, kOfWhole = .4f;
  const float half = sweep * kRadians / 2;
  // A quarter gives .7 * .707 / .785 = .63. A whole turn has a sine of 0 and falls back to .4. The
  // sweep must not be 0.
  return std::max(kOfNarrowSlice * std::sin(half) / half, kOfWhole);
}

DesignItem Disc(const CTableObject& table, const RectF& box) {
  const TablePart part{TablePart::Kind::Cell};
  DesignItem disc{{}, ItemColor(table, part)};
  disc.shape.AddEllipse(box);
  disc.field = FieldOn(part, RoomInEllipse(box), disc.color);
  KeepWordsWhole(table, *disc.field, box.width);
  return disc;
}

std::vector<DesignItem> Sectors(const CTableObject& table) {
  constexpr float kWidestGap = 4;
  const TableShapeId id = table.m_shapeId;
  const RectF frame = DesignBox(table);
  const int rows = table.RowCount();
  const float half = HalfRing(id, rows, std::min(frame.width, frame.height));
  const RectF inner = id == kPie ? RectF{} : frame.Inflated(-2 * half, -2 * half);
  const bool hasDisc = HasDisc(id);
  const int first = hasDisc ? 1 : 0;
  // At least 1, as a table with just the disc's row has no sectors to divide by.
  const float step = 360 / static_cast<float>(std::max(rows - first, 1));
  // Six sectors have a step of 60, a gap of 4 and a sweep of 56. Above 22 sectors the gap is a
  // quarter of the step.
  const float gap = id == kRing || id == kOpenRing ? std::min(kWidestGap, step / 4) : 0;
  std::vector<DesignItem> items;
  for (int row = first; row < rows; ++row) {
    const float start = static_cast<float>(row - first) * step - 90 + (id == kOpenRing ? gap : 0);
    const Sector sector{frame, inner, start, step - gap};
    const float share = id == kPie ? MiddleOfSlice(sector.sweep) : .5f;
    const PointF centre = sector.At(sector.from + sector.sweep / 2, share);
    const float apart = Distance(centre, sector.At(sector.from + sector.sweep / 2 + step, share));
    items.push_back(
        Item(table, row, sector.Outline(), RoomIn(sector, centre), rows - first > 1 ? apart : frame.width));
  }
  if (hasDisc) {
    // The open ring leaves a space around the disc that grows by 1 with each row, up to a quarter
    // of the inner ellipse.
    const float space =
        id == kOpenRing ? std::min({static_cast<float>(rows), inner.width / 4, inner.height / 4}) : 0;
    items.push_back(Disc(table, inner.Inflated(-space, -space)));
  }
  return items;
}

// --- Target ---

void PaintTarget(const CTableObject& table, Canvas& canvas) {
  const RectF frame = DesignBox(table);
  const int count = table.RowCount();
  for (int i = 0; i < count; ++i) {
    // Goes from the outside in, each ellipse over the last. Four rows in a width of 400 give
    // insets of 0, 50, 100 and 150.
    const float inset = static_cast<float>(i) / static_cast<float>(2 * count);
    VectorPath ring;
    ring.AddEllipse(frame.Inflated(-inset * frame.width, -inset * frame.height));
    // The innermost takes the background colour, even when it is the only one. The others
    // alternate, starting at the rim.
    const ColorRef color = i == count - 1 ? table.m_backgroundColor
                           : i % 2 == 0   ? table.m_bandColor1
                                          : table.m_bandColor2;
    PaintBordered(canvas, ring, SolidBrush{ToArgb(color)}, OutlinePen(table));
  }
}

std::vector<DesignItem> Items(const CTableObject& table) {
  return table.m_shapeId == kArrowCycle ? Arrows(table) : Sectors(table);
}

// Sectors() appends the disc whatever the number of rows, so there is a last field to move. The
// others keep their order.
std::vector<DesignField> Fields(const CTableObject& table) {
  std::vector<DesignField> fields = FieldsOf(Items(table));
  // The disc is the first item, though painted last.
  if (HasDisc(table.m_shapeId)) std::rotate(fields.begin(), fields.end() - 1, fields.end());
  return fields;
}

void Paint(const CTableObject& table, Canvas& canvas) {
  const Pen pen = OutlinePen(table);
  const CanvasState state(canvas);
  canvas.GoWithStroke(pen.width);
  const std::vector<DesignItem> items = Items(table);
  for (const DesignItem& item : items) {
    // Told by its address, so the loop must go over the items by reference.
    const bool isDisc = HasDisc(table.m_shapeId) && &item == &items.back();
    // Of the disc's border only the outer half shows, or none.
    if (isDisc && table.m_shapeId == kOpenRing) canvas.Stroke(item.shape, pen);
    canvas.Fill(item.shape, SolidBrush{ToArgb(item.color)});
    if (!isDisc) canvas.Stroke(item.shape, pen);
  }
}

}  // namespace

const DesignFamily kRings{701, 705, Fields, Paint};
// Without texts it still needs a function, as LaidOut() calls `fields` without a test.
const DesignFamily kTarget{706, 706, [](const CTableObject&) { return std::vector<DesignField>(); },
                           PaintTarget};
