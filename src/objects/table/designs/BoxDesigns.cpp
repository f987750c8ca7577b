#include "objects/table/designs/DesignItems.h"

// Single items that look solid, in the colour of the first cell.

namespace {

constexpr TableShapeId kTitledBox = 726, kTile = 727, kButton = 728;

const TablePart kFirst{TablePart::Kind::Cell, 0, 0};

ColorRef ColorOf(const CTableObject& table) { return ItemColor(table, kFirst); }

void PaintFace(Canvas& canvas, const VectorPath& face, Argb color, const CTableObject& table) {
  Pen pen(color, static_cast<float>(table.m_borderWidth));
  pen.join = LineJoin::Round;
  PaintBordered(canvas, face, SolidBrush{color}, pen);
}

// --- A box seen from above and from the right ---

struct BoxSides {
  explicit BoxSides(const CTableObject& table)
      : frame(DesignBox(table)),
        front{0, kDepth * frame.height, (1 - kDepth) * frame.width, (1 - kDepth) * frame.height},
        inset(kDepth * frame.width) {}

  static constexpr float kDepth = 0.15f;
  RectF frame;
  RectF front;
  float inset;  // of the top side's far edge
};

// The line below a box's title, and where the title begins: never on the top side.
struct TitleBand {
  explicit TitleBand(const RectF& frame) {
    constexpr float kShare = 0.25f, kUsualTop = 22;
    const float start = std::min(kUsualTop, kUsualTop / 100 * frame.height);
    bottom = start + kShare * frame.height;
    top = std::max(start, BoxSides::kDepth * frame.height);
  }

