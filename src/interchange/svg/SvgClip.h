#pragma once

#include "interchange/svg/SvgLook.h"

// What clips leave of a drawing.

// What a filter makes of red, green, blue and opacity: a row of five factors for each, the last of them
// added.
using SvgColourMatrix = std::array<double, 20>;
inline constexpr SvgColourMatrix kSameColours{1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0, 0, 0, 0, 0, 1, 0};
// Nothing for filters that do anything else.
std::optional<SvgColourMatrix> SvgColourMatrixOf(const SvgNode& filter);
QColor Recoloured(const SvgColourMatrix& matrix, const QColor& colour);

// Whether there is room for combining them, which takes a point for each of theirs and wherever their lines
// cross: it is counted, not timed, so that the same drawing comes in alike each time.
bool CanCombine(std::span<const VectorPath> paths, const VectorPath& other, DrawingBudget& budget);

// Its figures lie in a box from 0 to 1, that of the element which it clips.
bool IsClipOfBox(const SvgNode& clip);
// The area on the page that a clip leaves of elements with that look. Nothing for clips that can't be told.
std::optional<VectorPath> SvgClipOf(const SvgNode& clip, const SvgLook& look, const SvgElementsById& elements,
                                    DrawingBudget& budget, int depth = 0);
// A mask of plain shapes, through which the same share of everything shows.
struct SvgMask {
  VectorPath area;
  double share = 1;
};
// Nothing for any other.
std::optional<SvgMask> SvgMaskOf(const SvgNode& mask, const SvgLook& look, const SvgElementsById& elements,
                                 DrawingBudget& budget);
// Masks show things through where they are light, or opaque where only that counts.
bool IsOpacityMask(const SvgNode& mask);
double ShownThrough(const QColor& colour, bool isOpacity);
// Both together; the first may be missing.
std::shared_ptr<const SvgClip> JoinClips(const std::shared_ptr<const SvgClip>& first,
                                         const std::shared_ptr<const SvgClip>& second, DrawingBudget& budget);

enum class ClipResult { Outside, Inside, Cut, Simplified };
// Cuts the path, by its own fill rule, where the figures are simple enough.
ClipResult CutByClip(VectorPath& path, const SvgClip& clip);
bool IsOutsideClip(const RectF& box, const SvgClip& clip);
// Where the outline of a clip comes near that is no box, it is told when cutting only.
bool IsInsideClip(const VectorPath& path, const RectF& box, const SvgClip& clip);
