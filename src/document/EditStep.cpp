#include "document/EditStep.h"

#include <algorithm>
#include <array>
#include <atomic>
#include <map>
#include <span>
#include <tuple>

#include <QObject>

#include "document/ObjectRecords.h"
#include "document/PlanOrder.h"
#include "objects/base/GroupGround.h"
#include "objects/chart/ChartDataTable.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"
#include "platform/Parallel.h"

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

// A frame follows its words with every edit, but not when a file is opened: documents stay as they were
// saved.
bool Settle(CDiagramObject& object, const PageState& before, int pageWidth) {
  if (!IsWithinReach(object)) return false;
  if (auto* art = dynamic_cast<CTextArtObject*>(&object))
    if (const auto* former = dynamic_cast<const CTextArtObject*>(before.Find(object.m_id)))
      art->FollowWords(*former, pageWidth);
  object.CorrectValues();
  if (object.m_objectKind == ObjectKind::Text) {
    auto& text = static_cast<CTextObject&>(object);
    if (const CDiagramObject* former = before.Find(object.m_id);
        former && former->m_objectKind == ObjectKind::Text)
      text.KeepLinesWhole(static_cast<const CTextObject&>(*former), pageWidth);
    text.GrowToText();
  }
  return IsWithinReach(object);
}

bool IsUnchanged(const ObjectPtr& before, const ObjectPtr& after) {
  if (before == after) return true;
  // Files know joined objects by their place only.
  return before->m_id == after->m_id && before->JoinedObjects() == after->JoinedObjects() &&
         IsStoredAlike(*before, *after);
}

// Objects are mostly gone through in drawing order: then the next one is the one above, without a search.
int PositionOf(const PageState& page, const CDiagramObject& object, int previous) {
  const auto next = static_cast<size_t>(previous + 1);
  const std::vector<ObjectPtr>& objects = page.Objects();
  return next < objects.size() && objects[next].get() == &object ? previous + 1
                                                                 : page.PositionOf(object.m_id);
}

// The bounds of parts whose shadows or reflections fall from them as a whole, as far as their group has
// members that are open or gone, for each part that keeps others.
std::vector<std::pair<ObjectId, Rect>> ChangedGrounds(const PageState& page,
                                                      const QHash<ObjectId, CDiagramObject*>& open,
                                                      bool hasRemoved) {
  QSet<QString> changed;
  for (const CDiagramObject* object : open)
    if (object->IsGrouped()) changed.insert(object->m_groupName);
  if (changed.isEmpty() && !hasRemoved) return {};
  const auto groundOf = [](const CDiagramObject& object) {
    const Rect& ground = object.m_boundsOverrideRect;
    return std::tuple(object.m_groupName, ground.left, ground.top, ground.right, ground.bottom);
  };
  std::vector<const CDiagramObject*> parts;
  std::map<decltype(groundOf(*parts.front())), Rect> bounds;
  for (const ObjectPtr& object : page.Objects()) {
    if (!StandsInGroup(*object) || !(hasRemoved || changed.contains(object->m_groupName))) continue;
    parts.push_back(object.get());
    Rect& all = bounds[groundOf(*object)];
    all = all.United(object->SeenFrame());
  }
  std::vector<std::pair<ObjectId, Rect>> grounds;
  for (const CDiagramObject* part : parts)
    if (const Rect& all = bounds[groundOf(*part)]; all != part->m_boundsOverrideRect)
      grounds.emplace_back(part->m_id, all);
  return grounds;
}

// A thread more is worth it from so many objects on.
constexpr int kObjectGrain = 100;

// Those in which names or numbers are others than before.
std::vector<CGraphObject*> ChangedCharts(const PageState& before,
                                         const QHash<ObjectId, CDiagramObject*>& open) {
  std::vector<CGraphObject*> charts;
  for (CDiagramObject* object : open) {
    if (object->m_objectKind != ObjectKind::Chart) continue;
    auto* chart = static_cast<CGraphObject*>(object);
    const ChartData& data = *chart;
    const auto* former = static_cast<const CGraphObject*>(before.Find(chart->m_id));
    if (former && data != static_cast<const ChartData&>(*former)) charts.push_back(chart);
  }
  return charts;
}

}  // namespace

EditStep::EditStep(Page& page, EditReach reach)
    : m_page(page.GiveUpOpenStep()),
      m_reach(reach),
      m_before(m_page.SharedState()),
      m_selectionBefore(m_page.Selected()),
      m_draft(*m_before) {
  // Nobody who is told that a step was given up may begin another.
  Q_ASSERT(!m_page.m_openStep);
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
  TellRefused(false);
}

