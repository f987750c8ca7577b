#include "objects/base/DiagramObject.h"

Pen CDiagramObject::OutlinePen() const { return Pen(ToArgb(m_outlineColor, m_outlineAlpha), m_outlineWidth); }

void CDiagramObject::Draw(Canvas& canvas, const ObjectLookup& page) const { Render(canvas, page); }

void CDiagramObject::FillShape(Canvas&) const {}
void CDiagramObject::FillBlend(Canvas&) const {}
void CDiagramObject::DrawOutline(Canvas&) const {}
void CDiagramObject::SetupPathGradient(PathGradientBrush&) const {}
