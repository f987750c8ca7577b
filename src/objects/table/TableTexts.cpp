#include "objects/table/ReadableLetters.h"
#include "objects/table/TableTotals.h"
#include "objects/table/designs/TableDesigns.h"
#include "platform/Prompts.h"

namespace {

using Kind = TablePart::Kind;

constexpr float kSmallestText = 6;
constexpr int kLongestTitle = 255;

template <class List>
bool Has(const List& list, int index) {
  return index >= 0 && index < static_cast<int>(list.size());
}

}  // namespace

QString SymbolFaceOf(int symbolFont) {
  switch (symbolFont) {
    case 1:
      return QStringLiteral("Webdings");
    case 2:
      return QStringLiteral("Wingdings");
    case 3:
      return QStringLiteral("Wingdings 2");
    default:
      return QStringLiteral("Wingdings 3");
  }
}

bool CTableObject::HasPart(const TablePart& part) const {
  const bool hasRow = Has(m_rows, part.row), hasColumn = Has(m_columns, part.column);
  switch (part.kind) {
    case Kind::Cell:
      return hasRow && hasColumn;
    case Kind::ColumnHeading:
      return hasColumn && (HeadingRows() > 0 || Traits().IsDesign());
    case Kind::RowHeading:
      return hasRow && (HeadingColumns() > 0 || Traits().IsDesign());
    case Kind::Title:
      return HasTitle();
    case Kind::MergedCell:
      return Traits().IsPlainGrid() && Has(m_mergedCells, part.row);
    case Kind::SplitCell:
      return Traits().IsPlainGrid() && Has(m_splitCells, part.row);
  }
  return false;
}

CellContent* CTableObject::ContentOf(const TablePart& part) {
  if (part.kind == Kind::Cell) return HasPart(part) ? &Cell(part.row, part.column) : nullptr;
  return const_cast<CellContent*>(std::as_const(*this).ContentOf(part));
}

const CellContent* CTableObject::ContentOf(const TablePart& part) const {
  if (!HasPart(part)) return nullptr;
  switch (part.kind) {
    case Kind::Cell:
      return &Cell(part.row, part.column);
    case Kind::MergedCell:
      return &m_mergedCells[static_cast<size_t>(part.row)];
    case Kind::SplitCell:
      return &m_splitCells[static_cast<size_t>(part.row)];
    default:
      return nullptr;
  }
}

std::optional<TablePart> CTableObject::LookPartOf(const TablePart& part) const {
  if (!Traits().IsDesign() || part.kind == Kind::Cell) return part;
  const std::optional<DesignField> field = FindDesignField(*this, part);
  return field ? std::optional(field->LookPart()) : std::nullopt;
}

CellContent* CTableObject::LookOf(const TablePart& part) {
  const std::optional<TablePart> look = LookPartOf(part);
  return look ? ContentOf(*look) : nullptr;
}

const CellContent* CTableObject::LookOf(const TablePart& part) const {
  const std::optional<TablePart> look = LookPartOf(part);
  return look ? ContentOf(*look) : nullptr;
}

QString CTableObject::TextOf(const TablePart& part) const {
  if (IsTotal(part)) return TextOfTotal(part);
  return IsNameOfTotals(part) ? kNameOfTotals : WordsIn(part);
}

QString CTableObject::WordsIn(const TablePart& part) const {
  if (const CellContent* content = ContentOf(part)) return content->text;
  if (!HasPart(part)) return {};
  if (part.kind == Kind::Title) return HasOwnTitle() ? m_title : QString();
  return part.kind == Kind::ColumnHeading ? m_columns[static_cast<size_t>(part.column)].heading
                                          : m_rows[static_cast<size_t>(part.row)].heading;
}

// The cells that headings leave out of sight remember what somebody typed, so that it can become a cell.
void CTableObject::SetTextOf(const TablePart& part, const QString& text) {
  // Files end their texts with a zero character: what follows it would be lost.
  const QString fitting = QString(text).remove(QChar::Null).left(LongestTextOf(part));
  if (CellContent* content = ContentOf(part)) {
    content->text = fitting;
    // What is typed shows.
    if (!fitting.isEmpty()) content->hasSymbol = false;
    // Below a total it wouldn't.
    if (IsTotal(part)) ContentOf(part)->text.clear();
  } else if (!HasPart(part) || IsTotal(part)) {
    return;
  } else if (part.kind == Kind::Title) {
    m_title = fitting;
  } else if (part.kind == Kind::ColumnHeading) {
    m_columns[static_cast<size_t>(part.column)].heading = fitting;
    if (Traits().IsStyledGrid()) Cell(RowCount() - 1, part.column).text = fitting;
  } else {
    m_rows[static_cast<size_t>(part.row)].heading = fitting;
    if (Traits().IsStyledGrid()) Cell(part.row, ColumnCount() - 1).text = fitting;
  }
}

