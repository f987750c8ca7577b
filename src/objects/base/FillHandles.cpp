#include <numbers>

#include "objects/base/DiagramObject.h"

namespace {

constexpr float kEndSide = 16;
constexpr float kEndInnerSide = 12;
constexpr float kMidpointSide = 8;
// Within this distance an end takes over the other's coordinate, so that an axis can be made exactly upright.
constexpr float kSnapDistance = 3;

struct FillHandle {
  int number;
  PointF centre;
  float side;
  Argb color;
  bool isEnd = false;

  RectF Box(float length) const { return {centre.x - length / 2, centre.y - length / 2, length, length}; }
};

bool IsLinear(const FillStyle& fill) { return fill.m_fillKind == FillKind::LinearGradient; }
bool HasStops(const FillStyle& fill) { return fill.m_gradientStyle == GradientStyle::kMultiStop; }
int StopCount(const FillStyle& fill) {
  return std::clamp(fill.m_gradientStops.count, 0, GradientStops::kCapacity);
}

// Stops count from the start of a linear gradient, from the end of every other.
PointF FirstStop(const FillStyle& fill) {
  return IsLinear(fill) ? fill.m_fillHandleStart : fill.m_fillHandleEnd;
}
PointF LastStop(const FillStyle& fill) {
  return IsLinear(fill) ? fill.m_fillHandleEnd : fill.m_fillHandleStart;
}

// In the order in which they are tried below the mouse.
std::vector<FillHandle> HandlesOf(const FillStyle& fill) {
  std::vector<FillHandle> handles;
  if (HasStops(fill)) {
    const GradientStops& stops = fill.m_gradientStops;
    const int count = StopCount(fill);
    for (int i = 0; i < count; ++i) {
      const bool isEnd = i == 0 || i == count - 1;
      const float position = i == 0 ? 0 : isEnd ? 1 : stops.positions[i];
      handles.push_back(
          {i + 1, Between(FirstStop(fill), LastStop(fill), position), kEndSide, stops.colors[i], isEnd});
    }
    return handles;
  }
  handles = {{1, fill.m_fillHandleStart, kEndSide, ToArgb(fill.m_secondColor, fill.m_secondAlpha), true},
             {2, fill.m_fillHandleEnd, kEndSide, ToArgb(fill.m_fillColor, fill.m_gradientAlpha), true},
             {3, fill.m_midpointHandle1, kMidpointSide, 0xFF0000FF}};
  if (IsLinear(fill)) handles.push_back({4, fill.m_midpointHandle2, kMidpointSide, 0xFFFF0000});
  return handles;
}

PointF Snapped(PointF point, PointF to) {
  if (std::abs(point.x - to.x) <= kSnapDistance) point.x = to.x;
  if (std::abs(point.y - to.y) <= kSnapDistance) point.y = to.y;
  return point;
}

// Of the part that a point takes of the axis, seen from one end. It never reaches the other.
float PartOfAxis(PointF from, PointF point, float length) {
  const float part = length > 0 ? Distance(from, point) / length : 0;
  return part > 1 ? 0.99f : part;
}

void DragStop(FillStyle& fill, int handle, PointF to) {
  const int count = StopCount(fill);
  PointF& first = IsLinear(fill) ? fill.m_fillHandleStart : fill.m_fillHandleEnd;
  PointF& last = IsLinear(fill) ? fill.m_fillHandleEnd : fill.m_fillHandleStart;
  if (handle == 1)
    first = Snapped(to, last);
  else if (handle == count)
    last = Snapped(to, first);
  else if (handle < count)
    fill.m_gradientStops.positions[handle - 1] = PartOfAxis(first, to, Distance(first, last));
}

void DragMidpoint(FillStyle& fill, PointF& midpoint, int& percent, PointF to) {
  const PointF start = fill.m_fillHandleStart, end = fill.m_fillHandleEnd;
  const float length = Distance(start, end);
  if (length == 0) return;
  const auto within = [](float at, float a, float b) {
    return std::clamp(at, std::min(a, b), std::max(a, b));
  };
  if (start.y == end.y)
    midpoint = {within(to.x, start.x, end.x), start.y};
  else if (start.x == end.x)
    midpoint = {start.x, within(to.y, start.y, end.y)};
  else
    midpoint = Between(end, start, PartOfAxis(end, to, length));
  percent = Truncate(100 * Distance(midpoint, start) / length);
}

void DragTwoColours(FillStyle& fill, int handle, PointF to) {
  if (handle == 3) DragMidpoint(fill, fill.m_midpointHandle1, fill.m_gradientMidPoint, to);
  if (handle == 4) DragMidpoint(fill, fill.m_midpointHandle2, fill.m_gradientMidBlend, to);
  if (handle > 2) return;
  if (handle == 1)
    fill.m_fillHandleStart = Snapped(to, fill.m_fillHandleEnd);
  else
    fill.m_fillHandleEnd = Snapped(to, fill.m_fillHandleStart);
  const auto onAxis = [&](int percent) {
    return Between(fill.m_fillHandleStart, fill.m_fillHandleEnd, static_cast<float>(percent) / 100);
  };
  fill.m_midpointHandle1 = onAxis(fill.m_gradientMidPoint);
  fill.m_midpointHandle2 = onAxis(fill.m_gradientMidBlend);
}

// Whole degrees from 0 to 359, clockwise from the right.
int DirectionOf(PointF from, PointF to) {
  const double degrees = std::atan2(to.y - from.y, to.x - from.x) * 180 / std::numbers::pi;
  constexpr double kRounding = 1e-4;
  return Truncate(degrees < 0 ? degrees + 360 + kRounding : degrees + kRounding) % 360;
}

}  // namespace

