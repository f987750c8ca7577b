#include "platform/metafile/MetafileBitmap.h"

namespace {

constexpr qint64 kMostPixels = 100'000'000;
constexpr int kShortHeader = 12, kUsualHeader = 40;
constexpr quint32 kPlain = 0, kMasks = 3;

struct BitmapHeader {
  qint64 size = 0;
  qint64 width = 0, height = 0;
  bool isTopDown = false;
  int depth = 0;
  quint32 compression = kPlain;
  qint64 colors = 0;  // bytes of masks and colours

  explicit BitmapHeader(const MetafileBytes& bytes) : size(bytes.Count(0)) {
    if (size == kShortHeader) {
      width = bytes.Word(4);
      height = bytes.Word(6);
      depth = bytes.Word(10);
      colors = depth <= 8 ? 3 << depth : 0;
      return;
    }
    width = bytes.Long(4);
    const qint64 rows = bytes.Long(8);
    isTopDown = rows < 0;
    height = std::abs(rows);
    depth = bytes.Word(14);
    compression = bytes.Count(16);
    const qint64 used = bytes.Count(32);
    if (depth <= 8)
      colors = 4 * (used > 0 && used <= 256 ? used : qint64(1) << depth);
    else if (compression == kMasks && size == kUsualHeader)
      colors = 12;
  }

  qint64 RowSize() const { return (width * depth + 31) / 32 * 4; }
  bool IsSound(qint64 pixelBytes) const {
    static constexpr std::array kDepths{1, 4, 8, 16, 24, 32};
    const bool isKnown = size == kShortHeader || (size >= kUsualHeader && size <= 1000);
    if (!isKnown || width <= 0 || height <= 0 || width > 0xFFFF || height > 0xFFFF ||
        width * height > kMostPixels || std::ranges::find(kDepths, depth) == kDepths.end())
      return false;
    // Runs of equal pixels: a few bytes can stand for many.
    constexpr qint64 kLongestRun = 255;
    const bool isPacked = compression == 1 || compression == 2;
    return isPacked ? pixelBytes * kLongestRun >= width * height : pixelBytes >= RowSize() * height;
  }
};

QImage ReadWithAlpha(const BitmapHeader& header, QByteArrayView pixels) {
  const QImage rows(reinterpret_cast<const uchar*>(pixels.data()), static_cast<int>(header.width),
                    static_cast<int>(header.height), header.RowSize(), QImage::Format_ARGB32_Premultiplied);
  // The file's bytes go, and the toolkit mirrors a single pixel without copying it.
  QImage own = rows.copy();
  return header.isTopDown ? own : std::move(own).mirrored();
}

}  // namespace

QImage ReadMetafileBitmap(QByteArrayView header, QByteArrayView pixels, BitmapAlpha alpha) {
  const BitmapHeader read{MetafileBytes(header)};
  if (!read.IsSound(pixels.size())) return {};
  if (alpha == BitmapAlpha::Premultiplied && read.depth == 32 && read.compression != 1)
    return ReadWithAlpha(read, pixels);
  // With the few bytes that files of their own have more, the toolkit reads all of their kinds.
  constexpr qint32 kFileHeader = 14;
  QByteArray file("BM", 2);
  const auto start = static_cast<qint32>(kFileHeader + header.size());
  for (const qint32 number : {static_cast<qint32>(start + pixels.size()), 0, start})
    file.append(reinterpret_cast<const char*>(&number), sizeof(number));
  file.append(header).append(pixels);
  return QImage::fromData(file, "BMP");
}

QImage ReadMetafileBitmap(QByteArrayView bitmap) {
  const MetafileBytes bytes(bitmap);
  const BitmapHeader header(bytes);
  const qint64 start = header.size + header.colors;
  return ReadMetafileBitmap(bytes.Part(0, start), bytes.From(start));
}

QImage ReadDeviceBitmap(QByteArrayView bitmap, qint64 unused) {
  constexpr qint64 kDeviceHeader = 10;
  // What every screen of sixteen colours had.
  constexpr QRgb kColors[] = {0xFF000000, 0xFF800000, 0xFF008000, 0xFF808000, 0xFF000080, 0xFF800080,
                              0xFF008080, 0xFFC0C0C0, 0xFF808080, 0xFFFF0000, 0xFF00FF00, 0xFFFFFF00,
                              0xFF0000FF, 0xFFFF00FF, 0xFF00FFFF, 0xFFFFFFFF};
  const MetafileBytes bytes(bitmap);
  const int width = bytes.Word(2), height = bytes.Word(4), rowSize = bytes.Word(6);
  const int planes = bytes.Get<quint8>(8), depth = bytes.Get<quint8>(9);
  const auto row = [&](int y) {
    return MetafileBytes(bytes.Part(kDeviceHeader + unused + qint64(y) * rowSize, rowSize));
  };
  const auto colorAt = [&](const MetafileBytes& pixels, int x) -> QRgb {
    const auto byte = [&](int at) { return pixels.Get<quint8>(at); };
    switch (depth) {
      case 1:
        return kColors[byte(x / 8) >> (7 - x % 8) & 1 ? 15 : 0];
      case 4:
        return kColors[byte(x / 2) >> (x % 2 == 0 ? 4 : 0) & 15];
      case 16: {
        const int color = pixels.Word(2 * x);
        return qRgb((color >> 11) * 255 / 31, (color >> 5 & 63) * 255 / 63, (color & 31) * 255 / 31);
      }
      default:
        return qRgb(byte(x * depth / 8 + 2), byte(x * depth / 8 + 1), byte(x * depth / 8));
    }
  };
  static constexpr std::array kDepths{1, 4, 16, 24, 32};
  const bool isSound = width > 0 && height > 0 && planes == 1 && rowSize >= (width * depth + 7) / 8 &&
                       std::ranges::find(kDepths, depth) != kDepths.end() && row(height - 1).Size() > 0;
  if (!isSound) return {};
  QImage image(width, height, QImage::Format_RGB32);
  for (int y = 0; y < image.height(); ++y) {
    const MetafileBytes pixels = row(y);
    auto* target = reinterpret_cast<QRgb*>(image.scanLine(y));
    for (int x = 0; x < width; ++x) target[x] = colorAt(pixels, x);
  }
  return image;
}
