#pragma once

#include <QString>

#include "platform/Colour.h"

// The settings of a table, in the groups in which dialogs edit them.

// What a table object is: a styled grid, a plain table, a box with text or a ready-made design. The ranges
// are those that files and galleries count on.
using TableShapeId = int;
namespace TableShape {
constexpr TableShapeId kHeadedGrid = 19;
constexpr TableShapeId kChartData = 26;
constexpr TableShapeId kWordPuzzle = 31;
constexpr TableShapeId kNumberPuzzle = 32;
constexpr TableShapeId kMenu = 33;
constexpr TableShapeId kPlainTable = 699;
constexpr TableShapeId kGridVariant = 700;
constexpr TableShapeId kFirstDesign = 701;
constexpr TableShapeId kLastDesign = 768;
}  // namespace TableShape

constexpr bool IsStyledGrid(TableShapeId id) { return id >= 1 && id <= TableShape::kMenu; }
constexpr bool IsPlainTable(TableShapeId id) {
  return id == TableShape::kPlainTable || id == TableShape::kGridVariant;
}
constexpr bool IsTableDesign(TableShapeId id) {
  return id >= TableShape::kFirstDesign && id <= TableShape::kLastDesign;
}
// Cells in rows and columns, whatever their look.
constexpr bool IsGridTable(TableShapeId id) { return IsStyledGrid(id) || IsPlainTable(id); }
// Their cells are all alike, whatever sizes the rows and columns have.
constexpr bool HasEvenCells(TableShapeId id) {
  return id == TableShape::kHeadedGrid || id == TableShape::kWordPuzzle || id == TableShape::kNumberPuzzle;
}
// Whether its grid shows totals and the major subheadings of groups.
constexpr bool HasTotals(TableShapeId id) {
  return id < TableShape::kWordPuzzle && id != TableShape::kHeadedGrid;
}
// What cells of that style show of a text: puzzles only its first signs, if any.
QString ShownInCell(TableShapeId id, const QString& text);

// Cards show the picture whose file their first cell names.
constexpr bool IsPictureCard(TableShapeId id) { return id >= 751 && id <= 759; }
// Each item begins in a colour of its own.
constexpr bool HasItemColors(TableShapeId id) { return id >= TableShape::kFirstDesign && id <= 731; }

// A box with an outline of its own and mostly one text.
constexpr bool IsTextBox(TableShapeId id) { return !IsGridTable(id) && !IsTableDesign(id); }
// Pools and lanes are grounds for other boxes. Nothing is joined to them.
constexpr bool IsLane(TableShapeId id) { return id >= 158 && id <= 161; }
// Whether boxes that are placed one after the other are steps of one chart.
constexpr bool IsSameTableFamily(TableShapeId first, TableShapeId second) {
  if (!IsTextBox(first) || !IsTextBox(second) || IsLane(first) || IsLane(second)) return false;
  const auto areBoth = [=](TableShapeId from, TableShapeId to) {
    return from <= first && first <= to && from <= second && second <= to;
  };
  const bool isDiagram = (first >= 261 && first <= 290) || (second >= 261 && second <= 290);
  return isDiagram || areBoth(33, 110) || areBoth(111, 256) || areBoth(301, 385);
}
// Its text runs upwards.
constexpr bool IsUpright(TableShapeId id) { return id == 158 || id == 159; }

enum class TableBackground : int {
  Vertical = 0,  // the colours change from left to right
  Horizontal = 1,
  ForwardDiagonal = 2,
  BackwardDiagonal = 3,
  Uniform = 4,
  Transparent = 5,
};

enum class TitleShape : int { Transparent = 0, Rectangle = 1, RoundRectangle = 2 };

enum class TableShadow : int {
  TopLeft = 1,  // where the grid goes, above its shadow
  BottomRight = 2,
  TopRight = 3,
  BottomLeft = 4,
  Inside = 5,
};

enum class HeadingFrame : int { Plain = 0, Diagonal = 1, OpenCorner = 2 };

