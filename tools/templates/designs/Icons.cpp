#include <numbers>

#include "Motifs.h"
#include "platform/PathBooleans.h"

namespace {

constexpr Rgb24 kWhite = 0xFFFFFF;

// Icons on a grid, each a group of its own. A drawing fills a box of 24 by 24 millimetres.
using IconPainter = void (*)(Design& page, const Box& box);

PointF At(const Box& box, float x, float y) { return {box.x + x, box.y + y}; }
Box Part(const Box& box, float x, float y, float width, float height) {
  return {box.x + x, box.y + y, width, height};
}

VectorPath Rectangle(const Box& box) {
  return Polygon({{box.x, box.y}, {box.Right(), box.y}, {box.Right(), box.Bottom()}, {box.x, box.Bottom()}});
}

// --- White signs for buttons ---

void House(Design& page, const Box& box) {
  const VectorPath house = UnitePaths(std::vector{Polygon({At(box, 12, 2), At(box, 23, 12), At(box, 1, 12)}),
                                                  Rectangle(Part(box, 4, 11, 16, 11))});
  page.Curve(CombinePaths(house, Rectangle(Part(box, 9.5f, 15, 5, 8)), PathOperation::Subtract), kWhite);
}
void Letter(Design& page, const Box& box) {
  page.Rounded(Part(box, 1, 4, 22, 16), 2, kWhite);
  VectorPath flap;
  flap.AddLines(std::vector<PointF>{At(box, 3.5f, 7), At(box, 12, 14), At(box, 20.5f, 7)});
  CCurveObject& fold = page.Curve(flap, kWhite);
  Hollow(fold, 4, 0x2F7FD6);
  fold.m_lineCap = 1;
  fold.m_lineJoin = 2;
}
void Love(Design& page, const Box& box) { page.Curve(Heart(At(box, 12, 12.5f), 23), kWhite); }
void Magnifier(Design& page, const Box& box) {
  Hollow(page.Curve(Circle(At(box, 10, 10), 7), kWhite), 9, kWhite);
  CCurveObject& handle = page.Line(At(box, 16, 16), At(box, 21, 21), 11, kWhite);
  handle.m_lineCap = 1;
}
void Gear(Design& page, const Box& box) {
  std::vector<VectorPath> parts{Circle(At(box, 12, 12), 8)};
  for (int i = 0; i < 4; ++i) {
    VectorPath teeth = Rectangle(Part(box, 9.7f, 1, 4.6f, 22));
    teeth.Rotate(45 * static_cast<float>(i), At(box, 12, 12));
    parts.push_back(teeth);
  }
  page.Curve(CombinePaths(UnitePaths(parts), Circle(At(box, 12, 12), 3.8f), PathOperation::Subtract), kWhite);
}
void Place(Design& page, const Box& box) {
  VectorPath pin;
  pin.AddBezier(At(box, 12, 23), At(box, 9, 18), At(box, 4, 14), At(box, 4, 9));
  pin.AddBezier(At(box, 4, 9), At(box, 4, -1.5f), At(box, 20, -1.5f), At(box, 20, 9));
  pin.AddBezier(At(box, 20, 9), At(box, 20, 14), At(box, 15, 18), At(box, 12, 23));
  pin.CloseFigure();
  page.Curve(CombinePaths(pin, Circle(At(box, 12, 9), 3.2f), PathOperation::Subtract), kWhite);
}
void Speech(Design& page, const Box& box) {
  VectorPath tail = Polygon({At(box, 5, 14), At(box, 4, 23), At(box, 13, 17)});
  const VectorPath bubble = UnitePaths(std::vector{Ellipse(At(box, 12, 10.5f), 11.5f, 8.8f), tail});
  std::vector<VectorPath> dots;
  for (const float x : {7.0f, 12.0f, 17.0f}) dots.push_back(Circle(At(box, x, 10.5f), 1.5f));
  page.Curve(CombinePaths(bubble, UnitePaths(dots), PathOperation::Subtract), kWhite);
}
void Camera(Design& page, const Box& box) {
  const VectorPath body =
      UnitePaths(std::vector{Rectangle(Part(box, 1, 6, 22, 15)),
                             Polygon({At(box, 7, 6.5f), At(box, 9, 3), At(box, 15, 3), At(box, 17, 6.5f)})});
  page.Curve(CombinePaths(body, Circle(At(box, 12, 13.5f), 5.2f), PathOperation::Subtract), kWhite);
  page.Curve(Circle(At(box, 12, 13.5f), 3), kWhite);
}
void Music(Design& page, const Box& box) {
  page.Curve(UnitePaths(std::vector{
                 Ellipse(At(box, 6, 19), 4, 3.2f), Ellipse(At(box, 18, 17), 4, 3.2f),
                 Rectangle(Part(box, 7.8f, 4, 2.2f, 15)), Rectangle(Part(box, 19.8f, 2, 2.2f, 15)),
                 Polygon({At(box, 7.8f, 3.6f), At(box, 22, 1), At(box, 22, 5.6f), At(box, 7.8f, 8.2f)})}),
             kWhite);
}
void Favourite(Design& page, const Box& box) {
  CDrawObject& star = page.Shape(Kind::Star(1), Part(box, 0, 0.5f, 24, 24), kWhite);
  star.m_sweepAngle = 72;
  star.m_adjust2 = 0.45f;
}
void Basket(Design& page, const Box& box) {
  page.Curve(Polygon({At(box, 6, 7), At(box, 23, 7), At(box, 20, 16), At(box, 8.4f, 16)}), kWhite);
  VectorPath handle;
  handle.AddLines(
      std::vector<PointF>{At(box, 1, 3.5f), At(box, 4.7f, 3.5f), At(box, 8.5f, 18.5f), At(box, 20, 18.5f)});
  CCurveObject& frame = page.Curve(handle, kWhite);
  Hollow(frame, 5, kWhite);
  frame.m_lineCap = 1;
  frame.m_lineJoin = 2;
  for (const float x : {10.0f, 18.5f}) page.Curve(Circle(At(box, x, 22), 1.7f), kWhite);
}
void Clock(Design& page, const Box& box) {
  Hollow(page.Curve(Circle(At(box, 12, 12), 10), kWhite), 8, kWhite);
  VectorPath hands;
  hands.AddLines(std::vector<PointF>{At(box, 12, 6), At(box, 12, 12.5f), At(box, 16.5f, 15)});
  CCurveObject& lines = page.Curve(hands, kWhite);
  Hollow(lines, 6, kWhite);
  lines.m_lineCap = 1;
  lines.m_lineJoin = 2;
}

Design ButtonIcons() {
  constexpr struct {
    IconPainter paint;
    Rgb24 light, dark;
  } kIcons[] = {{House, 0xFF9A5A, 0xF0592A},     {Letter, 0x5DB4F5, 0x2668C8}, {Love, 0xFF8095, 0xE02F55},
                {Magnifier, 0x8E9BB3, 0x566179}, {Gear, 0x9A86E8, 0x5E43BE},   {Place, 0x62D08B, 0x1F9A57},
                {Speech, 0x58D3CF, 0x0F8F98},    {Camera, 0x7C8CF0, 0x3B48BF}, {Music, 0xF58CCB, 0xC63B90},
                {Favourite, 0xFFD35A, 0xF09A0F}, {Basket, 0x7ACB5C, 0x3C8F2B}, {Clock, 0x6C7A90, 0x2F3B4F}};
  Design page({200, 154});
  const Box grid{16, 16, 168, 122};
  for (int i = 0; i < 12; ++i) {
    const Box cell = grid.Row(i / 4, 3, 10).Column(i % 4, 4, 10);
    const Box tile{cell.x + (cell.width - 34) / 2, cell.y, 34, 34};
    page.Group([&] {
      page.Rounded(tile, 8, {kIcons[i].light, kIcons[i].dark, 90});
      kIcons[i].paint(page, tile.Inside(5));
    });
  }
  return page;
}
const TemplateEntry kButtons{"Icons", "Button Icons", ButtonIcons};

// --- Weather ---

constexpr Rgb24 kSun = 0xFFC23C, kCloud = 0xC9D8E8, kDark = 0x8FA5BD, kRain = 0x3E8EDE;

void SunAt(Design& page, PointF centre, float radius) {
  for (int i = 0; i < 8; ++i) {
    VectorPath ray;
    ray.AddRectangle({centre.x - radius / 6, centre.y - 2 * radius, radius / 3, 0.7f * radius});
    ray.Rotate(45 * static_cast<float>(i), centre);
    page.Curve(ray, kSun);
  }
  page.Curve(Circle(centre, radius), {0xFFD765, 0xFFAF1F, 90});
}
void Sunny(Design& page, const Box& box) { SunAt(page, At(box, 12, 12), 6); }
void CloudAt(Design& page, const Box& box, Rgb24 colour) { page.Curve(Cloud(box), colour); }
void Fair(Design& page, const Box& box) {
  SunAt(page, At(box, 15.5f, 8.5f), 4.3f);
  CloudAt(page, Part(box, 0, 8, 21, 14), kCloud);
}
void Cloudy(Design& page, const Box& box) {
  CloudAt(page, Part(box, 8, 1, 16, 13), kDark);
  CloudAt(page, Part(box, 0, 7, 21, 14), kCloud);
}
void Drops(Design& page, const Box& box, int count) {
  for (int i = 0; i < count; ++i) {
    const float x = 12 + 5.5f * (static_cast<float>(i) - 0.5f * static_cast<float>(count - 1));
    CCurveObject& drop = page.Line(At(box, x + 0.8f, 18.5f), At(box, x - 0.8f, 22.5f), 5, kRain);
    drop.m_lineCap = 1;
  }
}
void Rainy(Design& page, const Box& box) {
  CloudAt(page, Part(box, 1, 1, 22, 15), kDark);
  Drops(page, box, 3);
}
void Stormy(Design& page, const Box& box) {
  CloudAt(page, Part(box, 1, 1, 22, 14), kDark);
  page.Curve(Polygon({At(box, 13.5f, 11), At(box, 8, 18.3f), At(box, 11.4f, 18.3f), At(box, 9.8f, 24),
                      At(box, 16, 16.2f), At(box, 12.6f, 16.2f), At(box, 15.5f, 11)}),
             kSun);
}
void Snowy(Design& page, const Box& box) {
  CloudAt(page, Part(box, 1, 0, 22, 15), kCloud);
  for (const PointF flake : {PointF{6.5f, 19.5f}, PointF{12, 21.5f}, PointF{17.5f, 19.5f}})
    for (int i = 0; i < 3; ++i) {
      const float angle = std::numbers::pi_v<float> / 3 * static_cast<float>(i);
      const PointF arm{2.1f * std::sin(angle), 2.1f * std::cos(angle)};
      page.Line(At(box, flake.x, flake.y) - arm, At(box, flake.x, flake.y) + arm, 1.5f, kRain);
    }
}
void Windy(Design& page, const Box& box) {
  constexpr struct {
    float y, from, to, curl;
  } kGusts[] = {{9, 1, 11.5f, -3.4f}, {13.2f, 3, 19, -3.4f}, {17.4f, 1, 13, 2.8f}};
  for (const auto& gust : kGusts) {
    VectorPath path;
    path.AddLine(At(box, gust.from, gust.y), At(box, gust.to, gust.y));
    path.AddBezier(At(box, gust.to, gust.y), At(box, gust.to + 5, gust.y),
                   At(box, gust.to + 4, gust.y + 2 * gust.curl),
                   At(box, gust.to - 0.5f, gust.y + 1.6f * gust.curl));
    CCurveObject& line = page.Curve(path, kDark);
    Hollow(line, 5, kDark);
    line.m_lineCap = 1;
  }
}
void Foggy(Design& page, const Box& box) {
  CloudAt(page, Part(box, 2, 0, 20, 13), kCloud);
  for (int i = 0; i < 3; ++i) {
    const float inset = i == 1 ? 4.0f : 1.5f;
    page.Line(At(box, inset, 16 + 3.2f * static_cast<float>(i)),
              At(box, 24 - inset, 16 + 3.2f * static_cast<float>(i)), 4, kDark)
        .m_lineCap = 1;
  }
}
void ClearNight(Design& page, const Box& box) {
  page.Curve(
      CombinePaths(Circle(At(box, 11, 13), 9.5f), Circle(At(box, 16, 9.5f), 8.2f), PathOperation::Subtract),
      0xF2CF63);
  for (const PointF star : {PointF{17, 7}, PointF{21, 13}}) {
    CDrawObject& shape = page.Shape(Kind::Star(1), Part(box, star.x - 2, star.y - 2, 4, 4), 0xF2CF63);
    shape.m_sweepAngle = 90;
    shape.m_adjust2 = 0.35f;
  }
}

Design WeatherIcons() {
  constexpr struct {
    const char* name;
    IconPainter paint;
  } kIcons[] = {{"Sunny", Sunny}, {"Fair", Fair},      {"Cloudy", Cloudy},
                {"Rain", Rainy},  {"Thunder", Stormy}, {"Snow", Snowy},
                {"Windy", Windy}, {"Fog", Foggy},      {"Clear night", ClearNight}};
  Design page({160, 170});
  page.Background(0xF3F8FD);
  const Box grid = page.Page().Inside(12);
  for (int i = 0; i < 9; ++i) {
    const Box cell = grid.Row(i / 3, 3, 6).Column(i % 3, 3, 6);
    page.Rounded(cell, 5, kWhite);
    page.Group([&] { kIcons[i].paint(page, {cell.x + (cell.width - 24) / 2, cell.y + 7, 24, 24}); });
    page.Label({cell.x, cell.Bottom() - 12, cell.width, 8}, kIcons[i].name,
               Type{Face::kGeometric, 11, 0x3A4C63}.Centred());
  }
  return page;
}
const TemplateEntry kWeather{"Icons", "Weather Icons", WeatherIcons};

}  // namespace
