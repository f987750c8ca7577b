#include "panes/BrushPane.h"

#include <QHBoxLayout>

#include "controls/ButtonQx.h"
#include "controls/FormDialog.h"
#include "controls/Icons.h"
#include "controls/SamplePicture.h"
#include "controls/SymbolSelectionDlg.h"
#include "document/PageState.h"
#include "document/Selecting.h"
#include "document/TriedEdit.h"
#include "document/editing/BrushEditing.h"
#include "objects/curve/BrushStrokes.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

struct BrushLibrary {
  BrushKind kind;
  // Open the pane with it, the latter after it has added a brush.
  CommandId command;
  CommandId saving;
  int button;
  const char* tooltip;
  const char* icon;
  const char* settingsTitle;
  std::vector<Field<BrushSettings>> (*settings)();
  BrushStrokeStyle start = {};
};

namespace {

using F = Fields<BrushSettings>;

constexpr QSize kPicture{160, 40}, kRoom{166, 44};
constexpr int kSettingsButton = 33874, kMoreSymbols = 1008;

using B = BrushSettings;

std::vector<Field<B>> CalligraphySettings() {
  return {F::Number<&B::m_brushWidth>(1719, "Brush width:", 1, 500),
          F::Check<&B::m_brushToShape>(1136, "Convert stroke to curve shape")
              .Tip("Only what is selected; what is drawn next stays a stroke")};
}

template <int scaleType>
bool HasScaleType(const B& brush) {
  return brush.m_artisticScaleType == scaleType;
}

std::vector<Field<B>> ArtisticSettings() {
  return {F::Choice<&B::m_artisticScaleType>(1014, "Scale Type:",
                                             {{"Scale Along Path", kScaleAlongPath},
                                              {"Proportional", kProportional},
                                              {"Between Guide Lines", kBetweenGuideLines}}),
          F::Number<&B::m_brushWidth>(1719, "Brush Width:", 1, 500).When(HasScaleType<kScaleAlongPath>),
          F::Number<&B::m_artisticPercentage>(1720, "Percentage:", 1, 500)
              .Unit(" %")
              .Tip("Of the brush's own thickness")
              .When([](const B& brush) { return !HasScaleType<kScaleAlongPath>(brush); }),
          F::Number<&B::m_artisticGuideStart>(1902, "Start:", 0, 500)
              .Tip("So much of the brush's start keeps its length")
              .When(HasScaleType<kBetweenGuideLines>),
          F::Number<&B::m_artisticGuideEnd>(1721, "End:", 0, 800)
              .Tip("From here on the brush's end keeps its length")
              .When(HasScaleType<kBetweenGuideLines>),
          F::Choice<&B::m_artisticDirection>(1901, "Direction:", {{"Horizontal", 0}, {"Vertical", 1}}),
          F::Choice<&B::m_artisticColorization>(
              1900, "Colorization:", {{"None", 0}, {"Tint", 1}, {"Tint and Shade", 2}, {"Hue Shift", 3}})};
}

std::vector<Field<B>> BristleSettings() {
  return {F::Number<&B::m_brushWidth>(1719, "Brush width:", 1, 500),
          F::Number<&B::m_bristleDensity>(1881, "Bristle Density:", 10, 100),
          F::Number<&B::m_bristleThickness>(1883, "Bristle Thickness:", 1, 10, 1),
          F::Number<&B::m_bristleStiffness>(1880, "Stiffness:", 2, 6),
          F::Slider<&B::m_paintOpacity>(1882, "Paint Opacity:", 0, 255)};
}

std::vector<Field<B>> ScatterSettings() {
  return {F::Number<&B::m_brushWidth>(1719, "Brush Width:", 1, 500),
          F::Number<&B::m_scatterStep>(1722, "Step:", 1, 20).Tip("Something stands at every so many places"),
          F::Check<&B::m_scatterShrink>(1725, "Shrink"), F::Check<&B::m_scatterRotate>(1726, "Rotate"),
          F::Button(kMoreSymbols, "More...")};
}

// Any symbol of the library can be scattered. False where none was chosen.
bool ChooseSymbol(QWidget* dialog, B& brush) {
  const std::optional<LibrarySymbol> symbol =
      CSymbolSelectionDlg::Choose(dialog, brush.m_brushFile, brush.m_brushRecordId);
  if (!symbol) return false;
  const BrushOutline outline = FindBrushOutline(symbol->file, symbol->id);
  if (outline.IsEmpty()) return false;
  TakeBrush(brush, BrushKind::Scatter, {{}, kSymbolStyle, symbol->id, outline});
  brush.m_brushFile = symbol->file;
  return true;
}

void TakeSymbol(B& brush, const B& from) {
  brush.m_brushStyle = from.m_brushStyle;
  brush.m_brushFile = from.m_brushFile;
  brush.m_brushRecordId = from.m_brushRecordId;
  brush.m_brushOutline = from.m_brushOutline;
}

const BrushLibrary kLibraries[] = {
    {BrushKind::Calligraphy,
     CommandId::CalligraphyBrushes,
     CommandId::None,
     33870,
     "Preset Brush",
     "draw-calligraphic",
     "Calligraphy Brush",
     CalligraphySettings,
     {.m_brushWidth = 10}},
    {BrushKind::Artistic,
     CommandId::ArtisticBrushes,
     CommandId::SaveAsArtisticBrush,
     33871,
     "Artistic Brush",
     "draw-brush",
     "Artistic Brush",
     ArtisticSettings,
     {.m_brushWidth = 24,
      .m_artisticColorization = 2,
      .m_artisticGuideStart = 24,
      .m_artisticGuideEnd = 186}},
    {BrushKind::Bristle,
     CommandId::BristleBrushes,
     CommandId::SaveAsBristleBrush,
     33872,
     "Bristle Brushes",
     "draw-watercolor",
     "Bristle Brush",
     BristleSettings,
     {.m_brushWidth = 30, .m_bristleThickness = 2}},
    {BrushKind::Scatter,
     CommandId::ScatterBrushes,
     CommandId::SaveAsScatterBrush,
     33873,
     "Scatter Brushes",
     "tool_spraycan",
     "Scatter Brush",
     ScatterSettings,
     {.m_brushWidth = 20}},
};

// As the brush paints in its usual size, seen from farther away.
QImage PaintSample(const BrushSettings& brush, QSize pixels) {
  constexpr float kRoom = 6.5f, kWidest = 11;
  const float scale = std::min(kRoom / ReachInWidths(brush), kWidest) / brush.m_brushWidth;
  std::vector<PointF> points{{14, 26}, {32, 16}, {56, 14}, {80, 20}, {104, 26}, {128, 24}, {146, 14}};
  for (PointF& point : points) point = point * (1 / scale);
  CCurveObject sample(CurveKind::Spline, std::move(points));
  GiveBrush(sample, brush);
  sample.m_outlineWidth = 1 / scale;
  sample.m_outlineColor = sample.m_fillColor = MakeColorRef(38, 70, 110);
  return PaintSamplePicture(pixels, {0, 0, kPicture.width() / scale, kPicture.height() / scale}, Qt::white,
                            [&](Canvas& canvas) { sample.Draw(canvas, PageState()); });
}

}  // namespace

