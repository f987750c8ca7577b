#pragma once

#include "objects/curve/CurveObject.h"

// How the nodes and segments of a kind lie among its points.
enum class NodeModel {
  None,     // the outline is made from its points as a whole
  Lines,    // every point is a node, joined by straight lines
  Beziers,  // every point is a node, joined by one Bezier each
  Polygon,  // the points control the outline from beside it
  Path,     // anchors with control points between them
};

// What tells the kinds of curves apart.
struct CurveRow {
  CurveKind kind;
  const char* name;
  // Appends the outline that the points give, in the curve's own coordinates.
  void (*build)(VectorPath& path, const CCurveObject& curve);
  NodeModel nodes = NodeModel::None;
  bool isAlwaysClosed = false;
  bool takesFill = true;
  bool takesArrowheads = true;
  bool takesBrush = true;
  // Copies along a contour or a blend.
  bool takesCopies = true;
};

// Null for a number that is no kind.
const CurveRow* FindCurveRow(CurveKind kind);
std::span<const CurveRow> CurveRows();

// Whether bevels and inner shadows have an area to lie in. An open line without a fill has none, nor has the
// stroke of a brush or a solid of revolution.
bool HasInside(const CCurveObject& curve);
