/*
 * Unpacks gzip data in memory, 64 KiB at a time, and hands back unchanged whatever lacks gzip's
 * two leading bytes. Each failure gives an empty array, never a part of the contents.
 */
#include "platform/PackedFile.h"

#include <array>
#include <zlib.h>

static bool IsPacked(const QByteArray& file) { return file.startsWith("\x1F\x8B"); }

QByteArray Unpacked(const QByteArray& file) {
  if (!IsPacked(file)) return file;
  constexpr int kGzip = 16;
  constexpr qsizetype kLargest = 100'000'000;
  z_stream stream{};
  stream.next_in = reinterpret_cast<Bytef*>(const_cast<char*>(file.data()));
  stream.avail_in = static_cast<uInt>(std::min<qsizetype>(file.size(), kLargest));
  if (inflateInit2(&stream, kGzip + MAX_WBITS) != Z_OK) return {};
  QByteArray unpacked;
  std::array<char, 1 << 16> part;
  int state = Z_OK;
  // Input that breaks off makes inflate return something other than Z_OK, which ends the loop.
  // Output passes the limit by one piece at most.
  while (state == Z_OK && unpacked.size() <= kLargest) {
    stream.next_out = reinterpret_cast<Bytef*>(part.data());
    stream.avail_out = static_cast<uInt>(part.size());
    state = inflate(&stream, Z_NO_FLUSH);
    unpacked.append(part.data(), static_cast<qsizetype>(part.size() - stream.avail_out));
  }
  inflateEnd(&stream);
  const bool isWhole = state == Z_STREAM_END && unpacked.size() <= kLargest && !IsPacked(unpacked);
  return isWhole ? unpacked : QByteArray();
}
