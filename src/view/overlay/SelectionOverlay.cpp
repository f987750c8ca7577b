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

std::optional<PlaceOnPage> FrameOfSeveral(const Page& page) {
  // Asked at every move of the mouse.
  static struct {
    std::weak_ptr<const PageState> page;
    QSet<ObjectId> selected;
    std::optional<PlaceOnPage> frame;
  } known;
  if (IsOneThingSelected(page)) return {};
  if (known.page.lock() == page.SharedState() && known.selected == page.Selected().ids) return known.frame;
  known = {page.SharedState(), page.Selected().ids, {}};
  std::vector<ObjectPtr> sized;
  const auto isEditable = [&](const ObjectPtr& object) { return page.State().IsEditable(*object); };
  for (const std::vector<ObjectPtr>& members : ByGroups(WithGroups(page.State(), page.SelectedObjects())))
    if (std::ranges::all_of(members, isEditable)) sized.insert(sized.end(), members.begin(), members.end());
  if (!sized.empty() && (sized.size() > 1 || IsHeldByFrame(*sized.front()))) known.frame = PlaceOf(sized);
  return known.frame;
}

namespace {

QPolygonF InWindow(const CKaliqView& view, const PlaceOnPage& place) {
  const auto [left, top, right, bottom] = place.frame;
  QPolygonF frame;
  for (const Point corner : {Point{left, top}, {right, top}, {right, bottom}, {left, bottom}})
    frame += view.ToDevice(Mapped(place.toPage, ToFloat(corner)));
  return frame;
}

// A thin frame round each, and handles round all of them. The one that others go by has a white frame.
void PaintSeveral(QPainter& painter, const CKaliqView& view, const std::vector<ObjectPtr>& selected) {
  const Page& page = view.ActivePage();
  const QRectF window = QRectF(view.viewport()->rect()).adjusted(-2, -2, 2, 2);
  const QPen pen(QColor::fromRgba(0xFF0094D2), 1);
  painter.save();
  painter.setBrush(Qt::NoBrush);
  painter.setPen(pen);
  QPolygonF leading;
  for (const std::vector<ObjectPtr>& members : ByGroups(selected)) {
    const QPolygonF frame = InWindow(view, PlaceOf(members));
    // Lines have no area.
    if (!frame.boundingRect().adjusted(-1, -1, 1, 1).intersects(window)) continue;
    painter.drawPolygon(frame);
    const auto leads = [&](const ObjectPtr& member) { return member->m_id == page.Selected().current; };
    if (std::ranges::any_of(members, leads)) leading = frame;
  }
  for (const QPen& line : {QPen(pen.color(), 3), QPen(Qt::white, 1)}) {
    painter.setPen(line);
    painter.drawPolygon(leading);
  }
  painter.restore();
  if (const std::optional<PlaceOnPage> frame = FrameOfSeveral(page)) {
    CMyRectTracker tracker(view);
    tracker.SetPlace(*frame);
    tracker.DrawHandles(painter);
  }
}

void PaintMarks(QPainter& painter, const CKaliqView& view) {
  const Page& page = view.ActivePage();
  std::vector<ObjectPtr> selected = WithGroups(page.State(), page.SelectedObjects());
  std::erase_if(selected, [&](const ObjectPtr& object) { return !page.State().IsVisible(*object); });
  if (selected.empty()) return;
  if (!IsOneThingSelected(page)) return PaintSeveral(painter, view, selected);
  const CDiagramObject& object = *selected.front();
  if (!IsHeldByFrame(object))
    return PaintConnectorHandles(painter, view, static_cast<const CConnector&>(object));
  CMyRectTracker tracker(view, LookFor(object));
  tracker.SetPlace(PlaceOf(selected));
  tracker.DrawHandles(painter);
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
