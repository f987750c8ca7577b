/*
 * Checks how a text frame breaks its words into lines, places, aligns and paints them, and how it
 * is saved and read back. Typically a test takes a frame from Frame(), sets its fields, has
 * LayOutParagraphs or LayOutOnArc place the pieces and compares their texts, their boxes or the
 * ink that TextOutline gives for them. Frame() keeps a single object, so the next call destroys
 * the frame before, and no test may hold two. Width() and LineHeight() measure with the default
 * font, so expectations built on them follow whichever font is there. Marked-up texts come from
 * WriteMarkup or are written out as tags.
 */
#include <gtest/gtest.h>
#include <map>

#include "TimeGrowth.h"
#include "document/NativeFile.h"
#include "document/Stretching.h"
#include "objects/text/CaretPlaces.h"
#include "objects/text/DropCap.h"
#include "objects/text/LineFiller.h"
#include "objects/text/Markup.h"
#include "objects/text/TextLayouts.h"
#include "objects/text/XNamedColors.h"
#include "platform/TextLines.h"

namespace {

// Goes on from each word's next until a word starts at the very end of the text, which is the sign
// that none is left. A word that ends its paragraph gets a bar, so an empty paragraph shows as a
// bar alone.
std::vector<QString> Words(const QString& text) {
  std::vector<QString> words;
  for (qsizetype at = 0;;) {
    const Word word = TakeNextWord(text, at);
    if (word.start == text.size()) return words;
    words.push_back(text.mid(word.start, word.end - word.start) + (word.endsParagraph ? "|" : ""));
    at = word.next;
  }
}

// Lines as they read, with their places from the frame's corner; without empty ones.
struct Line {
  QString text;
  float x, y;
};
// Gives one entry for each piece with text, not for each line on the page: the number of a list
// and the words beside it are two entries with the same y.
std::vector<Line> LinesOf(const CTextObject& frame) {
  std::vector<Line> lines;
  for (const TextPiece& piece : LayOutParagraphs(frame).pieces)
    if (!piece.text.isEmpty())
      lines.push_back({piece.text, piece.box.x - static_cast<float>(frame.m_rect.left),
                       piece.box.y - static_cast<float>(frame.m_rect.top)});
  return lines;
}
QStringList TextsOf(const CTextObject& frame) {
  QStringList texts;
  for (const Line& line : LinesOf(frame)) texts += line.text;
  return texts;
}

// Those that a picture hides, though the lines should leave room for it.
QStringList HiddenWords(const CTextObject& frame) {
  QStringList hidden;
  for (const TextPiece& piece : LayOutParagraphs(frame).pieces) {
    // The ink counts, not the box, which may be larger than the letters. Edges that only touch are
    // no overlap, and one covered letter puts the text of its whole piece on the list.
    const RectF letters = TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds();
    const bool isHidden = std::ranges::any_of(frame.m_pictures, [&](const PictureRoom& room) {
      const RectF picture = ToFloat(room.rect);
      return letters.x < picture.Right() && letters.Right() > picture.x && letters.y < picture.Bottom() &&
             letters.Bottom() > picture.y;
    });
    if (isHidden) hidden += piece.text;
  }
  return hidden;
}

// The pointer stays good until the next call, which destroys its frame. With the default width the
// frame runs from 50 to 350 and from 20 to 120; several tests below have these numbers written in.
CTextObject* Frame(const QString& text, int width = 300) {
  static std::unique_ptr<CTextObject> frame;
  frame = std::make_unique<CTextObject>();
  // Assigns the LetterStyle part alone and leaves the rest of the frame as constructed. Width()
  // and LineHeight() measure with a default font, so the frame has to start from default letters
  // for their results to fit it.
  static_cast<LetterStyle&>(*frame) = {};
  frame->m_rect = {50, 20, 50 + width, 120};
  frame->m_text = text;
  return frame.get();
}

float Width(const QString& text) { return MeasureText({}, text).width; }
float LineHeight() { return MeasureText({}, "hq").height; }

}  // namespace

TEST(Words, EndAtBlanksBreaksAndIdeographs) {
  // An ideograph ends a word behind itself, yet the first one stays with Latin letters before it,
  // and a closing full stop stays with its ideograph. U+20000 takes two UTF-16 units, so a break
  // between units would tear it apart.
  const struct {
    QString text;
    std::vector<QString> words;
  } cases[] = {
      {"  one two ", {"one", "two"}},
      {"one \r\ntwo\r\n", {"one|", "two|"}},
      {"one\r\n\r\n\r\ntwo", {"one|", "|", "|", "two"}},
      {"don’t čaj", {"don’t", "čaj"}},
      {"ab文文 c", {"ab文", "文", "c"}},
      {"文。\t文", {"文。", "文"}},
      {QString::fromUcs4(U"\U00020000\U00020000"),
       {QString::fromUcs4(U"\U00020000"), QString::fromUcs4(U"\U00020000")}},
      {"", {}},
      {" \r\n", {"|"}},
  };
  for (const auto& row : cases) EXPECT_EQ(Words(row.text), row.words) << row.text.toStdString();
}

TEST(TextFrame, BreaksLinesBetweenWords) {
  // Room for two words and little more: "here" has to go down although its paragraph has not
  // ended, while "and" starts a new line because of the break.
  const int width = static_cast<int>(Width("three") + Width("words")) + 3;
  EXPECT_EQ(TextsOf(*Frame("three words here\r\nand more", width)),
            QStringList({"three words", "here", "and more"}));
  // Whatever is too wide stands alone, and the layout ends.
  EXPECT_EQ(TextsOf(*Frame("a incomprehensibilities b", 40)),
            QStringList({"a", "incomprehensibilities", "b"}));
  // At width 0 nothing fits, and still each word must get a line, or the layout would never get
  // past the first one.
  EXPECT_EQ(TextsOf(*Frame("a b", 0)), QStringList({"a", "b"}));
  EXPECT_TRUE(TextsOf(*Frame("\r\n")).isEmpty());
}

TEST(TextFrame, DividesWordsWhereReadersExpectIt) {
  // Gives the first line of a frame that is one unit wider than the given room, so the room's
  // letters say how much fits.
  const auto first = [](const QString& text, const QString& room) {
    CTextObject& frame = *Frame(text, static_cast<int>(Width(room)) + 1);
    frame.m_hyphenation = true;
    return TextsOf(frame).first();
  };
  EXPECT_EQ(first("wonderful", "wonder-"), "wonder-");
  // One letter less than "wonder-" needs, so the division falls back to the place before it,
  // behind "won".
  EXPECT_EQ(first("wonderful", "wonde-"), "won-");
  // Not even "won-" fits behind the "a", so the word goes down undivided.
  EXPECT_EQ(first("a wonderful", "a wo-"), "a");
  // A hyphen that is written already is enough.
  EXPECT_EQ(first("well-known", "well-kno"), "well-");
}

TEST(TextFrame, KeepsTabsAndBlanksThatBeginALine) {
  // The size of the default letters. The first stop stands 5 em from the left, at 80. In the last
  // check below the frame ends 8 units before a "b" at that stop would end, so "b c" has to go to
  // the next line, though it would fit if the tab were as narrow as a blank.
  const float em = 16;
  CTextObject& frame = *Frame("7.50\t3\r\n\t3");
  const std::vector<TextPiece> pieces = LayOutParagraphs(frame).pieces;
  ASSERT_EQ(pieces.size(), 2u);
  const auto last = [](const TextPiece& piece) {
    return TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds().Right();
  };
  // Both figures stand below one another, at the first stop.
  EXPECT_NEAR(last(pieces[0]), last(pieces[1]), 0.01);
  EXPECT_GT(last(pieces[0]), frame.m_rect.left + 5 * em);
  // What stands behind a tab counts from there.
  EXPECT_EQ(TextsOf(*Frame("a\tb c", static_cast<int>(5 * em + Width("b")) - 8)), QStringList({"a", "b c"}));
}

