#include "platform/FileSearch.h"

#include <QDir>
#include <QSet>

namespace {

qsizetype SkipWhile(const QString& text, qsizetype from, bool (*matches)(QChar)) {
  while (from < text.size() && matches(text[from])) ++from;
  return from;
}

bool IsDigit(QChar character) { return character >= u'0' && character <= u'9'; }
bool IsZero(QChar character) { return character == u'0'; }

int Compare(const QString& a, const QString& b) {
  qsizetype i = 0, k = 0;
  while (i < a.size() && k < b.size()) {
    if (IsDigit(a[i]) && IsDigit(b[k])) {
      i = SkipWhile(a, i, IsZero);
      k = SkipWhile(b, k, IsZero);
      const qsizetype endA = SkipWhile(a, i, IsDigit), endB = SkipWhile(b, k, IsDigit);
      if (endA - i != endB - k) return endA - i < endB - k ? -1 : 1;
      if (const int order = a.mid(i, endA - i).compare(b.mid(k, endB - k)); order != 0) return order;
      i = endA;
      k = endB;
      continue;
    }
    const QChar left = a[i++].toCaseFolded(), right = b[k++].toCaseFolded();
    if (left != right) return left < right ? -1 : 1;
  }
  if ((i < a.size()) != (k < b.size())) return i < a.size() ? 1 : -1;
  // Names that differ only in capitals or leading zeros still have an order.
  return a.compare(b);
}

class Search {
public:
  Search(const QString& filter, bool recurse, bool matchByName)
      : m_filter(filter), m_recurse(recurse), m_matchByName(matchByName) {}

  void In(const QString& folder) {
    if (folder.isEmpty()) return;
    const QString place = QFileInfo(folder).canonicalFilePath();
    if (place.isEmpty() || m_searched.contains(place)) return;
    m_searched.insert(place);
    QFileInfoList entries =
        QDir(folder).entryInfoList(QDir::AllEntries | QDir::NoDotAndDotDot, QDir::Unsorted);
    std::ranges::sort(entries, IsBeforeNaturally, &QFileInfo::fileName);
    for (const QFileInfo& entry : entries) {
      if (entry.isDir()) {
        if (m_recurse) In(entry.filePath());
      } else if (Matches(entry.fileName())) {
        m_files.append(entry.filePath());
      }
    }
  }
  const QStringList& Files() const { return m_files; }

private:
  bool Matches(const QString& name) const {
    if (m_matchByName) return name.contains(m_filter, Qt::CaseInsensitive);
    const qsizetype stop = name.lastIndexOf(u'.');
    return m_filter.contains(stop < 0 ? name.chopped(1) : name.mid(stop + 1));
  }

  const QString m_filter;
  const bool m_recurse;
  const bool m_matchByName;
  QSet<QString> m_searched;
  QStringList m_files;
};

QString FindEntry(const QString& folder, const QString& name) {
  const QDir directory(folder);
  if (directory.exists(name)) return directory.filePath(name);
  for (const QString& entry : directory.entryList(QDir::AllEntries | QDir::Hidden))
    if (entry.compare(name, Qt::CaseInsensitive) == 0) return directory.filePath(entry);
  return {};
}

}  // namespace

bool IsBeforeNaturally(const QString& a, const QString& b) { return Compare(a, b) < 0; }

QStringList FindFilesRecursive(const QString& folder, const QString& filter, bool recurse, bool matchByName) {
  Search search(filter, recurse, matchByName);
  search.In(folder);
  return search.Files();
}

QString WithSlashes(QString path) { return path.replace(u'\\', u'/'); }

QString FindPathIn(const QString& folder, const QString& path) {
  // No folder is no place to look, while an empty name would mean the current one.
  if (!QFileInfo::exists(folder)) return {};
  QString found = folder;
  for (const QString& name : WithSlashes(path).split(u'/', Qt::SkipEmptyParts)) {
    if (name == QLatin1String(".")) continue;
    if (name == QLatin1String("..")) return {};
    found = FindEntry(found, name);
    if (found.isEmpty()) return {};
  }
  return found;
}
