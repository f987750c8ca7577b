/*
 * Builds the chart dialogs from lists of fields, paints their previews and makes the pictures from
 * which a kind of chart is chosen. EditInChartDialog picks the list by the dialog's number, wraps
 * the settings of each chart in an EditedChart and edits a second copy, so that old and new can be
 * compared afterwards. From the difference it works out what was really changed before it writes
 * anything back. PaintChart draws both the previews and the samples, on a temporary chart object
 * made from the settings.
 */
#include "dialogs/chart/ChartDialogs.h"

#include <QObject>

#include "controls/FormDialog.h"
#include "dialogs/chart/ChartKindList.h"
#include "dialogs/gallery/SelectionDlg.h"
#include "document/PageState.h"
#include "document/editing/FrameEditing.h"
#include "objects/chart/ChartTable.h"
#include "objects/chart/GraphObject.h"
#include "platform/MemberPart.h"

namespace {

// The settings, with what the fields need beyond them. EditInChartDialog fills the members by
// position, so their order matters, and assigning back to ChartSettings drops them again.
struct EditedChart : ChartSettings {
  Point size;
  // Without others.
  bool isAlone;
  // Of any chart that is edited.
  bool hasValueTexts;
  // The chart's labels and names as text, taken when the dialog opens. Typing changes only these
  // two; TakeLabels reads them back after OK.
  QString categoryLabelList;
  QString seriesNameList;
};

using C = EditedChart;
using F = Fields<EditedChart>;
using Rows = std::vector<Field<EditedChart>>;

constexpr QSize kPreviewSize{300, 220};

void PaintChart(QPainter& painter, const QRectF& box, const ChartSettings& settings, Point size) {
  CGraphObject chart;
  chart.Settings() = settings;
  // At least 1 each way, so that an empty size still gives a rectangle with an area.
  chart.m_rect = {0, 0, std::max(size.x, 1), std::max(size.y, 1)};
  chart.CorrectValues();
  // Room for the border.
  const double scale = std::min({box.width() / (size.x + 2), box.height() / (size.y + 2), 1.0});
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  // The chart's corner is at the origin, so going back half its scaled size from the middle
  // centres it. For 598 by 438 in a box of 300 by 220 the scale is min(300 / 600, 220 / 440, 1) =
  // 0.5, and the corner lies 149.5 left of the middle and 109.5 above it.
  painter.translate(box.center() - QPointF(size.x, size.y) * scale / 2);
  painter.scale(scale, scale);
  Canvas canvas(painter);
  chart.Render(canvas, PageState());
  painter.restore();
}

Field<EditedChart> Preview(int id) {
  return F::Preview(id, kPreviewSize, [](QPainter& painter, const QRectF& box, const EditedChart& chart) {
    PaintChart(painter, box, chart, chart.size);
  });
}

Rows StyleRows() {
  return {F::Own<&C::chartKind>(1095, "Chart Type:", MakeChartKindList),
          F::NextColumn(),
          Preview(1164),
          F::Number<&C::seriesCount>(1133, "Number of Series:", 1, ChartData::kMostSeries),
          F::Number<&C::categoryCount>(1163, "Number of Segments:", 1, ChartData::kMostCategories),
          F::Heading("Chart Background Fill Type"),
          F::Radio<&C::fillStyle>(
              "", 1, {{"Solid Fill", 1, 1111}, {"Linear Gradient Fill", 2, 1112}, {"Transparent", 0, 1023}})};
}

// The loops below index this up to ChartData::kMostSeries, so it may not be shorter than that.
constexpr const char* kSeriesLabels[] = {
    "Series 1:", "Series 2:", "Series 3:", "Series 4:",  "Series 5:",  "Series 6:",
    "Series 7:", "Series 8:", "Series 9:", "Series 10:", "Series 11:", "Series 12:"};

Rows ColorRows() {
  Rows rows{F::Colour<&C::borderColor>(1166, "Border:"),
            F::Colour<&C::backgroundColor>(1167, "Background:"),
            F::Colour<&C::barBorderColor>(1168, "Bar Border:"),
            F::Colour<&C::legendColor>(1171, "Legend:"),
            F::Colour<&C::axisColor>(1179, "Axis:"),
            F::Colour<&C::gridLineColor>(1180, "Grid Line:"),
            F::Heading("Bar Chart Fill Style"),
            F::Radio<&C::barFillStyle>(
                "", 1, {{"Solid Fill", 0, 1131}, {"Gradient Fill", 1, 1178}, {"Tube Fill", 2, 1023}}),
            F::NextColumn(),
            F::Heading("Series Color:")};
  ForEachIndex<ChartData::kMostSeries>([&]<size_t index>() {
    // Ids go in two runs, as 1178 to 1180 belong to other fields of this dialog: series 0 to 5
    // have 1172 to 1177, and from 6 on it is 1175 + index, so 1181 and up.
    constexpr int kFirst = index < 6 ? 1172 : 1181 - 6;
    // Without captures, so that it can be a template argument: each series gets an accessor of its
    // own.
    constexpr auto kColor = [](auto& chart) -> auto& { return chart.series[index].color; };
    if (index == ChartData::kMostSeries / 2) rows.push_back(F::NextColumn());
    rows.push_back(F::Colour<kColor>(kFirst + static_cast<int>(index), kSeriesLabels[index]));
  });
  return rows;
}

constexpr int kSmallestFont = 8, kLargestFont = 1000;

// Size and colour have no label, since they stand beside the face, whose label speaks for all
// three.
template <auto Letters>
void AddFont(Rows& rows, const char* label, int faceId, int sizeId, int colorId) {
  rows.push_back(F::FontFace<kPart<Letters, &ColoredLetters::m_faceName>>(faceId, label));
  rows.push_back(
      F::Number<kPart<Letters, &ColoredLetters::m_fontSize>>(sizeId, "", kSmallestFont, kLargestFont)
          .Unit(" px")
          .Beside());
  rows.push_back(F::Colour<kPart<Letters, &ColoredLetters::m_color>>(colorId, "").Beside());
}

Rows FontRows() {
  Rows rows;
  AddFont<&C::titleLetters>(rows, "Chart Title:", 1358, 1133, 1008);
  rows.push_back(F::Check<kPart<&C::titleLetters, &ColoredLetters::m_bold>>(1136, "Bold"));
  rows.push_back(F::Check<kPart<&C::titleLetters, &ColoredLetters::m_italic>>(1354, "Italic").Beside());
  AddFont<&C::axisTitleLetters>(rows, "Axis Title:", 1359, 1362, 1367);
  AddFont<&C::axisLabelLetters>(rows, "Axis Labels:", 1360, 1363, 1366);
  AddFont<&C::valueLetters>(rows, "Series Value:", 1361, 1364, 1372);
  AddFont<&C::legendLetters>(rows, "Legend:", 1368, 1369, 1370);
  // Hiding is stored as a special angle, so the four choices exclude each other and need no second
  // setting.
  rows.push_back(F::Radio<&C::xLabelAngle>(
      "Rotate X-Axis\n Label:", 4,
      {{"0", 0, 1111}, {"-90", -90, 1112}, {"-60", -60, 1023}, {"Hidden", kHiddenLabels, 1180}}));
  return rows;
}

std::vector<FormOption> LineStyles() {
  return {{"Solid", 0}, {"Dash", 1}, {"Dash Dot", 2}, {"Dash Dot Dot", 3}, {"Dot", 4}};
}

Rows LineStyleRows() {
  Rows rows{F::Heading("Series Line Style")};
  ForEachIndex<ChartData::kMostSeries>([&]<size_t index>() {
    constexpr int kFirst = 1183, kSecond = 1014;
    constexpr auto kStyle = [](auto& chart) -> auto& { return chart.series[index].lineStyle; };
    if (index == ChartData::kMostSeries / 2) rows.push_back(F::NextColumn());
    // The first id is apart from the rest: index 0 has 1183, index 1 has 1014, index 5 has 1018.
    rows.push_back(F::Choice<kStyle>(index == 0 ? kFirst : kSecond + static_cast<int>(index) - 1,
                                     kSeriesLabels[index], LineStyles()));
  });
  std::vector<FormOption> gridStyles = LineStyles();
  // Only the grid can do without a line, so the series keep the five styles and this list gets a
  // sixth.
  gridStyles.push_back({"No Grid Line", 5});
  rows.push_back(F::NextColumn());
  rows.push_back(F::Choice<&C::gridLineStyle>(1185, "Grid Line:", gridStyles));
  rows.push_back(F::Number<&C::seriesLineWidth>(1133, "Series Line Width:", 1, 6));
  rows.push_back(F::Number<&C::axisLineWidth>(1134, "Axis Line Width:", 1, 6));
  rows.push_back(F::Number<&C::pieThickness>(1632, "Pie Thickness:", 5, 50));
  return rows;
}

constexpr const char* kOnValues = "For bars and pies";

// The number after each text is the value that is stored, so the legend can be listed as Top,
// Right, Bottom though the values are 2, 1, 3.
Rows OptionRows() {
  return {F::Check<&C::hideTitle>(1136, "Suppress Chart Title"),
          F::Check<&C::showValues>(1184, "Show Series Value").Tip(kOnValues).When<&C::hasValueTexts>(),
          F::Check<&C::valuesAsIntegers>(1190, "Show as Integer").Tip(kOnValues).When<&C::hasValueTexts>(),
          F::Check<&C::showMinorGridLines>(1634, "Show Minor Grid Lines"),
          F::Heading("Coordinate"),
          F::Radio<&C::coordinateStyle>("", 2, {{"Style One", 0, 1186}, {"Style Two", 1, 1187}}),
          F::Heading("Legend Position"),
          F::Radio<&C::legendPosition>(
              "", 4, {{"Top", 2, 1111}, {"Right", 1, 1112}, {"Bottom", 3, 1180}, {"Hide", 4, 1275}}),
          F::Heading("Y-Axis Title Position"),
          F::Radio<&C::yAxisTitlePosition>("", 2, {{"Left", 1, 1181}, {"Top", 2, 1182}}),
          F::NextColumn(),
          Preview(999)};
}

Rows PositionRows() {
  // The fields show ten times the stored factor, so 0.7 reads as 7.
  constexpr double kShownPerFactor = 10;
  return {F::Heading("Increase Size"),
          F::Number<&C::plotWidthFactor>(1135, "Horizontally", 0, 20).Times(kShownPerFactor).Unit(" (%)"),
          F::Number<&C::plotHeightFactor>(1136, "Vertically", 0, 10).Times(kShownPerFactor).Unit(" (%)"),
          F::Heading("Move Position"),
          F::Number<&C::plotOffsetX>(1133, "Horizontally", -200, 200).Unit(" (pixels)"),
          F::Number<&C::plotOffsetY>(1134, "Vertically", -100, 100).Unit(" (pixels)"),
          F::NextColumn(),
          Preview(999)};
}

// The fields of the labels.
constexpr int kTitleField = 1133, kXAxisField = 1134, kYAxisField = 1135, kSeriesField = 1138,
              kSegmentsField = 1136;

// Each chart has data of its own.
template <auto List>
Field<EditedChart> NameList(int id, const char* label) {
  // The type before the last dot depends on List, so the word template is needed to read When<...>
  // as a template argument and not as a comparison.
  return F::Lines<List>(id, label, 3).Tip("For one chart at a time").template When<&C::isAlone>();
}
Field<EditedChart> SegmentList() { return NameList<&C::categoryLabelList>(kSegmentsField, "Segment\ntext:"); }

Rows LabelRows() {
  constexpr double kLargest = 1e12;
  return {F::Text<&C::title>(kTitleField, "Chart Title:"),
          F::Text<&C::xAxisTitle>(kXAxisField, "X-axis Title:"),
          F::Text<&C::yAxisTitle>(kYAxisField, "Y-axis Title:"),
          F::Number<&C::valueAxisMin>(1404, "Y-axis Min Value:", -kLargest, kLargest, 2),
          F::Number<&C::valueAxisMax>(1403, "Y-axis Max Value:", -kLargest, kLargest, 2)
              .Tip("The axis always reaches the highest value"),
          F::Text<&C::yAxisPrefix>(1635, "Y-axis Pre-label:").Tip("(e.g. $)"),
          F::Text<&C::yAxisSuffix>(1636, "Y-axis Post-label:"),
          F::NextColumn(),
          NameList<&C::seriesNameList>(kSeriesField, "Series Name:"),
          F::Heading("Segment"),
          F::Number<&C::firstCategoryNumber>(1348, "Initial value:", -1'000'000, 1'000'000),
          F::Number<&C::categoryNumberStep>(1405, "Step:", 1, ChartData::kMostCategories),
          F::Check<&C::categoryLabelsAreText>(1972, "Text Segment"),
          SegmentList()};
}

// Pies have no axes, and their slices are one list.
Rows SliceRows() { return {F::Text<&C::title>(kTitleField, "Chart Title:"), SegmentList()}; }

// Leads from a label in the chart to the field that holds its text. A legend names the slices of a
// pie but the series of other charts, so it leads to different fields.
int FieldOf(ChartLabel label, bool areSlices) {
  switch (label) {
    case ChartLabel::Title:
      return kTitleField;
    case ChartLabel::XAxisTitle:
      return kXAxisField;
    case ChartLabel::YAxisTitle:
      return kYAxisField;
    case ChartLabel::Legend:
      return areSlices ? kSegmentsField : kSeriesField;
  }
  // Reached only by a value outside the enumeration. None of the label fields has the id 0.
  return 0;
}

// The rows come from a function, so a list is built only for the dialog that opens.
struct DialogRow {
  const char* title;
  Rows (*rows)();
};

// In the order of ChartDialog.
constexpr DialogRow kDialogs[] = {
    {"Chart Type Selection", StyleRows},
    {"Chart Color Selection", ColorRows},
    {"Chart Font Settings", FontRows},
    {"Chart Line Style Settings", LineStyleRows},
    {"Options", OptionRows},
    {"Adjust Chart's Size and Position ", PositionRows},
    {"Edit Chart Labels", LabelRows},
};

// Puts what ShownLegend() and ShownCoordinates() give in place of the stored choices. It has to
// change the copy kept for comparison before the edited one is made from it, or each replacement
// would look like a choice of the user.
void ShowWhatKindAllows(EditedChart& chart) {
  chart.legendPosition = chart.ShownLegend();
  chart.coordinateStyle = chart.ShownCoordinates();
}
// What was chosen for other kinds, unless it was chosen anew.
void KeepChoices(EditedChart& edited, const EditedChart& before, const ChartSettings& chosen) {
  // Say 1 is stored but the kind shows 4. If the user leaves the 4, the stored 1 comes back; if he
  // picks 3, the 3 stays.
  if (edited.legendPosition == before.legendPosition) edited.legendPosition = chosen.legendPosition;
  if (edited.coordinateStyle == before.coordinateStyle) edited.coordinateStyle = chosen.coordinateStyle;
}

// What was typed shows at once, whatever was hidden before.
void TakeLabels(EditedChart& edited, const EditedChart& before) {
  // Only the step from no title to some text clears hideTitle; a change from one text to another
  // leaves it alone.
  if (before.title.isEmpty() && !edited.title.isEmpty()) edited.hideTitle = false;
  // Reading back lists that nobody touched would round the values in them.
  const bool areLabelsNew = edited.categoryLabelList != before.categoryLabelList;
  if (edited.seriesNameList != before.seriesNameList) edited.SetSeriesNames(edited.seriesNameList);
  if (!areLabelsNew) return;
  edited.SetCategoryLabels(edited.categoryLabelList);
  // A check box that was switched in the same dialog wins; only if it is as before do typed labels
  // turn text segments on. Pies are left out, as SliceRows has no such box.
  if (!edited.IsPieKind() && edited.categoryLabelsAreText == before.categoryLabelsAreText)
    edited.categoryLabelsAreText = true;
}

}  // namespace

