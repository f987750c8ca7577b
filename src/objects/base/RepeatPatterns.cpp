#include <array>

#include "objects/base/DiagramObject.h"
#include "objects/base/FillPainter.h"
#include "objects/base/ObjectCopies.h"
#include "platform/About.h"
#include "platform/PointBudget.h"
#include "platform/ToolkitGeometry.h"

namespace {

// Stored values may ask for more copies than memory holds.
constexpr int kMostTiles = 500;
constexpr size_t kMostCopies = kMostTiles * kMostTiles;

// By m_repeatCentre, as parts of the box.
constexpr std::array<PointF, 9> kPivots{
    {{0.5f, 0.5f}, {0, 1}, {0.5f, 1}, {1, 1}, {1, 0.5f}, {1, 0}, {0, 0.5f}, {0.5f, 0}, {0, 0}}};

// One copy of a rectangular layout: where it lies and its place in its row, which decides about mirroring.
struct Tile {
  float x;
  float y;
  int index;
};

using Tiles = std::vector<Tile>;

void AddLineOfTiles(Tiles& tiles, int count, float stepX, float stepY) {
  for (int i = 0; i < count; ++i)
    tiles.push_back({stepX * static_cast<float>(i + 1), stepY * static_cast<float>(i + 1), i});
}

// The object's own outline stands at the top left.
void AddSquare(Tiles& tiles, int count, float stepX, float stepY, bool isFilled) {
  for (int row = 0; row < count; ++row) {
    const int first = row == 0 ? 1 : 0;
    for (int column = first; column < count; ++column) {
      const bool isInner = row > 0 && row < count - 1 && column > 0 && column < count - 1;
      if (isFilled || !isInner)
        tiles.push_back(
            {stepX * static_cast<float>(column), stepY * static_cast<float>(row), column - first});
    }
  }
}

// A row centred below the object's own outline, at whole page units.
void AddCentredRow(Tiles& tiles, int count, float stepX, float y, bool isFilled) {
  int x = Truncate((1 - count) * stepX / 2);
  for (int i = 0; i < count; ++i, x = Truncate(x + stepX))
    if (isFilled || i == 0 || i == count - 1) tiles.push_back({static_cast<float>(x), y, i});
}

Tiles LayOut(RepeatKind kind, int count, float stepX, float stepY, bool isFilled) {
  Tiles tiles;
  if (kind == RepeatKind::HorizontalLine) AddLineOfTiles(tiles, count, stepX, 0);
  if (kind == RepeatKind::VerticalLine) AddLineOfTiles(tiles, count, 0, stepY);
  if (kind == RepeatKind::Square) AddSquare(tiles, count, stepX, stepY, isFilled);
  if (kind != RepeatKind::Diamond && kind != RepeatKind::Triangle) return tiles;

  const bool isTriangle = kind == RepeatKind::Triangle;
  for (int row = 1; row < count; ++row) {
    const bool isWhole = isFilled || (isTriangle && (row == 1 || row == count - 1));
    AddCentredRow(tiles, row + 1, stepX, static_cast<float>(row) * stepY / 2, isWhole);
  }
  if (isTriangle) return tiles;
  // Stored spacings may lead beyond what whole numbers hold.
  double y = Truncate(static_cast<float>(count) * stepY / 2);
  for (int row = count - 1; row > 0; --row, y += Truncate(stepY / 2))
    AddCentredRow(tiles, row, stepX, static_cast<float>(y), isFilled);
  return tiles;
}

// A spiral without an angle leaves the object as it is, bent and turned.
bool IsRepeated(const RepeatStyle& repeat) {
  const bool isSpiral = repeat.m_repeatKind == RepeatKind::Spiral;
  return repeat.m_repeatKind != RepeatKind::None &&
         (!isSpiral || (repeat.m_repeatAngle != 0 && repeat.m_repeatSweep > 0));
}

}  // namespace

PointF PivotOf(const RepeatStyle& repeat, const RectF& box) {
  const int centre = repeat.m_repeatCentre;
  const PointF part = kPivots[centre > 0 && centre < static_cast<int>(kPivots.size()) ? centre : 0];
  return {box.x + part.x * box.width + static_cast<float>(repeat.m_repeatOffsetX),
          box.y + part.y * box.height + static_cast<float>(repeat.m_repeatOffsetY)};
}

