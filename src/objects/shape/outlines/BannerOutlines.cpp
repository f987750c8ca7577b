/*
 * Builds the outlines of ribbons, scrolls and rolled sheets, and the folded parts that go with
 * some of them. AddBannerPath picks the outline by m_subKind from kItems and passes numbers past
 * the table on to AddTailedBannerPath. AddBannerFolds picks by the same number and repeats parts
 * of the outline's geometry, so an outline and its folds must change together. Lying figures are
 * drawn as standing ones in a box with its sides exchanged and then flipped over the diagonal.
 * Right halves mostly come from the left ones through Mirrored.
 */
#include "objects/shape/outlines/BannerOutlines.h"

#include <array>

namespace {

// Two figures, the second mirrored about the box's middle or its diagonal, share one list of points.
PointF Mirrored(const RectF& box, PointF p) { return {2 * box.x + box.width - p.x, p.y}; }

// Folds rolled into curls of a2 times the height.
void AddCurledRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  // Runs round the figure from the bottom left: lower edge, curl, panel bottom, the same on the
  // right, then up the right tail, over the panel and down the left tail. s is the diameter of the
  // curls, and the panel is wider than r.left to r.right by s on both sides.
  const auto [x, y, w, h] = box;
  const Ribbon r(shape, box);
  const float s = h * shape.m_adjust2, bottom = y + h;
  path.StartFigure();
  path.AddLine({x, bottom}, {x + 0.4f * w, bottom});
  // Angles start at the right and grow clockwise on the screen, as y runs down. This arc starts at
  // the bottom of its box (90) and a sweep of -180 takes it over the right side to the top.
  path.AddArc({x + 0.4f * w, bottom - s, s, s}, 90, -180);
  path.AddLine({x + 0.4f * w - s, bottom - s}, {r.left, bottom - s});
  path.AddArc({r.left - s, y + 0.9f * h, s, s}, 90, 180);
  path.AddLine({r.left, y + 0.9f * h}, {r.right, y + 0.9f * h});
  path.AddArc({r.right, y + 0.9f * h, s, s}, -90, 180);
  path.AddLine({r.right, bottom - s}, {x + 0.6f * w, bottom - s});
  path.AddArc({x + 0.6f * w - s, bottom - s, s, s}, -90, -180);
  path.AddLines(std::array{PointF{x + 0.6f * w, bottom}, PointF{x + w, bottom},
                           PointF{x + 0.9f * w, y + 0.5f * h + s}, PointF{x + w, y + 0.1f * h},
                           PointF{r.right + s, y + 0.1f * h}, PointF{r.right + s, y + s}});
  path.AddArc({r.right, y, s, s}, 0, -90);
  path.AddLine({r.right, y}, {r.left, y});
  path.AddArc({r.left - s, y, s, s}, -90, -90);
  path.AddLines(std::array{PointF{r.left - s, y + s}, PointF{r.left - s, y + 0.1f * h},
                           PointF{x, y + 0.1f * h}, PointF{x + 0.1f * w, y + 0.5f * h + s}});
  path.CloseFigure();
  // Strokes come after CloseFigure, so they are separate lines and leave the outline as it is.
  // These mark the panel's sides, the next pair the inner ends of the curls.
  for (const float at : {r.left - s, r.right + s}) AddStroke(path, {at, y + s}, {at, y + 0.925f * h});
  for (const float at : {x + 0.4f * w + s, x + 0.6f * w - s})
    AddStroke(path, {at, bottom - s / 2}, {at, y + 0.925f * h - s / 2});
}

void AddFoldedRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const Ribbon r(shape, box);
  // The panel grows by one fold on both sides. For h = 200 the fold is 10 and `under` lies at y +
  // 185. AddTuckedTriangles uses the same shares, 0.05 and 0.925, for the triangles between tail
  // and panel.
  const float fold = 0.05f * h, left = r.left - fold, right = r.right + fold, under = y + 0.925f * h;
  path.AddPolygon(
      std::array{PointF{x, y + h}, PointF{x + 0.4f * w, y + h}, PointF{left, under}, PointF{right, under},
                 PointF{x + 0.6f * w, y + h}, PointF{x + w, y + h}, PointF{x + 0.9f * w, y + 0.55f * h},
                 PointF{x + w, y + 0.1f * h}, PointF{right, y + 0.1f * h}, PointF{right, y}, PointF{left, y},
                 PointF{left, y + 0.1f * h}, PointF{x, y + 0.1f * h}, PointF{x + 0.1f * w, y + 0.55f * h}});
  // The first pair shows the panel's sides below the fold, the second the upright edges of the two
  // tucked triangles.
  for (const float at : {left, right}) AddStroke(path, {at, y + fold}, {at, under});
  for (const float at : {x + 0.4f * w, x + 0.6f * w}) AddStroke(path, {at, y + h}, {at, under});
}