TEST(TextFrame, FillsLinesWithIdeographs) {
  // Twenty ideographs without a blank in a frame for ten: the line has to end between two of them,
  // since looking for blanks alone would leave one line.
  const QString ten(10, QChar(u'文'));
  EXPECT_EQ(TextsOf(*Frame(ten + ten, static_cast<int>(Width(ten)) + 1)), QStringList({ten, ten}));
}

TEST(TextFrame, RunsParagraphsTheirOwnWay) {
  const QString hebrew = QString::fromUtf8("שלום world עולם.");
  CTextObject& frame = *Frame("Hello.\r\n" + hebrew);
  frame.m_alignment = ParagraphAlign::Justify;
  const std::vector<TextPiece> pieces = LayOutParagraphs(frame).pieces;
  ASSERT_EQ(pieces.size(), 2u);
  // The first letter decides: the second paragraph runs to the left although it has an English
  // word in it. Far then means its right edge, where such lines begin.
  EXPECT_EQ(pieces[0].format.direction, TextDirection::LeftToRight);
  EXPECT_EQ(pieces[1].format.direction, TextDirection::RightToLeft);
  EXPECT_EQ(pieces[1].format.horizontal, TextAlign::Far);
  // The full stop ends the sentence at its left.
  const TextLines::Line line =
      BreakIntoLines(Font(), hebrew, {.direction = TextDirection::Own, .withLetters = true})->lines.front();
  EXPECT_TRUE(line.runsLeft);
  // Letters have their ends measured from the line's left, so the last character of the text, the
  // full stop, ends near 0.
  EXPECT_NEAR(line.letters.back().end, 0, 1);
  // Index 5 is the "w" of "world", behind four Hebrew letters and a blank. Its end lies right of
  // its start, while the Hebrew letter at 0 runs the other way within the same line.
  EXPECT_GT(line.letters[5].end, line.letters[5].start);
  EXPECT_LT(line.letters[0].end, line.letters[0].start);
}

TEST(TextFrame, NumbersParagraphs) {
  CTextObject& frame = *Frame("one\r\ntwo\r\nthree and a few more words for the next line");
  frame.m_listOn = true;
  frame.m_listKind = ListKind::Numbers;
  const QString marks[][3] = {{"1.", "2.", "3."}, {"1)", "2)", "3)"}, {"A.", "B.", "C."}, {"a)", "b)", "c)"}};
  for (int style = 1; style <= 4; ++style) {
    frame.m_listStyle = style;
    const QStringList texts = TextsOf(frame);
    // Three numbers and four lines, as the third paragraph needs two. Its second line has no
    // number, so the numbers stand at 0, 2 and 4, each before the first line of its paragraph.
    ASSERT_EQ(texts.size(), 7);
    for (int i = 0; i < 3; ++i) EXPECT_EQ(texts[2 * i], marks[style - 1][i]);
  }
}

TEST(TextFrame, SpreadsJustifiedLines) {
  CTextObject& frame =
      *Frame("aa bb cc dd ee", static_cast<int>(Width("aa") + Width("bb") + Width("cc")) + 2);
  frame.m_alignment = ParagraphAlign::Justify;
  // Lays the text out anew at each call, so it follows the changes made to the frame between the
  // checks. Without a list each line here is one piece, so the piece's index serves as the line's.
  const auto ends = [&frame](size_t line) {
    const TextPiece piece = LayOutParagraphs(frame).pieces.at(line);
    return TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds().Right();
  };
  EXPECT_EQ(TextsOf(frame), QStringList({"aa bb cc", "dd ee"}));
  // A sixth of the letter size, about 2.67, stays free between the ink of a spread line and the
  // frame's right edge.
  const float margin = 16 / 6.f;
  EXPECT_NEAR(ends(0), static_cast<float>(frame.m_rect.right) - margin, 1.5);
  // The last line is not spread.
  EXPECT_LT(ends(1), static_cast<float>(frame.m_rect.right) - 20);
  // Where the last word uses up its margin, the gaps become narrower.
  frame.m_rect.right -= 5;
  EXPECT_NEAR(ends(0), static_cast<float>(frame.m_rect.right) - margin, 1.5);
  // Ideographs have no blanks that could become wider.
  const QString ten(10, QChar(u'文'));
  frame.m_text = ten + ten;
  frame.m_rect.right = frame.m_rect.left + static_cast<int>(Width(ten)) + 6;
  // Where no font has them, they are so narrow that the margin takes another one.
  EXPECT_TRUE(TextsOf(frame).first().startsWith(ten));
  EXPECT_NEAR(ends(0), static_cast<float>(frame.m_rect.right) - margin, 2.5);
}

TEST(TextFrame, KeepsMarksOfJustifiedLists) {
  CTextObject& frame = *Frame("one\r\ntwo");
  frame.m_alignment = ParagraphAlign::Justify;
  frame.m_listOn = true;
  frame.m_listKind = ListKind::Numbers;
  EXPECT_EQ(TextsOf(frame), QStringList({"1.", "one", "2.", "two"}));
}

// At the right of those that run to the left.
TEST(TextFrame, KeepsMarksBesideTheirWords) {
  for (const char* words : {"שלום\r\nעולם", "Bread\r\nHoney from the village"}) {
    CTextObject& frame = *Frame(QString::fromUtf8(words));
    frame.m_listOn = true;
    // Only the English text begins with B. Direction decides on which side the mark belongs,
    // whatever the alignment.
    const bool runsLeft = frame.m_text[0] != u'B';
    for (const ParagraphAlign side : {ParagraphAlign::Centre, ParagraphAlign::Right, ParagraphAlign::Justify})
      for (const ListKind kind : {ListKind::Numbers, ListKind::Signs}) {
        frame.m_alignment = side;
        frame.m_listKind = kind;
        const std::vector<TextPiece> pieces = LayOutParagraphs(frame).pieces;
        ASSERT_EQ(pieces.size(), 4u);
        // Pieces come as mark, words, mark, words, so the even ones are the marks.
        for (size_t line = 0; line < 4; line += 2) {
          const auto bounds = [](const TextPiece& piece) {
            return TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds();
          };
          const RectF mark = bounds(pieces[line]), text = bounds(pieces[line + 1]);
          // Swapped for text that runs to the left, so that the checks below can speak of a left
          // and a right one in both directions.
          const RectF &first = runsLeft ? text : mark, &second = runsLeft ? mark : text;
          EXPECT_GT(second.x, first.Right()) << words << static_cast<int>(side);
          // Mark and words together may be wider than the words by no more than two letters and 3
          // units. A mark left at the frame's edge while its words are centred or pushed to the
          // other side would fail here.
          EXPECT_LT(second.Right() - first.x, text.width + Width("Hq") + 3)
              << words << static_cast<int>(side);
          EXPECT_GE(first.x, static_cast<float>(frame.m_rect.left));
          EXPECT_LE(second.Right(), static_cast<float>(frame.m_rect.right));
        }
      }
  }
}

