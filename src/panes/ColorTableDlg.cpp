#include "panes/ColorTableDlg.h"

#include <QAction>
#include <QGridLayout>
#include <QTimer>

#include "controls/ButtonQx.h"
#include "controls/Icons.h"
#include "document/editing/Editing.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/StyleEditing.h"
#include "view/Command.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

// One command of the strip.
struct ButtonRow {
  int group;
  int line;
  int control;
  const char* tooltip;
  int command;
  // Beside the command's own test; null for none.
  bool (*enabled)(const SelectionFacts&) = nullptr;
};

namespace {

using Test = bool (*)(const SelectionFacts&);

constexpr Test kAny = When::AnySelected;
constexpr Test kSeveral = When::SeveralSelected;
constexpr Test kOne = When::OneSelected;
constexpr Test kTwo = [](const SelectionFacts& facts) { return facts.count == 2; };
constexpr Test kTurnable = [](const SelectionFacts& facts) {
  return facts.current && IsOneOf(facts.current->m_objectKind,
                                  KindBits(ObjectKind::Image, ObjectKind::Text, ObjectKind::Shape,
                                           ObjectKind::Curve, ObjectKind::Symbol, ObjectKind::TextArt));
};
constexpr Test kLocked = [](const SelectionFacts& facts) { return facts.current && facts.current->m_locked; };

enum Group { kEditGroup, kStrokeGroup, kArrangeGroup, kOrderGroup };

constexpr ButtonRow kButtons[] = {
    {kEditGroup, 0, 2003, "Copy", 32996, kAny},
    {kEditGroup, 0, 2004, "Paste", 32997},
    {kEditGroup, 0, 2005, "Cut", 952, kAny},
    {kEditGroup, 1, 2006, "Delete", 33016, kAny},
    {kEditGroup, 1, 1989, "Undo", 57643},
    {kEditGroup, 1, 1990, "Redo", 57644},

    {kStrokeGroup, 0, 1986, "Stroke", 737},

    {kArrangeGroup, 0, 1529, "Align left", 941, kSeveral},
    {kArrangeGroup, 0, 1534, "Align top", 940, kSeveral},
    {kArrangeGroup, 0, 1531, "Align right", 942, kSeveral},
    {kArrangeGroup, 0, 1536, "Align bottom", 939, kSeveral},
    {kArrangeGroup, 0, 1530, "Align center", 140, kSeveral},
    {kArrangeGroup, 0, 1535, "Align center vertically", 91, kSeveral},
    {kArrangeGroup, 0, 1537, "Align center horizontally", 90, kSeveral},
    {kArrangeGroup, 0, 1538, "Same width", 273, kSeveral},
    {kArrangeGroup, 0, 1539, "Same height", 274, kSeveral},
    {kArrangeGroup, 0, 1540, "Down spacing", 33620, kSeveral},
    {kArrangeGroup, 0, 1541, "Crossing spacing", 33619, kSeveral},
    {kArrangeGroup, 1, 1992, "Rotate", 955, kTurnable},
    {kArrangeGroup, 1, 1993, "Flip", 957, kTurnable},
    {kArrangeGroup, 1, 1994, "Mirror", 1150, kTurnable},
    {kArrangeGroup, 1, 1995, "StyleBrush", 768, kOne},
    {kArrangeGroup, 1, 1996, "Zoom In", 929},
    {kArrangeGroup, 1, 1997, "Zoom Out", 931},
    {kArrangeGroup, 1, 1998, "Zoom Origin", 930},
    {kArrangeGroup, 1, 2007, "Group", 113, kSeveral},
    {kArrangeGroup, 1, 2008, "Ungroup", 114},
    {kArrangeGroup, 1, 2009, "Lock", 720, kAny},
    {kArrangeGroup, 1, 2010, "Unlock", 721, kLocked},

    {kOrderGroup, 0, 1999, "Bring to page front", 937},
    {kOrderGroup, 0, 2000, "Send to page back", 938},
    {kOrderGroup, 0, 2001, "One step front", 963},
    {kOrderGroup, 0, 2002, "One step back", 964},
    {kOrderGroup, 0, 2018, "Bring to layer front", 33931},
    {kOrderGroup, 0, 2019, "Send to layer back", 33928},
    {kOrderGroup, 1, 2011, "Unite", 33516, kSeveral},
    {kOrderGroup, 1, 2014, "Intersect", 33515, kSeveral},
    {kOrderGroup, 1, 2012, "Subtract", 33526, kTwo},
    {kOrderGroup, 1, 2013, "Exclude", 33518, kTwo},
    {kOrderGroup, 1, 2015, "Combine", 33753, kSeveral},
    {kOrderGroup, 1, 2016, "Clip", 33522, kSeveral},
    {kOrderGroup, 1, 2017, "Release Clip", 33520, kAny},
};

bool IsEnabled(const ButtonRow& row, const SelectionFacts& facts) {
  const Command* command = FindCommand(row.command);
  return command && IsEnabled(*command, facts) && (!row.enabled || row.enabled(facts));
}

// --- The values ---

constexpr int kWidthField = 1991;
constexpr int kColorField = 1621;

std::vector<FormOption> WidthOptions() {
  constexpr const char* kTexts[] = {"1",  "2",  "3",  "4",  "5",  "6",  "7",  "8",  "9",  "10",
                                    "11", "12", "13", "14", "15", "16", "17", "18", "19", "20"};
  std::vector<FormOption> options;
  for (const char* text : kTexts) options.push_back({text, static_cast<int>(options.size()) + 1});
  return options;
}

}  // namespace

