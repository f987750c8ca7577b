#pragma once

#include "objects/text/LetterStyle.h"

// The settings of a table, in the groups in which dialogs edit them.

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

// Widths are page units. Line styles: 1 dash, 2 dash-dot, 3 dash-dot-dot, 4 dot, else solid; rows also have
// kLikeColumnLines.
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
  ColoredLetters m_titleLetters{{.m_fontSize = 20}};
  ColoredLetters m_columnHeadingLetters{{.m_fontSize = 15}};
  ColoredLetters m_rowHeadingLetters{{.m_fontSize = 15}};
  ColoredLetters m_contentLetters{{.m_fontSize = 13}};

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
