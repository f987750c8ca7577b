/*
 * Reads the small languages of SVG attributes: lists of numbers, transforms, lengths, colours and
 * links. SvgScanner keeps one place in the text, which its methods move on past what they took. A
 * Number, Flag or Word that doesn't match passes over no more than separators and a plus sign, so
 * a caller can try another kind of token at the same spot. The parsing functions below are built
 * on that, apart from the search for a link's target.
 */
#include "interchange/svg/SvgValues.h"

#include <charconv>
#include <numbers>

namespace {

// What a number may be made of.
bool IsNumeric(char16_t c) {
  return (c >= u'0' && c <= u'9') || c == u'.' || c == u'-' || c == u'+' || c == u'e' || c == u'E';
}
bool IsLetter(QChar c) { return (c >= u'a' && c <= u'z') || (c >= u'A' && c <= u'Z'); }

}  // namespace

// --- Scanner ---

void SvgScanner::SkipSeparators() {
  for (; m_at < m_text.size(); ++m_at) {
    const char16_t c = m_text[m_at].unicode();
    if (c != u' ' && c != u',' && (c < u'\t' || c > u'\r')) return;
  }
}

std::optional<double> SvgScanner::Number() {
  SkipSeparators();
  // from_chars takes no leading plus.
  if (m_at < m_text.size() && m_text[m_at] == u'+') ++m_at;
  constexpr size_t kLongest = 64;
  // from_chars needs plain chars, so the part that may be a number is copied out of the 16-bit
  // text first.
  std::array<char, kLongest> letters;
  size_t count = 0;
  for (qsizetype i = m_at; i < m_text.size() && count < kLongest && IsNumeric(m_text[i].unicode()); ++i)
    letters[count++] = static_cast<char>(m_text[i].unicode());
  double value = 0;
  // It stops where the number ends: at the sign of the next one, or before an e that begins a unit.
  const auto [end, error] = std::from_chars(letters.data(), letters.data() + count, value);
  // A number too large for a double comes back as an error and counts as missing.
  if (error != std::errc() || !std::isfinite(value)) return {};
  // Moves on only by what was used: "10-5.5.5" gives 10, then -5.5, then 0.5, and "2em" leaves
  // "em" for Word.
  m_at += end - letters.data();
  // No more digits than that can be told apart.
  const bool isCut = end == letters.data() + kLongest;
  while (isCut && m_at < m_text.size() && m_text[m_at].isDigit()) ++m_at;
  return value;
}

std::optional<bool> SvgScanner::Flag() {
  SkipSeparators();
  if (m_at >= m_text.size() || (m_text[m_at] != u'0' && m_text[m_at] != u'1')) return {};
  // Takes a single digit, so "01-5" gives two flags and leaves -5. Number would read "01" as one
  // value.
  return m_text[m_at++] == u'1';
}

QStringView SvgScanner::Word() {
  SkipSeparators();
  const qsizetype start = m_at;
  while (m_at < m_text.size() && IsLetter(m_text[m_at])) ++m_at;
  return m_text.sliced(start, m_at - start);
}

bool SvgScanner::SkipBehind(QChar character) {
  const qsizetype at = m_text.indexOf(character, m_at);
  // When the character doesn't come, the place goes to the end and later calls find nothing more.
  m_at = at < 0 ? m_text.size() : at + 1;
  return at >= 0;
}

// Ends at the first thing that is no number: "1 2 x 3" gives 1 and 2.
std::vector<double> SvgNumbers(QStringView text) {
  std::vector<double> numbers;
  SvgScanner scanner(text);
  while (const std::optional<double> number = scanner.Number()) numbers.push_back(*number);
  return numbers;
}

// --- Transforms ---

QTransform ParseSvgTransform(QStringView text) {
  // Qt's translate, scale, rotate and shear act before what is already in the matrix, which is the
  // order SVG asks for. "translate(10) scale(2)" takes an x of 1 to 12.
  QTransform result;
  SvgScanner scanner(text);
  while (true) {
    const QStringView name = scanner.Word();
    // What was read before a broken entry still holds.
    if (name.isEmpty() || !scanner.SkipBehind(u'(')) return result;
    // Numbers left out stay 0, so "rotate(90)" turns round the origin and "translate(5)" moves
    // sideways only. "rotate(90 10 0)" takes the point (20, 0) to (10, 10).
    std::array<double, 6> n{};
    size_t count = 0;
    while (count < n.size()) {
      const std::optional<double> number = scanner.Number();
      if (!number) break;
      n[count++] = *number;
      // Style sheets add "px" and "deg", which are what is meant anyway.
      scanner.Word();
    }
    // An unknown name with numbers in its brackets gets this far, too, but changes nothing, and
    // reading goes on behind it.
    if (!scanner.SkipBehind(u')') || count == 0) return result;
    // What stands first acts last.
    if (name == QLatin1String("matrix"))
      result = QTransform(n[0], n[1], n[2], n[3], n[4], n[5]) * result;
    else if (name == QLatin1String("translate"))
      result.translate(n[0], n[1]);
    else if (name == QLatin1String("scale"))
      result.scale(n[0], count > 1 ? n[1] : n[0]);
    else if (name == QLatin1String("rotate"))
      result.translate(n[1], n[2]).rotate(n[0]).translate(-n[1], -n[2]);
    else if (name == QLatin1String("skewX"))
      result.shear(std::tan(n[0] * std::numbers::pi / 180), 0);
    else if (name == QLatin1String("skewY"))
      result.shear(0, std::tan(n[0] * std::numbers::pi / 180));
  }
}

