#include "view/KaliqView.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QMimeData>
#include <QMouseEvent>
#include <QScrollBar>

#include "document/Document.h"
#include "document/Selecting.h"
#include "objects/connector/DimensionLines.h"
#include "platform/KeepForCallers.h"
#include "platform/Settings.h"
#include "view/ArrowKeys.h"
#include "view/FileDrop.h"
#include "view/InplaceEditor.h"
#include "view/ToolFactory.h"
#include "view/Workspace.h"
#include "view/tools/ImageSelectTool.h"

namespace {

// In pixels of the view.
constexpr QPointF kCorner{50, 50};
constexpr double kWheelStep = 132;
constexpr double kScrollEdge = 3;
constexpr int kScrollStep = 33;
constexpr int kScrollPause = 40;  // ms

// A notch of the wheel with Ctrl.
constexpr double kWheelZoom = 1.25;

// Round the page as much desk again on every side.
constexpr int kExtents = 3;

// Whether a key may begin to write in what is selected. Elsewhere some letters are commands, and none is
// composed.
bool MayTakeLetters(const Page& page) {
  const CDiagramObject* current = page.Selected().ids.size() == 1 ? page.Current() : nullptr;
  return current &&
         (current->m_objectKind == ObjectKind::Text || current->m_objectKind == ObjectKind::TextArt ||
          current->m_objectKind == ObjectKind::Table);
}

}  // namespace

CKaliqView::CKaliqView(Workspace& workspace, QWidget* parent)
    : QAbstractScrollArea(parent), m_workspace(workspace), m_tool(MakeTool(ToolId::Select, *this)) {
  setAccessibleName(tr("Page"));
  viewport()->setMouseTracking(true);
  viewport()->setAttribute(Qt::WA_OpaquePaintEvent);
  setFocusPolicy(Qt::StrongFocus);
  // The page would jump whenever one came or went.
  setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
  setVerticalScrollBarPolicy(Qt::ScrollBarAlwaysOn);
  viewport()->setAcceptDrops(true);
  horizontalScrollBar()->setSingleStep(kScrollStep);
  verticalScrollBar()->setSingleStep(kScrollStep);
  connect(&m_renderer, &PageRenderer::Updated, this, [this](const QRect& part) {
    const double ratio = devicePixelRatioF();
    // Round it lie those that show a little of it.
    const QRect around = part.adjusted(-1, -1, 1, 1);
    viewport()->update(
        QRectF(QPointF(around.topLeft()) / ratio, QSizeF(around.size()) / ratio).toAlignedRect());
  });
  connect(this, &CKaliqView::PageChanged, this,
          [this] { setAttribute(Qt::WA_InputMethodEnabled, MayTakeLetters(*m_page)); });
  ShowPage(&workspace.ActivePage());
  TakeSettings();
}

CKaliqView::~CKaliqView() {
  if (m_page) m_page->RemoveListener(this);
}

void CKaliqView::ShowPage(Page* page) {
  const PageSetup& setup = m_workspace.Document().Setup();
  const bool isOther = page != m_page;
  if (!isOther && setup == m_setup) return;
  if (isOther) {
    // The former page may be about to go.
    CInplaceEditor::CommitCurrent();
    m_contextPoint.reset();
    m_tool->Cancel();
    if (m_page) m_page->RemoveListener(this);
    m_page = page;
    m_page->AddListener(this);
    m_zoom = m_page->m_zoom;
  }
  m_setup = setup;
  Measure::SetCurrent(m_page->Properties().LengthMeasure());
  m_renderer.SetPage(ShownState(), m_setup, CurrentSettings().deskColor);
  const Point place = m_page->m_scrollPosition;
  UpdateScrollRange();
  if (m_page->m_isPlaced)
    ScrollTo({static_cast<double>(place.x), static_cast<double>(place.y)});
  else
    PlaceInMiddle();
  emit ZoomChanged(m_zoom);
  emit PageChanged();
}

