#include <gtest/gtest.h>

#include "document/records/StoredPlace.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/symbol/SymbolObject.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"
#include "platform/About.h"

namespace {

constexpr Rect kFrame{100, 100, 180, 140}, kGroup{50, 60, 350, 260};

VectorPath Triangle(PointF corner) {
  VectorPath path;
  path.AddPolygon(std::array{corner, corner + PointF{80, 10}, corner + PointF{20, 40}});
  return path;
}

std::unique_ptr<CDiagramObject> MakeText() {
  auto text = std::make_unique<CTextObject>();
  text->m_rect = kFrame;
  return text;
}

std::unique_ptr<CDiagramObject> MakeArt() {
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = QStringLiteral("Art");
  art->m_fontSize = 30;
  art->m_rect = kFrame;
  art->CorrectValues();
  return art;
}

VectorPath SeenOutline(const CDiagramObject& object) {
  VectorPath outline = object.BuildOutlinePath();
  outline.Translate(object.Origin().x, object.Origin().y);
  return outline;
}

void ExpectNear(const VectorPath& seen, const VectorPath& expected, float reach) {
  ASSERT_EQ(seen.PointCount(), expected.PointCount());
  for (int i = 0; i < seen.PointCount(); ++i)
    EXPECT_LT(Distance(seen.Points()[i], expected.Points()[i]), reach) << i;
}

struct Case {
  const char* name;
  std::function<std::unique_ptr<CDiagramObject>()> make;
  // About which its record turns and mirrors it; none for the middle of what it covers by then.
  std::optional<PointF> turnMiddle;
  std::optional<PointF> flipMiddle = {};
  bool isGrouped = false;
  bool isMirroredFirst = false;
};

const std::vector<Case> kCases{
    {"shape", [] { return std::make_unique<CDrawObject>(ShapeIdentity{}, kFrame); }, PointF{140, 120},
     PointF{140, 120}},
    {"grouped shape", [] { return std::make_unique<CDrawObject>(ShapeIdentity{}, kFrame); }, PointF{200, 160},
     PointF{140, 120}, true},
    {"curve",
     [] {
       return std::make_unique<CCurveObject>(Triangle({100, 100}));
     },
     PointF{140, 120}},
    {"grouped curve",
     [] {
       return std::make_unique<CCurveObject>(Triangle({100, 100}));
     },
     PointF{200, 160},
     {},
     true},
    {"symbol",
     [] {
       return std::make_unique<CSymbolObject>(Triangle({}), Point{100, 100});
     },
     PointF{140, 120},
     {},
     false,
     true},
    {"text", MakeText, PointF{100, 140}},
};

}  // namespace

// Documents of older versions look as they did.
TEST(StoredPlace, TurnsAndMirrorsAsRecordsDo) {
  for (const Case& row : kCases) {
    const bool canFlip = !kReadableKinds.Has(row.make()->m_objectKind);
    for (const bool isFlipped : {false, canFlip}) {
      SCOPED_TRACE(std::string(row.name) + (isFlipped ? " mirrored" : ""));
      const std::unique_ptr<CDiagramObject> object = row.make();
      VectorPath expected = SeenOutline(*object);
      const QTransform turn = About(*row.turnMiddle, QTransform().rotate(30));
      const auto flip = [&] {
        const PointF middle = row.flipMiddle.value_or(expected.Bounds().Centre());
        if (isFlipped) expected.Transform(About(middle, QTransform::fromScale(-1, 1)));
      };
      if (row.isMirroredFirst) flip();
      expected.Transform(turn);
      if (!row.isMirroredFirst) flip();

      object->m_rotation = 30;
      object->m_flipHorizontal = isFlipped;
      object->m_boundsOverride = row.isGrouped;
      if (row.isGrouped) object->m_boundsOverrideRect = kGroup;
      TakeStoredPlace(*object);
      ExpectNear(SeenOutline(*object), expected, 0.01f);
      EXPECT_EQ(object->m_boundsOverrideRect, Rect());
      EXPECT_EQ(object->m_groupName.isEmpty(), !row.isGrouped);
      // What others read of the record lies there, too, in whole units.
      const std::unique_ptr<CDiagramObject> stored = AsStored(*object, StoredGroups({}));
      TakeStoredPlace(*stored);
      ExpectNear(SeenOutline(*stored), expected, 0.75f);
    }
  }
}

// Corners of text art were pulled after it was turned.
TEST(StoredPlace, KeepsTheFormOfWhatWasTurnedBeforeItsCornersWerePulled) {
  const std::unique_ptr<CDiagramObject> art = MakeArt();
  VectorPath expected = SeenOutline(*art);
  const RectF frame = ToFloat(art->m_rect);
  expected.Transform(About(frame.Centre(), QTransform().rotate(30)));
  art->m_cornerMode = CornerMode::Perspective;
  art->m_cornerHandles[1] += {20, -10};
  const auto& [topLeft, topRight, bottomLeft, bottomRight] = art->m_cornerHandles;
  expected.Warp(frame, topLeft, topRight, bottomLeft, bottomRight);
  art->m_rotation = 30;
  TakeStoredPlace(*art);
  const RectF seen = SeenOutline(*art).Bounds(), box = expected.Bounds();
  EXPECT_NEAR(seen.x, box.x, 1);
  EXPECT_NEAR(seen.y, box.y, 1);
  EXPECT_NEAR(seen.Right(), box.Right(), 1);
  EXPECT_NEAR(seen.Bottom(), box.Bottom(), 1);
}

TEST(StoredPlace, RowsOfTurnedCopiesStayLevel) {
  CDrawObject box({}, kFrame);
  box.m_rotation = 90;
  box.m_repeatKind = RepeatKind::HorizontalLine;
  box.m_repeatTiles = 2;
  TakeStoredPlace(box);
  const RectF seen = box.BuildOutlinePath().Bounds();
  EXPECT_FLOAT_EQ(seen.width, 3 * 40);
  EXPECT_FLOAT_EQ(seen.height, 80);
}
