#include "document/ClosingText.h"

#include <cstring>

namespace {

constexpr QByteArrayView kHeading = "[Tavorin fields]";
constexpr QByteArrayView kPicturesHeading = "[Tavorin pictures]";

QByteArray Padded(QByteArray text) {
  while (text.size() % 4 != 0) text.append(' ');
  return text;
}

}  // namespace

void ClosingTextWriter::Name(const char* owner, int place) {
  const QByteArray name = owner + ('=' + QByteArray::number(place));
  if (name == std::exchange(m_named, name)) return;
  if (m_text.isEmpty()) m_text = kHeading.toByteArray().append("\n").append(kExactPlaces).append("=exact");
  m_text.append('\n').append(name);
}

QByteArray ClosingTextWriter::Finish() {
  m_named.clear();
  return Padded(std::exchange(m_text, {}));
}

QByteArray ClosingTextWriter::PicturesHeading() { return Padded('\n' + kPicturesHeading.toByteArray()); }

QByteArray ClosingTextWriter::PictureText(const PictureFile& file) {
  return Padded('\n' + file.Hash() + '=' + file.Text());
}

bool ClosingTextReader::StartsAt(QByteArrayView bytes) { return bytes.startsWith(kHeading); }

bool ClosingTextReader::Next() {
  const auto isSpace = [](char character) { return character == ' ' || character == '\n'; };
  const char* start = std::find_if_not(m_rest.begin(), m_rest.end(), isSpace);
  // Pictures are long words, and a text may have only one kind of space: each is looked for again once it was
  // passed.
  const auto next = [start, last = m_rest.end()](const char*& known, char space) {
    if (known && known >= start) return known;
    const void* found = start == last ? nullptr : std::memchr(start, space, last - start);
    return known = found ? static_cast<const char*>(found) : last;
  };
  const char* end = std::min(next(m_nextBlank, ' '), next(m_nextLine, '\n'));
  const char* equals = std::find(start, end, '=');
  m_name = QByteArrayView(start, equals);
  m_value = QByteArrayView(equals == end ? end : equals + 1, end);
  m_rest = QByteArrayView(end, m_rest.end());
  m_isOfPictures = m_isOfPictures || m_name == "pictures]";
  return start != end;
}