// While the clip rectangle is edited everything shows, so that it can be made larger.
std::shared_ptr<const PageState> CKaliqView::ShownState() const {
  if (m_toolId != ToolId::EditClipRect || m_page->Properties().clipRect.IsEmpty())
    return m_page->SharedState();
  PageProperties properties = m_page->Properties();
  properties.clipRect = {};
  return std::make_shared<const PageState>(std::move(properties), m_page->State().Objects());
}

void CKaliqView::TakeSettings() {
  m_renderer.SetPage(ShownState(), m_setup, CurrentSettings().deskColor);
  viewport()->update();
}

void CKaliqView::StateChanged(Page& page, const PageState& before) {
  const Measure measure = page.Properties().LengthMeasure();
  Measure::SetCurrent(measure);
  m_renderer.Update(ShownState(), m_isPressed);
  // It was given up.
  if (!page.HasOpenStep()) m_renderer.EndDrag();
  // While it is edited, the tool alone shows it.
  if (page.Properties().clipRect != before.Properties().clipRect) UpdateOverlay();
  // The rulers count otherwise.
  if (measure != before.Properties().LengthMeasure()) emit PlaceChanged();
  emit PageChanged();
}

void CKaliqView::SelectionChanged(Page& page) {
  // What came instead has handles, and Delete means it.
  const ImageSelection* part = ImageSelectTool::SelectionIn(*this);
  if (part && !page.Selected().Contains(part->image)) ResetToolState();
  UpdateOverlay();
  emit PageChanged();
}

void CKaliqView::EditRefused(Page&, const QString& reason) { m_workspace.ShowStatus(reason); }

void CKaliqView::PageEdited(Page&) {
  m_renderer.EndDrag();
  emit PageChanged();
}

// --- Mapping ---

QPointF CKaliqView::PageCorner() const {
  const auto corner = [this](int page, int window, int scrolled) {
    const double shown = page * m_zoom;
    return std::floor((std::max(kExtents * shown, double(window)) - shown) / 2) - scrolled;
  };
  return {corner(m_setup.width, viewport()->width(), horizontalScrollBar()->value()),
          corner(m_setup.height, viewport()->height(), verticalScrollBar()->value())};
}

QPointF CKaliqView::ToDevice(PointF page) const { return PageCorner() + QPointF(page.x, page.y) * m_zoom; }

QRectF CKaliqView::ToDeviceRect(const Rect& page) const {
  const QPointF corner = ToDevice(ToFloat(Point{page.left, page.top}));
  return {corner, QSizeF(page.Width(), page.Height()) * m_zoom};
}

PointF CKaliqView::ToPage(QPointF device) const { return ToPointF((device - PageCorner()) / m_zoom); }

Rect CKaliqView::GetPageRect() const { return {0, 0, m_setup.width, m_setup.height}; }

// --- Zoom and place ---

void CKaliqView::UpdateScrollRange() {
  const auto set = [this](QScrollBar* bar, int page, int window) {
    // The view is told once, when the place is final.
    const QSignalBlocker blocker(bar);
    bar->setRange(0, std::max(0, Truncate(kExtents * page * m_zoom) - window));
    bar->setPageStep(window);
  };
  set(horizontalScrollBar(), m_setup.width, viewport()->width());
  set(verticalScrollBar(), m_setup.height, viewport()->height());
}

void CKaliqView::ScrollTo(QPointF position) {
  {
    const QSignalBlocker horizontal(horizontalScrollBar()), vertical(verticalScrollBar());
    horizontalScrollBar()->setValue(qRound(position.x()));
    verticalScrollBar()->setValue(qRound(position.y()));
  }
  ShowPlace();
}

void CKaliqView::ScrollBy(QPointF way) {
  ScrollTo(QPointF(horizontalScrollBar()->value(), verticalScrollBar()->value()) + way);
}

void CKaliqView::PlaceCorner(QPointF corner) { ScrollBy(PageCorner() - corner); }

// The size of the window isn't known before it shows.
void CKaliqView::PlaceInMiddle() {
  PlaceCorner({std::max(kCorner.x(), (viewport()->width() - m_setup.width * m_zoom) / 2), kCorner.y()});
  m_page->m_isPlaced = isVisible();
}

