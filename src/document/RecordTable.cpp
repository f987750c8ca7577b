#include "document/RecordTable.h"

namespace RecordEncoding {

void PutText(const QString& text, char* bytes, int units) {
  qsizetype length = std::min<qsizetype>(text.size(), units - 1);
  // A pair of surrogates is kept whole or left out.
  if (length > 0 && length < text.size() && text[length - 1].isHighSurrogate()) --length;
  std::memcpy(bytes, text.utf16(), static_cast<size_t>(length) * 2);
}

QString GetText(const char* bytes, int units) {
  std::u16string text(static_cast<size_t>(units), u'\0');
  std::memcpy(text.data(), bytes, text.size() * 2);
  const size_t end = text.find(u'\0');
  return QString::fromUtf16(text.data(), static_cast<qsizetype>(end == text.npos ? text.size() : end));
}

}  // namespace RecordEncoding