void AddScroll(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  // Rods and sheet touch without overlapping: a rod is 4/80 of the width, the same 0.05 by which
  // BannerSheet draws in each side.
  AddBannerRod(path, shape, box, false);
  AddBannerRod(path, shape, box, true);
  path.AddRectangle(BannerSheet(box));
}

// A sheet rolled at its left and curled at its upper right. The lying one is its image in the box's diagonal.
void AddRolledSheet(VectorPath& path, const RectF& box) {
  const auto [x, y, w, h] = box;
  // The curls' diameter depends on the width alone: w = 160 gives u = 10 for any height. The three
  // figures are the sheet, the roll at the upper left and the curl at the upper right.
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

  path.AddLine({x + u / 2, y + 2 * u}, {x + u / 2, y + 1.5f * u});
  path.AddArc({x + u / 2, y + 1.25f * u, u / 2, u / 2}, 180, 180);
  // Goes down the roll's edge and back up the same way. This draws the line but encloses no area,
  // and the path is back where the arcs go on.
  path.AddLines(
      std::array{PointF{x + u, y + 1.5f * u}, PointF{x + u, bottom - u}, PointF{x + u, y + 1.5f * u}});
  path.AddArc({x, y + u, u, u}, 0, 180);
  // Runs back a quarter to the circle's lowest point, (x + u / 2, y + 2 * u), where this figure
  // began, so closing it adds no visible line.
  path.AddArc({x, y + u, u, u}, 180, -90);
  path.CloseFigure();

  path.AddLine({right - u / 2, y + u}, {right - u / 2, y + u / 2});
  path.AddArc({right - u, y + u / 4, u / 2, u / 2}, 0, 180);
  path.AddArc({right - u, y, u, u}, 180, 180);
  // Retraces the upper half circle from right to left, so that the last line can go down the
  // curl's left side.
  path.AddArc({right - u, y, u, u}, 0, -180);
  path.AddLine({right - u, y + u / 2}, {right - u, y + u});
  path.CloseFigure();
}

// Exchanges across and down about the box's top left.
void Transpose(VectorPath& path, const RectF& box) {
  // The matrix swaps x and y, and the shift keeps the box's top left in place. With the box at
  // (10, 30), the point (15, 32), 5 across and 2 down, goes to (12, 35), 2 across and 5 down.
  path.Transform(QTransform(0, 1, 1, 0, box.x - box.y, box.y - box.x));
}

// The box to draw in before Transpose: same corner, sides exchanged, so that the flipped figure
// fits the real box.
RectF Transposed(const RectF& box) { return {box.x, box.y, box.height, box.width}; }

void AddStandingRoll(VectorPath& path, const CDrawObject&, const RectF& box) { AddRolledSheet(path, box); }

void AddLyingRoll(VectorPath& path, const CDrawObject&, const RectF& box) {
  // Needs a path of its own, because Transform moves everything in a path and would also flip what
  // `path` already holds.
  VectorPath sheet;
  AddRolledSheet(sheet, Transposed(box));
  Transpose(sheet, box);
  path.Append(sheet);
}

void AddSteppedRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const Ribbon r(shape, box);
  const float p = r.panel, t = r.tail, m = r.middle;
  // The left side, from the panel's lower corner round the tail to its upper corner. At 0.95 of
  // the height it runs out to 0.75 of the tail and back along the same line, which draws the
  // tail's upper edge without enclosing area.
  const std::array side{PointF{r.left, y + 0.9f * h},
                        PointF{m - 0.4f * p, y + 0.9f * h},
                        PointF{m - 0.4f * p, y + 0.95f * h},
                        PointF{x + 0.75f * t, y + 0.95f * h},
                        PointF{m - 0.45f * p, y + 0.95f * h},
                        PointF{m - 0.45f * p, y + h},
                        PointF{x, y + h},
                        PointF{x + 0.6f * t, y + 0.6f * h},
                        PointF{x, y + 0.2f * h},
                        PointF{x + 0.75f * t, y + 0.2f * h},
                        PointF{x + 0.75f * t, y + 0.1f * h},
                        PointF{r.left, y + 0.1f * h}};
  std::vector<PointF> points(side.begin(), side.end());
  points.insert(points.end(), {{r.left, y}, {m, y}, {r.right, y}});
  // Mirroring turns the direction round, so the points are taken from last to first. In the old
  // order the polygon would cross itself.
  for (auto at = side.rbegin(); at != side.rend(); ++at) points.push_back(Mirrored(box, *at));
  path.AddPolygon(points);
  for (const bool mirrored : {false, true}) {
    const auto place = [&](float across, float down) {
      const PointF at{across, down};
      return mirrored ? Mirrored(box, at) : at;
    };
    // The panel's side, then the upright edge on the tail; `place` puts both on the left first and
    // on the right in the second pass.
    AddStroke(path, place(r.left, y + 0.9f * h), place(r.left, y));
    AddStroke(path, place(x + 0.75f * t, y + 0.95f * h), place(x + 0.75f * t, y + 0.1f * h));
  }
}

