/*
 * Builds the dialogs for new calendars and for the style, fonts and names of existing ones. A
 * dialog is a list of fields, each bound at compile time to a member of the struct that is edited,
 * and the list goes to EditInDialog or EditEachInDialog, whose false means that the user
 * cancelled. Conditions and previews read the same struct. For the style, each look is therefore
 * wrapped with a pointer to the calendar, and unwrapped only once the user has accepted.
 */
#include "dialogs/calendar/CalendarDialogs.h"

#include <QObject>

#include "controls/FormDialog.h"
#include "document/PageState.h"
#include "platform/MemberPart.h"

namespace {

// --- New calendars ---

// Numbers as their own texts, for lists.
class NumberTexts {
public:
  NumberTexts(int first, int last) {
    for (int number = first; number <= last; ++number) m_texts.push_back(QByteArray::number(number));
  }
  std::vector<FormOption> Options() const {
    std::vector<FormOption> options;
    for (const QByteArray& text : m_texts)
      options.push_back({.text = text.constData(), .value = text.toInt()});
    return options;
  }

private:
  // Options() passes pointers into these texts, so this object has to outlive the options, and the
  // list must not change after the constructor has filled it.
  std::vector<QByteArray> m_texts;
};

// The sheet of a year as small boxes.
void PaintLayout(QPainter& painter, const QRectF& box, const NewCalendars& order) {
  // Parts of the box for a cascade. A month is 0.16 * 1.6 = 0.256 of the box wide and high, and
  // the last of twelve starts at 0.06 + 0.055 * 11 = 0.665, so it ends at 0.921, within the box.
  constexpr double kSide = 0.16, kWay = 0.055;
  const int columns = order.layout == CalendarLayout::FourInARow    ? 4
                      : order.layout == CalendarLayout::ThreeInARow ? 3
                                                                    : 6;
  // Twelve months divide evenly by 3, 4 and 6 columns. A cascade also gets 6, without effect,
  // since its places come from the box alone.
  const int rows = kMonths / columns;
  painter.save();
  painter.setPen(QPen(QColor(70, 90, 120), 0));
  painter.setBrush(QColor(225, 234, 245));
  // One column and one row to spare leave a margin. In a box of 64 by 48, four columns and three
  // rows give min(64 / 5, 48 / 4) = 12, and the months are 9.6 wide, with gaps of 2.4.
  const double side = std::min(box.width() / (columns + 1), box.height() / (rows + 1));
  for (int i = 0; i < kMonths; ++i) {
    QRectF month(0, 0, side * 0.8, side * 0.8);
    if (order.layout == CalendarLayout::Cascade) {
      month = QRectF(0, 0, box.width() * kSide * 1.6, box.height() * kSide * 1.6);
      month.moveTopLeft(box.topLeft() + QPointF(box.width(), box.height()) * (0.06 + kWay * i));
    } else {
      // Counts from the middle of the sheet, with a whole-number division for the row: of four
      // columns, month 0 is 1.5 steps left and 1 up, month 11 as far right and down.
      month.moveCenter(box.center() +
                       QPointF(i % columns - (columns - 1) / 2.0, i / columns - (rows - 1) / 2.0) * side);
    }
    painter.drawRect(month);
  }
  painter.restore();
}

std::vector<Field<NewCalendars>> OrderRows() {
  using N = NewCalendars;
  using F = Fields<N>;
  // Static, because the options point into these texts after this function has returned. Both ends
  // belong to the range.
  static const NumberTexts years(CCalendarObject::kFirstYear, 2050), months(1, kMonths);
  return {
      F::Heading("Year and Month"),
      F::Choice<&N::year>(1029, "Year:", years.Options()),
      F::Choice<&N::month>(1030, "Month:", months.Options()).When([](const N& order) {
        return !order.wholeYear;
      }),
      F::Check<&N::wholeYear>(1136, "Generate One-year Calendar"),
      F::Heading("Shape"),
      F::Radio<&N::frameStyle>("", 2,
                               {{"Rectangle", 1, 1028},
                                {"Round Rectangle", 2, 1015},
                                {"Transparency", 3, 1348},
                                {"Grid", 4, 1016}}),
      F::Heading("Layout"),
      F::Samples<&N::layout>(
          "", 4, {64, 48}, {{"4x3", 1, 1436}, {"3x4", 2, 1437}, {"2x6", 3, 1438}, {"", 4, 1439}}, PaintLayout)
          .When<&N::wholeYear>()};
}

// --- Style ---

struct EditedLook : CalendarLook {
  // Not owned, and the same for all looks of one dialog. Where it is null, no sample is painted
  // and the form of the weekday names stays open to choice.
  const CCalendarObject* calendar = nullptr;
};

void PaintSample(QPainter& painter, const QRectF& box, const EditedLook& look) {
  if (!look.calendar) return;
  // A clone takes the new look, so the preview leaves the calendar itself untouched. The cast
  // below holds because the clone is of the same class.
  const std::unique_ptr<CDiagramObject> copy = look.calendar->Clone();
  auto& sample = static_cast<CCalendarObject&>(*copy);
  sample.Look() = look;
  sample.KeepLettersReadable(*look.calendar);
  const Rect& rect = sample.m_rect;
  // Leaves two units of margin on each side and enlarges at most 1.5 times. A calendar of 396 by
  // 296 in a box of 240 by 190 gets min(240 / 400, 190 / 300, 1.5) = 0.6.
  const double scale = std::min({box.width() / (rect.Width() + 4), box.height() / (rect.Height() + 4), 1.5});
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  // Painter steps apply to a point in reverse: the calendar's middle moves to the origin, is
  // scaled there and then lands in the middle of the box.
  painter.translate(box.center());
  painter.scale(scale, scale);
  painter.translate(-(rect.left + rect.right) / 2.0, -(rect.top + rect.bottom) / 2.0);
  Canvas canvas(painter);
  sample.Render(canvas, PageState());
  painter.restore();
}

// Who chooses a colour wants to see it.
template <auto Colour, auto IsTransparent>
Field<EditedLook> BarColour(int id, const char* label) {
  Field<EditedLook> row = Fields<EditedLook>::Colour<Colour>(id, label);
  // The former setter is copied into the new one before it is replaced, so it still stores the
  // colour. The cast relies on getting an EditedLook, the type this field is made for.
  row.set = [set = row.set](void* values, const QVariant& colour) {
    set(values, colour);
    static_cast<EditedLook*>(values)->*IsTransparent = false;
  };
  return row;
}

std::vector<Field<EditedLook>> StyleRows() {
  using L = EditedLook;
  using F = Fields<L>;
  return {F::Heading("Background Color"),
          BarColour<&L::monthTitleBarColor, &L::monthTitleBarTransparent>(1655, "Month Title")
              .When<&L::HasFrame>(),
          F::Check<&L::monthTitleBarTransparent>(1656, "Transparent").Beside().When<&L::HasFrame>(),
          BarColour<&L::weekdayBarColor, &L::weekdayBarTransparent>(1443, "Weekday Bar"),
          F::Check<&L::weekdayBarTransparent>(1657, "Transparent").Beside(),
          F::Colour<&L::holidayColor>(1442, "Public Holiday"),
          F::Check<&L::holidayAsFontColor>(1658, "as Font Color").Beside(),
          F::Heading("Weekday Name"),
          F::Radio<&L::weekdayNameForm>(
              "", 3, {{"One Letter", 0, 1651}, {"Three Letters", 1, 1652}, {"Full Name", 2, 1653}})
              .When([](const L& look) { return !look.calendar || !look.calendar->HasOwnWeekdayNames(); }),
          F::NextColumn(),
          F::Heading("Options"),
          F::Check<&L::sundayFirst>(1654, "Sunday First"),
          F::Check<&L::titleWithYear>(1819, "Title: Month and Year"),
          F::Check<&L::monthTitleOutsideGrid>(1441, "Month Title outside Grid").When<&L::IsGrid>(),
          F::Check<&L::dayTextUpLeft>(1390, "Text Position: Upper Left").When<&L::IsGrid>(),
          F::Heading("Sample"),
          F::Preview(1009, {240, 190}, PaintSample)};
}

// --- Fonts ---

// For calendars as large as a wall has room for.
constexpr int kLargestFont = 1000;

// FontRows fills these by position, so their order matters: {1381, 1382, 1383, 1376, 1373} has
// 1381 for the face and 1373 for the colour.
struct LetterIds {
  int face, bold, italic, size, color;
};

// kPart chains two member pointers, so a field reaches through the fonts into one member of one
// set of letters, and the same rows serve titles, weekdays and days.
template <auto Letters>
void AddFont(std::vector<Field<CalendarFonts>>& rows, const char* heading, const LetterIds& ids,
             int smallest) {
  using L = ColoredLetters;
  using F = Fields<CalendarFonts>;
  rows.push_back(F::Heading(heading));
  rows.push_back(F::FontFace<kPart<Letters, &L::m_faceName>>(ids.face, "Font:"));
  rows.push_back(F::Check<kPart<Letters, &L::m_bold>>(ids.bold, "Bold").Beside());
  rows.push_back(F::Check<kPart<Letters, &L::m_italic>>(ids.italic, "Italic").Beside());
  rows.push_back(F::Number<kPart<Letters, &L::m_fontSize>>(ids.size, "Size:", smallest, kLargestFont));
  rows.push_back(F::Colour<kPart<Letters, &L::m_color>>(ids.color, "Color:").Beside());
}

std::vector<Field<CalendarFonts>> FontRows() {
  std::vector<Field<CalendarFonts>> rows;
  AddFont<&CalendarFonts::monthTitleLetters>(rows, "Month Title:", {1381, 1382, 1383, 1376, 1373}, 8);
  AddFont<&CalendarFonts::weekdayLetters>(rows, "Weekday:", {1380, 1137, 1355, 1377, 1374}, 6);
  AddFont<&CalendarFonts::dayLetters>(rows, "Day:", {1379, 1138, 1356, 1378, 1375}, 6);
  return rows;
}

// --- Names ---

constexpr const char* kMonthLabels[] = {
    "January:", "February:", "March:",     "April:",   "May:",      "June:",
    "July:",    "August:",   "September:", "October:", "November:", "December:"};
// In the order of CalendarWords::weekdays, since label and name are matched by index alone.
constexpr const char* kWeekdayLabels[] = {
    "Monday:", "Tuesday:", "Wednesday:", "Thursday:", "Friday:", "Saturday:", "Sunday:"};

// The number of labels sets the number of rows, so the list behind Member needs at least as many
// entries: indexing adds none.
template <auto Member, size_t count>
void AddNames(std::vector<Field<CalendarWords>>& rows, int firstId, const char* const (&labels)[count]) {
  ForEachIndex<count>([&]<size_t index>() {
    // One lambda per index, without captures, so it can be a template argument. Its generic
    // parameter serves const words and changeable ones alike.
    constexpr auto kName = [](auto& words) -> auto& { return (words.*Member)[index]; };
    rows.push_back(Fields<CalendarWords>::Text<kName>(firstId + static_cast<int>(index), labels[index]));
  });
}

std::vector<Field<CalendarWords>> NameRows() {
  // Twelve months take the ids 1 to 12 and seven weekdays 21 to 27, so the two runs don't meet.
  constexpr int kFirstMonth = 1, kFirstWeekday = 21;
  using F = Fields<CalendarWords>;
  std::vector<Field<CalendarWords>> rows{F::Note("Input month name and weekday name in another language "),
                                         F::Heading("Month Name")};
  AddNames<&CalendarWords::months>(rows, kFirstMonth, kMonthLabels);
  rows.push_back(F::NextColumn());
  rows.push_back(F::Heading("Weekday Name"));
  AddNames<&CalendarWords::weekdays>(rows, kFirstWeekday, kWeekdayLabels);
  return rows;
}

}  // namespace

