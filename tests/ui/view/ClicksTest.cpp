#include <array>
#include <ranges>
#include <set>

#include "ViewFixture.h"
#include "document/PressMeaning.h"
#include "document/editing/GroupEditing.h"
#include "objects/base/OwnColours.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/text/TextObject.h"

// Small and thin things side by side, as in forms and certificates, clicked with the whole page in view.
class ClicksTest : public ViewTest {
protected:
  template <class Object, class... Arguments>
  ObjectId Add(const std::function<void(Object&)>& change, Arguments&&... arguments) {
    EditStep step(ActivePage());
    auto object = std::make_unique<Object>(std::forward<Arguments>(arguments)...);
    change(*object);
    const ObjectId id = step.Add(std::move(object)).m_id;
    step.Commit();
    return id;
  }
  ObjectId AddLine(PointF from, PointF to) {
    return Add<CCurveObject>([](CCurveObject&) {}, CurveKind::StraightLine, std::vector{from, to});
  }
  ObjectId AddText(const Rect& frame, const QString& words) {
    return Add<CTextObject>([&](CTextObject& text) {
      text.m_rect = frame;
      text.m_text = words;
    });
  }
  ObjectId AddFrame(const Rect& rect) {
    const ObjectId id = AddShape(rect);
    EditStep step(ActivePage());
    step.Modify(id).m_fillOn = false;
    step.Commit();
    return id;
  }
  void ClickPixel(QPoint at) {
    QTest::mousePress(View().viewport(), Qt::LeftButton, {}, at);
    QTest::mouseRelease(View().viewport(), Qt::LeftButton, {}, at);
  }
  // Pixels of the window.
  void DragBy(QPointF from, QPoint way) {
    const QPoint start = from.toPoint();
    QTest::mousePress(View().viewport(), Qt::LeftButton, {}, start);
    QTest::mouseMove(View().viewport(), start + way / 2);
    QTest::mouseMove(View().viewport(), start + way);
    QTest::mouseRelease(View().viewport(), Qt::LeftButton, {}, start + way);
  }
  ObjectId Current() { return ActivePage().Selected().current; }
};