CColorTableDlg::CColorTableDlg(Workspace& workspace) : Pane(workspace) {
  using Stroke = Fields<StrokeValues>;
  m_stroke =
      new Form<StrokeValues>({Stroke::Choice<&StrokeValues::width>(kWidthField, "Width:", WidthOptions()),
                              Stroke::Colour<&StrokeValues::color>(kColorField, "Color:")});
  using Adjust = Fields<AdjustValues>;
  m_adjust = new Form<AdjustValues>({
      Adjust::Number<&AdjustValues::m_startAngle>(1433, "StartAngle:", -360, 360).Unit("°"),
      Adjust::Number<&AdjustValues::m_sweepAngle>(1134, "SweepAngle:", -360, 360).Unit("°"),
      Adjust::NextColumn(),
      Adjust::Slider<&AdjustValues::m_adjust1>(1119, "Parameter1:", 0, 100).Times(100),
      Adjust::Slider<&AdjustValues::m_adjust2>(1118, "Parameter2:", 0, 100).Times(100),
  });

  auto* strip = new QHBoxLayout(this);
  strip->setContentsMargins(4, 0, 4, 0);
  strip->setSpacing(10);
  for (QWidget* part :
       {MakeButtons(kEditGroup), MakeButtons(kStrokeGroup), static_cast<QWidget*>(m_stroke),
        MakeButtons(kArrangeGroup), static_cast<QWidget*>(m_adjust), MakeButtons(kOrderGroup)}) {
    part->layout()->setContentsMargins(0, 2, 0, 2);
    strip->addWidget(part);
  }
  strip->addStretch(1);

  connect(m_stroke, &FormWidget::Changed, this, &CColorTableDlg::ApplyStroke);
  connect(m_adjust, &FormWidget::Changed, this,
          [this] { SetShapeParameters(m_workspace.ActivePage(), m_adjust->GetValues()); });
  connect(&workspace.View(), &CKaliqView::PageChanged, this, &CColorTableDlg::UpdateSoon);
  UpdateSoon();
}

QWidget* CColorTableDlg::MakeButtons(int group) {
  auto* box = new QWidget;
  auto* grid = new QGridLayout(box);
  grid->setSpacing(0);
  int columns[2] = {0, 0};
  for (const ButtonRow& row : kButtons) {
    if (row.group != group) continue;
    const Command* command = FindCommand(row.command);
    auto* button =
        new CButtonQx(ThemeIcon(QString::fromLatin1(command ? command->icon : "")), tr(row.tooltip));
    button->setObjectName(QString::number(row.control));
    button->setIconSize({16, 16});
    connect(button, &QAbstractButton::clicked, this, [this, &row] { m_workspace.RunCommand(row.command); });
    grid->addWidget(button, row.line, columns[row.line]++);
    m_buttons.push_back({button, &row});
  }
  return box;
}

// Only what the user touched is given to the selection.
void CColorTableDlg::ApplyStroke(int changedField) {
  const StrokeValues& values = m_stroke->GetValues();
  DrawingStyle& next = m_workspace.View().m_drawingStyle;
  StrokeSettings settings;
  if (changedField == kWidthField) {
    settings.width = next.outlineWidth = values.width;
  } else {
    settings.color = next.outlineColor = values.color;
  }
  ApplyStrokeSettings(m_workspace.ActivePage(), settings);
}

void CColorTableDlg::LoadFrom(const CDiagramObject* object) {
  const bool isShape = object && object->m_objectKind == ObjectKind::Shape;
  m_adjust->setEnabled(isShape);
  if (isShape) m_adjust->SetValues(static_cast<const CDrawObject&>(*object).Adjust());
  if (object && IsOneOf(object->m_objectKind, kKindsThatPanesShow))
    m_stroke->SetValues({object->m_outlineWidth, object->m_outlineColor});
}

void CColorTableDlg::UpdateSoon() {
  if (m_isUpdateDue) return;
  m_isUpdateDue = true;
  QTimer::singleShot(0, this, &CColorTableDlg::UpdateNow);
}

void CColorTableDlg::UpdateNow() {
  m_isUpdateDue = false;
  const SelectionFacts facts = SelectionFacts::Of(m_workspace.ActivePage());
  for (const CommandButton& button : m_buttons) button.widget->setEnabled(IsEnabled(*button.row, facts));
  LoadFrom(facts.current);
}
