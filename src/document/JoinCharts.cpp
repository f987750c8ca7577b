#include "document/JoinCharts.h"

#include "document/EditStep.h"
#include "objects/chart/GraphObject.h"

std::shared_ptr<const PageState> JoinCharts(std::shared_ptr<const PageState> page, const JoinedIds& named) {
  std::vector<std::pair<ObjectId, ObjectId>> joined;
  for (const ObjectPtr& object : page->Objects()) {
    if (object->m_objectKind != ObjectKind::Chart) continue;
    const Rect frame = static_cast<const CGraphObject&>(*object).dataTableFrame;
    const ObjectId name = named.value(object->m_id)[0];
    const auto table = std::ranges::find_if(page->Objects(), [&](const ObjectPtr& other) {
      return other->m_objectKind == ObjectKind::Table &&
             (name.isEmpty() ? other->m_rect == frame : other->m_id == name);
    });
    if (table != page->Objects().end()) joined.emplace_back(object->m_id, (*table)->m_id);
  }
  if (joined.empty()) return page;
  Page edited(page);
  EditStep step(edited, EditReach::Everything);
  for (const auto& [chart, table] : joined) step.Modify<CGraphObject>(chart).dataTable = table;
  step.Commit();
  return edited.SharedState();
}
