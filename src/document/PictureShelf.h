#pragma once

#include <vector>

#include <QImage>
#include <QStringList>

#include "platform/Geometry.h"

// The shelves of the library that hold a file for each picture: icons, clip art and drawings. Symbols share
// files (SymbolLibrary.h).

struct PictureFolder {
  QString name;  // counted from the shelf; empty for what lies in the shelf itself
  QStringList files;
};

// Those of the folder, then those below it, each in its own. By endings such as "png;PNG".
std::vector<PictureFolder> PicturesIn(const QString& shelf, const QString& folder, const QString& endings);

// In proportion and as large as the room allows, on a transparent ground; photos no larger than they are.
// Null for what is no picture. For any thread.
QImage PaintPictureFile(const QString& file, QSize room);
// As it comes to a page of that size.
Point SizeOnPage(const QString& file, Point page);

// Copies the pictures into the user's own part of a folder, "Icons/Food". What lies there already is never
// replaced, nor is what the program brings. Only files with the endings show there. Answers those that were
// not taken, each with the reason.
struct TakenPictures {
  QStringList taken;
  QStringList refused;
};
TakenPictures TakePictures(const QStringList& files, const QString& folder, const QString& endings);
