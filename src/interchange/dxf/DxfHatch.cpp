#include "interchange/dxf/DxfHatch.h"

#include <numbers>
#include <optional>

#include "interchange/dxf/DxfCurves.h"
#include "platform/Geometry.h"

namespace {

constexpr double kRadian = std::numbers::pi / 180;

// Goes through the pairs of a hatch, whose order alone tells what they mean.
class HatchReader {
public:
  explicit HatchReader(const DxfEntity& hatch) : m_pairs(hatch.pairs) {}

  QPainterPath ReadOutline() {
    QPainterPath all;
    const int paths = Count(91);
    for (int i = 0; i < paths && !AtEnd(); ++i) {
      constexpr int kPolyline = 2;
      const int flags = Count(92);
      all.addPath(flags & kPolyline ? ReadPolyline() : ReadEdges());
    }
    return all;
  }

  // The angles of the lines that its pattern is made of.
  std::vector<int> ReadPattern() {
    std::vector<int> angles;
    const int lines = Count(78);
    for (int i = 0; i < lines && !AtEnd(); ++i) angles.push_back(Truncate(Next(53)));
    return angles;
  }

private:
  bool AtEnd() const { return m_at >= m_pairs.size(); }
  bool IsNext(int code) const { return !AtEnd() && m_pairs[m_at].code == code; }

  // The next pair of that code; what stands before it is passed over, and without one everything.
  double Next(int code) {
    while (!AtEnd() && m_pairs[m_at].code != code) ++m_at;
    if (AtEnd()) return 0;
    const double value = m_pairs[m_at++].value.trimmed().toDouble();
    return std::isfinite(value) ? std::clamp(value, -1e15, 1e15) : 0;
  }
  int Count(int code) { return static_cast<int>(std::clamp(Next(code), 0.0, 1e9)); }
  QPointF Place(int code) {
    const double x = Next(code);
    return {x, Next(code + 10)};
  }

  QPainterPath ReadPolyline() {
    const bool hasBulges = Next(72) != 0;
    const int count = Count(93);
    std::vector<Corner> corners;
    for (int i = 0; i < count && !AtEnd(); ++i) {
      corners.push_back({Place(10)});
      if (hasBulges && IsNext(42)) corners.back().bulge = Next(42);
    }
    return CornerPath(corners, true);
  }

  QPainterPath ReadEdges() {
    QPainterPath path;
    const int count = Count(93);
    for (int i = 0; i < count && !AtEnd(); ++i) {
      enum { kLine = 1, kArc = 2, kEllipse = 3, kSpline = 4 };
      const int type = Count(72);
      if (type == kLine) AddLine(path);
      if (type == kArc || type == kEllipse) AddRound(path, type == kEllipse);
      if (type == kSpline) AddSpline(path);
    }
    path.closeSubpath();
    return path;
  }

  void AddLine(QPainterPath& path) {
    const QPointF from = Place(10), to = Place(11);
    if (path.elementCount() == 0) path.moveTo(from);
    path.lineTo(to);
  }

  void AddRound(QPainterPath& path, bool isEllipse) {
    const QPointF centre = Place(10), major = isEllipse ? Place(11) : QPointF();
    const double size = Next(40);
    double from = std::clamp(Next(50), -1e4, 1e4) * kRadian, to = std::clamp(Next(51), -1e4, 1e4) * kRadian;
    if (Next(73) == 0) {
      from = -from;
      to = -to;
    }
    if (isEllipse)
      AddArc(path, centre, major, QPointF(-major.y(), major.x()) * size, from, to);
    else
      AddCircleArc(path, centre, size, from, to);
  }

  void AddSpline(QPainterPath& path) {
    Spline spline{.degree = Count(94)};
    const bool isRational = Next(73) != 0;
    const int knots = Count(95), controls = Count(96);
    for (int i = 0; i < knots && !AtEnd(); ++i) spline.knots.push_back(Next(40));
    for (int i = 0; i < controls && !AtEnd(); ++i) {
      spline.controls.push_back(Place(10));
      if (isRational && IsNext(42)) spline.weights.push_back(Next(42));
    }
    if (IsNext(97)) {
      const int fitted = Count(97);
      for (int i = 0; i < fitted && IsNext(11); ++i) spline.fitted.push_back(Place(11));
    }
    const QPainterPath curve = SplinePath(spline);
    if (path.elementCount() == 0)
      path = curve;
    else
      path.connectPath(curve);
  }

  const std::vector<DxfPair>& m_pairs;
  size_t m_at = 0;
};

// By the number of lines, their angles' sum and the first of them; −1 for any.
struct PatternRow {
  int lines;
  int sum;
  int first;
  int kind;
};
constexpr PatternRow kPatterns[] = {{1, 0, -1, 0},     {1, 45, -1, 3},   {1, 90, -1, 1},   {1, 135, -1, 2},
                                    {2, 90, 0, 9},     {2, 90, 45, 10},  {2, 180, -1, 5},  {3, 0, -1, 0},
                                    {3, 180, 0, 30},   {3, 180, -1, 6},  {9, 540, -1, 21}, {13, 2104, -1, 70},
                                    {14, 630, -1, 68}, {21, 3420, -1, 9}};
constexpr int kOtherPattern = 4;

int PatternOf(const std::vector<int>& angles) {
  qint64 sum = 0;
  for (const int angle : angles) sum += angle;
  for (const PatternRow& row : kPatterns)
    if (static_cast<size_t>(row.lines) == angles.size() && row.sum == sum &&
        (row.first < 0 || row.first == angles.front()))
      return row.kind;
  return kOtherPattern;
}

}  // namespace

DxfHatch ReadDxfHatch(const DxfEntity& entity) {
  HatchReader reader(entity);
  DxfHatch hatch{.outline = reader.ReadOutline(), .isSolid = entity.Whole(70) != 0};
  if (!hatch.isSolid) hatch.patternKind = PatternOf(reader.ReadPattern());
  return hatch;
}
