#include "interchange/svg/SvgClip.h"

#include <numeric>

#include "interchange/svg/SvgFigure.h"
#include "platform/PathBooleans.h"
#include "platform/PathFigures.h"

namespace {

constexpr int kFewPoints = 100, kMostPoints = 2000;
constexpr double kTolerance = 0.5;

// All lie in a box, however that is turned.
bool Holds(const VectorPath& box, std::span<const PointF> points) {
  const std::vector<PointF>& corners = box.Points();
  const bool isBox = corners.size() >= 4 && corners.size() <= 5 && box.FigureCount() == 1 &&
                     std::ranges::none_of(box.Segments(), &Segment::isCurve);
  if (!isBox) return false;
  const double way = Cross(Vector(corners[1]) - corners[0], Vector(corners[2]) - corners[0]) < 0 ? -1 : 1;
  for (size_t i = 0; i < 4; ++i) {
    const Vector side = Vector(corners[(i + 1) % 4]) - corners[i];
    const double least = -kTolerance * Length(side);
    const auto isWithin = [&](PointF point) {
      return way * Cross(side, Vector(point) - corners[i]) >= least;
    };
    if (!std::ranges::all_of(points, isWithin)) return false;
  }
  return true;
}

class MaskReader {
public:
  MaskReader(const SvgNode& mask, const SvgElementsById& elements, DrawingBudget& budget)
      : m_mask(mask), m_elements(elements), m_budget(budget), m_isOpacity(IsOpacityMask(mask)) {}

  std::optional<SvgMask> Read(const SvgLook& look) {
    const bool isOfBox = m_mask.Get(QStringLiteral("maskContentUnits")) == QLatin1String("objectBoundingBox");
    if (m_mask.name != QLatin1String("mask") || isOfBox) return {};
    SvgLook inside = look;
    inside.properties = SvgProperties::Of(m_mask);
    if (!IsPlain(inside) || !TakeFilter(inside)) return {};
    for (const SvgNode& child : m_mask.children)
      if (!Take(child, inside, 0)) return {};
    if (m_area.IsEmpty()) return {};
    // Otherwise it ends a little outside of what it masks.
    if (m_mask.Get(QStringLiteral("maskUnits")) == QLatin1String("userSpaceOnUse")) {
      VectorPath frame;
      const auto side = [&](const char* name, double whole, const char* missing) {
        const QString said = m_mask.Get(QLatin1String(name));
        return static_cast<float>(
            look.Length(said.isEmpty() ? QString::fromLatin1(missing) : said, whole).value_or(0));
      };
      const double across = look.view.width(), down = look.view.height();
      frame.AddRectangle({side("x", across, "-10%"), side("y", down, "-10%"), side("width", across, "120%"),
                          side("height", down, "120%")});
      m_area = CombinePaths(m_area, frame, PathOperation::Intersect);
    }
    return SvgMask{std::move(m_area), m_share};
  }

private:
  static bool IsPlain(const SvgLook& look) {
    const auto isNone = [&](SvgProperty property) {
      return SvgLinkTarget(look.properties[property]).isEmpty();
    };
    return look.Share(SvgProperty::Opacity) == 1 && isNone(SvgProperty::ClipPath) &&
           isNone(SvgProperty::Mask);
  }

  // Design programs give masks filters that change their colours only, or nothing at all.
  bool TakeFilter(const SvgLook& look) {
    const SvgNode* filter = m_elements.value(SvgLinkTarget(look.properties[SvgProperty::Filter]));
    if (!filter) return true;
    const std::optional<SvgColourMatrix> colours = SvgColourMatrixOf(*filter);
    if (colours == kSameColours) return true;
    // It is that of all the mask then.
    constexpr size_t kAddedOpacity = 19;
    if (!colours || (*colours)[kAddedOpacity] != 0 || m_colours != kSameColours || !m_area.IsEmpty())
      return false;
    m_colours = *colours;
    return true;
  }

