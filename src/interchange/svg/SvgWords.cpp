/*
 * Gathers painted lines of text into one SVG text element, with a tspan for each line that has
 * letters. The constructor takes the turn and the look from the first line but doesn't add it, so
 * that line has to go through Add, too. Add turns down lines with another turn and leaves the
 * element as it was. A span repeats nothing of the look that the element already has.
 */
#include "interchange/svg/SvgWords.h"

#include <cmath>

#include "platform/FontNames.h"

namespace {

// The determinant is how much areas grow, so its root is the scale of lengths: 2 by 2 gives 4 and
// then 2. Mirrored matrices have a negative one, hence the abs.
double ScaleOf(const QTransform& matrix) { return std::sqrt(std::abs(matrix.determinant())); }

// Without scale and position, lines of different sizes in different places can still share one
// element. A matrix that flattens everything counts as not turned, which avoids a division by
// zero.
QTransform TurnOf(const QTransform& matrix) {
  const double scale = ScaleOf(matrix);
  return scale > 0 ? QTransform(matrix.m11() / scale, matrix.m12() / scale, matrix.m21() / scale,
                                matrix.m22() / scale, 0, 0)
                   : QTransform();
}

// Dividing by the scale leaves rounding errors, so equality would be too strict. Positions aren't
// compared.
bool AreAlike(const QTransform& a, const QTransform& b) {
  constexpr double kTolerance = 1e-6;
  return std::abs(a.m11() - b.m11()) + std::abs(a.m12() - b.m12()) + std::abs(a.m21() - b.m21()) +
             std::abs(a.m22() - b.m22()) <
         kTolerance;
}

using Attributes = std::vector<std::pair<QString, QString>>;

Attributes LookOf(const PaintedWords& words) {
  const Font& font = words.font;
  const QColor colour = ToQColor(words.color);
  // The element's transform holds the turn alone, so the scale has to go into the size: 12 at a
  // scale of 2 is written as 24.
  Attributes look{
      {QStringLiteral("font-family"), WithoutMaker(font.face)},
      {QStringLiteral("font-size"), SvgNumber(font.size * ScaleOf(words.toDevice))},
      {QStringLiteral("fill"), colour.name()},
      {QStringLiteral("font-weight"), font.bold ? QStringLiteral("bold") : QStringLiteral("normal")},
      {QStringLiteral("font-style"), font.italic ? QStringLiteral("italic") : QStringLiteral("normal")}};
  if (colour.alpha() < 255) look.emplace_back(QStringLiteral("fill-opacity"), SvgNumber(colour.alphaF()));
  static constexpr const char* kAnchors[] = {"start", "middle", "end"};
  // The names are picked by the number of the alignment, so their order must be that of its enum.
  look.emplace_back(QStringLiteral("text-anchor"), QLatin1String(kAnchors[static_cast<int>(words.align)]));
  return look;
}

// Brackets and full stops at its ends stay there, whatever way the drawing runs. Its own `direction` would
// turn anchors round.
QString RunningLeft(const QString& text) {
  // The Unicode marks for right-to-left embedding and for its end.
  constexpr QChar kEmbedding(0x202B), kEnd(0x202C);
  return kEmbedding + text + kEnd;
}

// Nothing inside can take back what the whole text has.
QString RulesOf(const Font& font) {
  QStringList rules;
  if (font.underline) rules += QStringLiteral("underline");
  if (font.strikeOut) rules += QStringLiteral("line-through");
  return rules.join(u' ');
}

}  // namespace

SvgWords::SvgWords(const PaintedWords& first)
    : m_turn(TurnOf(first.toDevice)), m_element{QStringLiteral("text"), LookOf(first)} {
  m_element.attributes.emplace_back(QStringLiteral("xml:space"), QStringLiteral("preserve"));
  // Text that runs straight needs no transform.
  if (!AreAlike(m_turn, {}))
    m_element.attributes.emplace_back(QStringLiteral("transform"), SvgMatrix(m_turn));
}

bool SvgWords::Add(const PaintedWords& line) {
  if (!AreAlike(TurnOf(line.toDevice), m_turn)) return false;
  // Blank lines are taken without a span, so IsEmpty stays true until a line with letters comes.
  if (line.text.trimmed().isEmpty()) return true;
  // The element's transform will turn the point again, so the turn is taken out here. With a
  // quarter turn, a start at (100, 50) on the device is written as x = 50, y = -100, and the
  // transform brings it back.
  const QPointF start =
      m_turn.inverted().map(line.toDevice.map(QPointF(ShareBefore(line.align) * line.width, 0)));
  const Attributes place{{QStringLiteral("x"), SvgNumber(start.x())},
                         {QStringLiteral("y"), SvgNumber(start.y())}};
  // Some programs know only where the whole text starts.
  if (IsEmpty()) m_element.attributes.insert(m_element.attributes.begin(), place.begin(), place.end());
  SvgElement span{QStringLiteral("tspan"), place, line.runsLeft ? RunningLeft(line.text) : line.text};
  // Another program's font may run wider.
  span.attributes.emplace_back(QStringLiteral("textLength"), SvgNumber(line.width * ScaleOf(line.toDevice)));
  if (line.widerLetters != 0)
    span.attributes.emplace_back(QStringLiteral("letter-spacing"),
                                 SvgNumber(line.widerLetters * ScaleOf(line.toDevice)));
  // Only what tells it from the others.
  for (const auto& attribute : LookOf(line))
    if (std::ranges::find(m_element.attributes, attribute) == m_element.attributes.end())
      span.attributes.push_back(attribute);
  if (const QString rules = RulesOf(line.font); !rules.isEmpty())
    span.attributes.emplace_back(QStringLiteral("text-decoration"), rules);
  // This must come after IsEmpty was asked, or the element would never get the place of its first
  // line.
  m_element.children.push_back(std::move(span));
  return true;
}
