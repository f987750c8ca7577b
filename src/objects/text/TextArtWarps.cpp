#include "objects/text/TextArtWarps.h"

#include <functional>
#include <numbers>

#include "platform/Bezier.h"

namespace {

// Pieces short enough to follow a bend, all as Beziers, so that straight stems become smooth curves.
template <class Move>
void BendPoints(VectorPath& path, float longestPiece, Move move) {
  VectorPath bent;
  const auto add = [&](const Bezier& piece) {
    const double length = Length(piece.control1 - piece.from) + Length(piece.control2 - piece.control1) +
                          Length(piece.to - piece.control2);
    const int parts = std::clamp(Truncate(std::ceil(length / longestPiece)), 1, 64);
    for (int i = 0; i < parts; ++i) {
      const Bezier part = piece.Part(static_cast<double>(i) / parts, static_cast<double>(i + 1) / parts);
      bent.AddBezier(move(ToPoint(part.from)), move(ToPoint(part.control1)), move(ToPoint(part.control2)),
                     move(ToPoint(part.to)));
    }
  };
  for (const PathFigure& figure : path.Figures()) {
    bent.StartFigure();
    for (const Segment& segment : figure.Segments())
      if (segment.isCurve || segment.from != segment.to) add(segment.Curve());
    if (figure.isClosed) bent.CloseFigure();
  }
  bent.SetRule(path.Rule());
  path = std::move(bent);
}

// --- Along a curve ---

// Control points in shares of the curve's box; the last row also stands for any other number.
struct CurveRow {
  int subStyle;
  std::array<PointF, 4> points;
};
constexpr CurveRow kCurves[] = {
    {7, {{{0, 0.5f}, {0.25f, 0.125f}, {0.75f, 0.125f}, {1, 0.5f}}}},
    {8, {{{0, 0.5f}, {0.4f, 0}, {0.6f, 1}, {1, 0.5f}}}},
    {9, {{{0, 0.5f}, {0.4f, 1}, {0.6f, 0}, {1, 0.5f}}}},
    {10, {{{0, 0}, {0.25f, 0.5f}, {0.75f, 0.5f}, {1, 0}}}},
};

void BendAlongCurve(VectorPath& letters, const CurveRow& row, const RectF& box) {
  const double width = box.width, height = std::max(box.height, box.width / 2);
  const auto at = [&](PointF share) { return Vector(share.x * width, share.y * height); };
  const Bezier curve{at(row.points[0]), at(row.points[1]), at(row.points[2]), at(row.points[3])};
  BendPoints(letters, box.height / 8, [&](PointF point) {
    const double along = std::clamp((point.x - box.x) / width, 0.0, 1.0);
    const Vector slope = curve.Slope(along);
    const double length = std::max(Length(slope), 1e-6);
    // Letters stand upright on the curve, which runs through their middle.
    const double below = point.y - box.Centre().y;
    return ToPoint(curve.At(along) + Vector(-slope.y, slope.x) * (below / length));
  });
}

// --- Between two edges ---

// Where a column of letters begins and ends, in shares of the box's height, for a place across the box from 0
// to 1.
struct Edges {
  double top = 0;
  double bottom = 1;
};
struct EnvelopeRow {
  int subStyle;
  Edges (*at)(double across);
};

// Half an ellipse over the whole width: 0 at both ends, 1 in the middle.
double Arch(double across) { return std::sqrt(std::max(0.0, 1 - std::pow(2 * across - 1, 2))); }
// 0 at both ends, half in the middle.
double Roof(double across) { return std::min(across, 1 - across); }
// From full height at the left to half height at the right, along a quarter of an ellipse.
double Narrowing(double across) { return 1 - std::sqrt(std::max(0.0, 1 - std::pow(1 - across, 2))) / 2; }
double Wave(double across) { return std::sin(2 * std::numbers::pi * across); }

// The first edge is set by one step and the second by another that works on its result.
Edges TopThenBottom(double top, double scale) { return {top * scale, scale}; }
Edges BottomThenTop(double bottom, double scale) { return {1 - scale, 1 - scale + bottom * scale}; }

Edges Narrowed(double across) {
  const double height = Narrowing(across), bulge = (1 - Arch(across)) / 4;
  return TopThenBottom(1 - height, (height - bulge) / height);
}

constexpr EnvelopeRow kEnvelopes[] = {
    {15,
     [](double x) {
       return Edges{0, 0.5 + Roof(x)};
     }},
    {16,
     [](double x) {
       return Edges{0.5 - Roof(x), 1};
     }},
    {17,
     [](double x) {
       return Edges{(1 - Arch(x)) / 2, (1 + Arch(x)) / 2};
     }},
    {18,
     [](double x) {
       return Edges{(Arch(x) - 1) / 2, (3 - Arch(x)) / 2};
     }},
    {19,
     [](double x) {
       return Edges{0, Arch(x)};
     }},
    {20,
     [](double x) {
       return Edges{0, 1 - Arch(x) / 2};
     }},
    {21,
     [](double x) {
       return Edges{1 - Arch(x), 1};
     }},
    {22,
     [](double x) {
       return Edges{Arch(x) / 2, 1};
     }},
    {23, Narrowed},
    {24, [](double x) { return Narrowed(1 - x); }},
    {25, [](double x) { return TopThenBottom(Arch(x) / 2, 1 / (2 - Arch(x))); }},
    {26, [](double x) { return BottomThenTop(1 - Arch(x) / 2, 1 / (2 - Arch(x))); }},
    {27, [](double x) { return TopThenBottom((1 - Wave(x)) / 8, 6 / (7 + Wave(x))); }},
    {28, [](double x) { return TopThenBottom((1 + Wave(x)) / 8, 6 / (7 - Wave(x))); }},
    {29,
     [](double x) {
       const double slope = 0.5 - Roof(x);
       return TopThenBottom(slope / 2, (2 - 2 * slope) / (2 - slope));
     }},
    {30,
     [](double x) {
       return Edges{1 - Arch(x), 1};
     }},
};

void BendBetweenEdges(VectorPath& letters, const EnvelopeRow& row, const RectF& box) {
  BendPoints(letters, box.height / 8, [&](PointF point) {
    const Edges edges = row.at(std::clamp<double>((point.x - box.x) / box.width, 0, 1));
    const double share = (point.y - box.y) / box.height;
    return PointF{point.x,
                  static_cast<float>(box.y + box.height * (edges.top + share * (edges.bottom - edges.top)))};
  });
}

// --- Into a perspective ---

void BendToPerspective(VectorPath& letters, int subStyle, const RectF& box) {
  constexpr float kFlatness = 0.1f;
  const float x = box.x, y = box.y, w = box.width, h = box.height;
  if (subStyle == 12)
    letters.Warp(box, {x, y + h / 4}, {x + w, y}, {x, y + 3 * h / 4}, {x + w, y + h}, kFlatness);
  else if (subStyle == 13)
    letters.Warp(box, {x, y}, {x + w, y + h / 4}, {x, y + h}, {x + w, y + 3 * h / 4}, kFlatness);
  else
    letters.Warp(box, {x + w / 5, y}, {x + 4 * w / 5, y}, {x, y + h}, {x + w, y + h}, kFlatness);
}

}  // namespace

void BendLetters(VectorPath& letters, int subStyle, const RectF& box) {
  if (box.width <= 0 || box.height <= 0 || letters.IsEmpty()) return;
  if (subStyle >= 12 && subStyle <= 14) return BendToPerspective(letters, subStyle, box);
  for (const CurveRow& row : kCurves)
    if (row.subStyle == subStyle) return BendAlongCurve(letters, row, box);
  for (const EnvelopeRow& row : kEnvelopes)
    if (row.subStyle == subStyle) return BendBetweenEdges(letters, row, box);
}
