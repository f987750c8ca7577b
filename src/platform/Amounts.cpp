#include "platform/Amounts.h"

#include <cmath>
#include <map>

#include <QHash>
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

// "1.250" may be either.
bool CanBeThousands(const WrittenNumber& number) {
  const double size = std::abs(number.value);
  return number.decimals == 3 && size >= 1 && size < 1000 && number.groupSign.isNull();
}

// As it is written in any place of a date, without the day or year.
QString CalendarWord(const QString& text) {
  const auto isLeftOut = [](QChar sign) { return sign.isDigit() || sign.isPunct() || sign.isSpace(); };
  return text.toLower().removeIf(isLeftOut);
}

// Months and days of the week, whole and short, of each language.
const QHash<QLocale::Language, QSet<QString>>& CalendarWords() {
  static const QHash<QLocale::Language, QSet<QString>> kWords = [] {
    QHash<QLocale::Language, QSet<QString>> words;
    for (const QLocale& locale :
         QLocale::matchingLocales(QLocale::AnyLanguage, QLocale::AnyScript, QLocale::AnyTerritory))
      for (const QLocale::FormatType length : {QLocale::LongFormat, QLocale::ShortFormat}) {
        QSet<QString>& own = words[locale.language()];
        for (int month = 1; month <= 12; ++month)
          own << CalendarWord(locale.monthName(month, length))
              << CalendarWord(locale.standaloneMonthName(month, length));
        for (int day = 1; day <= 7; ++day) own << CalendarWord(locale.standaloneDayName(day, length));
      }
    return words;
  }();
  return kWords;
}

QString WithoutUnit(const QString& text) {
  const auto end = std::find_if(text.crbegin(), text.crend(), [](QChar sign) { return sign.isDigit(); });
  return text.first(text.crend() - end);
}

// Currency or percent.
QString UnitOf(const WrittenNumber& number) { return number.before.trimmed() + number.after.trimmed(); }

}  // namespace

bool IsBlankText(const QString& text) { return text.trimmed().isEmpty(); }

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

AmountScale ScaleOf(const QString& text) {
  static const QRegularExpression kSign(
      QStringLiteral("\\d\\s*(?:(k|tsd|tys|t)|(mio|mln|mn|m(?![rl]?d))|(m[rl]?d|bn|b))\\.?(?=\\D*$)"),
      QRegularExpression::CaseInsensitiveOption);
  if (std::ranges::none_of(text, [](QChar sign) { return sign.isLetter(); })) return {text};
  const QRegularExpressionMatch match = kSign.match(text);
  if (!match.hasMatch()) return {text};
  const int thousands = match.lastCapturedIndex();
  const qsizetype start = match.capturedStart(thousands);
  const QString sign = match.captured(thousands);
  const QString amount = QString(text).remove(start, match.capturedEnd() - start).simplified();
  const std::optional<WrittenNumber> number = ReadNumber(amount);
  const bool hasCurrency = number && !UnitOf(*number).isEmpty();
  // "3 T" are tonnes.
  if (!number || !number->isWholeText || (!hasCurrency && sign.toLower() == u"t")) return {text};
  const bool isSure = hasCurrency || sign.size() > 1 || sign.toLower() == u"k" || sign == u"M";
  return {amount, std::pow(1000, thousands), isSure};
}

std::vector<bool> HaveScales(const std::vector<QStringList>& columns) {
  const auto hasSign = [](const QString& text) { return ScaleOf(text).isSure; };
  const std::vector<bool> none(columns.size());
  std::vector<bool> haveSigns;
  for (const QStringList& column : columns) haveSigns.push_back(std::ranges::any_of(column, hasSign));
  if (haveSigns == none) return none;
  // A number of people beside "$1.2M" and "$3M" says nothing of these.
  QSet<double> ofMoney, ofOthers;
  for (size_t i = 0; i < columns.size(); ++i) {
    for (const QString& text : columns[i]) {
      const AmountScale scale = haveSigns[i] ? ScaleOf(text) : AmountScale{text};
      const std::optional<WrittenNumber> number = ReadNumber(scale.amount);
      if (number && number->isWholeText && !text.contains(u'%'))
        (UnitOf(*number).isEmpty() ? ofOthers : ofMoney) += scale.factor;
    }
  }
  return ofMoney.size() > 1 || ofOthers.size() > 1 ? haveSigns : none;
}

bool HaveSameUnit(const QString& a, const QString& b) {
  const auto unit = [](const QString& text) {
    return text.mid(WithoutUnit(text).size()).remove(u')').trimmed();
  };
  if (!TypedNumber(a) || !TypedNumber(b)) return false;
  return (!unit(a).isEmpty() && unit(a) == unit(b)) || (ScaleOf(a).factor > 1 && ScaleOf(b).factor > 1);
}

bool AreNames(const QStringList& texts) {
  return std::ranges::any_of(texts, [](const QString& text) { return !IsGap(text) && !IsAmount(text); }) ||
         AreCountingNumbers(texts) || AreNumbersInBrackets(texts);
}

bool IsYear(const QString& text) {
  constexpr int kFirst = 1900, kLast = 2100;
  const int number = CountingNumber(text).value_or(0);
  return number >= kFirst && number <= kLast;
}

