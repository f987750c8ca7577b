#include "view/overlay/MyRectTracker.h"

#include <algorithm>
#include <array>

#include <QLineF>

#include "view/KaliqView.h"

namespace {

using Grip = CMyRectTracker::Grip;

// Which edges a handle moves, and where it stands along the box: 0 left or top, 1 middle, 2 right or bottom.
struct HandleRow {
  int column;
  int row;
  Qt::CursorShape cursor;
};
constexpr std::array<HandleRow, 8> kHandles{{
    {0, 0, Qt::SizeFDiagCursor},
    {2, 0, Qt::SizeBDiagCursor},
    {2, 2, Qt::SizeFDiagCursor},
    {0, 2, Qt::SizeBDiagCursor},
    {1, 0, Qt::SizeVerCursor},
    {2, 1, Qt::SizeHorCursor},
    {1, 2, Qt::SizeVerCursor},
    {0, 1, Qt::SizeHorCursor},
}};

// Sizes in pixels of the view.
constexpr int kHandleSize = 5;
constexpr int kClipHandleSize = 8;
// How far from a handle's centre the mouse still takes it, but for the inside: most of that is there to be
// moved by.
constexpr double kReach = 5;
constexpr double kInwards = 0.2;
// How far from its line a rectangle is still taken by it.
constexpr double kEdge = 3;
// Handles would cover the whole inside of a box smaller than that, by which it is moved: they stand so far
// outside that the mouse takes none of them there. A low or narrow one keeps those at its two ends.
constexpr double kSmallBox = 16;
constexpr double kOutOfReach = kReach + 1;

constexpr QRgb kHandleFill = 0xFF0094D2;
constexpr QRgb kHandleOutline = 0xFF005C84;
constexpr QRgb kClipHandle = 0xFF000000;

double HandleSize(CMyRectTracker::Look look) {
  return look == CMyRectTracker::Look::ClipRect ? kClipHandleSize : kHandleSize;
}

// How far the handles stand outside the centred place.
double Outwards(CMyRectTracker::Look look) {
  switch (look) {
    case CMyRectTracker::Look::Outside:
      return kHandleSize / 2.0;
    case CMyRectTracker::Look::ClipRect:
      return -kClipHandleSize / 2.0;
    default:
      return 0;
  }
}

QPointF HandleCentre(const QRectF& box, const HandleRow& handle, CMyRectTracker::Look look) {
  const auto out = [look](double length) { return length < kSmallBox ? kOutOfReach : Outwards(look); };
  const double across = out(box.width()), down = out(box.height());
  const QRectF outer = box.adjusted(-across, -down, across, down);
  return {outer.left() + outer.width() * handle.column / 2, outer.top() + outer.height() * handle.row / 2};
}

}  // namespace

PointF CMyRectTracker::BeforeTurn(PointF at) const { return Mapped(m_turn.inverted(), at); }

Grip CMyRectTracker::HitTest(PointF at) const {
  if (m_rect == Rect{}) return Grip::None;
  const QRectF box = m_view->ToDeviceRect(GetRect());
  const QPointF point = m_view->ToDevice(BeforeTurn(at));
  // Painted on whole pixels.
  const double square = (HandleSize(m_look) + 1) / 2;
  const auto isTooFarIn = [&](int place, double fromStart, double side) {
    const double inwards = place == 0 ? fromStart : place == 2 ? side - fromStart : 0;
    return inwards > std::max(square - Outwards(m_look), side * kInwards);
  };
  Grip grip = Grip::None;
  // Beside small boxes they stand close to one another.
  double nearest = m_keepsToSquares ? square : std::max(kReach, square);
  for (const HandleRow& handle : kHandles) {
    const QPointF way = point - HandleCentre(box, handle, m_look);
    const double distance = std::max(std::abs(way.x()), std::abs(way.y()));
    if (distance > nearest || (distance == nearest && grip != Grip::None) ||
        isTooFarIn(handle.column, point.x() - box.left(), box.width()) ||
        isTooFarIn(handle.row, point.y() - box.top(), box.height()))
      continue;
    nearest = distance;
    grip = static_cast<Grip>(&handle - kHandles.data());
  }
  if (grip != Grip::None) return grip;
  return box.adjusted(-kEdge, -kEdge, kEdge, kEdge).contains(point) ? Grip::Inside : Grip::None;
}

