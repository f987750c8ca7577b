#include <gtest/gtest.h>

#include "objects/text/Markup.h"

namespace {

QString Document(const char* body) {
  return QStringLiteral("<HTML><BODY>%1</BODY></HTML>").arg(QString::fromUtf8(body));
}

}  // namespace

TEST(Markup, ReplacesWordsAndKeepsTags) {
  const struct {
    const char* body;
    const char* find;
    const char* replace;
    const char* result;
  } cases[] = {
      {"A &amp; B", "A & B", "C < D", "C &lt; D"},
      {"a &amp; <EM>amp</EM>", "amp", "volt", "a &amp; <EM>volt</EM>"},
      {"<STRONG>bo</STRONG>ld", "bold", "x", "<STRONG>x</STRONG>"},
      {"<STRONG>T</STRONG>eh", "Teh", "The", "<STRONG>T</STRONG>he"},
      {"a <EM>at</EM>", "at", "cat", "a <EM>cat</EM>"},
      {"one", "one", "", ""},
  };
  for (const auto& row : cases) {
    const QString document = Document(row.body), find = QString::fromUtf8(row.find);
    const qsizetype at = MarkupWords(document).indexOf(find);
    ASSERT_GE(at, 0) << row.body;
    EXPECT_EQ(ReplaceInMarkup(document, at, find.size(), QString::fromUtf8(row.replace)),
              Document(row.result));
  }
}

TEST(Markup, NewWordsLookLikeTheirParagraph) {
  const QString document = Document("<STRONG>Head\r\n</STRONG>words\r\n<EM>\r\n</EM>");
  const struct {
    qsizetype at;
    const char* result;
  } cases[] = {
      {0, "<STRONG>xHead\r\n</STRONG>words\r\n<EM>\r\n</EM>"},
      {4, "<STRONG>Headx\r\n</STRONG>words\r\n<EM>\r\n</EM>"},
      {6, "<STRONG>Head\r\n</STRONG>xwords\r\n<EM>\r\n</EM>"},
      {11, "<STRONG>Head\r\n</STRONG>wordsx\r\n<EM>\r\n</EM>"},
      {13, "<STRONG>Head\r\n</STRONG>words\r\nx<EM>\r\n</EM>"},
  };
  for (const auto& row : cases)
    EXPECT_EQ(ReplaceInMarkup(document, row.at, 0, "x").toStdString(), Document(row.result).toStdString());
}

TEST(Markup, GoesOnWithALinkOnlyWithinIt) {
  const QString document = Document("<A HREF=\"a\"><U>Home\r\n</U></A>");
  EXPECT_EQ(LookTypedAt(document, 2).link, "a");
  for (const qsizetype edge : {0, 4}) EXPECT_EQ(LookTypedAt(document, edge), MarkupLook()) << edge;
}

// What stands between the tags is what was written there, also where it is nothing but blanks and breaks.
TEST(Markup, ChangesLooksAndKeepsEveryCharacter) {
  const QString words = "a \r\n\r\n b\r\n\r\n\tc\u00A0\r\n";
  const QString plain = WriteMarkup({MarkupRun{words}});
  const auto makeBold = [](MarkupLook& look) { look.bold = true; };
  for (int start = 0; start < words.size(); ++start) {
    const QString changed = ChangeLooks(ChangeLooks(plain, 0, start, makeBold), start + 1, 3, makeBold);
    EXPECT_EQ(MarkupWords(changed).toStdString(), words.toStdString()) << start;
  }
  EXPECT_EQ(ChangeLooks(Document("one two"), 4, 3, makeBold), Document("one <STRONG>two</STRONG>"));
}

// What follows a reference may be a character of two units, cut in two by any fixed length.
TEST(Markup, ReadsReferencesBeforeAnyCharacter) {
  const QString emoji = QString::fromUtf8("\U0001F389");
  for (int blanks = 0; blanks < 10; ++blanks) {
    const QString words = QStringLiteral("Grill & Co") + QString(blanks, u' ') + emoji;
    EXPECT_EQ(MarkupWords(WriteMarkup({{words}})).toStdString(), words.toStdString());
    EXPECT_EQ(MarkupWords(WriteMarkup({{u'&' + QString(blanks, u'x') + emoji}})),
              u'&' + QString(blanks, u'x') + emoji);
  }
  const std::pair<const char*, const char*> cases[] = {
      {"&#65;&#1234567;", "A&#1234567;"}, {"&;&#;&# 65;&#+65;", "&;&#;&# 65;&#+65;"}, {"&AMP;&amp", "&&amp"}};
  for (const auto& [body, words] : cases) EXPECT_EQ(MarkupWords(Document(body)).toStdString(), words) << body;
}

TEST(Markup, TakesOnlySizesThatCanBeSeen) {
  const std::pair<const char*, float> cases[] = {{"250%", 2.5f}, {"nan%", 1.f}, {"-40%", 1.f},
                                                 {"0%", 1.f},    {"3", 1.f},    {"inf%", 100.f}};
  for (const auto& [size, times] : cases) {
    const QString markup = Document((std::string("<FONT size=") + size + ">Menu</FONT>").c_str());
    EXPECT_EQ(MarkupPart(markup, 0, 4).front().look.size, times) << size;
  }
}
