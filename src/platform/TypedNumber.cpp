#include "platform/TypedNumber.h"

#include <charconv>
#include <limits>

#include <QLocale>

namespace {

constexpr int kGroup = 3;
constexpr QStringView kMinuses = u"-\u2212", kApostrophes = u"'\u2019", kDashes = u"-\u2212\u2013\u2014";
// Currencies that are written with letters.
constexpr QStringView kCurrencies[] = {
    u"eur", u"euro", u"usd", u"gbp", u"chf", u"fr",  u"sfr", u"kr",  u"sek", u"nok", u"dkk", u"isk",
    u"zł",  u"pln",  u"kč",  u"czk", u"huf", u"lei", u"ron", u"лв",  u"bgn", u"руб", u"rub", u"грн",
    u"uah", u"tl",   u"rs",  u"inr", u"jpy", u"cny", u"cad", u"aud", u"nzd", u"brl", u"mxn", u"zar",
    u"aed", u"sar",  u"ils", u"krw", u"thb", u"sgd", u"hkd", u"円",  u"元",  u"원"};

bool IsSign(QChar sign) { return sign == u'+' || kMinuses.contains(sign); }
bool IsBlankOrApostrophe(QChar sign) { return sign.isSpace() || kApostrophes.contains(sign); }
bool IsCurrencyOrPercent(QChar sign) {
  return sign.category() == QChar::Symbol_Currency || sign == u'%' || sign == u'‰';
}

// Goes through a text once and keeps what the number consists of.
class NumberReader {
public:
  NumberReader(QStringView text, QChar groupSign) : m_text(text.trimmed()), m_groupSign(groupSign) {
    if (groupSign == u'.') m_number.decimalSign = u',';
  }

  std::optional<WrittenNumber> Read() {
    TakeSigns();
    TakeDigits();
    const double fraction = TakeFraction();
    if (m_digits.isEmpty() && fraction == 0) return {};
    MarkDecimals();
    TakeExponent();
    TakeEnd();
    m_number.isWholeText = m_at == m_text.size() && AreGroupsWhole();
    std::from_chars(m_digits.begin(), m_digits.end(), m_number.value);
    m_number.value += fraction;
    if (m_isNegative) m_number.value = -m_number.value;
    return m_number;
  }

private:
  // Between digits, and how many of them stand before it.
  struct Separator {
    QChar sign;
    qsizetype place;
  };

  QChar At(qsizetype place) const { return place < m_text.size() ? m_text[place] : QChar(); }
  qsizetype DigitsFrom(qsizetype place) const {
    const qsizetype start = place;
    while (At(place).isDigit()) ++place;
    return place - start;
  }

  // The length of a currency or percent there: a sign, also with letters before it as in "R$", or a word with
  // or without a point.
  qsizetype CurrencyFrom(qsizetype place) const {
    if (IsCurrencyOrPercent(At(place))) return 1;
    qsizetype end = place;
    while (At(end).isLetter()) ++end;
    constexpr int kMostLetters = 2;
    if (end - place <= kMostLetters && At(end).category() == QChar::Symbol_Currency) return end - place + 1;
    const QStringView word = m_text.sliced(std::min(place, m_text.size()), end - place);
    const bool isCurrency = std::ranges::any_of(
        kCurrencies, [&](QStringView currency) { return word.compare(currency, Qt::CaseInsensitive) == 0; });
    return isCurrency ? end - place + (At(end) == u'.' ? 1 : 0) : 0;
  }

  // "-$5" and "$ -5" are the same.
  void TakeSigns() {
    while (m_at < m_text.size()) {
      const qsizetype length = At(m_at).isSpace() ? 1 : CurrencyFrom(m_at);
      if (length == 0 && !IsSign(At(m_at))) return;
      m_isNegative = m_isNegative || kMinuses.contains(At(m_at));
      m_number.before += m_text.sliced(m_at, length);
      m_at += std::max<qsizetype>(length, 1);
    }
  }

