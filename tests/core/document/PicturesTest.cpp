#include <gtest/gtest.h>
#include <sys/stat.h>

#include <QTemporaryDir>

#include "SameDocument.h"
#include "document/EditStep.h"
#include "document/PicturesBeside.h"
#include "objects/base/PatternCells.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/table/TableObject.h"
#include "platform/FileReplacement.h"
#include "platform/FileSearch.h"
#include "platform/LibraryFolders.h"
#include "platform/PathRecords.h"

namespace {

// Names the file in every place that a document has for one, without a look at it.
DocumentContents NamesEverywhere(const QString& file) {
  auto image = std::make_shared<CImageObject>();
  image->LoadImageFile(file);
  image->m_rect = {0, 0, 100, 100};
  auto edited = std::make_shared<CImageObject>();
  edited->Take(PictureFile(QStringLiteral("none.png"), QByteArray()));
  edited->m_pixelEdits = {{PixelEditKind::Texture, {50}, {{PictureFile(file), {}}}}};
  auto textured = std::make_shared<CDrawObject>(ShapeIdentity(), Rect{100, 0, 200, 100});
  textured->m_fillOn = true;
  textured->m_fillKind = FillKind::Texture;
  textured->m_textureFile = file;
  auto patterned = std::make_shared<CDrawObject>(ShapeIdentity(), Rect{100, 0, 200, 40});
  patterned->m_fillOn = true;
  patterned->m_fillKind = FillKind::Pattern;
  patterned->m_patternFile = file;
  patterned->m_patternRecordId = 1;
  auto card = std::make_shared<CTableObject>(759, 4, 1, Rect{200, 0, 300, 100});
  card->TakePicture(file);
  auto line = std::make_shared<CCurveObject>(CurveKind::Polyline, std::vector<PointF>{{20, 40}, {220, 40}});
  line->m_brushKind = BrushKind::Artistic;
  line->m_brushStyle = 1000;
  line->m_brushFile = file;
  line->m_brushRecordId = 1;
  DocumentContents contents;
  const std::vector<ObjectPtr> objects{image, edited, textured, patterned, card, line};
  contents.pages.push_back({std::make_shared<const PageState>(PageProperties(), objects), {}});
  return contents;
}

// A page with a photo that took in another one, and a shape filled with a third.
class DocumentPictures : public testing::Test {
protected:
  DocumentPictures() {
    contents.setup.width = 300;
    contents.setup.height = 100;
    auto image = std::make_unique<CImageObject>();
    image->Take(Photo("photo.png", Qt::red));
    image->m_rect = {0, 0, 100, 100};
    image->EditPixels({PixelEditKind::Texture, {50}, {{Photo("paper.png", Qt::yellow), {}}}});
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

  // Chosen from a folder of its own.
  PictureFile Photo(const char* name, const QColor& color) {
    QDir(folder.path()).mkpath("pictures");
    const QString path = folder.filePath(QStringLiteral("pictures/") + QLatin1String(name));
    QImage image(10, 10, QImage::Format_RGB32);
    image.fill(color);
    EXPECT_TRUE(image.save(path));
    return PictureFile::At(path);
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

// On a computer without the library that the symbol came from.
TEST_F(DocumentPictures, TakeTheSymbolOfAPatternAlong) {
  VectorPath leaf;
  leaf.AddEllipse({0, 0, 20, 30});
  const std::unique_ptr<CDiagramObject> panel = contents.pages[0].state->Objects().back()->Clone();
  panel->m_fillKind = FillKind::Pattern;
  panel->m_patternKind = kSymbolPattern;
  panel->m_patternFile = "\\Symbols\\Of my own.sbm";
  panel->m_patternOutline = {leaf, 20, 30};
  DocumentContents document;
  document.setup = contents.setup;
  document.pages.push_back(
      {std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{panel->Clone()}), {}});
  const QImage before = Painted(document);
  const ReadResult result = ReadDocument(WriteDocument(document));
  EXPECT_EQ(result.error + result.warning, QString());
  EXPECT_TRUE(Painted(result.contents) == before);
  document.pages[0].state = std::make_shared<const PageState>();
  EXPECT_FALSE(Painted(document) == before);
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

// Documents come from strangers, and go back to them.
TEST_F(DocumentPictures, AreAllThatDocumentsTakeFromTheDisk) {
  const QString key = folder.filePath("id_rsa"), settings = folder.filePath("settings.xml"),
                outlines = folder.filePath("outlines"), pipe = folder.filePath("pipe");
  ASSERT_EQ(ReplaceFile(key, "-----BEGIN PRIVATE KEY-----\n" + QByteArray("c2VjcmV0").repeated(300)),
            QString());
  ASSERT_EQ(ReplaceFile(settings, "<?xml version='1.0'?>\n<accounts><password>secret</password></accounts>"),
            QString());
  VectorPath path;
  path.AddRectangle({0, 0, 10, 10});
  ASSERT_EQ(AppendBrushRecord(outlines, {1, 10, 10, path}), QString());
  ASSERT_EQ(mkfifo(QFile::encodeName(pipe).constData(), 0600), 0);
  const QString file = folder.filePath("flyer.kqf");
  for (const QString& name :
       {key, settings, outlines, pipe, folder.path(), QStringLiteral("/proc/self/pagemap"),
        QStringLiteral("/proc/self/environ"), QStringLiteral("/dev/zero")}) {
    SCOPED_TRACE(name.toStdString());
    ASSERT_EQ(SaveDocumentFile(NamesEverywhere(name), file), QString());
    const ReadResult result = LoadDocumentFile(file);
    EXPECT_EQ(result.contents.pages[0].state->Objects().size(), 6u);
    Painted(result.contents);
    const QByteArray saved = WriteDocument(result.contents);
    EXPECT_TRUE(saved.contains("[Tavorin fields]"));
    EXPECT_LT(saved.size(), 50'000);
    // The only one is empty.
    EXPECT_EQ(saved.mid(saved.indexOf("[Tavorin pictures]")).count('='), 1);
    PicturesBeside beside(file);
    ASSERT_EQ(SaveDocumentFile(result.contents, file, beside), QString());
    EXPECT_LE(QDir(file + ".pictures").entryList(QDir::Files).size(), 1);
  }
}

// Whoever wrote the document didn't choose among its reader's photos.
TEST_F(DocumentPictures, ComeOnlyFromBesideADocumentThatNamesThem) {
  const QString photo = Photo("photo.png", Qt::red).Path();
  const QDir disk(folder.path());
  ASSERT_TRUE(disk.mkpath("letters/own"));
  ASSERT_TRUE(QFile::link(disk.filePath("pictures"), disk.filePath("letters/folder")));
  ASSERT_TRUE(QFile::link(photo, disk.filePath("letters/link.png")));
  ASSERT_TRUE(QFile::copy(photo, disk.filePath("letters/own/beside.png")));
  const QString file = disk.filePath("letters/flyer.kqf");
  const auto isRed = [&](const DocumentContents& document) {
    const QImage seen = Painted(document);
    const auto isRedAt = [&](int x) { return seen.pixelColor(x, 70) == QColor(Qt::red); };
    EXPECT_EQ(isRedAt(50), isRedAt(150));
    EXPECT_EQ(isRedAt(50), isRedAt(250));
    return isRedAt(50);
  };
  for (const QString& name : {photo, ToStoredPath(photo), QStringLiteral("../pictures/photo.png"),
                              disk.filePath("letters/../pictures/photo.png"),
                              QStringLiteral("folder\\photo.png"), disk.filePath("letters/link.png")}) {
    SCOPED_TRACE(name.toStdString());
    ASSERT_EQ(SaveDocumentFile(NamesEverywhere(name), file), QString());
    const ReadResult result = LoadDocumentFile(file);
    EXPECT_TRUE(result.warning.contains(WithSlashes(name).section('/', -1)));
    EXPECT_FALSE(isRed(result.contents));
    // The only picture in it is empty.
    const QByteArray saved = WriteDocument(result.contents);
    EXPECT_EQ(saved.mid(saved.indexOf("[Tavorin pictures]")).count('='), 1);
  }

  // The document may be opened by a link that lies elsewhere.
  ASSERT_EQ(SaveDocumentFile(NamesEverywhere("C:\\letters\\own\\beside.png"), file), QString());
  const QString link = disk.filePath("link.kqf");
  ASSERT_TRUE(QFile::link(file, link));
  const DocumentContents found = LoadDocumentFile(link).contents;
  ASSERT_TRUE(QDir(disk.filePath("letters")).removeRecursively());
  EXPECT_TRUE(isRed(found));
  EXPECT_TRUE(isRed(ReadDocument(WriteDocument(found)).contents));
}

TEST_F(DocumentPictures, StayInDocumentsThatHaveThem) {
  auto image = std::make_shared<CImageObject>();
  const PictureFile foreign(QStringLiteral("drawing.new"), "of a kind that only others can read");
  image->Take(foreign);
  contents.pages[0].state =
      std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{image});
  const QByteArray bytes = WriteDocument(contents);
  EXPECT_TRUE(bytes.contains(foreign.Text()));
  EXPECT_TRUE(WriteDocument(ReadDocument(bytes).contents) == bytes);
}
