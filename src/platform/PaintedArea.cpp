/*
 * Finds the area a drawing covers by letting it paint on a device that keeps outlines instead of
 * pixels. The engine maps each fill, stroke and picture to the page, cuts it to the clip and adds
 * it to a list, which is united into one path once the painter has ended.
 */
#include "platform/PaintedArea.h"

#include <QPainter>

#include "platform/Canvas.h"
#include "platform/PathBooleans.h"
#include "platform/RecordingPaint.h"

namespace {

class AreaEngine : public RecordingEngine {
public:
  std::vector<VectorPath> areas;

  void drawPath(const QPainterPath& path) override {
    if (m_brush.style() != Qt::NoBrush) Add(path, m_brush);
    if (m_pen.style() != Qt::NoPen) Add(QPainterPathStroker(m_pen).createStroke(path), m_pen.brush());
  }
  // Any opaque brush would do: the whole box counts, whatever the picture's own transparency.
  void drawImage(const QRectF& box, const QImage&, const QRectF&, Qt::ImageConversionFlags) override {
    QPainterPath path;
    path.addRect(box);
    Add(path, Qt::black);
  }

protected:
  void ClipChanged() override {}

private:
  void Add(const QPainterPath& path, const QBrush& brush) {
    if (!Shows(path, brush)) return;
    const QPainterPath onPage = m_toPage.map(path);
    areas.push_back(VectorPath::FromPainterPath(m_clip ? onPage.intersected(*m_clip) : onPage));
  }
};

class AreaDevice : public RecordingDevice {
public:
  QPaintEngine* paintEngine() const override { return &m_engine; }
  const std::vector<VectorPath>& Areas() const { return m_engine.areas; }

private:
  // Mutable because paintEngine() is const but has to hand out an engine that can be changed.
  mutable AreaEngine m_engine;
};

}  // namespace

VectorPath PaintedArea(const std::function<void(Canvas&)>& paint) {
  AreaDevice device;
  QPainter painter(&device);
  Canvas canvas(painter);
  paint(canvas);
  painter.end();
  return UnitePaths(device.Areas());
}
