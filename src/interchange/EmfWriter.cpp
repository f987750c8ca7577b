#include "interchange/EmfWriter.h"

#include <cmath>
#include <optional>

#include <QPainter>

#include "interchange/EmfRecords.h"

namespace {

// Enough for smooth gradients, and few enough for small files.
constexpr double kDotsPerInch = 150;

bool IsOpaque(const QBrush& brush) {
  return brush.style() == Qt::SolidPattern && brush.color().alpha() == 255;
}

QRgb ColourAt(const QGradient& gradient, double place) {
  const QGradientStops stops = gradient.stops();
  if (gradient.spread() == QGradient::RepeatSpread) place -= std::floor(place);
  if (place <= stops.front().first) return stops.front().second.rgb();
  for (qsizetype i = 1; i < stops.size(); ++i) {
    const auto& [from, first] = stops[i - 1];
    const auto& [to, second] = stops[i];
    if (place >= to) continue;
    const double share = (place - from) / (to - from);
    const auto mix = [&](int a, int b) { return static_cast<int>(std::lround(std::lerp(a, b, share))); };
    return qRgb(mix(first.red(), second.red()), mix(first.green(), second.green()),
                mix(first.blue(), second.blue()));
  }
  return stops.back().second.rgb();
}

// Soft shadows and the like come as fine as a printer could want them.
QImage NoFinerThanNeeded(const QImage& picture, const QRectF& box) {
  const QSize needed = (box.size() * kDotsPerInch / kUnitsPerInch).toSize().expandedTo({1, 1});
  const bool isTooFine = picture.hasAlphaChannel() && needed.width() < picture.width();
  return isTooFine ? picture.scaled(needed, Qt::IgnoreAspectRatio, Qt::SmoothTransformation) : picture;
}

// Whether the picture lets nothing through where the shape is.
bool Covers(const QImage& picture, const QImage& shape) {
  constexpr int kTolerance = 8;
  for (int y = 0; y < picture.height(); ++y) {
    const auto* pixels = reinterpret_cast<const QRgb*>(picture.constScanLine(y));
    const auto* full = reinterpret_cast<const QRgb*>(shape.constScanLine(y));
    for (int x = 0; x < picture.width(); ++x)
      if (qAlpha(pixels[x]) < qAlpha(full[x]) - kTolerance) return false;
  }
  return true;
}

// For use under a clip: pixels at its edge have the colour that shows there in part.
QImage WithoutTransparency(const QImage& picture) {
  return picture.convertToFormat(QImage::Format_ARGB32).convertToFormat(QImage::Format_RGB32);
}

}  // namespace

class EmfPaintEngine final : public RecordingEngine {
public:
  QByteArray File(const Rect& frame) const { return m_records.Finish(frame); }

  void drawPath(const QPainterPath& path) override {
    if (m_brush.style() != Qt::NoBrush) Fill(path, m_brush);
    if (m_pen.style() == Qt::NoPen) return;
    const bool isPlain = m_pen.style() == Qt::SolidLine || m_pen.style() == Qt::CustomDashLine;
    if (path.isEmpty()) return;
    if (IsOpaque(m_pen.brush()) && isPlain && m_opacity >= 1 && !IsClippedAway()) {
      QPen pen = m_pen;
      pen.setWidthF(m_pen.widthF() * std::sqrt(std::abs(m_toPage.determinant())));
      m_records.Stroke(m_toPage.map(path), pen);
    } else {
      Fill(QPainterPathStroker(m_pen).createStroke(path), m_pen.brush());
    }
  }

  void drawImage(const QRectF& box, const QImage& image, const QRectF& part,
                 Qt::ImageConversionFlags) override {
    if (IsClippedAway()) return;
    if (m_toPage.type() <= QTransform::TxScale && m_opacity >= 1 && m_toPage.m11() > 0 &&
        m_toPage.m22() > 0) {
      const QRect pixels = part.toAlignedRect();
      const QRectF onPage = m_toPage.mapRect(box);
      m_records.Draw(NoFinerThanNeeded(pixels == image.rect() ? image : image.copy(pixels), onPage), onPage);
      return;
    }
    QPainterPath frame;
    frame.addRect(box);
    DrawAsPicture(frame, [&](QPainter& painter) { painter.drawImage(box, image, part); });
  }

protected:
  void ClipChanged() override { m_records.Clip(m_clip ? &*m_clip : nullptr); }

private:
  void Fill(const QPainterPath& path, const QBrush& brush) {
    if (!Shows(path, brush)) return;
    if (IsOpaque(brush) && m_opacity >= 1)
      m_records.Fill(m_toPage.map(path), brush.color().rgb());
    else if (brush.style() == Qt::LinearGradientPattern && brush.isOpaque() && m_opacity >= 1)
      FillWithBands(m_toPage.map(path), brush);
    else
      DrawAsPicture(path, [&](QPainter& painter) { painter.fillPath(path, brush); });
  }

  // Each band reaches to the gradient's end, so that none leaves a gap to the next.
  void FillWithBands(const QPainterPath& onPage, const QBrush& brush) {
    constexpr int kMostBands = 256;
    const auto& gradient = *static_cast<const QLinearGradient*>(brush.gradient());
    const QPointF axis = gradient.finalStop() - gradient.start();
    // In units of the axis, along it and across.
    const QTransform toPage =
        QTransform(axis.x(), axis.y(), -axis.y(), axis.x(), gradient.start().x(), gradient.start().y()) *
        brush.transform() * m_toPage;
    if (!toPage.isInvertible()) return m_records.Fill(onPage, ColourAt(gradient, 1));
    const QRectF area = toPage.inverted().mapRect(onPage.boundingRect());
    const double length = std::hypot(toPage.m11(), toPage.m12()) * area.width();
    const int count = std::clamp(static_cast<int>(std::ceil(std::min(length, 1e6))), 1, kMostBands);
    m_records.PushClip(onPage);
    std::optional<QRgb> last;
    for (int i = 0; i < count; ++i) {
      const QRgb colour = ColourAt(gradient, area.left() + area.width() * (i + 0.5) / count);
      if (colour == last) continue;
      last = colour;
      QPainterPath band;
      band.addRect(area.adjusted(area.width() * i / count, 0, 0, 0));
      m_records.Fill(toPage.map(band), colour);
    }
    m_records.PopClip();
  }

  void DrawAsPicture(const QPainterPath& shape, const std::function<void(QPainter&)>& paint) {
    const QPainterPath onPage = m_toPage.map(shape);
    const QRectF area = onPage.boundingRect();
    const Substitute substitute = PaintSubstitute(area, m_opacity, kDotsPerInch, paint);
    if (substitute.picture.isNull()) return;
    const Substitute whole = PaintSubstitute(area, 1, kDotsPerInch,
                                             [&](QPainter& painter) { painter.fillPath(shape, Qt::black); });
    // Some programs leave out what lets others through.
    if (!Covers(substitute.picture, whole.picture)) return m_records.Draw(substitute.picture, substitute.box);
    m_records.PushClip(onPage);
    m_records.Draw(WithoutTransparency(substitute.picture), substitute.box);
    m_records.PopClip();
  }

  EmfRecords m_records;
};

EmfWriter::EmfWriter() : m_engine(std::make_unique<EmfPaintEngine>()) {}
EmfWriter::~EmfWriter() = default;

QByteArray EmfWriter::File(const Rect& frame) const { return m_engine->File(frame); }
QPaintEngine* EmfWriter::paintEngine() const { return m_engine.get(); }
