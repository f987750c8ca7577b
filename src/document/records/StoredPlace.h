#pragma once

#include "document/PageState.h"

// Records tell the place of what is turned, mirrored or grouped in an older way: members of a group turn
// about its middle, texts about a corner, lists of points are mirrored within their bounds, some kinds
// are bent after they were turned, and solids lie by the mean of their outline's points. Closing texts
// without the word "places" do the same.

// Whether the record says something else than the object itself.
bool IsStoredOtherwise(const CDiagramObject& object);
// Brings what was read into its place on the page. Its values are in their range.
void TakeStoredPlace(CDiagramObject& object);

// The rectangles of a page's groups. Members of a turned group have none: they stand alone in records, for
// whoever reads nothing else.
class StoredGroups {
public:
  explicit StoredGroups(const std::vector<ObjectPtr>& objects);
  const Rect* Find(const CDiagramObject& object) const;

private:
  QHash<QString, Rect> m_groups;
};

// The object as its record tells it, in whole units.
std::unique_ptr<CDiagramObject> AsStored(const CDiagramObject& object, const StoredGroups& groups);
