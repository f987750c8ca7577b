#include "platform/PictureProblems.h"

#include <QFileInfo>
#include <QObject>
#include <QtEndian>

namespace {

bool HasEndOfPhoto(const QByteArray& bytes) {
  constexpr uchar kMark = 0xFF, kNoMark = 0, kFirstRestart = 0xD0, kLastRestart = 0xD7, kEnd = 0xD9;
  const auto byteAt = [&](qsizetype at) { return static_cast<uchar>(bytes[at]); };
  for (qsizetype at = 2; (at = bytes.indexOf(static_cast<char>(kMark), at)) >= 0;) {
    while (at < bytes.size() && byteAt(at) == kMark) ++at;
    if (at == bytes.size()) return false;
    const uchar kind = byteAt(at++);
    if (kind == kEnd) return true;
    // All others tell how long they are, so that a small picture in one of them isn't taken for the photo.
    const bool isAmongPixels = kind == kNoMark || (kind >= kFirstRestart && kind <= kLastRestart);
    if (isAmongPixels) continue;
    if (at + 1 >= bytes.size()) return false;
    at += byteAt(at) << 8 | byteAt(at + 1);
  }
  return false;
}

// Whatever follows its end is no part of it.
bool HasEndOfGif(const QByteArray& bytes) {
  constexpr uchar kExtension = 0x21, kFrame = 0x2C, kEnd = 0x3B;
  constexpr qsizetype kFlags = 10, kHeader = 13, kFlagsOfFrame = 8, kFrameHeader = 10;
  const auto byteAt = [&](qsizetype at) { return at < bytes.size() ? static_cast<uchar>(bytes[at]) : 0; };
  const auto coloursAfter = [&](qsizetype flags) {
    return byteAt(flags) & 0x80 ? 3 << ((byteAt(flags) & 7) + 1) : 0;
  };
  for (qsizetype at = kHeader + coloursAfter(kFlags); at < bytes.size();) {
    const int kind = byteAt(at++);
    if (kind == kEnd) return true;
    if (kind != kExtension && kind != kFrame) continue;
    at += kind == kFrame ? kFrameHeader + coloursAfter(at + kFlagsOfFrame) : 1;
    while (const int length = byteAt(at++)) at += length;
  }
  return false;
}

}  // namespace

QString WhyUnreadable(const PictureFile& file) {
  if (file.IsLost())
    return QFileInfo(file.Path()).isReadable() ? QObject::tr("it is too large.")
                                               : QObject::tr("it can't be opened.");
  QString reason;
  DecodePicture(file.Bytes(), 1, &reason);
  return reason;
}

bool EndsTooEarly(const PictureFile& file) {
  const QByteArray bytes = file.Bytes();
  if (bytes.startsWith("\xFF\xD8")) return !HasEndOfPhoto(bytes);
  if (bytes.startsWith("GIF8")) return !HasEndOfGif(bytes);
  constexpr qsizetype kSizeAt = 2, kHeader = 14;
  return bytes.startsWith("BM") && bytes.size() > kHeader &&
         qint64{qFromLittleEndian<quint32>(bytes.constData() + kSizeAt)} > bytes.size();
}
