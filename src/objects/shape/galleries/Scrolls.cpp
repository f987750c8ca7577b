/*
 * Draws paper banners: a sheet stretched between two rods and a sheet rolled at its edge, both in
 * a standing and a lying form. The table at the end pairs an outline with its painting, and the
 * two sides share helpers or proportions so that painted parts land on the drawn lines. The lying
 * forms are worked out as standing ones in a box with width and height exchanged, then mirrored
 * back into the real box.
 */
#include <array>

#include "objects/shape/galleries/BannerRows.h"

namespace {

// Exchanges across and down about the box's top left.
void Transpose(VectorPath& path, const RectF& box) {
  // Maps (px, py) to (py + box.x - box.y, px + box.y - box.x), which leaves the box's top left in
  // place. For a box at (10, 30) the point (15, 32), 5 across and 2 down, lands on (12, 35), 2
  // across and 5 down.
  path.Transform(QTransform(0, 1, 1, 0, box.x - box.y, box.y - box.x));
}

// Keeps the corner that Transpose holds fixed, so a drawing that fills this box fills the original
// one once transposed.
RectF Transposed(const RectF& box) { return {box.x, box.y, box.height, box.width}; }

// A sheet rolled at its left and curled at its upper right. The lying one is its image in the box's diagonal.
void AddRolledSheet(VectorPath& path, const CDrawObject&, const RectF& box) {
  const auto [x, y, w, h] = box;
  // Rolls measure a sixteenth of the width whatever the height: a sheet 160 wide has rolls 10
  // across.
  const float u = w / 16, right = x + w, bottom = y + h;
  path.StartFigure();
  path.AddLine({right, y + u / 2}, {right, bottom - 2 * u});
  path.AddArc({right - u, bottom - 2 * u, u, u}, 0, 90);
  path.AddLines(std::array{PointF{right - u / 2, bottom - u}, PointF{x + u, bottom - u},
                           PointF{x + u, bottom - u / 2}});
  path.AddArc({x, bottom - u, u, u}, 0, 180);
  path.AddLine({x, bottom - u}, {x, y + 1.5f * u});
  path.AddArc({x, y + u, u, u}, -180, 90);
  path.AddLine({x + u / 2, y + u}, {right - u / 2, y + u});
  path.AddArc({right - u, y, u, u}, 90, -90);
  path.CloseFigure();

  // The roll at the upper left. The line from it down to the bottom returns to the same point, so
  // it shows the sheet's inner edge without enclosing anything.
  path.AddLine({x + u / 2, y + 2 * u}, {x + u / 2, y + 1.5f * u});
  path.AddArc({x + u / 2, y + 1.25f * u, u / 2, u / 2}, 180, 180);
  path.AddLines(
      std::array{PointF{x + u, y + 1.5f * u}, PointF{x + u, bottom - u}, PointF{x + u, y + 1.5f * u}});
  path.AddArc({x, y + u, u, u}, 0, 180);
  path.AddArc({x, y + u, u, u}, 180, -90);
  path.CloseFigure();

  path.AddLine({right - u / 2, y + u}, {right - u / 2, y + u / 2});
  path.AddArc({right - u, y + u / 4, u / 2, u / 2}, 0, 180);
  path.AddArc({right - u, y, u, u}, 180, 180);
  // Runs back over the arc just drawn, so the curl's upper half is stroked but not enclosed.
  // AddCurls turns down to the starting point here instead and encloses it.
  path.AddArc({right - u, y, u, u}, 0, -180);
  path.AddLine({right - u, y + u / 2}, {right - u, y + u});
  path.CloseFigure();
}

template <OutlineFunction add>
void Lying(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  // Drawn in a path of its own, because Transpose moves everything its path holds and would
  // displace figures already in `path`.
  VectorPath standing;
  add(standing, shape, Transposed(box));
  Transpose(standing, box);
  path.Append(standing);
}

// The curls at the corners of the rolled sheets.
void AddCurls(VectorPath& path, const CDrawObject&, const RectF& box) {
  const auto [x, y, w, h] = box;
  // Must stay the same measure as in AddRolledSheet, or the painted curls leave their outlines.
  const float u = w / 16, right = x + w;
  path.StartFigure();
  path.AddLine({x + u / 2, y + 2 * u}, {x + u / 2, y + 1.5f * u});
  path.AddArc({x + u / 2, y + 1.25f * u, u / 2, u / 2}, 180, 180);
  path.AddArc({x, y + u, u, u}, 0, 180);
  path.AddArc({x, y + u, u, u}, 180, -90);
  path.CloseFigure();
  path.AddLine({right - u / 2, y + u}, {right - u / 2, y + u / 2});
  path.AddArc({right - u, y + u / 4, u / 2, u / 2}, 0, 180);
  path.AddArc({right - u, y, u, u}, 180, 180);
  path.AddArc({right - u, y, u, u}, 0, 90);
  path.CloseFigure();
}

// --- Scrolls: a sheet between two rods ---

RectF SheetOf(const RectF& box) { return box.Inflated(-0.05f * box.width, -0.05f * box.height); }

enum class Rods { Standing, Lying };

VectorPath RodOf(const RectF& box, Rods rods, bool second) {
  const bool isLying = rods == Rods::Lying;
  const auto [x, y, w, h] = isLying ? Transposed(box) : box;
  // With w = 800 and h = 200 the first rod's body spans 0 to 40 across and 10 to 190 down, and its
  // knobs 10 to 30 across, out to 0 and 200. The second rod starts at 760 and ends at 800. For
  // lying rods the exchange makes the first the upper one and the second the lower.
  const float start = x + (second ? 0.95f * w : 0), upper = y + 0.05f * h, lower = y + 0.95f * h;
  const auto across = [start, w = w](int eightieths) {
    return start + static_cast<float>(eightieths) * w / 80;
  };
  VectorPath rod;
  rod.AddPolygon(std::array{PointF{start, upper}, PointF{across(1), upper}, PointF{across(1), y},
                            PointF{across(3), y}, PointF{across(3), upper}, PointF{across(4), upper},
                            PointF{across(4), lower}, PointF{across(3), lower}, PointF{across(3), y + h},
                            PointF{across(1), y + h}, PointF{across(1), lower}, PointF{start, lower}});
  if (isLying) Transpose(rod, box);
  return rod;
}

template <Rods rods>
void AddScroll(VectorPath& path, const CDrawObject&, const RectF& box) {
  path.Append(RodOf(box, rods, false));
  path.Append(RodOf(box, rods, true));
  path.AddRectangle(SheetOf(box));
}

template <Rods rods>
std::vector<ShapePiece> Scroll(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  std::vector<GradientStop> stops{{0, fill.Own()}, {1, 0xFFFFFFFF}};
  // These two styles put white in the middle and return to the fill at the far edge; otherwise the
  // rod runs from the fill to white.
  if (shape.m_gradientStyle == 3 || shape.m_gradientStyle == 4)
    stops = {{0, fill.Own()}, {0.5f, 0xFFFFFFFF}, {1, fill.Own()}};
  std::vector<ShapePiece> pieces;
  for (const bool second : {false, true}) {
    const VectorPath rod = RodOf(box, rods, second);
    // The angle makes the shading run across the rod's thickness, whichever way the rod lies.
    const LinearGradientBrush shine(rod.Bounds(), rods == Rods::Lying ? 90 : 0, stops);
    pieces.push_back({rod, shine, {}, true});
  }
  VectorPath sheet;
  sheet.AddRectangle(SheetOf(box));
  pieces.push_back(FillPiece(std::move(sheet), fill.Own()));
  return pieces;
}

// Outline and painting in a row must be turned alike: the lying sheet wraps both AddRolledSheet
// and AddCurls in Lying, so both take their u from the box's height.
constexpr std::array<ShapeRow, 4> kRows{{
    Banner(3, "Scroll, upright rods", AddScroll<Rods::Standing>, 0.7f, 0.95f,
           BannerPaint(nullptr, Scroll<Rods::Standing>, true)),
    Banner(4, "Scroll, lying rods", AddScroll<Rods::Lying>, 0.7f, 0.95f,
           BannerPaint(nullptr, Scroll<Rods::Lying>, true)),
    Banner(5, "Rolled sheet", AddRolledSheet, 0.7f, 0.95f, BannerPaint(nullptr, Folds<AddCurls>)),
    Banner(6, "Rolled sheet, lying", Lying<AddRolledSheet>, 0.7f, 0.95f,
           BannerPaint(nullptr, Folds<Lying<AddCurls>>)),
}};

}  // namespace

std::span<const ShapeRow> Scrolls() { return kRows; }
