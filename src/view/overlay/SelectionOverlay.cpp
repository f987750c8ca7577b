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
  std::vector<ObjectPtr> sized = WithGroups(page.State(), page.SelectedObjects());
  // A group is sized as a whole or not at all.
  QSet<QString> held;
  for (const ObjectPtr& object : sized)
    if (object->IsGrouped() && !page.State().IsEditable(*object)) held.insert(object->m_groupName);
  std::erase_if(sized, [&](const ObjectPtr& object) {
    return !page.State().IsEditable(*object) || (object->IsGrouped() && held.contains(object->m_groupName));
  });
  if (!sized.empty() && (sized.size() > 1 || IsHeldByFrame(*sized.front()))) known.frame = PlaceOf(sized);
  return known.frame;
}

namespace {

// The frames of selected things in the window. Most lie upright and are painted all at once.
class Frames {
public:
  explicit Frames(const CKaliqView& view)
      : m_corner(view.ToDevice({})),
        m_zoom(view.Zoom()),
        m_window(QRectF(view.viewport()->rect()).adjusted(-2, -2, 2, 2)) {}

  void Add(const PlaceOnPage& place, bool leads) {
    const auto [left, top, right, bottom] = place.frame;
    const QRectF box(InWindow(ToFloat(Point{left, top})), InWindow(ToFloat(Point{right, bottom})));
    const bool isUpright = place.toPage.isIdentity();
    QPolygonF turned;
    if (!isUpright)
      for (const Point corner : {Point{left, top}, {right, top}, {right, bottom}, {left, bottom}})
        turned += InWindow(Mapped(place.toPage, ToFloat(corner)));
    // Lines have no area.
    if (!(isUpright ? box : turned.boundingRect()).adjusted(-1, -1, 1, 1).intersects(m_window)) return;
    if (isUpright)
      m_upright.push_back(box);
    else
      m_turned.push_back(turned);
    if (leads) m_leading = isUpright ? QPolygonF(box) : turned;
  }
  void Draw(QPainter& painter) const {
    painter.drawRects(m_upright.data(), static_cast<int>(m_upright.size()));
    for (const QPolygonF& frame : m_turned) painter.drawPolygon(frame);
  }
  // Of the one that others go by.
  const QPolygonF& Leading() const { return m_leading; }

private:
  QPointF InWindow(PointF page) const { return m_corner + QPointF(page.x, page.y) * m_zoom; }

  const QPointF m_corner;
  const double m_zoom;
  const QRectF m_window;
  std::vector<QRectF> m_upright;
  std::vector<QPolygonF> m_turned;
  QPolygonF m_leading;
};

Frames FramesOf(const CKaliqView& view, const std::vector<ObjectPtr>& selected) {
  const CDiagramObject* current = view.ActivePage().Current();
  Frames frames(view);
  std::vector<ObjectPtr> grouped;
  for (const ObjectPtr& object : selected) {
    if (object->IsGrouped())
      grouped.push_back(object);
    else
      frames.Add(PlaceOf(*object), object.get() == current);
  }
  for (const std::vector<ObjectPtr>& members : ByGroups(grouped))
    frames.Add(PlaceOf(members), std::ranges::find(members, current, &ObjectPtr::get) != members.end());
  return frames;
}

const QPen kThinFrame(QColor::fromRgba(0xFF0094D2), 1);

// The handles are those of the group.
void PaintPickedMembers(QPainter& painter, const CKaliqView& view) {
  Frames frames(view);
  for (const ObjectPtr& member : view.ActivePage().SelectedObjects()) frames.Add(PlaceOf(*member), false);
  painter.save();
  painter.setBrush(Qt::NoBrush);
  painter.setPen(kThinFrame);
  frames.Draw(painter);
  painter.restore();
}

// A thin frame round each, and handles round all of them. The one that others go by has a white frame.
void PaintSeveral(QPainter& painter, const CKaliqView& view, const std::vector<ObjectPtr>& selected) {
  painter.save();
  painter.setBrush(Qt::NoBrush);
  painter.setPen(kThinFrame);
  const Frames frames = FramesOf(view, selected);
  frames.Draw(painter);
  for (const QPen& line : {QPen(kThinFrame.color(), 3), QPen(Qt::white, 1)}) {
    painter.setPen(line);
    painter.drawPolygon(frames.Leading());
  }
  painter.restore();
  if (const std::optional<PlaceOnPage> frame = FrameOfSeveral(view.ActivePage())) {
    CMyRectTracker tracker(view);
    tracker.SetPlace(*frame);
    tracker.DrawHandles(painter);
  }
}

void PaintMarks(QPainter& painter, const CKaliqView& view) {
  const Page& page = view.ActivePage();
  std::vector<ObjectPtr> selected = WithGroups(page.State(), page.SelectedObjects());
  const bool isPicked = std::ssize(selected) > page.Selected().ids.size();
  std::erase_if(selected, [&](const ObjectPtr& object) { return !page.State().IsVisible(*object); });
  if (selected.empty()) return;
  if (!IsOneThingSelected(page)) return PaintSeveral(painter, view, selected);
  const CDiagramObject& object = *selected.front();
  if (!IsHeldByFrame(object))
    return PaintConnectorHandles(painter, view, static_cast<const CConnector&>(object));
  if (isPicked) PaintPickedMembers(painter, view);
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