CBrushView::CBrushView(Workspace& workspace)
    : Pane(workspace), m_list(new ThumbnailList(kPicture, this, kRoom)) {
  m_list->setObjectName(QStringLiteral("1906"));
  m_list->setFrameShape(QFrame::NoFrame);
  auto* bar = new QHBoxLayout;
  bar->setSpacing(0);
  const auto addButton = [&](int id, const char* tooltip, const char* icon) {
    auto* button = new CButtonQx(ThemeIcon(QString::fromLatin1(icon)), tr(tooltip));
    button->setObjectName(QString::number(id));
    bar->addWidget(button);
    return button;
  };
  for (const BrushLibrary& library : kLibraries) {
    BrushSettings& settings = m_settings[library.kind] = {library.start};
    if (const std::vector<LibraryBrush> brushes = BrushesOf(library.kind); !brushes.empty())
      TakeBrush(settings, library.kind, brushes.front());
    m_buttons.push_back(addButton(library.button, library.tooltip, library.icon));
    m_buttons.back()->setCheckable(true);
    WhenUsed(m_buttons.back(), &QToolButton::clicked, [this, &library] { ChooseLibrary(library); });
  }
  bar->addStretch();
  WhenUsed(addButton(kSettingsButton, "Set brush parameters", "configure"), &QToolButton::clicked,
           [this] { OnSettings(); });
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->setSpacing(0);
  layout->addLayout(bar);
  layout->addWidget(m_list);
  // Also a click on the one that is chosen already: other curves may be selected since.
  WhenUsed(m_list, &QListView::clicked, [this](const QModelIndex& index) { Pick(index.row()); });
  WhenUsed(m_list, &ThumbnailList::Confirmed, [this](int place) { Pick(place); });
  connect(&workspace.View(), &CKaliqView::ToolChanged, this, &CBrushView::MarkBrushInUse);
  Show(kLibraries[0]);
  TakeOptions();
}

