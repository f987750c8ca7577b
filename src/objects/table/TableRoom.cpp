#include <numeric>

#include <QRegularExpression>

#include "objects/table/ReadableLetters.h"
#include "platform/Amounts.h"
#include "platform/TextLines.h"

// How much room the texts of a table need, and how rows and columns give it.

namespace {

using Kind = TablePart::Kind;

constexpr float kRoomAbove = 2;
// As far from the page's edge as new things. Printers leave it blank.
constexpr int kMargin = 20;

float WidthFor(float words) { return std::ceil(words) + 2 * kCellPadding + 1; }

// Of the text's lines, as broad as that frame.
float HeightFor(const CTableObject& table, const TablePart& part, const Rect& frame) {
  const QString text = table.TextOf(part);
  if (text.isEmpty() || frame.IsEmpty()) return 0;
  const auto width = static_cast<float>(std::max(frame.Width() - 2 * kCellPadding, 1));
  return MeasureText(WithWholeWords(table, table.FontOf(part), text, width), text, width).height + kRoomAbove;
}

// Also "1.2 Mio. €", and behind a few words: "ca. 1250", "à partir de 12,50 €", "From $1,250.00". "Room 12"
// is a name.
bool IsPrice(QString text) {
  static const QRegularExpression kWordsBefore(QStringLiteral("^((\\p{Ll}+\\.? ){1,3}|\\p{L}+ (?!\\d+$))"));
  return IsAmount(ScaleOf(text.remove(kWordsBefore)).amount);
}

}  // namespace

// --- Rows ---

float CTableObject::HeightForTexts(const TableGrid& grid, int gridRow) const {
  float height = 0;
  for (const TablePart& part : PartsIn({gridRow, gridRow, 0, ColumnCount() - 1})) {
    const GridRange cells = CellsOf(part);
    // Those over several rows come when the rows are known.
    if (cells.firstRow != cells.lastRow) continue;
    double share = 1;
    if (part.kind == Kind::ColumnHeading && BandOf(part)->IsGrouped()) share = 0.5;
    if (part.kind == Kind::SplitCell) {
      const SplitCell& split = m_splitCells[static_cast<size_t>(part.row)];
      if (split.isStacked) share = std::max(split.end - split.start, 0.01);
    }
    height = std::max(height, HeightFor(*this, part, FrameIn(grid, part)) / static_cast<float>(share));
  }
  return height;
}

void CTableObject::FitRows(int first, int last) {
  if (!HasOwnSizes()) return;
  const TableGrid grid = Grid();
  int change = 0;
  // In whole units, so that the rows still add up to the frame.
  const auto resize = [&](BandSize& row, float wanted, float needed) {
    constexpr float kMost = 1e6f;  // in damaged documents
    const int added =
        Truncate(std::clamp(std::ceil(std::max(wanted, needed) - row.size - 0.01f), -kMost, kMost));
    row.size += static_cast<float>(added);
    row.grown = std::max(row.size - wanted, 0.f);
    change += added;
  };
  for (int row = std::max(first, 0); row <= std::min(last, RowCount() - 1); ++row) {
    TableRow& band = m_rows[static_cast<size_t>(row)];
    resize(band, band.size - band.grown, HeightForTexts(grid, row));
  }
  for (const MergedCell& merged : m_mergedCells) {
    if (merged.firstRow == merged.lastRow || !ShowsMerged(merged)) continue;
    const std::optional<TablePart> part = PartInCell(merged.firstRow, merged.firstColumn);
    float height = 0;
    for (int row = merged.firstRow; row <= merged.lastRow; ++row)
      height += m_rows[static_cast<size_t>(row)].size;
    const float needed = part ? HeightFor(*this, *part, grid.Cells(CoveredBy(merged))) : 0;
    TableRow& band = m_rows[static_cast<size_t>(merged.lastRow)];
    if (needed > height) resize(band, band.size - band.grown, band.size + needed - height);
  }
  if (change == 0) return;
  m_rect.bottom += change;
  m_rowHeightMode = SizeMode::Specified;
}

void CTableObject::FitRowsToTexts() { FitRows(0, RowCount() - 1); }

