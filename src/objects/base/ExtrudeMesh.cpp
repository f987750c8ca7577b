#include "objects/base/ExtrudeMesh.h"

#include <array>
#include <numbers>
#include <numeric>

#include "platform/ColourMath.h"

namespace {

// The eye's distance from the front.
constexpr float kEyeDistance = 900;

}  // namespace

ExtrudeMesh::ExtrudeMesh(const VectorPath& outline, float depth, bool isClosed, float angleX, float angleY,
                         float angleZ, float growth)
    : m_types(outline.Types()),
      m_eyeDistance(kEyeDistance * growth),
      m_keepsVerticals(angleX != 0 && angleY == 0 && angleZ == 0) {
  double sumX = 0, sumY = 0;
  for (const PointF point : outline.Points()) {
    m_front.push_back({point.x, point.y, 0});
    m_back.push_back({point.x, point.y, depth});
    sumX += point.x;
    sumY += point.y;
  }
  const double count = std::max(outline.PointCount(), 1);
  m_mean = {static_cast<float>(sumX / count), static_cast<float>(sumY / count)};
  const PointF middle = outline.Bounds().Centre();
  m_centre = {middle.x, middle.y, depth / 2};
  RotateX(angleX);
  RotateY(angleY);
  RotateZ(angleZ);
  AddFaces(isClosed);
  SortByDepth();
  // A long word that is turned reaches far to the front and to the back.
  float farthest = 0;
  for (const Face& face : m_faces) farthest = std::max(farthest, std::abs(face.z - m_centre.z));
  if (farthest > std::abs(depth)) m_shade = std::abs(depth) / farthest;
}

template <class Turn>
void ExtrudeMesh::Rotate(float angle, Turn turn) {
  const double radians = angle * std::numbers::pi / 180;
  const float c = static_cast<float>(std::cos(radians)), s = static_cast<float>(std::sin(radians));
  for (std::vector<Point3F>* points : {&m_front, &m_back, &m_plane})
    for (Point3F& point : *points) {
      const Point3F turned =
          turn(Point3F{point.x - m_centre.x, point.y - m_centre.y, point.z - m_centre.z}, c, s);
      point = {turned.x + m_centre.x, turned.y + m_centre.y, turned.z + m_centre.z};
    }
}

void ExtrudeMesh::RotateX(float angle) {
  Rotate(angle, [](Point3F p, float c, float s) {
    return Point3F{p.x, p.y * c + p.z * s, p.z * c - p.y * s};
  });
}

void ExtrudeMesh::RotateY(float angle) {
  Rotate(angle, [](Point3F p, float c, float s) {
    return Point3F{p.x * c + p.z * s, p.y, p.z * c - p.x * s};
  });
}

void ExtrudeMesh::RotateZ(float angle) {
  Rotate(angle, [](Point3F p, float c, float s) {
    return Point3F{p.x * c + p.y * s, p.y * c - p.x * s, p.z};
  });
}

void ExtrudeMesh::AddFaces(bool isClosed) {
  const auto meanZ = [](const std::vector<Point3F>& points) {
    const double sum = std::accumulate(points.begin(), points.end(), 0.0,
                                       [](double total, const Point3F& point) { return total + point.z; });
    return static_cast<float>(sum / static_cast<double>(std::max<size_t>(points.size(), 1)));
  };
  if (isClosed) {
    m_faces.push_back({.kind = FaceKind::Front, .z = meanZ(m_front)});
    m_faces.push_back({.kind = FaceKind::Back, .z = meanZ(m_back)});
  }
  int start = 0;
  const int count = static_cast<int>(m_types.size());
  for (int i = 0; i < count; ++i) {
    if (m_types[i] == PathPoint::kStart) start = i;
    const bool isClosing = m_types[i] & PathPoint::kClosesFigure;
    const int to = isClosing ? start : i + 1;
    if (to == count || (!isClosing && m_types[to] == PathPoint::kStart)) continue;
    const float z = (m_front[i].z + m_back[i].z + m_front[to].z + m_back[to].z) / 4;
    m_faces.push_back({.kind = FaceKind::Side, .from = i, .to = to, .z = z});
  }
}

// Which of two equally distant faces lies on top is decided by this very exchange of places.
void ExtrudeMesh::SortByDepth() {
  m_order.resize(m_faces.size());
  std::iota(m_order.begin(), m_order.end(), 0);
  const auto isNearer = [&](int a, int b) { return m_faces[a].z < m_faces[b].z; };
  for (auto place = m_order.begin(); place != m_order.end(); ++place)
    std::iter_swap(place, std::max_element(place, m_order.end(), isNearer));
}

PointF ExtrudeMesh::Seen(const Point3F& point) const {
  // What is turned behind the eye is drawn as if it lay this close before it.
  const float nearest = m_eyeDistance / 10;
  const float scale = m_eyeDistance / std::max(nearest, point.z + m_eyeDistance);
  return {m_centre.x + scale * (point.x - m_centre.x), m_centre.y + scale * (point.y - m_centre.y)};
}

