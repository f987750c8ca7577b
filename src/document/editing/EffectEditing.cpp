#include "document/editing/EffectEditing.h"

#include <cstdlib>

#include "document/editing/Editing.h"

namespace {

ShadowDirection DirectionOf(int offsetX, int offsetY) {
  if (offsetX > 0 && offsetY > 0) return ShadowDirection::BottomRight;
  if (offsetX < 0 && offsetY < 0) return ShadowDirection::TopLeft;
  if (offsetX > 0 && offsetY < 0) return ShadowDirection::TopRight;
  return ShadowDirection::BottomLeft;
}

}  // namespace

void ApplyShadowSettings(Page& page, const ShadowSettings& settings) {
  EditCurrent(page, "Shadow", kEffectKinds, [&](EffectStyle& effect) {
    const bool isSoft = settings.softEdge || settings.allRound;
    effect.m_effectKind = isSoft ? EffectKind::SoftShadow : EffectKind::FlatShadow;
    effect.m_shadowColor = settings.color;
    effect.m_shadowAlpha = static_cast<std::uint8_t>(std::clamp(settings.darkness, 0, 255));
    effect.m_shadowDarkness = settings.darkness;
    effect.m_shadowDirection =
        settings.allRound ? ShadowDirection::AllRound : DirectionOf(settings.offsetX, settings.offsetY);
    effect.m_effectOffsetX = std::abs(settings.offsetX);
    effect.m_effectOffsetY = std::abs(settings.offsetY);
  });
}

void RemoveShadow(Page& page) {
  EditCurrent(page, "No Shadow", kEffectKinds,
              [](EffectStyle& effect) { effect.m_effectKind = EffectKind::None; });
}

void SetShapeParameters(Page& page, const AdjustValues& values) {
  EditCurrent(page, "Shape Parameters", KindBits(ObjectKind::Shape),
              [&](CDiagramObject& object) { static_cast<CDrawObject&>(object).Adjust() = values; });
}
