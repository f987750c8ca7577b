#include "interchange/svg/SvgReader.h"

#include <QLocale>

#include "interchange/svg/SvgClip.h"
#include "interchange/svg/SvgFigure.h"
#include "interchange/svg/SvgPaint.h"
#include "interchange/svg/SvgPicture.h"
#include "interchange/svg/SvgText.h"
#include "interchange/svg/SvgTile.h"
#include "interchange/svg/SvgView.h"
#include "objects/text/TextObject.h"

namespace {

constexpr size_t kMostObjects = 100'000;
// Beyond that a page has no room.
constexpr float kFarthest = 1e6;

class DrawingReader {
public:
  explicit DrawingReader(SvgNode& root) : m_root(root) {
    SvgStyleSheet styles;
    CollectStyles(root, styles);
    Index(root, styles);
  }

  ReadDrawing Read() {
    SvgLook look;
    look.view = {kViewWithoutSize, kViewWithoutSize};
    look.properties = look.properties.Inside(m_root);
    look.opacity = look.Share(SvgProperty::Opacity);
    EnterSvgView(look, m_root, {}, true);
    ShowChildren(m_root, look);
    if (m_budget.IsUsedUp() || m_drawing.objects.size() >= kMostObjects)
      m_drawing.notes.LeaveOut(DrawingPart::Rest);
    return std::move(m_drawing);
  }

private:
  static constexpr double kViewWithoutSize = 100;

  static void CollectStyles(const SvgNode& node, SvgStyleSheet& styles) {
    if (node.name == QLatin1String("style")) {
      QString text;
      for (const SvgNode& child : node.children) text += child.text;
      styles.Add(text);
    }
    for (const SvgNode& child : node.children) CollectStyles(child, styles);
  }
  void Index(SvgNode& node, const SvgStyleSheet& styles) {
    styles.Settle(node);
    if (const QString id = node.Get(QStringLiteral("id")); !id.isEmpty() && !m_elements.contains(id))
      m_elements.insert(id, &node);
    for (SvgNode& child : node.children) Index(child, styles);
  }

  // --- Elements that hold others ---

  void Show(const SvgNode& node, const SvgLook& around) {
    // What is shown once is no larger than the file; all else is counted.
    if (node.name.isEmpty() || m_drawing.objects.size() >= kMostObjects) return;
    SvgLook look = around;
    look.properties = around.properties.Inside(node);
    const auto letters = static_cast<size_t>(look.properties[SvgProperty::Transform].size());
    if (m_uses > 0) m_budget.Take(kCostOfElement + letters / kCharactersPerPoint);
    if (m_budget.IsUsedUp()) return;
    if (look.properties.Is(SvgProperty::Display, "none")) return;
    look.opacity *= look.Share(SvgProperty::Opacity);
    if (const QString& transform = look.properties[SvgProperty::Transform]; !transform.isEmpty())
      look.toPage = ParseSvgTransform(transform) * around.toPage;
    // Shown whole, it would cover what it should only tint.
    if (LinksTo(look, SvgProperty::Mask)) return m_drawing.notes.LeaveOut(DrawingPart::Mask);
    if (LinksTo(look, SvgProperty::Filter)) m_drawing.notes.LeaveOut(DrawingPart::Filter);
    if (const SvgNode* clip = LinksTo(look, SvgProperty::ClipPath)) {
      if (std::optional<VectorPath> area = ClipOf(*clip, look))
        look.clip = JoinClips(look.clip, std::move(*area));
      else
        m_drawing.notes.Simplify(DrawingPart::Clip);
    }
    if (node.name == QLatin1String("g") || node.name == QLatin1String("a")) {
      ShowChildren(node, look);
    } else if (node.name == QLatin1String("switch")) {
      ShowFirstThatFits(node, look);
    } else if (node.name == QLatin1String("svg")) {
      look.toPage.translate(SvgLengthOf(node, look, "x", look.view.width()),
                            SvgLengthOf(node, look, "y", look.view.height()));
      EnterSvgView(look, node, {}, false);
      ShowChildren(node, look);
    } else if (node.name == QLatin1String("use")) {
      ShowUse(node, look);
    } else if (!look.properties.Is(SvgProperty::Visibility, "hidden") &&
               !look.properties.Is(SvgProperty::Visibility, "collapse")) {
      ShowFigure(node, look);
    }
  }

  const SvgNode* LinksTo(const SvgLook& look, SvgProperty property) const {
    const QString& link = look.properties[property];
    return link.isEmpty() ? nullptr : m_elements.value(SvgLinkTarget(link));
  }

