#include "dialogs/table/TableDialogs.h"

#include <QObject>

#include "controls/FormDialog.h"
#include "platform/MemberPart.h"

namespace {

// A line that has none of the others is solid, whatever its number.
std::vector<FormOption> LineStylesFor(int style) {
  constexpr int kDash = 1, kDot = 4;
  const int solid = style >= kDash && style <= kDot ? 0 : style;
  return {{"Solid", solid}, {"Dash", kDash}, {"Dash Dot", 2}, {"Dash Dot Dot", 3}, {"Dot", kDot}};
}

// Only each single one has a number.
constexpr int kRadioButtons = 0;

// The numbers of the fields that change a setting.
struct UseRow {
  unsigned settings;
  std::vector<int> fields;
};

const std::vector<UseRow>& Uses(const TableColors*) {
  static const std::vector<UseRow> uses{{kBorderSetting, {1008}},
                                        {kGroundSetting, {1009}},
                                        {kGroundSetting | kGroundStyleSetting, {1013}},
                                        {kShadowSetting, {1010}},
                                        {kShadowSwitchSetting, {1156}},
                                        {kTitleGroundSetting, {1637}},
                                        {kRowLineSetting, {1145}},
                                        {kColumnLineSetting, {1004}},
                                        {kBand1Setting, {1146}},
                                        {kBand2Setting, {1147}},
                                        {kRowFillSetting, {1012}},
                                        {kColumnFillSetting, {1011}},
                                        {kFadingSetting | kRowFadingSetting, {1136}},
                                        {kFadingSetting | kColumnFadingSetting, {1137}}};
  return uses;
}
const std::vector<UseRow>& Uses(const TableLines*) {
  static const std::vector<UseRow> uses{{kBorderSetting, {1133}},
                                        {kDashSetting, {1154}},
                                        {kColumnLineWidthSetting, {1134}},
                                        {kRowDashSetting, {1153}},
                                        {kRowLineWidthSetting, {1135}},
                                        {kTitleShapeSetting, {kRadioButtons}}};
  return uses;
}
const std::vector<UseRow>& Uses(const TableFonts*) {
  static const std::vector<UseRow> uses{{kColumnLetterSetting, {1160, 1191, 1004, 1137, 1355}},
                                        {kRowLetterSetting, {1161, 1194, 1005, 1139, 1357}},
                                        {kLetterSetting, {1158, 1192, 1193, 1138, 1356}},
                                        {kTitleSetting, {1159, 1133, 1008, 1136, 1354}}};
  return uses;
}

template <class Values>
std::vector<Field<Values>> Used(unsigned settings, std::vector<Field<Values>> fields) {
  std::erase_if(fields, [&](const Field<Values>& field) {
    return std::ranges::none_of(Uses(static_cast<const Values*>(nullptr)), [&](const UseRow& row) {
      return (row.settings & settings) != 0 && std::ranges::count(row.fields, field.id) > 0;
    });
  });
  return fields;
}

// The dialog has what shows in the table whose values it has. Of what was changed, others take what shows in
// them.
template <class Values>
bool EditUsed(QWidget* parent, const char* title, const std::vector<Field<Values>>& fields,
              std::vector<Values>& each, size_t shown, const std::vector<unsigned>& used) {
  std::vector<Values> edited = each;
  if (!EditEachInDialog(parent, QObject::tr(title), Used(used[shown], fields), edited, shown)) return false;
  for (size_t i = 0; i < each.size(); ++i)
    for (const FormField& field : Used(used[i], fields)) field.set(&each[i], field.get(&edited[i]));
  return true;
}

// Beside the style of the line, where that shows.
template <auto Width>
Field<TableLines> LineWidth(int id, const char* label, bool hasStyle) {
  const auto field = Fields<TableLines>::Number<Width>(id, hasStyle ? "" : label, 1, 6);
  return hasStyle ? field.Beside() : field;
}

struct LetterIds {
  int face, size, color, bold, italic;
};

// In one line.
template <auto Letters>
void AddLetters(std::vector<Field<TableFonts>>& fields, const char* label, const LetterIds& ids,
                int largest) {
  using L = ColoredLetters;
  using F = Fields<TableFonts>;
  fields.push_back(F::FontFace<kPart<Letters, &L::m_faceName>>(ids.face, label));
  fields.push_back(F::Number<kPart<Letters, &L::m_fontSize>>(ids.size, "", 10, largest).Beside());
  fields.push_back(F::Colour<kPart<Letters, &L::m_color>>(ids.color, "").Beside());
  fields.push_back(F::Check<kPart<Letters, &L::m_bold>>(ids.bold, "Bold").Beside());
  fields.push_back(F::Check<kPart<Letters, &L::m_italic>>(ids.italic, "Italic").Beside());
}

}  // namespace

