#include "panes/FillPane.h"

#include <cmath>
#include <tuple>

#include "document/editing/FillEditing.h"
#include "document/editing/StyleEditing.h"
#include "objects/base/FillPainter.h"
#include "panes/FormPane.h"
#include "panes/SamplePage.h"
#include "platform/Settings.h"

namespace {

// One of the pane's gradients; each has a kind and a style of its own.
struct GradientRow {
  int sample;
  FillKind kind;
  int style;
};
// The pane has no button for gradients of many colours: they come from the custom fill or the page.
constexpr int kColourToColour = 1, kBack = 9, kFromOutline = 17, kRoundAPoint = 18,
              kManyColours = GradientStyle::kMultiStop;
constexpr GradientRow kGradients[] = {{kColourToColour, FillKind::LinearGradient, 1},
                                      {kManyColours, FillKind::LinearGradient, GradientStyle::kMultiStop},
                                      {kBack, FillKind::LinearGradient, 9},
                                      {12, FillKind::RadialSpot, 17},
                                      {kFromOutline, FillKind::PathGradient, 15},
                                      {kRoundAPoint, FillKind::StepGradient, 18}};

// Style 0 and no stops stand for a new gradient between the two colours; else it is as the object has it.
struct FillValues : FillSettings {
  int sample = kColourToColour;
  // The object has a single colour, which another command lets fade.
  bool isPlain = false;

  bool operator==(const FillValues&) const = default;
};

void Apply(Page& page, const FillValues& values) {
  constexpr int kFewestSteps = 3;
  FillSettings settings = values;
  settings.kind = FillKind::None;
  settings.steps = std::max(values.steps, kFewestSteps);
  for (const GradientRow& row : kGradients) {
    if (row.sample != values.sample) continue;
    settings.kind = row.kind;
    if (values.gradientStyle == 0) settings.gradientStyle = row.style;
  }
  ApplyFillToSelection(page, settings);
}

int SampleOf(const FillStyle& fill) {
  if (fill.m_fillKind == FillKind::LinearGradient) {
    if (fill.m_gradientStyle == GradientStyle::kMultiStop && fill.m_gradientStops.count > 1)
      return kManyColours;
    // Odd styles from 9 on have their second colour at both ends.
    return fill.m_gradientStyle >= 9 && fill.m_gradientStyle % 2 == 1 ? 9 : kColourToColour;
  }
  for (const GradientRow& row : kGradients)
    if (row.kind == fill.m_fillKind) return row.sample;
  return 0;
}

void StartAnew(FillValues& values) {
  if (values.sample == kManyColours) values.sample = kColourToColour;
  values.gradientStyle = 0;
  values.stops = {};
}

FillValues InitialFill() {
  FillValues values;
  values.firstColor = ColorOfOptions(&Settings::gradientColor1, values.firstColor);
  values.secondColor = ColorOfOptions(&Settings::gradientColor2, 0);
  StartAnew(values);
  return values;
}

// Two other colours take the place of all that there were.
void GiveUpStops(const FillValues& before, FillValues& values) {
  const auto colours = [](const FillValues& each) {
    return std::tie(each.firstColor, each.secondColor, each.firstAlpha, each.secondAlpha);
  };
  const bool hasOthers = colours(before) != colours(values);
  if (before.sample != values.sample || (hasOthers && values.stops.count > 0)) StartAnew(values);
}

// An object without a gradient has one colour to begin with, as opaque as it is.
bool Load(const CDiagramObject& object, FillValues& values) {
  const int sample = object.m_fillOn ? SampleOf(object) : 0;
  values.isPlain = object.m_fillOn && IsPlainFill(object);
  if (sample == 0) {
    values.firstColor = object.m_fillOn ? object.m_fillColor : InitialFill().firstColor;
    values.firstAlpha = values.secondAlpha = object.m_fillOn ? object.m_fillAlpha : 255;
    StartAnew(values);
    return false;
  }
  const PointF unit = UnitOfFocus(object, object.m_fillKind);
  const FillSettings gradient{.firstColor = object.m_secondColor,
                              .secondColor = object.m_fillColor,
                              .firstAlpha = object.m_secondAlpha,
                              .secondAlpha = object.m_gradientAlpha,
                              .gradientStyle = object.m_gradientStyle,
                              .midPoint = object.m_gradientMidPoint,
                              .intensity = object.m_gradientMidBlend,
                              .offsetX = std::round(object.m_gradientFocusOffsetX * unit.x),
                              .offsetY = std::round(object.m_gradientFocusOffsetY * unit.y),
                              .scaleX = object.m_gradientFocusScaleX,
                              .scaleY = object.m_gradientFocusScaleY,
                              .angle = object.m_gradientAngle,
                              .steps = object.m_gradientSteps,
                              .stops = object.m_gradientStops};
  values = {gradient, sample};
  return true;
}

// Which fields change something.
bool HasGradient(const FillValues& values) { return !values.isPlain; }
bool RunsAlongLine(const FillValues& values) {
  return values.sample == kColourToColour || values.sample == kBack;
}
bool HasCentre(const FillValues& values) { return !RunsAlongLine(values) && values.sample != kManyColours; }
bool RunsFromOutline(const FillValues& values) { return values.sample == kFromOutline; }
bool GoesRound(const FillValues& values) { return values.sample == kRoundAPoint; }
bool HasAngle(const FillValues& values) { return !HasCentre(values) || GoesRound(values); }

// Without a line, so that the colours fill the button.
void PaintSample(QPainter& painter, const QRectF& box, const FillValues& values) {
  FillValues chosen = values;
  StartAnew(chosen);
  SamplePage sample(box, 0.5f, 1);
  ApplyStrokeSettings(sample.page, {.noOutline = true});
  Apply(sample.page, chosen);
  sample.Paint(painter);
}

}  // namespace