TEST(TextFrame, WordsThatAreTooWideStayAligned) {
  CTextObject& frame = *Frame("Weihnachtsoratorium", 60);
  const auto letters = [&](ParagraphAlign side) {
    frame.m_alignment = side;
    const TextPiece piece = LayOutParagraphs(frame).pieces.at(0);
    return TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds();
  };
  // The frame runs from 50 to 110 with its middle at 80, and the word is wider than that. It may
  // stick out, but on the side away from its alignment, or on both sides when centred.
  EXPECT_NEAR(letters(ParagraphAlign::Left).x, 50, 4);
  EXPECT_NEAR(letters(ParagraphAlign::Centre).Centre().x, 80, 2);
  EXPECT_NEAR(letters(ParagraphAlign::Right).Right(), 110, 4);
}

TEST(TextFrame, LettersOnAnArcStandEvenly) {
  CTextObject& frame = *Frame("WiiW", 300);
  frame.m_textMode = TextMode::ArcText;
  frame.m_rect.bottom = frame.m_rect.top + 300;
  // The letters stand at 0.45 of the frame's side from the middle, here 135, and this turns the
  // angles between them into lengths.
  const float radius = 0.45f * 300;
  for (const ArcKind kind : {ArcKind::ArcClockwise, ArcKind::HalfCircleClockwise, ArcKind::CircleClockwise}) {
    frame.m_arcKind = kind;
    const std::vector<TextPiece> letters = LayOutOnArc(frame).pieces;
    ASSERT_EQ(letters.size(), 4u);
    // The way along the arc between the middles of two letters, less half the width of each, is
    // the gap between them. W and i differ so much in width that equal angles would give unequal
    // gaps. It looks back one letter, so i begins at 1.
    const auto roomBefore = [&](size_t i) {
      const float way = qDegreesToRadians(letters[i].angle - letters[i - 1].angle) * radius;
      return way - (Width(letters[i].text) + Width(letters[i - 1].text)) / 2;
    };
    for (const size_t i : {2, 3}) EXPECT_NEAR(roomBefore(i), roomBefore(1), 1) << static_cast<int>(kind);
    // Angles are 0 at the top and -90 at the left, where the letters begin. The bound is thus 330
    // degrees further on: the last letter of a full circle must not come close to the first.
    EXPECT_LT(letters[3].angle, 330 - 90);
    // In the middle of a half circle, elsewhere from the left on.
    if (kind == ArcKind::HalfCircleClockwise)
      EXPECT_NEAR(letters[0].angle, -letters[3].angle, 0.01f);
    else
      EXPECT_FLOAT_EQ(letters[0].angle, -90);
  }
}

TEST(TextFrame, ArcsGrowWithTheirLetters) {
  CTextObject& frame = *Frame("Freiwillige Feuerwehr Oberau");
  frame.m_textMode = TextMode::ArcText;
  frame.m_arcKind = ArcKind::HalfCircleClockwise;
  frame.m_rect.bottom = frame.m_rect.top + 301;
  const Rect given = frame.m_rect;
  // The size is set inside ChangeLetters, which gives the frame the chance to grow or shrink along
  // with it; setting m_fontSize alone leaves the rectangle as it is.
  const auto resize = [&frame](float size) { frame.ChangeLetters([&] { frame.m_fontSize = size; }); };
  for (const float size : {36.f, 48.f}) {
    resize(size);
    // At 1 the letters just fill their arc, so the frame has grown as far as needed and no
    // farther. It grows about its middle, with a tolerance of 1 because its edges are whole
    // numbers.
    EXPECT_NEAR(FillingOfArc(frame), 1, 0.01);
    EXPECT_LE(Distance(ToFloat(frame.m_rect).Centre(), ToFloat(given).Centre()), 1);
  }
  resize(12);
  EXPECT_EQ(frame.m_rect, given);
  // Older documents have letters that were pushed together.
  frame.m_fontSize = 36;
  // The size was set directly just before, so the letters are too large for the frame. A change to
  // the same size changes nothing and must not make the frame grow.
  resize(36);
  EXPECT_EQ(frame.m_rect, given);
}

TEST(TextFrame, ShowsWhatLiesInsideACircleOfLetters) {
  CTextObject& frame = *Frame("round the middle");
  frame.m_textMode = TextMode::ArcText;
  frame.m_arcKind = ArcKind::CircleClockwise;
  frame.m_rect.bottom = frame.m_rect.top + 300;
  // A click in the middle goes through to what lies there, though the point is well inside the
  // frame's rectangle. On an arc the x and y of a letter's box are its place on the circle, so the
  // loop below can use them as points.
  EXPECT_FALSE(frame.ShowsAt(ToFloat(frame.m_rect).Centre()));
  for (const TextPiece& letter : LayOutOnArc(frame).pieces)
    EXPECT_TRUE(frame.ShowsAt({letter.box.x, letter.box.y})) << letter.text.toStdString();
}

TEST(TextFrame, StaysWhereItIsWhenItGrows) {
  CTextObject& frame = *Frame("turned");
  frame.m_rotation = 30;
  // The first corner as it appears on the page, after the turn.
  const auto corner = [&frame] {
    VectorPath path;
    path.AddRectangle(ToFloat(frame.m_rect));
    frame.ApplyTransforms(path);
    return path.Points().front();
  };
  const PointF before = corner();
  // 45 more in height moves the middle of the frame by 22.5. If the turn simply went on about the
  // new middle, the corner would swing away; ChangeFrame has to make up for that.
  frame.ChangeFrame([&] { frame.m_rect.bottom += 45; });
  EXPECT_LT(Distance(before, corner()), 0.01f);
}

TEST(TextFrame, SinksTheFirstLetter) {
  CTextObject& frame = *Frame("Aardvarks " + QString("and words ").repeated(20));
  const float height = MeasureText({}, "A").height;
  // Counts the lines beside the letter beyond the first one: at 1 the letter is about two lines
  // high, and at 2, further down, three lines stand beside it.
  frame.m_dropCapLines = 1;
  const DropCap cap = MakeDropCap(frame, frame.m_text, frame.m_fontSize);
  EXPECT_FLOAT_EQ(cap.letter.font.size, 2 * height + 4);
  EXPECT_FLOAT_EQ(cap.width, 1.5f * height + 4);
  frame.m_dropCapLines = 2;
  frame.m_dropCapOffsetX = 6;
  frame.m_dropCapGap = 2;
  const std::vector<Line> lines = LinesOf(frame);
  EXPECT_EQ(lines[0].text, "A");
  EXPECT_TRUE(lines[1].text.startsWith("ardvarks"));
  const float moved = 3 * height + 12 - height / 1.5f + 8;
  for (int i = 1; i <= 3; ++i) EXPECT_FLOAT_EQ(lines[i].x, moved) << i;
  EXPECT_EQ(lines[4].x, 0);
  // A blank behind it would push one line in.
  frame.m_text = "A garden";
  EXPECT_EQ(LinesOf(frame).back().text, "garden");
}

// Where words run to the left, lines begin at the right.
TEST(TextFrame, SinksTheFirstLetterOfHebrewAtTheRight) {
  CTextObject& frame = *Frame(QString("\u05E9\u05DC\u05D5\u05DD ").repeated(90));
  frame.m_dropCapLines = 2;
  const auto outline = [](const TextPiece& piece) {
    return TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds();
  };
  for (const ParagraphAlign alignment : {ParagraphAlign::Right, ParagraphAlign::Justify}) {
    frame.m_alignment = alignment;
    // Beside it there is room for a picture.
    for (const int picture : {0, 60}) {
      // The frame is used again for the next alignment, so the picture of the round before has to
      // go first.
      frame.m_pictures.clear();
      if (picture > 0) frame.m_pictures = {{PictureWrapMode::MiddleRight, {350 - picture, 20, 350, 60}}};
      const std::vector<TextPiece> pieces = LayOutParagraphs(frame).pieces;
      const RectF letter = outline(pieces[0]);
      EXPECT_NEAR(letter.Right(), 350 - picture, 15) << picture;
      for (int line = 1; line <= 3; ++line) EXPECT_LT(outline(pieces[line]).Right(), letter.x) << line;
      // The picture ends at 60 and the letter takes three lines, so this line is below both and
      // reaches the frame's right edge at 350 again.
      EXPECT_NEAR(outline(pieces[8]).Right(), 350, 5);
    }
  }
}

