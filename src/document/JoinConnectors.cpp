#include "document/JoinConnectors.h"

#include <map>

#include "document/EditStep.h"
#include "objects/connector/Connector.h"

std::shared_ptr<const PageState> JoinConnectors(std::shared_ptr<const PageState> page,
                                                const JoinedIds& named) {
  std::vector<const CConnector*> joining;
  for (const ObjectPtr& object : page->Objects()) {
    if (object->m_objectKind != ObjectKind::Connector) continue;
    const auto& connector = static_cast<const CConnector&>(*object);
    const auto isJoined = [](const ConnectorEnd& end) { return end.frame != Rect{}; };
    if (std::ranges::any_of(connector.m_ends, isJoined)) joining.push_back(&connector);
  }
  if (joining.empty()) return page;

  const auto key = [](const Rect& rect) { return std::tuple(rect.left, rect.top, rect.right, rect.bottom); };
  std::map<decltype(key({})), const CDiagramObject*> byBounds;
  // The topmost of several with the same bounds is the one that a connector takes.
  for (const ObjectPtr& object : page->Objects())
    if (object->TakesConnectors()) byBounds[key(object->GetBoundRect())] = object.get();

  Page joined(page);
  EditStep step(joined, EditReach::Everything);
  for (const CConnector* stored : joining) {
    auto& connector = step.Modify<CConnector>(stored->m_id);
    for (const size_t end : {0, 1}) {
      const Rect frame = std::exchange(connector.m_ends[end].frame, {});
      if (frame == Rect{}) continue;
      // Our own files tell which object it is, others only where it lies.
      const CDiagramObject* object = page->Find(named.value(stored->m_id)[end]);
      if (const auto found = byBounds.find(key(frame)); !object && found != byBounds.end())
        object = found->second;
      if (object) connector.JoinWhereItStands(end, *object);
    }
  }
  step.Show();
  // The lines end at the objects again, so their labels stand right already.
  for (const CConnector* stored : joining)
    step.Modify<CConnector>(stored->m_id).m_labelRect = stored->m_labelRect;
  step.Commit();
  return joined.SharedState();
}
