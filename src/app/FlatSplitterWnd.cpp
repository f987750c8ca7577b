#include "app/FlatSplitterWnd.h"

#include <QGridLayout>

#include "app/RulerView.h"
#include "view/TabbedViewView.h"

CFlatSplitterWnd::CFlatSplitterWnd(Workspace& workspace, CKaliqView& view) {
  view.setFrameShape(QFrame::NoFrame);
  auto* tabs = new CTabbedViewView(workspace);
  tabs->setShape(QTabBar::RoundedSouth);
  auto* grid = new QGridLayout(this);
  grid->setContentsMargins(0, 0, 0, 0);
  grid->setSpacing(0);
  grid->addWidget(new CRulerView(view, Qt::Horizontal), 0, 1);
  grid->addWidget(new CRulerView(view, Qt::Vertical), 1, 0);
  grid->addWidget(&view, 1, 1);
  grid->addWidget(tabs, 2, 0, 1, 2);
}
