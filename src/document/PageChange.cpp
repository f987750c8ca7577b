#include "document/PageChange.h"

#include <algorithm>

namespace {

// With more changed objects than that, finding out where each one lies costs more than painting everything.
constexpr size_t kMostAreas = 500;

bool LooksOtherwise(const PageProperties& before, const PageProperties& after) {
  const auto sameVisibility = [](const Layer& a, const Layer& b) { return a.visible == b.visible; };
  return before.pageColor != after.pageColor || before.LengthMeasure() != after.LengthMeasure() ||
         before.clipRect != after.clipRect ||
         !std::ranges::equal(before.layers, after.layers, sameVisibility);
}

using Objects = std::vector<ObjectPtr>;

// The changed part of one state: what lies between the objects that both have at the bottom and at the top.
// No more of it than anybody needs to know.
std::vector<const CDiagramObject*> Changed(const Objects& objects, const PageChange& change,
                                           const PageState& other) {
  std::vector<const CDiagramObject*> changed;
  for (size_t i = change.below; i < objects.size() - change.above && changed.size() <= kMostAreas; ++i) {
    const CDiagramObject* object = objects[i].get();
    if (other.Find(object->m_id) != object) changed.push_back(object);
  }
  return changed;
}

bool LooksAtAny(const CDiagramObject& object, const std::vector<const CDiagramObject*>& changed) {
  return object.ShowsOthers() ||
         std::ranges::any_of(changed, [&](const CDiagramObject* one) { return object.IsLinkedTo(*one); });
}

}  // namespace

PageChange ChangeBetween(const PageState& before, const PageState& after) {
  PageChange change;
  const Objects &old = before.Objects(), &now = after.Objects();
  const size_t shorter = std::min(old.size(), now.size());
  while (change.below < shorter && old[change.below] == now[change.below]) ++change.below;
  while (change.above < shorter - change.below &&
         old[old.size() - 1 - change.above] == now[now.size() - 1 - change.above])
    ++change.above;

  change.everywhere = LooksOtherwise(before.Properties(), after.Properties());
  if (change.everywhere || (change.below == old.size() && change.below == now.size())) return change;

  std::vector<const CDiagramObject*> gone = Changed(old, change, after), come = Changed(now, change, before);
  const bool reordered = gone.empty() && come.empty();
  if (reordered)
    for (size_t i = change.below; i < now.size() - change.above; ++i)
      if (old[i] != now[i]) come.push_back(now[i].get());
  if (gone.size() + come.size() > kMostAreas) {
    change.everywhere = true;
    return change;
  }

  for (size_t i = 0; i < now.size(); ++i) {
    const CDiagramObject& object = *now[i];
    if (!object.HasLinks() && !object.ShowsOthers()) continue;
    if (!LooksAtAny(object, gone) && !LooksAtAny(object, come)) continue;
    change.areas.push_back(object.PaintedExtent(before));
    change.areas.push_back(object.PaintedExtent(after));
    change.below = std::min(change.below, i);
    change.above = std::min(change.above, now.size() - 1 - i);
  }
  for (const CDiagramObject* object : gone) change.areas.push_back(object->PaintedExtent(before));
  for (const CDiagramObject* object : come) change.areas.push_back(object->PaintedExtent(after));
  return change;
}
