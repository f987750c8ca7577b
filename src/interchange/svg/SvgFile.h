#pragma once

#include "document/PageSetup.h"
#include "document/PageState.h"
#include "platform/Progress.h"

// The objects as an SVG file that shows this part of the page, one group for each layer. Texts stay texts.
// Cancelled, it comes back empty.
QByteArray SvgFileOf(const PageState& page, const Rect& area, std::span<const ObjectPtr> objects,
                     std::optional<ColorRef> ground, Progress& progress);
// The whole page.
QByteArray SvgFileOf(const PageState& page, const PageSetup& setup, std::span<const ObjectPtr> objects);
