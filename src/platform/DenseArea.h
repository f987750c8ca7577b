#pragma once

#include <QImage>
#include <QTransform>

#include "platform/VectorPath.h"

// The toolkit sorts all edges of each row of pixels. A few thousand long lines that cross one another take it
// seconds, and a damaged or hostile drawing minutes. Here each edge costs what it is long.

// Whether the toolkit would take long for what can be seen of the path. `scale` is pixels a unit.
bool IsDense(const VectorPath& path, const RectF& seen, float scale);
// The same for what a line of that width along the path covers.
bool IsDenseStroke(const VectorPath& path, float width, const RectF& seen, float scale);

// Multiplies the picture with what the path covers of each pixel. Of lines so many that nobody could tell
// them apart, some are left out.
void KeepCovered(QImage& picture, const VectorPath& path, const QTransform& toPicture);
