// Every edge of the flattened outline spans a triangle with the centre, on which the gradient is a plane:
// 0 along the edge, 1 at the centre. With focus scales the plane ends at the shrunken outline and the inside
// of that is 1 throughout. Where triangles overlap, as in concave outlines, the nearest edge wins.

#include "platform/PathGradient.h"

#include "platform/Bezier.h"
#include "platform/PathFigures.h"
#include "platform/TriangleRows.h"

namespace {

constexpr int kSteps = 1023;
constexpr std::uint16_t kUntouched = 0xFFFF;

struct Corner {
  Vector at;
  double value;
};

class GradientField {
public:
  GradientField(int width, int height)
      : m_width(width), m_height(height), m_steps(static_cast<size_t>(width) * height, kUntouched) {}

  // While set, only what nothing has touched yet is filled.
  void SetGapsOnly(bool gapsOnly) { m_gapsOnly = gapsOnly; }

  void AddTriangle(const Corner& a, const Corner& b, const Corner& c) {
    const Vector ab = b.at - a.at, ac = c.at - a.at;
    const double area = Cross(ab, ac);
    if (std::abs(area) < 1e-9) return;
    const double vb = (b.value - a.value) / area, vc = (c.value - a.value) / area;
    const double slopeX = vb * ac.y - vc * ab.y, slopeY = vc * ab.x - vb * ac.x;
    ForEachTriangleRow({a.at, b.at, c.at}, m_width, m_height, [&](int row, int first, int last) {
      const double start = a.value + slopeX * (0.5 - a.at.x) + slopeY * (row + 0.5 - a.at.y);
      FillRow(row, first, last, start * kSteps, slopeX * kSteps);
    });
  }

  const std::uint16_t* Row(int row) const { return m_steps.data() + static_cast<size_t>(row) * m_width; }

private:
  void FillRow(int row, int first, int last, double start, double slope) {
    std::uint16_t* steps = m_steps.data() + static_cast<size_t>(row) * m_width;
    const auto from = static_cast<float>(start + slope * first), by = static_cast<float>(slope);
    for (int i = 0; i <= last - first; ++i) {
      const float value = std::clamp(from + by * static_cast<float>(i), 0.0f, static_cast<float>(kSteps));
      const auto step = static_cast<std::uint16_t>(static_cast<int>(value));
      const std::uint16_t former = steps[first + i];
      steps[first + i] = m_gapsOnly && former != kUntouched ? former : std::min(former, step);
    }
  }

