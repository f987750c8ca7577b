#include "document/PicturesBeside.h"

#include <QFileInfo>

#include "platform/FileReplacement.h"

namespace {

const QString kEnding = QStringLiteral(".pictures");

}  // namespace

PicturesBeside::PicturesBeside(const QString& file) : m_folder(file + kEnding) {}

QString PicturesBeside::Add(const PictureFile& picture) {
  const QString name = QString::fromLatin1(picture.Hash());
  m_needed += name;
  if (m_folder.exists(name)) return {};
  m_folder.mkpath(QStringLiteral("."));
  m_new += name;
  return ShareWithOthers(name) ? QString() : ReplaceFile(m_folder.filePath(name), picture.Bytes());
}

// The copy of the same document before it was saved may have it, or that of another window.
bool PicturesBeside::ShareWithOthers(const QString& name) const {
  const QDir parent = QFileInfo(m_folder.path()).dir();
  const QStringList others = parent.entryList({u'*' + kEnding}, QDir::Dirs);
  return std::ranges::any_of(others, [&](const QString& other) {
    return ShareFile(parent.filePath(other + u'/' + name), m_folder.filePath(name));
  });
}

void PicturesBeside::Settle(bool isWritten) {
  for (const QString& name : isWritten ? m_folder.entryList(QDir::Files) : m_new)
    if (!isWritten || !m_needed.contains(name)) m_folder.remove(name);
  // Only where it is empty.
  m_folder.rmdir(m_folder.path());
}

QString PicturesBeside::CopyTo(const PicturesBeside& other) const {
  QString reason;
  for (const QString& name : m_folder.entryList(QDir::Files)) {
    other.m_folder.mkpath(QStringLiteral("."));
    const QString from = m_folder.filePath(name), to = other.m_folder.filePath(name);
    if (reason.isEmpty() && !ShareFile(from, to)) reason = CopyFile(from, to);
  }
  return reason;
}

PictureFile PicturesBeside::Find(const QByteArray& hash) const {
  if (hash.isEmpty() || hash.contains('/')) return {};
  const PictureFile picture({}, PictureFile::At(m_folder.filePath(QString::fromLatin1(hash))).Bytes());
  return picture.Hash() == hash ? picture : PictureFile();
}
