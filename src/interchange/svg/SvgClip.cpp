#include "interchange/svg/SvgClip.h"

#include "interchange/svg/SvgFigure.h"
#include "platform/PathBooleans.h"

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

}  // namespace

std::optional<VectorPath> SvgClipOf(const SvgNode& clip, const SvgLook& look, const SvgElementsById& elements,
                                    int depth) {
  constexpr int kDeepest = 10;
  const bool isOfBox = clip.Get(QStringLiteral("clipPathUnits")) == QLatin1String("objectBoundingBox");
  if (clip.name != QLatin1String("clipPath") || isOfBox || depth > kDeepest) return {};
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
      own.toPage.translate(SvgLengthOf(child, own, "x", own.view.width()),
                           SvgLengthOf(child, own, "y", own.view.height()));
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
    const std::optional<VectorPath> area = SvgClipOf(*other, look, elements, depth + 1);
    if (!area) return {};
    areas = {CombinePaths(UnitePaths(areas), *area, PathOperation::Intersect)};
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

bool IsInsideClip(const VectorPath& path, const RectF& box, const SvgClip& clip) {
  const std::array corners{PointF{box.x, box.y}, PointF{box.Right(), box.y}, PointF{box.x, box.Bottom()},
                           PointF{box.Right(), box.Bottom()}};
  return Holds(clip.area, corners) || Holds(clip.area, path.Points());
}

ClipResult CutByClip(VectorPath& path, const SvgClip& clip, bool isArea) {
  const RectF box = path.Bounds();
  // Upright and level lines have no area.
  if (IsOutsideClip(box.Inflated(0.01f, 0.01f), clip)) return ClipResult::Outside;
  if (IsInsideClip(path, box, clip)) return ClipResult::Inside;
  if (!isArea || path.PointCount() + clip.area.PointCount() > kMostPoints) return ClipResult::Simplified;
  path = CombinePaths(path, clip.area, PathOperation::Intersect);
  return path.IsEmpty() ? ClipResult::Outside : ClipResult::Cut;
}
