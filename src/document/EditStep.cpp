#include "document/EditStep.h"

#include <algorithm>
#include <array>

#include "document/FieldTable.h"

namespace {

// Whether a file could keep the object where it is.
bool IsWithinReach(const CDiagramObject& object) {
  const auto isNear = [](double place) { return std::abs(place) <= kFarthestPlace; };
  const auto isNearPoint = [&](PointF point) { return isNear(point.x) && isNear(point.y); };
  const Rect& frame = object.m_rect;
  return std::ranges::all_of(std::array{frame.left, frame.top, frame.right, frame.bottom}, isNear) &&
         std::ranges::all_of(object.m_cornerHandles, isNearPoint) &&
         std::ranges::all_of(object.m_envelopePoints, isNearPoint);
}

}  // namespace

EditStep::EditStep(Page& page, QString name)
    : m_page(page.GiveUpOpenStep()),
      m_name(std::move(name)),
      m_before(m_page.SharedState()),
      m_selectionBefore(m_page.Selected()),
      m_draft(*m_before) {
  m_page.m_openStep = this;
}

EditStep::~EditStep() { GiveUp(); }

void EditStep::GiveUp() {
  if (!m_isOpen) return;
  m_isOpen = false;
  m_page.m_openStep = nullptr;
  m_page.Show(m_before);
  m_page.Select(m_selectionBefore);
}

CDiagramObject& EditStep::ModifyAny(const ObjectId& id) {
  if (CDiagramObject* open = m_open.value(id)) return *open;
  ObjectPtr& place = m_draft.m_objects.at(static_cast<size_t>(m_draft.PositionOf(id)));
  std::shared_ptr<CDiagramObject> clone = place->Clone();
  place = clone;
  m_open.insert(id, clone.get());
  NoteChange();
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
  NoteChange();
  return *added;
}

void EditStep::Remove(const QSet<ObjectId>& ids) {
  const auto isGone = [&](const ObjectPtr& object) { return ids.contains(object->m_id); };
  if (std::erase_if(m_draft.m_objects, isGone) == 0) return;
  for (const ObjectId& id : ids) m_open.remove(id);
  m_draft.IndexObjects();
  NoteChange();
}

void EditStep::Reorder(std::vector<ObjectPtr> order) {
  Q_ASSERT(order.size() == m_draft.m_objects.size());
  if (order == m_draft.m_objects) return;
  m_draft.m_objects = std::move(order);
  m_draft.IndexObjects();
  NoteChange();
}

PageProperties& EditStep::Properties() {
  NoteChange();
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

void EditStep::FollowJoined() {
  const auto hasChanged = [this](const ObjectId& id) { return m_open.contains(id) || !m_draft.Find(id); };
  for (size_t i = 0; i < m_draft.m_objects.size(); ++i) {
    const ObjectPtr object = m_draft.m_objects[i];
    const std::vector<ObjectId> joined = object->JoinedObjects();
    if (joined.empty()) continue;
    if (m_open.contains(object->m_id) || std::ranges::any_of(joined, hasChanged))
      ModifyAny(object->m_id).FollowJoined(m_draft);
  }
}

void EditStep::Show() {
  if (!m_changed) return;
  const auto isWithinReach = [](const CDiagramObject* object) { return IsWithinReach(*object); };
  if (!std::ranges::all_of(std::as_const(m_open), isWithinReach)) StartOver();
  for (CDiagramObject* object : std::as_const(m_open)) {
    object->CorrectValues();
    if (object->JoinedObjects().empty()) object->SettleOnPage();
  }
  FollowJoined();
  for (CDiagramObject* object : std::as_const(m_open)) object->SettleOnPage();
  m_open.clear();
  m_changed = false;
  if (m_isOpen) m_page.Show(m_startedOver ? m_before : std::make_shared<const PageState>(m_draft));
}

void EditStep::StartOver() {
  m_open.clear();
  m_draft = *m_before;
  m_changed = m_startedOver = true;
}

void EditStep::NoteChange() {
  m_changed = true;
  m_startedOver = false;
}

bool EditStep::Commit() {
  if (!m_isOpen) return false;
  ReleaseLinksToRemoved();
  Show();
  m_isOpen = false;
  m_page.m_openStep = nullptr;
  if (m_page.SharedState() == m_before) return false;
  m_page.Select(m_selection.value_or(m_page.Selected()));
  m_page.Record({m_name, m_before, m_page.SharedState(), m_selectionBefore, m_page.Selected()},
                m_joinsPrevious);
  return true;
}
