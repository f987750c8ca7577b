#include "document/EditStep.h"

#include <algorithm>
#include <array>

#include <QObject>

#include "document/ObjectRecords.h"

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

bool IsUnchanged(const CDiagramObject& before, const CDiagramObject& after) {
  // Files know joined objects by their place only.
  return before.JoinedObjects() == after.JoinedObjects() && IsStoredAlike(before, after);
}

QString WhyOutOfReach(const PageState& page, const CDiagramObject& object) {
  if (!page.IsVisible(object)) return QObject::tr("Nothing was changed: the layer is hidden.");
  if (!page.IsSelectable(object)) return QObject::tr("Nothing was changed: the layer is locked.");
  return QObject::tr("Nothing was changed: the object is locked.");
}

}  // namespace

EditStep::EditStep(Page& page, QString name, EditReach reach)
    : m_page(page.GiveUpOpenStep()),
      m_name(std::move(name)),
      m_reach(reach),
      m_before(m_page.SharedState()),
      m_selectionBefore(m_page.Selected()),
      m_draft(*m_before) {
  m_page.m_openStep = this;
}

EditStep::~EditStep() { GiveUp(); }

void EditStep::Close() {
  m_isOpen = false;
  m_page.m_openStep = nullptr;
}

void EditStep::GiveUp() {
  if (!m_isOpen) return;
  Close();
  m_page.Show(m_before);
  m_page.Select(m_selectionBefore);
  if (!m_refusal.isEmpty()) m_page.TellRefusal(m_refusal);
}

bool EditStep::MayChange(const ObjectId& id) {
  const CDiagramObject* object = m_before->Find(id);
  // What the step added is its own.
  if (!object) return m_draft.Find(id);
  const bool isWithinReach = m_reach == EditReach::Everything || m_before->IsEditable(*object) ||
                             (m_reach == EditReach::WithLocked && m_before->IsSelectable(*object));
  if (!isWithinReach && m_refusal.isEmpty()) m_refusal = WhyOutOfReach(*m_before, *object);
  return isWithinReach;
}

std::vector<ObjectPtr> EditStep::Changeable(std::vector<ObjectPtr> objects) {
  std::erase_if(objects, [this](const ObjectPtr& object) { return !MayChange(object->m_id); });
  return objects;
}

CDiagramObject& EditStep::ModifyAny(const ObjectId& id) {
  if (CDiagramObject* refused = m_refused.value(id).get()) return *refused;
  const CDiagramObject* object = m_draft.Find(id);
  if (!object || MayChange(id)) return OpenForChange(id);
  return **m_refused.insert(id, object->Clone());
}

CDiagramObject& EditStep::OpenForChange(const ObjectId& id) {
  if (CDiagramObject* open = m_open.value(id)) return *open;
  ObjectPtr& place = m_draft.m_objects.at(static_cast<size_t>(m_draft.PositionOf(id)));
  std::shared_ptr<CDiagramObject> clone = place->Clone();
  place = clone;
  m_open.insert(id, clone.get());
  NoteChange();
  return *clone;
}

CDiagramObject& EditStep::Insert(std::unique_ptr<CDiagramObject> object, int position) {
  PageProperties& page = m_draft.m_properties;
  const std::shared_ptr<CDiagramObject> added = std::move(object);
  if (m_reach != EditReach::Everything) {
    const int layer = page.LayerForNewObjects();
    if (layer < 0) {
      m_refusal = QObject::tr("Nothing was added: all layers are hidden or locked.");
      return **m_refused.insert(added->m_id, added);
    }
    page.currentLayer = layer;
  }
  added->m_layerIndex = page.currentLayer;
  std::vector<ObjectPtr>& objects = m_draft.m_objects;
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
  const auto isGone = [&](const ObjectPtr& object) {
    return ids.contains(object->m_id) && MayChange(object->m_id);
  };
  if (std::erase_if(m_draft.m_objects, isGone) == 0) return;
  m_draft.IndexObjects();
  m_open.removeIf([this](const auto& open) { return !m_draft.Find(open.key()); });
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
      if (object->IsLinkedTo(*gone)) OpenForChange(object->m_id).ReleaseLinkTo(*gone);
  }
}

void EditStep::FollowJoined() {
  const auto hasChanged = [this](const ObjectId& id) { return m_open.contains(id) || !m_draft.Find(id); };
  for (size_t i = 0; i < m_draft.m_objects.size(); ++i) {
    const ObjectPtr object = m_draft.m_objects[i];
    const std::vector<ObjectId> joined = object->JoinedObjects();
    if (joined.empty()) continue;
    if (m_open.contains(object->m_id) || std::ranges::any_of(joined, hasChanged))
      OpenForChange(object->m_id).FollowJoined(m_draft);
  }
}

// What comes from elsewhere may have values that no file gives back, and a layer that nobody can see.
void EditStep::SettleAdded() {
  const PageProperties& page = m_draft.m_properties;
  for (CDiagramObject* object : std::as_const(m_open)) {
    if (m_before->Find(object->m_id)) continue;
    if (const ObjectRecord* record = FindObjectRecord(object->m_objectKind)) BringIntoRange(*record, *object);
    if (m_reach != EditReach::Everything && !page.IsOpenLayer(object->m_layerIndex))
      object->m_layerIndex = std::max(page.LayerForNewObjects(), 0);
  }
}

void EditStep::Show() {
  m_refused.clear();
  if (!m_changed) return;
  SettleAdded();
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
  m_refused.clear();
  m_draft = *m_before;
  m_changed = m_startedOver = true;
}

void EditStep::TakeOver(const Page& edited) {
  if (edited.SharedState() == m_before) return StartOver();
  m_open.clear();
  m_draft = edited.State();
  m_selection = edited.Selected();
  NoteChange();
}

void EditStep::NoteChange() {
  m_changed = true;
  m_startedOver = false;
}

// Objects that were changed into what they were before are those from before.
void EditStep::TakeBackWhatIsTheSame() {
  const std::vector<ObjectPtr>& before = m_before->m_objects;
  for (size_t i = 0; i < m_draft.m_objects.size(); ++i) {
    ObjectPtr& object = m_draft.m_objects[i];
    if (i < before.size() && before[i] == object) continue;
    const int position = m_before->PositionOf(object->m_id);
    if (position < 0) continue;
    const ObjectPtr& former = before[static_cast<size_t>(position)];
    if (former != object && IsUnchanged(*former, *object)) object = former;
  }
  const bool isAsBefore = m_draft.m_objects == before && m_draft.m_properties == m_before->m_properties;
  if (isAsBefore) m_page.Show(m_before);
}

bool EditStep::Commit() {
  if (!m_isOpen) return false;
  ReleaseLinksToRemoved();
  Show();
  TakeBackWhatIsTheSame();
  Close();
  if (m_page.SharedState() == m_before) {
    if (!m_refusal.isEmpty()) m_page.TellRefusal(m_refusal);
    return false;
  }
  m_page.Select(m_selection.value_or(m_page.Selected()));
  m_page.Record(
      {++m_page.m_editCount, m_name, m_before, m_page.SharedState(), m_selectionBefore, m_page.Selected()},
      m_joinsPrevious);
  return true;
}
