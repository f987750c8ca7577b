#pragma once

#include "document/Page.h"
#include "objects/curve/StrokeArea.h"

// Nodes and segments of the current curve. Which of them are meant stands with the page's selection, or the
// tool names the place. Each call that changes something is one step to undo.

// --- Tools that work on a path ---
enum class PathUse { EditNodes, DeleteSegment, SmoothCorner, Knife, Brush };
// Whether the object has a path for the tool, or would have one as a curve.
bool HasPathFor(const CDiagramObject* object, PathUse use);
// The current object becomes a curve with its nodes where it shows them. False when it has none to show. The
// other tools need nothing before they begin.
bool PrepareNodes(Page& page);

// --- What is picked ---
void AddPickedNode(Page& page);
void DeletePickedNode(Page& page);
void MakePickedNodeCorner(Page& page);
void MakePickedNodeSmooth(Page& page);
void MakePickedNodeSymmetrical(Page& page);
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

// Cuts the current shape or closed curve in two along a stroke from outline to outline; one that begins or
// ends beside it cuts from where it first crosses the outline to where it last does. False when the stroke
// divides nothing.
bool CutAlong(Page& page, std::vector<PointF> stroke, float reach);

// --- Brushes: the current shape or closed curve under a stroke ---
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
