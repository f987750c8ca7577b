#pragma once

#include <functional>

#include "samples/Subjects.h"

// What people do to an object that leaves the rest of it alone, by the functions that commands and tools use.
// No word, colour or piece that an edit doesn't mean may differ afterwards.

struct Edit {
  QString name;
  Kinds kinds;
  // To the selected object. In the end it looks as before, but for the place where the edit works.
  std::function<void(Page& page)> run;
  // An object that has a look of one of these parts would lose that.
  std::vector<Part> parts = {};
  // Another object may stand in its place afterwards, so only what shows counts.
  bool makesOther = false;
  // There anything may differ.
  RectF (*place)(const CDiagramObject& object) = nullptr;
  // What was done before, so that the edit goes on with it.
  std::function<void(Page& page)> first = {};
};
// Some for each look that objects can have, and others.
std::span<const Edit> Edits();

// The names of all fields that differ outside those parts.
QStringList OtherFields(const CDiagramObject& before, const CDiagramObject& now,
                        const std::vector<Part>& parts);
