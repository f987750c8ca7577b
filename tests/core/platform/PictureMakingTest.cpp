/*
 * Checks the makers of pictures by what others would read from them: the bars of article numbers,
 * the sizes of QR codes, the areas traced from a bitmap and the frames of animated GIFs. The
 * animations are read back with Qt's own reader, so the written file is judged by independent
 * code.
 */
#include <gtest/gtest.h>

#include <QBuffer>
#include <QImageReader>

#include "platform/Barcodes.h"
#include "platform/GifAnimationWriter.h"
#include "platform/PictureTracing.h"

namespace {

QImage Plain(int width, int height, const QColor& colour) {
  QImage image(width, height, QImage::Format_RGB32);
  image.fill(colour);
  return image;
}

}  // namespace

TEST(Barcodes, DrawArticleNumbers) {
  // The thirteenth digit is worked out: with weights 1 and 3 in turn the twelve add up to 20 + 3 ×
  // 23 = 89, and 1 is missing to 90.
  const QImage code = MakeEan13(QStringLiteral("400638133393"));
  ASSERT_EQ(code.size(), QSize(234, 142));
  EXPECT_EQ(code, MakeEan13(QStringLiteral("4006381333931")));
  QString modules;
  // A bar is two pixels wide, so 18 to 208 holds the 95 modules: 3 + 42 + 5 + 42 + 3.
  for (int x = 18; x < 208; x += 2) modules += code.pixel(x, 10) == 0xFF000000 ? u'1' : u'0';
  EXPECT_EQ(modules.toStdString(),
            "101"
            "000110101001110101111011110100010010110011"
            "01010"
            "100001010000101000010111010010000101100110"
            "101");
  // A wrong check digit, a digit too few, a letter and nothing at all.
  for (const char* text : {"4006381333930", "40063813339", "40063813339x1", ""})
    EXPECT_TRUE(MakeEan13(text).isNull()) << text;
}

// A code that names its encoding has room for fewer letters.
TEST(Barcodes, DrawTextsOfAnyLanguage) {
  EXPECT_EQ(MakeQrCode(QStringLiteral("Gruesse"), 1).size(), QSize(21, 21));
  EXPECT_EQ(MakeQrCode(QStringLiteral("Gr\u00FC\u00DFe"), 1).size(), QSize(25, 25));
  EXPECT_EQ(MakeQrCode(QStringLiteral("Gruesse"), 8).width(), 168);
  // Even the largest QR code holds fewer than 3000 bytes.
  EXPECT_TRUE(MakeQrCode(QString(5000, u'x'), 1).isNull());
}

// An area keeps its holes; what lies in a hole is an area of its own.
TEST(PictureTracing, FindsAreasWithHoles) {
  QImage picture = Plain(100, 100, Qt::white);
  QPainter painter(&picture);
  painter.fillRect(10, 10, 80, 80, Qt::black);
  painter.fillRect(20, 20, 60, 60, Qt::white);
  painter.fillRect(40, 40, 20, 20, Qt::black);
  painter.end();
  const std::vector<VectorPath> areas = TraceBlackAreas(picture);
  ASSERT_EQ(areas.size(), 2u);
  // The three places lie in the black frame, in the white within it and in the inner square, which
  // belongs to the second area alone.
  EXPECT_TRUE(areas[0].Contains({15, 15}));
  EXPECT_FALSE(areas[0].Contains({30, 30}));
  EXPECT_FALSE(areas[0].Contains({50, 50}));
  EXPECT_TRUE(areas[1].Contains({50, 50}));
  EXPECT_TRUE(TraceBlackAreas(Plain(10, 10, Qt::white)).empty());
}

TEST(GifAnimationWriter, WritesWhatReadersShow) {
  QImage photo(160, 120, QImage::Format_RGB32);
  for (int y = 0; y < photo.height(); ++y)
    for (int x = 0; x < photo.width(); ++x)
      photo.setPixel(x, y, qRgb(x * 255 / 160, y * 255 / 120, (x * y) % 256));
  GifAnimationWriter writer(5);
  writer.AddFrame(photo);
  // The first frame sets the size, 160 × 120. This one is fitted into it as 40 × 120 in the
  // middle, from 60 to 100, with its lower half red.
  QImage drawing(80, 240, QImage::Format_ARGB32);
  drawing.fill(Qt::transparent);
  QPainter(&drawing).fillRect(0, 120, 80, 120, QColor(200, 30, 60));
  writer.AddFrame(drawing);
  QByteArray file = writer.Finish();
  QBuffer buffer(&file);
  QImageReader reader(&buffer, "gif");
  ASSERT_EQ(reader.imageCount(), 2);
  // Qt's reader says -1 for an animation that repeats without end.
  EXPECT_EQ(reader.loopCount(), -1);
  const QImage first = reader.read().convertToFormat(QImage::Format_RGB32);
  EXPECT_EQ(reader.nextImageDelay(), 50);
  ASSERT_EQ(first.size(), photo.size());
  double difference = 0;
  for (int y = 0; y < photo.height(); ++y)
    for (int x = 0; x < photo.width(); ++x)
      difference += std::abs(qRed(first.pixel(x, y)) - qRed(photo.pixel(x, y))) +
                    std::abs(qGreen(first.pixel(x, y)) - qGreen(photo.pixel(x, y)));
  // A frame has at most 256 colours, so a photo comes back only roughly; the limit is for red and
  // green together.
  EXPECT_LT(difference / (photo.width() * photo.height()), 40);
  const QImage second = reader.read();
  EXPECT_EQ(second.size(), photo.size());
  // All of it shows, on white.
  EXPECT_LT(std::abs(second.pixelColor(80, 100).red() - 200), 4);
  for (const QPoint at : {QPoint(80, 20), QPoint(10, 100), QPoint(150, 100)})
    EXPECT_EQ(second.pixelColor(at), QColor(Qt::white)) << at.x();
}

// Long enough that the codes start anew, with runs of every kind.
TEST(GifAnimationWriter, GivesBackEveryPixelOfFewColours) {
  for (const int size : {1, 2, 3, 17, 300}) {
    QImage image(size, size, QImage::Format_RGB32);
    std::uint32_t random = 1;
    for (int y = 0; y < size; ++y) {
      for (int x = 0; x < size; ++x) {
        random = random * 1103515245 + 12345;
        // Each third row is plain and gives long runs, the others are noise. At most 250 shades
        // occur, which fit into a palette, so the picture must come back exactly.
        const int shade = y % 3 == 0 ? 40 : static_cast<int>(random >> 16) % 250;
        image.setPixel(x, y, qRgb(shade, 255 - shade, 0));
      }
    }
    GifAnimationWriter writer;
    writer.AddFrame(image);
    EXPECT_EQ(QImage::fromData(writer.Finish()).convertToFormat(QImage::Format_RGB32), image) << size;
  }
}
