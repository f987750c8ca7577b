#include "interchange/svg/SvgReader.h"

#include "interchange/SimpleObjects.h"
#include "interchange/svg/SvgPaint.h"
#include "interchange/svg/SvgText.h"
#include "objects/shape/DrawObject.h"

namespace {

constexpr size_t kMostObjects = 100'000;
// Elements shown again and again by others: a small file could ask for endless ones.
constexpr int kMostVisits = 1'000'000;
constexpr int kDeepestUse = 20;
// Beyond that a page has no room.
constexpr float kFarthest = 1e6;

// Of the basic shapes.
enum SubKind { kRectangle = 1, kRoundRectangle = 2, kCircle = 3, kEllipse = 4 };

bool IsWhole(const RectF& box) {
  const auto isWhole = [](float value) { return std::abs(value - std::round(value)) < 0.01f; };
  return isWhole(box.x) && isWhole(box.y) && isWhole(box.width) && isWhole(box.height);
}

class DrawingReader {
public:
  explicit DrawingReader(const SvgNode& root) : m_root(root) { Index(root); }

  std::vector<std::unique_ptr<CDiagramObject>> Read() {
    SvgLook look;
    look.view = {kViewWithoutSize, kViewWithoutSize};
    ShowView(m_root, look, {}, 0);
    return std::move(m_objects);
  }

private:
  static constexpr double kViewWithoutSize = 100;
  using Reader = void (DrawingReader::*)(const SvgNode&, const SvgLook&);

  void Index(const SvgNode& node) {
    if (const QString id = node.Get(QStringLiteral("id")); !id.isEmpty() && !m_elements.contains(id))
      m_elements.insert(id, &node);
    if (node.name == QLatin1String("style")) {
      QString text;
      for (const SvgNode& child : node.children) text += child.text;
      m_styles.Add(text);
    }
    for (const SvgNode& child : node.children) Index(child);
  }

  // --- Elements that hold others ---

  void Show(const SvgNode& node, const SvgLook& around, int uses) {
    if (node.name.isEmpty() || m_objects.size() >= kMostObjects || ++m_visits > kMostVisits) return;
    SvgLook look = around;
    look.properties = m_styles.PropertiesOf(node, around.properties);
    if (look.properties.value(QStringLiteral("display")) == QLatin1String("none")) return;
    look.opacity *= look.Opacity("opacity");
    look.toPage = ParseSvgTransform(look.properties.value(QStringLiteral("transform"))) * around.toPage;
    if (node.name == QLatin1String("g") || node.name == QLatin1String("a") ||
        node.name == QLatin1String("switch")) {
      ShowChildren(node, look, uses);
    } else if (node.name == QLatin1String("svg")) {
      ShowView(node, look, {}, uses);
    } else if (node.name == QLatin1String("use")) {
      ShowUse(node, look, uses);
    } else if (const Reader read = ReaderOf(node.name); read && !IsHidden(look)) {
      (this->*read)(node, look);
    }
  }

  void ShowChildren(const SvgNode& node, const SvgLook& look, int uses) {
    for (const SvgNode& child : node.children) Show(child, look, uses);
  }

  static bool IsHidden(const SvgLook& look) {
    const QString visibility = look.properties.value(QStringLiteral("visibility"));
    return visibility == QLatin1String("hidden") || visibility == QLatin1String("collapse");
  }

  void ShowUse(const SvgNode& node, SvgLook look, int uses) {
    const SvgNode* target = m_elements.value(SvgLinkTarget(node.Get(QStringLiteral("href"))));
    if (!target || uses >= kDeepestUse) return;
    look.toPage.translate(Length(node, look, "x", look.view.width()),
                          Length(node, look, "y", look.view.height()));
    const bool hasView = target->name == QLatin1String("symbol") || target->name == QLatin1String("svg");
    if (!hasView) return Show(*target, look, uses + 1);
    look.properties = m_styles.PropertiesOf(*target, look.properties);
    ShowView(
        *target, look,
        {Length(node, look, "width", look.view.width()), Length(node, look, "height", look.view.height())},
        uses + 1);
  }

