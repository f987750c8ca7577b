#include <gtest/gtest.h>

#include "objects/base/ExtrudeMesh.h"
#include "objects/connector/Connector.h"
#include "objects/table/TableObject.h"
#include "objects/text/CaretPlaces.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"

namespace {

std::unique_ptr<CTextObject> Frame(const QString& text) {
  auto frame = std::make_unique<CTextObject>();
  static_cast<LetterStyle&>(*frame) = {};
  frame->m_rect = {50, 20, 250, 120};
  frame->m_text = text;
  return frame;
}

}  // namespace

// Whatever turns, bends or fills a text: a click on the caret's place leads back there.
TEST(CaretPlaces, AreFoundWhereTheyStand) {
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  const QString words = "Some words that go on\r\n\r\nin another line";
  objects.push_back(Frame(words));
  objects.push_back(Frame(words));
  objects.back()->m_rotation = 30;
  auto justified = Frame(words);
  justified->m_alignment = ParagraphAlign::Justify;
  justified->m_dropCapLines = 2;
  justified->m_listOn = true;
  justified->m_listKind = ListKind::Numbers;
  objects.push_back(std::move(justified));
  auto arc = Frame("Round the\r\ncircle");
  arc->m_textMode = TextMode::ArcText;
  arc->m_arcKind = ArcKind::ArcClockwise;
  arc->CorrectValues();
  objects.push_back(std::move(arc));
  auto upright = Frame(QString::fromUtf8("日本 text 語の文章"));
  upright->m_vertical = true;
  objects.push_back(std::move(upright));
  auto art = std::make_unique<CTextArtObject>();
  art->m_text = "ARCH";
  art->m_textArtStyle = TextArtStyle::Envelope;
  art->m_textArtSubStyle = 21;
  art->m_rotation = 20;
  art->CorrectValues();
  objects.push_back(std::move(art));
  const std::array line{Point{0, 0}, Point{200, 100}};
  auto label = std::make_unique<CConnector>(ConnectorKind{104}, line);
  label->m_labelText = "label";
  objects.push_back(std::move(label));
  auto table = std::make_unique<CTableObject>(TableShape::kPlainTable, 2, 2, Rect{0, 0, 200, 100});
  table->Cell(0, 0).text = "a cell with two lines";
  objects.push_back(std::move(table));

  for (const auto& object : objects) {
    const ObjectText text = object->Texts().front();
    const CaretPlaces places(object->PlaceText(text.id));
    int found = 0, asked = 0;
    for (qsizetype at = 0; at <= text.words.size(); ++at) {
      const VectorPath caret = places.CaretAt({at});
      ASSERT_FALSE(caret.IsEmpty()) << at;
      ++asked;
      found += std::abs(places.NearestTo(caret.Bounds().Centre()).position - at) <= 1;
    }
    EXPECT_GE(found, asked - 1) << static_cast<int>(object->m_objectKind);
    EXPECT_FALSE(places.AreaOf(0, 3).IsEmpty());
  }
}

TEST(CaretPlaces, FollowTheLinesOfThePage) {
  const auto frame = Frame("one two three four five six seven eight nine\r\nten");
  const CaretPlaces places(frame->PlaceText({}));
  std::optional<float> goal;
  using Way = CaretPlaces::Way;
  const CaretPlaces::Place second = places.StepFrom({4}, Way::Down, goal).to;
  EXPECT_GT(second.position, 20);
  EXPECT_EQ(places.LineStart(second).position, places.LineEnd({4}).position + 1);
  EXPECT_EQ(places.StepFrom(second, Way::Up, goal).to.position, 4);
  EXPECT_EQ(places.StepFrom({0}, Way::Up, goal).kind, CaretPlaces::Step::Kind::Stay);
  EXPECT_EQ(places.LineEnd({frame->m_text.size()}).position, frame->m_text.size());
}

// A line's end is two characters there, and one blank between the letters.
TEST(CaretPlaces, MarkTheLinesOfAnArc) {
  const auto arc = Frame("Round the\r\ncircle");
  arc->m_textMode = TextMode::ArcText;
  arc->m_arcKind = ArcKind::ArcClockwise;
  arc->CorrectValues();
  const VectorPath marked = CaretPlaces(arc->PlaceText({})).AreaOf(0, arc->m_text.size());
  const CaretPlaces places(arc->PlaceText({}));
  for (const qsizetype inside : {4, 10, 14})
    EXPECT_TRUE(marked.Bounds().Contains(places.CaretAt({inside}).Bounds().Centre())) << inside;
}

