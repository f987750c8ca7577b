#include <array>

#include "objects/base/FillPainter.h"
#include "objects/shape/ShapePainter.h"

namespace {

// The highlight's form, by m_glossShape.
VectorPath BandPath(int form, const RectF& band) {
  const auto [x, y, w, h] = band;
  const float round = std::min(w, h) / 2, right = x + w, bottom = y + h, middle = y + h / 2;
  VectorPath path;
  switch (form) {
    case 1:
      path.AddRectangle(band);
      break;
    case 2:
      path.AddArc({x, y, round, round}, 180, 90);
      path.AddArc({right - round, y, round, round}, 270, 90);
      path.AddArc({right - round, bottom - round, round, round}, 0, 90);
      path.AddArc({x, bottom - round, round, round}, 90, 90);
      break;
    case 3:
      path.AddEllipse(band.Inflated(-w / 4, 0));
      break;
    case 4:
      path.AddArc({x, y, round, round}, 90, 180);
      path.AddArc({right - round, y, round, round}, 270, 180);
      break;
    case 5:
      path.AddArc({x, y - h / 2, w, h}, 0, 180);
      break;
    case 6: {
      std::vector<PointF> waves;
      for (int j = 1; j <= 8; ++j)
        waves.push_back({x + w * static_cast<float>(j) / 8, j % 2 == 1 ? bottom : middle});
      path.AddLine({x, y}, {x, middle});
      path.AddCurve(waves);
      path.AddLine({right, bottom}, {right, y});
      break;
    }
    case 7:
    case 9: {
      const float first = form == 7 ? y : bottom, second = form == 7 ? bottom : y;
      path.AddLine({x, y}, {x, middle});
      path.AddBezier({x, middle}, {x + w / 4, first}, {x + 3 * w / 4, second}, {right, middle});
      path.AddLine({right, bottom}, {right, y});
      break;
    }
    case 8:
      path.AddLine({right, y}, {x, y});
      path.AddLine({x, y}, {x, y + 3 * h / 4});
      path.AddArc({x, middle, w, h / 2}, 180, 180);
      break;
    default:
      break;
  }
  path.CloseFigure();
  return path;
}

}  // namespace

// The fill, a band of light over it, then the outline.
void PaintGloss(Canvas& canvas, const CDrawObject& shape) {
  const VectorPath outline = *shape.OutlinePath();
  PaintFillBelowStroke(canvas, shape, outline);
  if (shape.m_glossHeight <= 0) return;
  const RectF box = shape.OwnBox();
  const RectF band{box.x, box.y + static_cast<float>(shape.m_glossOffset), box.width,
                   static_cast<float>(shape.m_glossHeight)};
  VectorPath light = BandPath(shape.m_glossShape, band);
  light.Transform(shape.Turned());
  {
    const CanvasState state(canvas);
    canvas.Clip(outline, ClipMode::Intersect);
    canvas.Fill(light,
                LinearGradientBrush(band.Inflated(0, 8 * shape.m_growth), 90,
                                    {{0, ToArgb(shape.m_fillColor, shape.m_glossAlpha)}, {1, 0xFFFFFFFF}}));
  }
  if (!shape.m_noOutline) canvas.Stroke(outline, Pen(ToArgb(shape.m_outlineColor), shape.m_outlineWidth));
}
