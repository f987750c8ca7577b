#include <gtest/gtest.h>

#include "document/editing/Typing.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextObject.h"

namespace {

class TypingTest : public testing::Test {
protected:
  TypingTest() {
    EditStep step(m_page);
    auto frame = std::make_unique<CTextObject>();
    frame->m_rect = {0, 0, 300, 100};
    m_frame = step.Add(std::move(frame)).m_id;
    step.Commit();
  }

  const CTextObject& Frame() const { return static_cast<const CTextObject&>(*m_page.Find(m_frame)); }
  static void Type(Typing& typing, const QString& letters) {
    for (const QChar letter : letters) {
      Typing::State state = typing.Now();
      state.words.insert(state.caret++, letter);
      state.anchor = state.caret;
      typing.Type(state);
    }
  }
  void MakeBold() {
    EditStep step(m_page);
    step.Modify<CTextObject>(m_frame).m_bold = true;
    step.Commit();
  }

  Page m_page;
  ObjectId m_frame;
};

}  // namespace

TEST_F(TypingTest, ShowsAtOnceAndStoresLater) {
  {
    Typing typing(m_page, m_frame, {});
    Type(typing, "two\nlines");
    EXPECT_EQ(Frame().m_text, "two\r\nlines");
    typing.Save();
    Type(typing, " more");
    typing.Commit();
  }
  EXPECT_FALSE(Frame().m_typedText);
  EXPECT_EQ(Frame().m_text, "two\r\nlines more");
  m_page.Undo();
  EXPECT_EQ(Frame().m_text, "");
}

TEST_F(TypingTest, GoesBackAndForthByWordsAndCommands) {
  Typing typing(m_page, m_frame, {});
  Type(typing, "one two");
  typing.Commit();
  MakeBold();
  typing.Resume();
  Type(typing, " three");
  const auto now = [&] { return typing.Now().words + (Frame().m_bold ? "*" : ""); };
  QStringList back, forth;
  for (int i = 0; i < 5; ++i, typing.Undo()) back += now();
  EXPECT_EQ(back, QStringList({"one two three*", "one two *", "one two*", "one two", "one "}));
  EXPECT_EQ(now(), "");
  for (int i = 0; i < 6; ++i, typing.Redo()) forth += now();
  EXPECT_EQ(forth, QStringList({"", "one ", "one two", "one two*", "one two *", "one two three*"}));
  typing.Commit();
  EXPECT_EQ(Frame().m_text, "one two three");
}

// A click beside the page stores what is typed.
TEST_F(TypingTest, BringsBackWhatWasTakenBackBeforeItWasStored) {
  Typing typing(m_page, m_frame, {});
  Type(typing, "one two three");
  typing.Undo();
  typing.Undo();
  const auto store = [&] {
    typing.Commit();
    typing.Resume();
  };
  store();
  EXPECT_EQ(Frame().m_text, "one ");
  typing.Redo();
  store();
  EXPECT_EQ(Frame().m_text, "one two ");
  typing.Redo();
  EXPECT_EQ(Frame().m_text, "one two three");
  // But not behind a later command.
  typing.Undo();
  typing.Commit();
  MakeBold();
  typing.Resume();
  typing.Undo();
  typing.Redo();
  EXPECT_TRUE(Frame().m_bold);
  EXPECT_FALSE(typing.CanRedo());
  EXPECT_EQ(Frame().m_text, "one two ");
}

// Also a word that begins as the former one does, or as it ends.
TEST_F(TypingTest, TakesBackAtOnceWhatWasTypedOverAWord) {
  Typing typing(m_page, m_frame, {});
  Type(typing, "web page");
  for (const QString word : {"site", "people", "event"}) {
    typing.Select(8, 4);
    typing.Type({"web " + word.first(1), 5, 5});
    Type(typing, word.mid(1));
    EXPECT_EQ(typing.Now().words, "web " + word);
    typing.Undo();
    EXPECT_EQ(typing.Now(), (Typing::State{"web page", 8, 4}));
  }
}

TEST_F(TypingTest, KeepsTheCaretWhereNoWordChanges) {
  Typing typing(m_page, m_frame, {});
  Type(typing, "one\u3002two\u3002");
  typing.Select(3, 1);
  typing.Commit();
  MakeBold();
  typing.Resume();
  EXPECT_EQ(typing.Now(), (Typing::State{"one.two.", 3, 1}));
  typing.Type({"one.", 4, 4});
  typing.Commit();
  typing.Resume();
  typing.Undo();
  EXPECT_EQ(typing.Now(), (Typing::State{"one.two.", 3, 1}));
}

