#include "objects/calendar/CalendarObject.h"

#include <QDate>

#include "objects/calendar/CalendarDates.h"
#include "objects/calendar/CalendarPainter.h"
#include "platform/Settings.h"

CCalendarObject::CCalendarObject() : CDiagramObject(ObjectKind::Calendar) {
  m_effectOffsetX = m_effectOffsetY = 5;
  m_shadowDirection = ShadowDirection::BottomRight;
}

std::unique_ptr<CDiagramObject> CCalendarObject::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CCalendarObject(*this));
}

void CCalendarObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  if (std::exchange(namesAreOwn, true)) return;
  const Settings& settings = CurrentSettings();
  holidays = settings.publicHolidays;
  monthNames = settings.monthNames;
  weekdayNames = settings.weekdayNames;
}

void CCalendarObject::TakeOwnStyle(const CDiagramObject& other) {
  Look() = static_cast<const CCalendarObject&>(other).Look();
}

void CCalendarObject::Render(Canvas& canvas, const ObjectLookup&) const {
  if (year < kFirstYear || month < 1 || month > kMonths) return;
  const CanvasState state(canvas);
  if (m_rotation != 0) canvas.Rotate(static_cast<float>(m_rotation), ToFloat(m_rect).Centre());
  PaintCalendar(*this, canvas);
}

QString CCalendarObject::MonthName() const {
  const QString own = useCustomNames ? monthNames.value(month - 1) : QString();
  return own.isEmpty() ? GetEnglishMonthName(month) : own;
}

QStringList CCalendarObject::WeekdayHeadings(WeekdayNameForm form) const {
  constexpr int kLetters[] = {1, 3};
  QStringList headings;
  for (int column = 0; column < kWeekdays; ++column) {
    const int day = sundayFirst ? (column + kWeekdays - 1) % kWeekdays : column;
    const QString own = useCustomNames ? weekdayNames.value(day) : QString();
    const QString name = own.isEmpty() ? EnglishWeekdayNames()[day] : own;
    headings += form == WeekdayNameForm::FullName ? name : name.left(kLetters[static_cast<int>(form)]);
  }
  return headings;
}

int CCalendarObject::FirstColumn() const {
  const int weekday = QDate(year, month, 1).dayOfWeek();
  return sundayFirst ? weekday % kWeekdays : weekday - 1;
}

bool CCalendarObject::IsHoliday(int day) const {
  // Days chosen before the calendar got its language stay marked.
  for (const QString& name : {MonthName(), GetEnglishMonthName(month)})
    if (holidays.contains(QStringLiteral("%1-%2").arg(name).arg(day), Qt::CaseInsensitive)) return true;
  return false;
}
