/*
 * Builds one contact sheet of pen strokes: widths, caps, joins, dashes, compound lines and arrow
 * heads. Small functions turn a cell's box into a path, and row builders vary one side of a Pen
 * while the path stays the same. Cell ties the two together in a painter that makes the path only
 * when it is given its box. The entry at the end lists the rows from top to bottom. The paths use
 * fixed offsets that fit the default cell of 110 by 70, so a change of cell size means changing
 * them too.
 */
#include "Sheet.h"

namespace {

using Row = std::vector<SheetCell>;

VectorPath Zigzag(const RectF& box) {
  VectorPath path;
  path.AddLines(std::array{PointF{box.x + 12, box.y + 58}, PointF{box.x + 40, box.y + 14},
                           PointF{box.x + 52, box.y + 58}, PointF{box.x + 96, box.y + 20}});
  return path;
}

VectorPath Wave(const RectF& box) {
  VectorPath path;
  path.AddCurve(std::array{PointF{box.x + 12, box.y + 50}, PointF{box.x + 35, box.y + 15},
                           PointF{box.x + 65, box.y + 55}, PointF{box.x + 95, box.y + 20}});
  return path;
}

VectorPath Box(const RectF& box) {
  VectorPath path;
  // Leaves 15 at either side and 12 above and below in a 110 by 70 cell. Ring uses the same
  // rectangle, so the two can be compared directly.
  path.AddRectangle({box.x + 15, box.y + 12, 80, 46});
  return path;
}

VectorPath Ring(const RectF& box) {
  VectorPath path;
  path.AddEllipse({box.x + 15, box.y + 12, 80, 46});
  return path;
}

VectorPath Star(const RectF& box) {
  std::vector<PointF> points;
  for (int i = 0; i < 10; ++i) {
    // Ten corners at steps of 36 degrees, with the radius switching between 30 for tips and 12 for
    // notches. Corner 0 is the top tip at (55, 8) from the box's corner; corner 1 is a notch near
    // (62.1, 28.3).
    const double angle = i * 3.14159265 / 5, radius = i % 2 == 0 ? 30 : 12;
    points.push_back({static_cast<float>(box.x + 55 + radius * std::sin(angle)),
                      static_cast<float>(box.y + 38 - radius * std::cos(angle))});
  }
  VectorPath path;
  path.AddPolygon(points);
  return path;
}

using Shape = VectorPath (*)(const RectF&);

// The function pointer and the pen are both copied into the painter, so a caller may go on
// changing its pen for the next cell.
SheetCell Cell(const char* label, Shape shape, const Pen& pen) {
  return {label, [shape, pen](Canvas& canvas, const RectF& box) {
            const VectorPath path = shape(box);
            canvas.Stroke(path, pen);
            // Strokes the same path again with a zero-width pen on top, which shows where the path
            // runs inside the wide line. Pens up to width 2 go without it, as it would cover much
            // of them.
            if (pen.width > 2) canvas.Stroke(path, Pen(0xFFFF3030, 0));
          }};
}

Pen MakePen(float width) { return Pen(0x803060A0, width); }

Row Caps() {
  Row row;
  const std::pair<const char*, LineCap> caps[] = {{"flat", LineCap::Flat},
                                                  {"square", LineCap::Square},
                                                  {"round", LineCap::Round},
                                                  {"triangle", LineCap::Triangle},
                                                  {"round anchor", LineCap::RoundAnchor},
                                                  {"square anchor", LineCap::SquareAnchor},
                                                  {"diamond anchor", LineCap::DiamondAnchor}};
  for (const auto& [label, cap] : caps) {
    Pen pen = MakePen(9);
    // Both ends get the same cap in the loop; the extra cell after it is the one with two
    // different ends.
    pen.startCap = pen.endCap = cap;
    row.push_back(Cell(label, Wave, pen));
  }
  Pen pen = MakePen(9);
  pen.startCap = LineCap::Round;
  pen.endCap = LineCap::Triangle;
  row.push_back(Cell("round to triangle", Wave, pen));
  return row;
}

// Gives eight cells: the four joins with miter limit 10, then the same four, under the same
// labels, with limit 2.
Row Joins(bool outlined) {
  Row row;
  const std::pair<const char*, LineJoin> joins[] = {{"miter", LineJoin::Miter},
                                                    {"bevel", LineJoin::Bevel},
                                                    {"round", LineJoin::Round},
                                                    {"clipped miter", LineJoin::ClippedMiter}};
  for (const float limit : {10.0f, 2.0f})
    for (const auto& [label, join] : joins) {
      Pen pen = MakePen(10);
      pen.join = join;
      pen.miterLimit = limit;
      // The same line by the canvas's own outline instead of the toolkit's pen.
      if (outlined) pen.compound = {0, 1};
      row.push_back(Cell(label, Zigzag, pen));
    }
  return row;
}

Row DashRow(Shape shape, LineCap cap, float width) {
  Row row;
  // Named patterns first, then lists written out here, among them lengths below 1 and a list with
  // an odd count, 5 1 1.
  const std::pair<const char*, std::vector<float>> dashes[] = {{"dash", Dashes::kDash},
                                                               {"dot", Dashes::kDot},
                                                               {"dash dot", Dashes::kDashDot},
                                                               {"dash dot dot", Dashes::kDashDotDot},
                                                               {"2 2", {2, 2}},
                                                               {"0.5 1", {0.5f, 1}},
                                                               {"5 1 1", {5, 1, 1}}};
  for (const auto& [label, lengths] : dashes) {
    Pen pen = MakePen(width);
    pen.dashes = lengths;
    // One cap serves the dashes and both ends of the line, so a row shows a single cap under seven
    // dash patterns.
    pen.dashCap = pen.startCap = pen.endCap = cap;
    row.push_back(Cell(label, shape, pen));
  }
  return row;
}

Row Compounds(Shape shape, bool inset) {
  Row row;
  // Numbers are fractions of the pen's width, taken in pairs as the start and end of a band. The
  // empty list gives a plain line for comparison.
  const std::vector<float> kinds[] = {
      {}, {0, 0.3f, 0.7f, 1}, {0, 0.4f, 0.8f, 1}, {0, 0.2f, 0.6f, 1}, {0, 0.2f, 0.3f, 0.7f, 0.8f, 1}};
  for (const std::vector<float>& kind : kinds) {
    Pen pen = MakePen(12);
    pen.compound = kind;
    pen.inset = inset;
    row.push_back(Cell(inset ? "inset" : "compound", shape, pen));
  }
  Pen dashed = MakePen(10);
  // At width 10 the bands 0 to 0.3 and 0.7 to 1 are 3 wide each, with a gap of 4 between them.
  dashed.compound = kinds[1];
  dashed.dashes = Dashes::kDash;
  dashed.inset = inset;
  row.push_back(Cell("dashed", shape, dashed));
  // The cell added before keeps its own copy of the pen, so this change reaches only the next one.
  dashed.dashCap = LineCap::Round;
  row.push_back(Cell("dashed, round", shape, dashed));
  return row;
}

Row Arrows(Shape shape, float width) {
  Row row;
  // The first two numbers are the size in the order the labels give it, the third is the inset,
  // which may be negative, and the flag tells filled from open.
  const std::pair<const char*, ArrowShape> arrows[] = {
      {"filled 4 x 4", {4, 4, 0, true}}, {"open", {4, 4, 0, false}},        {"inset 2", {4, 6, 2, true}},
      {"inset -3", {4, 6, -3, true}},    {"filled 4 x 8", {4, 8, 0, true}}, {"open 6 x 3", {6, 3, 0, false}},
      {"narrow 1 x 3", {1, 3, 0, true}}};
  for (const auto& [label, arrow] : arrows) {
    Pen pen = MakePen(width);
    pen.startCap = pen.endCap = LineCap::Arrow;
    pen.startArrow = pen.endArrow = arrow;
    row.push_back(Cell(label, shape, pen));
  }
  return row;
}

Row Widths() {
  Row row;
  for (const float width : {0.0f, 0.25f, 1.0f, 2.0f, 3.0f, 5.0f})
    row.push_back({QString("width %1").arg(width), [width](Canvas& canvas, const RectF& box) {
                     // These painters do not go through Cell, so widths 3 and 5 are drawn without
                     // the thin line on top.
                     const Pen pen(0xFF000000, width);
                     canvas.Stroke(Box(box), pen);
                     canvas.Stroke(Wave(box), pen);
                   }});
  row.push_back(
      {"dots", [](Canvas& canvas, const RectF& box) {
         float x = box.x + 15;
         for (const LineCap cap : {LineCap::Flat, LineCap::Square, LineCap::Round, LineCap::Triangle}) {
           Pen pen(0xFF000000, 12);
           pen.startCap = pen.endCap = cap;
           VectorPath dot;
           // Start and end are the same point, so the line has no length of its own and any extent
           // along it must come from the caps.
           dot.AddLine({x, box.y + 30}, {x, box.y + 30});
           canvas.Stroke(dot, pen);
           // Places the four dots at 15, 37, 59 and 81 from the box's left edge, which keeps dots
           // of width 12 apart.
           x += 22;
         }
       }});
  return row;
}

const SheetEntry entry("strokes", [] {
  return Sheet{{Widths(), Caps(), Joins(false), Joins(true), DashRow(Wave, LineCap::Flat, 6),
                DashRow(Wave, LineCap::Round, 6), DashRow(Box, LineCap::Triangle, 5),
                DashRow(Ring, LineCap::Flat, 2), DashRow(Box, LineCap::Flat, 1), Compounds(Wave, false),
                Compounds(Star, false), Compounds(Ring, true), Compounds(Star, true), Arrows(Wave, 3),
                Arrows(Zigzag, 1.5f)}};
});

}  // namespace
