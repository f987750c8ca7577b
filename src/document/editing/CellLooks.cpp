#include "document/editing/CellLooks.h"

#include "document/editing/TableCellEditing.h"

namespace {

using Kind = TablePart::Kind;

std::vector<TablePart> MeantTexts(const CTableObject& table, const CellPick& pick) {
  std::vector<TablePart> parts;
  if (table.Traits().IsDesign())
    if (const std::optional<TablePart> item = ItemOfPick(table, pick)) return {*item};
  if (pick.kind == CellPick::Kind::Title) return {{Kind::Title}};
  if (pick.kind == CellPick::Kind::None || !table.Traits().IsGrid()) {
    for (const ObjectText& text : table.Texts()) parts.push_back(TablePart::From(text.id));
    // A title is no measure for the texts below it.
    std::ranges::stable_partition(parts, [](const TablePart& part) { return part.kind != Kind::Title; });
    return parts;
  }
  return table.PartsIn(pick.range);
}

LetterStyle LettersOf(const CTableObject& table, const TablePart& part) {
  const Font font = table.FontOf(part);
  return {font.face, std::trunc(font.size), font.bold, font.italic, font.underline};
}

int StyleCode(const LetterStyle& letters) { return (letters.m_bold ? 1 : 0) + (letters.m_italic ? 2 : 0); }

// Where one goes without what all of them had, the others have it of their own.
template <class Bands>
void SetHeading(Bands& bands, int index, LetterStyle& usual, const LetterStyle& letters) {
  const int former = StyleCode(usual);
  usual.m_fontSize = letters.m_fontSize;
  usual.m_bold = usual.m_bold && letters.m_bold;
  usual.m_italic = usual.m_italic && letters.m_italic;
  for (TableBand& band : bands) band.highlightStyle |= former & ~StyleCode(usual);
  bands[static_cast<size_t>(index)].highlightStyle = StyleCode(letters);
}

const LetterStyle& OwnLetters(const CTableObject& table) { return table.m_contentLetters; }

// Only cells can be underlined.
void SetUsual(LetterStyle& usual, const LetterStyle& letters) {
  usual = letters;
  usual.m_underline = false;
}

// Their size is that of the table's cells.
void SetTotal(CTableObject& table, const TablePart& part, const LetterStyle& letters) {
  const bool isOfRow = part.column >= table.DataColumns() - table.TotalColumns();
  int& style = isOfRow ? table.m_columns[static_cast<size_t>(part.column)].highlightStyle
                       : table.Cell(part.row, part.column).fontStyle;
  style = StyleCode(letters);
}

void SetTitle(CTableObject& table, const LetterStyle& letters) {
  constexpr int kRoomInTitle = 4;
  if (table.m_titleLetters.m_fontSize != letters.m_fontSize)
    table.GrowTitle(Truncate(letters.m_fontSize) + kRoomInTitle);
  SetUsual(table.m_titleLetters, letters);
}

void SetLetters(CTableObject& table, const TablePart& part, const LetterStyle& letters) {
  const LetterStyle before = LettersOf(table, part);
  if (letters == before) return;
  if (part.kind == Kind::Title) return SetTitle(table, letters);
  if (part.kind == Kind::Cell && table.IsTotal(part)) return SetTotal(table, part, letters);
  if (table.LookOf(part)) {
    table.ChangeLook(part, [&](CellContent& look) {
      look.sizeOffset += Truncate(letters.m_fontSize - before.m_fontSize);
      look.fontStyle = StyleCode(letters);
      look.underline = letters.m_underline;
    });
  } else if (part.kind == Kind::ColumnHeading) {
    SetHeading(table.m_columns, part.column, table.m_columnHeadingLetters, letters);
  } else if (part.kind == Kind::RowHeading) {
    SetHeading(table.m_rows, part.row, table.m_rowHeadingLetters, letters);
  }
}

// Headings and totals too. The items of designs have letters of their own each.
std::vector<TablePart> AllTexts(const CTableObject& table) {
  if (table.Traits().IsDesign()) return {};
  return MeantTexts(table, {CellPick::Kind::Cells, table.AllCells()});
}

// Whether the change is one of the table itself, as its dialogs make it.
bool IsWholeTable(const CTableObject& table, const CellPick& pick) {
  return pick.kind == CellPick::Kind::None && !table.Traits().IsDesign();
}

// The items of designs share theirs, too.
void SetFace(CTableObject& table, Kind kind, const QString& face) {
  const bool isForAll = table.Traits().IsDesign();
  const bool isHeading = kind == Kind::ColumnHeading || kind == Kind::RowHeading;
  if (isForAll || kind == Kind::ColumnHeading) table.m_columnHeadingLetters.m_faceName = face;
  if (isForAll || kind == Kind::RowHeading) table.m_rowHeadingLetters.m_faceName = face;
  if (isForAll || !isHeading) table.m_contentLetters.m_faceName = face;
}

// What has letters of its own takes the change and keeps the rest of them.
void ChangeOwnLetters(CTableObject& table, const std::function<void(LetterStyle&)>& change) {
  std::vector<std::pair<TablePart, LetterStyle>> formatted;
  for (const TablePart& part : AllTexts(table)) {
    const LetterStyle before = LettersOf(table, part);
    LetterStyle letters = before;
    change(letters);
    const CellContent* content = std::as_const(table).ContentOf(part);
    const bool isOwn = !content || part.kind != Kind::Cell || content->HasOwnLook() || table.IsTotal(part);
    if (isOwn || letters.m_underline != before.m_underline) formatted.emplace_back(part, letters);
  }
  LetterStyle title = LettersOf(table, {Kind::Title});
  change(title);
  SetTitle(table, title);
  for (LetterStyle* usual :
       {&table.m_columnHeadingLetters, &table.m_rowHeadingLetters, &table.m_contentLetters}) {
    LetterStyle letters = *usual;
    change(letters);
    SetUsual(*usual, letters);
  }
  for (const auto& [part, letters] : formatted) {
    if (part.kind == Kind::ColumnHeading)
      table.m_columns[static_cast<size_t>(part.column)].highlightStyle &= StyleCode(letters);
    else if (part.kind == Kind::RowHeading)
      table.m_rows[static_cast<size_t>(part.row)].highlightStyle &= StyleCode(letters);
    else
      SetLetters(table, part, letters);
  }
}

}  // namespace

