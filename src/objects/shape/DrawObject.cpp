#include "objects/shape/DrawObject.h"

#include <array>

#include "objects/base/Distortions.h"
#include "objects/base/ObjectCopies.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapeInside.h"
#include "objects/shape/ShapePainter.h"
#include "platform/PathUtilities.h"

CDrawObject::CDrawObject() : CDiagramObject(ObjectKind::Shape) {
  m_fillColor = MakeColorRef(127, 127, 127);
  m_secondPenReduction = 2;
  m_glossHeight = 10;
  m_glossShape = 1;
}

CDrawObject::CDrawObject(const ShapeIdentity& identity, const Rect& rect) : CDrawObject() {
  m_category = identity.category;
  m_family = identity.family;
  m_subKind = identity.subKind;
  m_patternKind = 1;
  m_rect = rect;
  ApplyKindDefaults();
  // The third item of every gallery is a round one.
  if (m_subKind == 3) {
    const int side = std::min(rect.Width(), rect.Height());
    m_rect.right = m_rect.left + side;
    m_rect.bottom = m_rect.top + side;
  }
  const RectF box = ToFloat(m_rect);
  m_cornerHandles = {PointF{box.x, box.y}, PointF{box.Right(), box.y}, PointF{box.x, box.Bottom()},
                     PointF{box.Right(), box.Bottom()}};
}

void CDrawObject::ApplyKindDefaults() {
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row) return;
  m_adjust1 = row->defaults.adjust1.value;
  m_adjust2 = row->defaults.adjust2.value;
  m_startAngle = row->defaults.startAngle.value;
  m_sweepAngle = row->defaults.sweepAngle.value;
  m_shapeFlag = row->defaults.shapeFlag;
  m_fillOn = IsRoom(*this) || row->defaults.isHatched;
  if (!row->defaults.isHatched) return;
  m_fillKind = FillKind::Pattern;
  m_patternKind = 4;
  m_patternCellWidth = m_patternCellHeight = 10;
}

std::unique_ptr<CDiagramObject> CDrawObject::Clone() const {
  return std::unique_ptr<CDiagramObject>(new CDrawObject(*this));
}

void CDrawObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row) return;
  const AdjustLimits& limits = row->limits;
  if (m_sweepAngle == 0) m_sweepAngle = limits.sweepForZero;
  m_sweepAngle = std::clamp(m_sweepAngle, limits.leastSweep, limits.mostSweep);
  m_adjust1 = std::clamp(m_adjust1, limits.least1, limits.most1);
  m_adjust2 = std::clamp(m_adjust2, limits.least2, limits.most2);
  if (limits.correct) limits.correct(*this);
}

PointF CDrawObject::Pivot() const {
  const VectorPath gap = WallGapOf(*this);
  return gap.IsEmpty() ? SeenMiddle() : gap.Bounds().Centre();
}

void CDrawObject::ResetForNewCopy() {
  m_name.clear();
  m_lensOn = false;
  m_lensScale = 0;
}

// Circles, signs and plants stay round.
static bool CanBeStretched(const CDrawObject& shape) {
  constexpr std::array kPlainShapes{5, 11, 13, 16};  // pentagon, octagon, quatrefoil, explosion
  const bool isPlain = shape.m_family == ShapeFamily::Basic &&
                       std::ranges::find(kPlainShapes, shape.m_subKind) != kPlainShapes.end();
  return (isPlain || shape.m_family == ShapeFamily::Stars) && shape.KeepsForm();
}

CDrawObject::Fit CDrawObject::FitInto(const RectF& box) const {
  if (!m_fillsFrame || box.IsEmpty() || !CanBeStretched(*this)) return {box, {}};
  const float side = std::min(box.width, box.height);
  const RectF even{box.x, box.y, side, side};
  // Spikes that reach further than the box come into it.
  VectorPath outline;
  FindShapeRow(m_family, m_subKind)->outline(outline, *this, even);
  const RectF whole = even.United(outline.Bounds());
  return {even, QTransform::fromTranslate(-whole.x, -whole.y) *
                    QTransform::fromScale(box.width / whole.width, box.height / whole.height) *
                    QTransform::fromTranslate(box.x, box.y)};
}

void CDrawObject::FillFrame() {
  CorrectValues();
  const auto outline = [this](bool fillsFrame) {
    m_fillsFrame = fillsFrame;
    VectorPath path;
    AddShapePath(path, {0, 0, 200, 100});
    return path;
  };
  const VectorPath own = outline(false);
  m_fillsFrame = !(outline(true) == own);
}

bool CDrawObject::IsNearlyEven(double width, double height) {
  constexpr double kNear = 1.15;
  return width < kNear * height && height < kNear * width;
}

void CDrawObject::AddShapePath(VectorPath& path, const RectF& box) const {
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row || !row->outline || box.IsEmpty()) return;
  if (const Fit fit = FitInto(box); fit.stretch.isIdentity()) {
    row->outline(path, *this, box);
  } else {
    VectorPath own;
    row->outline(own, *this, fit.box);
    own.Transform(fit.stretch);
    path.Append(own);
  }
  // Effects that fill the area themselves know only the rule that comes with it.
  const bool isFilledByEffect =
      m_effectKind == EffectKind::Blur || m_effectKind == EffectKind::InnerShadow || IsBevel(m_effectKind);
  if (!row->paint.isWinding || !isFilledByEffect) return;
  path.SetRule(FillRule::Winding);
  AlignFigures(path);
}

