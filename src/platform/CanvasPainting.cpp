#include <array>

#include <QPaintEngine>

#include "platform/Canvas.h"
#include "platform/DenseArea.h"
#include "platform/HatchPatterns.h"
#include "platform/PainterBrush.h"
#include "platform/PathGradient.h"
#include "platform/PathSegments.h"
#include "platform/Stroker.h"
#include "platform/ToolkitGeometry.h"
#include "platform/metafile/Metafile.h"

namespace {

// The box around all points, control points too: enough to tell what can't be seen.
RectF BoxAround(std::span<const PointF> points) {
  PointF least = points.front(), most = least;
  for (const PointF point : points) {
    least = {std::min(least.x, point.x), std::min(least.y, point.y)};
    most = {std::max(most.x, point.x), std::max(most.y, point.y)};
  }
  return {least.x, least.y, most.x - least.x, most.y - least.y};
}

bool DoMeet(const RectF& a, const RectF& b) {
  return a.x < b.Right() && b.x < a.Right() && a.y < b.Bottom() && b.y < a.Bottom();
}

// Drawings of other programs keep what a screen could not show.
bool IsRecorded(const QPainter& painter) { return painter.paintEngine()->type() == QPaintEngine::User; }

// --- Areas that reach far out of sight ---

// What lies on one side of an upright line. Edges beyond it come to lie on it, which changes nothing on this
// side.
template <float PointF::*across, float PointF::*along>
std::vector<PointF> KeepSide(const std::vector<PointF>& figure, float line, bool keepsLess) {
  const auto isKept = [&](PointF point) { return (point.*across < line) == keepsLess; };
  std::vector<PointF> kept;
  for (size_t i = 0; i < figure.size(); ++i) {
    const PointF from = figure[i == 0 ? figure.size() - 1 : i - 1], to = figure[i];
    if (isKept(from) != isKept(to)) {
      const double share = (double(line) - from.*across) / (double(to.*across) - from.*across);
      PointF crossing;
      crossing.*across = line;
      crossing.*along = static_cast<float>(std::lerp(double(from.*along), double(to.*along), share));
      kept.push_back(crossing);
    }
    if (isKept(to)) kept.push_back(to);
  }
  return kept;
}

// Filling costs the toolkit time for all of an edge, seen or not: a large shape under the magnifying glass
// would take a thousand times as long as what is seen of it.
QPainterPath PathToFill(const VectorPath& path, const RectF& visible, float pixel) {
  if (path.IsEmpty()) return {};
  constexpr float kFar = 1000, kNear = 2, kFlatness = 0.02f;  // pixels
  const auto around = [&](float pixels) { return visible.Inflated(pixels * pixel, pixels * pixel); };
  const RectF box = BoxAround(path.Points()), far = around(kFar), near = around(kNear);
  if (box.x >= far.x && box.y >= far.y && box.Right() <= far.Right() && box.Bottom() <= far.Bottom())
    return path.ToPainterPath();
  VectorPath seen;
  seen.SetRule(path.Rule());
  for (const PathFigure& each : path.Figures()) {
    if (!DoMeet(BoxAround(each.points), near)) continue;
    VectorPath lines(each);
    lines.Flatten(kFlatness * pixel);
    std::vector<PointF> figure = lines.Points();
    figure = KeepSide<&PointF::x, &PointF::y>(figure, near.x, false);
    figure = KeepSide<&PointF::x, &PointF::y>(figure, near.Right(), true);
    figure = KeepSide<&PointF::y, &PointF::x>(figure, near.y, false);
    figure = KeepSide<&PointF::y, &PointF::x>(figure, near.Bottom(), true);
    if (figure.size() > 2) seen.AddPolygon(figure);
  }
  return seen.ToPainterPath();
}

QPainterPath PathToFill(const VectorPath& path, const Canvas& canvas) {
  return PathToFill(path, canvas.VisibleArea(), 1 / canvas.Scale());
}

// The same goes for strokes. Of a line with thousands of points only the pieces that pass through the area
// are worth their time. They end beside it.
VectorPath PiecesIn(const RectF& area, const VectorPath& path) {
  VectorPath pieces;
  const auto isThere = [&](const Segment& segment) {
    return DoMeet(BoxAround(std::array{segment.from, segment.control1, segment.control2, segment.to}), area);
  };
  const auto add = [&](const Segment& segment) {
    if (!isThere(segment))
      pieces.StartFigure();
    else if (segment.isCurve)
      pieces.AddBezier(segment.from, segment.control1, segment.control2, segment.to);
    else
      pieces.AddLine(segment.from, segment.to);
  };
  for (const PathFigure& figure : path.Figures()) {
    const SegmentRange segments = figure.Segments();
    const auto gap = std::ranges::find_if_not(segments, isThere);
    if (gap == segments.end()) {
      pieces.Append(VectorPath(figure));
      continue;
    }
    // A closed one goes on through its start.
    pieces.StartFigure();
    for (auto at = figure.isClosed ? gap : segments.begin(); at != segments.end(); ++at) add(*at);
    if (figure.isClosed)
      for (auto at = segments.begin(); at->end != gap->end; ++at) add(*at);
  }
  return pieces;
}

// The toolkit's own pen may take seconds for a line as long as a street, or as wide.
bool ReachesFar(const VectorPath& path, float reach, const Canvas& canvas) {
  constexpr float kFar = 50'000;  // pixels
  const float way = kFar / canvas.Scale();
  const RectF stroke = BoxAround(path.Points()).Inflated(reach, reach);
  const RectF far = canvas.VisibleArea().Inflated(way, way);
  return stroke.x < far.x || stroke.y < far.y || stroke.Right() > far.Right() ||
         stroke.Bottom() > far.Bottom();
}

// --- What the toolkit's own pen paints rightly ---

bool HasPlainEnds(const Pen& pen) {
  return pen.startCap == pen.endCap &&
         (pen.startCap == LineCap::Flat || pen.startCap == LineCap::Square || pen.startCap == LineCap::Round);
}

// The toolkit closes an open figure that ends where it starts, and leaves out one without length.
bool ReturnsToStart(const VectorPath& path) {
  return std::ranges::any_of(path.Figures(), [](const PathFigure& figure) {
    return figure.points.back() == figure.points.front() && (!figure.isClosed || figure.points.size() < 3);
  });
}

// Whether a corner is so sharp that its tip ends at the miter limit. A screen cuts it off there, but adds one
// to lines that turn back on themselves, if only for their last bit; what shows drawings and paper leaves out
// all of it.
bool HasCutTip(const VectorPath& path, const Pen& pen, bool isOnScreen) {
  if (pen.join != LineJoin::Miter) return false;
  const double limit = std::max(pen.miterLimit, 1.0f);
  // The tips of thin lines are too small to be seen, and a screen paints those lines lighter.
  constexpr double kTurnedBack = 1e-6, kHookedBack = 0.01;
  constexpr float kThin = 1.5f;
  const double sharpest = pen.width > kThin ? kHookedBack : kTurnedBack;
  const auto isCut = [&](Vector arrival, Vector departure) {
    const double lengths = Length(arrival) * Length(departure);
    // The miter's length in line widths is 1 / cos(half the turn).
    const double cosineSquared = lengths > 0 ? (1 + Dot(arrival, departure) / lengths) / 2 : 1;
    const bool isOwn = isOnScreen ? cosineSquared <= sharpest : cosineSquared > kTurnedBack;
    return isOwn && limit * limit * cosineSquared < 1;
  };
  const auto wayFrom = [](Vector at, const std::array<Vector, 3>& points) {
    for (const Vector point : points)
      if (Length(point - at) > 0) return point - at;
    return Vector();
  };
  for (const PathFigure& figure : path.Figures()) {
    Vector first, before;
    for (const Segment& segment : figure.Segments()) {
      const Bezier curve = segment.Curve();
      const Vector departure = wayFrom(curve.from, {curve.control1, curve.control2, curve.to});
      if (Length(departure) == 0) continue;
      if (isCut(before, departure)) return true;
      if (Length(first) == 0) first = departure;
      before = wayFrom(curve.to, {curve.control2, curve.control1, curve.from}) * -1;
    }
    if (figure.isClosed && isCut(before, first)) return true;
  }
  return false;
}

bool IsPlain(const VectorPath& path, const Pen& pen) {
  return std::holds_alternative<SolidBrush>(pen.brush) && pen.dashes.empty() && pen.compound.empty() &&
         !pen.inset && HasPlainEnds(pen) && !ReturnsToStart(path);
}

// Dashes whose ends look like those of the line are left to whoever shows a drawing.
bool IsPlainDashed(const VectorPath& path, const Pen& pen) {
  Pen whole = pen;
  whole.dashes.clear();
  const bool isKnown = pen.dashCap == LineCap::Flat || pen.dashCap == LineCap::Round;
  return isKnown && pen.startCap == pen.dashCap && IsPlain(path, whole);
}

// As drawings count them: in widths of the line itself, however thin, and with round ends beyond the dashes.
void SetDashes(QPen& line, const Pen& pen, float shownWidth) {
  if (pen.dashes.empty()) return;
  constexpr qreal kDot = 0.01;
  const qreal cap = pen.dashCap == LineCap::Round ? 1 : 0;
  const qreal scale = pen.width > 0 ? std::max(shownWidth / pen.width, 1.0f) : 1;
  QList<qreal> dashes;
  for (size_t i = 0; i < pen.dashes.size() * (pen.dashes.size() % 2 + 1); ++i) {
    const qreal length = pen.dashes[i % pen.dashes.size()] * scale;
    dashes += i % 2 == 0 ? std::max(length - cap, kDot) : length + cap;
  }
  line.setDashPattern(dashes);
  line.setDashOffset(pen.dashOffset * scale - cap / 2);
}

QPen ToPainterPen(const Pen& pen, float width, bool isVectorDevice) {
  static constexpr Qt::PenJoinStyle kJoins[] = {Qt::MiterJoin, Qt::BevelJoin, Qt::RoundJoin,
                                                Qt::SvgMiterJoin};
  const Qt::PenCapStyle cap = pen.startCap == LineCap::Round    ? Qt::RoundCap
                              : pen.startCap == LineCap::Square ? Qt::SquareCap
                                                                : Qt::FlatCap;
  QPen result(ToQColor(std::get<SolidBrush>(pen.brush).color), width, Qt::SolidLine, cap,
              kJoins[static_cast<int>(pen.join)]);
  // The toolkit clips a miter at a distance along the edges; a limit is the miter's length in widths.
  const double limit = std::max(pen.miterLimit, 1.0f);
  const bool clips = pen.join == LineJoin::Miter && !isVectorDevice;
  result.setMiterLimit(clips ? std::sqrt(limit * limit - 1) / 2 : limit);
  return result;
}

// A hair wider than a pixel, the toolkit paints a line in another way, and slanted ones heavier: rounding
// must not decide on it.
float WithoutRounding(float width, const QTransform& toPixels) {
  constexpr float kRounding = 1e-6f;
  const double pixels = width * std::hypot(toPixels.m11(), toPixels.m12());
  return pixels > 1 && pixels < 1 + kRounding ? width * (1 - kRounding) : width;
}

// The farthest that a stroke can lie from its path.
float ReachOf(const Pen& pen, float width) {
  const auto head = [](LineCap cap, const ArrowShape& arrow) {
    return cap == LineCap::Arrow ? arrow.width + arrow.length + std::abs(arrow.middleInset) : 0;
  };
  const bool isMiter = pen.join == LineJoin::Miter || pen.join == LineJoin::ClippedMiter;
  return width * std::max({isMiter ? pen.miterLimit / 2 : 0, 1.5f, head(pen.startCap, pen.startArrow),
                           head(pen.endCap, pen.endArrow)});
}

// The same for a path whose corners are known: few are so sharp that their miters reach the limit.
float ReachOf(const Pen& pen, float width, const VectorPath& path) {
  const float farthest = ReachOf(pen, width), least = 1.5f * width;
  double reach = least;
  for (const PathFigure& figure : path.Figures()) {
    const std::span<const PointF> points = figure.points;
    PointF before;
    const size_t ways = figure.isClosed ? points.size() + 1 : points.size() - 1;
    for (size_t i = 0; i < ways; ++i) {
      const PointF way = points[(i + 1) % points.size()] - points[i % points.size()];
      const double lengths = std::hypot(way.x, way.y) * std::hypot(before.x, before.y);
      // Half the miter's length is half the width over the cosine of half the turn.
      const double cosine = lengths > 0 ? (double{way.x} * before.x + double{way.y} * before.y) / lengths : 1;
      if (cosine < 0) reach = std::max(reach, width / std::sqrt(2 * std::max(1 + cosine, 1e-6)));
      if (reach >= farthest) return farthest;
      if (way.x != 0 || way.y != 0) before = way;
    }
  }
  return static_cast<float>(reach);
}

}  // namespace

