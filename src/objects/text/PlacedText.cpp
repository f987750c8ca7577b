/*
 * Scales, measures and paints text that a layout has already placed. Measuring and painting share
 * one estimate of how far a piece's letters reach, so the test for visibility agrees with the
 * reported bounds.
 */
#include "objects/text/PlacedText.h"

#include "platform/About.h"
#include "platform/ToolkitGeometry.h"

namespace {

// Slanted and bold letters reach out of their boxes.
RectF ReachOf(const TextPiece& piece) {
  const RectF reach = piece.box.Inflated(piece.font.size, piece.font.size);
  if (piece.angle == 0) return reach;
  // The same pivot as in Paint(); the result is the upright rectangle around the turned one.
  const QTransform turn = About({piece.box.x, piece.box.y}, QTransform().rotate(piece.angle));
  return ToRectF(turn.mapRect(ToQRectF(reach)));
}

}  // namespace

void PlacedText::Enlarge(float growth, PointF corner) {
  const auto enlarge = [&](RectF& box) {
    // Only the position takes the corner: with growth 2 and corner 5, x 10 becomes 25 and width 30
    // becomes 60.
    box = {corner.x + growth * box.x, corner.y + growth * box.y, growth * box.width, growth * box.height};
  };
  for (TextPiece& piece : pieces) {
    enlarge(piece.box);
    // These are lengths too, so they grow with the box; the angle stays.
    piece.font.size *= growth;
    piece.format.widerBlanks *= growth;
    piece.format.widerLetters *= growth;
  }
  std::ranges::for_each(rules, enlarge);
}

RectF PlacedText::Bounds() const {
  if (pieces.empty()) return {};
  RectF bounds = ReachOf(pieces.front());
  for (const TextPiece& piece : pieces) bounds = bounds.United(ReachOf(piece));
  return bounds;
}

void PlacedText::Paint(Canvas& canvas, std::optional<Argb> color) const {
  const RectF visible = canvas.VisibleArea();
  const auto isVisible = [&](const RectF& reach) {
    return reach.x < visible.Right() && visible.x < reach.Right() && reach.y < visible.Bottom() &&
           visible.y < reach.Bottom();
  };
  for (const TextPiece& piece : pieces) {
    // Pieces for empty lines paint nothing, though Bounds() counts them.
    if (piece.text.isEmpty() || !isVisible(ReachOf(piece))) continue;
    const SolidBrush brush{color.value_or(piece.color)};
    if (piece.angle == 0) {
      canvas.DrawText(piece.text, piece.font, piece.box, brush, piece.format);
      continue;
    }
    const CanvasState state(canvas);
    canvas.Rotate(piece.angle, {piece.box.x, piece.box.y});
    canvas.DrawText(piece.text, piece.font, piece.box, brush, piece.format);
  }
  // Rules have no colour of their own: black unless one is given.
  for (const RectF& rule : rules) canvas.Fill(rule, SolidBrush{color.value_or(0xFF000000)});
}
