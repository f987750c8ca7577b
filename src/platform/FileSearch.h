#pragma once

#include <QStringList>

// By letters whatever their case, with numbers by their value: 2 comes before 10. The same on every machine,
// since some lists know their items by place.
bool IsBeforeNaturally(const QString& a, const QString& b);

// The files of a folder, sub-folders among them where their names stand. By extension: those whose extension,
// in this very spelling, occurs in the filter, for example "png;PNG". By name: those whose name contains the
// filter in any spelling. Entries that start with a full stop are left out, and each folder is searched once,
// however many links lead to it. A missing folder has no files.
QStringList FindFilesRecursive(const QString& folder, const QString& filter, bool recurse,
                               bool matchByName = false);

QString WithSlashes(QString path);

// The file or folder that a path below the folder means when its separators may be backslashes and its names
// may be spelt with other capitals. Empty when there is none, or when the path leads out of the folder.
QString FindPathIn(const QString& folder, const QString& path);
