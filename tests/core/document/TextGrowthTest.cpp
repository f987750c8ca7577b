#include <gtest/gtest.h>

#include <QMimeData>

#include "document/EditStep.h"
#include "document/NativeFile.h"
#include "document/Stretching.h"
#include "document/editing/ConnectorEditing.h"
#include "document/editing/StyleEditing.h"
#include "document/editing/TextEditing.h"
#include "interchange/OutsidePaste.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/Markup.h"

namespace {

constexpr int kHeight = 100;
const QString kHalf = QStringLiteral("and words that go on ").repeated(35);

QString Marked(const QString& words) {
  MarkupLook look;
  look.bold = true;
  look.color = QStringLiteral("#c00000");
  return WriteMarkup({{words, {}}, {words, look}});
}

// An article with bold and coloured words and a picture.
class TextGrowth : public testing::Test {
protected:
  TextGrowth() {
    EditStep step(page);
    auto frame = std::make_unique<CTextObject>();
    frame->m_rect = {100, 100, 500, 100 + kHeight};
    frame->SetMarkup(Marked(kHalf));
    text = step.Add(std::move(frame)).m_id;
    picture = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{100, 150, 150, 180})).m_id;
    step.Select(Selection{{text, picture}, text});
    step.Commit();
    WrapTextAroundPicture(page, PictureWrapMode::MiddleLeft);
  }

  template <class Change>
  void Edit(const ObjectId& id, const Change& change) {
    EditStep step(page);
    change(step.Modify(id));
    step.Commit();
  }
  const CTextObject& Text() const { return static_cast<const CTextObject&>(*page.Find(text)); }
  static float LastLineOf(const CTextObject& text) {
    return std::ranges::max(text.PlaceText({}).text.pieces, {}, &TextPiece::start).box.Bottom();
  }
  bool EndsBelowItsWords() const {
    const float spare = static_cast<float>(Text().m_rect.bottom) - LastLineOf(Text());
    return spare >= 0 && (spare < 1 || Text().m_rect.Height() == kHeight);
  }

  Page page;
  ObjectId text, picture;
};

}  // namespace

TEST_F(TextGrowth, FramesFollowTheirWordsWhateverIsChanged) {
  const auto narrower = [](CDiagramObject& object) { object.m_rect.right = object.m_rect.left + 200; };
  const auto larger = [](CDiagramObject& object) { object.MoveResizeTo({100, 150, 320, 400}); };
  const auto above = [](CDiagramObject& object) { object.MoveBy(0, -3000); };
  const auto brief = [](CDiagramObject& object) { object.SetContent(Marked(QStringLiteral("brief "))); };
  EXPECT_TRUE(EndsBelowItsWords());
  const int first = Text().m_rect.Height();
  Edit(text, narrower);
  EXPECT_TRUE(EndsBelowItsWords());
  EXPECT_GT(Text().m_rect.Height(), 2 * first - kHeight);
  const int second = Text().m_rect.Height();
  Edit(picture, larger);
  EXPECT_TRUE(EndsBelowItsWords());
  EXPECT_GT(Text().m_rect.Height(), second);
  Edit(text, above);
  EXPECT_TRUE(EndsBelowItsWords());
  Edit(text, brief);
  EXPECT_EQ(Text().m_rect.Height(), kHeight);
}

// It grows about another middle then, from which its picture is seen elsewhere.
TEST_F(TextGrowth, ATurnedFrameComesToRestWithItsPicture) {
  for (const float angle : {0.f, 30.f, 90.f, 200.f}) {
    Edit(text, [&](CDiagramObject& object) { object.m_rotation = angle; });
    for (const int size : {80, 200}) {
      Edit(picture, [&](CDiagramObject& object) { object.MoveResizeTo({150, 150, 150 + size, 150 + size}); });
      const std::shared_ptr<const PageState> rested = page.SharedState();
      Edit(text, [](CDiagramObject&) {});
      EXPECT_EQ(page.SharedState(), rested) << angle << " with " << size;
      EXPECT_TRUE(EndsBelowItsWords()) << angle << " with " << size;
    }
  }
}

