#include "panes/QuickPropertyPane.h"

#include <QAction>
#include <QGridLayout>

#include "controls/ButtonQx.h"
#include "document/editing/Editing.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/StyleEditing.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/shape/ShapeTable.h"
#include "objects/text/TextObject.h"
#include "panes/ColorStripPane.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

// One command of the strip.
struct ButtonRow {
  int group;
  int line;
  int control;
  const char* tooltip;
  CommandId command;
};

namespace {

enum Group { kEditGroup, kStrokeGroup, kArrangeGroup, kOrderGroup };

constexpr ButtonRow kButtons[] = {
    {kEditGroup, 0, 2003, "Copy", CommandId::Copy},
    {kEditGroup, 0, 2004, "Paste", CommandId::Paste},
    {kEditGroup, 0, 2005, "Cut", CommandId::Cut},
    {kEditGroup, 1, 2006, "Delete", CommandId::Delete},
    {kEditGroup, 1, 1989, "Undo", CommandId::Undo},
    {kEditGroup, 1, 1990, "Redo", CommandId::Redo},

    {kStrokeGroup, 0, 1986, "Stroke", CommandId::StrokeStyle},

    {kArrangeGroup, 0, 1529, "Align left", CommandId::AlignLeft},
    {kArrangeGroup, 0, 1534, "Align top", CommandId::AlignTop},
    {kArrangeGroup, 0, 1531, "Align right", CommandId::AlignRight},
    {kArrangeGroup, 0, 1536, "Align bottom", CommandId::AlignBottom},
    {kArrangeGroup, 0, 1530, "Align center", CommandId::CenterOnPage},
    {kArrangeGroup, 0, 1535, "Align center vertically", CommandId::CenterVertically},
    {kArrangeGroup, 0, 1537, "Align center horizontally", CommandId::CenterHorizontally},
    {kArrangeGroup, 0, 1538, "Same width", CommandId::SameWidth},
    {kArrangeGroup, 0, 1539, "Same height", CommandId::SameHeight},
    {kArrangeGroup, 0, 1540, "Down spacing", CommandId::SpaceDown},
    {kArrangeGroup, 0, 1541, "Crossing spacing", CommandId::SpaceAcross},
    {kArrangeGroup, 1, 1992, "Rotate", CommandId::RotateByAngle},
    {kArrangeGroup, 1, 1993, "Flip", CommandId::FlipVertically},
    {kArrangeGroup, 1, 1994, "Mirror", CommandId::FlipHorizontally},
    {kArrangeGroup, 1, 1995, "Style Brush", CommandId::GetStyle},
    {kArrangeGroup, 1, 1996, "Zoom In", CommandId::ZoomIn},
    {kArrangeGroup, 1, 1997, "Zoom Out", CommandId::ZoomOut},
    {kArrangeGroup, 1, 1998, "Zoom Origin", CommandId::ZoomOrigin},
    {kArrangeGroup, 1, 2007, "Group", CommandId::Group},
    {kArrangeGroup, 1, 2008, "Ungroup", CommandId::Ungroup},
    {kArrangeGroup, 1, 2009, "Lock", CommandId::Lock},
    {kArrangeGroup, 1, 2010, "Unlock", CommandId::Unlock},

    {kOrderGroup, 0, 1999, "Bring to page front", CommandId::BringToPageFront},
    {kOrderGroup, 0, 2000, "Send to page back", CommandId::SendToPageBack},
    {kOrderGroup, 0, 2018, "Bring to layer front", CommandId::BringToLayerFront},
    {kOrderGroup, 0, 2019, "Send to layer back", CommandId::SendToLayerBack},
    {kOrderGroup, 0, 2001, "One step front", CommandId::BringForward},
    {kOrderGroup, 0, 2002, "One step back", CommandId::SendBackward},
    {kOrderGroup, 1, 2011, "Unite", CommandId::Unite},
    {kOrderGroup, 1, 2014, "Intersect", CommandId::Intersect},
    {kOrderGroup, 1, 2012, "Subtract", CommandId::Subtract},
    {kOrderGroup, 1, 2013, "Exclude", CommandId::Exclude},
    {kOrderGroup, 1, 2015, "Combine", CommandId::Combine},
    {kOrderGroup, 1, 2016, "Clip", CommandId::Clip},
    {kOrderGroup, 1, 2017, "Release Clip", CommandId::ReleaseClip},
};

// --- The values ---

constexpr int kWidthField = 1991;
constexpr int kColorField = 1621;

// Texts have no line: the colour is that of their letters.
const CTextObject* ShownText(const Page& page) {
  return ShownObject(page, HasLine) ? nullptr : ShownObject<CTextObject>(page, ObjectKind::Text);
}

std::vector<FormOption> WidthOptions() {
  constexpr const char* kTexts[] = {"1",  "2",  "3",  "4",  "5",  "6",  "7",  "8",  "9",  "10",
                                    "11", "12", "13", "14", "15", "16", "17", "18", "19", "20"};
  std::vector<FormOption> options;
  for (const char* text : kTexts) options.push_back({text, static_cast<int>(options.size()) + 1});
  return options;
}

// Of a brush's stroke only edges in another colour are drawn with one.
bool HasPen(const CDiagramObject& object) {
  return HasLine(object) && (!HasBrush(object) || object.m_fillColor != object.m_outlineColor);
}

// --- The shape's parameters: what they are called and cover is up to its kind ---

using Adjust = Fields<AdjustValues>;

constexpr double kBeyondAny = 1000;

// A row with the parameter's name, greyed out where the kind has none.
template <class Parameter>
Adjust::Row Named(const Adjust::Row& row, const Parameter& parameter) {
  if (!*parameter.name) return row.When([](const AdjustValues&) { return false; });
  Adjust::Row named = row;
  named.label = parameter.name;
  return named;
}

template <auto Member>
Adjust::Row Share(int id, const char* label, const ShapeParameter& parameter) {
  return Named(Adjust::Slider<Member>(id, label, 100 * parameter.least, 100 * parameter.most)
                   .Typed(-kBeyondAny, kBeyondAny)
                   .Times(100),
               parameter);
}

// Whole parts in a full turn. Some numbers can't be had with an angle in whole degrees: then it is the next
// one.
int CountOfStep(int step) { return step > 0 ? 360 / step : 0; }
int StepOfCount(int count, int before) {
  const int step = 360 / std::max(count, 1);
  return count < CountOfStep(before) && CountOfStep(step) > count ? step + 1 : step;
}

template <auto Member>
Adjust::Row Angle(int id, const char* label, const ShapeAngle& angle) {
  if (!angle.isCount) return Named(Adjust::Number<Member>(id, label, -360, 360).Unit("°"), angle);
  Adjust::Row row = Named(Adjust::Slider<Member>(id, label, angle.least, angle.most), angle);
  row.get = [](const void* values) {
    return QVariant(CountOfStep(std::invoke(Member, *static_cast<const AdjustValues*>(values))));
  };
  row.set = [](void* values, const QVariant& value) {
    int& step = std::invoke(Member, *static_cast<AdjustValues*>(values));
    step = StepOfCount(value.toInt(), step);
  };
  return row;
}

std::vector<Adjust::Row> ParameterRows(const ShapeRow* row) {
  const AdjustDefaults kind = row ? row->defaults : AdjustDefaults();
  return {Angle<&AdjustValues::m_startAngle>(1433, "Start angle", kind.startAngle),
          Angle<&AdjustValues::m_sweepAngle>(1134, "Sweep angle", kind.sweepAngle), Adjust::NextColumn(),
          Share<&AdjustValues::m_adjust1>(1119, "Parameter 1", kind.adjust1),
          Share<&AdjustValues::m_adjust2>(1118, "Parameter 2", kind.adjust2)};
}

}  // namespace

