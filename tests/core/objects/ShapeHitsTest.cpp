#include <gtest/gtest.h>

#include "document/PageState.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/text/TextArtObject.h"
#include "samples/ShapeFamilies.h"
#include "samples/Subjects.h"

namespace {

CDrawObject MakeItem(ShapeFamily family, const ShapeRow& row, bool isFilled) {
  const Point size = row.naturalSize.x > 0 ? row.naturalSize : Point{100, 100};
  CDrawObject shape({ShapeCategory::Shapes, family, row.subKind}, {40, 40, 40 + size.x, 40 + size.y});
  shape.m_fillOn = isFilled;
  if (shape.m_fillKind == FillKind::None) shape.m_fillKind = FillKind::Solid;
  shape.m_fillColor = MakeColorRef(200, 120, 40);
  shape.m_secondColor = MakeColorRef(40, 120, 200);
  shape.CorrectValues();
  return shape;
}

// What the item paints on a ground that no item has.
QImage PaintItem(const CDiagramObject& object) {
  const Rect extent = object.PaintedExtent(PageState());
  QImage image(extent.right + 40, extent.bottom + 40, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::transparent);
  QPainter painter(&image);
  Canvas canvas(painter);
  object.Draw(canvas, PageState());
  return image;
}

}  // namespace

TEST(ShapeHits, AClickHitsWhateverIsPainted) {
  constexpr int kStep = 7, kClearlySeen = 200;
  constexpr float kReach = 2.5f;
  for (const ShapeFamily family : ShapeFamilies()) {
    for (const ShapeRow& row : ShapeRows(family)) {
      for (const bool isFilled : {false, true}) {
        const CDrawObject shape = MakeItem(family, row, isFilled);
        const QImage image = PaintItem(shape);
        std::string missed;
        for (int y = 0; y < image.height(); y += kStep)
          for (int x = 0; x < image.width(); x += kStep)
            if (qAlpha(image.pixel(x, y)) > kClearlySeen &&
                !shape.ShowsAt({static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f}, kReach))
              missed += std::to_string(x) + ',' + std::to_string(y) + ' ';
        EXPECT_EQ(missed, "") << static_cast<int>(family) << ' ' << row.subKind << ' ' << row.name
                              << isFilled;
      }
    }
  }
}

// Turned and upright. Charts and tables have other lines.
TEST(ShapeHits, AClickHitsThickLines) {
  constexpr int kStep = 5, kClearlySeen = 200;
  for (const Sample& sample : Samples()) {
    if (kUprightKinds.Has(sample.kind)) continue;
    for (const int angle : {0, 30}) {
      const std::unique_ptr<CDiagramObject> object = sample.make({120, 120, 300, 240});
      object->m_outlineWidth = 20;
      object->m_noOutline = false;
      if (sample.kind != ObjectKind::Connector) object->m_rotation = angle;
      const QImage image = PaintItem(*object);
      int missed = 0;
      for (int y = 0; y < image.height(); y += kStep)
        for (int x = 0; x < image.width(); x += kStep)
          missed += qAlpha(image.pixel(x, y)) > kClearlySeen &&
                    !object->HitTest({static_cast<float>(x) + 0.5f, static_cast<float>(y) + 0.5f});
      EXPECT_EQ(missed, 0) << sample.name << ' ' << angle;
    }
  }
}

TEST(ShapeHits, MatsBelongToTheirPhoto) {
  CImageObject photo;
  photo.m_rect = {100, 100, 300, 200};
  EXPECT_FALSE(photo.HitTest({85, 150}));
  photo.m_outlineWidth = 20;
  photo.m_borderStyle = BorderStyle::Mat;
  EXPECT_TRUE(photo.HitTest({85, 150}));
}

TEST(ShapeHits, ArrowheadsBelongToTheirCurve) {
  CCurveObject curve(CurveKind::Bezier, {{0, 0}, {30, 0}, {60, 0}, {100, 0}});
  curve.m_fillOn = false;
  curve.m_outlineWidth = 6;
  EXPECT_FALSE(curve.HitTest({62, 8}));
  curve.m_endArrowOn = true;
  curve.m_endArrowStyle = 2;
  EXPECT_TRUE(curve.HitTest({62, 8}));
}

