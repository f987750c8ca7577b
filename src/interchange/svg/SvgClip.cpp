#include "interchange/svg/SvgClip.h"

#include "interchange/svg/SvgFigure.h"
#include "platform/PathBooleans.h"

namespace {

constexpr int kFewPoints = 100, kMostPoints = 2000;
constexpr float kTolerance = 0.5f;

bool IsBox(const SvgClip& clip) {
  const RectF& box = clip.bounds;
  const auto isCorner = [&](PointF point) {
    return (std::abs(point.x - box.x) < 0.01f || std::abs(point.x - box.Right()) < 0.01f) &&
           (std::abs(point.y - box.y) < 0.01f || std::abs(point.y - box.Bottom()) < 0.01f);
  };
  return clip.area.PointCount() >= 4 && clip.area.PointCount() <= 5 &&
         std::ranges::all_of(clip.area.Points(), isCorner);
}

bool Holds(const RectF& outer, const RectF& inner) {
  return inner.x >= outer.x - kTolerance && inner.y >= outer.y - kTolerance &&
         inner.Right() <= outer.Right() + kTolerance && inner.Bottom() <= outer.Bottom() + kTolerance;
}

}  // namespace

std::optional<VectorPath> SvgClipOf(const SvgNode& clip, const SvgLook& look,
                                    const SvgElementsById& elements) {
  const bool isOfBox = clip.Get(QStringLiteral("clipPathUnits")) == QLatin1String("objectBoundingBox");
  if (clip.name != QLatin1String("clipPath") || isOfBox) return {};
  SvgLook inside = look;
  inside.properties = SvgProperties().Inside(clip);
  inside.toPage = ParseSvgTransform(inside.properties[SvgProperty::Transform]) * look.toPage;
  std::vector<VectorPath> areas;
  for (const SvgNode& child : clip.children) {
    if (child.name.isEmpty()) continue;
    SvgLook own = inside;
    own.properties = inside.properties.Inside(child);
    own.toPage = ParseSvgTransform(own.properties[SvgProperty::Transform]) * inside.toPage;
    const SvgNode* node = &child;
    if (child.name == QLatin1String("use")) {
      node = elements.value(SvgLinkTarget(child.Get(QStringLiteral("href"))));
      if (!node) continue;
      own.toPage.translate(SvgLengthOf(child, own, "x", own.view.width()),
                           SvgLengthOf(child, own, "y", own.view.height()));
      own.properties = own.properties.Inside(*node);
      own.toPage = ParseSvgTransform(own.properties[SvgProperty::Transform]) * own.toPage;
    }
    std::optional<SvgFigure> figure = SvgFigureOf(*node, own);
    if (!figure) return {};
    figure->path.Transform(own.toPage);
    figure->path.SetRule(own.properties.Is(SvgProperty::ClipRule, "evenodd") ? FillRule::Alternate
                                                                             : FillRule::Winding);
    areas.push_back(std::move(figure->path));
  }
  if (areas.empty()) return VectorPath();
  int points = 0;
  for (const VectorPath& area : areas) points += area.PointCount();
  const bool isOne = areas.size() == 1;
  if (points > kMostPoints) return isOne ? std::optional(std::move(areas.front())) : std::nullopt;
  if (isOne && points < kFewPoints) return std::move(areas.front());
  // Lines that cross one another again and again would take long at every cut.
  VectorPath united = UnitePaths(areas);
  if (united.PointCount() > kMostPoints) return {};
  return united;
}

std::shared_ptr<const SvgClip> JoinClips(const std::shared_ptr<const SvgClip>& first,
                                         const std::shared_ptr<const SvgClip>& second) {
  if (!first || first->area.PointCount() + second->area.PointCount() > kMostPoints) return second;
  return std::make_shared<const SvgClip>(CombinePaths(first->area, second->area, PathOperation::Intersect));
}

bool IsOutsideClip(const RectF& box, const SvgClip& clip) {
  const RectF& area = clip.bounds;
  return clip.area.IsEmpty() || box.x >= area.Right() || area.x >= box.Right() || box.y >= area.Bottom() ||
         area.y >= box.Bottom();
}

ClipResult CutByClip(VectorPath& path, const SvgClip& clip, bool isArea) {
  const RectF box = path.Bounds();
  // Upright and level lines have no area.
  if (IsOutsideClip(box.Inflated(0.01f, 0.01f), clip)) return ClipResult::Outside;
  if (Holds(clip.bounds, box) && IsBox(clip)) return ClipResult::Inside;
  if (!isArea || path.PointCount() + clip.area.PointCount() > kMostPoints) return ClipResult::Simplified;
  path = CombinePaths(path, clip.area, PathOperation::Intersect);
  return path.IsEmpty() ? ClipResult::Outside : ClipResult::Cut;
}