// Heights of an arched ribbon in units of its arch, a2 times the height.
struct Arch {
  std::array<float, 5> tailTop;    // from the tail's end to the panel, below the top
  std::array<float, 3> panelSide;  // from the tail up to the panel's corner
  // Negative heights lie above the box: with an arch of 40 and -0.06 the middle is 2.4 units over
  // the top.
  std::array<float, 2> panelTop;   // at a quarter and in the middle
  // Measured down from the middle of the box's height, unlike the other heights.
  float notch;
  std::array<float, 3> tailBottom;  // above the bottom
  float tailPlace;                  // share of the panel from the middle where the second of them stands
  // Above the bottom, from the panel's side over the quarter to the middle.
  std::array<float, 3> panelBottom;
};
constexpr Arch kGentle{{0.24f, 0.22f, 0.2f, 0.18f, 0.16f},
                       {0.16f, 0.12f, 0.1f},
                       {-0.02f, -0.06f},
                       0.12f,
                       {0.03f, 0.05f, 0.075f},
                       0.5f,
                       {0.22f, 0.32f, 0.36f}};
constexpr Arch kDeep{{0.64f, 0.58f, 0.53f, 0.48f, 0.44f},
                     {0.32f, 0.24f, 0.2f},
                     {-0.024f, -0.094f},
                     0.24f,
                     {0.14f, 0.3f, 0.32f},
                     0.375f,
                     {0.44f, 0.64f, 0.72f}};
// Has the panel and notch of kGentle; only the tails differ.
constexpr Arch kFlat{{0.3f, 0.25f, 0.21f, 0.18f, 0.16f},
                     {0.16f, 0.12f, 0.1f},
                     {-0.02f, -0.06f},
                     0.12f,
                     {0.06f, 0.14f, 0.15f},
                     0.375f,
                     {0.22f, 0.32f, 0.36f}};

void AddArchedRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box, const Arch& arch) {
  const auto [x, y, w, h] = box;
  const Ribbon r(shape, box);
  const float s = h * shape.m_adjust2, bottom = y + h, quarter = 0.25f * r.panel;
  // Both helpers take their points by value and return the changed copy, so the arrays of the left
  // half stay intact for the strokes at the end.
  const auto reversed = [](auto points) {
    std::ranges::reverse(points);
    return points;
  };
  const auto mirrored = [&box](auto points) {
    for (PointF& point : points) point = Mirrored(box, point);
    return points;
  };
  std::array<PointF, 5> tailTop;
  // Five points at quarters of the tail, from its outer end at x to x + r.tail.
  for (size_t i = 0; i < tailTop.size(); ++i)
    tailTop[i] = {x + 0.25f * static_cast<float>(i) * r.tail, y + arch.tailTop[i] * s};
  std::array<PointF, 3> side;
  for (size_t i = 0; i < side.size(); ++i) side[i] = {r.left, y + arch.panelSide[i] * s};
  const std::array panelTop{side[2], PointF{r.middle - quarter, y + arch.panelTop[0] * s},
                            PointF{r.middle, y + arch.panelTop[1] * s},
                            PointF{r.middle + quarter, y + arch.panelTop[0] * s}, Mirrored(box, side[2])};
  const std::array tailBottom{PointF{x, bottom}, PointF{x + 0.5f * r.tail, bottom - arch.tailBottom[0] * s},
                              PointF{r.middle - arch.tailPlace * r.panel, bottom - arch.tailBottom[1] * s},
                              PointF{r.middle - quarter, bottom - arch.tailBottom[2] * s}};
  // Listed from right to left, since the outline comes back along the bottom.
  const std::array panelBottom{PointF{r.right, bottom - arch.panelBottom[0] * s},
                               PointF{r.middle + quarter, bottom - arch.panelBottom[1] * s},
                               PointF{r.middle, bottom - arch.panelBottom[2] * s},
                               PointF{r.middle - quarter, bottom - arch.panelBottom[1] * s},
                               PointF{r.left, bottom - arch.panelBottom[0] * s}};
  const PointF notch{x + 0.4f * r.tail, y + 0.5f * h + arch.notch * s};

  // Goes round clockwise from the left tail's upper end. Each AddCurve is a curve of its own, so
  // corners stay sharp where two of them meet. On the right the upper runs are mirrored and
  // reversed, as they lead outwards there; tailBottom is mirrored without reversing, because it
  // already leads from the tail's end inwards.
  path.StartFigure();
  path.AddCurve(tailTop);
  path.AddCurve(side);
  path.AddCurve(panelTop);
  path.AddCurve(mirrored(reversed(side)));
  path.AddCurve(mirrored(reversed(tailTop)));
  path.AddLines(std::array{Mirrored(box, tailTop[0]), Mirrored(box, notch), PointF{x + w, bottom}});
  path.AddCurve(mirrored(tailBottom));
  path.AddCurve(panelBottom);
  path.AddCurve(reversed(tailBottom));
  path.AddLine({x, bottom}, notch);
  path.CloseFigure();

  for (const bool right : {false, true}) {
    const auto place = [&](PointF at) { return right ? Mirrored(box, at) : at; };
    // Both ends of each stroke share one x, r.left here and the panel's quarter in the next, so
    // the lines stand upright.
    AddStroke(path, place(side[0]), place(panelBottom[4]));
    AddStroke(path, place(tailBottom[3]), place(panelBottom[3]));
  }
}

