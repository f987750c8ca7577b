#pragma once

#include "objects/base/DiagramObject.h"

// Parts of a group that were given a cast shadow or a reflection together stand on one ground: it falls from
// the group as a whole, below its lowest edge. Each such part keeps the group's bounds, from its own left and
// top, which every edit of the group brings up to date. Others, also all of older documents, have none and
// stand for themselves.

inline bool StandsInGroup(const CDiagramObject& object) {
  return object.IsGrouped() && !object.m_boundsOverrideRect.IsEmpty() &&
         (object.m_effectKind == EffectKind::CastShadow || object.m_effectKind == EffectKind::Reflection);
}

// The bounds of that group, as the object's own points see them.
inline std::optional<RectF> GroupBox(const CDiagramObject& object) {
  if (!StandsInGroup(object)) return {};
  const RectF own = object.OwnBox();
  return ToFloat(object.m_boundsOverrideRect).MovedBy(own.x, own.y);
}

// One shadow of all parts. The lowest of them paints it, so that it lies below them all.
void DrawCastShadowOfGroup(Canvas& canvas, const CDiagramObject& object, const ObjectLookup& page);