void EditStep::TellRefused(bool hasChanged) {
  if (m_leftOut.isEmpty()) return;
  const QString what = hasChanged
                           ? QObject::tr("Left as before: %1 of the objects, as ").arg(m_leftOut.size())
                           : QObject::tr("Nothing was changed: ");
  m_page.TellRefusal(what + m_whyLeftOut);
}

bool EditStep::MayChange(const ObjectId& id) {
  const CDiagramObject* object = m_before->Find(id);
  // What the step added is its own.
  return object ? MayChangeFormer(*object) : m_draft.Find(id) != nullptr;
}

bool EditStep::IsInReach(const CDiagramObject& object) const {
  return m_reach == EditReach::Everything || m_before->IsEditable(object) ||
         (m_reach == EditReach::WithLocked && m_before->IsSelectable(object));
}

bool EditStep::MayChangeFormer(const CDiagramObject& object) {
  const bool isInReach = IsInReach(object);
  if (!isInReach) Refuse(object);
  return isInReach;
}

void EditStep::Refuse(const CDiagramObject& object, const CDiagramObject* heldBy) {
  if (m_leftOut.isEmpty())
    m_whyLeftOut = heldBy ? m_before->WhyNotEditable(*heldBy, QObject::tr("a part of the group"))
                          : m_before->WhyNotEditable(object, QObject::tr("the object"));
  m_leftOut.insert(object.m_id);
}

std::vector<ObjectPtr> EditStep::Changeable(std::vector<ObjectPtr> objects) {
  // Of groups that stay as they are, the part that holds them.
  QHash<QString, const CDiagramObject*> held;
  if (std::ranges::any_of(objects, &CDiagramObject::IsGrouped, &ObjectPtr::operator*))
    for (const ObjectPtr& object : m_before->Objects())
      if (object->IsGrouped() && !IsInReach(*object)) held.insert(object->m_groupName, object.get());

  int position = -1;
  std::erase_if(objects, [&](const ObjectPtr& object) {
    position = PositionOf(*m_before, *object, position);
    if (position < 0) return !MayChange(object->m_id);
    const CDiagramObject& former = *m_before->m_objects[static_cast<size_t>(position)];
    const CDiagramObject* holder = former.IsGrouped() ? held.value(former.m_groupName) : nullptr;
    if (holder) Refuse(former, holder);
    return holder || !MayChangeFormer(former);
  });
  return objects;
}

