#include "panes/OutlinePanes.h"

#include "document/editing/PatternCopies.h"
#include "document/editing/WarpEditing.h"
#include "panes/FormPane.h"

namespace {

template <DistortionKind first, DistortionKind second>
bool LoadDistortion(const CDiagramObject& object, DistortionStyle& style) {
  if (object.m_distortionKind != first && object.m_distortionKind != second) return false;
  style = object.Distortion();
  return true;
}

// The points of a frame as they lie, each with its own number.
std::vector<FormOption> FramePoints(const std::array<FormOption, 9>& points) {
  constexpr std::array kArrows{"↖", "↑", "↗", "←", "•", "→", "↙", "↓", "↘"};
  std::vector<FormOption> options(points.begin(), points.end());
  for (size_t i = 0; i < options.size(); ++i) options[i].text = kArrows[i];
  return options;
}

}  // namespace

Pane* MakeTwirlPane(Workspace& workspace) {
  using S = DistortionStyle;
  using F = Fields<S>;
  using enum DistortionKind;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Heading("Twirl direction"),
                  F::Radio<&S::m_distortionKind>(
                      "", 1,
                      {{"Clockwise", static_cast<int>(TwirlClockwise), 1111},
                       {"Counter-Clockwise", static_cast<int>(TwirlCounterClockwise), 1112}}),
                  F::Slider<&S::m_distortionAmount>(1118, "Twirl degrees:", 0, 720).Unit("°"),
                  F::Heading("Twirl Center"),
                  F::Radio<&S::m_distortionCentre>("", 3,
                                                   FramePoints({{{"", 7, 1113},
                                                                 {"", 6, 1122},
                                                                 {"", 5, 1121},
                                                                 {"", 8, 1114},
                                                                 {"", 0, 1123},
                                                                 {"", 4, 1120},
                                                                 {"", 1, 1115},
                                                                 {"", 2, 1116},
                                                                 {"", 3, 1119}}})),
                  F::Number<&S::m_distortionOffsetX>(1136, "X Offset:", -500, 500),
                  F::Number<&S::m_distortionOffsetY>(1137, "Y Offset:", -500, 500), F::Button(1899, "Apply")},
       .start = {.m_distortionKind = TwirlClockwise, .m_distortionAmount = 45},
       .load = LoadDistortion<TwirlClockwise, TwirlCounterClockwise>,
       .apply = ApplyTwisterDistortion,
       .applyButton = 1899,
       .appliesAtOnce = true});
}

Pane* MakePushPullPane(Workspace& workspace) {
  using S = DistortionStyle;
  using F = Fields<S>;
  using enum DistortionKind;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Radio<&S::m_distortionKind>(
                      "", 2,
                      {{"Push", static_cast<int>(Push), 1111}, {"Pull", static_cast<int>(Pull), 1112}}),
                  F::Heading("Parameters"),
                  F::Slider<&S::m_distortionAmount>(1118, "Strength:", 0, 100).Times(100).Unit(" %"),
                  F::Number<&S::m_distortionOffsetX>(1433, "Offset Center X:", -50, 50),
                  F::Number<&S::m_distortionOffsetY>(1134, "Offset Center Y:", -50, 50),
                  F::Button(1899, "Apply")},
       .start = {.m_distortionKind = Push, .m_distortionAmount = 0.6f},
       .load = LoadDistortion<Push, Pull>,
       .apply = ApplyPushPullDistortion,
       .applyButton = 1899});
}

Pane* MakeZigzagPane(Workspace& workspace) {
  using S = DistortionStyle;
  using F = Fields<S>;
  using enum DistortionKind;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Radio<&S::m_distortionKind>("", 2,
                                                 {{"Sharp Edge", static_cast<int>(ZigzagSharp), 1111},
                                                  {"Wave Edge", static_cast<int>(ZigzagWave), 1112}}),
                  F::Heading("Parameters"),
                  F::Number<&S::m_distortionAmount>(1433, "Saw Teeth Width:", 0, 100),
                  F::Number<&S::m_distortionAmount2>(1134, "Saw Teeth Height:", 0, 100),
                  F::Button(1899, "Apply")},
       .start = {.m_distortionKind = ZigzagSharp, .m_distortionAmount = 10, .m_distortionAmount2 = 5},
       .load = LoadDistortion<ZigzagSharp, ZigzagWave>,
       .apply = ApplyZipperDistortion,
       .applyButton = 1899});
}

