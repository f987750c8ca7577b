#pragma once

#include "document/PageSetup.h"
#include "document/PageState.h"
#include "platform/Progress.h"

// The objects as an SVG file of the page's size, one group for each layer. Texts stay texts. Cancelled, it
// comes back empty.
QByteArray SvgFileOf(const PageState& page, const PageSetup& setup, std::span<const ObjectPtr> objects,
                     std::optional<ColorRef> ground, Progress& progress);
QByteArray SvgFileOf(const PageState& page, const PageSetup& setup, std::span<const ObjectPtr> objects);
