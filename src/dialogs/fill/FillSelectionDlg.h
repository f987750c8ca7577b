#pragma once

#include <QDialog>
#include <QStringList>

#include "controls/FolderTree.h"

class ThumbnailList;

// Picks a picture from the library of textures, whose folders it can change. Only the user's own part of the
// library is ever written to.
class CFillSelectionDlg final : public QDialog {
  Q_OBJECT

public:
  // Both take the file's name as documents store it. Empty when nothing was chosen.
  static QString Choose(QWidget* parent, const QString& current);

private:
  CFillSelectionDlg(QWidget* parent, const QString& current);

  void ShowFolders(const QString& chosen);
  void ShowImages(const QString& chosen = {});
  // The folder that the tree stands on, counted from the library; empty for all of it.
  QString Folder() const;
  void MakeFolder();
  void RenameFolder(const QString& name);
  void DeleteFolder();
  void Import();

  FolderTree* m_tree;
  ThumbnailList* m_images;
  QStringList m_files;
};