TEST(TextFrame, LeavesRoomForAPicture) {
  CTextObject& frame = *Frame(QString("and words ").repeated(40));
  const int line = static_cast<int>(std::ceil(LineHeight()));
  // Puts a picture of 80 by three lines at the frame's left, that many lines down, and gives the
  // numbers of the lines that had to move. They begin at 90: the picture's width and a distance of
  // 10.
  const auto movedLines = [&](PictureWrapMode mode, int top) {
    frame.m_pictures = {{mode, Rect{0, 0, 80, 3 * line}.MovedBy(50, 20 + top * line)}};
    std::vector<int> moved;
    for (const Line& placed : LinesOf(frame))
      if (placed.x > 0) {
        EXPECT_EQ(placed.x, 90);
        moved.push_back(qRound(placed.y / LineHeight()));
      }
    return moved;
  };
  EXPECT_EQ(movedLines(PictureWrapMode::UpperLeft, 0), (std::vector{0, 1, 2, 3}));
  EXPECT_EQ(movedLines(PictureWrapMode::MiddleLeft, 2), (std::vector{2, 3, 4, 5, 6}));

  // In the middle there is no room beside the picture.
  movedLines(PictureWrapMode::Centre, 2);
  // The call above was made for the picture it sets. Only the first three lines are compared: two
  // stand above the picture, and the third comes no sooner than row 7, as the rows beside it stay
  // empty.
  std::vector<int> used;
  for (const Line& placed : LinesOf(frame)) used.push_back(qRound(placed.y / LineHeight()));
  used.resize(3);
  EXPECT_EQ(used, (std::vector{0, 1, 7}));
  // As damaged files may have it.
  frame.m_pictures.front().rect.bottom = std::numeric_limits<int>::max();
  // The picture now reaches down to the largest int, so anything added to its foot would overflow,
  // and no line below it is in reach. The layout must still end and place words, with and without
  // a sunk letter.
  for (frame.m_fontSize = 1; frame.m_dropCapLines < 2; ++frame.m_dropCapLines)
    EXPECT_FALSE(LinesOf(frame).empty());
}

// A picture covers no letter, whether or not lines follow evenly.
TEST(TextFrame, KeepsWordsOffThePicture) {
  CTextObject& frame =
      *Frame("Words " + QString("and words ").repeated(9) + "\r\n" + QString("and more words ").repeated(20));
  frame.m_fontSize = 11;
  for (const PictureWrapMode mode : {PictureWrapMode::UpperLeft, PictureWrapMode::Centre,
                                     PictureWrapMode::MiddleRight, PictureWrapMode::MiddleLeft}) {
    // Rows of the sunk letter, spacing and places of the picture are all combined, 36 layouts for
    // each mode, since each of them shifts the lines against the picture's edges.
    for (const int rows : {0, 1, 3}) {
      for (const float spacing : {0.f, 1.f, 1.7f}) {
        frame.m_dropCapLines = rows;
        frame.m_paragraphSpacing = spacing;
        for (const Point at : {Point{50, 20}, Point{60, 30}, Point{70, 47}, Point{150, 61}}) {
          frame.m_pictures = {{mode, {at.x, at.y, at.x + 80, at.y + 60}}};
          EXPECT_EQ(HiddenWords(frame), QStringList())
              << static_cast<int>(mode) << " " << rows << " " << spacing << " " << at.x;
        }
      }
    }
  }
}

// Whichever size the frame has, and also where a large word stands within a line.
TEST(MarkedUpText, WordsOfAllSizesStayOffThePictures) {
  for (const float headline : {1.f, 2.25f}) {
    CTextObject& frame = *Frame({}, 500);
    // The frame's size and the factors below cancel out: large letters are 36 and small ones 16 in
    // both rounds. What changes is the frame's own size, 36 and then 16, which must not matter to
    // the room left for pictures.
    frame.m_fontSize = 36 / headline;
    MarkupLook large, small;
    large.size = headline;
    small.size = headline * 16 / 36;
    frame.SetMarkup(WriteMarkup({{"A headline of several large words\r\n", large},
                                 {QString("and small words ").repeated(30), small},
                                 {"LARGE ", large},
                                 {QString("and small words ").repeated(60), small}}));
    for (const PictureWrapMode mode :
         {PictureWrapMode::Centre, PictureWrapMode::MiddleRight, PictureWrapMode::MiddleLeft}) {
      // Steps of 13 match neither letter size, so the picture's edges meet the lines at ever
      // different heights.
      for (int top = 20; top < 320; top += 13) {
        const int left = mode == PictureWrapMode::MiddleRight ? 430 : 50;
        // The second stands beside the same lines and farther down.
        frame.m_pictures = {{mode, {left, top, left + 120, top + 80}},
                            {PictureWrapMode::MiddleRight, {400, top + 50, 550, top + 200}}};
        EXPECT_EQ(HiddenWords(frame), QStringList())
            << headline << " " << static_cast<int>(mode) << " " << top;
      }
    }
  }
}

TEST(TextFrame, PaintsWithinItsExtent) {
  // Far below and beside its frame, turned and with a shadow.
  CTextObject& frame = *Frame(QString("overlongwordsthatreachbeyond next ").repeated(12), 60);
  frame.m_rotation = 30;
  frame.m_effectKind = EffectKind::FlatShadow;
  frame.m_effectOffsetX = frame.m_effectOffsetY = 10;
  // Moved well into the image, so that paint reaching out at the left or top is not cut off
  // unseen.
  frame.m_rect = frame.m_rect.MovedBy(700, 400);
  const PageState page;
  // Taken before anything is drawn, as a caller would use it to know what to paint anew.
  const Rect extent = frame.PaintedExtent(page);
  QImage image(1500, 1500, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  {
    QPainter painter(&image);
    Canvas canvas(painter);
    frame.Draw(canvas, page);
    // Whites out the extent after drawing. Whatever was painted beyond it stays visible and makes
    // the image differ from the blank one. The painter ends with this block, before the image is
    // compared.
    painter.fillRect(extent.left, extent.top, extent.Width(), extent.Height(), Qt::white);
  }
  QImage blank(image.size(), image.format());
  blank.fill(Qt::white);
  EXPECT_EQ(image, blank);
}

TEST(TextFrame, CorrectsWhatItsModeNeeds) {
  CTextObject& frame = *Frame("one\ntwo\rthree\r\n", 200);
  // A lone line feed and a lone carriage return both become a pair, and a pair that is there
  // already is not doubled.
  frame.CorrectValues();
  EXPECT_EQ(frame.m_text, "one\r\ntwo\r\nthree\r\n");
  frame.m_textMode = TextMode::ArcText;
  frame.m_arcKind = ArcKind::ArcClockwise;
  frame.m_rect = {0, 0, 200, 60};
  // Letters on an arc need a square: the height of 60 becomes 200 like the width, and the top left
  // corner stays.
  frame.CorrectValues();
  EXPECT_EQ(frame.m_rect, (Rect{0, 0, 200, 200}));
}

TEST(TextFrame, KeepsAPlainRecord) {
  const auto frame = std::make_shared<CTextObject>();
  frame->m_rect = {1, 2, 303, 104};
  frame->m_text = QString(CTextObject::kLongestText, u'x');
  frame->m_alignment = ParagraphAlign::Justify;
  DocumentContents contents;
  contents.pages.push_back(
      {std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{frame}), {}});
  // Nothing has to follow the plain record but what it can't say: a text shows no outline.
  const ReadResult result = ReadDocument(WriteDocument(contents));
  // Both messages joined and compared at once. The test has to stop here if either is set, as the
  // next line reaches into the pages that were read.
  ASSERT_EQ(result.error + result.warning, QString());
  const auto& back = dynamic_cast<const CTextObject&>(*result.contents.pages[0].state->Objects().at(0));
  EXPECT_EQ(back.m_text, frame->m_text);
  EXPECT_EQ(back.m_alignment, ParagraphAlign::Justify);
  // Pins the length of the file, so anything written beyond the plain record shows up here even if
  // it is read back well.
  EXPECT_EQ(WriteDocument(contents).size(), 6332 + 4 + 8972);
}

