#include "panes/DragDropView.h"

#include <QDropEvent>
#include <QMimeData>
#include <QSplitter>
#include <QToolBar>
#include <QVBoxLayout>

#include "controls/Icons.h"
#include "controls/LibraryTree.h"
#include "controls/SymbolList.h"
#include "view/KaliqView.h"
#include "view/Workspace.h"
#include "view/tools/SymbolTool.h"

namespace {

constexpr QSize kPicture{50, 50};

}  // namespace

CDragDropView::CDragDropView(Workspace& workspace)
    : Pane(workspace),
      m_tree(new LibraryTree(QLatin1String(kSymbolLibrary), QLatin1String(kSymbolExtension))),
      m_list(new SymbolList(kPicture)) {
  m_tree->setObjectName(QStringLiteral("1796"));
  m_list->setObjectName(QStringLiteral("1095"));
  m_tree->setFrameShape(QFrame::NoFrame);
  m_list->setFrameShape(QFrame::NoFrame);
  auto* tools = new QToolBar;
  tools->setIconSize({16, 16});
  const auto addButton = [&](const char* icon, const char* tip, int id, void (LibraryTree::*run)()) {
    QAction* action = tools->addAction(ThemeIcon(QLatin1String(icon)), tr(tip), m_tree, run);
    action->setObjectName(QString::number(id));
    return action;
  };
  addButton("folder-new", "Create a folder for symbols", 33878, &LibraryTree::MakeFolder);
  QAction* deletion =
      addButton("edit-delete", "Delete the selected folder", 33867, &LibraryTree::DeleteFolder);
  auto* parts = new QSplitter(Qt::Vertical);
  parts->addWidget(m_tree);
  parts->addWidget(m_list);
  parts->setStretchFactor(0, 2);
  parts->setStretchFactor(1, 3);
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->setSpacing(0);
  layout->addWidget(tools);
  layout->addWidget(parts);

  const auto showFolder = [this, deletion] {
    m_list->ShowCategory(m_tree->Folder());
    deletion->setEnabled(m_tree->CanDelete());
  };
  connect(m_tree, &FolderTree::FolderChosen, this, showFolder);
  showFolder();
  connect(m_list, &ThumbnailList::Chosen, this, &CDragDropView::TakeUp);
  // Another click on the chosen symbol takes it up again.
  connect(m_list, &QListView::clicked, this, [this](const QModelIndex& index) { TakeUp(index.row()); });
  connect(&workspace.View(), &CKaliqView::ToolChanged, this, [this](ToolId id) {
    if (id != ToolId::SymbolRecord) m_list->clearSelection();
  });
  // Where it comes from tells what it is.
  m_list->SetDragData([](int) {
    auto* data = new QMimeData;
    data->setData(QStringLiteral("application/x-tavorin-symbol"), {});
    return data;
  });
  QWidget* page = workspace.View().viewport();
  page->setAcceptDrops(true);
  page->installEventFilter(this);
}

void CDragDropView::OpenedBy(CommandId command) {
  if (command == CommandId::SaveAsSymbol) m_tree->Open(QLatin1String(kOwnSymbols));
}

void CDragDropView::TakeUp(int item) {
  if (const LibrarySymbol* symbol = m_list->Find(item))
    TakeUpSymbol(m_workspace.View(), CSymbolObject(symbol->outline, {}));
}

bool CDragDropView::eventFilter(QObject*, QEvent* event) {
  const bool isDrag = event->type() == QEvent::DragEnter || event->type() == QEvent::DragMove;
  if (!isDrag && event->type() != QEvent::Drop) return false;
  auto& drop = static_cast<QDropEvent&>(*event);
  if (drop.source() != m_list) return false;
  drop.acceptProposedAction();
  if (isDrag) return true;
  // The press that began the drag has taken the symbol up.
  CKaliqView& view = m_workspace.View();
  PlaceSymbol(view, view.ToPage(drop.position()));
  view.ResetToolState();
  return true;
}
