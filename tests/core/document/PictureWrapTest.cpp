#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/NativeFile.h"
#include "document/Selecting.h"
#include "document/editing/TextEditing.h"
#include "objects/shape/DrawObject.h"

// The room in a text belongs to its picture, whatever becomes of that, also in a file.
TEST(PictureWrap, FollowsItsPicture) {
  Page page;
  ObjectId text, picture;
  {
    EditStep step(page);
    auto frame = std::make_unique<CTextObject>();
    frame->m_rect = {100, 100, 400, 300};
    frame->m_text = "words";
    text = step.Add(std::move(frame)).m_id;
    // Another one of the same bounds is no reason to take the wrong one.
    for (int i = 0; i < 2; ++i) {
      auto shape = std::make_unique<CDrawObject>();
      shape->m_rect = {150, 120, 200, 160};
      picture = step.Add(std::move(shape)).m_id;
    }
    step.Select(Selection{{text, picture}, text});
    step.Commit();
  }
  EXPECT_TRUE(CanWrapAroundPicture(page));
  WrapTextAroundPicture(page, PictureWrapMode::MiddleLeft);

  DocumentContents contents;
  contents.pages.push_back({page.SharedState(), {}});
  const ReadResult read = ReadDocument(WriteDocument(contents));
  ASSERT_EQ(read.error + read.warning, QString());
  Page again(read.contents.pages.at(0).state);
  const std::vector<ObjectPtr>& objects = again.State().Objects();
  const auto frame = [&]() -> const CTextObject& {
    return static_cast<const CTextObject&>(*again.State().Objects().front());
  };
  EXPECT_EQ(frame().m_picture, objects[2]->m_id);
  const ObjectId moved = objects[2]->m_id;
  {
    EditStep step(again);
    step.Modify(moved).MoveResizeTo({160, 130, 260, 230});
    step.Commit();
  }
  EXPECT_EQ(frame().m_pictureRect, (Rect{160, 130, 260, 230}));
  {
    EditStep step(again);
    step.Remove(moved);
    step.Commit();
  }
  EXPECT_EQ(frame().m_pictureWrapMode, PictureWrapMode::None);
  again.Undo();
  EXPECT_EQ(frame().m_pictureWrapMode, PictureWrapMode::MiddleLeft);
}

// A corner that is pulled by hand is seldom in proportion.
TEST(PictureWrap, KeepsItsRoomWhenItsGroupIsResized) {
  for (const PictureWrapMode mode : {PictureWrapMode::MiddleRight, PictureWrapMode::MiddleLeft}) {
    Page page;
    EditStep step(page);
    auto frame = std::make_unique<CTextObject>();
    frame->m_rect = {100, 100, 600, 400};
    frame->m_text = QStringLiteral("Flowers, herbs and young trees from our own garden ").repeated(12);
    frame->m_alignment = ParagraphAlign::Justify;
    frame->m_fontSize = 20;
    const ObjectId text = step.Add(std::move(frame)).m_id;
    const int left = mode == PictureWrapMode::MiddleRight ? 450 : 100;
    const ObjectId picture =
        step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{left, 150, left + 150, 270})).m_id;
    step.Select(Selection{{text, picture}, text});
    step.Commit();
    WrapTextAroundPicture(page, mode);

    const auto pieces = [&] { return page.Find(text)->PlaceText({}).text.pieces; };
    const std::vector<TextPiece> before = pieces();
    for (const auto& [across, down] : {std::pair(0.6, 0.56), {0.95, 0.9}, {1.5, 1.4}}) {
      EditStep pull(page);
      const Rect whole = BoundsOf(page.State(), page.State().Objects());
      ResizeObjects(pull, page.State().Objects(),
                    {whole.left, whole.top, whole.left + Truncate(across * whole.Width()),
                     whole.top + Truncate(down * whole.Height())});
      pull.Commit();
      const std::vector<TextPiece> now = pieces();
      ASSERT_EQ(now.size(), before.size());
      const RectF room = ToFloat(page.Find(picture)->m_rect);
      for (size_t i = 0; i < now.size(); ++i) {
        EXPECT_EQ(now[i].start, before[i].start) << across;
        const RectF letters = TextOutline(now[i].font, now[i].text, now[i].box, now[i].format).Bounds();
        const bool isCovered = letters.x < room.Right() && letters.Right() > room.x &&
                               letters.y < room.Bottom() && letters.Bottom() > room.y;
        EXPECT_FALSE(isCovered) << across << " " << now[i].text.toStdString();
      }
      page.Undo();
    }
  }
}

TEST(PictureWrap, NeedsObjectsThatOverlap) {
  Page page;
  EditStep step(page);
  auto frame = std::make_unique<CTextObject>();
  frame->m_rect = {100, 100, 400, 300};
  const ObjectId text = step.Add(std::move(frame)).m_id;
  auto shape = std::make_unique<CDrawObject>();
  shape->m_rect = {500, 120, 600, 160};
  const ObjectId beside = step.Add(std::move(shape)).m_id;
  step.Select(Selection{{text, beside}, text});
  step.Commit();
  EXPECT_FALSE(CanWrapAroundPicture(page));
}
