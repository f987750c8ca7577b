#include "view/overlay/SelectionOverlay.h"

#include <algorithm>
#include <array>

#include "document/PagePainter.h"
#include "objects/connector/Connector.h"
#include "platform/Parallel.h"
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

using Objects = std::shared_ptr<const std::vector<ObjectPtr>>;

// Most lists stay as they are, and long ones take long to copy.
template <class Test>
Objects Only(const Objects& objects, const Test& test) {
  if (AreAll(*objects, test)) return objects;
  auto some = std::make_shared<std::vector<ObjectPtr>>();
  std::ranges::copy_if(*objects, std::back_inserter(*some), test);
  return some;
}

// What is selected on visible layers, with the rest of its groups.
Objects MarkedObjects(const Page& page) {
  Objects selected = page.Answers().objects;
  if (page.Answers().hasGrouped && selected->size() < page.State().Objects().size())
    selected = std::make_shared<const std::vector<ObjectPtr>>(WithGroups(page.State(), *selected));
  return Only(selected, [&](const ObjectPtr& object) { return page.State().IsVisible(*object); });
}

// Round those that can change. A group is sized as a whole or not at all.
std::optional<PlaceOnPage> PlaceOfSized(const PageState& page, const Objects& objects) {
  const Objects open = Only(objects, [&](const ObjectPtr& object) { return page.IsEditable(*object); });
  QSet<QString> held;
  if (open != objects)
    for (const ObjectPtr& object : *objects)
      if (object->IsGrouped() && !page.IsEditable(*object)) held.insert(object->m_groupName);
  const Objects sized = held.isEmpty() ? open : Only(open, [&](const ObjectPtr& object) {
    return !object->IsGrouped() || !held.contains(object->m_groupName);
  });
  if (sized->empty() || (sized->size() == 1 && !IsHeldByFrame(*sized->front()))) return {};
  return PlaceOf(*sized);
}

}  // namespace

std::optional<PlaceOnPage> FrameOfSeveral(const Page& page) {
  // Asked at every move of the mouse.
  static struct {
    PageMark of;
    std::optional<PlaceOnPage> frame;
  } known;
  if (IsOneThingSelected(page)) return {};
  if (!known.of.IsStill(page)) known = {PageMark(page), PlaceOfSized(page.State(), MarkedObjects(page))};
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
    const bool isUpright = place.toPage.isIdentity();
    const auto inWindow = [&](int x, int y) {
      const PointF at = ToFloat(Point{x, y}), onPage = isUpright ? at : Mapped(place.toPage, at);
      return m_corner + QPointF(onPage.x, onPage.y) * m_zoom;
    };
    const Corners corners{inWindow(left, top), inWindow(right, top), inWindow(right, bottom),
                          inWindow(left, bottom)};
    const auto [leftmost, rightmost] = std::ranges::minmax(corners, {}, &QPointF::x);
    const auto [highest, lowest] = std::ranges::minmax(corners, {}, &QPointF::y);
    // Lines have no area.
    const QRectF reach(QPointF(leftmost.x() - 1, highest.y() - 1),
                       QPointF(rightmost.x() + 1, lowest.y() + 1));
    if (!reach.intersects(m_window)) return;
    if (isUpright)
      m_upright.emplace_back(corners[0], corners[2]);
    else
      m_turned.push_back(corners);
    if (leads) m_leading = corners;
  }
  void Take(const Frames& others) {
    m_upright.insert(m_upright.end(), others.m_upright.begin(), others.m_upright.end());
    m_turned.insert(m_turned.end(), others.m_turned.begin(), others.m_turned.end());
    if (others.m_leading) m_leading = others.m_leading;
  }
  void Draw(QPainter& painter) const {
    painter.setBrush(Qt::NoBrush);
    painter.setPen(kThinFrame);
    // A strip of the window has few of thousands.
    const QRectF part = painter.transform().inverted().mapRect(QRectF(painter.viewport()));
    std::vector<QRectF> upright;
    std::ranges::copy_if(m_upright, std::back_inserter(upright), [&](const QRectF& frame) {
      return frame.bottom() > part.top() - 1 && frame.top() < part.bottom() + 1;
    });
    painter.drawRects(upright.data(), static_cast<int>(upright.size()));
    for (const Corners& frame : m_turned) painter.drawPolygon(frame.data(), 4);
  }
  // The one that others go by has a white frame.
  void DrawLeading(QPainter& painter) const {
    if (!m_leading) return;
    painter.setBrush(Qt::NoBrush);
    for (const QPen& line : {QPen(kThinFrame.color(), 3), QPen(Qt::white, 1)}) {
      painter.setPen(line);
      painter.drawPolygon(m_leading->data(), 4);
    }
  }

