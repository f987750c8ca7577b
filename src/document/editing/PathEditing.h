#pragma once

#include "document/Selecting.h"
#include "objects/curve/CurveObject.h"
#include "objects/curve/StrokeArea.h"

// Nodes and segments of curves. Picked ones are those of the current curve; a place or a stroke means every
// selected outline that it touches, and leaves the others as they are. Each call that changes something is
// one step to undo.

// --- Tools that work on a path ---
enum class PathUse { EditNodes, DeleteSegment, SmoothCorner, Knife, Brush };
// What has a path for the tool, or would have one as a curve.
ObjectTest HasPathFor(PathUse use);
// One object becomes a curve with its nodes where it shows them, and alone is selected where it was not the
// current one. Of several pieces it is the one that was clicked, else the largest. False when there is none
// to show. The other tools need nothing before they begin.
bool PrepareNodes(Page& page, std::optional<PointF> clicked = {});

// --- What is picked ---
void AddPickedNode(Page& page);
void DeletePickedNode(Page& page);
// Makes it a corner, smooth or symmetrical.
void ChangePickedNode(Page& page, void (CCurveObject::*change)(int anchor));
void MakePickedSegmentStraight(Page& page);
// The curve falls apart there.
void BreakAtPickedNode(Page& page);

// --- Places on the path; `reach` in page units ---
// False where no segment passes. A curve without any other segment goes as a whole.
bool DeleteSegmentAt(Page& page, PointF at, float reach);

struct CornerStyle {
  bool isFillet = true;  // else a chamfer
  int radius = 10;

  bool operator==(const CornerStyle&) const = default;
};
void SmoothCornerAt(Page& page, PointF at, const CornerStyle& style, float reach);

// Cuts shapes and closed curves in two along a stroke from outline to outline; one that begins or ends beside
// them cuts from where it first crosses the outline to where it last does. False when the stroke divides
// nothing.
bool CutAlong(Page& page, const std::vector<PointF>& stroke, float reach);

// --- Brushes: shapes and closed curves under a stroke ---
enum class PathBrush { Erase, Smudge, Roughen };
// An object that is erased wholly is gone.
void BrushAlong(Page& page, PathBrush use, const std::vector<PointF>& stroke, const StrokeBrush& brush);

// What the panes of the brushes set.
struct PathBrushes {
  StrokeBrush eraser;  // also roughens
  StrokeBrush smudge{BrushTip::Tapering};
  int liquidWidth = 50;
  int liquidPressure = 50;

  bool operator==(const PathBrushes&) const = default;
};
