// Patches are cut into cells of a few pixels, whose corners have the exact colour.

#include "platform/PatchGradient.h"

#include "platform/Canvas.h"
#include "platform/PatchCreases.h"

namespace {

constexpr double kCellSize = 8;  // pixels
constexpr int kFewestCells = 4, kMostCells = 48;
// What smoothed edges need beyond the outer sides.
constexpr double kEdge = 2.5;

struct Box {
  Vector least{1e30, 1e30}, most{-1e30, -1e30};

  void Add(Vector point) {
    least = {std::min(least.x, point.x), std::min(least.y, point.y)};
    most = {std::max(most.x, point.x), std::max(most.y, point.y)};
  }
  bool Meets(double width, double height) const {
    return most.x >= -kEdge && most.y >= -kEdge && least.x <= width + kEdge && least.y <= height + kEdge;
  }
};

// Where cells begin and end along some sides that lie opposite one another: evenly, and at every joint.
std::vector<double> CellPlaces(std::span<const PatchSide* const> sides) {
  double longest = 0;
  std::vector<double> places;
  for (const PatchSide* side : sides) {
    longest = std::max(longest, side->Length());
    places.insert(places.end(), side->Joints().begin(), side->Joints().end());
  }
  // Rounding may not decide, or neighbouring pictures would have other cells.
  constexpr double kRounding = 1e-6;
  const int count =
      std::clamp(Truncate(std::ceil(longest / kCellSize - kRounding)), kFewestCells, kMostCells);
  for (int i = 0; i <= count; ++i) places.push_back(static_cast<double>(i) / count);
  std::ranges::sort(places);
  const auto isRepeated = [](double a, double b) { return b - a < 1e-6; };
  places.erase(std::unique(places.begin(), places.end(), isRepeated), places.end());
  places.back() = 1;
  return places;
}

class PatchPainter {
public:
  PatchPainter(const PatchMesh& mesh, Argb ground, QImage& picture)
      : m_mesh(mesh),
        m_colours(mesh),
        m_creases(mesh, m_colours),
        m_ground(Shade::Of(ground)),
        m_width(picture.width()),
        m_height(picture.height()),
        m_triangles(picture) {
    std::vector<const PatchSide*> sides;
    for (int column = 0; column < mesh.columns; ++column) {
      sides.clear();
      for (int line = 0; line <= mesh.rows; ++line) sides.push_back(&mesh.Across(line, column));
      m_across.push_back(CellPlaces(sides));
    }
    for (int row = 0; row < mesh.rows; ++row) {
      sides.clear();
      for (int line = 0; line <= mesh.columns; ++line) sides.push_back(&mesh.Down(row, line));
      m_down.push_back(CellPlaces(sides));
    }
    m_turn = Turn();
  }

  void Paint() {
    std::vector<std::pair<int, int>> seen;
    for (int row = 0; row < m_mesh.rows; ++row)
      for (int column = 0; column < m_mesh.columns; ++column)
        if (IsSeen(row, column)) seen.emplace_back(row, column);
    for (const bool isEdge : {true, false}) {
      for (const auto& [row, column] : seen) {
        const bool isOutside =
            row == 0 || column == 0 || row + 1 == m_mesh.rows || column + 1 == m_mesh.columns;
        if (isEdge && !isOutside) continue;
        ShadePatch(row, column);
        if (isEdge)
          PaintEdges(row, column);
        else
          PaintCells();
      }
    }
  }

private:
  // Which way the outer sides run: 1 clockwise on the page, −1 when the mesh is mirrored.
  double Turn() const {
    double area = 0;
    const auto add = [&](const PatchSide& side, const std::vector<double>& places, double way) {
      Vector from = side.At(0);
      for (const double place : places) {
        const Vector to = side.At(place);
        area += way * Cross(from, to);
        from = to;
      }
    };
    for (int i = 0; i < m_mesh.columns; ++i) {
      add(m_mesh.Across(0, i), m_across[i], 1);
      add(m_mesh.Across(m_mesh.rows, i), m_across[i], -1);
    }
    for (int i = 0; i < m_mesh.rows; ++i) {
      add(m_mesh.Down(i, m_mesh.columns), m_down[i], 1);
      add(m_mesh.Down(i, 0), m_down[i], -1);
    }
    return area < 0 ? -1 : 1;
  }

  bool IsSeen(int row, int column) const {
    const CoonsPatch patch = m_mesh.Patch(row, column);
    Box upright, level, corners;
    for (const double place : m_across[column])
      for (const PatchSide* side : {&patch.top, &patch.bottom}) level.Add(side->At(place));
    for (const double place : m_down[row])
      for (const PatchSide* side : {&patch.left, &patch.right}) upright.Add(side->At(place));
    for (const PatchSide* side : {&patch.top, &patch.bottom})
      for (const double end : {0.0, 1.0}) corners.Add(side->At(end));
    const Box whole{level.least + upright.least - corners.most, level.most + upright.most - corners.least};
    return whole.Meets(m_width, m_height);
  }

  // Over the ground.
  Shade Laid(const Shade& shade) const {
    const float open = 1 - std::clamp(shade.part[0], 0.f, 255.f) / 255;
    Shade laid;
    for (int i = 0; i < 4; ++i) laid.part[i] = shade.part[i] + m_ground.part[i] * open;
    return laid;
  }