void CTableObject::FitRowsToText(const TablePart& part) {
  if (part.kind == Kind::Title || !HasPart(part)) return;
  const GridRange cells = CellsOf(part);
  FitRows(cells.firstRow, cells.lastRow);
  if (TotalRows() > 0) FitRows(RowCount() - 1, RowCount() - 1);
}

// A row that is just as high as its texts grew with them, from the height of a new one.
void CTableObject::FindGrownRows() {
  constexpr float kNewRow = 20, kRounding = 1;
  if (!HasOwnSizes()) return;
  const TableGrid grid = Grid();
  for (int row = 0; row < RowCount(); ++row) {
    TableRow& band = m_rows[static_cast<size_t>(row)];
    if (band.size > kNewRow && std::abs(band.size - HeightForTexts(grid, row)) <= kRounding)
      band.grown = band.size - kNewRow;
  }
}

void CTableObject::GrowTitle(int needed) {
  if (m_titleHeight != m_grownTitle) m_givenTitle = m_titleHeight;
  m_titleHeight = m_grownTitle = std::max(m_givenTitle, needed);
}

// --- Columns ---

// Of its longest word; parts of cells and headings beside a caption have only a share of their column. 0 for
// what stands in several columns.
float CTableObject::WidthForWords(const TablePart& part, OnOneLine what) const {
  const GridRange cells = CellsOf(part);
  if (cells.firstColumn != cells.lastColumn) return 0;
  const QString text = TextOf(part);
  const bool isWhole = what == OnOneLine::Texts || (what == OnOneLine::Amounts && IsPrice(text));
  float word = isWhole ? MeasureText(FontOf(part), text).width : LongestWord(FontOf(part), text);
  double share = 1;
  if (part.kind == Kind::SplitCell) {
    const SplitCell& split = m_splitCells[static_cast<size_t>(part.row)];
    if (!split.isStacked) share = split.end - split.start;
  } else if (part.kind == Kind::RowHeading && m_rows[static_cast<size_t>(part.row)].IsGrouped()) {
    const TableRow& row = m_rows[static_cast<size_t>(part.row)];
    word = std::max(word, LongestWord(FontOf({Kind::RowHeading}), row.groupCaption));
    if (row.HasOwnHeading()) share = 0.5;
  }
  if (word == 0) return 0;
  return std::ceil(WidthFor(word) / static_cast<float>(std::max(share, 0.01)));
}

float CTableObject::NarrowestWidth(int gridColumn, OnOneLine what) const {
  constexpr float kNarrowest = 5;
  float width = kNarrowest;
  for (const TablePart& part : PartsIn({0, RowCount() - 1, gridColumn, gridColumn}))
    width = std::max(width, WidthForWords(part, what));
  return width;
}

std::vector<float> CTableObject::NarrowestWidths(OnOneLine what) const {
  std::vector<float> widths;
  for (int column = 0; column < ColumnCount(); ++column) widths.push_back(NarrowestWidth(column, what));
  return widths;
}

// What other columns can give of that width. The widest give until they are as wide as the next ones, and
// then all of these together.
std::vector<CTableObject::SpareWidth> CTableObject::FindSpareWidth(
    int wanted, int exceptColumn, const std::function<float(int)>& narrowest) const {
  if (wanted <= 0) return {};
  std::vector<float> least;
  for (int i = 0; i < ColumnCount(); ++i) least.push_back(i == exceptColumn ? 0 : narrowest(i));
  const auto spareAbove = [&](int level) {
    std::vector<SpareWidth> found;
    for (int i = 0; i < ColumnCount(); ++i) {
      const float kept = std::max(least[static_cast<size_t>(i)], static_cast<float>(level));
      const int spare = Truncate(m_columns[static_cast<size_t>(i)].size - kept);
      if (i != exceptColumn && spare > 0) found.push_back({i, spare});
    }
    return found;
  };
  const auto sumOf = [](const std::vector<SpareWidth>& spare) {
    return std::accumulate(spare.begin(), spare.end(), 0,
                           [](int sum, const SpareWidth& each) { return sum + each.width; });
  };
  int level = 0, tooHigh = Truncate(std::ranges::max(m_columns, {}, &TableColumn::size).size) + 1;
  while (tooHigh - level > 1) {
    const int middle = (level + tooHigh) / 2;
    (sumOf(spareAbove(middle)) >= wanted ? level : tooHigh) = middle;
  }
  std::vector<SpareWidth> found = spareAbove(level);
  // Rounding: what is left over stays with the last.
  int rest = sumOf(found) - wanted;
  for (size_t i = found.size(); i > 0 && rest > 0; --i, --rest) --found[i - 1].width;
  return found;
}

