#include <numbers>
#include <numeric>

#include <QTextBoundaryFinder>

#include "objects/text/TextLayouts.h"
#include "platform/TextLines.h"

namespace {

constexpr double kWidestArc = 330 * std::numbers::pi / 180;

struct ArcLetter {
  QString text;
  qsizetype start;
  qsizetype count;
  double width;
};

bool JoinsNext(const QString& text, qsizetype end) {
  if (end >= text.size() || end == 0) return false;
  const auto joins = [](QChar letter) {
    return letter.script() == QChar::Script_Arabic && letter.isLetter();
  };
  return joins(text[end - 1]) && joins(text[end]);
}

// With their accents; those of a script that joins its letters stay together. A line break is a blank between
// two letters.
std::vector<ArcLetter> LettersOf(const QString& text, const Font& font) {
  std::vector<ArcLetter> letters;
  QTextBoundaryFinder places(QTextBoundaryFinder::Grapheme, text);
  for (qsizetype at = 0; at < text.size();) {
    places.setPosition(at);
    qsizetype end = places.toNextBoundary();
    while (JoinsNext(text, end)) end = places.toNextBoundary();
    if (end <= at) break;
    const qsizetype count = end - at;
    const QString letter = text[at].isSpace() ? QStringLiteral(" ") : text.mid(at, count);
    // A blank is as wide as it is between letters.
    const QString between = u'x' + letter + u'x';
    const double width = MeasureText(font, between).width - MeasureText(font, QStringLiteral("xx")).width;
    letters.push_back({letter, at, count, std::max(width, 0.0)});
    at = end;
  }
  return letters;
}

// How they follow one another on a line, where some run from right to left.
std::vector<size_t> OrderSeen(const std::vector<ArcLetter>& letters, const Font& font) {
  std::vector<size_t> order(letters.size());
  std::iota(order.begin(), order.end(), 0);
  QString line;
  std::vector<qsizetype> starts;
  for (const ArcLetter& letter : letters) {
    starts.push_back(line.size());
    line += letter.text;
  }
  const auto runsLeft = [](QChar letter) {
    return letter.direction() == QChar::DirR || letter.direction() == QChar::DirAL;
  };
  if (std::ranges::none_of(line, runsLeft)) return order;
  const auto shaped = BreakIntoLines(font, line, {.withLetters = true});
  const std::vector<LetterPlace>& places = shaped->lines.front().letters;
  std::ranges::stable_sort(order, {}, [&](size_t letter) {
    const LetterPlace& place = places[static_cast<size_t>(starts[letter])];
    return std::max(place.start, place.end);
  });
  return order;
}

// The angle that all letters share, in radians.
double SweepOf(ArcKind kind, const RectF& box, double radius) {
  switch (kind) {
    case ArcKind::ArcClockwise:
    case ArcKind::ArcAnticlockwise:
      return std::min(2 * box.width / radius, kWidestArc);
    case ArcKind::HalfCircleClockwise:
    case ArcKind::HalfCircleAnticlockwise:
      return std::numbers::pi;
    default:
      return 2 * std::numbers::pi;
  }
}

bool IsHalfCircle(ArcKind kind) {
  return kind == ArcKind::HalfCircleClockwise || kind == ArcKind::HalfCircleAnticlockwise;
}

bool IsClockwise(ArcKind kind) { return static_cast<int>(kind) % 2 == 1; }

bool IsOnArc(const CTextObject& frame) {
  return frame.m_textMode == TextMode::ArcText && frame.m_arcKind >= ArcKind::ArcClockwise &&
         frame.m_arcKind <= ArcKind::CircleAnticlockwise;
}

double RadiusIn(const RectF& box) { return std::min(box.width, box.height) * 0.45; }

double WidthOf(const std::vector<ArcLetter>& letters) {
  double all = 0;
  for (const ArcLetter& letter : letters) all += letter.width;
  return all;
}

}  // namespace

double FillingOfArc(const CTextObject& frame) {
  const RectF box = ToFloat(frame.m_rect);
  const double radius = RadiusIn(box);
  if (!IsOnArc(frame) || !(radius > 0)) return 0;
  return WidthOf(LettersOf(frame.m_text, frame.TextFont())) /
         (SweepOf(frame.m_arcKind, box, radius) * radius);
}

PlacedText LayOutOnArc(const CTextObject& frame) {
  const RectF box = ToFloat(frame.m_rect);
  const double radius = RadiusIn(box);
  const Font font = frame.TextFont();
  const std::vector<ArcLetter> letters = LettersOf(frame.m_text, font);
  if (!IsOnArc(frame) || !(radius > 0)) return {};

  const double all = WidthOf(letters);
  // Wide letters have as much room between them as narrow ones. Where there is none, all move together.
  const double length = SweepOf(frame.m_arcKind, box, radius) * radius;
  const double gap = letters.empty() ? 0 : std::max(length - all, 0.0) / static_cast<double>(letters.size());
  const double step = std::min(length / std::max(all, 1e-6), 1.0) / radius;
  const double direction = IsClockwise(frame.m_arcKind) ? 1 : -1;
  double left = box.x + box.width * 0.05, top = box.y + box.height * 0.05;
  if (frame.m_arcInMiddle) left = box.Centre().x - radius, top = box.Centre().y - radius;
  PlacedText placed;
  placed.flow = TextFlow::Arc;
  const auto place = [&](const ArcLetter& letter, double angle) {
    const PointF at{static_cast<float>(left + (1 - std::cos(angle)) * radius),
                    static_cast<float>(top + (1 - direction * std::sin(angle)) * radius)};
    placed.pieces.push_back({.text = letter.text,
                             .font = font,
                             .color = frame.TextColor(),
                             .box = {at.x, at.y, 0, 0},
                             .format = {TextAlign::Centre, TextAlign::Centre, false},
                             .angle = static_cast<float>(direction * (angle * 180 / std::numbers::pi - 90)),
                             .start = letter.start,
                             .count = letter.count});
  };
  const std::vector<size_t> order = OrderSeen(letters, font);
  // On a half circle the words stand in the middle; elsewhere the first letter is where the arc begins.
  double passed = letters.empty() ? 0 : -letters[order.front()].width / 2;
  if (IsHalfCircle(frame.m_arcKind)) passed = gap / 2;
  std::vector<double> angles(letters.size());
  for (const size_t letter : order) {
    angles[letter] = step * (passed + letters[letter].width / 2);
    passed += letters[letter].width + gap;
  }
  for (size_t i = 0; i < letters.size(); ++i) place(letters[i], angles[i]);
  if (letters.empty()) place({{}, 0, 0, 0}, 0);
  return placed;
}
