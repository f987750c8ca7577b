#pragma once

#include "controls/ThumbnailList.h"

// Pictures of one shelf of the library to choose from.
class PictureList final : public ThumbnailList {
  Q_OBJECT

public:
  explicit PictureList(QSize pictureSize, QWidget* parent = nullptr);

  // What lies in the folder, then all folders below it, each under its name.
  void ShowFolder(const QString& shelf, const QString& folder, const QString& endings);
  // Empty for a heading and for no place in the list.
  QString Find(int index) const { return m_files.value(index); }
  // Brings it into sight.
  void ShowPicture(const QString& file);

private:
  // By place in the list.
  QStringList m_files;
};
