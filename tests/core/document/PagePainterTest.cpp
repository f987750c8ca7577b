#include <gtest/gtest.h>

#include "SameDocument.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/DrawObject.h"

// What it touches is cut, whatever its kind; what lies beside it shows whole.
TEST(PagePainter, CutsAtTheClipRectangle) {
  std::vector<ObjectPtr> objects;
  const auto add = [&](std::unique_ptr<CDiagramObject> object) {
    object->m_outlineWidth = 6;
    object->m_fillOn = true;
    object->m_fillColor = 0;
    objects.push_back(std::move(object));
  };
  add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{10, 10, 90, 30}));
  add(std::make_unique<CCurveObject>(CurveKind::Polyline, std::vector{PointF{10, 40}, {90, 50}, {10, 60}}));
  add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{60, 70, 90, 90}));
  PageProperties properties;
  properties.clipRect = {0, 0, 50, 100};
  const QImage picture = PaintedPage(PageState(properties, objects), {100, 100});
  const auto isPainted = [&](int x, int y) { return picture.pixelColor(x, y).alpha() == 255; };
  EXPECT_TRUE(isPainted(30, 20) && !isPainted(70, 20));
  EXPECT_TRUE(isPainted(30, 50) && !isPainted(70, 50));
  EXPECT_TRUE(isPainted(70, 80));
}