// The place behind the last letter of a line is also that before the next one.
TEST(CaretPlaces, EndLinesThatBreakWithoutBlank) {
  const auto frame = Frame(QString(40, QChar(0x65E5)));
  const CaretPlaces places(frame->PlaceText({}));
  const CaretPlaces::Place end = places.LineEnd({2}), start{end.position};
  EXPECT_TRUE(end.endsLine);
  EXPECT_EQ(places.LineStart(end).position, 0);
  EXPECT_EQ(places.LineStart(start), start);
  const RectF atEnd = places.CaretAt(end).Bounds(), atStart = places.CaretAt(start).Bounds();
  EXPECT_GT(atEnd.x, atStart.x + 100);
  EXPECT_LT(atEnd.y, atStart.y);
  EXPECT_EQ(places.NearestTo(atEnd.Centre()), end);
  EXPECT_EQ(places.NearestTo(atStart.Centre()), start);
}

TEST(CaretPlaces, FollowLettersThatRunBothWays) {
  const auto frame = Frame(QString::fromUtf8("abc שלום"));
  const CaretPlaces places(frame->PlaceText({}));
  const auto x = [&](qsizetype at) { return places.CaretAt({at}).Bounds().x; };
  EXPECT_LT(x(0), x(3));
  // Behind the last letter, where the next one will appear.
  EXPECT_LT(x(8), x(5));
  std::optional<float> goal;
  // Keys move the way they point.
  const CaretPlaces::Step left = places.StepFrom({6}, CaretPlaces::Way::Left, goal);
  EXPECT_EQ(left.to.position, 7);
  // Marked in pieces: two letters of each word.
  EXPECT_EQ(places.AreaOf(1, 6).FigureCount(), 2);
}

TEST(CaretPlaces, StandBehindLettersOfSeveralSigns) {
  for (const QString& letter : {QString("e\u0301"), QString::fromUtf8("\U0001F600")}) {
    const auto frame = Frame(letter + u'b');
    const CaretPlaces places(frame->PlaceText({}));
    const auto x = [&](qsizetype at) { return places.CaretAt({at}).Bounds().x; };
    EXPECT_LT(x(0) + 4, x(letter.size()));
    EXPECT_LT(x(letter.size()) + 4, x(letter.size() + 1));
  }
}

TEST(CaretPlaces, StandOnTheFrontOfSolidLetters) {
  CTextArtObject art;
  art.m_text = "SOLID";
  art.m_fillOn = true;
  art.m_threeDMode = ThreeDMode::Extrusion;
  art.m_threeDDepth = 80;
  art.m_extrudeAngleY = 40;
  art.CorrectValues();
  const std::shared_ptr<const ExtrudeMesh> solid = art.ExtrusionMesh();
  ASSERT_TRUE(solid);
  const RectF front = solid->Project().front().Bounds();
  const RectF letters = CaretPlaces(art.PlaceText({})).AreaOf(0, 5).Bounds();
  EXPECT_NEAR(letters.x, front.x, 15);
  EXPECT_NEAR(letters.Right(), front.Right(), 15);
  EXPECT_TRUE(letters.Inflated(1, 1).Contains(front.Centre()));
}

TEST(CaretPlaces, StandOnTheFrontOfSteppedLetters) {
  CTextArtObject art;
  art.m_text = "STEPS";
  art.m_fillOn = true;
  art.CorrectValues();
  const RectF flat = CaretPlaces(art.PlaceText({})).AreaOf(0, 5).Bounds();
  art.m_threeDMode = ThreeDMode::SteppedBlend;
  art.m_threeDDepth = 30;
  art.CorrectValues();
  // Each step lies a unit higher than the one before.
  const RectF front = CaretPlaces(art.PlaceText({})).AreaOf(0, 5).Bounds();
  EXPECT_NEAR(front.x, flat.x, 0.01);
  EXPECT_NEAR(front.y, flat.y - 29, 0.01);
}
