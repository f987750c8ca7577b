#pragma once

#include "document/PageSetup.h"
#include "document/PageState.h"

// The objects as an SVG file of the page's size, one group for each layer. Texts stay texts.
QByteArray SvgFileOf(const PageState& page, const PageSetup& setup, std::span<const ObjectPtr> objects,
                     std::optional<ColorRef> ground = {});
