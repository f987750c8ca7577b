#include "platform/Amounts.h"

#include <QLocale>
#include <QRegularExpression>
#include <QSet>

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

// Months and days of the week, whole and short, in small letters.
const QSet<QString>& CalendarWords() {
  static const QSet<QString> kWords = [] {
    QSet<QString> words;
    const auto add = [&](const QString& word) {
      if (std::ranges::any_of(word, [](QChar sign) { return sign.isLetter(); }))
        words += word.toLower().remove(u'.').trimmed();
    };
    for (const QLocale& locale :
         QLocale::matchingLocales(QLocale::AnyLanguage, QLocale::AnyScript, QLocale::AnyTerritory))
      for (const QLocale::FormatType length : {QLocale::LongFormat, QLocale::ShortFormat}) {
        for (int month = 1; month <= 12; ++month) {
          add(locale.monthName(month, length));
          add(locale.standaloneMonthName(month, length));
        }
        for (int day = 1; day <= 7; ++day) add(locale.standaloneDayName(day, length));
      }
    return words;
  }();
  return kWords;
}

bool IsTime(const QString& text) {
  static const QRegularExpression kSeparators(QStringLiteral("[\\s./,'’-]+"));
  static const QRegularExpression kQuarter(QStringLiteral("^q[1-4]$"));
  constexpr int kPartsOfDate = 3, kMostDigits = 4;
  // "1.250.000" has three parts, too.
  if (IsAmount(text) && !CountingNumber(text)) return false;
  const QStringList parts = text.toLower().split(kSeparators, Qt::SkipEmptyParts);
  bool saysTime = parts.size() == kPartsOfDate;
  for (const QString& part : parts) {
    const std::optional<int> number = CountingNumber(part);
    const bool isWord = !number && (kQuarter.match(part).hasMatch() || CalendarWords().contains(part));
    if (!isWord && (!number || part.size() > kMostDigits)) return false;
    saysTime = saysTime || isWord || IsYear(*number);
  }
  return saysTime;
}

QString WithoutUnit(const QString& text) {
  const auto end = std::find_if(text.crbegin(), text.crend(), [](QChar sign) { return sign.isDigit(); });
  return text.first(text.crend() - end);
}

// Currency or percent.
QString UnitOf(const WrittenNumber& number) { return number.before.trimmed() + number.after.trimmed(); }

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

bool HaveSameUnit(const QString& a, const QString& b) {
  const auto unit = [](const QString& text) {
    return text.mid(WithoutUnit(text).size()).remove(u')').trimmed();
  };
  return TypedNumber(a) && TypedNumber(b) && !unit(a).isEmpty() && unit(a) == unit(b);
}

bool AreNames(const QStringList& texts) {
  return std::ranges::any_of(texts, [](const QString& text) { return !IsGap(text) && !IsAmount(text); }) ||
         AreCountingNumbers(texts) || AreNumbersInBrackets(texts);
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
  const bool goUp = std::ranges::adjacent_find(
                        numbers, [](int a, int b) { return qint64{b} != qint64{a} + 1; }) == numbers.end();
  return std::ranges::all_of(numbers, IsYear) || (goUp && std::ssize(numbers) >= kFewest);
}

bool AreTimes(const QStringList& texts) {
  return !std::ranges::all_of(texts, IsGap) &&
         std::ranges::all_of(texts, [](const QString& text) { return IsGap(text) || IsTime(text); });
}

bool NamesTotal(const QString& text) {
  static const QRegularExpression kWords(
      QStringLiteral(
          "total|gesamt|summe(?!r)|zusammen|\\bsum\\b|\\bsomme\\b|\\bsom[am]\\b|\\bsuma\\b|totaal|i alt\\b|"
          "samlet|yhteens|razem|celkem|összes|ukupno|skupaj|toplam|итог|всего|усього|合計|合计|总计"),
      QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption);
  return kWords.match(text).hasMatch();
}

bool AreNumbersInBrackets(const QStringList& texts) {
  int last = 0;
  for (const QString& text : texts)
    if (!IsGap(text) && text.trimmed() != QStringLiteral("(%1)").arg(++last)) return false;
  return last > 0;
}

QChar UsualGroupSign() { return QLocale().decimalPoint() == u"," ? u'.' : u','; }