bool EditTableColors(QWidget* parent, std::vector<TableColors>& each, size_t shown,
                     const std::vector<unsigned>& used) {
  using C = TableColors;
  using F = Fields<C>;
  return EditUsed<C>(parent, "Table Color Settings",
                     {
                         F::Colour<&C::m_borderColor>(1008, "Table Border Color:"),
                         F::Colour<&C::m_backgroundColor>(1009, "Table Background Color:"),
                         F::Colour<&C::m_tableShadowColor>(1010, "Table Shadow Color:"),
                         F::Colour<&C::m_titleBackgroundColor>(1637, "Title Background Color:"),
                         F::Colour<&C::m_innerRowLineColor>(1145, "Inner Row Line Color:"),
                         F::Colour<&C::m_innerColumnLineColor>(1004, "Inner Column Line Color:"),
                         F::Colour<&C::m_bandColor1>(1146, "Column/Row Fill Color 1:"),
                         F::Colour<&C::m_bandColor2>(1147, "Column/Row Fill Color 2:"),
                         F::Colour<&C::m_rowHeadingFillColor>(1012, "Row Subheading Fill Color:"),
                         F::Colour<&C::m_columnHeadingFillColor>(1011, "Column Subheading Fill Color:"),
                         F::Choice<&C::m_backgroundStyle>(1013, "Table Background Style:",
                                                          {{"Vertical", 0},
                                                           {"Horizontal", 1},
                                                           {"Forward Diagonal", 2},
                                                           {"Backward Diagonal", 3},
                                                           {"Uniform Fill", 4},
                                                           {"Transparent", 5}}),
                         F::Check<&C::m_gradientFillRows>(1136, "Gradient Fill Row"),
                         F::Check<&C::m_gradientFillColumns>(1137, "Gradient Fill Column"),
                         F::Check<&C::m_shadowShown>(1156, "Show Table Shadow"),
                     },
                     each, shown, used);
}

bool EditTableLines(QWidget* parent, std::vector<TableLines>& each, size_t shown,
                    const std::vector<unsigned>& used) {
  using L = TableLines;
  using F = Fields<L>;
  return EditUsed<L>(
      parent, "Table Title and Line Style Settings",
      {
          F::Number<&L::m_borderWidth>(1133, "Table Border Line Width:", 1, 10),
          F::Choice<&L::m_columnLineStyle>(
              1154, "Inner Column Line Style and Width:", LineStylesFor(each[shown].m_columnLineStyle)),
          LineWidth<&L::m_innerColumnLineWidth>(1134, "Inner Column Line Width:", used[shown] & kDashSetting),
          F::Choice<&L::m_rowLineStyle>(
              1153, "Inner Row Line Style and Width:", LineStylesFor(each[shown].m_rowLineStyle)),
          LineWidth<&L::m_innerRowLineWidth>(1135, "Inner Row Line Width:", used[shown] & kRowDashSetting),
          F::Radio<&L::m_titleShape>(
              "Title Shape", 3,
              {{"Transparent", 0, 1111}, {"Rectangle", 1, 1112}, {"Round Rectangle", 2, 1023}}),
      },
      each, shown, used);
}

bool EditTableFonts(QWidget* parent, std::vector<TableFonts>& each, size_t shown,
                    const std::vector<unsigned>& used) {
  using T = TableFonts;
  std::vector<Field<T>> fields;
  AddLetters<&T::m_titleLetters>(fields, "Title:", {1159, 1133, 1008, 1136, 1354}, 60);
  AddLetters<&T::m_columnHeadingLetters>(fields, "Column\nSubheading:", {1160, 1191, 1004, 1137, 1355}, 60);
  AddLetters<&T::m_rowHeadingLetters>(fields, "Row\nSubheading:", {1161, 1194, 1005, 1139, 1357}, 60);
  AddLetters<&T::m_contentLetters>(fields, "Content:", {1158, 1192, 1193, 1138, 1356}, 30);
  return EditUsed<T>(parent, "Table Font Selection", fields, each, shown, used);
}

bool AskForCellSplit(QWidget* parent, CellSplit& split) {
  using S = CellSplit;
  using F = Fields<S>;
  return EditInDialog<S>(
      parent, QObject::tr("Cell Split Dialog"),
      {
          F::Number<&S::parts>(1649, "Number:", 2, 20),
          F::Radio<&S::isStacked>(
              "", 1, {{"Split to Number of Columns", 0, 1111}, {"Split to Number of Rows", 1, 1112}}),
      },
      split);
}
