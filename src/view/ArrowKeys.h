#pragma once

#include <optional>

#include <QKeyEvent>

#include "platform/Geometry.h"

// An arrow key moves by one page unit; with Shift or Ctrl it moves the right or the bottom edge alone.
struct ArrowKey {
  int dx = 0;
  int dy = 0;
  bool resizes = false;
};

inline std::optional<ArrowKey> ArrowKeyOf(const QKeyEvent& event) {
  const bool resizes = event.modifiers() & (Qt::ShiftModifier | Qt::ControlModifier);
  switch (event.key()) {
    case Qt::Key_Left:
      return ArrowKey{-1, 0, resizes};
    case Qt::Key_Right:
      return ArrowKey{1, 0, resizes};
    case Qt::Key_Up:
      return ArrowKey{0, -1, resizes};
    case Qt::Key_Down:
      return ArrowKey{0, 1, resizes};
    default:
      return std::nullopt;
  }
}

// Never narrower than one unit.
inline Rect Nudged(const Rect& rect, const ArrowKey& arrow) {
  if (!arrow.resizes) return rect.MovedBy(arrow.dx, arrow.dy);
  return {rect.left, rect.top, std::max(rect.right + arrow.dx, rect.left + 1),
          std::max(rect.bottom + arrow.dy, rect.top + 1)};
}

class CKaliqView;

// Moves what is selected, or an edge of each object, whatever tool is in hand. False where the key or the
// selection has nothing to do with it.
bool NudgeSelection(CKaliqView& view, const QKeyEvent& event);
