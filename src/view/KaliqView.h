#pragma once

#include <functional>
#include <memory>
#include <optional>

#include <QAbstractScrollArea>
#include <QBasicTimer>

#include "document/Page.h"
#include "view/CommandId.h"
#include "view/PageRenderer.h"
#include "view/Tool.h"

class Workspace;

// Shows the active page: maps page units to the window, scrolls and zooms, paints, and turns the mouse into
// tool calls. What edits the page lives in the document and in the tools.
class CKaliqView final : public QAbstractScrollArea, private PageListener {
  Q_OBJECT

public:
  static constexpr double kSmallestZoom = 0.2;
  static constexpr double kLargestZoom = 10;

  explicit CKaliqView(Workspace& workspace, QWidget* parent = nullptr);
  ~CKaliqView() override;

  Workspace& Surroundings() { return m_workspace; }
  void ShowPage(Page* page);
  Page& ActivePage() { return *m_page; }
  const Page& ActivePage() const { return *m_page; }

  // --- Mapping; "device" is pixels of the view ---
  QPointF ToDevice(PointF page) const;
  QRectF ToDeviceRect(const Rect& page) const;
  PointF ToPage(QPointF device) const;
  // Page units that so many pixels of the view cover: what a tool's reach should be at every zoom.
  float PageLength(double pixels) const { return static_cast<float>(pixels / m_zoom); }
  // How far beside a thing the mouse still means it, where nothing else shows.
  float HitReach() const { return PageLength(3); }
  Rect GetPageRect() const;

  // --- Zoom and place ---
  double Zoom() const { return m_zoom; }
  // The page point under the anchor stays there.
  void SetZoom(double zoom, QPointF anchor);
  // Keeps the centre.
  void SetZoom(double zoom);
  void OnZoomIn();
  void OnZoomOut();
  void OnZoomOrigin();
  // After the settings have changed.
  void TakeSettings();
  // After the page's size has changed: its top left corner stands a little inside the window.
  void UpdatePageExtent();
  // Scrolls no further than needed.
  void ScrollIntoView(const Rect& page);
  // What was put on the page may have found its place elsewhere.
  void ScrollToSelection();

  // --- Tools ---
  ToolId CurrentToolId() const { return m_toolId; }
  // Nothing happens for a tool whose objects are not there.
  void SetTool(ToolId id);
  Tool& CurrentTool() { return *m_tool; }
  // The mouse has hold of the page, though nothing may have moved yet.
  bool IsPressed() const { return m_isPressed; }
  // Ends what is under way and goes back to selecting.
  void ResetToolState() { SetTool(ToolId::Select); }

  // Where the right button opened a menu: what is pasted from there goes there.
  std::optional<PointF> ContextPoint() const { return m_contextPoint; }
  // By key a menu opens without a point, for what is selected.
  bool IsInContextMenu() const { return m_contextPoint || m_hasMenuByKey; }
  // When the menu of that point has gone. By then the next one may be open.
  void ForgetContextPoint(std::optional<PointF> at) {
    if (m_contextPoint != at) return;
    m_contextPoint.reset();
    m_hasMenuByKey = false;
  }
  // As from the menu of that point.
  void RunCommandAt(PointF at, CommandId command);

  // --- Picture ---
  // Repaints tool feedback and handles, not the page.
  void UpdateOverlay() { viewport()->update(); }
  // Shows objects so far from where they lie, while they are dragged as a whole; null for none.
  void ShowDragged(std::shared_ptr<const QSet<ObjectId>> objects, Point way = {}) {
    m_renderer.ShowDragged(std::move(objects), way);
    UpdateOverlay();
  }
  // Tiles are painted on other threads; until then the window shows what it had. Returns when the picture is
  // complete: for tests and screenshots, never while a user waits.
  void WaitForPicture();

signals:
  void ZoomChanged(double zoom);
  // Zoom, scroll position, window or page size: whatever moves the page in the window.
  void PlaceChanged();
  // Another page, its objects, selection or history. Comes quickly while a drag is under way.
  void PageChanged();
  void ToolChanged(ToolId id);
  void MouseMoved(PointF at);
  // For the page itself where the mouse is beside all objects, though some may be selected.
  void ContextMenuWanted(QPoint screen, bool isForPage);

protected:
  bool event(QEvent* event) override;
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void showEvent(QShowEvent* event) override;
  void scrollContentsBy(int dx, int dy) override;
  void wheelEvent(QWheelEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void mouseDoubleClickEvent(QMouseEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;
  void inputMethodEvent(QInputMethodEvent* event) override;
  QVariant inputMethodQuery(Qt::InputMethodQuery query) const override;
  void contextMenuEvent(QContextMenuEvent* event) override;
  void dragEnterEvent(QDragEnterEvent* event) override;
  void dragMoveEvent(QDragMoveEvent* event) override;
  void dropEvent(QDropEvent* event) override;
  void timerEvent(QTimerEvent* event) override;

private:
  void StateChanged(Page&, const PageState& before) override;
  void SelectionChanged(Page&) override;
  void PageEdited(Page&) override;
  void EditRefused(Page& page, const QString& reason) override;

  ToolEvent EventOf(const QMouseEvent& event) const;
  // One event for the tool in use; it ends what it was doing when that fails.
  void UseTool(const std::function<void(Tool&)>& use);
  QPoint ScrollWay(QPointF device) const;
  // Of the page's top left corner, from the viewport's.
  QPointF PageCorner() const;
  void UpdateScrollRange();
  void PlaceCorner(QPointF corner);
  // Of the window's width; the top stands a little inside.
  void PlaceInMiddle();
  void ScrollTo(QPointF position);
  void ScrollBy(QPointF way);
  // The page as the window shows it now.
  std::shared_ptr<const PageState> ShownState() const;
  // Brings renderer, page and listeners to where the scroll bars stand.
  void ShowPlace();

  Workspace& m_workspace;
  PageRenderer m_renderer;
  Page* m_page = nullptr;
  PageSetup m_setup;
  double m_zoom = 1;
  ToolId m_toolId = ToolId::Select;
  std::unique_ptr<Tool> m_tool;
  bool m_isPressed = false;
  std::optional<PointF> m_contextPoint;
  bool m_hasMenuByKey = false;
  // Repeated while the view scrolls under a drag.
  ToolEvent m_lastMove;
  QBasicTimer m_scrollTimer;
};
