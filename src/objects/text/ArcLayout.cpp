#include <numbers>

#include "objects/text/TextLayouts.h"

namespace {

std::vector<QString> Characters(const QString& text) {
  QString line = text.trimmed();
  line.replace(QLatin1String("\r\n"), QLatin1String(" "));
  std::vector<QString> characters;
  for (const char32_t code : line.toStdU32String()) characters.push_back(QString::fromUcs4(&code, 1));
  return characters;
}

// The angle that all letters share, in radians.
double SweepOf(ArcKind kind, const RectF& box, double radius) {
  switch (kind) {
    case ArcKind::ArcClockwise:
    case ArcKind::ArcAnticlockwise:
      return 2 * box.width / radius;
    case ArcKind::HalfCircleClockwise:
    case ArcKind::HalfCircleAnticlockwise:
      return std::numbers::pi;
    default:
      return 2 * std::numbers::pi;
  }
}

bool IsClockwise(ArcKind kind) { return static_cast<int>(kind) % 2 == 1; }

}  // namespace

PlacedText LayOutOnArc(const CTextObject& frame) {
  const RectF box = ToFloat(frame.m_rect);
  const double radius = std::min(box.width, box.height) * 0.45;
  const std::vector<QString> letters = Characters(frame.m_text);
  const bool isKnown =
      frame.m_arcKind >= ArcKind::ArcClockwise && frame.m_arcKind <= ArcKind::CircleAnticlockwise;
  if (!isKnown || !(radius > 0)) return {};

  const double step = SweepOf(frame.m_arcKind, box, radius) / static_cast<double>(letters.size());
  const double direction = IsClockwise(frame.m_arcKind) ? 1 : -1;
  const double left = box.x + box.width * 0.05, top = box.y + box.height * 0.05;
  PlacedText placed;
  for (size_t i = 0; i < letters.size(); ++i) {
    const double angle = static_cast<double>(i) * step;
    const PointF at{static_cast<float>(left + (1 - std::cos(angle)) * radius),
                    static_cast<float>(top + (1 - direction * std::sin(angle)) * radius)};
    placed.pieces.push_back({letters[i],
                             frame.TextFont(),
                             frame.TextColor(),
                             {at.x, at.y, 0, 0},
                             {TextAlign::Centre, TextAlign::Centre, false},
                             static_cast<float>(direction * (angle * 180 / std::numbers::pi - 90))});
  }
  return placed;
}
