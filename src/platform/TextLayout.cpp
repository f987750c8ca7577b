#include "platform/TextLayout.h"

namespace {

// Where something of that length starts in a range, or about a point when the range has no length.
double Align(TextAlign align, double start, double range, double length) {
  return start + ShareBefore(align) * (std::max(range, 0.0) - length);
}

// A box shows the lines that lie in it by half at least, and always the first.
size_t LinesInBox(size_t count, double lineHeight, double boxHeight) {
  if (boxHeight <= 0) return count;
  return static_cast<size_t>(std::clamp(boxHeight / lineHeight + 0.5, 1.0, static_cast<double>(count)));
}

bool HasRules(const Font& font) { return font.underline || font.strikeOut; }

// Where the line begins and ends. Blanks at a paragraph's end count while a rule runs under them: they are
// room to write on.
std::pair<double, double> SeenOf(const Font& font, const TextLines::Line& line) {
  if (!HasRules(font) || std::ssize(line.letters) <= line.text.size()) return {0, line.width};
  return std::minmax({0.0, line.width, static_cast<double>(line.letters.back().end)});
}

std::vector<QRectF> Rules(const Font& font, const TextLines& text, double left, double right) {
  std::vector<QRectF> rules;
  const auto add = [&](double top) {
    rules.emplace_back(left, top - text.baseline, right - left, text.ruleThickness);
  };
  if (font.underline) add(text.underline);
  if (font.strikeOut) add(text.strikeOut);
  return rules;
}

}  // namespace

TextLayout::TextLayout(const Font& font, const QString& text, const RectF& box, const TextFormat& format,
                       bool withLetters) {
  if (!(font.size > 0) || (text.isEmpty() && !withLetters)) return;
  m_text = BreakIntoLines(font, text,
                          {.width = format.wrap ? box.width : 0,
                           .direction = format.direction,
                           .widerBlanks = format.widerBlanks,
                           .widerLetters = format.widerLetters,
                           .withLetters = withLetters || HasRules(font)});
  const double scale = font.size / TextLines::kEm, margin = font.size * kTextMargin;
  const double lineHeight = m_text->lineHeight * scale;
  const size_t count = LinesInBox(m_text->lines.size(), lineHeight, format.isWhole ? 0 : box.height);
  const double top = Align(format.vertical, box.y, box.height, lineHeight * static_cast<double>(count));
  m_placed.reserve(count);
  for (size_t i = 0; i < count; ++i) {
    const TextLines::Line& line = m_text->lines[i];
    const auto [from, to] = SeenOf(font, line);
    const double width = (to - from) * scale + 2 * margin;
    // Words begin at the box, whatever blanks they have at their left.
    const double before = format.horizontal == TextAlign::Near ? 0 : -from * scale;
    const double left = Align(format.horizontal, box.x, box.width, width) + margin + before;
    const double baseline = top + lineHeight * static_cast<double>(i) + m_text->baseline * scale;
    m_placed.push_back(
        {&line, Rules(font, *m_text, from, to), QTransform(scale, 0, 0, scale, left, baseline)});
  }
}
