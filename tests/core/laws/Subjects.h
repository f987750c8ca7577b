#pragma once

#include <span>

#include "document/Page.h"

// What the laws of objects are tried on: every kind of object in every look that it can have. A new kind, a
// second form of one and a new look are a row each.

// What keeps its direction on the page by design. Its place goes along all the same.
enum class Keeps {
  Nothing,
  // Turned, but never mirrored.
  Reading,
  // Neither turned nor mirrored. A look that does so is as if the object had got it afterwards.
  Direction,
};

struct Sample {
  ObjectKind kind;
  const char* name;
  // None looks the same when it is turned or mirrored.
  std::unique_ptr<CDiagramObject> (*make)(const Rect& frame);
  Keeps keeps = Keeps::Nothing;
};
std::span<const Sample> Samples();

struct Look {
  const char* name;
  Kinds kinds;
  // Gives it to the selected object as people do.
  void (*dress)(Page& page);
  Keeps keeps = Keeps::Nothing;
};
std::span<const Look> Looks();
