#include "panes/StrokePane.h"

#include "controls/PaintedIcon.h"
#include "document/editing/StyleEditing.h"
#include "objects/shape/DrawObject.h"
#include "panes/FormPane.h"

namespace {

bool Load(const CDiagramObject& object, OutlineStyle& values) {
  const std::optional<OutlineStyle> line = LineOf(object);
  if (line) values = *line;
  return line && !line->m_noOutline;
}

void Apply(Page& page, const OutlineStyle& values) {
  ApplyStrokeSettings(page, {.color = values.m_outlineColor,
                             .alpha = values.m_outlineAlpha,
                             .width = values.m_outlineWidth,
                             .dashStyle = values.m_dashStyle,
                             .compoundKind = values.m_compoundKind,
                             .lineCap = values.m_lineCap,
                             .lineJoin = values.m_lineJoin,
                             .miterLimit = values.m_miterLimit,
                             .strokeExtra = values.m_strokeExtra});
}

// Several lines need a pen that has room for them.
void WidenForLines(const OutlineStyle& before, OutlineStyle& values) {
  constexpr std::array kLeastWidths{0.0f, 3.0f, 4.0f, 4.0f, 5.0f};
  const float least = kLeastWidths[static_cast<size_t>(values.m_compoundKind)];
  if (before.m_compoundKind != values.m_compoundKind)
    values.m_outlineWidth = std::max(values.m_outlineWidth, least);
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
  using S = OutlineStyle;
  using F = Fields<S>;
  return MakeFormPane<S>(
      workspace,
      {.fields = {F::Choice<&S::m_dashStyle>(1698, "Style:", Lines(22, 2, &OutlineStyle::m_dashStyle))
                      .PictureSize(kLineSize),
                  F::Number<&S::m_outlineWidth>(1607, "Width:", 0.1, 500, 2),
                  F::Choice<&S::m_compoundKind>(1699,
                                                "Compound:", Lines(5, 10, &OutlineStyle::m_compoundKind))
                      .PictureSize(kLineSize),
                  F::Choice<&S::m_lineCap>(
                      1696, "Cap:", {{"Flat", 0}, {"Round", 1}, {"Square", 2}, {"Triangle", 3}}),
                  F::Choice<&S::m_lineJoin>(
                      1697, "Join:", {{"Miter", 0}, {"Bevel", 1}, {"Round", 2}, {"Miter Clipped", 3}}),
                  F::Number<&S::m_miterLimit>(1609, "Miter Limit:", 0, 5),
                  F::Number<&S::m_strokeExtra>(1610, "Dash Gap:", 0, 100),
                  F::Colour<&S::m_outlineColor>(1621, "Color:"),
                  F::Transparency<&S::m_outlineAlpha>(1117, "Transparency:"), F::Button(1496, "Apply"),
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
