#include "document/editing/PieceCurves.h"

#include <map>
#include <ranges>

#include "document/editing/Replacing.h"
#include "objects/base/FillPainter.h"
#include "objects/base/OwnColours.h"
#include "objects/shape/ShapePainter.h"
#include "objects/text/TextArtObject.h"
#include "platform/PathBooleans.h"

// Letters that join are one area, without lines across it.
static VectorPath WithLettersJoined(const VectorPath& outline, const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::TextArt ? UnitePaths({&outline, 1}) : outline;
}

VectorPath PageOutline(const CDiagramObject& object) {
  const auto* shape = dynamic_cast<const CDrawObject*>(&object);
  const ShapeRow* row = FindShapeRow(object);
  const VectorPath whole = row ? FilledOutline(*shape, row->paint) : *object.OutlinePath();
  VectorPath outline = WithLettersJoined(WithFewNodes(whole, object), object);
  if (shape) AddContourPaths(outline, *shape);
  if (const auto* curve = dynamic_cast<const CCurveObject*>(&object)) curve->AddContourPaths(outline);
  outline.Translate(object.Origin().x, object.Origin().y);
  return outline;
}

// A curve is closed when its last figure is; open ones stay lines.
static VectorPath ClosedLast(const VectorPath& outline) {
  VectorPath ordered, closed;
  for (const PathFigure& figure : outline.Figures())
    (figure.isClosed ? closed : ordered).Append(VectorPath(figure));
  ordered.SetRule(outline.Rule());
  ordered.Append(closed);
  return ordered;
}

// With the object's look.
static std::unique_ptr<CCurveObject> CurveAlong(const VectorPath& outline, const CDiagramObject& object,
                                                std::optional<CurveKind> kind = {}) {
  auto curve = std::make_unique<CCurveObject>();
  if (kind)
    curve->SetPagePath(outline, *kind);
  else
    curve->SetPagePath(outline);
  TakeLook(*curve, object);
  curve->m_windingFill = outline.Rule() == FillRule::Winding;
  return curve;
}

std::unique_ptr<CCurveObject> OneCurveOf(const CDiagramObject& object, std::optional<CurveKind> kind) {
  std::unique_ptr<CCurveObject> curve = CurveAlong(ClosedLast(PageOutline(object)), object, kind);
  if (object.m_objectKind == ObjectKind::Curve) curve->TakeOwnStyle(object);
  return curve;
}