int CTableObject::TakeWidth(const std::vector<SpareWidth>& spare) {
  int taken = 0;
  for (const auto& [column, width] : spare) {
    m_columns[static_cast<size_t>(column)].size -= static_cast<float>(width);
    taken += width;
  }
  return taken;
}

void CTableObject::ShareWidth(OnOneLine most) {
  for (const OnOneLine what : {OnOneLine::Words, OnOneLine::Amounts, OnOneLine::Texts}) {
    if (what > most) return;
    // Measured once: each of them asks all others.
    std::vector<float> narrowest;
    std::vector<SpareWidth> missing;
    for (int column = 0; column < ColumnCount(); ++column) {
      const float size = m_columns[static_cast<size_t>(column)].size;
      narrowest.push_back(NarrowestWidth(column, what));
      const int width = Truncate(std::ceil(narrowest.back() - size));
      if (width > 0) missing.push_back({column, width});
    }
    // Where there isn't enough for all, most are whole this way.
    std::ranges::stable_sort(missing, {}, &SpareWidth::width);
    for (const auto& [column, width] : missing)
      m_columns[static_cast<size_t>(column)].size += static_cast<float>(TakeWidth(
          FindSpareWidth(width, column, [&](int other) { return narrowest[static_cast<size_t>(other)]; })));
  }
}

void CTableObject::MoveResizeTo(const Rect& target) {
  if (HasOwnSizes() && target.Width() < m_rect.Width()) {
    CTableObject tried(*this);
    tried.CDiagramObject::MoveResizeTo(target);
    tried.ShareWidth(OnOneLine::Amounts);
    // Columns of the right widths are scaled no more, and the rows follow them.
    m_columns = std::move(tried.m_columns);
  }
  CDiagramObject::MoveResizeTo(target);
}

// Where the page ends, other columns give way. Words that find no room even so leave them as they are.
bool CTableObject::WidenColumn(int gridColumn, float wanted, int rightmost,
                               const std::function<float(int)>& narrowest) {
  float& width = m_columns[static_cast<size_t>(gridColumn)].size;
  const int missing = Truncate(std::ceil(wanted - width));
  if (missing <= 0) return false;
  const int grown = std::clamp(rightmost - m_rect.right, 0, missing);
  const std::vector<SpareWidth> spare = FindSpareWidth(missing - grown, gridColumn, narrowest);
  const int given = std::accumulate(spare.begin(), spare.end(), 0,
                                    [](int sum, const SpareWidth& each) { return sum + each.width; });
  if (grown + given < missing) return false;
  TakeWidth(spare);
  width += static_cast<float>(missing);
  m_rect.right += grown;
  return true;
}

void CTableObject::WidenEvenCells(const TablePart& part, int rightmost) {
  if (m_shapeId != TableShape::kHeadedGrid || part.kind == Kind::Title) return;
  const int width = FrameOf(part).Width();
  if (width <= 0) return;
  const float growth = WidthForWords(part) / static_cast<float>(width);
  const int right = m_rect.left + Truncate(std::ceil(static_cast<float>(m_rect.Width()) * growth));
  if (right <= m_rect.right || right > rightmost) return;
  m_rect.right = right;
  FitColumnWidths();
}

void CTableObject::WidenToWords(const TablePart& part, int pageWidth) {
  if (part.kind != Kind::Title && HasPart(part)) WidenToWords(CellsOf(part), pageWidth);
}

