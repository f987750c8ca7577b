/*
 * Builds contact sheets that draw the same shapes in many states: family galleries, fills,
 * patterns, effects, distortions, contours and wide outlines. The builders draw nothing
 * themselves; they return a Sheet whose cells hold painters, which run later with a canvas and the
 * cell's box. Painters therefore capture by value, since the builder's locals are gone by then.
 * Each painter makes a fresh shape with MakeShape, changes its fields and passes it to Paint, so
 * no cell can leave state behind for the next. Fills and Effects only collect named changes and
 * leave the layout to Styled.
 */
#include "Sheet.h"
#include "document/PageState.h"
#include "objects/shape/ShapeTable.h"

namespace {

constexpr ColorRef kOrange = MakeColorRef(240, 170, 90);

// CorrectValues runs here with just the family, kind, box and colour set. Fields that a caller
// changes afterwards are not covered by this call, so Styled makes a second one.
CDrawObject MakeShape(ShapeFamily family, int kind, const RectF& box) {
  CDrawObject shape({ShapeCategory::Shapes, family, kind}, Truncate(box));
  shape.m_fillColor = kOrange;
  shape.CorrectValues();
  return shape;
}

void Paint(Canvas& canvas, const CDrawObject& shape) {
  // Built once, on the first call, then shared by all cells; const keeps one drawing from changing
  // the page for the next.
  static const PageState page;
  shape.Draw(canvas, page);
}

// Every item in a square, a wide and a tall box, unfilled and filled.
Sheet Gallery(ShapeFamily family) {
  Sheet sheet{{}, 60, 60};
  for (const ShapeRow& row : ShapeRows(family)) {
    std::vector<SheetCell> cells;
    // Two fill states by three sizes give six cells for each shape: unfilled square, wide and
    // tall, then the same three filled.
    for (const bool isFilled : {false, true}) {
      for (const PointF size : {PointF{60, 60}, PointF{60, 30}, PointF{30, 60}}) {
        // The vector is empty only before the first of the six, so that cell alone carries the
        // number and name.
        cells.push_back(
            {cells.empty() ? QString::number(row.subKind) + QLatin1Char(' ') + QLatin1String(row.name)
                           : QString(),
             [=](Canvas& canvas, const RectF& cell) {
               // Takes just the corner from the cell and the size from the loop, so a 60 by 30 box
               // leaves the lower half of its cell empty.
               CDrawObject shape = MakeShape(family, row.subKind, {cell.x, cell.y, size.x, size.y});
               shape.m_fillOn = isFilled;
               shape.m_fillKind = FillKind::Solid;
               Paint(canvas, shape);
             }});
      }
    }
    // Three items side by side keep the sheet short.
    if (!sheet.rows.empty() && sheet.rows.back().size() < 18) {
      // Groups of six join the last row while it holds fewer than 18 cells: it grows 6, 12, 18,
      // and the fourth shape starts a new row.
      sheet.rows.back().insert(sheet.rows.back().end(), cells.begin(), cells.end());
    } else {
      sheet.rows.push_back(cells);
    }
  }
  return sheet;
}

struct Sample {
  const char* name;
  ShapeFamily family;
  int kind;
};
// Styled recognises the ring by kind 3 alone, so another sample of kind 3 from any family would
// also get the ring's m_adjust2.
constexpr Sample kSamples[] = {
    {"star", ShapeFamily::Stars, 1}, {"heart", ShapeFamily::Basic, 17}, {"ring", ShapeFamily::Basic, 3}};

// A labelled change to a shape. It runs after Styled has set its defaults and before the last
// CorrectValues, so it may override any of those defaults.
struct Style {
  QString name;
  std::function<void(CDrawObject&)> apply;
};

// Draws every sample once per style, three cells at a time, with up to four styles in a row. The
// 15 styles of Fills make 45 cells, in rows of 12, 12, 12 and 9.
Sheet Styled(const std::vector<Style>& styles) {
  Sheet sheet{{}, 100, 100};
  for (const Style& style : styles) {
    std::vector<SheetCell> cells;
    for (const Sample& sample : kSamples) {
      // The capture copies the whole Style, its callable included. The vector it comes from
      // belongs to Fills or Effects and no longer exists when the cell is painted.
      cells.push_back({style.name, [=](Canvas& canvas, const RectF& cell) {
                         // Negative amounts shrink the box and leave a margin in the cell for what
                         // a style draws outside the shape, such as a shadow.
                         CDrawObject shape = MakeShape(sample.family, sample.kind, cell.Inflated(-15, -15));
                         shape.m_fillOn = true;
                         shape.m_fillKind = FillKind::Solid;
                         shape.m_secondColor = MakeColorRef(60, 90, 200);
                         if (sample.kind == 3) shape.m_adjust2 = 0.3f;
                         style.apply(shape);
                         // Must follow apply: the call inside MakeShape came before the style's
                         // values were set.
                         shape.CorrectValues();
                         Paint(canvas, shape);
                       }});
    }
    if (!sheet.rows.empty() && sheet.rows.back().size() < 12) {
      sheet.rows.back().insert(sheet.rows.back().end(), cells.begin(), cells.end());
    } else {
      sheet.rows.push_back(cells);
    }
  }
  return sheet;
}

Sheet Fills() {
  std::vector<Style> styles;
  for (int kind = 0; kind <= 7; ++kind) {
    styles.push_back({"fill " + QString::number(kind), [=](CDrawObject& shape) {
                        shape.m_fillKind = static_cast<FillKind>(kind);
                        shape.m_gradientStyle = kind == 3 ? GradientStyle::kTwoColours : 1;
                        // Worked out while painting, because the shape's rectangle lies where its
                        // cell lies and is not known when the style is built.
                        shape.m_radialSpotCentre = ToFloat(shape.m_rect).Centre();
                        shape.m_radialSpotRadius = 30;
                        shape.m_gradientStops.count = 3;
                        // Positions and colours pair up by index, and count must match the number
                        // of entries filled in. Here the second colour sits halfway.
                        shape.m_gradientStops.positions = {0, 0.5f, 1};
                        shape.m_gradientStops.colors = {0xFFF0A040, 0xFFFFFFFF, 0xFF3060C0};
                      }});
  }
  for (const int style : {2, 9, 10, 15, 19, 20, 21}) {
    styles.push_back({"style " + QString::number(style), [=](CDrawObject& shape) {
                        // Of the listed styles, 19, 20 and 21 are drawn as step gradients and 2,
                        // 9, 10 and 15 as linear ones.
                        shape.m_fillKind = style >= 19 ? FillKind::StepGradient : FillKind::LinearGradient;
                        shape.m_gradientStyle = style;
                        shape.m_gradientAngle = 30;
                        shape.m_gradientStops.count = 3;
                        shape.m_gradientStops.positions = {0, 0.5f, 1};
                        shape.m_gradientStops.colors = {0xFFF04040, 0xFFFFFF80, 0xFF30C060};
                      }});
  }
  return Styled(styles);
}

Sheet Patterns() {
  Sheet sheet{{}, 90, 70};
  for (int kind = 0; kind <= 74; ++kind) {
    // Kind 0 opens the first row, so back() below always has a row to return. The 75 kinds fill
    // seven rows of ten and one of five.
    if (kind % 10 == 0) sheet.rows.emplace_back();
    sheet.rows.back().push_back({QString::number(kind), [=](Canvas& canvas, const RectF& cell) {
                                   CDrawObject shape = MakeShape(ShapeFamily::Basic, 2, cell);
                                   shape.m_fillOn = true;
                                   shape.m_fillKind = FillKind::Pattern;
                                   // No CorrectValues follows in this painter, so Draw receives
                                   // the pattern kind exactly as the loop counted it.
                                   shape.m_patternKind = kind;
                                   shape.m_secondColor = MakeColorRef(60, 90, 200);
                                   shape.m_patternCellWidth = shape.m_patternCellHeight = 30;
                                   Paint(canvas, shape);
                                 }});
  }
  return sheet;
}

Sheet Effects() {
  std::vector<Style> styles;
  // Takes size for both offsets and runs more last, so that an entry can add to or replace the
  // common settings. The inner lambda copies its arguments because it outlives this call.
  const auto add = [&](const QString& name, EffectKind kind, int variant, int size, auto more) {
    styles.push_back({name, [=](CDrawObject& shape) {
                        shape.m_effectKind = kind;
                        shape.m_effectVariant = variant;
                        shape.m_effectOffsetX = shape.m_effectOffsetY = size;
                        more(shape);
                      }});
  };
  const auto nothing = [](CDrawObject&) {};
  const auto shadow = [](CDrawObject& shape) {
    shape.m_shadowColor = MakeColorRef(40, 40, 40);
    shape.m_shadowAlpha = 50;
  };
  const auto light = [](CDrawObject& shape) {
    shape.m_shadowColor = MakeColorRef(0x56, 0x56, 0x56);
    shape.m_lightIntensity = 100;
    shape.m_lightAngle = 225;
    shape.m_lightGradient = 50;
  };
  add("soft shadow 3", EffectKind::SoftShadow, 0, 3, shadow);
  add("soft shadow 8", EffectKind::SoftShadow, 0, 8, shadow);
  add("soft, unfilled", EffectKind::SoftShadow, 0, 5, [=](CDrawObject& shape) {
    shadow(shape);
    // Works because Styled turns the fill on before it applies the style; the other order would
    // undo this.
    shape.m_fillOn = false;
  });
  add("flat shadow", EffectKind::FlatShadow, 0, 6, shadow);
  add("blur", EffectKind::Blur, 0, 6, nothing);
  add("blur, sharp edge", EffectKind::Blur, 2, 6, nothing);
  for (int style = 0; style <= 11; ++style)
    add("cast " + QString::number(style), EffectKind::CastShadow, style, 0, nothing);
  for (const int variant : {1, 2, 3})
    add("reflection " + QString::number(variant), EffectKind::Reflection, variant, 0, nothing);
  add("inner shadow", EffectKind::InnerShadow, 0, 10, shadow);
  // Kind 9 is shown in variants 8 and 9 and the other kinds in variant 10, which makes nine
  // styles. The two for kind 9 share the label "bevel 9".
  for (int kind = 7; kind <= 14; ++kind)
    for (const int variant : kind == 9 ? std::vector{8, 9} : std::vector{10})
      add("bevel " + QString::number(kind), static_cast<EffectKind>(kind), variant, 8, light);
  add("gloss", EffectKind::Gloss, 0, 0, [](CDrawObject& shape) { shape.m_glossHeight = 30; });
  add("outline only", EffectKind::OutlineOnly, 0, 0, [](CDrawObject& shape) { shape.m_outlineWidth = 5; });
  for (int kind = 1; kind <= 6; ++kind) {
    styles.push_back({"distortion " + QString::number(kind), [=](CDrawObject& shape) {
                        shape.m_distortionKind = static_cast<DistortionKind>(kind);
                        // The amounts go by pairs of kinds: 1 and 2 get 0.6 with 0.5, 3 and 4 get
                        // 90 with 4, 5 and 6 get 8 with 4.
                        shape.m_distortionAmount = kind <= 2 ? 0.6f : kind <= 4 ? 90.0f : 8.0f;
                        shape.m_distortionAmount2 = kind <= 2 ? 0.5f : 4.0f;
                      }});
  }
  for (const int fill : {0, 1}) {
    styles.push_back({"contour " + QString::number(fill), [=](CDrawObject& shape) {
                        shape.m_contourFill = fill;
                        shape.m_contourCount = 5;
                        shape.m_contourStep = 3;
                      }});
  }
  return Styled(styles);
}

// Corners, cusps and inner lines of every shape in a line that is wide for it.
Sheet ThickLines() {
  constexpr size_t kColumns = 12;
  constexpr float kSide = 130;
  Sheet sheet{{}, kSide, kSide};
  for (const ShapeFamily family :
       {ShapeFamily::Basic, ShapeFamily::BlockArrows, ShapeFamily::Stars, ShapeFamily::Banners,
        ShapeFamily::Swirls, ShapeFamily::Plants, ShapeFamily::Leaves, ShapeFamily::Buildings,
        ShapeFamily::CommonSymbols, ShapeFamily::Shields, ShapeFamily::Solids}) {
    for (const ShapeRow& row : ShapeRows(family)) {
      // Tested for each shape rather than each family, so a family carries on in the row where the
      // one before it stopped.
      if (sheet.rows.empty() || sheet.rows.back().size() >= kColumns) sheet.rows.emplace_back();
      sheet.rows.back().push_back({QLatin1String(row.name), [=](Canvas& canvas, const RectF& cell) {
                                     CDrawObject shape =
                                         MakeShape(family, row.subKind, cell.Inflated(-12, -12));
                                     shape.m_outlineWidth = 8;
                                     // Odd kinds are filled and even ones are not, so both states
                                     // appear without drawing a shape twice.
                                     shape.m_fillOn = row.subKind % 2 != 0;
                                     Paint(canvas, shape);
                                   }});
    }
  }
  return sheet;
}

// Nothing refers to these objects by name; they take effect through their constructors during
// static initialisation. Gallery needs an argument, so a lambda wraps it to fit the parameterless
// builder.
const SheetEntry thickLines("thick lines", ThickLines);
const SheetEntry basic("basic", [] { return Gallery(ShapeFamily::Basic); });
const SheetEntry arrows("arrows", [] { return Gallery(ShapeFamily::BlockArrows); });
const SheetEntry stars("stars", [] { return Gallery(ShapeFamily::Stars); });
const SheetEntry banners("banners", [] { return Gallery(ShapeFamily::Banners); });
const SheetEntry shields("shields", [] { return Gallery(ShapeFamily::Shields); });
const SheetEntry fills("fills", Fills);
const SheetEntry patterns("patterns", Patterns);
const SheetEntry effects("effects", Effects);

}  // namespace
