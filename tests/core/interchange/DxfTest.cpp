#include <gtest/gtest.h>

#include "interchange/dxf/DxfReader.h"
#include "objects/curve/CurveObject.h"
#include "objects/text/TextObject.h"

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

}  // namespace

TEST(DxfReader, FitsThePageWithItsTopUp) {
  const ReadDrawing drawing =
      ReadDxf(Drawing("0|LWPOLYLINE|8|WALLS|90|3|70|1|10|500|20|100|10|700|20|100|10|500|20|"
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
}

TEST(DxfReader, PlacesBlocksWhereTheyAreShown) {
  // Turned by a quarter and twice as large; a block inside itself ends somewhere.
  const ReadDrawing drawing = ReadDxf(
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
  const ReadDrawing drawing = ReadDxf(
      Drawing(
          "0|LINE|10|0|20|0|11|100|21|100|0|ARC|10|50|20|50|40|20|50|0|51|90|0|LWPOLYLINE|90|2|10|0|20|50|"
          "42|1|10|20|20|50|0|SPLINE|71|3|40|0|40|0|40|0|40|0|40|1|40|1|40|1|40|1|10|0|20|0|10|0|20|30|10|"
          "30|20|30|10|30|20|0|0|MTEXT|10|50|20|50|40|9|1|{\\fArial;Living}\\Proom"),
      {100, 100});
  ASSERT_EQ(drawing.objects.size(), 6u);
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
  EXPECT_EQ(static_cast<const CTextObject&>(*drawing.objects[4]).m_text, "Living");
  EXPECT_EQ(static_cast<const CTextObject&>(*drawing.objects[5]).m_text, "room");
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
  // A few lines that ask for millions of doors.
  EXPECT_LE(
      ReadDxf(Drawing("0|INSERT|2|DOOR|70|2000000000|71|2000000000", kTables), {100, 100}).objects.size(),
      100000u);
}
