/*
 * Paints calligraphy strokes by style number and gives the area of those that are one shape. The
 * outline is turned into spines, and for each one a row of the style table either builds a single
 * body, which PaintBody fills and edges, or paints by itself in several passes. Profiles give the
 * width at sample points, and WidthsOf turns them into a smooth function of the place along the
 * line. CalligraphyShape uses the same bodies as the painting, so a change to a body changes both.
 */
#include "objects/curve/BrushStrokes.h"
#include "objects/curve/StrokeSpine.h"
#include "platform/ColourMath.h"
#include "platform/CurveFitting.h"

namespace {

// What a body needs to be built without a canvas, which lets CalligraphyShape use the same
// functions as the painters. It holds references, so the curve and the spine must outlive it.
struct Line {
  const CCurveObject& curve;
  // The figure alone.
  const Spine& spine;
  float width;
};

struct Stroke : Line {
  Canvas& canvas;
  const Pen& pen;

  // Lighter steps change the colour alone: the fill's alpha stays the same, so passes of a
  // translucent stroke add up where they overlap.
  Argb Colour(int lighter = 0) const {
    return ToArgb(LightenWithinRange(curve.m_fillColor, lighter), curve.m_fillAlpha);
  }
  void Fill(const VectorPath& area, int lighter = 0) const { canvas.Fill(area, SolidBrush{Colour(lighter)}); }
  // In the stroke's own colour.
  void Line(const VectorPath& path, float lineWidth, int lighter = 0) const {
    // A copy, so that whatever else the pen carries is kept while colour, width and joins are
    // replaced.
    Pen own = pen;
    own.brush = SolidBrush{Colour(lighter)};
    own.width = lineWidth;
    own.join = LineJoin::Round;
    canvas.Stroke(path, own);
  }
};

// --- Widths, in shares of the brush's, at the i-th of n points ---

using Profile = float (*)(float i, float n);

template <int percent>
float Taper(float i, float n) {
  // Worked from left to right in floats: `percent / 100` on its own would be a division of
  // integers and give 0 for 50. With 50 the last point gets 0.5, with 0 the width stays the same
  // throughout.
  return 1 - i / (n - 1) * percent / 100;
}
float Widen(float i, float n) { return i / (n - 1); }
// With ten points the width falls by a seventh at each step to 3/7 at the fifth, goes on with 5/9
// at the sixth and is full again at the last.
float Pinch(float i, float n) { return i <= n / 2 - 1 ? 1 - i / (0.8f * n - 1) : i / (n - 1); }
float Bead(float i, float) { return std::fmod(i, 2.f) == 0 ? 1 : 0.6f; }

float SwellTo(float peak, float i, float n) {
  // Both ends are points, even where the peak is the last one: SwellToEnd with ten points climbs
  // to 8/9 at the ninth and then closes to 0. With the peak at 4, the ninth point gets (10 - 8) /
  // 5 = 0.4.
  if (i == 0 || i == n - 1) return 0;
  return i <= peak ? i / peak : (n - i) / (n / 2);
}
float SwellToMiddle(float i, float n) { return SwellTo(std::trunc((n - 1) / 2), i, n); }
float SwellToSecond(float i, float n) { return SwellTo(1, i, n); }
float SwellToThirdLast(float i, float n) { return SwellTo(n - 3, i, n); }
float SwellToEnd(float i, float n) { return SwellTo(n - 1, i, n); }

float Lens(float i, float n) { return 2 * std::min(i, n - 1 - i) / (n - 1); }

float TaperRibbon(float i, float n) {
  // With ten points the second and third have the full width, the fourth gets 0.7 and the ninth
  // 0.2.
  if (i == 0 || i == n - 1) return 0;
  return i < 3 ? 1 : (n - i) / n;
}
float LensRibbon(float i, float n) {
  if (i == 0 || i == n - 1) return 0;
  return i <= std::floor(n / 2) ? 2 * i / n : (n - i) / n;
}

// The profile along a line of any number of points, without kinks. Lines of few points get the form of ten.
std::function<float(const SpinePoint&)> WidthsOf(const Line& stroke, Profile profile, float width) {
  constexpr int kFewest = 10;
  // At least ten samples also keep the profiles from dividing by n - 1 = 0. A curve with more
  // points gets one sample for each, so Bead makes more beads on it.
  const int count = std::max(stroke.curve.PointCount(), kFewest);
  std::vector<float> widths;
  for (int i = 0; i < count; ++i)
    widths.push_back(width * profile(static_cast<float>(i), static_cast<float>(count)));
  // The samples are captured by value, since the function is used after this call has returned.
  return [widths](const SpinePoint& point) {
    const auto last = static_cast<int>(widths.size()) - 1;
    const float place = point.share * static_cast<float>(last);
    // Kept one below the last sample, so that the end of the line is t = 1 of the last interval:
    // with ten samples, share 1 gives place 9, i = 8 and t = 1.
    const int i = std::clamp(Truncate(place), 0, last - 1);
    const auto at = [&](int index) { return widths[static_cast<size_t>(std::clamp(index, 0, last))]; };
    const float t = place - static_cast<float>(i), before = at(i), after = at(i + 1);
    // The slope at a sample is half the difference between its two neighbours, so adjoining
    // intervals agree on it and no kink shows. At the ends, where a neighbour is missing, the
    // slope of the interval itself is taken.
    const float slopeBefore = i == 0 ? after - before : (after - at(i - 1)) / 2;
    const float slopeAfter = i == last - 1 ? after - before : (at(i + 2) - before) / 2;
    // Coefficients of the cubic that passes through `before` and `after` with these two slopes.
    const float bend = 3 * (after - before) - 2 * slopeBefore - slopeAfter;
    const float rest = 2 * (before - after) + slopeBefore + slopeAfter;
    // The cubic can dip below zero beside a sample of 0, and a negative width would swap the edges
    // of the stroke.
    return std::max(0.f, before + t * (slopeBefore + t * (bend + t * rest)));
  };
}

// --- Bodies: one filled area with the outline's pen around it ---

void PaintBody(const Stroke& stroke, const VectorPath& body) {
  // Decides the order of edge and fill. Under an opaque fill the edge goes first at double width:
  // of a pen 2 wide, 4 are drawn and the 2 outside the body stay visible. A translucent fill would
  // let the inner half show through, so there the edge is drawn last at its plain width.
  const bool isOpaque = stroke.curve.m_fillAlpha == 255;
  // An outline in the stroke's own colour would only blunt its ends.
  const bool hasEdge = stroke.curve.m_outlineColor != stroke.curve.m_fillColor;
  Pen edge = stroke.pen;
  edge.join = LineJoin::Round;
  if (hasEdge && isOpaque) {
    // The fill covers what lies inside, where the line crosses itself.
    edge.width *= 2;
    stroke.canvas.Stroke(body, edge);
  }
  stroke.Fill(body);
  if (hasEdge && !isOpaque) stroke.canvas.Stroke(body, edge);
}

// Profile and end caps are template arguments, so that each combination is a plain function that
// fits into the style table.
template <Profile profile, bool roundStart, bool roundEnd>
VectorPath ProfileBody(const Line& line) {
  return StrokeBody(line.spine, WidthsOf(line, profile, line.width), roundStart, roundEnd);
}

template <bool isRound>
VectorPath StraightBody(const Line& line) {
  return StrokeBody(
      StraightSpine(line.spine), [&](const SpinePoint&) { return line.width; }, isRound, isRound);
}

// A nib held at 45 degrees, a little thick itself: lines along it don't vanish.
VectorPath BroadNibBody(const Line& line) {
  constexpr float kThickness = 0.05f;
  return StrokeBand(line.spine, [&](const SpinePoint& point) {
    const float half = line.width / 2;
    // The nib's offset runs along the diagonal (1, 1). Its sign follows the side that `across`
    // points to, so the first edge stays on that side when the line turns; otherwise the edges
    // would change places and the band would twist.
    const float side = std::copysign(half, point.across.x + point.across.y);
    // With a width of 20 the edge lies at (10, 10) or (-10, -10), plus `across` times 1. Where the
    // line runs along the diagonal, that last part is what gives the band its thickness.
    const PointF edge = PointF{side, side} + point.across * (line.width * kThickness);
    return StrokeEdges{edge, edge * -1};
  });
}

// --- Passes that grow narrower and lighter ---

template <bool isTapered>
void PaintGlow(const Stroke& stroke) {
  constexpr float kMostPasses = 60;
  // Narrow strokes lose one unit of width at each pass, wide ones a sixtieth: a width of 30 makes
  // 30 passes, one of 120 makes 60 passes that are 2 apart.
  const float step = std::max(1.f, stroke.width / kMostPasses);
  VectorPath line;
  // Without a taper the passes differ in pen width alone, so one line serves them all. A tapered
  // pass needs a body of its own.
  if (!isTapered) line = ShiftedLine(stroke.spine, [](const SpinePoint&) { return PointF{}; });
  int lighter = 0;
  // From wide to narrow, because each pass lies on top of the one before; the other way round the
  // wide ones would hide the rest. Even the widest is already one step lighter than the fill
  // colour.
  for (float width = stroke.width; width > 0; width -= step) {
    lighter += stroke.curve.m_bristleStiffness;
    if (isTapered)
      stroke.Fill(StrokeBody(stroke.spine, WidthsOf(stroke, Taper<100>, width), true), lighter);
    else
      stroke.Line(line, width, lighter);
  }
}

// --- Copies of the line beside it ---

void PaintCopies(const Stroke& stroke, std::span<const PointF> shifts) {
  // Shifts are in brush widths, while the lines themselves keep the thickness of the curve's pen.
  for (const PointF shift : shifts)
    stroke.Line(ShiftedLine(stroke.spine, [&](const SpinePoint&) { return shift * stroke.width; }),
                stroke.pen.width);
}

void PaintFiveLines(const Stroke& stroke) {
  PaintCopies(stroke, std::array<PointF, 5>{{{1, 0.5f}, {-1, -0.5f}, {}, {-2, -1}, {2, 1}}});
}

void PaintNineLines(const Stroke& stroke) {
  std::vector<PointF> shifts;
  // From (-2, -1) to (2, 1) widths, with (0, 0), the curve itself, as the fifth.
  for (int i = -4; i <= 4; ++i) shifts.push_back(PointF{0.5f, 0.25f} * static_cast<float>(i));
  PaintCopies(stroke, shifts);
}

void PaintSevenLines(const Stroke& stroke) {
  PaintCopies(stroke,
              std::array<PointF, 7>{
                  {{}, {2, 1}, {-2, -1}, {1.25f, 0.65f}, {-1.25f, -0.65f}, {0.5f, 0.3f}, {-0.5f, -0.3f}}});
}

// Pairs of lines that close in on the curve, each pair lighter or darker.
template <int lighterEach>
void PaintHatch(const Stroke& stroke) {
  constexpr float kMostPasses = 100;
  const float step = std::max(1.f, stroke.width / kMostPasses);
  // With shrinking on, the shift fades with the place along the line: a pair starts at full
  // distance and meets on the curve at share 1.
  const float shrink = stroke.curve.m_scatterShrink ? 1 : 0;
  int lighter = 0;
  for (float width = stroke.width; width > 0; width -= step) {
    lighter += lighterEach;
    for (const float side : {-width, width})
      stroke.Line(ShiftedLine(stroke.spine,
                              [&](const SpinePoint& point) {
                                const float shift = side * (1 - shrink * point.share);
                                // The same amount in x and y, so the pairs lie apart along a
                                // diagonal of the page, whichever way the curve runs.
                                return PointF{shift, shift};
                              }),
                  1, lighter);
  }
}

// Lines that stand ever closer the farther out they are.
template <bool isHatched>
void PaintEcho(const Stroke& stroke) {
  constexpr int kPasses = 8;
  const PointF way = isHatched ? PointF{1, 1} : PointF{0, 1};
  const float widest = stroke.width * (isHatched ? 1 : 2);
  float shift = 0;
  for (int pass = 0; pass < kPasses; ++pass) {
    for (const float side : {-shift, shift})
      stroke.Line(ShiftedLine(stroke.spine, [&](const SpinePoint&) { return way * side; }), stroke.pen.width);
    // The gaps are 7, 6, 5 and so on down to 1 parts of 28, which add up to 1: the first pass lies
    // on the curve itself and the eighth exactly at `widest`. The step after the last pass is 0.
    shift += widest * 2 * static_cast<float>(kPasses - 1 - pass) / (kPasses * (kPasses - 1));
  }
  if (!isHatched) return;
  const float gap = std::max(3.f, stroke.width / 4);
  float next = 0;
  VectorPath hatches;
  for (const SpinePoint& point : stroke.spine) {
    // Hatches start at points of the spine, so they stand at least `gap` apart, and farther where
    // its points are sparse. The next place counts from the point used, not from a fixed grid.
    if (point.length < next) continue;
    next = point.length + gap;
    // A figure for each hatch, or they would be joined into one zigzag line.
    hatches.StartFigure();
    hatches.AddLine(point.at - way * widest, point.at + way * widest);
  }
  stroke.Line(hatches, stroke.pen.width);
}

// --- Shaded bands side by side ---

void PaintShadedBand(const Stroke& stroke) {
  const float shrink = stroke.curve.m_scatterShrink ? 1 : 0;
  for (int band = 0; band < 4; ++band)
    stroke.Fill(StrokeBand(stroke.spine,
                           [&](const SpinePoint& point) {
                             // With a width of 20 and no shrinking the unit is (20, 10), and the
                             // four bands run from (-40, -20) to (40, 20). Neighbours share an
                             // edge, so no gap shows between them.
                             const float size = stroke.width * (1 - shrink * point.share);
                             const PointF unit{size, size / 2};
                             const auto place = static_cast<float>(band - 2);
                             return StrokeEdges{unit * place, unit * (place + 1)};
                           }),
                30 * band);
}

// From `first` to `first` + `step` in shares of the width where the lens is thickest.
void FillLens(const Stroke& stroke, float first, float step, int lighter) {
  const auto swell = WidthsOf(stroke, Lens, stroke.width);
  stroke.Fill(StrokeBand(stroke.spine,
                         [&](const SpinePoint& point) {
                           // Both edges scale with the same swell, so bands that meet in the
                           // middle of the lens also meet at its pointed ends.
                           const PointF unit = point.across * swell(point);
                           return StrokeEdges{unit * (first + step), unit * first};
                         }),
              lighter);
}

void PaintShadedLens(const Stroke& stroke) {
  for (int band = 0; band < 4; ++band)
    FillLens(stroke, -1 + 0.5f * static_cast<float>(band), 0.5f, 15 * band);
}

void PaintTubeLens(const Stroke& stroke) {
  // Five bands cover -1.25 to 1.25 of the swell. The middle one has the plain colour, and those
  // beside it are 20 and 40 lighter, alike on both sides.
  for (int band = -2; band <= 2; ++band)
    FillLens(stroke, 0.5f * static_cast<float>(band) - 0.25f, 0.5f, 20 * std::abs(band));
}

template <bool hasSpine>
void PaintEdgedBand(const Stroke& stroke) {
  const PointF way = stroke.spine.back().at - stroke.spine.front().at;
  // Judged by the first and last point: a way of (10, 40) is steep, as 40 > 30. Shifts in y would
  // run along such a line and leave the band without breadth, so it gets a constant width across
  // the line. Flatter lines get edges that start one width above and below and close in at the
  // end.
  const bool isSteep = std::abs(way.y) > 3 * std::abs(way.x);
  const auto toEdge = [&](const SpinePoint& point) {
    return isSteep ? point.across * (stroke.width / 2) : PointF{0, stroke.width * (1 - point.share)};
  };
  stroke.Fill(StrokeBand(stroke.spine, [&](const SpinePoint& point) {
    return StrokeEdges{toEdge(point), toEdge(point) * -1};
  }));
  // The edges go over the fill in the outline's colour without the fill's alpha, at a twentieth of
  // the brush width.
  Pen edge(ToArgb(stroke.curve.m_outlineColor), stroke.width * 0.05f);
  edge.join = LineJoin::Round;
  for (const float side : {-1, 0, 1})
    if (side != 0 || hasSpine)
      stroke.canvas.Stroke(
          ShiftedLine(stroke.spine, [&](const SpinePoint& point) { return toEdge(point) * side; }), edge);
}

// With the line of the curve through it, to its very ends.
template <Profile profile>
void PaintRibbon(const Stroke& stroke) {
  // The fill goes first, so that the line through the ribbon stays visible.
  stroke.Fill(StrokeBody(stroke.spine, WidthsOf(stroke, profile, stroke.width)));
  stroke.Line(ShiftedLine(stroke.spine, [](const SpinePoint&) { return PointF{}; }), stroke.pen.width);
}

// One area, or a painter of its own.
struct Style {
  // Not explicit, so that the table can list bare functions. Their signature picks the
  // constructor, and exactly one of the two pointers is set.
  constexpr Style(VectorPath (*bodyOf)(const Line&)) : body(bodyOf) {}
  constexpr Style(void (*painter)(const Stroke&)) : paint(painter) {}

