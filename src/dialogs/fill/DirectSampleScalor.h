#pragma once

#include <QWidget>

#include "objects/base/Styles.h"

// The stops of a gradient: a bar of their colours below one marker for each, which can be moved. The first
// one stays at the start.
class CDirectSampleScalor final : public QWidget {
  Q_OBJECT

public:
  explicit CDirectSampleScalor(QWidget* parent = nullptr);

  const GradientStops& Stops() const { return m_stops; }
  void SetStops(const GradientStops& stops);
  // −1 for none.
  int Selected() const { return m_selected; }
  void SetSelectedColor(Argb color);
  QSize sizeHint() const override { return {320, 46}; }

signals:
  void StopSelected(int stop);
  void StopsChanged();

protected:
  void paintEvent(QPaintEvent* event) override;
  void mousePressEvent(QMouseEvent* event) override;
  void mouseMoveEvent(QMouseEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  QRectF Bar() const;
  QPolygonF MarkerOf(int stop) const;
  void MoveSelected(float position);

  GradientStops m_stops;
  int m_selected = -1;
};