CColorTableDlg::CColorTableDlg(Workspace& workspace) : Pane(workspace) {
  using Stroke = Fields<StrokeValues>;
  m_stroke =
      new Form<StrokeValues>({Stroke::Choice<&StrokeValues::width>(kWidthField, "Width:", WidthOptions())
                                  .When<&StrokeValues::hasWidth>(),
                              Stroke::Colour<&StrokeValues::color>(kColorField, "Color:")});
  auto* strip = new QHBoxLayout(this);
  strip->setContentsMargins(4, 0, 4, 0);
  strip->setSpacing(10);
  for (QWidget* part : {MakeButtons(kEditGroup), MakeButtons(kStrokeGroup), static_cast<QWidget*>(m_stroke),
                        MakeButtons(kArrangeGroup), MakeButtons(kOrderGroup)}) {
    part->layout()->setContentsMargins(0, 2, 0, 2);
    strip->addWidget(part);
  }
  strip->addStretch(1);
  ShowParametersOf(nullptr);

  WhenUsed(m_stroke, &FormWidget::Changed, [this](int field) { ApplyStroke(field); });
  // Later, when the tool has its brush.
  connect(
      &workspace.View(), &CKaliqView::ToolChanged, this, [this] { LoadFrom(nullptr); }, Qt::QueuedConnection);
}

