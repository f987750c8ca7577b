/*
 * Builds small pages and checks how letter commands act on the kinds of objects that carry text. A
 * test adds objects through an EditStep, selects them and commits, and only then runs an editing
 * command on the page. What the command did is read from the page's objects afterwards, either as
 * fields of the object or as its rewritten markup. Markup and fields work together here, since
 * sizes in markup are percentages of the frame's own size and a look shared by the whole text can
 * move into the fields.
 */
#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TextEditing.h"
#include "objects/calendar/CalendarObject.h"
#include "objects/chart/GraphObject.h"
#include "objects/connector/Connector.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextArtObject.h"

// Charts have dialogs for theirs, and days stand upright.
TEST(Letters, OfEachKindTakeTheCommandsThatMeanThem) {
  // Gives one letter per part in the fixed order F, B, I, U and then '=' if the object has sides,
  // so "FB" means font and bold but no italics, underline or sides.
  const auto takes = [](CDiagramObject&& object) {
    QString taken;
    for (const auto& [name, part] :
         {std::pair('F', LetterPart::Font), std::pair('B', LetterPart::Bold),
          std::pair('I', LetterPart::Italic), std::pair('U', LetterPart::Underline)})
      if (HasLetters(object, part)) taken += QLatin1Char(name);
    return HasSides(object) ? taken + '=' : taken;
  };
  EXPECT_EQ(takes(CTextObject()), "FBIU=");
  EXPECT_EQ(takes(CTextArtObject()), "FBIU=");
  EXPECT_EQ(takes(CTableObject()), "FBIU=");
  EXPECT_EQ(takes(CConnector()), "FBIU");
  EXPECT_EQ(takes(CCalendarObject()), "FB");
  EXPECT_EQ(takes(CGraphObject()), "");
}

TEST(Letters, OfDaysAndLabelsAreChosenLikeThoseOfTexts) {
  Page page;
  {
    EditStep step(page);
    const ObjectId calendar = step.Add(std::make_unique<CCalendarObject>()).m_id;
    const std::array line{Point{0, 0}, Point{200, 100}};
    auto connector = std::make_unique<CConnector>(ConnectorKind::Arrow, line);
    connector->m_labelText = "label";
    // The id has to come from what Add returns, because the pointer is moved away here.
    const ObjectId label = step.Add(std::move(connector)).m_id;
    step.Select(Selection{{calendar, label}, calendar});
    step.Commit();
  }
  // Looks the connector up anew at each call. It was added second, hence index 1, and the
  // unchecked cast relies on that order.
  const auto heightOfLabel = [&] {
    return static_cast<const CConnector&>(*page.State().Objects()[1]).m_labelRect.Height();
  };
  SetTextFace(page, "Times New Roman");
  SetTextSize(page, 30);
  ToggleLetters(page, LetterPart::Bold);
  for (const ObjectPtr& object : page.SelectedObjects()) {
    // Selecting one object at a time makes CurrentLetters answer for that object alone, so
    // calendar and label are each checked.
    page.Select(object->m_id);
    EXPECT_EQ(CurrentLetters(page), (LetterStyle{"Times New Roman", 30, true}));
  }
  // The label's rectangle must have grown with the letters, not just its stored size.
  EXPECT_GE(heightOfLabel(), 30);
}

// A headline that was typed first may have given the frame its size.
TEST(Letters, SizesOfFramesAreThoseOfMostWords) {
  Page page;
  {
    EditStep step(page);
    auto frame = std::make_unique<CTextObject>();
    frame->m_fontSize = 36;
    // 44.4444% of 36 is 16, so one word stands at 36 and three at 16, which makes 16 the size to
    // report.
    frame->SetMarkup("<HTML><BODY>News\r\n<FONT size=44.4444%>All that happened</FONT></BODY></HTML>");
    step.Select(step.Add(std::move(frame)).m_id);
    step.Commit();
  }
  EXPECT_NEAR(CurrentLetters(page)->m_fontSize, 16, 0.001);
  SetTextSize(page, 24);
  const auto& text = static_cast<const CTextObject&>(*page.Current());
  EXPECT_EQ(text.m_fontSize, 24);
  // The longer run takes the frame's new size of 24 and loses its tag. The headline keeps its
  // proportion to it, 36 / 16 = 2.25, and so gets 225%, which is 54.
  EXPECT_EQ(text.m_text, "<HTML><BODY><FONT size=225%>News\r\n</FONT>All that happened</BODY></HTML>");
}

