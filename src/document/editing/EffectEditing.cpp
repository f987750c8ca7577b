#include "document/editing/EffectEditing.h"

#include <array>
#include <cstdlib>

#include "document/editing/Editing.h"
#include "objects/base/GroupGround.h"
#include "objects/base/SoftShadow.h"
#include "objects/curve/CurveTable.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapePainter.h"

namespace {

ShadowDirection DirectionOf(int offsetX, int offsetY) {
  if (offsetY < 0) return offsetX < 0 ? ShadowDirection::TopLeft : ShadowDirection::TopRight;
  return offsetX > 0 ? ShadowDirection::BottomRight : ShadowDirection::BottomLeft;
}

EffectKind BevelKindOf(int style) {
  using enum EffectKind;
  constexpr std::array kKinds{None,           BevelSoftEdge, BevelRelief,      BevelInnerShadow,
                              None,           BevelRing,     BevelReliefPlate, BevelShadowPlate,
                              BevelSideFaces, BevelSideFaces};
  return style > 0 && style < static_cast<int>(kKinds.size()) ? kKinds[style] : None;
}

// For what lies on the ground below an object: parts of a group that take it together stand on one.
template <class Change>
void EditOnGround(Page& page, Change change) {
  EditStep step(page);
  const std::vector<ObjectPtr> objects = MeantObjects(page, Can::Shadow);
  QHash<QString, int> parts;
  for (const ObjectPtr& object : objects)
    if (object->IsGrouped()) ++parts[object->m_groupName];
  for (CDiagramObject* object : step.ModifyAll(objects)) {
    change(*object);
    object->m_boundsOverrideRect = parts.value(object->m_groupName) > 1 ? kNewGround : kOwnGround;
  }
  step.Commit();
}

void SetSize(EffectStyle& effect, int size) { effect.m_effectOffsetX = effect.m_effectOffsetY = size; }

}  // namespace

bool CanThrowShadow(const CDiagramObject& object) {
  // Only curves are turned round an axis.
  const bool isSolid =
      object.m_threeDMode == ThreeDMode::Extrusion || object.m_threeDMode == ThreeDMode::SteppedBlend ||
      (object.m_threeDMode == ThreeDMode::Revolve && object.m_objectKind == ObjectKind::Curve);
  return Kinds(Can::Shadow).Has(object.m_objectKind) && !IsOfFloorPlan(object) && !isSolid;
}

void ApplyShadowSettings(Page& page, const ShadowSettings& settings) {
  EditSelected(page, CanThrowShadow, [&](EffectStyle& effect) {
    const bool isSoft = settings.softEdge || settings.allRound,
               wasSoft = effect.m_effectKind == EffectKind::SoftShadow;
    const auto way = [&effect] {
      return std::tuple(effect.m_shadowDirection, effect.m_effectOffsetX, effect.m_effectOffsetY);
    };
    const auto before = way();
    effect.m_effectKind = isSoft ? EffectKind::SoftShadow : EffectKind::FlatShadow;
    effect.m_shadowColor = settings.color;
    effect.m_shadowAlpha = static_cast<std::uint8_t>(std::clamp(settings.darkness, 0, 255));
    effect.m_shadowDarkness = settings.darkness;
    effect.m_shadowDirection =
        settings.allRound ? ShadowDirection::AllRound : DirectionOf(settings.offsetX, settings.offsetY);
    effect.m_effectOffsetX = std::abs(settings.offsetX);
    effect.m_effectOffsetY = std::abs(settings.offsetY);
    // One of an older document keeps its form while only its colour changes.
    if (isSoft && !settings.allRound && (!wasSoft || way() != before))
      effect.m_effectVariant = kShadowToOneSide;
  });
}

bool CanRemoveShadow(const CDiagramObject& object) {
  return object.m_effectKind != EffectKind::None && Kinds(Can::Shadow).Has(object.m_objectKind);
}

