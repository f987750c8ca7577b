#include "panes/StrokePane.h"

#include <set>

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

enum StrokeField {
  kStyle = 1698,
  kWidth = 1607,
  kCompound = 1699,
  kCap = 1696,
  kJoin = 1697,
  kMiterLimit = 1609,
  kDashGap = 1610,
  kColor = 1621,
  kTransparency = 1117,
};

struct StrokePaneValues : StrokeValues {
  // The object whose line the pane shows, and what was chosen since it was selected: also what it had
  // already, for others may not.
  ObjectId lender = {};
  const CDiagramObject* lent = nullptr;
  std::set<int> chosen = {};
};

bool Load(const CDiagramObject& object, StrokePaneValues& values) {
  // Selected again, it is the same as before; changed, it is another copy.
  const bool isSelectedNow = values.lender != object.m_id || values.lent == &object;
  if (isSelectedNow) values.chosen.clear();
  values.lender = object.m_id;
  values.lent = &object;
  const std::optional<OutlineStyle> line = LineOf(object);
  if (!line) return false;
  static_cast<StrokeValues&>(values) = {.dashStyle = line->m_dashStyle,
                                        .width = line->m_outlineWidth,
                                        .compoundKind = line->m_compoundKind,
                                        .miterLimit = line->m_miterLimit,
                                        .dashGap = line->m_strokeExtra,
                                        .lineCap = line->m_lineCap,
                                        .lineJoin = line->m_lineJoin,
                                        .color = line->m_outlineColor,
                                        .transparency = (255 - line->m_outlineAlpha) * 100 / 255};
  return !line->m_noOutline;
}

// What was chosen: each object keeps the rest of its own line. The whole line if nothing was.
void Apply(Page& page, const StrokePaneValues& values) {
  const auto given = [&](StrokeField field, auto value) {
    const bool isGiven = values.chosen.empty() || values.chosen.contains(field);
    return isGiven ? std::optional(value) : std::nullopt;
  };
  ApplyStrokeSettings(page, {.color = given(kColor, values.color),
                             .alpha = given(kTransparency, AlphaOfTransparency(values.transparency)),
                             .width = given(kWidth, values.width),
                             .dashStyle = given(kStyle, values.dashStyle),
                             .compoundKind = given(kCompound, values.compoundKind),
                             .lineCap = given(kCap, values.lineCap),
                             .lineJoin = given(kJoin, values.lineJoin),
                             .miterLimit = given(kMiterLimit, values.miterLimit),
                             .strokeExtra = given(kDashGap, values.dashGap)});
}

// Several lines need a pen that has room for them.
void WidenForLines(const StrokePaneValues& before, StrokePaneValues& values) {
  constexpr std::array kLeastWidths{0.0f, 3.0f, 4.0f, 4.0f, 5.0f};
  const float least = kLeastWidths[static_cast<size_t>(values.compoundKind)];
  if (before.compoundKind == values.compoundKind || values.width >= least) return;
  values.width = least;
  values.chosen.insert(kWidth);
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
  std::vector<F::Row> fields = {
      F::Choice<&S::dashStyle>(kStyle, "Style:", Lines(22, 2, &OutlineStyle::m_dashStyle))
          .PictureSize(kLineSize),
      F::Number<&S::width>(kWidth, "Width:", 0.1, 500, 2),
      F::Choice<&S::compoundKind>(kCompound, "Compound:", Lines(5, 10, &OutlineStyle::m_compoundKind))
          .PictureSize(kLineSize),
      F::Choice<&S::lineCap>(kCap, "Cap:", {{"Flat", 0}, {"Round", 1}, {"Square", 2}, {"Triangle", 3}}),
      F::Choice<&S::lineJoin>(kJoin,
                              "Join:", {{"Miter", 0}, {"Bevel", 1}, {"Round", 2}, {"Miter Clipped", 3}}),
      F::Number<&S::miterLimit>(kMiterLimit, "Miter Limit:", 0, 5),
      F::Number<&S::dashGap>(kDashGap, "Dash Gap:", 0, 100),
      F::Colour<&S::color>(kColor, "Color:"),
      F::Slider<&S::transparency>(kTransparency, "Transparency:", 0, 100).Unit(" %"),
      F::Button(1496, "Apply"),
      F::Button(1620, "No Outline")};
  for (F::Row& row : fields)
    if (row.set)
      row.set = [id = row.id, set = row.set](void* values, const QVariant& value) {
        set(values, value);
        static_cast<S*>(values)->chosen.insert(id);
      };
  return MakeFormPane<S>(workspace, {.fields = std::move(fields),
                                     .load = Load,
                                     .lenders = Kinds::All(),
                                     .apply = Apply,
                                     .applyButton = 1496,
                                     .follow = WidenForLines,
                                     .actions = {{1620, [](Workspace& around) {
                                                    ApplyStrokeSettings(around.ActivePage(),
                                                                        {.noOutline = true});
                                                  }}}});
}