TEST_F(TypingTest, LeavesTheCaretBesideAllThatACommandChanges) {
  Typing typing(m_page, m_frame, {});
  Type(typing, "In thee garden partty. Go");
  for (const auto& [caret, expected] : {std::pair{2, 2}, {10, 9}, {14, 13}, {22, 20}, {25, 23}}) {
    typing.Select(caret, caret);
    typing.Commit();
    EditStep step(m_page);
    step.Modify<CTextObject>(m_frame).m_text = QStringLiteral("In the garden party. Go");
    step.Commit();
    typing.Resume();
    EXPECT_EQ(typing.Now().caret, expected);
    typing.Undo();
    EXPECT_EQ(typing.Now().words, "In thee garden partty. Go");
  }
}

TEST_F(TypingTest, TakesWordsBackAlsoForWhoComesBack) {
  {
    Typing typing(m_page, m_frame, {});
    Type(typing, "one two");
    typing.Commit();
  }
  Typing typing(m_page, m_frame, {});
  Type(typing, " three");
  for (const char* words : {"one two ", "one two", "one ", ""}) {
    typing.Undo();
    EXPECT_EQ(typing.Now().words, words);
  }
  for (const char* words : {"one ", "one two", "one two ", "one two three"}) {
    typing.Redo();
    EXPECT_EQ(typing.Now().words, words);
  }
  // What is typed later is an edit of its own, also where it takes the place of something taken back.
  for (int i = 0; i < 2; ++i) typing.Undo();
  Type(typing, " four");
  typing.Commit();
  m_page.Undo();
  EXPECT_EQ(Typing(m_page, m_frame, {}).Now().words, "one two");
}

TEST_F(TypingTest, BringsBackAtOnceWhatWasTakenBackAtOnce) {
  {
    Typing typing(m_page, m_frame, {});
    Type(typing, "one two");
    typing.Commit();
  }
  m_page.Undo();
  Typing typing(m_page, m_frame, {});
  typing.Redo();
  EXPECT_EQ(typing.Now().words, "one two");
}

TEST_F(TypingTest, EndsWithItsObject) {
  Typing typing(m_page, m_frame, {});
  Type(typing, "one");
  typing.Undo();
  typing.Undo();
  EXPECT_FALSE(typing.IsThere());
  typing.Redo();
  EXPECT_TRUE(typing.IsThere());
}

TEST_F(TypingTest, KeepsTheLooksOfWords) {
  const QString markup = "<HTML><BODY>one <STRONG>two</STRONG> three</BODY></HTML>";
  EditStep step(m_page);
  step.Modify<CTextObject>(m_frame).SetMarkup(markup);
  step.Commit();
  Typing typing(m_page, m_frame, {});
  // In two places, and one of the bold word.
  typing.Type({"One two three", 1, 1});
  typing.Type({"One two three\n\n", 15, 15});
  typing.Type({"One two  three\n\n", 8, 8});
  typing.Type({"One two ! three\n\n", 9, 9});
  const QString corrected = "<HTML><BODY>One <STRONG>two !</STRONG> three\r\n\r\n</BODY></HTML>";
  EXPECT_EQ(Frame().m_text, corrected);
  typing.Type({"One three\n\n", 4, 4});
  typing.Save();
  typing.Undo();
  EXPECT_EQ(Frame().m_text, corrected);
  for (int i = 0; i < 4; ++i) typing.Undo();
  EXPECT_EQ(Frame().m_text, markup);
}