// Those that show.
std::vector<ObjectText> CTableObject::Texts() const {
  std::vector<ObjectText> texts;
  const auto add = [&](const TablePart& part) {
    if (IsTotal(part)) return;
    texts.push_back({.id = part.Id(), .words = WordsIn(part), .longest = LongestTextOf(part)});
  };
  if (Traits().IsDesign()) {
    for (const DesignField& field : DesignFields(*this)) add(field.part);
    return texts;
  }
  if (HasTitle()) add({Kind::Title});
  for (int row = 0; row < RowCount(); ++row)
    for (int column = 0; column < (Traits().IsBox() ? 1 : ColumnCount()); ++column) {
      const std::optional<TablePart> part = PartInCell(row, column);
      if (!part || part->kind == Kind::MergedCell || part->kind == Kind::SplitCell) continue;
      const GridRange cells = CellsOf(*part);
      if (cells.firstRow == row && cells.firstColumn == column) add(*part);
    }
  for (int i = 0; i < static_cast<int>(m_mergedCells.size()) && Traits().IsPlainGrid(); ++i)
    add({Kind::MergedCell, i});
  for (int i = 0; i < static_cast<int>(m_splitCells.size()) && Traits().IsPlainGrid(); ++i)
    add({Kind::SplitCell, i});
  return texts;
}

std::optional<ObjectText> CTableObject::FindText(const TextId& text) const {
  const TablePart part = TablePart::From(text);
  if (!HasPart(part)) return {};
  return ObjectText{.id = text, .words = WordsIn(part), .longest = LongestTextOf(part)};
}

std::optional<TextId> CTableObject::TextAt(PointF at, float) const {
  const std::optional<PlacedPart> placed = HitTestCell(at);
  return placed && !IsTotal(placed->part) ? std::optional(placed->part.Id()) : std::nullopt;
}

// What is typed over a sum takes its place. The sum comes back when that is deleted.
void CTableObject::SetWords(const TextId& text, const QString& words) {
  const TablePart part = TablePart::From(text);
  if (part.kind == Kind::Cell && HasPart(part)) {
    const std::optional<TextId> typed = std::exchange(m_typedText, {});
    if (words.isEmpty() ? !WordsIn(part).isEmpty() : IsTotal(part))
      Cell(part.row, part.column).hasOwnTotal = !words.isEmpty();
    m_typedText = typed;
  }
  SetTextOf(part, words);
  FitRowsToText(part);
}

// Of the text beside it, as a price does.
static void StandOnLastLine(TextPiece& piece, const CTableObject& table, const TablePart& beside) {
  const auto height = [](const Font& font, const QString& text, float width) {
    return MeasureText(font, text, std::max(width, 1.f)).height;
  };
  const float width = static_cast<float>(table.FrameOf(beside).Width() - 2 * kCellPadding);
  const QString text = table.TextOf(beside);
  const float lower = std::max(height(WithWholeWords(table, table.FontOf(beside), text, width), text, width) -
                                   height(piece.font, piece.text, piece.box.width),
                               0.f);
  piece.box.y += lower;
  piece.box.height -= lower;
}

