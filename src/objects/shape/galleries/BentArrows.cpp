#include <array>

#include "objects/shape/galleries/ArrowRows.h"

namespace {

void AddBentUpArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, head = h - q * h;
  AddFigure(path, box,
            {{w - m, h},
             {0, h},
             {0, h - m},
             {w - 2 * m, h - m},
             {w - 2 * m, head},
             {w - 3 * m, head},
             {w - 1.5f * m, 0},
             {w, head},
             {w - m, head}});
}

void AddLeftUpArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, left = w - m - q * w, top = h - m - q * h;
  AddFigure(path, box,
            {{w - m, h - m},
             {left, h - m},
             {left, h},
             {0, h - 1.5f * m},
             {left, h - 3 * m},
             {left, h - 2 * m},
             {w - 2 * m, h - 2 * m},
             {w - 2 * m, top},
             {w - 3 * m, top},
             {w - 1.5f * m, 0},
             {w, top},
             {w - m, top}});
}

void AddHookedArrow(VectorPath& path, const RectF& box, float p, float q) {
  const auto [x, y, w, h] = box;
  const float m = p * h, head = x + q * w;
  path.StartFigure();
  path.AddLines(std::array{PointF{x + 2 * m, y + m}, PointF{head, y + m}, PointF{head, y + 0.2f * m},
                           PointF{x + w, y + 1.5f * m}, PointF{head, y + 2.8f * m}, PointF{head, y + 2 * m},
                           PointF{x + 2 * m, y + 2 * m}});
  path.AddArc({x, y + 2 * m, 4 * m, 2 * m}, -90, -90);
  path.AddArc({x, y + m, 4 * m, 4 * m}, 180, 90);
  path.CloseFigure();
}

void AddSweepingArrow(VectorPath& path, const RectF& box, float p, float q) {
  const auto [x, y, w, h] = box;
  const float m = p * w, head = y + h - q * h, bend = y + h - q * h / 2, right = x + w;
  path.StartFigure();
  path.AddLines(std::array{PointF{right - 2 * m, bend}, PointF{right - 2 * m, head},
                           PointF{right - 3 * m, head}, PointF{right - 1.5f * m, y}, PointF{right, head},
                           PointF{right - m, head}, PointF{right - m, bend}});
  path.AddArc({x + m - w, head, 2 * w - 2 * m, q * h}, 0, 90);
  path.AddArc({x + 2 * m - w, head, 2 * w - 4 * m, q * h}, 90, -90);
  path.CloseFigure();
}

void AddDoubleUpArrow(VectorPath& path, const RectF& box, float p, float q) {
  const auto [x, y, w, h] = box;
  const float m = p * w, head = y + h - q * h, bottom = y + h, right = x + w;
  const float bend = bottom - 0.65f * q * h;
  path.StartFigure();
  path.AddLines(std::array{PointF{x + m / 2, head}, PointF{x, head}, PointF{x + m, y},
                           PointF{x + 2 * m, head}, PointF{x + 1.5f * m, head}, PointF{x + 1.5f * m, bend}});
  path.AddBezier(path.LastPoint(), {x + 1.5f * m, bottom - 0.35f * q * h},
                 {right - 1.5f * m, bottom - 0.35f * q * h}, {right - 1.5f * m, bend});
  path.AddLines(std::array{PointF{right - 1.5f * m, head}, PointF{right - 2 * m, head}, PointF{right - m, y},
                           PointF{right, head}, PointF{right - m / 2, head}, PointF{right - m / 2, bend}});
  path.AddBezier(path.LastPoint(), {right - m / 2, bottom - 0.15f * q * h},
                 {x + m / 2, bottom - 0.15f * q * h}, {x + m / 2, bend});
  path.CloseFigure();
}

void AddCircularArrow(VectorPath& path, const RectF& box, float, float q) {
  const float w = box.width, h = box.height;
  path.StartFigure();
  path.AddArc(box, -80, 340);
  const PointF end = path.LastPoint();
  path.AddLines(std::array{PointF{end.x, end.y - q * h / 2}, PointF{end.x + q * h, end.y + q * h / 2},
                           PointF{end.x, end.y + 1.5f * q * h}});
  path.AddArc(box.Inflated(-q * w, -q * h), -104, -335);
  path.CloseFigure();
}

