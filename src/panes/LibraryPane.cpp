#include "panes/LibraryPane.h"

#include <QActionGroup>
#include <QFileDialog>
#include <QMimeData>
#include <QPainter>
#include <QSplitter>
#include <QStackedWidget>
#include <QToolBar>
#include <QVBoxLayout>

#include "controls/Icons.h"
#include "controls/LibraryTree.h"
#include "controls/Messages.h"
#include "controls/PictureList.h"
#include "controls/SymbolList.h"
#include "document/PictureShelf.h"
#include "platform/LibraryFolders.h"
#include "view/FileDrop.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"
#include "view/tools/PlacingTool.h"

// One kind of picture.
struct LibraryShelf {
  int button;
  // Opens the pane with it.
  CommandId command;
  const char* caption;
  const char* tip;
  const char* icon;
  // Its folder in the library.
  const char* folder;
  // Of the files that show. Symbols have none: they lie in files of many.
  const char* endings = "";
  // Of the files that can be imported.
  const char* filter = "";
};

namespace {

constexpr LibraryShelf kShelves[] = {
    {33875, CommandId::SymbolLibrary, "Symbols", "Drag and drop a symbol", "symbols", kSymbolLibrary},
    {33876, CommandId::IconLibrary, "Icons", "Drag and drop an icon", "view-list-icons", "Icons", "png;PNG",
     "PNG File (*.png *.PNG)"},
    {33879, CommandId::None, "Clip Art", "Drag and drop clip art", "photo", "ClipArts",
     "emf;EMF;wmf;WMF;png;PNG;jpg;JPG;gif;GIF;bmp;BMP",
     "Metafiles (*.emf *.EMF *.wmf *.WMF);;EMF File (*.emf *.EMF);;WMF File (*.wmf *.WMF)"},
    {33877, CommandId::DrawingLibrary, "SVG Drawings", "Drag and drop an SVG drawing", "draw-path", "Svg",
     "svg;SVG", "SVG File (*.svg *.SVG)"},
};

constexpr QSize kPicture(50, 50);

}  // namespace

CDragDropView::CDragDropView(Workspace& workspace)
    : Pane(workspace),
      m_shelf(kShelves),
      m_tree(new LibraryTree(QLatin1String(kSymbolLibrary), QLatin1String(kSymbolExtension))),
      m_symbols(new SymbolList(kPicture)),
      m_pictures(new PictureList(kPicture)),
      m_lists(new QStackedWidget),
      m_deletionKey(new QAction(this)) {
  m_tree->setObjectName(QStringLiteral("1796"));
  m_symbols->setObjectName(QStringLiteral("1095"));
  m_tree->setFrameShape(QFrame::NoFrame);
  for (ThumbnailList* list : std::initializer_list<ThumbnailList*>{m_symbols, m_pictures}) {
    m_lists->addWidget(list);
    list->setFrameShape(QFrame::NoFrame);
    WhenUsed(list, &ThumbnailList::Chosen, [this](int item) { TakeUp(item); });
    // Another click on what is chosen takes it up again.
    WhenUsed(list, &QListView::clicked, [this](const QModelIndex& index) { TakeUp(index.row()); });
    connect(list->selectionModel(), &QItemSelectionModel::selectionChanged, this,
            &CDragDropView::UpdateDeletion);
    list->SetDragData([this](int item) { return DragDataOf(item).release(); });
  }
  auto* parts = new QSplitter(Qt::Vertical);
  parts->addWidget(m_tree);
  parts->addWidget(m_lists);
  parts->setStretchFactor(0, 2);
  parts->setStretchFactor(1, 3);
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->setSpacing(0);
  layout->addWidget(MakeTools());
  layout->addWidget(parts);
  WhenUsed(m_tree, &FolderTree::FolderChosen, [this] { ShowFolder(); });
  // Right after a click on a picture of one's own, the key means that; else it is the page's.
  m_deletionKey->setShortcut(QKeySequence::Delete);
  m_deletionKey->setEnabled(false);
  WhenUsed(m_deletionKey, &QAction::triggered, [this] { Delete(); });
  connect(m_tree, &QTreeWidget::itemPressed, m_deletionKey, [this] { m_deletionKey->setEnabled(false); });
  // Also when the pane floats: the click has given the keyboard back to the page.
  workspace.Window()->addAction(m_deletionKey);
  connect(&workspace.View(), &CKaliqView::PageChanged, m_deletionKey,
          [this] { m_deletionKey->setEnabled(false); });
  connect(&workspace.View(), &CKaliqView::ToolChanged, this, [this](ToolId id) {
    if (id == ToolId::Place) return;
    m_deletionKey->setEnabled(false);
    m_symbols->clearSelection();
    m_pictures->clearSelection();
  });
  ShowFolder();
}

// Nobody deletes what he doesn't see.
void CDragDropView::hideEvent(QHideEvent* event) {
  Pane::hideEvent(event);
  m_deletionKey->setEnabled(false);
}

QWidget* CDragDropView::MakeTools() {
  auto* tools = new QToolBar;
  tools->setIconSize({16, 16});
  const auto add = [&](const char* icon, const char* tip, int id, auto run) {
    QAction* action = tools->addAction(ThemeIcon(QLatin1String(icon)), tr(tip));
    WhenUsed(action, &QAction::triggered, run);
    action->setObjectName(QString::number(id));
    return action;
  };
  auto* shelves = new QActionGroup(this);
  for (const LibraryShelf& shelf : kShelves) {
    QAction* action = add(shelf.icon, shelf.tip, shelf.button, [this, &shelf] { ShowShelf(shelf); });
    action->setCheckable(true);
    action->setChecked(&shelf == m_shelf);
    shelves->addAction(action);
  }
  tools->addSeparator();
  m_import = add("document-import", "Import to the selected folder", 2144, [this] { Import(); });
  add("folder-new", "Create a folder under the selected folder", 33878, [this] { m_tree->MakeFolder(); });
  m_deletion = add("edit-delete", "Delete", 33867, [this] { Delete(); });
  return tools;
}

