/*
 * Places one circle per table row, either all on a ring or with row 0 as a hub in the middle, and
 * paints what joins them. Layout works out radius, ring, angles and free width once from the
 * table, and the other functions take their positions from it. Fields turns the circles into text
 * fields in reading order, while Paint draws circles and joints in an order that depends on the
 * design. StoreSizes writes the resulting diameter back into the table for two of the designs.
 */
#include "objects/table/designs/DesignItems.h"
#include "platform/ColourMath.h"
#include "platform/Polar.h"

// Circles about a common middle, joined by lines, bands or arrows. Angles are degrees, clockwise from the
// right.

namespace {

constexpr TableShapeId kHub = 707, kCycle = 708, kHubAndCycle = 709, kCircles = 710, kArrows = 711,
                       kHubAndBands = 712;

RectF CircleAbout(PointF centre, float radius) {
  return {centre.x - radius, centre.y - radius, 2 * radius, 2 * radius};
}

// --- Sizes ---

// Of the circles, by their number from the first that works to the last that differs.
struct SizeRow {
  // Entry 0 of the factors belongs to `first` rows, and each further entry to one row more. The
  // last entry serves all higher counts.
  TableShapeId id;
  int first;
  std::vector<float> factors;
};

float CircleRadius(TableShapeId id, int rows, float side) {
  static const SizeRow kSizes[] = {
      {kHub, 4, {.7f, 1, 1.2f, 1.3f, 1.5f, 1.8f}},
      {kHubAndCycle, 4, {.7f, 1, 1.2f, 1.3f, 1.5f, 1.6f}},
      {kHubAndBands, 4, {.7f, 1, 1.2f, 1.3f, 1.5f, 1.8f}},
      {kCycle, 3, {.7f, .7f, 1, 1.3f}},
      {kCircles, 3, {1, 1, 1.3f, 1.55f, 1.65f, 1.8f, 1.9f, 2}},
      {kArrows, 3, {.66f, .66f, .66f, 1.0377f}},
  };
  constexpr float kShare = .53f;
  // The result is used unchecked, so every design number of this family needs a row in kSizes.
  const SizeRow& row = *std::ranges::find(kSizes, id, &SizeRow::id);
  // Smaller tables are sized as if they had `first` rows, which also keeps the divisor below at 2
  // or more.
  const int count = std::max(rows, row.first);
  const size_t factor = std::min(static_cast<size_t>(count - row.first), row.factors.size() - 1);
  // A kHub table with 7 rows and a side of 200 takes entry 3, so the radius is .53 * 1.3 * 200 /
  // 6, about 23.
  return kShare * row.factors[factor] * side / static_cast<float>(count - 1);
}

// --- Places ---

struct Layout {
  explicit Layout(const CTableObject& table)
      : id(table.m_shapeId), hasHub(id == kHub || id == kHubAndCycle || id == kHubAndBands) {
    const RectF frame = DesignBox(table);
    const float side = std::min(frame.width, frame.height);
    middle = frame.Centre();
    radius = CircleRadius(id, table.RowCount(), side);
    // Puts the rim of the outer circles exactly on the shorter side of the frame.
    orbit = side / 2 - radius;
    // Only circles on the ring share the full turn: a hub with 6 others gives 60 degrees. The
    // lower limit of 1 avoids a division by zero when the hub is alone.
    step = 360 / static_cast<float>(std::max(table.RowCount() - (hasHub ? 1 : 0), 1));
    // Between the middle of a circle and its rim, seen from the middle of all.
    reach = 2 * std::asin(std::min(radius / (2 * orbit), 1.f)) / kRadians;
  }

  bool IsHub(int row) const { return hasHub && row == 0; }
  // The last one stands at the top.
  float AngleOf(int row) const { return static_cast<float>(row + (hasHub ? 0 : 1)) * step - 90; }
  // Without a hub, four rows get the angles 0, 90, 180 and 270: right, bottom, left and top.
  PointF CentreOf(int row) const { return IsHub(row) ? middle : Polar(middle, orbit, AngleOf(row)); }
  RectF CircleOf(int row) const { return CircleAbout(CentreOf(row), radius); }
  // Words may be as wide without touching those of the neighbours.
  float FreeWidth() const {
    // The straight distance between neighbouring centres on the ring. The cap at 90 matters for a
    // lone outer circle, whose step of 360 would otherwise give a sine of 0 and no width at all;
    // it gets the ring's diameter instead.
    const float apart = 2 * orbit * std::sin(std::min(step / 2, 90.f) * kRadians);
    // With a hub, the distance from its middle to the ring is a second limit.
    return hasHub ? std::min(apart, orbit) : apart;
  }