void AddLineArrow(VectorPath& path, const RectF& box, float p, float q) {
  const auto [x, y, w, h] = box;
  const float m = p * h, round = 0.4f * m, head = x + w - 2 * q * w, neck = head + 0.6f * m;
  const float upper = y + (h - m) / 2, lower = y + (h + m) / 2;
  path.StartFigure();
  path.AddArc({x, upper, m, m}, 90, 180);
  path.AddLine(path.LastPoint(), {neck, upper});
  path.AddArc({head, y, round, round}, 180, 90);
  path.AddArc({x + w - round, y + h / 2 - round / 2, round, round}, -45, 90);
  path.AddArc({head, y + h - round, round, round}, 90, 90);
  path.AddLine({neck, lower}, {x + m / 2, lower});
  path.CloseFigure();
}

void AddSwallowArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, head = q * w, middle = h / 2;
  AddFigure(path, box,
            {{0, middle - m / 2},
             {0.2f * head, middle - m / 2},
             {0.4f * head, middle - m / 8},
             {1.1f * head, middle - m / 8},
             {head, middle - 0.4f * m},
             {w, middle},
             {head, middle + 0.4f * m},
             {1.1f * head, middle + m / 8},
             {0.4f * head, middle + m / 8},
             {0.2f * head, middle + m / 2},
             {0, middle + m / 2},
             {0.2f * head, middle}});
}

void AddFletchedArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, head = q * w, middle = h / 2;
  const float top = middle - m / 2, bottom = middle + m / 2, upper = middle - m / 8, lower = middle + m / 8;
  const auto at = [head](float share) { return share * head; };
  AddFigure(path, box,
            {{0, top},
             {at(0.1f), top},
             {at(0.2f), upper},
             {at(0.25f), upper},
             {at(0.15f), top},
             {at(0.25f), top},
             {at(0.35f), upper},
             {at(0.4f), upper},
             {at(0.3f), top},
             {at(0.4f), top},
             {at(0.5f), upper},
             {at(1.1f), upper},
             {head, middle - 0.4f * m},
             {w, middle},
             {head, middle + 0.4f * m},
             {at(1.1f), lower},
             {at(0.5f), lower},
             {at(0.4f), bottom},
             {at(0.3f), bottom},
             {at(0.4f), lower},
             {at(0.35f), lower},
             {at(0.25f), bottom},
             {at(0.15f), bottom},
             {at(0.25f), lower},
             {at(0.2f), lower},
             {at(0.1f), bottom},
             {0, bottom},
             {at(0.1f), middle}});
}

void AddSweptArrow(VectorPath& path, const RectF& box, float, float q) {
  const auto [x, y, w, h] = box;
  const float head = q * w;
  const auto at = [&, x = x, y = y, h = h](float share, float down) {
    return PointF{x + share * head, y + down * h};
  };
  const PointF tip{x + w, y + h / 2};
  path.StartFigure();
  path.AddBezier(at(0.4f, 0.5f), at(0.35f, 0.5f), at(0.1f, 0), at(0, 0));
  path.AddBezier(at(0, 0), at(0.45f, 0.125f), at(0.65f, 0.375f), at(1.1f, 0.375f));
  path.AddBezier(at(1.1f, 0.375f), at(1.075f, 0.3125f), at(1.025f, 0.1875f), at(1, 0));
  path.AddBezier(at(1, 0), {x + 0.8f * w, y + h / 4}, {x + 0.9f * w, y + 7 * h / 16}, tip);
  path.AddBezier(tip, {x + 0.9f * w, y + 9 * h / 16}, {x + 0.8f * w, y + 3 * h / 4}, at(1, 1));
  path.AddBezier(at(1, 1), at(1.025f, 0.8125f), at(1.075f, 0.6875f), at(1.1f, 0.625f));
  path.AddBezier(at(1.1f, 0.625f), at(0.65f, 0.625f), at(0.45f, 0.875f), at(0, 1));
  path.AddBezier(at(0, 1), at(0.1f, 0.875f), at(0.35f, 0.5f), at(0.4f, 0.5f));
  path.CloseFigure();
}

// Three arrows on a circle: radius of their middle line, half the width of their band.
struct Ring {
  Ring(const RectF& frame, float q)
      : box(frame),
        centre(frame.Centre()),
        middle(0.6f * HalfSmallerSide(frame)),
        band(0.2f * q * HalfSmallerSide(frame)) {}

  // `bands` half widths away from the middle line.
  PointF At(float bands, float degrees) const { return Polar(centre, middle + bands * band, degrees); }
  RectF Circle(float bands) const {
    const float r = middle + bands * band;
    return {centre.x - r, centre.y - r, 2 * r, 2 * r};
  }

  RectF box;
  PointF centre;
  float middle;
  float band;
};