QChar GroupSignOf(const QStringList& amounts, QChar usual) {
  constexpr double kMillion = 1e6;
  bool hasWhole = false, hasPoint = false, hasComma = false, doCommasPart = false;
  for (const QString& text : amounts) {
    const std::optional<WrittenNumber> number = ReadNumber(WithoutUnit(text).remove(u'('));
    if (!number || !number->isWholeText) continue;
    const bool hasDecimals = number->decimals > 0, hasGroups = number->groupSign == u',';
    // A decimal comma, or several points.
    if ((hasDecimals && number->decimalSign == u',') || number->groupSign == u'.') return u'.';
    hasWhole = hasWhole || (!hasDecimals && number->groupSign.isNull());
    hasPoint = hasPoint || hasDecimals;
    hasComma = hasComma || hasGroups;
    // A decimal point, or several commas.
    doCommasPart = doCommasPart || (hasDecimals && !CanBeThousands(*number)) ||
                   (hasGroups && (number->hasPairs || std::abs(number->value) >= kMillion));
  }
  if (doCommasPart) return u',';
  // Beside whole numbers the only sign parts thousands.
  if (hasWhole && hasPoint != hasComma) return hasPoint ? u'.' : u',';
  return usual;
}

AmountForm FormOf(const QStringList& amounts, QChar groupSign) {
  AmountForm form;
  // A point that parts thousands leaves the comma to decimals.
  if (groupSign == u'.') form.decimalSign = u',';
  std::optional<std::pair<QString, QString>> unit;
  bool isShared = true;
  for (const QString& text : amounts) {
    if (IsGap(text)) continue;
    const std::optional<WrittenNumber> number = ReadNumber(text, groupSign);
    const bool isAmount = number && number->isWholeText;
    const std::pair own = isAmount ? std::pair(number->before, number->after) : std::pair<QString, QString>();
    isShared = isShared && own == unit.value_or(own);
    unit = own;
    if (!isAmount) continue;
    if (number->decimals > 0) form.decimalSign = number->decimalSign;
    form.decimals = std::max(form.decimals, number->decimals);
    if (!number->groupSign.isNull()) form.groupSign = number->groupSign;
  }
  if (unit && isShared) std::tie(form.before, form.after) = *unit;
  return form;
}

// --- Sums ---

void AmountSum::Add(const QString& text, QChar groupSign) {
  if (IsGap(text)) return;
  AmountSum amount;
  amount.m_count = 1;
  if (const std::optional<WrittenNumber> number = ReadNumber(text, groupSign)) amount.m_sum = *number;
  amount.m_areAlike = amount.m_sum.isWholeText;
  amount.m_fewestDecimals = amount.m_sum.decimals;
  Add(amount);
}

void AmountSum::Add(const AmountSum& other) {
  if (m_count == 0) {
    *this = other;
    return;
  }
  const WrittenNumber& number = other.m_sum;
  const QString unit = UnitOf(m_sum), otherUnit = UnitOf(number);
  m_areAlike = m_areAlike && other.m_areAlike && (unit.isEmpty() || otherUnit.isEmpty() || unit == otherUnit);
  m_count += other.m_count;
  m_sum.value += number.value;
  if (unit.isEmpty()) {
    m_sum.before = number.before;
    m_sum.after = number.after;
  }
  if (m_sum.groupSign.isNull()) m_sum.groupSign = number.groupSign;
  m_sum.hasPairs = m_sum.hasPairs || number.hasPairs;
  if (m_sum.decimals == 0) m_sum.decimalSign = number.decimalSign;
  m_sum.decimals = std::max(m_sum.decimals, number.decimals);
  m_sum.isInBrackets = m_sum.isInBrackets || number.isInBrackets;
  m_fewestDecimals = std::min(m_fewestDecimals, other.m_fewestDecimals);
}

QString AmountSum::Text() const {
  if (IsEmpty()) return {};
  // Where some have decimals and others none, cents show only if there are some.
  constexpr int kCents = 2;
  const bool areMixed = m_fewestDecimals != m_sum.decimals;
  const int decimals = areMixed ? std::max(m_sum.decimals, kCents) : m_sum.decimals;
  QString text = QString::number(std::abs(m_sum.value), 'f', decimals);
  const bool isNegative = m_sum.value < 0 && text.toDouble() != 0;
  if (areMixed && text.endsWith(QString(decimals, u'0'))) text.chop(decimals + 1);
  text = m_sum.before + WithSigns(text, m_sum.decimalSign, m_sum.groupSign, m_sum.hasPairs) + m_sum.after;
  if (!isNegative) return text;
  return m_sum.isInBrackets ? u'(' + text + u')' : u'-' + text;
}