  // Must stay declared before hasHub, which is initialised from it; members are initialised in the
  // order of declaration.
  TableShapeId id;
  bool hasHub;
  PointF middle;
  float radius;
  float orbit;
  float step;
  float reach;
};

ColorRef ColorOf(const CTableObject& table, int row) {
  return ItemColor(table, {TablePart::Kind::Cell, row, 0});
}

bool Fades(const CTableObject& table) { return table.m_gradientFillRows || table.m_gradientFillColumns; }

// A hub without fading colours shows the table's ground, unless it was given a colour.
bool IsPlainHub(const CTableObject& table, const Layout& layout, int row) {
  // PaintCircle asks the same question, so a plain hub has the table's background both as painted
  // and as the ground of its text.
  return layout.IsHub(row) && layout.id != kHubAndBands && !Fades(table) && !table.Cell(row, 0).isFilled;
}

ColorRef GroundOf(const CTableObject& table, const Layout& layout, int row) {
  // Below words a circle is lighter in its middle only.
  constexpr int kLighter = 15;
  if (IsPlainHub(table, layout, row)) return table.m_backgroundColor;
  return Fades(table) ? LightenWithinRange(ColorOf(table, row), kLighter) : ColorOf(table, row);
}

std::vector<DesignField> Fields(const CTableObject& table) {
  const Layout layout(table);
  std::vector<DesignField> fields;
  for (int row = 0; row < table.RowCount(); ++row) {
    const RectF circle = layout.CircleOf(row);
    DesignField field{{TablePart::Kind::RowHeading, row, 0}, RoomInEllipse(circle)};
    field.look = TablePart{TablePart::Kind::Cell, row, 0};
    // The whole circle takes clicks, not just the smaller box that holds the words.
    field.outline.AddEllipse(circle);
    field.ground = GroundOf(table, layout, row);
    const float width = layout.FreeWidth();
    // The box is narrowed first and then centred anew, since a change of width alone would leave
    // it off to the left.
    field.box.width = std::min(field.box.width, width);
    field.box.x = circle.Centre().x - field.box.width / 2;
    KeepWordsWhole(table, field, width);
    fields.push_back(std::move(field));
  }
  // A ring is written clockwise from the top, where the last row stands. Another circle comes at its end.
  if (const int first = layout.hasHub ? 1 : 0; first < table.RowCount())
    std::rotate(fields.begin() + first, fields.end() - 1, fields.end());
  // Numbered after the rotation, so places follow the reading order while each part keeps its row.
  // Five rows without a hub come as 4, 0, 1, 2, 3 and get the places 1 to 5.
  for (int i = 0; i < table.RowCount(); ++i) fields[static_cast<size_t>(i)].place = Point{1, i + 1};
  return fields;
}

// --- Between the circles ---

void PaintSpoke(const CTableObject& table, Canvas& canvas, const Layout& layout, int row) {
  // The line fills just the gap between the two rims: it starts one radius from the middle and
  // stops one radius short of the outer circle's centre.
  const float angle = layout.AngleOf(row);
  VectorPath spoke;
  spoke.AddLine(Polar(layout.middle, layout.radius, angle),
                Polar(layout.middle, layout.orbit - layout.radius, angle));
  canvas.Stroke(spoke, DesignLinePen(table));
}

// To the next circle.
void PaintArc(const CTableObject& table, Canvas& canvas, const Layout& layout, int row) {
  constexpr int kAtBoth = 2;
  VectorPath arc;
  // Starts where the ring leaves this circle and ends where it enters the next. With a step of 120
  // and a reach of 34, the arc covers 52 degrees.
  arc.AddArc(CircleAbout(layout.middle, layout.orbit), layout.AngleOf(row) + layout.reach,
             layout.step - 2 * layout.reach);
  Pen pen = DesignLinePen(table);
  if (layout.id == kHubAndCycle) {
    // In this design the ring is solid, and with arrows at both ends it loses the one at its
    // start. The spokes use the pen unchanged.
    pen.dashes.clear();
    if (table.m_arrowMode == kAtBoth) pen.startCap = LineCap::Flat;
  }
  canvas.Stroke(arc, pen);
}

void PaintBand(const CTableObject& table, Canvas& canvas, const Layout& layout, int row) {
  constexpr float kHalfBand = 5;
  // `back` looks from the outer circle towards the hub. Seen from there the sides are swapped, so
  // `angle - kHalfBand` pairs with `back + kHalfBand`; otherwise the band's edges would cross.
  const float angle = layout.AngleOf(row), back = angle - 180;
  const PointF hub = layout.middle, satellite = layout.CentreOf(row);
  const VectorPath band = Polygon(
      {Polar(hub, layout.radius, angle - kHalfBand), Polar(satellite, layout.radius, back + kHalfBand),
       Polar(satellite, layout.radius, back - kHalfBand), Polar(hub, layout.radius, angle + kHalfBand)});
  PaintBordered(canvas, band, SolidBrush{ToArgb(table.m_bandColor1)}, OutlinePen(table));
}

// A bent arrow between the rims of two circles.
void PaintArrow(const CTableObject& table, Canvas& canvas, const Layout& layout, int row) {
  constexpr int kAtEnd = 1, kAtBoth = 2, kAtStart = 3;
  constexpr float kFreeShare = .14f, kHeadShare = .353f, kLongestHead = 10, kWidestHead = 5;
  // Other modes draw no arrow at all.
  if (table.m_arrowMode < kAtEnd || table.m_arrowMode > kAtStart) return;
  // The gap is counted from the circle's centre: its own reach plus 14 percent of the free arc.
  // Taken at both ends, it leaves the arrow 72 percent of that arc.
  const float between = layout.step - 2 * layout.reach, gap = layout.reach + kFreeShare * between;
  const float from = layout.AngleOf(row) + gap, to = layout.AngleOf(row) + layout.step - gap;
  // Even two heads take at most .706 of the arrow's length, so some shaft always remains between
  // them.
  const float head = std::min(kLongestHead, kHeadShare * (to - from));
  const float half = layout.radius / 10, wing = half + std::min(kWidestHead, layout.radius / 3);
  const float orbit = layout.orbit;
  // The angles where the shaft meets a head. At an end without a head the shaft runs right to `to`
  // or `from`.
  const float neck = table.m_arrowMode == kAtStart ? to : to - head;
  const float tail = table.m_arrowMode == kAtEnd ? from : from + head;
  const auto at = [&](float angle, float distance) { return Polar(layout.middle, distance, angle); };
  VectorPath arrow;
  // The outline goes forwards along the outer side, round the head at the end, back along the
  // inner side with a negative sweep, and round the head at the start. Each piece has to begin
  // where the last one ended.
  arrow.AddArc(CircleAbout(layout.middle, orbit + half), tail, neck - tail);
  if (table.m_arrowMode != kAtStart)
    arrow.AddLines(std::array{at(neck, orbit + wing), at(to, orbit), at(neck, orbit - wing)});
  arrow.AddArc(CircleAbout(layout.middle, orbit - half), neck, tail - neck);
  if (table.m_arrowMode >= kAtBoth)
    arrow.AddLines(std::array{at(tail, orbit - wing), at(from, orbit), at(tail, orbit + wing)});
  arrow.CloseFigure();
  PaintBordered(canvas, arrow, SolidBrush{ToArgb(table.m_bandColor1)}, OutlinePen(table));
}

// --- All together ---

void PaintCircle(const CTableObject& table, Canvas& canvas, const Layout& layout, int row) {
  const RectF circle = layout.CircleOf(row);
  const ColorRef color = ColorOf(table, row);
  if (!IsPlainHub(table, layout, row)) return PaintBubble(table, canvas, circle, color);
  VectorPath hub;
  hub.AddEllipse(circle);
  PaintBordered(canvas, hub, SolidBrush{ToArgb(table.m_backgroundColor)}, Pen(ToArgb(color), 1));
}

void Paint(const CTableObject& table, Canvas& canvas) {
  const Layout layout(table);
  // Spokes end below the hub, bands on it.
  if (layout.id == kHubAndBands) PaintCircle(table, canvas, layout, 0);
  // A hub is left out here, since its place in the painting order differs by design. A spoke comes
  // before its circle, while arcs, bands and arrows come after it.
  for (int row = layout.hasHub ? 1 : 0; row < table.RowCount(); ++row) {
    if (layout.id == kHub || layout.id == kHubAndCycle) PaintSpoke(table, canvas, layout, row);
    PaintCircle(table, canvas, layout, row);
    if (layout.id == kCycle || layout.id == kHubAndCycle) PaintArc(table, canvas, layout, row);
    if (layout.id == kHubAndBands) PaintBand(table, canvas, layout, row);
    if (layout.id == kArrows) PaintArrow(table, canvas, layout, row);
  }
  if (layout.id == kHub || layout.id == kHubAndCycle) PaintCircle(table, canvas, layout, 0);
}

void StoreSizes(CTableObject& table) {
  const Layout layout(table);
  if (layout.id != kHub && layout.id != kHubAndCycle) return;
  // Column and rows get the same diameter. The layout is complete before the first write, so these
  // changes do not feed back into it.
  table.m_columns.front().size = 2 * layout.radius;
  for (TableRow& row : table.m_rows) row.size = 2 * layout.radius;
}

}  // namespace

const DesignFamily kHubs{707, 712, Fields, Paint, StoreSizes};
