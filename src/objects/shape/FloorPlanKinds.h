#pragma once

#include "objects/shape/DrawObject.h"

// A room with walls around its floor.
inline bool IsRoom(const CDiagramObject& object) {
  constexpr int kLast = 3;
  const auto* shape = dynamic_cast<const CDrawObject*>(&object);
  return shape && shape->m_family == ShapeFamily::Walls && shape->m_subKind <= kLast;
}

// A door, window or opening: it lies on a wall and shows the floor in its place.
inline bool IsWallOpening(const CDiagramObject& object) {
  constexpr int kFirst = 10, kLast = 29;
  const auto* shape = dynamic_cast<const CDrawObject*>(&object);
  return shape && shape->m_family == ShapeFamily::Walls && shape->m_subKind >= kFirst &&
         shape->m_subKind <= kLast;
}
