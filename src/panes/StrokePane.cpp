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
  std::uint8_t alpha = 255;

  bool operator==(const StrokeValues&) const = default;
};

bool Load(const CDiagramObject& object, StrokeValues& values) {
  const std::optional<OutlineStyle> line = LineOf(object);
  if (!line) return false;
  values = {.dashStyle = line->m_dashStyle,
            .width = line->m_outlineWidth,
            .compoundKind = line->m_compoundKind,
            .miterLimit = line->m_miterLimit,
            .dashGap = line->m_strokeExtra,
            .lineCap = line->m_lineCap,
            .lineJoin = line->m_lineJoin,
            .color = line->m_outlineColor,
            .alpha = line->m_outlineAlpha};
  return !line->m_noOutline;
}

void Apply(Page& page, const StrokeValues& values) {
  ApplyStrokeSettings(page, {.color = values.color,
                             .alpha = values.alpha,
                             .width = values.width,
                             .dashStyle = values.dashStyle,
                             .compoundKind = values.compoundKind,
                             .lineCap = values.lineCap,
                             .lineJoin = values.lineJoin,
                             .miterLimit = values.miterLimit,
                             .strokeExtra = values.dashGap});
}

// Several lines need a pen that has room for them.
void WidenForLines(const StrokeValues& before, StrokeValues& values) {
  constexpr std::array kLeastWidths{0.0f, 3.0f, 4.0f, 4.0f, 5.0f};
  const float least = kLeastWidths[static_cast<size_t>(values.compoundKind)];
  if (before.compoundKind != values.compoundKind) values.width = std::max(values.width, least);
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
  using S = StrokeValues;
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
                  F::Transparency<&S::alpha>(1117, "Transparency:"), F::Button(1496, "Apply"),
                  F::Button(1620, "No Outline")},
       .load = Load,
       .lenders = Kinds::All(),
       .apply = Apply,
       .applyButton = 1496,
       .follow = WidenForLines,
       .actions = {{1620, [](Workspace& around) {
                      ApplyStrokeSettings(around.ActivePage(), {.noOutline = true});
                    }}}});
}
