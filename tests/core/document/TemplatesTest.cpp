/*
 * Checks how templates are listed, previewed and opened, then tests every shipped template for
 * lossless rewriting, room for longer words and clickable text. The shipped tests walk the
 * templates through one helper, which calls a check for each file. Text is laid out into lines
 * with their ink bounds, and these are compared with a permitted area and with the lines of other
 * frames. Edits are made on a Page built from the loaded state, and the results are measured in
 * the same way as the shipped words.
 */
#include <gtest/gtest.h>

#include <QDir>
#include <QTemporaryDir>

#include "document/Document.h"
#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/Templates.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextLayouts.h"
#include "platform/LibraryFolders.h"

TEST(Templates, AreNamedAfterTheirPictures) {
  const QDir folder(CurrentLibraryRoots().user + "/Templates/Own");
  ASSERT_TRUE(folder.mkpath("."));
  // Opening for writing creates an empty file, which the temporary QFile closes again at the end
  // of the statement.
  const auto add = [&](const char* name) { QFile(folder.filePath(name)).open(QIODevice::WriteOnly); };
  for (const char* name : {"Flyer 10.png", "Flyer 10.ktf", "Flyer 9.png", "Flyer 9.ktf", "Lonely.png"})
    add(name);
  // Lonely.png has no .ktf beside it and is left out, so five files give two templates. Numbers in
  // names sort by value: Flyer 9 comes before Flyer 10, though plain text order would reverse
  // them.
  const std::vector<Template> templates = TemplatesOf({"Own", "Own"});
  ASSERT_EQ(templates.size(), 2u);
  EXPECT_EQ(templates[0].name, "Flyer 9");
  EXPECT_EQ(templates[1].path, folder.filePath("Flyer 10.ktf"));
  // The picture exists but holds no bytes, so the preview is a null image rather than an error.
  EXPECT_TRUE(TemplatePreview(templates[0].previewPath, 80).isNull());

  QImage wide(200, 100, QImage::Format_RGB32);
  wide.fill(Qt::red);
  wide.save(folder.filePath("Flyer 9.png"));
  const QImage preview = TemplatePreview(templates[0].previewPath, 80);
  EXPECT_EQ(preview.size(), QSize(80, 80));
  EXPECT_EQ(preview.pixelColor(40, 5), QColor(Qt::white));
  EXPECT_EQ(preview.pixelColor(40, 40), QColor(Qt::red));
  // The 200 x 100 picture shrinks to 80 x 40 and is centred in the square, so it covers rows 20 to
  // 59. Those two rows carry the grey border, with white above and below.
  for (const int edge : {20, 59}) EXPECT_EQ(preview.pixelColor(40, edge), QColor(0xD0, 0xD0, 0xD0));
}

TEST(Templates, BeginUntitledDocuments) {
  const QTemporaryDir folder;
  CKaliqDoc document;
  document.InsertPage(1);
  ASSERT_EQ(document.SaveAs(folder.filePath("a.ktf")), QString());
  document.StartNew();
  EXPECT_TRUE(document.OpenTemplate(folder.filePath("a.ktf")).IsGood());
  // A second page was inserted before saving, so a count of 2 after StartNew shows that the pages
  // came from the template.
  EXPECT_EQ(document.PageCount(), 2);
  EXPECT_EQ(document.Title(), "Untitled");
  EXPECT_FALSE(document.IsModified());
}