namespace {

constexpr double kRounding = 1.001;

// --- What a piece is painted with, as an object's line and fill ---

// Objects fade as light does between their stops, pieces evenly: stops between them hide the difference.
std::vector<GradientStop> WithStopsBetween(const std::vector<GradientStop>& stops) {
  const int gaps = static_cast<int>(stops.size()) - 1;
  if (gaps < 1) return stops;
  const int parts = std::max((GradientStops::kCapacity - 1) / gaps, 1);
  std::vector<GradientStop> all;
  for (size_t i = 0; i + 1 < stops.size(); ++i)
    for (int part = 0; part < parts; ++part) {
      const float share = static_cast<float>(part) / static_cast<float>(parts);
      all.push_back({std::lerp(stops[i].position, stops[i + 1].position, share),
                     MixColours(stops[i].color, stops[i + 1].color, share)});
    }
  all.push_back(stops.back());
  return all;
}

void TakeStops(FillStyle& fill, const std::vector<GradientStop>& stops, int alpha) {
  fill.m_gradientStyle = GradientStyle::kMultiStop;
  fill.m_wholeAlpha = static_cast<std::uint8_t>(alpha);
  fill.m_gradientStops = {};
  for (const GradientStop& stop : WithStopsBetween(stops)) {
    const auto i = static_cast<size_t>(fill.m_gradientStops.count);
    if (i == GradientStops::kCapacity) break;
    fill.m_gradientStops.colors[i] = stop.color;
    fill.m_gradientStops.positions[i] = stop.position;
    fill.m_gradientStops.alphas[i] = static_cast<float>(AlphaOf(stop.color));
    ++fill.m_gradientStops.count;
  }
  if (stops.empty()) return;
  fill.m_fillColor = ArgbToColorRef(stops.front().color);
  fill.m_secondColor = ArgbToColorRef(stops.back().color);
}

// `origin` is where the brush counts from.
void TakeBrush(CDiagramObject& curve, const Brush& brush, PointF origin, int alpha) {
  curve.Fill() = {};
  curve.m_fillOn = true;
  curve.m_fillKind = FillKind::Solid;
  if (const auto* solid = std::get_if<SolidBrush>(&brush)) {
    curve.m_fillColor = ArgbToColorRef(solid->color);
    curve.m_fillAlpha = static_cast<std::uint8_t>(AlphaOf(solid->color) * alpha / 255);
  }
  if (const auto* linear = std::get_if<LinearGradientBrush>(&brush)) {
    curve.m_fillKind = FillKind::LinearGradient;
    curve.m_fillHandleStart = Mapped(linear->transform, linear->start) + origin;
    curve.m_fillHandleEnd = Mapped(linear->transform, linear->end) + origin;
    curve.m_fillAxisPlaced = true;
    TakeStops(curve, linear->stops, alpha);
  }
  if (const auto* round = std::get_if<PathGradientBrush>(&brush)) {
    curve.m_fillKind = FillKind::PathGradient;
    curve.m_radialSpotCentre = round->centre + origin - curve.Origin();
    TakeStops(curve, round->stops, alpha);
  }
}

// --- Pieces of one object that stands alone ---

bool IsInSpace(const CDiagramObject& object) { return object.m_threeDMode != ThreeDMode::None; }

std::vector<ShapePiece> PiecesOf(const CDiagramObject& object) {
  if (const auto* art = dynamic_cast<const CTextArtObject*>(&object); art && !IsInSpace(object))
    return ShownPieces(*art);
  const auto* shape = dynamic_cast<const CDrawObject*>(&object);
  if (!shape || !shape->HasOwnColours()) return {};
  VectorPath outline = *shape->OutlinePath();
  AddContourPaths(outline, *shape);
  return ShownPieces(*shape, outline);
}

// Open lines that lie on an area are no part of it.
bool HasLinesOnArea(const VectorPath& path) {
  return path.FigureCount() > 1 && !std::ranges::all_of(path.Figures(), &PathFigure::isClosed);
}

// Fill and line of the same area, one right above the other, are one piece.
std::vector<ShapePiece> Joined(std::vector<ShapePiece> pieces) {
  std::vector<ShapePiece> joined;
  for (ShapePiece& piece : pieces) {
    const bool isLineOfLast = !joined.empty() && !joined.back().pen && !piece.brush &&
                              joined.back().path.Points() == piece.path.Points();
    if (isLineOfLast)
      joined.back().pen = std::move(piece.pen);
    else
      joined.push_back(std::move(piece));
  }
  return joined;
}

// Of pieces that one sees through, none lies below another.
void TakeAwayHidden(std::vector<ShapePiece>& pieces) {
  std::vector<VectorPath> above;
  for (ShapePiece& piece : pieces | std::views::reverse) {
    if (!piece.brush) continue;
    VectorPath whole = piece.path;
    if (!above.empty()) piece.path = CombinePaths(piece.path, UnitePaths(above), PathOperation::Subtract);
    above.push_back(std::move(whole));
  }
}

// The own fill, a shade over it and the line, as far as the piece has them.
void AddCurvesOf(const ShapePiece& piece, const CDiagramObject& object, Curves& curves) {
  VectorPath path = ClosedLast(WithFewNodes(piece.path, object));
  path.Translate(object.Origin().x, object.Origin().y);
  if (path.PointCount() < 2) return;
  const auto add = [&]() -> CCurveObject& {
    CCurveObject& curve = *curves.emplace_back(CurveAlong(path, object));
    curve.m_noOutline = true;
    return curve;
  };
  const bool isPlain = object.m_fillKind == FillKind::None || object.m_fillKind == FillKind::Solid;
  const auto* shade = piece.brush ? std::get_if<SolidBrush>(&*piece.brush) : nullptr;
  const bool isClear = shade && AlphaOf(shade->color) == 0;
  CCurveObject* last = nullptr;
  if (piece.isFill && (isClear || !isPlain)) {
    last = &add();
    last->m_fillOn = true;
  }
  if (piece.brush && !isClear) {
    last = &add();
    TakeBrush(*last, *piece.brush, object.Origin(), FillAlphaOf(object));
    last->m_windingFill = path.Rule() == FillRule::Winding;
  }
  if (!piece.pen) return;
  if (!last || HasLinesOnArea(path)) {
    last = &add();
    last->m_fillOn = false;
  }
  TakePen(*last, *piece.pen);
}

Curves CurvesOfPieces(std::vector<ShapePiece> pieces, const CDiagramObject& object) {
  if (FillAlphaOf(object) < 255) TakeAwayHidden(pieces);
  Curves curves;
  for (const ShapePiece& piece : Joined(std::move(pieces))) AddCurvesOf(piece, object, curves);
  return curves;
}

// --- Copies ---

// Goes from left to right. As long as none overlap, those that are passed at a time lie below one another.
bool DoBoxesOverlap(std::vector<RectF> boxes) {
  std::ranges::sort(boxes, {}, &RectF::x);
  std::map<float, const RectF*> passed;  // by their tops
  for (const RectF& box : boxes) {
    const auto isBehind = [&](const auto& other) { return other.second->Right() <= box.x; };
    auto below = passed.lower_bound(box.y);
    while (below != passed.end() && isBehind(*below)) below = passed.erase(below);
    while (below != passed.begin() && isBehind(*std::prev(below))) below = passed.erase(std::prev(below));
    if (below != passed.end() && below->first < box.Bottom()) return true;
    if (below != passed.begin() && std::prev(below)->second->Bottom() > box.y) return true;
    passed.emplace(box.y, &box);
  }
  return false;
}

// Whether copies of a repeat lie one over the other: a single outline would have holes there.
bool CoversItself(const CDiagramObject& object) {
  constexpr float kTouch = 0.01f;
  if (!IsFilled(object)) return false;
  std::vector<VectorPath> copies;
  std::vector<RectF> boxes;
  object.ForEachCopy([&](const CDiagramObject& copy) {
    copies.push_back(*copy.OutlinePath());
    boxes.push_back(copies.back().Bounds().Inflated(-kTouch, -kTouch));
  });
  if (!DoBoxesOverlap(std::move(boxes))) return false;
  double sum = 0;
  for (const VectorPath& copy : copies) sum += PathArea(copy);
  return sum > kRounding * PathArea(UnitePaths(copies));
}

// --- What is the whole's ---

bool LiesBeside(EffectKind effect) {
  using enum EffectKind;
  return effect == SoftShadow || effect == FlatShadow || effect == CastShadow || effect == Reflection;
}

// The lowest piece throws the shadow of all and clips for all. Where it doesn't cover all of them, one that
// does is put below.
void GiveToLowest(Curves& curves, const CDiagramObject& object) {
  const bool clips = object.m_linked && !object.IsClipped(), hasShadow = LiesBeside(object.m_effectKind);
  if (curves.size() < 2 || !(clips || hasShadow) || !IsFilled(object) || FillAlphaOf(object) < 255) return;
  VectorPath whole = CoveredArea(object, *object.OutlinePath());
  whole.Translate(object.Origin().x, object.Origin().y);
  if (!curves[0]->m_fillOn || kRounding * PathArea(curves[0]->PagePath()) < PathArea(whole)) {
    auto ground = std::make_unique<CCurveObject>();
    ground->SetPagePath(whole);
    TakeLook(*ground, object);
    ground->m_noOutline = true;
    curves.insert(curves.begin(), std::move(ground));
  }
  if (!hasShadow) return;
  for (const std::unique_ptr<CCurveObject>& curve : curves | std::views::drop(1))
    curve->Effect() = {.m_growth = object.m_growth};
}

// A solid of one colour, and what its front shows.
Curves CurvesInSpace(const CDrawObject& shape) {
  Curves curves;
  curves.push_back(OneCurveOf(shape));
  Curves front = CurvesOfPieces(PiecesOnFront(shape), shape);
  for (std::unique_ptr<CCurveObject>& curve : front) {
    static_cast<ThreeDStyle&>(*curve) = {};
    curve->Effect() = {.m_growth = shape.m_growth};
    curves.push_back(std::move(curve));
  }
  return curves;
}

}  // namespace

