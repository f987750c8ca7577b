#include "platform/GifAnimationWriter.h"

#include <unordered_map>

#include <QPainter>

#include "platform/NeuQuantQuantizer.h"
#include "platform/Parallel.h"

namespace {

constexpr int kSampleFactor = 10;
constexpr char kColourBits = 8;

// Codes for longer and longer runs of pixels, packed from the lowest bit up into blocks.
class GifLzwEncoder {
public:
  static QByteArray Encode(const std::vector<std::uint8_t>& pixels) {
    GifLzwEncoder encoder;
    encoder.Run(pixels);
    return std::move(encoder.m_blocks);
  }

private:
  static constexpr int kClear = 1 << kColourBits, kEnd = kClear + 1, kFirstFree = kClear + 2;
  static constexpr int kFirstWidth = kColourBits + 1, kWidest = 12;
  static constexpr qsizetype kBlock = 254;

  void Run(const std::vector<std::uint8_t>& pixels) {
    Put(kClear);
    int prefix = pixels.front();
    for (size_t i = 1; i < pixels.size(); ++i) {
      const int key = pixels[i] << kWidest | prefix;
      if (const auto known = m_codes.find(key); known != m_codes.end()) {
        prefix = known->second;
        continue;
      }
      Put(prefix);
      prefix = pixels[i];
      if (m_free < 1 << kWidest) {
        m_codes[key] = m_free++;
        continue;
      }
      Put(kClear);
      m_codes.clear();
      m_free = kFirstFree;
      m_width = kFirstWidth;
    }
    Put(prefix);
    Put(kEnd);
    if (m_bitCount > 0) PutByte();
    EndBlock();
    m_blocks.append('\0');
  }

  void Put(int code) {
    m_bits |= static_cast<unsigned>(code) << m_bitCount;
    m_bitCount += m_width;
    while (m_bitCount >= 8) PutByte();
    if (m_free > (1 << m_width) - 1 && m_width < kWidest) ++m_width;
  }
  void PutByte() {
    m_block.append(static_cast<char>(m_bits & 0xFF));
    m_bits >>= 8;
    m_bitCount -= 8;
    if (m_block.size() == kBlock) EndBlock();
  }
  void EndBlock() {
    if (m_block.isEmpty()) return;
    m_blocks.append(static_cast<char>(m_block.size())).append(m_block);
    m_block.clear();
  }

  std::unordered_map<int, int> m_codes;
  int m_free = kFirstFree;
  int m_width = kFirstWidth;
  unsigned m_bits = 0;
  int m_bitCount = 0;
  QByteArray m_block;
  QByteArray m_blocks;
};

struct IndexedPixels {
  std::vector<QRgb> palette;  // 256 colours
  std::vector<std::uint8_t> indices;

  explicit IndexedPixels(const std::vector<QRgb>& pixels) : indices(pixels.size()) {
    if (!TakeExactly(pixels)) Approximate(pixels);
    palette.resize(size_t(1) << kColourBits, 0xFF000000);
  }

private:
  // False when there are too many colours.
  bool TakeExactly(const std::vector<QRgb>& pixels) {
    std::unordered_map<QRgb, std::uint8_t> places;
    QRgb last = 0;
    std::uint8_t place = 0;
    for (size_t i = 0; i < pixels.size(); ++i) {
      if (i == 0 || pixels[i] != last) {
        last = pixels[i];
        const auto [known, isNew] = places.try_emplace(last, static_cast<std::uint8_t>(palette.size()));
        if (isNew && palette.size() == size_t(1) << kColourBits) return false;
        if (isNew) palette.push_back(last);
        place = known->second;
      }
      indices[i] = place;
    }
    return true;
  }
  void Approximate(const std::vector<QRgb>& pixels) {
    const NeuQuantQuantizer quantizer(pixels, kSampleFactor);
    ParallelFor(static_cast<int>(pixels.size()), 20'000, [&](int begin, int end) {
      for (int i = begin; i < end; ++i) indices[i] = static_cast<std::uint8_t>(quantizer.Find(pixels[i]));
    });
    const auto colours = quantizer.Palette();
    palette.assign(colours.begin(), colours.end());
  }
};

// The whole picture, on white.
std::vector<QRgb> PixelsOf(const QImage& picture, QSize size) {
  QImage image(size, QImage::Format_RGB32);
  image.fill(Qt::white);
  if (!picture.isNull()) {
    const QSize fitted = picture.size().scaled(size, Qt::KeepAspectRatio).expandedTo({1, 1});
    const QPoint corner((size.width() - fitted.width()) / 2, (size.height() - fitted.height()) / 2);
    QPainter(&image).drawImage(corner,
                               picture.scaled(fitted, Qt::IgnoreAspectRatio, Qt::SmoothTransformation));
  }
  std::vector<QRgb> pixels;
  pixels.reserve(static_cast<size_t>(size.width()) * size.height());
  for (int y = 0; y < size.height(); ++y) {
    const auto* line = reinterpret_cast<const QRgb*>(image.constScanLine(y));
    pixels.insert(pixels.end(), line, line + size.width());
  }
  return pixels;
}

}  // namespace

void GifAnimationWriter::PutNumber(int number) {
  m_bytes.append(static_cast<char>(number & 0xFF)).append(static_cast<char>(number >> 8 & 0xFF));
}

void GifAnimationWriter::PutScreen() {
  PutNumber(m_size.width());
  PutNumber(m_size.height());
  // A palette of 256 colours for all frames, which is the first one's.
  m_bytes.append('\xF7').append('\0').append('\0');
}

void GifAnimationWriter::AddFrame(const QImage& picture) {
  constexpr int kMostSide = 0xFFFF;
  const bool isFirst = m_size.isEmpty();
  if (isFirst) m_size = picture.isNull() ? QSize(320, 240) : picture.size().boundedTo({kMostSide, kMostSide});
  const IndexedPixels frame(PixelsOf(picture, m_size));
  QByteArray palette;
  for (const QRgb colour : frame.palette)
    palette.append(static_cast<char>(qRed(colour)))
        .append(static_cast<char>(qGreen(colour)))
        .append(static_cast<char>(qBlue(colour)));

  if (isFirst) {
    PutScreen();
    m_bytes += palette;
    if (m_repeats) m_bytes += QByteArray("\x21\xFF\x0BNETSCAPE2.0\x03\x01\0\0\0", 19);
  }
  m_bytes += QByteArray("\x21\xF9\x04\0", 4);
  PutNumber(m_delay);
  m_bytes += QByteArray("\0\0\x2C\0\0\0\0", 7);
  PutNumber(m_size.width());
  PutNumber(m_size.height());
  m_bytes.append(isFirst ? '\0' : '\x87');
  if (!isFirst) m_bytes += palette;
  m_bytes.append(kColourBits);
  m_bytes += GifLzwEncoder::Encode(frame.indices);
}

QByteArray GifAnimationWriter::Finish() { return std::exchange(m_bytes, {}) + '\x3B'; }
