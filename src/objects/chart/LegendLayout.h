#pragma once

#include <vector>

#include "objects/chart/ChartTable.h"
#include "platform/Text.h"

struct LegendEntry {
  int series = 0;
  RectF swatch;
  PointF text;  // the middle of its left end
};

// The legend's entries as a column or in centred lines, wherever it then stands. Empty when the chart shows
// none.
class LegendLayout {
public:
  LegendLayout(const ChartSettings& chart, float chartWidth);

  bool IsEmpty() const { return m_entries.empty(); }
  TextSize Size() const { return m_size; }
  // Of columns the left end, of lines the middle.
  std::vector<LegendEntry> At(float x, float top) const;

private:
  void EndLine(float width);

  bool m_isColumn = false;
  std::vector<LegendEntry> m_entries;
  // Those before it stand in finished lines.
  size_t m_lineStart = 0;
  TextSize m_size;
};
