#include "document/ClosingText.h"

namespace {

constexpr QByteArrayView kHeading = "[Tavorin fields]";

}  // namespace

void ClosingTextWriter::Name(const char* owner, int place) {
  if (m_text.isEmpty()) m_text = kHeading.toByteArray();
  m_text.append('\n').append(owner).append('=').append(QByteArray::number(place));
}

QByteArray ClosingTextWriter::Finish() {
  while (m_text.size() % 4 != 0) m_text.append(' ');
  return std::exchange(m_text, {});
}

bool ClosingTextReader::StartsAt(QByteArrayView bytes) { return bytes.startsWith(kHeading); }

bool ClosingTextReader::Next() {
  const auto isSpace = [](char character) { return character == ' ' || character == '\n'; };
  const char* start = std::find_if_not(m_rest.begin(), m_rest.end(), isSpace);
  const char* end = std::find_if(start, m_rest.end(), isSpace);
  const char* equals = std::find(start, end, '=');
  m_name = QByteArrayView(start, equals);
  m_value = QByteArrayView(equals == end ? end : equals + 1, end);
  m_rest = QByteArrayView(end, m_rest.end());
  return start != end;
}
