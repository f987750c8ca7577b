#pragma once

#include "objects/base/DiagramObject.h"
#include "objects/calendar/CalendarSettings.h"

// One month: its title, the weekdays and the numbers of the days.
class CCalendarObject final : public CDiagramObject, public CalendarLook, public CalendarNames {
public:
  // Earlier years are not shown.
  static constexpr int kFirstYear = 2009;

  CCalendarObject();

  int year = kFirstYear;
  int month = 1;

  CalendarLook& Look() { return *this; }
  const CalendarLook& Look() const { return *this; }
  CalendarNames& Names() { return *this; }
  const CalendarNames& Names() const { return *this; }

  std::vector<ObjectLetters> Letters() override;
  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  void TakeOwnStyle(const CDiagramObject& other) override;

  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override { Render(canvas, page); }
  void AddShapePath(VectorPath& path, const RectF& box) const override;

  QString MonthName() const;
  // Names that the user gave to weekdays have no shorter forms.
  bool HasOwnWeekdayNames() const;
  // The names above the columns, whole.
  QStringList WeekdayHeadings() const;
  // Of the first day, from 0.
  int FirstColumn() const;
  bool IsHoliday(int day) const;
  // Marked days have their own colour, unless it can't be seen on the fill.
  ColorRef DayColor(int day) const;

  // Letters that could no longer be read on their ground, which looked otherwise before, become black or
  // white.
  void KeepLettersReadable(const CCalendarObject& before);

protected:
  std::span<const TransformStep> TransformOrder() const override { return {}; }

private:
  CCalendarObject(const CCalendarObject&) = default;
};