void RemoveShadow(Page& page) {
  EditSelected(page, CanRemoveShadow, [](EffectStyle& effect) { effect.m_effectKind = EffectKind::None; });
}

bool HasInside(const CDiagramObject& object) {
  if (const auto* shape = dynamic_cast<const CDrawObject*>(&object)) return HasInside(*shape);
  if (const auto* curve = dynamic_cast<const CCurveObject*>(&object)) return HasInside(*curve);
  return true;
}

static bool TakesEffectInside(const CDiagramObject& object) {
  return Kinds(Can::Shadow).Has(object.m_objectKind) && HasInside(object);
}

void ApplyInnerShadow(Page& page, const InnerShadowSettings& settings) {
  EditSelected(page, TakesEffectInside, [&](CDiagramObject& object) {
    object.m_effectKind = EffectKind::InnerShadow;
    object.m_effectVariant = settings.style;
    object.m_shadowColor = settings.color;
    SetSize(object, settings.size);
  });
}

void ApplyCastShadow(Page& page, const CastShadowSettings& settings) {
  EditOnGround(page, [&](EffectStyle& effect) {
    effect.m_effectKind = EffectKind::CastShadow;
    effect.m_effectVariant = settings.direction;
    effect.m_castShadowDarkness = settings.darkness;
    effect.m_shadowColor = settings.color;
    effect.m_effectOffsetX = settings.moveX;
    effect.m_effectOffsetY = settings.moveY;
    effect.m_castShadowScaleX = settings.scaleX;
    effect.m_castShadowScaleY = settings.scaleY;
  });
}

void ApplyReflection(Page& page, const ReflectionSettings& settings) {
  EditOnGround(page, [&](EffectStyle& effect) {
    effect.m_effectKind = EffectKind::Reflection;
    effect.m_effectVariant = settings.style;
  });
}

void ApplyBlurEffect(Page& page, const BlurSettings& settings) {
  EditSelected(page, Can::Effects, [&](EffectStyle& effect) {
    // That takes a blur off, and no other effect.
    if (settings.radius == 0) {
      if (effect.m_effectKind == EffectKind::Blur) effect.m_effectKind = EffectKind::None;
      return;
    }
    effect.m_effectKind = EffectKind::Blur;
    effect.m_effectVariant = settings.mode;
    SetSize(effect, settings.radius);
  });
}

void ApplyBevelEffect(Page& page, const BevelSettings& settings) {
  EditSelected(page, TakesEffectInside, [&](CDiagramObject& object) {
    // Symbols have one kind only.
    object.m_effectKind =
        object.m_objectKind == ObjectKind::Symbol ? EffectKind::BevelSoftEdge : BevelKindOf(settings.style);
    object.m_effectVariant = settings.style;
    object.m_shadowColor = settings.color;
    SetSize(object, settings.size);
    object.m_lightIntensity = settings.lightIntensity;
    object.m_lightAngle = settings.lightAngle;
    object.m_lightGradient = settings.lightGradient;
  });
}

void ApplyLens(Page& page) {
  constexpr float kMagnification = 2;
  EditSelected(page, ObjectKind::Shape, [](CDiagramObject& object) {
    auto& shape = static_cast<CDrawObject&>(object);
    shape.m_lensOn = true;
    shape.m_lensScale = kMagnification;
  });
}

void ChangeShapeParameters(Page& page, const std::function<void(AdjustValues&)>& change) {
  const auto* shown = ShownObject<CDrawObject>(page, ObjectKind::Shape);
  if (!shown) return;
  const auto isAlike = [family = shown->m_family, subKind = shown->m_subKind](const CDiagramObject& object) {
    const auto& shape = static_cast<const CDrawObject&>(object);
    return shape.m_family == family && shape.m_subKind == subKind;
  };
  EditSelected(page, {ObjectKind::Shape, isAlike},
               [&](CDiagramObject& object) { change(static_cast<CDrawObject&>(object).Adjust()); });
}
