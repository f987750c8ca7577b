#pragma once

#include <QByteArray>
#include <QIODevice>

// A file that is read once from its start to its end, through a small buffer that moves along: fresh memory
// for the whole of it would take longer than the reading.
class BytesAhead {
public:
  explicit BytesAhead(QIODevice& file) : m_file(file), m_unread(file.size()) {}

  // How many bytes follow, in memory or not yet.
  qint64 Left() const { return m_bytes.size() - m_at + m_unread; }
  // The next ones, fewer at the end of the file. They may be used until the next call.
  QByteArrayView Next(qint64 length);
  QByteArrayView Rest() { return Next(Left()); }
  void Skip(qint64 length);

private:
  QIODevice& m_file;
  qint64 m_unread;
  QByteArray m_bytes;
  qsizetype m_at = 0;
};
