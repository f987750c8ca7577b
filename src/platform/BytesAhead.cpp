#include "platform/BytesAhead.h"

#include <algorithm>
#include <cstring>

namespace {

// Few enough to stay in the processor's cache.
constexpr qint64 kReadSize = 1 << 18;

}  // namespace

QByteArrayView BytesAhead::Next(qint64 length) {
  length = std::min(length, Left());
  const qsizetype known = m_bytes.size() - m_at;
  if (length > known) {
    std::memmove(m_bytes.data(), m_bytes.constData() + m_at, static_cast<size_t>(known));
    m_at = 0;
    const qint64 wanted = std::clamp(kReadSize, length - known, m_unread);
    m_bytes.resize(known + wanted);
    const qint64 read = std::max<qint64>(m_file.read(m_bytes.data() + known, wanted), 0);
    m_bytes.resize(known + read);
    // A file may have become shorter meanwhile, or can't be read any further.
    m_unread = read < wanted ? 0 : m_unread - read;
    length = std::min<qint64>(length, m_bytes.size());
  }
  return {m_bytes.constData() + m_at, static_cast<qsizetype>(length)};
}

void BytesAhead::Skip(qint64 length) { m_at += Next(length).size(); }