Pane* MakeContourPane(Workspace& workspace) {
  using S = ContourStyle;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Slider<&S::m_contourCount>(1117, "Number of Steps:", 0, 50),
                  F::Slider<&S::m_contourStep>(1118, "Step Size:", 0, 20), F::Heading("Step"),
                  F::Radio<&S::m_contourEven>("", 2, {{"Evenly", 1, 1111}, {"Unevenly", 0, 1112}}),
                  F::Heading("Offset Center"),
                  F::Number<&S::m_contourOffsetX>(1133, "X-Offset:", -100, 100).Unit(" %"),
                  F::Number<&S::m_contourOffsetY>(1134, "Y-Offset:", -100, 100).Unit(" %"),
                  F::Heading("Fill Style"),
                  F::Radio<&S::m_contourFill>("", 2, {{"Flat Fill", 0, 1113}, {"Color Gradient", 1, 1114}}),
                  F::Button(1899, "Apply")},
       .start = {.m_contourStep = 3, .m_contourCount = 10},
       .load =
           [](const CDiagramObject& object, S& contour) {
             if (object.m_contourCount <= 0) return false;
             contour = object.Contour();
             return true;
           },
       .apply = ApplyContour,
       .applyButton = 1899});
}

// --- Patterns: an outline that repeats itself, or copies that are objects of their own ---

namespace {

struct PatternValues : RepeatStyle {
  // Copies have no settings to take over, and each press of the button makes new ones.
  int clonesPath = 1;
  // What that was proposed for.
  bool isForGroup = false;
  // The outline stands in a ring already.
  bool isRing = false;

  // Whether they make the same.
  bool operator==(const PatternValues& other) const {
    return RepeatStyle::operator==(other) && clonesPath == other.clonesPath;
  }
};

template <int pathButton, int objectButton>
Field<PatternValues> CloneChoice() {
  return Fields<PatternValues>::Radio<&PatternValues::clonesPath>(
      "", 2, {{"Clone path", 1, pathButton}, {"Clone object", 0, objectButton}});
}

void ApplyCircularPattern(Page& page, const PatternValues& values) {
  if (values.clonesPath) {
    SetCircularPatternEffect(page, values);
  } else {
    MakeCircularPatternCopies(page, values);
  }
}

// Outlines turn about a point below them. Objects stand round one at their left, so that the original is the
// copy at 0 degrees.
void TakeUsualCentre(PatternValues& values) {
  constexpr int kMiddle = 0, kBelow = 2;
  values.m_repeatCentre = values.clonesPath ? kBelow : kMiddle;
  values.m_repeatOffsetX = values.clonesPath ? 0 : -50;
  values.m_repeatOffsetY = values.clonesPath ? 100 : 0;
}

// One that the user has set stays, and so does that of a ring which becomes objects.
void MoveCentre(const PatternValues& before, PatternValues& values) {
  if (values.isRing) return;
  PatternValues usual = before;
  TakeUsualCentre(usual);
  if (before.clonesPath != values.clonesPath && before == usual) TakeUsualCentre(values);
}

// The outlines of a group would each repeat themselves, so it is copied whole, but for a part that does so
// already. Whatever the user chose stays until something of the other sort is selected.
void ProposeClones(const CDiagramObject& object, bool isRepeated, PatternValues& values) {
  const bool isForGroup = object.IsGrouped() && !isRepeated;
  if (std::exchange(values.isForGroup, isForGroup) != isForGroup) values.clonesPath = !isForGroup;
}

// The pane counts the object itself, too. Files say of lines how many come after it.
int OwnTileOf(const RepeatStyle& values) {
  return values.m_repeatKind == RepeatKind::HorizontalLine || values.m_repeatKind == RepeatKind::VerticalLine;
}

void ApplyRectPattern(Page& page, const PatternValues& given) {
  PatternValues values = given;
  values.m_repeatTiles = std::max(values.m_repeatTiles - OwnTileOf(values), 0);
  if (values.clonesPath) {
    SetRectPatternEffect(page, values);
  } else {
    MakeRectPatternCopies(page, values);
  }
}

}  // namespace

