#include "objects/curve/CurveObject.h"

#include "objects/base/Distortions.h"
#include "objects/base/FillHandles.h"
#include "objects/base/LineHits.h"
#include "objects/base/ObjectCopies.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/curve/CurveTable.h"
#include "objects/curve/RevolveOutline.h"
#include "platform/PathChain.h"

namespace {

constexpr float kClosingDistance = 4;

bool NearlyMeet(PointF a, PointF b, float distance) {
  return std::abs(a.x - b.x) <= distance && std::abs(a.y - b.y) <= distance;
}

}  // namespace

CCurveObject::CCurveObject() : CDiagramObject(ObjectKind::Curve) {
  m_fillColor = MakeColorRef(127, 127, 127);
  m_secondPenReduction = 2;
  m_patternKind = 1;
}

CCurveObject::CCurveObject(CurveKind kind, std::vector<PointF> pagePoints) : CCurveObject() {
  m_curveKind = kind;
  TakePagePoints(std::move(pagePoints), std::nextafter(kClosingDistance, 0.f));
}

CCurveObject::CCurveObject(const VectorPath& pagePath) : CCurveObject() {
  m_curveKind = CurveKind::TypedPath;
  m_closed = !pagePath.IsEmpty() && (pagePath.Types().back() & PathPoint::kClosesFigure);
  SetPointsAndTypes(pagePath.Points(), pagePath.Types());
  RecalcBounds();
}

std::unique_ptr<CDiagramObject> CCurveObject::Clone() const { return std::make_unique<CCurveObject>(*this); }

void CCurveObject::ResetForNewCopy() { m_name.clear(); }

void CCurveObject::TakePagePoints(std::vector<PointF> points, float closingDistance) {
  if (points.size() > 3 && NearlyMeet(points.front(), points.back(), closingDistance)) {
    points.back() = points.front();
    m_closed = true;
    if (m_curveKind != CurveKind::Bezier) points.pop_back();
  }
  m_rect = {};
  SetPointsAndTypes(std::move(points));
  ResetFrame();
}

void CCurveObject::SetPoints(std::vector<PointF> pagePoints, float closingDistance) {
  TakePagePoints(std::move(pagePoints), closingDistance);
}

void CCurveObject::SetPointsAndTypes(std::vector<PointF> points, std::vector<std::uint8_t> types) {
  m_points = std::move(points);
  m_types = std::move(types);
}

std::vector<PointF> CCurveObject::PagePoints() const {
  std::vector<PointF> points = m_points;
  for (PointF& point : points) point += Origin();
  return points;
}

void CCurveObject::SetPagePath(const VectorPath& path, CurveKind kind) {
  // Whatever becomes of the outline, the fill stays where one sees it.
  KeepFillTurned(*this);
  OwnTurn() = {};
  Warp() = {};
  Distortion() = {};
  Repeat() = {};
  m_reversed = false;
  MoveFillBy(*this, Origin());
  m_rect = {};
  m_curveKind = kind;
  m_closed = !path.IsEmpty() && (path.Types().back() & PathPoint::kClosesFigure);
  if (kind == CurveKind::Bezier) {
    SetPointsAndTypes(BezierChain(path));
  } else {
    SetPointsAndTypes(path.Points(), path.Types());
  }
  ResetFrame();
}

void CCurveObject::SetPagePath(const VectorPath& path) {
  SetPagePath(path, path.FigureCount() == 1 ? CurveKind::Bezier : CurveKind::TypedPath);
}

bool CCurveObject::HasBakeableLook() const {
  return (m_contourFill == 0 && HasContour(*this)) || m_distortionKind != DistortionKind::None ||
         m_repeatKind != RepeatKind::None || m_envelopeMode != EnvelopeMode::Off ||
         m_cornerMode != CornerMode::Off || !ToPage().isIdentity();
}

void CCurveObject::BakeOutline() {
  if (!HasBakeableLook()) return;
  VectorPath outline;
  AddCurvePath(outline);
  ApplyTransforms(outline);
  outline = WithFewNodes(outline, *this);
  AddContourPaths(outline);
  outline.Translate(Origin().x, Origin().y);
  if (m_contourFill == 0) Contour() = {};
  SetPagePath(outline);
}

void CCurveObject::BakeTransforms() {
  if (m_points.empty() || !HasBakeableLook()) return;
  CCurveObject upright = *this;
  upright.OwnTurn() = {};
  if (upright.HasBakeableLook()) return BakeOutline();
  KeepFillTurned(*this);
  const QTransform turn = Turned();
  for (PointF& point : m_points) point = Mapped(turn, point);
  if (m_flipHorizontal != m_flipVertical) {
    // These kinds have a right and a left side.
    if (m_curveKind == CurveKind::Cloud) std::ranges::reverse(m_points);
    if (m_curveKind == CurveKind::ArcClockwise)
      m_curveKind = CurveKind::ArcCounterClockwise;
    else if (m_curveKind == CurveKind::ArcCounterClockwise)
      m_curveKind = CurveKind::ArcClockwise;
  }
  OwnTurn() = {};
  ResetFrame();
}

