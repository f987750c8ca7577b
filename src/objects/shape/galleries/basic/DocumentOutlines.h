#pragma once

#include "objects/shape/galleries/Outlines.h"

// Pages and a sticker with a turned corner. An unfilled shape shows the corner as lines of its outline; on a
// filled one the painter lays it over the fill.
void AddDocumentPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCurledDocumentPath(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddCircularTagPath(VectorPath& path, const CDrawObject& shape, const RectF& box);

void AddDocumentFold(VectorPath& path, const CDrawObject& shape, const RectF& box);
void AddDocumentCurl(VectorPath& path, const CDrawObject& shape, const RectF& box);

struct TagPeel {
  PointF arcStart;
  PointF arcEnd;
  PointF control1;
  PointF control2;
  bool isHorizontal = false;
};
TagPeel PeelOf(const CDrawObject& shape, const RectF& box);
