#include <gtest/gtest.h>

#include "document/editing/Placing.h"
#include "interchange/dxf/DxfLabels.h"
#include "interchange/dxf/DxfReader.h"
#include "interchange/dxf/DxfText.h"
#include "objects/base/PatternCells.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/TextObject.h"
#include "platform/Measure.h"

namespace {

// Codes and values in one line, parted by bars.
QByteArray Lines(QByteArray text) { return text.replace('|', '\n') + '\n'; }

QByteArray Drawing(const QByteArray& entities, const QByteArray& before = "") {
  return Lines(before.isEmpty() ? "999|made by hand" : before) +
         Lines("0|SECTION|2|ENTITIES|" + entities + "|0|ENDSEC|0|EOF");
}

const QByteArray kTables =
    "0|SECTION|2|TABLES|0|TABLE|2|LAYER|0|LAYER|2|WALLS|70|0|62|5|6|DASHED|370|50|0|LAYER|2|OFF|62|-3|0|"
    "ENDTAB|0|"
    "ENDSEC|0|SECTION|2|BLOCKS|0|BLOCK|2|DOOR|10|1|20|0|0|LINE|8|0|10|1|20|0|11|1|21|10|0|INSERT|2|DOOR|0|"
    "ENDBLK|"
    "0|ENDSEC";

// On a page that has so much room within its margins; places count from there.
ReadDrawing ReadInto(const QByteArray& file, QSizeF room) {
  ReadDrawing drawing = ReadDxf(file, room + QSizeF(2 * kPageMargin, 2 * kPageMargin));
  for (const auto& object : drawing.objects) object->MoveBy(-kPageMargin, -kPageMargin);
  return drawing;
}

}  // namespace

TEST(DxfReader, FitsThePageWithItsTopUp) {
  const ReadDrawing drawing =
      ReadInto(Drawing("0|LWPOLYLINE|8|WALLS|90|3|70|1|10|500|20|100|10|700|20|100|10|500|20|"
                       "200|0|LINE|8|OFF|10|0|20|0|11|9000|21|9",
                       kTables),
               {400, 400});
  ASSERT_EQ(drawing.objects.size(), 1u);
  const auto& walls = static_cast<const CCurveObject&>(*drawing.objects[0]);
  EXPECT_EQ(walls.PagePoints(), (std::vector<PointF>{{0, 300}, {400, 300}, {0, 100}}));
  EXPECT_TRUE(walls.m_closed);
  EXPECT_EQ(walls.m_outlineColor, MakeColorRef(0, 0, 255));
  EXPECT_NEAR(walls.m_outlineWidth, 1.89, 0.01);
  EXPECT_EQ(walls.m_dashStyle, 5);
  EXPECT_EQ(drawing.layers, (QStringList{"", "WALLS"}));
  EXPECT_EQ(walls.m_layerIndex, 1);
  EXPECT_EQ(drawing.notes.Sentences(),
            (QStringList{"Hidden in the drawing, so left out: OFF.",
                         "Fitted to the page, as the drawing doesn't tell its unit."}));
}

TEST(DxfReader, PlacesBlocksWhereTheyAreShown) {
  // Turned by a quarter and twice as large; a block inside itself ends somewhere.
  const ReadDrawing drawing = ReadInto(
      Drawing("0|LINE|10|0|20|0|11|100|21|100|0|INSERT|8|WALLS|2|DOOR|10|50|20|50|41|2|42|2|50|90", kTables),
      {100, 100});
  ASSERT_GE(drawing.objects.size(), 2u);
  const auto& door = static_cast<const CCurveObject&>(*drawing.objects[1]);
  ASSERT_EQ(door.PointCount(), 2);
  EXPECT_LT(Distance(door.PagePoints()[0], {50, 50}), 0.01f);
  EXPECT_LT(Distance(door.PagePoints()[1], {30, 50}), 0.01f);
  EXPECT_EQ(door.m_outlineColor, MakeColorRef(0, 0, 255));
}

