#include "platform/RecordingPaint.h"

#include <cmath>

#include <QPainter>

namespace {

constexpr int kPixelsPerInch = 96;

}  // namespace

int RecordingDevice::metric(PaintDeviceMetric metric) const {
  switch (metric) {
    case PdmDpiX:
    case PdmDpiY:
    case PdmPhysicalDpiX:
    case PdmPhysicalDpiY:
      return kPixelsPerInch;
    case PdmDepth:
      return 32;
    case PdmNumColors:
      return 1 << 24;
    case PdmDevicePixelRatio:
      return 1;
    case PdmDevicePixelRatioScaled:
      return static_cast<int>(devicePixelRatioFScale());
    default:
      return 0;  // as large as what is painted
  }
}

void RecordingEngine::updateState(const QPaintEngineState& state) {
  const DirtyFlags changed = state.state();
  m_toPage = state.transform();
  m_pen = state.pen();
  m_brush = state.brush();
  m_opacity = state.opacity();
  m_mayLoseDetail = !(state.renderHints() & QPainter::LosslessImageRendering);
  if (changed & DirtyClipPath) TakeClip(state.clipPath(), state.clipOperation());
  if (changed & DirtyClipRegion) {
    QPainterPath region;
    region.addRegion(state.clipRegion());
    TakeClip(region, state.clipOperation());
  }
  if (changed & DirtyClipEnabled && !state.isClipEnabled()) TakeClip({}, Qt::NoClip);
}

void RecordingEngine::TakeClip(const QPainterPath& path, Qt::ClipOperation operation) {
  const bool joins = operation == Qt::IntersectClip && m_clip;
  const QPainterPath onPage = m_toPage.map(path);
  if (operation == Qt::NoClip)
    m_clip.reset();
  else
    m_clip = joins ? m_clip->intersected(onPage) : onPage;
  ClipChanged();
}

void RecordingEngine::drawPolygon(const QPointF* points, int count, PolygonDrawMode mode) {
  QPainterPath path(points[0]);
  for (int i = 1; i < count; ++i) path.lineTo(points[i]);
  if (mode != PolylineMode) path.closeSubpath();
  path.setFillRule(mode == WindingMode ? Qt::WindingFill : Qt::OddEvenFill);
  drawPath(path);
}

void RecordingEngine::drawPixmap(const QRectF& box, const QPixmap& pixmap, const QRectF& part) {
  drawImage(box, pixmap.toImage(), part, Qt::AutoColor);
}

bool RecordingEngine::Shows(const QPainterPath& path, const QBrush& brush) const {
  const bool isInvisible = brush.style() == Qt::SolidPattern && brush.color().alpha() == 0;
  return !path.isEmpty() && !isInvisible && !IsClippedAway();
}

RecordingEngine::Substitute RecordingEngine::PaintSubstitute(
    QRectF area, double opacity, double dotsPerInch, const std::function<void(QPainter&)>& paint) const {
  constexpr double kMostPixels = 4'000'000;
  if (m_clip) area &= m_clip->boundingRect();
  if (area.isEmpty()) return {};
  const double scale =
      std::min(dotsPerInch / kPixelsPerInch, std::sqrt(kMostPixels / (area.width() * area.height())));
  const QSize size(static_cast<int>(std::ceil(area.width() * scale)),
                   static_cast<int>(std::ceil(area.height() * scale)));
  QImage picture(size, QImage::Format_ARGB32_Premultiplied);
  if (picture.isNull()) return {};
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
  painter.setOpacity(opacity);
  painter.setTransform(m_toPage * QTransform::fromTranslate(-area.left(), -area.top()) *
                       QTransform::fromScale(scale, scale));
  paint(painter);
  painter.end();
  return {picture, {area.topLeft(), QSizeF(size) / scale}};
}
