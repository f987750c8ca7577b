#include <gtest/gtest.h>

#include "interchange/HtmlMarkup.h"
#include "objects/table/TableObject.h"

// What the frames draw comes back from the editor as it was.
TEST(HtmlMarkup, KeepsTheTagsThatFramesDraw) {
  const char* const bodies[] = {
      "plain",
      "two  blanks\r\nlines and \r\n\r\nan empty one",
      "\r\n<P>\r\n<P>  <STRONG>below two empty lines</STRONG>",
      "a <STRONG>bold</STRONG> and <EM>slanted</EM> word",
      "H<SUB>2</SUB>O and m<SUP>2</SUP>",
      "<FONT color=#ff0000>red</FONT> and <FONT face=\"Courier New\">typed</FONT>",
      "<A HREF=\"x\">a link</A> 1 &lt; 2 &amp; 3 &gt; 2",
      "<A HREF=\"x\"><FONT color=#ff0000>a red link</FONT></A>",
      "SALE <FONT size=44.4444%>small print, which is most of it</FONT><SUP>*</SUP>",
  };
  for (const char* body : bodies) {
    const QString markup = QStringLiteral("<HTML><BODY>%1</BODY></HTML>").arg(QLatin1String(body));
    QTextDocument document;
    document.setDefaultFont(QFont(QStringLiteral("Arial"), 12));
    ShowMarkup(document, ReadMarkup(markup, FindBody(markup)));
    EXPECT_EQ(WriteMarkup(RunsOf(document)), markup) << body;
  }
}

// Whichever way the words run, a number's point follows it.
TEST(HtmlMarkup, NumbersListsAsTheyWere) {
  constexpr std::pair<const char*, const char*> kLists[] = {
      {"<ol><li>one</ol><ol dir='rtl'><li dir='rtl'>\u05D0\u05D1</ol>", "1. one\r\n1. \u05D0\u05D1"},
      {"<ol><li>a</ol><p>and</p><ol start=\"4\"><li>d<li>e</ol>", "1. a\r\nand\r\n4. d\r\n5. e"},
      {"<ol style='margin: 0' start=9><li><p>i</p></li><li>j</ol>", "9. i\r\n10. j"},
      {"<ol>\n<li value=\"3\">c</li><li>d</ol>", "3. c\r\n4. d"},
      {"<ol type=a start=26><li>z<li>aa</ol><ol type=I start=4><li>x<li>y</ol>",
       "z. z\r\naa. aa\r\nIV. x\r\nV. y"},
      {"<ol start=99999999999><li>a</ol><ul><li value=3>b</ul>", "1. a\r\n\u2022 b"},
  };
  for (const auto& [list, words] : kLists)
    EXPECT_EQ(WordsOf(ReadHtml(QString::fromUtf8(list))).toStdString(), words) << list;
}

TEST(HtmlMarkup, WordsBehindAParagraphHaveTheirOwnLine) {
  for (const char* page : {"<p>one</p>\n  <b>two</b> three", "<p>one</p><span>two <b>three</b></span>",
                           "<div>one</div><span>two three</span>"})
    EXPECT_EQ(WordsOf(ReadHtml(QLatin1String(page))).toStdString(), "one\r\ntwo three") << page;
}

TEST(HtmlMarkup, ReadsOrdinaryPages) {
  const QString page = QStringLiteral(
      "<!DOCTYPE html><html><head><title>t</title><style>p { color: #ff0000 }</style></head>"
      "<body><h1>Menu</h1>\n<p>Soup &ndash;\n<b>hot</b><img src=\"x\"></p></body></html>");
  EXPECT_EQ(WriteMarkup(ReadHtml(page)).toStdString(),
            "<HTML><BODY><FONT size=200%><STRONG>Menu\r\n</STRONG></FONT><FONT color=#ff0000>Soup – </FONT>"
            "<FONT color=#ff0000><STRONG>hot</STRONG></FONT></BODY></HTML>");
}

TEST(HtmlMarkup, TablesMayHoldPicturesButNoOtherTables) {
  const auto cellsOf = [](const char* firstCell) {
    const std::vector<HtmlPart> parts = ReadHtmlParts(
        QStringLiteral("<table><tr><td>%1</td><td>7</td></tr></table>").arg(QLatin1String(firstCell)));
    QStringList texts;
    for (const HtmlPart& part : parts)
      for (int column = 0; part.table && column < part.table->ColumnCount(); ++column)
        texts += part.table->Cell(0, column).text;
    return texts;
  };
  EXPECT_EQ(cellsOf("<a href='t'><img src='crest.png'> <b>United</b></a>"), (QStringList{"United", "7"}));
  EXPECT_EQ(cellsOf("<table><tr><td>a</td><td>b</td></tr></table>"), (QStringList{"a", "b"}));
}
