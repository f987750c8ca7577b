#include "objects/base/DiagramObject.h"

void CDiagramObject::ApplyTransforms(VectorPath&, const RectF*) const {}
