#include "objects/text/LineFiller.h"
#include "objects/text/TextLayouts.h"

namespace {

bool StandsUpright(const QString& word) { return IsIdeograph(word.toUcs4().value(0)); }

}  // namespace

PlacedText LayOutVertically(const CTextObject& frame) {
  const QString& text = frame.m_text;
  const RectF box = ToFloat(frame.m_rect);
  const Font font = frame.TextFont();
  const float lineHeight = MeasureText(font, QStringLiteral("hq")).height;
  PlacedText placed;
  const auto place = [&](const QString& word, const RectF& at, TextAlign align, float angle) {
    placed.pieces.push_back({word, font, frame.TextColor(), at, {.horizontal = align, .wrap = false}, angle});
  };
  const auto room = [&](int line, bool) { return LineRoom{0, box.height, line}; };
  for (const TextLine& line : FillLines(text, font, {room}).lines) {
    const float right = box.Right() - lineHeight * static_cast<float>(line.index);
    std::vector<QString> words;
    for (size_t i = 0; i < line.words.size(); ++i) words.push_back(line.WordText(text, i));
    if (std::ranges::none_of(words, StandsUpright)) {
      const TextAlign align = frame.m_alignment == ParagraphAlign::Centre  ? TextAlign::Centre
                              : frame.m_alignment == ParagraphAlign::Right ? TextAlign::Far
                                                                           : TextAlign::Near;
      place(line.Text(text), {right, box.y, box.height, lineHeight}, align, 90);
      continue;
    }
    float y = box.y;
    for (size_t i = 0; i < words.size(); ++i) {
      const bool isUpright = StandsUpright(words[i]);
      const float length = isUpright ? font.size : line.words[i].width;
      if (isUpright)
        place(words[i], {right - lineHeight, y, lineHeight, lineHeight}, TextAlign::Centre, 0);
      else
        place(words[i], {right, y, length, lineHeight}, TextAlign::Near, 90);
      y += length;
    }
  }
  return placed;
}
