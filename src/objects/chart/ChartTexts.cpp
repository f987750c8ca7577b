#include "objects/chart/ChartTexts.h"

#include "platform/TextLines.h"

QString Shorten(const Font& font, const QString& text, TextSize room) {
  constexpr float kRounding = 0.5f;
  const float line = MeasureText(font, QStringLiteral("0")).height;
  // A word that is too long would break.
  const float height = std::max(line, LongestWord(font, text) > room.width ? line : room.height) + kRounding;
  const auto fits = [&](const QString& part) {
    return MeasureText(font, part, std::max(room.width, 1.0f)).height <= height;
  };
  if (fits(text)) return text;
  const auto start = [&](qsizetype length) { return text.left(length).trimmed() + u'…'; };
  qsizetype shown = 0;
  for (qsizetype tooMany = text.size(); tooMany - shown > 1;) {
    const qsizetype length = (shown + tooMany) / 2;
    (fits(start(length)) ? shown : tooMany) = length;
  }
  return start(shown);
}