std::vector<QTransform> CDiagramObject::CopyPlaces(const RectF& box) const {
  switch (m_repeatKind) {
    case RepeatKind::None:
      return {QTransform()};
    case RepeatKind::Circular:
      return PlacesInCircle(box);
    case RepeatKind::Spiral:
      return PlacesInSpiral(box);
    default:
      return PlacesOfTiles(box);
  }
}

std::vector<QTransform> CDiagramObject::PlacesInCircle(const RectF& box) const {
  std::vector<QTransform> places{QTransform()};
  if (m_repeatSweep <= 0) return places;
  const PointF pivot = PivotOf(*this, box);
  for (std::int64_t angle = m_repeatSweep; angle < m_repeatAngle && places.size() < kMostCopies;
       angle += m_repeatSweep)
    places.push_back(About(pivot, QTransform().rotate(static_cast<double>(angle))));
  return places;
}

// Of the whole outline as it is repeated.
RectF CDiagramObject::TileBounds(const RectF& box) const {
  VectorPath outline;
  AddShapePath(outline, box);
  for (const TransformStep step : TransformOrder()) {
    if (step == TransformStep::Repeat) break;
    ApplyStep(step, outline, box);
  }
  return outline.Bounds();
}

std::vector<QTransform> CDiagramObject::PlacesOfTiles(const RectF& box) const {
  std::vector<QTransform> places{QTransform()};
  if (m_repeatTiles <= 0) return places;
  const RectF bounds = TileBounds(box);
  const QTransform mirror = About(
      bounds.Centre(), QTransform::fromScale(m_repeatMirror == 1 ? -1 : 1, m_repeatMirror == 2 ? -1 : 1));
  const auto spacing = static_cast<float>(m_repeatSpacing);
  const Tiles tiles = LayOut(m_repeatKind, std::min(m_repeatTiles, kMostTiles), bounds.width + spacing,
                             bounds.height + spacing, m_repeatFill);
  places.reserve(tiles.size() + 1);
  for (const Tile& tile : tiles) {
    const QTransform way = QTransform::fromTranslate(tile.x, tile.y);
    places.push_back(tile.index % 2 == 0 ? mirror * way : way);
  }
  return places;
}

std::vector<QTransform> CDiagramObject::PlacesInSpiral(const RectF& box) const {
  std::vector<QTransform> places;
  const double growth = m_spiralScaling == 1 ? m_spiralFactor : m_spiralScaling == 2 ? -m_spiralFactor : 0;
  // Lists of points grow evenly about their own middle, and so does the first copy.
  const bool isEven = KeepsPoints();
  VectorPath outline;
  if (isEven && growth != 0) AddShapePath(outline, box);
  const PointF middle = outline.IsEmpty() ? box.Centre() : outline.Bounds().Centre();
  // The angle counts as a distance, too.
  double grown = isEven ? 2 * growth : 0, offset = m_spiralStartAngle * m_growth;
  for (std::int64_t angle = m_spiralStartAngle; angle < m_repeatAngle && places.size() < kMostCopies;
       angle += m_repeatSweep) {
    const double scaleX = box.width > 0 ? 1 + grown / box.width : 1;
    const double scaleY = isEven || box.height <= 0 ? scaleX : 1 + grown / box.height;
    if (scaleX <= 0 || scaleY <= 0) break;
    places.push_back(About(middle, QTransform::fromScale(scaleX, scaleY)) *
                     QTransform::fromTranslate(offset, offset) *
                     About(box.Centre(), QTransform().rotate(static_cast<double>(angle))));
    grown += 2 * growth;
    offset += m_spiralGap;
  }
  // Without any the object would be gone.
  if (places.empty()) places.emplace_back();
  return places;
}

// The copies of an open curve continue the figure before them.
bool CDiagramObject::JoinsCopies() const {
  return m_objectKind == ObjectKind::Curve && m_repeatWeld && !IsOutlineClosed() &&
         m_repeatKind != RepeatKind::Spiral;
}

void CDiagramObject::Multiply(VectorPath& path, VectorPath plain, const RectF& box) const {
  if (path.IsEmpty() || !IsRepeated(*this)) return;
  const bool isCircle = m_repeatKind == RepeatKind::Circular, joins = JoinsCopies();
  if (isCircle) ApplyStep(TransformStep::FirstTurn, plain, box);
  const std::vector<QTransform> places = CopyPlaces(box);
  plain = ForCopies(plain, places.size());
  VectorPath next = m_repeatKind == RepeatKind::Spiral ? plain : ForCopies(path, places.size());
  path.Clear();
  for (const QTransform& place : places) {
    if (path.PointCount() >= kMostPoints) break;
    VectorPath copy = next;
    copy.Transform(place);
    path.Append(copy, joins);
    if (isCircle) next = plain;
  }
}

