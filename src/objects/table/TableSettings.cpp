#include "objects/table/TableSettings.h"

namespace {

// These are framed by the rows' lines, whatever the style.
bool HasFramedCells(const CTableObject& table) {
  const auto isFilled = [](const QList<TableCell>& row) {
    return std::ranges::any_of(row, [](const TableCell& cell) { return cell.isFilled; });
  };
  return !table.m_mergedCells.empty() || !table.m_splitCells.empty() ||
         std::ranges::any_of(table.Cells(), isFilled);
}

constexpr unsigned kRowLines = kRowLineSetting | kRowLineWidthSetting | kRowDashSetting,
                   kColumnLines = kColumnLineSetting | kColumnLineWidthSetting | kDashSetting,
                   kFrames = kRowLineSetting | kRowLineWidthSetting;

unsigned If(bool doShow, unsigned settings) { return doShow ? settings : 0; }

unsigned HeadingFills(const CTableObject& table) {
  return If(table.HeadingRows() > 0 && table.m_fillHeadingRow, kColumnFillSetting) |
         If(table.HeadingColumns() > 0 && table.m_fillHeadingColumn, kRowFillSetting);
}

// The ground shows where neither bands nor headings cover it.
unsigned RowBandSettings(const CTableObject& table) {
  constexpr TableShapeId kDottedStyle = 8;
  const unsigned lines = table.m_shapeId == kDottedStyle ? kRowLineSetting : kRowLines;
  unsigned settings = If(table.m_innerRowLines, lines) | (HeadingFills(table) & ~kRowFillSetting);
  if (!table.m_banding) return settings | kGroundSetting;
  if (table.HeadingRows() > 0 && !table.m_fillHeadingRow) settings |= kGroundSetting;
  return settings | kBand1Setting | kBand2Setting | kRowFadingSetting;
}

unsigned ColumnBandSettings(const CTableObject& table) {
  unsigned settings = If(table.m_innerColumnLines, kColumnLines) | HeadingFills(table);
  if (!table.m_banding) return settings | kGroundSetting;
  const bool isCornerOpen = table.HeadingRows() > 0 && !table.m_fillHeadingRow;
  if (table.HeadingColumns() > 0 && (!table.m_fillHeadingColumn || isCornerOpen)) settings |= kGroundSetting;
  return settings | kBand1Setting | kBand2Setting | kColumnFadingSetting;
}

unsigned SettingsOfLook(const CTableObject& table) {
  // A grid without lines of its own has them from the border.
  if (table.Traits().IsPlainGrid())
    return kGroundSetting | If(table.m_innerColumnLines, kRowLines | kColumnLines);
  switch (table.Traits().look) {
    case GridLook::RowBands:
      return RowBandSettings(table);
    case GridLook::ColumnBands:
      return ColumnBandSettings(table);
    case GridLook::Ruled:
      return kGroundSetting | HeadingFills(table) | If(table.m_innerRowLines, kRowLines) |
             If(table.m_innerColumnLines, kColumnLines);
    case GridLook::Headed:
      return kGroundSetting | kRowLineSetting;
    case GridLook::WordPuzzle:
      return kGroundSetting | kColumnLineSetting | kColumnLineWidthSetting;
    case GridLook::NumberPuzzle:
      return kGroundSetting;
    case GridLook::Menu:
      return kGroundSetting | kFrames;
  }
  return 0;
}

}  // namespace

unsigned SettingsThatShow(const CTableObject& table) {
  const TableTraits& traits = table.Traits();
  if (traits.IsDesign()) return traits.settings;
  unsigned settings = kBorderSetting | kGroundStyleSetting | kLetterSetting;
  if (traits.IsBox()) return settings | kGroundSetting | kShadowSetting | kShadowSwitchSetting;
  settings |= SettingsOfLook(table);
  if (traits.look != GridLook::NumberPuzzle && HasFramedCells(table)) settings |= kFrames;
  if (table.m_titleShape != TitleShape::RoundRectangle)
    settings |= kShadowSwitchSetting | If(table.m_solidShadow, kShadowSetting);
  if (table.HeadingRows() > 0) settings |= kColumnLetterSetting;
  if (table.HeadingColumns() > 0) settings |= kRowLetterSetting;
  if (!table.HasTitle()) return settings;
  if (table.m_titleShape != TitleShape::Transparent) settings |= kTitleGroundSetting;
  return settings | kTitleSetting | kTitleShapeSetting;
}

void GiveRowsOwnLines(CTableObject& table) {
  if (table.m_rowLineStyle != kLikeColumnLines) return;
  table.m_innerRowLineColor = table.m_innerColumnLineColor;
  table.m_innerRowLineWidth = table.m_innerColumnLineWidth;
  table.m_rowLineStyle = table.m_columnLineStyle;
}
