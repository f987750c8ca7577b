#include "document/EditStep.h"

EditStep::EditStep(Page& page, QString name)
    : m_page(page),
      m_name(std::move(name)),
      m_before(page.SharedState()),
      m_selectionBefore(page.Selected()),
      m_draft(*m_before) {}

EditStep::~EditStep() {
  if (m_committed) return;
  m_page.Show(m_before);
  m_page.Select(m_selectionBefore);
}

CDiagramObject& EditStep::ModifyAny(const ObjectId& id) {
  if (CDiagramObject* open = m_open.value(id)) return *open;
  ObjectPtr& place = m_draft.m_objects.at(static_cast<size_t>(m_draft.PositionOf(id)));
  std::shared_ptr<CDiagramObject> clone = place->Clone();
  place = clone;
  m_open.insert(id, clone.get());
  m_changed = true;
  return *clone;
}

CDiagramObject& EditStep::Insert(std::unique_ptr<CDiagramObject> object, int position) {
  object->m_layerIndex = m_draft.m_properties.currentLayer;
  std::vector<ObjectPtr>& objects = m_draft.m_objects;
  const std::shared_ptr<CDiagramObject> added = std::move(object);
  if (position < 0 || position >= static_cast<int>(objects.size())) {
    m_draft.m_positions.insert(added->m_id, static_cast<int>(objects.size()));
    objects.push_back(added);
  } else {
    objects.insert(objects.begin() + position, added);
    m_draft.IndexObjects();
  }
  m_open.insert(added->m_id, added.get());
  m_changed = true;
  return *added;
}

void EditStep::Remove(const QSet<ObjectId>& ids) {
  const auto isGone = [&](const ObjectPtr& object) { return ids.contains(object->m_id); };
  if (std::erase_if(m_draft.m_objects, isGone) == 0) return;
  for (const ObjectId& id : ids) m_open.remove(id);
  m_draft.IndexObjects();
  m_changed = true;
}

void EditStep::Reorder(std::vector<ObjectPtr> order) {
  Q_ASSERT(order.size() == m_draft.m_objects.size());
  if (order == m_draft.m_objects) return;
  m_draft.m_objects = std::move(order);
  m_draft.IndexObjects();
  m_changed = true;
}

PageProperties& EditStep::Properties() {
  m_changed = true;
  return m_draft.m_properties;
}

void EditStep::ReleaseLinksToRemoved() {
  std::vector<const CDiagramObject*> removed;
  for (const ObjectPtr& object : m_before->Objects())
    if (!m_draft.Find(object->m_id)) removed.push_back(object.get());
  if (removed.empty()) return;
  for (const ObjectPtr& object : std::vector(m_draft.m_objects)) {
    if (!object->HasLinks()) continue;
    for (const CDiagramObject* gone : removed)
      if (object->IsLinkedTo(*gone)) ModifyAny(object->m_id).ReleaseLinkTo(*gone);
  }
}

void EditStep::Show() {
  if (!m_changed) return;
  for (CDiagramObject* object : std::as_const(m_open)) {
    object->CorrectValues();
    object->SettleOnPage();
  }
  m_open.clear();
  m_changed = false;
  m_page.Show(std::make_shared<const PageState>(m_draft));
}

void EditStep::StartOver() {
  m_open.clear();
  m_draft = *m_before;
  m_changed = false;
  m_page.Show(m_before);
}

bool EditStep::Commit() {
  ReleaseLinksToRemoved();
  Show();
  m_committed = true;
  if (m_page.SharedState() == m_before) return false;
  m_page.Select(m_selection.value_or(m_page.Selected()));
  m_page.Record({m_name, m_before, m_page.SharedState(), m_selectionBefore, m_page.Selected()});
  return true;
}