std::vector<CDiagramObject*> EditStep::ModifyAll(const std::vector<ObjectPtr>& objects) {
  struct Copy {
    size_t index;
    size_t place;
    std::shared_ptr<CDiagramObject> object = {};
  };
  std::vector<Copy> copies;
  copies.reserve(objects.size());
  const std::vector<ObjectPtr>& before = m_before->m_objects;
  int position = -1;
  for (size_t i = 0; i < objects.size(); ++i) {
    position = PositionOf(m_draft, *objects[i], position);
    const auto place = static_cast<size_t>(position);
    const bool isAsBefore = position >= 0 && place < before.size() && before[place] == objects[i] &&
                            m_draft.m_objects[place] == objects[i];
    if (isAsBefore && MayChangeFormer(*objects[i])) copies.push_back({i, place});
  }
  ParallelFor(static_cast<int>(copies.size()), kObjectGrain, [&](int begin, int end) {
    for (Copy& copy : std::span(copies).subspan(static_cast<size_t>(begin), static_cast<size_t>(end - begin)))
      copy.object = objects[copy.index]->Clone();
  });

  std::vector<CDiagramObject*> modified(objects.size());
  m_open.reserve(m_open.size() + static_cast<qsizetype>(copies.size()));
  for (Copy& copy : copies) {
    modified[copy.index] = copy.object.get();
    m_open.insert(copy.object->m_id, copy.object.get());
    m_draft.m_objects[copy.place] = std::move(copy.object);
  }
  if (!copies.empty()) NoteChange();
  // What this step has changed already, and what is out of reach.
  for (size_t i = 0; i < objects.size(); ++i)
    if (!modified[i]) modified[i] = &ModifyAny(objects[i]->m_id);
  return modified;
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

CDiagramObject& EditStep::Add(std::unique_ptr<CDiagramObject> object) {
  PageProperties& page = m_draft.m_properties;
  if (m_reach != EditReach::Everything) {
    const int layer = page.LayerForNewObjects();
    if (layer < 0) throw NowhereToAdd();
    page.currentLayer = layer;
  }
  object->m_layerIndex = page.currentLayer;
  return Append(std::move(object));
}

CDiagramObject& EditStep::AddBeside(const ObjectId& id, std::vector<ObjectId> Neighbours::*side,
                                    std::unique_ptr<CDiagramObject> object) {
  const CDiagramObject* other = m_draft.Find(id);
  if (!other) return Add(std::move(object));
  // One that waits itself has no place yet.
  if (!m_before->Find(id)) SettleNeighbours();
  object->m_layerIndex = other->m_layerIndex;
  (m_neighbours[id].*side).push_back(object->m_id);
  return Append(std::move(object));
}

void EditStep::SettleNeighbours() {
  if (m_neighbours.isEmpty()) return;
  QSet<ObjectId> waiting;
  for (const Neighbours& each : std::as_const(m_neighbours))
    for (const auto& side : {each.below, each.above}) waiting.unite(QSet(side.begin(), side.end()));
  std::vector<ObjectPtr> order;
  order.reserve(m_draft.m_objects.size());
  const auto add = [&](const std::vector<ObjectId>& side) {
    for (const ObjectId& id : side)
      order.push_back(m_draft.m_objects[static_cast<size_t>(m_draft.PositionOf(id))]);
  };
  for (const ObjectPtr& object : m_draft.m_objects) {
    if (waiting.contains(object->m_id)) continue;
    const auto neighbours = m_neighbours.constFind(object->m_id);
    if (neighbours != m_neighbours.cend()) add(neighbours->below);
    order.push_back(object);
    if (neighbours != m_neighbours.cend()) add(neighbours->above);
  }
  m_neighbours.clear();
  m_draft.m_objects = std::move(order);
  m_draft.IndexObjects();
}

const std::vector<ObjectPtr>& EditStep::Objects() {
  SettleNeighbours();
  return m_draft.m_objects;
}

CDiagramObject& EditStep::Append(std::unique_ptr<CDiagramObject> object) {
  const std::shared_ptr<CDiagramObject> added = std::move(object);
  m_draft.m_positions.insert(added->m_id, static_cast<int>(m_draft.m_objects.size()));
  m_draft.m_objects.push_back(added);
  m_open.insert(added->m_id, added.get());
  m_added.push_back(added->m_id);
  NoteChange();
  return *added;
}

CDiagramObject& EditStep::Replace(const ObjectId& id, std::unique_ptr<CDiagramObject> heir) {
  heir->m_id = id;
  const int place = m_draft.PositionOf(id);
  if (place < 0 || !MayChange(id)) return **m_refused.insert(id, std::move(heir));
  ObjectPtr& former = m_draft.m_objects[static_cast<size_t>(place)];
  heir->m_name = former->m_name;
  heir->m_layerIndex = former->m_layerIndex;
  heir->Link() = former->Link();
  heir->Group() = former->Group();
  const std::shared_ptr<CDiagramObject> added = std::move(heir);
  former = added;
  m_open.insert(id, added.get());
  m_added.push_back(id);
  NoteChange();
  return *added;
}

void EditStep::MergeInto(const ObjectId& heir, const QSet<ObjectId>& ids) {
  for (const ObjectId& id : ids)
    if (MayChange(id)) m_heirs.insert(id, heir);
  Remove(ids);
}

void EditStep::Remove(const QSet<ObjectId>& ids) {
  SettleNeighbours();
  const auto isGone = [&](const ObjectPtr& object) {
    return ids.contains(object->m_id) && MayChange(object->m_id);
  };
  if (std::erase_if(m_draft.m_objects, isGone) == 0) return;
  m_hasRemoved = true;
  m_draft.IndexObjects();
  m_open.removeIf([this](const auto& open) { return !m_draft.Find(open.key()); });
  NoteChange();
}

void EditStep::Reorder(std::vector<ObjectPtr> order) {
  Q_ASSERT(order.size() == m_draft.m_objects.size());
  ArrangePlan(order, *m_before, {});
  if (order == m_draft.m_objects) return;
  m_draft.m_objects = std::move(order);
  m_draft.IndexObjects();
  NoteChange();
}

PageProperties& EditStep::Properties() {
  NoteChange();
  return m_draft.m_properties;
}

// Those that lost members, or came without them.
void EditStep::ReleaseBrokenTies() {
  QSet<QString> clips, blends, groups;
  const auto look = [&](const CDiagramObject& object) {
    if (object.m_linked) clips.insert(object.m_linkName);
    if (!object.m_blendName.isEmpty()) blends.insert(object.m_blendName);
    if (object.IsGrouped()) groups.insert(object.m_groupName);
  };
  for (const ObjectId& id : m_added)
    if (const CDiagramObject* object = m_draft.Find(id)) look(*object);
  if (m_hasRemoved)
    for (const ObjectPtr& object : m_before->Objects())
      if ((object->HasLinks() || object->IsGrouped()) && !m_draft.Find(object->m_id)) look(*object);
  if (clips.isEmpty() && blends.isEmpty() && groups.isEmpty()) return;

  QHash<QString, int> clipSizes, blendSizes, groupSizes;
  QSet<QString> framed;
  for (const ObjectPtr& object : m_draft.m_objects) {
    if (object->IsGrouped()) ++groupSizes[object->m_groupName];
    if (!object->m_blendName.isEmpty()) ++blendSizes[object->m_blendName];
    if (object->m_linked) ++clipSizes[object->m_linkName];
    // Those that are only tied together need none.
    if (object->m_linked && (object->m_linkRole == 1 || object->m_linkMode != 0))
      framed.insert(object->m_linkName);
  }
  const auto keepBroken = [](QSet<QString>& names, const QHash<QString, int>& sizes) {
    names.removeIf([&](const QString& name) { return sizes.value(name) > 1; });
  };
  clips.removeIf([&](const QString& clip) { return clipSizes.value(clip) > 1 && framed.contains(clip); });
  keepBroken(blends, blendSizes);
  keepBroken(groups, groupSizes);
  for (const ObjectPtr& object : std::vector(m_draft.m_objects)) {
    const bool leavesClip = object->m_linked && clips.contains(object->m_linkName);
    const bool leavesBlend = blends.contains(object->m_blendName);
    // A clip is a group, too.
    const bool leavesGroup =
        object->IsGrouped() &&
        (groups.contains(object->m_groupName) || (leavesClip && object->m_groupName == object->m_linkName));
    if (leavesClip) OpenForChange(object->m_id).LeaveClip();
    if (leavesBlend) OpenForChange(object->m_id).LeaveBlend();
    if (leavesGroup) OpenForChange(object->m_id).Group() = {};
  }
}

void EditStep::JoinHeirs(CDiagramObject& object) {
  const std::vector<ObjectId*> joins = object.Joins();
  for (size_t i = 0; i < joins.size(); ++i)
    if (const CDiagramObject* heir = m_draft.Find(m_heirs.value(*joins[i]))) object.JoinInstead(i, *heir);
}

void EditStep::FollowJoined() {
  // A text that grows round its picture takes along what is joined to it, also what lies below and came
  // before. Ties that run in a circle never come to rest.
  constexpr int kMostRounds = 5;
  QSet<ObjectId> moved;
  for (int round = 0; round == 0 || (round < kMostRounds && !moved.isEmpty()); ++round) {
    const QSet<ObjectId> before = std::exchange(moved, {});
    const auto takesAlong = [&](const ObjectId& id) {
      return round == 0 ? m_open.contains(id) || !m_draft.Find(id) : before.contains(id);
    };
    for (size_t i = 0; i < m_draft.m_objects.size(); ++i) {
      const std::vector<ObjectId> joined = m_draft.m_objects[i]->JoinedObjects();
      if (joined.empty()) continue;
      const ObjectId id = m_draft.m_objects[i]->m_id;
      const bool isOwnChange = round == 0 && m_open.contains(id);
      if (!isOwnChange && std::ranges::none_of(joined, takesAlong)) continue;
      CDiagramObject& object = OpenForChange(id);
      if (!m_heirs.isEmpty()) JoinHeirs(object);
      const Rect frame = object.m_rect;
      object.FollowJoined(m_draft);
      if (object.m_rect != frame) moved.insert(id);
    }
  }
  for (CDiagramObject* object : std::as_const(m_open))
    if (!StandsInGroup(*object) && object->m_boundsOverrideRect != Rect())
      object->m_boundsOverrideRect = NeedsGround(*object) ? kOwnGround : Rect();
  for (const auto& [id, ground] : ChangedGrounds(m_draft, m_open, m_hasRemoved))
    OpenForChange(id).m_boundsOverrideRect = ground;
  for (CDiagramObject* object : std::as_const(m_open)) object->SettleOnPage();
}

// What comes from elsewhere may have values that no file gives back, and a layer that nobody can see.
void EditStep::SettleAdded() {
  const PageProperties& page = m_draft.m_properties;
  ParallelFor(static_cast<int>(m_added.size()), kObjectGrain, [&](int begin, int end) {
    for (auto i = static_cast<size_t>(begin); i < static_cast<size_t>(end); ++i) {
      CDiagramObject* object = m_open.value(m_added[i]);
      if (!object) continue;
      BringIntoRange(*FindObjectRecord(object->m_objectKind), *object);
      if (m_reach != EditReach::Everything && !page.IsOpenLayer(object->m_layerIndex))
        object->m_layerIndex = std::max(page.LayerForNewObjects(), 0);
    }
  });
}

// False when a file couldn't keep one of them where it is.
bool EditStep::SettleOpen() {
  const std::vector<CDiagramObject*> open(m_open.cbegin(), m_open.cend());
  std::atomic<bool> isWithinReach = true;
  ParallelFor(static_cast<int>(open.size()), kObjectGrain, [&](int begin, int end) {
    for (int i = begin; i < end && isWithinReach; ++i) {
      CDiagramObject& object = *open[static_cast<size_t>(i)];
      if (!Settle(object, *m_before, m_page.m_size.x)) {
        isWithinReach = false;
        return;
      }
      if (object.JoinedObjects().empty()) object.SettleOnPage();
    }
  });
  return isWithinReach;
}

void EditStep::Show() {
  m_refused.clear();
  if (!m_changed) return;
  SettleNeighbours();
  SettleAdded();
  // What is changed in a chart is changed in its table: locks keep hands off that, but not its chart.
  for (CGraphObject* chart : ChangedCharts(*m_before, m_open))
    if (m_draft.Find(chart->dataTable))
      WriteDataTo(static_cast<CTableObject&>(OpenForChange(chart->dataTable)), *chart, m_page.m_size.x);
  if (!SettleOpen()) StartOver();
  FollowJoined();
  const auto hasPlaceInPlan = [](const CDiagramObject* object) { return HasPlaceInPlan(*object); };
  if (std::ranges::any_of(m_open, hasPlaceInPlan) && ArrangePlan(m_draft.m_objects, *m_before, m_added))
    m_draft.IndexObjects();
  m_open.clear();
  m_changed = false;
  if (m_isOpen) m_page.Show(m_startedOver ? m_before : std::make_shared<const PageState>(m_draft));
}

void EditStep::StartOver() {
  m_open.clear();
  m_neighbours.clear();
  m_added.clear();
  m_refused.clear();
  m_heirs.clear();
  m_hasRemoved = false;
  m_draft = *m_before;
  m_changed = m_startedOver = true;
}

void EditStep::TakeOver(const Page& edited) {
  if (edited.SharedState() == m_before) return StartOver();
  m_open.clear();
  m_neighbours.clear();
  m_draft = edited.State();
  m_selection = edited.Selected();
  m_hasRemoved = true;
  NoteChange();
}

void EditStep::NoteChange() {
  m_changed = true;
  m_startedOver = false;
}

// A file would hold the page as before.
bool EditStep::IsAsBefore() const {
  const std::vector<ObjectPtr>&before = m_before->m_objects, &now = m_draft.m_objects;
  if (now.size() != before.size() || m_draft.m_properties != m_before->m_properties) return false;
  std::atomic<bool> isSame = true;
  ParallelFor(static_cast<int>(now.size()), 10 * kObjectGrain, [&](int begin, int end) {
    for (auto i = static_cast<size_t>(begin); i < static_cast<size_t>(end) && isSame; ++i)
      if (!IsUnchanged(before[i], now[i])) isSame = false;
  });
  return isSame;
}

bool EditStep::Commit() {
  if (!m_isOpen) return false;
  ReleaseBrokenTies();
  Show();
  if (IsAsBefore()) m_page.Show(m_before);
  Close();
  const bool hasChanged = m_page.SharedState() != m_before;
  TellRefused(hasChanged);
  if (!hasChanged) return false;
  m_page.Select(m_selection.value_or(m_page.Selected()));
  const int edit = m_edit != 0 ? m_edit : Page::NewEdit();
  m_page.Record({edit, m_before, m_page.SharedState(), m_selectionBefore, m_page.Selected()},
                m_joinsPrevious);
  return true;
}
