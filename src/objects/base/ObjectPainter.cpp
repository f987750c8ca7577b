#include "objects/base/DiagramObject.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/GroupGround.h"

namespace {

constexpr int kGatherAllPartners = 5;

// What the clip link of that mode does to the area that may be painted; none for modes that don't clip.
std::optional<ClipMode> ClipModeOf(int linkMode) {
  switch (linkMode) {
    case 0:
      return ClipMode::Intersect;
    case 1:
      return ClipMode::Intersect;
    case 2:
      return ClipMode::Unite;
    case 4:
      return ClipMode::Exclude;
    case kGatherAllPartners:
      return ClipMode::Exclude;
    default:
      return {};
  }
}

}  // namespace

void CDiagramObject::ClipToLinkedObject(Canvas& canvas, const ObjectLookup& page) const {
  constexpr int kClipping = 1;
  if (!m_linked || m_linkName.isEmpty() || (m_linkMode == 0 && m_linkRole == kClipping)) return;
  const std::optional<ClipMode> mode = ClipModeOf(m_linkMode);
  if (!mode) return;
  VectorPath partners;
  for (const ObjectPtr& object : page.Objects()) {
    if (object.get() == this || !object->m_linked || object->m_linkName != m_linkName) continue;
    VectorPath outline = *object->OutlinePath();
    outline.Translate(object->Origin().x, object->Origin().y);
    partners.Append(outline);
    if (m_linkMode != kGatherAllPartners) break;
  }
  // Without a partner nothing is hidden.
  if (partners.PointCount() >= 2) canvas.Clip(partners, *mode);
}

void CDiagramObject::Draw(Canvas& canvas, const ObjectLookup& page) const {
  const CanvasState state(canvas);
  ClipToLinkedObject(canvas, page);
  if (PaintsOutline())
    canvas.Translate(Origin().x, Origin().y);
  else
    canvas.Transform(ToPage());
  // Cast shadows and reflections lie on the ground, below all copies.
  if (m_effectKind == EffectKind::CastShadow || m_effectKind == EffectKind::Reflection)
    return DrawEffect(canvas, page);
  const RectF seen = canvas.VisibleArea();
  ForEachCopy([&](const CDiagramObject& copy) { copy.DrawEffect(canvas, page); }, &seen);
}

void CDiagramObject::DrawEffect(Canvas& canvas, const ObjectLookup& page) const {
  switch (m_effectKind) {
    case EffectKind::Blur:
      DrawBlurEffect(canvas, *this, *OutlinePath());
      return;
    case EffectKind::InnerShadow:
      FillShape(canvas);
      return;
    case EffectKind::OutlineOnly:
      DrawOutline(canvas);
      return;
    case EffectKind::CastShadow:
      if (StandsInGroup(*this))
        DrawCastShadowOfGroup(canvas, *this, page);
      else
        DrawCastShadow(canvas, *this);
      break;
    case EffectKind::Reflection:
      DrawReflection(canvas, *this);
      break;
    default:
      break;
  }
  const RectF seen = canvas.VisibleArea();
  ForEachCopy([&](const CDiagramObject& copy) { copy.Render(canvas, page); }, &seen);
}
