#include "platform/Barcodes.h"

#include <array>

#include <qrencode.h>

#include "platform/Text.h"

namespace {

constexpr int kDigits = 13;

// Seven modules a digit, the leftmost in the highest bit. The right half has them inverted, the other set of
// the left half mirrored as well.
constexpr int kModules = 7;
constexpr std::array<int, 10> kPatterns{0b0001101, 0b0011001, 0b0010011, 0b0111101, 0b0100011,
                                        0b0110001, 0b0101111, 0b0111011, 0b0110111, 0b0001011};
// Which of the left half's six digits are of the mirrored set tells the first digit.
constexpr std::array<int, 10> kParities{0b000000, 0b001011, 0b001101, 0b001110, 0b010011,
                                        0b011001, 0b011100, 0b010101, 0b010110, 0b011010};

int Mirrored(int pattern) {
  int result = 0;
  for (int i = 0; i < kModules; ++i) result |= (pattern >> i & 1) << (kModules - 1 - i);
  return result;
}

int CheckDigit(const std::array<int, kDigits>& digits) {
  int sum = 0;
  for (int i = 0; i + 1 < kDigits; ++i) sum += digits[i] * (i % 2 == 0 ? 1 : 3);
  return (10 - sum % 10) % 10;
}

class Bars {
public:
  static constexpr int kModuleWidth = 2;
  static constexpr int kDataHeight = 120, kGuardHeight = 142;

  explicit Bars(QPainter& painter) : m_painter(painter) {}

  // So many modules from x on, by their bits.
  void Draw(int x, int pattern, int modules, int height) {
    for (int i = 0; i < modules; ++i)
      if (pattern >> (modules - 1 - i) & 1)
        m_painter.fillRect(x + i * kModuleWidth, 0, kModuleWidth, height, Qt::black);
  }

private:
  QPainter& m_painter;
};

using Code = std::unique_ptr<QRcode, decltype(&QRcode_free)>;

// Scanners guess the encoding of letters beyond ASCII unless the code says it.
Code EncodeQr(const QString& text) {
  constexpr unsigned int kUtf8 = 26;
  const QByteArray bytes = text.toUtf8();
  const bool isAscii = bytes.size() == text.size();
  if (isAscii) return {QRcode_encodeString(bytes.constData(), 0, QR_ECLEVEL_H, QR_MODE_8, 1), QRcode_free};
  const std::unique_ptr<QRinput, decltype(&QRinput_free)> input(QRinput_new2(0, QR_ECLEVEL_H), QRinput_free);
  const auto* letters = reinterpret_cast<const unsigned char*>(bytes.constData());
  const bool isTaken = input && QRinput_appendECIheader(input.get(), kUtf8) == 0 &&
                       QRinput_append(input.get(), QR_MODE_8, static_cast<int>(bytes.size()), letters) == 0;
  return {isTaken ? QRcode_encodeInput(input.get()) : nullptr, QRcode_free};
}

}  // namespace

QImage MakeEan13(const QString& text) {
  constexpr int kWidth = 234, kStart = 18, kLeft = 24, kMiddle = 108, kRight = 118, kEnd = 202;
  constexpr int kDigitWidth = kModules * Bars::kModuleWidth;
  std::array<int, kDigits> digits;
  const bool hasCheckDigit = text.size() == kDigits;
  if (!hasCheckDigit && text.size() != kDigits - 1) return {};
  for (int i = 0; i < text.size(); ++i) {
    digits[i] = text[i].unicode() - u'0';
    if (digits[i] < 0 || digits[i] > 9) return {};
  }
  // Another last digit tells of a typing error, which would name another article.
  if (hasCheckDigit && digits.back() != CheckDigit(digits)) return {};
  digits.back() = CheckDigit(digits);

  QImage image(kWidth, Bars::kGuardHeight, QImage::Format_RGB32);
  image.fill(Qt::white);
  QPainter painter(&image);
  Bars bars(painter);
  for (const int guard : {kStart, kEnd}) bars.Draw(guard, 0b101, 3, Bars::kGuardHeight);
  bars.Draw(kMiddle, 0b01010, 5, Bars::kGuardHeight);
  const QFont font = ToQFont({QStringLiteral("Times New Roman"), 20});
  painter.setFont(font);
  const auto write = [&](int x, int digit) {
    painter.drawText(QRectF(x, Bars::kDataHeight + 1, kDigitWidth, Bars::kGuardHeight - Bars::kDataHeight),
                     Qt::AlignCenter, QString::number(digit));
  };
  write(2, digits[0]);
  for (int i = 0; i < 6; ++i) {
    const int left = kPatterns[digits[i + 1]], right = ~kPatterns[digits[i + 7]] & 0x7F;
    const bool isOther = kParities[digits[0]] >> (5 - i) & 1;
    bars.Draw(kLeft + i * kDigitWidth, isOther ? Mirrored(~left & 0x7F) : left, kModules, Bars::kDataHeight);
    bars.Draw(kRight + i * kDigitWidth, right, kModules, Bars::kDataHeight);
    write(kLeft + i * kDigitWidth, digits[i + 1]);
    write(kRight + i * kDigitWidth, digits[i + 7]);
  }
  return image;
}

QImage MakeQrCode(const QString& text, int moduleSize) {
  constexpr int kUsualSize = 5;
  const int size = moduleSize >= 1 && moduleSize <= 8 ? moduleSize : kUsualSize;
  const Code code = EncodeQr(text);
  if (!code) return {};
  QImage image(code->width * size, code->width * size, QImage::Format_RGB32);
  image.fill(Qt::white);
  QPainter painter(&image);
  for (int y = 0; y < code->width; ++y)
    for (int x = 0; x < code->width; ++x)
      if (code->data[y * code->width + x] & 1) painter.fillRect(x * size, y * size, size, size, Qt::black);
  return image;
}