namespace {

// What an object alone paints in the window.
class Painted {
public:
  Painted(const CKaliqView& view, ObjectPtr object)
      : object(std::move(object)), m_picture(view.viewport()->size(), QImage::Format_ARGB32_Premultiplied) {
    m_picture.fill(Qt::transparent);
    QPainter painter(&m_picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(view.ToDevice({0, 0}));
    painter.scale(view.Zoom(), view.Zoom());
    Canvas canvas(painter);
    this->object->Draw(canvas, view.ActivePage().State());
  }

  bool ShowsNear(QPoint at, int pixels) const {
    return Count(at, pixels, [](int alpha) { return alpha > 0; }) > 0;
  }
  bool Fills(QPoint at, int pixels) const {
    return Count(at, pixels, [](int alpha) { return alpha < 250; }) == 0;
  }

  ObjectPtr object;

private:
  int Count(QPoint at, int pixels, bool (*test)(int alpha)) const {
    int count = 0;
    for (int y = at.y() - pixels; y <= at.y() + pixels; ++y)
      for (int x = at.x() - pixels; x <= at.x() + pixels; ++x)
        count += test(m_picture.valid(x, y) ? qAlpha(m_picture.pixel(x, y)) : 0);
    return count;
  }

  QImage m_picture;
};

// What somebody means who clicks there; empty where nobody could say.
ObjectId Meant(const std::vector<Painted>& fromTop, QPoint at) {
  constexpr int kAside = 5, kFar = 99;
  int nearest = kFar, next = kFar;
  const Painted* meant = nullptr;
  for (const Painted& thing : fromTop) {
    int away = 0;
    while (away <= kAside && !thing.ShowsNear(at, away)) ++away;
    if (thing.Fills(at, 1)) {
      // Lines and words can be seen on it.
      if (nearest > kAside || (nearest > 1 && IsFilled(*meant->object))) return thing.object->m_id;
      if (!thing.Fills(at, kAside) || IsFilled(*meant->object)) return {};
      break;
    }
    if (away > kAside) continue;
    next = std::min(next, std::max(away, nearest));
    if (away >= nearest) continue;
    nearest = away;
    meant = &thing;
  }
  return nearest <= 1 && next > nearest + 1 ? meant->object->m_id : ObjectId();
}

}  // namespace

TEST_F(ClicksTest, SelectWhatShowsThere) {
  AddShape({40, 180, 240, 330}, 0xF0F0F0);
  AddLine({60, 210}, {200, 210});
  AddText({60, 212, 200, 234}, QStringLiteral("Place and date"));
  AddShape({150, 260, 190, 290});
  AddShape({160, 266, 180, 284});
  AddLine({50, 60}, {200, 60});
  AddText({50, 62, 200, 84}, QStringLiteral("Signature"));
  AddText({230, 40, 420, 62}, QStringLiteral("Have you sung?"));
  AddShape({230, 64, 246, 80});
  AddFrame({254, 64, 270, 80});
  AddShape({280, 66, 288, 74});
  const ObjectId turned = AddShape({300, 100, 380, 106});
  EditStep step(ActivePage());
  step.Modify(turned).m_rotation = 30;
  step.Commit();
  const ObjectId dot = AddShape({260, 110, 270, 120}), other = AddShape({276, 110, 286, 120});
  ActivePage().Select(Selection{{dot, other}, dot});
  GroupSelection(ActivePage());
  AddLine({270, 200}, {400, 200});
  AddLine({270, 212}, {400, 212});
  Add<CConnector>([](CConnector&) {}, ConnectorKind::Arrow, std::array{Point{270, 240}, Point{400, 300}});

  const std::vector<ObjectPtr> objects = ActivePage().State().Objects();
  for (const double zoom : {0.4, 0.5, 1.0}) {
    View().SetZoom(zoom);
    View().ScrollIntoView({0, 0, 500, 400});
    std::vector<Painted> things;
    for (const ObjectPtr& object : objects | std::views::reverse) things.emplace_back(View(), object);
    std::set<ObjectId> clicked;
    std::string missed;
    const auto click = [&](QPoint at, const ObjectId& meant) {
      ClickPixel(at);
      clicked.insert(meant);
      const PageState& page = ActivePage().State();
      if (!ActivePage().Selected().Contains(meant))
        missed += std::to_string(at.x()) + ',' + std::to_string(at.y()) + " took " +
                  std::to_string(page.PositionOf(Current())) + " for " +
                  std::to_string(page.PositionOf(meant)) + '\n';
    };
    const QRect area = View().ToDeviceRect({20, 20, 430, 350}).toRect();
    for (int y = area.top(); y < area.bottom(); y += 3)
      for (int x = area.left(); x < area.right(); x += 3) {
        const ObjectId meant = Meant(things, {x, y});
        if (meant.isEmpty()) continue;
        ActivePage().SelectNone();
        click({x, y}, meant);
        // The handles of what was selected before are in the way.
        for (const Painted& before : things) {
          if (before.object->m_id == meant || !before.ShowsNear({x, y}, 12)) continue;
          ActivePage().Select(SelectionOf(ActivePage().State(), *before.object));
          // Nobody aims at a handle who means something large below it.
          const bool isLarge = std::ranges::any_of(things, [&](const Painted& thing) {
            return thing.object->m_id == meant && thing.Fills({x, y}, 15);
          });
          const Qt::CursorShape shape =
              View().CurrentTool().CursorAt(View().ToPage(QPointF(x, y))).shape();
          if (!isLarge || shape == Qt::ArrowCursor || shape == Qt::SizeAllCursor) click({x, y}, meant);
        }
      }
    EXPECT_EQ(missed, "") << zoom;
    EXPECT_EQ(clicked.size(), objects.size()) << zoom;
  }
}

TEST_F(ClicksTest, CatchLinesWithinAFewPixelsAtEveryZoom) {
  const ObjectId first = AddLine({100, 100}, {300, 100}), second = AddLine({100, 102}, {300, 102}),
                 alone = AddLine({100, 200}, {300, 200});
  for (const double zoom : {0.25, 0.5, 1.0, 4.0}) {
    View().SetZoom(zoom);
    View().ScrollIntoView({80, 80, 320, 220});
    const auto hitAt = [&](float y, int below) {
      ActivePage().SelectNone();
      ClickPixel(View().ToDevice({200, y}).toPoint() + QPoint(0, below));
      return Current();
    };
    EXPECT_EQ(hitAt(200, 2), alone) << zoom;
    EXPECT_EQ(hitAt(200, -2), alone) << zoom;
    EXPECT_EQ(hitAt(200, 5), ObjectId()) << zoom;
    if (zoom < 1) continue;
    EXPECT_EQ(hitAt(100, 0), first) << zoom;
    EXPECT_EQ(hitAt(102, 0), second) << zoom;
  }
}

// Many draw lines and dots as filled shapes, also on a card.
// As that below a field of a form.
TEST_F(ClicksTest, CatchALineAlongTheEdgeOfAnArea) {
  AddShape({100, 100, 300, 140});
  const ObjectId line = AddLine({100, 140}, {300, 140});
  for (const double zoom : {0.5, 1.0}) {
    View().SetZoom(zoom);
    const QPoint on = View().ToDevice({200, 140}).toPoint();
    for (int way = -1; way <= 2; ++way) {
      ActivePage().SelectNone();
      ClickPixel(on + QPoint(0, way));
      EXPECT_EQ(Current(), line) << zoom << ' ' << way;
    }
  }
}

TEST_F(ClicksTest, CatchThinShapesOnAnArea) {
  const ObjectId card = AddShape({50, 50, 500, 500}), bar = AddShape({100, 100, 400, 102}),
                 dot = AddShape({200, 200, 204, 204}), button = AddShape({300, 300, 400, 400});
  for (const double zoom : {0.25, 0.5, 1.0}) {
    View().SetZoom(zoom);
    const auto hitAt = [&](PointF at, QPoint aside) {
      ActivePage().SelectNone();
      ClickPixel(View().ToDevice(at).toPoint() + aside);
      return Current();
    };
    EXPECT_EQ(hitAt({200, 101}, {0, 2}), bar) << zoom;
    EXPECT_EQ(hitAt({200, 101}, {0, 6}), card) << zoom;
    EXPECT_EQ(hitAt({202, 202}, {2, 0}), dot) << zoom;
    EXPECT_EQ(hitAt({300, 350}, {-3, 0}), card) << zoom;
    EXPECT_EQ(hitAt({300, 300}, {-2, -2}), card) << zoom;
    EXPECT_EQ(hitAt({300, 350}, {1, 0}), button) << zoom;
  }
}

TEST_F(ClicksTest, AHandleGivesWayToWhatShowsBesideIt) {
  View().SetZoom(0.5);
  const ObjectId line = AddLine({100, 100}, {300, 100}), date = AddShape({100, 106, 300, 130}),
                 photo = AddShape({400, 100, 600, 300}), label = AddShape({500, 200, 700, 400});
  const auto at = [&](float x, float y) { return View().ToDevice({x, y}); };
  // Below the line stands the handle in its middle.
  ActivePage().Select(line);
  ClickPixel(at(200, 112).toPoint());
  EXPECT_EQ(Current(), date);
  ActivePage().Select(line);
  DragBy(at(200, 125), {0, 20});
  EXPECT_EQ(RectOf(date), (Rect{100, 146, 300, 170}));
  ActivePage().Undo();
  // It is pulled where it is painted, and on what it lies on as everywhere.
  ActivePage().Select(line);
  DragBy(at(300, 100), {20, 0});
  EXPECT_EQ(RectOf(date), (Rect{100, 106, 300, 130}));
  EXPECT_GT(RectOf(line).Width(), 230);
  ActivePage().Undo();
  ActivePage().Select(label);
  DragBy(at(500, 200) - QPointF(4, 4), {-10, -10});
  EXPECT_EQ(RectOf(label), (Rect{480, 180, 700, 400}));
  ActivePage().Undo();
  ActivePage().Select(label);
  ClickPixel((at(500, 200) - QPointF(4, 4)).toPoint());
  EXPECT_EQ(Current(), photo);
  EXPECT_EQ(RectOf(photo), (Rect{400, 100, 600, 300}));
  // Who presses a painted handle and pulls it only with the next press doesn't mean what it lies on.
  ActivePage().Select(label);
  ClickPixel(at(500, 200).toPoint());
  EXPECT_EQ(Current(), label);
}

TEST_F(ClicksTest, ASmallThingMovesByItsInside) {
  View().SetZoom(0.5);
  const ObjectId square = AddShape({200, 200, 236, 236});
  ActivePage().Select(square);
  for (const QPoint aside : {QPoint(4, 0), {0, 4}, {-4, 0}, {-4, -4}}) {
    DragBy(View().ToDevice({218, 218}) + aside, {20, 10});
    EXPECT_EQ(RectOf(square), (Rect{240, 220, 276, 256})) << aside.x() << ' ' << aside.y();
    ActivePage().Undo();
  }
}

// The mouse shows what a press there would take.
TEST_F(ClicksTest, TheMouseTellsWhatItWouldMove) {
  View().SetZoom(0.5);
  const ObjectId below = AddShape({100, 100, 300, 300});
  AddShape({180, 180, 220, 220});
  ActivePage().Select(below);
  const auto shapeAt = [&](PointF at) { return View().CurrentTool().CursorAt(at).shape(); };
  EXPECT_EQ(shapeAt({150, 150}), Qt::SizeAllCursor);
  EXPECT_EQ(shapeAt({200, 200}), Qt::ArrowCursor);
  ActivePage().Select(AddLine({100, 400}, {300, 400}));
  EXPECT_EQ(shapeAt({150, 404}), Qt::SizeAllCursor);
}

TEST_F(ClicksTest, ANewNodeIsPickedAtEveryZoom) {
  for (const double zoom : {0.25, 0.5, 2.0}) {
    const ObjectId curve = Add<CCurveObject>([](CCurveObject&) {}, CurveKind::Polyline,
                                             std::vector<PointF>{{100, 100}, {300, 100}, {300, 300}});
    ActivePage().Select(curve);
    View().SetZoom(zoom);
    View().ScrollIntoView({50, 50, 350, 350});
    View().SetTool(ToolId::EditNodes);
    ClickPixel(View().ToDevice({200, 100}).toPoint() + QPoint(0, 3));
    frame.RunCommand(CommandId::AddPoint);
    EXPECT_EQ(ActivePage().Selected().path.anchor, 1) << zoom;
    QTest::keyClick(&View(), Qt::Key_Delete);
    ASSERT_TRUE(ActivePage().Find(curve)) << zoom;
    EXPECT_EQ(dynamic_cast<const CCurveObject&>(*ActivePage().Find(curve)).PointCount(), 3) << zoom;
    View().ResetToolState();
    EditStep step(ActivePage());
    step.Remove(curve);
    step.Commit();
  }
}

TEST_F(ClicksTest, TheClipRectangleIsMovedByItsLine) {
  View().SetZoom(0.5);
  EditStep step(ActivePage());
  step.Properties().clipRect = {100, 100, 300, 300};
  step.Commit();
  View().SetTool(ToolId::EditClipRect);
  DragBy(View().ToDevice({150, 300}) + QPointF(0, 2), {10, 10});
  EXPECT_EQ(ActivePage().Properties().clipRect, (Rect{120, 120, 320, 320}));
}
