#include "dialogs/options/OptionPages.h"

#include <QLineEdit>

#include "document/Autosave.h"
#include "platform/MemberPart.h"

namespace {

using S = Settings;
using F = Fields<Settings>;
using Rows = std::vector<Field<Settings>>;

// --- General ---

Rows Background() {
  return {F::Heading("Page"), F::Colour<&S::pageColor>(1093, "Color:"),
          F::Check<&S::printBackground>(1136, "Print and Export Background"), F::Heading("Around the page"),
          F::Colour<&S::deskColor>(1927, "Wallpaper:")};
}

Rows Ruler() {
  return {F::Choice<&S::rulerUnit>(
              1973, "Unit:", {{"pixel", 0}, {"millimeter", 1}, {"centimeter", 2}, {"inch", 3}, {"meter", 4}}),
          F::Choice<&S::drawingScale>(1982, "Scale of This Page:",
                                      {{"1", 1},
                                       {"5", 5},
                                       {"10", 10},
                                       {"20", 20},
                                       {"50", 50},
                                       {"100", 100},
                                       {"200", 200},
                                       {"500", 500},
                                       {"1000", 1000},
                                       {"2000", 2000},
                                       {"5000", 5000},
                                       {"10000", 10000},
                                       {"20000", 20000},
                                       {"50000", 50000}})};
}

Rows BackupStrategy() {
  F::Row folder = F::Folder<&S::autosaveFolder>(1835, "Folder for Backup:", 1008)
                      .Tip("Where backup copies go; leave it empty for the program's own folder");
  folder.make = [](const FormField& field, const FieldChanged& changed) {
    const FieldEditor editor = FieldEditors::Folder(field, changed);
    editor.widget->findChild<QLineEdit*>()->setPlaceholderText(OwnBackupFolder());
    return editor;
  };
  return {folder, F::Number<&S::autosaveMinutes>(1133, "Auto Backup Every", 1, 1440).Unit(" Minutes"),
          F::Check<&S::backupAfterSave>(1136, "Backup After Save Changes")};
}

// Angles count clockwise from the right, as everywhere on a page.
void PaintAngleDirection(QPainter& painter, const QRectF& box, const Settings&) {
  const QPointF centre(box.center().x(), box.top() + 14);
  const double length = box.height() - 24;
  painter.setPen(QPen(Qt::black, 1.5));
  painter.drawLine(centre, centre + QPointF(length * 1.4, 0));
  painter.drawLine(centre, centre + QPointF(length, length) * 0.8);
  const double radius = length * 0.8;
  painter.setPen(QPen(Qt::darkBlue, 1.5));
  painter.drawArc(QRectF(centre.x() - radius, centre.y() - radius, 2 * radius, 2 * radius), 0, -45 * 16);
  const QPointF tip = centre + QPointF(radius, radius) * 0.7071;
  painter.drawPolyline(QPolygonF({tip + QPointF(7, -1), tip, tip + QPointF(1, -7)}));
  painter.drawText(centre + QPointF(length * 1.4 + 4, 4), QStringLiteral("0°"));
  painter.drawText(centre + QPointF(length, length) * 0.8 + QPointF(4, 4), QStringLiteral("45°"));
}

Rows Guideline() {
  return {F::Check<&S::dynamicGuideline>(1136, "Dynamic guideline on"),
          F::Check<&S::guidelineAngle>(1390, "Screen angle on").When<&S::dynamicGuideline>(),
          F::Check<&S::guidelineDistance>(1391, "Screen Distance on").When<&S::dynamicGuideline>(),
          F::Heading("Angle direction"), F::Preview(1981, {180, 90}, PaintAngleDirection)};
}

// --- Drawing objects and connectors ---

Rows InitialColors() {
  return {F::Colour<&S::outlineColor>(1810, "Stroke:"),
          F::Colour<&S::gradientColor1>(1811, "Gradient Fill Color 1:"),
          F::Colour<&S::gradientColor2>(1815, "Gradient Fill Color 2:"),
          F::Colour<&S::symbolColor>(1816, "Symbol Drawing Color:"),
          F::Colour<&S::shadowColor>(1010, "Shadow Color:"),
          F::Colour<&S::penBrushColor>(1015, "Pen Brush Color:")};
}

Rows Brush() {
  return {F::Number<&S::brushSmoothing>(1942, "Default Freehand Smooth:", 1, 100),
          F::Number<&S::brushWidth>(1941, "Default Brush Width:", 2, 50)};
}

Rows Connector() {
  return {F::Number<&S::arrowheadWidth>(1945, "Arrowhead width:", 1, 30),
          F::Number<&S::arrowheadHeight>(1946, "Arrowhead height:", 2, 50),
          F::Check<&S::autoConnector>(1136, "Use auto connectors")};
}

// --- Tables and charts ---

Rows FormattedTable() {
  return {F::Colour<&S::tableBackground>(1928, "Background Color:"),
          F::Colour<&S::tableColumnHeading>(1011, "Column Subheading:"),
          F::Colour<&S::tableRowHeading>(1012, "Row Subheading:"),
          F::Check<&S::tableShadow>(1136, "Table shadow"),
          F::Heading("Default Column Alignment"),
          F::Radio<&S::tableColumnAlignment>("", 3,
                                             {{"Left", 0, 1112}, {"Middle", 1, 1023}, {"Right", 2, 1180}})};
}

constexpr const char* kSeriesLabels[] = {"Series 1", "Series 2",  "Series 3",  "Series 4",
                                         "Series 5", "Series 6",  "Series 7",  "Series 8",
                                         "Series 9", "Series 10", "Series 11", "Series 12"};
constexpr const char* kBranchLabels[] = {"Branch 1", "Branch 2",  "Branch 3",  "Branch 4",
                                         "Branch 5", "Branch 6",  "Branch 7",  "Branch 8",
                                         "Branch 9", "Branch 10", "Branch 11", "Branch 12"};
constexpr int kFirstUseDefault = 1136;

Rows SeriesColor() {
  Rows rows;
  ForEachIndex<kSeriesColorCount>([&]<size_t index>() {
    constexpr auto kColor = [](auto& settings) -> auto& { return settings.seriesColors[index]; };
    if (index == kSeriesColorCount / 2) rows.push_back(F::NextColumn());
    rows.push_back(F::Colour<kColor>(1850 + index, kSeriesLabels[index]));
    rows.push_back(F::Button(kFirstUseDefault + index, "Use Default").Beside());
  });
  return rows;
}

void UseDefaultColor(int button, Settings& settings) {
  const size_t series = static_cast<size_t>(button - kFirstUseDefault);
  if (series < settings.seriesColors.size()) settings.seriesColors[series] = kDefaultSeriesColors[series];
}

Rows BusinessChart() {
  Rows rows;
  ForEachIndex<kSeriesColorCount>([&]<size_t index>() {
    constexpr auto kColor = [](auto& settings) -> auto& { return settings.businessColors[index]; };
    if (index == kSeriesColorCount / 2) rows.push_back(F::NextColumn());
    rows.push_back(F::Colour<kColor>(1929 + index, kBranchLabels[index]));
  });
  return rows;
}

Rows InitialSetting() {
  return {F::Number<&S::chartSeries>(1943, "Default Number of Series:", 1, 12),
          F::Number<&S::chartSegments>(1944, "Default Number of Segments:", 1, 500)};
}

// --- Text, calendars ---

Rows Text() {
  return {F::FontFace<&S::fontFace>(1012, "Font:"),
          F::Choice<&S::fontSize>(
              1013, "Size:", {{"10", 10},   {"11", 11},   {"12", 12},   {"13", 13},  {"15", 15}, {"16", 16},
                              {"19", 19},   {"21", 21},   {"24", 24},   {"27", 27},  {"29", 29}, {"32", 32},
                              {"35", 35},   {"37", 37},   {"48", 48},   {"64", 64},  {"96", 96}, {"150", 150},
                              {"200", 200}, {"250", 250}, {"350", 350}, {"500", 500}}),
          F::Heading("First letter"),
          F::Colour<&S::firstLetterColor>(1952, "Color:"),
          F::Number<&S::firstLetterMoveStep>(1954, "Step Size for Moving First Letter:", 0, 10),
          F::Heading("Hyphenation"),
          F::Number<&S::hyphenationLetters>(1955, "Minimum Number of Letters for Hyphenation:", 0, 5)};
}

Rows Calendar() {
  return {F::Number<&S::calendarHorizontalGap>(1947, "Horizontal Gap:", 0, 20),
          F::Number<&S::calendarVerticalGap>(1948, "Vertical Gap:", 0, 20),
          F::Number<&S::calendarWidth>(1949, "Width:", 100, 200),
          F::Number<&S::calendarHeight>(1950, "Height:", 100, 200)};
}

// --- Toolbar ---

Rows Edit() {
  return {F::Number<&S::undoSteps>(1956, "Undo/Redo Steps:", 2, 20),
          F::Heading("Offset of pasted copies"),
          F::Number<&S::pasteOffsetX>(1791, "Horizontal:", 0, 100),
          F::Number<&S::pasteOffsetY>(1789, "Vertical:", 0, 100),
          F::Check<&S::pasteWithoutOffset>(1136, "No Offset when paste to other layers or pages"),
          F::Heading("Erase, Smear, Smudge, Roughen"),
          F::Number<&S::smearBrushWidth>(1941, "Brush Width:", 5, 100)};
}

constexpr OptionPage kPages[] = {
    {"General", "Background", Background},
    {"General", "Ruler", Ruler},
    {"General", "Backup Strategy", BackupStrategy},
    {"General", "Guideline", Guideline},
    {"Drawing Object", "Initial Colors", InitialColors},
    {"Drawing Object", "Brush", Brush},
    {"Connector", "Connector", Connector},
    {"Table", "Formatted Table", FormattedTable},
    {"Table", "Business Chart", BusinessChart},
    {"Chart", "Series Color", SeriesColor, UseDefaultColor},
    {"Chart", "Initial Setting", InitialSetting},
    {"Text", "Text", Text},
    {"Calendar", "Calendar", Calendar},
    {"Toolbar", "Edit", Edit},
};

}  // namespace

std::span<const OptionPage> OptionPages() { return kPages; }
