#include <array>

#include "objects/shape/ShapeTable.h"
#include "objects/shape/galleries/SolidOutlines.h"
#include "objects/shape/galleries/basic/DocumentOutlines.h"
#include "objects/shape/galleries/basic/PlainOutlines.h"
#include "objects/shape/galleries/basic/SymbolOutlines.h"
#include "objects/shape/galleries/basic/UnlistedOutlines.h"
#include "platform/ColourMath.h"

namespace {

constexpr Argb kGrey = 0xFF808080, kLightGrey = 0xFFA8A8A8, kWhite = 0xFFFFFFFF;

VectorPath Closed(VectorPath path) {
  path.CloseAllFigures();
  return path;
}

SolidBrush Lighter(const CDrawObject& shape, int steps) {
  return {0xFF000000 | LightenColor(shape.m_fillColor, 30 * steps)};
}

std::vector<ShapePiece> Fold(const CDrawObject& shape, const RectF& box, const Brush&) {
  const float cut = shape.m_adjust2;
  VectorPath fold;
  AddDocumentFold(fold, shape, box);
  const RectF area{box.x + box.width * (1 - 0.4f * cut), box.y, 0.4f * box.width * cut,
                   0.1f * box.width * cut};
  return {{Closed(fold), LinearGradientBrush(area, 0, {{0, kGrey}, {1, kWhite}})}};
}

std::vector<ShapePiece> Curl(const CDrawObject& shape, const RectF& box, const Brush&) {
  const float width = box.width * shape.m_adjust1, height = box.height * shape.m_adjust1;
  VectorPath curl;
  AddDocumentCurl(curl, shape, box);
  const RectF area{box.Right() - width, box.Bottom() - height, width, height};
  return {{Closed(curl), LinearGradientBrush::Diagonal(area, true, {{0, kGrey}, {1, kWhite}})}};
}

std::vector<ShapePiece> Peel(const CDrawObject& shape, const RectF& box, const Brush&) {
  const TagPeel peel = PeelOf(shape, box);
  const auto [s, e, c1, c2, isHorizontal] = peel;
  VectorPath path;
  path.AddBezier(e, c1, c2, s);
  path.CloseFigure();
  const float left = std::min({s.x, e.x, c1.x, c2.x}), top = std::min({s.y, e.y, c1.y, c2.y});
  const RectF area{left, top, std::max(s.x, e.x) - left, std::abs(e.y - s.y)};
  const std::vector<GradientStop> stops{{0, kLightGrey}, {1, kWhite}};
  return {{path, isHorizontal ? LinearGradientBrush(area, 0, stops)
                              : LinearGradientBrush::Diagonal(area, true, stops)}};
}

void AddGemHiddenEdges(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  const auto [x, y, w, h] = box;
  const float a1 = shape.m_adjust1, a2 = shape.m_adjust2, middle = x + w / 2;
  const PointF corner{middle - w * a1 / 2, y + h * (1 - a2)};
  const float table = h * (1 - a2) * a1 * 0.8f;
  for (const PointF end :
       {PointF{middle - 0.375f * w * a1, y + 0.75f * table}, PointF{x, y + h}, PointF{x + w, corner.y}}) {
    path.StartFigure();
    path.AddLine(corner, end);
  }
}

void AddFrustumHiddenEdge(VectorPath& path, const CDrawObject& shape, const RectF& box) {
  path.StartFigure();
  path.AddArc(FrustumBase(shape, box), 0, -180);
}

ShapePiece Ellipse(const RectF& box, const Brush& brush) {
  VectorPath path;
  path.AddEllipse(box);
  return {path, brush};
}

// Seen from above, a bowl shows its inside.
std::vector<ShapePiece> BowlInside(const CDrawObject& shape, const RectF& box, const Brush&) {
  if (shape.m_startAngle != 0) return {};
  return {Ellipse(BowlRim(shape, box), SolidBrush{ToArgb(shape.m_secondColor)})};
}

std::vector<ShapePiece> FrustumLid(const CDrawObject& shape, const RectF& box, const Brush&) {
  return {Ellipse(FrustumTop(shape, box), Lighter(shape, 1))};
}

std::vector<ShapePiece> CylinderLid(const CDrawObject& shape, const RectF& box, const Brush&) {
  return {Ellipse({box.x, box.y, box.width, box.height * shape.m_adjust2}, Lighter(shape, 1))};
}

ShapePiece Face(std::initializer_list<PointF> corners, const Brush& brush) {
  VectorPath path;
  path.AddPolygon(std::vector(corners));
  return {path, brush};
}

std::vector<ShapePiece> ObliqueFaces(const CDrawObject& shape, const RectF& box, const Brush&) {
  if (shape.m_fillKind != FillKind::Solid) return {};
  const auto [x, y, w, h] = box;
  const float d = shape.m_adjust2;
  const PointF corner{x + d * w, y + (1 - d) * h}, right{x + w, y}, foot{corner.x, y + h};
  return {Face({{x, y + h}, {x, corner.y}, corner, foot}, SolidBrush{ToArgb(shape.m_fillColor)}),
          Face({foot, corner, right, {x + w, y + d * h}}, Lighter(shape, 1)),
          Face({{x, corner.y}, corner, right, {x + (1 - d) * w, y}}, Lighter(shape, 2))};
}

std::vector<ShapePiece> IsometricFaces(const CDrawObject& shape, const RectF& box, const Brush&) {
  if (shape.m_fillKind != FillKind::Solid) return {};
  const auto [x, y, w, h] = box;
  const float a2 = shape.m_adjust2;
  const PointF lowest{x + w * a2 / 2, y + h}, nearest{lowest.x, y + h / 2}, left{x, y + h / 4},
      right{x + w, y + h / 4};
  return {Face({lowest, nearest, left, {x, y + 0.75f * h}}, SolidBrush{ToArgb(shape.m_fillColor)}),
          Face({lowest, nearest, right, {x + w, y + 0.75f * h}}, Lighter(shape, 1)),
          Face({nearest, left, {x + w * (1 - a2 / 2), y}, right}, Lighter(shape, 2))};
}

constexpr ShapePaint kHidden{.isShown = false};
constexpr ShapePaint kPlainFill{.takesRadialFills = false};
constexpr ShapePaint kNoOutlineBlend{.blendsOutlines = false};

constexpr std::array<ShapeRow, 49> kRows{{
    {1,
     "Rectangle",
     {0, 0, 0, 360},
     AddRectanglePath,
     {.least1 = 0, .most1 = 1, .least2 = 0, .most2 = 1},
     kNoOutlineBlend},
    {2, "Round-rect", {0.8f, 0.2f}, AddRoundRectPath, {.least2 = 0, .most2 = 1}, kNoOutlineBlend},
    {3, "Cirlce", {0.13f, 0.5f, 0, 360}, AddCirclePath, {}, kNoOutlineBlend},
    {4, "Ellipse", {0, 0, 0, 360}, AddEllipsePath, {}, kNoOutlineBlend},
    {5,
     "Pentagon",
     {0.65f, 0, 0, 72},
     AddPentagonPath,
     {.sweepForZero = 72, .correct = CorrectPolygon},
     kNoOutlineBlend},
    {6, "Race track", {1, 1, 0, 45}, AddRaceTrackPath},
    {7, "Rhombus", {0.5f, 0.5f}, AddRhombusPath},
    {8, "Triangle", {0.5f, 1, 0, 45}, AddTrianglePath},
    {9, "", {0, 0.25f}, AddTwoCornerRoundRectPath},
    {10, "", {0, 0.85f}, AddHookPath, {.least2 = 0.2f}},
    {11, "Octagon", {0.65f, 0, 0, 45}, AddOctagonPath, {.sweepForZero = 45, .correct = CorrectPolygon}},
    {12, "", {0.5f, 1}, AddCutCornerTrianglePath, {}, kNoOutlineBlend},
    {13, "Quatrefoil", {0.7f, 0.7f, 0, 90}, AddQuatrefoilPath, {.sweepForZero = 45}},
    {14, "Plaque", {0, 0.15f}, AddPlaquePath, {}, kNoOutlineBlend},
    {15, "Balloon", {0.5f, 0.5f, 0, 72}, AddBalloonPath},
    {16, "Explosion", {0.2f, 0.4f, 0, 180, 0}, AddExplosionPath},
    {17, "Heart", {0, 0.25f}, AddHeartPath},
    {18, "Notched rectangle", {1, 0.25f}, AddNotchedRectPath},
    {19, "Wireless", {0.85f, 0.25f, -45, 90}, AddWirelessPath, {}, kPlainFill},
    {20, "Danger", {0, 0.3f, 0, 0, 0}, AddDangerPath},
    {21, "Music note", {0, 0.5f, 225, 90}, AddMusicNotePath},
    {22, "Water Drop", {0.65f, 0.65f, 0, 0, 0}, AddWaterDropPath, {}, kNoOutlineBlend},
    {23, "Cross", {0.4f, 0.65f}, AddCrossPath},
    {24, "Crescent", {0, 0.85f}, AddCrescentPath, {}, kNoOutlineBlend},
    {25, "No Sign", {0, 0.85f}, AddNoSignPath, {.least2 = 0.5f}},
    {26, "Spiral", {0, 0.06f}, AddSpiralPath, {}, kPlainFill},
    {27,
     "Math Curve",
     {0.65f, 1, 0, 23},
     AddMathCurvePath,
     {.sweepForZero = 30},
     {.filledArea = AddWholeEllipse}},
    {28,
     "Document",
     {0.5f, 0.7f, 0, 45},
     AddDocumentPath,
     {},
     {.takesRadialFills = false, .piecesAbove = Fold}},
    {29,
     "Curled document",
     {0.2f, 0.15f, 0, 280},
     AddCurledDocumentPath,
     {},
     {.takesRadialFills = false, .piecesAbove = Curl}},
    {30,
     "Circular tag",
     {0.2f, 0.15f, 0, 280},
     AddCircularTagPath,
     {.leastSweep = 270, .mostSweep = 340},
     {.takesRadialFills = false, .piecesAbove = Peel}},
    {31, "", {0.5f, 0.25f}, AddGemPath, {.least2 = 0.2f, .most2 = 0.5f}, {.hiddenEdges = AddGemHiddenEdges}},
    {32, "", {0.2f, 0.4f, 0, 180}, AddBowlPath, {.correct = CorrectBowl}, {.piecesAbove = BowlInside}},
    {33,
     "",
     {0.3f, 0.45f},
     AddFrustumPath,
     {.least2 = 0.2f, .most2 = 0.5f},
     {.takesRadialFills = false, .piecesAbove = FrustumLid, .hiddenEdges = AddFrustumHiddenEdge}},
    {34,
     "",
     {0, 0.3f},
     AddCylinderPath,
     {},
     {.takesRadialFills = false, .blendsOutlines = false, .piecesAbove = CylinderLid}},
    {35, "", {0, 0.5f}, AddObliqueBoxPath, {}, {.blendsOutlines = false, .piecesAbove = ObliqueFaces}},
    {36,
     "",
     {0.5f, 0.5f, 0, 45},
     AddIsometricBoxPath,
     {.least1 = 0.5f, .most1 = 0.5f},
     {.blendsOutlines = false, .piecesAbove = IsometricFaces}},
    {37,
     "",
     {0.5f, 0.5f, 0, 45},
     AddFacetedConePath,
     {.sweepForZero = 60},
     {.takesRadialFills = false, .isWinding = true}},
    {38, "", {0.2f, 0.8f}, AddArchShieldPath, {}, kHidden},
    {39, "", {0.2f, 0.85f}, AddPeakShieldPath, {}, kHidden},
    {40, "", {0.65f, 0.65f}, AddCurlShieldPath, {}, kHidden},
    {41, "", {0.65f, 0.65f}, AddChamferShieldPath, {}, kHidden},
    {42, "", {0.65f, 0.65f}, AddCrestShieldPath, {}, kHidden},
    {43, "", {.shapeFlag = 0}, AddProtractorPath, {.sweepForZero = 180}, {.takesFill = false}},
    {44, "", {.shapeFlag = 0}, AddSmileyPath, {}, kHidden},
    {45, "", {.shapeFlag = 0}, AddSmileyPath, {}, kPlainFill},
    {46, "", {.shapeFlag = 0}, AddArcPath, {}, {.isWinding = true}},
    {47, "", {.shapeFlag = 0}, AddVertexPolygonPath, {}, kNoOutlineBlend},
    {48, "", {.shapeFlag = 0}, AddFourArcPath},
    {49, "", {.shapeFlag = 0}, AddCloudPath},
}};

}  // namespace

std::span<const ShapeRow> BasicShapes() { return kRows; }
