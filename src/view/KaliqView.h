#pragma once

#include <memory>

#include <QAbstractScrollArea>

#include "document/Page.h"
#include "objects/shape/DrawObject.h"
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

  // --- Mapping ---
  double Zoom() const { return m_zoom; }
  void SetZoom(double zoom);
  QPointF ToDevice(PointF page) const;
  PointF ToPage(QPointF device) const;

  // --- Tools ---
  ToolId CurrentToolId() const { return m_toolId; }
  void SetTool(ToolId id);
  Tool& CurrentTool() { return *m_tool; }
  // What the drawing tool makes.
  ShapeIdentity m_shapeToDraw;

  // Repaints tool feedback and handles, not the page.
  void UpdateOverlay() { viewport()->update(); }

signals:
  void ZoomChanged(double zoom);
  void ToolChanged(ToolId id);
  void MouseMoved(PointF at);

protected:
  void paintEvent(QPaintEvent* event) override;
  void resizeEvent(QResizeEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void mouseReleaseEvent(QMouseEvent* event) override;
  void mouseDoubleClickEvent(QMouseEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  void StateChanged(Page&, const PageState&) override { viewport()->update(); }
  void SelectionChanged(Page&) override { viewport()->update(); }
  ToolEvent EventOf(const QMouseEvent& event) const;
  void UpdateScrollRange();

  Workspace& m_workspace;
  Page* m_page = nullptr;
  double m_zoom = 1;
  ToolId m_toolId = ToolId::Select;
  std::unique_ptr<Tool> m_tool;
};
