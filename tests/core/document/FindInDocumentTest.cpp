#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/FindInDocument.h"
#include "document/editing/CellCopies.h"
#include "document/editing/TableEditing.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"

namespace {

FindSettings Finding(const char* text) {
  FindSettings settings;
  settings.find = text;
  return settings;
}

}  // namespace

TEST(FindText, KnowsWordsAndLetterCase) {
  struct Case {
    const char* text;
    const char* find;
    bool matchCase;
    bool wholeWord;
    int at;
    int length = 3;
  };
  const Case cases[] = {
      {"the cat.", "cat", false, true, 4},
      {"the cats", "cat", false, true, -1},
      {"the cat", "cat", false, true, 4},
      {"cat", "cat", false, true, 0},
      {"concat cat", "cat", true, true, 7},
      {"a Cat", "CAT", false, false, 2},
      {"a Cat", "CAT", true, false, -1},
      {"a cat", "", false, false, -1},
      {"a (cat)?", "cat", false, true, 3},
      {"\"cat\"!", "cat", false, true, 1},
      {"cat2 2cat", "cat", false, true, -1},
      {"Farmers\u2019\u00A0Market", "farmers' market", false, false, 0, 15},
      {"die \u201EAuto\u00ADbahn\u201C", "\"autobahn\"", false, true, 4, 11},
      {"Auto\u00ADbahn", "auto", false, false, 0, 4},
      {"Ein Cafe\u0301!", "caf\u00E9", false, true, 4, 5},
      {"Ein Caf\u00E9!", "cafe\u0301", false, true, 4, 4},
      {"Cafe\u0301", "cafe", false, false, -1},
      {"cat", "\u00AD", false, false, -1},
  };
  for (const Case& each : cases) {
    FindSettings settings = Finding(each.find);
    settings.matchCase = each.matchCase;
    settings.matchWholeWord = each.wholeWord;
    const std::vector<SeenText::Stretch> found = FindText(each.text, settings);
    EXPECT_EQ(found.size(), each.at < 0 ? 0u : 1u) << each.text << " / " << each.find;
    if (found.empty()) continue;
    EXPECT_EQ(found[0].start, each.at) << each.text;
    EXPECT_EQ(found[0].length, each.length) << each.text;
  }
}

TEST(FindInDocument, GoesThroughAllPagesFromTheActiveOneOn) {
  CKaliqDoc document;
  document.InsertPage(1);
  document.InsertPage(2);
  for (int page = 0; page < 3; ++page) {
    EditStep step(document.PageAt(page));
    for (const char* words : {"one Cat, a cat", "a dog", "cat two"}) {
      auto frame = std::make_unique<CTextObject>();
      frame->m_text = QString::number(page) + words;
      step.Add(std::move(frame));
    }
    step.Commit();
  }
  const auto textAt = [&](int page, size_t object) {
    return static_cast<const CTextObject&>(*document.PageAt(page).State().Objects()[object]).m_text;
  };
  FindInDocument search(document);
  document.SetActivePage(1);
  FindSettings settings = Finding("CAT");
  QStringList found;
  for (auto place = search.Find(settings); place; place = search.FindNext(settings)) {
    EXPECT_EQ(document.ActivePage().Current()->m_id, place->object);
    found += QString::number(document.ActiveIndex()) + u':' + QString::number(place->start);
  }
  EXPECT_EQ(found, QStringList({"1:5", "1:12", "1:1", "2:5", "2:12", "2:1", "0:5", "0:12", "0:1"}));

  settings.inAllPages = false;
  document.SetActivePage(2);
  EXPECT_TRUE(search.Find(settings));
  EXPECT_TRUE(search.FindNext(settings));
  EXPECT_TRUE(search.FindNext(settings));
  EXPECT_FALSE(search.FindNext(settings));

  // What is found in any spelling is replaced in any.
  settings = Finding("cat");
  settings.replace = "cat hen";
  EXPECT_EQ(search.ReplaceAll(settings).places, 9);
  EXPECT_EQ(textAt(0, 0), "0one cat hen, a cat hen");
  EXPECT_EQ(textAt(1, 2), "1cat hen two");
  document.ActivePage().Undo();
  EXPECT_EQ(textAt(0, 0), "0one Cat, a cat");
  EXPECT_EQ(textAt(1, 2), "1cat two");

  // With all that stands there but can't be seen.
  {
    EditStep step(document.PageAt(0));
    step.Modify<CTextObject>(document.PageAt(0).State().Objects()[0]->m_id).m_text =
        "a c\u00ADat, a ca\u00ADt";
    step.Commit();
  }
  search.ReplaceAll(settings);
  EXPECT_EQ(textAt(0, 0), "a cat hen, a cat hen");
  document.ActivePage().Undo();
  document.PageAt(0).Undo();

  // What is locked stays, and is counted.
  {
    EditStep step(document.PageAt(0));
    step.Modify(document.PageAt(0).State().Objects()[0]->m_id).m_locked = true;
    step.Commit();
  }
  const FindInDocument::Replaced unlocked = search.ReplaceAll(settings);
  EXPECT_EQ(unlocked.places, 7);
  EXPECT_EQ(unlocked.outOfReach, 2);
  document.ActivePage().Undo();
  document.PageAt(0).Undo();

  // No text becomes longer than a file holds.
  document.SetActivePage(0);
  EditStep step(document.ActivePage());
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = QStringLiteral("wild boar");
  step.Add(std::move(art));
  step.Commit();
  settings = Finding("boar");
  settings.replace = QString(5000, u'x');
  const FindInDocument::Replaced refused = search.ReplaceAll(settings);
  EXPECT_EQ(refused.places, 0);
  EXPECT_EQ(refused.longTexts, 1);
}

TEST(FindInDocument, GivesLongerWordsRoomInTables) {
  CKaliqDoc document;
  Page& page = document.ActivePage();
  page.m_size = {794, 1123};
  PasteAsTable(page, *TableOfTexts({{"Item", "Price"}, {"Bike", "1,249.00 \u20AC"}, {"Bell", "9.90 \u20AC"}}),
               {20, 20});
  const int row = ShownTable(page)->GetRowOrColumnRect(true, 1).Height();
  FindSettings settings = Finding("\u20AC");
  settings.replace = "CHF";
  EXPECT_EQ(FindInDocument(document).ReplaceAll(settings).places, 2);
  EXPECT_EQ(ShownTable(page)->Cell(1, 1).text, "1,249.00 CHF");
  EXPECT_EQ(ShownTable(page)->GetRowOrColumnRect(true, 1).Height(), row);
}
