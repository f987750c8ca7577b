#pragma once

#include <QDir>

#include "platform/PictureFile.h"

// The pictures of a file that is written again and again, as copies of unsaved work are: each is written
// once, to a folder beside the file, with its hash for a name.
class PicturesBeside {
public:
  explicit PicturesBeside(const QString& file);

  // Before the file is there that needs it. Empty when all of it is on the disk, else the reason.
  QString Add(const PictureFile& picture);
  // The file is there with the pictures that were added, and needs no others; or it is as before, and so are
  // they.
  void Settle(bool isWritten);
  bool AreSomeNew() const { return !m_new.isEmpty(); }
  void Remove() { m_folder.removeRecursively(); }
  // Gives them to another file, too. Empty when that went well, else the reason.
  QString CopyTo(const PicturesBeside& other) const;

  // Null when it isn't there as it was.
  PictureFile Find(const QByteArray& hash) const;

private:
  bool ShareWithOthers(const QString& name) const;

  QDir m_folder;
  QStringList m_needed;
  QStringList m_new;
};