template <const Arch& arch>
void AddArched(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  // Binds the heights as a template argument, so that one function for each set fits the plain
  // signature that kItems holds.
  AddArchedRibbon(path, shape, box, arch);
}

// The index is m_subKind. Entry 0 is null and AddBannerPath must not call it. 3 and 4 share
// AddScroll, since AddBannerRod itself looks at the number to lay the rods down.
constexpr std::array<OutlineFunction, 13> kItems{
    nullptr,          AddCurledRibbon,  AddFoldedRibbon,    AddScroll,        AddScroll,
    AddStandingRoll,  AddLyingRoll,     AddArched<kGentle>, AddSteppedRibbon, AddArched<kDeep>,
    AddArched<kFlat>, AddArched<kFlat>, AddArched<kGentle>};

// The curls at the corners of the rolled sheets.
void AddCurls(VectorPath& path, const RectF& box) {
  const auto [x, y, w, h] = box;
  // The same u and nearly the same arcs as in AddRolledSheet; if one changes, the curls no longer
  // cover those in the outline.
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
  // Goes on round to the circle's bottom, where the figure began, instead of back over the top as
  // in the outline, so the curl is enclosed as an area.
  path.AddArc({right - u, y, u, u}, 0, 90);
  path.CloseFigure();
}

// Adds one closed figure for each side, between the inner curl near the middle and the roll at the
// panel's side. For h = 200 the curls are 10 across, with `upper` at y + 180 and `lower` at y +
// 190.
void AddTuckedEnds(VectorPath& path, const Ribbon& r, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float s = 0.05f * h, upper = y + 0.9f * h, lower = y + 0.95f * h, half = r.panel / 2;
  path.StartFigure();
  path.AddArc({x + 0.4f * w, lower, s, s}, 0, -90);
  path.AddLine({x + 0.4f * w - s, lower}, {r.middle - half, lower});
  path.AddArc({r.middle - half - s, upper, s, s}, 90, 180);
  path.AddLine({r.middle - half, upper}, {x + 0.4f * w + s, upper});
  path.CloseFigure();
  path.AddLine({x + 0.6f * w - s, lower}, {x + 0.6f * w - s, upper});
  path.AddArc({r.middle + half, upper, s, s}, -90, 180);
  path.AddLine({r.middle + half, lower}, {x + 0.6f * w, lower});
  path.AddArc({x + 0.6f * w - s, lower, s, s}, -90, -90);
  path.CloseFigure();
}

void AddTuckedTriangles(VectorPath& path, const Ribbon& r, const RectF& box) {
  const auto [x, y, w, h] = box;
  // `reach` is half the panel plus the fold of AddFoldedRibbon, so the triangles' outer corners
  // meet the panel's widened sides.
  const float under = y + 0.925f * h, reach = r.panel / 2 + 0.05f * h;
  path.AddPolygon(
      std::array{PointF{x + 0.4f * w, y + h}, PointF{r.middle - reach, under}, PointF{x + 0.4f * w, under}});
  path.AddPolygon(
      std::array{PointF{r.middle + reach, under}, PointF{x + 0.6f * w, y + h}, PointF{x + 0.6f * w, under}});
}

