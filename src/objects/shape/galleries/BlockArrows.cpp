#include <array>

#include "objects/shape/galleries/ArrowRows.h"

namespace {

void AddRightArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, head = 2 * q * w;
  AddFigure(path, box,
            {{0, p * h}, {head, p * h}, {head, 0}, {w, h / 2}, {head, h}, {head, h - p * h}, {0, h - p * h}});
}

void AddSlantedArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, head = 2 * q * w;
  AddFigure(path, box,
            {{m / 2, m},
             {head, m},
             {head + m / 2, 0.15f * m},
             {w, h / 2},
             {head - m, h},
             {head - m / 2, h - m},
             {0, h - m}});
}

void AddLeftRightArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, left = (w - q * w) / 2, right = (w + q * w) / 2;
  AddFigure(path, box,
            {{left, m},
             {right, m},
             {right, 0},
             {w, h / 2},
             {right, h},
             {right, h - m},
             {left, h - m},
             {left, h},
             {0, h / 2},
             {left, 0}});
}

void AddUpDownArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, top = (h - q * h) / 2, bottom = (h + q * h) / 2;
  const float left = (w - p * w) / 2, right = (w + p * w) / 2;
  AddFigure(path, box,
            {{left, bottom},
             {left, top},
             {0, top},
             {w / 2, 0},
             {w, top},
             {right, top},
             {right, bottom},
             {w, bottom},
             {w / 2, h},
             {0, bottom}});
}

void AddRightCallout(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, body = q * w, head = (w + q * w) / 2;
  AddFigure(path, box,
            {{0, h},
             {0, 0},
             {body, 0},
             {body, (h - m) / 2},
             {head, (h - m) / 2},
             {head, h / 2 - m},
             {w, h / 2},
             {head, h / 2 + m},
             {head, (h + m) / 2},
             {body, (h + m) / 2},
             {body, h}});
}

void AddLeftRightCallout(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, upper = (h - m) / 2, lower = (h + m) / 2;
  const float left = (w - q * w) / 2, right = (w + q * w) / 2, leftHead = left / 2,
              rightHead = (w + right) / 2;
  AddFigure(path, box,
            {{left, h},
             {left, lower},
             {leftHead, lower},
             {leftHead, h / 2 + m},
             {0, h / 2},
             {leftHead, h / 2 - m},
             {leftHead, upper},
             {left, upper},
             {left, 0},
             {right, 0},
             {right, upper},
             {rightHead, upper},
             {rightHead, h / 2 - m},
             {w, h / 2},
             {rightHead, h / 2 + m},
             {rightHead, lower},
             {right, lower},
             {right, h}});
}

void AddLeftRightUpArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, m = p * h, middle = w / 2;
  const float left = (w - q * w) / 2, right = (w + q * w) / 2, shaft = h - 1.5f * m, head = h - 2.5f * m;
  AddFigure(path, box,
            {{left, h - m / 2},
             {left, h},
             {0, h - m},
             {left, h - 2 * m},
             {left, shaft},
             {middle - m / 2, shaft},
             {middle - m / 2, head},
             {middle - m, head},
             {middle, 0},
             {middle + m, head},
             {middle + m / 2, head},
             {middle + m / 2, shaft},
             {right, shaft},
             {right, h - 2 * m},
             {w, h - m},
             {right, h},
             {right, h - m / 2}});
}

// A body with the same arm on each side: shafts and heads are shares of the margin around it.
void AddQuadArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float margin = 1 - q;
  // Share of the half width and half height from the centre: out to the edge, then across it.
  const auto addSide = [&](std::vector<PointF>& points, auto turn) {
    const float shaft = p * margin, head = 3 * shaft, body = 1 - margin, base = 1 - margin / 2;
    for (const PointF at :
         {PointF{body, -body}, PointF{body, -shaft}, PointF{base, -shaft}, PointF{base, -head}, PointF{1, 0},
          PointF{base, head}, PointF{base, shaft}, PointF{body, shaft}}) {
      const PointF turned = turn(at);
      points.push_back(
          {box.Centre().x + turned.x * box.width / 2, box.Centre().y + turned.y * box.height / 2});
    }
  };
  std::vector<PointF> points;
  addSide(points, [](PointF at) { return PointF{-at.x, -at.y}; });
  addSide(points, [](PointF at) { return PointF{at.y, -at.x}; });
  addSide(points, [](PointF at) { return at; });
  addSide(points, [](PointF at) { return PointF{-at.y, at.x}; });
  path.AddPolygon(points);
}

void AddStripedArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, upper = (h - p * h) / 2, lower = (h + p * h) / 2;
  const float start = w / 5 + 5, head = start + q * w;
  path.AddRectangle({box.x + w / 40, box.y + upper, w / 20, p * h});
  path.AddRectangle({box.x + w / 14 + 5, box.y + upper, w / 10, p * h});
  AddFigure(path, box,
            {{start, upper}, {head, upper}, {head, 0}, {w, h / 2}, {head, h}, {head, lower}, {start, lower}});
}

void AddNotchedArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, head = q * w;
  AddFigure(path, box,
            {{0, (h - p * h) / 4},
             {head, (h - p * h) / 2},
             {head, 0},
             {w, h / 2},
             {head, h},
             {head, (h + p * h) / 2},
             {0, (3 * h + p * h) / 4},
             {w / 10, h / 2}});
}

void AddChevron(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height;
  AddFigure(path, box, {{0, 0}, {q * w, 0}, {w, h / 2}, {q * w, h}, {0, h}, {p * w / 2, h / 2}});
}

