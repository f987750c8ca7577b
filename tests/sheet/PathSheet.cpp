/*
 * Shows what the path operations do to a flower and a ring that overlap. One row combines the two
 * as separate operands; the other appends them into a single path and changes that in place. Both
 * end in Show, which fills and strokes the result and marks its points.
 */
#include "Sheet.h"
#include "platform/PathBooleans.h"

namespace {

// Reaches from 5 to 55 both ways and so overlaps the ring, which starts at x = 35.
VectorPath Flower() {
  VectorPath path;
  path.AddClosedCurve(
      std::vector<PointF>{{30, 5}, {38, 22}, {55, 30}, {38, 38}, {30, 55}, {22, 38}, {5, 30}, {22, 22}}, 1);
  return path;
}

VectorPath Ring() {
  VectorPath path;
  path.AddEllipse({35, 5, 50, 50});
  // Both ellipses are centred on (60, 30), which leaves a band 12 wide between them.
  path.AddEllipse({47, 17, 26, 26});
  return path;
}

// Nodes show how many pieces an outline has.
void Show(Canvas& canvas, const RectF& box, VectorPath path) {
  // The path is taken by value, so it can be moved into the cell without touching the caller's.
  path.Translate(box.x + 8, box.y + 4);
  canvas.Fill(path, SolidBrush{0xFFB8D4F0});
  canvas.Stroke(path, Pen(0xFF204080, 1));
  for (const PointF point : path.Points())
    canvas.Fill(RectF{point.x - 1, point.y - 1, 2, 2}, SolidBrush{0xFFD03020});
}

SheetCell Combined(const QString& label, PathOperation operation) {
  return {label, [operation](Canvas& canvas, const RectF& box) {
            Show(canvas, box, CombinePaths(Flower(), Ring(), operation));
          }};
}

SheetCell Changed(const QString& label, void (*change)(VectorPath&)) {
  return {label, [change](Canvas& canvas, const RectF& box) {
            VectorPath path = Flower();
            path.Append(Ring());
            change(path);
            Show(canvas, box, std::move(path));
          }};
}

const SheetEntry entry("paths", [] {
  return Sheet{{{Combined("unite", PathOperation::Unite), Combined("intersect", PathOperation::Intersect),
                 Combined("subtract", PathOperation::Subtract), Combined("exclude", PathOperation::Exclude)},
                {Changed("flatten", [](VectorPath& path) { path.Flatten(); }),
                 Changed("outline", [](VectorPath& path) { path.WindingOutline(); }),
                 Changed("widen", [](VectorPath& path) { path.Widen(Pen(0xFF000000, 4)); }),
                 Changed("warp", [](VectorPath& path) {
                   // The source rectangle encloses both shapes; the four points are where its
                   // corners go.
                   path.Warp({0, 0, 90, 60}, {20, 0}, {70, 10}, {0, 60}, {90, 50});
                 })}}};
});

}  // namespace
