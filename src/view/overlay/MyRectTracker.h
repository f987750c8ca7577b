#pragma once

#include <QCursor>
#include <QPainter>

#include "document/PlaceOnPage.h"

class CKaliqView;

// A rectangle of the page with eight handles that the mouse moves and resizes: around what is selected,
// around the page's clip rectangle, around a part of a picture. Handles have the same size on the screen at
// every zoom.
//
//   if (m_tracker.Press(event.at)) ...            the button went down on a handle or inside
//   m_tracker.Drag(event.at); Apply(m_tracker.GetRect());
//   m_tracker.Cancel();
class CMyRectTracker {
public:
  enum class Grip {
    None = -1,
    TopLeft,
    TopRight,
    BottomRight,
    BottomLeft,
    Top,
    Right,
    Bottom,
    Left,
    Inside,
  };
  // Where the handles stand, and their look.
  enum class Look {
    Centred,   // on corners and middles, for most objects
    Outside,   // for tables, so that the cells stay free
    ClipRect,  // black, inside a tinted area
  };

  explicit CMyRectTracker(const CKaliqView& view, Look look = Look::Centred) : m_view(&view), m_look(look) {}

  void SetRect(const Rect& rect) { m_rect = rect, m_turn = {}; }
  // The handles may stand round a turned frame; drags count in it as it is before the turn.
  void SetPlace(const PlaceOnPage& place) { m_rect = place.frame, m_turn = place.toPage; }
  // Corner handles keep the proportions of the frame, those in the middle of a side stretch it.
  void KeepProportions() { m_keepsProportions = true; }
  // The mouse takes handles only where they are painted, as something else shows right beside them.
  void KeepToSquares() { m_keepsToSquares = true; }
  // Left is never right of right, nor top below bottom, however the handles were dragged.
  Rect GetRect() const { return m_rect.Upright(); }
  // As it was when the drag began.
  const Rect& StartRect() const { return m_start; }

  Grip HitTest(PointF at) const;
  // A place of the page inside the rectangle, right at that handle.
  PointF InsideAt(Grip handle) const;
  // The arrow where nothing is hit.
  QCursor CursorAt(PointF at) const;

  // True when the point is on a handle or inside; then a drag begins.
  bool Press(PointF at);
  // Moves the rectangle from there, wherever the point is.
  void BeginMove(PointF at);
  void Drag(PointF at, bool keepsProportions = false);
  void Cancel();

  bool IsTracking() const { return m_grip != Grip::None; }
  // The drag changes the size, not only the place.
  bool IsResizing() const { return IsTracking() && m_grip != Grip::Inside; }

  void Draw(QPainter& painter) const;
  // Also of a line, whose box has no area.
  void DrawHandles(QPainter& painter) const;

private:
  PointF BeforeTurn(PointF at) const;

  const CKaliqView* m_view;
  Look m_look;
  QTransform m_turn;  // on the page
  Rect m_rect;
  Rect m_start;
  Point m_from;
  Grip m_grip = Grip::None;
  bool m_keepsProportions = false;
  bool m_keepsToSquares = false;
};
