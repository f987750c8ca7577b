#include "dialogs/fill/FillOPatternSelDlg.h"

#include "controls/SymbolSelectionDlg.h"
#include "document/editing/Editing.h"
#include "document/editing/FillEditing.h"
#include "document/editing/RichFillEditing.h"
#include "objects/base/PatternCells.h"
#include "panes/SamplePage.h"
#include "view/Workspace.h"

namespace {

// As they stand in the dialog, nine in a line: kinds that follow one another, with the identifier of the
// first one's button.
struct PatternRun {
  int firstKind;
  int lastKind;
  int firstButton;
};
constexpr PatternRun kRuns[] = {{55, 57, 1334}, {58, 63, 1338}, {0, 17, 1279},
                                {65, 73, 1346}, {27, 43, 1306}, {54, 54, 1345},
                                {45, 52, 1324}, {44, 44, 1323}, {18, 26, 1297}};

constexpr int kFillWithSymbol = 1332;

std::vector<FormOption> PatternOptions() {
  std::vector<FormOption> options;
  for (const PatternRun& run : kRuns)
    for (int kind = run.firstKind; kind <= run.lastKind; ++kind)
      options.push_back({"", kind, run.firstButton + kind - run.firstKind});
  return options;
}

void PaintPattern(QPainter& painter, const QRectF& box, const PatternLook& pattern) {
  SamplePage sample(box, 0.5f, 1.1f);
  EditSelected(sample.page, Can::Outline,
               [&](OutlineStyle& outline) { outline.m_outlineColor = pattern.lineColor; });
  ApplyPatternFillToSelection(sample.page, pattern);
  sample.Paint(painter);
}

// White on white would show no pattern.
FillStyle PatternOf(const FillStyle& fill) {
  FillStyle pattern = fill;
  if (fill.m_fillKind != FillKind::Pattern && fill.m_secondColor == fill.m_innerColor)
    pattern.m_secondColor = MakeColorRef(70, 120, 180);
  return pattern;
}

void TakeSymbol(FillStyle& pattern, const LibrarySymbol& symbol) {
  pattern.m_patternKind = kSymbolPattern;
  pattern.m_patternFile = symbol.file;
  pattern.m_patternRecordId = symbol.id;
  pattern.m_patternOutline = FindPatternSymbol(symbol.file, symbol.id);
  // Every other row has this colour and would not show on a ground that has it, too.
  if (pattern.m_fillColor == pattern.m_innerColor) pattern.m_fillColor = pattern.m_secondColor;
}

bool IsSymbolPattern(const PatternLook& fill) { return fill.m_patternKind == kSymbolPattern; }

// Hatches, flowers and symbols have both colours, cells their areas only one.
bool HasTwoColours(const PatternLook& fill) { return PatternCell(fill.m_patternKind, 40, 40).empty(); }
bool HasAreas(const PatternLook& fill) {
  const auto isArea = [](const PatternStep& step) { return step.paint != PatternStep::Paint::Stroke; };
  return HasTwoColours(fill) || std::ranges::any_of(PatternCell(fill.m_patternKind, 40, 40), isArea);
}

std::vector<Field<PatternLook>> PatternFields() {
  using S = PatternLook;
  using F = Fields<S>;
  return {F::Heading("Patterns"),
          F::Samples<&S::m_patternKind>("", 9, {34, 34}, PatternOptions(), PaintPattern),
          F::Button(kFillWithSymbol, "Fill with symbol..."),
          F::Preview(0, {330, 90}, PaintPattern),
          F::NextColumn(),
          F::Heading("Colors"),
          F::Colour<&S::m_fillColor>(1009, "Front1")
              .Tip("For patterns of two colors. Lines have the color of the object's outline.")
              .When(HasTwoColours),
          F::Colour<&S::m_secondColor>(1008, "Front2")
              .Tip("For patterns with filled areas. Lines have the color of the object's outline.")
              .When(HasAreas),
          F::Colour<&S::m_innerColor>(1004, "Back"),
          F::Heading("Pattern size"),
          F::Number<&S::m_patternCellWidth>(1726, "Width:", 1, 1000),
          F::Number<&S::m_patternCellHeight>(1727, "Height:", 1, 1000),
          F::Heading("Row or column offset"),
          F::Radio<&S::m_patternOffsetDirection>("", 2, {{"Row", 1, 1111}, {"Column", 2, 1112}})
              .When(IsSymbolPattern),
          F::Number<&S::m_patternOffsetAmount>(1876, "Offset:", -1000, 1000).When(IsSymbolPattern),
          F::Heading("Transform"),
          F::Number<&S::m_patternRotation>(1879, "Rotate:", -360, 360).Unit("°").When(IsSymbolPattern),
          F::Number<&S::m_patternSkew>(1881, "Skew:", -1000, 1000).When(IsSymbolPattern),
          F::Check<&S::m_patternFollowsObject>(1878, "Transform fill with object").When(IsSymbolPattern),
          F::Check<&S::m_patternMirror>(1877, "Mirror fill").When(IsSymbolPattern)};
}

}  // namespace

CFillOPatternSelDlg::CFillOPatternSelDlg(Workspace& workspace, Form<PatternLook>* form)
    : FormDialog(tr("Fill Pattern Selection"), form, workspace.Window()), m_form(form) {
  connect(this, &QDialog::accepted, this, [this, &workspace] {
    EditSelected(workspace.ActivePage(), CanFillRichly,
                 [this](FillStyle& fill) { TakePatternFill(fill, PatternFor(fill)); });
  });
  connect(form, &FormWidget::Pressed, this, [this](int id) {
    if (id == kFillWithSymbol) ChooseSymbol();
  });
}

FillStyle CFillOPatternSelDlg::PatternFor(const FillStyle& fill) const {
  const PatternLook& shown = m_form->GetValues();
  const FillStyle own = PatternOf(fill);
  PatternLook pattern = shown;
  if (fill.m_fillKind == FillKind::Pattern) static_cast<FillStyle&>(pattern) = fill;
  pattern.m_fillColor = own.m_fillColor;
  pattern.m_secondColor = own.m_secondColor;
  pattern.m_innerColor = own.m_innerColor;
  m_form->StoreChanges(pattern);
  if (m_hasNewSymbol && IsSymbolPattern(shown))
    TakeSymbol(pattern, {shown.m_patternFile, shown.m_patternRecordId, {}});
  return pattern;
}

void CFillOPatternSelDlg::ChooseSymbol() {
  PatternLook fill = m_form->GetValues();
  const std::optional<LibrarySymbol> symbol =
      CSymbolSelectionDlg::Choose(this, fill.m_patternFile, fill.m_patternRecordId);
  if (!symbol) return;
  TakeSymbol(fill, *symbol);
  m_form->UpdateValues(fill);
  m_hasNewSymbol = true;
}

void CFillOPatternSelDlg::ShowFor(Workspace& workspace) {
  auto* dialog = workspace.Window()->findChild<CFillOPatternSelDlg*>();
  if (!dialog) dialog = new CFillOPatternSelDlg(workspace, new Form<PatternLook>(PatternFields()));
  if (const CDiagramObject* shown = ShownObject(workspace.ActivePage(), CanFillRichly)) {
    dialog->m_form->SetValues({PatternOf(*shown), shown->m_outlineColor});
    dialog->m_hasNewSymbol = false;
  }
  dialog->show();
  dialog->raise();
  dialog->activateWindow();
}
