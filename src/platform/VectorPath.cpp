#include "platform/VectorPath.h"

#include <array>
#include <numbers>
#include <ranges>

using std::numbers::pi;

namespace {

constexpr double kDegree = pi / 180;

// The ellipse's own parameter for the ray at that angle, without a leap at a full turn.
double ParameterOf(double angle, double radiusX, double radiusY) {
  const double turns = std::floor((angle + 180) / 360);
  const double within = (angle - turns * 360) * kDegree;
  return std::atan2(radiusX * std::sin(within), radiusY * std::cos(within)) + turns * 2 * pi;
}

// Sines and cosines of quarter turns are whole.
double WithoutDust(double value) { return std::abs(value) < 1e-12 ? 0 : value; }

// Start, then three points for each Bezier of at most a quarter turn.
std::vector<PointF> ArcBeziers(const RectF& box, double startAngle, double sweepAngle) {
  const double radiusX = box.width / 2.0, radiusY = box.height / 2.0;
  const double centreX = box.x + radiusX, centreY = box.y + radiusY;
  sweepAngle = std::clamp(sweepAngle, -360.0, 360.0);
  const double from = ParameterOf(startAngle, radiusX, radiusY);
  const double sweep = std::abs(sweepAngle) == 360
                           ? sweepAngle * kDegree
                           : ParameterOf(startAngle + sweepAngle, radiusX, radiusY) - from;

  const auto at = [&](double t, double tangent) {
    const double cosine = WithoutDust(std::cos(t)), sine = WithoutDust(std::sin(t));
    return PointF{static_cast<float>(centreX + radiusX * (cosine - tangent * sine)),
                  static_cast<float>(centreY + radiusY * (sine + tangent * cosine))};
  };
  std::vector<PointF> points{at(from, 0)};
  const int pieces = std::max(1, Truncate(std::ceil(std::abs(sweep) / (pi / 2) - 1e-9)));
  for (int i = 0; i < pieces; ++i) {
    const double begin = from + (sweep < 0 ? -1 : 1) * i * pi / 2;
    const double end = i + 1 == pieces ? from + sweep : begin + (sweep < 0 ? -1 : 1) * pi / 2;
    const double handle = 4.0 / 3 * std::tan((end - begin) / 4);
    points.push_back(at(begin, handle));
    points.push_back(at(end, -handle));
    points.push_back(at(end, 0));
  }
  if (std::abs(sweepAngle) == 360) points.back() = points.front();
  return points;
}

// Damaged files hold numbers that no drawing has; they would grow beyond every bound in what is computed
// next.
float Sound(float coordinate, float previous) {
  constexpr float kFarthest = 1e9f;
  return std::isfinite(coordinate) ? std::clamp(coordinate, -kFarthest, kFarthest) : previous;
}

}  // namespace

VectorPath::VectorPath(std::vector<PointF> points, std::vector<std::uint8_t> types, FillRule rule)
    : m_points(std::move(points)), m_types(std::move(types)), m_rule(rule) {
  const size_t count = std::min(m_points.size(), m_types.size());
  m_points.resize(count);
  m_types.resize(count);
  PointF previous;
  for (PointF& point : m_points) previous = point = {Sound(point.x, previous.x), Sound(point.y, previous.y)};
  bool open = false;
  for (size_t i = 0; i < count;) {
    const std::uint8_t kind = m_types[i] & PathPoint::kKindMask;
    size_t length = 1;
    if (!open || kind == PathPoint::kStart) {
      m_types[i] = PathPoint::kStart;
    } else if (kind == PathPoint::kBezier && i + 2 < count &&
               (m_types[i + 1] & PathPoint::kKindMask) == PathPoint::kBezier &&
               (m_types[i + 2] & PathPoint::kKindMask) == PathPoint::kBezier) {
      m_types[i] = m_types[i + 1] = PathPoint::kBezier;
      m_types[i + 2] = PathPoint::kBezier | (m_types[i + 2] & PathPoint::kClosesFigure);
      length = 3;
    } else {
      m_types[i] = PathPoint::kLine | (m_types[i] & PathPoint::kClosesFigure);
    }
    i += length;
    open = !(m_types[i - 1] & PathPoint::kClosesFigure);
  }
  m_figureOpen = open;
}

VectorPath::VectorPath(const PathFigure& figure, FillRule rule)
    : m_points(figure.points.begin(), figure.points.end()),
      m_types(figure.types.begin(), figure.types.end()),
      m_rule(rule),
      m_figureOpen(!figure.isClosed) {}

VectorPath::VectorPath(const Segment& segment) {
  if (segment.isCurve)
    AddBezier(segment.from, segment.control1, segment.control2, segment.to);
  else
    AddLine(segment.from, segment.to);
}