bool Canvas::IsVisible(const VectorPath& path, float margin) const {
  if (path.IsEmpty() || m_visible.IsEmpty()) return false;
  // Smoothed edges reach into the next pixel.
  margin += 1 / m_scale;
  return DoMeet(BoxAround(path.Points()).Inflated(margin, margin), m_visible);
}

// The toolkit walks a whole path again for every few rows of pixels, and sorts all edges of a row. Windows of
// a tower or cells of a pattern are therefore painted tile by tile, each with the figures that reach into it.
void Canvas::PaintInTiles(const VectorPath& path, float reach,
                          const std::function<void(const VectorPath&)>& paint) {
  constexpr int kManyPoints = 500, kManyFigures = 50, kLeastTile = 64, kLargestTile = 256;
  // A clip of many lines would be worked out again for each tile.
  const bool isClipPlain = !m_clip || m_clip->PointCount() < kManyPoints;
  if (m_device.isVector || !isClipPlain || path.PointCount() < kManyPoints ||
      path.FigureCount() < kManyFigures)
    return paint(path);

  struct Placed {
    PathFigure figure;
    QRect pixels;
  };
  std::vector<Placed> figures;
  QRect all;
  double lengths = 0;
  const QRect seen = m_toPixels.mapRect(ToQRectF(m_visible)).toAlignedRect();
  const double around = reach * m_pictureScale + 2;
  for (const PathFigure& figure : path.Figures()) {
    const QRectF pixels =
        m_toPixels.mapRect(ToQRectF(BoxAround(figure.points))).adjusted(-around, -around, around, around);
    const QRect covered = (pixels & QRectF(seen)).toAlignedRect();
    if (covered.isEmpty()) continue;
    figures.push_back({figure, covered});
    all |= covered;
    lengths += std::max(covered.width(), covered.height());
  }
  if (figures.empty()) return;

  // In much smaller tiles each figure would be painted many times.
  const int side =
      std::clamp(Truncate(2 * lengths / static_cast<double>(figures.size())), kLeastTile, kLargestTile);
  const int columns = (all.width() - 1) / side + 1, rows = (all.height() - 1) / side + 1;
  // Large figures that lie over one another would be painted again in every tile.
  double pointsInTiles = 0;
  for (const auto& [figure, pixels] : figures)
    pointsInTiles += static_cast<double>(figure.points.size()) * (pixels.width() / side + 1.0) *
                     (pixels.height() / side + 1.0);
  if (pointsInTiles > static_cast<double>(path.PointCount()) * std::max(rows, 4)) return paint(path);
  std::vector<std::vector<const PathFigure*>> tiles(static_cast<size_t>(columns) * rows);
  for (const auto& [figure, pixels] : figures)
    for (int row = (pixels.top() - all.top()) / side; row <= (pixels.bottom() - all.top()) / side; ++row)
      for (int column = (pixels.left() - all.left()) / side; column <= (pixels.right() - all.left()) / side;
           ++column)
        tiles[static_cast<size_t>(row) * columns + column].push_back(&figure);

  for (size_t i = 0; i < tiles.size(); ++i) {
    if (tiles[i].empty()) continue;
    std::vector<PointF> points;
    std::vector<std::uint8_t> types;
    for (const PathFigure* figure : tiles[i]) {
      points.insert(points.end(), figure->points.begin(), figure->points.end());
      types.insert(types.end(), figure->types.begin(), figure->types.end());
    }
    const int column = static_cast<int>(i) % columns, row = static_cast<int>(i) / columns;
    m_painter.save();
    m_painter.setTransform(m_device.pixelsToPainter);
    m_painter.setClipRect(QRect(all.left() + column * side, all.top() + row * side, side, side),
                          m_painter.hasClipping() ? Qt::IntersectClip : Qt::ReplaceClip);
    ApplyTransform();
    paint(VectorPath(std::move(points), std::move(types), path.Rule()));
    m_painter.restore();
  }
}

