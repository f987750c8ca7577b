#include <array>

#include "objects/shape/galleries/BannerRows.h"

namespace {

// Two figures, the second mirrored about the box's middle or its diagonal, share one list of points.
PointF Mirrored(const RectF& box, PointF p) { return {2 * box.x + box.width - p.x, p.y}; }

// Folds rolled into curls of a2 times the height.
void AddCurledRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const Ribbon r(shape, box);
  const float s = h * shape.m_adjust2, bottom = y + h;
  path.StartFigure();
  path.AddLine({x, bottom}, {x + 0.4f * w, bottom});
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
  for (const float at : {r.left - s, r.right + s}) AddStroke(path, {at, y + s}, {at, y + 0.925f * h});
  for (const float at : {x + 0.4f * w + s, x + 0.6f * w - s})
    AddStroke(path, {at, bottom - s / 2}, {at, y + 0.925f * h - s / 2});
}

void AddFoldedRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const Ribbon r(shape, box);
  const float fold = 0.05f * h, left = r.left - fold, right = r.right + fold, under = y + 0.925f * h;
  path.AddPolygon(
      std::array{PointF{x, y + h}, PointF{x + 0.4f * w, y + h}, PointF{left, under}, PointF{right, under},
                 PointF{x + 0.6f * w, y + h}, PointF{x + w, y + h}, PointF{x + 0.9f * w, y + 0.55f * h},
                 PointF{x + w, y + 0.1f * h}, PointF{right, y + 0.1f * h}, PointF{right, y}, PointF{left, y},
                 PointF{left, y + 0.1f * h}, PointF{x, y + 0.1f * h}, PointF{x + 0.1f * w, y + 0.55f * h}});
  for (const float at : {left, right}) AddStroke(path, {at, y + fold}, {at, under});
  for (const float at : {x + 0.4f * w, x + 0.6f * w}) AddStroke(path, {at, y + h}, {at, under});
}

void AddSteppedRibbon(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const Ribbon r(shape, box);
  const float p = r.panel, t = r.tail, m = r.middle;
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
  for (auto at = side.rbegin(); at != side.rend(); ++at) points.push_back(Mirrored(box, *at));
  path.AddPolygon(points);
  for (const bool mirrored : {false, true}) {
    const auto place = [&](float across, float down) {
      const PointF at{across, down};
      return mirrored ? Mirrored(box, at) : at;
    };
    AddStroke(path, place(r.left, y + 0.9f * h), place(r.left, y));
    AddStroke(path, place(x + 0.75f * t, y + 0.95f * h), place(x + 0.75f * t, y + 0.1f * h));
  }
}

// Heights of an arched ribbon in units of its arch, a2 times the height.
struct Arch {
  std::array<float, 5> tailTop;    // from the tail's end to the panel, below the top
  std::array<float, 3> panelSide;  // from the tail up to the panel's corner
  std::array<float, 2> panelTop;   // at a quarter and in the middle
  float notch;
  std::array<float, 3> tailBottom;  // above the bottom
  float tailPlace;                  // share of the panel from the middle where the second of them stands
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
  const auto reversed = [](auto points) {
    std::ranges::reverse(points);
    return points;
  };
  const auto mirrored = [&box](auto points) {
    for (PointF& point : points) point = Mirrored(box, point);
    return points;
  };
  std::array<PointF, 5> tailTop;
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
  const std::array panelBottom{PointF{r.right, bottom - arch.panelBottom[0] * s},
                               PointF{r.middle + quarter, bottom - arch.panelBottom[1] * s},
                               PointF{r.middle, bottom - arch.panelBottom[2] * s},
                               PointF{r.middle - quarter, bottom - arch.panelBottom[1] * s},
                               PointF{r.left, bottom - arch.panelBottom[0] * s}};
  const PointF notch{x + 0.4f * r.tail, y + 0.5f * h + arch.notch * s};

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
    AddStroke(path, place(side[0]), place(panelBottom[4]));
    AddStroke(path, place(tailBottom[3]), place(panelBottom[3]));
  }
}

