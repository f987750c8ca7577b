#include "panes/ShadowPane.h"

#include "document/editing/EffectEditing.h"
#include "panes/FormPane.h"
#include "platform/Settings.h"

namespace {

// The object lies over its shadow.
void PaintSample(QPainter& painter, const QRectF& box, const ShadowSettings& shadow) {
  const QRectF shadowBox = box.adjusted(30, 30, -30, -30);
  painter.fillRect(shadowBox, ToQColor(shadow.color, shadow.darkness));
  painter.fillRect(shadowBox.translated(-shadow.offsetX, -shadow.offsetY), Qt::cyan);
}

ShadowSettings InitialShadow() {
  const Settings& settings = CurrentSettings();
  return {.offsetX = settings.dropShadowWidth,
          .offsetY = settings.dropShadowHeight,
          .softEdge = settings.dropShadowSoftEdge,
          .allRound = settings.dropShadowAllRound};
}

}  // namespace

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
       .start = InitialShadow(),
       .apply = ApplyShadowSettings,
       .applyButton = 1568,
       .actions = {{1629, [](Workspace& around) { RemoveShadow(around.ActivePage()); }}}});
}
