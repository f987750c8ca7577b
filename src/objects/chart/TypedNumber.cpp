#include "objects/chart/TypedNumber.h"

#include <charconv>

namespace {

constexpr int kGroup = 3;
constexpr QStringView kMinuses = u"-\u2212", kApostrophes = u"'\u2019";

bool IsSign(QChar sign) { return sign == u'+' || kMinuses.contains(sign); }
bool IsBlankOrApostrophe(QChar sign) { return sign.isSpace() || kApostrophes.contains(sign); }

// Goes through a text once and keeps what the number consists of.
class NumberReader {
public:
  explicit NumberReader(QStringView text) : m_text(text.trimmed()) {}

  std::optional<float> Read() {
    TakeSigns();
    TakeDigits();
    if (m_digits.isEmpty()) return {};
    MarkDecimals();
    TakeExponent();
    float number = 0;
    std::from_chars(m_digits.begin(), m_digits.end(), number);
    return m_isNegative ? -number : number;
  }

private:
  // A comma or a point, and how many digits stand before it.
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

  // "-$5" and "$ -5" are the same.
  void TakeSigns() {
    for (; At(m_at).isSpace() || At(m_at).category() == QChar::Symbol_Currency || IsSign(At(m_at)); ++m_at)
      m_isNegative = m_isNegative || kMinuses.contains(At(m_at));
  }

  void TakeDigits() {
    for (;; ++m_at) {
      const QChar sign = At(m_at);
      if (sign.isDigit())
        m_digits += static_cast<char>('0' + sign.digitValue());
      else if ((sign == u',' || sign == u'.') && At(m_at + 1).isDigit())
        m_separators.push_back({sign, m_digits.size()});
      else if (IsBlankOrApostrophe(sign) && !m_digits.isEmpty() && DigitsFrom(m_at + 1) == kGroup)
        m_hasGroups = true;
      else
        return;
    }
  }

  // Leaves out what parts thousands, and puts a point where the decimals begin.
  void MarkDecimals() {
    if (m_separators.empty()) return;
    const Separator last = m_separators.back();
    const auto count = std::ranges::count(m_separators, last.sign, &Separator::sign);
    const bool areAlike = count == static_cast<qsizetype>(m_separators.size());
    if (areAlike && (count > 1 || IsThousands(last))) return;
    // What follows a second decimal sign no longer belongs to the number.
    const auto first = std::ranges::find(m_separators, last.sign, &Separator::sign);
    if (first + 1 != m_separators.end()) m_digits.truncate((first + 1)->place);
    m_digits.insert(first->place, '.');
  }

  bool IsThousands(const Separator& only) const {
    return only.sign == u',' && only.place > 0 && m_digits.size() - only.place == kGroup &&
           m_digits.front() != '0' && !m_hasGroups;
  }

  // As spreadsheets write large numbers.
  void TakeExponent() {
    if (At(m_at).toLower() != u'e') return;
    const QChar sign = At(m_at + 1);
    const qsizetype start = m_at + (IsSign(sign) ? 2 : 1), length = DigitsFrom(start);
    if (length == 0) return;
    m_digits += kMinuses.contains(sign) ? "e-" : "e";
    m_digits += m_text.mid(start, length).toLatin1();
  }

  const QStringView m_text;
  qsizetype m_at = 0;
  bool m_isNegative = false;
  // Blanks or apostrophes part thousands, so that a comma can't.
  bool m_hasGroups = false;
  QByteArray m_digits;
  std::vector<Separator> m_separators;
};

}  // namespace

std::optional<float> TypedNumber(const QString& text) { return NumberReader(text).Read(); }

float LeadingNumber(const QString& text) { return TypedNumber(text).value_or(0); }

QString NumberText(float value) {
  constexpr int kLeastDecimals = 2, kMostDecimals = 9;
  for (int decimals = kLeastDecimals; decimals <= kMostDecimals; ++decimals) {
    const QString text = QString::number(value, 'f', decimals);
    if (LeadingNumber(text) == value) return text;
  }
  return QString::number(value, 'g', kMostDecimals);
}
