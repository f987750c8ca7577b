#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/FindInDocument.h"
#include "objects/shape/DrawObject.h"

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
  };
  const Case cases[] = {
      {"the cat.", "cat", false, true, 4},  {"the cats", "cat", false, true, -1},
      {"the cat", "cat", false, true, 4},   {"cat", "cat", false, true, 0},
      {"concat cat", "cat", true, true, 7}, {"a Cat", "CAT", false, false, 2},
      {"a Cat", "CAT", true, false, -1},    {"a cat", "", false, false, -1},
  };
  for (const Case& each : cases) {
    FindSettings settings = Finding(each.find);
    settings.matchCase = each.matchCase;
    settings.matchWholeWord = each.wholeWord;
    EXPECT_EQ(FindText(each.text, settings), each.at) << each.text << " / " << each.find;
  }
}

TEST(FindText, ReplacesOnlyWhatIsSpelledAsTyped) {
  FindSettings settings = Finding("cat");
  settings.replace = "cat cat";
  EXPECT_EQ(ReplaceText("cat, Cat, cats", settings), "cat cat, Cat, cat cats");
  settings.matchWholeWord = true;
  EXPECT_EQ(ReplaceText("cat, Cat, cats", settings), "cat cat, Cat, cats");
}

// Shapes with names stand for texts.
TEST(FindInDocument, GoesThroughAllPagesFromTheActiveOneOn) {
  CKaliqDoc document;
  document.InsertPage(1);
  document.InsertPage(2);
  for (int page = 0; page < 3; ++page) {
    EditStep step(document.PageAt(page), "Draw");
    for (const char* name : {"one cat", "a dog", "cat two"}) {
      auto shape = std::make_unique<CDrawObject>();
      shape->m_name = QString::number(page) + name;
      step.Add(std::move(shape));
    }
    step.Commit();
  }
  FindInDocument search(document,
                        {[](const CDiagramObject& object) -> std::optional<QString> { return object.m_name; },
                         [](CDiagramObject& object, const QString& text) { object.m_name = text; }});
  document.SetActivePage(1);
  FindSettings settings = Finding("CAT");
  QStringList found;
  for (bool isFound = search.Find(settings); isFound; isFound = search.FindNext(settings))
    found += document.ActivePage().Current()->m_name;
  EXPECT_EQ(found, QStringList({"1one cat", "1cat two", "2one cat", "2cat two", "0one cat", "0cat two"}));

  settings.inAllPages = false;
  document.SetActivePage(2);
  EXPECT_TRUE(search.Find(settings));
  EXPECT_TRUE(search.FindNext(settings));
  EXPECT_FALSE(search.FindNext(settings));

  settings = Finding("cat");
  settings.replaces = true;
  settings.replace = "hen";
  EXPECT_TRUE(search.Find(settings));
  EXPECT_FALSE(search.Find(settings));
  EXPECT_EQ(document.PageAt(0).State().Objects()[2]->m_name, "0hen two");
  document.PageAt(0).Undo();
  EXPECT_EQ(document.PageAt(0).State().Objects()[2]->m_name, "0cat two");
  EXPECT_EQ(document.PageAt(1).State().Objects()[2]->m_name, "1hen two");
}
