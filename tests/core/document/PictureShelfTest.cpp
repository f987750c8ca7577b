#include <zlib.h>

#include <QBuffer>
#include <QFile>
#include <QTemporaryDir>

#include "document/PictureShelf.h"
#include "platform/PictureFile.h"
#include "platform/SvgLinks.h"

namespace {

QByteArray Packed(QByteArray text) {
  constexpr int kGzip = 16, kMemory = 8;
  z_stream stream{};
  EXPECT_EQ(
      deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, kGzip + MAX_WBITS, kMemory, Z_DEFAULT_STRATEGY),
      Z_OK);
  QByteArray packed(static_cast<qsizetype>(deflateBound(&stream, text.size())), 0);
  stream.next_in = reinterpret_cast<Bytef*>(text.data());
  stream.avail_in = static_cast<uInt>(text.size());
  stream.next_out = reinterpret_cast<Bytef*>(packed.data());
  stream.avail_out = static_cast<uInt>(packed.size());
  EXPECT_EQ(deflate(&stream, Z_FINISH), Z_STREAM_END);
  packed.resize(static_cast<qsizetype>(stream.total_out));
  deflateEnd(&stream);
  return packed;
}

}  // namespace

// Whoever wrote a drawing may name any file of its reader.
TEST(PictureShelf, DrawingsShowOnlyTheirOwnPictures) {
  const QTemporaryDir folder;
  const QString photo = folder.filePath("photo.png"), sheet = folder.filePath("sheet.css");
  const QString drawing = folder.filePath("drawing.svg");
  QByteArray red;
  QBuffer device(&red);
  QImage pixels(10, 10, QImage::Format_RGB32);
  pixels.fill(Qt::red);
  ASSERT_TRUE(pixels.save(&device, "PNG"));
  const auto write = [](const QString& path, const QByteArray& text) {
    QFile file(path);
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(text);
  };
  write(photo, red);
  write(sheet, "rect { fill: red }");

  const auto drawingWith = [&](const QByteArray& link) {
    return "<?xml-stylesheet type=\"text/css\" href=\"" + sheet.toUtf8() + "\"?>" +
           "<!DOCTYPE svg [<!ENTITY photo '" + photo.toUtf8() + "'>]>" +
           "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' width='10' "
           "height='10'><rect width='10' height='10' fill='#0000ff'/><image width='10' height='10' "
           "xlink:href='" +
           link + "'/></svg>";
  };
  const auto colourIn = [](const PictureFile& file) { return QColor(file.Load().PaintView().pixel(5, 5)); };
  const auto colourWith = [&](const QByteArray& link) {
    const QByteArray text = drawingWith(link), packed = Packed(text);
    write(drawing, text);
    const QColor onShelf = PaintPictureFile(drawing, {10, 10}).pixelColor(5, 5);
    // Documents may hold one, too.
    EXPECT_EQ(colourIn({"drawing.svg", text}), onShelf);
    const PictureFile small("drawing.svgz", packed);
    EXPECT_EQ(small.Size(), (Point{10, 10}));
    EXPECT_EQ(colourIn(small), onShelf);
    for (const QByteArray& damaged : {packed.first(packed.size() / 2), Packed(packed)}) {
      EXPECT_TRUE(PictureFile("damaged.svgz", damaged).Load().IsNull());
      write(drawing, damaged);
      EXPECT_TRUE(PaintPictureFile(drawing, {10, 10}).isNull());
    }
    return onShelf;
  };
  const auto inside = [](const char* type, const QByteArray& file) {
    return QByteArray("data:image/") + type + ";base64," + file.toBase64();
  };
  EXPECT_EQ(colourWith(inside("png", red)), QColor(Qt::red));
  // A drawing in it would be read with all that it names, whatever it is said to be.
  const QByteArray other = drawingWith(photo.toUtf8());
  for (const QByteArray& link :
       {photo.toUtf8(), QByteArray("photo.png"), QByteArray("&photo;"), inside("svg+xml", other),
        inside("png", other), inside("PNG", Packed(other))})
    EXPECT_EQ(colourWith(link), QColor(Qt::blue)) << link.toStdString();
}

// Some bytes can stand for gigabytes, and the toolkit unpacks all pictures of a drawing at once.
TEST(PictureShelf, DrawingsHoldNoMorePixelsThanThereIsRoomFor) {
  const auto picture = [](int side) {
    QBuffer file;
    QImage pixels(side, side, QImage::Format_Mono);
    pixels.fill(0);
    EXPECT_TRUE(pixels.save(&file, "PNG"));
    return "<image xlink:href='data:image/png;base64," + file.data().toBase64() + "'/>";
  };
  const QByteArray drawing = "<svg xmlns:xlink='http://www.w3.org/1999/xlink'>" +
                             picture(12'000).repeated(9) + picture(10) + "</svg>";
  double pixels = 0;
  EXPECT_EQ(WithoutLinkedFiles(drawing, &pixels).count("<image"), 2);
  EXPECT_EQ(pixels, 12'000 * 12'000 + 10 * 10);
  EXPECT_EQ(WithoutLinkedFiles("<svg>" + QByteArray("<g/>").repeated(1'000'000) + "</svg>"), QByteArray());
}