void CTableObject::WidenToWords(const GridRange& cells, int pageWidth) {
  int rightmost = pageWidth - kMargin;
  std::vector<TablePart> parts = PartsIn(cells);
  for (const TablePart& part : parts) WidenEvenCells(part, rightmost);
  if (!HasOwnSizes()) return;
  // The sums of numbers may be longer.
  const int lastRow = RowCount() - 1, lastColumn = ColumnCount() - 1;
  for (const GridRange& sums : {GridRange{lastRow, lastRow, cells.firstColumn, cells.lastColumn},
                                {cells.firstRow, cells.lastRow, lastColumn, lastColumn},
                                {lastRow, lastRow, lastColumn, lastColumn}})
    std::ranges::copy_if(PartsIn(sums), std::back_inserter(parts),
                         [this](const TablePart& part) { return IsTotal(part); });
  // Where somebody has set the widths, amounts take room from words alone.
  const bool isSet = m_columnWidthMode == SizeMode::Specified;
  if (isSet) {
    rightmost = m_rect.right;
    std::erase_if(parts, [this](const TablePart& part) { return !IsPrice(TextOf(part)); });
  }
  bool isWider = false;
  for (const OnOneLine what : {OnOneLine::Words, OnOneLine::Amounts}) {
    std::vector<float> wanted(m_columns.size()), narrowest;
    for (const TablePart& part : parts) {
      float& width = wanted[static_cast<size_t>(CellsOf(part).firstColumn)];
      width = std::max(width, WidthForWords(part, what));
    }
    // Measured only where other columns have to give way.
    const auto narrowestOf = [&](int column) {
      if (narrowest.empty()) narrowest = NarrowestWidths(isSet ? OnOneLine::Amounts : what);
      return narrowest[static_cast<size_t>(column)];
    };
    for (int column = 0; column < ColumnCount(); ++column)
      isWider = WidenColumn(column, wanted[static_cast<size_t>(column)], rightmost, narrowestOf) || isWider;
  }
  if (isWider) FitRowsToTexts();
}

void CTableObject::WidenToWords(int pageWidth) {
  WidenToWords(AllCells(), pageWidth);
  FitRowsToTexts();
}

// Columns that only their words made wider go back, to the others first that gave way to them.
void CTableObject::GiveBackWidth() {
  float spare = 0;
  for (int column = 0; column < ColumnCount(); ++column) {
    TableColumn& band = m_columns[static_cast<size_t>(column)];
    if (band.grown <= 0) continue;
    const float given = std::floor(std::clamp(band.size - NarrowestWidth(column), 0.f, band.grown));
    band.size -= given;
    band.grown -= given;
    spare += given;
  }
  for (TableColumn& band : m_columns) {
    const float taken = std::clamp(-band.grown, 0.f, spare);
    band.size += taken;
    band.grown += taken;
    spare -= taken;
  }
  m_rect.right -= Truncate(spare);
}

void CTableObject::KeepWordsWhole(int pageWidth, const std::function<void()>& change) {
  constexpr float kRoomToWrite = 40;
  const int rightmost = pageWidth - kMargin;
  const CTableObject before(*this);
  const auto wasWhole = [&](int column, OnOneLine what) {
    return !before.HasOwnSizes() || column >= before.ColumnCount() ||
           before.NarrowestWidth(column, what) <=
               std::ceil(before.m_columns[static_cast<size_t>(column)].size);
  };
  change();
  if (!HasOwnSizes()) return;
  GiveBackWidth();
  const std::vector<TableColumn> given = m_columns;
  std::vector<float> narrowest;
  const auto narrowestOf = [&](int column) { return narrowest[static_cast<size_t>(column)]; };
  // Texts that stood on one line stay there as far as the page has room.
  for (const OnOneLine what : {OnOneLine::Words, OnOneLine::Amounts, OnOneLine::Texts}) {
    narrowest = NarrowestWidths(what);
    for (int column = 0; column < ColumnCount(); ++column)
      if (narrowestOf(column) > m_columns[static_cast<size_t>(column)].size && wasWhole(column, what))
        WidenColumn(column, narrowestOf(column), rightmost, narrowestOf);
  }
  for (size_t i = 0; i < given.size(); ++i) m_columns[i].grown += m_columns[i].size - given[i].size;
  // New columns, too, find room on the page if there is any, and keep some to write in where others have
  // more.
  const int most = std::max(rightmost, before.m_rect.right);
  for (const OnOneLine what : {OnOneLine::Amounts, OnOneLine::Words}) {
    if (m_rect.right <= most) break;
    narrowest = NarrowestWidths(what);
    const float least = what == OnOneLine::Amounts ? kRoomToWrite : 0;
    m_rect.right -= TakeWidth(FindSpareWidth(
        m_rect.right - most, -1, [&](int column) { return std::max(narrowestOf(column), least); }));
  }
  FitRowsToTexts();
}