TEST(DxfReader, ReadsCurvesAndTexts) {
  const ReadDrawing drawing = ReadInto(
      Drawing(
          "0|LINE|10|0|20|0|11|100|21|100|0|ARC|10|50|20|50|40|20|50|0|51|90|0|LWPOLYLINE|90|2|10|0|20|50|"
          "42|1|10|20|20|50|0|SPLINE|71|3|40|0|40|0|40|0|40|0|40|1|40|1|40|1|40|1|10|0|20|0|10|0|20|30|10|"
          "30|20|30|10|30|20|0|0|MTEXT|10|50|20|50|40|9|1|{\\fArial;Living}\\Proom"),
      {100, 100});
  ASSERT_EQ(drawing.objects.size(), 5u);
  const auto boundsOf = [&](size_t i) { return drawing.objects[i]->BuildOutlinePath().Bounds(); };
  const auto frameOf = [&](size_t i) {
    return boundsOf(i).MovedBy(drawing.objects[i]->Origin().x, drawing.objects[i]->Origin().y);
  };
  const auto expectNear = [](const RectF& a, const RectF& b) {
    for (const auto side : {&RectF::x, &RectF::y, &RectF::width, &RectF::height})
      EXPECT_NEAR(a.*side, b.*side, 0.1);
  };
  expectNear(frameOf(1), {50, 30, 20, 20});
  // A half circle below its ends, as it runs counter-clockwise.
  expectNear(frameOf(2), {0, 50, 20, 10});
  expectNear(frameOf(3), {0, 77.5, 30, 22.5});
  EXPECT_EQ(static_cast<const CTextObject&>(*drawing.objects[4]).m_text, "Living\r\nroom");
}

TEST(DxfReader, FillsThePageWithWhatTheHeaderSays) {
  const auto endOfLine = [](const char* most) {
    const QByteArray header =
        QByteArray("0|SECTION|2|HEADER|9|$EXTMIN|10|100|20|50|30|0|9|$EXTMAX|10|") + most + "|30|0|0|ENDSEC";
    const ReadDrawing drawing = ReadInto(Drawing("0|LINE|10|100|20|50|11|200|21|100", header), {400, 300});
    return static_cast<const CCurveObject&>(*drawing.objects.front()).PagePoints().back();
  };
  EXPECT_EQ(endOfLine("300|20|150"), (PointF{200, 150}));
  // Too small for what the drawing holds, and endless.
  EXPECT_EQ(endOfLine("150|20|150"), (PointF{400, 50}));
  EXPECT_EQ(endOfLine("1e20|20|1e20"), (PointF{400, 50}));
}

TEST(DxfReader, KeepsTheSizeThatThePageHasRoomFor) {
  struct Case {
    const char* unit;
    int scale;
    double length;
    const char* said;
  };
  // Of a line of 5 units.
  const Case kCases[] = {{"5", 1, 5 * 96 / 2.54, ""},
                         {"1", 2, 240, ""},
                         {"6", 50, 0.1 * 96 / 0.0254, ""},
                         {"6", 1, 800, "Made 24 times smaller to fit the page."},
                         {"4", 100, 800, "Made 4233 times larger to fit the page."}};
  const Measure before = Measure::Current();
  for (const Case& test : kCases) {
    Measure::SetCurrent({MeasuringUnit::Pixel, test.scale});
    const ReadDrawing drawing =
        ReadInto(Drawing("0|LINE|10|7|20|7|11|12|21|7",
                         QByteArray("0|SECTION|2|HEADER|9|$INSUNITS|70|") + test.unit + "|0|ENDSEC"),
                 {800, 600});
    const auto points = static_cast<const CCurveObject&>(*drawing.objects.front()).PagePoints();
    EXPECT_NEAR(Distance(points.front(), points.back()), test.length, 0.1) << test.unit;
    EXPECT_EQ(drawing.notes.Sentences().join(u' '), test.said);
  }
  Measure::SetCurrent(before);
}

TEST(DxfReader, KeepsOrderAndLayersOfTexts) {
  const ReadDrawing drawing = ReadInto(
      Drawing("0|TEXT|8|WALLS|40|5|1|a|0|LINE|8|0|11|9|21|9|0|TEXT|8|NEW|40|5|1|b|0|LINE|8|WALLS|11|9|21|9",
              kTables),
      {100, 100});
  std::vector<std::pair<ObjectKind, int>> found;
  for (const auto& object : drawing.objects) found.emplace_back(object->m_objectKind, object->m_layerIndex);
  using enum ObjectKind;
  EXPECT_EQ(found, (std::vector<std::pair<ObjectKind, int>>{{Text, 1}, {Curve, 0}, {Text, 0}, {Curve, 1}}));
}

