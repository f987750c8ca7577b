#include "controls/FolderTree.h"

#include <map>

#include <QCollator>
#include <QDir>

#include "controls/Icons.h"

namespace {

constexpr int kPathsRole = Qt::UserRole;

FolderTreeItem FolderOf(const QTreeWidgetItem& item) {
  return {item.text(0), item.data(0, kPathsRole).toStringList()};
}

// In natural order: 2 before 10.
std::vector<FolderTreeItem> SubfoldersOf(const FolderTreeItem& folder, const QString& extension) {
  // The plain C locale knows no natural order.
  QCollator natural(QLocale::system().language() == QLocale::C ? QLocale(QLocale::English)
                                                               : QLocale::system());
  natural.setNumericMode(true);
  natural.setCaseSensitivity(Qt::CaseInsensitive);
  std::map<QString, FolderTreeItem, QCollator> byName(natural);
  for (const QString& path : folder.paths) {
    const QDir directory(path);
    const QStringList entries =
        extension.isEmpty()
            ? directory.entryList(QDir::Dirs | QDir::NoDotAndDotDot | QDir::Readable)
            : directory.entryList({QStringLiteral("*.") + extension}, QDir::Files | QDir::Readable);
    for (const QString& entry : entries) {
      const QString name = extension.isEmpty() ? entry : entry.chopped(extension.size() + 1);
      FolderTreeItem& subfolder = byName[name];
      if (subfolder.name.isEmpty()) subfolder.name = name;
      subfolder.paths.append(directory.filePath(entry));
    }
  }
  std::vector<FolderTreeItem> subfolders;
  for (auto& [name, subfolder] : byName) subfolders.push_back(std::move(subfolder));
  return subfolders;
}

}  // namespace

FolderTree::FolderTree(QWidget* parent) : QTreeWidget(parent) {
  setHeaderHidden(true);
  connect(this, &QTreeWidget::itemExpanded, this, &FolderTree::LoadChildren);
  connect(this, &QTreeWidget::currentItemChanged, this, [this](const QTreeWidgetItem* item) {
    if (item) emit FolderChosen(FolderOf(*item));
  });
}

void FolderTree::SetRoot(const FolderTreeItem& root, const QString& extension) {
  const QSignalBlocker blocker(this);
  m_extension = extension;
  clear();
  QTreeWidgetItem* item = Add(invisibleRootItem(), root);
  LoadChildren(item);
  item->setExpanded(true);
}

FolderTreeItem FolderTree::Current() const {
  const QTreeWidgetItem* item = currentItem() ? currentItem() : topLevelItem(0);
  return item ? FolderOf(*item) : FolderTreeItem{};
}

void FolderTree::SetCurrent(const QString& path) {
  QTreeWidgetItem* item = topLevelItem(0);
  for (const QString& name : path.split(u'/', Qt::SkipEmptyParts)) {
    if (!item) return;
    LoadChildren(item);
    QTreeWidgetItem* found = nullptr;
    for (int i = 0; i < item->childCount(); ++i)
      if (item->child(i)->text(0).compare(name, Qt::CaseInsensitive) == 0) found = item->child(i);
    item = found;
  }
  if (item) setCurrentItem(item);
}

QTreeWidgetItem* FolderTree::Add(QTreeWidgetItem* parent, const FolderTreeItem& folder) {
  auto* item = new QTreeWidgetItem(parent, {folder.name});
  item->setData(0, kPathsRole, folder.paths);
  item->setIcon(0, ThemeIcon(QStringLiteral("folder")));
  if (!SubfoldersOf(folder, m_extension).empty())
    item->setChildIndicatorPolicy(QTreeWidgetItem::ShowIndicator);
  return item;
}

void FolderTree::LoadChildren(QTreeWidgetItem* item) {
  if (item->childCount() > 0) return;
  for (const FolderTreeItem& subfolder : SubfoldersOf(FolderOf(*item), m_extension)) Add(item, subfolder);
}
