#include "platform/TimeLength.h"

#include <algorithm>
#include <cmath>

#include <QRegularExpression>

#include "platform/Amounts.h"

namespace {

constexpr int kSixty = 60;

}  // namespace

std::optional<TimeLength> ReadTimeLength(const QString& text) {
  static const QRegularExpression kForm(
      QStringLiteral("^\\s*([-+\u2212]?)(\\d{1,6}):([0-5]\\d)(?::([0-5]\\d))?(?:[.,](\\d{1,3}))?\\s*$"));
  const QRegularExpressionMatch match = kForm.match(text);
  if (!match.hasMatch()) return {};
  TimeLength length{match.captured(2).toDouble() * kSixty + match.captured(3).toInt()};
  if (!match.captured(4).isEmpty()) {
    length.value = length.value * kSixty + match.captured(4).toInt();
    length.parts = 3;
  }
  length.value += (QStringLiteral("0.") + match.captured(5)).toDouble();
  const QString sign = match.captured(1);
  if (!sign.isEmpty() && sign != u"+") length.value = -length.value;
  return length;
}

bool HasNumbersAtColon(const QString& text) {
  static const QRegularExpression kForm(QStringLiteral("^[^\\d:]*\\d+\\s*:\\s*\\d"));
  return kForm.match(text).hasMatch();
}

int PartsOfTimes(const QStringList& texts) {
  int parts = 0;
  for (const QString& text : texts) {
    if (const std::optional<TimeLength> length = ReadTimeLength(text))
      parts = std::max(parts, length->parts);
    else if (const double number = LeadingNumber(text); IsAmount(text) && (number < 0 || number >= kSixty))
      return 0;
  }
  return parts;
}

int PartsOfTimes(const std::vector<QStringList>& columns) {
  int most = 0;
  for (const QStringList& texts : columns) {
    const int parts = PartsOfTimes(texts);
    if (parts == 0 && std::ranges::any_of(texts, IsAmount)) return 0;
    most = std::max(most, parts);
  }
  return most;
}

QString TimeText(double value, int parts, int decimals, QChar decimalSign) {
  constexpr double kMost = 1e12;
  const auto unit = static_cast<qint64>(std::pow(10, decimals));
  const qint64 all = std::llround(std::min(std::abs(value), kMost) * static_cast<double>(unit));
  qint64 rest = all / unit;
  QString text;
  for (int i = 1; i < parts; ++i, rest /= kSixty)
    text.prepend(QStringLiteral(":%1").arg(rest % kSixty, 2, 10, QChar(u'0')));
  text.prepend(QString::number(rest));
  if (decimals > 0) text += decimalSign + QStringLiteral("%1").arg(all % unit, decimals, 10, QChar(u'0'));
  return value < 0 && all > 0 ? u'-' + text : text;
}

QString TimeText(double value, int parts) {
  constexpr int kMostDecimals = 3;
  for (int decimals = 0;; ++decimals) {
    const QString text = TimeText(value, parts, decimals);
    const std::optional<TimeLength> length = ReadTimeLength(text);
    if (decimals == kMostDecimals || (length && length->value == value)) return text;
  }
}
