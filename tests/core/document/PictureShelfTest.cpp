#include <QFile>
#include <QTemporaryDir>

#include "platform/PictureFile.h"

#include "document/PictureShelf.h"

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
    EXPECT_EQ(PictureFile("drawing.svg", file.readAll()).Load().PaintView().pixelColor(5, 5), onShelf);
    return onShelf;
  };
  EXPECT_EQ(colourWith(own), QColor(Qt::red));
  for (const QString& link : {photo, QStringLiteral("photo.png"), QStringLiteral("&photo;")})
    EXPECT_EQ(colourWith(link), QColor(Qt::blue)) << link.toStdString();
}
