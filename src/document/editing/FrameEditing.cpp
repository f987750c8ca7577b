#include "document/editing/FrameEditing.h"

#include "objects/calendar/CalendarObject.h"
#include "platform/ColourMath.h"

bool HasFrame(const CDiagramObject& object) {
  const auto* calendar = dynamic_cast<const CCalendarObject*>(&object);
  return !calendar || calendar->HasFrame();
}

void KeepLettersReadable(ChartLook& look, const ChartLook& before) {
  const auto keep = [](ColoredLetters& letters, ColorRef ground, ColorRef groundBefore) {
    if (ReadableOn(groundBefore, letters.m_color) == letters.m_color)
      letters.m_color = ReadableOn(ground, letters.m_color);
  };
  for (ColoredLetters* letters :
       {&look.titleLetters, &look.axisTitleLetters, &look.axisLabelLetters, &look.valueLetters})
    keep(*letters, look.backgroundColor, before.backgroundColor);
  // Beside the plot it has a ground of its own.
  const auto legendGround = [](const ChartLook& chart) {
    return chart.legendPosition == LegendPosition::Right ? chart.legendColor : chart.backgroundColor;
  };
  keep(look.legendLetters, legendGround(look), legendGround(before));
}

void KeepLettersReadable(CDiagramObject& object, const CDiagramObject& before) {
  if (auto* calendar = dynamic_cast<CCalendarObject*>(&object))
    calendar->KeepLettersReadable(static_cast<const CCalendarObject&>(before));
}

ChartLook WithBackground(ChartLook look, std::optional<ColorRef> color) {
  const ChartLook before = look;
  look.fillStyle = color ? ChartFillStyle::Solid : ChartFillStyle::None;
  look.backgroundColor = color.value_or(look.backgroundColor);
  KeepLettersReadable(look, before);
  return look;
}

ChartLook WithBorder(ChartLook look, std::optional<ColorRef> color, std::optional<float> width) {
  if (look.fillStyle == ChartFillStyle::None) return look;
  look.borderColor = color.value_or(look.borderColor);
  // A background that fades begins in the border's colour, but has no line around it.
  if (look.fillStyle != ChartFillStyle::Solid) return look;
  if (width)
    look.borderWidth = *width > 0 ? std::max(1, static_cast<int>(std::lround(*width))) : 0;
  else if (color && look.borderWidth == 0)
    look.borderWidth = 1;
  return look;
}

void ChangeLook(EditStep& step, const CGraphObject& chart, const ChartLook& look) {
  if (look != static_cast<const ChartLook&>(chart))
    static_cast<ChartLook&>(step.Modify<CGraphObject>(chart.m_id)) = look;
}
