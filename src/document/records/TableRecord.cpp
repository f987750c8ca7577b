#include "document/records/TableRecord.h"

#include "objects/table/TableSettings.h"
#include "platform/MemberPart.h"

namespace {

using T = CTableObject;
using L = ColoredLetters;
using R = Record<CTableObject, CDiagramObject>;
using F = NamedFields<CTableObject, CDiagramObject>;

constexpr int kRowSize = 1040, kColumnSize = 1044, kCellSize = 2104, kMergedSize = 8244, kSplitSize = 2128;
constexpr int kRowCount = 1060, kColumnCount = 1064, kSplitCount = 2124, kMergedCount = 2128;
// With the closing zero.
constexpr int kCellText = 1024, kMergedText = 4096;

// --- Rows, columns and cells, each with a record of its own ---

constexpr RecordRow<TableRow> kRowRecord[] = {
    Record<TableRow>::Field<&TableRow::size>(0),
    Record<TableRow>::Field<&TableRow::group>(4),
    Record<TableRow>::Field<&TableRow::isHighlighted>(8),
    Record<TableRow>::Text<&TableRow::heading, 255>(12),
    Record<TableRow>::Text<&TableRow::groupCaption, 255>(522),
    Record<TableRow>::Field<&TableRow::highlightStyle>(1032),
    Record<TableRow>::Field<&TableRow::highlightColor>(1036),
};

constexpr RecordRow<TableColumn> kColumnRecord[] = {
    Record<TableColumn>::Field<&TableColumn::size>(0),
    Record<TableColumn>::Field<&TableColumn::group>(4),
    Record<TableColumn>::Field<&TableColumn::alignment>(8),
    Record<TableColumn>::Field<&TableColumn::isHighlighted>(12),
    Record<TableColumn>::Text<&TableColumn::heading, 255>(16),
    Record<TableColumn>::Text<&TableColumn::groupCaption, 255>(526),
    Record<TableColumn>::Field<&TableColumn::highlightStyle>(1036),
    Record<TableColumn>::Field<&TableColumn::highlightColor>(1040),
};

// The cell's row and column follow.
constexpr int kCellPlace = 2096;
constexpr RecordRow<TableCell> kCellRecord[] = {
    Record<TableCell>::Field<&TableCell::fontStyle>(0),
    Record<TableCell>::Field<&TableCell::textColor>(4),
    Record<TableCell>::Field<&TableCell::backgroundColor>(8),
    Record<TableCell>::Text<&TableCell::text, kCellText>(12),
    Record<TableCell>::Field<&TableCell::isFilled>(2060),
    Record<TableCell>::Field<&TableCell::alignment>(2064),
    Record<TableCell>::Field<&TableCell::verticalAlignment>(2068),
    Record<TableCell>::Field<&TableCell::hasOwnAlignment>(2072),
    Record<TableCell>::Field<&TableCell::underline>(2076),
    Record<TableCell>::Field<&TableCell::hasSymbol>(2080),
    Record<TableCell>::Field<&TableCell::symbolFont>(2084),
    Record<TableCell>::Field<&TableCell::symbolCode>(2088),
    Record<TableCell>::Field<&TableCell::sizeOffset>(2092),
};

constexpr RecordRow<MergedCell> kMergedRecord[] = {
    Record<MergedCell>::Field<&MergedCell::fontStyle>(0),
    Record<MergedCell>::Field<&MergedCell::textColor>(4),
    Record<MergedCell>::Field<&MergedCell::backgroundColor>(8),
    Record<MergedCell>::Field<&MergedCell::alignment>(12),
    Record<MergedCell>::Field<&MergedCell::verticalAlignment>(16),
    Record<MergedCell>::Converted<&MergedCell::fontSize, std::int32_t>(20),
    Record<MergedCell>::Field<&MergedCell::sizeOffset>(24),
    Record<MergedCell>::Text<&MergedCell::text, kMergedText>(28),
    Record<MergedCell>::Field<&MergedCell::isFilled>(8220),
    Record<MergedCell>::Field<&MergedCell::underline>(8224),
    Record<MergedCell>::Field<&MergedCell::firstRow>(8228),
    Record<MergedCell>::Field<&MergedCell::firstColumn>(8232),
    Record<MergedCell>::Field<&MergedCell::lastRow>(8236),
    Record<MergedCell>::Field<&MergedCell::lastColumn>(8240),
};

constexpr RecordRow<SplitCell> kSplitRecord[] = {
    Record<SplitCell>::Field<&SplitCell::fontStyle>(0),
    Record<SplitCell>::Field<&SplitCell::textColor>(4),
    Record<SplitCell>::Field<&SplitCell::backgroundColor>(8),
    Record<SplitCell>::Text<&SplitCell::text, kCellText>(12),
    Record<SplitCell>::Field<&SplitCell::alignment>(2060),
    Record<SplitCell>::Field<&SplitCell::verticalAlignment>(2064),
    Record<SplitCell>::Converted<&SplitCell::fontSize, std::int32_t>(2068),
    Record<SplitCell>::Field<&SplitCell::isFilled>(2072),
    Record<SplitCell>::Field<&SplitCell::underline>(2076),
    Record<SplitCell>::Field<&SplitCell::isStacked>(2080),
    Record<SplitCell>::Field<&SplitCell::hasSymbol>(2084),
    Record<SplitCell>::Field<&SplitCell::symbolFont>(2088),
    Record<SplitCell>::Field<&SplitCell::symbolCode>(2092),
    Record<SplitCell>::Field<&SplitCell::sizeOffset>(2096),
    Record<SplitCell>::Field<&SplitCell::row>(2100),
    Record<SplitCell>::Field<&SplitCell::column>(2104),
    Record<SplitCell>::Field<&SplitCell::start>(2112),
    Record<SplitCell>::Field<&SplitCell::end>(2120),
};

template <class Part>
std::span<char> Append(std::span<const RecordRow<Part>> rows, const Part& part, int size, QByteArray& bytes) {
  const qsizetype start = bytes.size();
  bytes.append(size, '\0');
  const std::span<char> record(bytes.data() + start, static_cast<size_t>(size));
  WriteRecord(rows, part, record);
  return record;
}

template <class Part, class Parts>
void Take(std::span<const RecordRow<Part>> rows, Parts& parts, size_t size, std::span<const char>& bytes) {
  for (Part& part : parts) {
    ReadRecord(rows, part, bytes.first(size));
    bytes = bytes.subspan(size);
  }
}

// --- Texts that are longer than their records ---

// Each behind its place in the file, counted from the first cell.
QByteArray LongTexts(const CDiagramObject& object) {
  const auto& table = static_cast<const CTableObject&>(object);
  QByteArray texts;
  int place = 0;
  const auto add = [&](const CellContent& content) {
    if (content.text.size() >= kCellText) {
      texts += (texts.isEmpty() ? "" : ",") + QByteArray::number(place) + ',';
      FieldText::Put(texts, content.text);
    }
    ++place;
  };
  for (const QList<TableCell>& row : table.Cells()) std::ranges::for_each(row, add);
  std::ranges::for_each(table.m_mergedCells, add);
  std::ranges::for_each(table.m_splitCells, add);
  return texts;
}

// Null behind the last.
CellContent* ContentAt(CTableObject& table, size_t place) {
  const auto columns = static_cast<size_t>(table.ColumnCount()), cells = table.m_rows.size() * columns;
  if (place < cells) return &table.Cell(static_cast<int>(place / columns), static_cast<int>(place % columns));
  place -= cells;
  if (place < table.m_mergedCells.size()) return &table.m_mergedCells[place];
  place -= table.m_mergedCells.size();
  return place < table.m_splitCells.size() ? &table.m_splitCells[place] : nullptr;
}

void TakeLongTexts(CDiagramObject& object, QByteArrayView words) {
  const QList<QByteArray> parts = words.toByteArray().split(',');
  for (qsizetype i = 0; i + 1 < parts.size(); i += 2) {
    CellContent* content = ContentAt(static_cast<CTableObject&>(object), parts[i].toUInt());
    if (!content) return;
    FieldText::Get(parts[i + 1], content->text);
    FieldText::BringIntoRange(content->text, 0, 0);
  }
}

constexpr FieldRow<CDiagramObject> kLongTexts{
    "longTexts",
    0,
    0,
    [](const CDiagramObject& a, const CDiagramObject& b) { return LongTexts(a) == LongTexts(b); },
    [](const CDiagramObject& object, QByteArray& text) { text += LongTexts(object); },
    TakeLongTexts,
    nullptr};

// --- Totals that are left out or typed ---

// The places of their cells, counted from the first.
QByteArray OwnTotals(const CDiagramObject& object) {
  QByteArray places;
  int place = 0;
  for (const QList<TableCell>& row : static_cast<const CTableObject&>(object).Cells())
    for (const TableCell& cell : row) {
      if (cell.hasOwnTotal) places += (places.isEmpty() ? "" : ",") + QByteArray::number(place);
      ++place;
    }
  return places;
}

void TakeOwnTotals(CDiagramObject& object, QByteArrayView words) {
  auto& table = static_cast<CTableObject&>(object);
  const auto columns = static_cast<uint>(table.ColumnCount()),
             cells = static_cast<uint>(table.RowCount()) * columns;
  for (const QByteArray& word : words.toByteArray().split(',')) {
    bool isNumber = false;
    const uint place = word.toUInt(&isNumber);
    if (isNumber && place < cells)
      table.Cell(static_cast<int>(place / columns), static_cast<int>(place % columns)).hasOwnTotal = true;
  }
}

constexpr FieldRow<CDiagramObject> kOwnTotals{
    "ownTotals",
    0,
    0,
    [](const CDiagramObject& a, const CDiagramObject& b) { return OwnTotals(a) == OwnTotals(b); },
    [](const CDiagramObject& object, QByteArray& text) { text += OwnTotals(object); },
    TakeOwnTotals,
    nullptr};

// --- Fills of single headings ---

// Each behind the number of its row or column.
template <auto Bands>
QByteArray HeadingFills(const CDiagramObject& object) {
  const auto& bands = static_cast<const CTableObject&>(object).*Bands;
  QByteArray fills;
  for (size_t i = 0; i < bands.size(); ++i)
    if (const std::optional<ColorRef>& fill = bands[i].headingFill)
      fills += (fills.isEmpty() ? "" : ",") + QByteArray::number(i) + ',' + QByteArray::number(*fill);
  return fills;
}

template <auto Bands>
void TakeHeadingFills(CDiagramObject& object, QByteArrayView words) {
  constexpr ColorRef kWhite = 0xFFFFFF;
  auto& bands = static_cast<CTableObject&>(object).*Bands;
  const QList<QByteArray> parts = words.toByteArray().split(',');
  for (qsizetype i = 0; i + 1 < parts.size(); i += 2)
    if (const size_t place = parts[i].toUInt(); place < bands.size())
      bands[place].headingFill = std::min<ColorRef>(parts[i + 1].toUInt(), kWhite);
}

template <auto Bands>
constexpr FieldRow<CDiagramObject> HeadingFillsField(const char* name) {
  return {name,
          0,
          0,
          [](const CDiagramObject& a, const CDiagramObject& b) {
            return HeadingFills<Bands>(a) == HeadingFills<Bands>(b);
          },
          [](const CDiagramObject& object, QByteArray& text) { text += HeadingFills<Bands>(object); },
          TakeHeadingFills<Bands>,
          nullptr};
}

// --- The table ---

// The length of a list; its entries follow the record.
template <auto List, int offset>
constexpr RecordRow<CDiagramObject> kCount{
    offset, 4,
    [](const CDiagramObject& object, char* bytes) {
      RecordEncoding::Put(static_cast<std::int32_t>((static_cast<const CTableObject&>(object).*List).size()),
                          bytes);
    },
    [](CDiagramObject& object, const char* bytes) {
      (static_cast<CTableObject&>(object).*List).resize(RecordEncoding::Get<std::uint32_t>(bytes));
    }};

template <int TableGrid::*length, int offset>
constexpr RecordRow<CDiagramObject> kGridLength{
    offset, 4,
    [](const CDiagramObject& object, char* bytes) {
      RecordEncoding::Put(static_cast<const CTableObject&>(object).Grid().*length, bytes);
    },
    nullptr};

constexpr RecordRow<CDiagramObject> kGridTop{
    2144, 4,
    [](const CDiagramObject& object, char* bytes) {
      RecordEncoding::Put(static_cast<float>(static_cast<const CTableObject&>(object).Grid().top), bytes);
    },
    nullptr};

constexpr RecordRow<CDiagramObject> kRows[] = {
    R::Field<&T::m_rect>(0),
    R::Field<&T::m_layerIndex>(20),
    R::Text<&T::m_title, 256>(544),
    R::Field<&T::m_shapeId>(1056),
    kCount<&T::m_rows, kRowCount>,
    kCount<&T::m_columns, kColumnCount>,
    R::Field<&T::m_columnWidthMode>(1068),
    R::Field<&T::m_rowHeightMode>(1072),
    R::Field<&T::m_columnHeadingFillColor>(1076),
    R::Field<&T::m_rowHeadingFillColor>(1080),
    R::Field<&T::m_titleBackgroundColor>(1084),
    R::Field<&T::m_cornerMode>(1088),
    R::Field<&T::m_reservedFloat>(1092),
    R::Field<&T::m_titleShape>(1096),
    R::Field<&T::m_titleHidden>(1100),
    R::Field<&T::m_rowHeadingsShown>(1104),
    R::Field<&T::m_columnHeadingsHidden>(1108),
    R::Field<&T::m_doubleFrame>(1112),
    R::Field<&T::m_fillHeadingRow>(1116),
    R::Field<&T::m_fillHeadingColumn>(1120),
    R::Field<kPart<&T::m_titleLetters, &L::m_bold>>(1124),
    R::Field<kPart<&T::m_titleLetters, &L::m_italic>>(1128),
    R::Field<kPart<&T::m_rowHeadingLetters, &L::m_bold>>(1132),
    R::Field<kPart<&T::m_rowHeadingLetters, &L::m_italic>>(1136),
    R::Field<kPart<&T::m_columnHeadingLetters, &L::m_bold>>(1140),
    R::Field<kPart<&T::m_columnHeadingLetters, &L::m_italic>>(1144),
    R::Field<kPart<&T::m_contentLetters, &L::m_bold>>(1148),
    R::Field<kPart<&T::m_contentLetters, &L::m_italic>>(1152),
    R::Field<&T::m_titleHeight>(1156),
    R::Text<kPart<&T::m_titleLetters, &L::m_faceName>, 100>(1160),
    R::Converted<kPart<&T::m_titleLetters, &L::m_fontSize>, std::int32_t>(1360),
    R::Field<kPart<&T::m_titleLetters, &L::m_color>>(1364),
    R::Field<&T::m_titleAlignment>(1368),
    R::Text<kPart<&T::m_columnHeadingLetters, &L::m_faceName>, 100>(1372),
    R::Text<kPart<&T::m_rowHeadingLetters, &L::m_faceName>, 100>(1572),
    R::Converted<kPart<&T::m_columnHeadingLetters, &L::m_fontSize>, std::int32_t>(1772),
    R::Converted<kPart<&T::m_rowHeadingLetters, &L::m_fontSize>, std::int32_t>(1776),
    R::Field<kPart<&T::m_columnHeadingLetters, &L::m_color>>(1780),
    R::Field<kPart<&T::m_rowHeadingLetters, &L::m_color>>(1784),
    R::Text<kPart<&T::m_contentLetters, &L::m_faceName>, 100>(1788),
    R::Converted<kPart<&T::m_contentLetters, &L::m_fontSize>, std::int32_t>(1988),
    R::Field<kPart<&T::m_contentLetters, &L::m_color>>(1992),
    R::Field<&T::m_borderWidth>(1996),
    R::Field<&T::m_innerColumnLineWidth>(2000),
    R::Field<&T::m_innerRowLineWidth>(2004),
    R::Field<&T::m_borderColor>(2008),
    R::Field<&T::m_backgroundColor>(2012),
    R::Field<&T::m_tableShadowColor>(2016),
    R::Field<&T::m_innerRowLineColor>(2020),
    R::Field<&T::m_innerColumnLineColor>(2024),
    R::Field<&T::m_bandColor1>(2028),
    R::Field<&T::m_bandColor2>(2032),
    R::Field<&T::m_innerRowLines>(2036),
    R::Field<&T::m_innerColumnLines>(2040),
    R::Field<&T::m_headingFrame>(2044),
    R::Field<&T::m_banding>(2048),
    R::Field<&T::m_rowLineStyle>(2052),
    R::Field<&T::m_columnLineStyle>(2056),
    R::Field<&T::m_tableShadowDirection>(2060),
    R::Field<&T::m_arrowMode>(2064),
    R::Field<&T::m_lineUnderHeadingRow>(2068),
    R::Field<&T::m_lineAfterHeadingColumn>(2072),
    R::Field<&T::m_outerBorder>(2076),
    R::Field<&T::m_lastRowAsSum>(2080),
    R::Field<&T::m_lastColumnAsSum>(2084),
    R::Field<&T::m_solidShadow>(2088),
    R::Field<&T::m_shadowShown>(2092),
    R::Field<&T::m_gradientBackground>(2096),
    R::Field<&T::m_backgroundStyle>(2100),
    R::Field<&T::m_tableReserved1>(2104),
    R::Field<&T::m_tableReserved2>(2108),
    R::Field<&T::m_gradientFillRows>(2112),
    R::Field<&T::m_gradientFillColumns>(2116),
    R::Field<&T::m_locked>(2120),
    kCount<&T::m_splitCells, kSplitCount>,
    kCount<&T::m_mergedCells, kMergedCount>,
    kGridLength<&TableGrid::width, 2132>,
    kGridLength<&TableGrid::height, 2136>,
    kGridTop,
    R::WrittenOnly<&T::m_boundsOverride>(4256),
    R::WrittenOnly<&T::m_boundsOverrideRect>(4260),
};

constexpr int kLargestText = 1000;

constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&T::m_shapeId>("shapeId", 0, 1000),
    F::Field<&T::m_title>("title"),
    kLongTexts,
    kOwnTotals,
    F::Field<&T::m_styleKeepsMerged>("styleKeepsMerged"),
    HeadingFillsField<&T::m_rows>("rowHeadingFills"),
    HeadingFillsField<&T::m_columns>("columnHeadingFills"),
    F::Field<&T::m_borderColor>("borderColor"),
    F::Field<&T::m_backgroundColor>("backgroundColor"),
    F::Field<&T::m_tableShadowColor>("tableShadowColor"),
    F::Field<&T::m_titleBackgroundColor>("titleBackgroundColor"),
    F::Field<&T::m_innerRowLineColor>("innerRowLineColor"),
    F::Field<&T::m_innerColumnLineColor>("innerColumnLineColor"),
    F::Field<&T::m_bandColor1>("bandColor1"),
    F::Field<&T::m_bandColor2>("bandColor2"),
    F::Field<&T::m_rowHeadingFillColor>("rowHeadingFillColor"),
    F::Field<&T::m_columnHeadingFillColor>("columnHeadingFillColor"),
    F::Field<&T::m_backgroundStyle>("backgroundStyle", 0, 100),
    F::Field<&T::m_gradientFillRows>("gradientFillRows"),
    F::Field<&T::m_gradientFillColumns>("gradientFillColumns"),
    F::Field<&T::m_shadowShown>("shadowShown"),
    F::Field<&T::m_borderWidth>("borderWidth", 0, 1000),
    F::Field<&T::m_innerColumnLineWidth>("innerColumnLineWidth", 0, 1000),
    F::Field<&T::m_innerRowLineWidth>("innerRowLineWidth", 0, 1000),
    F::Field<&T::m_columnLineStyle>("columnLineStyle", 0, 100),
    F::Field<&T::m_rowLineStyle>("rowLineStyle", 0, 100),
    F::Field<&T::m_titleShape>("titleShape", 0, kLastOf<TitleShape>),
    F::Field<kPart<&T::m_titleLetters, &L::m_faceName>>("titleFont"),
    F::Field<kPart<&T::m_titleLetters, &L::m_fontSize>>("titleSize", 1, kLargestText),
    F::Field<kPart<&T::m_titleLetters, &L::m_bold>>("titleBold"),
    F::Field<kPart<&T::m_titleLetters, &L::m_italic>>("titleItalic"),
    F::Field<kPart<&T::m_titleLetters, &L::m_color>>("titleColor"),
    F::Field<kPart<&T::m_columnHeadingLetters, &L::m_faceName>>("columnHeadingFont"),
    F::Field<kPart<&T::m_columnHeadingLetters, &L::m_fontSize>>("columnHeadingSize", 1, kLargestText),
    F::Field<kPart<&T::m_columnHeadingLetters, &L::m_bold>>("columnHeadingBold"),
    F::Field<kPart<&T::m_columnHeadingLetters, &L::m_italic>>("columnHeadingItalic"),
    F::Field<kPart<&T::m_columnHeadingLetters, &L::m_color>>("columnHeadingColor"),
    F::Field<kPart<&T::m_rowHeadingLetters, &L::m_faceName>>("rowHeadingFont"),
    F::Field<kPart<&T::m_rowHeadingLetters, &L::m_fontSize>>("rowHeadingSize", 1, kLargestText),
    F::Field<kPart<&T::m_rowHeadingLetters, &L::m_bold>>("rowHeadingBold"),
    F::Field<kPart<&T::m_rowHeadingLetters, &L::m_italic>>("rowHeadingItalic"),
    F::Field<kPart<&T::m_rowHeadingLetters, &L::m_color>>("rowHeadingColor"),
    F::Field<kPart<&T::m_contentLetters, &L::m_faceName>>("contentFont"),
    F::Field<kPart<&T::m_contentLetters, &L::m_fontSize>>("contentSize", 1, kLargestText),
    F::Field<kPart<&T::m_contentLetters, &L::m_bold>>("contentBold"),
    F::Field<kPart<&T::m_contentLetters, &L::m_italic>>("contentItalic"),
    F::Field<kPart<&T::m_contentLetters, &L::m_color>>("contentColor"),
    F::Field<&T::m_titleHidden>("titleHidden"),
    F::Field<&T::m_columnHeadingsHidden>("columnHeadingsHidden"),
    F::Field<&T::m_rowHeadingsShown>("rowHeadingsShown"),
    F::Field<&T::m_lastRowAsSum>("lastRowAsSum"),
    F::Field<&T::m_lastColumnAsSum>("lastColumnAsSum"),
    F::Field<&T::m_columnWidthMode>("columnWidthMode", 0, kLastOf<SizeMode>),
    F::Field<&T::m_rowHeightMode>("rowHeightMode", 0, kLastOf<SizeMode>),
    F::Field<&T::m_titleHeight>("titleHeight", 0, 10'000),
    F::Field<&T::m_titleAlignment>("titleAlignment", 0, 2),
    F::Field<&T::m_rowHeadingAlignment>("rowHeadingAlignment", 0, 2),
    F::Field<&T::m_noBackground>("noBackground"),
    F::Field<&T::m_gradientBackground>("gradientBackground"),
    F::Field<&T::m_doubleFrame>("doubleFrame"),
    F::Field<&T::m_fillHeadingRow>("fillHeadingRow"),
    F::Field<&T::m_fillHeadingColumn>("fillHeadingColumn"),
    F::Field<&T::m_innerRowLines>("innerRowLines"),
    F::Field<&T::m_innerColumnLines>("innerColumnLines"),
    F::Field<&T::m_headingFrame>("headingFrame", 0, kLastOf<HeadingFrame>),
    F::Field<&T::m_banding>("banding"),
    F::Field<&T::m_tableShadowDirection>("tableShadowDirection", 0, 100),
    F::Field<&T::m_solidShadow>("solidShadow"),
    F::Field<&T::m_lineUnderHeadingRow>("lineUnderHeadingRow"),
    F::Field<&T::m_lineAfterHeadingColumn>("lineAfterHeadingColumn"),
    F::Field<&T::m_outerBorder>("outerBorder"),
    F::Field<&T::m_arrowMode>("arrowMode", 0, 1000),
    F::Reserved<&T::m_tableReserved1>("tableReserved1"),
    F::Reserved<&T::m_tableReserved2>("tableReserved2"),
};

constexpr int kOwnMembers = 7;  // from the design to the fills of headings
// Without the base, and without underline, which tables lack.
constexpr int kMembersOfLetters = kMembersOf<LetterStyle, ColoredLetters> - 2;
static_assert(std::size(kFields) == kOwnMembers + kMembersOf<TableFonts> * kMembersOfLetters +
                                        kMembersOf<TableColors, TableLines, TableLayout, TableFrame>,
              "A member of these structs without a row above is lost when the document is saved.");

qint64 ArraysLength(std::span<const char> record) {
  constexpr int kMostParts = 100'000;
  const auto count = [&](int offset) {
    return qint64{RecordEncoding::Get<std::int32_t>(record.data() + offset)};
  };
  const qint64 rows = count(kRowCount), columns = count(kColumnCount);
  const qint64 merged = count(kMergedCount), split = count(kSplitCount);
  const auto isSound = [](qint64 number, qint64 most) { return number >= 0 && number <= most; };
  if (!isSound(rows, T::kMostRows) || !isSound(columns, T::kMostColumns) || !isSound(merged, kMostParts) ||
      !isSound(split, kMostParts))
    return -1;
  return rows * kRowSize + columns * kColumnSize + rows * columns * kCellSize + merged * kMergedSize +
         split * kSplitSize;
}

void WriteArrays(const CDiagramObject& object, QByteArray& bytes) {
  const auto& table = static_cast<const CTableObject&>(object);
  for (const TableRow& row : table.m_rows) Append<TableRow>(kRowRecord, row, kRowSize, bytes);
  for (const TableColumn& column : table.m_columns)
    Append<TableColumn>(kColumnRecord, column, kColumnSize, bytes);
  for (int row = 0; row < table.RowCount(); ++row) {
    for (int column = 0; column < table.ColumnCount(); ++column) {
      const std::span<char> cell = Append<TableCell>(kCellRecord, table.Cell(row, column), kCellSize, bytes);
      RecordEncoding::Put(Point{row, column}, cell.data() + kCellPlace);
    }
  }
  for (const MergedCell& merged : table.m_mergedCells)
    Append<MergedCell>(kMergedRecord, merged, kMergedSize, bytes);
  for (const SplitCell& split : table.m_splitCells) Append<SplitCell>(kSplitRecord, split, kSplitSize, bytes);
}

// Records alone are older: in these styles the lines between rows were painted like those between columns.
void KeepRowLines(CTableObject& table) {
  const bool isAlike = table.m_innerRowLineColor == table.m_innerColumnLineColor &&
                       table.m_innerRowLineWidth == table.m_innerColumnLineWidth &&
                       table.m_rowLineStyle == table.m_columnLineStyle;
  const TableTraits& traits = table.Traits();
  const bool hasBoth = traits.IsPlainGrid() ? table.m_innerColumnLines
                                            : traits.IsStyledGrid() && traits.look == GridLook::Ruled;
  if (hasBoth && !isAlike) table.m_rowLineStyle = kLikeColumnLines;
}

void ReadArrays(CDiagramObject& object, std::span<const char> bytes) {
  auto& table = static_cast<CTableObject&>(object);
  KeepRowLines(table);
  Take<TableRow>(kRowRecord, table.m_rows, kRowSize, bytes);
  Take<TableColumn>(kColumnRecord, table.m_columns, kColumnSize, bytes);
  table.Cells() = TableCells(table.RowCount(), QList<TableCell>(table.ColumnCount()));
  for (QList<TableCell>& row : table.Cells()) Take<TableCell>(kCellRecord, row, kCellSize, bytes);
  Take<MergedCell>(kMergedRecord, table.m_mergedCells, kMergedSize, bytes);
  Take<SplitCell>(kSplitRecord, table.m_splitCells, kSplitSize, bytes);
  table.FindGrownRows();
}

}  // namespace

constexpr ObjectRecord kTableRecord{
    .kind = ObjectKind::Table,
    .size = 4276,
    .pageIndexOffset = 16,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CTableObject>(); },
    .rows = kRows,
    .fields = kFields,
    .arraysLength = ArraysLength,
    .writeArrays = WriteArrays,
    .readArrays = ReadArrays,
};
