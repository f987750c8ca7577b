#include <zlib.h>

#include <QFile>
#include <QTemporaryDir>

#include "document/PictureShelf.h"
#include "platform/PictureFile.h"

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
  const QString photo = folder.filePath("photo.png"), drawing = folder.filePath("drawing.svg");
  QImage red(10, 10, QImage::Format_RGB32);
  red.fill(Qt::red);
  ASSERT_TRUE(red.save(photo));
  QFile saved(photo);
  ASSERT_TRUE(saved.open(QFile::ReadOnly));
  const QString own = "data:image/png;base64," + QString::fromLatin1(saved.readAll().toBase64());

  const auto colourWith = [&](const QString& link) {
    QFile file(drawing);
    EXPECT_TRUE(file.open(QFile::WriteOnly));
    file.write(
        QStringLiteral("<!DOCTYPE svg [<!ENTITY photo '%1'>]>"
                       "<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' "
                       "width='10' height='10'><rect width='10' height='10' fill='#0000ff'/>"
                       "<image width='10' height='10' xlink:href='%2'/></svg>")
            .arg(photo, link)
            .toUtf8());
    file.close();
    const QColor onShelf = PaintPictureFile(drawing, {10, 10}).pixelColor(5, 5);
    // Documents may hold one, too.
    EXPECT_TRUE(file.open(QFile::ReadOnly));
    const QByteArray text = file.readAll(), packed = Packed(text);
    EXPECT_EQ(PictureFile("drawing.svg", text).Load().PaintView().pixelColor(5, 5), onShelf);
    const PictureFile small("drawing.svgz", packed);
    EXPECT_EQ(small.Size(), (Point{10, 10}));
    EXPECT_EQ(small.Load().PaintView().pixelColor(5, 5), onShelf);
    EXPECT_TRUE(PictureFile("damaged.svgz", packed.first(packed.size() / 2)).Load().IsNull());
    return onShelf;
  };
  EXPECT_EQ(colourWith(own), QColor(Qt::red));
  for (const QString& link : {photo, QStringLiteral("photo.png"), QStringLiteral("&photo;")})
    EXPECT_EQ(colourWith(link), QColor(Qt::blue)) << link.toStdString();
}