PointF CCurveObject::FitFrame() {
  const PointF shift = LayFrameRound(m_points);
  for (PointF& point : m_points) point += shift;
  return shift;
}

void CCurveObject::ResetFrame() {
  const PointF shift = FitFrame();
  const RectF box = OwnBox();
  for (PointF& point : m_envelopePoints) point += shift;
  for (PointF& corner : m_cornerHandles) corner += shift;
  MoveFillBy(*this, shift);
  if (m_cornerMode == CornerMode::Off)
    m_cornerHandles = {PointF{}, {box.width, 0}, {0, box.height}, {box.width, box.height}};
}

void CCurveObject::RecalcBounds() {
  ChangeFrame([this] { ResetFrame(); });
}

void CCurveObject::ScaleContent(const QTransform& scale) {
  for (PointF& point : m_points) point = Mapped(scale, point);
  FitFrame();
}

void CCurveObject::TakeOwnStyle(const CDiagramObject& source) {
  BrushStroke() = static_cast<const CCurveObject&>(source).BrushStroke();
}

void CCurveObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row) return;
  if (row->isAlwaysClosed && m_points.size() > 2) m_closed = true;
  // What a file holds may be no path, and its numbers none.
  std::vector<std::uint8_t> types = m_types;
  if (m_curveKind != CurveKind::TypedPath) types.assign(m_points.size(), PathPoint::kLine);
  const VectorPath sound(m_points, std::move(types));
  m_points = sound.Points();
  m_types = m_curveKind == CurveKind::TypedPath ? sound.Types() : std::vector<std::uint8_t>();
  WeldRepeat();
}

// The copies of an open curve about a point become one closed outline for good.
void CCurveObject::WeldRepeat() {
  if (m_repeatKind != RepeatKind::Circular || !m_repeatWeld || m_closed) return;
  if (m_repeatSweep <= 0 || m_repeatAngle <= m_repeatSweep || m_points.size() < 2) return;
  VectorPath welded = PagePath();
  welded.CloseFigure();
  SetPagePath(welded, CurveKind::TypedPath);
}

bool CCurveObject::HitTest(PointF point, float reach) const {
  if (m_threeDMode != ThreeDMode::None || HasCopies()) return CDiagramObject::HitTest(point, reach);
  // A click asks all objects of the page.
  const float farthest = std::max(reach, StrokeReach());
  if (!TransformedFrame().Inflated(farthest, farthest).Contains(point - Origin())) return false;
  return ((m_closed || m_fillOn) && OutlinePath()->Contains(point - Origin())) || ShowsAt(point, reach);
}

bool CCurveObject::ShowsAt(PointF point, float reach) const {
  if (m_threeDMode != ThreeDMode::None) return CDiagramObject::HitTest(point, reach);
  if (HasCopies()) return IsAnyCopy(&CDiagramObject::ShowsAt, point, reach);
  const std::shared_ptr<const VectorPath> outline = OutlinePath();
  const float brush = m_brushKind == BrushKind::None ? 0 : m_brushWidth;
  const bool isFilled = m_fillOn && m_fillKind != FillKind::None;
  return (isFilled && outline->Contains(point - Origin())) ||
         IsNearLine(*outline, std::max(m_outlineWidth, brush), point - Origin(), reach) ||
         (ShowsArrowheads() && IsOnStroke(*outline, LinePen(), point - Origin(), reach));
}

void CCurveObject::AddCurvePath(VectorPath& path) const {
  const CurveRow* row = FindCurveRow(m_curveKind);
  if (!row || m_points.empty()) return;
  row->build(path, *this);
  if (m_reversed) path.Reverse();
}

void CCurveObject::AddShapePath(VectorPath& path, const RectF&) const {
  AddCurvePath(path);
  if (m_threeDMode == ThreeDMode::Revolve) BuildRevolveOutline(*this, path);
}

VectorPath CCurveObject::PagePath() const {
  VectorPath path;
  AddCurvePath(path);
  ApplyTransforms(path);
  path.Translate(Origin().x, Origin().y);
  return path;
}

std::span<const TransformStep> CCurveObject::TransformOrder() const {
  using enum TransformStep;
  static constexpr std::array kOrder{Distortion, Envelope, Corners, FirstTurn, Repeat};
  return kOrder;
}

void CCurveObject::ApplyDistortion(VectorPath& path) const {
  const bool isZigzag =
      m_distortionKind == DistortionKind::ZigzagSharp || m_distortionKind == DistortionKind::ZigzagWave;
  if (isZigzag && m_curveKind != CurveKind::Polyline) return;
  DistortPath(path, *this, OwnBox());
}

float CCurveObject::StrokeReach() const {
  int arrow = 0;
  if (m_startArrowOn || m_endArrowOn)
    arrow = std::max({m_startArrowWidth, m_startArrowLength, m_endArrowWidth, m_endArrowLength, 4});
  return std::max(
      {CDiagramObject::StrokeReach(), BrushReach(*this), m_outlineWidth * static_cast<float>(arrow)});
}
