#include <array>

#include "objects/shape/ShapePainter.h"
#include "objects/shape/ShapeTable.h"
#include "objects/shape/galleries/SolidOutlines.h"
#include "objects/shape/galleries/basic/DocumentOutlines.h"
#include "objects/shape/galleries/basic/PlainOutlines.h"
#include "objects/shape/galleries/basic/SymbolOutlines.h"
#include "objects/shape/galleries/basic/UnlistedOutlines.h"

namespace {

constexpr Argb kGrey = 0xFF808080, kLightGrey = 0xFFA8A8A8, kWhite = 0xFFFFFFFF;

VectorPath Closed(VectorPath path) {
  path.CloseAllFigures();
  return path;
}

std::vector<ShapePiece> Fold(const CDrawObject& shape, const RectF& box, const FillShades&) {
  const float cut = shape.m_adjust2;
  VectorPath fold;
  AddDocumentFold(fold, shape, box);
  const RectF area{box.x + box.width * (1 - 0.4f * cut), box.y, 0.4f * box.width * cut,
                   0.1f * box.width * cut};
  return {{Closed(fold), LinearGradientBrush(area, 0, {{0, kGrey}, {1, kWhite}})}};
}

std::vector<ShapePiece> Curl(const CDrawObject& shape, const RectF& box, const FillShades&) {
  const float width = box.width * shape.m_adjust1, height = box.height * shape.m_adjust1;
  VectorPath curl;
  AddDocumentCurl(curl, shape, box);
  const RectF area{box.Right() - width, box.Bottom() - height, width, height};
  return {{Closed(curl), LinearGradientBrush::Diagonal(area, true, {{0, kGrey}, {1, kWhite}})}};
}

std::vector<ShapePiece> Peel(const CDrawObject& shape, const RectF& box, const FillShades&) {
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

VectorPath Ellipse(const RectF& box) {
  VectorPath path;
  path.AddEllipse(box);
  return path;
}

// Seen from above, a bowl shows its inside.
std::vector<ShapePiece> BowlInside(const CDrawObject& shape, const RectF& box, const FillShades&) {
  if (shape.m_startAngle != 0) return {};
  return {{Ellipse(BowlRim(shape, box)), SolidBrush{ToArgb(shape.m_secondColor)}}};
}

std::vector<ShapePiece> FrustumLid(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  return {FillPiece(Ellipse(FrustumTop(shape, box)), fill.Lighter(30))};
}

std::vector<ShapePiece> CylinderLid(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  return {FillPiece(Ellipse({box.x, box.y, box.width, box.height * shape.m_adjust2}), fill.Lighter(30))};
}

ShapePiece Face(std::initializer_list<PointF> corners, Argb shade) {
  VectorPath path;
  path.AddPolygon(std::vector(corners));
  return FillPiece(std::move(path), shade);
}

std::vector<ShapePiece> ObliqueFaces(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  const auto [x, y, w, h] = box;
  const float d = shape.m_adjust2;
  const PointF corner{x + d * w, y + (1 - d) * h}, right{x + w, y}, foot{corner.x, y + h};
  return {Face({{x, y + h}, {x, corner.y}, corner, foot}, fill.Own()),
          Face({foot, corner, right, {x + w, y + d * h}}, fill.Lighter(30)),
          Face({{x, corner.y}, corner, right, {x + (1 - d) * w, y}}, fill.Lighter(60))};
}

std::vector<ShapePiece> IsometricFaces(const CDrawObject& shape, const RectF& box, const FillShades& fill) {
  const auto [x, y, w, h] = box;
  const float a2 = shape.m_adjust2;
  const PointF lowest{x + w * a2 / 2, y + h}, nearest{lowest.x, y + h / 2}, left{x, y + h / 4},
      right{x + w, y + h / 4};
  return {Face({lowest, nearest, left, {x, y + 0.75f * h}}, fill.Own()),
          Face({lowest, nearest, right, {x + w, y + 0.75f * h}}, fill.Lighter(30)),
          Face({nearest, left, {x + w * (1 - a2 / 2), y}, right}, fill.Lighter(60))};
}

constexpr ShapePaint kHidden{.isShown = false};

constexpr std::array<ShapeRow, 49> kRows{{
    {1,
     "Rectangle",
     {{"Row height", 0, 0, 0.5f}, {"Column width", 0, 0, 0.5f}, 0, 360},
     AddRectanglePath,
     {.least1 = 0, .most1 = 1, .least2 = 0, .most2 = 1},
     {}},
    {2,
     "Rounded rectangle",
     {0.8f, {"Corners", 0.2f, 0, 1}},
     AddRoundRectPath,
     {.least2 = 0, .most2 = 1},
     {}},
    {3,
     "Circle",
     {0.13f, {"Ring width", 0.5f, 0, 0.5f}, {"Start angle", 0}, {"Sweep angle", 360, -359, 360}},
     AddCirclePath},
    {4,
     "Ellipse",
     {0, {"Ring width", 0, 0, 0.5f}, {"Start angle", 0}, {"Sweep angle", 360, -359, 360}},
     AddEllipsePath,
     {},
     {},
     {100, 66}},
    {5,
     "Pentagon",
     {{"Flat sides", 0.65f, 0.5f, 1}, {"Rounding", 0, 0, 1}, 0, CountOf("Corners", 72)},
     AddPentagonPath,
     {.sweepForZero = 72, .correct = CorrectPolygon},
     {}},
    {6,
     "Race track",
     {{"Second end", 1, 0, 1}, {"First end", 1, 0, 1}, 0, 45},
     AddRaceTrackPath,
     {},
     {},
     {110, 50}},
    {7, "Rhombus", {{"Upper corner", 0.5f, 0, 1}, {"Side corners", 0.5f, 0, 1}}, AddRhombusPath},
    {8, "Triangle", {{"Tip", 0.5f, 0, 1}, {"Round corners", 1, 0, 1}, 0, 45}, AddTrianglePath},
    {9, "", {0, {"Corners", 0.25f, 0, 1}}, AddTwoCornerRoundRectPath},
    {10, "", {0, {"Size", 0.85f, 0.2f, 1}}, AddHookPath, {.least2 = 0.2f}},
    {11,
     "Octagon",
     {{"Flat sides", 0.65f, 0.5f, 1}, {"Rounding", 0, 0, 1}, 0, CountOf("Corners", 45)},
     AddOctagonPath,
     {.sweepForZero = 45, .correct = CorrectPolygon}},
    {12, "", {0.5f, {"Cut", 1, 0, 1}}, AddCutCornerTrianglePath},
    {13,
     "Quatrefoil",
     {{"Lobe width", 0.7f, 0, 1}, {"Inner radius", 0.7f, 0.2f, 1}, 0, CountOf("Lobes", 90)},
     AddQuatrefoilPath,
     {.sweepForZero = 45}},
    {14, "Plaque", {0, {"Corners", 0.15f, 0, 0.5f}}, AddPlaquePath},
    {15, "Balloon", {0.5f, 0.5f, 0, 72}, AddBalloonPath},
    {16, "Explosion", {0.2f, 0.4f, 0, 180, 0}, AddExplosionPath},
    {17, "Heart", {{"Lobes", 0, 0, 0.4f}, {"Notch", 0.25f, 0, 0.6f}}, AddHeartPath},
    {18, "Notched rectangle", {1, {"Notch", 0.25f, 0, 0.5f}}, AddNotchedRectPath},
    {19,
     "Wireless",
     {0.85f, {"Arc distance", 0.25f, 0.2f, 1}, {"Start angle", -45}, {"Sweep angle", 90, 10, 360}},
     AddWirelessPath},
    {20, "Lightning bolt", {0, 0.3f, 0, 0, 0}, AddDangerPath},
    {21, "Music note", {0, 0.5f, 225, 90}, AddMusicNotePath},
    {22, "Water drop", {0.65f, 0.65f, 0, 0, 0}, AddWaterDropPath},
    {23, "Cross", {{"Upright", 0.4f, 0, 0.75f}, {"Crossbar", 0.65f, 0, 0.75f}}, AddCrossPath},
    {24, "Crescent", {{"Opening", 0, 0, 0.9f}, {"Inner width", 0.85f, 0.2f, 0.98f}}, AddCrescentPath},
    {25, "Prohibition sign", {0, {"Inner circle", 0.85f, 0.5f, 0.95f}}, AddNoSignPath, {.least2 = 0.5f}},
    {26, "Spiral", {{"Sinking", 0, 0, 0.3f}, {"Closing in", 0.06f, 0.02f, 0.2f}}, AddSpiralPath},
    {27,
     "Rotor",
     {{"Bend", 0.65f, 0, 1}, {"Inner radius", 1, 0, 1}, 0, {"Turn", 23, 5, 90}},
     AddMathCurvePath,
     {.sweepForZero = 30},
     {.filledArea = AddWholeEllipse}},
    {28, "Document", {0.5f, {"Corner", 0.7f, 0.1f, 1}, 0, 45}, AddDocumentPath, {}, {.piecesAbove = Fold}},
    {29,
     "Curled document",
     {{"Corner", 0.2f, 0.05f, 0.6f}, {"Curl", 0.15f, 0, 0.5f}, 0, 280},
     AddCurledDocumentPath,
     {},
     {.piecesAbove = Curl}},
    {30,
     "Peeling sticker",
     {0.2f, {"Turn", 0.15f, 0, 4}, 0, {"Sweep angle", 280, 270, 340}},
     AddCircularTagPath,
     {.leastSweep = 270, .mostSweep = 340},
     {.piecesAbove = Peel}},
    {31,
     "",
     {{"Table", 0.5f, 0.1f, 1}, {"Depth", 0.25f, 0.2f, 0.5f}},
     AddGemPath,
     {.least2 = 0.2f, .most2 = 0.5f},
     {.hiddenEdges = AddGemHiddenEdges}},
    {32,
     "",
     {0.2f, {"Rim height", 0.4f, 0.1f, 1}, {"Seen from", 0, 0, 180}, 180},
     AddBowlPath,
     {.correct = CorrectBowl},
     {.piecesAbove = BowlInside}},
    {33,
     "",
     {{"Top width", 0.3f, 0.1f, 1}, {"Base height", 0.45f, 0.2f, 0.5f}},
     AddFrustumPath,
     {.least2 = 0.2f, .most2 = 0.5f},
     {.piecesAbove = FrustumLid, .hiddenEdges = AddFrustumHiddenEdge}},
    {34, "", {0, {"Lid height", 0.3f, 0.05f, 0.6f}}, AddCylinderPath, {}, {.piecesAbove = CylinderLid}},
    {35, "", {0, {"Front size", 0.5f, 0.2f, 0.9f}}, AddObliqueBoxPath, {}, {.piecesAbove = ObliqueFaces}},
    {36,
     "",
     {0.5f, {"Corner", 0.5f, 0.2f, 1}, 0, 45},
     AddIsometricBoxPath,
     {.least1 = 0.5f, .most1 = 0.5f},
     {.piecesAbove = IsometricFaces}},
    {37,
     "",
     {{"Depth", 0.5f, 0.1f, 1}, {"Top size", 0.5f, 0.05f, 1}, 0, CountOf("Sides", 45)},
     AddFacetedConePath,
     {.sweepForZero = 60},
     {.isWinding = true, .pens = Edges}},
    {38, "", {0.2f, 0.8f}, AddArchShieldPath, {}, kHidden},
    {39, "", {0.2f, 0.85f}, AddPeakShieldPath, {}, kHidden},
    {40, "", {0.65f, 0.65f}, AddCurlShieldPath, {}, kHidden},
    {41, "", {0.65f, 0.65f}, AddChamferShieldPath, {}, kHidden},
    {42, "", {0.65f, 0.65f}, AddCrestShieldPath, {}, kHidden},
    {43,
     "",
     {.adjust1 = {"Pointer", 0},
      .adjust2 = {"Band width", 0},
      .startAngle = {"Start angle", 0},
      .sweepAngle = {"Sweep angle", 0, 10},
      .shapeFlag = 0},
     AddProtractorPath,
     {.sweepForZero = 180},
     {.takesFill = false}},
    {44, "", {.shapeFlag = 0}, AddSmileyPath, {}, kHidden},
    {45, "", {.adjust1 = {"Eyes", 0}, .adjust2 = {"Mood", 0}, .shapeFlag = 0}, AddSmileyPath},
    {46,
     "",
     {.startAngle = {"Start angle", 0}, .sweepAngle = {"Sweep angle", 0}, .shapeFlag = 0},
     AddArcPath,
     {},
     {.isWinding = true}},
    {47, "", {.shapeFlag = 0}, AddVertexPolygonPath},
    {48, "", {.adjust2 = {"Waves", 0}, .shapeFlag = 0}, AddFourArcPath},
    {49, "", {.shapeFlag = 0}, AddCloudPath},
}};

}  // namespace

std::span<const ShapeRow> BasicShapes() { return kRows; }
