#include "view/KaliqView.h"

#include <QMouseEvent>
#include <QScrollBar>

#include "document/Document.h"
#include "document/PagePainter.h"
#include "view/ToolFactory.h"
#include "view/Workspace.h"

CKaliqView::CKaliqView(Workspace& workspace, QWidget* parent)
    : QAbstractScrollArea(parent), m_workspace(workspace), m_tool(MakeTool(ToolId::Select, *this)) {
  viewport()->setMouseTracking(true);
  setFocusPolicy(Qt::StrongFocus);
  ShowPage(&workspace.ActivePage());
}

CKaliqView::~CKaliqView() {
  if (m_page) m_page->RemoveListener(this);
}

void CKaliqView::ShowPage(Page* page) {
  if (page == m_page) return;
  m_tool->Cancel();
  if (m_page) m_page->RemoveListener(this);
  m_page = page;
  m_page->AddListener(this);
  UpdateScrollRange();
  viewport()->update();
}

QPointF CKaliqView::ToDevice(PointF page) const {
  return {page.x * m_zoom - horizontalScrollBar()->value(), page.y * m_zoom - verticalScrollBar()->value()};
}

PointF CKaliqView::ToPage(QPointF device) const {
  return {static_cast<float>((device.x() + horizontalScrollBar()->value()) / m_zoom),
          static_cast<float>((device.y() + verticalScrollBar()->value()) / m_zoom)};
}

void CKaliqView::SetZoom(double zoom) {
  m_zoom = std::clamp(zoom, kSmallestZoom, kLargestZoom);
  UpdateScrollRange();
  viewport()->update();
  emit ZoomChanged(m_zoom);
}

void CKaliqView::UpdateScrollRange() {
  const PageSetup& setup = m_workspace.Document().Setup();
  const int margin = 100;
  horizontalScrollBar()->setRange(-margin, Truncate(setup.width * m_zoom) + margin - viewport()->width());
  verticalScrollBar()->setRange(-margin, Truncate(setup.height * m_zoom) + margin - viewport()->height());
}

void CKaliqView::SetTool(ToolId id) {
  std::unique_ptr<Tool> tool = MakeTool(id, *this);
  if (!tool) return;
  m_tool->Cancel();
  m_tool = std::move(tool);
  m_toolId = id;
  viewport()->update();
  emit ToolChanged(id);
}

void CKaliqView::paintEvent(QPaintEvent*) {
  QPainter painter(viewport());
  painter.fillRect(viewport()->rect(), Qt::gray);
  const PageSetup& setup = m_workspace.Document().Setup();
  {
    painter.save();
    painter.translate(ToDevice({}));
    painter.scale(m_zoom, m_zoom);
    Canvas canvas(painter);
    const PageState& state = m_page->State();
    canvas.Fill(RectF{0, 0, static_cast<float>(setup.width), static_cast<float>(setup.height)},
                SolidBrush{ToArgb(state.Properties().pageColor)});
    PaintObjects(canvas, state);
    painter.restore();
  }
  m_tool->PaintOverlay(painter);
}

void CKaliqView::resizeEvent(QResizeEvent*) { UpdateScrollRange(); }

ToolEvent CKaliqView::EventOf(const QMouseEvent& event) const {
  return {ToPage(event.position()), event.button(), event.buttons(), event.modifiers()};
}

void CKaliqView::mousePressEvent(QMouseEvent* event) {
  if (event->button() == Qt::LeftButton) m_tool->Press(EventOf(*event));
}

void CKaliqView::mouseMoveEvent(QMouseEvent* event) {
  const ToolEvent move = EventOf(*event);
  m_tool->Move(move);
  viewport()->setCursor(m_tool->CursorAt(move.at));
  emit MouseMoved(move.at);
}

void CKaliqView::mouseReleaseEvent(QMouseEvent* event) {
  if (event->button() == Qt::LeftButton) m_tool->Release(EventOf(*event));
}

void CKaliqView::mouseDoubleClickEvent(QMouseEvent* event) {
  if (event->button() == Qt::LeftButton) m_tool->DoubleClick(EventOf(*event));
}

void CKaliqView::keyPressEvent(QKeyEvent* event) {
  if (!m_tool->KeyPress(*event)) QAbstractScrollArea::keyPressEvent(event);
}