TEST_F(TextGrowth, FilesOpenAsTheyWereSaved) {
  // As documents have it whose frames didn't follow their words yet.
  auto old = std::make_unique<CTextObject>();
  old->m_rect = {0, 0, 200, 50};
  old->m_text = kHalf;
  const ObjectPtr stored = std::move(old);
  for (const ObjectPtr& object : {stored, page.State().Objects().front()}) {
    DocumentContents contents;
    contents.pages.push_back(
        {std::make_shared<const PageState>(PageProperties(), std::vector<ObjectPtr>{object}), {}});
    const ReadResult read = ReadDocument(WriteDocument(contents));
    EXPECT_EQ(read.contents.pages.at(0).state->Objects().at(0)->m_rect, object->m_rect);
  }
}

// The connector lies below both and so comes first.
TEST_F(TextGrowth, WhatIsJoinedToATextGoesAlong) {
  {
    EditStep step(page);
    const CDiagramObject& box =
        step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{600, 2000, 700, 2050}));
    step.AddBelow(text, ConnectObjects(Text(), box, false));
    step.Commit();
  }
  const auto frameAtEnd = [&] {
    const auto& connector = static_cast<const CConnector&>(*page.State().Objects().front());
    return connector.m_ends[connector.m_ends[0].object == text ? 0 : 1].frame;
  };
  const Rect before = frameAtEnd();
  Edit(picture, [](CDiagramObject& object) { object.MoveResizeTo({100, 150, 320, 400}); });
  EXPECT_GT(frameAtEnd().bottom, before.bottom);
  EXPECT_EQ(frameAtEnd(), Text().GetBoundRect());
}

TEST_F(TextGrowth, FramesComeBackWithTheirGroup) {
  StopPictureWrap(page);
  for (int width = 300; width < 340; width += 7) {
    Edit(text, [&](CDiagramObject& object) { object.m_rect.right = object.m_rect.left + width; });
    const Rect before = Text().m_rect;
    for (const double ratio : {1.37, 0.61, 1.9, 0.83}) {
      const QTransform there = QTransform::fromScale(ratio, ratio);
      Edit(text, [&](CDiagramObject& object) { StretchObject(object, there); });
      EXPECT_NEAR(static_cast<float>(Text().m_rect.bottom), LastLineOf(Text()), 1 + ratio);
      Edit(text, [&](CDiagramObject& object) { StretchObject(object, there.inverted()); });
      EXPECT_EQ(Text().m_rect, before) << width << " by " << ratio;
    }
  }
}

TEST_F(TextGrowth, TheOtherHalfOfAnArticleLandsBelowTheFirst) {
  Page sheet;
  sheet.m_size = {400, 1000};
  const auto paste = [&](const QString& words) {
    QMimeData data;
    data.setText(words);
    PasteFromOutside(sheet, data, NewPlace::Near({100, 100}));
    return sheet.Selected().current;
  };
  const ObjectId first = paste(kHalf + kHalf);
  {
    EditStep step(sheet);
    step.Modify(first).SetContent(kHalf);
    step.Commit();
  }
  const ObjectId second = paste(kHalf);
  EXPECT_FALSE(sheet.Find(first)->GetBoundRect().Intersects(sheet.Find(second)->GetBoundRect()));
}

TEST_F(TextGrowth, MarkedWordsTakeTheirSunkLetterAlong) {
  SetFirstLetterRows(page, 2);
  const auto letter = [&] { return Text().PlaceText({}).text.pieces.front(); };
  const TextPlace first{text, {}, 0, 1}, others{text, {}, 1, 2};
  for (const TextPlace& words : {others, first}) {
    SetColorOfWords(page, words, 0x0000FF);
    ToggleLetters(page, LetterPart::Bold, words);
    ToggleLetters(page, LetterPart::Italic, words);
    const bool isMarked = words == first;
    EXPECT_EQ(letter().color == ToArgb(0x0000FF), isMarked);
    EXPECT_EQ(letter().font.bold, isMarked);
    EXPECT_EQ(letter().font.italic, isMarked);
  }
  // What shows is what the next switch goes by.
  ToggleFirstLetterBold(page);
  EXPECT_FALSE(CurrentLetters(page, first)->m_bold);
  ToggleLetters(page, LetterPart::Bold, first);
  EXPECT_TRUE(letter().font.bold);
  // Who means the whole text means that letter, too.
  page.Select(Selection{{text}, text});
  ApplyFillColorToSelection(page, 0x00FF00);
  ToggleLetters(page, LetterPart::Bold);
  EXPECT_EQ(letter().color, ToArgb(0x00FF00));
  EXPECT_EQ(letter().font.bold, Text().m_bold);
}
