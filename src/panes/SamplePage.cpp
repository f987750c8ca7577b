#include "panes/SamplePage.h"

#include <QPainter>

#include "controls/SamplePicture.h"
#include "document/EditStep.h"

SamplePage::SamplePage(const QRectF& box, float scale, float share, const ShapeIdentity& identity)
    : m_box(box), m_scale(scale) {
  const auto width = static_cast<float>(box.width()) / scale,
             height = static_cast<float>(box.height()) / scale;
  const RectF frame =
      RectF{0, 0, width, height}.Inflated(-width * (1 - share) / 2, -height * (1 - share) / 2);
  auto shape = std::make_unique<CDrawObject>(identity, Truncate(frame));
  shape->m_fillOn = true;
  shape->m_fillKind = FillKind::Solid;
  shape->m_fillColor = MakeColorRef(120, 170, 220);
  shape->m_outlineColor = MakeColorRef(60, 90, 130);
  EditStep step(page);
  step.Select(step.Add(std::move(shape)).m_id);
  step.Commit();
}

void SamplePage::Paint(QPainter& painter) const {
  const QSize pixels = (m_box.size() * painter.device()->devicePixelRatioF()).toSize();
  const RectF shown{0, 0, static_cast<float>(m_box.width()) / m_scale,
                    static_cast<float>(m_box.height()) / m_scale};
  const QImage picture = PaintSamplePicture(pixels, shown, Qt::transparent, [&](Canvas& canvas) {
    for (const ObjectPtr& object : page.State().Objects()) object->Draw(canvas, page.State());
  });
  painter.drawImage(m_box, picture);
}