bool CDiagramObject::HasCopies() const {
  if (!IsRepeated(*this) || !Kinds(Can::Repeat).Has(m_objectKind)) return false;
  // A solid of too many points is painted flat.
  const bool isFlat = m_threeDMode == ThreeDMode::None ||
                      (m_threeDMode == ThreeDMode::Extrusion && !IsTilted() && !ExtrusionMesh());
  return isFlat && !m_blendStart && !JoinsCopies();
}

namespace {

void Unbend(CDiagramObject& object) {
  object.Distortion() = {};
  object.m_cornerMode = CornerMode::Off;
  object.m_envelopeMode = EnvelopeMode::Off;
}

// The gradient lies where that of the whole pattern does.
void TakeAxis(CDiagramObject& copy, const LinearGradientBrush& whole, const QTransform& place) {
  const QTransform back = place.inverted();
  copy.m_fillHandleStart = Mapped(back, whole.start) + copy.Origin();
  copy.m_fillHandleEnd = Mapped(back, whole.end) + copy.Origin();
  copy.m_fillAxisPlaced = true;
}

}  // namespace

// Without the place that it is to have.
CDiagramObject::CopyExtent CDiagramObject::ExtentOfCopy() const {
  const RectF outline = TransformedFrame().MovedBy(Origin().x, Origin().y), painted = PaintedArea();
  return {outline, std::max({outline.x - painted.x, outline.y - painted.y, painted.Right() - outline.Right(),
                             painted.Bottom() - outline.Bottom()})};
}

bool CDiagramObject::CopyExtent::IsInSight(const QTransform& place, const RectF& seen) const {
  const RectF shown = ToRectF(place.mapRect(ToQRectF(outline)));
  return Covering(shown.Inflated(reach, reach)).Intersects(Covering(seen));
}

void CDiagramObject::ForEachCopy(const std::function<void(const CDiagramObject&)>& use,
                                 const RectF* seen) const {
  if (!HasCopies()) return use(*this);
  const PointF origin = Origin();
  const QTransform fromOrigin = QTransform::fromTranslate(-origin.x, -origin.y),
                   toPage = QTransform::fromTranslate(origin.x, origin.y) * ToPage();
  const std::vector<QTransform> places = CopyPlaces(OwnBox());
  const std::unique_ptr<CDiagramObject> next = Clone();
  next->m_copies = places.size();
  next->m_copyPlace = QTransform();
  next->Repeat() = {};
  next->m_threeDMode = ThreeDMode::None;
  if (m_repeatKind == RepeatKind::Spiral) {
    Unbend(*next);
    next->m_firstRotation = 0;
    next->m_firstFlipHorizontal = next->m_firstFlipVertical = false;
  }
  const LinearGradientBrush gradient = LinearFill(*this);
  CopyExtent extent = next->ExtentOfCopy();
  int points = 0;
  for (size_t i = 0; i < places.size() && points < kMostPoints; ++i) {
    // Only the first one of a circle is bent.
    if (i == 1 && m_repeatKind == RepeatKind::Circular) {
      Unbend(*next);
      extent = next->ExtentOfCopy();
    }
    const QTransform place = fromOrigin * places[i] * toPage;
    if (seen && !extent.IsInSight(place, seen->MovedBy(origin.x, origin.y))) continue;
    const std::unique_ptr<CDiagramObject> copy = next->Clone();
    copy->m_copyPlace = place;
    // Other fills stand in each copy.
    if (m_fillKind == FillKind::LinearGradient) TakeAxis(*copy, gradient, places[i]);
    copy->SettleOnPage();
    use(*copy);
    points += copy->OutlinePath()->PointCount();
  }
}

bool CDiagramObject::IsAnyCopy(bool (CDiagramObject::*test)(PointF, float) const, PointF point,
                               float reach) const {
  // Some tools ask all objects of the page at every move of the mouse, and copies may be many.
  const float farthest = std::max(reach, StrokeReach());
  if (!TransformedFrame().Inflated(farthest, farthest).Contains(point - Origin())) return false;
  bool isAny = false;
  const PointF at = point - Origin();
  const RectF around = RectF{at.x, at.y, 0, 0}.Inflated(farthest, farthest);
  ForEachCopy([&](const CDiagramObject& copy) { isAny = isAny || (copy.*test)(point, reach); }, &around);
  return isAny;
}
