#pragma once

#include "interchange/svg/SvgLook.h"

// What clips leave of a drawing.

// The area on the page that a clip leaves of elements with that look. Nothing for clips that can't be told.
std::optional<VectorPath> SvgClipOf(const SvgNode& clip, const SvgLook& look, const SvgElementsById& elements,
                                    int depth = 0);
// The same of a mask of plain shapes, which show all or nothing. Nothing for any other.
std::optional<VectorPath> SvgMaskOf(const SvgNode& mask, const SvgLook& look,
                                    const SvgElementsById& elements);
// Both together; the first may be missing.
std::shared_ptr<const SvgClip> JoinClips(const std::shared_ptr<const SvgClip>& first,
                                         const std::shared_ptr<const SvgClip>& second);

enum class ClipResult { Outside, Inside, Cut, Simplified };
// Cuts the path, by its own fill rule, where the figures are simple enough.
ClipResult CutByClip(VectorPath& path, const SvgClip& clip);
bool IsOutsideClip(const RectF& box, const SvgClip& clip);
// Of clips with an outline of any kind it is told when cutting only.
bool IsInsideClip(const VectorPath& path, const RectF& box, const SvgClip& clip);