// Files from before it was told have no word of it.
TEST(TextFrame, CountsEmptyLinesOfOlderMarkup) {
  for (const bool isOlder : {true, false}) {
    const auto frame = std::make_shared<CTextObject>();
    frame->m_rect = {0, 0, 300, 100};
    frame->SetMarkup("<HTML><BODY>a\r\n\r\n<EM>b</EM></BODY></HTML>");
    frame->m_paragraphSpacing = 2;
    frame->m_olderMarkup = isOlder;
    DocumentContents contents;
    contents.pages.push_back(
        {std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{frame}), {}});
    const QByteArray file = WriteDocument(contents);
    // The word is written for newer markup, so a file without it counts as older.
    EXPECT_EQ(file.contains("olderMarkup"), !isOlder);
    const ReadResult result = ReadDocument(file);
    const auto& back = dynamic_cast<const CTextObject&>(*result.contents.pages[0].state->Objects().at(0));
    // "b" is the third line, so two rows down before any spacing. With a spacing of 2 the older
    // way adds it for the empty line as well and ends at row 6, the newer way adds it once and
    // ends at row 4.
    EXPECT_EQ(qRound(LinesOf(back).back().y / LineHeight()), isOlder ? 2 + 2 * 2 : 2 + 2);
  }
}

// Those that show something, without the blanks beside it.
static std::vector<TextPiece> PiecesOfMarkup(const QString& markup, int size = 16) {
  CTextObject& frame = *Frame("<HTML><BODY>" + markup + "</BODY></HTML>");
  // Placed at the page's corner, so the boxes are distances from the frame's edge.
  frame.m_rect = {0, 0, 600, 100};
  frame.m_fontSize = size;
  frame.m_textMode = TextMode::Html;
  std::vector<TextPiece> pieces = LayOutParagraphs(frame).pieces;
  std::erase_if(pieces, [](const TextPiece& piece) { return piece.text.trimmed().isEmpty(); });
  for (TextPiece& piece : pieces) {
    const QString before = piece.text.left(piece.text.indexOf(piece.text.trimmed()));
    // Moves the box by the width of the blanks cut off in front. They are measured with an x
    // behind them, less the x alone, since blanks with nothing behind them may measure as nothing.
    piece.box.x += MeasureText(piece.font, before + "x").width - MeasureText(piece.font, "x").width;
    piece.text = piece.text.trimmed();
  }
  return pieces;
}

TEST(MarkedUpText, KnowsItsTags) {
  // Writes each piece as its text and then signs for its look: * for bold, / for italic, - for
  // struck out and the colour in hexadecimal unless it is opaque black.
  const auto read = [&](const QString& markup) {
    QString all;
    for (const TextPiece& piece : PiecesOfMarkup(markup))
      all += QStringLiteral("%1%2%3%4%5;")
                 .arg(piece.text, piece.font.bold ? "*" : "", piece.font.italic ? "/" : "",
                      piece.font.strikeOut ? "-" : "",
                      piece.color == 0xFF000000 ? QString() : QString::number(piece.color, 16));
    return all;
  };
  // Broken markup must not lose words: a stray end tag and an unknown tag vanish without a trace,
  // an unknown or unfinished entity stays as it was typed, and a tag cut off by the end of the
  // text is dropped. Entities are read once, so "&amp;lt;" becomes "&lt;" and no less-than sign.
  const struct {
    const char* markup;
    const char* shown;
  } cases[] = {
      {"<STRONG>a</STRONG> b", "a*;b;"},
      {"a</STRONG> <em>b <strong>c</strong></em>", "a;b/;c*/;"},
      {"&amp;lt; &lt;a&gt; &#65;&#8364; &copy; &what;", "&lt; <a> A€ © &what;;"},
      {"<FONT color=#ff0000>a</FONT><FONT color=\"Blue\" face=x>b</FONT>c", "affff0000;bff0000ff;c;"},
      {"<A HREF=\"x\">a</A> b", "aff0000ff;b;"},
      {"a <BLINK>b</BLINK> <EM>c</EM>", "a b;c/;"},
      {"1 < 2 <EM>c</EM>", "1 < 2;c/;"},
      {"<P>a</P><SPAN style=x>b</SPAN>", "ab;"},
      {"a<SUP>2</SUB> b &#12", "a;2;b &#12;"},
      {"<S>19,90</S> 9,90", "19,90-;9,90;"},
      {"a <FONT color=", "a;"},
      {"<P", ""},
  };
  for (const auto& row : cases) EXPECT_EQ(read(row.markup), QString::fromUtf8(row.shown)) << row.markup;
}

TEST(MarkedUpText, GoesOnInTheSameLine) {
  const std::vector<TextPiece> pieces = PiecesOfMarkup("<STRONG>bold</STRONG> plain\r\n<P>next</P>");
  ASSERT_EQ(pieces.size(), 3u);
  // There is a blank between them.
  EXPECT_NEAR(pieces[1].box.x, MeasureText(pieces[0].font, "bold").width, 1);
  EXPECT_EQ(pieces[1].box.y, pieces[0].box.y);
  EXPECT_EQ(pieces[2].box.x, 0);
  // The line break and the paragraph tag behind it make one new line together, not two.
  EXPECT_FLOAT_EQ(pieces[2].box.y, LineHeight());
}

// Bold throughout, it is wider than the frame's own letters.
TEST(MarkedUpText, BreaksItsLinesWhereItsOwnLettersEnd) {
  const QString words =
      "<HTML><BODY><STRONG>" + QString("many words ").repeated(9) + "</STRONG></BODY></HTML>";
  // Ten widths, so that lines end at different places in the words. Breaking by the frame's own
  // plain letters would let the wider bold ones run out at some of them.
  for (int width = 200; width < 300; width += 10) {
    CTextObject& frame = *Frame(words, width);
    frame.m_textMode = TextMode::Html;
    for (const TextPiece& piece : LayOutParagraphs(frame).pieces)
      EXPECT_LE(piece.box.x + MeasureText(piece.font, piece.text.trimmed()).width, frame.m_rect.right)
          << width;
  }
}

TEST(MarkedUpText, StandsOnOneLineInAllFaces) {
  // An H has no part below the baseline, so the foot of its ink is the baseline itself, which both
  // faces must share.
  std::vector<float> feet;
  for (const TextPiece& piece : PiecesOfMarkup("H<FONT face=\"DejaVu Sans\">H</FONT>", 60))
    feet.push_back(TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds().Bottom());
  ASSERT_EQ(feet.size(), 2u);
  EXPECT_NEAR(feet[0], feet[1], 0.1);
}

