#include "panes/EffectPanes.h"

#include "document/editing/EffectEditing.h"
#include "panes/FormPane.h"
#include "panes/SamplePage.h"
#include "platform/Settings.h"

namespace {

constexpr QSize kSample{46, 46};

// What the effect makes of a shape.
template <class Settings, void (*apply)(Page&, const Settings&), int shareInPercent, int scaleInPercent = 50,
          ShapeFamily family = ShapeFamily::Basic>
void PaintEffect(QPainter& painter, const QRectF& box, const Settings& settings) {
  SamplePage sample(box, scaleInPercent / 100.0f, shareInPercent / 100.0f,
                    {ShapeCategory::Shapes, family, 1});
  apply(sample.page, settings);
  sample.Paint(painter);
}

}  // namespace

Pane* MakeInnerShadowPane(Workspace& workspace) {
  using S = InnerShadowSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace, {.fields = {F::Preview(1425, {120, 90}, PaintEffect<S, ApplyInnerShadow, 80, 100>),
                             F::Colour<&S::color>(1896, "Shadow Color:"),
                             F::Number<&S::size>(1133, "Shadow Size:", 0, 50), F::Button(1906, "Apply")},
                  .start = {.size = std::min(CurrentSettings().innerShadowWidth, 50)},
                  .load =
                      [](const CDiagramObject& object, S& settings) {
                        if (object.m_effectKind != EffectKind::InnerShadow) return false;
                        settings = {object.m_effectVariant, object.m_shadowColor, object.m_effectOffsetX};
                        return true;
                      },
                  .apply = ApplyInnerShadow,
                  .applyButton = 1906});
}

namespace {

constexpr int kTurnedRound = 3;

// Turned round, a shadow narrower than its object would lie hidden behind it.
constexpr float UsualScale(int direction) { return direction == kTurnedRound ? 2 : 0.5f; }

void LeanOut(const CastShadowSettings& before, CastShadowSettings& settings) {
  if (settings.scaleX == UsualScale(before.direction)) settings.scaleX = UsualScale(settings.direction);
}

void ShowCastShadow(Page& page, const CastShadowSettings& settings) {
  CastShadowSettings shown = settings;
  for (const int chosen : {0, kTurnedRound}) LeanOut({.direction = chosen}, shown);
  ApplyCastShadow(page, shown);
}

}  // namespace

Pane* MakeCastShadowPane(Workspace& workspace) {
  using S = CastShadowSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Samples<&S::direction>("", 5, kSample,
                                            {{"Behind, to both sides", 0, 1412},
                                             {"Behind, turned round", 3, 1012},
                                             {"Straight down", 8, 1021},
                                             {"In front, to the left", 4, 1017},
                                             {"In front, to the right", 9, 1022}},
                                            PaintEffect<S, ShowCastShadow, 50, 50, ShapeFamily::Stars>),
                  F::Colour<&S::color>(1809, "Shadow Color:"),
                  F::Slider<&S::darkness>(1117, "Darkness:", 0, 100).Times(100).Unit(" %"),
                  F::Slider<&S::scaleX>(1118, "Horizontal\nProportion:", 0, 200).Times(100).Unit(" %"),
                  F::Slider<&S::scaleY>(1119, "Vertical\nProportion:", 0, 100).Times(100).Unit(" %"),
                  F::Heading("Move Shadow:"),
                  F::Number<&S::moveX>(1806, "H:", -500, 500).Tip("To the right; negative to the left"),
                  F::Number<&S::moveY>(1807, "V:", -500, 500).Tip("Downwards; negative upwards").Beside(),
                  F::Button(1906, "Apply")},
       .load =
           [](const CDiagramObject& object, S& settings) {
             if (object.m_effectKind != EffectKind::CastShadow) return false;
             settings = {object.m_effectVariant,   object.m_castShadowDarkness, object.m_shadowColor,
                         object.m_effectOffsetX,   object.m_effectOffsetY,      object.m_castShadowScaleX,
                         object.m_castShadowScaleY};
             return true;
           },
       .apply = ApplyCastShadow,
       .applyButton = 1906,
       .follow = LeanOut});
}

Pane* MakeReflectionPane(Workspace& workspace) {
  using S = ReflectionSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(workspace,
                         {.fields = {F::Samples<&S::style>("", 3, kSample,
                                                           {{"Short, close", 1, 1413},
                                                            {"Long, close", 2, 1414},
                                                            {"Whole, close", 3, 1415},
                                                            {"Short", 4, 1416},
                                                            {"Long", 5, 1417},
                                                            {"Whole", 6, 1418},
                                                            {"Short, far", 7, 1419},
                                                            {"Long, far", 8, 1420},
                                                            {"Whole, far", 9, 1421}},
                                                           PaintEffect<S, ApplyReflection, 48, 60>),
                                     F::Button(1906, "Apply")},
                          .load =
                              [](const CDiagramObject& object, S& settings) {
                                if (object.m_effectKind != EffectKind::Reflection) return false;
                                settings.style = object.m_effectVariant;
                                return true;
                              },
                          .apply = ApplyReflection,
                          .applyButton = 1906});
}

Pane* MakeBlurPane(Workspace& workspace) {
  using S = BlurSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Slider<&S::radius>(1913, "Blur radius", 0, 40), F::Heading("Blur type"),
                  F::Radio<&S::mode>("", 1, {{"Blur whole area", 1, 1111}, {"Blur edge only", 2, 1112}}),
                  F::Button(1899, "Apply")},
       .load =
           [](const CDiagramObject& object, S& settings) {
             if (object.m_effectKind != EffectKind::Blur) return false;
             settings = {object.m_effectOffsetX, object.m_effectVariant};
             return true;
           },
       .apply = ApplyBlurEffect,
       .applyButton = 1899});
}

Pane* MakeBevelPane(Workspace& workspace) {
  using S = BevelSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Heading("Style:"),
                  F::Samples<&S::style>("", 4, kSample,
                                        {{"Slanted sides", 8, 1430},
                                         {"Slanted sides, lit across", 9, 1431},
                                         {"Rings", 5, 1427},
                                         {"Soft edge", 1, 1423},
                                         {"Relief", 2, 1424},
                                         {"Inner shadow", 3, 1425},
                                         {"Relief on a plate", 6, 1428},
                                         {"Shadow on a plate", 7, 1429}},
                                        PaintEffect<S, ApplyBevelEffect, 80>),
                  F::Heading("Parameters"), F::Number<&S::size>(1024, "Shadow Size:", 0, 100),
                  F::Colour<&S::color>(1897, "Shadow Color:"),
                  F::Number<&S::lightIntensity>(1898, "Light Intensity:", 0, 100),
                  F::Number<&S::lightAngle>(1022, "Light Angle:", 0, 360).Unit("°"),
                  F::Number<&S::lightGradient>(1023, "Light gradient:", 0, 100), F::Button(1899, "Apply")},
       .load =
           [](const CDiagramObject& object, S& settings) {
             if (!IsBevel(object.m_effectKind)) return false;
             settings = {object.m_effectVariant,  object.m_shadowColor, object.m_effectOffsetX,
                         object.m_lightIntensity, object.m_lightAngle,  object.m_lightGradient};
             return true;
           },
       .apply = ApplyBevelEffect,
       .applyButton = 1899});
}