  void ShadePatch(int row, int column) {
    const CoonsPatch patch = m_mesh.Patch(row, column);
    const std::vector<double>&across = m_across[column], &down = m_down[row];
    m_stride = across.size();
    m_points.resize(across.size() * down.size());
    m_held.clear();
    std::vector<Vector> left, right;
    for (const double place : down) {
      m_held.push_back(PatchColours::Held(place, m_mesh.holdDown));
      left.push_back(patch.left.At(place));
      right.push_back(patch.right.At(place));
    }
    const Vector topLeft = left.front(), topRight = right.front(), bottomLeft = left.back(),
                 bottomRight = right.back();
    for (size_t i = 0; i < across.size(); ++i) {
      const double a = across[i], rest = 1 - a;
      const Vector upper = patch.top.At(across[i]) - topLeft * rest - topRight * a,
                   lower = patch.bottom.At(across[i]) - bottomLeft * rest - bottomRight * a;
      const ShadeFlow flow = m_colours.Down(row, column, across[i]);
      for (size_t j = 0; j < down.size(); ++j)
        m_points[j * m_stride + i] = {upper * (1 - down[j]) + lower * down[j] + left[j] * rest + right[j] * a,
                                      flow.At(m_held[j])};
    }
    m_creases.Smooth(row, column, across, down, m_points);
    for (ShadedPoint& point : m_points) point.shade = Laid(point.shade);
  }

  // Where the mesh folds over itself, only the side that faces up counts. All of the area has one.
  void PaintFacing(const ShadedPoint& a, const ShadedPoint& b, const ShadedPoint& c) {
    if (Cross(b.at - a.at, c.at - a.at) * m_turn > 0) m_triangles.Paint(a, b, c);
  }

  void PaintCells() {
    for (size_t below = m_stride; below < m_points.size(); below += m_stride) {
      const ShadedPoint *upper = &m_points[below - m_stride], *lower = &m_points[below];
      for (size_t i = 0; i + 1 < m_stride; ++i) {
        PaintFacing(upper[i], upper[i + 1], lower[i + 1]);
        PaintFacing(upper[i], lower[i + 1], lower[i]);
      }
    }
  }

  // The colours of an outer side go on beyond it.
  void PaintEdge(const ShadedPoint& from, const ShadedPoint& to) {
    const Vector way = to.at - from.at;
    const double length = Length(way);
    if (length < 1e-6) return;
    const Vector along = way * (kEdge / length), out = Vector(along.y, -along.x) * m_turn;
    const ShadedPoint start{from.at - along, from.shade}, end{to.at + along, to.shade};
    const ShadedPoint outerStart{start.at + out, from.shade}, outerEnd{end.at + out, to.shade};
    m_triangles.Paint(start, end, outerEnd);
    m_triangles.Paint(start, outerEnd, outerStart);
  }

  void PaintEdges(int row, int column) {
    const size_t last = m_points.size() - m_stride;
    for (size_t i = 0; i + 1 < m_stride; ++i) {
      if (row == 0) PaintEdge(m_points[i], m_points[i + 1]);
      if (row + 1 == m_mesh.rows) PaintEdge(m_points[last + i + 1], m_points[last + i]);
    }
    for (size_t at = 0; at < last; at += m_stride) {
      const size_t right = at + m_stride - 1;
      if (column == 0) PaintEdge(m_points[at + m_stride], m_points[at]);
      if (column + 1 == m_mesh.columns) PaintEdge(m_points[right], m_points[right + m_stride]);
    }
  }

  const PatchMesh& m_mesh;
  const PatchColours m_colours;
  const PatchCreases m_creases;
  const Shade m_ground;
  const double m_width, m_height;
  ShadeTriangles m_triangles;
  double m_turn = 1;
  std::vector<std::vector<double>> m_across, m_down;
  // Of one patch, row by row.
  std::vector<ShadedPoint> m_points;
  std::vector<double> m_held;
  size_t m_stride = 0;
};

}  // namespace

QImage PatchPicture(const PatchFill& fill, const QTransform& toPixels, const QRect& area) {
  if (area.isEmpty() || fill.mesh.rows < 1 || fill.mesh.columns < 1) return {};
  QImage picture(area.size(), QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return {};
  picture.fill(qPremultiply(fill.ground));
  PatchMesh mesh = fill.mesh;
  const QTransform toPicture = fill.transform * toPixels * QTransform::fromTranslate(-area.x(), -area.y());
  for (std::vector<PatchSide>* sides : {&mesh.across, &mesh.down})
    for (PatchSide& side : *sides) side.Transform(toPicture);
  PatchPainter(mesh, fill.ground, picture).Paint();
  return picture;
}

void FillWithPatches(Canvas& canvas, const VectorPath& area, const PatchFill& fill) {
  // Pixels count from the canvas's origin, so that the tiles of a page fit together. Smoothing needs some
  // more around what is seen.
  constexpr int kMargin = 2;
  const double scale = canvas.PictureScale();
  const auto toPixels = QTransform::fromScale(scale, scale);
  const auto pixelsOf = [&](const RectF& box) { return toPixels.mapRect(ToQRectF(box)); };
  const QRect seen = (pixelsOf(area.Bounds()) & pixelsOf(canvas.VisibleArea()))
                         .toAlignedRect()
                         .adjusted(-kMargin, -kMargin, kMargin, kMargin);
  if (canvas.VisibleArea().IsEmpty()) return;
  QImage picture = PatchPicture(fill, toPixels, seen);
  if (picture.isNull()) return;
  // Opaque pixels are the same in every layout: that saves turning them into another one.
  if (AlphaOf(fill.ground) == 255) picture.reinterpretAsFormat(QImage::Format_ARGB32);
  canvas.Fill(area, TextureBrush{Picture(picture),
                                 {},
                                 QTransform::fromTranslate(seen.x(), seen.y()) *
                                     QTransform::fromScale(1 / scale, 1 / scale)});
}