// A word in a look of its own makes a marked-up text of a plain one. No letter, mark or sunk letter moves.
// Small and large lines alike: their edge, their stops for tabs, and no more height than they need.
TEST(MarkedUpText, KeepsEdgeAndStopsInAllSizes) {
  CTextObject& frame = *Frame({});
  const auto sized = [](const char* words, float size) {
    MarkupRun run{words};
    run.look.size = size;
    return run;
  };
  frame.SetMarkup(
      WriteMarkup({sized("Trout\t\t9\r\n", 1), sized("Carp\t\t9\r\n", 0.5f), sized("Beer\t\t9", 2)}));
  const CaretPlaces places({LayOutParagraphs(frame)});
  const auto caret = [&](qsizetype at) { return places.CaretAt({at}).Bounds(); };
  // Places in the text without tags: "Trout", two tabs, "9" and the line break are 10 characters,
  // so the second line starts at 10 and its price is at 16; the second line has 9, so the third
  // starts at 19.
  const qsizetype starts[] = {0, 10, 19}, prices[] = {7, 16, 25};
  for (int line = 1; line < 3; ++line) {
    EXPECT_NEAR(caret(starts[line]).x, caret(0).x, 0.1f) << line;
    EXPECT_NEAR(caret(prices[line]).x, caret(prices[0]).x, 0.1f) << line;
    // Each line's caret begins where the one above ends, so a line takes the height of its own
    // letters and not that of the largest.
    EXPECT_NEAR(caret(starts[line]).y, caret(starts[line - 1]).Bottom(), 0.1f) << line;
  }
}

// Faces whose bold is lower than their plain letters don't push lines together.
TEST(MarkedUpText, LinesStandEvenlyInAllWeights) {
  CTextObject& frame = *Frame({});
  frame.m_faceName = "P052";
  MarkupLook bold, small;
  bold.bold = true;
  small.size = 0.7f;
  frame.SetMarkup(
      WriteMarkup({{"plain\r\nplain\r\n"}, {"bold\r\nbold\r\n", bold}, {"plain\r\n"}, {"small", small}}));
  // Baselines, not box tops, as the tops differ with each face's height.
  std::vector<float> feet;
  for (const TextPiece& piece : LayOutParagraphs(frame).pieces)
    if (!piece.text.trimmed().isEmpty()) feet.push_back(piece.box.y + BaselineOf(piece.font));
  ASSERT_EQ(feet.size(), 6u);
  // The step between the first two plain lines is the measure. The last line, with index 5, is
  // left out because its small letters may stand closer.
  for (size_t line = 2; line < 5; ++line)
    EXPECT_NEAR(feet[line] - feet[line - 1], feet[1] - feet[0], 0.01f) << line;
}

TEST(MarkedUpText, BeginsAtTheEdgeBelowASunkLetter) {
  CTextObject& frame = *Frame({});
  MarkupLook large, small;
  large.size = 2;
  small.size = 0.8f;
  frame.SetMarkup(WriteMarkup({{"A garden\r\n", large}, {QString("small\r\n").repeated(12), small}}));
  frame.m_dropCapLines = 3;
  const std::vector<TextPiece> pieces = LayOutParagraphs(frame).pieces;
  const auto outline = [](const TextPiece& piece) {
    return TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds();
  };
  const float foot = outline(pieces[0]).Bottom();
  int beside = 0;
  // Pieces 0 and 1 are the sunk letter and the rest of its word, so the small lines begin at 2;
  // the empty piece behind the last break ends the loop.
  for (size_t i = 2; i < pieces.size() && !pieces[i].text.isEmpty(); ++i) {
    const bool isBeside = outline(pieces[i]).x > outline(pieces[0]).Right();
    // Checked both ways: a line that begins above the letter's foot must stand beside it, and one
    // below must be back at the edge. Small lines are lower than the first, so more than three fit
    // beside it.
    EXPECT_EQ(isBeside, outline(pieces[i]).y < foot) << i;
    beside += isBeside;
  }
  EXPECT_GT(beside, 3);
}

// Gaps of a worksheet: nothing but blanks has a line under it.
TEST(MarkedUpText, UnderlinesBlanksToWriteOn) {
  struct Case {
    const char* before;
    const char* gap;
    const char* behind;
  };
  constexpr Case kCases[] = {{"Name:", "          ", "Class"},
                             {"Name:", "\t\t", "Class"},
                             {"Name:", "          ", ""},
                             {"", "          ", "  "},
                             {"She ", "                    ", " Donaudampfschifffahrtsgesellschaft"},
                             {"", "\t\t\t\t\t\t\t\t\t\t\t\t", ""},
                             {"\u05D0\u05D1", "          ", "\u05D2"}};
  MarkupLook ruled;
  ruled.underline = true;
  const auto test = [&](const Case& each, ParagraphAlign alignment) {
    CTextObject& frame = *Frame({});
    frame.m_alignment = alignment;
    frame.SetMarkup(WriteMarkup({{each.before}, {each.gap, ruled}, {each.behind}}));
    // Counted in characters of the QString, as the Hebrew letters take more than one byte each in
    // the source string.
    const qsizetype start = QString(each.before).size(), end = start + QString(each.gap).size();
    const PlacedText placed = LayOutParagraphs(frame);
    VectorPath lines;
    for (const TextPiece& piece : placed.pieces)
      if (piece.font.underline) lines.Append(TextOutline(piece.font, piece.text, piece.box, piece.format));
    const RectF line = lines.Bounds();
    const RectF gap = CaretPlaces({placed}).AreaOf(start, end).Bounds();
    // Without this an outline that came out empty or as a stub could slip through.
    EXPECT_GT(line.width, 30) << each.before << each.behind;
    EXPECT_NEAR(line.x, gap.x, 0.5f) << each.before << each.behind;
    EXPECT_NEAR(line.Right(), gap.Right(), 0.5f) << each.before << each.behind;
    const RectF room = ToFloat(frame.m_rect);
    EXPECT_GE(line.x, room.x) << each.before << each.behind;
    EXPECT_LE(line.Right(), room.Right()) << each.before << each.behind;
    // The frame shrinks to its lines, and a gap of blanks has to count as one of them even where
    // no word follows.
    frame.EndWithLines();
    EXPECT_GE(frame.m_rect.Width(), line.width) << each.before << each.behind;
  };
  for (const Case& each : kCases)
    for (const ParagraphAlign alignment :
         {ParagraphAlign::Left, ParagraphAlign::Centre, ParagraphAlign::Right, ParagraphAlign::Justify})
      test(each, alignment);
}

TEST(MarkedUpText, UnderlinesNoWordBehindAGapOfJustifiedLines) {
  MarkupLook ruled;
  ruled.underline = true;
  CTextObject& frame = *Frame({});
  frame.SetMarkup(
      WriteMarkup({{"She"}, {"          ", ruled}, {"lives in " + QString("town ").repeated(30)}}));
  frame.m_alignment = ParagraphAlign::Justify;
  const std::vector<TextPiece> pieces = LayOutParagraphs(frame).pieces;
  const auto outline = [](const TextPiece& piece) {
    return TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds();
  };
  // Makes sure that the line really is spread. Otherwise the next check would say nothing about
  // blanks that were made wider.
  ASSERT_GT(pieces[2].format.widerBlanks, 1);
  EXPECT_NEAR(outline(pieces[1]).Right(), outline(pieces[2]).x, 1.5f);
}