  float top = 0;
  float bottom = 0;
};

TablePart SecondCell(const CTableObject& table) {
  return {TablePart::Kind::Cell, 1 / table.ColumnCount(), 1 % table.ColumnCount()};
}

bool HasTitleBand(const CTableObject& table) {
  return table.m_shapeId == kTitledBox && table.HasPart(SecondCell(table));
}

// Below its title a box has a colour of its own only where somebody gave it one.
ColorRef BodyColorOf(const CTableObject& table) {
  const CellContent* body = HasTitleBand(table) ? table.ContentOf(SecondCell(table)) : nullptr;
  return body && body->isFilled ? body->backgroundColor : ColorOf(table);
}

constexpr int kSideShade = -15, kTopShade = 20;

// Front and right side from one height to another. The side's upper edge may rise to the far corner.
void PaintSides(const CTableObject& table, Canvas& canvas, const BoxSides& box, float top, float sideTop,
                ColorRef color) {
  const float width = box.frame.width, height = box.frame.height, edge = box.front.width;
  PaintFace(canvas, RectangleShape({0, top, edge, height - top}), ToArgb(color), table);
  PaintFace(canvas, Polygon({{edge, height}, {edge, top}, {width, sideTop}, {width, height - box.front.y}}),
            Shaded(color, kSideShade), table);
}

void PaintBox(const CTableObject& table, Canvas& canvas) {
  const BoxSides box(table);
  const float width = box.frame.width;
  const ColorRef color = ColorOf(table);
  PaintSides(table, canvas, box, box.front.y, 0, color);
  const float divider = std::trunc(TitleBand(box.frame).bottom);
  if (const ColorRef body = BodyColorOf(table); body != color)
    PaintSides(table, canvas, box, divider, divider, body);
  PaintFace(canvas, Polygon({{0, box.front.y}, {box.front.width, box.front.y}, {width, 0}, {box.inset, 0}}),
            Shaded(color, kTopShade), table);
  if (table.m_shapeId != kTitledBox) return;
  VectorPath line;
  line.AddLine({0, divider}, {width, divider});
  canvas.Stroke(line, Pen(Shaded(color, kSideShade), static_cast<float>(table.m_borderWidth)));
}

std::vector<DesignField> BoxFields(const CTableObject& table) {
  const BoxSides box(table);
  const float width = box.frame.width, height = box.frame.height;
  const VectorPath whole = Polygon({{0, height},
                                    {0, box.front.y},
                                    {box.inset, 0},
                                    {width, 0},
                                    {width, height - box.front.y},
                                    {box.front.width, height}});
  if (!HasTitleBand(table)) {
    DesignField field = FieldOn(kFirst, box.front, ColorOf(table));
    field.outline = whole;
    return {std::move(field)};
  }
  const TitleBand band(box.frame);
  DesignField title = FieldOn(kFirst, {0, band.top, box.front.width, band.bottom - band.top}, ColorOf(table));
  DesignField body =
      FieldOn(SecondCell(table), {0, band.bottom, box.front.width, height - band.bottom}, BodyColorOf(table));
  title.outline =
      Polygon({{0, band.bottom}, {0, box.front.y}, {box.inset, 0}, {width, 0}, {width, band.bottom}});
  // What the title leaves.
  body.outline = whole;
  return {std::move(title), std::move(body)};
}

// --- A tile with slanted edges ---

RectF TileFace(const CTableObject& table) {
  const RectF frame = DesignBox(table);
  const float edge = std::min({8.f, frame.width / 4, frame.height / 4});
  return frame.Inflated(-edge, -edge);
}

void PaintTile(const CTableObject& table, Canvas& canvas) {
  constexpr int kDarker = -35, kLighter = 30;
  const RectF frame = DesignBox(table), face = TileFace(table);
  const ColorRef color = ColorOf(table);
  const PointF bottomLeft{0, frame.height}, topRight{frame.width, 0};
  const PointF innerLeft{face.x, face.Bottom()}, innerRight{face.Right(), face.y};
  canvas.Fill(Polygon({bottomLeft,
                       innerLeft,
                       {face.Right(), face.Bottom()},
                       innerRight,
                       topRight,
                       {frame.width, frame.height}}),
              SolidBrush{Shaded(color, kDarker)});
  canvas.Fill(Polygon({bottomLeft, innerLeft, {face.x, face.y}, innerRight, topRight, {0, 0}}),
              SolidBrush{Shaded(color, kLighter)});
  PaintFace(canvas, RectangleShape(face), ToArgb(color), table);
}

// --- A round button above its shadow ---

RectF ButtonFace(const CTableObject& table) {
  RectF face = DesignBox(table);
  const float shadow = std::min({5.f, face.width / 8, face.height / 8});
  face.width -= shadow;
  face.height -= shadow;
  return face;
}

void PaintButton(const CTableObject& table, Canvas& canvas) {
  const RectF face = ButtonFace(table);
  const float rim = std::min({6.f, face.width / 8, face.height / 8});
  VectorPath shadow, button;
  shadow.AddEllipse(DesignBox(table));
  button.AddEllipse(face);
  canvas.Fill(shadow, SolidBrush{ToArgb(table.m_tableShadowColor)});
  PaintBordered(canvas, button, SolidBrush{ToArgb(ColorOf(table))}, Pen(0xFFFFFFFF, rim));
}

std::vector<DesignField> Fields(const CTableObject& table) {
  if (table.m_shapeId <= kTitledBox) return BoxFields(table);
  if (table.m_shapeId == kTile) {
    DesignField field = FieldOn(kFirst, TileFace(table), ColorOf(table));
    field.outline.AddRectangle(DesignBox(table));
    return {std::move(field)};
  }
  // As much as a round shape has room for.
  const RectF face = ButtonFace(table);
  DesignField field = FieldOn(kFirst, face.Inflated(-face.width / 8, -face.height / 5), ColorOf(table));
  field.outline.AddEllipse(DesignBox(table));
  return {std::move(field)};
}

void Paint(const CTableObject& table, Canvas& canvas) {
  if (table.m_shapeId == kTile)
    PaintTile(table, canvas);
  else if (table.m_shapeId == kButton)
    PaintButton(table, canvas);
  else
    PaintBox(table, canvas);
}

}  // namespace

const DesignFamily kSolidBoxes{725, 728, Fields, Paint};
