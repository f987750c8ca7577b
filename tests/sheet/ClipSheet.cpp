#include "Sheet.h"

namespace {

const SheetEntry entry("clips", [] {
  const auto cell = [](ClipMode mode) {
    return [mode](Canvas& canvas, const RectF& box) {
      const CanvasState state(canvas);
      VectorPath left, right;
      left.AddEllipse({box.x + 5, box.y + 5, 60, 60});
      right.AddEllipse({box.x + 45, box.y + 5, 60, 60});
      canvas.Clip(left);
      canvas.Clip(right, mode);
      canvas.Fill(box, SolidBrush{0xFF3070C0});
    };
  };
  return Sheet{{{{"replace", cell(ClipMode::Replace)},
                 {"intersect", cell(ClipMode::Intersect)},
                 {"unite", cell(ClipMode::Unite)},
                 {"exclude", cell(ClipMode::Exclude)}}}};
});

}  // namespace