bool CDrawObject::KeepsForm() const {
  if (m_category == ShapeCategory::FloorPlan) return false;
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row || !row->outline) return false;
  const auto boundsIn = [&](float width, float height) {
    VectorPath path;
    row->outline(path, *this, {0, 0, width, height});
    return path.Bounds();
  };
  constexpr float kSide = 100, kTolerance = 1;
  const RectF even = boundsIn(kSide, kSide);
  const auto isAsLargeIn = [&](float width, float height) {
    const RectF other = boundsIn(width, height);
    return std::abs(other.width - even.width) < kTolerance &&
           std::abs(other.height - even.height) < kTolerance;
  };
  return even.width > 0 && isAsLargeIn(2 * kSide, kSide) && isAsLargeIn(kSide, 2 * kSide);
}

// Each side is rounded by itself, which would make small dots oval.
void CDrawObject::ScaleContent(const QTransform& scale) {
  constexpr double kEven = 0.02;
  constexpr int kCircle = 3, kEllipse = 4;
  if (std::abs(scale.m11() / scale.m22() - 1) > kEven) {
    m_fillsFrame = m_fillsFrame || CanBeStretched(*this);
    return;
  }
  const int width = m_rect.Width(), height = m_rect.Height();
  if (std::abs(width - height) != 1) return;
  const bool isRound = m_family == ShapeFamily::Basic && (m_subKind == kCircle || m_subKind == kEllipse);
  if (!isRound && !KeepsForm()) return;
  m_rect.right = m_rect.left + std::max(width, height);
  m_rect.bottom = m_rect.top + std::max(width, height);
}

// What keeps its form is pulled larger by a corner; a side pulls it out of its proportions, if it can be.
void CDrawObject::MoveResizeTo(const Rect& target) {
  const Rect before = GetBoundRect();
  const bool isResized = target.Width() != before.Width() || target.Height() != before.Height();
  if (before.IsEmpty() || !isResized || m_envelopeMode != EnvelopeMode::Off || !KeepsForm())
    return CDiagramObject::MoveResizeTo(target);
  const double across = static_cast<double>(target.Width()) / before.Width(),
               down = static_cast<double>(target.Height()) / before.Height();
  const bool isStretched = m_fillsFrame && m_rect.Width() != m_rect.Height();
  const bool isSidePulled = across == 1 || down == 1;
  if ((isStretched || isSidePulled || !IsNearlyEven(across, down)) && CanBeStretched(*this)) {
    m_fillsFrame = true;
    return CDiagramObject::MoveResizeTo(target);
  }
  const double ratio = down == 1 ? across : across == 1 ? down : std::max(across, down);
  // Where no edge was pulled, or both, the middle stays.
  const auto scaled = [ratio](int low, int high, int lowTo, int highTo) {
    const int size = std::max(static_cast<int>(std::lround((high - low) * ratio)), 1);
    const int from = low == lowTo && high != highTo   ? low
                     : high == highTo && low != lowTo ? high - size
                                                      : (lowTo + highTo - size) / 2;
    return std::pair(from, from + size);
  };
  const auto [left, right] = scaled(before.left, before.right, target.left, target.right);
  const auto [top, bottom] = scaled(before.top, before.bottom, target.top, target.bottom);
  CDiagramObject::MoveResizeTo({left, top, right, bottom});
}

bool CDrawObject::IsEnvelopeTheOutline() const {
  constexpr int kRectangle = 1;
  return m_family == ShapeFamily::Basic && m_subKind == kRectangle;
}

// A solid stands in place of the flat glass.
bool CDrawObject::IsLens() const { return m_lensOn && m_lensScale > 0 && !ExtrusionMesh(); }

bool CDrawObject::ShowsOthers() const {
  return IsLens() || (!m_fillOn && IsWallOpening(FindShapeRow(m_family, m_subKind)));
}

float CDrawObject::StrokeReach() const {
  const float stroke = CDiagramObject::StrokeReach();
  const ShapeRow* row = FindShapeRow(m_family, m_subKind);
  if (!row) return stroke;
  const auto side = static_cast<float>(std::min(m_rect.Width(), m_rect.Height()));
  const float reach = std::max(stroke, row->paint.reach + row->paint.reachShare * side);
  if (!row->paint.filledArea || !IsTurned()) return reach;
  // Turned, the area comes to lie beyond the outline in it.
  const RectF area = Placed(row->paint.filledArea, *this).Bounds(), outline = TransformedFrame();
  return reach + std::max({outline.x - area.x, outline.y - area.y, area.Right() - outline.Right(),
                           area.Bottom() - outline.Bottom(), 0.f});
}

void CDrawObject::ApplyDistortion(VectorPath& path) const {
  constexpr int kEllipse = 4;
  const bool isTwirl = m_distortionKind == DistortionKind::TwirlClockwise ||
                       m_distortionKind == DistortionKind::TwirlCounterClockwise;
  // Contour copies are made from the plain outline.
  if (isTwirl && HasContour(*this)) return;
  const bool isZigzag =
      m_distortionKind == DistortionKind::ZigzagSharp || m_distortionKind == DistortionKind::ZigzagWave;
  if (isZigzag && m_subKind == kEllipse) return ZigzagEllipse(path, *this, OwnBox());
  VectorPath whole;
  AddShapePath(whole, OwnBox());
  // Pieces lie side by side, and lines that enclose nothing come back on themselves.
  const bool hasNeighbours = isTwirl || HasOwnColours() || !HasInside(whole);
  DistortPath(path, *this, OwnBox(), hasNeighbours ? &whole : nullptr);
}
