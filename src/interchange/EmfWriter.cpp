#include "interchange/EmfWriter.h"

#include <cmath>

#include <QPaintEngine>
#include <QPainter>

#include "interchange/EmfRecords.h"

namespace {

constexpr int kPixelsPerInch = 96;
// Of pictures that stand for what the format lacks: as fine as on paper, unless they grow too large.
constexpr double kFinest = 300.0 / kPixelsPerInch;
constexpr double kMostPixels = 4'000'000;

bool IsOpaque(const QBrush& brush) {
  return brush.style() == Qt::SolidPattern && brush.color().alpha() == 255;
}

}  // namespace

class EmfPaintEngine final : public QPaintEngine {
public:
  EmfPaintEngine() : QPaintEngine(AllFeatures) {}

  bool begin(QPaintDevice*) override { return true; }
  bool end() override { return true; }
  Type type() const override { return User; }
  QByteArray File() const { return m_records.Finish(); }

  void updateState(const QPaintEngineState& state) override {
    const DirtyFlags changed = state.state();
    m_toPage = state.transform();
    m_pen = state.pen();
    m_brush = state.brush();
    m_opacity = state.opacity();
    if (changed & DirtyClipPath) TakeClip(state.clipPath(), state.clipOperation());
    if (changed & DirtyClipRegion) {
      QPainterPath region;
      region.addRegion(state.clipRegion());
      TakeClip(region, state.clipOperation());
    }
    if (changed & DirtyClipEnabled && !state.isClipEnabled()) TakeClip({}, Qt::NoClip);
  }

  void drawPath(const QPainterPath& path) override {
    if (m_brush.style() != Qt::NoBrush) Fill(path, m_brush);
    if (m_pen.style() == Qt::NoPen) return;
    if (IsOpaque(m_pen.brush()) && m_pen.style() == Qt::SolidLine && m_opacity >= 1 && !IsClippedAway()) {
      QPen pen = m_pen;
      pen.setWidthF(m_pen.widthF() * std::sqrt(std::abs(m_toPage.determinant())));
      m_records.Stroke(m_toPage.map(path), pen);
    } else {
      Fill(QPainterPathStroker(m_pen).createStroke(path), m_pen.brush());
    }
  }

  void drawPolygon(const QPointF* points, int count, PolygonDrawMode mode) override {
    QPainterPath path(points[0]);
    for (int i = 1; i < count; ++i) path.lineTo(points[i]);
    if (mode != PolylineMode) path.closeSubpath();
    path.setFillRule(mode == WindingMode ? Qt::WindingFill : Qt::OddEvenFill);
    drawPath(path);
  }

  void drawImage(const QRectF& box, const QImage& image, const QRectF& part,
                 Qt::ImageConversionFlags) override {
    if (IsClippedAway()) return;
    if (m_toPage.type() <= QTransform::TxScale && m_opacity >= 1 && m_toPage.m11() > 0 &&
        m_toPage.m22() > 0) {
      const QRect pixels = part.toAlignedRect();
      m_records.Draw(pixels == image.rect() ? image : image.copy(pixels), m_toPage.mapRect(box));
      return;
    }
    DrawAsPicture(m_toPage.mapRect(box), [&](QPainter& painter) { painter.drawImage(box, image, part); });
  }

  void drawPixmap(const QRectF& box, const QPixmap& pixmap, const QRectF& part) override {
    drawImage(box, pixmap.toImage(), part, Qt::AutoColor);
  }

private:
  void TakeClip(const QPainterPath& path, Qt::ClipOperation operation) {
    const bool joins = operation == Qt::IntersectClip && m_clip;
    const QPainterPath onPage = m_toPage.map(path);
    if (operation == Qt::NoClip)
      m_clip.reset();
    else
      m_clip = joins ? m_clip->intersected(onPage) : onPage;
    m_records.Clip(m_clip ? &*m_clip : nullptr);
  }
  bool IsClippedAway() const { return m_clip && m_clip->isEmpty(); }

  void Fill(const QPainterPath& path, const QBrush& brush) {
    const bool isInvisible = brush.style() == Qt::SolidPattern && brush.color().alpha() == 0;
    if (path.isEmpty() || isInvisible || IsClippedAway()) return;
    const QPainterPath onPage = m_toPage.map(path);
    if (IsOpaque(brush) && m_opacity >= 1)
      m_records.Fill(onPage, brush.color().rgb());
    else
      DrawAsPicture(onPage.boundingRect(), [&](QPainter& painter) { painter.fillPath(path, brush); });
  }

  template <class Paint>
  void DrawAsPicture(QRectF area, Paint paint) {
    if (m_clip) area &= m_clip->boundingRect();
    if (area.isEmpty()) return;
    const double scale = std::min(kFinest, std::sqrt(kMostPixels / (area.width() * area.height())));
    const QSize size(static_cast<int>(std::ceil(area.width() * scale)),
                     static_cast<int>(std::ceil(area.height() * scale)));
    QImage picture(size, QImage::Format_ARGB32_Premultiplied);
    if (picture.isNull()) return;
    picture.fill(Qt::transparent);
    QPainter painter(&picture);
    painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform);
    painter.setOpacity(m_opacity);
    painter.setTransform(m_toPage * QTransform::fromTranslate(-area.left(), -area.top()) *
                         QTransform::fromScale(scale, scale));
    paint(painter);
    painter.end();
    m_records.Draw(picture, {area.topLeft(), QSizeF(size) / scale});
  }

  EmfRecords m_records;
  QTransform m_toPage;
  QPen m_pen;
  QBrush m_brush;
  double m_opacity = 1;
  // On the page.
  std::optional<QPainterPath> m_clip;
};

EmfWriter::EmfWriter() : m_engine(std::make_unique<EmfPaintEngine>()) {}
EmfWriter::~EmfWriter() = default;

QByteArray EmfWriter::File() const { return m_engine->File(); }
QPaintEngine* EmfWriter::paintEngine() const { return m_engine.get(); }

int EmfWriter::metric(PaintDeviceMetric metric) const {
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
