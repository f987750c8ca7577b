#include <gtest/gtest.h>
#include <thread>

#include <QBuffer>
#include <QColorSpace>
#include <QDateTime>
#include <QFile>
#include <QTemporaryDir>

#include "platform/PictureFile.h"

namespace {

QImage Gradient(int width, int height, int alpha) {
  QImage image(width, height, QImage::Format_ARGB32);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) image.setPixel(x, y, qRgba(x * 5, y * 5, 77, alpha));
  return image;
}

}  // namespace

TEST(Picture, KeepsColoursUnderTransparency) {
  const QImage image = Gradient(20, 10, 0);
  EXPECT_EQ(Picture(image).View(), image);
  EXPECT_EQ(Picture(image).PaintView().pixel(3, 3), 0u);
}

TEST(Picture, PaletteHasAllColoursOnceItIsSmaller) {
  QImage squares(64, 64, QImage::Format_Indexed8);
  squares.setColorTable({qRgb(0, 0, 0), qRgb(255, 255, 255)});
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) squares.setPixel(x, y, (x + y) % 2);
  QBuffer file;
  ASSERT_TRUE(squares.save(&file, "PNG"));
  const QImage half = DecodePicture(file.data(), 0.5).View();
  ASSERT_EQ(half.size(), QSize(32, 32));
  for (const QPoint at : {QPoint(5, 5), QPoint(6, 5), QPoint(16, 20)})
    EXPECT_NEAR(half.pixelColor(at).red(), 127, 3);
}

// The hidden colour of a clear ground, mostly black, must not come to show in the edges of white letters.
TEST(Picture, ClearGroundHasNoColour) {
  QImage letter(64, 64, QImage::Format_ARGB32);
  letter.fill(Qt::transparent);
  for (int y = 21; y < 43; ++y)
    for (int x = 21; x < 43; ++x) letter.setPixel(x, y, 0xFFFFFFFF);
  QBuffer file;
  ASSERT_TRUE(letter.save(&file, "PNG"));
  const Picture half = DecodePicture(file.data(), 0.5);
  ASSERT_EQ(half.Width(), 32);
  const QImage edge = half.View();
  EXPECT_NEAR(qAlpha(edge.pixel(10, 16)), 127, 20);
  EXPECT_EQ(qRed(edge.pixel(10, 16)), 255);
  // Nor does it on paper, however much a viewer blends.
  const QImage paper = half.PaperView(1);
  for (const QPoint at : {QPoint(0, 0), QPoint(9, 16), QPoint(10, 16), QPoint(31, 5)})
    EXPECT_EQ(qRed(paper.pixel(at)), 255) << at.x();
  EXPECT_EQ(qAlpha(paper.pixel(0, 0)), 0);
}

TEST(Picture, KnowsPhotographsByTheirColours) {
  QImage noise = Gradient(200, 200, 255), drawing(200, 200, QImage::Format_RGB32);
  unsigned seed = 1;
  for (int y = 0; y < 200; ++y)
    for (int x = 0; x < 200; ++x) {
      seed = seed * 1664525 + 1013904223;
      noise.setPixel(x, y, 0xFF000000 | seed >> 8);
      drawing.setPixel(x, y, x / 9 % 2 ? 0xFFFFFFFF : 0xFF203040);
    }
  EXPECT_TRUE(Picture(noise).IsPhotograph());
  EXPECT_FALSE(Picture(drawing).IsPhotograph());
  // A camera may have taken a picture of it.
  QBuffer file;
  ASSERT_TRUE(drawing.save(&file, "JPEG"));
  EXPECT_TRUE(DecodePicture(file.data()).IsPhotograph());
}

TEST(Picture, DecodesByContentNotBySuffix) {
  const QTemporaryDir folder;
  const QImage image = Gradient(20, 10, 255);
  for (const char* format : {"PNG", "BMP", "TIFF", "JPEG"}) {
    const QString path = folder.filePath("picture.gif");
    ASSERT_TRUE(image.save(path, format));
    const Picture picture = Picture::Load(path);
    EXPECT_EQ(picture.Width(), 20) << format;
    EXPECT_EQ(picture.Height(), 10) << format;
  }
  QFile svg(folder.filePath("drawing.png"));
  ASSERT_TRUE(svg.open(QFile::WriteOnly));
  svg.write(
      "<svg xmlns='http://www.w3.org/2000/svg' width='30' height='20'><rect width='30' height='20'/></svg>");
  svg.close();
  EXPECT_EQ(Picture::Load(svg.fileName()).Width(), 30);
  QString reason;
  EXPECT_TRUE(Picture::Load(folder.filePath("missing.png"), &reason).IsNull());
  EXPECT_FALSE(reason.isEmpty());
}

TEST(Picture, TurnsPhotosUpright) {
  const QTemporaryDir folder;
  QFile file(folder.filePath("photo.jpg"));
  ASSERT_TRUE(Gradient(20, 10, 255).save(file.fileName()));
  ASSERT_TRUE(file.open(QFile::ReadOnly));
  QByteArray jpeg = file.readAll();
  file.close();
  // An Exif block with the one entry "orientation 6": a quarter turn clockwise.
  jpeg.insert(2, QByteArray::fromHex("FFE1002245786966000049492A00080000000100"
                                     "12010300010000000600000000000000"));
  ASSERT_TRUE(file.open(QFile::WriteOnly));
  file.write(jpeg);
  file.close();
  const Picture photo = Picture::Load(file.fileName());
  EXPECT_EQ(photo.Width(), 10);
  EXPECT_EQ(photo.Height(), 20);
}

