/*
 * Draws gallery shapes, family by family, as sheets for four purposes: floor plan items at several
 * sizes, ordinary items with different fills and boxes, items turned by 30 degrees, and items made
 * of pieces under several kinds of fill. The builders walk the shape table and add cells whose
 * functions create a new shape through MakeItem, set its fill or rotation and hand it to Paint.
 * Because the cells run after the builder's loops have ended, they keep copies of the table row
 * and the look. The entries at the end give each builder and family a name.
 */
#include "Sheet.h"
#include "document/PageState.h"
#include "objects/base/FillPainter.h"
#include "objects/shape/ShapeTable.h"

namespace {

// Gives the shapes two colours that differ clearly, so that a gradient shows where it starts and
// ends. Fill kind and rotation are left to the caller, who must set them before Paint.
CDrawObject MakeItem(ShapeFamily family, const ShapeRow& row, const Rect& box) {
  CDrawObject shape({ShapeCategory::Shapes, family, row.subKind}, box);
  shape.m_rect = box;
  shape.m_fillColor = MakeColorRef(240, 170, 90);
  shape.m_secondColor = MakeColorRef(90, 140, 220);
  return shape;
}

void Paint(Canvas& canvas, CDrawObject& shape) {
  static const PageState page;
  // Runs after the caller's last change and before drawing, which is why the shape can't be const.
  // A field set after this call would miss the correction.
  shape.CorrectValues();
  shape.Draw(canvas, page);
}

// Every item of a floor plan at the size of a click, unfilled and filled, then twice as wide and as tall; all
// enlarged to fit.
Sheet Plan(ShapeFamily family) {
  // Each item takes four cells, one per look, so a row holds four items. Keep this a multiple of
  // the number of looks, or the row length will no longer be what it says here.
  constexpr size_t kColumns = 16;
  constexpr float kSide = 90;
  struct Look {
    int across, down;
    bool isFilled;
  };
  constexpr Look kLooks[] = {{1, 1, false}, {1, 1, true}, {2, 1, false}, {1, 2, false}};
  Sheet sheet{{}, kSide, kSide};
  for (const ShapeRow& row : ShapeRows(family)) {
    // Rows without an outline have nothing to show in a plan and take up no cells.
    if (!row.outline) continue;
    // Tested once per item and not per cell, so the looks of one item stay side by side in the
    // same row.
    if (sheet.rows.empty() || sheet.rows.back().size() >= kColumns) sheet.rows.emplace_back();
    const QString label = QString::number(row.subKind) + QLatin1Char(' ') + QLatin1String(row.name);
    for (const Look& look : kLooks) {
      // Only the first look carries the label. The comparison works on addresses, so look has to
      // stay a reference into kLooks; a copy would never match.
      sheet.rows.back().push_back(
          {&look == kLooks ? label : QString(), [=](Canvas& canvas, const RectF& cell) {
             // The shape is built at the origin in its natural size, since the box is what the
             // looks vary. Only the canvas is scaled to the cell.
             const Point size{row.naturalSize.x * look.across, row.naturalSize.y * look.down};
             CDrawObject shape = MakeItem(family, row, {0, 0, size.x, size.y});
             shape.m_fillOn = look.isFilled;
             // A pattern that the shape already has is kept; other kinds of fill give way to a
             // plain colour.
             if (shape.m_fillKind != FillKind::Pattern) shape.m_fillKind = FillKind::Solid;
             if (!look.isFilled) shape.m_fillColor = 0xFFFFFF;
             const RectF frame = shape.TransformedFrame().Inflated(4, 4);
             // The smaller ratio keeps the whole frame visible. In a cell of 90 by 90, a frame of
             // 188 by 98 is drawn at 90 / 188, about 0.48, and leaves room free below it.
             const float scale = std::min(cell.width / frame.width, cell.height / frame.height);
             const CanvasState state(canvas);
             // QTransform applies the last call first: the corner of the frame moves to the
             // origin, is scaled there and then goes to the corner of the cell.
             canvas.Transform(
                 QTransform().translate(cell.x, cell.y).scale(scale, scale).translate(-frame.x, -frame.y));
             Paint(canvas, shape);
           }});
    }
  }
  return sheet;
}

// Every item as the gallery shows it, unfilled, with a gradient, and in a wide and a tall box.
Sheet Pictures(ShapeFamily family) {
  // Five looks per item make three items in a row.
  constexpr size_t kColumns = 15;
  constexpr int kSide = 80;
  Sheet sheet{{}, kSide, kSide};
  for (const ShapeRow& row : ShapeRows(family)) {
    // Items without a natural width are treated as squares of 80.
    const Point natural = row.naturalSize.x > 0 ? row.naturalSize : Point{kSide, kSide};
    // The longer side becomes 80 and the other follows: 160 by 40 turns into 80 by 20, and 40 by
    // 20 is enlarged to 80 by 40.
    const float scale = static_cast<float>(kSide) / static_cast<float>(std::max(natural.x, natural.y));
    const Point size{Truncate(scale * natural.x), Truncate(scale * natural.y)};
    struct Look {
      Point size;
      FillKind fill;
    };
    // This array is gone after each pass of the outer loop, so the cell functions must capture
    // look by value, as [=] does.
    const Look looks[] = {{size, FillKind::Solid},
                          {size, FillKind::None},
                          {size, FillKind::LinearGradient},
                          {{kSide, kSide / 2}, FillKind::Solid},
                          {{kSide / 2, kSide}, FillKind::Solid}};
    if (sheet.rows.empty() || sheet.rows.back().size() >= kColumns) sheet.rows.emplace_back();
    for (const Look& look : looks) {
      const QString label = QString::number(row.subKind) + QLatin1Char(' ') + QLatin1String(row.name);
      sheet.rows.back().push_back(
          {&look == looks ? label : QString(), [=](Canvas& canvas, const RectF& cell) {
             // The item's box uses whole numbers, so the corner of the cell is truncated once and
             // both edges are counted from it.
             const Point at = Truncate(PointF{cell.x, cell.y});
             CDrawObject shape = MakeItem(family, row, {at.x, at.y, at.x + look.size.x, at.y + look.size.y});
             shape.m_fillOn = look.fill != FillKind::None;
             shape.m_fillKind = look.fill;
             Paint(canvas, shape);
           }});
    }
  }
  return sheet;
}

// Everything that an item consists of turns with it.
Sheet Turned() {
  constexpr float kSide = 90;
  Sheet sheet{{}, kSide, kSide};
  for (const ShapeFamily family : {ShapeFamily::CommonSymbols, ShapeFamily::Plants, ShapeFamily::Buildings,
                                   ShapeFamily::Solids, ShapeFamily::Stars, ShapeFamily::Walls}) {
    sheet.rows.emplace_back();
    // Taking the first 16 requires that each family listed above has at least that many rows.
    for (const ShapeRow& row : ShapeRows(family).first(16)) {
      sheet.rows.back().push_back({QLatin1String(row.name), [=](Canvas& canvas, const RectF& cell) {
                                     // The margin leaves room for the turn: a cell of 90 gives a
                                     // box of 60, and a square of 60 turned by 30 degrees spans 60
                                     // * (0.866 + 0.5), about 82.
                                     CDrawObject shape =
                                         MakeItem(family, row, Truncate(cell.Inflated(-15, -15)));
                                     shape.m_fillOn = true;
                                     shape.m_fillKind = FillKind::Solid;
                                     shape.m_rotation = 30;
                                     Paint(canvas, shape);
                                   }});
    }
  }
  return sheet;
}

// A named change to the fill alone. The functions take the FillStyle part of a shape, so they
// can't touch its box or rotation, and having no captures they fit a plain function pointer.
struct FillLook {
  const char* name;
  void (*apply)(FillStyle& fill);
};
constexpr FillLook kFillLooks[] = {
    {"linear", [](FillStyle& fill) { fill.m_fillKind = FillKind::LinearGradient; }},
    {"round",
     [](FillStyle& fill) {
       fill.m_fillKind = FillKind::PathGradient;
       fill.m_gradientStyle = GradientStyle::kTwoColours;
     }},
    {"steps", [](FillStyle& fill) { fill.m_fillKind = FillKind::StepGradient; }},
    {"texture",
     [](FillStyle& fill) {
       fill.m_fillKind = FillKind::Texture;
       fill.m_textureFile = QStringLiteral("Textures\\Wood\\Oak.jpg");
     }},
    {"pattern",
     [](FillStyle& fill) {
       fill.m_fillKind = FillKind::Pattern;
       fill.m_patternKind = 56;
     }},
    {"see-through", [](FillStyle& fill) { SetFillAlpha(fill, 128); }},
    {"see-through gradient", [](FillStyle& fill) {
       fill.m_fillKind = FillKind::LinearGradient;
       SetFillAlpha(fill, 128);
     }}};

// The items that consist of several pieces, with every kind of fill.
Sheet PieceFills() {
  constexpr float kSide = 80;
  // Seven looks give 21 columns, three items to a row. The number follows the table when a look is
  // added.
  constexpr size_t kColumns = 3 * std::size(kFillLooks);
  Sheet sheet{{}, kSide, kSide};
  for (const ShapeFamily family : {ShapeFamily::Basic, ShapeFamily::Stars, ShapeFamily::Banners,
                                   ShapeFamily::Swirls, ShapeFamily::Plants, ShapeFamily::Leaves,
                                   ShapeFamily::Buildings, ShapeFamily::CommonSymbols, ShapeFamily::Walls}) {
    for (const ShapeRow& row : ShapeRows(family)) {
      const bool hasPieces = row.paint.piecesBelow || row.paint.piecesAbove;
      // Skips rows with an empty name and those that are neither made of pieces nor part of a
      // floor plan. The name is dereferenced, so it must not be null.
      if (!*row.name || !(hasPieces || row.paint.isFloor)) continue;
      if (sheet.rows.empty() || sheet.rows.back().size() >= kColumns) sheet.rows.emplace_back();
      for (const FillLook& look : kFillLooks) {
        // The first cell shows the item's name in place of its look, so "linear" does not appear
        // as a label.
        sheet.rows.back().push_back({QLatin1String(&look == kFillLooks ? row.name : look.name),
                                     [=](Canvas& canvas, const RectF& cell) {
                                       CDrawObject shape =
                                           MakeItem(family, row, Truncate(cell.Inflated(-5, -5)));
                                       shape.m_fillOn = true;
                                       // Set before the look is applied, because "see-through"
                                       // changes only the alpha and relies on a solid fill being
                                       // there. The other looks replace the kind.
                                       shape.m_fillKind = FillKind::Solid;
                                       look.apply(shape);
                                       Paint(canvas, shape);
                                     }});
      }
    }
  }
  return sheet;
}

const SheetEntry pieceFills("piece fills", PieceFills);
const SheetEntry turned("turned", Turned);
// An entry's function takes no arguments, so small lambdas supply the family to the shared
// builder.
const SheetEntry walls("walls", [] { return Plan(ShapeFamily::Walls); });
const SheetEntry furniture("furniture", [] { return Plan(ShapeFamily::HomeFurniture); });
const SheetEntry fixtures("fixtures", [] { return Plan(ShapeFamily::Fixtures); });
const SheetEntry office("office", [] { return Plan(ShapeFamily::OfficeFurniture); });
const SheetEntry electrical("electrical", [] { return Plan(ShapeFamily::Electrical); });
const SheetEntry stairs("stairs", [] { return Plan(ShapeFamily::Stairs); });
const SheetEntry garden("garden", [] { return Plan(ShapeFamily::GardenPlants); });

const SheetEntry swirls("swirls", [] { return Pictures(ShapeFamily::Swirls); });
const SheetEntry plants("plants", [] { return Pictures(ShapeFamily::Plants); });
const SheetEntry leaves("leaves", [] { return Pictures(ShapeFamily::Leaves); });
const SheetEntry buildings("buildings", [] { return Pictures(ShapeFamily::Buildings); });
const SheetEntry symbols("common symbols", [] { return Pictures(ShapeFamily::CommonSymbols); });
const SheetEntry solids("solids", [] { return Pictures(ShapeFamily::Solids); });

}  // namespace
