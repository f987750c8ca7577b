#pragma once

#include <optional>

#include <QColor>
#include <QSizeF>
#include <QTransform>

#include "platform/VectorPath.h"

// The small languages that attributes are written in. What can't be understood ends a list or counts as
// missing, as the format asks.

// Numbers one after the other, whatever stands between them.
class SvgScanner {
public:
  explicit SvgScanner(QStringView text) : m_text(text) {}

  std::optional<double> Number();
  // Of an arc: flags need nothing between them and what follows.
  std::optional<bool> Flag();
  // The letter or name that stands next; empty before a number and at the end.
  QStringView Word();
  // Goes on behind the character, wherever that is. False when it doesn't come.
  bool SkipBehind(QChar character);

private:
  void SkipSeparators();

  QStringView m_text;
  qsizetype m_at = 0;
};

std::vector<double> SvgNumbers(QStringView text);
VectorPath ParseSvgPath(QStringView data);
QTransform ParseSvgTransform(QStringView text);
// In page units. Percents are of `whole`.
std::optional<double> ParseSvgLength(QStringView text, double whole, double fontSize = 16);
// Nothing for "none", links and words that are no colour.
std::optional<QColor> ParseSvgColour(const QString& text, const QColor& current = Qt::black);
// The identifier in url(#id) or #id.
QString SvgLinkTarget(const QString& text);
// From 0 to 255.
inline std::uint8_t AlphaFrom(double share) {
  return static_cast<std::uint8_t>(std::lround(255 * std::clamp(share, 0.0, 1.0)));
}
