/*
 * Draws ribbon banners with tails, and a waving flag. Six ribbons are data: lists of marks that
 * Ribbons() builds and AddTailedRibbon turns into points, mirroring the right tail to get the left
 * one. The wavy ribbon and the flag are written out as single closed outlines. The rows at the end
 * tie each kind to its function, with AddTailed<n> choosing ribbon n.
 */
#include <array>

#include "objects/shape/galleries/BannerRows.h"

// The banners from 13 on: ribbons with curled tails, and the flag.
namespace {

// A point of a ribbon: a share of the panel from its middle, or of the tail from the box's right edge, and a
// share of the height.
struct Mark {
  // Panel shares count to the right from the panel's middle, so -0.5 is its left edge. Tail shares
  // count to the left from the box's right edge.
  enum Origin { Panel, Tail } origin;
  float across;
  float down;
};
constexpr Mark P(float across, float down) { return {Mark::Panel, across, down}; }
constexpr Mark T(float across, float down) { return {Mark::Tail, across, down}; }

// The panel's edges from left to right and from right to left, the right tail's curves, the fold lines.
struct TailedRibbon {
  // The two edges run in opposite directions, so that one after the other they go round the panel
  // and closing the figure only has to join the left ends.
  std::vector<Mark> upper;
  std::vector<Mark> lower;
  // Only the right tail is stored. Each curve must begin at the point where the one before it
  // ends.
  std::vector<std::vector<Mark>> tail;
  Mark foldTop;
  float foldBottom;
};

// Top edge, the two sides of the notch, bottom edge. The notch reaches 0.55 of the tail inwards.
// `first` should equal the height of the panel's upper corner at 0.5, where the tail sets off.
std::vector<std::vector<Mark>> RisingTail(float first, float fourth) {
  return {{P(0.5f, first), P(0.45f, 0.3f), P(0.35f, 0.15f), P(0.35f, fourth), T(0.5f, 0.3f), T(0, 0.1f)},
          {T(0, 0.1f), T(0.25f, 0.35f), T(0.55f, 0.55f)},
          {T(0.55f, 0.55f), T(0.25f, 0.8f), T(0, 0.85f)},
          {T(0, 0.85f), T(0.25f, 0.92f), T(0.5f, 0.92f), P(0.475f, 0.75f)}};
}

// Starts at (0.45, 0.8) of the panel, the point where HangingEdge also begins. `upper` has to
// start at T(0, top), as the third curve ends there.
std::vector<std::vector<Mark>> HangingTail(float low, float notch, float top, std::vector<Mark> upper) {
  return {{P(0.45f, 0.8f), P(0.435f, 0.85f), P(0.4f, 0.9f), P(0.45f, 1), T(0.5f, low), T(0, 0.8f)},
          {T(0, 0.8f), T(0.2f, 0.7f), T(0.55f, 0.6f)},
          {T(0.55f, 0.6f), T(0.25f, notch), T(0, top)},
          std::move(upper)};
}

// The lower edge of the ribbons whose tails hang, by its heights at 0.4, 0.25 and 0 of the panel.
std::vector<Mark> HangingEdge(float outer, float inner, float middle) {
  // Listed from right to left, as the lower edge has to be.
  return {P(0.45f, 0.8f),   P(0.4f, outer),  P(0.25f, inner), P(0, middle),
          P(-0.25f, inner), P(-0.4f, outer), P(-0.45f, 0.8f)};
}

const std::array<TailedRibbon, 6>& Ribbons() {
  // Shared by the two ribbons whose tails have their upper corner at 0.2; it fits only together
  // with that `top`.
  static const std::vector<Mark> sidewaysTail{T(0, 0.2f), T(0.25f, 0.3f), T(0.5f, 0.38f), P(0.48f, 0.54f)};
  // Built once, on the first call, and then only read. The position in this array is the number
  // given to AddTailed.
  static const std::array<TailedRibbon, 6> ribbons{{
      {{P(-0.5f, 0.45f), P(-0.45f, 0.48f), P(-0.25f, 0.15f), P(0, 0.05f), P(0.25f, 0.15f), P(0.45f, 0.48f),
        P(0.5f, 0.45f)},
       {P(0.45f, 1), P(0.25f, 0.65f), P(0, 0.55f), P(-0.25f, 0.65f), P(-0.45f, 1)},
       RisingTail(0.45f, 0),
       P(0.326f, 0.02f),
       0.26f},
      {{P(-0.5f, 0.45f), P(-0.45f, 0.48f), P(-0.25f, 0.1f), P(0, 0.15f), P(0.25f, 0.1f), P(0.45f, 0.48f),
        P(0.5f, 0.45f)},
       {P(0.45f, 1), P(0.25f, 0.65f), P(0, 0.75f), P(-0.25f, 0.65f), P(-0.45f, 1)},
       RisingTail(0.45f, 0),
       P(0.326f, 0.02f),
       0.215f},
      {{P(-0.5f, 0.4f), P(-0.25f, 0), P(0, 0.05f), P(0.25f, 0), P(0.5f, 0.4f)},
       HangingEdge(0.65f, 0.45f, 0.55f),
       HangingTail(0.84f, 0.4f, 0.2f, sidewaysTail),
       P(0.4f, 0.9f),
       0.65f},
      {{P(-0.5f, 0.4f), P(-0.25f, 0.1f), P(0, 0), P(0.25f, 0.1f), P(0.5f, 0.4f)},
       HangingEdge(0.7f, 0.5f, 0.4f),
       HangingTail(0.84f, 0.4f, 0.2f, sidewaysTail),
       P(0.4f, 0.9f),
       0.7f},
      {{P(-0.45f, 0.45f), P(-0.25f, 0.3f), P(0, 0.25f), P(0.25f, 0.3f), P(0.45f, 0.45f)},
       HangingEdge(0.75f, 0.65f, 0.6f),
       HangingTail(0.82f, 0.5f, 0.4f, {T(0, 0.4f), T(0.65f, 0.38f), T(1.1f, 0.65f), P(0.45f, 0.6f)}),
       P(0.4f, 0.9f),
       0.75f},
      {{P(-0.5f, 0.25f), P(-0.45f, 0.4f), P(-0.25f, 0.5f), P(0, 0.55f), P(0.25f, 0.5f), P(0.45f, 0.4f),
        P(0.5f, 0.25f)},
       {P(0.475f, 0.8f), P(0.25f, 0.95f), P(0, 1), P(-0.25f, 0.95f), P(-0.475f, 0.8f)},
       RisingTail(0.25f, 0.1f),
       P(0.326f, 0.1f),
       0.46f},
  }};
  return ribbons;
}

void AddTailedRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box,
                     const TailedRibbon& ribbon) {
  const Ribbon r(shape, box);
  // Places a mark in the box; mirroring reflects it about the panel's middle. With the box from 0
  // to 200, the middle at 100, the panel 100 and the tail 50 wide, P(0.5) is at 150 and T(0.5) at
  // 175; mirrored they are at 50 and 25.
  const auto at = [&](const Mark& mark, bool mirrored = false) {
    const float across =
        mark.origin == Mark::Panel ? r.middle + mark.across * r.panel : box.Right() - mark.across * r.tail;
    return PointF{mirrored ? 2 * r.middle - across : across, box.y + mark.down * box.height};
  };
  // Each list becomes a curve of its own, so the outline can turn sharply where two lists meet, as
  // at the tips of the tail.
  const auto add = [&](const std::vector<Mark>& marks, bool mirrored = false) {
    std::vector<PointF> points;
    for (const Mark& mark : marks) points.push_back(at(mark, mirrored));
    path.AddCurve(points);
  };
  path.StartFigure();
  add(ribbon.upper);
  add(ribbon.lower);
  path.CloseFigure();
  // Closing after each side makes the two tails separate figures, apart from the panel.
  for (const bool mirrored : {false, true}) {
    for (const std::vector<Mark>& curve : ribbon.tail) add(curve, mirrored);
    path.CloseFigure();
  }
  // The folds are upright lines at the x of `foldTop`. `foldBottom` may be the higher end: on
  // ribbons with hanging tails the line goes from 0.9 up to 0.65, 0.7 or 0.75.
  for (const bool mirrored : {true, false}) {
    const PointF top = at(ribbon.foldTop, mirrored);
    AddStroke(path, top, {top.x, box.y + ribbon.foldBottom * box.height});
  }
}

void AddWavyRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const Ribbon r(shape, box);
  const float t = r.tail, p = r.panel, right = x + w;
  // Turns a share of the height into a y position. The init-captures copy y and h, since
  // structured bindings cannot be captured by name before C++20.
  const auto level = [y = y, h = h](float down) { return y + down * h; };
  // One outline all the way round: the left tail's top, over the panel, the right tail, its notch,
  // then back along the bottom. Each part takes up the last point of the one before, except at the
  // notches.
  path.StartFigure();
  path.AddCurve(std::array{PointF{x, level(0.35f)}, PointF{x + 0.3f * t, level(0.2f)},
                           PointF{x + 0.5f * t, level(0.35f)}, PointF{x + 0.7f * t, level(0.2f)},
                           PointF{x + 0.9f * t, level(0.35f)}});
  // Ten points make three pieces: up to the panel, its arch, and down again. The arch's control
  // points lie at 0 but its ends at 0.2, so its top reaches only 0.05 of the height.
  path.AddBeziers(
      std::array{PointF{x + 0.9f * t, level(0.35f)}, PointF{r.left, level(0.35f)},
                 PointF{r.middle - 0.46f * p, level(0.2f)}, PointF{r.middle - 0.45f * p, level(0.2f)},
                 PointF{r.middle - 0.25f * p, level(0)}, PointF{r.middle + 0.25f * p, level(0)},
                 PointF{r.middle + 0.45f * p, level(0.2f)}, PointF{r.middle + 0.47f * p, level(0.2f)},
                 PointF{r.right, level(0.35f)}, PointF{right - 0.9f * t, level(0.35f)}});
  path.AddCurve(std::array{PointF{right - 0.9f * t, level(0.35f)}, PointF{right - 0.7f * t, level(0.2f)},
                           PointF{right - 0.5f * t, level(0.35f)}, PointF{right - 0.3f * t, level(0.2f)},
                           PointF{right, level(0.35f)}});
  // Draws the upper side of the notch. The next curve starts at the right edge again, and the path
  // joins the gap with a straight line, which is the lower side.
  path.AddLine({right, level(0.35f)}, {right - 0.2f * t, level(0.5f)});
  path.AddCurve(std::array{PointF{right, level(0.95f)}, PointF{right - 0.3f * t, level(0.85f)},
                           PointF{right - 0.5f * t, level(0.95f)}, PointF{right - 0.7f * t, level(0.85f)},
                           PointF{right - 0.9f * t, level(0.95f)}});
  // The same places across as on the top, in reverse order.
  path.AddBeziers(
      std::array{PointF{right - 0.9f * t, level(0.95f)}, PointF{r.right, level(0.95f)},
                 PointF{r.middle + 0.47f * p, level(0.85f)}, PointF{r.middle + 0.45f * p, level(0.85f)},
                 PointF{r.middle + 0.25f * p, level(0.6f)}, PointF{r.middle - 0.25f * p, level(0.6f)},
                 PointF{r.middle - 0.45f * p, level(0.85f)}, PointF{r.middle - 0.46f * p, level(0.85f)},
                 PointF{r.left, level(0.95f)}, PointF{x + 0.9f * t, level(0.95f)}});
  path.AddCurve(std::array{PointF{x + 0.9f * t, level(0.95f)}, PointF{x + 0.7f * t, level(0.85f)},
                           PointF{x + 0.5f * t, level(0.95f)}, PointF{x + 0.3f * t, level(0.85f)},
                           PointF{x, level(0.95f)}});
  // Upper side of no curve: this goes from the lower left corner into the left notch, and closing
  // the figure draws the line back up to the start.
  path.AddLine({x, level(0.95f)}, {x + 0.2f * t, level(0.5f)});
  path.CloseFigure();
}

