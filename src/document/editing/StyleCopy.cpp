#include "document/editing/StyleCopy.h"

#include <ranges>

#include "document/Selecting.h"
#include "document/editing/Editing.h"

namespace {

constexpr Kinds kLenders = Can::LendStyle, kOutlines = Can::Reshape;

bool GoTogether(ObjectKind source, ObjectKind target) {
  return kLenders.Has(source) && (source == target || (kOutlines.Has(source) && kOutlines.Has(target)));
}

// Brings places from one frame to the same places in another.
class FrameMapping {
public:
  FrameMapping(const RectF& from, const RectF& to)
      : m_from(from),
        m_to(to),
        m_scaleX(Ratio(to.width, from.width)),
        m_scaleY(Ratio(to.height, from.height)) {}

  // Both count from origins of their own.
  PointF operator()(PointF point, PointF fromOrigin = {}, PointF toOrigin = {}) const {
    point = point + fromOrigin;
    return PointF{m_to.x + (point.x - m_from.x) * m_scaleX, m_to.y + (point.y - m_from.y) * m_scaleY} -
           toOrigin;
  }
  float Length(float length) const { return length * std::sqrt(m_scaleX * m_scaleY); }

private:
  static float Ratio(float to, float from) { return from > 0 && to > 0 ? to / from : 1; }

  RectF m_from;
  RectF m_to;
  float m_scaleX;
  float m_scaleY;
};

void TakeFill(const CDiagramObject& source, CDiagramObject& target) {
  const bool windingFill = target.m_windingFill;
  target.Fill() = source.Fill();
  // How the outline's overlaps count is a matter of the outline.
  target.m_windingFill = windingFill;
  const FrameMapping map(ToFloat(source.m_rect), ToFloat(target.m_rect));
  for (PointF* handle : {&target.m_fillHandleStart, &target.m_fillHandleEnd, &target.m_midpointHandle1,
                         &target.m_midpointHandle2})
    if (source.m_fillAxisPlaced || IsPlaced(*handle)) *handle = map(*handle);
  if (IsPlaced(source.m_radialSpotCentre))
    target.m_radialSpotCentre = map(source.m_radialSpotCentre, source.Origin(), target.Origin());
  target.m_radialSpotRadius = map.Length(source.m_radialSpotRadius);
}

}  // namespace

bool HasStyleToCopy(const CDiagramObject& object) { return kLenders.Has(object.m_objectKind); }

bool ApplyPickedStyle(const CDiagramObject& source, CDiagramObject& target) {
  const ObjectKind kind = target.m_objectKind;
  if (!GoTogether(source.m_objectKind, kind)) return false;
  target.m_outlineWidth = source.m_outlineWidth;
  target.m_dashStyle = source.m_dashStyle;
  target.m_outlineColor = source.m_outlineColor;
  target.m_noOutline = source.m_noOutline;
  TakeFill(source, target);
  const EffectStyle before = target.Effect();
  target.Effect() = source.Effect();
  target.m_isLettering = before.m_isLettering;
  // From how far a solid is seen, and where a spiral begins, is a matter of their own size.
  if (target.m_threeDMode != ThreeDMode::None || target.m_repeatKind == RepeatKind::Spiral)
    target.m_growth = before.m_growth;
  if (kOutlines.Has(kind)) target.Contour() = source.Contour();
  if (kind != ObjectKind::Curve && kind != ObjectKind::Symbol) target.m_cornerMode = source.m_cornerMode;
  if (source.m_objectKind == kind) target.TakeOwnStyle(source);
  return true;
}

void ApplyStyleToSelection(Page& page, const CDiagramObject& source) {
  EditStep step(page);
  std::vector<ObjectPtr> objects = page.SelectedObjects();
  std::erase_if(objects, [&](const ObjectPtr& object) {
    return !GoTogether(source.m_objectKind, object->m_objectKind);
  });
  for (CDiagramObject* object : step.ModifyAll(objects)) ApplyPickedStyle(source, *object);
  step.Select(Selection{});
  if (!step.Commit()) page.SelectNone();
}

const CDiagramObject* FindTakerAt(const PageState& page, PointF at, float reach, const ObjectTest& canTake) {
  const ObjectPtr meant = FindObjectAt(page, at, reach);
  const CDiagramObject* taker = nullptr;
  for (const ObjectPtr& object : page.Objects() | std::views::reverse) {
    if (!page.IsEditable(*object) || !canTake(*object)) continue;
    const float near = object == meant ? reach : 0;
    if (!IsHitAt(page, *object, at, near) || (taker && !object->ShowsAt(at, near))) continue;
    taker = object.get();
    if (taker->ShowsAt(at, near)) break;
  }
  return taker;
}

void ApplyStyleAt(Page& page, const CDiagramObject& source, PointF at, float reach) {
  const CDiagramObject* target = FindTakerAt(page.State(), at, reach, [&](const CDiagramObject& object) {
    return GoTogether(source.m_objectKind, object.m_objectKind);
  });
  if (!target) return;
  EditStep step(page);
  ApplyPickedStyle(source, step.Modify(target->m_id));
  step.Commit();
}
