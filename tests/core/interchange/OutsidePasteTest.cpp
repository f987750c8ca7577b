#include <gtest/gtest.h>

#include "BroughtCopy.h"
#include "TableLooks.h"
#include "document/EditStep.h"
#include "document/editing/TextEditing.h"
#include "interchange/CopiedWords.h"
#include "interchange/OutsidePaste.h"
#include "objects/text/TextObject.h"
#include "platform/TextDecoding.h"

using Kind = TablePart::Kind;

namespace {

QString SizeSeen(const Rect& frame) { return QStringLiteral("%1x%2").arg(frame.Width()).arg(frame.Height()); }

QString TableOnPage(const CTableObject& table) {
  QString told = QStringLiteral("table %1x%2").arg(table.RowCount()).arg(table.ColumnCount());
  for (const MergedCell& merged : table.m_mergedCells)
    told += QStringLiteral(" (%1x%2)")
                .arg(merged.lastRow - merged.firstRow + 1)
                .arg(merged.lastColumn - merged.firstColumn + 1);
  return told;
}

struct Pasted {
  Page page;
  QString onPage;
  QString words;

  explicit Pasted(const char* name) {
    page.m_size = {794, 1123};
    PasteFromOutside(page, *BroughtCopy(QLatin1String(name)), NewPlace::Near({20, 20}));
    Rect all;
    QStringList objects;
    bool isDrawing = false;
    for (const ObjectPtr& object : page.State().Objects()) {
      for (const ObjectText& text : object->Texts()) words += text.words + u'\n';
      all = all.United(object->GetBoundRect());
      isDrawing = isDrawing || object->IsGrouped();
      if (object->m_objectKind == ObjectKind::Table)
        objects += TableOnPage(static_cast<const CTableObject&>(*object));
      else
        objects += object->m_objectKind == ObjectKind::Image
                       ? QStringLiteral("picture ") + SizeSeen(object->m_rect)
                       : QStringLiteral("text");
    }
    onPage = isDrawing ? QStringLiteral("drawing ") + SizeSeen(all) : objects.join(QLatin1String(", "));
  }
  const CTableObject& Table() const {
    const auto isTable = [](const ObjectPtr& object) { return object->m_objectKind == ObjectKind::Table; };
    return static_cast<const CTableObject&>(**std::ranges::find_if(page.State().Objects(), isTable));
  }
  QString Markup() const { return static_cast<const CTextObject&>(*page.State().Objects()[0]).Markup(); }
};

}  // namespace

TEST(OutsidePaste, TakesTheBestOfWhatIsOffered) {
  for (const BroughtCopyRow& row : kBroughtCopies) {
    Pasted pasted(row.name);
    EXPECT_EQ(pasted.onPage.toStdString(), row.onPage) << row.name;
    if (row.words) {
      EXPECT_TRUE(pasted.words.contains(QString::fromUtf8(row.words))) << row.name;
    }
    pasted.page.Undo();
    EXPECT_TRUE(pasted.page.State().Objects().empty()) << row.name;
  }
}

TEST(OutsidePaste, TablesKeepBoldWordsAndSides) {
  const Pasted prices("calc-price-list");
  const CTableObject& table = prices.Table();
  const auto sideOf = [&](int row, int column) {
    return table.FormatOf({TablePart::Kind::Cell, row, column}).horizontal;
  };
  EXPECT_EQ(sideOf(2, 1), TextAlign::Near);
  EXPECT_EQ(sideOf(3, 4), TextAlign::Far);
  EXPECT_EQ(table.m_mergedCells[0].alignment, 1);
  EXPECT_EQ(table.Cell(7, 2).fontStyle, 1);
  EXPECT_EQ(table.Cell(6, 2).fontStyle, 0);
  // The title has the room of all.
  EXPECT_LT(table.m_columns[0].size, table.m_columns[1].size / 2);
  // Nothing says so there but that they are prices.
  EXPECT_EQ(Pasted("firefox-prices").Table().FormatOf({TablePart::Kind::Cell, 3, 2}).horizontal,
            TextAlign::Far);
}

