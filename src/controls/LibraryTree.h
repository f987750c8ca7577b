#pragma once

#include "controls/FolderTree.h"

// The folders of one library, the program's and the user's as one. The user's own can be made, renamed and
// deleted here; what belongs to the program stays as it is.
class LibraryTree final : public FolderTree {
  Q_OBJECT

public:
  // Where files with an extension hold many pictures each, they stand in place of folders.
  explicit LibraryTree(const QString& library, const QString& extension = {}, QWidget* parent = nullptr);

  // Turns to another library, at its top, which shows the title.
  void SetLibrary(const QString& library, const QString& extension, const QString& title);

  // Where the tree stands, counted from the library; empty for all of it.
  QString Folder() const;
  // Reads the folders anew and goes there.
  void Open(const QString& folder);
  // The user's own folder of that name, whether it exists or not.
  QString OwnFolder(const QString& folder) const;

  // Whether the user has a folder where the tree stands, which can be deleted.
  bool CanDelete() const;

  // Below the folder that the tree stands on.
  void MakeFolder();
  // Asks first.
  void DeleteFolder();

protected:
  void keyPressEvent(QKeyEvent* event) override;

private:
  void AllowRenaming();
  void RenameFolder(const QString& name);
  void Warn(const QString& message);

  QString m_library;
  QString m_suffix;
  QString m_title;
};