  // An element with coordinates of its own. Without a size given from outside it has that of its attributes.
  void ShowView(const SvgNode& node, SvgLook look, QSizeF size, int uses) {
    if (&node == &m_root) {
      look.properties = m_styles.PropertiesOf(node, {});
      look.opacity *= look.Opacity("opacity");
    } else if (node.name == QLatin1String("svg")) {
      look.toPage.translate(Length(node, look, "x", look.view.width()),
                            Length(node, look, "y", look.view.height()));
    }
    const std::vector<double> view = SvgNumbers(node.Get(QStringLiteral("viewBox")));
    const bool hasView = view.size() == 4 && view[2] > 0 && view[3] > 0;
    // Percents of the window that a drawing stands in mean nothing on a page.
    const auto side = [&](const char* name, double given, double inView, double around) {
      const QString text = node.Get(QLatin1String(name));
      if (given > 0) return given;
      const bool isRelative = text.isEmpty() || text.trimmed().endsWith(u'%');
      if (isRelative && (&node == &m_root || text.isEmpty()))
        return hasView && &node == &m_root ? inView : around;
      return look.Length(text, around).value_or(around);
    };
    size = {side("width", size.width(), hasView ? view[2] : 0, look.view.width()),
            side("height", size.height(), hasView ? view[3] : 0, look.view.height())};
    look.view = size;
    if (hasView) {
      double across = size.width() / view[2], down = size.height() / view[3];
      const QString fit = node.Get(QStringLiteral("preserveAspectRatio"));
      if (!fit.startsWith(QLatin1String("none"))) {
        across = down =
            fit.contains(QLatin1String("slice")) ? std::max(across, down) : std::min(across, down);
        const auto share = [&](const char* least, const char* most) {
          return fit.contains(QLatin1String(least)) ? 0 : fit.contains(QLatin1String(most)) ? 1 : 0.5;
        };
        look.toPage.translate((size.width() - view[2] * across) * share("xMin", "xMax"),
                              (size.height() - view[3] * down) * share("YMin", "YMax"));
      }
      look.toPage.scale(across, down);
      look.toPage.translate(-view[0], -view[1]);
      look.view = {view[2], view[3]};
    }
    ShowChildren(node, look, uses);
  }

  // --- Elements that show something ---

  static Reader ReaderOf(const QString& name) {
    static const QHash<QString, Reader> readers{{QStringLiteral("rect"), &DrawingReader::ReadRectangle},
                                                {QStringLiteral("circle"), &DrawingReader::ReadEllipse},
                                                {QStringLiteral("ellipse"), &DrawingReader::ReadEllipse},
                                                {QStringLiteral("line"), &DrawingReader::ReadLine},
                                                {QStringLiteral("polyline"), &DrawingReader::ReadPolygon},
                                                {QStringLiteral("polygon"), &DrawingReader::ReadPolygon},
                                                {QStringLiteral("path"), &DrawingReader::ReadPath},
                                                {QStringLiteral("text"), &DrawingReader::ReadText}};
    return readers.value(name, nullptr);
  }

  static double Length(const SvgNode& node, const SvgLook& look, const char* name, double whole) {
    return look.Length(look.properties.value(QLatin1String(name), node.Get(QLatin1String(name))), whole)
        .value_or(0);
  }

  void ReadRectangle(const SvgNode& node, const SvgLook& look) {
    const double width = Length(node, look, "width", look.view.width());
    const double height = Length(node, look, "height", look.view.height());
    const RectF box{static_cast<float>(Length(node, look, "x", look.view.width())),
                    static_cast<float>(Length(node, look, "y", look.view.height())),
                    static_cast<float>(width), static_cast<float>(height)};
    // One radius stands for both.
    double rx = Length(node, look, "rx", look.view.width()),
           ry = Length(node, look, "ry", look.view.height());
    if (node.Get(QStringLiteral("rx")).isEmpty()) rx = ry;
    if (node.Get(QStringLiteral("ry")).isEmpty()) ry = rx;
    rx = std::clamp(rx, 0.0, width / 2 > 0 ? width / 2 : 0);
    ry = std::clamp(ry, 0.0, height / 2 > 0 ? height / 2 : 0);
    const bool isRound = rx > 0 && ry > 0;
    if (box.IsEmpty()) return;
    if (isRound ? rx == ry && AddShape(kRoundRectangle, box, look, 2 * rx / std::min(width, height))
                : AddShape(kRectangle, box, look))
      return;
    VectorPath path;
    if (!isRound) {
      path.AddRectangle(box);
    } else {
      QPainterPath round;
      round.addRoundedRect(box.x, box.y, width, height, rx, ry);
      path = VectorPath::FromPainterPath(round);
    }
    AddCurve(path, look);
  }

  void ReadEllipse(const SvgNode& node, const SvgLook& look) {
    const bool isCircle = node.name == QLatin1String("circle");
    const double diagonal = std::hypot(look.view.width(), look.view.height()) / std::sqrt(2);
    const double rx =
        isCircle ? Length(node, look, "r", diagonal) : Length(node, look, "rx", look.view.width());
    const double ry = isCircle ? rx : Length(node, look, "ry", look.view.height());
    const double x = Length(node, look, "cx", look.view.width()),
                 y = Length(node, look, "cy", look.view.height());
    const RectF box{static_cast<float>(x - rx), static_cast<float>(y - ry), static_cast<float>(2 * rx),
                    static_cast<float>(2 * ry)};
    if (box.IsEmpty() || AddShape(isCircle ? kCircle : kEllipse, box, look)) return;
    VectorPath path;
    path.AddEllipse(box);
    AddCurve(path, look);
  }

