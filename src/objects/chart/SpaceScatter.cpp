#include "objects/chart/ChartCanvas.h"

namespace {

constexpr Argb kFloor = 0xFFC4C4C4, kWall = 0xFFE1E1E1, kGrid = 0xFF808080;
constexpr int kSteps = 5;

// A room seen from above one corner: x runs along its front left edge, z along its front right one. All three
// coordinates go from 0 to 1.
class SpacePainter {
public:
  explicit SpacePainter(ChartCanvas& canvas);
  void Paint();

private:
  PointF At(float x, float height, float z) const;
  void DrawRoom();
  // The face that two of the room's edges span, with its grid.
  void DrawFace(PointF corner, PointF first, PointF second, PointF opposite, Argb color);
  void DrawNumber(const ChartScale& scale, int step, PointF at, TextAlign align);
  void DrawNumbers();
  void DrawPoints();

  ChartCanvas& m_canvas;
  const ChartScale m_x;
  const ChartScale m_height;
  const ChartScale m_z;
  RectF m_box;
};

SpacePainter::SpacePainter(ChartCanvas& canvas)
    : m_canvas(canvas),
      m_x(CoordinateScale(canvas.settings, 0)),
      m_height(canvas.layout.scale),
      m_z(CoordinateScale(canvas.settings, 2)) {
  const Font font = ToFont(canvas.settings.axisLabelLetters);
  const float side = MeasureText(font, m_height.Text(m_height.top)).width + 4;
  const float line = MeasureText(font, QStringLiteral("0")).height;
  m_box = canvas.layout.frame.Inflated(-side, -line);
}

PointF SpacePainter::At(float x, float height, float z) const {
  // Corners of the floor as shares of the box, from its middle.
  constexpr PointF kLeft{-0.5f, 0.09f}, kFront{-0.08f, 0.45f}, kRight{0.5f, 0.18f}, kBack{0, -0.09f};
  constexpr float kRoomHeight = 0.45f;
  const PointF floor = Between(Between(kLeft, kFront, x), Between(kBack, kRight, x), z);
  const PointF centre = m_box.Centre();
  return {centre.x + floor.x * m_box.width, centre.y + (floor.y - height * kRoomHeight) * m_box.height};
}

void SpacePainter::DrawFace(PointF corner, PointF first, PointF second, PointF opposite, Argb color) {
  m_canvas.PaintPolygon(
      std::array{corner, first, opposite, second}, SolidBrush{color},
      Pen(ToArgb(m_canvas.settings.axisColor), static_cast<float>(m_canvas.settings.axisLineWidth)));
  Pen grid(kGrid, 1);
  grid.dashes = Dashes::kDash;
  for (int i = 1; i < kSteps; ++i) {
    const float share = static_cast<float>(i) / kSteps;
    m_canvas.DrawLine(Between(corner, first, share), Between(second, opposite, share), grid);
    m_canvas.DrawLine(Between(corner, second, share), Between(first, opposite, share), grid);
  }
}

void SpacePainter::DrawRoom() {
  const CanvasPart name(m_canvas.canvas, "_2");
  const PointF back = At(0, 0, 1);
  DrawFace(back, At(0, 0, 0), At(0, 1, 1), At(0, 1, 0), kWall);
  DrawFace(back, At(1, 0, 1), At(0, 1, 1), At(1, 1, 1), kWall);
  DrawFace(back, At(0, 0, 0), At(1, 0, 1), At(1, 0, 0), kFloor);
}

void SpacePainter::DrawNumber(const ChartScale& scale, int step, PointF at, TextAlign align) {
  m_canvas.DrawText({scale.Text(scale.At(step)),
                     ToFont(m_canvas.settings.axisLabelLetters),
                     m_canvas.settings.axisLabelLetters.m_color,
                     {at.x, at.y, 0, 0},
                     {align, TextAlign::Centre}});
}

void SpacePainter::DrawNumbers() {
  const CanvasPart name(m_canvas.canvas, "_V");
  const Pen tick(ToArgb(m_canvas.settings.axisColor), 1);
  const float below = m_canvas.settings.axisLabelLetters.m_fontSize * 0.7f;
  const auto share = [](int step, const ChartScale& scale) {
    return static_cast<float>(step) / static_cast<float>(scale.steps);
  };
  for (int i = 0; i <= m_height.steps; ++i) {
    const PointF left = At(0, share(i, m_height), 0), right = At(1, share(i, m_height), 1);
    m_canvas.DrawLine(left, left - PointF{3, 0}, tick);
    m_canvas.DrawLine(right, right + PointF{3, 0}, tick);
    DrawNumber(m_height, i, left - PointF{3, 0}, TextAlign::Far);
    DrawNumber(m_height, i, right + PointF{3, 0}, TextAlign::Near);
  }
  // The corners belong to the numbers beside them.
  for (int i = 1; i < m_x.steps; ++i)
    DrawNumber(m_x, i, At(share(i, m_x), 0, 0) + PointF{0, below}, TextAlign::Far);
  for (int i = 1; i < m_z.steps; ++i)
    DrawNumber(m_z, i, At(1, 0, share(i, m_z)) + PointF{0, below}, TextAlign::Near);
}

void SpacePainter::DrawPoints() {
  const ChartSettings& chart = m_canvas.settings;
  for (int first = 0; first + 2 < chart.seriesCount; first += 3)
    for (int category = 0; category < chart.categoryCount; ++category) {
      const std::optional<double> x = m_canvas.Value(first, category),
                                  y = m_canvas.Value(first + 1, category),
                                  z = m_canvas.Value(first + 2, category);
      if (!x || !y || !z) continue;
      const auto share = [](const ChartScale& scale, double value) {
        return static_cast<float>(scale.Share(value));
      };
      const CanvasPart name(m_canvas.canvas, "", category, first);
      DrawChartMarker(m_canvas, first / 3, chart.series[first].color,
                      At(share(m_x, *x), share(m_height, *y), share(m_z, *z)));
    }
}

void SpacePainter::Paint() {
  DrawRoom();
  if (m_canvas.settings.seriesCount < 3) return;
  DrawNumbers();
  DrawPoints();
}

}  // namespace

void DrawSpaceScatter(ChartCanvas& canvas) { SpacePainter(canvas).Paint(); }
