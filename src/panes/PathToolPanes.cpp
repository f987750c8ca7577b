#include "panes/PathToolPanes.h"

#include "panes/FormPane.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"

namespace {

constexpr QSize kSample{46, 46};

template <StrokeBrush PathBrushes::*member>
void KeepBrush(Workspace& place, const StrokeBrush& brush) {
  place.Tools().pathBrushes.*member = brush;
}
void KeepLiquid(Workspace& place, const PathBrushes& settings) {
  place.Tools().pathBrushes.liquidWidth = settings.liquidWidth;
}
void KeepCorner(Workspace& place, const CornerStyle& style) { place.Tools().cornerStyle = style; }

// Another tool may have come in between.
template <auto keep, PathUse use, ToolId tool, class Values>
void TakeUp(Workspace& place, const Values& values) {
  keep(place, values);
  if (ShownObject(place.ActivePage(), HasPathFor(use))) place.View().SetTool(tool);
}

// A wave under the brush.
void PaintTip(QPainter& painter, const QRectF& box, const StrokeBrush& brush) {
  const auto x = [&](double share) { return static_cast<float>(box.x() + box.width() * share); };
  const auto y = [&](double share) { return static_cast<float>(box.y() + box.height() * share); };
  const std::vector<PointF> wave{{x(0.15), y(0.65)}, {x(0.4), y(0.4)}, {x(0.6), y(0.6)}, {x(0.85), y(0.35)}};
  painter.setRenderHint(QPainter::Antialiasing);
  Canvas canvas(painter);
  canvas.Fill(StrokeArea(wave, {brush.tip, 9}), SolidBrush{0xFF265078});
}

}  // namespace

Pane* MakeEraserPane(Workspace& workspace) {
  using S = StrokeBrush;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace, {.fields = {F::Heading("Eraser Shape"),
                             F::Samples<&S::tip>("", 2, kSample,
                                                 {{"Round", static_cast<int>(BrushTip::Round), 1008},
                                                  {"Square", static_cast<int>(BrushTip::Square), 1004}},
                                                 PaintTip),
                             F::Slider<&S::width>(1117, "Eraser Width:", 0, 50), F::Button(1, "OK")},
                  .usual = [](Workspace& around) { return around.Tools().pathBrushes.eraser; },
                  .begin = TakeUp<KeepBrush<&PathBrushes::eraser>, PathUse::Brush, ToolId::Erase>,
                  .keep = KeepBrush<&PathBrushes::eraser>,
                  .applyButton = 1});
}

Pane* MakeSmudgePane(Workspace& workspace) {
  using S = StrokeBrush;
  using F = Fields<S>;
  return MakeFormPane<S>(workspace,
                         {.fields = {F::Heading("Brush type"),
                                     F::Samples<&S::tip>("", 4, kSample,
                                                         {{"Narrower towards the end", 1, 1008},
                                                          {"Pointed at both ends", 2, 1004},
                                                          {"Even", 3, 1279},
                                                          {"Straight", 4, 1287}},
                                                         PaintTip),
                                     F::Slider<&S::width>(1117, "Brush Width:", 0, 50), F::Button(1, "OK")},
                          .usual = [](Workspace& around) { return around.Tools().pathBrushes.smudge; },
                          .begin = TakeUp<KeepBrush<&PathBrushes::smudge>, PathUse::Brush, ToolId::Smudge>,
                          .keep = KeepBrush<&PathBrushes::smudge>,
                          .applyButton = 1});
}

Pane* MakeLiquidPane(Workspace& workspace) {
  using S = PathBrushes;
  using F = Fields<S>;
  return MakeFormPane<S>(workspace,
                         {.fields = {F::Slider<&S::liquidWidth>(1967, "Width:", 2, 300), F::Button(1, "OK")},
                          .begin = TakeUp<KeepLiquid, PathUse::Brush, ToolId::Liquid>,
                          .keep = KeepLiquid,
                          .applyButton = 1});
}

Pane* MakeSmoothCornerPane(Workspace& workspace) {
  using S = CornerStyle;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace, {.fields = {F::Number<&S::radius>(1873, "Radius:", 4, 200), F::Heading("Join Style"),
                             F::Radio<&S::isFillet>("", 1, {{"Fillet", 1, 1111}, {"Chamfer", 0, 1112}}),
                             F::Button(1907, "OK")},
                  .begin = TakeUp<KeepCorner, PathUse::SmoothCorner, ToolId::SmoothCorner>,
                  .keep = KeepCorner,
                  .applyButton = 1907});
}
