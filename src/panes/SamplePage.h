#pragma once

#include <QRectF>

#include "document/Page.h"
#include "objects/shape/DrawObject.h"

class QPainter;

// A page with one filled shape, selected, for previews: what a pane does to it is what Apply does on the page
// of the user.
//
//   SamplePage sample(box, 0.5f);
//   ApplyBevelEffect(sample.page, settings);
//   sample.Paint(painter);
class SamplePage {
public:
  // `scale` is pixels a page unit, `share` the part of the box that the shape takes up.
  SamplePage(const QRectF& box, float scale, float share = 0.7f, const ShapeIdentity& identity = {});

  void Paint(QPainter& painter) const;

  Page page;

private:
  QRectF m_box;
  float m_scale;
};
