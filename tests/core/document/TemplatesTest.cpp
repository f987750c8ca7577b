#include <gtest/gtest.h>

#include <QDir>
#include <QTemporaryDir>

#include "document/Document.h"
#include "document/Selecting.h"
#include "document/Templates.h"
#include "objects/text/TextLayouts.h"
#include "platform/LibraryFolders.h"

TEST(Templates, AreNamedAfterTheirPictures) {
  const QDir folder(CurrentLibraryRoots().user + "/Templates/Own");
  ASSERT_TRUE(folder.mkpath("."));
  const auto add = [&](const char* name) { QFile(folder.filePath(name)).open(QIODevice::WriteOnly); };
  for (const char* name : {"Flyer 10.png", "Flyer 10.ktf", "Flyer 9.png", "Flyer 9.ktf", "Lonely.png"})
    add(name);
  const std::vector<Template> templates = TemplatesOf({"Own", "Own"});
  ASSERT_EQ(templates.size(), 2u);
  EXPECT_EQ(templates[0].name, "Flyer 9");
  EXPECT_EQ(templates[1].path, folder.filePath("Flyer 10.ktf"));
  EXPECT_TRUE(TemplatePreview(templates[0].previewPath, 80).isNull());

  QImage wide(200, 100, QImage::Format_RGB32);
  wide.fill(Qt::red);
  wide.save(folder.filePath("Flyer 9.png"));
  const QImage preview = TemplatePreview(templates[0].previewPath, 80);
  EXPECT_EQ(preview.size(), QSize(80, 80));
  EXPECT_EQ(preview.pixelColor(40, 5), QColor(Qt::white));
  EXPECT_EQ(preview.pixelColor(40, 40), QColor(Qt::red));
  for (const int edge : {20, 59}) EXPECT_EQ(preview.pixelColor(40, edge), QColor(0xD0, 0xD0, 0xD0));
}

TEST(Templates, BeginUntitledDocuments) {
  const QTemporaryDir folder;
  CKaliqDoc document;
  document.InsertPage(1);
  ASSERT_EQ(document.SaveAs(folder.filePath("a.ktf")), QString());
  document.StartNew();
  EXPECT_TRUE(document.OpenTemplate(folder.filePath("a.ktf")).IsGood());
  EXPECT_EQ(document.PageCount(), 2);
  EXPECT_EQ(document.Title(), "Untitled");
  EXPECT_FALSE(document.IsModified());
}

namespace {

template <class Check>
void ForEachShipped(Check check) {
  for (const TemplateCategory& category : TemplateCategories()) {
    const std::vector<Template> templates = TemplatesOf(category);
    EXPECT_FALSE(templates.empty()) << category.name;
    for (const Template& shipped : templates) {
      SCOPED_TRACE(shipped.path.toStdString());
      check(shipped);
    }
  }
}

struct Words {
  std::string text;
  RectF place;  // of the ink
};

// Fails where a line leaves its frame.
std::vector<Words> WordsOf(const CTextObject& frame) {
  const RectF room = ToFloat(frame.m_rect).Inflated(0.5f, 1);
  std::vector<Words> words;
  for (const TextPiece& piece : LayOutParagraphs(frame).pieces) {
    const std::string text = piece.text.toStdString();
    const bool fits =
        piece.box.x >= room.x && piece.box.Right() <= room.Right() && piece.box.Bottom() <= room.Bottom();
    EXPECT_TRUE(fits) << text << " leaves its frame";
    words.push_back({text, TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds()});
  }
  return words;
}

}  // namespace

TEST(ShippedTemplates, ComeBackByteForByte) {
  ForEachShipped([](const Template& shipped) {
    QFile file(shipped.path);
    ASSERT_TRUE(file.open(QIODevice::ReadOnly));
    const QByteArray bytes = file.readAll();
    const ReadResult result = ReadDocument(bytes);
    EXPECT_TRUE(result.IsGood()) << result.error.toStdString();
    EXPECT_EQ(result.warning, QString());
    EXPECT_TRUE(WriteDocument(result.contents) == bytes);
    EXPECT_FALSE(TemplatePreview(shipped.previewPath, 80).isNull());
  });
}

TEST(ShippedTemplates, HaveRoomForTheirWords) {
  ForEachShipped([](const Template& shipped) {
    const DocumentContents contents = LoadDocumentFile(shipped.path).contents;
    const RectF sheet = ToFloat(Rect{0, 0, contents.setup.width, contents.setup.height});
    for (const DocumentContents::PageContents& page : contents.pages) {
      std::vector<Words> others;
      for (const ObjectPtr& object : page.state->Objects()) {
        const auto* text = dynamic_cast<const CTextObject*>(object.get());
        if (!text || text->m_textMode != TextMode::Paragraphs) continue;
        const std::vector<Words> words = WordsOf(*text);
        for (const Words& line : words) {
          EXPECT_EQ(sheet.United(line.place), sheet) << line.text << " leaves the page";
          for (const Words& other : others) {
            const bool isClear = line.place.x >= other.place.Right() || other.place.x >= line.place.Right() ||
                                 line.place.y >= other.place.Bottom() || other.place.y >= line.place.Bottom();
            EXPECT_TRUE(isClear) << line.text << " lies on " << other.text;
          }
        }
        others.insert(others.end(), words.begin(), words.end());
      }
    }
  });
}

// On all of their letters, whatever else reaches over them.
TEST(ShippedTemplates, OpenTheWordsThatAreClicked) {
  ForEachShipped([](const Template& shipped) {
    for (const DocumentContents::PageContents& page : LoadDocumentFile(shipped.path).contents.pages)
      for (const ObjectPtr& object : page.state->Objects()) {
        const auto* text = dynamic_cast<const CTextObject*>(object.get());
        if (!text || text->m_textMode != TextMode::Paragraphs || !page.state->IsEditable(*text)) continue;
        for (const Words& line : WordsOf(*text))
          for (const float share : {0.1f, 0.5f, 0.9f}) {
            const PointF at{line.place.Centre().x, line.place.y + share * line.place.height};
            const bool isFound = line.place.IsEmpty() || FindObjectAt(*page.state, at) == object;
            EXPECT_TRUE(isFound) << line.text << " at " << share;
          }
      }
  });
}