void AddArrowRing(VectorPath& path, const RectF& box, float p, float q) {
  const Ring ring(box, q);
  for (const float tip : {-30.0f, 90.0f, 210.0f}) {
    const float base = tip - 45 * p, sweep = 120 - 45 * p;
    path.StartFigure();
    path.AddLine(ring.At(0, tip), ring.At(-2, base));
    path.AddArc(ring.Circle(-1), base, -sweep);
    path.AddArc(ring.Circle(1), tip - 120, sweep);
    path.AddLine(ring.At(2, base), ring.At(0, tip));
    path.CloseFigure();
  }
}

void AddSwirlRing(VectorPath& path, const RectF& box, float p, float q) {
  const Ring ring(box, q);
  for (const float turn : {-30.0f, 90.0f, 210.0f}) {
    const PointF tip = ring.At(-1, turn + 45 * p);
    path.StartFigure();
    path.AddBezier(ring.At(2, turn - 45 * p), ring.At(1, turn + 15 * p), ring.At(-1, turn + 30 * p), tip);
    path.AddBezier(tip, ring.At(1, turn - 30), ring.At(1, turn - 90), ring.At(1, turn - 120));
    path.AddArc(ring.Circle(1), turn - 120, 120 - 40 * p);
    path.CloseFigure();
  }
}

// The three arms of the recycling symbol, each followed by its fold. The third arm's angles differ by item.
void AddRecyclingArms(VectorPath& path, const Ring& ring, const std::array<float, 5>& third, auto addFold) {
  const float w = ring.box.width, h = ring.box.height, t = ring.band, m = ring.middle, x = w / 2, y = h / 2;
  const auto at = [&](float bands, float degrees) {
    return ring.At(bands, degrees) - PointF{ring.box.x, ring.box.y};
  };
  AddFigure(path, ring.box,
            {at(0, -15),
             at(-2, -37.5f),
             at(-1, -37.5f),
             {x - 1.1f * t, 0},
             {x + 1.1f * t, 0},
             at(1, -37.5f),
             at(2, -37.5f)});
  addFold(0);
  AddFigure(path, ring.box,
            {{x, y + m},
             {x + t, y + m - 2 * t},
             {x + t, y + m - t},
             {w, y + m - t},
             {w - t, y + m + t},
             {x + t, y + m + t},
             {x + t, y + m + 2 * t}});
  addFold(1);
  AddFigure(path, ring.box,
            {at(0, third[0]),
             at(-2, third[1]),
             at(-1, third[2]),
             {x - m - 1.5f * t, y + m + t},
             {x - m - 2.5f * t, y + m - t},
             at(1, third[3]),
             at(2, third[4])});
  addFold(2);
}

void AddStripedRecycling(VectorPath& path, const RectF& box, float, float q) {
  const Ring ring(box, q);
  const float w = box.width, h = box.height, t = ring.band, m = ring.middle, x = w / 2, y = h / 2;
  const PointF start{x - 1.1f * t, 0}, end = ring.At(-1, -37.5f) - PointF{box.x, box.y};
  const auto along = [&](float share) { return Between(start, end, share); };
  const float edge = end.y, quarter = w / 4;
  AddRecyclingArms(path, ring, {203, 153.5f, 173.75f, 185, 189.5f}, [&](int fold) {
    if (fold == 0) {
      AddFigure(path, box,
                {start,
                 {quarter + 0.35f * t, edge - 1.3f * t},
                 {quarter + 0.5f * t, edge - 0.8f * t},
                 along(0.09f)});
      AddFigure(path, box,
                {along(0.15f),
                 {quarter + 0.65f * t, edge - 0.6f * t},
                 {quarter + 0.85f * t, edge - 0.2f * t},
                 along(0.24f)});
      AddFigure(path, box,
                {along(0.3f),
                 {quarter + 1.1f * t, edge + 2},
                 {quarter + 1.4f * t, edge + 0.55f * t},
                 along(0.39f)});
    } else if (fold == 1) {
      for (int k = 0; k < 3; ++k) {
        const float off = 0.8f * static_cast<float>(k) * t;
        AddFigure(path, box,
                  {{w - off, y + m - t},
                   {w - off - 0.4f * t, y + m - t},
                   {x + m + 0.9f * t - off, y},
                   {x + m + 1.3f * t - off, y}});
      }
    } else {
      AddFigure(path, box,
                {{x - m - 0.34f * t, y + m - t},
                 {x - 0.5f * t, y + m - t},
                 {x - 0.8f * t, y + m - 0.6f * t},
                 {x - m - 0.5f * t, y + m - 0.6f * t}});
      AddFigure(path, box,
                {{x - m - 0.8f * t, y + m - 0.2f * t},
                 {x - 0.9f * t, y + m - 0.2f * t},
                 {x - 1.1f * t, y + m + 0.2f * t},
                 {x - m - t, y + m + 0.2f * t}});
      AddFigure(path, box,
                {{x - m - 1.3f * t, y + m + 0.6f * t},
                 {x - 1.3f * t, y + m + 0.6f * t},
                 {x - 1.5f * t, y + m + t},
                 {x - m - 1.5f * t, y + m + t}});
    }
  });
}

