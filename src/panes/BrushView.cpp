#include "panes/BrushView.h"

#include <QHBoxLayout>
#include <QToolButton>

#include "controls/FormDialog.h"
#include "controls/Icons.h"
#include "document/PageState.h"
#include "document/editing/BrushEditing.h"
#include "objects/curve/BrushStrokes.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

struct BrushLibrary {
  BrushKind kind;
  // Opens the pane with it.
  CommandId command;
  int button;
  const char* tooltip;
  const char* icon;
  const char* settingsTitle;
  std::vector<Field<BrushStrokeStyle>> (*settings)();
  BrushStrokeStyle start = {};
};

namespace {

using F = Fields<BrushStrokeStyle>;

constexpr QSize kPicture{160, 40}, kRoom{166, 44};
constexpr int kSettingsButton = 33874;

using B = BrushStrokeStyle;

std::vector<Field<B>> CalligraphySettings() {
  return {F::Number<&B::m_brushWidth>(1719, "Brush width:", 1, 500),
          F::Check<&B::m_brushToShape>(1136, "Convert stroke to curve shape")};
}

std::vector<Field<B>> ArtisticSettings() {
  return {
      F::Number<&B::m_brushWidth>(1719, "Brush Width:", 1, 500),
      F::Choice<&B::m_artisticScaleType>(1014, "Scale Type:", {{"Scale Along Path", 0}, {"Proportional", 1}}),
      F::Choice<&B::m_artisticColorization>(
          1900, "Colorization:", {{"None", 0}, {"Tint", 1}, {"Tint and Shade", 2}, {"Hue Shift", 3}}),
      F::Number<&B::m_artisticPercentage>(1720, "Percentage:", 1, 500).Unit("%").When([](const B& brush) {
        return brush.m_artisticScaleType == 1;
      })};
}

std::vector<Field<B>> BristleSettings() {
  return {F::Number<&B::m_brushWidth>(1719, "Brush width:", 1, 500),
          F::Number<&B::m_bristleDensity>(1881, "Bristle Density:", 10, 100),
          F::Number<&B::m_bristleThickness>(1883, "Bristle Thickness:", 1, 10, 1),
          F::Number<&B::m_bristleStiffness>(1880, "Stiffness:", 2, 6)};
}

std::vector<Field<B>> ScatterSettings() {
  return {F::Number<&B::m_brushWidth>(1719, "Brush Width:", 1, 500),
          F::Check<&B::m_scatterShrink>(1725, "Shrink"), F::Check<&B::m_scatterRotate>(1726, "Rotate")};
}

constexpr BrushLibrary kLibraries[] = {
    {BrushKind::Calligraphy,
     CommandId::CalligraphyBrushes,
     33870,
     "Preset Brush",
     "draw-calligraphic",
     "Calligraphy Brush",
     CalligraphySettings,
     {.m_brushWidth = 10}},
    {BrushKind::Artistic,
     CommandId::ArtisticBrushes,
     33871,
     "Artistic Brush",
     "draw-brush",
     "Artistic Brush",
     ArtisticSettings,
     {.m_brushWidth = 24, .m_artisticColorization = 2}},
    {BrushKind::Bristle,
     CommandId::BristleBrushes,
     33872,
     "Bristle Brushes",
     "tool_brush",
     "Bristle Brush",
     BristleSettings,
     {.m_brushWidth = 30, .m_bristleDensity = 20, .m_bristleThickness = 1.5f}},
    {BrushKind::Scatter,
     CommandId::ScatterBrushes,
     33873,
     "Scatter Brushes",
     "tool_spraycan",
     "Scatter Brush",
     ScatterSettings,
     {.m_brushWidth = 20}},
};

// As the brush paints in its usual size, seen from farther away.
QImage PaintSample(const BrushStrokeStyle& brush, float reach, QSize pixels) {
  constexpr float kRoom = 6.5f, kWidest = 11;
  const float scale = std::min(kRoom / reach, kWidest) / brush.m_brushWidth;
  QImage picture(pixels, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::white);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(pixels.width() / double{kPicture.width()}, pixels.height() / double{kPicture.height()});
  painter.scale(scale, scale);
  std::vector<PointF> points{{14, 26}, {32, 16}, {56, 14}, {80, 20}, {104, 26}, {128, 24}, {146, 14}};
  for (PointF& point : points) point = point * (1 / scale);
  CCurveObject sample(CurveKind::Spline, std::move(points));
  sample.BrushStroke() = brush;
  sample.m_outlineWidth = 1 / scale;
  sample.m_outlineColor = sample.m_fillColor = MakeColorRef(38, 70, 110);
  Canvas canvas(painter);
  sample.Draw(canvas, PageState());
  return picture;
}

}  // namespace

