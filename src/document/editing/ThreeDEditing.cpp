#include "document/editing/ThreeDEditing.h"

#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/Replacing.h"

namespace {

// Changes those of the objects that are shapes or curves, as curves.
template <class Change>
void EditAsCurves(Page& page, std::optional<CurveKind> kind, Change change) {
  ConvertSelected(page, Can::Reshape, [&](EditStep& step, const CDiagramObject& object, Selection&) {
    if (CCurveObject* curve = ReplaceByCurve(step, object.m_id, kind)) change(*curve);
  });
}

}  // namespace

void Apply3DExtrude(Page& page, const ExtrusionSettings& settings) {
  // Tenths: the back is a little smaller than the front.
  constexpr int kBackScale = 8;
  EditSelected(page, Can::Effects, [&](CDiagramObject& object) {
    object.TurnFirst();
    object.m_threeDMode = ThreeDMode::Extrusion;
    object.m_threeDDepth = static_cast<float>(settings.depth);
    object.m_extrudeAngleX = settings.angleX;
    object.m_extrudeAngleY = settings.angleY;
    object.m_extrudeAngleZ = settings.angleZ;
    object.m_extrudeSideFill = settings.sideFill;
    object.m_threeDStyle = settings.style;
    object.m_extrudeScale = kBackScale;
    object.m_threeDSide = settings.sideColor;
    object.m_extrudeOutline = settings.drawOutline;
  });
}

void Apply3DRevolve(Page& page, const RevolveStyle& settings) {
  constexpr int kNoFill = 2;
  EditAsCurves(page, CurveKind::TypedPath, [&](CCurveObject& curve) {
    // Other changes leave a colour that came or went since, and what never had one stays a solid of lines.
    const bool hadFill = curve.m_threeDMode != ThreeDMode::Revolve || curve.m_revolveFillMode != kNoFill;
    const bool hasFill = settings.m_revolveFillMode != kNoFill;
    curve.Revolve() = settings;
    curve.m_threeDMode = ThreeDMode::Revolve;
    if (hasFill != hadFill) curve.m_fillOn = hasFill && curve.m_fillKind != FillKind::None;
  });
}

void ApplyFancy3D(Page& page, const Fancy3DSettings& settings) {
  EditSelected(page, Can::Effects, [&](CDiagramObject& object) {
    object.m_threeDMode = ThreeDMode::SteppedBlend;
    object.m_threeDDepth = static_cast<float>(settings.depth);
    object.m_threeDFront = CoverColour::Of(settings.topColor, object);
    object.m_threeDSide = settings.bottomColor;
  });
}

void ApplyTubeStyle(Page& page, const TubeSettings& settings) {
  EditAsCurves(page, {}, [&](CCurveObject& curve) {
    curve.m_brushKind = BrushKind::Tube;
    curve.m_brushWidth = static_cast<float>(settings.diameter);
    curve.m_brushStyle = settings.style;
    curve.m_pipeColour = CoverColour::Of(settings.color, curve);
    curve.m_secondPenReduction = static_cast<float>(settings.thickness);
  });
}

void Remove3DEffect(Page& page) {
  EditSelected(page, Kinds::All(), [](ThreeDStyle& style) { style.m_threeDMode = ThreeDMode::None; });
}
