#pragma once

#include <QPainter>

class CKaliqView;

// The handles of everything that is selected on a visible layer.
void PaintSelection(QPainter& painter, const CKaliqView& view);