bool VectorPath::operator==(const VectorPath& other) const {
  return m_points == other.m_points && m_types == other.m_types && m_rule == other.m_rule;
}

void VectorPath::Clear() {
  m_points.clear();
  m_types.clear();
  m_figureOpen = false;
}

void VectorPath::Push(PointF point, std::uint8_t type) {
  m_points.push_back(point);
  m_types.push_back(type);
}

namespace {

// The same place reckoned twice differs with where it lies on the page.
bool IsSamePlace(PointF a, PointF b) {
  constexpr float kSame = 0.001f;
  return Distance(a, b) < kSame;
}

}  // namespace

void VectorPath::ContinueAt(PointF point) {
  if (!m_figureOpen) {
    Push(point, PathPoint::kStart);
    m_figureOpen = true;
  } else if (!IsSamePlace(m_points.back(), point)) {
    Push(point, PathPoint::kLine);
  }
}

void VectorPath::CloseFigure() {
  m_figureOpen = false;
  if (m_points.empty() || m_types.back() == PathPoint::kStart) return;
  m_types.back() |= PathPoint::kClosesFigure;
  // Else a line without length would close it, at which thick ones make a corner of their own.
  const auto afterStart = std::ranges::find(m_types | std::views::reverse, PathPoint::kStart).base();
  const PointF start = m_points[static_cast<size_t>(afterStart - m_types.begin()) - 1];
  if (IsSamePlace(m_points.back(), start)) m_points.back() = start;
}

void VectorPath::CloseAllFigures() {
  for (size_t i = 1; i < m_types.size(); ++i) {
    const bool isLast =
        i + 1 == m_types.size() || (m_types[i + 1] & PathPoint::kKindMask) == PathPoint::kStart;
    if (isLast && (m_types[i] & PathPoint::kKindMask) != PathPoint::kStart)
      m_types[i] |= PathPoint::kClosesFigure;
  }
  m_figureOpen = false;
}

void VectorPath::AddLine(PointF from, PointF to) {
  ContinueAt(from);
  Push(to, PathPoint::kLine);
}

void VectorPath::AddLines(std::span<const PointF> points) {
  if (points.empty()) return;
  ContinueAt(points.front());
  for (const PointF point : points.subspan(1)) Push(point, PathPoint::kLine);
}

void VectorPath::AddBezier(PointF from, PointF control1, PointF control2, PointF to) {
  AddBeziers(std::array{from, control1, control2, to});
}

void VectorPath::AddBeziers(std::span<const PointF> points) {
  if (points.size() < 4) return;
  ContinueAt(points.front());
  for (size_t i = 1; i + 2 < points.size(); i += 3)
    for (size_t k = 0; k < 3; ++k) Push(points[i + k], PathPoint::kBezier);
}

void VectorPath::AddArc(const RectF& box, float startAngle, float sweepAngle) {
  if (box.IsEmpty()) return;
  AddBeziers(ArcBeziers(box, startAngle, sweepAngle));
}

namespace {

// Through all points, from each to the next. One that comes twice is a corner: between the two there would be
// a loop.
template <class Tangent>
std::vector<PointF> Spline(std::span<const PointF> points, size_t pieces, float tension, Tangent tangent) {
  const float reach = tension / 3;
  std::vector<PointF> beziers{points.front()};
  for (size_t i = 0; i < pieces; ++i) {
    const size_t next = (i + 1) % points.size();
    const PointF out = tangent(i) * reach, in = tangent(next) * reach;
    if (points[i] == points[next] && (out != PointF() || in != PointF())) continue;
    beziers.insert(beziers.end(), {points[i] + out, points[next] - in, points[next]});
  }
  return beziers;
}

}  // namespace

void VectorPath::AddCurve(std::span<const PointF> points, float tension) {
  if (points.size() < 2) return;
  const size_t last = points.size() - 1;
  AddBeziers(Spline(points, last, tension,
                    [&](size_t i) { return points[std::min(i + 1, last)] - points[i == 0 ? 0 : i - 1]; }));
}

void VectorPath::AddClosedCurve(std::span<const PointF> points, float tension) {
  const size_t count = points.size();
  if (count < 3) return;
  StartFigure();
  AddBeziers(Spline(points, count, tension,
                    [&](size_t i) { return points[(i + 1) % count] - points[(i + count - 1) % count]; }));
  CloseFigure();
}

void VectorPath::AddRectangle(const RectF& box) {
  const float right = box.Right(), bottom = box.Bottom();
  AddPolygon(
      std::array{PointF{box.x, box.y}, PointF{right, box.y}, PointF{right, bottom}, PointF{box.x, bottom}});
}

void VectorPath::AddPolygon(std::span<const PointF> points) {
  StartFigure();
  AddLines(points);
  CloseFigure();
}

