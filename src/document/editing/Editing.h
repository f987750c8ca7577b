#pragma once

#include <concepts>

#include "document/EditStep.h"

// What the edits of whole groups of objects share.

// A set of object kinds, one bit for each.
constexpr quint32 KindBits(std::same_as<ObjectKind> auto... kinds) {
  return ((1u << static_cast<int>(kinds)) | ... | 0u);
}
constexpr bool IsOneOf(ObjectKind kind, quint32 kinds) { return kinds >> static_cast<int>(kind) & 1; }

constexpr quint32 kOutlineKinds = KindBits(ObjectKind::Shape, ObjectKind::Curve);
// The kinds that carry shadows, bevels and other effects.
constexpr quint32 kEffectKinds =
    KindBits(ObjectKind::Shape, ObjectKind::Curve, ObjectKind::Symbol, ObjectKind::TextArt);

// The kinds whose settings panes take over when an object is selected.
constexpr quint32 kKindsThatPanesShow = KindBits(ObjectKind::Shape, ObjectKind::Curve, ObjectKind::TextArt);

// Changes the current object in one step, when it is of one of the kinds.
template <class Change>
bool EditCurrent(Page& page, const char* name, quint32 kinds, Change change) {
  const CDiagramObject* current = page.Current();
  if (!current || !IsOneOf(current->m_objectKind, kinds)) return false;
  EditStep step(page, QString::fromUtf8(name));
  change(step.Modify(current->m_id));
  return step.Commit();
}

// Changes the selected objects of these kinds in one step, but for locked ones.
template <class Change>
bool EditSelected(Page& page, const char* name, quint32 kinds, Change change) {
  EditStep step(page, QString::fromUtf8(name));
  for (const ObjectPtr& object : page.SelectedObjects())
    if (!object->m_locked && IsOneOf(object->m_objectKind, kinds)) change(step.Modify(object->m_id));
  return step.Commit();
}

constexpr quint32 kAllKinds = ~0u;
