#include <array>

#include "objects/base/DiagramObject.h"
#include "platform/About.h"
#include "platform/PathUtilities.h"

namespace {

// Stored values may ask for more copies than memory holds.
constexpr int kMostPoints = 2'000'000;
constexpr int kMostTiles = 500;

// By m_repeatCentre, as parts of the box.
constexpr std::array<PointF, 9> kPivots{
    {{0.5f, 0.5f}, {0, 1}, {0.5f, 1}, {1, 1}, {1, 0.5f}, {1, 0}, {0, 0.5f}, {0.5f, 0}, {0, 0}}};

PointF PivotOf(const RectF& box, int centre) {
  const PointF part = kPivots[centre > 0 && centre < static_cast<int>(kPivots.size()) ? centre : 0];
  return {box.x + part.x * box.width, box.y + part.y * box.height};
}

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
  int y = Truncate(static_cast<float>(count) * stepY / 2);
  for (int row = count - 1; row > 0; --row, y += Truncate(stepY / 2))
    AddCentredRow(tiles, row, stepX, static_cast<float>(y), isFilled);
  return tiles;
}

}  // namespace

void CDiagramObject::Multiply(VectorPath& path, VectorPath plain, const RectF& box) const {
  if (path.IsEmpty()) return;
  switch (m_repeatKind) {
    case RepeatKind::None:
      return;
    case RepeatKind::Circular:
      return AddCircle(path, std::move(plain), box);
    case RepeatKind::Spiral:
      return LayInSpiral(path, plain, box);
    default:
      AddTiles(path, box);
  }
}

void CDiagramObject::AddCircle(VectorPath& path, VectorPath plain, const RectF& box) const {
  if (m_repeatSweep <= 0 || m_repeatAngle <= m_repeatSweep) return;
  const bool joins = m_objectKind == ObjectKind::Curve && m_repeatWeld;
  const PointF pivot = PivotOf(box, m_repeatCentre) + ToFloat(Point{m_repeatOffsetX, m_repeatOffsetY});
  ApplyStep(TransformStep::FirstTurn, plain, box);
  for (std::int64_t angle = m_repeatSweep; angle < m_repeatAngle && path.PointCount() < kMostPoints;
       angle += m_repeatSweep) {
    VectorPath copy = plain;
    copy.Rotate(static_cast<float>(angle), pivot);
    path.Append(copy, joins);
  }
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

void CDiagramObject::AddTiles(VectorPath& path, const RectF& box) const {
  if (m_repeatTiles <= 0) return;
  const bool joins = m_objectKind == ObjectKind::Curve && m_repeatWeld;
  const VectorPath plain = path;
  const RectF bounds = TileBounds(box);
  VectorPath mirrored = path;
  MirrorPath(mirrored, m_repeatMirror == 1, m_repeatMirror == 2, bounds.Centre());

  const auto spacing = static_cast<float>(m_repeatSpacing);
  for (const Tile& tile : LayOut(m_repeatKind, std::min(m_repeatTiles, kMostTiles), bounds.width + spacing,
                                 bounds.height + spacing, m_repeatFill)) {
    if (path.PointCount() >= kMostPoints) break;
    VectorPath copy = tile.index % 2 == 0 ? mirrored : plain;
    copy.Translate(tile.x, tile.y);
    path.Append(copy, joins);
  }
}

void CDiagramObject::LayInSpiral(VectorPath& path, const VectorPath& plain, const RectF& box) const {
  if (m_repeatAngle == 0 || m_repeatSweep <= 0) return;
  const float growth = m_spiralScaling == 1 ? m_spiralFactor : m_spiralScaling == 2 ? -m_spiralFactor : 0;
  const PointF centre = box.Centre();
  path.Clear();
  RectF copyBox = box;
  double offset = m_spiralStartAngle;
  for (std::int64_t angle = m_spiralStartAngle; angle < m_repeatAngle && path.PointCount() < kMostPoints;
       angle += m_repeatSweep) {
    VectorPath copy = plain;
    if (!KeepsPoints()) {
      if (copyBox.IsEmpty()) break;
      copy.Transform(
          About(centre, QTransform::fromScale(copyBox.width / box.width, copyBox.height / box.height)));
    }
    copyBox = copyBox.Inflated(growth, growth);
    if (KeepsPoints()) {
      const float scale = box.width > 0 ? std::max(copyBox.width / box.width, 0.f) : 1;
      copy.Transform(About(copy.Bounds().Centre(), QTransform::fromScale(scale, scale)));
    }
    copy.Translate(static_cast<float>(offset), static_cast<float>(offset));
    copy.Rotate(static_cast<float>(angle), centre);
    path.Append(copy);
    offset += m_spiralGap;
  }
}