  void ReadLine(const SvgNode& node, const SvgLook& look) {
    const auto end = [&](const char* x, const char* y) {
      return PointF{static_cast<float>(Length(node, look, x, look.view.width())),
                    static_cast<float>(Length(node, look, y, look.view.height()))};
    };
    AddCurve(VectorPath({end("x1", "y1"), end("x2", "y2")}, {PathPoint::kStart, PathPoint::kLine}), look);
  }

  void ReadPolygon(const SvgNode& node, const SvgLook& look) {
    const std::vector<double> numbers = SvgNumbers(node.Get(QStringLiteral("points")));
    std::vector<PointF> points;
    for (size_t i = 0; i + 1 < numbers.size(); i += 2)
      points.push_back({static_cast<float>(numbers[i]), static_cast<float>(numbers[i + 1])});
    if (points.size() < 2) return;
    std::vector<std::uint8_t> types(points.size(), PathPoint::kLine);
    types.front() = PathPoint::kStart;
    if (node.name == QLatin1String("polygon")) types.back() |= PathPoint::kClosesFigure;
    AddCurve(VectorPath(std::move(points), std::move(types)), look);
  }

  void ReadPath(const SvgNode&, const SvgLook& look) {
    QString data = look.properties.value(QStringLiteral("d"));
    if (data.startsWith(QLatin1String("path("))) data.clear();
    AddCurve(ParseSvgPath(data), look);
  }

  void ReadText(const SvgNode& node, const SvgLook& look) {
    for (std::unique_ptr<CDiagramObject>& object : SvgTextObjects(node, look, m_styles))
      Add(std::move(object));
  }

  // --- Objects ---

  // A shape of the program's own where its whole-numbered frame can say it.
  // `corner` is the part of its shorter side that a round corner's diameter takes.
  bool AddShape(SubKind kind, const RectF& box, const SvgLook& look, double corner = 0) {
    const QTransform& m = look.toPage;
    if (m.type() > QTransform::TxScale || m.m11() <= 0 || m.m22() <= 0) return false;
    if (kind == kRoundRectangle && m.m11() != m.m22()) return false;
    const QRectF onPage = m.mapRect(QRectF(box.x, box.y, box.width, box.height));
    const RectF frame{static_cast<float>(onPage.x()), static_cast<float>(onPage.y()),
                      static_cast<float>(onPage.width()), static_cast<float>(onPage.height())};
    if (!IsWhole(frame)) return false;
    const auto whole = [](double value) {
      return static_cast<int>(std::lround(std::clamp(value, -1e6, 1e6)));
    };
    auto shape = std::make_unique<CDrawObject>(
        ShapeIdentity{.subKind = kind},
        Rect{whole(onPage.left()), whole(onPage.top()), whole(onPage.right()), whole(onPage.bottom())});
    if (kind == kRoundRectangle) shape->m_adjust2 = static_cast<float>(corner);
    Paint(*shape, look, box);
    Add(std::move(shape));
    return true;
  }

  void AddCurve(VectorPath path, const SvgLook& look) {
    if (path.PointCount() < 2) return;
    const RectF box = path.Bounds();
    path.Transform(look.toPage);
    std::unique_ptr<CCurveObject> curve = MakeCurve(path);
    Paint(*curve, look, box);
    Add(std::move(curve));
  }

  void Paint(CDiagramObject& object, const SvgLook& look, const RectF& box) {
    ApplySvgStroke(object, look, m_elements, m_styles);
    ApplySvgFill(object, look, box, m_elements, m_styles);
  }

  void Add(std::unique_ptr<CDiagramObject> object) {
    const bool isVisible =
        object->m_objectKind == ObjectKind::Text || object->m_fillOn || !object->m_noOutline;
    const RectF frame = ToFloat(object->m_rect);
    const bool isNear = std::abs(frame.x) < kFarthest && std::abs(frame.y) < kFarthest &&
                        std::abs(frame.Right()) < kFarthest && std::abs(frame.Bottom()) < kFarthest;
    if (isVisible && isNear && m_objects.size() < kMostObjects) m_objects.push_back(std::move(object));
  }

  const SvgNode& m_root;
  SvgElementsById m_elements;
  SvgStyleSheet m_styles;
  std::vector<std::unique_ptr<CDiagramObject>> m_objects;
  int m_visits = 0;
};

}  // namespace

ReadDrawing ReadSvg(const QByteArray& file) {
  const SvgTree tree = ReadSvgTree(file);
  if (!tree.error.isEmpty()) return {.error = tree.error};
  return {.objects = DrawingReader(tree.root).Read()};
}
