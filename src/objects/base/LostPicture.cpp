#include "objects/base/LostPicture.h"

void DrawEmptyFrame(Canvas& canvas, const RectF& box) {
  canvas.Fill(box, SolidBrush{0xFFFFFFFF});
  VectorPath cross, frame;
  cross.AddLine({box.x, box.y}, {box.Right(), box.Bottom()});
  // Without a new figure the two diagonals would be joined by a line.
  cross.StartFigure();
  cross.AddLine({box.Right(), box.y}, {box.x, box.Bottom()});
  frame.AddRectangle(box);
  canvas.Stroke(cross, Pen(0xFFD0D0D0, 1));
  canvas.Stroke(frame, Pen(0xFF000000, 1));
}

void DrawLostPicture(Canvas& canvas, const RectF& box, const QString& file) {
  constexpr float kLargest = 16, kSmallest = 6;
  DrawEmptyFrame(canvas, box);
  const QString name = file.section(u'\\', -1);
  Font font;
  font.size = kLargest;
  // The name is measured at the largest size and scaled to the box: 80 wide in a box of 40 gives
  // 16 * 40 / 80 = 8. The result stays between 6 and 16.
  font.size = std::clamp(kLargest * box.width / MeasureText(font, name).width, kSmallest, kLargest);
  canvas.DrawText(name, font, box, SolidBrush{}, {TextAlign::Centre, TextAlign::Centre});
}
