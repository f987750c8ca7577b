#include "objects/table/ReadableLetters.h"

#include <QSet>

#include "objects/table/outlines/TableOutlines.h"
#include "platform/ColourMath.h"
#include "platform/TextLines.h"

namespace {

using Kind = TablePart::Kind;

// The middle of what goes to white.
ColorRef Faded(ColorRef color, bool fades) {
  constexpr ColorRef kHalves = 0x7F7F7F;
  return fades ? (color >> 1 & kHalves) + kHalves : color;
}

std::optional<ColorRef> GroundOfBox(const CTableObject& table, const TablePart& part) {
  // Some have their text below or beside them, or consist of lines alone.
  const TableOutline shape = PaintedOutline(FindTableOutline(table.m_shapeId), ToFloat(table.m_rect));
  if (!shape.outline.Contains(ToFloat(table.FrameOf(part)).Centre())) return {};
  if (table.m_shapeId == TableShape::kThreeRowBox && part.row > 0) return 0xFFFFFF;  // its white part
  return Faded(table.m_backgroundColor,
               table.m_gradientBackground && table.m_backgroundStyle < TableBackground::Uniform);
}

bool IsHidden(std::optional<ColorRef> ground, ColorRef letters) {
  return ground && ReadableOn(*ground, letters) != letters;
}

void SetColor(CTableObject& table, const TablePart& part, ColorRef color) {
  if (part.kind == Kind::Title)
    table.m_titleLetters.m_color = color;
  else if (TableBand* band = table.BandOf(part))
    band->highlightColor = color != 0 ? color : CellContent::kOwnBlack;
  else
    table.ChangeLook(part, [color](CellContent& look) { look.textColor = color; });
}

// Letters that many texts share, and where the first two of these stand: bands have two grounds.
struct SharedLetters {
  ColorRef& color;
  std::array<TablePart, 2> first;

  bool AreHidden(const CTableObject& table) const {
    return table.HasPart(first.front()) && std::ranges::all_of(first, [&](const TablePart& part) {
             return !table.HasPart(part) || IsHidden(GroundBelow(table, part), color);
           });
  }
};

}  // namespace

std::optional<ColorRef> GroundBelow(const CTableObject& table, const TablePart& part) {
  const TableTraits& traits = table.Traits();
  const bool hasGround = !table.m_noBackground && table.m_backgroundStyle != TableBackground::Transparent;
  if (!hasGround || traits.IsDesign()) return {};
  if (traits.IsBox()) return GroundOfBox(table, part);
  if (part.kind == Kind::Title)
    return table.m_titleShape == TitleShape::Transparent ? std::nullopt
                                                         : std::optional(table.m_titleBackgroundColor);
  // Its headings stand beside the ground.
  const bool isHeading = part.kind == Kind::ColumnHeading || part.kind == Kind::RowHeading;
  if (traits.look == GridLook::Headed && isHeading) return {};
  if (part.kind == Kind::ColumnHeading && table.m_fillHeadingRow) return table.m_columnHeadingFillColor;
  const bool hasRowBands = traits.IsStyledGrid() && traits.look == GridLook::RowBands,
             hasColumnBands = traits.IsStyledGrid() && traits.look == GridLook::ColumnBands;
  if (part.kind == Kind::RowHeading && table.m_fillHeadingColumn && !hasRowBands)
    return table.m_rowHeadingFillColor;
  const GridRange cells = table.CellsOf(part);
  const auto band = [&](int index, bool fades) {
    return Faded(index % 2 == 0 ? table.m_bandColor1 : table.m_bandColor2, fades);
  };
  if (table.m_banding && hasRowBands && part.kind != Kind::ColumnHeading)
    return band(cells.firstRow, table.m_gradientFillRows);
  if (table.m_banding && hasColumnBands && part.kind != Kind::RowHeading)
    return band(cells.firstColumn, table.m_gradientFillColumns);
  return table.m_backgroundColor;
}

Font WithWholeWords(const CTableObject& table, Font font, const QString& text, float width) {
  constexpr float kSmallest = 8, kSteps = 10;
  if (MeasureText(font, text).width <= width) return font;
  const QString words = WordsBelowOneAnother(text.simplified());
  if (MeasureText(font, words, width).height <= MeasureText(font, words).height) return font;
  const float size = std::floor(font.size * width / LongestWord(font, text) * kSteps) / kSteps;
  // In a group that became smaller all letters did.
  if (size >= kSmallest * std::min(table.m_growth, 1.f)) font.size = std::min(font.size, size);
  return font;
}

void KeepLettersReadable(CTableObject& table, const std::function<void()>& change) {
  const auto sharedLetters = [&table] {
    return std::array{
        SharedLetters{table.m_contentLetters.m_color, {{{Kind::Cell}, {Kind::Cell, 1, 1}}}},
        SharedLetters{table.m_columnHeadingLetters.m_color,
                      {{{Kind::ColumnHeading}, {Kind::ColumnHeading, 0, 1}}}},
        SharedLetters{table.m_rowHeadingLetters.m_color, {{{Kind::RowHeading}, {Kind::RowHeading, 1, 0}}}}};
  };
  const auto isHidden = [&table](const ObjectText& text, std::optional<ColorRef> ground) {
    return IsHidden(ground, table.TextColorOf(TablePart::From(text.id)));
  };
  // Another style moves texts to other parts: their words tell them, and their place where nothing stands.
  const auto keyOf = [](const ObjectText& text) {
    const auto& [kind, row, column] = text.id;
    return text.words.isEmpty() ? QStringLiteral("%1/%2/%3").arg(kind).arg(row).arg(column) : text.words;
  };
  QSet<QString> hidden, onPage;
  for (const ObjectText& text : table.Texts()) {
    const std::optional<ColorRef> ground = table.GroundOf(TablePart::From(text.id));
    if (!ground) onPage.insert(keyOf(text));
    if (isHidden(text, ground)) hidden.insert(keyOf(text));
  }
  std::vector<bool> wereHidden;
  for (const SharedLetters& letters : sharedLetters()) wereHidden.push_back(letters.AreHidden(table));
  change();
  // Designs see to it as they are painted.
  if (table.Traits().IsDesign()) return;
  auto wasHidden = wereHidden.begin();
  for (const SharedLetters& letters : sharedLetters())
    if (!*wasHidden++ && letters.AreHidden(table))
      letters.color = ReadableOn(*GroundBelow(table, letters.first.front()), letters.color);
  for (const ObjectText& text : table.Texts()) {
    const TablePart part = TablePart::From(text.id);
    std::optional<ColorRef> ground = table.GroundOf(part);
    // Letters that lose their ground were meant for that. The page is mostly white.
    if (!ground && !onPage.contains(keyOf(text))) ground = 0xFFFFFF;
    if (isHidden(text, ground) && !hidden.contains(keyOf(text)))
      SetColor(table, part, ReadableOn(*ground, table.TextColorOf(part)));
  }
}