Pane* MakeCircularPatternPane(Workspace& workspace) {
  using S = PatternValues;
  using F = Fields<S>;
  S start;
  start.m_repeatAngle = 360;
  start.m_repeatSweep = 10;
  start.m_repeatCentre = 2;
  start.m_repeatOffsetY = 100;
  start.m_repeatWeld = false;
  return MakeFormPane<S>(
      workspace,
      {.fields = {CloneChoice<1180, 1023>(), F::Heading("Rotate and Duplicate"),
                  F::Slider<&S::m_repeatAngle>(1117, "Rotated degree:", 0, 360).Unit("°"),
                  F::Number<&S::m_repeatSweep>(1134, "Sweep Angle:", 10, 180).Unit("°"),
                  F::Check<&S::m_repeatWeld>(1138, "Weld Open Curve"), F::Heading("Rotate Center"),
                  F::Radio<&S::m_repeatCentre>("", 3,
                                               FramePoints({{{"", 8, 1111},
                                                             {"", 7, 1119},
                                                             {"", 5, 1118},
                                                             {"", 6, 1112},
                                                             {"", 0, 1120},
                                                             {"", 4, 1116},
                                                             {"", 1, 1113},
                                                             {"", 2, 1114},
                                                             {"", 3, 1115}}})),
                  F::Number<&S::m_repeatOffsetX>(1136, "X Offset:", -500, 500),
                  F::Number<&S::m_repeatOffsetY>(1137, "Y Offset:", -500, 500), F::Button(1899, "Apply")},
       .start = start,
       .load =
           [](const CDiagramObject& object, S& values) {
             const bool isRepeated = object.m_repeatKind == RepeatKind::Circular;
             const PatternValues before = values;
             values.isRing = isRepeated;
             ProposeClones(object, isRepeated, values);
             MoveCentre(before, values);
             if (!values.clonesPath || !isRepeated) return false;
             static_cast<RepeatStyle&>(values) = object.Repeat();
             return true;
           },
       .lenders = Can::Repeat,
       .apply = ApplyCircularPattern,
       .applyButton = 1899,
       .follow = MoveCentre});
}

Pane* MakeRectPatternPane(Workspace& workspace) {
  using S = PatternValues;
  using F = Fields<S>;
  using enum RepeatKind;
  const auto layout = [](const char* name, RepeatKind kind, int id) {
    return FormOption{name, static_cast<int>(kind), id};
  };
  S start;
  start.m_repeatKind = HorizontalLine;
  start.m_repeatFill = false;
  start.m_repeatTiles = 3;
  return MakeFormPane<S>(
      workspace,
      {.fields = {CloneChoice<1180, 1111>(), F::Heading("Pattern type"),
                  F::Radio<&S::m_repeatKind>(
                      "", 2,
                      {layout("Horizontal line", HorizontalLine, 1957),
                       layout("Vertical line", VerticalLine, 1958), layout("Square", Square, 1959),
                       layout("Diamond", Diamond, 1960), layout("Triangle", Triangle, 1961)}),
                  F::Heading("Mirror or Flip Tiles"),
                  F::Radio<&S::m_repeatMirror>(
                      "", 2, {{"Mirror", 1, 1023}, {"Flip", 2, 1024}, {"No mirror flip", 0, 1025}}),
                  F::Check<&S::m_repeatFill>(1137, "Fully fill pattern area"),
                  F::Check<&S::m_repeatWeld>(1136, "Weld open curves"),
                  F::Number<&S::m_repeatSpacing>(1133, "Tile spacing:", -100, 200),
                  F::Number<&S::m_repeatTiles>(1403, "Side number\n of tiles:", 0, 500),
                  F::Button(1899, "Apply")},
       .start = start,
       .load =
           [](const CDiagramObject& object, S& values) {
             const bool isRepeated = object.m_repeatKind >= HorizontalLine && object.m_repeatKind <= Triangle;
             ProposeClones(object, isRepeated, values);
             if (!values.clonesPath || !isRepeated) return false;
             static_cast<RepeatStyle&>(values) = object.Repeat();
             values.m_repeatTiles += OwnTileOf(values);
             return true;
           },
       .lenders = Can::Repeat,
       .apply = ApplyRectPattern,
       .applyButton = 1899});
}

Pane* MakeSpiralPatternPane(Workspace& workspace) {
  using S = RepeatStyle;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Heading("Rotate and Duplicate"),
                  F::Slider<&S::m_repeatAngle>(1117, "Rotated degree:", 0, 1800).Unit("°"),
                  F::Number<&S::m_repeatSweep>(1134, "Sweep angle:", 6, 30).Unit("°"),
                  F::Number<&S::m_spiralStartAngle>(1138, "Start angle:", 0, 100).Unit("°"),
                  F::Number<&S::m_spiralGap>(1137, "Diametrical gap:", 0, 50), F::Heading("Scaling"),
                  F::Radio<&S::m_spiralScaling>(
                      "", 2, {{"scaling up", 1, 1111}, {"scaling down", 2, 1112}, {"no scaling", 0, 1023}}),
                  F::Number<&S::m_spiralFactor>(1136, "factor", 0, 50).Times(10), F::Button(1899, "Apply")},
       .start = {.m_repeatAngle = 720, .m_repeatSweep = 10, .m_spiralGap = 2, .m_spiralStartAngle = 1},
       .load =
           [](const CDiagramObject& object, S& values) {
             if (object.m_repeatKind != RepeatKind::Spiral) return false;
             values = object.Repeat();
             return true;
           },
       .apply = SetSpiralPatternEffect,
       .applyButton = 1899});
}