LetterStyle LettersOfTable(const CTableObject& table, const CellPick& pick) {
  const std::vector<TablePart> parts = MeantTexts(table, pick);
  return parts.empty() ? LetterStyle{.m_faceName = table.m_contentLetters.m_faceName}
                       : LettersOf(table, parts.front());
}

void ChangeTableLetters(CTableObject& table, const CellPick& pick,
                        const std::function<void(LetterStyle&)>& change) {
  const int title = table.Grid().top;
  const bool isWhole = IsWholeTable(table, pick);
  if (isWhole) ChangeOwnLetters(table, change);
  for (const TablePart& part : isWhole ? std::vector<TablePart>() : MeantTexts(table, pick)) {
    LetterStyle letters = LettersOf(table, part);
    const QString face = letters.m_faceName;
    change(letters);
    if (letters.m_faceName != face && part.kind != Kind::Title) SetFace(table, part.kind, letters.m_faceName);
    SetLetters(table, part, letters);
  }
  if (table.HasTitle()) table.m_rect.bottom += table.m_titleHeight - title;
}

void TakeFonts(CTableObject& table, const TableFonts& fonts) {
  // Totals, merged and split cells and those that are only underlined have the table's letters, but don't
  // take them from there.
  std::vector<TablePart> followers;
  for (const TablePart& part : AllTexts(table)) {
    const CellContent* content = std::as_const(table).ContentOf(part);
    if (!content) continue;
    LetterStyle letters = LettersOf(table, part);
    const bool isFollower =
        std::exchange(letters.m_underline, false) || part.kind != Kind::Cell || table.IsTotal(part);
    if (isFollower && letters == OwnLetters(table) &&
        table.TextColorOf(part) == table.m_contentLetters.m_color)
      followers.push_back(part);
  }
  // Others of these keep what differs, but not the table's size.
  const auto takeSize = [&](float& size) {
    size += fonts.m_contentLetters.m_fontSize - table.m_contentLetters.m_fontSize;
  };
  for (MergedCell& merged : table.m_mergedCells) takeSize(merged.fontSize);
  for (SplitCell& part : table.m_splitCells) takeSize(part.fontSize);
  table.Fonts() = fonts;
  for (const TablePart& part : followers) {
    if (table.IsTotal(part)) {
      SetTotal(table, part, OwnLetters(table));
      continue;
    }
    CellContent& content = *table.ContentOf(part);
    content.fontStyle = StyleCode(OwnLetters(table));
    content.textColor = table.m_contentLetters.m_color;
  }
}