  // False for what lets more through in one place than in another, or can't be told.
  bool Take(const SvgNode& node, const SvgLook& around, int depth) {
    constexpr int kDeepest = 10;
    if (node.name.isEmpty()) return true;
    SvgLook look = around;
    look.properties = around.properties.Inside(node);
    look.toPage = look.OwnTransform() * around.toPage;
    if (look.properties.Is(SvgProperty::Display, "none")) return true;
    if (!IsPlain(look) || !TakeFilter(look) || depth > kDeepest) return false;
    if (node.name == QLatin1String("g")) {
      return std::ranges::all_of(node.children,
                                 [&](const SvgNode& child) { return Take(child, look, depth + 1); });
    }
    if (node.name == QLatin1String("use")) {
      const SvgNode* target = m_elements.value(SvgLinkTarget(node.Get(QStringLiteral("href"))));
      MoveToPlaceOf(node, look);
      return !target || Take(*target, look, depth + 1);
    }
    if (look.IsHidden()) return true;
    std::optional<SvgFigure> figure = SvgFigureOf(node, look);
    return figure ? TakeFigure(std::move(*figure), look) : IsUnseen(node);
  }

  static bool IsUnseen(const SvgNode& node) {
    constexpr const char* kSeen[] = {"text", "image", "svg", "switch", "a", "foreignObject"};
    return std::ranges::none_of(kSeen, [&](const char* name) { return node.name == QLatin1String(name); });
  }

  bool TakeFigure(SvgFigure figure, const SvgLook& look) {
    const SvgProperties& properties = look.properties;
    const bool hasLine = properties.Or(SvgProperty::Stroke, "none") != QLatin1String("none");
    const QString fill = properties.Or(SvgProperty::Fill, "black");
    if (hasLine) return false;
    if (fill == QLatin1String("none")) return true;
    const std::optional<QColor> colour = ParseSvgColour(fill, look.Colour());
    if (!colour) return false;
    const double opacity = colour->alphaF() * look.Share(SvgProperty::FillOpacity);
    QColor own = *colour;
    own.setAlphaF(static_cast<float>(opacity));
    const double share = ShownThrough(Recoloured(m_colours, own), m_isOpacity);
    constexpr double kNone = 0.002;
    const bool isShown = share > kNone;
    if (m_area.IsEmpty())
      m_share = share > 1 - kNone ? 1 : share;
    else if (opacity < 1 || (isShown && std::abs(share - m_share) > kNone))
      return false;
    figure.path.Transform(look.toPage);
    figure.path.SetRule(properties.Is(SvgProperty::FillRule, "evenodd") ? FillRule::Alternate
                                                                        : FillRule::Winding);
    if (!CanCombine({&m_area, 1}, figure.path, m_budget)) return false;
    if (m_area.IsEmpty() && isShown)
      m_area = std::move(figure.path);
    else if (!m_area.IsEmpty())
      m_area = CombinePaths(m_area, figure.path, isShown ? PathOperation::Unite : PathOperation::Subtract);
    return true;
  }

  const SvgNode& m_mask;
  const SvgElementsById& m_elements;
  DrawingBudget& m_budget;
  const bool m_isOpacity;
  SvgColourMatrix m_colours = kSameColours;
  VectorPath m_area;
  double m_share = 1;
};

}  // namespace

std::optional<SvgColourMatrix> SvgColourMatrixOf(const SvgNode& filter) {
  std::optional<SvgColourMatrix> colours;
  for (const SvgNode& step : filter.children) {
    if (step.name.isEmpty()) continue;
    const QString type = step.Get(QStringLiteral("type"));
    const std::vector<double> values = SvgNumbers(step.Get(QStringLiteral("values")));
    const bool isMatrix = step.name == QLatin1String("feColorMatrix") &&
                          (type.isEmpty() || type == QLatin1String("matrix")) &&
                          values.size() == kSameColours.size();
    if (!isMatrix || colours) return {};
    std::ranges::copy(values, colours.emplace().begin());
  }
  return colours;
}