QWidget* CColorTableDlg::MakeButtons(int group) {
  auto* box = new QWidget;
  auto* grid = new QGridLayout(box);
  grid->setSpacing(0);
  int columns[2] = {0, 0};
  for (const ButtonRow& row : kButtons) {
    if (row.group != group) continue;
    QAction* action = m_workspace.Action(row.command);
    // The strip has names of its own; behind the command's own stands its key.
    const QString key = action->toolTip().mid(action->iconText().size());
    auto* button = new CButtonQx(action->icon(), tr(row.tooltip));
    button->setToolTip(tr(row.tooltip) + key);
    button->setStatusTip(action->statusTip());
    button->setWhatsThis(action->whatsThis());
    button->setObjectName(QString::number(row.control));
    button->setIconSize({16, 16});
    connect(button, &QAbstractButton::clicked, action, &QAction::trigger);
    button->setEnabled(action->isEnabled());
    connect(action, &QAction::enabledChanged, button, &QWidget::setEnabled);
    grid->addWidget(button, row.line, columns[row.line]++);
  }
  return box;
}

// Only what the user touched is given to the selection.
void CColorTableDlg::ApplyStroke(int changedField) {
  const StrokeValues& values = m_stroke->GetValues();
  Page& page = m_workspace.ActivePage();
  if (changedField == kColorField && ShownText(page)) {
    if (!ColorWords(page, values.color)) ApplyFillColorToSelection(page, values.color);
    return;
  }
  DrawingStyle& next = m_workspace.Tools().style;
  StrokeSettings settings;
  if (changedField == kWidthField) {
    settings.width = next.outlineWidth = values.width;
  } else {
    settings.color = values.color;
    next.ChooseLine(values.color);
  }
  m_tried.Give(page, m_stroke->SteppedField(), [&](Page& trial) {
    ApplyStrokeSettings(trial, settings);
    if (settings.color) ApplyColorToTexts(trial, *settings.color);
  });
}

void CColorTableDlg::ShowParametersOf(const CDrawObject* shape) {
  const ShapeRow* row = shape ? FindShapeRow(*shape) : nullptr;
  if (m_adjust && row == m_shownKind) return;
  m_shownKind = row;
  auto* form = new Form<AdjustValues>(ParameterRows(row));
  form->layout()->setContentsMargins(0, 2, 0, 2);
  auto* strip = static_cast<QHBoxLayout*>(layout());
  if (m_adjust) {
    delete strip->replaceWidget(m_adjust, form);
    m_adjust->setParent(nullptr);
    m_adjust->deleteLater();
  } else {
    // Before the order of objects.
    strip->insertWidget(strip->count() - 2, form);
  }
  m_adjust = form;
  const auto change = [this](Page& trial) {
    ChangeShapeParameters(trial, [this](AdjustValues& own) { m_adjust->StoreChanges(own); });
  };
  WhenUsed(form, &FormWidget::Changing, [=, this] { m_tried.Try(m_workspace.ActivePage(), change); });
  WhenUsed(form, &FormWidget::Changed,
           [=, this] { m_tried.Give(m_workspace.ActivePage(), form->SteppedField(), change); });
}

// Else a brush has its own.
bool CColorTableDlg::TakesWidth() const {
  const Page& page = m_workspace.ActivePage();
  if (ShownObject(page, HasLine)) return ShownObject(page, HasPen);
  const ToolOptions& tools = m_workspace.Tools();
  return m_workspace.View().CurrentToolId() != ToolId::Draw ||
         tools.shapeToDraw.category != ShapeCategory::Curves ||
         tools.style.brush.m_brushKind == BrushKind::None;
}

void CColorTableDlg::LoadFrom(const CDiagramObject*) {
  // Under the hand values stay as they are.
  if (m_tried.IsUnderWay()) return;
  // The line and the parameters may be those of two objects.
  const Page& page = m_workspace.ActivePage();
  const auto* shape = ShownObject<CDrawObject>(page, ObjectKind::Shape);
  ShowParametersOf(shape);
  if (shape) m_adjust->SetValues(shape->Adjust());
  // Where there is none, as the next shape will have it.
  const DrawingStyle& next = m_workspace.Tools().style;
  StrokeValues stroke{next.outlineWidth, next.outlineColor};
  if (const CDiagramObject* object = ShownObject(page, HasLine)) {
    const OutlineStyle line = *LineOf(*object);
    stroke = {line.m_outlineWidth, line.m_outlineColor};
  } else if (const CTextObject* text = ShownText(page)) {
    stroke.color = text->m_outlineColor;
  }
  stroke.hasWidth = TakesWidth();
  m_stroke->SetValues(stroke);
}
