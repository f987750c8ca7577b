/*
 * Paints a curve with a brush outline that is bent along it. PartsOf groups the figures of the
 * outline with their holes, AlongLine turns a length in the outline into a length on the line, and
 * BendFigure lays each figure on a spine. Each part is then filled or stroked on its own, lowest
 * first, in a shade that moves on from part to part and starts anew on each spine.
 */
#include "objects/curve/BentOutline.h"
#include "objects/curve/BrushStrokes.h"
#include "platform/ColourMath.h"

namespace {

// Values other than these fill each part in the plain fill colour, since the shade then stays at
// 0.
enum Colorization { kOutlines = 0, kTintAndShade = 2, kHueShift = 3 };

// Where the length of the outline comes to lie on a line.
class AlongLine {
public:
  AlongLine(const CCurveObject& curve, float own, float length)
      : m_stretch(length / own), m_own(own), m_length(length) {
    // Without guide lines the whole outline is stretched evenly, and m_hasEnds stays false.
    if (curve.m_artisticScaleType != kBetweenGuideLines) return;
    m_start = std::clamp(static_cast<float>(curve.m_artisticGuideStart), 0.f, own);
    // None is the end of the outline.
    const auto end = static_cast<float>(curve.m_artisticGuideEnd);
    // An end guide that is not beyond the start, or not inside the outline, leaves no end piece.
    m_end = end > m_start && end < own ? end : own;
    // Ends that are longer than the line share it.
    const float ends = m_start + own - m_end;
    // For an outline of 100 with guides at 20 and 80, the ends take 40. On a line of 200 they keep
    // their size and the middle is stretched by 160 / 60. On a line of 30 they shrink to 0.75, and
    // the middle gets no length at all.
    m_endScale = ends > length ? length / ends : 1;
    m_stretch = m_end > m_start ? std::max(length - ends, 0.f) / (m_end - m_start) : 0;
    m_hasEnds = true;
  }

  float operator()(float along) const {
    if (!m_hasEnds) return along * m_stretch;
    if (along <= m_start) return along * m_endScale;
    // Measured back from the end of the line, so the outline ends exactly there. Both formulas
    // agree at the guide: with the numbers above, 80 comes to 180 either way.
    if (along >= m_end) return m_length - (m_own - along) * m_endScale;
    return m_start * m_endScale + (along - m_start) * m_stretch;
  }
  // An upper bound for the whole outline, as the ends are never enlarged. BendFigure needs it to
  // flatten finely enough.
  float Most() const { return m_hasEnds ? std::max(m_stretch, 1.f) : m_stretch; }

private:
  float m_stretch;
  float m_own;
  float m_length;
  float m_start = 0;
  float m_end = 0;
  float m_endScale = 1;
  bool m_hasEnds = false;
};

// A hole lies inside and runs the other way round.
bool IsHoleIn(const PathFigure& figure, const PathFigure& outer) {
  // The product is negative only if the two run in opposite directions, so a figure without area
  // is no hole.
  if (!figure.isClosed || !outer.isClosed || SignedArea(figure) * SignedArea(outer) >= 0) return false;
  const VectorPath around(outer);
  return std::ranges::all_of(figure.points, [&](PointF point) { return around.Contains(point); });
}

// Each figure with its holes, from the lowest.
std::vector<std::vector<PathFigure>> PartsOf(const VectorPath& outline) {
  std::vector<std::vector<PathFigure>> parts;
  for (const PathFigure& figure : outline.Figures()) {
    // Looks only at the first figure of the latest part, so a hole has to follow its outer figure
    // directly or after other holes of it.
    if (parts.empty() || !IsHoleIn(figure, parts.back().front())) parts.emplace_back();
    parts.back().push_back(figure);
  }
  return parts;
}

}  // namespace

void PaintArtisticStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline,
                         const Pen& pen) {
  const BrushOutline brush = OutlineOf(curve);
  const bool isUpright = curve.m_artisticDirection != 0;
  const float own = isUpright ? brush.Height() : brush.Width(),
              across = isUpright ? brush.Width() : brush.Height();
  const float thickness = BrushThickness(curve);
  Pen line = pen;
  line.brush = SolidBrush{ToArgb(curve.m_fillColor, curve.m_fillAlpha)};
  const std::vector<std::vector<PathFigure>> parts = PartsOf(brush.Path());
  for (const Spine& spine : BuildSpines(curve, outline, thickness / 2)) {
    const AlongLine along(curve, own, spine.back().length);
    const float thicker = thickness / across;
    PointF scale{along.Most(), thicker};
    // The scale is meant for the axes of the outline, while along and across belong to the line.
    // For an upright brush these are swapped.
    if (isUpright) std::swap(scale.x, scale.y);
    const OutlineBend bend{spine,
                           [&](PointF at) {
                             if (isUpright) std::swap(at.x, at.y);
                             // Taking off half of across puts the middle of the brush on the line:
                             // with across 40 and a thickness of 10, y = 40 comes to lie 5 to the
                             // right.
                             return PointF{along(at.x), (at.y - across / 2) * thicker};
                           },
                           scale, isUpright};
    int lighter = 0;
    for (const std::vector<PathFigure>& part : parts) {
      VectorPath figures;
      // Holes run the other way round, so under this rule they cancel their outer figure and stay
      // open.
      figures.SetRule(FillRule::Winding);
      for (const PathFigure& figure : part) {
        figures.StartFigure();
        figures.Append(BendFigure(figure, bend));
      }
      if (curve.m_artisticColorization == kOutlines || !part.front().isClosed)
        canvas.Stroke(figures, line);
      else
        canvas.Fill(figures,
                    SolidBrush{ToArgb(LightenWithinRange(curve.m_fillColor, lighter), curve.m_fillAlpha)});
      // Again from the start, so that many figures don't end in black or white.
      constexpr int kShade = 10, kShades = 4;
      // The remainder keeps the sign: 0, −10, −20, −30, then −40 becomes 0 again.
      if (curve.m_artisticColorization == kTintAndShade) lighter = (lighter - kShade) % (kShade * kShades);
      if (curve.m_artisticColorization == kHueShift) lighter = (lighter + kShade) % (kShade * kShades);
    }
  }
}