TEST(DxfText, ReadsWordsAmongCodes) {
  const std::pair<const char*, const char*> kTexts[] = {
      {"\\C1Red\\C256; and black", "Red and black"},
      {"{\\fArial|b0|i0|c0|p34;Living} room", "Living room"},
      {"{\\H0.7x;\\C3;20 m\\S2^ ;}", "20 m\u00B2"},
      {"a\\Pb\\~c\\\\d\\{e\\}", "a\nb c\\d{e}"},
      {"\\pi0,l4,t4;\\A1;\\W0.8;x", "x"},
      {"\\U+20AC 5 %%p 1%%d", "\u20AC 5 \u00B1 1\u00B0"},
      {"\\S1/2;", "1/2"},
      {"\\", "\\"},
  };
  for (const auto& [codes, words] : kTexts)
    EXPECT_EQ(DxfParagraphWords({"MTEXT", {{1, QString::fromUtf8(codes)}}}).text, QString::fromUtf8(words))
        << codes;
  const DxfWords bold = DxfParagraphWords({"MTEXT", {{1, "{\\fVerdana|b1|i0;All}"}}});
  EXPECT_EQ(bold.font->face, "Verdana");
  EXPECT_TRUE(bold.font->bold);
  EXPECT_EQ(DxfFontOf("TIMES_ITALIC", {}), (Font{.face = "Times New Roman", .italic = true}));
}

TEST(DxfText, StaysReadableInMirroredBlocks) {
  const DxfLabel label{.text = "LATHE", .height = 10, .at = {5, 7}};
  const DxfLabel sideways = PlacedLabel(label, QTransform::fromScale(-2, 2));
  EXPECT_EQ(sideways.way, QPointF(1, 0));
  EXPECT_EQ(sideways.align, TextAlign::Far);
  EXPECT_EQ(sideways.at, QPointF(-10, 14));
  const DxfLabel down = PlacedLabel(label, QTransform::fromScale(2, -2));
  EXPECT_EQ(down.way, QPointF(1, 0));
  EXPECT_EQ(down.align, TextAlign::Near);
  EXPECT_EQ(down.at, QPointF(10, -34));
}

TEST(DxfReader, KeepsParagraphsStraightAndWithinTheirWidth) {
  // Behind code 101 the same codes mean something else.
  const ReadDrawing drawing = ReadInto(
      Drawing("0|LINE|10|0|20|0|11|1000|21|1000|0|MTEXT|10|100|20|900|40|20|41|200|71|1|1|one two three four "
              "five six seven|101|Embedded Object|10|0.3|20|0.9|11|0.3|21|0.9|40|7"),
      {1000, 1000});
  ASSERT_EQ(drawing.objects.size(), 2u);
  const auto& text = static_cast<const CTextObject&>(*drawing.objects[1]);
  EXPECT_EQ(text.m_rotation, 0);
  EXPECT_EQ(text.m_fontSize, 28);
  EXPECT_NEAR(text.m_rect.left, 100, 6);
  EXPECT_NEAR(text.m_rect.Width(), 210, 10);
  EXPECT_GT(text.m_rect.Height(), 60);
}

TEST(DxfReader, KeepsShapesWidthsHatchesAndDimensions) {
  const ReadDrawing drawing = ReadInto(
      Drawing(
          "0|LINE|10|0|20|0|11|1000|21|1000|0|CIRCLE|10|500|20|500|40|50.2|0|LWPOLYLINE|90|4|70|1|43|8|"
          "10|100|20|100|10|300|20|100|10|300|20|200|10|100|20|200|0|LWPOLYLINE|90|2|10|0|20|20|40|0|41|"
          "30|10|100|20|20|0|HATCH|62|1|70|0|91|1|92|2|72|0|73|1|93|3|10|0|20|0|10|90|20|0|10|0|20|90|97|"
          "0|75|0|76|1|52|0|78|1|53|45|43|0|44|0|45|1|46|1|79|0|0|DIMENSION|70|0|10|0|20|300|13|0|23|250|"
          "14|400|24|250|50|0|0|ATTDEF|10|500|20|700|40|20|1|Door|0|3DFACE|10|1|0|POLYLINE|70|16|0|SEQEND"),
      {1000, 1000});
  ASSERT_EQ(drawing.objects.size(), 7u);
  EXPECT_EQ(drawing.objects[1]->m_objectKind, ObjectKind::Shape);
  const auto& wall = static_cast<const CDrawObject&>(*drawing.objects[2]);
  EXPECT_EQ(wall.m_rect, (Rect{100, 800, 300, 900}));
  EXPECT_EQ(wall.m_outlineWidth, 8);
  EXPECT_TRUE(drawing.objects[3]->m_fillOn && drawing.objects[3]->m_noOutline);
  const CDiagramObject& hatch = *drawing.objects[4];
  EXPECT_EQ(hatch.m_fillKind, FillKind::Pattern);
  EXPECT_EQ(hatch.m_patternKind, 3);
  EXPECT_EQ(hatch.m_secondColor, MakeColorRef(255, 0, 0));
  EXPECT_EQ(hatch.m_innerColor, kNoGround);
  const auto& dimension = static_cast<const CConnector&>(*drawing.objects[5]);
  EXPECT_EQ(dimension.ShownLabel(), "400");
  EXPECT_EQ(static_cast<const CTextObject&>(*drawing.objects[6]).m_text, "Door");
  EXPECT_EQ(drawing.notes.LeftOut(), "2 figures");
}