// Until somebody chooses one there, each kind begins with a width of its own.
void CBrushView::TakeOptions() {
  const int usual = Settings().brushWidth, width = CurrentSettings().brushWidth;
  if (std::exchange(m_usualWidth, width) == width) return;
  for (const BrushLibrary& library : kLibraries)
    m_settings[library.kind].m_brushWidth =
        width == usual ? library.start.m_brushWidth : static_cast<float>(width);
  BrushSettings& next = m_workspace.Tools().style.brush;
  if (next.m_brushKind != BrushKind::None) next.m_brushWidth = m_settings[next.m_brushKind].m_brushWidth;
}

void CBrushView::OpenedBy(CommandId command) {
  for (const BrushLibrary& library : kLibraries) {
    if (command == library.command) DrawWith(library);
    if (command != library.saving) continue;
    m_library = nullptr;
    Show(library);
    TakeBrush(m_settings[library.kind], library.kind, m_brushes.back());
    DrawWith(library);
  }
}

// Selected curves keep their strokes, until one is picked for them.
void CBrushView::DrawWith(const BrushLibrary& library) {
  Show(library);
  if (!IsDrawing()) m_selectedBefore = m_workspace.ActivePage().Selected();
  TakeUpPencil(m_settings[library.kind]);
}

// By itself it draws a plain line and lets go of what is selected. That may get the brush once it is a curve.
void CBrushView::TakeUpPencil(const BrushSettings& brush) {
  const Selection selected = m_workspace.ActivePage().Selected();
  m_workspace.RunCommand(CommandId::PencilTool);
  m_workspace.ActivePage().Select(selected);
  m_workspace.Tools().style.brush = brush;
  MarkBrushInUse();
}

// Whoever has selected a curve looks for its brush.
void CBrushView::ChooseLibrary(const BrushLibrary& library) {
  if (IsDrawing() || !ShownObject<CCurveObject>(m_workspace.ActivePage(), ObjectKind::Curve))
    return DrawWith(library);
  Show(library);
  MarkBrushInUse();
}

bool CBrushView::IsDrawing() const { return m_workspace.View().CurrentToolId() == ToolId::Draw; }

void CBrushView::LoadFrom(const CDiagramObject*) { MarkBrushInUse(); }

// That of the next stroke; while nobody draws, that of the selected curve.
void CBrushView::MarkBrushInUse() {
  const auto* curve = ShownObject<CCurveObject>(m_workspace.ActivePage(), ObjectKind::Curve);
  const BrushStrokeStyle& next = m_workspace.Tools().style.brush;
  const BrushStrokeStyle& shown = curve && !IsDrawing() ? curve->BrushStroke() : next;
  if (shown.m_brushKind == BrushKind::None) return m_list->SetCurrent(0);
  const auto brush = std::ranges::find_if(m_brushes, [&](const LibraryBrush& each) {
    return each.style == shown.m_brushStyle && each.outline == shown.m_brushOutline;
  });
  const bool isShown = shown.m_brushKind == m_library->kind && brush != m_brushes.end();
  m_list->SetCurrent(isShown ? static_cast<int>(brush - m_brushes.begin()) + 1 : -1);
}

