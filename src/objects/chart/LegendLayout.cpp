#include "objects/chart/LegendLayout.h"

#include <cmath>

#include "objects/chart/ChartTexts.h"

LegendLayout::LegendLayout(const ChartSettings& chart, float chartWidth)
    : m_isColumn(chart.legendPosition == LegendPosition::Right) {
  if (chart.seriesCount < 2 || chart.legendPosition == LegendPosition::Hidden) return;
  constexpr float kBetween = 6, kBesideSwatch = 1;
  const Font font = LegendFont(chart);
  const float side = std::round(0.8f * font.size);
  const float lineHeight = std::ceil(MeasureText(font, QStringLiteral("Ag")).height);
  const float mostWidth = m_isColumn ? 0 : chartWidth;
  float x = 0, y = 0;
  // A point of several series has one entry.
  for (int i = 0; i < chart.seriesCount; i += TraitsOf(chart.chartKind).seriesOfPoint) {
    const float width = side + kBesideSwatch + MeasureText(font, chart.series[i].name).width;
    if (x > 0 && x + width > mostWidth) {
      EndLine(x - kBetween);
      x = 0;
      y += lineHeight;
    }
    const float top = y + std::round((lineHeight - side) / 2);
    m_entries.push_back({i, {x, top, side, side}, {x + side + kBesideSwatch, top + side / 2}});
    x += width + kBetween;
  }
  EndLine(x - kBetween);
  m_size.height = y + lineHeight;
}

void LegendLayout::EndLine(float width) {
  m_size.width = std::max(m_size.width, width);
  const float shift = m_isColumn ? 0 : std::round(-width / 2);
  for (; m_lineStart < m_entries.size(); ++m_lineStart) {
    m_entries[m_lineStart].swatch.x += shift;
    m_entries[m_lineStart].text.x += shift;
  }
}

std::vector<LegendEntry> LegendLayout::At(float x, float top) const {
  std::vector<LegendEntry> entries = m_entries;
  for (LegendEntry& entry : entries) {
    entry.swatch = entry.swatch.MovedBy(x, top);
    entry.text += {x, top};
  }
  return entries;
}
