#pragma once

#include <vector>

#include "objects/chart/ChartTable.h"
#include "platform/Text.h"

struct LegendEntry {
  int number = 0;  // of the series or slice
  QString name;
  ColorRef color = 0;
  // Empty for the entry that stands for all that found no room.
  RectF swatch = {};
  // Lines break at its width; their middle is at its top.
  RectF text = {};
};
RectF AreaOf(const std::vector<LegendEntry>& legend, const Font& font);

// The legend's entries as a column or in centred lines, wherever it then stands. Names that need too much
// room are shortened. Empty when the chart shows none.
class LegendLayout {
public:
  LegendLayout(const ChartSettings& chart, TextSize room);

  bool IsEmpty() const { return m_entries.empty(); }
  TextSize Size() const { return m_size; }
  // Of columns the left end, of lines the middle.
  std::vector<LegendEntry> At(float x, float top) const;

private:
  void Arrange(const ChartSettings& chart, float mostWidth, int namesInLine, int linesOfName);
  void LeaveOutBelow(float height);
  void EndLine(float width);

  bool m_isColumn = false;
  std::vector<LegendEntry> m_entries;
  // Those before it stand in finished lines.
  size_t m_lineStart = 0;
  TextSize m_size;
};