// Edits all charts in each together, with the one at shown on display. The list may not be empty
// and shown must be an index into it, since neither is checked. The caller's settings change only
// after OK.
bool EditInChartDialog(QWidget* parent, ChartDialog dialog, Point size, std::vector<ChartSettings>& each,
                       size_t shown,
                       const std::function<void(int kindBefore, ChartSettings& chart)>& readAsKind,
                       std::optional<ChartLabel> label) {
  const DialogRow& row = kDialogs[static_cast<size_t>(dialog)];
  // One chart with value texts is enough to offer their options, whichever chart is shown.
  const bool hasValueTexts = std::ranges::any_of(
      each, [](const ChartSettings& chart) { return TraitsOf(chart.chartKind).HasValueTexts(); });
  std::vector<EditedChart> before;
  for (const ChartSettings& chart : each)
    before.push_back(
        {chart, size, each.size() == 1, hasValueTexts, chart.CategoryLabelList(), chart.SeriesNameList()});
  if (dialog == ChartDialog::Options) std::ranges::for_each(before, ShowWhatKindAllows);
  // Copied after the replacement above, so both lists start equal and a difference can only come
  // from the dialog.
  std::vector<EditedChart> edited = before;
  // Only the labels of a pie take other rows than those in the table, and the kind of the shown
  // chart decides.
  const bool areSlices = dialog == ChartDialog::Labels && each[shown].IsPieKind();
  const QString title = QObject::tr(row.title);
  WhileOpen<EditedChart, std::vector<EditedChart>> whileOpen;
  if (label) whileOpen.firstField = FieldOf(*label, areSlices);
  // Others would take its data, too.
  if (readAsKind && each.size() == 1)
    whileOpen.follow = [&readAsKind, kind = each[shown].chartKind](int, EditedChart& now) mutable {
      // Calls readAsKind only when the kind has changed. From 3 to 5, the exchange returns 3 and
      // stores 5, so the call is made once, and later changes to other fields find both equal.
      if (const int before = std::exchange(kind, now.chartKind); before != kind) readAsKind(before, now);
    };
  if (!EditEachInDialog<EditedChart>(parent, title, areSlices ? SliceRows() : row.rows(), edited, shown,
                                     whileOpen))
    return false;
  for (size_t i = 0; i < each.size(); ++i) {
    TakeLabels(edited[i], before[i]);
    KeepLettersReadable(edited[i], before[i]);
    // Compares with the settings as they were stored, so it has to come before each[i] is
    // overwritten.
    KeepChoices(edited[i], before[i], each[i]);
    each[i] = edited[i];
  }
  return true;
}

