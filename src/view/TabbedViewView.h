#pragma once

#include <QTabBar>

#include "document/Document.h"

class Workspace;

// The document's pages as tabs. The view shows the active one.
class CTabbedViewView final : public QTabBar, private DocumentListener, private PageListener {
  Q_OBJECT

public:
  explicit CTabbedViewView(Workspace& workspace, QWidget* parent = nullptr);
  ~CTabbedViewView() override;

protected:
  void contextMenuEvent(QContextMenuEvent* event) override;

private:
  void PagesChanged(CKaliqDoc& document) override;
  void StateChanged(Page& page, const PageState& before) override;
  void LeavePages();
  void ShowName(int index);

  Workspace& m_workspace;
  std::vector<Page*> m_pages;
};