void CKaliqView::showEvent(QShowEvent* event) {
  QAbstractScrollArea::showEvent(event);
  if (!m_page->m_isPlaced) PlaceInMiddle();
}

void CKaliqView::ShowPlace() {
  const double ratio = devicePixelRatioF();
  const QPointF corner = PageCorner() * ratio;
  // At a broken scale the last pixels may show only in part.
  const int more = ratio == std::floor(ratio) ? 0 : 1;
  const QSize size = (QSizeF(viewport()->size()) * ratio).toSize() + QSize(more, more);
  m_renderer.SetWindow(m_zoom * ratio, QRect(-corner.toPoint(), size));
  m_page->m_zoom = m_zoom;
  m_page->m_scrollPosition = {horizontalScrollBar()->value(), verticalScrollBar()->value()};
  const QRect window = viewport()->rect();
  const Point from = Truncate(ToPage(window.topLeft())), to = Truncate(ToPage(window.bottomRight()));
  m_page->m_seen = {from.x, from.y, to.x, to.y};
  viewport()->update();
  emit PlaceChanged();
}

void CKaliqView::SetZoom(double zoom, QPointF anchor) {
  const PointF under = ToPage(anchor);
  m_zoom = std::clamp(zoom, kSmallestZoom, kLargestZoom);
  UpdateScrollRange();
  m_renderer.SetFocus((anchor * devicePixelRatioF()).toPoint());
  PlaceCorner(anchor - QPointF(under.x, under.y) * m_zoom);
  emit ZoomChanged(m_zoom);
}

void CKaliqView::SetZoom(double zoom) { SetZoom(zoom, QRectF(viewport()->rect()).center()); }

void CKaliqView::OnZoomIn() { SetZoom(m_zoom < 1 ? std::min(m_zoom + 0.25, 1.0) : m_zoom + 1); }

void CKaliqView::OnZoomOut() { SetZoom(m_zoom > 1 ? m_zoom - 1 : m_zoom - 0.25); }

void CKaliqView::OnZoomOrigin() {
  SetZoom(1);
  UpdatePageExtent();
}

void CKaliqView::UpdatePageExtent() {
  UpdateScrollRange();
  PlaceCorner(kCorner);
}

void CKaliqView::ScrollIntoView(const Rect& page) {
  const QRectF box = ToDeviceRect(page), window(viewport()->rect());
  const auto way = [](double from, double to, double end) {
    return from < 0 || to - from > end ? from : std::max(0.0, to - end);
  };
  const QPointF missing(way(box.left(), box.right(), window.width()),
                        way(box.top(), box.bottom(), window.height()));
  if (!missing.isNull()) ScrollBy(missing);
}

void CKaliqView::ScrollToSelection() { ScrollIntoView(GetSelectionBounds(*m_page)); }

void CKaliqView::resizeEvent(QResizeEvent*) {
  UpdateScrollRange();
  ShowPlace();
}

void CKaliqView::scrollContentsBy(int, int) { ShowPlace(); }

// Touchpads scroll both ways at once and tell pixels, wheels one way by steps.
void CKaliqView::wheelEvent(QWheelEvent* event) {
  event->accept();
  const QPointF steps = QPointF(event->angleDelta()) / 120;
  if (event->modifiers() & Qt::ControlModifier)
    return SetZoom(m_zoom * std::pow(kWheelZoom, steps.y() != 0 ? steps.y() : steps.x()), event->position());
  QPointF way = event->pixelDelta().isNull() ? steps * kWheelStep : QPointF(event->pixelDelta());
  if (event->modifiers() & Qt::ShiftModifier) way = way.transposed();
  ScrollBy(-way);
}

// --- Tools ---

