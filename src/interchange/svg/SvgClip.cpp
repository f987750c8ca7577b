#include "interchange/svg/SvgClip.h"

#include "interchange/svg/SvgFigure.h"
#include "platform/PathBooleans.h"

namespace {

constexpr int kFewPoints = 100, kMostPoints = 2000;
constexpr float kTolerance = 0.5f;

bool IsBox(const VectorPath& path) {
  const RectF box = path.Bounds();
  const auto isCorner = [&](PointF point) {
    return (std::abs(point.x - box.x) < 0.01f || std::abs(point.x - box.Right()) < 0.01f) &&
           (std::abs(point.y - box.y) < 0.01f || std::abs(point.y - box.Bottom()) < 0.01f);
  };
  return path.PointCount() >= 4 && path.PointCount() <= 5 && std::ranges::all_of(path.Points(), isCorner);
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
  return isOne ? std::move(areas.front()) : std::move(united);
}

std::shared_ptr<const VectorPath> JoinClips(const std::shared_ptr<const VectorPath>& first,
                                            VectorPath second) {
  if (first && first->PointCount() + second.PointCount() <= kMostPoints)
    second = CombinePaths(*first, second, PathOperation::Intersect);
  return std::make_shared<const VectorPath>(std::move(second));
}

bool IsOutsideClip(const RectF& box, const VectorPath& clip) {
  if (clip.IsEmpty()) return true;
  const RectF area = clip.Bounds();
  return box.x >= area.Right() || area.x >= box.Right() || box.y >= area.Bottom() || area.y >= box.Bottom();
}

ClipResult CutByClip(VectorPath& path, const VectorPath& clip, bool isArea) {
  const RectF box = path.Bounds();
  // Upright and level lines have no area.
  if (IsOutsideClip(box.Inflated(0.01f, 0.01f), clip)) return ClipResult::Outside;
  if (IsBox(clip) && Holds(clip.Bounds(), box)) return ClipResult::Inside;
  if (!isArea || path.PointCount() + clip.PointCount() > kMostPoints) return ClipResult::Simplified;
  path = CombinePaths(path, clip, PathOperation::Intersect);
  return path.IsEmpty() ? ClipResult::Outside : ClipResult::Cut;
}
