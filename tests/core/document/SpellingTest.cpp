#include <gtest/gtest.h>

#include <QTemporaryDir>

#include "TypedText.h"
#include "document/EditStep.h"
#include "document/SpellingWalk.h"
#include "document/editing/ChartEditing.h"
#include "objects/chart/GraphObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextObject.h"
#include "platform/LibraryFolders.h"
#include "platform/Speller.h"

TEST(Spelling, ChangesWordsWhereTheyStand) {
  CKaliqDoc document;
  Page& page = document.ActivePage();
  {
    EditStep step(page);
    auto text = std::make_unique<CTextObject>();
    text->m_text =
        QStringLiteral("The quik brown fox, isn't it? BIRTHDAI 12th www.teh.org\r\nTeh end of teh story.");
    step.Add(std::move(text));
    auto table = std::make_unique<CTableObject>(TableShape::kPlainTable, 2, 2, Rect{0, 0, 200, 100});
    table->Cell(0, 1).text = QStringLiteral("Hello wrold");
    step.Add(std::move(table));
    step.Commit();
  }
  document.InsertPage(1);
  {
    EditStep step(document.ActivePage());
    auto text = std::make_unique<CTextObject>();
    text->SetMarkup(QStringLiteral("<HTML><BODY>And <STRONG>t</STRONG>eh <EM>next</EM> page.</BODY></HTML>"));
    step.Add(std::move(text));
    step.Commit();
  }
  document.SetActivePage(0);
  const auto textOn = [&](int at) {
    return static_cast<const CTextObject&>(*document.PageAt(at).State().Objects()[0]).m_text;
  };
  const Speller speller;
  ASSERT_TRUE(speller.HasDictionary());
  SpellingWalk walk(document, [&](const QString& word) { return speller.IsRight(word); });
  QStringList found;
  while (const auto place = walk.Next()) {
    found += place->word;
    if (place->word == QLatin1String("quik")) walk.Replace(QStringLiteral("quick"));
    if (place->word == QLatin1String("teh")) walk.Replace(QStringLiteral("the"));
  }
  EXPECT_EQ(found, QStringList({"quik", "BIRTHDAI", "Teh", "teh", "wrold", "teh"}));
  EXPECT_EQ(
      textOn(0),
      QStringLiteral("The quick brown fox, isn't it? BIRTHDAI 12th www.teh.org\r\nTeh end of the story."));
  EXPECT_EQ(textOn(1),
            QStringLiteral("<HTML><BODY>And <STRONG>t</STRONG>he <EM>next</EM> page.</BODY></HTML>"));
  // The whole run is one step to undo, on all pages.
  document.ActivePage().Undo();
  EXPECT_TRUE(textOn(0).startsWith("The quik"));
  EXPECT_TRUE(textOn(1).contains("</STRONG>eh"));
  EXPECT_TRUE(speller.Suggestions(QStringLiteral("quik")).contains(QStringLiteral("quick")));
}

TEST(Spelling, IsUndoneOnThePageWhereItBegan) {
  CKaliqDoc document;
  const auto addText = [&](const char* words) {
    EditStep step(document.ActivePage());
    auto text = std::make_unique<CTextObject>();
    text->m_text = QString::fromLatin1(words);
    step.Add(std::move(text));
    step.Commit();
  };
  addText("good");
  document.InsertPage(1);
  addText("teh");
  document.SetActivePage(0);
  SpellingWalk walk(document, [](const QString& word) { return word == "good"; });
  ASSERT_TRUE(walk.Next());
  walk.Replace(QStringLiteral("the"));
  EXPECT_FALSE(walk.Next());
  EXPECT_EQ(document.ActiveIndex(), 0);
  document.ActivePage().Undo();
  EXPECT_EQ(document.ActivePage().State().Objects().size(), 1u);
  EXPECT_EQ(static_cast<const CTextObject&>(*document.PageAt(1).State().Objects()[0]).m_text, "teh");
}

