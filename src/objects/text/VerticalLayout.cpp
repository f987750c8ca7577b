/*
 * Sets a frame's text in columns that follow one another from right to left. FillLines() breaks
 * the text against the column's length, and each line it gives becomes one column. A line without
 * upright words is placed as a single turned piece, any other word by word from the top down.
 */
#include "objects/text/LineFiller.h"
#include "objects/text/TextLayouts.h"

namespace {

// The first character decides for the whole word, read as a code point so that a surrogate pair is
// not judged by half.
bool StandsUpright(const QString& word) { return IsIdeograph(word.toUcs4().value(0)); }

}  // namespace

PlacedText LayOutVertically(const CTextObject& frame, float unused) {
  const QString& text = frame.m_text;
  const RectF box = ToFloat(frame.m_rect);
  const float length = box.height + unused;
  const Font font = frame.TextFont();
  const float lineHeight = MeasureText(font, QStringLiteral("hq")).height;
  PlacedText placed;
  placed.flow = TextFlow::Columns;
  const auto place = [&](const QString& shown, const Word& from, int line, const RectF& at, TextAlign align,
                         float angle) {
    placed.pieces.push_back({.text = shown,
                             .font = font,
                             .color = frame.TextColor(),
                             .box = at,
                             .format = {.horizontal = align, .wrap = false},
                             .angle = angle,
                             .start = from.start,
                             .count = from.end - from.start,
                             .line = line});
  };
  const auto room = [&](const TextLine& line) { return LineRoom{0, length, line.index, unused}; };
  for (const TextLine& line : FillLines(text, font, {room})) {
    const float right = box.Right() - lineHeight * static_cast<float>(line.index);
    std::vector<QString> words;
    for (size_t i = 0; i < line.words.size(); ++i) words.push_back(line.WordText(text, i));
    if (std::ranges::none_of(words, StandsUpright)) {
      // Only here does the frame's alignment count; columns with upright words begin at the top.
      place(line.Text(text), {.start = line.start, .end = line.end}, line.index,
            {right, box.y, length, lineHeight}, frame.Side(), 90);
      continue;
    }
    float y = box.y;
    for (size_t i = 0; i < words.size(); ++i) {
      const Word& word = line.words[i];
      if (StandsUpright(words[i])) {
        for (qsizetype at = word.start; at < word.end; y += font.size) {
          // Code units, not the column's length: a surrogate pair stays together as one letter.
          const qsizetype length = text[at].isHighSurrogate() ? 2 : 1;
          place(text.mid(at, length), {.start = at, .end = at + length}, line.index,
                {right - lineHeight, y, lineHeight, lineHeight}, TextAlign::Centre, 0);
          at += length;
        }
      } else {
        place(words[i], word, line.index, {right, y, word.width, lineHeight}, TextAlign::Near, 90);
        y += word.width;
      }
    }
  }
  return placed;
}