  // Worked out once, where the clip itself lies.
  std::optional<VectorPath> ClipOf(const SvgNode& clip, const SvgLook& look) {
    const auto key = std::tuple(&clip, look.view.width(), look.view.height());
    auto known = m_clips.find(key);
    if (known == m_clips.end()) {
      SvgLook own = look;
      own.toPage = {};
      known = m_clips.emplace(key, SvgClipOf(clip, own, m_elements)).first;
    }
    std::optional<VectorPath> area = known->second;
    if (!area) return {};
    m_budget.Take(static_cast<size_t>(area->PointCount()));
    area->Transform(look.toPage);
    return area;
  }

  void ShowChildren(const SvgNode& node, const SvgLook& look) {
    m_open.push_back(&node);
    for (const SvgNode& child : node.children) Show(child, look);
    m_open.pop_back();
  }

  void ShowFirstThatFits(const SvgNode& node, const SvgLook& look) {
    const QString language = QLocale().name().section(u'_', 0, 0);
    for (const SvgNode& child : node.children) {
      const QString languages = child.Get(QStringLiteral("systemLanguage"));
      const bool isUnderstood = languages.isEmpty() || languages.contains(language, Qt::CaseInsensitive);
      const bool isForeign = child.name == QLatin1String("foreignObject") ||
                             !child.Get(QStringLiteral("requiredExtensions")).isEmpty();
      if (!child.name.isEmpty() && isUnderstood && !isForeign) return Show(child, look);
    }
  }

  void ShowUse(const SvgNode& node, SvgLook look) {
    const SvgNode* target = m_elements.value(SvgLinkTarget(node.Get(QStringLiteral("href"))));
    // Nothing shows itself.
    if (!target || std::ranges::find(m_open, target) != m_open.end()) return;
    const double across = look.view.width(), down = look.view.height();
    look.toPage.translate(SvgLengthOf(node, look, "x", across), SvgLengthOf(node, look, "y", down));
    ++m_uses;
    m_open.push_back(target);
    if (target->name == QLatin1String("symbol") || target->name == QLatin1String("svg")) {
      const QSizeF size(SvgLengthOf(node, look, "width", across), SvgLengthOf(node, look, "height", down));
      look.properties = look.properties.Inside(*target);
      if (target->name == QLatin1String("svg"))
        look.toPage.translate(SvgLengthOf(*target, look, "x", across), SvgLengthOf(*target, look, "y", down));
      EnterSvgView(look, *target, size, false);
      ShowChildren(*target, look);
    } else {
      Show(*target, look);
    }
    m_open.pop_back();
    --m_uses;
  }

  // --- Elements that show something ---

  void ShowFigure(const SvgNode& node, const SvgLook& look) {
    if (node.name == QLatin1String("text")) {
      ShowText(node, look);
    } else if (node.name == QLatin1String("image")) {
      ShowPicture(node, look);
    } else if (node.name == QLatin1String("foreignObject")) {
      m_drawing.notes.LeaveOut(DrawingPart::Text);
    } else if (m_uses == 0 || m_budget.Take(static_cast<size_t>(node.Get(QStringLiteral("d")).size() +
                                                                node.Get(QStringLiteral("points")).size()) /
                                            kCharactersPerPoint)) {
      std::optional<SvgFigure> figure = SvgFigureOf(node, look);
      if (figure && figure->path.PointCount() > 1) AddFigure(std::move(*figure), look);
    }
  }

  void AddFigure(SvgFigure figure, const SvgLook& look) {
    using enum SvgProperty;
    std::unique_ptr<CDiagramObject> object;
    const RectF& box = figure.box;
    if (figure.shape)
      object = MakeShape(*figure.shape, QTransform(box.width, 0, 0, box.height, box.x, box.y) * look.toPage,
                         figure.corner);
    if (!object) {
      figure.path.Transform(look.toPage);
      object = MakeCurve(figure.path);
      if (!object) return;
    } else {
      figure.path.Transform(look.toPage);
    }
    m_paints.ApplyStroke(*object, look);
    m_paints.ApplyFill(*object, look, box);
    for (const SvgProperty marker : {Marker, MarkerStart, MarkerMiddle, MarkerEnd})
      if (!figure.shape && LinksTo(look, marker)) m_drawing.notes.LeaveOut(DrawingPart::Arrowhead);
    if (look.clip && !Cut(object, figure.path, look)) return;
    Add(std::move(object));
  }

  // Areas are cut as the clip says, lines stay whole. False when nothing is left.
  bool Cut(std::unique_ptr<CDiagramObject>& object, VectorPath& path, const SvgLook& look) {
    path.SetRule(object->m_windingFill ? FillRule::Winding : FillRule::Alternate);
    const ClipResult result = CutByClip(path, *look.clip, object->m_noOutline);
    if (result == ClipResult::Simplified) m_drawing.notes.Simplify(DrawingPart::Clip);
    if (result != ClipResult::Cut) return result != ClipResult::Outside;
    std::unique_ptr<CCurveObject> rest = MakeCurve(path);
    if (!rest) return false;
    rest->Outline() = object->Outline();
    rest->Fill() = object->Fill();
    rest->m_windingFill = false;
    object = std::move(rest);
    return true;
  }