struct TableColors {
  ColorRef m_borderColor = 0;
  ColorRef m_backgroundColor = 0xFFFFFF;
  ColorRef m_tableShadowColor = 0xA8A8A8;
  ColorRef m_titleBackgroundColor = 0xFFFFFF;
  ColorRef m_innerRowLineColor = 0x7F7F7F;
  ColorRef m_innerColumnLineColor = 0x7F7F7F;
  ColorRef m_bandColor1 = 0x00FFFF;  // of even rows or columns
  ColorRef m_bandColor2 = 0x00FFFF;
  ColorRef m_rowHeadingFillColor = 0;
  ColorRef m_columnHeadingFillColor = 0;
  TableBackground m_backgroundStyle = TableBackground::Horizontal;
  bool m_gradientFillRows = true;  // bands that fade to white
  bool m_gradientFillColumns = true;
  bool m_shadowShown = false;

  bool operator==(const TableColors&) const = default;
};

// Widths are page units. Line styles: 1 dash, 2 dash-dot, 3 dash-dot-dot, 4 dot, else solid.
struct TableLines {
  int m_borderWidth = 1;
  int m_innerColumnLineWidth = 1;
  int m_innerRowLineWidth = 1;
  int m_columnLineStyle = 1;
  int m_rowLineStyle = 1;
  TitleShape m_titleShape = TitleShape::Transparent;

  bool operator==(const TableLines&) const = default;
};

struct TableFonts {
  QString m_titleFont = QStringLiteral("Arial");
  int m_titleSize = 20;
  bool m_titleBold = false;
  bool m_titleItalic = false;
  ColorRef m_titleColor = 0;
  QString m_columnHeadingFont = QStringLiteral("Arial");
  int m_columnHeadingSize = 15;
  bool m_columnHeadingBold = false;
  bool m_columnHeadingItalic = false;
  ColorRef m_columnHeadingColor = 0;
  QString m_rowHeadingFont = QStringLiteral("Arial");
  int m_rowHeadingSize = 15;
  bool m_rowHeadingBold = false;
  bool m_rowHeadingItalic = false;
  ColorRef m_rowHeadingColor = 0;
  QString m_contentFont = QStringLiteral("Arial");
  int m_contentSize = 13;
  bool m_contentBold = false;
  bool m_contentItalic = false;
  ColorRef m_contentColor = 0;

  bool operator==(const TableFonts&) const = default;
};

enum class SizeMode : int { Identical = 0, FitContent = 1, Specified = 2 };

// What the Style dialog shows besides the style itself.
struct TableLayout {
  bool m_titleHidden = false;
  bool m_columnHeadingsHidden = false;  // else the first row holds them
  bool m_rowHeadingsShown = true;       // in the first column
  bool m_lastRowAsSum = false;
  bool m_lastColumnAsSum = false;
  SizeMode m_columnWidthMode = SizeMode::Identical;
  SizeMode m_rowHeightMode = SizeMode::Identical;

  bool operator==(const TableLayout&) const = default;
};

// What the style's preset decides.
struct TableFrame {
  int m_titleHeight = 30;
  int m_titleAlignment = 1;       // 0 left, 1 centre, 2 right
  int m_rowHeadingAlignment = 0;  // the same
  bool m_noBackground = false;
  bool m_gradientBackground = false;
  bool m_doubleFrame = false;
  bool m_fillHeadingRow = true;
  bool m_fillHeadingColumn = true;
  bool m_innerRowLines = true;
  bool m_innerColumnLines = true;
  HeadingFrame m_headingFrame = HeadingFrame::Plain;
  bool m_banding = false;
  TableShadow m_tableShadowDirection = TableShadow::TopLeft;
  bool m_solidShadow = false;
  bool m_lineUnderHeadingRow = false;
  bool m_lineAfterHeadingColumn = false;
  bool m_outerBorder = true;
  int m_arrowMode = 0;  // of a design's lines: 1 at the end, 2 at both ends, 3 at the start
  int m_tableReserved1 = 2;
  int m_tableReserved2 = 1;

  bool operator==(const TableFrame&) const = default;
};
