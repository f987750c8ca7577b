#include "view/overlay/SelectionOverlay.h"

#include "objects/connector/Connector.h"
#include "view/KaliqView.h"
#include "view/overlay/ConnectorHandles.h"

CMyRectTracker::Look LookFor(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Table ? CMyRectTracker::Look::Outside
                                                  : CMyRectTracker::Look::Centred;
}

bool IsHeldByFrame(const CDiagramObject& object) {
  return object.m_objectKind != ObjectKind::Connector || object.IsGrouped();
}

namespace {

void PaintMarks(QPainter& painter, const CKaliqView& view) {
  const Page& page = view.ActivePage();
  // Wide enough for handles, and for lines, whose box has no area.
  const QRectF window = QRectF(view.viewport()->rect()).adjusted(-11, -11, 11, 11);
  const QPointF corner = view.ToDevice({});
  const QTransform toWindow =
      QTransform::fromScale(view.Zoom(), view.Zoom()) * QTransform::fromTranslate(corner.x(), corner.y());
  HandlePainter handles(view.viewport()->size());
  std::vector<ObjectPtr> selected = WithGroups(page.State(), page.SelectedObjects());
  std::erase_if(selected, [&](const ObjectPtr& object) { return !page.State().IsVisible(*object); });
  const bool isOne = IsOneThingSelected(page);
  for (const std::vector<ObjectPtr>& members : ByGroups(selected)) {
    const CDiagramObject& object = *members.front();
    const bool leads = !isOne && std::ranges::any_of(members, [&](const ObjectPtr& member) {
      return member->m_id == page.Selected().current;
    });
    if (!IsHeldByFrame(object)) {
      PaintConnectorHandles(painter, view, static_cast<const CConnector&>(object));
      continue;
    }
    const PlaceOnPage place = PlaceOf(members);
    const QRectF box = view.ToDeviceRect(place.frame);
    if (!place.toPage.isIdentity())
      handles.Add(box, LookFor(object), toWindow.inverted() * place.toPage * toWindow, leads);
    else if (box.adjusted(-1, -1, 1, 1).intersects(window))
      handles.Add(box, LookFor(object), {}, leads);
  }
  handles.Draw(painter);
}

// The marks of thousands of objects take long, and whatever is painted in the window asks for them again.
struct KnownMarks {
  std::weak_ptr<const PageState> page;
  QSet<ObjectId> selected;
  ObjectId current;
  QRectF place;  // of a piece of the page in the window
  QImage picture;
};

}  // namespace

void PaintSelection(QPainter& painter, const CKaliqView& view) {
  constexpr qsizetype kFewMarks = 1000;
  const Page& page = view.ActivePage();
  static KnownMarks known;
  if (page.Selected().ids.size() < kFewMarks) {
    known = {};
    return PaintMarks(painter, view);
  }
  const QRectF place = view.ToDeviceRect({0, 0, 1000, 1000});
  const double ratio = view.devicePixelRatioF();
  const QSize size = view.viewport()->size() * ratio;
  if (known.page.lock() != page.SharedState() || known.selected != page.Selected().ids ||
      known.current != page.Selected().current || known.place != place || known.picture.size() != size) {
    known = {page.SharedState(), page.Selected().ids, page.Selected().current, place,
             QImage(size, QImage::Format_ARGB32_Premultiplied)};
    known.picture.setDevicePixelRatio(ratio);
    known.picture.fill(Qt::transparent);
    QPainter marks(&known.picture);
    PaintMarks(marks, view);
  }
  painter.drawImage(0, 0, known.picture);
}

void DrawRubberBand(QPainter& painter, const QRectF& box) {
  // Black dots on white show on every ground.
  for (const QPen& pen : {QPen(Qt::white, 1), QPen(Qt::black, 1, Qt::DotLine)}) {
    painter.setPen(pen);
    painter.setBrush(Qt::NoBrush);
    painter.drawRect(QRect(box.topLeft().toPoint(), box.bottomRight().toPoint()));
  }
}

namespace {

// Pixels of the view.
constexpr double kMarkerDistance = 10;
constexpr double kArcReach = 20;
constexpr double kArcBend = 3;
constexpr double kCentreSize = 10;

// A filled head, four long and three wide, with its tip at the point and its back toward `from`.
void DrawArrowhead(QPainter& painter, QPointF tip, QPointF from) {
  const QLineF back = QLineF(tip, from).unitVector();
  const QPointF along = back.p2() - back.p1(), across(-along.y(), along.x());
  painter.drawPolygon(QPolygonF{tip, tip + along * 4 + across * 1.5, tip + along * 4 - across * 1.5});
}

}  // namespace

void DrawRotationHandles(QPainter& painter, const QRectF& box) {
  const QRectF outer = box.adjusted(-kMarkerDistance, -kMarkerDistance, kMarkerDistance, kMarkerDistance);
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  painter.setPen(QPen(Qt::black, 1));
  for (const QPointF corner : {outer.topLeft(), outer.topRight(), outer.bottomRight(), outer.bottomLeft()}) {
    const QPointF inwards(corner.x() < outer.center().x() ? 1 : -1, corner.y() < outer.center().y() ? 1 : -1);
    const QPointF below = corner + QPointF(0, inwards.y() * kArcReach);
    const QPointF beside = corner + QPointF(inwards.x() * kArcReach, 0);
    const QPointF bend = corner + inwards * kArcBend;
    QPainterPath arc(below);
    arc.cubicTo(bend, bend, beside);
    painter.setBrush(Qt::NoBrush);
    painter.drawPath(arc);
    painter.setBrush(Qt::black);
    DrawArrowhead(painter, below, bend);
    DrawArrowhead(painter, beside, bend);
  }
  painter.setBrush(Qt::NoBrush);
  painter.drawEllipse(outer.center(), kCentreSize / 2, kCentreSize / 2);
  painter.restore();
}

void DrawRubberLine(QPainter& painter, const QPolygonF& line) {
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  for (const QPen& pen : {QPen(Qt::white, 2), QPen(Qt::black, 1, Qt::DashLine)}) {
    painter.setPen(pen);
    painter.drawPolyline(line);
  }
  painter.restore();
}