void CDiagramObject::InitFillHandles() {
  const PointF start = m_fillHandleStart, end = m_fillHandleEnd;
  if (start.x != -1 && start.y != -1 && end.x != -1 && end.y != -1) return;
  const RectF box = ToFloat(m_rect);
  const PointF centre = box.Centre();
  constexpr float kBeyondEdge = 8;
  if (IsLinear(*this)) {
    const double reach = std::hypot(box.width, box.height) / 2 + kBeyondEdge;
    const double angle = m_gradientAngle * std::numbers::pi / 180;
    const PointF half{static_cast<float>(reach * std::cos(angle)),
                      static_cast<float>(reach * std::sin(angle))};
    m_fillHandleStart = centre - half;
    m_fillHandleEnd = centre + half;
  } else {
    m_fillHandleStart =
        centre + PointF{box.width * m_gradientFocusOffsetX / 2, box.height * m_gradientFocusOffsetY / 2};
    m_fillHandleEnd = {box.Right() + kBeyondEdge, centre.y};
    m_radialSpotRadius = Distance(m_fillHandleStart, m_fillHandleEnd);
    m_radialSpotCentre = m_fillHandleStart - Origin();
  }
  m_midpointHandle1 = m_midpointHandle2 = Between(m_fillHandleStart, m_fillHandleEnd, 0.5f);
}

int CDiagramObject::HitTestFillHandle(PointF point) const {
  for (const FillHandle& handle : HandlesOf(*this))
    if (handle.Box(handle.side).Contains(point)) return handle.number;
  return 0;
}

void CDiagramObject::DragFillHandle(int handle, PointF to) {
  if (handle <= 0) return;
  if (HasStops(*this))
    DragStop(*this, handle, to);
  else
    DragTwoColours(*this, handle, to);
  m_gradientAngle = DirectionOf(m_fillHandleStart, m_fillHandleEnd);
  m_radialSpotCentre = m_fillHandleStart - Origin();
  m_radialSpotRadius = Distance(m_fillHandleStart, m_fillHandleEnd);
}

void CDiagramObject::SetFillHandleColor(int handle, ColorRef color, int alpha) {
  alpha = std::clamp(alpha, 0, 255);
  if (HasStops(*this)) {
    if (handle <= 0 || handle > StopCount(*this)) return;
    m_gradientStops.colors[handle - 1] = ToArgb(color, alpha);
    m_gradientStops.alphas[handle - 1] = static_cast<float>(alpha);
  } else if (handle == 1) {
    m_secondColor = color;
    m_secondAlpha = static_cast<std::uint8_t>(alpha);
  } else if (handle == 2) {
    m_fillColor = color;
    m_gradientAlpha = static_cast<std::uint8_t>(alpha);
  }
}

void CDiagramObject::DrawFillHandles(Canvas& canvas, int grabbed) const {
  const Pen blue(0xFF0000FF, 1), black(0xFF000000, 2);
  VectorPath axis;
  axis.AddLine(m_fillHandleStart, m_fillHandleEnd);
  canvas.Stroke(axis, blue);
  for (const FillHandle& handle : HandlesOf(*this)) {
    VectorPath square;
    square.AddRectangle(handle.Box(handle.side));
    canvas.Fill(square, SolidBrush{handle.color});
    if (handle.isEnd) square.AddRectangle(handle.Box(kEndInnerSide));
    canvas.Stroke(square, handle.number == grabbed ? black : blue);
  }
  if (m_fillKind != FillKind::RadialSpot) return;
  const float radius = Distance(m_fillHandleStart, m_fillHandleEnd);
  VectorPath circle;
  circle.AddEllipse(RectF{m_fillHandleStart.x, m_fillHandleStart.y, 0, 0}.Inflated(radius, radius));
  Pen grey(0xFF606060, 0.5f);
  grey.dashes = Dashes::kDash;
  canvas.Stroke(circle, grey);
}
