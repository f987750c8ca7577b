#pragma once

#include "objects/base/DiagramObject.h"

// Parts of a group that were given a cast shadow or a reflection together stand on one ground: it falls from
// them as a whole, below their lowest edge. Each such part keeps the bounds of all of them on the page, which
// every edit brings up to date: parts with equal ones stand together, whatever else is in their group.
// Others, also all of older documents, stand for themselves.

// For parts that take it in this edit, which then gives them their bounds.
inline constexpr Rect kNewGround{0, 0, 1, 1};
// Of an object that stands for itself. Those of older documents don't even have that.
inline constexpr Rect kOwnGround{0, 0, 1, 0};

inline bool NeedsGround(const EffectStyle& effect) {
  return effect.m_effectKind == EffectKind::CastShadow || effect.m_effectKind == EffectKind::Reflection;
}

inline bool StandsInGroup(const CDiagramObject& object) {
  return object.IsGrouped() && !object.m_boundsOverrideRect.IsEmpty() && NeedsGround(object);
}

inline bool StandTogether(const CDiagramObject& a, const CDiagramObject& b) {
  return StandsInGroup(a) && StandsInGroup(b) && a.m_groupName == b.m_groupName &&
         a.m_boundsOverrideRect == b.m_boundsOverrideRect;
}

// The bounds of those that stand together, as the object's own points see them.
inline std::optional<RectF> GroupBox(const CDiagramObject& object) {
  if (!StandsInGroup(object)) return {};
  return ToFloat(object.m_boundsOverrideRect).MovedBy(-object.Origin().x, -object.Origin().y);
}

// Reflections of older documents are as strong below a transparent color as below a full one.
inline bool FadesReflection(const CDiagramObject& object) {
  return object.m_boundsOverrideRect == kOwnGround || StandsInGroup(object);
}

// One shadow of all parts. The lowest of them paints it, so that it lies below them all.
void DrawCastShadowOfGroup(Canvas& canvas, const CDiagramObject& object, const ObjectLookup& page);