TEST(MarkedUpText, StandsWhereThePlainOneStood) {
  const QString words =
      "Some words to begin with, (10\u00A0m) and so on.\r\n\r\n\tSoup\t4.50\r\n  Fish  and "
      "chips\r\n\r\n\r\n" +
      QString("Many more wonderful words ").repeated(4) + "\r\n\u05D0\u05D1 \u05D2\u05D3 \u05D4 one\r\n" +
      QString("\u6587\u5B57").repeated(30);
  using Change = void (*)(CTextObject & frame);
  // Each change is tried on a frame of its own, and a failure names it by its index here, from 0
  // for the unchanged frame.
  const Change changes[] = {
      [](CTextObject&) {},
      [](CTextObject& frame) { frame.m_bold = frame.m_underline = true; },
      [](CTextObject& frame) { frame.m_alignment = ParagraphAlign::Centre; },
      [](CTextObject& frame) { frame.m_alignment = ParagraphAlign::Right; },
      [](CTextObject& frame) { frame.m_alignment = ParagraphAlign::Justify; },
      [](CTextObject& frame) { frame.m_alignment = ParagraphAlign::HyphenatedJustify; },
      [](CTextObject& frame) { frame.m_hyphenation = true; },
      [](CTextObject& frame) { frame.m_dropCapLines = 2; },
      [](CTextObject& frame) { frame.m_firstLineIndentOn = true; },
      [](CTextObject& frame) { frame.m_fontSize = 50; },
      [](CTextObject& frame) {
        frame.m_pictures = {{PictureWrapMode::MiddleLeft, {60, 90, 120, 160}}};
      },
  };
  for (const Change& change : changes) {
    CTextObject& frame = *Frame(words);
    frame.m_paragraphSpacing = 1;
    frame.m_italic = true;
    frame.m_listOn = true;
    frame.m_listKind = ListKind::Numbers;
    change(frame);
    // Gathers the middle of what the layout added, such as the numbers of the list, and then of
    // each character from the blank upwards. Tabs and line breaks lie below it and are left out.
    const auto places = [&] {
      std::vector<PointF> all;
      const PlacedText placed = frame.PlaceText({}).text;
      for (const TextPiece& piece : placed.pieces)
        if (piece.start == TextPiece::kAdded)
          all.push_back(TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds().Centre());
      const CaretPlaces carets({placed});
      for (qsizetype at = 0; at < words.size(); ++at)
        if (words[at] >= u' ') all.push_back(carets.AreaOf(at, at + 1).Bounds().Centre());
      return all;
    };
    const std::vector<PointF> before = places();
    // Colour changes no width, so nothing may move. The first round turns the plain text into
    // marked-up text, the second changes a look within a line that runs to the left.
    for (const QString& marked : {QString("wonderful "), QString("\u05D2\u05D3 ")})
      frame.SetMarkup(ChangeLooks(frame.Markup(), words.indexOf(marked), marked.size(),
                                  [](MarkupLook& look) { look.color = "#ff0000"; }));
    const std::vector<PointF> after = places();
    ASSERT_EQ(before.size(), after.size());
    for (size_t i = 0; i < before.size(); ++i)
      EXPECT_LT(Distance(before[i], after[i]), 0.6f) << &change - changes << " at " << i;
  }
}

// Each piece with the line that it stands on and how far from its left.
TEST(MarkedUpText, KeepsTabsBlanksAndEmptyLines) {
  // The width of a blank between letters, found as a difference, since a blank measured alone may
  // count as nothing.
  const int blank = qRound(Width("x x") - Width("xx"));
  const int bold = qRound(MeasureText({.bold = true}, "Fish").width);
  const struct {
    const char* markup;
    std::vector<std::pair<int, int>> places;
  } cases[] = {
      {"<STRONG>Soup</STRONG>\t3\r\n<STRONG>Fish</STRONG> or so\t7",
       {{0, 0}, {0, 80}, {1, 0}, {1, bold}, {1, 80}}},
      {"<SUP>1</SUP>\t3", {{0, 0}, {0, 80}}},
      {"a\r\n\r\n<EM>  b</EM>", {{0, 0}, {2, 2 * blank}}},
      {"a<BR>b", {{0, 0}, {1, 0}}},
      // As older files have it.
      {"<P>a</P>\r\n<P>&nbsp;</P>\r\n<P>b</P>", {{0, 0}, {2, 0}}},
      {"<P>a</P>\r\n  <P>b</P>", {{0, 0}, {1, 0}}},
      {"<P>a</P>\r\n\r\n<P>b</P>", {{0, 0}}},
  };
  // Each pair is the row and the distance from the left. 80 is the first stop for tabs, five times
  // the letter size of 16, and it holds behind bold or raised letters too.
  for (const auto& row : cases) {
    const std::vector<TextPiece> pieces = PiecesOfMarkup(row.markup);
    ASSERT_EQ(pieces.size(), row.places.size()) << row.markup;
    for (size_t i = 0; i < pieces.size(); ++i) {
      EXPECT_EQ(qRound(pieces[i].box.y / LineHeight()), row.places[i].first) << row.markup << i;
      EXPECT_NEAR(pieces[i].box.x, row.places[i].second, 2) << row.markup << i;
    }
  }
}

// Whatever blanks they have, and however their letters look.
TEST(TextFrame, JustifiedLinesEndAtTheEdge) {
  // Blanks of different kinds stand in one line here: double, unbreakable and thin ones and a tab,
  // each of which could upset the sum of the gaps.
  const QString words = QString("Two blanks.  Then a\u00A0few, \u2009thin and\twide; ").repeated(8);
  for (const QString& text :
       {words, "<HTML><BODY>" + QString(words).replace("few", "<STRONG>few</STRONG>") + "</BODY></HTML>"}) {
    CTextObject& frame = *Frame(text, 400);
    frame.m_alignment = ParagraphAlign::Justify;
    if (text.startsWith(u'<')) frame.m_textMode = TextMode::Html;
    std::map<int, float> ends;
    for (const TextPiece& piece : LayOutParagraphs(frame).pieces) {
      const RectF ink = TextOutline(piece.font, piece.text, piece.box, piece.format).Bounds();
      // A marked-up line has several pieces, so the rightmost ink of all of them counts as its
      // end.
      ends[piece.line] = std::max(ends[piece.line], ink.Right());
    }
    ASSERT_GT(ends.size(), 4u);
    // Leaves out the last line, which is not spread.
    for (int line = 0; line + 1 < static_cast<int>(ends.size()); ++line)
      EXPECT_NEAR(ends[line], frame.m_rect.right - 16 / 6.f, 2) << line;
  }
}

TEST(MarkedUpText, MayChangeItsLookAtEachOfManyLetters) {
  const auto placed = [](int letters) {
    std::vector<MarkupRun> runs;
    for (int i = 0; i < letters; ++i) {
      MarkupLook look;
      // Neighbours always differ, so no two letters can share a piece, and there are as many
      // pieces as letters.
      look.bold = i % 2 == 1;
      runs.push_back({"x", look});
    }
    CTextObject& frame = *Frame({});
    frame.SetMarkup(WriteMarkup(runs));
    return LayOutParagraphs(frame).pieces;
  };
  constexpr int kLetters = 30'000;
  const std::vector<TextPiece> pieces = placed(kLetters);
  ASSERT_EQ(pieces.size(), kLetters);
  // The way from one plain letter to the next, thus one plain and one bold letter. The last piece
  // has index 29,999, which is 14,999 such steps from piece 1; the tolerance of 20 limits what
  // rounding may add up to over the whole line.
  const float two = pieces[2].box.x - pieces[0].box.x;
  EXPECT_NEAR(pieces.back().box.x, pieces[1].box.x + (kLetters / 2 - 1) * two, 20);
  EXPECT_LT(TimeGrowth(kLetters / 9, placed), kGrowsWithAmount);
}

