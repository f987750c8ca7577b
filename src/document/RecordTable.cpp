/*
 * Copies texts into and out of fields of a fixed number of UTF-16 units; PutText() writes no
 * closing zero itself but relies on the field being zero beforehand.
 */
#include "document/RecordTable.h"

namespace RecordEncoding {

void PutText(const QString& text, char* bytes, int units) {
  // With 4 units, a text of six keeps three.
  qsizetype length = std::min<qsizetype>(text.size(), units - 1);
  // A pair of surrogates is kept whole or left out.
  if (length > 0 && length < text.size() && text[length - 1].isHighSurrogate()) --length;
  std::memcpy(bytes, text.constData(), static_cast<size_t>(length) * 2);
}

QString GetText(const char* bytes, int units) {
  int length = 0;
  while (length < units - 1 && Get<char16_t>(bytes + length * 2) != 0) ++length;
  QString text(length, Qt::Uninitialized);
  std::memcpy(text.data(), bytes, static_cast<size_t>(length) * 2);
  return text;
}

}  // namespace RecordEncoding
