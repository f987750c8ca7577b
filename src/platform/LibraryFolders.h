#pragma once

#include <QStringList>

// Textures, symbols, brushes, templates and clip art lie beside the program (`data/`) and in the user's own
// data folder. Both are read as one; only the user's is ever written to. A library path such as
// "\Brushes\Bristle\bristle.bsh" counts from either; its separators and capitals don't matter.

struct LibraryRoots {
  QString program;
  QString user;
};
// To be changed only while nothing else runs: at start, or by tests.
LibraryRoots& CurrentLibraryRoots();

// Where that folder exists, the program's first.
QStringList LibraryFolders(const QString& folder);
// The user's file before the program's of the same name; empty when there is none.
QString FindLibraryFile(const QString& path);
// What FindFilesRecursive finds in both: the program's files keep their places, which some lists number them
// by, a user's file of the same name stands in for one, and the user's others follow.
QStringList LibraryFiles(const QString& folder, const QString& filter, bool recurse);

// Whether the file lies in the user's own part.
bool IsOwnLibraryFile(const QString& file);

// The user's own file of that library path, to write to. Its folders are made, and it starts as a copy of the
// program's file where there is one. Empty when that fails.
QString OwnLibraryFile(const QString& path);

// How documents store the name of a file, and back: with backslashes, and from the library on for what lies
// in it, so that a document shows the same on every machine. Only libraries are searched: a stranger's
// document may name any file. Finding gives an empty text when there is no such file, or a pipe or device
// that would hold up whoever reads it.
QString ToStoredPath(const QString& path);
QString FindStoredFile(const QString& stored);
