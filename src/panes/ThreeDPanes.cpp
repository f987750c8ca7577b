#include "panes/ThreeDPanes.h"

#include "document/editing/ThreeDEditing.h"
#include "panes/FormPane.h"

namespace {

void RemoveFromCurrent(Workspace& workspace) { Remove3DEffect(workspace.ActivePage()); }

}  // namespace

Pane* MakeExtrudePane(Workspace& workspace) {
  using S = ExtrusionSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Number<&S::depth>(1133, "Depth:", -500, 500), F::Heading("Rotation"),
                  F::Slider<&S::angleX>(1914, "X-axis", 0, 360).Unit("°"),
                  F::Slider<&S::angleY>(1915, "Y-axis", 0, 360).Unit("°"),
                  F::Slider<&S::angleZ>(1916, "Z-axis", 0, 360).Unit("°"), F::Heading("Side Face"),
                  F::Radio<&S::sideFill>("", 2, {{"Uniform Fill", 1, 1893}, {"Gradient Fill", 2, 1892}}),
                  F::Colour<&S::sideColor>(1891, "Fill Color"),
                  F::Check<&S::drawOutline>(1136, "Draw Outline"), F::Button(1899, "Apply"),
                  F::Button(1908, "No 3D Effect")},
       .start = {.angleX = 30, .angleY = 30},
       .load =
           [](const CDiagramObject& object, S& settings) {
             if (object.m_threeDMode != ThreeDMode::Extrusion) return false;
             settings = {.depth = Truncate(object.m_threeDDepth),
                         .angleX = object.m_extrudeAngleX,
                         .angleY = object.m_extrudeAngleY,
                         .angleZ = object.m_extrudeAngleZ,
                         .sideFill = object.m_extrudeSideFill,
                         .sideColor = object.SideColour(object),
                         .drawOutline = object.m_extrudeOutline,
                         .style = object.m_threeDStyle};
             return true;
           },
       .apply = Apply3DExtrude,
       .applyButton = 1899,
       .actions = {{1908, RemoveFromCurrent}}});
}

Pane* MakeRevolvePane(Workspace& workspace) {
  using S = RevolveStyle;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Heading("Parameters"), F::Number<&S::m_revolveYOffset>(1789, "Y-Axis Offset:", 1, 500),
                  F::Number<&S::m_revolveStartAngle>(1793, "Revolve Start Angle:", 0, 360).Unit("°"),
                  F::Number<&S::m_revolveEndAngle>(1792, "Revolve End Angle:", 0, 360).Unit("°"),
                  F::Number<&S::m_revolveAngleStep>(1888, "Revolve Angle Step:", 1, 180).Unit("°"),
                  F::Number<&S::m_revolveRotateZ>(1790, "Z-Axis Rotate Angle:", 0, 360).Unit("°"),
                  F::Number<&S::m_revolveRotateX>(1791, "X-Axis Rotate Angle:", 1, 180).Unit("°"),
                  F::Check<&S::m_revolveArcEdge>(1136, "Arc Edge"), F::Heading("Light Direction"),
                  F::Radio<&S::m_revolveLight>(
                      "", 3, {{"Front", 0, 1180}, {"Left Side", 1, 1023}, {"Right Side", 2, 1275}}),
                  F::Heading("Fill Mode"),
                  F::Radio<&S::m_revolveFillMode>(
                      "", 3, {{"Flat", 0, 1911}, {"Gradient", 1, 1111}, {"No Fill", 2, 1112}}),
                  F::Button(1899, "Apply"), F::Button(1008, "No 3D Effect")},
       .start = {.m_revolveReserved1 = 0},
       .load =
           [](const CDiagramObject& object, S& settings) {
             const auto* curve = dynamic_cast<const CCurveObject*>(&object);
             if (!curve || curve->m_threeDMode != ThreeDMode::Revolve) return false;
             settings = curve->Revolve();
             return true;
           },
       .apply = Apply3DRevolve,
       .applyButton = 1899,
       .actions = {{1008, RemoveFromCurrent}}});
}

Pane* MakeFancy3DPane(Workspace& workspace) {
  using S = Fancy3DSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Number<&S::depth>(1789, "Depth:", 0, 200), F::Colour<&S::topColor>(1446, "Top Color:"),
                  F::Colour<&S::bottomColor>(1447, "Bottom Color:"), F::Button(1906, "Apply"),
                  F::Button(1908, "No 3D Effect")},
       .load =
           [](const CDiagramObject& object, S& settings) {
             if (object.m_threeDMode != ThreeDMode::SteppedBlend) return false;
             settings = {Truncate(object.m_threeDDepth), object.m_threeDFront.Or(object),
                         object.SideColour(object)};
             return true;
           },
       .apply = ApplyFancy3D,
       .applyButton = 1906,
       .actions = {{1908, RemoveFromCurrent}}});
}

Pane* MakeTubePane(Workspace& workspace) {
  using S = TubeSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace, {.fields = {F::Slider<&S::diameter>(1117, "Diameter", 1, 100),
                             F::Colour<&S::color>(1969, "Color"), F::Heading("Style"),
                             F::Radio<&S::style>("", 2,
                                                 {{"Gradient fill", 1, 1111},
                                                  {"Gradient draw", 2, 1112},
                                                  {"Uniform fill", 3, 1023},
                                                  {"Not fill", 4, 1180}}),
                             F::Number<&S::thickness>(1970, "Thickness:", 1, 10), F::Button(1899, "Apply")},
                  .load =
                      [](const CDiagramObject& object, S& settings) {
                        const auto* curve = dynamic_cast<const CCurveObject*>(&object);
                        if (!curve || curve->m_brushKind != BrushKind::Tube) return false;
                        settings = {Truncate(curve->m_brushWidth), curve->m_pipeColour.Or(*curve),
                                    curve->m_brushStyle, Truncate(curve->m_secondPenReduction)};
                        return true;
                      },
                  .apply = ApplyTubeStyle,
                  .applyButton = 1899});
}