TEST(Spelling, ChangesNamesOfChartsAndTheirDataOnce) {
  CKaliqDoc document;
  Page& page = document.ActivePage();
  PlaceChartAt(page, 0, {100, 100});
  OpenDataOfShownChart(page);
  TypeText(page, page.Current()->m_id, TablePart{TablePart::Kind::RowHeading, 0, 0}.Id(),
           QStringLiteral("Coffe beans"));
  SpellingWalk walk(document, [](const QString& word) { return word != "Coffe"; });
  ASSERT_TRUE(walk.Next());
  walk.ReplaceAll(QStringLiteral("Coffee"));
  const auto& chart = static_cast<const CGraphObject&>(*page.State().Objects()[0]);
  const auto& table = static_cast<const CTableObject&>(*page.State().Objects()[1]);
  EXPECT_EQ(chart.categories[0].label, "Coffee beans");
  EXPECT_EQ(table.m_rows[0].heading, "Coffee beans");
}

TEST(Spelling, CountsWhatIsLocked) {
  CKaliqDoc document;
  EditStep step(document.ActivePage());
  for (const bool isLocked : {true, false, true}) {
    auto text = std::make_unique<CTextObject>();
    text->m_text = QStringLiteral("teh good wrold");
    text->m_locked = isLocked;
    step.Add(std::move(text));
  }
  step.Commit();
  SpellingWalk walk(document, [](const QString& word) { return word == "good"; });
  QStringList found;
  while (const auto place = walk.Next()) found += place->word;
  EXPECT_EQ(found, QStringList({"teh", "wrold"}));
  EXPECT_EQ(walk.OutOfReach(), 4);
}

TEST(Spelling, ReadsWordsAsPeopleSeeThem) {
  CKaliqDoc document;
  Page& page = document.ActivePage();
  EditStep step(page);
  auto text = std::make_unique<CTextObject>();
  text->m_text = QStringLiteral("Birth\u00ADday ca\u0301fe\u0301 isn\u2019t wro\u00ADld here");
  step.Add(std::move(text));
  step.Commit();
  SpellingWalk walk(document, [](const QString& word) {
    return QStringList({"Birthday", "c\u00E1f\u00E9", "isn't", "here"}).contains(word);
  });
  const std::optional<SpellingPlace> place = walk.Next();
  ASSERT_TRUE(place);
  EXPECT_EQ(place->word, "wrold");
  EXPECT_EQ(place->context.mid(place->start, place->length), u"wro\u00ADld");
  EXPECT_TRUE(walk.Replace(QStringLiteral("world")));
  EXPECT_TRUE(static_cast<const CTextObject&>(*page.State().Objects()[0]).m_text.endsWith(" world here"));
  EXPECT_FALSE(walk.Next());
}

TEST(Spelling, KnowsLettersBeyondLatinOne) {
  const QTemporaryDir folder;
  const auto write = [&](const char* name, const QByteArray& content) {
    QFile file(folder.filePath(QLatin1String(name)));
    ASSERT_TRUE(file.open(QFile::WriteOnly));
    file.write(content);
  };
  write("pl.aff", "SET ISO8859-2\nTRY \xB1\xBF\n");
  write("pl.dic", "1\nksi\xB1\xBFka\n");
  const Speller speller(folder.filePath(QStringLiteral("pl")));
  EXPECT_TRUE(speller.IsRight(QStringLiteral("książka")));
  EXPECT_FALSE(speller.IsRight(QStringLiteral("ksiażka")));
  EXPECT_EQ(speller.Suggestions(QStringLiteral("ksiażka")), QStringList(QStringLiteral("książka")));
}

TEST(Spelling, RemembersWhatItWasTaught) {
  const QTemporaryDir folder;
  const LibraryRoots before = CurrentLibraryRoots();
  CurrentLibraryRoots().user = folder.path();
  const QString word = QStringLiteral("Kragelbarn");
  EXPECT_FALSE(Speller().IsRight(word));
  Speller().Learn(word);
  EXPECT_TRUE(Speller().IsRight(word));
  CurrentLibraryRoots() = before;
}
