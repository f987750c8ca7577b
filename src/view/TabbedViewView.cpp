#include "view/TabbedViewView.h"

#include <QContextMenuEvent>
#include <QMenu>

#include "controls/Messages.h"
#include "view/Workspace.h"

namespace {

constexpr CommandId kPageTabMenu[] = {CommandId::AddPage, CommandId::InsertPageBefore,
                                      CommandId::InsertPageAfter, CommandId::RenamePage,
                                      CommandId::DeletePage};

}  // namespace

CTabbedViewView::CTabbedViewView(Workspace& workspace, QWidget* parent)
    : QTabBar(parent), m_workspace(workspace) {
  setObjectName(QStringLiteral("PageTabs"));
  setExpanding(false);
  setDocumentMode(true);
  // Else the names share the width of the strip, however many there are.
  setElideMode(Qt::ElideNone);
  setFocusPolicy(Qt::NoFocus);
  connect(this, &QTabBar::currentChanged, this, [this](int index) {
    if (index >= 0) m_workspace.Try([&] { m_workspace.Document().SetActivePage(index); });
  });
  m_workspace.Document().AddListener(this);
  PagesChanged(m_workspace.Document());
}

CTabbedViewView::~CTabbedViewView() {
  LeavePages();
  m_workspace.Document().RemoveListener(this);
}

void CTabbedViewView::LeavePages() {
  for (Page* page : m_pages) page->RemoveListener(this);
  m_pages.clear();
}

void CTabbedViewView::PagesChanged(CKaliqDoc& document) {
  const QSignalBlocker blocker(this);
  // Pages that are no longer in the document still live while this is told.
  LeavePages();
  while (count() > document.PageCount()) removeTab(count() - 1);
  while (count() < document.PageCount()) addTab(QString());
  for (int i = 0; i < document.PageCount(); ++i) {
    m_pages.push_back(&document.PageAt(i));
    m_pages.back()->AddListener(this);
    ShowName(i);
  }
  setCurrentIndex(document.ActiveIndex());
}

void CTabbedViewView::StateChanged(Page& page, const PageState& before) {
  if (page.Properties().name == before.Properties().name) return;
  ShowName(static_cast<int>(std::ranges::find(m_pages, &page) - m_pages.begin()));
}

void CTabbedViewView::ShowName(int index) {
  constexpr int kWidest = 150;
  const QString& name = m_pages[static_cast<size_t>(index)]->Properties().name;
  // A single "&" would underline the next letter.
  const QString text =
      fontMetrics().elidedText(name, Qt::ElideRight, kWidest).replace('&', QLatin1String("&&"));
  // The strip scrolls back to the active tab with every text that it is given.
  if (text != tabText(index)) setTabText(index, text);
  setTabToolTip(index, ToolTipOf(name));
}

void CTabbedViewView::contextMenuEvent(QContextMenuEvent* event) {
  // The commands act on the active page, so the one that was clicked becomes it.
  if (const int clicked = tabAt(event->pos()); clicked >= 0) setCurrentIndex(clicked);
  QMenu menu;
  for (const CommandId id : kPageTabMenu) menu.addAction(m_workspace.Action(id));
  menu.exec(event->globalPos());
}
