#include "panes/BrushView.h"

#include <QHBoxLayout>
#include <QToolButton>

#include "controls/FormDialog.h"
#include "controls/Icons.h"
#include "document/PageState.h"
#include "document/editing/BrushEditing.h"
#include "objects/curve/BrushStrokes.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"

struct BrushLibrary {
  BrushKind kind;
  // Opens the pane with it.
  int command;
  int button;
  const char* tooltip;
  const char* icon;
  const char* settingsTitle;
  std::vector<Field<BrushStrokeStyle>> (*settings)();
};

namespace {

using F = Fields<BrushStrokeStyle>;

constexpr QSize kPicture{160, 40}, kRoom{166, 44};
constexpr int kSettingsButton = 33874;

std::vector<Field<BrushStrokeStyle>> CalligraphySettings() {
  return {F::Number<&BrushStrokeStyle::m_brushWidth>(1719, "Brush width:", 1, 500)};
}

constexpr BrushLibrary kLibraries[] = {
    {BrushKind::Calligraphy, 33796, 33870, "Preset Brush", "draw-calligraphic", "Calligraphy Brush",
     CalligraphySettings},
};

QImage PaintSample(const BrushStrokeStyle& brush, float reach, QSize pixels) {
  QImage picture(pixels, QImage::Format_ARGB32_Premultiplied);
  picture.fill(Qt::white);
  QPainter painter(&picture);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(pixels.width() / double{kPicture.width()}, pixels.height() / double{kPicture.height()});
  constexpr float kRoom = 6, kWidest = 9;
  CCurveObject sample(CurveKind::Spline,
                      {{14, 26}, {32, 16}, {56, 14}, {80, 20}, {104, 26}, {128, 24}, {146, 14}});
  sample.BrushStroke() = brush;
  sample.m_brushWidth = std::min(kRoom / reach, kWidest);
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
    m_buttons.push_back(addButton(library.button, library.tooltip, library.icon));
    m_buttons.back()->setCheckable(true);
    connect(m_buttons.back(), &QToolButton::clicked, this, [this, &library] { Show(library); });
  }
  bar->addStretch();
  connect(addButton(kSettingsButton, "Set brushe parameters", "configure"), &QToolButton::clicked, this,
          &CBrushView::OnSettings);
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->setSpacing(0);
  layout->addLayout(bar);
  layout->addWidget(m_list);
  // Also a click on the one that is chosen already: other curves may be selected since.
  connect(m_list, &QListView::clicked, this, [this](const QModelIndex& index) { Pick(index.row()); });
  connect(m_list, &ThumbnailList::Confirmed, this, &CBrushView::Pick);
  Show(kLibraries[0]);
}

void CBrushView::OpenedBy(int commandId) {
  const auto library = std::ranges::find(kLibraries, commandId, &BrushLibrary::command);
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
    BrushStrokeStyle brush;
    brush.m_brushKind = library.kind;
    brush.m_brushStyle = ++style;
    thumbnails.push_back(
        {{}, tr(row.name), [=](QSize pixels) { return PaintSample(brush, row.reach, pixels); }});
  }
  m_list->SetThumbnails(std::move(thumbnails));
}

void CBrushView::Pick(int place) {
  CKaliqView& view = m_workspace.View();
  BrushStrokeStyle& brush = view.m_drawingStyle.brush;
  brush.m_brushKind = place == 0 ? BrushKind::None : m_library->kind;
  brush.m_brushStyle = place;
  ApplyBrush(m_workspace.ActivePage(), brush);
  view.m_shapeToDraw = {ShapeCategory::Curves, {}, static_cast<int>(CurveKind::Pencil)};
  view.SetTool(ToolId::Draw);
}

void CBrushView::OnSettings() {
  BrushStrokeStyle& next = m_workspace.View().m_drawingStyle.brush;
  const auto* curve = dynamic_cast<const CCurveObject*>(m_workspace.ActivePage().Current());
  const bool fromCurve = curve && curve->m_brushKind == m_library->kind;
  BrushStrokeStyle brush = fromCurve ? curve->BrushStroke() : next;
  if (!EditInDialog(this, tr(m_library->settingsTitle), m_library->settings(), brush)) return;
  next = brush;
  if (brush.m_brushKind == m_library->kind) ApplyBrush(m_workspace.ActivePage(), brush);
}