void CBrushView::Show(const BrushLibrary& library) {
  for (size_t i = 0; i < m_buttons.size(); ++i) m_buttons[i]->setChecked(&kLibraries[i] == &library);
  if (m_library == &library) return;
  m_library = &library;
  m_brushes = BrushesOf(library.kind);
  std::vector<Thumbnail> thumbnails{
      {{}, tr("Plain Line"), [](QSize pixels) { return PaintSample({}, pixels); }}};
  for (const LibraryBrush& row : m_brushes) {
    BrushSettings brush{library.start};
    TakeBrush(brush, library.kind, row);
    thumbnails.push_back({{}, row.name, [=](QSize pixels) { return PaintSample(brush, pixels); }});
  }
  m_list->SetThumbnails(std::move(thumbnails));
}

// The brush that is picked next goes to a line that has none. While the user draws, strokes keep theirs, so
// that one can draw with several.
void CBrushView::Pick(int place) {
  if (place > 0)
    TakeBrush(m_settings[m_library->kind], m_library->kind, m_brushes[static_cast<size_t>(place) - 1]);
  const BrushSettings brush = place > 0 ? m_settings[m_library->kind] : BrushSettings();
  m_workspace.Tools().style.brush = brush;
  Page& page = m_workspace.ActivePage();
  const auto* curve = ShownObject<CCurveObject>(page, ObjectKind::Curve);
  const bool isDrawing = IsDrawing();
  if (page.Selected() != m_selectedBefore) m_selectedBefore = {};
  const bool isForNext =
      isDrawing && m_selectedBefore.ids.isEmpty() && curve && curve->m_brushKind != BrushKind::None;
  const bool isTaken = !isForNext && ApplyBrush(page, brush);
  const CDiagramObject* current = page.Current();
  if (!isTaken || isDrawing) TakeUpPencil(brush);
  if (isTaken || isForNext || place == 0 || !current) return;
  m_workspace.ShowStatus(
      TakesBrushesAsCurve(*current)
          ? tr("A brush needs a curve: draw one, or convert the object to a curve first.")
          : tr("A brush can't follow the outline of this object: draw a curve for the brush."));
}

// Each curve that has such a brush keeps its own but for what the user changes.
void CBrushView::OnSettings() {
  const BrushKind kind = m_library->kind;
  Page& page = m_workspace.ActivePage();
  const auto* shown = ShownObject<CCurveObject>(page, ObjectKind::Curve);
  auto* form = new Form<BrushSettings>(m_library->settings());
  form->SetValues(shown && shown->m_brushKind == kind ? BrushSettingsOf(*shown) : m_settings[kind]);
  FormDialog dialog(tr(m_library->settingsTitle), form, this);
  bool hasNewSymbol = false;
  const auto brushFor = [&](const CCurveObject& curve) {
    const BrushSettings& now = form->GetValues();
    if (curve.m_brushKind != kind) return now;
    BrushSettings own = BrushSettingsOf(curve);
    if (hasNewSymbol) TakeSymbol(own, now);
    form->StoreChanges(own);
    return own;
  };
  TriedEdit tried;
  const auto show = [&] { tried.Try(page, [&](Page& trial) { ApplyBrushes(trial, brushFor); }); };
  const auto showChanged = [&] { Attempt(show); };
  if (shown) show();
  connect(form, &FormWidget::Changed, &dialog, showChanged);
  connect(form, &FormWidget::Changing, &dialog, showChanged);
  connect(form, &FormWidget::Pressed, &dialog, [&] {
    form->ChangeValues([&](BrushSettings& values) { hasNewSymbol |= ChooseSymbol(&dialog, values); });
    showChanged();
  });
  if (dialog.exec() != QDialog::Accepted) return tried.GiveUp();
  BrushSettings brush = form->GetValues();
  show();
  const bool isTaken = tried.Commit() || shown;
  // That is done once; what is drawn next stays a stroke.
  brush.m_brushToShape = false;
  m_settings[kind] = brush;
  BrushSettings& next = m_workspace.Tools().style.brush;
  if (!isTaken || next.m_brushKind == kind) next = brush;
  if (!isTaken) TakeUpPencil(brush);
}