QImage ChartSample(int chartKind, QSize pixels) {
  constexpr ColorRef kSampleLines = MakeColorRef(170, 170, 170);
  // Carries settings only: PaintChart makes the chart that is drawn, with a rectangle of its own.
  CGraphObject chart;
  chart.chartKind = chartKind;
  chart.seriesCount = 3;
  chart.categoryCount = 4;
  chart.FillSampleData();
  chart.legendPosition = LegendPosition::Hidden;
  chart.xLabelAngle = kHiddenLabels;
  // Text of no size takes no room.
  chart.axisLabelLetters.m_fontSize = 0;
  chart.borderWidth = 0;
  chart.axisColor = chart.gridLineColor = kSampleLines;
  // Over all of the picture, since there are no texts around it.
  chart.plotWidthFactor = 0.7f;
  chart.plotHeightFactor = 0.6f;
  chart.plotOffsetX = chart.plotOffsetY = -7;

  QImage image(pixels, QImage::Format_ARGB32_Premultiplied);
  // A new QImage has undefined pixels, so whatever the chart leaves free must be cleared first.
  image.fill(Qt::transparent);
  QPainter painter(&image);
  constexpr double kUnits = 100;
  // The sample is laid out 100 units high and as wide as the picture's shape asks: 64 by 52 pixels
  // give a scale of 0.52 and 123 by 100 units, which PaintChart then fits into the picture.
  const double scale = pixels.height() / kUnits;
  PaintChart(painter, QRectF(QPointF(), pixels), chart, {Truncate(pixels.width() / scale), Truncate(kUnits)});
  return image;
}

int ChooseChartKind(QWidget* parent) {
  // Kinds below this number go to the first group and the rest to the second. The result below
  // counts on the same split, so flat kinds must stay in front.
  constexpr int kFirst3D = 22;
  std::vector<SampleGroup> groups{{QObject::tr("2D Chart"), {}}, {QObject::tr("3D Chart"), {}}};
  // Each sample keeps its kind by value, since its picture may be painted after the loop has
  // ended. Going upwards without gaps makes a sample's place in its group tell its kind.
  for (int kind = 0; kind < kChartKindCount; ++kind)
    groups[kind < kFirst3D ? 0 : 1].samples.push_back(
        {{}, QString::fromUtf8(ChartKinds()[kind].name), [kind](QSize pixels) {
           return ChartSample(kind, pixels);
         }});
  const std::optional<SampleChoice> choice =
      CSelectionDlg::Choose(parent, QObject::tr("Chart"), {64, 52}, std::move(groups));
  // Turns a place in a group back into a kind: the fourth sample of the second group is 3 + 22 =
  // 25. Cancelling gives -1, which is no kind.
  return choice ? choice->sample + (choice->group == 0 ? 0 : kFirst3D) : -1;
}