TEST(MarkedUpText, StandsInTheOrderOfItsDirection) {
  const std::vector<TextPiece> pieces = PiecesOfMarkup("\u05D0\u05D1 <STRONG>\u05D2\u05D3</STRONG> \u05D4");
  ASSERT_EQ(pieces.size(), 3u);
  // The first word in the text stands farthest to the right, and the bold one in the middle keeps
  // its place between the others.
  EXPECT_GT(pieces[0].box.x, pieces[1].box.x);
  EXPECT_GT(pieces[1].box.x, pieces[2].box.x);
}

TEST(TextFrame, LettersOnACircleKeepTheirAccentsAndOrder) {
  CTextObject& frame = *Frame(QString("e\u0301a \u05D0\u05D1"));
  frame.m_rect = {0, 0, 200, 200};
  frame.m_textMode = TextMode::ArcText;
  frame.m_arcKind = ArcKind::HalfCircleClockwise;
  const std::vector<TextPiece> pieces = LayOutOnArc(frame).pieces;
  // The e and its accent are two characters but one sign, so there are five pieces: that sign, the
  // a, the blank and two Hebrew letters, whose angles fall because they run to the left.
  ASSERT_EQ(pieces.size(), 5u);
  EXPECT_EQ(pieces[0].text, QString("e\u0301"));
  EXPECT_LT(pieces[0].angle, pieces[1].angle);
  EXPECT_GT(pieces[3].angle, pieces[4].angle);
  frame.m_text = QString("\u0633\u0644\u0627\u0645");
  // Arabic letters join, so the word can't be divided and goes onto the arc as one piece.
  EXPECT_EQ(LayOutOnArc(frame).pieces.size(), 1u);
}

TEST(TextFrame, CirclesStandInTheMiddleOfTheirFrame) {
  CTextObject& frame = *Frame(QStringLiteral("abcdabcd"));
  frame.m_textMode = TextMode::ArcText;
  frame.m_arcKind = ArcKind::CircleClockwise;
  frame.m_arcInMiddle = true;
  for (const Rect& rect : {Rect{0, 0, 300, 200}, Rect{0, 0, 200, 300}}) {
    frame.m_rect = rect;
    PointF sum;
    // The same four letters come twice, so each has its twin opposite on the circle, and the mean
    // of all eight places is the circle's middle. Frames that are not square show whether both
    // directions are centred.
    for (const TextPiece& piece : LayOutOnArc(frame).pieces) sum = {sum.x + piece.box.x, sum.y + piece.box.y};
    EXPECT_NEAR(sum.x / 8, ToFloat(rect).Centre().x, 0.5);
    EXPECT_NEAR(sum.y / 8, ToFloat(rect).Centre().y, 0.5);
  }
}

TEST(TextFrame, LongWordsStayInTheirColumn) {
  struct Case {
    QString text;
    QStringList lines;
  };
  // A written hyphen or dash stays at the end of its line. A soft hyphen shows as a real one only
  // where the line ends at it and is kept as it is elsewhere. The last word has no such place and
  // hyphenation is not switched on, so it stands alone, too wide as it is.
  const Case cases[] = {
      {"Ein-Familien-Haus-Besitzer", {"Ein-Familien-", "Haus-Besitzer"}},
      {"one\u2014another\u2014and\u2014more", {"one\u2014", "another\u2014", "and\u2014more"}},
      {"an in\u00ADter\u00ADna\u00ADtio\u00ADnal", {"an in\u00ADter\u00ADna\u00ADtio-", "nal"}},
      {"well-known one", {"well-known", "one"}},
      {"Donaudampfschiffahrtsgesellschaft", {"Donaudampfschiffahrtsgesellschaft"}},
  };
  for (const Case& row : cases)
    EXPECT_EQ(TextsOf(*Frame(row.text, 105)), row.lines) << row.text.toStdString();
}

TEST(TextFrame, IsAsTallAsItsTextNeedsOrAsItWasMade) {
  CTextObject& frame = *Frame(QString("and words ").repeated(8));
  const auto sizeTo = [&](int size) {
    frame.m_fontSize = static_cast<float>(size);
    // Follows the text both ways, but never below the height the frame was made with, here 100, so
    // large letters leave no trace once they are small again.
    frame.GrowToText();
    return frame.m_rect.Height();
  };
  EXPECT_EQ(sizeTo(16), 100);
  EXPECT_GT(sizeTo(48), 300);
  EXPECT_EQ(sizeTo(16), 100);
  EXPECT_GT(sizeTo(48), 300);
  // A height set by hand counts as the new one the frame was made with, so small letters don't
  // shrink it any more.
  frame.m_rect.bottom += 7;
  const int given = frame.m_rect.Height();
  EXPECT_EQ(sizeTo(16), given);
}

TEST(NamedColors, AreReadInEverySpelling) {
  // A missing part counts as 0, while a short hexadecimal number or an unknown name gives 0 as a
  // whole, the same as black. Names are read in any case, and GRAY is 127, not the 128 of CSS.
  const std::pair<const char*, ColorRef> cases[] = {
      {"255,128,1", MakeColorRef(255, 128, 1)}, {"7,8", MakeColorRef(7, 8, 0)},
      {"#102030", MakeColorRef(16, 32, 48)},    {"#1020", 0},
      {"tomato", MakeColorRef(255, 99, 71)},    {"GRAY", MakeColorRef(127, 127, 127)},
      {"BtnFace", MakeColorRef(240, 240, 240)}, {"nothing", 0},
  };
  for (const auto& [text, color] : cases)
    EXPECT_EQ(CXNamedColors::Parse(QString::fromUtf8(text)), color) << text;
}

// A frame that grew with its words comes back as it was when its group is pulled wider and back.
TEST(TextFrame, AGrownFrameComesBackWithItsGroup) {
  CTextObject& frame =
      *Frame("A few words that need some lines, as the frame was drawn much too low for them", 150);
  frame.m_rect.bottom = frame.m_rect.top + 20;
  frame.GrowToText();
  const Rect before = frame.m_rect;
  const float letters = frame.m_fontSize;
  // The two factors multiply to 1. The frame grows to its text after each step, so what the first
  // step adds must not be taken for the height it was made with, or it would stay behind after the
  // second.
  for (const double scale : {1.7, 1 / 1.7}) {
    StretchObject(frame, QTransform::fromScale(scale, 1));
    frame.GrowToText();
  }
  EXPECT_FLOAT_EQ(frame.m_fontSize, letters);
  EXPECT_EQ(frame.m_rect.Height(), before.Height());
}

// Letters that are drawn as one sign stay together, whatever looks the line has.
TEST(TextFrame, SignsOfTwoLettersStayWhole) {
  const QString line = QString("\u0627\u0644\u0633\u0644\u0627\u0645 ab");
  // The bold look begins at 7, with the "a", behind six Arabic letters and a blank. The fourth and
  // fifth letters, lam and alef, are drawn as one sign, so the whole word has to come back as a
  // single stretch that runs to the left.
  const std::vector<LineStretch> stretches = PlaceStretches(line, {{0, {}}, {7, {.bold = true}}}, {}, 80);
  EXPECT_EQ(std::ranges::count_if(stretches, &LineStretch::runsLeft), 1);
}
