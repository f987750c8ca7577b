#include "interchange/EmfWriter.h"

#include <cmath>

#include <QPainter>

#include "interchange/EmfRecords.h"

namespace {

bool IsOpaque(const QBrush& brush) {
  return brush.style() == Qt::SolidPattern && brush.color().alpha() == 255;
}

}  // namespace

class EmfPaintEngine final : public RecordingEngine {
public:
  QByteArray File() const { return m_records.Finish(); }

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

protected:
  void ClipChanged() override { m_records.Clip(m_clip ? &*m_clip : nullptr); }

private:
  void Fill(const QPainterPath& path, const QBrush& brush) {
    if (!Shows(path, brush)) return;
    const QPainterPath onPage = m_toPage.map(path);
    if (IsOpaque(brush) && m_opacity >= 1)
      m_records.Fill(onPage, brush.color().rgb());
    else
      DrawAsPicture(onPage.boundingRect(), [&](QPainter& painter) { painter.fillPath(path, brush); });
  }

  void DrawAsPicture(const QRectF& area, const std::function<void(QPainter&)>& paint) {
    const Substitute substitute = PaintSubstitute(area, m_opacity, paint);
    if (!substitute.picture.isNull()) m_records.Draw(substitute.picture, substitute.box);
  }

  EmfRecords m_records;
};

EmfWriter::EmfWriter() : m_engine(std::make_unique<EmfPaintEngine>()) {}
EmfWriter::~EmfWriter() = default;

QByteArray EmfWriter::File() const { return m_engine->File(); }
QPaintEngine* EmfWriter::paintEngine() const { return m_engine.get(); }
