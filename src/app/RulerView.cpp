#include "app/RulerView.h"

#include <QPaintEvent>
#include <QPainter>

#include "platform/TypedNumber.h"

namespace {

struct RulerUnit {
  int labelDistance;  // about so many pixels, at every zoom
  // Parts of it that have ticks, and where those begin.
  int middleParts;
  int smallParts;
  int middleTop;
  int smallTop;
};
constexpr std::array<RulerUnit, 5> kUnits{{
    {100, 10, 20, 11, 13},
    {70, 2, 10, 11, 13},
    {70, 2, 10, 11, 13},
    {96, 2, 8, 11, 13},
    {380, 2, 10, 10, 12},
}};

// The round number whose length comes nearest to the distance that is wanted.
double LabelStep(double wanted) {
  const double power = std::pow(10, std::floor(std::log10(wanted)));
  double nearest = power;
  for (const double round : {2.0, 2.5, 4.0, 5.0, 10.0})
    if (std::abs(round * power - wanted) < std::abs(nearest - wanted)) nearest = round * power;
  return nearest;
}

}  // namespace

CRulerView::CRulerView(const CKaliqView& view, Qt::Orientation orientation)
    : m_view(view), m_orientation(orientation) {
  setAttribute(Qt::WA_OpaquePaintEvent);
  if (IsHorizontal())
    setFixedHeight(kThickness);
  else
    setFixedWidth(kThickness);
  connect(&view, &CKaliqView::PlaceChanged, this, qOverload<>(&QWidget::update));
  connect(&view, &CKaliqView::MouseMoved, this, &CRulerView::MoveCursorMark);
}

int CRulerView::MarkAt(PointF page) const {
  const QPoint at =
      m_view.viewport()->mapTo(window(), m_view.ToDevice(page).toPoint()) - mapTo(window(), QPoint());
  return IsHorizontal() ? at.x() : at.y();
}

QRect CRulerView::Line(int place) const {
  return IsHorizontal() ? QRect(place, 0, 1, height()) : QRect(0, place, width(), 1);
}

void CRulerView::MoveCursorMark(PointF at) {
  const int before = std::exchange(m_mark, MarkAt(at));
  if (m_mark == before) return;
  update(Line(before));
  update(Line(m_mark));
}

CRulerView::Place CRulerView::CurrentPlace() const {
  return {static_cast<double>(MarkAt({0, 0})),
          m_view.Zoom(),
          Measure::Current(),
          size(),
          palette().cacheKey(),
          devicePixelRatioF()};
}

void CRulerView::DrawTicks() {
  m_picture = QPixmap((QSizeF(size()) * m_shown.ratio).toSize());
  m_picture.setDevicePixelRatio(m_shown.ratio);
  m_picture.fill(palette().window().color());
  QPainter painter(&m_picture);
  QFont small = font();
  small.setPixelSize(9);
  painter.setFont(small);
  QColor ink = palette().windowText().color();
  ink.setAlpha(190);
  painter.setPen(ink);

  const RulerUnit& unit = kUnits[static_cast<size_t>(m_shown.measure.unit)];
  const int length = IsHorizontal() ? width() : height();
  const double unitLength = m_shown.zoom / m_shown.measure.LengthOf(1);
  const double step = LabelStep(unit.labelDistance / unitLength);
  const auto tick = [&](int place, int top) {
    const QRect line =
        IsHorizontal() ? QRect(place, top, 1, kThickness - top) : QRect(top, place, kThickness - top, 1);
    painter.fillRect(line, ink);
  };
  const auto forEach = [&](int parts, auto draw) {
    const double distance = step * unitLength / parts;
    const int first = static_cast<int>(std::floor(-m_shown.origin / distance));
    const int last = static_cast<int>(std::ceil((length - m_shown.origin) / distance)) + 1;
    for (int i = first; i <= last; ++i) draw(i, qRound(m_shown.origin + i * distance));
  };
  forEach(unit.smallParts, [&](int, int place) { tick(place, unit.smallTop); });
  forEach(unit.middleParts, [&](int, int place) { tick(place, unit.middleTop); });
  forEach(1, [&](int i, int place) {
    tick(place, 0);
    // As many decimals as the labels need to be told apart.
    const QString label = ShortNumberText(i * step, 6);
    painter.save();
    painter.translate(IsHorizontal() ? QPoint(place, 0) : QPoint(0, place));
    if (!IsHorizontal()) painter.rotate(-90);
    // The text ends at its tick.
    painter.drawText(QRect(IsHorizontal() ? -60 : 2, 0, 58, 11),
                     IsHorizontal() ? Qt::AlignRight : Qt::AlignLeft, label);
    painter.restore();
  });
}

void CRulerView::paintEvent(QPaintEvent* event) {
  if (const Place place = CurrentPlace(); place != m_shown) {
    m_shown = place;
    DrawTicks();
  }
  QPainter painter(this);
  painter.setClipRegion(event->region());
  painter.drawPixmap(0, 0, m_picture);
  painter.fillRect(Line(m_mark), palette().highlight());
}