void CKaliqView::SetTool(ToolId id) {
  std::unique_ptr<Tool> tool = MakeTool(id, *this);
  if (!tool) return;
  m_tool->Cancel();
  // The old one may have asked for this and is still at work.
  KeepForCallers(std::exchange(m_tool, std::move(tool)), this);
  const bool showsMore = m_toolId == ToolId::EditClipRect || id == ToolId::EditClipRect;
  m_toolId = id;
  if (showsMore && m_page) m_renderer.Update(ShownState());
  viewport()->setCursor(m_tool->CursorAt(ToPage(viewport()->mapFromGlobal(QCursor::pos()))));
  UpdateOverlay();
  emit ToolChanged(id);
}

void CKaliqView::UseTool(const std::function<void(Tool&)>& use) {
  bool isDone = false;
  m_workspace.Try([&] {
    use(*m_tool);
    isDone = true;
  });
  if (!isDone) m_tool->Cancel();
}

bool CKaliqView::event(QEvent* event) {
  // The release goes to the dialog that has come.
  if (event->type() == QEvent::WindowBlocked) m_isPressed = false;
  // The toolkit would give the keyboard to the toolbox, where Delete does nothing. F6 leads there.
  if (event->type() == QEvent::KeyPress) {
    auto& key = static_cast<QKeyEvent&>(*event);
    if (key.key() == Qt::Key_Tab || key.key() == Qt::Key_Backtab) {
      UseTool([&](Tool& tool) { tool.KeyPress(key); });
      return true;
    }
  }
  return QAbstractScrollArea::event(event);
}

ToolEvent CKaliqView::EventOf(const QMouseEvent& event) const {
  return {ToPage(event.position()), event.position(), event.button(), event.buttons(), event.modifiers()};
}

void CKaliqView::mousePressEvent(QMouseEvent* event) {
  const ToolEvent press = EventOf(*event);
  if (event->button() == Qt::RightButton && !m_isPressed) {
    m_contextPoint = press.at;
    UseTool([&](Tool& tool) { tool.PressRight(press); });
  }
  if (event->button() == Qt::LeftButton) {
    m_contextPoint.reset();
    m_isPressed = true;
    UseTool([&](Tool& tool) { tool.Press(press); });
  }
  viewport()->setCursor(m_tool->CursorAt(press.at));
}

void CKaliqView::mouseMoveEvent(QMouseEvent* event) {
  const ToolEvent move = EventOf(*event);
  m_isPressed = m_isPressed && move.IsDrag();
  m_renderer.SetFocus((event->position() * devicePixelRatioF()).toPoint());
  UseTool([&](Tool& tool) { tool.Move(move); });
  viewport()->setCursor(m_tool->CursorAt(move.at));
  emit MouseMoved(move.at);
  m_lastMove = move;
  if (!move.IsDrag() || ScrollWay(move.device).isNull())
    m_scrollTimer.stop();
  else if (!m_scrollTimer.isActive())
    m_scrollTimer.start(kScrollPause, this);
}

// Which way to scroll while a drag is at the window's edge or beyond it.
QPoint CKaliqView::ScrollWay(QPointF device) const {
  const auto way = [](double at, int end) { return at < kScrollEdge ? -1 : at > end - kScrollEdge ? 1 : 0; };
  return {way(device.x(), viewport()->width()), way(device.y(), viewport()->height())};
}

void CKaliqView::timerEvent(QTimerEvent* event) {
  if (event->timerId() != m_scrollTimer.timerId()) return QAbstractScrollArea::timerEvent(event);
  ScrollBy(ScrollWay(m_lastMove.device) * kScrollStep);
  m_lastMove.at = ToPage(m_lastMove.device);
  UseTool([this](Tool& tool) { tool.Move(m_lastMove); });
}

void CKaliqView::mouseReleaseEvent(QMouseEvent* event) {
  if (event->button() != Qt::LeftButton) return;
  m_scrollTimer.stop();
  m_isPressed = false;
  const ToolEvent release = EventOf(*event);
  UseTool([&](Tool& tool) { tool.Release(release); });
  // What came back to its place is no edit.
  if (!m_page->HasOpenStep()) m_renderer.EndDrag();
  viewport()->setCursor(m_tool->CursorAt(release.at));
}

