#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/NativeFile.h"
#include "document/Selecting.h"
#include "document/editing/Copying.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/TextEditing.h"
#include "objects/image/ImageObject.h"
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
  ASSERT_EQ(frame().m_pictures.size(), 1u);
  EXPECT_EQ(frame().m_pictures.front().picture, objects[2]->m_id);
  const ObjectId moved = objects[2]->m_id;
  {
    EditStep step(again);
    step.Modify(moved).MoveResizeTo({160, 130, 260, 230});
    step.Commit();
  }
  EXPECT_EQ(frame().m_pictures.front().rect, (Rect{160, 130, 260, 230}));
  {
    EditStep step(again);
    step.Remove(moved);
    step.Commit();
  }
  EXPECT_TRUE(frame().m_pictures.empty());
  again.Undo();
  EXPECT_EQ(frame().m_pictures.front().mode, PictureWrapMode::MiddleLeft);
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

// Each picture has its side and its room, and so has a group: a photo with its caption.
TEST(PictureWrap, LeavesRoomForEachOfSeveral) {
  Page page;
  ObjectId text, photo, logo, caption;
  {
    EditStep step(page);
    auto frame = std::make_unique<CTextObject>();
    frame->m_rect = {100, 100, 500, 400};
    frame->m_text = QStringLiteral("and words ").repeated(100);
    text = step.Add(std::move(frame)).m_id;
    const auto add = [&](const Rect& rect) {
      return step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, rect)).m_id;
    };
    photo = add({110, 150, 200, 220});
    caption = add({110, 240, 210, 260});
    logo = add({400, 150, 480, 200});
    step.Select(Selection{{photo, caption}, photo});
    step.Commit();
  }
  GroupSelection(page);
  const auto wrap = [&](const QSet<ObjectId>& pictures, PictureWrapMode mode) {
    page.Select(Selection{QSet<ObjectId>{text} | pictures, text});
    EXPECT_TRUE(CanWrapAroundPicture(page));
    WrapTextAroundPicture(page, mode);
  };
  const auto rooms = [](const CDiagramObject& object) {
    std::vector<std::pair<PictureWrapMode, Rect>> all;
    for (const PictureRoom& room : static_cast<const CTextObject&>(object).m_pictures)
      all.emplace_back(room.mode, room.rect);
    return all;
  };
  using enum PictureWrapMode;
  wrap({photo, caption}, MiddleLeft);
  wrap({logo}, MiddleRight);
  std::vector<std::pair<PictureWrapMode, Rect>> expected{{MiddleLeft, {110, 150, 210, 260}},
                                                         {MiddleLeft, {110, 150, 210, 260}},
                                                         {MiddleRight, {400, 150, 480, 200}}};
  EXPECT_EQ(rooms(*page.Find(text)), expected);

  // In a file and among copies, too.
  DocumentContents contents;
  contents.pages.push_back({page.SharedState(), {}});
  const ReadResult read = ReadDocument(WriteDocument(contents));
  const PageState& again = *read.contents.pages.at(0).state;
  EXPECT_EQ(rooms(*again.Objects().front()), expected);
  EXPECT_EQ(again.Objects().front()->JoinedObjects().at(2), again.Objects().back()->m_id);
  const std::vector<ObjectPtr> some{page.State().Objects().front(), page.State().Objects().back()};
  const std::unique_ptr<CDiagramObject> copy = std::move(CopiesOf(some).front());
  EXPECT_EQ(rooms(*copy), std::vector(1, expected.back()));

  // The whole group goes to the corner, and each picture changes only its own room.
  wrap({photo, caption}, UpperLeft);
  EXPECT_EQ(page.Find(caption)->m_rect, (Rect{100, 190, 200, 210}));
  {
    EditStep step(page);
    step.Modify(logo).MoveBy(0, 20);
    step.Commit();
  }
  expected = {{MiddleRight, {400, 170, 480, 220}},
              {UpperLeft, {100, 100, 200, 210}},
              {UpperLeft, {100, 100, 200, 210}}};
  EXPECT_EQ(rooms(*page.Find(text)), expected);
  page.Select(Selection{{text, logo}, text});
  StopPictureWrap(page);
  expected.erase(expected.begin());
  EXPECT_EQ(rooms(*page.Find(text)), expected);
  page.Select(Selection{{text}, text});
  StopPictureWrap(page);
  EXPECT_TRUE(rooms(*page.Find(text)).empty());
}

