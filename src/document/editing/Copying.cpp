#include "document/editing/Copying.h"

#include "platform/Identifiers.h"
#include "platform/Parallel.h"

namespace {

// The names that objects share, and what stands for each among the copies.
class SharedNames {
public:
  void Count(const QString& name) { ++m_names[name].uses; }
  // Empty for a name that no other object has.
  QString NewNameFor(const QString& name) {
    Shared& shared = m_names[name];
    if (shared.uses > 1 && shared.newName.isEmpty()) shared.newName = MakeObjectId();
    return shared.newName;
  }

private:
  struct Shared {
    int uses = 0;
    QString newName;
  };
  QHash<QString, Shared> m_names;
};

void TakeLinks(CDiagramObject& copy, const LinkStyle& link, SharedNames& links, SharedNames& blends) {
  if (link.m_linked) {
    if (const QString name = links.NewNameFor(link.m_linkName); !name.isEmpty()) {
      copy.m_linked = true;
      copy.m_linkRole = link.m_linkRole;
      copy.m_linkMode = link.m_linkMode;
      copy.m_linkName = name;
    }
  }
  if (link.m_blendStart || link.m_blendEnd) {
    if (const QString name = blends.NewNameFor(link.m_blendName); !name.isEmpty()) {
      copy.TakeBlend(link);
      copy.m_blendName = name;
    }
  }
}

}  // namespace

std::vector<std::unique_ptr<CDiagramObject>> CopiesOf(std::span<const ObjectPtr> objects) {
  SharedNames groups, links, blends;
  for (const ObjectPtr& object : objects) {
    if (object->IsGrouped()) groups.Count(object->m_groupName);
    if (object->m_linked) links.Count(object->m_linkName);
    if (object->m_blendStart || object->m_blendEnd) blends.Count(object->m_blendName);
  }
  std::vector<std::unique_ptr<CDiagramObject>> copies(objects.size());
  constexpr int kManyObjects = 100;
  ParallelFor(static_cast<int>(objects.size()), kManyObjects, [&](int begin, int end) {
    for (auto i = static_cast<size_t>(begin); i < static_cast<size_t>(end); ++i)
      copies[i] = objects[i]->CloneAsNew();
  });
  QHash<ObjectId, ObjectId> newIds;
  newIds.reserve(static_cast<qsizetype>(objects.size()));
  for (size_t i = 0; i < objects.size(); ++i) {
    const ObjectPtr& object = objects[i];
    std::unique_ptr<CDiagramObject>& copy = copies[i];
    TakeLinks(*copy, object->Link(), links, blends);
    if (copy->IsGrouped()) {
      // A clip is a group, too.
      const bool isClip = copy->m_linked && object->m_groupName == object->m_linkName;
      copy->m_groupName = isClip ? copy->m_linkName : groups.NewNameFor(object->m_groupName);
      if (copy->m_groupName.isEmpty()) copy->Group() = {};
    }
    newIds.insert(object->m_id, copy->m_id);
  }
  for (size_t i = 0; i < copies.size(); ++i) copies[i]->JoinCopies(*objects[i], newIds);
  return copies;
}