Pane* MakeFillPane(Workspace& workspace) {
  using S = FillValues;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Heading("Select a fill type:"),
                  F::Samples<&S::sample>("", 5, {42, 42},
                                         {{"From color to color", 1, 1025},
                                          {"From color to color and back", 9, 1513},
                                          {"Round", 12, 1514},
                                          {"From the outline to the middle", 17, 1516},
                                          {"Round a point", 18, 1519}},
                                         PaintSample),
                  F::Colour<&S::firstColor>(1281, "Color one:"),
                  F::Colour<&S::secondColor>(1282, "Color two:"), F::Heading("Transparency:"),
                  F::Transparency<&S::firstAlpha>(1031, "Color One:").When(HasGradient),
                  F::Transparency<&S::secondAlpha>(1032, "Color Two:").When(HasGradient), F::Heading("Blend"),
                  F::Slider<&S::midPoint>(1117, "Mid-Point:", 0, 100).Unit(" %").When(RunsAlongLine),
                  F::Slider<&S::intensity>(1118, "Intensity:", 0, 100).Unit(" %").When(RunsAlongLine),
                  F::Heading("Center offset:"),
                  F::Number<&S::offsetX>(1791, "X-Offset:", -100, 100).When(HasCentre),
                  F::Number<&S::offsetY>(1789, "Y-Offset:", -100, 100).When(HasCentre),
                  F::Heading("Center scale:"),
                  F::Number<&S::scaleX>(1790, "X-Scale:", 0, 10).Times(10).When(RunsFromOutline),
                  F::Number<&S::scaleY>(1792, "Y-Scale:", 0, 10).Times(10).When(RunsFromOutline),
                  F::Number<&S::angle>(1793, "Angle:", 0, 360).Unit("°").When(HasAngle),
                  F::Number<&S::steps>(1722, "Step:", 0, 300).When(GoesRound), F::Button(1573, "Apply")},
       .usual = [](Workspace&) { return InitialFill(); },
       .load = Load,
       .apply = Apply,
       .applyButton = 1573,
       .follow = GiveUpStops});
}
