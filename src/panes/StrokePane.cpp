#include "panes/StrokePane.h"

#include "controls/PaintedIcon.h"
#include "document/editing/StyleEditing.h"
#include "objects/shape/DrawObject.h"
#include "panes/FormPane.h"

namespace {

struct StrokeValues {
  int dashStyle = 0;
  float width = 1;
  int compoundKind = 0;
  int miterLimit = 5;
  float dashGap = 0;
  int lineCap = 0;
  int lineJoin = 0;
  ColorRef color = 0;
  int transparency = 0;  // percent
};

struct StrokePaneValues : StrokeValues {
  // The line that the pane began with, where it could tell.
  std::optional<StrokeValues> before = {};
};

bool Load(const CDiagramObject& object, StrokePaneValues& values) {
  values.before.reset();
  if (!Kinds(Can::Outline).Has(object.m_objectKind)) return false;
  static_cast<StrokeValues&>(values) = {.dashStyle = object.m_dashStyle,
                                        .width = object.m_outlineWidth,
                                        .compoundKind = object.m_compoundKind,
                                        .miterLimit = object.m_miterLimit,
                                        .dashGap = object.m_strokeExtra,
                                        .lineCap = object.m_lineCap,
                                        .lineJoin = object.m_lineJoin,
                                        .color = object.m_outlineColor,
                                        .transparency = (255 - object.m_outlineAlpha) * 100 / 255};
  values.before = values;
  return !object.m_noOutline;
}

// Only what was changed: each object keeps the rest of its own line.
void Apply(Page& page, const StrokePaneValues& values) {
  const auto changed = [&](auto StrokeValues::*member) {
    const bool isSame = values.before && *values.before.*member == values.*member;
    return isSame ? std::nullopt : std::optional(values.*member);
  };
  std::optional<std::uint8_t> alpha;
  if (const auto transparency = changed(&StrokeValues::transparency))
    alpha = AlphaOfTransparency(*transparency);
  ApplyStrokeSettings(page, {.color = changed(&StrokeValues::color),
                             .alpha = alpha,
                             .width = changed(&StrokeValues::width),
                             .dashStyle = changed(&StrokeValues::dashStyle),
                             .compoundKind = changed(&StrokeValues::compoundKind),
                             .lineCap = changed(&StrokeValues::lineCap),
                             .lineJoin = changed(&StrokeValues::lineJoin),
                             .miterLimit = changed(&StrokeValues::miterLimit),
                             .strokeExtra = changed(&StrokeValues::dashGap)});
}

// Several lines need a pen that has room for them.
void WidenForLines(const StrokePaneValues& before, StrokePaneValues& values) {
  constexpr std::array kLeastWidths{0.0f, 3.0f, 4.0f, 4.0f, 5.0f};
  if (before.compoundKind != values.compoundKind)
    values.width = std::max(values.width, kLeastWidths[static_cast<size_t>(values.compoundKind)]);
}

constexpr QSize kLineSize{110, 14};

// A line as objects have it, one option for each value.
std::vector<FormOption> Lines(int count, float width, int OutlineStyle::*setting) {
  std::vector<FormOption> options;
  for (int value = 0; value < count; ++value) {
    FormOption option{"", value};
    option.picture = PaintedIcon([=](QPainter& painter, const QRectF& box, const QColor& ink) {
      CDrawObject shape;
      shape.m_outlineWidth = width;
      shape.m_outlineColor = FromQColor(ink);
      shape.*setting = value;
      VectorPath line;
      const auto y = static_cast<float>(box.center().y());
      line.AddLine({static_cast<float>(box.left()), y}, {static_cast<float>(box.right()), y});
      Canvas(painter).Stroke(line, shape.OutlinePen());
    });
    options.push_back(option);
  }
  return options;
}

}  // namespace

Pane* MakeStrokePane(Workspace& workspace) {
  using S = StrokePaneValues;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Choice<&S::dashStyle>(1698, "Style:", Lines(22, 2, &OutlineStyle::m_dashStyle))
                      .PictureSize(kLineSize),
                  F::Number<&S::width>(1607, "Width:", 0.1, 500, 2),
                  F::Choice<&S::compoundKind>(1699, "Compound:", Lines(5, 10, &OutlineStyle::m_compoundKind))
                      .PictureSize(kLineSize),
                  F::Choice<&S::lineCap>(1696,
                                         "Cap:", {{"Flat", 0}, {"Round", 1}, {"Square", 2}, {"Triangle", 3}}),
                  F::Choice<&S::lineJoin>(
                      1697, "Join:", {{"Miter", 0}, {"Bevel", 1}, {"Round", 2}, {"Miter Clipped", 3}}),
                  F::Number<&S::miterLimit>(1609, "Miter Limit:", 0, 5),
                  F::Number<&S::dashGap>(1610, "Dash Gap:", 0, 100), F::Colour<&S::color>(1621, "Color:"),
                  F::Slider<&S::transparency>(1117, "Transparency:", 0, 100).Unit(" %"),
                  F::Button(1496, "Apply"), F::Button(1620, "No Outline")},
       .load = Load,
       .lenders = Kinds::All(),
       .apply = Apply,
       .applyButton = 1496,
       .follow = WidenForLines,
       .actions = {{1620, [](Workspace& around) {
                      ApplyStrokeSettings(around.ActivePage(), {.noOutline = true});
                    }}}});
}