TextAlign AlignmentOfTable(const CTableObject& table, const CellPick& pick) {
  const std::vector<TablePart> parts = MeantTexts(table, pick);
  if (!table.Traits().IsDesign())
    return parts.empty() ? TextAlign::Near : table.FormatOf(parts.front()).horizontal;
  // Headings that no cell stands for are always in the middle.
  const CellContent* look = parts.empty() ? nullptr : table.LookOf(parts.front());
  return look ? HorizontalAlign(look->alignment) : TextAlign::Centre;
}

CellPick WithNamedCells(const CTableObject& table, const CellPick& pick) {
  CellPick whole = pick;
  if (pick.kind != CellPick::Kind::Cells || !table.Traits().IsGrid()) return whole;
  if (pick.range.lastRow < table.HeadingRows()) {
    whole.kind = CellPick::Kind::Columns;
    whole.range.lastRow = table.RowCount() - 1;
  } else if (pick.range.lastColumn < table.HeadingColumns()) {
    whole.kind = CellPick::Kind::Rows;
    whole.range.lastColumn = table.ColumnCount() - 1;
  }
  return whole;
}

void AlignTableTexts(CTableObject& table, const CellPick& pick, int alignment) {
  if (IsWholeTable(table, pick) && table.Traits().IsGrid()) {
    table.m_titleAlignment = table.m_rowHeadingAlignment = alignment;
    for (TableColumn& column : table.m_columns) column.alignment = alignment;
    for (const TablePart& part : AllTexts(table)) {
      if (part.kind == Kind::MergedCell || part.kind == Kind::SplitCell)
        table.ContentOf(part)->alignment = alignment;
      // The column aligns them again.
      if (part.kind == Kind::Cell && std::as_const(table).Cell(part.row, part.column).hasOwnAlignment)
        table.Cell(part.row, part.column).hasOwnAlignment = false;
    }
    return;
  }
  for (const TablePart& part : MeantTexts(table, WithNamedCells(table, pick))) {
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
  if (pick.kind == CellPick::Kind::Title) {
    table.m_titleBackgroundColor = color;
    if (table.m_titleShape == TitleShape::Transparent) table.m_titleShape = TitleShape::Rectangle;
    return;
  }
  if (pick.kind == CellPick::Kind::None || !table.Traits().IsGrid()) {
    table.m_backgroundColor = color;
    // Bands cover the ground.
    if (table.m_banding) table.m_bandColor1 = color;
    table.m_noBackground = table.m_gradientBackground = false;
    table.m_backgroundStyle = TableBackground::Uniform;
    return;
  }
  for (const TablePart& part : MeantTexts(table, pick)) {
    if (CellContent* content = table.LookOf(part)) {
      content->backgroundColor = color;
      content->isFilled = true;
    } else if (TableBand* band = table.BandOf(part)) {
      band->headingFill = color;
    }
  }
}

void UnfillCells(CTableObject& table, const CellPick& pick) {
  if (pick.kind == CellPick::Kind::None || !table.Traits().IsGrid()) return;
  if (pick.kind == CellPick::Kind::Title) table.m_titleShape = TitleShape::Transparent;
  for (const TablePart& part : MeantTexts(table, pick)) {
    if (CellContent* content = table.LookOf(part))
      content->isFilled = false;
    else if (TableBand* band = table.BandOf(part))
      band->headingFill.reset();
  }
}
