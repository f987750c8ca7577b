#pragma once

#include <array>
#include <functional>

#include <QSettings>
#include <QStringList>

#include "platform/Colour.h"
#include "platform/Holidays.h"

enum class MeasuringUnit : int { Pixel = 0, Millimetre = 1, Centimetre = 2, Inch = 3, Metre = 4 };
enum class ColumnAlignment : int { Left = 0, Middle = 1, Right = 2 };

constexpr int kLargestDrawingScale = 1'000'000'000;

constexpr int kSeriesColorCount = 12;
using SeriesColors = std::array<ColorRef, kSeriesColorCount>;
constexpr SeriesColors kDefaultSeriesColors = {0x0000EA, 0x61C100, 0x00E6E6, 0xAE5700, 0x17AA94, 0x757500,
                                               0x7D415D, 0xA08727, 0x1D6CCB, 0x359576, 0x2A2D9B, 0x985D2C};

// The current value of every setting, for the whole program. A field starts with the value that holds while
// the user's configuration has none; Settings.cpp binds it to its key and range. Lengths are page units. What
// is "only kept" changes nothing: it stays in the configuration for those who share it.
struct Settings {
  // --- Page ---
  int backgroundType = 1;  // 2 picture, else plain colour; only kept
  bool printBackground = false;
  int backgroundImage = 0;  // only kept
  ColorRef pageColor = 0xFFFFFF;
  ColorRef deskColor = 0xFFFFFF;  // around the page

  // --- Rulers, grid and guidelines ---
  MeasuringUnit rulerUnit = MeasuringUnit::Pixel;
  int gridType = 0;  // 0 solid lines, 2 dotted; only kept
  int gridSize = 20;  // only kept
  int drawingScale = 1;  // one to that many, at most kLargestDrawingScale
  bool dynamicGuideline = false;
  bool guidelineAngle = false;
  bool guidelineDistance = false;

  // --- New objects ---
  ColorRef outlineColor = 0x000000;
  ColorRef symbolColor = 0x408000;
  ColorRef shadowColor = 0x808080;
  ColorRef gradientColor1 = 0xFF8000;
  ColorRef gradientColor2 = 0xFFFFFF;
  ColorRef penBrushColor = 0x000000;
  int brushSmoothing = 60;
  int brushWidth = 8;
  int smearBrushWidth = 20;  // of the erase, smear, smudge and roughen tools
  int arrowheadWidth = 8;
  int arrowheadHeight = 4;
  bool autoConnector = true;
  bool suppressDimensionLabel = true;  // only kept

  // --- Tables and charts ---
  ColorRef tableBackground = 0xFFFFFF;
  ColorRef tableColumnHeading = 0xE6E0B0;
  ColorRef tableRowHeading = 0xE6E0B0;
  ColorRef tableRowFill1 = 0x985D2C;  // only kept
  ColorRef tableRowFill2 = 0x2A2D9B;  // only kept
  bool tableShadow = false;
  ColumnAlignment tableColumnAlignment = ColumnAlignment::Left;
  SeriesColors seriesColors = kDefaultSeriesColors;
  SeriesColors businessColors = kDefaultSeriesColors;
  int chartSeries = 3;
  int chartSegments = 4;

  // --- Text ---
  QString fontFace = QStringLiteral("Arial");
  int fontSize = 16;
  ColorRef firstLetterColor = 0x0000FF;
  int firstLineIndent = 8;  // only kept
  int firstLetterSink = 3;  // rows; only kept
  int firstLetterMoveStep = 2;
  int hyphenationLetters = 3;  // fewest that stay together
  // Faces of the character map's symbol sets; empty for the built-in ones.
  QStringList symbolSets;

  // --- Calendars ---
  int calendarHorizontalGap = 0;
  int calendarVerticalGap = 0;
  int calendarWidth = 150;
  int calendarHeight = 120;
  // January and Monday first. Empty places stand for English names.
  QStringList monthNames;
  QStringList weekdayNames;
  std::vector<Holiday> publicHolidays;

  // --- Effects ---
  int dropShadowWidth = 3;
  int dropShadowHeight = 3;
  bool dropShadowSoftEdge = true;
  bool dropShadowAllRound = false;
  int innerShadowWidth = 15;
  int bevelWidth = 15;  // only kept
  int bevelHeight = 15;  // only kept

  // --- Editing ---
  int undoSteps = 10;
  int pasteOffsetX = 10;
  int pasteOffsetY = 10;
  bool pasteWithoutOffset = true;  // on other layers and pages

  // --- Backup ---
  QString autosaveFolder;  // empty for the program's own
  int autosaveMinutes = 5;
  bool backupAfterSave = true;

  // --- Window ---
  int applicationLook = 2210;
  QStringList recentFiles;  // the latest first
  int recentFileLimit = 4;
  int paletteX = 0;
  int paletteY = 0;

  bool operator==(const Settings&) const = default;
};

// Colours of the options count from the moment that somebody changes them there; until then `usual` does.
ColorRef ColorOfOptions(ColorRef Settings::*color, ColorRef usual);

// Read from the user's configuration at the first call. Painters and savers read them on other threads: what
// one of them holds never changes, and counts for it until it asks again.
const Settings& CurrentSettings();
void ChangeSettings(const std::function<void(Settings&)>& change);
// Takes the user's configuration as it is stored now.
void LoadSettings();
// Takes the files that other running programs have opened since.
void LoadRecentFiles();
// Writes what changed since it was read, so that another running program keeps its own changes. Empty when
// that went well, else the reason.
QString StoreSettings();

// The file behind the settings, also for the layout of windows.
QSettings UserConfiguration();
// Writes to it. Empty when that went well, else the reason.
QString ChangeConfiguration(const std::function<void(QSettings&)>& change);
