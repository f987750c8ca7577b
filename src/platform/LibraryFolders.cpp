#include "platform/LibraryFolders.h"

#include <QCoreApplication>
#include <QDir>
#include <QHash>
#include <QStandardPaths>

#include "platform/FileReplacement.h"
#include "platform/FileSearch.h"

namespace {

// The path from the folder on, or empty for what lies elsewhere.
QString Below(const QString& folder, const QString& path) {
  const QString start = QDir::cleanPath(folder) + u'/';
  return !folder.isEmpty() && path.startsWith(start) ? path.mid(start.size()) : QString();
}

QString WithBackslashes(QString path) { return path.replace(u'/', u'\\'); }

// A library path spelt as the folders that exist already are.
QString OwnSpelling(const QString& path) {
  QString place = CurrentLibraryRoots().user;
  for (const QString& name : WithSlashes(path).split(u'/', Qt::SkipEmptyParts)) {
    if (name == QLatin1String("..")) return {};
    const QString found = FindPathIn(place, name);
    place = found.isEmpty() ? place + u'/' + name : found;
  }
  return place;
}

}  // namespace

LibraryRoots& CurrentLibraryRoots() {
  static LibraryRoots roots{
      QCoreApplication::applicationDirPath() + QStringLiteral("/data"),
      QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + QStringLiteral("/Tavorin")};
  return roots;
}

QStringList LibraryFolders(const QString& folder) {
  QStringList folders{FindPathIn(CurrentLibraryRoots().program, folder),
                      FindPathIn(CurrentLibraryRoots().user, folder)};
  folders.removeAll(QString());
  return folders;
}

QString FindLibraryFile(const QString& path) {
  const QString own = FindPathIn(CurrentLibraryRoots().user, path);
  return own.isEmpty() ? FindPathIn(CurrentLibraryRoots().program, path) : own;
}

QStringList LibraryFiles(const QString& folder, const QString& filter, bool recurse) {
  const LibraryRoots& roots = CurrentLibraryRoots();
  QStringList others = FindFilesRecursive(FindPathIn(roots.user, folder), filter, recurse);
  QHash<QString, QString> own;
  for (const QString& file : others) own.insert(Below(roots.user, file).toCaseFolded(), file);
  QStringList files = FindFilesRecursive(FindPathIn(roots.program, folder), filter, recurse);
  for (QString& file : files) {
    const QString stead = own.take(Below(roots.program, file).toCaseFolded());
    if (!stead.isEmpty()) file = stead;
  }
  others.removeIf([&](const QString& file) { return !own.contains(Below(roots.user, file).toCaseFolded()); });
  return files + others;
}

bool IsOwnLibraryFile(const QString& file) {
  return !Below(CurrentLibraryRoots().user, QDir::cleanPath(file)).isEmpty();
}

QString OwnLibraryFile(const QString& path) {
  const QString own = OwnSpelling(path);
  if (own.isEmpty() || !QDir().mkpath(QFileInfo(own).path())) return {};
  const QString shipped = FindPathIn(CurrentLibraryRoots().program, path);
  return QFile::exists(own) || shipped.isEmpty() || CopyFile(shipped, own).isEmpty() ? own : QString();
}

QString ToStoredPath(const QString& path) {
  // Backslashes that are part of a name can't be told from separators later.
  if (path.contains(u'\\')) return path;
  const QString plain = QDir::cleanPath(path);
  for (const QString& root : {CurrentLibraryRoots().program, CurrentLibraryRoots().user})
    if (const QString name = Below(root, plain); !name.isEmpty()) return WithBackslashes(u'/' + name);
  return WithBackslashes(plain);
}

QString FindStoredFile(const QString& stored) {
  if (stored.isEmpty()) return {};
  if (const QString found = FindLibraryFile(stored); QFileInfo(found).isFile()) return found;
  // Names with backslashes of their own are stored as they are.
  if (const QString plain = QDir::cleanPath(stored); IsOwnLibraryFile(plain) && QFileInfo(plain).isFile())
    return plain;
  // A whole path from another machine, where the library lay elsewhere.
  QStringList names = WithSlashes(stored).split(u'/', Qt::SkipEmptyParts);
  while (names.size() > 2) {
    names.removeFirst();
    if (const QString found = FindLibraryFile(names.join(u'/')); QFileInfo(found).isFile()) return found;
  }
  return {};
}
