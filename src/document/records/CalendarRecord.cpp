#include "document/records/CalendarRecord.h"

#include "objects/calendar/CalendarObject.h"
#include "platform/MemberPart.h"

namespace {

using C = CCalendarObject;
using L = ColoredLetters;
using R = Record<CCalendarObject, CDiagramObject>;
using F = NamedFields<CCalendarObject, CDiagramObject>;

C& Calendar(CDiagramObject& object) { return static_cast<C&>(object); }

// The plain format has no names and holidays. Calendars of this program name their own at the end of the
// file.
constexpr RecordRow<CDiagramObject> kNamesOfTheUser{
    0, 0, [](const CDiagramObject&, char*) {},
    [](CDiagramObject& object, const char*) { Calendar(object).namesAreOwn = false; }};

constexpr RecordRow<CDiagramObject> kRows[] = {
    kNamesOfTheUser,
    R::Field<&C::m_rect>(0),
    R::Field<&C::m_layerIndex>(20),
    R::Text<&C::m_name, 50>(544),
    R::Field<&C::year>(644),
    R::Field<&C::month>(648),
    R::Field<&C::frameStyle>(652),
    R::Field<&C::m_fillColor>(660),
    R::Field<&C::m_secondColor>(664),
    R::Field<kPart<&C::dayLetters, &L::m_color>>(668),
    R::Field<&C::m_cornerMode>(672),
    R::Field<&C::m_reservedFloat>(676),
    R::Field<kPart<&C::dayLetters, &L::m_italic>>(680),
    R::Field<kPart<&C::dayLetters, &L::m_bold>>(684),
    R::Field<&C::m_fillOn>(688),
    R::Text<&C::m_textureFile, 256>(692),
    R::Text<kPart<&C::dayLetters, &L::m_faceName>, 50>(1204),
    R::Field<&C::m_rotation>(1304),
    R::Field<&C::m_fillKind>(1312),
    R::Field<&C::m_reserved1>(1316),
    R::Field<&C::m_gradientStyle>(1320),
    R::Field<&C::m_shadowColor>(1324),
    R::Field<&C::m_outlineWidth>(1328),
    R::Field<&C::m_outlineColor>(1332),
    R::Field<kPart<&C::monthTitleLetters, &L::m_bold>>(1336),
    R::Field<kPart<&C::monthTitleLetters, &L::m_italic>>(1340),
    R::Field<kPart<&C::weekdayLetters, &L::m_italic>>(1344),
    R::Field<kPart<&C::weekdayLetters, &L::m_bold>>(1348),
    R::Converted<kPart<&C::monthTitleLetters, &L::m_fontSize>, std::int32_t>(1352),
    R::Converted<kPart<&C::weekdayLetters, &L::m_fontSize>, std::int32_t>(1356),
    R::Field<kPart<&C::monthTitleLetters, &L::m_color>>(1360),
    R::Field<kPart<&C::weekdayLetters, &L::m_color>>(1364),
    R::Text<kPart<&C::monthTitleLetters, &L::m_faceName>, 100>(1368),
    R::Text<kPart<&C::weekdayLetters, &L::m_faceName>, 100>(1568),
    R::Converted<kPart<&C::dayLetters, &L::m_fontSize>, std::int32_t>(1768),
    R::Field<&C::m_noOutline>(1776),
    R::Field<&C::m_locked>(1780),
    R::Field<&C::m_boundsOverride>(1784),
    R::Field<&C::m_boundsOverrideRect>(1788),
    R::Field<&C::dayTextUpLeft>(1804),
    R::Field<&C::monthTitleOutsideGrid>(1808),
    R::Field<&C::holidayColor>(1812),
    R::Field<&C::weekdayBarColor>(1816),
    R::Field<&C::monthTitleBarColor>(1820),
    R::Field<&C::monthTitleBarTransparent>(1824),
    R::Field<&C::weekdayBarTransparent>(1828),
    R::Field<&C::holidayAsFontColor>(1832),
    R::Field<&C::weekdayNameForm>(1836),
    R::Field<&C::sundayFirst>(1840),
    R::Field<&C::useCustomNames>(1844),
};

// Holidays are kept in English, so that they can be read whatever the months are called.
const QStringList& TextsOf(const QStringList& names) { return names; }
QStringList TextsOf(const std::vector<Holiday>& holidays) {
  QStringList texts;
  for (const Holiday& holiday : holidays) texts += HolidayText(holiday);
  return texts;
}
void Take(const QStringList& texts, QStringList& names) { names = texts; }
void Take(const QStringList& texts, std::vector<Holiday>& holidays) {
  holidays.clear();
  for (const QString& text : texts) holidays.push_back({.text = text});
}

template <auto List>
constexpr FieldRow<CDiagramObject> Names(const char* name) {
  return {name,
          0,
          0,
          [](const CDiagramObject& a, const CDiagramObject& b) {
            return static_cast<const C&>(a).*List == static_cast<const C&>(b).*List;
          },
          [](const CDiagramObject& object, QByteArray& text) {
            const char* separator = "";
            for (const QString& entry : TextsOf(static_cast<const C&>(object).*List))
              text += std::exchange(separator, ",") + entry.toUtf8().toPercentEncoding();
          },
          [](CDiagramObject& object, QByteArrayView text) {
            QStringList texts;
            if (!text.isEmpty())
              for (const QByteArray& entry : text.toByteArray().split(','))
                texts += QString::fromUtf8(QByteArray::fromPercentEncoding(entry));
            Take(texts, Calendar(object).*List);
          },
          nullptr};
}

constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&C::year>("year", 0, 9999),
    F::Field<&C::month>("month", 1, 12),
    F::Field<&C::frameStyle>("frameStyle", 1, kLastOf<CalendarFrameStyle>),
    F::Field<&C::weekdayNameForm>("weekdayNameForm", 0, kLastOf<WeekdayNameForm>),
    F::Field<&C::sundayFirst>("sundayFirst"),
    F::Field<&C::titleWithYear>("titleWithYear"),
    F::Field<&C::dayTextUpLeft>("dayTextUpLeft"),
    F::Field<&C::monthTitleOutsideGrid>("monthTitleOutsideGrid"),
    F::Field<&C::monthTitleBarColor>("monthTitleBarColor"),
    F::Field<&C::weekdayBarColor>("weekdayBarColor"),
    F::Field<&C::holidayColor>("holidayColor"),
    F::Field<&C::monthTitleBarTransparent>("monthTitleBarTransparent"),
    F::Field<&C::weekdayBarTransparent>("weekdayBarTransparent"),
    F::Field<&C::holidayAsFontColor>("holidayAsFontColor"),
    F::Field<kPart<&C::monthTitleLetters, &L::m_faceName>>("monthTitleFontName"),
    F::Field<kPart<&C::weekdayLetters, &L::m_faceName>>("weekdayFontName"),
    F::Field<kPart<&C::dayLetters, &L::m_faceName>>("dayFontName"),
    F::Field<kPart<&C::monthTitleLetters, &L::m_fontSize>>("monthTitleFontSize", kSmallestFontSize, 10'000),
    F::Field<kPart<&C::weekdayLetters, &L::m_fontSize>>("weekdayFontSize", kSmallestFontSize, 10'000),
    F::Field<kPart<&C::dayLetters, &L::m_fontSize>>("dayFontSize", kSmallestFontSize, 10'000),
    F::Field<kPart<&C::monthTitleLetters, &L::m_color>>("monthTitleColor"),
    F::Field<kPart<&C::weekdayLetters, &L::m_color>>("weekdayTextColor"),
    F::Field<kPart<&C::dayLetters, &L::m_color>>("dayTextColor"),
    F::Field<kPart<&C::monthTitleLetters, &L::m_bold>>("monthTitleBold"),
    F::Field<kPart<&C::monthTitleLetters, &L::m_italic>>("monthTitleItalic"),
    F::Field<kPart<&C::weekdayLetters, &L::m_bold>>("weekdayBold"),
    F::Field<kPart<&C::weekdayLetters, &L::m_italic>>("weekdayItalic"),
    F::Field<kPart<&C::dayLetters, &L::m_bold>>("dayBold"),
    F::Field<kPart<&C::dayLetters, &L::m_italic>>("dayItalic"),
    F::Field<&C::useCustomNames>("useCustomNames"),
    F::Field<&C::namesAreOwn>("namesAreOwn"),
    Names<&CalendarNames::monthNames>("monthNames"),
    Names<&CalendarNames::weekdayNames>("weekdayNames"),
    Names<&CalendarNames::holidays>("holidays"),
};

}  // namespace

constexpr ObjectRecord kCalendarRecord{
    .kind = ObjectKind::Calendar,
    .size = 1848,
    .pageIndexOffset = 16,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CCalendarObject>(); },
    .rows = kRows,
    .fields = kFields,
};
