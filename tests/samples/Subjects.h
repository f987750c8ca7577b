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

// An object has one look of each part: another one takes its place.
enum class Part {
  None,
  Fill,
  Line,
  Effect,
  Solid,
  Corners,
  Envelope,
  Distortion,
  Contour,
  Repeat,
  // What only its kind has.
  Own,
};

struct Look {
  const char* name;
  Kinds kinds;
  Part part;
  // Gives it to the selected object as people do.
  void (*dress)(Page& page);
  // Takes it away again, from an object that was like that before.
  void (*undress)(Page& page, const CDiagramObject& before) = nullptr;
  Keeps keeps = Keeps::Nothing;
};
std::span<const Look> Looks();
