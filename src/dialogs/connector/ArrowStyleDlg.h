#pragma once

#include "objects/base/Arrowheads.h"

class QWidget;

// Style and size of the arrowheads at both ends. False when the user cancels; then nothing has changed.
bool EditArrowheads(QWidget* parent, ArrowheadStyle& arrows);
