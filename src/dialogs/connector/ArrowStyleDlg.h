#pragma once

#include "objects/base/Arrowheads.h"

class QWidget;

// Style and size of the arrowheads at both ends of several lines, of which one is shown. False when the user
// cancels; then nothing has changed.
bool EditArrowheads(QWidget* parent, std::vector<ArrowheadStyle>& each, size_t shown);
