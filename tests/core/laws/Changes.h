#pragma once

#include <optional>
#include <vector>

#include <QTransform>

#include "document/Document.h"
#include "document/editing/ArrangeEditing.h"

// What people do to an object or a group, by the functions that commands and tools use.

struct Change {
  int turn = 0;  // clockwise
  std::optional<Direction> mirror = {};
  double growth = 1;
  Point way = {};
};
using Changes = std::vector<Change>;

// To what is selected.
void Do(Page& page, const Change& change);
// What the same does to a picture, but for the way.
QTransform Seen(const Change& change);
// The angle at which something lies, afterwards.
int AngleAfter(int angle, const Change& change);

// Where something lies before a law is tried on it.
struct Position {
  const char* name;
  bool isGrouped;
  Changes changes = {};
};
std::span<const Position> Positions();

// What must hold for every object in every position: after the changes it shows the picture from before,
// changed alike.
struct Law {
  const char* name;
  Changes changes = {};
  // Anything else, which leaves the picture as it is. Answers how far off that is.
  Point (*run)(CKaliqDoc& document) = nullptr;
  bool isForGroups = false;

  // Neither where the middle is nor rounding counts when something is changed in its place.
  bool IsInPlace() const { return changes.size() == 1 && !run && changes.front().way == Point{}; }
  bool TurnsOrMirrors() const;
};
std::span<const Law> Laws();
