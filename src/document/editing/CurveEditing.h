#pragma once

#include "document/EditStep.h"
#include "document/editing/PieceCurves.h"

// Objects as curves, and curves made of curves. Each call on a page that changes something is one step to
// undo; without something to change the page stays as it is.

// --- Conversions ---
// What can become a curve: shapes, symbols and text art.
bool HasCurveForm(const CDiagramObject& object);
// OneCurveOf() the object in its place, selected in its stead. Null when the page has no such object, or none
// with a curve form; a curve is answered as it is. What it answers may be changed until the step is shown.
CCurveObject* ReplaceByCurve(EditStep& step, const ObjectId& id, std::optional<CurveKind> kind = {});

// What becomes of the lines of pieces.
enum class LinesOfPieces {
  Keep,
  Cuttable,  // areas in place of those of which a cut would lose some
  AllAsAreas,
};
// The curves of an object that has pieces (PieceCurves.h) in its place, in one group. The largest has its id.
// Answers all of them, the lowest first.
std::vector<ObjectId> ReplaceByPieces(EditStep& step, const CDiagramObject& object,
                                      LinesOfPieces lines = LinesOfPieces::Keep);

// Also a curve, where its points don't hold all of its form yet.
bool CanBecomeCurve(const CDiagramObject& object);
// The selected objects become curves; those that are curves take their transforms and contours into their
// points.
void ConvertToCurve(Page& page);
// Whether the object's line is one area, or a brush stroke that is.
bool HasStrokeForShape(const CDiagramObject& object);
// The line of each selected shape or curve becomes a shape that covers the same. A fill stays below it.
void ConvertStrokeToShape(Page& page);
// The same for a calligraphy stroke. False, and nothing is changed, where it is no single area.
bool ConvertBrushToShape(CCurveObject& curve);
// Of a curve with any brush, a copy that is the area that the brush paints. Others are answered as they are.
ObjectPtr WithStrokeAsArea(const ObjectPtr& object);
// The same of everything that shows no more than its line.
ObjectPtr WithLineAsArea(const ObjectPtr& object);

// --- Joining and splitting ---
// The selected open curves become one, in the place of the lowest.
void WeldSelectedCurves(Page& page);
// Every figure of the selected shapes, symbols and text art becomes a curve with its holes and the same look.
void BreakUpSelection(Page& page);

// --- Whole paths ---
bool IsOpenPath(const CDiagramObject& object);
bool IsClosedPath(const CDiagramObject& object);
// Each of the selected curves.
void ClosePaths(Page& page);
void OpenPaths(Page& page);
void ReversePaths(Page& page);