void Canvas::ApplyClip() {
  m_painter.setTransform(m_device.pixelsToPainter);
  if (m_baseClip)
    m_painter.setClipPath(*m_baseClip);
  else
    m_painter.setClipping(false);
  if (m_clip) {
    const Qt::ClipOperation operation = m_baseClip ? Qt::IntersectClip : Qt::ReplaceClip;
    if (m_clip->IsEmpty())
      m_painter.setClipRect(QRect(), operation);
    else
      m_painter.setClipPath(PathToFill(*m_clip, ToRectF(m_device.area), 1), operation);
  }
  ApplyTransform();
}

void Canvas::Fill(const VectorPath& path, const Brush& brush) {
  if (IsVisible(path, 0)) FillArea(path, brush);
}

void Canvas::Fill(const RectF& box, const Brush& brush) {
  if (box.IsEmpty()) return;
  if (const auto* solid = std::get_if<SolidBrush>(&brush))
    return m_painter.fillRect(ToQRectF(box), ToQColor(solid->color));
  VectorPath path;
  path.AddRectangle(box);
  Fill(path, brush);
}

bool Canvas::IsDenseHere(const VectorPath& path) const {
  return !m_device.isVector && IsDense(path, m_visible, m_pictureScale);
}

bool Canvas::FillDense(const VectorPath& path, const QBrush& brush, const QTransform& brushToPixels) {
  if (!IsDenseHere(path)) return false;
  const QRect area = PixelsOf(path);
  QImage picture(area.size(), QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return false;
  picture.fill(Qt::transparent);
  const QTransform toPicture = QTransform::fromTranslate(-area.x(), -area.y());
  {
    QPainter painter(&picture);
    painter.setTransform(brushToPixels * toPicture);
    painter.fillRect(painter.transform().inverted().mapRect(QRectF(picture.rect())), brush);
  }
  const QTransform shift = QTransform::fromTranslate(m_shift, m_shift);
  KeepCovered(picture, path, m_toPixels * shift * toPicture);
  m_painter.setTransform(m_device.pixelsToPainter);
  m_painter.drawImage(area.topLeft(), picture);
  ApplyTransform();
  return true;
}

bool Canvas::FillDense(const VectorPath& path, const QBrush& brush) {
  return FillDense(path, brush, m_toPixels * QTransform::fromTranslate(m_shift, m_shift));
}

void Canvas::FillArea(const VectorPath& path, const Brush& brush) {
  if (const auto* solid = std::get_if<SolidBrush>(&brush)) {
    const QBrush plain(ToQColor(solid->color));
    if (FillDense(path, plain)) return;
    PaintInTiles(path, 0,
                 [&](const VectorPath& part) { m_painter.fillPath(PathToFill(part, *this), plain); });
  } else if (const auto* linear = std::get_if<LinearGradientBrush>(&brush))
    FillArea(path, *linear);
  else if (const auto* texture = std::get_if<TextureBrush>(&brush)) {
    const QBrush tiles = ToPainterBrush(
        *texture, m_pictureScale * std::sqrt(std::abs(texture->transform.determinant())), m_painter);
    if (!FillDense(path, tiles)) m_painter.fillPath(PathToFill(path, *this), tiles);
  } else if (const auto* hatch = std::get_if<HatchBrush>(&brush))
    FillArea(path, *hatch);
  else
    FillArea(path, std::get<PathGradientBrush>(brush));
}

void Canvas::FillArea(const VectorPath& path, const LinearGradientBrush& brush) {
  const QBrush gradient = ToPainterBrush(brush, path.Bounds(), m_pictureScale);
  // The toolkit's PDF loses what a gradient lets through, so there it becomes a picture.
  if (!m_device.isVector || IsRecorded(m_painter) || gradient.isOpaque()) {
    if (FillDense(path, gradient)) return;
    PaintInTiles(path, 0,
                 [&](const VectorPath& part) { m_painter.fillPath(PathToFill(part, *this), gradient); });
    return;
  }
  const QRect area = PixelsOf(path);
  QImage picture(area.size(), QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return;
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setTransform(m_toPixels * QTransform::fromTranslate(-area.x(), -area.y()));
  painter.fillRect(painter.transform().inverted().mapRect(QRectF(picture.rect())), gradient);
  painter.end();
  QBrush pixels(picture);
  pixels.setTransform(QTransform::fromTranslate(area.x(), area.y()));
  FillWithPixels(path, pixels);
}

QRect Canvas::PixelsOf(const VectorPath& path) const {
  const QRectF bounds = m_toPixels.mapRect(ToQRectF(path.Bounds())).adjusted(-1, -1, 1, 1);
  return (bounds & m_toPixels.mapRect(ToQRectF(m_visible))).toAlignedRect();
}

void Canvas::FillWithPixels(const VectorPath& path, const QBrush& pixels) {
  if (FillDense(path, pixels, {})) return;
  const QTransform shift = QTransform::fromTranslate(m_shift, m_shift);
  m_painter.setRenderHint(QPainter::LosslessImageRendering);
  m_painter.setTransform(m_device.pixelsToPainter);
  m_painter.fillPath((m_toPixels * shift).map(PathToFill(path, *this)), pixels);
  ApplyTransform();
}

void Canvas::FillArea(const VectorPath& path, const HatchBrush& brush) {
  if (IsRecorded(m_painter)) {
    const VectorPath dots = HatchDots(brush, path);
    if (!dots.IsEmpty()) {
      Fill(path, SolidBrush{brush.background});
      Fill(dots, SolidBrush{brush.foreground});
      return;
    }
  }
  // On vector devices a dot is a page unit; with more pixels it stays sharp when a viewer smooths them.
  const int dotSize = m_device.isVector ? 8 : 1;
  const QImage tile = HatchTile(brush, dotSize);
  if (tile.isNull()) return;
  QBrush pixels(tile);
  // The pattern hangs on the page's origin, so that it moves with the page and tiles match.
  const QPointF origin = m_device.baseToPixels.map(QPointF());
  const double dot = m_device.pixelsPerUnit / dotSize;
  pixels.setTransform(QTransform::fromScale(dot, dot) *
                      QTransform::fromTranslate(std::floor(origin.x() + 0.5), std::floor(origin.y() + 0.5)));
  FillWithPixels(path, pixels);
}

void Canvas::FillArea(const VectorPath& path, const PathGradientBrush& brush) {
  // Beyond its outline the gradient paints nothing.
  const bool fillsItself = path == brush.outline && brush.transform.isIdentity();
  const bool isOnScreen = !m_device.isVector && fillsItself;
  if (const std::optional<QBrush> radial = isOnScreen ? ToPainterBrush(brush) : std::nullopt) {
    if (!FillDense(path, *radial)) m_painter.fillPath(PathToFill(path, *this), *radial);
    return;
  }
  const QRect area = PixelsOf(path);
  const QImage picture = PathGradientPicture(brush, m_toPixels, area);
  if (picture.isNull()) return;
  QBrush pixels(picture);
  pixels.setTransform(QTransform::fromTranslate(area.x(), area.y()));
  if (fillsItself || m_shift != 0) return FillWithPixels(path, pixels);
  const CanvasState state(*this);
  VectorPath outline = brush.outline;
  outline.Transform(brush.transform);
  Clip(outline, ClipMode::Intersect);
  FillWithPixels(path, pixels);
}

// Pixels have their middles at halves: a line on a whole coordinate, as wide as an odd number of pixels,
// would smear over one row more than it has.
double Canvas::StrokeShift(float width) const {
  if (m_device.isVector) return 0;
  return (std::lround(width * m_scale) % 2 != 0 ? 0.5 : 0) - m_gone;
}

void Canvas::Stroke(const VectorPath& whole, const Pen& pen) {
  if (!(pen.width >= 0)) return;
  // Lines thinner than a pixel would fade. Paper, PDF and drawings have none.
  const bool isRecorded = IsRecorded(m_painter);
  const float width = m_device.isVector && pen.width > 0 ? pen.width : std::max(pen.width, 1 / m_scale);
  const float reach = ReachOf(pen, width);
  if (!IsVisible(whole, reach)) return;
  constexpr int kManyPoints = 1000;
  const bool isSolid = pen.dashes.empty() && !pen.inset && std::holds_alternative<SolidBrush>(pen.brush);
  const bool isLong = !m_device.isVector && isSolid && whole.PointCount() > kManyPoints;
  const float around = reach + 2 / m_scale;
  const VectorPath pieces = isLong ? PiecesIn(m_visible.Inflated(around, around), whole) : VectorPath();
  const VectorPath& path = isLong ? pieces : whole;
  if (path.IsEmpty()) return;
  m_shift = StrokeShift(width);
  if (m_shift != 0) ApplyTransform();
  const bool isLeftOut = !m_device.isVector && (IsDenseStroke(path, width, m_visible, m_pictureScale) ||
                                                ReachesFar(path, reach, *this));
  const bool isPlain = (IsPlain(path, pen) && !isLeftOut) || (isRecorded && IsPlainDashed(path, pen));
  if (isPlain && !HasCutTip(path, pen, !m_device.isVector)) {
    QPen line = ToPainterPen(pen, WithoutRounding(width, m_painter.deviceTransform()), m_device.isVector);
    SetDashes(line, pen, std::max(pen.width, 1 / m_scale));
    PaintInTiles(path, ReachOf(pen, width, path),
                 [&](const VectorPath& part) { m_painter.strokePath(part.ToPainterPath(), line); });
  } else {
    Pen visible = pen;
    visible.width = width;
    // The shift goes along the line too, where dashes shall begin and end between pixels.
    visible.dashOffset += static_cast<float>(m_shift) / (width * m_pictureScale);
    const float scale = m_device.isVector ? 4 * m_pictureScale : m_pictureScale;
    // Gradients spread over all of the line.
    const bool isWhole = !std::holds_alternative<SolidBrush>(pen.brush);
    FillArea(isWhole ? StrokeOutline(path, visible, scale)
                     : StrokeOutlineInSight(path, visible, scale, m_visible.Inflated(reach, reach)),
             pen.brush);
  }
  if (m_shift == 0) return;
  m_shift = 0;
  ApplyTransform();
}

void Canvas::Draw(const Picture& picture, const RectF& box, const RectF& part, float opacity) {
  if (picture.IsNull() || box.IsEmpty() || m_visible.IsEmpty()) return;
  const RectF source =
      part.IsEmpty() ? RectF{0, 0, static_cast<float>(picture.Width()), static_cast<float>(picture.Height())}
                     : part;
  const double scale = std::max(box.width / source.width, box.height / source.height) * m_pictureScale;
  const QImage pixels = PixelsFor(m_painter, picture, scale);
  const double across = static_cast<double>(pixels.width()) / picture.Width();
  const double down = static_cast<double>(pixels.height()) / picture.Height();
  const double former = m_painter.opacity();
  m_painter.setOpacity(former * opacity);
  m_painter.drawImage(
      ToQRectF(box), pixels,
      QRectF(source.x * across, source.y * down, source.width * across, source.height * down));
  m_painter.setOpacity(former);
}

void Canvas::Draw(const Metafile& drawing, const RectF& box) {
  if (!m_visible.IsEmpty()) drawing.Paint(m_painter, ToQRectF(box));
}