// a2 is the height of its waves.
void AddFlag(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float wave = h * shape.m_adjust2, right = x + w, bottom = y + h;
  path.StartFigure();
  // The control points lie one wave above and one below the end points, which gives an S-shaped
  // edge within the box.
  path.AddBezier({x, y + wave}, {x + 0.25f * w, y}, {x + 0.75f * w, y + 2 * wave}, {right, y + wave});
  // Runs back parallel to the top edge, h - 2 * wave below it. At 0.45 of a height of 100 that
  // leaves 10; at 0.5 the edges would coincide, and the row's limit of 0.48 stays short of that.
  path.AddBezier({right, bottom - wave}, {x + 0.75f * w, bottom}, {x + 0.25f * w, bottom - 2 * wave},
                 {x, bottom - wave});
  path.CloseFigure();
}

template <size_t ribbon>
void AddTailed(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  // The index is not checked, so `ribbon` must be below 6.
  AddTailedRibbon(path, shape, box, Ribbons()[ribbon]);
}

// Kinds 13 to 18 use ribbons 0 to 5 in order, so moving an entry in Ribbons() changes which banner
// a kind shows.
constexpr std::array<ShapeRow, 8> kRows{{
    Banner(13, "", AddTailed<0>, {"Panel width", 0.7f, 0.4f, 0.9f}, 0.95f),
    Banner(14, "", AddTailed<1>, {"Panel width", 0.7f, 0.4f, 0.9f}, 0.95f),
    Banner(15, "", AddTailed<2>, {"Panel width", 0.5f, 0.4f, 0.9f}, 0.95f),
    Banner(16, "", AddTailed<3>, {"Panel width", 0.7f, 0.4f, 0.9f}, 0.95f),
    Banner(17, "", AddTailed<4>, {"Panel width", 0.9f, 0.5f, 0.95f}, 0.5f),
    Banner(18, "", AddTailed<5>, {"Panel width", 0.2f, 0.1f, 0.9f}, 0.3f),
    Banner(19, "", AddWavyRibbon, {"Panel width", 0.15f, 0.1f, 0.9f}, 0.35f),
    Banner(20, "", AddFlag, 0.2f, {"Waves", 0.45f, 0, 0.48f}),
}};

}  // namespace

std::span<const ShapeRow> TailedBanners() { return kRows; }
