#include "platform/Amounts.h"

namespace {

// Digits alone.
std::optional<int> CountingNumber(const QString& text) {
  const QString figures = text.trimmed();
  bool isNumber = false;
  const int number = figures.toInt(&isNumber);
  if (!isNumber || !figures.front().isDigit()) return {};
  return number;
}

bool IsYear(int number) {
  constexpr int kFirst = 1900, kLast = 2100;
  return number >= kFirst && number <= kLast;
}

// "1.250" may be either.
bool CanBeThousands(const WrittenNumber& number) {
  const double size = std::abs(number.value);
  return number.decimals == 3 && size >= 1 && size < 1000 && number.groupSign.isNull();
}

QString WithoutUnit(const QString& text) {
  const auto end = std::find_if(text.crbegin(), text.crend(), [](QChar sign) { return sign.isDigit(); });
  return text.first(text.crend() - end);
}

}  // namespace

bool IsGap(const QString& text) {
  const QString word = text.trimmed().toLower();
  if (word == u"n/a" || word == u"n.a.") return true;
  // Spreadsheets write "$ -" for nothing.
  return std::ranges::all_of(word, [](QChar sign) {
    return sign.isSpace() || sign.isPunct() || sign == u'\u2212' || sign.category() == QChar::Symbol_Currency;
  });
}

bool IsAmount(const QString& text) {
  const std::optional<WrittenNumber> number = ReadNumber(text);
  return number && number->isWholeText;
}

bool AreNames(const QStringList& texts) {
  return std::ranges::any_of(texts, [](const QString& text) { return !IsGap(text) && !IsAmount(text); }) ||
         AreCountingNumbers(texts);
}

bool AreCountingNumbers(const QStringList& texts) {
  constexpr int kFewest = 3;
  std::vector<int> numbers;
  for (const QString& text : texts) {
    if (IsGap(text)) continue;
    const std::optional<int> number = CountingNumber(text);
    if (!number) return false;
    numbers.push_back(*number);
  }
  if (numbers.empty()) return false;
  const bool goUp =
      std::ranges::adjacent_find(numbers, [](int a, int b) { return b != a + 1; }) == numbers.end();
  return std::ranges::all_of(numbers, IsYear) || (goUp && std::ssize(numbers) >= kFewest);
}

QChar GroupSignOf(const QStringList& amounts) {
  bool hasWhole = false, hasPoint = false, canPointsPart = true;
  for (const QString& text : amounts) {
    const std::optional<WrittenNumber> number = ReadNumber(WithoutUnit(text));
    if (!number || !number->isWholeText) continue;
    const bool hasDecimals = number->decimals > 0;
    // A decimal comma, or several points.
    if ((hasDecimals && number->decimalSign == u',') || number->groupSign == u'.') return u'.';
    hasWhole = hasWhole || (!hasDecimals && number->groupSign.isNull());
    hasPoint = hasPoint || hasDecimals;
    canPointsPart = canPointsPart && number->groupSign != u',' && (!hasDecimals || CanBeThousands(*number));
  }
  return hasWhole && hasPoint && canPointsPart ? u'.' : u',';
}
