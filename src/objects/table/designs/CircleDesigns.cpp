/*
 * Lays out and paints three circles, or four around a small disc, each tied to a row of the table.
 * Circles and Disc build the items. Fields makes texts and clickable outlines of them while Paint
 * draws the same shapes, so a change of place belongs in those two functions. Rows run on across
 * both: row 0 is the disc's and the four circles begin at row 1.
 */
#include "objects/table/designs/DesignItems.h"
#include "platform/ColourMath.h"

// Translucent circles that overlap about a common middle.

namespace {

constexpr TableShapeId kThree = 723;

// From the middle of all, in parts of the frame's shorter side. The texts stand where only their own circle
// is.
struct CircleRow {
  // Lies .25 from the middle, just as far as kRadius, so all circles meet there: .2165² + .125² is
  // about .0625, the square of .25.
  PointF centre;
  RectF text;
};
constexpr float kRadius = 0.25f;
constexpr CircleRow kThreeCircles[] = {
    {{0, -.25f}, {-.19f, -.41f, .38f, .26f}},
    {{.2165f, .125f}, {.05f, .01f, .37f, .23f}},
    {{-.2165f, .125f}, {-.42f, .01f, .37f, .23f}},
};
constexpr CircleRow kFourCircles[] = {
    {{.1768f, -.1768f}, {.09f, -.29f, .3f, .2f}},
    {{.1768f, .1768f}, {.09f, .09f, .3f, .2f}},
    {{-.1768f, .1768f}, {-.39f, .09f, .3f, .2f}},
    {{-.1768f, -.1768f}, {-.39f, -.29f, .3f, .2f}},
};

struct Scale {
  explicit Scale(const CTableObject& table)
      : middle(DesignBox(table).Centre()), side(std::min(DesignBox(table).width, DesignBox(table).height)) {}
  // With a frame of 200 by 100 at the origin, side is 100 and the middle 100, 50, so {-.25, -.5,
  // .5, .5} becomes {75, 0, 50, 50}. Both axes use side, which keeps circles round.
  RectF operator()(const RectF& box) const {
    return {middle.x + box.x * side, middle.y + box.y * side, box.width * side, box.height * side};
  }
  RectF Circle(PointF centre, float radius) const {
    return (*this)({centre.x - radius, centre.y - radius, 2 * radius, 2 * radius});
  }

  PointF middle;
  float side;
};

VectorPath EllipseShape(const RectF& box) {
  VectorPath path;
  path.AddEllipse(box);
  return path;
}

std::vector<DesignItem> Circles(const CTableObject& table) {
  constexpr float kOpacity = 100 / 255.f;
  constexpr Argb kPaper = 0xFFFFFFFF;
  const Scale scale(table);
  const bool isThree = table.m_shapeId == kThree;
  // The first row of the four belongs to the disc in the middle.
  int row = isThree ? 0 : 1;
  std::vector<DesignItem> circles;
  for (const CircleRow& circle :
       isThree ? std::span<const CircleRow>(kThreeCircles) : std::span<const CircleRow>(kFourCircles)) {
    // Where all columns are headings, the first one after them doesn't exist, so the last column
    // serves instead.
    const TablePart part{TablePart::Kind::Cell, row++,
                         std::min(table.HeadingColumns(), table.ColumnCount() - 1)};
    DesignItem item{EllipseShape(scale.Circle(circle.centre, kRadius)), ItemColor(table, part)};
    const Argb shown = MixColours(kPaper, ToArgb(item.color), kOpacity);
    // A circle without a matching row is still painted, but has no text. The ground is the colour
    // as it looks over white, since that decides between black and white letters.
    if (table.HasPart(part)) item.field = FieldOn(part, scale(circle.text), ArgbToColorRef(shown));
    circles.push_back(std::move(item));
  }
  return circles;
}

DesignItem Disc(const CTableObject& table) {
  constexpr int kLighter = 60;
  const Scale scale(table);
  const TablePart part{TablePart::Kind::Cell, 0, std::min(1, table.ColumnCount() - 1)};
  DesignItem disc{EllipseShape(scale.Circle({}, kRadius / 2)), ItemColor(table, part)};
  // PieceOf takes the padding off again, which leaves the text the full .24 of the side.
  const RectF room = scale({-.12f, -.06f, .24f, .12f}).Inflated(kCellPadding, 0);
  disc.field = FieldOn(part, room, LightenWithinRange(disc.color, kLighter));
  return disc;
}

std::vector<DesignField> Fields(const CTableObject& table) {
  std::vector<DesignItem> items;
  if (table.m_shapeId != kThree) items.push_back(Disc(table));
  std::ranges::move(Circles(table), std::back_inserter(items));
  return FieldsOf(std::move(items));
}

void Paint(const CTableObject& table, Canvas& canvas) {
  // The opacity must stay equal to the 100 in Circles, from which the ground of the texts is
  // mixed.
  constexpr int kOpacity = 100, kLighter = 60;
  const Pen pen = OutlinePen(table);
  for (const DesignItem& circle : Circles(table)) {
    PaintBordered(canvas, circle.shape, SolidBrush{ToArgb(circle.color, kOpacity)}, pen);
  }
  if (table.m_shapeId == kThree) return;
  // Comes last so that it covers the place where the circles meet.
  const DesignItem disc = Disc(table);
  PaintBordered(canvas, disc.shape,
                PathGradientBrush(disc.shape, ToArgb(disc.color), Shaded(disc.color, kLighter)), pen);
}

}  // namespace

const DesignFamily kOverlappingCircles{723, 724, Fields, Paint};
