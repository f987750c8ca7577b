#include "objects/base/WarpHandles.h"

#include <array>

namespace {

constexpr float kHandleSide = 8;

RectF HandleBox(PointF centre, float pixel) {
  return RectF{centre.x, centre.y, 0, 0}.Inflated(kHandleSide / 2 * pixel, kHandleSide / 2 * pixel);
}

template <class Points>
int HandleAt(const Points& handles, PointF point, float pixel) {
  for (size_t i = 0; i < handles.size(); ++i)
    if (HandleBox(handles[i], pixel).Contains(point)) return static_cast<int>(i);
  return -1;
}

// What is dragged to edit the corners: the corners themselves, or to skew the middles of the edges, clockwise
// from the top.
std::array<PointF, 4> CornerGrips(const WarpStyle& warp) {
  const auto& [topLeft, topRight, bottomLeft, bottomRight] = warp.m_cornerHandles;
  if (warp.m_cornerMode == CornerMode::Perspective) return warp.m_cornerHandles;
  return {Between(topLeft, topRight, 0.5f), Between(topRight, bottomRight, 0.5f),
          Between(bottomLeft, bottomRight, 0.5f), Between(topLeft, bottomLeft, 0.5f)};
}

}  // namespace

QTransform HandlesToPage(const CDiagramObject& object) {
  return QTransform::fromTranslate(object.Origin().x, object.Origin().y) * object.ToPage();
}

int HitTestCornerHandle(const CDiagramObject& object, PointF point, float pixel) {
  const PointF at = Mapped(HandlesToPage(object).inverted(), point);
  const int grip = HandleAt(CornerGrips(object), at, pixel);
  if (grip >= 0) return grip;
  // Corners that can't be dragged to skew are taken all the same: the arrow would resize the object by them.
  const int corner = HandleAt(object.m_cornerHandles, at, pixel);
  return corner < 0 ? -1 : corner + static_cast<int>(object.m_cornerHandles.size());
}

void MoveCornerHandle(CDiagramObject& object, int handle, PointF to) {
  if (handle < 0 || handle >= static_cast<int>(object.m_cornerHandles.size())) return;
  to = Mapped(HandlesToPage(object).inverted(), to);
  if (object.m_cornerMode != CornerMode::Skew) {
    object.m_cornerHandles[handle] = to;
    return;
  }
  // The edge slides along itself, its middle below the mouse.
  constexpr std::array<std::array<int, 2>, 4> kEdges{{{0, 1}, {1, 3}, {2, 3}, {0, 2}}};
  const bool isHorizontal = handle % 2 == 0;
  const PointF distance = to - CornerGrips(object)[handle];
  for (const int corner : kEdges[handle])
    object.m_cornerHandles[corner] += isHorizontal ? PointF{distance.x, 0} : PointF{0, distance.y};
}

void DrawCornerFrame(Canvas& canvas, const CDiagramObject& object, float pixel) {
  const auto& [topLeft, topRight, bottomLeft, bottomRight] = object.m_cornerHandles;
  VectorPath frame;
  frame.AddPolygon(std::array{topLeft, topRight, bottomRight, bottomLeft});
  for (const PointF grip : CornerGrips(object)) frame.AddRectangle(HandleBox(grip, pixel));
  const auto addLine = [&](PointF from, PointF to) {
    frame.StartFigure();
    frame.AddLine(from, to);
  };
  constexpr int kGridCells = 8;
  for (int i = 1; i < kGridCells; ++i) {
    const float t = static_cast<float>(i) / kGridCells;
    addLine(Between(topLeft, topRight, t), Between(bottomLeft, bottomRight, t));
    addLine(Between(topLeft, bottomLeft, t), Between(topRight, bottomRight, t));
  }
  Pen pen(0xFF0080FF, pixel);
  pen.dashes = Dashes::kDot;
  const CanvasState state(canvas);
  canvas.Transform(HandlesToPage(object));
  canvas.Stroke(frame, pen);
}

int HitTestEnvelopeHandle(const CDiagramObject& object, PointF point, float pixel) {
  return HandleAt(object.m_envelopePoints, Mapped(HandlesToPage(object).inverted(), point), pixel);
}

bool HasEnvelopeHandle(EnvelopeMode mode, int handle) {
  const bool isCorner = handle % 2 == 0, isRight = handle == 2 || handle == 4;
  return !isCorner || mode == EnvelopeMode::Free || (mode == EnvelopeMode::Straight && isRight);
}

void MoveEnvelopeHandle(CDiagramObject& object, int handle, PointF to) {
  if (handle < 0 || handle >= static_cast<int>(object.m_envelopePoints.size())) return;
  to = Mapped(HandlesToPage(object).inverted(), to);
  auto& points = object.m_envelopePoints;
  if (object.m_envelopeMode == EnvelopeMode::Free) {
    points[handle] = to;
  } else if (handle == 1 || handle == 5) {
    points[handle].y = to.y;
  } else if (handle == 3 || handle == 7) {
    points[handle].x = to.x;
  } else if (HasEnvelopeHandle(object.m_envelopeMode, handle)) {
    // The right side moves as a whole and stays as high as the left one.
    const float height = points[6].y - points[0].y;
    const float top = handle == 2 ? to.y : to.y - height;
    points[2] = {to.x, top};
    points[4] = {to.x, top + height};
    points[3] = {to.x, top + height / 2};
  }
}
