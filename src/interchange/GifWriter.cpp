#include "interchange/GifWriter.h"

#include <array>
#include <cstdint>

namespace {

constexpr int kLongestSide = 0xFFFF;
constexpr int kColours = 256;
constexpr int kBitsPerPixel = 8;

void AddNumber(QByteArray& file, int number) {
  file += static_cast<char>(number & 0xFF);
  file += static_cast<char>(number >> 8 & 0xFF);
}

// Codes of growing length, packed from the lowest bit on, in blocks of at most 255 bytes.
class CodeBlocks {
public:
  explicit CodeBlocks(QByteArray& file) : m_file(file) {}

  void Add(int code, int bits) {
    m_bits |= static_cast<std::uint32_t>(code) << m_bitCount;
    for (m_bitCount += bits; m_bitCount >= 8; m_bitCount -= 8, m_bits >>= 8) AddByte();
  }
  void Finish() {
    if (m_bitCount > 0) AddByte();
    EndBlock();
    m_file += '\0';
  }

private:
  void AddByte() {
    m_block += static_cast<char>(m_bits & 0xFF);
    if (m_block.size() == 255) EndBlock();
  }
  void EndBlock() {
    if (m_block.isEmpty()) return;
    m_file += static_cast<char>(m_block.size());
    m_file += m_block;
    m_block.clear();
  }

  QByteArray& m_file;
  QByteArray m_block;
  std::uint32_t m_bits = 0;
  int m_bitCount = 0;
};

// The runs of pixels that have a code: each is a known run and one pixel more.
class KnownRuns {
public:
  static constexpr int kNone = -1;

  void Clear() { m_keys.fill(0); }
  int Find(int run, int pixel) const {
    const size_t slot = SlotOf(KeyOf(run, pixel));
    return m_keys[slot] ? m_codes[slot] : kNone;
  }
  void Add(int run, int pixel, int code) {
    const size_t slot = SlotOf(KeyOf(run, pixel));
    m_keys[slot] = KeyOf(run, pixel);
    m_codes[slot] = static_cast<std::uint16_t>(code);
  }

private:
  // Never filled by more than a quarter.
  static constexpr size_t kSlots = 1 << 14;

  // Never 0.
  static std::uint32_t KeyOf(int run, int pixel) {
    return (static_cast<std::uint32_t>(run) << 8 | static_cast<std::uint32_t>(pixel)) + 1;
  }
  size_t SlotOf(std::uint32_t key) const {
    size_t slot = key * 2654435761u >> 18;
    while (m_keys[slot] && m_keys[slot] != key) slot = (slot + 1) % kSlots;
    return slot;
  }

  std::array<std::uint32_t, kSlots> m_keys{};
  std::array<std::uint16_t, kSlots> m_codes{};
};

void AddPixels(QByteArray& file, const QImage& indexed) {
  constexpr int kClear = 1 << kBitsPerPixel, kEnd = kClear + 1, kMostCodes = 4096;
  file += static_cast<char>(kBitsPerPixel);
  CodeBlocks codes(file);
  KnownRuns runs;
  int next = kEnd + 1, bits = kBitsPerPixel + 1;
  codes.Add(kClear, bits);
  int run = KnownRuns::kNone;
  for (int y = 0; y < indexed.height(); ++y) {
    const uchar* row = indexed.constScanLine(y);
    for (int x = 0; x < indexed.width(); ++x) {
      const int longer = run == KnownRuns::kNone ? row[x] : runs.Find(run, row[x]);
      if (longer != KnownRuns::kNone) {
        run = longer;
        continue;
      }
      codes.Add(run, bits);
      if (next < kMostCodes) {
        if (next == 1 << bits) ++bits;
        runs.Add(run, row[x], next++);
      } else {
        codes.Add(kClear, bits);
        runs.Clear();
        next = kEnd + 1;
        bits = kBitsPerPixel + 1;
      }
      run = row[x];
    }
  }
  codes.Add(run, bits);
  // The reader learns one run more from that code.
  if (next == 1 << bits && bits < 12) ++bits;
  codes.Add(kEnd, bits);
  codes.Finish();
}

}  // namespace

QByteArray ToGif(const QImage& picture) {
  if (picture.isNull() || std::max(picture.width(), picture.height()) > kLongestSide) return {};
  const QImage indexed = picture.convertToFormat(QImage::Format_Indexed8);
  QByteArray file = "GIF89a";
  AddNumber(file, indexed.width());
  AddNumber(file, indexed.height());
  // A table of 256 colours for the whole file; background colour and pixel shape stay at 0.
  file += '\xF7';
  AddNumber(file, 0);
  for (int i = 0; i < kColours; ++i) {
    const QRgb colour = i < indexed.colorCount() ? indexed.color(i) : 0;
    file += static_cast<char>(qRed(colour));
    file += static_cast<char>(qGreen(colour));
    file += static_cast<char>(qBlue(colour));
  }
  // One picture that covers all.
  file += ',';
  for (const int number : {0, 0, indexed.width(), indexed.height()}) AddNumber(file, number);
  file += '\0';
  AddPixels(file, indexed);
  file += ';';
  return file;
}
