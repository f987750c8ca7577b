#include "objects/calendar/CalendarObject.h"

#include <QDate>

#include "objects/calendar/CalendarDates.h"
#include "objects/calendar/CalendarPainter.h"
#include "platform/ColourMath.h"
#include "platform/Settings.h"

CCalendarObject::CCalendarObject() : CDiagramObject(ObjectKind::Calendar) {
  m_effectOffsetX = m_effectOffsetY = 5;
  m_shadowDirection = ShadowDirection::BottomRight;
}

std::unique_ptr<CDiagramObject> CCalendarObject::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CCalendarObject(*this));
}

std::vector<ObjectLetters> CCalendarObject::Letters() {
  return {{&monthTitleLetters, kOnlyInDialogs},
          {&weekdayLetters, kOnlyInDialogs},
          {&dayLetters, LetterPart::Font | LetterPart::Bold}};
}

void CCalendarObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  if (!std::exchange(namesAreOwn, true)) {
    const Settings& settings = CurrentSettings();
    holidays = settings.publicHolidays;
    monthNames = settings.monthNames;
    weekdayNames = settings.weekdayNames;
  }
  ReadHolidays(holidays, monthNames);
}

void CCalendarObject::TakeOwnStyle(const CDiagramObject& other) {
  Look() = static_cast<const CCalendarObject&>(other).Look();
}

void CCalendarObject::Render(Canvas& canvas, const ObjectLookup&) const {
  if (year < kFirstYear || month < 1 || month > kMonths) return;
  PaintCalendar(*this, canvas);
}

QString CCalendarObject::MonthName() const {
  return (useCustomNames ? CompleteMonthNames(monthNames) : EnglishMonthNames()).value(month - 1);
}

bool CCalendarObject::HasOwnWeekdayNames() const {
  return useCustomNames && CompleteWeekdayNames(weekdayNames) != EnglishWeekdayNames();
}

QStringList CCalendarObject::WeekdayHeadings() const {
  QStringList names = useCustomNames ? CompleteWeekdayNames(weekdayNames) : EnglishWeekdayNames();
  if (sundayFirst) names.prepend(names.takeLast());
  return names;
}

int CCalendarObject::FirstColumn() const {
  const int weekday = QDate(year, month, 1).dayOfWeek();
  return sundayFirst ? weekday % kWeekdays : weekday - 1;
}

bool CCalendarObject::IsHoliday(int day) const {
  return std::ranges::any_of(
      holidays, [&](const Holiday& holiday) { return holiday.month == month && holiday.day == day; });
}

// Null for anything but a single colour.
static std::optional<ColorRef> FillBehindDays(const CCalendarObject& calendar) {
  const bool isFilled = calendar.HasFrame() && calendar.m_fillOn && calendar.m_fillKind == FillKind::Solid;
  return isFilled ? std::optional(calendar.m_fillColor) : std::nullopt;
}

ColorRef CCalendarObject::DayColor(int day) const {
  constexpr int kLeastApart = 128;
  if (!holidayAsFontColor || !IsHoliday(day)) return dayLetters.m_color;
  const std::optional<ColorRef> ground = FillBehindDays(*this);
  const auto isNear = [&](auto part) { return std::abs(part(holidayColor) - part(*ground)) < kLeastApart; };
  return ground && isNear(RedOf) && isNear(GreenOf) && isNear(BlueOf) ? dayLetters.m_color : holidayColor;
}

void CCalendarObject::KeepLettersReadable(const CCalendarObject& before) {
  static constexpr ColorRef kPaper = 0xFFFFFF;
  using Ground = ColorRef (*)(const CCalendarObject&);
  constexpr Ground kBehindDays = [](const CCalendarObject& calendar) {
    return FillBehindDays(calendar).value_or(kPaper);
  };
  // The title of a grid stands above its fill.
  constexpr Ground kBehindTitle = [](const CCalendarObject& calendar) {
    return calendar.HasTitleBar() ? calendar.monthTitleBarColor
           : calendar.IsGrid()    ? kPaper
                                  : kBehindDays(calendar);
  };
  constexpr Ground kBehindWeekdays = [](const CCalendarObject& calendar) {
    return calendar.weekdayBarTransparent ? kBehindDays(calendar) : calendar.weekdayBarColor;
  };
  const auto keep = [&](ColoredLetters& letters, Ground ground) {
    if (ground(*this) != ground(before)) letters.m_color = ReadableOn(ground(*this), letters.m_color);
  };
  keep(monthTitleLetters, kBehindTitle);
  keep(weekdayLetters, kBehindWeekdays);
  keep(dayLetters, kBehindDays);
}
