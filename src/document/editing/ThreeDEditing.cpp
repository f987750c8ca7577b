#include "document/editing/ThreeDEditing.h"

#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"

namespace {

// Changes the current shape or curve as a curve.
template <class Change>
void EditAsCurve(Page& page, const char* name, CurveKind kind, Change change) {
  const CDiagramObject* current = CurrentOf(page, Can::Reshape);
  if (!current) return;
  EditStep step(page, QString::fromUtf8(name));
  CCurveObject* curve = ReplaceByCurve(step, current->m_id, kind);
  if (!curve) return;
  change(*curve);
  step.Commit();
}

}  // namespace

void Apply3DExtrude(Page& page, const ExtrusionSettings& settings) {
  // Tenths: the back is a little smaller than the front.
  constexpr int kBackScale = 8;
  EditCurrent(page, "3D Extrude", Can::Effects, [&](CDiagramObject& object) {
    object.m_threeDMode = ThreeDMode::Extrusion;
    object.m_threeDDepth = static_cast<float>(settings.depth);
    object.m_extrudeAngleX = settings.angleX;
    object.m_extrudeAngleY = settings.angleY;
    object.m_extrudeAngleZ = settings.angleZ;
    object.m_extrudeSideFill = settings.sideFill;
    object.m_threeDStyle = settings.style;
    object.m_extrudeScale = kBackScale;
    object.m_secondColor = settings.sideColor;
    object.m_extrudeOutline = settings.drawOutline;
  });
}

void Apply3DRevolve(Page& page, const RevolveStyle& settings) {
  constexpr int kNoFill = 2;
  EditAsCurve(page, "3D Revolve", CurveKind::TypedPath, [&](CCurveObject& curve) {
    curve.Revolve() = settings;
    curve.m_threeDMode = ThreeDMode::Revolve;
    if (settings.m_revolveFillMode == kNoFill) curve.m_fillOn = false;
  });
}

void ApplyFancy3D(Page& page, const Fancy3DSettings& settings) {
  EditCurrent(page, "3D Fancy", Can::Effects, [&](CDiagramObject& object) {
    object.m_threeDMode = ThreeDMode::SteppedBlend;
    object.m_threeDDepth = static_cast<float>(settings.depth);
    object.m_fillColor = settings.topColor;
    object.m_secondColor = settings.bottomColor;
    object.m_fillOn = true;
  });
}

void ApplyTubeStyle(Page& page, const TubeSettings& settings) {
  EditAsCurve(page, "Pipe Effect", CurveKind::Bezier, [&](CCurveObject& curve) {
    curve.m_brushKind = BrushKind::Tube;
    curve.m_brushWidth = static_cast<float>(settings.diameter);
    curve.m_brushStyle = settings.style;
    curve.m_fillColor = settings.color;
    curve.m_secondPenReduction = static_cast<float>(settings.thickness);
  });
}

void Remove3DEffect(Page& page) {
  EditCurrent(page, "No 3D Effect", Kinds::All(),
              [](ThreeDStyle& style) { style.m_threeDMode = ThreeDMode::None; });
}