TEST(PictureWrap, MakesRoomForABorderAndALaterCaption) {
  Page page;
  ObjectId text, photo, caption;
  {
    EditStep step(page);
    const auto add = [&](std::unique_ptr<CDiagramObject> object, const Rect& rect) {
      object->m_rect = rect;
      return step.Add(std::move(object)).m_id;
    };
    photo = add(std::make_unique<CImageObject>(), {110, 150, 200, 220});
    caption = add(std::make_unique<CDrawObject>(), {110, 250, 210, 270});
    auto frame = std::make_unique<CTextObject>();
    frame->m_text = QStringLiteral("and words ").repeated(100);
    text = add(std::move(frame), {100, 100, 500, 400});
    step.Select(Selection{{text, photo}, text});
    step.Commit();
  }
  WrapTextAroundPicture(page, PictureWrapMode::MiddleLeft);
  const auto room = [&] { return static_cast<const CTextObject*>(page.Find(text))->m_pictures.front().rect; };
  {
    EditStep step(page);
    auto& image = step.Modify<CImageObject>(photo);
    image.m_borderStyle = BorderStyle::Mat;
    image.m_outlineWidth = 20;
    step.Commit();
  }
  EXPECT_EQ(room(), (Rect{90, 130, 220, 240}));
  // A click there means the picture, though the text lies above it and is selected.
  EXPECT_EQ(FindObjectAt(page.State(), {150, 180}, 0, {text})->m_id, photo);

  page.Select(Selection{{photo, caption}, photo});
  GroupSelection(page);
  EXPECT_EQ(room(), (Rect{90, 130, 220, 270}));
  {
    EditStep step(page);
    step.Modify(caption).m_rect.bottom = 290;
    step.Commit();
  }
  EXPECT_EQ(room(), (Rect{90, 130, 220, 290}));
}

// At their old side they had no room: the lines beside the picture stayed empty.
TEST(PictureWrap, GoesOnAtTheOtherSideOfAPictureThatIsBroughtThere) {
  Page page;
  ObjectId text, picture;
  {
    EditStep step(page);
    auto frame = std::make_unique<CTextObject>();
    frame->m_rect = {100, 100, 500, 400};
    text = step.Add(std::move(frame)).m_id;
    picture = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{380, 150, 480, 220})).m_id;
    step.Select(Selection{{text, picture}, text});
    step.Commit();
  }
  WrapTextAroundPicture(page, PictureWrapMode::MiddleRight);
  const auto mode = [&] { return static_cast<const CTextObject*>(page.Find(text))->m_pictures.front().mode; };
  const auto move = [&](const std::vector<ObjectPtr>& objects, int across) {
    EditStep step(page);
    MoveObjects(step, objects, across, 0);
    step.Commit();
  };
  const auto moveAlone = [&](int across) { move({page.State().Objects().back()}, across); };
  move(page.State().Objects(), -300);
  EXPECT_EQ(mode(), PictureWrapMode::MiddleRight);
  moveAlone(-260);
  EXPECT_EQ(mode(), PictureWrapMode::MiddleLeft);
  page.Undo();
  EXPECT_EQ(mode(), PictureWrapMode::MiddleRight);
  for (int i = 0; i < 260; ++i) moveAlone(-1);
  EXPECT_EQ(mode(), PictureWrapMode::MiddleLeft);
  {
    EditStep step(page);
    MirrorObjects(step, page.State().Objects(), true);
    step.Commit();
  }
  EXPECT_EQ(mode(), PictureWrapMode::MiddleRight);
  // What is chosen stays, though it leaves the narrow side.
  WrapTextAroundPicture(page, PictureWrapMode::MiddleLeft);
  moveAlone(5);
  EXPECT_EQ(mode(), PictureWrapMode::MiddleLeft);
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