bool AreCountingNumbers(const QStringList& texts) {
  constexpr int kFewest = 3;
  std::vector<int> numbers;
  bool areYears = true;
  for (const QString& text : texts) {
    if (IsGap(text)) continue;
    const std::optional<int> number = CountingNumber(text);
    if (!number) return false;
    numbers.push_back(*number);
    areYears = areYears && IsYear(text);
  }
  if (numbers.empty()) return false;
  const bool goUp = std::ranges::adjacent_find(
                        numbers, [](int a, int b) { return qint64{b} != qint64{a} + 1; }) == numbers.end();
  return areYears || (goUp && std::ssize(numbers) >= kFewest);
}

bool GoOn(QStringList names) {
  names.removeIf(IsGap);
  QStringList numbers;
  for (QString name : names) numbers += name.removeIf([](QChar sign) { return !sign.isDigit(); });
  numbers.removeAll(QString());
  if (2 * numbers.size() > names.size() && numbers.count(numbers[0]) < numbers.size()) return true;
  return !names.isEmpty() && std::ranges::any_of(CalendarWords(), [&](const QSet<QString>& words) {
    return std::ranges::all_of(names,
                               [&](const QString& name) { return words.contains(CalendarWord(name)); });
  });
}

static QRegularExpressionMatch FindTotal(const QString& text) {
  static const QRegularExpression kWords(
      QStringLiteral(
          "total|gesamt|summ[ae]\\b|zusammen|\\bsum\\b|\\bsomme\\b|\\bsom[am]\\b|\\bsuma\\b|totaal|i alt\\b|"
          "samlet|yhteens|razem|celkem|összes|ukupno|skupaj|toplam|итог|всего|усього|合計|合计|总计"),
      QRegularExpression::CaseInsensitiveOption | QRegularExpression::UseUnicodePropertiesOption);
  return kWords.match(text);
}

bool NamesTotal(const QString& text) { return FindTotal(text).hasMatch(); }

bool IsTotal(const QString& text) {
  const qsizetype length = text.trimmed().remove(u':').size();
  return length > 0 && FindTotal(text).capturedLength() == length;
}

bool AreNumbersInBrackets(const QStringList& texts) {
  int last = 0;
  for (const QString& text : texts)
    if (!IsGap(text) && text.trimmed() != QStringLiteral("(%1)").arg(++last)) return false;
  return last > 0;
}

QChar UsualGroupSign() { return QLocale().decimalPoint() == u"," ? u'.' : u','; }

QChar GroupSignOf(const std::vector<QStringList>& columns, QChar usual) {
  constexpr double kMillion = 1e6;
  bool doCommasPart = false;
  QChar onlySign;
  for (const QStringList& column : columns) {
    bool hasWhole = false, hasPoint = false, hasComma = false;
    for (const QString& text : column) {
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
    // Beside whole numbers of the same kind the only sign parts thousands.
    if (hasWhole && hasPoint != hasComma) onlySign = hasPoint ? u'.' : u',';
  }
  if (doCommasPart) return u',';
  return onlySign.isNull() ? usual : onlySign;
}

QChar GroupSignOf(const QStringList& amounts, QChar usual) {
  return GroupSignOf(std::vector{amounts}, usual);
}

AmountForm FormOf(const std::vector<QStringList>& columns, QChar groupSign) {
  using Unit = std::pair<QString, QString>;
  AmountForm form;
  // A point that parts thousands leaves the comma to decimals.
  if (groupSign == u'.') form.decimalSign = u',';
  std::optional<Unit> shared;
  for (const QStringList& column : columns) {
    std::map<Unit, int> units;
    int count = 0;
    for (const QString& text : column) {
      const std::optional<WrittenNumber> number = ReadNumber(text, groupSign);
      if (!number || !number->isWholeText) continue;
      ++count;
      ++units[{number->before, number->after}];
      if (number->decimals > 0) form.decimalSign = number->decimalSign;
      form.decimals = std::max(form.decimals, number->decimals);
      if (!number->groupSign.isNull()) form.groupSign = number->groupSign;
    }
    if (count == 0) continue;
    const auto most = std::ranges::max_element(units, {}, &std::pair<const Unit, int>::second);
    const Unit own = 2 * most->second > count ? most->first : Unit();
    shared = own == shared.value_or(own) ? own : Unit();
  }
  if (shared) std::tie(form.before, form.after) = *shared;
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
  // Where some have decimals and others none, cents show only if there are some. So do halves.
  constexpr int kCents = 2;
  const bool areMixed =
      m_fewestDecimals != m_sum.decimals || (m_sum.decimals == 0 && std::fmod(m_sum.value, 1) != 0);
  const int decimals = areMixed ? std::max(m_sum.decimals, kCents) : m_sum.decimals;
  QString text = QString::number(std::abs(m_sum.value), 'f', decimals);
  const bool isNegative = m_sum.value < 0 && text.toDouble() != 0;
  if (areMixed && text.endsWith(QString(decimals, u'0'))) text.chop(decimals + 1);
  text = m_sum.before + WithSigns(text, m_sum.decimalSign, m_sum.groupSign, m_sum.hasPairs) + m_sum.after;
  if (!isNegative) return text;
  return m_sum.isInBrackets ? u'(' + text + u')' : u'-' + text;
}
