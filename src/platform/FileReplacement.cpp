#include "platform/FileReplacement.h"

#include <cerrno>
#include <fcntl.h>
#include <sys/stat.h>
#include <sys/xattr.h>
#include <tuple>
#include <unistd.h>

#include <QFileInfo>

namespace {

// A power cut may take the name of a file that is on the disk already.
void SecureName(const QString& path) {
  const QString folder = QFileInfo(QFileInfo(path).canonicalFilePath()).path();
  const int handle = open(QFile::encodeName(folder).constData(), O_RDONLY | O_DIRECTORY);
  if (handle < 0) return;
  fsync(handle);
  close(handle);
}

// In shared folders colleagues reach a file through its group, or are named one by one.
void KeepColleagues(const QString& path, int handle) {
  const QByteArray name = QFile::encodeName(path);
  struct stat old {};
  if (stat(name.constData(), &old) != 0) return;
  std::ignore = fchown(handle, static_cast<uid_t>(-1), old.st_gid);
  constexpr char kNamed[] = "system.posix_acl_access";
  QByteArray named(1 << 16, '\0');
  const ssize_t size = getxattr(name.constData(), kNamed, named.data(), static_cast<size_t>(named.size()));
  if (size > 0) std::ignore = fsetxattr(handle, kNamed, named.constData(), static_cast<size_t>(size), 0);
}

}  // namespace

// Without a buffer: its last bytes are written when the file is closed, and QSaveFile overlooks it when the
// disk has no room for them.
FileReplacement::FileReplacement(const QString& path) : m_file(path) {
  if (m_file.open(QIODevice::WriteOnly | QIODevice::Unbuffered))
    KeepColleagues(path, m_file.handle());
  else
    m_reason = m_file.errorString();
}

void FileReplacement::Write(QByteArrayView bytes) {
  // A disk that is nearly full takes a part of the bytes, and only then says why not more.
  while (m_reason.isEmpty() && !bytes.isEmpty()) {
    const qint64 written = m_file.write(bytes.data(), bytes.size());
    if (written > 0)
      bytes = bytes.sliced(written);
    else
      m_reason = m_file.errorString();
  }
}

QString FileReplacement::Finish() {
  // Some disks find out only now. Others don't know the question.
  if (m_reason.isEmpty() && fsync(m_file.handle()) != 0 && errno != EINVAL && errno != ENOTSUP)
    m_reason = qt_error_string(errno);
  if (m_reason.isEmpty() && !m_file.commit()) m_reason = m_file.errorString();
  if (m_reason.isEmpty()) SecureName(m_file.fileName());
  return m_reason;
}

QString ReplaceFile(const QString& path, QByteArrayView bytes) {
  FileReplacement file(path);
  file.Write(bytes);
  return file.Finish();
}

QString CopyFile(const QString& path, const QString& other) {
  constexpr qint64 kPiece = 1 << 20;
  QFile file(path);
  if (!file.open(QIODevice::ReadOnly)) return file.errorString();
  FileReplacement copy(other);
  for (QByteArray piece; !(piece = file.read(kPiece)).isEmpty();) copy.Write(piece);
  return file.error() == QFile::NoError ? copy.Finish() : file.errorString();
}

bool ShareFile(const QString& path, const QString& other) {
  if (link(QFile::encodeName(path).constData(), QFile::encodeName(other).constData()) != 0) return false;
  SecureName(other);
  return true;
}
