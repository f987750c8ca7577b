#include "document/editing/Replacing.h"

#include "objects/base/DashStyles.h"
#include "objects/base/FillHandles.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapePainter.h"

static int LineCapNumber(LineCap cap) {
  return cap == LineCap::Round ? 1 : cap == LineCap::Square ? 2 : cap == LineCap::Triangle ? 3 : 0;
}

void TakePen(OutlineStyle& outline, const Pen& pen) {
  const auto* brush = std::get_if<SolidBrush>(&pen.brush);
  const Argb color = brush ? brush->color : ToArgb(outline.m_outlineColor, outline.m_outlineAlpha);
  outline.m_noOutline = false;
  outline.m_outlineColor = ArgbToColorRef(color);
  outline.m_outlineAlpha = static_cast<std::uint8_t>(AlphaOf(color));
  outline.m_outlineWidth = pen.width;
  outline.m_lineCap = LineCapNumber(pen.startCap);
  outline.m_lineJoin = static_cast<int>(pen.join);
  outline.m_miterLimit = static_cast<int>(pen.miterLimit);
  if (pen.compound.empty()) outline.m_compoundKind = 0;
  // Others are the object's own, with wider gaps.
  const auto style = std::ranges::find(DashStyles(), pen.dashes);
  if (style != DashStyles().end()) outline.m_dashStyle = static_cast<int>(style - DashStyles().begin());
}

// The symbols of floor plans have lines of their own: walls are thick.
static void TakeFixedPen(OutlineStyle& outline, const CDrawObject& symbol) {
  const ShapeRow* row = FindShapeRow(symbol);
  if (!row || !row->paint.isAlwaysStroked) return;
  const std::vector<Pen> pens = PensOf(symbol, row->paint);
  if (pens.empty()) return;
  // Of a band with edges, the band's colour.
  Pen pen = pens.back();
  pen.width = pens.front().width;
  TakePen(outline, pen);
}

void TakeLook(CDiagramObject& heir, const CDiagramObject& object) {
  heir.Outline() = object.Outline();
  if (const auto* shape = dynamic_cast<const CDrawObject*>(&object)) TakeFixedPen(heir, *shape);
  if (auto* curve = dynamic_cast<CCurveObject*>(&heir)) curve->m_isRoom = IsRoom(object);
  heir.Effect() = object.Effect();
  // Where a shadow or reflection falls from.
  heir.m_boundsOverrideRect = object.m_boundsOverrideRect;
  if (Kinds(Can::Effects).Has(heir.m_objectKind)) {
    static_cast<ThreeDStyle&>(heir) = object;
    // The outline is tilted already, and only curves are turned round an axis.
    if (object.IsTilted()) heir.m_threeDStyle = ThreeDStyle().m_threeDStyle;
    if (object.m_threeDMode == ThreeDMode::Revolve && object.m_objectKind != ObjectKind::Curve)
      heir.m_threeDMode = ThreeDMode::None;
  }
  const std::unique_ptr<CDiagramObject> turned = object.Clone();
  KeepFillTurned(*turned);
  heir.Fill() = turned->Fill();
  MoveFillBy(heir, object.Origin() - heir.Origin());
}
