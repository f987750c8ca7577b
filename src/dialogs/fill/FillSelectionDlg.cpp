#include "dialogs/fill/FillSelectionDlg.h"

#include <QAction>
#include <QDialogButtonBox>
#include <QDir>
#include <QFileDialog>
#include <QGridLayout>
#include <QLabel>
#include <QMessageBox>
#include <QPainter>
#include <QPushButton>

#include "controls/ThumbnailList.h"
#include "platform/LibraryFolders.h"
#include "platform/Picture.h"

namespace {

constexpr QSize kThumbnail{80, 60};

QString Library() { return QStringLiteral("Textures"); }

// The user's own folder of that name in the library, whether it exists or not.
QString OwnFolder(const QString& folder) {
  return QDir::cleanPath(CurrentLibraryRoots().user + u'/' + Library() + u'/' + folder);
}

FolderTreeItem WholeLibrary() { return {Library(), LibraryFolders(Library())}; }

bool IsFolderName(const QString& name) {
  return !name.isEmpty() && !name.startsWith(u'.') && !name.contains(u'/') && !name.contains(u'\\');
}

// As it fills an object, not as a single tile.
Thumbnail TextureThumbnail(const QString& file) {
  return {QFileInfo(file).completeBaseName(), file, [file](QSize pixels) {
            const QImage tile = Picture::Load(file).View();
            if (tile.isNull()) return QImage();
            QImage card(pixels, QImage::Format_RGB32);
            card.fill(Qt::white);
            QBrush brush(tile.scaledToHeight(pixels.height(), Qt::SmoothTransformation));
            QPainter(&card).fillRect(card.rect(), brush);
            return card;
          }};
}

}  // namespace

QString CFillSelectionDlg::Choose(QWidget* parent, const QString& current) {
  CFillSelectionDlg dialog(parent, current);
  if (dialog.exec() != Accepted) return {};
  const int chosen = dialog.m_images->Current();
  return chosen < 0 ? QString() : ToStoredPath(dialog.m_files[chosen]);
}

CFillSelectionDlg::CFillSelectionDlg(QWidget* parent, const QString& current)
    : QDialog(parent), m_tree(new FolderTree), m_images(new ThumbnailList(kThumbnail)) {
  setWindowTitle(tr("Texture Selection Dialog"));
  resize(780, 520);
  m_tree->setObjectName(QStringLiteral("1796"));
  m_images->setObjectName(QStringLiteral("1095"));
  const auto addButton = [this](const char* text, int id, void (CFillSelectionDlg::*run)()) {
    auto* button = new QPushButton(tr(text));
    button->setObjectName(QString::number(id));
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, run);
    return button;
  };
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  QPushButton* ok = buttons->button(QDialogButtonBox::Ok);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  auto* note = new QLabel(tr("Note: Select an existing folder or create a new folder to import images. "));
  note->setWordWrap(true);

  auto* layout = new QGridLayout(this);
  layout->addWidget(new QLabel(tr("Folder Structure")), 0, 0, 1, 2);
  layout->addWidget(new QLabel(tr("Preview")), 0, 2);
  layout->addWidget(m_tree, 1, 0, 1, 2);
  layout->addWidget(m_images, 1, 2);
  layout->addWidget(addButton("New", 1008, &CFillSelectionDlg::MakeFolder), 2, 0);
  layout->addWidget(addButton("Import", 1797, &CFillSelectionDlg::Import), 2, 1);
  layout->addWidget(note, 2, 2);
  layout->addWidget(buttons, 3, 0, 1, 3);
  layout->setColumnStretch(2, 1);
  m_tree->setFixedWidth(220);

  connect(m_images, &ThumbnailList::Confirmed, this, &QDialog::accept);
  connect(m_images->selectionModel(), &QItemSelectionModel::selectionChanged, this,
          [this, ok] { ok->setEnabled(m_images->selectionModel()->hasSelection()); });
  connect(m_tree, &FolderTree::FolderChosen, this, [this] { ShowImages(); });
  connect(m_tree, &QTreeWidget::itemChanged, this,
          [this](const QTreeWidgetItem* item) { RenameFolder(item->text(0)); });
  auto* deletion = new QAction(m_tree);
  deletion->setShortcut(QKeySequence::Delete);
  deletion->setShortcutContext(Qt::WidgetShortcut);
  connect(deletion, &QAction::triggered, this, &CFillSelectionDlg::DeleteFolder);
  m_tree->addAction(deletion);

  ok->setEnabled(false);
  ShowFolders({});
  ShowImages(FindStoredFile(current));
}

void CFillSelectionDlg::ShowFolders(const QString& chosen) {
  m_tree->SetRoot(WholeLibrary());
  m_tree->SetCurrent(chosen);
}