TextPiece CTableObject::PieceOf(const TablePart& part, const Rect& box) const {
  const bool isAsked = part.kind == Kind::Title && !HasOwnTitle() && ShownPrompts::AreShown();
  TextPiece piece{.text = isAsked ? kTitlePrompt : TextOf(part),
                  .font = FontOf(part),
                  .color = ToArgb(TextColorOf(part)),
                  .box = ToFloat(box.Inflated(-kCellPadding, 0)),
                  .format = FormatOf(part),
                  .start = 0};
  piece.count = piece.text.size();
  piece.format.isWhole = m_typedText == part.Id();
  // About the middle of a box, so that no line is cut where that is small.
  if (Traits().IsBox())
    piece.box = {static_cast<float>(box.left), ToFloat(box).Centre().y, static_cast<float>(box.Width()), 0};
  if (part.kind != Kind::Title) {
    piece.font = WithWholeWords(*this, piece.font, piece.text, piece.box.width);
    if (Traits().look == GridLook::Menu && part.kind == Kind::Cell && part.column > 0)
      StandOnLastLine(piece, *this, {Kind::Cell, part.row, 0});
    return piece;
  }
  // A title that is too long for its table is set smaller, never cut.
  constexpr float kSmallestTitle = 6;
  const float width = MeasureText(piece.font, piece.text).width, room = piece.box.width;
  if (width > room && room > 0) piece.font.size = std::max(piece.font.size * room / width, kSmallestTitle);
  return piece;
}

TextOnPage CTableObject::PlaceText(const TextId& text) const {
  const TablePart part = TablePart::From(text);
  if (Traits().IsDesign()) {
    std::optional<DesignField> field = FindDesignField(*this, part);
    if (!field) return {};
    field->box = field->box.MovedBy(static_cast<float>(m_rect.left), static_cast<float>(m_rect.top));
    TextOnPage placed{{{DesignText(*this, *field)}, {}}, {}};
    if (field->angle != 0) placed.toPage = [field = *field](VectorPath& path) { Turn(field, path); };
    return placed;
  }
  const Rect box = FrameOf(part);
  if (!HasPart(part) || box.IsEmpty()) return {};
  TextOnPage placed{{{PieceOf(part, box)}, {}}, {}};
  if (Traits().isUpright)
    placed.toPage = [centre = ToFloat(box).Centre()](VectorPath& path) { path.Rotate(-90, centre); };
  return placed;
}

int CTableObject::LongestTextOf(const TablePart& part) const {
  switch (part.kind) {
    case Kind::Title:
      return kLongestTitle;
    case Kind::ColumnHeading:
    case Kind::RowHeading:
      return TableBand::kLongestHeading;
    default:
      return ObjectText().longest;
  }
}

// --- Look ---

void CTableObject::ChangeLook(const TablePart& part, const std::function<void(CellContent&)>& change) {
  CellContent* look = LookOf(part);
  if (!look) return;
  const bool mayFollow = !IsTotal(part) && part.kind != Kind::MergedCell && part.kind != Kind::SplitCell;
  if (!mayFollow) return change(*look);
  const auto shownStyle = [&] { return FontStyleCode(FontOf(part).bold, FontOf(part).italic); };
  std::tie(look->fontStyle, look->textColor) = std::pair(shownStyle(), TextColorOf(part));
  change(*look);
  const int style = std::exchange(look->fontStyle, 0);
  const ColorRef color = std::exchange(look->textColor, 0);
  if (!look->ShowsSymbol() && !look->HasOwnLook() && shownStyle() == style && TextColorOf(part) == color)
    return;
  look->fontStyle = style;
  look->textColor = color;
  if (!look->HasOwnLook()) look->textColor = CellContent::kOwnBlack;
}

Font CTableObject::FontOf(const TablePart& part) const {
  if (const auto field = Traits().IsDesign() ? FindDesignField(*this, part) : std::nullopt)
    return DesignFont(*this, *field);
  const auto sized = [](float size) { return std::max(size, 1.f); };
  const auto usual = [&](const LetterStyle& letters) {
    Font font = ToFont(letters);
    font.size = sized(letters.m_fontSize);
    return font;
  };
  const auto highlighted = [&](const LetterStyle& letters, const TableBand& band) {
    Font font = usual(letters);
    font.bold = font.bold || IsBoldStyle(band.highlightStyle);
    font.italic = font.italic || IsItalicStyle(band.highlightStyle);
    return font;
  };
  switch (part.kind) {
    case Kind::Title:
      return usual(m_titleLetters);
    case Kind::ColumnHeading:
      return highlighted(m_columnHeadingLetters, m_columns[static_cast<size_t>(part.column)]);
    case Kind::RowHeading:
      return highlighted(m_rowHeadingLetters, m_rows[static_cast<size_t>(part.row)]);
    default:
      break;
  }
  const CellContent& content = *ContentOf(part);
  float size = m_contentLetters.m_fontSize;
  if (IsTotal(part)) {
    const bool isOfRow = part.column >= DataColumns() - TotalColumns();
    const int style =
        isOfRow ? m_columns[static_cast<size_t>(part.column)].highlightStyle : content.fontStyle;
    return {m_contentLetters.m_faceName, sized(size), IsBoldStyle(style), IsItalicStyle(style), !isOfRow};
  }
  if (part.kind == Kind::MergedCell) size = m_mergedCells[static_cast<size_t>(part.row)].fontSize;
  if (part.kind == Kind::SplitCell) size = m_splitCells[static_cast<size_t>(part.row)].fontSize;
  if (part.kind == Kind::Cell && !content.HasOwnLook()) return usual(m_contentLetters);
  // In a group that became smaller they do, too.
  const float smallest = kSmallestText * std::min(m_growth, 1.f);
  return {m_contentLetters.m_faceName, std::max(size + static_cast<float>(content.sizeOffset), smallest),
          IsBoldStyle(content.fontStyle), IsItalicStyle(content.fontStyle), content.underline};
}