namespace {

template <class Check>
void ForEachShipped(Check check) {
  for (const TemplateCategory& category : TemplateCategories()) {
    const std::vector<Template> templates = TemplatesOf(category);
    // Without this, an empty category would pass every shipped test unnoticed.
    EXPECT_FALSE(templates.empty()) << category.name;
    for (const Template& shipped : templates) {
      // Adds the template's path to any failure inside the check. An ASSERT in a check leaves only
      // that call, so the walk goes on to the next template.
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
  // The frame is widened a little, so a line that only just crosses its edge still counts as
  // inside.
  const RectF room = ToFloat(frame.m_rect).Inflated(0.5f, 1);
  std::vector<Words> words;
  for (const TextPiece& piece : LayOutParagraphs(frame).pieces) {
    const std::string text = piece.text.toStdString();
    const bool fits =
        piece.box.x >= room.x && piece.box.Right() <= room.Right() && piece.box.Bottom() <= room.Bottom();
    EXPECT_TRUE(fits) << text << " leaves its frame";
    // The fit above uses the layout box, while the stored place is the outline of the letters,
    // which is what overlaps and clicks are judged by.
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
    // Comparing inside EXPECT_TRUE keeps a failure from printing both files in full.
    EXPECT_TRUE(WriteDocument(result.contents) == bytes);
    EXPECT_FALSE(TemplatePreview(shipped.previewPath, 80).isNull());
  });
}

namespace {

// Each line half as long again.
QString Longer(const QString& words, const QString& gap) {
  QStringList lines = words.split("\r\n");
  // With "Thank you", 9 characters, an empty gap gives "Thank youThan" and a space gives "Thank
  // you Than". The gap is taken off before halving, so both grow by about half.
  for (QString& line : lines) line += gap + line.left((line.size() - gap.size()) / 2);
  return lines.join("\r\n");
}

// What people write in place of the words: one longer word, one word more, and what they did write.
std::vector<QString> WrittenInstead(const QString& words) {
  std::vector<QString> written{Longer(words, ""), Longer(words, " ")};
  constexpr const char* kWritten[][2] = {{"Happy birthday!", "Happy birthday, Emma!"},
                                         {"Thank you", "Thank you so much"},
                                         {"Thank you", "Herzlichen Dank"},
                                         {"£89", "129 €"},
                                         {"£29", "129 €"}};
  // There is no break, because "Thank you" has two replacements and both must be tried.
  for (const auto& [before, after] : kWritten)
    if (words == QString::fromUtf8(before)) written.push_back(QString::fromUtf8(after));
  constexpr const char* kNames[] = {"Clara Wells",   "Daniel Okoro",   "Eleanor Voss",
                                    "Helen Marlowe", "James Adeyemi",  "Emily Rose Hartley",
                                    "Rosie Finch",   "Oliver Bennett", "Rosemary Tanner"};
  if (std::ranges::any_of(kNames, [&](const char* name) { return words == QLatin1String(name); }))
    written.push_back(QString::fromUtf8("Maximilian Schönhuber"));
  return written;
}

std::vector<Words> WordsWritten(Page page, const CTextObject& frame, const QString& words) {
  EditStep step(page);
  step.Modify(frame.m_id).ReplaceWords({}, 0, frame.m_text.size(), words);
  step.Commit();
  // The frame is looked up again by its id, since the passed reference still belongs to the state
  // from before the edit.
  return WordsOf(dynamic_cast<const CTextObject&>(*page.Find(frame.m_id)));
}

// What the words may fill: the page, or the shapes that they lie in. Locked ones are only a ground.
RectF RoomAround(const std::vector<Words>& words, const PageState& page, Rect room) {
  // Starts with the whole sheet and narrows it by each unlocked shape whose bounding rectangle
  // holds all the lines. A union equal to the shape means that the line lies within it. Nested
  // shapes leave their common part.
  for (const ObjectPtr& object : page.Objects()) {
    const Rect shape = object->GetBoundRect();
    const auto isInside = [&](const Words& line) {
      return ToFloat(shape).United(line.place) == ToFloat(shape);
    };
    if (object->m_objectKind == ObjectKind::Shape && !object->m_locked &&
        std::ranges::all_of(words, isInside))
      room = room.Intersected(shape);
  }
  return ToFloat(room);
}

void ExpectClear(const std::vector<Words>& words, const std::vector<Words>& others, const RectF& room) {
  for (const Words& line : words) {
    EXPECT_EQ(room.United(line.place), room) << line.text << " leaves the page or its shape";
    for (const Words& other : others) {
      // Two lines are clear if they are apart along either axis. Touching counts as clear: one
      // ending at x = 50 and another starting at 50 pass.
      const bool isClear = line.place.x >= other.place.Right() || other.place.x >= line.place.Right() ||
                           line.place.y >= other.place.Bottom() || other.place.y >= line.place.Bottom();
      EXPECT_TRUE(isClear) << line.text << " lies on " << other.text;
    }
  }
}

}  // namespace

TEST(ShippedTemplates, HaveRoomForTheirWords) {
  ForEachShipped([](const Template& shipped) {
    const DocumentContents contents = LoadDocumentFile(shipped.path).contents;
    const Rect sheet{0, 0, contents.setup.width, contents.setup.height};
    for (const DocumentContents::PageContents& page : contents.pages) {
      // The pointers refer to objects owned by the loaded contents, which must outlive this list.
      std::vector<std::pair<const CTextObject*, std::vector<Words>>> frames;
      for (const ObjectPtr& object : page.state->Objects())
        if (const auto* text = dynamic_cast<const CTextObject*>(object.get());
            text && text->m_textMode == TextMode::Paragraphs)
          frames.emplace_back(text, WordsOf(*text));
      for (const auto& [frame, words] : frames) {
        std::vector<Words> others;
        for (const auto& [other, otherWords] : frames)
          if (other != frame) others.insert(others.end(), otherWords.begin(), otherWords.end());
        // Taken from the shipped words and reused for the longer ones. Measured anew, words that
        // outgrow their shape would no longer select it and would be allowed the whole page.
        const RectF room = RoomAround(words, *page.state, sheet);
        ExpectClear(words, others, room);
        // Each variant gets its own Page from the same state, so one frame changes at a time while
        // the others keep their shipped words.
        for (const QString& written : WrittenInstead(frame->m_text))
          ExpectClear(WordsWritten(Page(page.state), *frame, written), others, room);
      }
    }
  });
}

// Also where nobody leaves a text as it is.
TEST(ShippedTemplates, HaveRoomForAllTheirWordsAtOnce) {
  ForEachShipped([](const Template& shipped) {
    const DocumentContents contents = LoadDocumentFile(shipped.path).contents;
    const Rect sheet{0, 0, contents.setup.width, contents.setup.height};
    for (const DocumentContents::PageContents& contentsOfPage : contents.pages) {
      Page page(contentsOfPage.state);
      EditStep step(page);
      std::vector<ObjectId> frames, boxes;
      // Walks the loaded state, not the page being edited, and gathers all changes in one step.
      for (const ObjectPtr& object : contentsOfPage.state->Objects()) {
        const auto* text = dynamic_cast<const CTextObject*>(object.get());
        const auto* table = dynamic_cast<const CTableObject*>(object.get());
        const bool isBox = table && table->Traits().IsBox();
        if (!isBox && !(text && text->m_textMode == TextMode::Paragraphs)) continue;
        const ObjectText words = object->Texts().front();
        // An empty text would otherwise become a single space.
        if (words.words.isEmpty()) continue;
        (isBox ? boxes : frames).push_back(object->m_id);
        step.Modify(object->m_id).ReplaceWords(words.id, 0, words.words.size(), Longer(words.words, " "));
      }
      step.Commit();
      std::vector<Words> before;
      for (const ObjectId& id : frames) {
        const std::vector<Words> words = WordsOf(dynamic_cast<const CTextObject&>(*page.Find(id)));
        // Each frame is compared with those before it, so every pair is tested once. The limit
        // here is the sheet alone, not the shapes around the words.
        ExpectClear(words, before, ToFloat(sheet));
        before.insert(before.end(), words.begin(), words.end());
      }
      // Boxes lay out their own text, so their lines are held to the box's rectangle and not
      // compared with other texts.
      for (const ObjectId& id : boxes) {
        const CDiagramObject& box = *page.Find(id);
        for (const TextPiece& line : box.PlaceText(box.Texts().front().id).text.pieces)
          ExpectClear(
              {{line.text.toStdString(), TextOutline(line.font, line.text, line.box, line.format).Bounds()}},
              {}, ToFloat(box.m_rect));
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
            // Points run down the middle of the ink: for a line at y = 100 and 20 high, they are
            // at 102, 110 and 118.
            const PointF at{line.place.Centre().x, line.place.y + share * line.place.height};
            // A line without ink offers nothing to click and passes. Otherwise the very same
            // object must be found, so another one taking the click fails the test.
            const bool isFound = line.place.IsEmpty() || FindObjectAt(*page.state, at) == object;
            EXPECT_TRUE(isFound) << line.text << " at " << share;
          }
      }
  });
}
