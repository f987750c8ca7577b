#include "dialogs/fill/FillSelectionDlg.h"

#include <QDialogButtonBox>
#include <QDir>
#include <QFileDialog>
#include <QGridLayout>
#include <QLabel>
#include <QPainter>
#include <QPushButton>

#include "controls/Messages.h"
#include "controls/ThumbnailList.h"
#include "platform/LibraryFolders.h"
#include "platform/Picture.h"
#include "view/FileDrop.h"

namespace {

constexpr QSize kThumbnail{80, 60};

QString Library() { return QStringLiteral("Textures"); }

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
    : QDialog(parent), m_tree(new LibraryTree(Library())), m_images(new ThumbnailList(kThumbnail)) {
  setWindowTitle(tr("Texture Selection Dialog"));
  resize(780, 520);
  m_tree->setObjectName(QStringLiteral("1796"));
  m_images->setObjectName(QStringLiteral("1095"));
  const auto addButton = [](const char* text, int id, auto* receiver, auto run) {
    auto* button = new QPushButton(tr(text));
    button->setObjectName(QString::number(id));
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, receiver, run);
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
  layout->addWidget(addButton("New", 1008, m_tree, &LibraryTree::MakeFolder), 2, 0);
  layout->addWidget(addButton("Import", 1797, this, &CFillSelectionDlg::Import), 2, 1);
  layout->addWidget(note, 2, 2);
  layout->addWidget(buttons, 3, 0, 1, 3);
  layout->setColumnStretch(2, 1);
  m_tree->setFixedWidth(220);

  connect(m_images, &ThumbnailList::Confirmed, this, &QDialog::accept);
  connect(m_images->selectionModel(), &QItemSelectionModel::selectionChanged, this,
          [this, ok] { ok->setEnabled(m_images->selectionModel()->hasSelection()); });
  connect(m_tree, &FolderTree::FolderChosen, this, [this] { ShowImages(); });

  ok->setEnabled(false);
  ShowImages(FindStoredFile(current));
}

void CFillSelectionDlg::ShowImages(const QString& chosen) {
  const QString folder = m_tree->Folder();
  m_files = LibraryFiles(Library() + u'/' + folder,
                         QStringLiteral("jpg;JPG;jpeg;JPEG;bmp;BMP;gif;GIF;tif;TIF;png;PNG;emf;EMF;wmf;WMF"),
                         folder.isEmpty());
  std::vector<Thumbnail> thumbnails;
  for (const QString& file : m_files) thumbnails.push_back(TextureThumbnail(file));
  m_images->SetThumbnails(std::move(thumbnails));
  if (const auto index = m_files.indexOf(chosen); index >= 0) m_images->SetCurrent(static_cast<int>(index));
}

void CFillSelectionDlg::Import() {
  const QStringList pictures =
      QFileDialog::getOpenFileNames(this, tr("Import"), PictureFolder(),
                                    tr("All Pictures (*.png *.PNG *.bmp *.BMP *.jpg *.JPG *.jpeg *.JPEG);;"
                                       "PNG File (*.png *.PNG);;BITMAP File (*.bmp *.BMP);;"
                                       "JPEG File (*.jpg *.JPG *.jpeg *.JPEG)"));
  if (pictures.isEmpty()) return;
  PictureFolder() = QFileInfo(pictures.front()).path();
  const QDir target(m_tree->OwnFolder(m_tree->Folder()));
  QStringList failed;
  for (const QString& picture : pictures)
    if (!target.mkpath(QStringLiteral(".")) ||
        !QFile::copy(picture, target.filePath(QFileInfo(picture).fileName())))
      failed += QFileInfo(picture).fileName();
  // A picture of that name stays as it is.
  if (!failed.isEmpty())
    ShowMessage(this, windowTitle(),
                tr("These pictures could not be copied, or the folder already has others of their names:\n%1")
                    .arg(failed.join(u'\n')));
  m_tree->Open(m_tree->Folder());
  ShowImages(target.filePath(QFileInfo(pictures.first()).fileName()));
}
