#include "objects/chart/LegendLayout.h"

#include <cmath>

#include "objects/chart/ChartTexts.h"

namespace {

// Pies name their slices. A point of several series has one entry.
std::vector<LegendEntry> AllEntries(const ChartSettings& chart) {
  std::vector<LegendEntry> entries;
  if (chart.IsPieKind()) {
    for (int i = 0; i < chart.SliceCount(); ++i) {
      const ChartSlice slice = chart.SliceAt(i);
      entries.push_back({i, slice.name, slice.color});
    }
  } else {
    // Points show the last of their series over the others.
    const int ofPoint = TraitsOf(chart.chartKind).seriesOfPoint;
    for (int i = 0; i < chart.ShownSeries(); i += ofPoint) {
      const int named = std::min(i + ofPoint, chart.seriesCount) - 1;
      entries.push_back({i, chart.series[named].name, chart.series[i].color});
    }
  }
  return entries;
}

}  // namespace

LegendLayout::LegendLayout(const ChartSettings& chart, TextSize room)
    : m_isColumn(chart.ShownLegend() == LegendPosition::Right) {
  const int count = chart.IsPieKind() ? chart.SliceCount() : chart.ShownSeries();
  if (count < 2 || chart.ShownLegend() == LegendPosition::Hidden) return;
  // Long names break into lines in a column, and share each line of a row.
  constexpr int kMostShortened = 3;
  for (int shortened = 1; shortened <= kMostShortened; ++shortened) {
    Arrange(chart, room.width, m_isColumn ? 1 : shortened, m_isColumn ? kMostShortened + 1 - shortened : 1);
    if (m_size.height <= room.height) return;
  }
  LeaveOutBelow(room.height);
}

void LegendLayout::Arrange(const ChartSettings& chart, float mostWidth, int namesInLine, int linesOfName) {
  constexpr float kBetween = 6, kBesideSwatch = 1;
  const Font font = ToFont(chart.legendLetters);
  const float side = std::round(0.8f * font.size);
  const float line = MeasureText(font, QStringLiteral("Ag")).height, lineHeight = std::ceil(line);
  const float room =
      (mostWidth + kBetween) / static_cast<float>(namesInLine) - kBetween - side - kBesideSwatch;
  float x = 0, y = 0, height = lineHeight;
  m_entries.clear();
  m_lineStart = 0;
  m_size = {};
  for (LegendEntry& entry : AllEntries(chart)) {
    entry.name = Shorten(font, entry.name, {room, line * static_cast<float>(linesOfName)});
    const TextSize name = MeasureText(font, entry.name, room);
    const float width = side + kBesideSwatch + name.width;
    if (x > 0 && (m_isColumn || x + width > mostWidth)) {
      EndLine(x - kBetween);
      x = 0;
      y += height;
    }
    height = std::max(lineHeight, std::ceil(name.height));
    const float top = y + std::round((lineHeight - side) / 2);
    entry.swatch = {x, top, side, side};
    entry.text = {x + side + kBesideSwatch, top + (side + height - lineHeight) / 2, room, 0};
    m_entries.push_back(std::move(entry));
    x += width + kBetween;
  }
  EndLine(x - kBetween);
  m_size.height = y + height;
}

void LegendLayout::LeaveOutBelow(float height) {
  const auto last = std::ranges::find_if(
      m_entries, [&](const LegendEntry& entry) { return entry.swatch.Bottom() > height; });
  m_entries.erase(last, m_entries.end());
  m_size.height = height;
  if (m_entries.empty()) return;
  m_entries.back().name = QStringLiteral("…");
  m_entries.back().swatch = {};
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
    entry.text = entry.text.MovedBy(x, top);
  }
  return entries;
}

RectF AreaOf(const std::vector<LegendEntry>& legend, const Font& font) {
  RectF area;
  for (const LegendEntry& entry : legend) {
    const TextSize name = MeasureText(font, entry.name, entry.text.width);
    const RectF words{entry.text.x, entry.text.y - name.height / 2, name.width, name.height};
    area = area.IsEmpty() ? words : area.United(words);
    if (!entry.swatch.IsEmpty()) area = area.United(entry.swatch);
  }
  return area;
}