// But a link ends with its words, and a headline with its line.
TEST_F(TypingTest, WhatTakesThePlaceOfDeletedLettersLooksLikeThem) {
  struct Case {
    const char* markup;
    qsizetype start, length;
    const char *typed, *result;
    bool isTypedOver = false;
  };
  constexpr Case kCases[] = {
      {"R<SUB>1</SUB>", 1, 1, "2", "R<SUB>2</SUB>"},
      {"R<SUB>1</SUB>", 0, 2, "U", "U"},
      {"one <STRONG>two</STRONG> three", 3, 4, " six", "one six three"},
      {"<STRONG>aa</STRONG>aa", 1, 1, "b", "<STRONG>ab</STRONG>aa"},
      {"<STRONG>Title</STRONG>\r\nwords", 0, 6, "my ", "my words"},
      {"<STRONG>Title</STRONG>\r\nwords", 0, 11, "New", "<STRONG>New</STRONG>"},
      {"a <A HREF=\"x.org\">guide</A> to", 2, 5, "new book", "a new book to"},
      {"a <A HREF=\"x.org\">guide</A> to", 2, 5, "new book", "a new book to", true},
      {"a <A HREF=\"x.org\">guide</A> to", 2, 5, "great one", "a great one to", true},
      {"a <A HREF=\"x.org\">guide</A> to", 2, 5, "event", "a event to", true},
      {"a <A HREF=\"x.org\">good guide</A>", 2, 4, "new", "a <A HREF=\"x.org\">new guide</A>", true},
      {"a <A HREF=\"x.org\">web page</A> to", 6, 4, "site", "a <A HREF=\"x.org\">web site</A> to"},
      {"a <A HREF=\"x.org\">web page</A> to", 6, 4, "place", "a <A HREF=\"x.org\">web place</A> to", true},
      {"a <A HREF=\"x.org\">web page</A>", 9, 1, "e now", "a <A HREF=\"x.org\">web page</A> now"},
  };
  for (const Case& each : kCases) {
    SCOPED_TRACE(&each - kCases);
    const auto document = [](const char* body) {
      return QStringLiteral("<HTML><BODY>%1</BODY></HTML>").arg(QLatin1String(body));
    };
    EditStep step(m_page);
    step.Modify<CTextObject>(m_frame).SetMarkup(document(each.markup));
    step.Commit();
    Typing typing(m_page, m_frame, {});
    typing.Select(each.start, each.start + (each.isTypedOver ? each.length : 0));
    const auto replace = [&](qsizetype length, const QString& letter) {
      QString words = typing.Now().words;
      const qsizetype caret = each.start + letter.size();
      typing.Type({words.replace(each.start, length, letter), caret, caret});
    };
    const QString typed = QString::fromLatin1(each.typed);
    if (each.isTypedOver)
      replace(each.length, typed.first(1));
    else
      for (qsizetype i = 0; i < each.length; ++i) replace(1, {});
    Type(typing, typed.mid(each.isTypedOver ? 1 : 0));
    EXPECT_EQ(document(each.result), Frame().Markup());
  }
}

// Lines that a cell has no room for show before the first letter is typed.
TEST_F(TypingTest, ShowsCutTextsWhole) {
  EditStep step(m_page);
  auto table = std::make_unique<CTableObject>(TableShape::kPlainTable, 1, 1, Rect{0, 0, 100, 20});
  table->Cell(0, 0).text = "a\r\nb\r\nc\r\nd";
  const ObjectId id = step.Add(std::move(table)).m_id;
  step.Commit();
  const auto before = m_page.SharedState();
  {
    Typing typing(m_page, id, {});
    EXPECT_TRUE(m_page.Find(id)->m_typedText);
    typing.Commit();
  }
  EXPECT_EQ(m_page.SharedState(), before);
}

TEST_F(TypingTest, GivesWhatComesNextItsOwnLook) {
  Typing typing(m_page, m_frame, {});
  Type(typing, "ab ");
  typing.ChangeNext([](MarkupLook& look) { look.bold = true; });
  typing.Undo();
  EXPECT_FALSE(typing.Next()) << "that was done last";
  EXPECT_EQ(typing.Now().words, "ab ");
  typing.ChangeNext([](MarkupLook& look) { look.bold = true; });
  // Input methods show what they haven't decided yet.
  typing.ShowComposed("ab x");
  EXPECT_EQ(Frame().m_text, "<HTML><BODY>ab <STRONG>x</STRONG></BODY></HTML>");
  Type(typing, "yz");
  EXPECT_EQ(Frame().m_text, "<HTML><BODY>ab <STRONG>yz</STRONG></BODY></HTML>");
  // Also when it is in the page's history already, and other letters take its place.
  typing.Save();
  typing.Undo();
  EXPECT_EQ(Frame().m_text, "ab ");
  Type(typing, "yz");
  typing.Commit();
  EXPECT_EQ(Frame().m_text, "ab yz");
  EXPECT_EQ(Frame().m_textMode, TextMode::Paragraphs);
}