ColorRef CTableObject::TextColorOf(const TablePart& part) const {
  if (const auto field = Traits().IsDesign() ? FindDesignField(*this, part) : std::nullopt)
    return DesignTextColor(*this, *field);
  const auto highlighted = [](const TableBand& band, ColorRef usual) {
    return band.highlightColor != 0 ? band.highlightColor : usual;
  };
  switch (part.kind) {
    case Kind::Title:
      return m_titleLetters.m_color;
    case Kind::ColumnHeading:
      return highlighted(m_columns[static_cast<size_t>(part.column)], m_columnHeadingLetters.m_color);
    case Kind::RowHeading:
      return highlighted(m_rows[static_cast<size_t>(part.row)], m_rowHeadingLetters.m_color);
    case Kind::Cell: {
      const TableCell& cell = Cell(part.row, part.column);
      if (IsTotal(part)) return m_contentLetters.m_color;
      return cell.HasOwnLook() || cell.ShowsSymbol() ? cell.textColor : m_contentLetters.m_color;
    }
    default:
      return ContentOf(part)->textColor;
  }
}

// Some styles place their texts themselves, whatever alignment these have.
static std::optional<TextFormat> FormatOfStyle(const CTableObject& table, const TablePart& part) {
  constexpr TextFormat kCentred{TextAlign::Centre, TextAlign::Centre};
  if (!table.Traits().IsStyledGrid() || part.kind == Kind::Title) return {};
  switch (table.Traits().look) {
    case GridLook::Headed:
      if (part.kind == Kind::ColumnHeading) return TextFormat{TextAlign::Near, TextAlign::Far};
      if (part.kind == Kind::RowHeading) return TextFormat{TextAlign::Far, TextAlign::Centre};
      return {};
    case GridLook::WordPuzzle: {
      // Numbers stand in the corner.
      const QString& text = table.Cell(part.row, part.column).text;
      return !text.isEmpty() && text[0].isDigit() ? TextFormat() : kCentred;
    }
    case GridLook::NumberPuzzle:
      return kCentred;
    case GridLook::Menu:
      if (table.ColumnCount() < 2) return {};
      return TextFormat{part.column == table.ColumnCount() - 1 ? TextAlign::Far : TextAlign::Near,
                        TextAlign::Centre};
    default:
      return {};
  }
}

TextFormat CTableObject::FormatOf(const TablePart& part) const {
  if (const std::optional<TextFormat> format = FormatOfStyle(*this, part)) return *format;
  switch (part.kind) {
    case Kind::Title:
      return {HorizontalAlign(m_titleAlignment), TextAlign::Centre};
    case Kind::ColumnHeading:
      return {HorizontalAlign(m_columns[static_cast<size_t>(part.column)].alignment), TextAlign::Centre};
    case Kind::RowHeading:
      return {HorizontalAlign(m_rowHeadingAlignment), TextAlign::Centre};
    default:
      break;
  }
  const CellContent& content = *ContentOf(part);
  if (Traits().IsBox()) {
    const bool isAligned = part.kind == Kind::Cell && Cell(part.row, part.column).hasOwnAlignment;
    return {isAligned ? HorizontalAlign(content.alignment) : TextAlign::Centre, TextAlign::Centre};
  }
  int alignment = content.alignment;
  if (part.kind == Kind::Cell && !Cell(part.row, part.column).hasOwnAlignment)
    alignment = m_columns[static_cast<size_t>(part.column)].alignment;
  return {HorizontalAlign(alignment), VerticalAlign(content.verticalAlignment)};
}