CBrushView::CBrushView(Workspace& workspace)
    : Pane(workspace), m_list(new ThumbnailList(kPicture, this, kRoom)) {
  m_list->setObjectName(QStringLiteral("1906"));
  m_list->setFrameShape(QFrame::NoFrame);
  auto* bar = new QHBoxLayout;
  bar->setSpacing(0);
  const auto addButton = [&](int id, const char* tooltip, const char* icon) {
    auto* button = new QToolButton;
    button->setObjectName(QString::number(id));
    button->setIcon(ThemeIcon(QString::fromLatin1(icon)));
    button->setToolTip(tr(tooltip));
    button->setAutoRaise(true);
    bar->addWidget(button);
    return button;
  };
  for (const BrushLibrary& library : kLibraries) {
    m_settings[library.kind] = library.start;
    m_buttons.push_back(addButton(library.button, library.tooltip, library.icon));
    m_buttons.back()->setCheckable(true);
    connect(m_buttons.back(), &QToolButton::clicked, this, [this, &library] { Show(library); });
  }
  bar->addStretch();
  connect(addButton(kSettingsButton, "Set brush parameters", "configure"), &QToolButton::clicked, this,
          &CBrushView::OnSettings);
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->setSpacing(0);
  layout->addLayout(bar);
  layout->addWidget(m_list);
  // Also a click on the one that is chosen already: other curves may be selected since.
  connect(m_list, &QListView::clicked, this,
          [this](const QModelIndex& index) { m_workspace.Try([&] { Pick(index.row()); }); });
  connect(m_list, &ThumbnailList::Confirmed, this, &CBrushView::Pick);
  Show(kLibraries[0]);
}

void CBrushView::OpenedBy(CommandId command) {
  const auto library = std::ranges::find(kLibraries, command, &BrushLibrary::command);
  if (library != std::end(kLibraries)) Show(*library);
}

void CBrushView::LoadFrom(const CDiagramObject* object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(object);
  if (!curve) return;
  const bool isShown = curve->m_brushKind == m_library->kind || curve->m_brushKind == BrushKind::None;
  m_list->SetCurrent(!isShown ? -1 : curve->m_brushKind == BrushKind::None ? 0 : curve->m_brushStyle);
}

void CBrushView::Show(const BrushLibrary& library) {
  for (size_t i = 0; i < m_buttons.size(); ++i) m_buttons[i]->setChecked(&kLibraries[i] == &library);
  if (m_library == &library) return;
  m_library = &library;
  std::vector<Thumbnail> thumbnails{
      {{}, tr("Plain Line"), [](QSize pixels) { return PaintSample({}, 1, pixels); }}};
  int style = 0;
  for (const BrushStyleRow& row : BrushStyles(library.kind)) {
    BrushStrokeStyle brush = library.start;
    brush.m_brushKind = library.kind;
    brush.m_brushStyle = ++style;
    thumbnails.push_back(
        {{}, tr(row.name), [=](QSize pixels) { return PaintSample(brush, row.reach, pixels); }});
  }
  m_list->SetThumbnails(std::move(thumbnails));
}

void CBrushView::Pick(int place) {
  CKaliqView& view = m_workspace.View();
  BrushStrokeStyle& brush = view.Surroundings().Tools().style.brush;
  brush = m_settings[m_library->kind];
  brush.m_brushKind = place == 0 ? BrushKind::None : m_library->kind;
  brush.m_brushStyle = place;
  // While the user draws, the stroke that was drawn last is selected. It stays as it is.
  if (view.CurrentToolId() != ToolId::Draw && ApplyBrush(m_workspace.ActivePage(), brush)) return;
  view.Surroundings().Tools().shapeToDraw = {ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Pencil)};
  view.SetTool(ToolId::Draw);
}

void CBrushView::OnSettings() {
  const BrushKind kind = m_library->kind;
  BrushStrokeStyle& next = m_workspace.Tools().style.brush;
  const auto* curve = dynamic_cast<const CCurveObject*>(m_workspace.ActivePage().Current());
  const bool fromCurve = curve && curve->m_brushKind == kind;
  BrushStrokeStyle brush = fromCurve                  ? curve->BrushStroke()
                           : next.m_brushKind == kind ? next
                                                      : m_settings[kind];
  if (!EditInDialog(this, tr(m_library->settingsTitle), m_library->settings(), brush)) return;
  if (brush.m_brushKind == kind) ApplyBrush(m_workspace.ActivePage(), brush);
  // That is done once; what is drawn next stays a stroke.
  brush.m_brushToShape = false;
  m_settings[kind] = brush;
  if (brush.m_brushKind == kind) next = brush;
}