bool AskForCalendars(QWidget* parent, NewCalendars& calendars) {
  return EditInDialog<NewCalendars>(parent, QObject::tr("Calendar"), OrderRows(), calendars);
}

bool EditCalendarStyle(QWidget* parent, const CCalendarObject& calendar, std::vector<CalendarLook>& each,
                       size_t shown) {
  std::vector<EditedLook> edited;
  for (const CalendarLook& look : each) edited.push_back({look, &calendar});
  if (!EditEachInDialog<EditedLook>(parent, QObject::tr("Calendar Advanced Settings"), StyleRows(), edited,
                                    shown))
    return false;
  // Copies back the CalendarLook part and drops the pointer. A cancelled dialog returns before
  // this and leaves the caller's looks as they were.
  each.assign(edited.begin(), edited.end());
  return true;
}

bool EditCalendarFonts(QWidget* parent, std::vector<CalendarFonts>& each, size_t shown) {
  return EditEachInDialog<CalendarFonts>(parent, QObject::tr("Calendar Font Setting"), FontRows(), each,
                                         shown);
}

bool EditCalendarLanguage(QWidget* parent, std::vector<CalendarWords>& each, size_t shown) {
  return EditEachInDialog<CalendarWords>(parent, QObject::tr("Calendar Language Settings"), NameRows(), each,
                                         shown);
}