// Their title stands above all columns, and their headings had letters for a fill that the style replaces.
TEST(OutsidePaste, StylesShowTitlesAndHeadingsOfPriceLists) {
  constexpr std::pair<const char*, const char*> kLists[] = {
      {"calc-price-list", "Garden & Patio, Spring 2027"},
      {"calc-german-offer", "Preisliste Fr\xC3\xBChjahr 2027"},
      {"calc-price-list-without-title", ""},
  };
  for (const auto& [name, title] : kLists) {
    Pasted pasted(name);
    const auto colourOf = [&](Kind kind) { return pasted.Table().TextColorOf({kind, 0, 1}); };
    const auto groundOf = [&](Kind kind) { return pasted.Table().GroundOf({kind, 0, 1}); };
    const int headings = *title ? 1 : 0;
    const QString heading = pasted.Table().Cell(headings, 1).text;
    const ColorRef letters = pasted.Table().TextColorOf({Kind::Cell, headings, 1});
    const std::optional<ColorRef> ground = pasted.Table().GroundOf({Kind::Cell, headings, 1});
    SetTableStyle(pasted.page, 5, {.m_titleHidden = true});
    EXPECT_EQ(pasted.Table().HasTitle(), *title != 0) << name;
    EXPECT_EQ(pasted.Table().TextOf({Kind::Title}).toStdString(), title);
    EXPECT_EQ(pasted.Table().TextOf({Kind::ColumnHeading, 0, 1}), heading) << name;
    EXPECT_EQ(colourOf(Kind::ColumnHeading), pasted.Table().m_columnHeadingLetters.m_color) << name;
    SetTableStyle(pasted.page, TableShape::kPlainTable, {});
    EXPECT_EQ(pasted.Table().TextOf({Kind::Title}).toStdString(), title);
    EXPECT_EQ(colourOf(Kind::Cell), letters) << name;
    EXPECT_EQ(groundOf(Kind::Cell), ground) << name;
  }
}

TEST(OutsidePaste, ArticlesKeepTheirLooks) {
  const QString markup = Pasted("chromium-article").Markup();
  for (const char* part :
       {"<STRONG>Four square metres are enough.</STRONG>", "<A HREF=\"http://example.org/guide\">",
        "<S>€25</S>", "H<SUB>2</SUB>O", "beginners</U></FONT></A>.\r\n<FONT size=75%>The view", "\r\n2. Sow",
        "\xF0\x9F\x8E\x89"})
    EXPECT_TRUE(markup.contains(QString::fromUtf8(part))) << part << "\n" << markup.toStdString();
  // Whatever letters the page had, most are those of the frame.
  EXPECT_FALSE(markup.contains(QLatin1String("face="))) << markup.toStdString();
}

std::shared_ptr<const CTextObject> TextOf(const std::vector<MarkupRun>& words, float letters) {
  const auto text = std::make_shared<CTextObject>();
  text->m_fontSize = letters;
  text->m_rect.right = 300;
  text->SetMarkup(WriteMarkup(words));
  return text;
}

TEST(OutsidePaste, WordsStayAsLargeAsTheyWereCopied) {
  MarkupRun small{"free"};
  small.look.size = 0.5f;
  QMimeData data;
  PutWords(data, TextOf({small}, 36));
  std::vector<MarkupRun> words = TextFromOutside(data).Words();
  KeepSizes(words, data, 12);
  EXPECT_FLOAT_EQ(12 * words.front().look.size, 18);
}

// So an article that is cut goes on in the next column.
TEST(OutsidePaste, WordsThatWereCutBecomeTheNextColumn) {
  for (const int sentences : {12, 150, 300}) {
    Page page;
    page.m_size = {794, 1123};
    auto column = std::make_unique<CTextObject>();
    column->m_text = QStringLiteral("Nobody expected the greenhouse to be open again. ").repeated(sentences);
    column->m_fontSize = 13;
    column->m_alignment = ParagraphAlign::HyphenatedJustify;
    column->m_dropCapLines = 2;
    column->m_rect = {40, 150, 260, 200};
    const TextPlace tail{column->m_id, column->Texts().front().id, 300, column->m_text.size() - 300};
    PlaceNew(page, std::move(column), {40, 150});
    QMimeData data;
    PutWords(data, TextOfWords(page, tail));
    EditStep step(page);
    step.Modify<CTextObject>(tail.object).m_text.truncate(300);
    step.Commit();
    PasteFromOutside(page, data, NewPlace::Near({20, 20}));
    ASSERT_EQ(page.State().Objects().size(), 2u);
    const auto& next = static_cast<const CTextObject&>(*page.State().Objects()[1]);
    EXPECT_EQ(next.m_text.size(), tail.length);
    EXPECT_EQ(next.m_fontSize, 13);
    EXPECT_EQ(next.m_alignment, ParagraphAlign::HyphenatedJustify);
    EXPECT_EQ(next.m_dropCapLines, 0);
    EXPECT_EQ(next.m_rect.Width(), 220);
    EXPECT_EQ(next.m_rect.top, 150) << sentences;
    EXPECT_GT(next.m_rect.left, 260) << sentences;
  }
}

// Word processors write a tab as a blank or several.
TEST(OutsidePaste, TabsComeBackAndLinesStay) {
  QMimeData data;
  data.setHtml(
      QStringLiteral("<p>Risotto <b>mit Pilzen</b> 17,00 \u20AC</p><p>Salat&nbsp;&nbsp; 9,00 \u20AC</p>"));
  data.setText(QStringLiteral("Risotto mit\nPilzen\t17,00 \u20AC\n\tSalat\t9,00 \u20AC"));
  const OutsideText text = TextFromOutside(data);
  EXPECT_EQ(WordsOf(text.Words()),
            QStringLiteral("Risotto mit Pilzen\t17,00 \u20AC\r\n\tSalat\t9,00 \u20AC"));
  EXPECT_EQ(text.Cells()->Cell(0, 1).text, QStringLiteral("17,00 \u20AC"));
}

