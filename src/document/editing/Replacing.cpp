#include "document/editing/Replacing.h"

#include "objects/base/FillHandles.h"

int PlaceOf(const EditStep& step, const ObjectId& id) {
  const std::vector<ObjectPtr>& objects = step.Objects();
  return static_cast<int>(std::ranges::find(objects, id, &CDiagramObject::m_id) - objects.begin());
}

void TakeLook(CDiagramObject& heir, const CDiagramObject& object) {
  heir.Outline() = object.Outline();
  const std::unique_ptr<CDiagramObject> turned = object.Clone();
  KeepFillTurned(*turned);
  heir.Fill() = turned->Fill();
  heir.Effect() = object.Effect();
  MoveFillBy(heir, object.Origin() - heir.Origin());
}

void TakeTies(CDiagramObject& heir, const CDiagramObject& object) {
  // Connectors know what they join by its identifier.
  heir.m_id = object.m_id;
  heir.Link() = object.Link();
  heir.Group() = object.Group();
}

CDiagramObject& ReplaceObject(EditStep& step, const ObjectId& id, std::unique_ptr<CDiagramObject> heir) {
  TakeTies(*heir, *step.Find(id));
  const int place = PlaceOf(step, id);
  step.Remove(heir->m_id);
  return step.Insert(std::move(heir), place);
}