  VectorPath (*body)(const Line& line) = nullptr;
  void (*paint)(const Stroke& stroke) = nullptr;
};

// By number, from 1.
constexpr Style kStyles[] = {
    ProfileBody<Taper<100>, true, false>,
    ProfileBody<Taper<0>, true, true>,
    ProfileBody<Pinch, true, true>,
    ProfileBody<SwellToMiddle, false, false>,
    ProfileBody<Taper<50>, true, true>,
    ProfileBody<Widen, false, true>,
    StraightBody<true>,
    ProfileBody<Taper<100>, false, false>,
    ProfileBody<SwellToEnd, false, false>,
    BroadNibBody,
    StraightBody<false>,
    ProfileBody<Bead, true, true>,
    ProfileBody<SwellToSecond, false, false>,
    ProfileBody<SwellToThirdLast, false, false>,
    PaintGlow<false>,
    PaintGlow<true>,
    PaintEcho<false>,
    PaintEcho<true>,
    PaintHatch<3>,
    PaintHatch<-3>,
    PaintFiveLines,
    PaintShadedBand,
    PaintNineLines,
    PaintSevenLines,
    PaintShadedLens,
    PaintTubeLens,
    PaintEdgedBand<false>,
    PaintEdgedBand<true>,
    PaintRibbon<TaperRibbon>,
    PaintRibbon<LensRibbon>,
};

// Null for a number that is no style.
const Style* FindStyle(const CCurveObject& curve) {
  // Style 0 wraps around to a huge index and fails the comparison below.
  const auto index = static_cast<size_t>(curve.m_brushStyle) - 1;
  return index < std::size(kStyles) ? &kStyles[index] : nullptr;
}

}  // namespace

void PaintCalligraphyStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                            const Pen& pen) {
  const Style* style = FindStyle(curve);
  if (!style) {
    // Without a style the outline is filled and drawn with the plain pen, so the curve doesn't
    // vanish.
    canvas.Fill(outline, SolidBrush{ToArgb(curve.m_fillColor, curve.m_fillAlpha)});
    return canvas.Stroke(outline, pen);
  }
  for (const Spine& spine : BuildSpines(curve, outline, curve.m_brushWidth)) {
    const Stroke stroke{{curve, spine, curve.m_brushWidth}, canvas, pen};
    if (style->body)
      PaintBody(stroke, style->body(stroke));
    else
      style->paint(stroke);
  }
}

bool IsOneArea(const CCurveObject& curve) {
  const Style* style = curve.m_brushKind == BrushKind::Calligraphy ? FindStyle(curve) : nullptr;
  return style && style->body;
}

VectorPath CalligraphyShape(const CCurveObject& curve) {
  VectorPath shape;
  if (!IsOneArea(curve)) return shape;
  const Style* style = FindStyle(curve);
  // The spines lie relative to the curve's origin. The finished shape is moved to the page once,
  // after the bodies of all figures have been added.
  for (const Spine& spine : BuildSpines(curve, *curve.OutlinePath(), curve.m_brushWidth)) {
    VectorPath body = style->body({curve, spine, curve.m_brushWidth});
    // Must come before the fitting, so that the curves are fitted to the outline that is left and
    // not to the raw body.
    body.WindingOutline();
    shape.Append(FitCurves(body, StrokeTolerance(curve.m_brushWidth)));
  }
  shape.Translate(curve.Origin().x, curve.Origin().y);
  return shape;
}