// --- Lengths, colours, links ---

std::optional<double> ParseSvgLength(QStringView text, double whole, double fontSize) {
  SvgScanner scanner(text);
  const std::optional<double> number = scanner.Number();
  if (!number) return {};
  // Percents come before units, as Word stops at the sign and would find no unit. "50%" of 200 is
  // 100.
  if (text.trimmed().endsWith(u'%')) return *number * whole / 100;
  const QStringView unit = scanner.Word();
  const std::pair<const char*, double> kUnits[] = {{"pt", kUnitsPerInch / 72},
                                                   {"pc", kUnitsPerInch / 6},
                                                   {"mm", kUnitsPerInch / 25.4},
                                                   {"cm", kUnitsPerInch / 2.54},
                                                   {"in", kUnitsPerInch},
                                                   {"em", fontSize},
                                                   {"rem", 16},
                                                   {"ex", fontSize / 2}};
  for (const auto& [name, size] : kUnits)
    if (unit.compare(QLatin1String(name), Qt::CaseInsensitive) == 0) return *number * size;
  // "px", no unit at all and units that the table doesn't have leave the number as it is.
  return number;
}

std::optional<QColor> ParseSvgColour(const QString& text, const QColor& current) {
  const QString name = text.trimmed().toLower();
  if (name == QLatin1String("currentcolor")) return current;
  if (name.startsWith(QLatin1String("rgb")) || name.startsWith(QLatin1String("hsl"))) {
    // With commas, slashes and the bracket turned into blanks, both ways of writing split alike:
    // "rgb(255 0 0 / 50%)" and "rgba(255,0,0,0.5)" each give four parts and an alpha of 0.5.
    QString inside = name.mid(name.indexOf(u'(') + 1);
    for (const QChar sign : {u',', u'/', u')'}) inside.replace(sign, u' ');
    const QStringList parts = inside.split(u' ', Qt::SkipEmptyParts);
    if (parts.size() < 3) return {};
    const auto share = [&](int i, double whole) {
      // A part that can't be read counts as 0 and doesn't spoil the whole colour.
      const double value = ParseSvgLength(parts[i], whole).value_or(0) / whole;
      return std::clamp(value, 0.0, 1.0);
    };
    const double alpha = parts.size() > 3 ? share(3, 1) : 1;
    if (name.startsWith(u'r')) return QColor::fromRgbF(share(0, 255), share(1, 255), share(2, 255), alpha);
    // A hue goes round where the other parts are clamped: -90 gives -0.25, which becomes 0.75, or
    // 270 degrees.
    const double hue = ParseSvgLength(parts[0], 360).value_or(0) / 360;
    return QColor::fromHslF(hue - std::floor(hue), share(1, 100), share(2, 100), alpha);
  }
  // QColor reads eight digits with the alpha first and knows no form with four, so the alpha is
  // cut off and set by itself.
  if (name.startsWith(u'#') && (name.size() == 9 || name.size() == 5)) {
    // With the transparency at the end.
    const int digits = name.size() == 9 ? 2 : 1;
    QColor colour(name.chopped(digits));
    if (!colour.isValid()) return {};
    // A single digit stands for itself twice: 8 means 88 in hexadecimal, which is 8 * 17 = 136.
    colour.setAlpha(name.right(digits).toInt(nullptr, 16) * (digits == 1 ? 17 : 1));
    return colour;
  }
  // The only one that came after the toolkit's list.
  if (name == QLatin1String("rebeccapurple")) return QColor(0x66, 0x33, 0x99);
  const QColor colour(name);
  return name.isEmpty() || !colour.isValid() ? std::optional<QColor>() : colour;
}

QString SvgLinkTarget(const QString& text) {
  const qsizetype start = text.indexOf(u'#');
  // The mark must come first or stand inside url(), so "file.svg#a" gives nothing.
  const bool isLink = text.startsWith(QLatin1String("url")) || start == 0;
  if (start < 0 || !isLink) return {};
  // Quotes end the name as well as the bracket, so url('#a') and url(#a) both give "a".
  qsizetype end = start + 1;
  while (end < text.size() && text[end] != u')' && text[end] != u'"' && text[end] != u'\'') ++end;
  return text.sliced(start + 1, end - start - 1).trimmed();
}