void AddSolidRecycling(VectorPath& path, const RectF& box, float, float q) {
  const Ring ring(box, q);
  const float w = box.width, h = box.height, t = ring.band, m = ring.middle, x = w / 2, y = h / 2;
  const float edge = ring.At(-1, -37.5f).y - box.y;
  AddRecyclingArms(path, ring, {202.5f, 153, 173.25f, 184.5f, 189}, [&](int fold) {
    if (fold == 0) {
      AddFigure(path, box,
                {{x - 1.1f * t, 0},
                 {w / 4 + 0.35f * t, edge - 1.4f * t},
                 {w / 4 + 1.45f * t, edge + 0.6f * t},
                 {x + 0.15f * t, 1.8f * t}});
    } else if (fold == 1) {
      AddFigure(path, box,
                {{w, y + m - t}, {x + m + 1.3f * t, y}, {x + m - 0.7f * t, y}, {w - 2 * t, y + m - t}});
    } else {
      AddFigure(path, box,
                {{x - m - 0.34f * t, y + m - t},
                 {x - 0.5f * t, y + m - t},
                 {x - 1.5f * t, y + m + t},
                 {x - m - 1.5f * t, y + m + t}});
    }
  });
}

constexpr AdjustLimits kBent{.most1 = 0.3f, .least2 = 0.6f, .most2 = 0.9f};
constexpr AdjustLimits kHooked{.most1 = 0.3f, .least2 = 0.5f};

constexpr std::array<ShapeRow, 14> kRows{{
    Arrow<AddBentUpArrow>(15, "Bent-up arrow", {"Shaft width", 0.15f, 0.05f, 0.3f},
                          {"Shaft length", 0.65f, 0.6f, 0.9f}, kBent),
    Arrow<AddLeftUpArrow>(16, "Left-up arrow", {"Shaft width", 0.15f, 0.05f, 0.3f},
                          {"Shaft length", 0.65f, 0.6f, 0.85f}, kBent),
    Arrow<AddHookedArrow>(17, "Hooked arrow", {"Shaft width", 0.2f, 0.05f, 0.3f},
                          {"Shaft length", 0.75f, 0.5f, 0.9f}, kHooked),
    Arrow<AddSweepingArrow>(18, "Sweeping arrow", {"Shaft width", 0.2f, 0.05f, 0.3f},
                            {"Shaft length", 0.75f, 0.5f, 0.9f}, kHooked),
    Arrow<AddDoubleUpArrow>(19, "Double up arrow", {"Shaft width", 0.15f, 0.05f, 0.25f},
                            {"Shaft length", 0.85f, 0.3f, 0.9f}),
    Arrow<AddCircularArrow>(20, "Circular arrow", 0.15f, {"Width", 0.15f, 0.05f, 0.3f}),
    Arrow<AddLineArrow>(21, "Line arrow", {"Shaft width", 0.15f, 0.05f, 0.5f},
                        {"Head length", 0.15f, 0.05f, 0.45f}, kHalves),
    Arrow<AddSwallowArrow>(22, "Swallow-tailed arrow", {"Width", 0.7f, 0.2f, 1},
                           {"Shaft length", 0.7f, 0.3f, 0.95f}),
    Arrow<AddFletchedArrow>(23, "Fletched arrow", {"Width", 0.7f, 0.2f, 1},
                            {"Shaft length", 0.7f, 0.3f, 0.95f}),
    Arrow<AddSweptArrow>(24, "Swept arrow", 0.7f, {"Shaft length", 0.7f, 0.3f, 0.9f}),
    Arrow<AddArrowRing>(25, "Arrow ring", {"Head length", 0.5f, 0.1f, 1}, {"Width", 0.5f, 0.2f, 1}),
    Arrow<AddSwirlRing>(26, "Swirling ring", {"Twist", 0.85f, 0.1f, 1}, {"Width", 0.85f, 0.2f, 1}),
    Arrow<AddStripedRecycling>(27, "Recycling, striped", 0.85f, {"Width", 0.85f, 0.3f, 1}),
    Arrow<AddSolidRecycling>(28, "Recycling", 0.85f, {"Width", 0.85f, 0.3f, 1}),
}};

}  // namespace

std::span<const ShapeRow> BentArrows() { return kRows; }
