#include "controls/LibraryTree.h"

#include <QAction>
#include <QDir>

#include "controls/Messages.h"
#include "platform/FileReplacement.h"
#include "platform/LibraryFolders.h"

namespace {

bool IsFolderName(const QString& name) {
  return !name.isEmpty() && !name.startsWith(u'.') && !name.contains(u'/') && !name.contains(u'\\');
}

QString Below(const QString& folder, const QString& name) {
  return folder.isEmpty() ? name : folder + u'/' + name;
}

}  // namespace

LibraryTree::LibraryTree(const QString& library, const QString& extension, QWidget* parent)
    : FolderTree(parent) {
  connect(this, &FolderTree::FolderChosen, this, &LibraryTree::AllowRenaming);
  connect(this, &QTreeWidget::itemChanged, this,
          [this](const QTreeWidgetItem* item) { RenameFolder(item->text(0)); });
  auto* deletion = new QAction(this);
  deletion->setShortcut(QKeySequence::Delete);
  deletion->setShortcutContext(Qt::WidgetShortcut);
  connect(deletion, &QAction::triggered, this, &LibraryTree::DeleteFolder);
  addAction(deletion);
  // After a click the keyboard is elsewhere, but the key means this folder as long as one sees it.
  auto* renaming = new QAction(this);
  renaming->setShortcut(Qt::Key_F2);
  connect(renaming, &QAction::triggered, this, [this] {
    const bool isEditable = currentItem() && currentItem()->flags() & Qt::ItemIsEditable;
    if (isEditable && !viewport()->visibleRegion().isEmpty()) editItem(currentItem());
  });
  addAction(renaming);
  SetLibrary(library, extension, library);
}

void LibraryTree::SetLibrary(const QString& library, const QString& extension, const QString& title) {
  m_library = library;
  m_suffix = extension.isEmpty() ? QString() : u'.' + extension;
  m_title = title;
  Open({});
}

QString LibraryTree::Folder() const {
  const QString path = Current().paths.value(0);
  for (const QString& library : LibraryFolders(m_library))
    if (path.startsWith(library + u'/')) return path.mid(library.size() + 1).chopped(m_suffix.size());
  return {};
}

void LibraryTree::Open(const QString& folder) {
  SetRoot({m_title, LibraryFolders(m_library)}, m_suffix.mid(1));
  SetCurrent(folder);
}

QString LibraryTree::OwnFolder(const QString& folder) const {
  const QString own = QDir::cleanPath(CurrentLibraryRoots().user + u'/' + m_library + u'/' + folder);
  return folder.isEmpty() ? own : own + m_suffix;
}

void LibraryTree::AllowRenaming() {
  const QString folder = Folder();
  if (folder.isEmpty()) return;
  const QSignalBlocker blocker(this);
  const bool isOwn = Current().paths == QStringList(OwnFolder(folder));
  currentItem()->setFlags(currentItem()->flags().setFlag(Qt::ItemIsEditable, isOwn));
}

// From the name that is being typed come keys that it has no use for, such as Up: they would end it.
void LibraryTree::keyPressEvent(QKeyEvent* event) {
  if (state() != EditingState) FolderTree::keyPressEvent(event);
}

// --- Folders change on disk first, then they are shown ---

void LibraryTree::MakeFolder() {
  // Files have nothing below them.
  const QString parent = m_suffix.isEmpty() ? Folder() : QString();
  int number = 1;
  const auto folder = [&] { return Below(parent, QStringLiteral("NewFolder_%1").arg(number)); };
  while (QFileInfo::exists(OwnFolder(folder()))) ++number;
  const QString path = OwnFolder(folder());
  const bool isMade = m_suffix.isEmpty()
                          ? QDir().mkpath(path)
                          : QDir().mkpath(OwnFolder(parent)) && ReplaceFile(path, {}).isEmpty();
  if (!isMade) return Warn(tr("The folder %1 can't be made.").arg(QDir::toNativeSeparators(path)));
  Open(folder());
  // For the name that the user has in mind.
  editItem(currentItem());
}

void LibraryTree::RenameFolder(const QString& name) {
  const QString folder = Folder(), renamed = Below(folder.section(u'/', 0, -2), name);
  if (folder.isEmpty() || renamed == folder) return;
  const bool isRenamed = IsFolderName(name) && !QFileInfo::exists(OwnFolder(renamed)) &&
                         QDir().rename(OwnFolder(folder), OwnFolder(renamed));
  // Not while the tree still closes its editor, which a message's loop would delete.
  const auto show = [this, isRenamed, name, shown = isRenamed ? renamed : folder] {
    Open(shown);
    if (!isRenamed) Warn(tr("The folder can't be called \"%1\".").arg(name));
  };
  QMetaObject::invokeMethod(this, show, Qt::QueuedConnection);
}

bool LibraryTree::CanDelete() const {
  const QString folder = Folder();
  return !folder.isEmpty() && QFileInfo::exists(OwnFolder(folder));
}

void LibraryTree::DeleteFolder() {
  if (!CanDelete()) return;
  const QString folder = Folder();
  const auto answer =
      Ask(this, window()->windowTitle(),
          tr("Move the folder \"%1\" with its pictures to the wastebasket?").arg(folder), QMessageBox::No);
  if (answer != QMessageBox::Yes) return;
  if (!QFile::moveToTrash(OwnFolder(folder))) Warn(tr("The folder \"%1\" can't be deleted.").arg(folder));
  Open(folder.section(u'/', 0, -2));
}

void LibraryTree::Warn(const QString& message) { ShowMessage(this, window()->windowTitle(), message); }
