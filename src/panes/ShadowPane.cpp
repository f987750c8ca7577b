#include "panes/ShadowPane.h"

#include "document/editing/EffectEditing.h"
#include "panes/FormPane.h"
#include "panes/SamplePage.h"
#include "platform/Settings.h"

namespace {

void PaintSample(QPainter& painter, const QRectF& box, const ShadowSettings& shadow) {
  SamplePage sample(box, 1, 0.5f);
  ApplyShadowSettings(sample.page, shadow);
  sample.Paint(painter);
}

// Offsets are stored without a sign.
bool Load(const CDiagramObject& object, ShadowSettings& shadow) {
  const EffectKind kind = object.m_effectKind;
  if (kind != EffectKind::SoftShadow && kind != EffectKind::FlatShadow) return false;
  using enum ShadowDirection;
  const ShadowDirection direction = object.m_shadowDirection;
  const bool isLeft = direction == TopLeft || direction == BottomLeft,
             isAbove = direction == TopLeft || direction == TopRight;
  shadow = {.color = object.m_shadowColor,
            .darkness = object.m_shadowAlpha,
            .offsetX = isLeft ? -object.m_effectOffsetX : object.m_effectOffsetX,
            .offsetY = isAbove ? -object.m_effectOffsetY : object.m_effectOffsetY,
            .softEdge = kind == EffectKind::SoftShadow && direction != AllRound,
            .allRound = direction == AllRound};
  return true;
}

// A usual shadow stays one when its edge changes.
void KeepUsual(const ShadowSettings& before, ShadowSettings& shadow) {
  if (shadow.darkness == UsualDarkness(before.softEdge || before.allRound))
    shadow.darkness = UsualDarkness(shadow.softEdge || shadow.allRound);
}

}  // namespace

ShadowSettings InitialShadow(bool softEdge, bool allRound) {
  const Settings& settings = CurrentSettings();
  return {.color = ColorOfOptions(&Settings::shadowColor, ShadowSettings().color),
          .darkness = UsualDarkness(softEdge || allRound),
          .offsetX = settings.dropShadowWidth,
          .offsetY = settings.dropShadowHeight,
          .softEdge = softEdge,
          .allRound = allRound};
}

Pane* MakeShadowPane(Workspace& workspace) {
  using S = ShadowSettings;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Preview(1284, {120, 110}, PaintSample), F::Colour<&S::color>(716, "Shadow color:"),
                  F::Slider<&S::darkness>(1285, "Darkness:", 0, 255), F::Heading("Shadow size"),
                  F::Number<&S::offsetX>(1133, "H:", -50, 50).Tip("To the right; negative to the left"),
                  F::Number<&S::offsetY>(1283, "V:", -50, 50).Tip("Downwards; negative upwards").Beside(),
                  F::Check<&S::softEdge>(1835, "Soft edge"),
                  F::Check<&S::allRound>(1834, "All round").Beside(), F::Button(1568, "Apply"),
                  F::Button(1629, "No Shadow")},
       .usual =
           [](Workspace&) {
             return InitialShadow(CurrentSettings().dropShadowSoftEdge, CurrentSettings().dropShadowAllRound);
           },
       .load = Load,
       .apply = ApplyShadowSettings,
       .applyButton = 1568,
       .follow = KeepUsual,
       .actions = {{1629, [](Workspace& around) { RemoveShadow(around.ActivePage()); }}}});
}
