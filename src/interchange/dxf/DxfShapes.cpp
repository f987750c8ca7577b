#include "interchange/dxf/DxfShapes.h"

#include <numbers>

#include "interchange/dxf/DxfCurves.h"

namespace {

constexpr double kPi = std::numbers::pi;

double Radians(double degrees) { return std::remainder(degrees, 360) * kPi / 180; }
double Length(QPointF way) { return std::hypot(way.x(), way.y()); }

// --- Polylines ---

struct Polyline {
  std::vector<Corner> corners;
  bool isClosed = false;
};

Polyline LightPolyline(const DxfEntity& entity) {
  Polyline line{{}, (entity.Whole(70) & 1) != 0};
  const double width = entity.Number(43);
  for (const DxfPair& pair : entity.pairs) {
    const double value = pair.value.trimmed().toDouble();
    if (pair.code == 10) line.corners.push_back({QPointF(value, 0), 0, width, width});
    if (line.corners.empty()) continue;
    Corner& corner = line.corners.back();
    if (pair.code == 20) corner.at.setY(value);
    if (pair.code == 42) corner.bulge = value;
    if (pair.code == 40) corner.startWidth = value;
    if (pair.code == 41) corner.endWidth = value;
  }
  return line;
}

Polyline OldPolyline(const DxfEntity& entity) {
  constexpr int kSplineFrame = 16;
  Polyline line{{}, (entity.Whole(70) & 1) != 0};
  for (const DxfEntity& vertex : entity.vertices)
    if (!(vertex.Whole(70) & kSplineFrame))
      line.corners.push_back({vertex.Place(10), vertex.Number(42), vertex.Number(40, entity.Number(40)),
                              vertex.Number(41, entity.Number(41))});
  return line;
}

// Lines whose width changes are areas: each piece with a border on either side.
QPainterPath WideOutline(const Polyline& line) {
  QPainterPath all;
  all.setFillRule(Qt::WindingFill);
  const size_t count = line.corners.size();
  for (size_t i = 0; i + (line.isClosed ? 0 : 1) < count; ++i) {
    const Corner &from = line.corners[i], &to = line.corners[(i + 1) % count];
    if (from.startWidth <= 0 && from.endWidth <= 0) continue;
    const QPainterPath middle = CornerPath({{from.at, from.bulge}, {to.at}}, false);
    const int steps = std::abs(from.bulge) < 1e-6 ? 1 : 16;
    QPolygonF left, right;
    for (int step = 0; step <= steps; ++step) {
      const double share = double(step) / steps;
      const QPointF at = middle.pointAtPercent(share);
      const double angle = middle.angleAtPercent(share) * kPi / 180;
      const double half = std::lerp(from.startWidth, from.endWidth, share) / 2;
      // That angle is counted on a page whose y runs down.
      const QPointF aside = QPointF(std::sin(angle), std::cos(angle)) * half;
      left.append(at + aside);
      right.prepend(at - aside);
    }
    all.addPolygon(left + right);
    all.closeSubpath();
  }
  return all;
}

// --- Rectangles ---

// The square's way to a rectangle with these corners, if it is one.
std::optional<QTransform> SquareTo(QPointF start, QPointF across, QPointF down, QPointF last) {
  const double size = Length(across - start) + Length(down - start);
  constexpr double kTolerance = 1e-4;
  const QPointF a = across - start, b = down - start;
  const bool isEven = Length(start + a + b - last) < kTolerance * size;
  const bool isRight = std::abs(QPointF::dotProduct(a, b)) < kTolerance * size * size;
  if (!isEven || !isRight || !(size > 0)) return {};
  return QTransform(a.x(), a.y(), b.x(), b.y(), start.x(), start.y());
}

void FindRectangle(DxfFigure& figure, Polyline line) {
  std::vector<Corner>& corners = line.corners;
  if (corners.size() > 1 && corners.front().at == corners.back().at && corners.back().bulge == 0) {
    corners.pop_back();
    line.isClosed = true;
  }
  if (!line.isClosed) return;
  const auto isStraight = [](const Corner& corner) { return std::abs(corner.bulge) < 1e-6; };
  if (corners.size() == 4 && std::ranges::all_of(corners, isStraight)) {
    if (const auto square = SquareTo(corners[0].at, corners[1].at, corners[3].at, corners[2].at)) {
      figure.shape = PlainShape::Rectangle;
      figure.square = *square;
    }
  }
  if (corners.size() != 8) return;
  // Quarter circles between the sides.
  const double quarter = std::tan(kPi / 8);
  const size_t first = isStraight(corners[0]) ? 0 : 1;
  std::array<QPointF, 4> tips;
  double radius = 0;
  for (size_t i = 0; i < 4; ++i) {
    const Corner &side = corners[first + 2 * i], &round = corners[(first + 2 * i + 1) % 8];
    const QPointF end = corners[(first + 2 * i + 2) % 8].at, way = round.at - side.at;
    const double chord = Length(end - round.at) / std::numbers::sqrt2;
    const bool isEven = i == 0 || std::abs(chord - radius) < 1e-3 * radius;
    if (!isStraight(side) || std::abs(std::abs(round.bulge) - quarter) > 1e-3 || !isEven || way.isNull())
      return;
    radius = chord;
    tips[i] = round.at + way / Length(way) * radius;
  }
  const std::optional<QTransform> square = SquareTo(tips[0], tips[1], tips[3], tips[2]);
  if (!square) return;
  figure.shape = PlainShape::RoundRectangle;
  figure.square = *square;
  figure.corner = {radius / Length(tips[1] - tips[0]), radius / Length(tips[3] - tips[0])};
}

DxfFigure FigureOf(const Polyline& line) {
  const std::vector<Corner>& corners = line.corners;
  if (corners.size() < 2) return {};
  // The last corner of an open line starts none.
  const size_t lines = corners.size() - (line.isClosed ? 0 : 1);
  const double width = corners.front().startWidth;
  const bool isEven = std::ranges::all_of(std::span(corners).first(lines), [&](const Corner& corner) {
    return corner.startWidth == width && corner.endWidth == width;
  });
  if (!isEven) return {.outline = WideOutline(line), .isFilled = true};
  DxfFigure figure{.outline = CornerPath(corners, line.isClosed), .width = std::max(width, 0.0)};
  FindRectangle(figure, line);
  return figure;
}

// --- All others ---

DxfFigure SplineFigure(const DxfEntity& entity) {
  Spline spline{.degree = entity.Whole(71, 3)};
  for (const DxfPair& pair : entity.pairs) {
    const double value = pair.value.trimmed().toDouble();
    if (pair.code == 40) spline.knots.push_back(value);
    if (pair.code == 41) spline.weights.push_back(value);
    if (pair.code == 10) spline.controls.emplace_back(value, 0);
    if (pair.code == 20 && !spline.controls.empty()) spline.controls.back().setY(value);
    if (pair.code == 11) spline.fitted.emplace_back(value, 0);
    if (pair.code == 21 && !spline.fitted.empty()) spline.fitted.back().setY(value);
  }
  return {.outline = SplinePath(spline)};
}

DxfFigure WholeEllipse(QPointF centre, QPointF major, QPointF minor) {
  const QPointF corner = centre - major - minor;
  return {.outline = FullEllipse(centre, major, minor),
          .shape = PlainShape::Ellipse,
          .square =
              QTransform(2 * major.x(), 2 * major.y(), 2 * minor.x(), 2 * minor.y(), corner.x(), corner.y())};
}

DxfFigure EllipseFigure(const DxfEntity& entity) {
  const QPointF major = entity.Place(11), minor = QPointF(-major.y(), major.x()) * entity.Number(40, 1);
  const double from = entity.Number(41);
  double to = entity.Number(42, 2 * kPi);
  if (to <= from) to += 2 * kPi;
  if (to - from > 2 * kPi - 1e-4) return WholeEllipse(entity.Place(10), major, minor);
  DxfFigure figure;
  AddArc(figure.outline, entity.Place(10), major, minor, from, to);
  return figure;
}

DxfFigure ArcFigure(const DxfEntity& entity) {
  const double from = Radians(entity.Number(50));
  double to = Radians(entity.Number(51));
  if (to <= from) to += 2 * kPi;
  DxfFigure figure;
  AddCircleArc(figure.outline, entity.Place(10), entity.Number(40), from, to);
  return figure;
}

DxfFigure CircleFigure(const DxfEntity& entity) {
  const double radius = entity.Number(40);
  return radius > 0 ? WholeEllipse(entity.Place(10), {radius, 0}, {0, radius}) : DxfFigure();
}

DxfFigure LineFigure(const DxfEntity& entity) {
  return {.outline = CornerPath({{entity.Place(10)}, {entity.Place(11)}}, false)};
}

DxfFigure SolidFigure(const DxfEntity& entity) {
  // The last two corners come crosswise.
  std::vector<Corner> corners{{entity.Place(10)}, {entity.Place(11)}, {entity.Place(12)}};
  if (entity.Has(13)) corners.insert(corners.end() - 1, {entity.Place(13)});
  return {.outline = CornerPath(corners, true), .isFilled = true};
}

using Reader = DxfFigure (*)(const DxfEntity&);

}  // namespace

DxfFigure DxfFigureOf(const DxfEntity& entity) {
  static const QHash<QString, Reader> readers{
      {QStringLiteral("LINE"), LineFigure},
      {QStringLiteral("LWPOLYLINE"), [](const DxfEntity& line) { return FigureOf(LightPolyline(line)); }},
      {QStringLiteral("POLYLINE"), [](const DxfEntity& line) { return FigureOf(OldPolyline(line)); }},
      {QStringLiteral("CIRCLE"), CircleFigure},
      {QStringLiteral("ARC"), ArcFigure},
      {QStringLiteral("ELLIPSE"), EllipseFigure},
      {QStringLiteral("SPLINE"), SplineFigure},
      {QStringLiteral("SOLID"), SolidFigure},
      {QStringLiteral("TRACE"), SolidFigure}};
  const Reader read = readers.value(entity.type, nullptr);
  return read ? read(entity) : DxfFigure();
}