// Phones and cameras store other numbers for the same colour.
TEST(Picture, ColoursCountOnTheirProfile) {
  const QColor seen(220, 40, 40);
  const auto isSeen = [&](const Picture& picture, const char* what) {
    const QColor found = picture.View().pixelColor(3, 3);
    EXPECT_NEAR(found.red(), seen.red(), 3) << what;
    EXPECT_NEAR(found.green(), seen.green(), 3) << what;
    EXPECT_NEAR(found.blue(), seen.blue(), 3) << what;
  };
  QImage plain(64, 64, QImage::Format_RGB32);
  plain.fill(seen);
  for (const QColorSpace::NamedColorSpace profile : {QColorSpace::DisplayP3, QColorSpace::AdobeRgb}) {
    QImage photo = plain;
    photo.setColorSpace(QColorSpace::SRgb);
    photo.convertToColorSpace(profile);
    ASSERT_GT(std::abs(photo.pixelColor(3, 3).red() - seen.red()), 10);
    for (const char* format : {"JPG", "PNG"}) {
      QBuffer file;
      ASSERT_TRUE(photo.save(&file, format, 95));
      isSeen(DecodePicture(file.data()), format);
      isSeen(DecodePicture(file.data(), 0.25), "small");
    }
    const PictureFile pasted("pasted.png", photo);
    isSeen(pasted.Load(), "pasted");
    isSeen(DecodePicture(pasted.Bytes()), "pasted and stored");
  }
  // Many programs write a mere gamma into every picture.
  QBuffer file;
  ASSERT_TRUE(plain.save(&file, "PNG"));
  constexpr qsizetype kAfterHeader = 33;
  const QByteArray gamma = QByteArray::fromHex("0000000467414d410000b18f0bfc6105");
  EXPECT_EQ(DecodePicture(file.buffer().insert(kAfterHeader, gamma)).View().pixelColor(3, 3), seen);
}

TEST(Picture, PaintsSmallFromHalvings) {
  QImage board(9, 6, QImage::Format_ARGB32);
  for (int y = 0; y < 6; ++y)
    for (int x = 0; x < 9; ++x) board.setPixel(x, y, (x + y) % 2 ? 0xFFFFFFFF : 0xFF000000);
  const Picture picture(board);
  EXPECT_EQ(picture.PaintView(0.5).size(), QSize(9, 6));
  const QImage half = picture.PaintView(0.3);
  ASSERT_EQ(half.size(), QSize(5, 3));
  for (int x = 0; x < 5; ++x) EXPECT_EQ(qRed(half.pixel(x, 1)), 128);
  EXPECT_EQ(picture.PaintView(0.0001).size(), QSize(1, 1));
}

TEST(Picture, ViewsOutliveIt) {
  const QImage image = Gradient(300, 200, 100);
  EXPECT_EQ(Picture(image).View(), image);
  QImage view = Picture(image).View(), copy = view;
  copy.setPixel(0, 0, 1);
  EXPECT_EQ(view, image);
}

TEST(PictureFile, NeedsItsFileNoMoreOnceItWasRead) {
  const QTemporaryDir folder;
  const QString path = folder.filePath("photo.png");
  ASSERT_TRUE(Gradient(20, 10, 255).save(path));
  const PictureFile file = PictureFile::At(path);
  std::vector<Picture> pictures(8);
  {
    std::vector<std::jthread> threads;
    for (Picture& picture : pictures) threads.emplace_back([&] { picture = file.Load(); });
  }
  for (const Picture& picture : pictures) EXPECT_TRUE(!picture.IsNull() && picture == pictures[0]);
  ASSERT_TRUE(Gradient(30, 10, 255).save(path));
  EXPECT_EQ(file.Size(), (Point{20, 10}));
  EXPECT_EQ(PictureFile::At(path).Size(), (Point{30, 10}));
  QFile::remove(path);
  EXPECT_TRUE(PictureFile::At(path).IsLost());
  EXPECT_FALSE(file.IsLost());
}

TEST(PictureFile, ComesAsSmallAsItIsShown) {
  QImage photo(1000, 600, QImage::Format_RGB32);
  photo.fill(QColor(200, 100, 50));
  QBuffer bytes;
  bytes.open(QIODevice::WriteOnly);
  ASSERT_TRUE(photo.save(&bytes, "JPEG", 95));
  const PictureFile file("a.jpg", bytes.data());
  EXPECT_EQ(file.Load(0.25).Width(), 250);
  EXPECT_EQ(file.Load(0.3).Width(), 500);
  EXPECT_EQ(file.Load(0.1).Width(), 125);
  const QImage small = file.Load(0.25).View();
  EXPECT_NEAR(qRed(small.pixel(125, 75)), 200, 4);
}
