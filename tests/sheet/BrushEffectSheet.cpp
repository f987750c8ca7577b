/*
 * Registers a sheet that shows brush strokes with effects on them. Each brush gets two rows, first
 * a closed ring and then a level line, and each row has one cell for every effect. Cell draws
 * nothing itself: it packs its arguments into a function, and the curve is built anew when that
 * function gets a canvas and a box.
 */
#include "Sheet.h"
#include "document/PageState.h"
#include "objects/curve/BrushLibrary.h"

// Effects of strokes follow what the brush paints.
namespace {

constexpr std::pair<EffectKind, const char*> kEffects[] = {
    {EffectKind::SoftShadow, "Soft shadow"},
    {EffectKind::FlatShadow, "Flat shadow"},
    {EffectKind::Blur, "Blur"},
    {EffectKind::CastShadow, "Cast shadow"},
    {EffectKind::Reflection, "Reflection"},
    {EffectKind::BevelRelief, "Bevel"},
};
// The number is a brush's style, which Cell compares with the library's, and not a place in its
// list.
constexpr std::pair<BrushKind, int> kBrushes[] = {{BrushKind::Calligraphy, 1},
                                                  {BrushKind::Artistic, 17},
                                                  {BrushKind::Bristle, 1},
                                                  {BrushKind::Scatter, 10},
                                                  {BrushKind::Tube, 1}};

SheetCell Cell(const char* name, EffectKind effect, BrushKind brush, int style, bool isLevel) {
  return {QString::fromUtf8(name), [=](Canvas& canvas, const RectF& cell) {
            static const PageState page;
            const PointF centre{cell.x + cell.width / 2, cell.y + cell.height * 0.35f};
            std::vector<PointF> points{{cell.x + 15, centre.y}, {cell.x + cell.width - 25, centre.y}};
            if (!isLevel) {
              points.clear();
              // Twelve points, 0.5236 radians or 30 degrees apart, on an ellipse of 60 by 36. The
              // first is not repeated at the end, since m_closed joins them.
              for (int i = 0; i < 12; ++i)
                points.push_back(centre + PointF{30 * std::cos(static_cast<float>(i) * 0.5236f),
                                                 18 * std::sin(static_cast<float>(i) * 0.5236f)});
            }
            CCurveObject curve(isLevel ? CurveKind::Polyline : CurveKind::Spline, points);
            curve.m_closed = !isLevel;
            for (const LibraryBrush& each : BrushesOf(brush))
              if (each.style == style) TakeBrush(curve, brush, each);
            // Set again after the search, so that kind and style hold even if no library brush
            // matched.
            curve.m_brushKind = brush;
            curve.m_brushStyle = style;
            curve.m_brushWidth = 12;
            curve.m_artisticColorization = 2;
            curve.m_outlineColor = curve.m_fillColor = MakeColorRef(40, 120, 60);
            curve.m_effectKind = effect;
            curve.m_effectOffsetX = curve.m_effectOffsetY = 6;
            curve.m_effectVariant = 1;
            curve.m_shadowAlpha = effect == EffectKind::SoftShadow ? 20 : 255;
            curve.m_shadowDirection = ShadowDirection::BottomRight;
            curve.Draw(canvas, page);
          }};
}

const SheetEntry effects("brush-effects", [] {
  Sheet sheet{{}, 130, 110};
  for (const auto& [brush, style] : kBrushes)
    for (const bool isLevel : {false, true}) {
      sheet.rows.emplace_back();
      for (const auto& [effect, name] : kEffects)
        sheet.rows.back().push_back(Cell(name, effect, brush, style, isLevel));
    }
  return sheet;
});

}  // namespace
