#pragma once

#include <limits>
#include <span>
#include <vector>

#include "objects/base/ShapePiece.h"
#include "objects/shape/DrawObject.h"

// Appends the outline of a shape for a box. Angles are degrees clockwise from the right.
using OutlineFunction = void (*)(VectorPath& path, const CDrawObject& shape, const RectF& box);

// One of the adjust values: what the quick properties call it, what a new shape starts with, and what a
// slider covers. Values beyond stay valid. Without a name the kind doesn't use it.
struct ShapeParameter {
  constexpr ShapeParameter(float start = 0) : value(start) {}
  constexpr ShapeParameter(const char* title, float start, float from = 0, float to = 1)
      : name(title), value(start), least(from), most(to) {}

  const char* name = "";
  float value = 0;
  float least = 0;
  float most = 1;
};
struct ShapeAngle {
  constexpr ShapeAngle(int start = 0) : value(start) {}
  constexpr ShapeAngle(const char* title, int start, int from = -359, int to = 360)
      : name(title), value(start), least(from), most(to) {}

  const char* name = "";
  int value = 0;
  int least = 0;
  int most = 0;
  // The value is the angle from one part to the next; people count the parts.
  bool isCount = false;
};
constexpr ShapeAngle CountOf(const char* parts, int angle = 0, int most = 36) {
  ShapeAngle count(parts, angle, 3, most);
  count.isCount = true;
  return count;
}

// The adjust values of a kind.
struct AdjustDefaults {
  ShapeParameter adjust1 = 0;
  ShapeParameter adjust2 = 0;
  ShapeAngle startAngle = 0;
  ShapeAngle sweepAngle = 0;
  int shapeFlag = 1;
  // Starts with a pattern of lines.
  bool isHatched = false;
};

// What a kind's outline can use. Values beyond are brought to the nearest bound.
struct AdjustLimits {
  static constexpr float kNone = std::numeric_limits<float>::max();

  float least1 = -kNone;
  float most1 = kNone;
  float least2 = -kNone;
  float most2 = kNone;
  int sweepForZero = 0;
  int leastSweep = -360;
  int mostSweep = 360;
  // A rule that bounds can't express.
  void (*correct)(CDrawObject& shape) = nullptr;
};

// The colours of parts that follow the fill. Of a plain fill they are shades. Any other shows itself, below
// light or shadow that it can be seen through.
class FillShades {
public:
  explicit FillShades(const CDrawObject& shape);

  Argb Own() const;
  // By that much of 255; below 0 darker.
  Argb Lighter(int amount) const;
  // Where the item throws a shadow on itself.
  Argb Shadowed() const;

private:
  bool m_isPlain;
  ColorRef m_color;
};

ShapePiece FillPiece(VectorPath path, Argb shade);
using PiecesFunction = std::vector<ShapePiece> (*)(const CDrawObject& shape, const RectF& box,
                                                   const FillShades& fill);

using PensFunction = std::vector<Pen> (*)(const CDrawObject& shape);

// How a kind departs from the usual: the outline filled by any fill kind, then stroked.
struct ShapePaint {
  bool isShown = true;
  bool takesFill = true;
  bool isWinding = false;
  // The outline is a drawing of its own that is stroked even when outlines are switched off.
  bool isAlwaysStroked = false;
  // The pieces stand in place of the filled outline.
  bool onlyPieces = false;
  // Filled instead of the outline.
  OutlineFunction filledArea = nullptr;
  PiecesFunction piecesBelow = nullptr;
  PiecesFunction piecesAbove = nullptr;
  // Dashed while the shape is not filled.
  OutlineFunction hiddenEdges = nullptr;
  bool takesShadow = true;
  // What strokes the outline, one after another, in place of the object's own pen.
  PensFunction pens = nullptr;
  // Painted with the outline, whether the shape is filled or not: below its strokes and over them.
  PiecesFunction detailBelow = nullptr;
  PiecesFunction detailAbove = nullptr;
  // A click anywhere in the box means the item: there is little to aim at.
  bool isHitInBox = false;

  // --- Floor plans ---
  // Openings in a wall show its colour.
  bool isFloor = false;
  // The middle of the item's own wall.
  OutlineFunction wallLine = nullptr;
  bool isStraightWall = false;
  // Runs from left to right in a tall box, too.
  bool isAlwaysLying = false;
  // What the item clears of the wall on which it lies: the floor shows there. `gapReach` takes in walls that
  // lie a little to the side.
  OutlineFunction gap = nullptr;
  OutlineFunction gapReach = nullptr;

  // How far all of that lies beyond the outline, in page units and as a share of the box's smaller side.
  float reach = 0;
  float reachShare = 0;
};

// One gallery item. Whatever tells kinds apart stands here: creation defaults, limits, outline, painting,
// icon.
struct ShapeRow {
  int subKind = 0;
  // Empty for a kind that no gallery shows.
  const char* name = "";
  AdjustDefaults defaults = {};
  OutlineFunction outline = nullptr;
  AdjustLimits limits = {};
  ShapePaint paint = {};
  // Page units at which the item looks as it should. The gallery shows it so, and a click gives this size to
  // symbols of floor plans. Empty for items that go with any square.
  Point naturalSize = {};
};

// Null for an identity without a row: such a shape lives, is stored and draws nothing.
const ShapeRow* FindShapeRow(ShapeFamily family, int subKind);
// Null for what is no shape, too.
const ShapeRow* FindShapeRow(const CDiagramObject& object);

// The items of one family by their number, those without a name included. Numbers of a family follow one
// another without a gap.
std::span<const ShapeRow> ShapeRows(ShapeFamily family);

// The rows of each file in galleries/.
std::span<const ShapeRow> BasicShapes();
std::span<const ShapeRow> BlockArrows();
std::span<const ShapeRow> BentArrows();
std::span<const ShapeRow> Stars();
std::span<const ShapeRow> RaysAndSnow();
std::span<const ShapeRow> Banners();
std::span<const ShapeRow> Scrolls();
std::span<const ShapeRow> TailedBanners();
std::span<const ShapeRow> Shields();
std::span<const ShapeRow> Swirls();
std::span<const ShapeRow> Plants();
std::span<const ShapeRow> StemFlowers();
std::span<const ShapeRow> Leaves();
std::span<const ShapeRow> Conifer();
std::span<const ShapeRow> Buildings();
std::span<const ShapeRow> DarkTowers();
std::span<const ShapeRow> CurvedBlocks();
std::span<const ShapeRow> HouseholdSymbols();
std::span<const ShapeRow> LeisureSymbols();
std::span<const ShapeRow> EverydaySymbols();
std::span<const ShapeRow> Solids();
std::span<const ShapeRow> RoundSolids();
std::span<const ShapeRow> RegularSolids();
std::span<const ShapeRow> Walls();
std::span<const ShapeRow> WallOpenings();
std::span<const ShapeRow> HomeFurniture();
std::span<const ShapeRow> Fixtures();
std::span<const ShapeRow> OfficeFurniture();
std::span<const ShapeRow> ElectricalSymbols();
std::span<const ShapeRow> StairsAndLifts();
std::span<const ShapeRow> GardenPlants();
