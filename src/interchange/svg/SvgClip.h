#pragma once

#include "interchange/svg/SvgLook.h"

// What clips leave of a drawing.

// The area on the page that a clip leaves of elements with that look. Nothing for clips that can't be told.
std::optional<VectorPath> SvgClipOf(const SvgNode& clip, const SvgLook& look, const SvgElementsById& elements,
                                    int depth = 0);
// Both together; the first may be missing.
std::shared_ptr<const SvgClip> JoinClips(const std::shared_ptr<const SvgClip>& first,
                                         const std::shared_ptr<const SvgClip>& second);

enum class ClipResult { Outside, Inside, Cut, Simplified };
// Cuts the path, by its own fill rule, where that is all that is painted and the figures are simple enough.
ClipResult CutByClip(VectorPath& path, const SvgClip& clip, bool isArea);
bool IsOutsideClip(const RectF& box, const SvgClip& clip);
// Of clips with an outline of any kind it is told when cutting only.
bool IsInsideClip(const VectorPath& path, const RectF& box, const SvgClip& clip);
