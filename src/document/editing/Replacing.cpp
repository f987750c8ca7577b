#include "document/editing/Replacing.h"

#include "objects/base/FillHandles.h"

int PlaceOf(const EditStep& step, const ObjectId& id) {
  const std::vector<ObjectPtr>& objects = step.Objects();
  return static_cast<int>(std::ranges::find(objects, id, &CDiagramObject::m_id) - objects.begin());
}

void TakeLook(CDiagramObject& heir, const CDiagramObject& object) {
  heir.Outline() = object.Outline();
  heir.Effect() = object.Effect();
  // Where a shadow or reflection falls from.
  heir.m_boundsOverrideRect = object.m_boundsOverrideRect;
  if (Kinds(Can::Effects).Has(heir.m_objectKind)) {
    static_cast<ThreeDStyle&>(heir) = object;
    // The outline is tilted already, and only curves are turned round an axis.
    if (object.IsTilted()) heir.m_threeDStyle = ThreeDStyle().m_threeDStyle;
    if (object.m_threeDMode == ThreeDMode::Revolve && object.m_objectKind != ObjectKind::Curve)
      heir.m_threeDMode = ThreeDMode::None;
  }
  const std::unique_ptr<CDiagramObject> turned = object.Clone();
  KeepFillTurned(*turned);
  heir.Fill() = turned->Fill();
  MoveFillBy(heir, object.Origin() - heir.Origin());
}