private:
  using Corners = std::array<QPointF, 4>;

  static inline const QPen kThinFrame{QColor::fromRgba(0xFF0094D2), 1};

  const QPointF m_corner;
  const double m_zoom;
  const QRectF m_window;
  std::vector<QRectF> m_upright;
  std::vector<Corners> m_turned;
  std::optional<Corners> m_leading;
};

// Round each of several things, or round the members that are picked of a group.
Frames FramesOf(const CKaliqView& view, const std::vector<ObjectPtr>& marked) {
  const Page& page = view.ActivePage();
  const std::vector<ObjectPtr>& selected = *page.Answers().objects;
  if (IsOneThingSelected(page)) {
    Frames frames(view);
    if (marked.size() > selected.size())
      for (const ObjectPtr& member : selected) frames.Add(PlaceOf(*member), false);
    return frames;
  }
  const CDiagramObject* current = page.Current();
  const auto isGrouped = [](const ObjectPtr& object) { return object->IsGrouped(); };
  const auto add = [&](Frames& some, const ObjectPtr& object) {
    if (!isGrouped(object)) some.Add(PlaceOf(*object), object.get() == current);
  };
  const auto join = [](Frames& all, const Frames& some) { all.Take(some); };
  Frames frames = FindInParallel(marked, Frames(view), add, join);
  std::vector<ObjectPtr> grouped;
  std::ranges::copy_if(marked, std::back_inserter(grouped), isGrouped);
  for (const std::vector<ObjectPtr>& members : ByGroups(grouped))
    frames.Add(PlaceOf(members), std::ranges::find(members, current, &ObjectPtr::get) != members.end());
  return frames;
}

// Round one thing, or round all of several.
void PaintHandles(QPainter& painter, const CKaliqView& view, const Objects& marked) {
  const Page& page = view.ActivePage();
  const ObjectPtr& first = marked->front();
  const bool isOne = IsOneThingSelected(page);
  if (isOne && !IsHeldByFrame(*first))
    return PaintConnectorHandles(painter, view, static_cast<const CConnector&>(*first));
  const std::optional<PlaceOnPage> frame = isOne ? PlaceOf(*marked) : PlaceOfSized(page.State(), marked);
  if (!frame) return;
  CMyRectTracker tracker(view, isOne ? LookFor(*first) : CMyRectTracker::Look::Centred);
  tracker.SetPlace(*frame);
  tracker.DrawHandles(painter);
}

// The marks of thousands of objects take long, and whatever is painted in the window asks for them again.
struct KnownMarks {
  PageMark of;
  QRectF place;  // of a piece of the page in the window
  QImage picture;
};

void PaintMany(KnownMarks& known, const CKaliqView& view) {
  const Page& page = view.ActivePage();
  const QRectF place = view.ToDeviceRect({0, 0, 1000, 1000});
  const double ratio = view.devicePixelRatioF();
  const QSize size = view.viewport()->size() * ratio;
  if (known.of.IsStill(page) && known.place == place && known.picture.size() == size) return;
  known = {PageMark(page), place, QImage(size, QImage::Format_ARGB32_Premultiplied)};
  known.picture.fill(Qt::transparent);
  const Objects marked = MarkedObjects(page);
  if (marked->empty()) return;
  const Frames frames = FramesOf(view, *marked);
  const auto drawFrames = [&](QPainter& strip) {
    strip.scale(ratio, ratio);
    frames.Draw(strip);
  };
  Progress progress;
  PaintInStrips(known.picture, drawFrames, progress);
  known.picture.setDevicePixelRatio(ratio);
  QPainter painter(&known.picture);
  frames.DrawLeading(painter);
  PaintHandles(painter, view, marked);
}

}  // namespace

void PaintSelection(QPainter& painter, const CKaliqView& view) {
  constexpr size_t kFewMarks = 1000;
  static KnownMarks known;
  if (view.ActivePage().Answers().objects->size() >= kFewMarks) {
    PaintMany(known, view);
    return painter.drawImage(0, 0, known.picture);
  }
  known = {};
  const Objects marked = MarkedObjects(view.ActivePage());
  if (marked->empty()) return;
  painter.save();
  const Frames frames = FramesOf(view, *marked);
  frames.Draw(painter);
  frames.DrawLeading(painter);
  painter.restore();
  PaintHandles(painter, view, marked);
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
