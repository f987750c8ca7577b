#pragma once

#include <functional>
#include <optional>

#include <QPaintDevice>
#include <QPaintEngine>
#include <QPainterPath>

#include "platform/PaintRecorder.h"

// What files of drawings have in common: they take down what is painted, in page units.

class RecordingDevice : public QPaintDevice, public PaintRecorder {
protected:
  int metric(PaintDeviceMetric metric) const override;
};

// Keeps transform, pens and clip, and brings everything to paths and pictures.
class RecordingEngine : public QPaintEngine {
public:
  RecordingEngine() : QPaintEngine(AllFeatures) {}

  bool begin(QPaintDevice*) override { return true; }
  bool end() override { return true; }
  Type type() const override { return User; }
  void updateState(const QPaintEngineState& state) override;
  void drawPolygon(const QPointF* points, int count, PolygonDrawMode mode) override;
  void drawPixmap(const QRectF& box, const QPixmap& pixmap, const QRectF& part) override;

protected:
  virtual void ClipChanged() = 0;
  bool IsClippedAway() const { return m_clip && m_clip->isEmpty(); }
  // Whether filling the path leaves anything to see.
  bool Shows(const QPainterPath& path, const QBrush& brush) const;

  // Stands for what the format lacks. Null where there is nothing to see.
  struct Substitute {
    QImage picture;
    QRectF box;  // on the page
  };
  Substitute PaintSubstitute(QRectF area, double opacity, double dotsPerInch,
                             const std::function<void(QPainter&)>& paint) const;

  QTransform m_toPage;
  QPen m_pen;
  QBrush m_brush;
  double m_opacity = 1;
  // Photos need not be kept to the last bit.
  bool m_mayLoseDetail = false;
  // On the page.
  std::optional<QPainterPath> m_clip;

private:
  void TakeClip(const QPainterPath& path, Qt::ClipOperation operation);
};
