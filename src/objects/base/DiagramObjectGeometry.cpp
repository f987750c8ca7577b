#include "objects/base/DiagramObject.h"

Rect CDiagramObject::GetBoundRect() const { return m_boundsOverride ? m_boundsOverrideRect : m_rect; }

void CDiagramObject::MoveBy(int dx, int dy) { m_rect = m_rect.MovedBy(dx, dy); }

void CDiagramObject::MoveResizeTo(const Rect& target) { m_rect = target; }

bool CDiagramObject::HitTest(PointF point) const { return OutlinePath()->Contains(point - Origin()); }

Rect CDiagramObject::PaintedExtent(const ObjectLookup&) const {
  const int reach = Truncate(std::ceil(m_outlineWidth)) + 1;
  return GetBoundRect().Inflated(reach, reach);
}