QColor Recoloured(const SvgColourMatrix& matrix, const QColor& colour) {
  const std::array from{colour.redF(), colour.greenF(), colour.blueF(), colour.alphaF(), 1.0f};
  std::array<float, 4> to;
  for (size_t i = 0; i < to.size(); ++i)
    to[i] = static_cast<float>(
        std::clamp(std::inner_product(from.begin(), from.end(), &matrix[i * from.size()], 0.0), 0.0, 1.0));
  return QColor::fromRgbF(to[0], to[1], to[2], to[3]);
}

bool IsOpacityMask(const SvgNode& mask) {
  const QString type = mask.Get(QStringLiteral("mask-type")) + mask.Get(QStringLiteral("style")).remove(u' ');
  return type == QLatin1String("alpha") || type.contains(QLatin1String("mask-type:alpha"));
}

double ShownThrough(const QColor& colour, bool isOpacity) {
  const double light = 0.2126 * colour.redF() + 0.7152 * colour.greenF() + 0.0722 * colour.blueF();
  return colour.alphaF() * (isOpacity ? 1 : light);
}

bool CanCombine(std::span<const VectorPath> paths, const VectorPath& other, DrawingBudget& budget) {
  if (budget.IsUsedUp()) return false;
  VectorPath all = other;
  for (const VectorPath& path : paths) all.Append(path);
  if (all.PointCount() > kMostPoints) return false;
  // Curves count by their handles, which is near enough.
  constexpr int kCostOfCrossing = 50, kMostCrossings = 1'000'000;
  const int crossings = CountMeetings(Polylines(all), kMostCrossings);
  return budget.Take(static_cast<size_t>(all.PointCount() + kCostOfCrossing * crossings));
}

bool IsClipOfBox(const SvgNode& clip) {
  return clip.Get(QStringLiteral("clipPathUnits")) == QLatin1String("objectBoundingBox");
}

std::optional<VectorPath> SvgClipOf(const SvgNode& clip, const SvgLook& look, const SvgElementsById& elements,
                                    DrawingBudget& budget, int depth) {
  constexpr int kDeepest = 10;
  if (clip.name != QLatin1String("clipPath") || depth > kDeepest) return {};
  SvgLook inside = look;
  inside.properties = SvgProperties::Of(clip);
  inside.toPage = inside.OwnTransform() * look.toPage;
  std::vector<VectorPath> areas;
  for (const SvgNode& child : clip.children) {
    SvgLook own = inside;
    const auto enter = [&](const SvgNode& node) {
      own.properties = own.properties.Inside(node);
      own.toPage = own.OwnTransform() * own.toPage;
      return !own.properties.Is(SvgProperty::Display, "none");
    };
    if (child.name.isEmpty() || !enter(child)) continue;
    const SvgNode* node = &child;
    if (child.name == QLatin1String("use")) {
      node = elements.value(SvgLinkTarget(child.Get(QStringLiteral("href"))));
      MoveToPlaceOf(child, own);
      if (!node || !enter(*node)) continue;
    }
    if (own.IsHidden()) continue;
    const bool hasClip = !SvgLinkTarget(own.properties[SvgProperty::ClipPath]).isEmpty();
    if (node->name == QLatin1String("text") || hasClip) return {};
    // Groups are none of a clip's.
    std::optional<SvgFigure> figure = SvgFigureOf(*node, own);
    if (!figure) continue;
    figure->path.Transform(own.toPage);
    figure->path.SetRule(own.properties.Is(SvgProperty::ClipRule, "evenodd") ? FillRule::Alternate
                                                                             : FillRule::Winding);
    areas.push_back(std::move(figure->path));
  }
  if (const SvgNode* other = elements.value(SvgLinkTarget(inside.properties[SvgProperty::ClipPath]))) {
    // Both would have to count from the same place.
    if (IsClipOfBox(*other) || IsClipOfBox(clip)) return {};
    const std::optional<VectorPath> area = SvgClipOf(*other, look, elements, budget, depth + 1);
    if (!area || !CanCombine(areas, *area, budget)) return {};
    areas = {CombinePaths(UnitePaths(areas), *area, PathOperation::Intersect)};
  }
  if (areas.empty()) return VectorPath();
  const bool isOne = areas.size() == 1;
  if (isOne && areas.front().PointCount() < kFewPoints) return std::move(areas.front());
  if (!CanCombine(areas, {}, budget)) return isOne ? std::optional(std::move(areas.front())) : std::nullopt;
  // Lines that cross one another again and again would take long at every cut.
  VectorPath united = UnitePaths(areas);
  if (united.PointCount() > kMostPoints) return {};
  return united;
}

