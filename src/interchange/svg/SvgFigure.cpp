#include "interchange/svg/SvgFigure.h"

namespace {

using Reader = SvgFigure (*)(const SvgNode&, const SvgLook&);

// One stands for both where the other is missing or can't be.
QSizeF RadiiOf(const SvgNode& node, const SvgLook& look) {
  const auto radius = [&](const char* name, double whole) {
    const std::optional<double> length = look.Length(node.Get(QLatin1String(name)), whole);
    return length >= 0 ? length : std::nullopt;
  };
  const std::optional<double> rx = radius("rx", look.view.width()), ry = radius("ry", look.view.height());
  return {rx.value_or(ry.value_or(0)), ry.value_or(rx.value_or(0))};
}

SvgFigure Rectangle(const SvgNode& node, const SvgLook& look) {
  const QRectF box = SvgBoxOf(node, look);
  const double width = box.width(), height = box.height();
  SvgFigure figure;
  figure.box = ToRectF(box);
  if (figure.box.IsEmpty()) return figure;
  const QSizeF radii = RadiiOf(node, look);
  const double rx = std::min(radii.width(), width / 2), ry = std::min(radii.height(), height / 2);
  if (rx > 0 && ry > 0) {
    QPainterPath round;
    round.addRoundedRect(figure.box.x, figure.box.y, width, height, rx, ry);
    figure.path = VectorPath::FromPainterPath(round);
    figure.shape = PlainShape::RoundRectangle;
    figure.corner = {rx / width, ry / height};
  } else {
    figure.path.AddRectangle(figure.box);
    figure.shape = PlainShape::Rectangle;
  }
  return figure;
}

SvgFigure Ellipse(const SvgNode& node, const SvgLook& look) {
  const double r = SvgLengthOf(node, look, "r", look.Diagonal());
  const auto [rx, ry] = node.name == QLatin1String("circle") ? QSizeF(r, r) : RadiiOf(node, look);
  SvgFigure figure;
  figure.box = ToRectF({SvgPlaceOf(node, look, "cx", "cy") - QPointF(rx, ry), QSizeF(2 * rx, 2 * ry)});
  if (figure.box.IsEmpty()) return figure;
  figure.path.AddEllipse(figure.box);
  figure.shape = PlainShape::Ellipse;
  return figure;
}

SvgFigure FigureOfPath(VectorPath path) {
  const RectF box = path.Bounds();
  return {std::move(path), box};
}

SvgFigure Line(const SvgNode& node, const SvgLook& look) {
  return FigureOfPath(
      {{ToPointF(SvgPlaceOf(node, look, "x1", "y1")), ToPointF(SvgPlaceOf(node, look, "x2", "y2"))},
       {PathPoint::kStart, PathPoint::kLine}});
}

SvgFigure Polygon(const SvgNode& node, const SvgLook&) {
  const std::vector<double> numbers = SvgNumbers(node.Get(QStringLiteral("points")));
  std::vector<PointF> points;
  for (size_t i = 0; i + 1 < numbers.size(); i += 2)
    points.push_back({static_cast<float>(numbers[i]), static_cast<float>(numbers[i + 1])});
  if (points.size() < 2) return {};
  std::vector<std::uint8_t> types(points.size(), PathPoint::kLine);
  types.front() = PathPoint::kStart;
  if (node.name == QLatin1String("polygon")) types.back() |= PathPoint::kClosesFigure;
  return FigureOfPath({std::move(points), std::move(types)});
}

SvgFigure Path(const SvgNode& node, const SvgLook&) {
  return FigureOfPath(ParseSvgPath(node.Get(QStringLiteral("d"))));
}

}  // namespace

double SvgLengthOf(const SvgNode& node, const SvgLook& look, const char* name, double whole) {
  return look.Length(node.Get(QLatin1String(name)), whole).value_or(0);
}

QPointF SvgPlaceOf(const SvgNode& node, const SvgLook& look, const char* x, const char* y) {
  return {SvgLengthOf(node, look, x, look.view.width()), SvgLengthOf(node, look, y, look.view.height())};
}

QRectF SvgBoxOf(const SvgNode& node, const SvgLook& look) {
  const QPointF size = SvgPlaceOf(node, look, "width", "height");
  return {SvgPlaceOf(node, look), QSizeF(size.x(), size.y())};
}

void MoveToPlaceOf(const SvgNode& node, SvgLook& look) {
  const QPointF place = SvgPlaceOf(node, look);
  look.toPage.translate(place.x(), place.y());
}

std::optional<SvgFigure> SvgFigureOf(const SvgNode& node, const SvgLook& look) {
  static const QHash<QString, Reader> readers{
      {QStringLiteral("rect"), Rectangle},   {QStringLiteral("circle"), Ellipse},
      {QStringLiteral("ellipse"), Ellipse},  {QStringLiteral("line"), Line},
      {QStringLiteral("polyline"), Polygon}, {QStringLiteral("polygon"), Polygon},
      {QStringLiteral("path"), Path}};
  const Reader read = readers.value(node.name, nullptr);
  return read ? std::optional(read(node, look)) : std::nullopt;
}