  void TakeDigits() {
    for (;; ++m_at) {
      const QChar sign = At(m_at);
      if (sign.isDigit())
        m_digits += static_cast<char>('0' + sign.digitValue());
      else if ((sign == u',' || sign == u'.') && At(m_at + 1).isDigit())
        m_separators.push_back({sign, m_digits.size()});
      else if (IsBlankOrApostrophe(sign) && !m_digits.isEmpty() && DigitsFrom(m_at + 1) == kGroup)
        m_groups.push_back({sign, m_digits.size()});
      else
        return;
    }
  }

  // "4½", "12 ½" and "½".
  double TakeFraction() {
    constexpr std::pair<QChar, double> kFractions[] = {{u'¼', .25}, {u'½', .5}, {u'¾', .75}};
    const qsizetype place = m_at + (At(m_at).isSpace() ? 1 : 0);
    for (const auto& [sign, value] : kFractions) {
      if (At(place) != sign) continue;
      m_at = place + 1;
      return value;
    }
    return 0;
  }

  // Leaves out what parts thousands, and puts a point where the decimals begin.
  void MarkDecimals() {
    m_wholeDigits = m_digits.size();
    if (m_separators.empty()) return;
    const Separator last = m_separators.back();
    const auto count = std::ranges::count(m_separators, last.sign, &Separator::sign);
    const bool areAlike = count == static_cast<qsizetype>(m_separators.size());
    const bool areGroups = areAlike && (count > 1 || IsThousands(last));
    const auto decimal =
        areGroups ? m_separators.end() : std::ranges::find(m_separators, last.sign, &Separator::sign);
    m_groups.insert(m_groups.end(), m_separators.begin(), decimal);
    if (areGroups) return;
    // What follows a second decimal sign no longer belongs to the number.
    if (decimal + 1 != m_separators.end()) {
      m_digits.truncate((decimal + 1)->place);
      m_isCut = true;
    }
    m_wholeDigits = decimal->place;
    m_number.decimalSign = decimal->sign;
    m_number.decimals = static_cast<int>(m_digits.size() - m_wholeDigits);
    m_digits.insert(m_wholeDigits, '.');
  }

  bool IsThousands(const Separator& only) const {
    return only.sign == m_groupSign && only.place > 0 && only.place <= kGroup &&
           m_digits.size() - only.place == kGroup && m_digits.front() != '0' && m_groups.empty();
  }

  // Otherwise it is a date, a list or the like. In India the groups before the last have two digits.
  bool AreGroupsWhole() {
    if (m_isCut) return false;
    if (m_groups.empty()) return true;
    m_number.groupSign = m_groups.front().sign;
    const bool isIndian = m_number.groupSign == u',';
    qsizetype end = m_wholeDigits;
    for (auto group = m_groups.rbegin(); group != m_groups.rend(); ++group) {
      const qsizetype length = end - group->place;
      const bool isLast = group == m_groups.rbegin();
      if (group->sign != m_number.groupSign || (length != kGroup && !(isIndian && !isLast && length == 2)))
        return false;
      m_number.hasPairs = m_number.hasPairs || length != kGroup;
      end = group->place;
    }
    return end > 0 && end <= kGroup;
  }

  // As spreadsheets write large numbers.
  void TakeExponent() {
    if (At(m_at).toLower() != u'e') return;
    const QChar sign = At(m_at + 1);
    const qsizetype start = m_at + (IsSign(sign) ? 2 : 1), length = DigitsFrom(start);
    if (length == 0) return;
    m_digits += kMinuses.contains(sign) ? "e-" : "e";
    m_digits += m_text.sliced(start, length).toLatin1();
    m_at = start + length;
  }

