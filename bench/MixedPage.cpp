/*
 * Builds a page of any number of shapes, curves and texts for timing. Kind, place and style follow
 * from an object's number alone, so the same count gives the same page in every run. MixedPage
 * lays a grid over a fixed area, and for each cell has MakeObject create the object and Style
 * dress it before its values are corrected and it is settled.
 */
#include "MixedPage.h"

#include <cmath>

#include "objects/curve/CurveObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/text/TextObject.h"

namespace {

// The objects share this part of the page, however many they are, and overlap a little.
constexpr int kWidth = 800;
constexpr int kHeight = 1100;

std::unique_ptr<CDiagramObject> MakeObject(int number, const Rect& box) {
  // Of ten numbers in a row, seven give shapes, one a text and two curves.
  if (number % 10 == 7) {
    auto text = std::make_unique<CTextObject>();
    text->m_rect = box;
    text->m_text = QStringLiteral("Ab");
    text->m_fontSize = 9;
    return text;
  }
  if (number % 10 > 7) {
    const RectF frame = ToFloat(box);
    return std::make_unique<CCurveObject>(CurveKind::Bezier, std::vector{PointF{frame.x, frame.y},
                                                                         {frame.x, frame.Bottom()},
                                                                         {frame.Right(), frame.y},
                                                                         {frame.Right(), frame.Bottom()}});
  }
  const int kind = number % 7 + 1;
  return std::make_unique<CDrawObject>(ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Basic, kind}, box);
}

void Style(CDiagramObject& object, int number) {
  // The unsigned factor lets the product wrap and scatters neighbouring numbers over the colours:
  // number 1 gets 0x3779B1.
  object.m_fillColor = static_cast<ColorRef>(number * 2654435761u & 0xFFFFFF);
  if (object.m_objectKind != ObjectKind::Shape) return;
  object.m_fillOn = number % 3 != 0;
  object.m_rotation = number % 5 == 0 ? number % 360 : 0;
  if (number % 20 == 1) {
    // Number 21 is divisible by 3 and was left without a fill above, so the fill is turned on
    // again for the gradient to show.
    object.m_fillOn = true;
    object.m_fillKind = FillKind::LinearGradient;
    object.m_secondColor = 0xFFFFFF;
  }
  if (number % 20 == 2) object.m_effectKind = EffectKind::SoftShadow;
}

}  // namespace

std::shared_ptr<const PageState> MixedPage(int count) {
  const int side = static_cast<int>(std::ceil(std::sqrt(count)));
  std::vector<ObjectPtr> objects;
  for (int i = 0; i < count; ++i) {
    // Multiplying first keeps the fraction. For 10,000 objects the side is 100 and object 250
    // starts at (400, 22); it is 12 wide and 13 high in a cell of 8 by 11, hence the overlap. A
    // count of 0 gives a side of 0, but then the loop does not run.
    const int x = i % side * kWidth / side, y = i / side * kHeight / side;
    std::unique_ptr<CDiagramObject> object =
        MakeObject(i, {x, y, x + 3 * kWidth / 2 / side, y + 5 * kHeight / 4 / side});
    Style(*object, i);
    object->CorrectValues();
    object->SettleOnPage();
    objects.push_back(std::move(object));
  }
  return std::make_shared<const PageState>(PageProperties(), std::move(objects));
}
