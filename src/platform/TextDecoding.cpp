#include "platform/TextDecoding.h"

#include <algorithm>

#include <QStringConverter>

namespace {

// For 0x80 to 0x9F; all others are those of Latin-1.
constexpr char16_t kWindows1252[] = {0x20AC, 0x81,   0x201A, 0x0192, 0x201E, 0x2026, 0x2020, 0x2021,
                                     0x02C6, 0x2030, 0x0160, 0x2039, 0x0152, 0x8D,   0x017D, 0x8F,
                                     0x90,   0x2018, 0x2019, 0x201C, 0x201D, 0x2022, 0x2013, 0x2014,
                                     0x02DC, 0x2122, 0x0161, 0x203A, 0x0153, 0x9D,   0x017E, 0x0178};

// Words hold hardly any of these, whatever their language.
bool IsNoLetter(QChar sign) {
  return sign == QChar::ReplacementCharacter || sign.category() == QChar::Other_NotAssigned ||
         (sign.category() == QChar::Other_Control && !sign.isSpace());
}

}  // namespace

QString DecodeText(const QByteArray& bytes) {
  const auto encoding = QStringConverter::encodingForData(bytes);
  QStringDecoder decoder(encoding.value_or(QStringConverter::Utf8));
  const QString text = decoder(bytes);
  if (!decoder.hasError()) return text;
  QString plain = QString::fromLatin1(bytes);
  for (QChar& character : plain)
    if (character >= QChar(0x80) && character < QChar(0xA0))
      character = kWindows1252[character.unicode() - 0x80];
  return plain;
}

QString DecodeWords(const QByteArray& bytes) {
  // Only wide characters have zero bytes: the ends of lines, if nothing else.
  const bool isBigEndian = bytes.startsWith("\xFE\xFF");
  const bool isWide = bytes.contains('\0') || isBigEndian || bytes.startsWith("\xFF\xFE");
  const QString text =
      isWide ? QStringDecoder(isBigEndian ? QStringDecoder::Utf16BE : QStringDecoder::Utf16LE)(bytes)
             : DecodeText(bytes);
  constexpr qsizetype kStray = 10, kLettersForEach = 100;
  const qsizetype allowed = std::max(kStray, text.size() / kLettersForEach);
  return std::ranges::count_if(text, IsNoLetter) > allowed ? QString() : text;
}

QString DecodeAs(const char* encoding, QByteArrayView bytes) {
  QStringDecoder decoder(encoding);
  return decoder.isValid() ? QString(decoder(bytes)) : QString::fromLatin1(bytes);
}

QByteArray EncodeAs(const char* encoding, const QString& text) {
  QStringEncoder encoder(encoding);
  return encoder.isValid() ? QByteArray(encoder(text)) : text.toLatin1();
}