TableBand* CTableObject::BandOf(const TablePart& part) {
  return const_cast<TableBand*>(std::as_const(*this).BandOf(part));
}

const TableBand* CTableObject::BandOf(const TablePart& part) const {
  if (!HasPart(part)) return nullptr;
  if (part.kind == Kind::ColumnHeading) return &m_columns[static_cast<size_t>(part.column)];
  return part.kind == Kind::RowHeading ? &m_rows[static_cast<size_t>(part.row)] : nullptr;
}

ColorRef CTableObject::HeadingFillOf(const TablePart& part, ColorRef ofAll) const {
  const TableBand* band = BandOf(part);
  return band ? band->headingFill.value_or(ofAll) : ofAll;
}

void CTableObject::ForgetHeadingFills(bool ofRows) {
  const auto forget = [](TableBand& band) { band.headingFill.reset(); };
  if (ofRows)
    std::ranges::for_each(m_rows, forget);
  else
    std::ranges::for_each(m_columns, forget);
}

std::optional<ColorRef> CTableObject::GroundOf(const TablePart& part) const {
  if (const CellContent* content = ContentOf(part);
      content && content->isFilled && Traits().look != GridLook::Menu)
    return content->backgroundColor;
  if (const TableBand* band = BandOf(part); band && band->headingFill) return band->headingFill;
  return GroundBelow(*this, part);
}

// --- Sums ---

std::shared_ptr<const TableTotals> CTableObject::Totals() const {
  std::shared_ptr<const TableTotals> totals = m_totals.totals;
  if (totals && totals->AreOf(*this)) return totals;
  totals = std::make_shared<const TableTotals>(*this);
  m_totals.totals = totals;
  return totals;
}

bool CTableObject::IsAmongTotals(const TablePart& part) const {
  if (!HasPart(part)) return false;
  const bool isInRow = TotalRows() > 0 && part.row == DataRows() - 1,
             isInColumn = TotalColumns() > 0 && part.column == DataColumns() - 1;
  if (part.kind == Kind::Cell) return isInRow || isInColumn;
  return part.kind == Kind::RowHeading ? isInRow : part.kind == Kind::ColumnHeading && isInColumn;
}

bool CTableObject::IsTotal(const TablePart& part) const {
  // Words that are being typed show.
  if (m_typedText == part.Id() || !IsAmongTotals(part)) return false;
  if (part.kind != Kind::Cell) return true;
  if (Cell(part.row, part.column).hasOwnTotal) return false;
  if (TotalColumns() > 0 && part.column == DataColumns() - 1) return true;
  // Sums have always hidden plain figures, but for those below words. Whatever else stands there was seen,
  // and so it stays.
  const auto isFigure = [](QChar sign) { return (sign >= u'0' && sign <= u'9') || sign == u'.'; };
  const QString& text = Cell(part.row, part.column).text;
  return std::ranges::all_of(text, isFigure) && IsNumericColumn(part.column) &&
         (text.isEmpty() || !Totals()->HasWords(part.column));
}

QString CTableObject::TextOfTotal(const TablePart& part) const {
  if (part.kind != Kind::Cell) return kNameOfTotals;
  const bool isOfRow = part.column >= DataColumns() - TotalColumns();
  return isOfRow ? Totals()->TextOfRow(part.row) : Totals()->TextOfColumn(part.column);
}

bool CTableObject::IsNameOfTotals(const TablePart& part) const {
  const bool isInCorner = part.kind == Kind::Cell && part.column == 0 && part.row == DataRows() - 1;
  if (!isInCorner || TotalRows() == 0 || m_typedText == part.Id()) return false;
  const std::shared_ptr<const TableTotals> totals = Totals();
  const TableCell& cell = Cell(part.row, 0);
  return cell.text.isEmpty() && !cell.hasOwnTotal && totals->HaveNames() && totals->HaveSumOfColumns();
}

bool CTableObject::IsNumericColumn(int column) const {
  if (Totals()->OfColumn(column).IsEmpty()) return false;
  const QString below = TotalRows() > 0 ? Cell(DataRows() - 1, column).text : QString();
  return below.isEmpty() || IsAmount(below);
}