void AddBarbedArrow(VectorPath& path, const RectF& box, float p, float q) {
  const float w = box.width, h = box.height, barb = w - q * w, neck = w - 0.6f * q * w;
  const float upper = (h - p * h) / 2, lower = (h + p * h) / 2;
  AddFigure(path, box,
            {{barb, 0},
             {neck, 0},
             {w, h / 2},
             {neck, h},
             {barb, h},
             {neck, lower},
             {0, lower},
             {0, upper},
             {neck, upper}});
}

void AddRisingArrow(VectorPath& path, const RectF& box, float p, float q) {
  const auto [x, y, w, h] = box;
  const float band = p * h, head = q * w;
  path.StartFigure();
  path.AddBezier({x, y + h}, {x, y + 0.75f * h}, {x + head / 2, y + band}, {x + 1.1f * head, y + band});
  path.AddLines(std::array{PointF{x + head, y}, PointF{x + w, y + 1.5f * band},
                           PointF{x + head, y + 3 * band}, PointF{x + 1.1f * head, y + 2 * band}});
  path.AddBezier(path.LastPoint(), {x + head / 2, y + 2 * band}, {x + 6, y + 0.75f * h}, {x + 3, y + h});
  path.CloseFigure();
}

void AddTurnArrow(VectorPath& path, const RectF& box, float, float) {
  const auto [x, y, w, h] = box;
  path.StartFigure();
  path.AddLine({x, y + h}, {x, y + 5 * h / 8});
  path.AddArc({x, y, 7 * w / 8, 3 * h / 8}, 180, 180);
  path.AddLines(std::array{PointF{x + 7 * w / 8, y + 3 * h / 8}, PointF{x + w, y + 3 * h / 8},
                           PointF{x + 3 * w / 4, y + 5 * h / 8}, PointF{x + w / 2, y + 3 * h / 8},
                           PointF{x + 5 * w / 8, y + 3 * h / 8}});
  path.AddArc({x + w / 4, y + h / 6, 3 * w / 8, h / 8}, 0, -180);
  path.AddLines(std::array{PointF{x + w / 4, y + 3 * h / 8}, PointF{x + w / 4, y + h}});
  path.CloseFigure();
}

constexpr std::array<ShapeRow, 14> kRows{{
    Arrow<AddRightArrow>(1, "Right arrow", {"Shoulder", 0.25f, 0, 0.45f},
                         {"Shaft length", 0.25f, 0.05f, 0.45f}, kHalves),
    Arrow<AddSlantedArrow>(2, "Slanted arrow", {"Shoulder", 0.25f, 0, 0.45f},
                           {"Shaft length", 0.25f, 0.05f, 0.45f}, kHalves),
    Arrow<AddLeftRightArrow>(3, "Left-right arrow", {"Shoulder", 0.25f, 0, 0.45f},
                             {"Shaft length", 0.6f, 0.5f, 0.9f}, {.most1 = 0.5f, .least2 = 0.5f}),
    Arrow<AddUpDownArrow>(4, "Up-down arrow", {"Shaft width", 0.25f, 0.05f, 0.5f},
                          {"Shaft length", 0.6f, 0.5f, 0.9f}, {.most1 = 0.5f, .least2 = 0.5f}),
    Arrow<AddRightCallout>(5, "Right callout", {"Arrow width", 0.35f, 0.05f, 0.4f},
                           {"Body length", 0.65f, 0.5f, 0.9f}, {.most1 = 0.4f, .least2 = 0.5f}),
    Arrow<AddLeftRightCallout>(6, "Left-right callout", {"Arrow width", 0.35f, 0.05f, 0.5f},
                               {"Body length", 0.65f, 0.2f, 0.8f}),
    Arrow<AddLeftRightUpArrow>(7, "Three-way arrow", {"Arrow width", 0.35f, 0.1f, 0.4f},
                               {"Shaft length", 0.75f, 0.5f, 0.9f}, {.most1 = 0.4f, .least2 = 0.5f}),
    Arrow<AddQuadArrow>(8, "Four-way callout", {"Arrow width", 0.5f, 0.1f, 0.4f},
                        {"Body size", 0.5f, 0.1f, 0.5f}, {.most1 = 0.4f, .most2 = 0.5f}),
    Arrow<AddStripedArrow>(9, "Striped arrow", {"Shaft width", 0.35f, 0.1f, 0.9f},
                           {"Shaft length", 0.35f, 0.1f, 0.65f}),
    Arrow<AddNotchedArrow>(10, "Notched arrow", {"Shaft width", 0.35f, 0.1f, 0.9f},
                           {"Shaft length", 0.35f, 0.2f, 0.9f}),
    Arrow<AddChevron>(11, "Chevron", {"Notch", 0.25f, 0, 1}, {"Body length", 0.65f, 0.5f, 0.95f}),
    Arrow<AddBarbedArrow>(12, "Barbed arrow", {"Shaft width", 0.25f, 0.05f, 0.6f},
                          {"Head length", 0.65f, 0.2f, 0.9f}),
    Arrow<AddRisingArrow>(13, "Rising arrow", {"Shaft width", 0.2f, 0.1f, 0.3f},
                          {"Shaft length", 0.8f, 0.5f, 0.9f}, {.most1 = 0.3f}),
    {14, "Turn arrow", {.shapeFlag = 0}, AddArrow<AddTurnArrow>},
}};

}  // namespace

std::span<const ShapeRow> BlockArrows() { return kRows; }