void CKaliqView::mouseDoubleClickEvent(QMouseEvent* event) {
  bool isUsed = false;
  if (event->button() == Qt::LeftButton)
    UseTool([&](Tool& tool) { isUsed = tool.DoubleClick(EventOf(*event)); });
  if (!isUsed) mousePressEvent(event);
}

void CKaliqView::RunCommandAt(PointF at, CommandId command) {
  m_contextPoint = at;
  m_workspace.RunCommand(command);
  ForgetContextPoint(at);
}

void CKaliqView::contextMenuEvent(QContextMenuEvent* event) {
  // The menu would hear the end of a drag that is under way.
  if (m_isPressed) return;
  const PointF at = ToPage(event->pos());
  const bool isForPage = event->reason() == QContextMenuEvent::Mouse && m_toolId == ToolId::Select &&
                         !FindObjectAt(m_page->State(), at, HitReach(), m_page->Selected().ids);
  m_hasMenuByKey = event->reason() == QContextMenuEvent::Keyboard;
  emit ContextMenuWanted(event->globalPos(), isForPage);
}

// --- Files from other windows, and what the libraries hold ---

void CKaliqView::dragEnterEvent(QDragEnterEvent* event) {
  if (HasItemsToPlace(*event->mimeData())) event->acceptProposedAction();
}

void CKaliqView::dragMoveEvent(QDragMoveEvent* event) { event->acceptProposedAction(); }

void CKaliqView::dropEvent(QDropEvent* event) {
  event->acceptProposedAction();
  // What is being typed is a step of its own, as with a click here.
  CInplaceEditor::CommitCurrent();
  setFocus();
  m_workspace.Try([&] { PlaceDroppedItems(m_workspace, *event->mimeData(), ToPage(event->position())); });
  // The press that began the drag has taken up what is down now.
  if (m_toolId == ToolId::Place) ResetToolState();
}

void CKaliqView::keyPressEvent(QKeyEvent* event) {
  bool isUsed = false;
  UseTool([&](Tool& tool) { isUsed = tool.KeyPress(*event); });
  if (!isUsed) m_workspace.Try([&] { isUsed = NudgeSelection(*this, *event); });
  if (isUsed || m_workspace.RunPageKey(*event)) return;
  if (event->key() != Qt::Key_Escape) return QAbstractScrollArea::keyPressEvent(event);
  if (m_tool->Cancel()) return;
  if (m_toolId == ToolId::Select) m_page->SelectNone();
  ResetToolState();
}

void CKaliqView::inputMethodEvent(QInputMethodEvent* event) {
  if (event->commitString().isEmpty()) return;
  // Otherwise it would give the words again to the editor that opens for them.
  QGuiApplication::inputMethod()->reset();
  QKeyEvent key(QEvent::KeyPress, Qt::Key_unknown, Qt::NoModifier, event->commitString());
  keyPressEvent(&key);
}

// Where it shows what can be chosen for the letters.
QVariant CKaliqView::inputMethodQuery(Qt::InputMethodQuery query) const {
  if (query == Qt::ImCursorRectangle) return ToDeviceRect(GetSelectionBounds(*m_page));
  return QAbstractScrollArea::inputMethodQuery(query);
}

// --- Picture ---

void CKaliqView::WaitForPicture() { m_renderer.WaitUntilComplete(); }

void CKaliqView::paintEvent(QPaintEvent* event) {
  QPainter painter(viewport());
  const double ratio = devicePixelRatioF();
  painter.save();
  painter.scale(1 / ratio, 1 / ratio);
  // Where the view's corner lies between two pixels, tiles would be rounded apart.
  const QTransform toScreen = painter.deviceTransform();
  const double right = toScreen.dx() - std::floor(toScreen.dx());
  const double down = toScreen.dy() - std::floor(toScreen.dy());
  painter.translate(-right, -down);
  const QRect part = event->rect();
  m_renderer.Paint(painter, QRectF(QPointF(part.topLeft()) * ratio, QSizeF(part.size()) * ratio)
                                .adjusted(0, 0, right, down)
                                .toAlignedRect());
  painter.restore();
  m_tool->PaintOverlay(painter);
}
