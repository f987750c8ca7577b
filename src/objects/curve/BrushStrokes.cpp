#include "objects/curve/BrushStrokes.h"

#include "objects/curve/ArtisticBrushes.h"

namespace {

constexpr BrushStyleRow kCalligraphyStyles[] = {
    {"Tapered"},
    {"Round"},
    {"Pinched"},
    {"Swell"},
    {"Half Taper"},
    {"Widening"},
    {"Capsule"},
    {"Pointed"},
    {"Wedge"},
    {"Broad Nib", 0.8f},
    {"Band"},
    {"Beaded"},
    {"Comet", 1},
    {"Long Tail"},
    {"Glow"},
    {"Glow Taper"},
    {"Echo", 2.2f},
    {"Hatched Echo", 1.6f},
    {"Light Hatch", 1.5f},
    {"Dark Hatch", 1.5f},
    {"Five Lines", 2.3f},
    {"Shaded Band", 2.3f},
    {"Nine Lines", 2.3f},
    {"Seven Lines", 2.3f},
    {"Shaded Lens", 1},
    {"Tube Lens", 1.25f},
    {"Edged Band", 1.1f},
    {"Edged Band with Spine", 1.1f},
    {"Taper Ribbon"},
    {"Lens Ribbon"},
};

constexpr BrushStyleRow kBristleStyles[] = {
    {"Round Brush"},  {"Closing Brush"},     {"Wet Brush"},     {"Comet Brush"},
    {"Bundle"},       {"Flat Brush"},        {"Shaded Bundle"}, {"Shaded Closing Brush"},
    {"Shaded Brush"}, {"Shaded Flat Brush"},
};

constexpr BrushStyleRow kScatterStyles[] = {
    {"Discs"},    {"Diagonal Dots"}, {"Petals"},       {"Leaves"},       {"Twists"},
    {"Diamonds"}, {"Chevrons"},      {"Upright Dots"}, {"Fir Trees", 1}, {"Daisies"},
    {"Asters"},   {"Roses"},         {"Bubbles", 1},   {"Spikes"},       {"Rosettes"},
    {"Pebbles"},  {"Sprouts"},       {"Blades"},       {"Grass", 1.8f},  {"Lenses"},
};

struct BrushRow {
  BrushKind kind;
  BrushPainter paint;
  std::span<const BrushStyleRow> (*styles)() = nullptr;
};

template <const auto& rows>
std::span<const BrushStyleRow> Styles() {
  return rows;
}

constexpr BrushRow kBrushes[] = {
    {BrushKind::Tube, PaintTubeStroke},
    {BrushKind::Calligraphy, PaintCalligraphyStroke, Styles<kCalligraphyStyles>},
    {BrushKind::Artistic, PaintArtisticStroke, ArtisticBrushes},
    {BrushKind::Bristle, PaintBristleStroke, Styles<kBristleStyles>},
    {BrushKind::Scatter, PaintScatterStroke, Styles<kScatterStyles>},
};

const BrushRow* FindBrush(BrushKind kind) {
  const auto row = std::ranges::find(kBrushes, kind, &BrushRow::kind);
  return row == std::end(kBrushes) ? nullptr : row;
}

}  // namespace

bool PaintBrushStroke(Canvas& canvas, const CCurveObject& curve, const VectorPath& outline, const Pen& pen) {
  const BrushRow* row = FindBrush(curve.m_brushKind);
  if (row) row->paint(canvas, curve, outline, pen);
  return row != nullptr;
}

float BrushReach(const CCurveObject& curve) {
  if (curve.m_brushKind == BrushKind::None) return 0;
  const std::span<const BrushStyleRow> styles = BrushStyles(curve.m_brushKind);
  const auto style = static_cast<size_t>(curve.m_brushStyle) - 1;
  return curve.m_brushWidth * (style < styles.size() ? std::max(1.f, styles[style].reach) : 1);
}

std::span<const BrushStyleRow> BrushStyles(BrushKind kind) {
  const BrushRow* row = FindBrush(kind);
  return row && row->styles ? row->styles() : std::span<const BrushStyleRow>();
}

bool TakesBrush(CurveKind curve, BrushKind brush) {
  switch (curve) {
    case CurveKind::Spline:
    case CurveKind::Polyline:
    case CurveKind::Bezier:
    case CurveKind::Pencil:
      return true;
    case CurveKind::BSpline:
    case CurveKind::ThreePointRectangle:
    case CurveKind::ThreePointEllipse:
      return brush != BrushKind::Calligraphy;
    default:
      return false;
  }
}
