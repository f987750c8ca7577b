#pragma once

#include <QStringList>

#include "objects/text/LetterStyle.h"
#include "platform/Holidays.h"

enum class CalendarFrameStyle : int { Rectangle = 1, RoundRectangle = 2, Transparent = 3, Grid = 4 };
enum class WeekdayNameForm : int { OneLetter = 0, ThreeLetters = 1, FullName = 2 };

struct CalendarFonts {
  ColoredLetters monthTitleLetters{{.m_fontSize = 14}};
  ColoredLetters weekdayLetters{{.m_fontSize = 11}};
  ColoredLetters dayLetters{{.m_fontSize = 10}};

  bool operator==(const CalendarFonts&) const = default;
};

// How a calendar looks. Those of one page look alike.
struct CalendarLook : CalendarFonts {
  CalendarFrameStyle frameStyle = CalendarFrameStyle::RoundRectangle;
  WeekdayNameForm weekdayNameForm = WeekdayNameForm::OneLetter;
  bool sundayFirst = false;
  bool titleWithYear = false;
  // In grids: day numbers in the corners of their cells, and no lines around the title.
  bool dayTextUpLeft = false;
  bool monthTitleOutsideGrid = false;

  ColorRef monthTitleBarColor = 0xF8E4D6;
  ColorRef weekdayBarColor = 0xE5DAD1;
  ColorRef holidayColor = 0xE5DAD1;
  bool monthTitleBarTransparent = true;
  bool weekdayBarTransparent = false;
  // Holidays are bold in their colour instead of standing on it.
  bool holidayAsFontColor = false;

  bool HasFrame() const { return frameStyle != CalendarFrameStyle::Transparent; }
  bool IsGrid() const { return frameStyle == CalendarFrameStyle::Grid; }
  bool HasTitleBar() const { return HasFrame() && !monthTitleBarTransparent; }
  bool operator==(const CalendarLook&) const = default;
};

// Names in the user's language and the days that are marked. They are the same for all calendars of a page.
struct CalendarNames {
  // Without any of its own, a calendar takes those of the user.
  bool namesAreOwn = true;
  bool useCustomNames = false;
  // January and Monday first. Empty places stand for English names.
  QStringList monthNames;
  QStringList weekdayNames;
  std::vector<Holiday> holidays;

  bool operator==(const CalendarNames&) const = default;
};
