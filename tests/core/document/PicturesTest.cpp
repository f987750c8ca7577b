#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "SameDocument.h"
#include "document/EditStep.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/table/TableObject.h"
#include "platform/FileReplacement.h"
#include "platform/LibraryFolders.h"

namespace {

// A page with a photo that took in another one, and a shape filled with a third.
class DocumentPictures : public testing::Test {
protected:
  DocumentPictures() {
    contents.setup.width = 300;
    contents.setup.height = 100;
    auto image = std::make_unique<CImageObject>();
    image->LoadImageFile(Photo("photo.png", Qt::red));
    image->m_rect = {0, 0, 100, 100};
    image->EditPixels({PixelEditKind::Texture, {50}, {{PictureFile(Photo("paper.png", Qt::yellow)), {}}}});
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity(), Rect{100, 0, 200, 100});
    shape->m_fillOn = true;
    shape->m_fillKind = FillKind::Texture;
    shape->m_textureFile = Photo("stone.png", Qt::blue);
    auto card = std::make_unique<CTableObject>(759, 4, 1, Rect{200, 0, 300, 100});
    card->TakePicture(Photo("card.png", Qt::magenta));
    Page page;
    EditStep step(page);
    step.Add(std::move(image));
    step.Add(std::move(shape));
    step.Add(std::move(card));
    step.Commit();
    contents.pages.push_back({page.SharedState(), {}});
  }

  QString Photo(const char* name, const QColor& color) {
    QDir(folder.path()).mkpath("pictures");
    const QString path = folder.filePath(QStringLiteral("pictures/") + QLatin1String(name));
    QImage image(10, 10, QImage::Format_RGB32);
    image.fill(color);
    EXPECT_TRUE(image.save(path));
    return ToStoredPath(path);
  }
  void LosePictures() { QDir(folder.filePath("pictures")).removeRecursively(); }
  QImage Painted(const DocumentContents& document) {
    return PaintedPage(*document.pages[0].state, {300, 100});
  }

  QTemporaryDir folder;
  DocumentContents contents;
};

}  // namespace

TEST_F(DocumentPictures, NeedNoFilesOnceTheyArePlaced) {
  LosePictures();
  const QImage before = Painted(contents);
  EXPECT_EQ(before.pixelColor(150, 50), QColor(Qt::blue));
  EXPECT_EQ(before.pixelColor(250, 40), QColor(Qt::magenta));
  const QByteArray bytes = WriteDocument(contents);
  // Something else lies at the old place by now.
  Photo("photo.png", Qt::green);
  const ReadResult result = ReadDocument(bytes);
  EXPECT_EQ(result.error + result.warning, QString());
  EXPECT_TRUE(Painted(result.contents) == before);
  EXPECT_TRUE(WriteDocument(result.contents) == bytes);
  EXPECT_EQ(bytes.size() % 4, 0);
}

TEST_F(DocumentPictures, AreFoundBesideDocumentsWithoutThem) {
  QByteArray bytes = WriteDocument(contents);
  bytes.truncate(bytes.indexOf("[Tavorin pictures]") - 1);
  QTemporaryDir moved;
  const QString path = moved.filePath("flyer.kqf");
  ASSERT_EQ(ReplaceFile(path, bytes), QString());
  ASSERT_TRUE(QDir().rename(folder.filePath("pictures"), moved.filePath("pictures")));
  ReadResult result = LoadDocumentFile(path);
  EXPECT_EQ(result.warning, QString());
  EXPECT_TRUE(Painted(result.contents) == Painted(contents));

  QFile::remove(moved.filePath("pictures/paper.png"));
  result = LoadDocumentFile(path);
  EXPECT_TRUE(result.warning.contains("paper.png"));
  EXPECT_FALSE(result.warning.contains("photo.png"));
}