void AddCentreFold(VectorPath& path, const Ribbon& r, const RectF& box, float arch,
                   std::array<float, 4> heights) {
  // `across` is a share of the panel from its middle, negative to the left. `height` is an index
  // into `heights`, which count upwards from the bottom in units of the arch.
  const auto at = [&](float across, int height) {
    return PointF{r.middle + across * r.panel, box.Bottom() - heights[height] * arch};
  };
  path.StartFigure();
  path.AddLine(at(0.25f, 0), at(0.25f, 1));
  path.AddCurve(std::array{at(0.5f, 2), at(0.25f, 0), at(0, 3), at(-0.25f, 0), at(-0.5f, 2)});
  path.AddLine(at(-0.25f, 1), at(-0.25f, 0));
  // Returns through the three middle points of the curve before, so what the figure encloses lies
  // mainly in its two outer quarters.
  path.AddCurve(std::array{at(-0.25f, 0), at(0, 3), at(0.25f, 0)});
  path.CloseFigure();
}

}  // namespace

void AddBannerPath(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  // The size is cast to int because in an unsigned comparison a negative number would count as
  // huge. After both tests the index is between 1 and 12; 0 and negative numbers add nothing.
  const int item = shape.m_subKind;
  if (item >= static_cast<int>(kItems.size())) {
    AddTailedBannerPath(path, shape, box);
  } else if (item > 0) {
    kItems[item](path, shape, box);
  }
}

// Draws in every side by a twentieth: a box of 200 by 100 leaves a sheet of 180 by 90 when
// Inflated adds its amounts to both sides.
RectF BannerSheet(const RectF& box) { return box.Inflated(-0.05f * box.width, -0.05f * box.height); }

void AddBannerRod(VectorPath& path, const CDrawObject& shape, const RectF& box, bool second) {
  const bool isLying = shape.m_subKind == 4;
  const auto [x, y, w, h] = isLying ? Transposed(box) : box;
  // The second rod starts at 0.95 of the width and ends with the box. For w = 160 a rod is 8 wide;
  // its knobs, from 2 to 6, take the full height, while the rest stops 0.05 of the height short at
  // both ends.
  const float start = x + (second ? 0.95f * w : 0), upper = y + 0.05f * h, lower = y + 0.95f * h;
  const auto across = [start, w = w](int eightieths) {
    return start + static_cast<float>(eightieths) * w / 80;
  };
  VectorPath rod;
  rod.AddPolygon(std::array{PointF{start, upper}, PointF{across(1), upper}, PointF{across(1), y},
                            PointF{across(3), y}, PointF{across(3), upper}, PointF{across(4), upper},
                            PointF{across(4), lower}, PointF{across(3), lower}, PointF{across(3), y + h},
                            PointF{across(1), y + h}, PointF{across(1), lower}, PointF{start, lower}});
  // Flips the rod alone, before it joins the rest of the path.
  if (isLying) Transpose(rod, box);
  path.Append(rod);
}

// Adds only the folded parts, for numbers 1, 2, 5, 6, 7, 9 and 10; others leave the path as it
// was. 11 and 12 get none, though they share their outlines with 10 and 7.
void AddBannerFolds(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const Ribbon ribbon(shape, box);
  const float arch = box.height * shape.m_adjust2;
  switch (shape.m_subKind) {
    case 1:
      AddTuckedEnds(path, ribbon, box);
      break;
    case 2:
      AddTuckedTriangles(path, ribbon, box);
      break;
    case 5:
      AddCurls(path, box);
      break;
    case 6: {
      VectorPath curls;
      AddCurls(curls, Transposed(box));
      Transpose(curls, box);
      path.Append(curls);
      break;
    }
    case 7:
      // The heights repeat values of kGentle in the order panelBottom[1], tailBottom[2],
      // panelBottom[0], panelBottom[2]. Cases 9 and 10 do the same with kDeep and kFlat, so a
      // change there has to be made here too.
      AddCentreFold(path, ribbon, box, arch, {0.32f, 0.075f, 0.22f, 0.36f});
      break;
    case 9:
      AddCentreFold(path, ribbon, box, arch, {0.64f, 0.32f, 0.44f, 0.72f});
      break;
    case 10:
      AddCentreFold(path, ribbon, box, arch, {0.32f, 0.15f, 0.22f, 0.36f});
      break;
    default:
      break;
  }
}
