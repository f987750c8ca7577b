/*
 * Registers two sheets, one of gradient and texture brushes and one of hatch patterns. Functions
 * that return a Row gather cells, each a label with a function that paints into the box it is
 * given; the brushes are made inside those functions where they depend on the box. ShapeOf gives
 * the outlines that path gradients and textures fill.
 */
#include "Sheet.h"
#include "platform/HatchPatterns.h"

namespace {

using Row = std::vector<SheetCell>;

const std::vector<GradientStop> kStops{{0, 0xFFD02020}, {1, 0xFF2040D0}};
// Two stops share the place 0.5, which makes a sharp edge from green to white instead of a blend.
// The last colour has an alpha of 0x40, about a quarter opaque, so the background shows through at
// that end.
const std::vector<GradientStop> kRainbow{
    {0, 0xFFFF0000}, {0.25f, 0xFFFFFF00}, {0.5f, 0xFF00C000}, {0.5f, 0xFFFFFFFF}, {1, 0x400000FF}};

// Always 100 by 60 whatever the cell's size, with the same margin of 5 as in ShapeOf, so that
// filled boxes and shapes line up.
RectF Inner(const RectF& box) { return {box.x + 5, box.y + 5, 100, 60}; }

SheetCell LinearCell(const char* label, std::function<LinearGradientBrush(const RectF&)> make) {
  // The brush is made for the very box that it fills, so a gradient spans it exactly unless make
  // chooses a smaller one.
  return {label, [make](Canvas& canvas, const RectF& box) { canvas.Fill(Inner(box), make(Inner(box))); }};
}

Row Linears() {
  Row row;
  for (const float angle : {0.0f, 45.0f, 90.0f, 200.0f})
    row.push_back({QString("angle %1").arg(angle), [angle](Canvas& canvas, const RectF& box) {
                     canvas.Fill(Inner(box), LinearGradientBrush(Inner(box), angle, kStops));
                   }});
  row.push_back(LinearCell("forward diagonal", [](const RectF& box) {
    return LinearGradientBrush::Diagonal(box, true, {{0, 0xFF000000}, {0.5f, 0xFFFFFFFF}, {1, 0xFF000000}});
  }));
  row.push_back(LinearCell("backward diagonal", [](const RectF& box) {
    return LinearGradientBrush::Diagonal(box, false, {{0, 0xFF000000}, {0.5f, 0xFFFFFFFF}, {1, 0xFF000000}});
  }));
  row.push_back(
      LinearCell("hard edge", [](const RectF& box) { return LinearGradientBrush(box, 0, kRainbow); }));
  return row;
}

Row MoreLinears() {
  const std::vector<GradientStop> redToGreen{{0, 0xFFFF0000}, {1, 0xFF00FF00}};
  Row row;
  row.push_back(
      LinearCell("plain", [=](const RectF& box) { return LinearGradientBrush(box, 0, redToGreen); }));
  row.push_back(LinearCell("gamma", [=](const RectF& box) {
    LinearGradientBrush brush(box, 0, redToGreen);
    brush.gammaCorrected = true;
    return brush;
  }));
  row.push_back(LinearCell("repeats", [](const RectF& box) {
    // The gradient's box is 25 wide and begins 30 into a filled width of 100, so one sees on both
    // sides how it goes on beyond its box.
    return LinearGradientBrush({box.x + 30, box.y, 25, 60}, 0, kStops);
  }));
  row.push_back(LinearCell("factors 0 1 0", [](const RectF& box) {
    // Factors and places go in pairs: the factor 1 belongs to 0.3, so the turning point lies
    // nearer the start than the end.
    return LinearGradientBrush(box, 90, BlendStops(0xFF2040D0, 0xFFFFFFFF, {0, 1, 0}, {0, 0.3f, 1}));
  }));
  row.push_back({"ellipse, zoomed", [](Canvas& canvas, const RectF& box) {
                   VectorPath path;
                   path.AddEllipse(Inner(box));
                   canvas.Fill(path, LinearGradientBrush(Inner(box), 0, kStops));
                 }});
  row.push_back({"pen", [](Canvas& canvas, const RectF& box) {
                   VectorPath path;
                   path.AddEllipse({box.x + 15, box.y + 15, 80, 40});
                   Pen pen;
                   pen.width = 12;
                   pen.brush = LinearGradientBrush(Inner(box), 0, kRainbow);
                   canvas.Stroke(path, pen);
                 }});
  return row;
}

VectorPath ShapeOf(int kind, const RectF& box) {
  VectorPath path;
  const float x = box.x + 5, y = box.y + 5;
  if (kind == 0) path.AddRectangle({x, y, 100, 60});
  if (kind == 1) path.AddEllipse({x, y, 100, 60});
  if (kind == 2) {
    std::vector<PointF> points;
    for (int i = 0; i < 10; ++i) {
      // Ten points, 36 degrees apart, alternate between the radii 32 and 14 and give five tips.
      // The first points straight up, at (x + 50, y), as the cosine is subtracted.
      const double angle = i * 3.14159265 / 5, radius = i % 2 == 0 ? 32 : 14;
      points.push_back({static_cast<float>(x + 50 + radius * std::sin(angle)),
                        static_cast<float>(y + 32 - radius * std::cos(angle))});
    }
    path.AddPolygon(points);
  }
  if (kind == 3)
    path.AddPolygon(std::array{PointF{x, y + 20}, PointF{x + 60, y + 20}, PointF{x + 60, y},
                               PointF{x + 100, y + 30}, PointF{x + 60, y + 60}, PointF{x + 60, y + 40},
                               PointF{x, y + 40}});
  if (kind == 4) {
    // Both circles have their centre at (x + 40, y + 30). They are two figures of one path, so its
    // fill rule decides whether the inside stays open.
    path.AddEllipse({x + 10, y, 60, 60});
    path.AddEllipse({x + 25, y + 15, 30, 30});
  }
  if (kind == 5) {
    // The outer arc runs from the bottom by the left to the top, (x + 40, y). The narrower one
    // starts there and sweeps backwards to the bottom, so the ends meet and both bulge to the
    // left.
    path.AddArc({x + 10, y, 60, 60}, 90, 180);
    path.AddArc({x + 25, y, 30, 60}, 270, -180);
    path.CloseFigure();
  }
  return path;
}

Row PathGradients(PointF focus, PointF shift, const std::vector<GradientStop>& stops) {
  Row row;
  // The order must follow the numbers in ShapeOf, as one index picks both name and outline.
  const char* names[] = {"rectangle", "ellipse", "star", "arrow", "ring", "crescent"};
  for (int kind = 0; kind < 6; ++kind)
    row.push_back({names[kind], [=](Canvas& canvas, const RectF& box) {
                     const VectorPath path = ShapeOf(kind, box);
                     PathGradientBrush brush(path, 0, 0);
                     brush.stops = stops;
                     brush.focusScale = focus;
                     // Added to the centre that the brush already has, so an empty shift leaves it
                     // in place.
                     brush.centre += shift;
                     canvas.Fill(path, brush);
                   }});
  return row;
}

Picture Tile() {
  QImage image(20, 20, QImage::Format_ARGB32);
  image.fill(0xFFF0E0A0);
  QPainter painter(&image);
  // One green quarter and one diagonal make the tile uneven, so that turning, scaling and cropping
  // show.
  painter.fillRect(0, 0, 10, 10, QColor(40, 120, 60));
  painter.drawLine(0, 19, 19, 0);
  return Picture(image);
}

Row Textures() {
  Row row;
  const auto add = [&](const char* label, TextureBrush brush) {
    // The lambda keeps its own copy of the brush, as the parameter is gone by the time the cell is
    // painted.
    row.push_back(
        {label, [brush](Canvas& canvas, const RectF& box) { canvas.Fill(ShapeOf(1, box), brush); }});
  };
  add("texture", {Tile(), {}, {}});
  add("part", {Tile(), {0, 0, 15, 10}, {}});
  add("turned, half size", {Tile(), {}, QTransform().rotate(30).scale(0.5, 0.5)});
  add("no picture", {});
  row.push_back({"picture", [](Canvas& canvas, const RectF& box) { canvas.Draw(Tile(), Inner(box)); }});
  row.push_back({"part, half opaque", [](Canvas& canvas, const RectF& box) {
                   // The middle 10 by 10 of the 20 by 20 tile, stretched to 100 by 60.
                   canvas.Draw(Tile(), Inner(box), {5, 5, 10, 10}, 0.5f);
                 }});
  return row;
}

const SheetEntry brushes("brushes", [] {
  return Sheet{{Linears(), MoreLinears(), PathGradients({}, {}, {{0, 0xFF2040D0}, {1, 0xFFFFFFFF}}),
                PathGradients({0.5f, 0.5f}, {}, {{0, 0xFF2040D0}, {1, 0xFFFFFFFF}}),
                PathGradients({0.8f, 0.2f}, {10, -5}, {{0, 0xFF2040D0}, {1, 0xFFFFFFFF}}),
                PathGradients({}, {}, kRainbow), Textures()}};
});

const SheetEntry hatches("hatches", [] {
  Sheet sheet;
  sheet.cellWidth = 64;
  sheet.cellHeight = 48;
  for (int style = 0; style < kHatchCount; ++style) {
    // Nine to a row. Style 0 opens the first one, so back() below has a row to add to.
    if (style % 9 == 0) sheet.rows.emplace_back();
    sheet.rows.back().push_back({QString::number(style), [style](Canvas& canvas, const RectF& box) {
                                   canvas.Fill(box, HatchBrush{style, 0xFF203060, 0xFFFFFFE0});
                                 }});
  }
  return sheet;
});

}  // namespace
