#pragma once

#include <QDialog>
#include <QStringList>

#include "controls/LibraryTree.h"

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

  void ShowImages(const QString& chosen = {});
  void Import();

  LibraryTree* m_tree;
  ThumbnailList* m_images;
  QStringList m_files;
};
