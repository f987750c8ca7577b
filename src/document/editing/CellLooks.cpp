#include "document/editing/CellLooks.h"

#include "document/editing/TableCellEditing.h"

namespace {

using Kind = TablePart::Kind;

std::vector<TablePart> MeantTexts(const CTableObject& table, const CellPick& pick) {
  std::vector<TablePart> parts;
  if (IsTableDesign(table.m_shapeId))
    if (const std::optional<TablePart> item = PickedItem(table, pick)) return {*item};
  if (pick.kind == CellPick::Kind::None || !IsGridTable(table.m_shapeId)) {
    for (const ObjectText& text : table.Texts()) parts.push_back(TablePart::From(text.id));
    // A title is no measure for the texts below it.
    std::ranges::stable_partition(parts, [](const TablePart& part) { return part.kind != Kind::Title; });
    return parts;
  }
  for (int row = pick.range.firstRow; row <= std::min(pick.range.lastRow, table.RowCount() - 1); ++row)
    for (int column = pick.range.firstColumn;
         column <= std::min(pick.range.lastColumn, table.ColumnCount() - 1); ++column) {
      const std::optional<TablePart> part = table.PartInCell(row, column);
      if (!part || (part->kind == Kind::MergedCell && std::ranges::count(parts, *part) > 0)) continue;
      parts.push_back(*part);
      // The other parts of a divided cell.
      for (int i = 0; part->kind == Kind::SplitCell && i < static_cast<int>(table.m_splitCells.size()); ++i) {
        const SplitCell& split = table.m_splitCells[static_cast<size_t>(i)];
        if (i != part->row && split.row == row && split.column == column)
          parts.push_back({Kind::SplitCell, i});
      }
    }
  return parts;
}

LetterStyle LettersOf(const CTableObject& table, const TablePart& part) {
  const Font font = table.FontOf(part);
  return {font.face, Truncate(font.size), font.bold, font.italic, font.underline};
}

int StyleCode(const LetterStyle& letters) { return (letters.m_bold ? 1 : 0) + (letters.m_italic ? 2 : 0); }

void SetHeading(TableBand& band, int& size, bool& isBold, bool& isItalic, const LetterStyle& letters) {
  size = letters.m_fontSize;
  band.highlightStyle = StyleCode(letters);
  isBold = isBold && letters.m_bold;
  isItalic = isItalic && letters.m_italic;
}

void SetLetters(CTableObject& table, const TablePart& part, const LetterStyle& letters) {
  const LetterStyle before = LettersOf(table, part);
  if (letters == before) return;
  if (CellContent* content = table.LookOf(part)) {
    // Whoever has letters of their own has a colour of their own, too.
    const ColorRef color = table.TextColorOf(part);
    content->sizeOffset += letters.m_fontSize - before.m_fontSize;
    content->fontStyle = StyleCode(letters);
    content->underline = letters.m_underline;
    content->textColor = color;
    // All as usual would mean the table's own letters, which are others: so it is a black of its own.
    constexpr ColorRef kAlmostBlack = 0x010101;
    LetterStyle now = LettersOf(table, part);
    if (now.m_bold != letters.m_bold || now.m_italic != letters.m_italic) content->textColor = kAlmostBlack;
  } else if (part.kind == Kind::ColumnHeading) {
    SetHeading(table.m_columns[static_cast<size_t>(part.column)], table.m_columnHeadingSize,
               table.m_columnHeadingBold, table.m_columnHeadingItalic, letters);
  } else if (part.kind == Kind::RowHeading) {
    SetHeading(table.m_rows[static_cast<size_t>(part.row)], table.m_rowHeadingSize, table.m_rowHeadingBold,
               table.m_rowHeadingItalic, letters);
  } else {
    table.m_titleSize = letters.m_fontSize;
    table.m_titleBold = letters.m_bold;
    table.m_titleItalic = letters.m_italic;
    table.m_titleHeight = std::max(table.m_titleHeight, letters.m_fontSize + 4);
  }
}

}  // namespace

LetterStyle LettersOfTable(const CTableObject& table, const CellPick& pick) {
  const std::vector<TablePart> parts = MeantTexts(table, pick);
  return parts.empty() ? LetterStyle{.m_faceName = table.m_contentFont} : LettersOf(table, parts.front());
}

void ChangeTableLetters(CTableObject& table, const CellPick& pick,
                        const std::function<void(LetterStyle&)>& change) {
  const int title = table.Grid().top;
  for (const TablePart& part : MeantTexts(table, pick)) {
    LetterStyle letters = LettersOf(table, part);
    const QString face = letters.m_faceName;
    change(letters);
    if (letters.m_faceName != face)
      table.m_titleFont = table.m_columnHeadingFont = table.m_rowHeadingFont = table.m_contentFont =
          letters.m_faceName;
    SetLetters(table, part, letters);
  }
  if (table.HasTitle()) table.m_rect.bottom += table.m_titleHeight - title;
  table.FitRowsToTexts();
}

TextAlign AlignmentOfTable(const CTableObject& table, const CellPick& pick) {
  const std::vector<TablePart> parts = MeantTexts(table, pick);
  if (!IsTableDesign(table.m_shapeId))
    return parts.empty() ? TextAlign::Near : table.FormatOf(parts.front()).horizontal;
  // Headings that no cell stands for are always in the middle.
  const CellContent* look = parts.empty() ? nullptr : table.LookOf(parts.front());
  return look ? HorizontalAlign(look->alignment) : TextAlign::Centre;
}

void AlignTableTexts(CTableObject& table, const CellPick& pick, int alignment) {
  for (const TablePart& part : MeantTexts(table, pick)) {
    if (CellContent* content = table.LookOf(part)) {
      content->alignment = alignment;
      if (part.kind == Kind::Cell) table.Cell(part.row, part.column).hasOwnAlignment = true;
    } else if (part.kind == Kind::ColumnHeading) {
      table.m_columns[static_cast<size_t>(part.column)].alignment = alignment;
    } else if (part.kind == Kind::RowHeading) {
      table.m_rowHeadingAlignment = alignment;
    } else {
      table.m_titleAlignment = alignment;
    }
  }
}

void FillTable(CTableObject& table, const CellPick& pick, ColorRef color) {
  if (pick.kind == CellPick::Kind::None || !IsGridTable(table.m_shapeId)) {
    table.m_backgroundColor = color;
    table.m_noBackground = table.m_gradientBackground = false;
    table.m_backgroundStyle = TableBackground::Uniform;
    return;
  }
  for (const TablePart& part : MeantTexts(table, pick)) {
    if (CellContent* content = table.LookOf(part)) {
      content->backgroundColor = color;
      content->isFilled = true;
    } else if (part.kind == Kind::ColumnHeading) {
      table.m_columnHeadingFillColor = color;
      table.m_fillHeadingRow = true;
    } else if (part.kind == Kind::RowHeading) {
      table.m_rowHeadingFillColor = color;
      table.m_fillHeadingColumn = true;
    }
  }
}
