#pragma once

#include <functional>

#include "controls/ButtonQx.h"

// A button whose picture is painted anew each time, on a page's white, whatever the window's look.
class SampleButton final : public CButtonQx {
  Q_OBJECT

public:
  using Paint = std::function<void(QPainter& painter, const QRectF& box)>;

  SampleButton(QSize pictureSize, Paint paint);
  QSize sizeHint() const override;

protected:
  void paintEvent(QPaintEvent* event) override;

private:
  Paint m_paint;
};
