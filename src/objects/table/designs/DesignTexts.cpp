/*
 * Chooses font, size, colour and place for the texts of a design, and paints them. PieceOf does
 * the main work: it takes the font from DesignFont, shrinks it to the box, and only then picks the
 * colour. KeepWordsWhole and KeepLinesInside change a field's box beforehand. Painting and
 * ReachOfItems read the finished layout of the table, where each text has the same index as its
 * field.
 */
#include "objects/table/designs/DesignItems.h"
#include "platform/Prompts.h"
#include "platform/TextLayout.h"

namespace {

using Kind = TablePart::Kind;

// Unless the text's cell says more.
const ColoredLetters& LettersOf(const CTableObject& table, const DesignField& field) {
  // The order matters: a column heading without a look of its own gets the column letters even if
  // it is a title. A heading with such a look gets the content letters, unless it is a title.
  if (field.part.kind == Kind::ColumnHeading && !field.look) return table.m_columnHeadingLetters;
  if (field.isTitle || (field.part.kind == Kind::RowHeading && !field.look)) return table.m_rowHeadingLetters;
  return table.m_contentLetters;
}

// In a group that became smaller they do, too.
float SmallestLetters(const CTableObject& table) { return 8 * std::min(table.m_growth, 1.f); }

// Black letters have a contrast of less than 4 there.
bool IsDark(ColorRef color) {
  // The lowest byte is red. Pure blue gives .0722 and is dark, pure red gives .2126 and isn't, nor
  // is a middle grey of 128 with about .22.
  const auto light = [](ColorRef channel) {
    return std::pow(static_cast<double>(channel & 0xFF) / 255, 2.2);
  };
  constexpr double kDark = 0.15;
  return 0.2126 * light(color) + 0.7152 * light(color >> 8) + 0.0722 * light(color >> 16) < kDark;
}

// Goes down in steps of 1 and ends exactly at the limit: 10.5 becomes 9.5, 8.5 and then 8. Text
// that doesn't fit even then stays at the limit, and letters chosen smaller than that aren't
// enlarged.
void FitIntoItem(TextPiece& piece, float smallest) {
  const TextSize room{piece.box.width, piece.box.height};
  while (!piece.text.isEmpty() && piece.font.size > smallest && !FitsInto(room, piece.font, piece.text))
    piece.font.size = std::max(piece.font.size - 1, smallest);
}

// Whether no letter reaches beyond the item.
bool StandsOnItem(const TextPiece& piece, const DesignField& field) {
  constexpr double kHeight = .6 * TextLines::kEm, kRounding = .1 * TextLines::kEm;
  const TextLayout layout(piece.font, piece.text, piece.box, piece.format);
  return std::ranges::all_of(layout.Lines(), [&](const TextLayout::Placed& line) {
    // Each line counts as a rectangle, a little narrower than measured so that rounding doesn't
    // put it outside. The minimum keeps very short lines from getting a width of zero or less.
    const double width = std::max(line.line->width - 2 * kRounding, 1.);
    const QRectF letters = line.toPage.mapRect(QRectF(kRounding, -kHeight, width, kHeight));
    VectorPath corners = RectangleShape(ToRectF(letters));
    const bool isBox = field.outline.IsEmpty();
    // An outline already lies as the item is seen, so the letters have to be turned to match it.
    // The box is itself unturned, like the letters, and can be compared directly.
    if (!isBox) Turn(field, corners);
    return std::ranges::all_of(corners.Points(), [&](PointF corner) {
      return isBox ? field.box.Contains(corner) : field.outline.Contains(corner);
    });
  });
}

TextPiece PieceOf(const CTableObject& table, const DesignField& field, const QString& text) {
  constexpr ColorRef kWhite = 0xFFFFFF;
  const CellContent* look = table.ContentOf(field.LookPart());
  TextPiece piece{.text = text,
                  .font = DesignFont(table, field),
                  .box = field.box.Inflated(-kCellPadding, 0),
                  .format = {TextAlign::Centre, TextAlign::Centre},
                  .start = 0,
                  .count = text.size()};
  if (look) {
    piece.format.horizontal = HorizontalAlign(look->alignment);
    piece.format.vertical = VerticalAlign(look->verticalAlignment);
  }
  // Nothing is cut off, whatever there is no room for.
  piece.format.isWhole = true;
  FitIntoItem(piece, SmallestLetters(table));
  ColorRef color = DesignTextColor(table, field);
  // Only black gives way to white, so a chosen colour stays. Letters that reach beyond the item
  // would be white on whatever lies beside it, so they remain black. The test needs the final font
  // size and must follow FitIntoItem.
  if (color == 0 && field.ground && IsDark(*field.ground) && StandsOnItem(piece, field)) color = kWhite;
  piece.color = ToArgb(color);
  return piece;
}

}  // namespace

