#include "app/RulerView.h"

#include <QPaintEvent>
#include <QPainter>

#include "platform/Settings.h"

namespace {

// Ticks stand on the same places at every zoom; what changes is the number beside the labelled ones. Lengths
// are pixels.
struct RulerUnit {
  int labelled;
  int middle;
  int small;
  int middleTop;
  int smallTop;
  double length;  // page units
};
constexpr std::array<RulerUnit, 5> kUnits{{
    {100, 10, 5, 11, 13, 1},
    {70, 35, 7, 11, 13, kUnitsPerInch / 25.4},
    {70, 35, 7, 11, 13, kUnitsPerInch / 2.54},
    {96, 48, 12, 11, 13, kUnitsPerInch},
    {380, 190, 38, 10, 12, kUnitsPerInch / 0.0254},
}};

// Up to two decimals, none that say nothing.
QString Label(double value) {
  QString text = QString::number(value, 'f', 2);
  while (text.endsWith(u'0')) text.chop(1);
  if (text.endsWith(u'.')) text.chop(1);
  return text == QLatin1String("-0") ? QStringLiteral("0") : text;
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
          static_cast<int>(CurrentSettings().rulerUnit),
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

  const RulerUnit& unit = kUnits[static_cast<size_t>(m_shown.unit)];
  const int length = IsHorizontal() ? width() : height(), origin = qRound(m_shown.origin);
  const auto tick = [&](int place, int top) {
    const QRect line =
        IsHorizontal() ? QRect(place, top, 1, kThickness - top) : QRect(top, place, kThickness - top, 1);
    painter.fillRect(line, ink);
  };
  const auto forEach = [&](int step, auto draw) {
    const int first = static_cast<int>(std::floor(-origin / static_cast<double>(step)));
    for (int i = first; origin + i * step < length + unit.labelled; ++i) draw(i, origin + i * step);
  };
  forEach(unit.small, [&](int, int place) { tick(place, unit.smallTop); });
  forEach(unit.middle, [&](int, int place) { tick(place, unit.middleTop); });
  forEach(unit.labelled, [&](int i, int place) {
    tick(place, 0);
    const QString label = Label(i * unit.labelled / m_shown.zoom / unit.length);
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