// What lies beside it can be reached.
TEST(ShapeHits, TurnedWordArtReactsInItsOwnFrame) {
  CTextArtObject art;
  art.m_text = QStringLiteral("WWWWWW");
  art.m_rect = {100, 100, 500, 180};
  const Rect box = art.GetBoundRect();
  const PointF corner{static_cast<float>(box.left + 2), static_cast<float>(box.top + 2)};
  EXPECT_TRUE(art.HitTest(corner));
  art.m_rotation = 45;
  const Rect turned = art.GetBoundRect();
  EXPECT_FALSE(art.HitTest({static_cast<float>(turned.right - 5), static_cast<float>(turned.top + 5)}));
  EXPECT_TRUE(art.HitTest(ToFloat(turned).Centre()));
}

TEST(ShapeHits, ThinStarsReactInTheirWholeBox) {
  CDrawObject snow({ShapeCategory::Shapes, ShapeFamily::Stars, 25}, {0, 0, 100, 100});
  EXPECT_TRUE(snow.HitTest({3, 97}));
  EXPECT_FALSE(snow.ShowsAt({3, 97}));
  snow.m_rotation = 45;
  EXPECT_FALSE(snow.HitTest({3, 97}));
  EXPECT_TRUE(snow.HitTest({50, -15}));
}

// Fields are enabled and named where they do something, and a slider never makes the item fall apart.
TEST(ShapeParameters, AreNamedIfAndOnlyIfTheyChangeTheItem) {
  for (const ShapeFamily family : ShapeFamilies()) {
    for (const ShapeRow& row : ShapeRows(family)) {
      // Others are in no gallery.
      if (!*row.name) continue;
      const auto looks = [&](auto change) {
        std::vector<QImage> images;
        for (const auto& [isFilled, adjust2] : {std::pair(false, row.defaults.adjust2.value), {true, 0.5f}}) {
          CDrawObject shape = MakeItem(family, row, isFilled);
          // Some values only work together with the other one.
          shape.m_adjust2 = adjust2;
          change(shape);
          shape.CorrectValues();
          images.push_back(PaintItem(shape));
        }
        return images;
      };
      const std::vector<QImage> plain = looks([](CDrawObject&) {});
      const auto differs = [&](auto member, std::initializer_list<float> values) {
        return std::ranges::any_of(values, [&](float value) {
          return looks([&](CDrawObject& shape) {
                   shape.*member = static_cast<std::remove_reference_t<decltype(shape.*member)>>(value);
                 }) != plain;
        });
      };
      const std::string item =
          std::to_string(static_cast<int>(family)) + ' ' + std::to_string(row.subKind) + ' ' + row.name;
      const AdjustDefaults& values = row.defaults;
      EXPECT_EQ(differs(&CDrawObject::m_adjust1, {0.2f, 0.45f, 0.9f}), values.adjust1.name[0] != 0) << item;
      EXPECT_EQ(differs(&CDrawObject::m_adjust2, {0.2f, 0.45f, 0.9f}), values.adjust2.name[0] != 0) << item;
      EXPECT_EQ(differs(&CDrawObject::m_startAngle, {40, 180}), values.startAngle.name[0] != 0) << item;
      EXPECT_EQ(differs(&CDrawObject::m_sweepAngle, {30, 60, 300}), values.sweepAngle.name[0] != 0) << item;

      const auto isWhole = [&](auto member, float value) {
        CDrawObject shape = MakeItem(family, row, true);
        const RectF usual = shape.TransformedFrame();
        shape.*member = value;
        shape.CorrectValues();
        const RectF frame = shape.TransformedFrame();
        return frame.width > usual.width / 6 && frame.height > usual.height / 6;
      };
      for (const float value : {values.adjust1.least, values.adjust1.most})
        EXPECT_TRUE(!values.adjust1.name[0] || isWhole(&CDrawObject::m_adjust1, value)) << item << value;
      for (const float value : {values.adjust2.least, values.adjust2.most})
        EXPECT_TRUE(!values.adjust2.name[0] || isWhole(&CDrawObject::m_adjust2, value)) << item << value;
    }
  }
}

// So what stands within a border drawn as a curve is caught from its empty inside.
TEST(ShapeHits, HollowCurvesShowOnlyTheirLine) {
  VectorPath frame;
  frame.AddRectangle({0, 0, 100, 100});
  CCurveObject curve;
  curve.SetPagePath(frame, CurveKind::TypedPath);
  curve.m_closed = true;
  curve.m_fillKind = FillKind::Solid;
  for (const bool isFilled : {false, true}) {
    curve.m_fillOn = isFilled;
    EXPECT_TRUE(curve.HitTest({50, 50}));
    EXPECT_EQ(curve.ShowsAt({50, 50}), isFilled);
    EXPECT_TRUE(curve.ShowsAt({1, 50}, 1));
  }
}