void ExtrudeMesh::ProjectOntoFront(VectorPath& path) const {
  const Point3F &corner = m_plane[0], &beside = m_plane[1], &below = m_plane[2];
  std::vector<PointF> points = path.Points();
  for (PointF& point : points) {
    const float x = point.x / kPlaneSide, y = point.y / kPlaneSide;
    const auto at = [&](float Point3F::*axis) {
      return corner.*axis + x * (beside.*axis - corner.*axis) + y * (below.*axis - corner.*axis);
    };
    point = Seen({at(&Point3F::x), at(&Point3F::y), at(&Point3F::z)});
  }
  const FillRule rule = path.Rule();
  path = VectorPath(std::move(points), path.Types());
  path.SetRule(rule);
}

PointF ExtrudeMesh::WayOfMeanTo(PointF middle) const {
  const PointF own{m_centre.x, m_centre.y};
  VectorPath places;
  places.AddLines(std::array{own, m_mean});
  if (places.PointCount() < 2) return middle - own;
  ProjectOntoFront(places);
  return middle - own - (places.Points()[1] - places.Points()[0]);
}

ExtrudeMesh::Projection ExtrudeMesh::ProjectPoints() const {
  const auto project = [&](const std::vector<Point3F>& points) {
    std::vector<PointF> seen;
    seen.reserve(points.size());
    for (const Point3F& point : points) seen.push_back(Seen(point));
    return seen;
  };
  Projection seen{project(m_front), project(m_back)};
  // A solid that is only tipped keeps its upright edges upright.
  if (m_keepsVerticals)
    for (size_t i = 0; i < seen.back.size(); ++i) seen.back[i].x = seen.front[i].x;
  return seen;
}

VectorPath ExtrudeMesh::PathOf(const Face& face, const Projection& seen) const {
  VectorPath path;
  if (face.kind != FaceKind::Side) {
    // Lines have sides only.
    const VectorPath all(face.kind == FaceKind::Front ? seen.front : seen.back, m_types);
    for (const PathFigure& figure : all.Figures())
      if (figure.isClosed) path.Append(VectorPath(figure));
    return path;
  }
  path.AddPolygon(
      std::array{seen.front[face.from], seen.back[face.from], seen.back[face.to], seen.front[face.to]});
  return path;
}

std::vector<VectorPath> ExtrudeMesh::Project() const {
  const Projection seen = ProjectPoints();
  std::vector<VectorPath> paths;
  for (const Face& face : m_faces) paths.push_back(PathOf(face, seen));
  return paths;
}

RectF ExtrudeMesh::Bounds() const {
  const Projection seen = ProjectPoints();
  VectorPath path;
  path.AddLines(seen.front);
  path.AddLines(seen.back);
  return path.Bounds();
}

void ExtrudeMesh::Draw(Canvas& canvas, const ExtrudeStyle& style) const {
  if (m_faces.empty()) return;
  const Projection seen = ProjectPoints();
  const SolidBrush capBrush{ToArgb(style.fillColor)};
  const bool hasCaps = m_faces.front().kind == FaceKind::Front;
  if (hasCaps && style.fillOn) canvas.Fill(PathOf(m_faces[1], seen), capBrush);
  for (const int index : m_order)
    if (const Face& face = m_faces[index]; face.kind != FaceKind::Back)
      DrawFace(canvas, style, face, PathOf(face, seen));
  if (hasCaps && style.fillOn) canvas.Fill(PathOf(m_faces[0], seen), capBrush);
}

void ExtrudeMesh::DrawFace(Canvas& canvas, const ExtrudeStyle& style, const Face& face,
                           const VectorPath& path) const {
  // Faces seen from the side are next to nothing wide: miters would stick out.
  const auto bevelled = [](Argb color, float width) {
    Pen pen(color, width);
    pen.join = LineJoin::Bevel;
    return pen;
  };
  const Pen outlinePen = bevelled(ToArgb(style.outlineColor), style.outlineWidth);
  if (!style.fillOn) {
    canvas.Stroke(path, outlinePen);
    return;
  }
  constexpr int kGradient = 2;
  if (style.sideFill < 0 || style.sideFill > kGradient) return;
  if (face.kind == FaceKind::Front) {
    canvas.Fill(path, SolidBrush{ToArgb(style.fillColor)});
  } else if (style.sideFill == kGradient) {
    // The nearer a side, the lighter.
    const Argb color =
        0xFF000000 | LightenColor(style.secondColor, Truncate(m_centre.z + m_shade * (m_centre.z - face.z)));
    canvas.Fill(path, SolidBrush{color});
    canvas.Stroke(path, bevelled(color, 1));
  } else {
    canvas.Fill(path, SolidBrush{ToArgb(style.secondColor)});
  }
  if (style.sideFill != kGradient)
    canvas.Stroke(path,
                  style.drawsOutline ? outlinePen : bevelled(ToArgb(style.secondColor), style.outlineWidth));
}
