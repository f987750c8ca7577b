#include "document/editing/FrameEditing.h"

#include "objects/calendar/CalendarObject.h"
#include "platform/ColourMath.h"

bool HasFrame(const CDiagramObject& object) {
  const auto* calendar = dynamic_cast<const CCalendarObject*>(&object);
  return !calendar || calendar->HasFrame();
}

void KeepLettersReadable(ChartLook& look, ColorRef groundBefore) {
  for (ColoredLetters* letters :
       {&look.titleLetters, &look.axisTitleLetters, &look.axisLabelLetters, &look.valueLetters})
    if (ReadableOn(groundBefore, letters->m_color) == letters->m_color)
      letters->m_color = ReadableOn(look.backgroundColor, letters->m_color);
}

ChartLook WithBackground(ChartLook look, std::optional<ColorRef> color) {
  look.fillStyle = color ? ChartFillStyle::Solid : ChartFillStyle::None;
  const ColorRef before = std::exchange(look.backgroundColor, color.value_or(look.backgroundColor));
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