PointF CMyRectTracker::InsideAt(Grip handle) const {
  const auto [column, row, cursor] = kHandles[static_cast<size_t>(handle)];
  const RectF frame = ToFloat(GetRect());
  const float edge = m_view->PageLength(2);
  const RectF box = frame.Inflated(-std::min(edge, frame.width / 4), -std::min(edge, frame.height / 4));
  return Mapped(m_turn, {box.x + box.width * static_cast<float>(column) / 2,
                         box.y + box.height * static_cast<float>(row) / 2});
}

QCursor CMyRectTracker::CursorAt(PointF at) const {
  const Grip grip = IsTracking() ? m_grip : HitTest(at);
  if (grip == Grip::None) return Qt::ArrowCursor;
  if (grip == Grip::Inside) return Qt::SizeAllCursor;
  const HandleRow& handle = kHandles[static_cast<size_t>(grip)];
  if (m_turn.isIdentity()) return handle.cursor;
  // The one whose arrows point most nearly the way that the handle goes.
  const QLineF way(m_turn.map(QPointF(0, 0)), m_turn.map(QPointF(handle.column - 1, handle.row - 1)));
  constexpr Qt::CursorShape kByAngle[] = {Qt::SizeHorCursor, Qt::SizeBDiagCursor, Qt::SizeVerCursor,
                                          Qt::SizeFDiagCursor};
  return kByAngle[qRound(way.angle() / 45) % 4];
}

void CMyRectTracker::BeginMove(PointF at) {
  m_start = m_rect = GetRect();
  m_from = Truncate(BeforeTurn(at));
  m_grip = Grip::Inside;
}

bool CMyRectTracker::Press(PointF at) {
  BeginMove(at);
  m_grip = HitTest(at);
  return IsTracking();
}

void CMyRectTracker::Drag(PointF at, bool keepsProportions) {
  const Point to = Truncate(BeforeTurn(at)), way{to.x - m_from.x, to.y - m_from.y};
  m_rect = m_start;
  if (m_grip == Grip::Inside) m_rect = m_start.MovedBy(way.x, way.y);
  if (!IsResizing()) return;
  const HandleRow& handle = kHandles[static_cast<size_t>(m_grip)];
  if (handle.column == 0) m_rect.left += way.x;
  if (handle.column == 2) m_rect.right += way.x;
  if (handle.row == 0) m_rect.top += way.y;
  if (handle.row == 2) m_rect.bottom += way.y;
  const bool isCorner = handle.column != 1 && handle.row != 1;
  if (!(m_keepsProportions || keepsProportions) || !isCorner || m_start.IsEmpty()) return;
  // By the place on the diagonal that is nearest to the hand.
  const double across = m_start.Width(), down = m_start.Height();
  const double scale = (std::abs(m_rect.Width()) * across + std::abs(m_rect.Height()) * down) /
                       (across * across + down * down);
  const int width = static_cast<int>(std::copysign(std::round(across * scale), m_rect.Width()));
  const int height = static_cast<int>(std::copysign(std::round(down * scale), m_rect.Height()));
  (handle.column == 0 ? m_rect.left : m_rect.right) =
      handle.column == 0 ? m_rect.right - width : m_rect.left + width;
  (handle.row == 0 ? m_rect.top : m_rect.bottom) =
      handle.row == 0 ? m_rect.bottom - height : m_rect.top + height;
}

void CMyRectTracker::Cancel() {
  if (IsTracking()) m_rect = m_start;
  m_grip = Grip::None;
}

void CMyRectTracker::Draw(QPainter& painter) const {
  const Rect rect = GetRect();
  if (rect.IsEmpty()) return;
  const QRectF box = m_view->ToDeviceRect(rect);
  if (m_look == Look::ClipRect) {
    painter.fillRect(box, QColor::fromRgba(0x50009C9C));
    painter.setPen(QColor::fromRgba(0xFF009C9C));
    painter.drawRect(box);
  }
  DrawHandles(painter);
}

void CMyRectTracker::DrawHandles(QPainter& painter) const {
  const QRectF box = m_view->ToDeviceRect(GetRect());
  const bool isClip = m_look == Look::ClipRect;
  const int size = isClip ? kClipHandleSize : kHandleSize;
  const QColor outline = QColor::fromRgba(isClip ? kClipHandle : kHandleOutline);
  for (const HandleRow& handle : kHandles) {
    QPointF centre = HandleCentre(box, handle, m_look);
    if (!m_turn.isIdentity()) centre = m_view->ToDevice(Mapped(m_turn, m_view->ToPage(centre)));
    const QRect square(qRound(centre.x() - size / 2.0), qRound(centre.y() - size / 2.0), size, size);
    painter.fillRect(square, outline);
    if (!isClip) painter.fillRect(square.adjusted(1, 1, -1, -1), QColor::fromRgba(kHandleFill));
  }
}