  void TakeEnd() {
    // "5,–" has no cents.
    if ((At(m_at) == u',' || At(m_at) == u'.') && kDashes.contains(At(m_at + 1)))
      for (++m_at; kDashes.contains(At(m_at));) ++m_at;
    TakeMinusBehind();
    qsizetype end = m_at;
    while (At(end).isSpace()) ++end;
    const qsizetype length = CurrencyFrom(end);
    if (length == 0) return;
    m_number.after = m_text.sliced(m_at, end + length - m_at).toString();
    m_at = end + length;
    TakeMinusBehind();
  }

  // "800-" is a loss, "18-25" none, and "2-" a mark at school.
  void TakeMinusBehind() {
    if (!kMinuses.contains(At(m_at)) || m_wholeDigits + m_number.decimals < 2) return;
    qsizetype end = m_at + 1;
    while (At(end).isSpace()) ++end;
    if (end + CurrencyFrom(end) != m_text.size()) return;
    m_isNegative = true;
    ++m_at;
  }

  const QStringView m_text;
  const QChar m_groupSign;
  qsizetype m_at = 0;
  bool m_isNegative = false;
  QByteArray m_digits;
  qsizetype m_wholeDigits = 0;  // before the decimals
  // Commas and points.
  std::vector<Separator> m_separators;
  // What parts thousands. Where blanks or apostrophes do, a comma can't.
  std::vector<Separator> m_groups;
  bool m_isCut = false;
  WrittenNumber m_number;
};

// "($5)", "$(5)" and "(5) €" are losses; brackets around anything but an amount are words.
std::optional<WrittenNumber> ReadLoss(QString text, QChar groupSign) {
  const qsizetype open = text.indexOf(u'('), close = text.lastIndexOf(u')');
  const auto isDigit = [](QChar sign) { return sign.isDigit(); };
  if (close < open || std::any_of(text.cbegin(), text.cbegin() + open, isDigit) ||
      std::any_of(text.cbegin() + close, text.cend(), isDigit))
    return {};
  text.remove(close, 1).remove(open, 1);
  std::optional<WrittenNumber> number = NumberReader(text, groupSign).Read();
  if (!number || !number->isWholeText) return {};
  number->value = 0 - std::abs(number->value);
  number->isInBrackets = true;
  return number;
}

}  // namespace

std::optional<WrittenNumber> ReadNumber(const QString& text, QChar groupSign) {
  const std::optional<WrittenNumber> number = NumberReader(text, groupSign).Read();
  return number || !text.contains(u'(') ? number : ReadLoss(text, groupSign);
}

std::optional<double> TypedNumber(const QString& text, QChar groupSign) {
  const std::optional<WrittenNumber> number = ReadNumber(text, groupSign);
  if (!number) return {};
  // What paints it counts in floats.
  return std::abs(number->value) <= std::numeric_limits<float>::max() ? number->value : 0;
}

double LeadingNumber(const QString& text, QChar groupSign) {
  return TypedNumber(text, groupSign).value_or(0);
}

QString NumberText(double value) {
  constexpr int kLeastDecimals = 2, kMostDecimals = 9;
  for (int decimals = kLeastDecimals; decimals <= kMostDecimals; ++decimals) {
    const QString text = QString::number(value, 'f', decimals);
    if (LeadingNumber(text) == value) return text;
  }
  return QString::number(value, 'g', QLocale::FloatingPointShortest);
}

QString ShortNumberText(double value, int mostDecimals) {
  QString text = QString::number(value, 'f', mostDecimals);
  while (text.endsWith(u'0')) text.chop(1);
  if (text.endsWith(u'.')) text.chop(1);
  return text == QLatin1String("-0") ? QStringLiteral("0") : text;
}

QString WithSigns(QString number, QChar decimalSign, QChar groupSign, bool hasPairs) {
  constexpr int kPair = 2;
  const qsizetype first = number.startsWith(u'-') ? 1 : 0;
  qsizetype point = number.indexOf(u'.');
  if (point < 0)
    point = number.size();
  else
    number[point] = decimalSign;
  for (point -= kGroup; point > first && !groupSign.isNull(); point -= hasPairs ? kPair : kGroup)
    number.insert(point, groupSign);
  return number;
}
