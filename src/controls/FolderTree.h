#pragma once

#include <QStringList>
#include <QTreeWidget>

// A folder of a library. Libraries lie in several places (beside the program, in the user's own data):
// folders of the same name in the same place are one.
struct FolderTreeItem {
  QString name;
  QStringList paths;
};

// The folders below a library's own. Subfolders are read when they are opened.
class FolderTree : public QTreeWidget {
  Q_OBJECT

public:
  explicit FolderTree(QWidget* parent = nullptr);

  // Shows the library anew, its first level open. Where files with an extension hold many pictures each, they
  // stand in place of folders.
  void SetRoot(const FolderTreeItem& root, const QString& extension = {});
  // The root while nothing is chosen.
  FolderTreeItem Current() const;
  // By its path below the root, "Plants/Flowers"; nothing happens when it is not there.
  void SetCurrent(const QString& path);

signals:
  void FolderChosen(const FolderTreeItem& folder);

private:
  QTreeWidgetItem* Add(QTreeWidgetItem* parent, const FolderTreeItem& folder);
  void LoadChildren(QTreeWidgetItem* item);

  QString m_extension;
};