  const int m_width, m_height;
  std::vector<std::uint16_t> m_steps;
  bool m_gapsOnly = false;
};

std::vector<QRgb> ColourTable(const std::vector<GradientStop>& stops) {
  std::vector<QRgb> table;
  table.reserve(kSteps + 1);
  size_t next = 0;
  for (int step = 0; step <= kSteps; ++step) {
    const float position = static_cast<float>(step) / kSteps;
    while (next < stops.size() && stops[next].position <= position) ++next;
    const GradientStop &a = stops[next == 0 ? 0 : next - 1], &b = stops[std::min(next, stops.size() - 1)];
    const float length = b.position - a.position;
    table.push_back(
        qPremultiply(MixColours(a.color, b.color, length > 0 ? (position - a.position) / length : 0)));
  }
  return table;
}

// A figure of the outline, and which way it runs around the centre where a line from there leaves the shape.
// 0 where the outline crosses itself and both ways may do.
struct OuterFigure {
  std::vector<PointF> edge;
  int leavingTurn;
};

int LeavingTurn(const Polyline& line, Vector centre) {
  double area = 0;
  bool turnsBothWays = false;
  for (size_t i = 0; i < line.points.size(); ++i) {
    const double turn =
        Cross(Vector(line.points[i]) - centre, Vector(line.points[(i + 1) % line.points.size()]) - centre);
    turnsBothWays |= turn * area < 0;
    area += turn;
  }
  if (!turnsBothWays || DoLinesMeet({line})) return 0;
  return area > 0 ? 1 : -1;
}

// Either the edges where lines from the centre leave the shape, or those where they enter it.
void AddFigure(GradientField& field, const OuterFigure& figure, bool entering, Vector centre, PointF focus,
               const QTransform& toPixels) {
  const std::vector<PointF>& edge = figure.edge;
  const auto map = [&](Vector point) {
    const QPointF mapped = toPixels.map(QPointF(point.x, point.y));
    return Vector(mapped.x(), mapped.y());
  };
  const bool hasFocus = focus.x > 0 || focus.y > 0;
  const Corner middle{map(centre), 1};
  const auto corner = [&](Vector point) { return Corner{map(point), 0}; };
  const auto inner = [&](Vector point) {
    return Corner{map(centre + Vector((point.x - centre.x) * focus.x, (point.y - centre.y) * focus.y)), 1};
  };
  for (size_t i = 0; i < edge.size(); ++i) {
    const Vector from = edge[i], to = edge[(i + 1) % edge.size()];
    if ((Cross(from - centre, to - centre) * figure.leavingTurn < 0) != entering) continue;
    if (!hasFocus) {
      field.AddTriangle(corner(from), corner(to), middle);
      continue;
    }
    field.AddTriangle(corner(from), corner(to), inner(from));
    field.AddTriangle(corner(to), inner(to), inner(from));
    field.AddTriangle(inner(from), inner(to), middle);
  }
}

// Where the gradient starts. Holes are left out: it runs on across them.
std::vector<OuterFigure> OuterFigures(const VectorPath& flat, Vector centre) {
  std::vector<Polyline> figures = Polylines(flat);
  std::vector<VectorPath> areas(figures.size());
  for (size_t i = 0; i < figures.size(); ++i) areas[i].AddPolygon(figures[i].points);
  const auto isHole = [&](const VectorPath& area) {
    const RectF bounds = area.Bounds();
    return std::any_of(areas.begin(), areas.end(), [&](const VectorPath& other) {
      const RectF around = other.Bounds();
      return bounds.x > around.x && bounds.y > around.y && bounds.Right() < around.Right() &&
             bounds.Bottom() < around.Bottom() && other.Contains(area.Points().front());
    });
  };
  std::vector<OuterFigure> outer;
  for (size_t i = 0; i < figures.size(); ++i)
    if (!isHole(areas[i])) outer.push_back({figures[i].points, LeavingTurn(figures[i], centre)});
  return outer;
}

}  // namespace

QImage PathGradientPicture(const PathGradientBrush& brush, const QTransform& toPixels, const QRect& area) {
  const std::vector<GradientStop> stops = OrderedStops(brush.stops);
  if (area.isEmpty() || stops.empty() || brush.outline.IsEmpty()) return {};
  QImage picture(area.size(), QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return {};

  const QTransform toPicture = brush.transform * toPixels * QTransform::fromTranslate(-area.x(), -area.y());
  const double scale = std::sqrt(std::abs(toPicture.determinant()));
  VectorPath outline = brush.outline;
  // Uneven focus scales skew the steps between outline and focus; finer ones hide their edges.
  const double flatness = brush.focusScale.x == brush.focusScale.y ? 0.25 : 0.01;
  outline.Flatten(static_cast<float>(flatness / std::clamp(scale, 1e-3, 1e3)));
  GradientField field(picture.width(), picture.height());
  const std::vector<OuterFigure> figures = OuterFigures(outline, brush.centre);
  // What faces the centre from outside the shape colours nothing but the gaps that uneven focus scales leave.
  for (const bool entering : {false, true}) {
    field.SetGapsOnly(entering);
    for (const OuterFigure& figure : figures)
      AddFigure(field, figure, entering, brush.centre, brush.focusScale, toPicture);
  }

  const std::vector<QRgb> colours = ColourTable(stops);
  for (int y = 0; y < picture.height(); ++y) {
    const std::uint16_t* steps = field.Row(y);
    auto* pixels = reinterpret_cast<QRgb*>(picture.scanLine(y));
    for (int x = 0; x < picture.width(); ++x) pixels[x] = colours[steps[x] == kUntouched ? 0 : steps[x]];
  }
  return picture;
}