void VectorPath::AddEllipse(const RectF& box) {
  if (box.IsEmpty()) return;
  StartFigure();
  AddArc(box, 0, 360);
  CloseFigure();
}

void VectorPath::AddPie(const RectF& box, float startAngle, float sweepAngle) {
  if (box.IsEmpty()) return;
  StartFigure();
  ContinueAt(box.Centre());
  AddArc(box, startAngle, sweepAngle);
  CloseFigure();
}

void VectorPath::Append(const VectorPath& other, bool joined) {
  if (other.IsEmpty()) return;
  if (&other == this) return Append(VectorPath(other), joined);
  size_t from = 0;
  if (joined && m_figureOpen && !other.IsFirstFigureClosed()) {
    ContinueAt(other.m_points.front());
    from = 1;
  }
  m_points.insert(m_points.end(), other.m_points.begin() + static_cast<ptrdiff_t>(from),
                  other.m_points.end());
  m_types.insert(m_types.end(), other.m_types.begin() + static_cast<ptrdiff_t>(from), other.m_types.end());
  m_figureOpen = other.m_figureOpen;
}

bool VectorPath::IsFirstFigureClosed() const { return Figures().begin()->isClosed; }

int VectorPath::FigureCount() const {
  return static_cast<int>(std::count(m_types.begin(), m_types.end(), PathPoint::kStart));
}

void VectorPath::Reverse() {
  std::vector<PathFigure> figures;
  for (const PathFigure& figure : Figures()) figures.push_back(figure);
  VectorPath reversed;
  reversed.m_rule = m_rule;
  reversed.m_points.reserve(m_points.size());
  reversed.m_types.reserve(m_types.size());
  for (auto figure = figures.rbegin(); figure != figures.rend(); ++figure) {
    reversed.Push(figure->points.back(), PathPoint::kStart);
    // A segment's kind stands with its end point, so going backwards each point takes that of its successor.
    for (size_t i = figure->points.size() - 1; i > 0; --i)
      reversed.Push(figure->points[i - 1], figure->types[i] & PathPoint::kKindMask);
    if (figure->isClosed) reversed.m_types.back() |= PathPoint::kClosesFigure;
  }
  const bool isOpenAtEnd = !m_types.empty() && !(m_types.back() & PathPoint::kClosesFigure);
  const bool startsNextAnew = isOpenAtEnd && !m_figureOpen;
  reversed.m_figureOpen =
      !startsNextAnew && !reversed.IsEmpty() && !(reversed.m_types.back() & PathPoint::kClosesFigure);
  *this = std::move(reversed);
}

QPainterPath VectorPath::ToPainterPath() const {
  QPainterPath path;
  path.setFillRule(m_rule == FillRule::Winding ? Qt::WindingFill : Qt::OddEvenFill);
  path.reserve(PointCount() + 1);
  for (const PathFigure& figure : Figures()) {
    path.moveTo(figure.points.front().x, figure.points.front().y);
    for (const Segment& s : figure.Segments()) {
      if (s.isCurve)
        path.cubicTo(s.control1.x, s.control1.y, s.control2.x, s.control2.y, s.to.x, s.to.y);
      else if (!s.isClosing)
        path.lineTo(s.to.x, s.to.y);
    }
    if (figure.isClosed) path.closeSubpath();
  }
  return path;
}

VectorPath VectorPath::FromPainterPath(const QPainterPath& source) {
  VectorPath path;
  path.m_rule = source.fillRule() == Qt::WindingFill ? FillRule::Winding : FillRule::Alternate;
  const int count = source.elementCount();
  path.m_points.reserve(static_cast<size_t>(count));
  path.m_types.reserve(static_cast<size_t>(count));
  const auto pushElement = [&](int i, std::uint8_t type) {
    const QPainterPath::Element element = source.elementAt(i);
    path.Push({static_cast<float>(element.x), static_cast<float>(element.y)}, type);
  };
  int start = 0;
  for (int i = 0; i < count; ++i) {
    const auto type = source.elementAt(i).type;
    if (type == QPainterPath::MoveToElement) {
      start = path.PointCount();
      pushElement(i, PathPoint::kStart);
      path.m_figureOpen = true;
      continue;
    }
    pushElement(i, type == QPainterPath::LineToElement ? PathPoint::kLine : PathPoint::kBezier);
    // The toolkit marks a closed figure only by its line back to the start.
    const bool isLast = i + 1 == count || source.elementAt(i + 1).type == QPainterPath::MoveToElement;
    if (!isLast || path.LastPoint() != path.m_points[static_cast<size_t>(start)]) continue;
    if (path.m_types.back() == PathPoint::kLine && path.PointCount() - start > 2) {
      path.m_points.pop_back();
      path.m_types.pop_back();
    }
    path.CloseFigure();
  }
  return path;
}
