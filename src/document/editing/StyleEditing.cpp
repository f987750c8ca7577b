#include "document/editing/StyleEditing.h"

#include "document/editing/Editing.h"

namespace {

template <class Value, class Target>
void Take(const std::optional<Value>& value, Target& target) {
  if (value) target = *value;
}

}  // namespace

void ApplyStrokeSettings(Page& page, const StrokeSettings& settings) {
  const CDiagramObject* current = page.Current();
  if (!current || current->m_objectKind == ObjectKind::Text) return;
  EditSelected(page, "Stroke", kAllKinds, [&](CDiagramObject& object) {
    OutlineStyle& outline = object.Outline();
    outline.m_noOutline = settings.noOutline;
    // A connector is nothing but its line.
    if (settings.noOutline && object.m_objectKind != ObjectKind::Connector) return;
    Take(settings.color, outline.m_outlineColor);
    Take(settings.alpha, outline.m_outlineAlpha);
    Take(settings.width, outline.m_outlineWidth);
    Take(settings.dashStyle, outline.m_dashStyle);
    Take(settings.compoundKind, outline.m_compoundKind);
    Take(settings.lineCap, outline.m_lineCap);
    Take(settings.lineJoin, outline.m_lineJoin);
    Take(settings.miterLimit, outline.m_miterLimit);
    Take(settings.strokeExtra, outline.m_strokeExtra);
    if (auto* curve = dynamic_cast<CCurveObject*>(&object)) Take(settings.arrowheads, curve->Arrowheads());
  });
}

void ApplyFillColorToSelection(Page& page, ColorRef color) {
  EditSelected(page, "Fill Color", kAllKinds & ~KindBits(ObjectKind::Table), [&](CDiagramObject& object) {
    if (object.m_objectKind == ObjectKind::Text) {
      object.m_outlineColor = color;
      object.m_outlineAlpha = 255;
      return;
    }
    object.m_fillColor = color;
    object.m_fillAlpha = 255;
    object.m_fillOn = true;
    if (object.m_objectKind != ObjectKind::Mesh) object.m_fillKind = FillKind::Solid;
  });
}