std::optional<SvgMask> SvgMaskOf(const SvgNode& mask, const SvgLook& look, const SvgElementsById& elements,
                                 DrawingBudget& budget) {
  return MaskReader(mask, elements, budget).Read(look);
}

std::shared_ptr<const SvgClip> JoinClips(const std::shared_ptr<const SvgClip>& first,
                                         const std::shared_ptr<const SvgClip>& second,
                                         DrawingBudget& budget) {
  if (!first || !CanCombine({&first->area, 1}, second->area, budget)) return second;
  return std::make_shared<const SvgClip>(CombinePaths(first->area, second->area, PathOperation::Intersect));
}

// Whether all of the box lies on that side of the clip, as no line comes near it.
static bool LiesClear(const RectF& box, const VectorPath& clip, bool isInside) {
  // Too many lines take too long for each element.
  if (clip.PointCount() > kMostPoints || clip.Contains(box.Centre()) != isInside) return false;
  VectorPath area = clip;
  area.CloseAllFigures();
  return std::ranges::none_of(area.Segments(), [&](const Segment& segment) {
    const PointF a = segment.from, d = segment.to, b = segment.isCurve ? segment.control1 : a,
                 c = segment.isCurve ? segment.control2 : d;
    const auto [left, right] = std::minmax({a.x, b.x, c.x, d.x});
    const auto [top, bottom] = std::minmax({a.y, b.y, c.y, d.y});
    return left <= box.Right() && right >= box.x && top <= box.Bottom() && bottom >= box.y;
  });
}

bool IsOutsideClip(const RectF& box, const SvgClip& clip) {
  const RectF& area = clip.bounds;
  return clip.area.IsEmpty() || box.x >= area.Right() || area.x >= box.Right() || box.y >= area.Bottom() ||
         area.y >= box.Bottom() || LiesClear(box, clip.area, false);
}

bool IsInsideClip(const VectorPath& path, const RectF& box, const SvgClip& clip) {
  const std::array corners{PointF{box.x, box.y}, PointF{box.Right(), box.y}, PointF{box.x, box.Bottom()},
                           PointF{box.Right(), box.Bottom()}};
  return Holds(clip.area, corners) || (!path.IsEmpty() && Holds(clip.area, path.Points())) ||
         LiesClear(box, clip.area, true);
}

ClipResult CutByClip(VectorPath& path, const SvgClip& clip) {
  const RectF box = path.Bounds();
  // Upright and level lines have no area.
  if (IsOutsideClip(box.Inflated(0.01f, 0.01f), clip)) return ClipResult::Outside;
  if (IsInsideClip(path, box, clip)) return ClipResult::Inside;
  if (path.PointCount() + clip.area.PointCount() > kMostPoints) return ClipResult::Simplified;
  path = CombinePaths(path, clip.area, PathOperation::Intersect);
  return path.IsEmpty() ? ClipResult::Outside : ClipResult::Cut;
}