template <const Arch& arch>
void AddArched(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  AddArchedRibbon(path, shape, box, arch);
}

// --- Parts that lie in the ribbon's own shadow, each a closed figure ---

void AddTuckedEnds(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const Ribbon r(shape, box);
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

void AddTuckedTriangles(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const Ribbon r(shape, box);
  const auto [x, y, w, h] = box;
  const float under = y + 0.925f * h, reach = r.panel / 2 + 0.05f * h;
  path.AddPolygon(
      std::array{PointF{x + 0.4f * w, y + h}, PointF{r.middle - reach, under}, PointF{x + 0.4f * w, under}});
  path.AddPolygon(
      std::array{PointF{r.middle + reach, under}, PointF{x + 0.6f * w, y + h}, PointF{x + 0.6f * w, under}});
}

// `heights` count from the bottom in shares of the ribbon's arch.
template <const std::array<float, 4>& heights>
void AddCentreFold(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const Ribbon r(shape, box);
  const float arch = box.height * shape.m_adjust2;
  const auto at = [&](float across, int height) {
    return PointF{r.middle + across * r.panel, box.Bottom() - heights[height] * arch};
  };
  path.StartFigure();
  path.AddLine(at(0.25f, 0), at(0.25f, 1));
  path.AddCurve(std::array{at(0.5f, 2), at(0.25f, 0), at(0, 3), at(-0.25f, 0), at(-0.5f, 2)});
  path.AddLine(at(-0.25f, 1), at(-0.25f, 0));
  path.AddCurve(std::array{at(-0.25f, 0), at(0, 3), at(0.25f, 0)});
  path.CloseFigure();
}

constexpr std::array<float, 4> kGentleFold{0.32f, 0.075f, 0.22f, 0.36f},
    kDeepFold{0.64f, 0.32f, 0.44f, 0.72f}, kFlatFold{0.32f, 0.15f, 0.22f, 0.36f};

constexpr std::array<ShapeRow, 8> kRows{{
    Banner(1, "Ribbon, curled folds", AddCurledRibbon, {"Panel width", 0.7f, 0.4f, 0.9f},
           {"Curls", 0.05f, 0.02f, 0.1f}, BannerPaint(nullptr, Folds<AddTuckedEnds>)),
    Banner(2, "Ribbon, folded", AddFoldedRibbon, {"Panel width", 0.7f, 0.4f, 0.9f}, 0.95f,
           BannerPaint(nullptr, Folds<AddTuckedTriangles>)),
    Banner(7, "Arched ribbon", AddArched<kGentle>, {"Panel width", 0.7f, 0.4f, 0.9f},
           {"Arch", 0.95f, 0.2f, 1}, BannerPaint(nullptr, Folds<AddCentreFold<kGentleFold>>)),
    Banner(8, "Stepped ribbon", AddSteppedRibbon, {"Panel width", 0.7f, 0.4f, 0.9f}, 0.95f),
    Banner(9, "Deeply arched ribbon", AddArched<kDeep>, {"Panel width", 0.7f, 0.4f, 0.9f},
           {"Arch", 0.95f, 0.2f, 1}, BannerPaint(Folds<AddCentreFold<kDeepFold>>), {.least2 = 0.2f}),
    Banner(10, "Flat arched ribbon", AddArched<kFlat>, {"Panel width", 0.7f, 0.4f, 0.9f},
           {"Arch", 0.95f, 0.2f, 1}, BannerPaint(Folds<AddCentreFold<kFlatFold>>)),
    Banner(11, "Flat arched ribbon, plain", AddArched<kFlat>, {"Panel width", 0.7f, 0.4f, 0.9f},
           {"Arch", 0.95f, 0.2f, 1}),
    Banner(12, "Arched ribbon, plain", AddArched<kGentle>, {"Panel width", 0.7f, 0.4f, 0.9f},
           {"Arch", 0.95f, 0.2f, 1}),
}};

}  // namespace

std::span<const ShapeRow> Banners() { return kRows; }