  void ShowPicture(const SvgNode& node, const SvgLook& look) {
    const auto size = static_cast<size_t>(node.Get(QStringLiteral("href")).size());
    if (m_uses > 0 && !m_budget.Take(size / kCharactersPerPoint)) return;
    std::unique_ptr<CImageObject> image = SvgPictureOf(node, look);
    if (!image) return m_drawing.notes.LeaveOut(DrawingPart::Picture);
    if (look.clip) {
      VectorPath frame;
      frame.AddRectangle(ToFloat(image->m_rect));
      const ClipResult result = CutByClip(frame, *look.clip, false);
      if (result == ClipResult::Outside) return;
      if (result == ClipResult::Simplified) m_drawing.notes.Simplify(DrawingPart::Clip);
    }
    Add(std::move(image));
  }

  static size_t LettersIn(const SvgNode& node) {
    auto letters = static_cast<size_t>(node.text.size());
    for (const SvgNode& child : node.children) letters += LettersIn(child);
    return letters;
  }

  void ShowText(const SvgNode& node, const SvgLook& look) {
    constexpr size_t kCostOfText = 500, kCostOfLetter = 100;
    if (m_uses > 0 && !m_budget.Take(kCostOfText + kCostOfLetter * LettersIn(node))) return;
    for (const SvgNode& child : node.children)
      if (child.name == QLatin1String("textPath")) m_drawing.notes.LeaveOut(DrawingPart::Text);
    for (std::unique_ptr<CDiagramObject>& object : MakeTextFrames(SvgTextLines(node, look, m_paints))) {
      if (look.clip && IsOutsideClip(ToFloat(object->GetBoundRect()), *look.clip)) continue;
      Add(std::move(object));
    }
  }

  // What a pattern's tile comes to, seen from afar.
  std::optional<QColor> ColourOf(const SvgNode& pattern) {
    constexpr int kLongestChain = 20, kSide = 32;
    const SvgNode* tile = &pattern;
    for (int i = 0; i < kLongestChain && tile->children.empty(); ++i) {
      const SvgNode* next = m_elements.value(SvgLinkTarget(tile->Get(QStringLiteral("href"))));
      if (!next) break;
      tile = next;
    }
    const std::vector<double> view = SvgNumbers(tile->Get(QStringLiteral("viewBox")));
    const bool hasView = view.size() == 4 && view[2] > 0 && view[3] > 0;
    SvgLook look;
    const QSizeF size =
        hasView ? QSizeF(view[2], view[3])
                : QSizeF(SvgLengthOf(*tile, look, "width", 1), SvgLengthOf(*tile, look, "height", 1));
    if (size.isEmpty()) return {};
    look.view = size;
    look.toPage.scale(kSide / size.width(), kSide / size.height());
    if (hasView) look.toPage.translate(-view[0], -view[1]);
    ReadDrawing kept = std::exchange(m_drawing, {});
    ShowChildren(*tile, look);
    const std::optional<QColor> colour = AverageOfTile(std::exchange(m_drawing, std::move(kept)), kSide);
    return colour;
  }

  void Add(std::unique_ptr<CDiagramObject> object) {
    const bool isVisible = object->m_objectKind == ObjectKind::Text ||
                           object->m_objectKind == ObjectKind::Image || object->m_fillOn ||
                           !object->m_noOutline;
    const RectF frame = ToFloat(object->m_rect);
    const bool isNear = std::abs(frame.x) < kFarthest && std::abs(frame.y) < kFarthest &&
                        std::abs(frame.Right()) < kFarthest && std::abs(frame.Bottom()) < kFarthest;
    if (isVisible && isNear && m_drawing.objects.size() < kMostObjects)
      m_drawing.objects.push_back(std::move(object));
  }

  // Of elements that others show again.
  static constexpr size_t kCostOfElement = 5, kCharactersPerPoint = 4;

  SvgNode& m_root;
  SvgElementsById m_elements;
  ReadDrawing m_drawing;
  SvgPaints m_paints{m_elements, m_drawing.notes,
                     [this](const SvgNode& pattern) { return ColourOf(pattern); }};
  std::map<std::tuple<const SvgNode*, double, double>, std::optional<VectorPath>> m_clips;
  DrawingBudget m_budget;
  int m_uses = 0;
  // Elements that are being shown, one inside the other.
  std::vector<const SvgNode*> m_open;
};

}  // namespace

ReadDrawing ReadSvg(const QByteArray& file) {
  SvgTree tree = ReadSvgTree(file);
  if (!tree.error.isEmpty()) return {.error = tree.error};
  return DrawingReader(tree.root).Read();
}