void CDragDropView::OpenedBy(CommandId command) {
  const bool isKept = command == CommandId::SaveAsSymbol;
  for (const LibraryShelf& shelf : kShelves)
    if (shelf.command == (isKept ? CommandId::SymbolLibrary : command)) ShowShelf(shelf);
  if (isKept) m_tree->Open(QLatin1String(kOwnSymbols));
}

// --- What shows ---

bool CDragDropView::ShowsSymbols() const { return m_shelf == kShelves; }

void CDragDropView::ShowShelf(const LibraryShelf& shelf) {
  findChild<QAction*>(QString::number(shelf.button))->setChecked(true);
  if (&shelf == m_shelf) return;
  m_shelf = &shelf;
  m_tree->SetLibrary(QLatin1String(shelf.folder), QLatin1String(ShowsSymbols() ? kSymbolExtension : ""),
                     tr(shelf.caption));
}

void CDragDropView::ShowFolder() {
  if (ShowsSymbols())
    m_symbols->ShowCategory(m_tree->Folder());
  else
    m_pictures->ShowFolder(QLatin1String(m_shelf->folder), m_tree->Folder(), QLatin1String(m_shelf->endings));
  m_lists->setCurrentWidget(ShowsSymbols() ? static_cast<QWidget*>(m_symbols) : m_pictures);
  m_import->setEnabled(!ShowsSymbols());
  UpdateDeletion();
}

// --- What is taken ---

void CDragDropView::TakeUp(int item) {
  CKaliqView& view = m_workspace.View();
  if (!ShowsSymbols()) {
    if (const QString file = m_pictures->Find(item); !file.isEmpty()) ::TakeUp(view, file);
  } else if (const LibrarySymbol* symbol = m_symbols->Find(item)) {
    ::TakeUp(view, CSymbolObject(symbol->outline, {}));
  }
  m_deletionKey->setEnabled(IsOwnChosen());
}

// With a picture of it as large as it will stand on the page.
std::unique_ptr<QMimeData> CDragDropView::DragDataOf(int item) const {
  const CKaliqView& view = m_workspace.View();
  const double ratio = devicePixelRatioF(), scale = view.Zoom() * ratio;
  std::unique_ptr<QMimeData> data;
  QImage picture;
  if (const LibrarySymbol* symbol = ShowsSymbols() ? m_symbols->Find(item) : nullptr) {
    data = ::DragDataOf(*symbol);
    picture = PaintSymbol(symbol->outline, scale, ToQColor(m_workspace.Tools().ColorThatShows(), 255));
  } else if (const QString file = ShowsSymbols() ? QString() : m_pictures->Find(item); !file.isEmpty()) {
    data = ::DragDataOf(file);
    const Point size = SizeOnPage(file, m_workspace.ActivePage().m_size);
    picture = PaintPictureFile(file, (QSizeF(size.x, size.y) * scale).toSize());
  }
  if (!data) return nullptr;
  picture.setDevicePixelRatio(ratio);
  data->setImageData(picture);
  return data;
}

// --- What the user keeps here ---

void CDragDropView::Import() {
  const QStringList files =
      QFileDialog::getOpenFileNames(window(), tr("Import"), PictureFolder(), tr(m_shelf->filter));
  if (files.isEmpty()) return;
  PictureFolder() = QFileInfo(files.first()).path();
  const QString folder = m_tree->Folder();
  const TakenPictures pictures =
      TakePictures(files, QLatin1String(m_shelf->folder) + u'/' + folder, QLatin1String(m_shelf->endings));
  // The first picture may have made the folder.
  m_tree->Open(folder);
  if (!pictures.taken.isEmpty()) m_pictures->ShowPicture(pictures.taken.first());
  if (!pictures.refused.isEmpty())
    m_workspace.Tell(tr("These pictures were not imported:") + u'\n' + pictures.refused.join(u'\n'));
}

bool CDragDropView::IsOwnChosen() const {
  if (!ShowsSymbols()) return IsOwnLibraryFile(m_pictures->Find(m_pictures->Selected()));
  const LibrarySymbol* symbol = m_symbols->Find(m_symbols->Selected());
  return symbol && IsOwnLibraryFile(FindStoredFile(symbol->file));
}

void CDragDropView::UpdateDeletion() {
  const bool isPicture = m_symbols->Selected() >= 0 || m_pictures->Selected() >= 0;
  m_deletion->setText(isPicture ? tr("Delete the selected picture") : tr("Delete the selected folder"));
  m_deletion->setEnabled(isPicture ? IsOwnChosen() : m_tree->CanDelete());
}

void CDragDropView::Delete() {
  if (m_symbols->Selected() < 0 && m_pictures->Selected() < 0) return m_tree->DeleteFolder();
  if (!IsOwnChosen()) return;
  if (Ask(window(), window()->windowTitle(), tr("Move the selected picture to the wastebasket?"),
          QMessageBox::No) != QMessageBox::Yes)
    return;
  const QString next = m_pictures->Find(m_pictures->Selected() + 1);
  const bool isDeleted = ShowsSymbols() ? DeleteSymbol(*m_symbols->Find(m_symbols->Selected()))
                                        : QFile::moveToTrash(m_pictures->Find(m_pictures->Selected()));
  if (!isDeleted) m_workspace.Tell(tr("The picture can't be deleted."));
  m_workspace.View().ResetToolState();
  ShowFolder();
  m_pictures->ShowPicture(next);
}
