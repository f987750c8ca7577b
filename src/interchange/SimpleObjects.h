#pragma once

#include <memory>

#include "objects/curve/CurveObject.h"
#include "objects/text/TextObject.h"

// What drawings of other programs are made of here.

// Of the kind whose nodes are the simplest to edit.
std::unique_ptr<CCurveObject> MakeCurve(const VectorPath& path);

// A text frame whose first line stands exactly there: its baseline starts at the point and runs on at the
// angle (degrees, clockwise). Wide enough that lines don't break where another font runs wider.
std::unique_ptr<CTextObject> MakeTextLine(const QString& text, const Font& font, ColorRef color,
                                          QPointF start, double angle);