QString CFillSelectionDlg::Folder() const {
  const QString path = m_tree->Current().paths.value(0);
  for (const QString& library : LibraryFolders(Library()))
    if (path.startsWith(library + u'/')) return path.mid(library.size() + 1);
  return {};
}

void CFillSelectionDlg::ShowImages(const QString& chosen) {
  // The user's own folders can take another name.
  const QString folder = Folder();
  if (QTreeWidgetItem* item = m_tree->currentItem(); item && !folder.isEmpty()) {
    const QSignalBlocker blocker(m_tree);
    const bool isOwn = m_tree->Current().paths == QStringList(OwnFolder(folder));
    item->setFlags(item->flags().setFlag(Qt::ItemIsEditable, isOwn));
  }
  m_files =
      LibraryFiles(Library() + u'/' + folder,
                   QStringLiteral("jpg;JPG;jpeg;JPEG;bmp;BMP;gif;GIF;tif;TIF;png;PNG"), folder.isEmpty());
  std::vector<Thumbnail> thumbnails;
  for (const QString& file : m_files) thumbnails.push_back(TextureThumbnail(file));
  m_images->SetThumbnails(std::move(thumbnails));
  if (const auto index = m_files.indexOf(chosen); index >= 0) m_images->SetCurrent(static_cast<int>(index));
}

// --- Folders change on disk first, then they are shown ---

void CFillSelectionDlg::MakeFolder() {
  const QString parent = Folder();
  int number = 1;
  const auto name = [&] { return QStringLiteral("NewFolder_%1").arg(number); };
  while (QFileInfo::exists(OwnFolder(parent) + u'/' + name())) ++number;
  const QString folder = parent.isEmpty() ? name() : parent + u'/' + name();
  if (!QDir().mkpath(OwnFolder(folder))) {
    QMessageBox::warning(this, windowTitle(),
                         tr("The folder %1 can't be made.").arg(QDir::toNativeSeparators(OwnFolder(folder))));
    return;
  }
  ShowFolders(folder);
}

void CFillSelectionDlg::RenameFolder(const QString& name) {
  const QString folder = Folder(), parent = folder.section(u'/', 0, -2);
  const QString renamed = parent.isEmpty() ? name : parent + u'/' + name;
  if (folder.isEmpty() || renamed == folder) return;
  const bool isRenamed = IsFolderName(name) && !QFileInfo::exists(OwnFolder(renamed)) &&
                         QDir().rename(OwnFolder(folder), OwnFolder(renamed));
  if (!isRenamed)
    QMessageBox::warning(this, windowTitle(), tr("The folder can't be called \"%1\".").arg(name));
  // Not while the tree still closes its editor.
  QMetaObject::invokeMethod(
      this, [this, shown = isRenamed ? renamed : folder] { ShowFolders(shown); }, Qt::QueuedConnection);
}

void CFillSelectionDlg::DeleteFolder() {
  const QString folder = Folder(), own = OwnFolder(folder);
  if (folder.isEmpty() || !QFileInfo::exists(own)) return;
  const auto answer = QMessageBox::question(
      this, windowTitle(), tr("Move the folder \"%1\" with its pictures to the wastebasket?").arg(folder));
  if (answer != QMessageBox::Yes) return;
  if (!QFile::moveToTrash(own))
    QMessageBox::warning(this, windowTitle(), tr("The folder \"%1\" can't be deleted.").arg(folder));
  ShowFolders(folder.section(u'/', 0, -2));
  ShowImages();
}

void CFillSelectionDlg::Import() {
  const QStringList pictures =
      QFileDialog::getOpenFileNames(this, tr("Import"), {},
                                    tr("PNG File") + QLatin1String(" (*.png *.PNG);;") + tr("BITMAP File") +
                                        QLatin1String(" (*.bmp *.BMP);;") + tr("JPEG File") +
                                        QLatin1String(" (*.jpg *.JPG *.jpeg *.JPEG)"));
  if (pictures.isEmpty()) return;
  const QDir target(OwnFolder(Folder()));
  QStringList failed;
  for (const QString& picture : pictures)
    if (!target.mkpath(QStringLiteral(".")) ||
        !QFile::copy(picture, target.filePath(QFileInfo(picture).fileName())))
      failed += QFileInfo(picture).fileName();
  // A picture of that name stays as it is.
  if (!failed.isEmpty())
    QMessageBox::warning(
        this, windowTitle(),
        tr("These pictures could not be copied, or the folder already has others of their names:\n%1")
            .arg(failed.join(u'\n')));
  ShowFolders(Folder());
  ShowImages(target.filePath(QFileInfo(pictures.first()).fileName()));
}