TEST(OutsidePaste, ListsLeaveOutTheMarksOfPoints) {
  QMimeData data;
  data.setHtml(QStringLiteral("<p>3. October</p><ol><li>Sow</li><li><b>Water</b></li></ol>"));
  const OutsideText text = TextFromOutside(data);
  EXPECT_EQ(WordsOf(text.Words()), "3. October\r\n1. Sow\r\n2. Water");
  EXPECT_EQ(WordsOf(text.Words(ListMarks::LeftOut)), "3. October\r\nSow\r\nWater");
}

// Others read a size without a unit as one of seven.
TEST(OutsidePaste, OthersGetSizesInPoints) {
  MarkupRun headline{"Sale"};
  headline.look.size = 2;
  QMimeData data;
  PutWords(data, TextOf({headline, {" today"}}, 16));
  EXPECT_TRUE(
      data.html().contains(QStringLiteral("12.0pt\"><FONT style=\"font-size: 24.0pt\">Sale</FONT> today")))
      << data.html().toStdString();
}

TEST(OutsidePaste, WhatAnswersNothingLeavesItToTheNext) {
  Page page;
  QMimeData data;
  data.setData(QStringLiteral("text/html"), "<img src=\"x.png\">");
  data.setData(QStringLiteral("image/svg+xml"), "<svg");
  // A drawing under a wrong name could show its reader's files.
  data.setData(QStringLiteral("image/png"), "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>");
  data.setText(QStringLiteral("words"));
  PasteFromOutside(page, data, {10, 10}, PasteKind::Picture);
  EXPECT_TRUE(page.State().Objects().empty());
  PasteFromOutside(page, data, {10, 10});
  ASSERT_EQ(page.State().Objects().size(), 1u);
  EXPECT_EQ(page.State().Objects()[0]->Texts()[0].words, "words");
}

TEST(OutsidePaste, TakesPicturesWithoutAFile) {
  Page page;
  QImage picture(60, 40, QImage::Format_RGB32);
  picture.fill(Qt::red);
  QMimeData data;
  data.setImageData(picture);
  PasteFromOutside(page, data, {10, 10});
  ASSERT_EQ(page.State().Objects().size(), 1u);
  EXPECT_EQ(SizeOf(page.State().Objects()[0]->m_rect), (Point{60, 40}));
}

TEST(OutsidePaste, LinesGoAcrossThePageWhereAColumnHasNoRoom) {
  Page page;
  page.m_size = {794, 1123};
  QMimeData data;
  const auto paste = [&](int sentences) {
    data.setText(QStringLiteral("The choir sings in the old church by the river. ").repeated(sentences));
    PasteFromOutside(page, data, NewPlace::Near({20, 20}));
    return page.Current()->GetBoundRect();
  };
  const Rect first = paste(60), second = paste(40);
  EXPECT_EQ(first.left, 20);
  EXPECT_EQ(first.top, 20);
  EXPECT_GT(first.Width(), 700);
  EXPECT_GT(second.Width(), 700);
  EXPECT_GE(second.top, first.bottom);
  EXPECT_LE(second.bottom, page.m_size.y);
}

TEST(OutsidePaste, CutsOrRefusesWhatNoPageHolds) {
  const auto many = [](const char* text, int times) { return QString::fromLatin1(text).repeated(times); };
  // The toolkit would read each of these for half a minute.
  for (const QString& html : {many("<b>", 50000) + "word", "<ol>" + many("<li>item</li>", 30000) + "</ol>",
                              "<table><tr>" + many("<td colspan=\"1000\">a</td>", 2000) + "</tr></table>"}) {
    Page page;
    QMimeData data;
    data.setHtml(html);
    EXPECT_NE(PasteFromOutside(page, data, {10, 10}).error, QString());
    EXPECT_TRUE(page.State().Objects().empty());
    data.setText(QStringLiteral("plain"));
    EXPECT_EQ(PasteFromOutside(page, data, {10, 10}).error, QString());
    ASSERT_EQ(page.State().Objects().size(), 1u);
    EXPECT_EQ(page.State().Objects()[0]->Texts()[0].words, "plain");
  }
  // Line ends and pictures don't lie in one another.
  EXPECT_FALSE(ReadHtmlParts(many("<br>word", 10000) + many("<p><img src='x'>", 200)).empty());

  Page page;
  QMimeData data;
  data.setText(many("words ", 50000));
  EXPECT_NE(PasteFromOutside(page, data, {10, 10}).summary, QString());
  ASSERT_EQ(page.State().Objects().size(), 1u);
  EXPECT_EQ(page.State().Objects()[0]->Texts()[0].words.size(), kMostLetters);
}