// Widens the box about its middle until the longest word fits at the smallest size, but not beyond
// most. A box of 40 that needs 60 with a most of 50 grows by 5 on each side. It never becomes
// narrower.
void KeepWordsWhole(const CTableObject& table, DesignField& field, float most) {
  constexpr float kRounding = 0.5f;
  const QString text = table.TextOf(field.part);
  if (text.isEmpty()) return;
  Font font = DesignFont(table, field);
  font.size = std::min(font.size, SmallestLetters(table));
  const float needed = LongestWord(font, text) + 2 * kCellPadding + kRounding;
  if (needed <= field.box.width || most <= field.box.width) return;
  field.box = field.box.Inflated((std::min(needed, most) - field.box.width) / 2, 0);
}

void KeepLinesInside(const CTableObject& table, DesignField& field, const VectorPath& shape) {
  constexpr int kSteps = 10;
  constexpr float kNarrowest = .5f;
  const float size = DesignText(table, field).font.size;
  DesignField tried = field;
  tried.outline = shape;
  // Tries the full width first, then 5% less each time down to half: 100, 95, 90 and so on to 50.
  // Narrower lines may break so that they keep clear of a slanting or round edge.
  for (int i = 0; i <= kSteps; ++i) {
    const float less = (1 - kNarrowest) * field.box.width * static_cast<float>(i) / kSteps;
    tried.box = field.box.Inflated(-less / 2, 0);
    const TextPiece piece = DesignText(table, tried);
    // A narrower box is no gain if it makes the letters smaller, so the field then keeps its box,
    // as it does when no width works.
    if (piece.text.isEmpty() || piece.font.size < size) return;
    if (!StandsOnItem(piece, tried)) continue;
    field.box = tried.box;
    return;
  }
}

Font DesignFont(const CTableObject& table, const DesignField& field) {
  const float smallestChosen = 6 * std::min(table.m_growth, 1.f);
  Font font = ToFont(LettersOf(table, field));
  font.size = std::max(font.size, 1.0f);
  const CellContent* look = table.ContentOf(field.LookPart());
  if (!look || !look->HasOwnLook()) return font;
  // The cell's style replaces bold, italic and underline altogether, while its size is added.
  // Letters of 10 with an offset of -6 would be 4, but are held at 6 when growth is 1.
  return {font.face, std::max(font.size + static_cast<float>(look->sizeOffset), smallestChosen),
          IsBoldStyle(look->fontStyle), IsItalicStyle(look->fontStyle), look->underline};
}

ColorRef DesignTextColor(const CTableObject& table, const DesignField& field) {
  const CellContent* look = table.ContentOf(field.LookPart());
  // A text colour of 0 counts as no choice and leaves the colour to the letters.
  return look && look->textColor != 0 ? look->textColor : LettersOf(table, field).m_color;
}

TextPiece DesignText(const CTableObject& table, const DesignField& field) {
  return PieceOf(table, field, table.TextOf(field.part));
}

void PaintDesignTexts(const CTableObject& table, Canvas& canvas) {
  const std::shared_ptr<const DesignLayout> layout = table.LaidOut();
  for (size_t i = 0; i < layout->fields.size(); ++i) {
    const DesignField& field = layout->fields[i];
    // A copy, since a prompt may take the place of an empty text here without getting into the
    // shared layout.
    TextPiece piece = layout->texts[i];
    if (piece.text.isEmpty() && ShownPrompts::AreShown())
      piece = PieceOf(table, field, QString::fromUtf8(field.placeholder));
    if (piece.text.isEmpty() || field.box.IsEmpty()) continue;
    const CanvasState state(canvas);
    if (field.angle != 0) canvas.Rotate(field.angle, field.box.Centre());
    canvas.DrawText(piece.text, piece.font, piece.box, SolidBrush{piece.color}, piece.format);
  }
}

// Uses the same angle and middle as PaintDesignTexts; if they differed, the tests for letters on
// an item would no longer match what is painted.
void Turn(const DesignField& field, VectorPath& path) {
  if (field.angle != 0) path.Rotate(field.angle, field.box.Centre());
}

RectF TurnedBox(const DesignField& field) {
  if (field.angle == 0) return field.box;
  VectorPath box;
  box.AddRectangle(field.box);
  Turn(field, box);
  return box.Bounds();
}

RectF ReachOfItems(const CTableObject& table) {
  RectF reach = DesignBox(table);
  const std::shared_ptr<const DesignLayout> layout = table.LaidOut();
  for (size_t i = 0; i < layout->fields.size(); ++i) {
    const DesignField& field = layout->fields[i];
    reach = reach.United(TurnedBox(field));
    if (!field.outline.IsEmpty()) reach = reach.United(field.outline.Bounds());
    const TextPiece& piece = layout->texts[i];
    // Padding can leave a narrow box with no width or less, so at least 1 is measured.
    const float height = MeasureText(piece.font, piece.text, std::max(piece.box.width, 1.f)).height;
    const float missing = height - piece.box.height;
    if (missing <= 0) continue;
    DesignField longer = field;
    // The full excess goes on both ends, because the text may be aligned to either. With 50 of
    // text in a box of 40, the box grows to 60.
    longer.box = field.box.Inflated(0, missing);
    reach = reach.United(TurnedBox(longer));
  }
  return reach;
}