TEST(DxfReader, RefusesOrBoundsDamagedFiles) {
  EXPECT_NE(ReadDxf("", {100, 100}).error, QString());
  EXPECT_NE(ReadDxf("<svg/>", {100, 100}).error, QString());
  EXPECT_TRUE(ReadDxf(Drawing(""), {100, 100}).objects.empty());
  const QByteArray whole = Drawing(
      "0|HATCH|70|1|91|99999999|92|1|93|2000000000|72|2|10|nan|20|1e308|40|-1|50|1e300|51|0|73|0|0|SPLINE|71|"
      "3|40|0|"
      "10|1|20|1|0|INSERT|2|DOOR|70|2|71|-7|41|1e300|42|0|0|ELLIPSE|10|1e308|20|-1e308|11|1|21|1|40|"
      "1e9|0|TEXT|40|1e30|1|a|50|1e99|0|MTEXT|71|-5|40|0|1|\\",
      kTables);
  for (qsizetype length = 0; length <= whole.size(); length += 5) ReadDxf(whole.left(length), {100, 100});
  ReadDxf(whole, {0, 0});
  EXPECT_NE(ReadDxf("Some Binary DXF\r\n\x1A", {100, 100}).error, QString());
  // A hatch of a few lines that claims billions of corners.
  ReadDxf(Drawing("0|HATCH|91|2000000000|92|2|72|0|73|1|93|2000000000|10|1|20|1"), {100, 100});
  // Angles and corners that no whole number holds.
  ReadDxf(Drawing("0|HATCH|70|0|91|0|78|1|53|1e12|0|LWPOLYLINE|90|2|10|-1e308|20|0|42|1|10|1e308|20|0"),
          {100, 100});
  // Endless copies of nothing, and blocks in blocks.
  ReadDxf(
      Drawing("0|INSERT|2|EMPTY|70|30000|71|30000", "0|SECTION|2|BLOCKS|0|BLOCK|2|EMPTY|0|ENDBLK|0|ENDSEC"),
      {100, 100});
  QByteArray blocks = "0|SECTION|2|BLOCKS|0|BLOCK|2|B0|0|LINE|11|1|0|ENDBLK";
  for (int i = 1; i < 15; ++i)
    blocks += "|0|BLOCK|2|B" + QByteArray::number(i) +
              ("|0|INSERT|2|B" + QByteArray::number(i - 1)).repeated(10) + "|0|ENDBLK";
  EXPECT_EQ(ReadDxf(Drawing("0|INSERT|2|B14", blocks + "|0|ENDSEC"), {100, 100}).notes.LeftOut(),
            "the rest of a drawing that is too large");
  // So are long words, repeated.
  blocks.replace("0|LINE|11|1", "0|TEXT|40|3|1|" + QByteArray("words ").repeated(2000));
  EXPECT_LE(ReadDxf(Drawing("0|INSERT|2|B14", blocks + "|0|ENDSEC"), {100, 100}).objects.size(), 1000u);
  // A few lines that ask for millions of doors.
  EXPECT_LE(
      ReadDxf(Drawing("0|INSERT|2|DOOR|70|2000000000|71|2000000000", kTables), {100, 100}).objects.size(),
      100000u);
}
