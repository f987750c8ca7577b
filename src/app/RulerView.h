#pragma once

#include <QPixmap>
#include <QWidget>

#include "platform/Measure.h"
#include "view/KaliqView.h"

// The ruler along the top or the left side of the pages, counting from the page's edge, with a mark where the
// mouse is. The ticks are kept as a picture, so that moving the mouse draws two lines.
class CRulerView final : public QWidget {
  Q_OBJECT

public:
  static constexpr int kThickness = 16;

  CRulerView(const CKaliqView& view, Qt::Orientation orientation);

protected:
  void paintEvent(QPaintEvent* event) override;

private:
  // All that the picture shows.
  struct Place {
    double origin = 0;  // of the page on the ruler
    double zoom = 1;
    Measure measure;
    QSize size;
    qint64 palette = 0;
    double ratio = 1;

    bool operator==(const Place&) const = default;
  };

  bool IsHorizontal() const { return m_orientation == Qt::Horizontal; }
  int MarkAt(PointF page) const;
  QRect Line(int place) const;
  void MoveCursorMark(PointF at);
  Place CurrentPlace() const;
  void DrawTicks();

  const CKaliqView& m_view;
  const Qt::Orientation m_orientation;
  int m_mark = -1;
  Place m_shown;
  QPixmap m_picture;
};