// A word that was bold for a while leaves marked-up text behind. Looks of some words only would be lost.
TEST(Letters, RunOnPathsAndDownwardsWhereAllLookAlike) {
  const auto changed = [](const char* markup, void (*change)(Page&)) {
    Page page;
    EditStep step(page);
    auto frame = std::make_unique<CTextObject>();
    frame->SetMarkup(QStringLiteral("<HTML><BODY>%1</BODY></HTML>").arg(QLatin1String(markup)));
    frame->m_vertical = true;
    step.Select(step.Add(std::move(frame)).m_id);
    step.Commit();
    change(page);
    // The returned pointer keeps the object usable after the local page is gone.
    return page.SelectedObjects().at(0);
  };
  const auto onCircle = [](Page& page) { WrapTextOnPath(page, ArcKind::CircleClockwise); };
  // Plain text, two adjoining runs of the same look, and one run around everything: in each case
  // no letter differs from the rest, so the tags can go and the look moves into the object's
  // fields.
  for (const char* markup : {"Happy birthday", "<STRONG>Happy </STRONG><STRONG>birthday</STRONG>",
                             "<FONT color=#ff0000 face=\"Courier\">Happy birthday</FONT>"}) {
    // The plus turns the lambda into a plain function pointer. Without it the two entries would
    // have different types and the list could not be deduced.
    for (const auto change : {+onCircle, &ToggleVertical}) {
      const ObjectPtr object = changed(markup, change);
      const auto& text = static_cast<const CTextObject&>(*object);
      EXPECT_FALSE(text.HasLines());
      EXPECT_EQ(text.m_text, "Happy birthday");
      EXPECT_EQ(text.m_bold, QLatin1String(markup).contains(QLatin1String("STRONG")));
      const bool hasFont = QLatin1String(markup).contains(QLatin1String("FONT"));
      EXPECT_EQ(text.m_faceName == "Courier", hasFont);
      // The colour of the letters ends up in the outline colour.
      EXPECT_EQ(text.m_outlineColor == MakeColorRef(255, 0, 0), hasFont);
    }
  }
  // Bold on one word keeps the text in lines. So does striking out, even though it covers the
  // whole text here, so looking alike is not enough by itself.
  for (const char* markup : {"<STRONG>Happy</STRONG> birthday", "<S>Happy birthday</S>"})
    EXPECT_TRUE(static_cast<const CTextObject&>(*changed(markup, onCircle)).HasLines()) << markup;
}

// Also those that had one of their own, and links.
TEST(Letters, AllTakeTheColourOfTheirFrame) {
  Page page;
  EditStep step(page);
  auto frame = std::make_unique<CTextObject>();
  frame->SetMarkup(
      "<HTML><BODY><FONT color=#ff0000>red</FONT> <STRONG>bold</STRONG> "
      "<A HREF=\"https://example.org\"><FONT color=#123456>link</FONT></A></BODY></HTML>");
  step.Select(step.Add(std::move(frame)).m_id);
  step.Commit();
  // Red and blue are both zero, so this green reads the same in either byte order. The pieces
  // below carry it with an opaque alpha in front.
  ApplyFillColorToSelection(page, 0x008000);
  const auto& text = static_cast<const CTextObject&>(*page.State().Objects()[0]);
  for (const TextPiece& piece : text.PlaceText({}).text.pieces)
    EXPECT_EQ(piece.color, 0xFF008000) << piece.text.toStdString();
  // Position 4 follows "red " and the next four letters are "bold", so this shows that recolouring
  // left the other looks in place.
  EXPECT_TRUE(MarkupPart(text.m_text, 4, 4).front().look.bold);
}
