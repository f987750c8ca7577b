#pragma once

#include "objects/base/DiagramObject.h"

// The m_effectVariant of soft shadows that fall to one side. Those of older documents have others: they are
// softer than they fall far, and so surround the object.
constexpr int kShadowToOneSide = 20;

inline bool FallsToOneSide(const CDiagramObject& object) {
  return object.m_effectKind == EffectKind::SoftShadow && object.m_effectVariant == kShadowToOneSide &&
         object.m_shadowDirection != ShadowDirection::AllRound;
}