bool GlowsInEachCopy(const CDiagramObject& object) {
  const bool isRound =
      object.m_fillKind == FillKind::PathGradient || object.m_fillKind == FillKind::RadialSpot;
  return isRound && object.m_fillOn && IsFilled(object) && object.m_repeatKind != RepeatKind::None;
}

bool HasPieces(const CDiagramObject& object) {
  if (object.m_objectKind == ObjectKind::TextArt && Joined(PiecesOf(object)).size() > 1) return true;
  const auto* shape = dynamic_cast<const CDrawObject*>(&object);
  return (shape && shape->HasOwnColours()) || GlowsInEachCopy(object) || CoversItself(object);
}

VectorPath CoveredOutline(const CDiagramObject& object) {
  if (!CoversItself(object)) return PageOutline(object);
  std::vector<VectorPath> copies;
  object.ForEachCopy([&](const CDiagramObject& copy) { copies.push_back(PageOutline(copy)); });
  return UnitePaths(copies);
}

static Curves CurvesOf(const CDiagramObject& object, bool joinsLetters) {
  Curves curves;
  object.ForEachCopy([&](const CDiagramObject& copy) {
    std::vector<ShapePiece> pieces = PiecesOf(copy);
    if (pieces.empty()) return curves.push_back(OneCurveOf(copy));
    if (joinsLetters)
      for (ShapePiece& piece : pieces) piece.path = WithLettersJoined(piece.path, copy);
    std::ranges::move(CurvesOfPieces(std::move(pieces), copy), std::back_inserter(curves));
  });
  std::erase_if(curves, [](const std::unique_ptr<CCurveObject>& curve) { return curve->PointCount() < 2; });
  return curves;
}

Curves CurvesOf(const CDiagramObject& object) { return CurvesOf(object, false); }

Curves CurvesOfWhole(const CDiagramObject& object) {
  const auto* shape = dynamic_cast<const CDrawObject*>(&object);
  if (shape && IsInSpace(object)) return CurvesInSpace(*shape);
  Curves curves = CurvesOf(object, true);
  if (!CoversItself(object)) GiveToLowest(curves, object);
  return curves;
}
