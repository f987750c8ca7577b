#include "document/editing/ShapingEditing.h"

#include <ranges>

#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/PieceCurves.h"
#include "document/editing/Replacing.h"
#include "objects/base/FillHandles.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/FloorPlan.h"
#include "platform/PathBooleans.h"
#include "platform/PathFigures.h"
#include "platform/PlaneGeometry.h"

namespace {

struct Operand {
  ObjectPtr object;
  VectorPath outline;  // on the page
};

std::vector<Operand> SelectedOutlines(const Page& page) {
  std::vector<Operand> operands;
  for (const ObjectPtr& object : MeantObjects(page, CanBeShaped)) {
    if (!page.State().IsEditable(*object)) continue;
    const ObjectPtr shown = WithStrokeAsArea(object);
    operands.push_back({shown, CoveredOutline(*shown)});
  }
  return operands;
}

// Whether each outline has at least two points in common with those that it hangs together with.
bool HangTogether(const std::vector<Operand>& operands) {
  struct Outline {
    RectF bounds;
    std::vector<Polyline> figures;
    // Where it meets those that hang together so far.
    std::optional<PointF> common = {};
    bool isReached = false;
  };
  std::vector<Outline> outlines;
  for (const Operand& operand : operands) {
    VectorPath flat = operand.outline;
    flat.Flatten();
    outlines.push_back({flat.Bounds(), Polylines(flat)});
  }
  // A corner is met by both of its sides.
  const auto meetsTwice = [](const Outline& reached, Outline& next) {
    for (const Polyline& first : reached.figures)
      for (const Polyline& second : next.figures)
        for (const PointF meeting : IntersectPolygons(first.points, second.points)) {
          if (!next.common) next.common = meeting;
          if (Distance(*next.common, meeting) >= 1) return true;
        }
    return false;
  };
  const auto isNear = [](const RectF& a, const RectF& b) {
    return a.x <= b.Right() && b.x <= a.Right() && a.y <= b.Bottom() && b.y <= a.Bottom();
  };
  std::vector<Outline*> reached{&outlines.front()};
  outlines.front().isReached = true;
  for (size_t i = 0; i < reached.size(); ++i)
    for (Outline& next : outlines) {
      if (next.isReached || !isNear(reached[i]->bounds, next.bounds)) continue;
      next.isReached = meetsTwice(*reached[i], next);
      if (next.isReached) reached.push_back(&next);
    }
  return reached.size() == outlines.size();
}

VectorPath United(const std::vector<Operand>& operands) {
  std::vector<VectorPath> outlines;
  for (const Operand& operand : operands) outlines.push_back(operand.outline);
  return UnitePaths(outlines);
}

VectorPath Common(const std::vector<Operand>& operands) {
  VectorPath common = operands.front().outline;
  for (const Operand& operand : operands | std::views::drop(1))
    common = CombinePaths(common, operand.outline, PathOperation::Intersect);
  return common;
}

// False where the second one takes nothing away, or everything.
bool IsPart(const VectorPath& rest, const VectorPath& whole) {
  constexpr double kSeen = 0.5;
  return !rest.IsEmpty() && PathArea(whole) - PathArea(rest) > kSeen;
}

VectorPath SideBySide(const std::vector<Operand>& operands) {
  VectorPath all;
  for (const Operand& operand : operands) all.Append(operand.outline);
  return all;
}

// Whether a linear gradient runs over all of the object, as it does until somebody drags its ends.
bool RunsOverAll(const CDiagramObject& object) {
  if (!object.m_fillAxisPlaced) return true;
  constexpr float kNear = 3;
  const std::unique_ptr<CDiagramObject> unplaced = object.Clone();
  unplaced->m_fillAxisPlaced = false;
  const FillStyle placed = FillAsShown(object), all = FillAsShown(*unplaced);
  return Distance(placed.m_fillHandleStart, all.m_fillHandleStart) < kNear &&
         Distance(placed.m_fillHandleEnd, all.m_fillHandleEnd) < kNear;
}

PointF SpotMiddle(const CDiagramObject& object) {
  return object.OwnBox().Centre() + PointF{object.m_gradientFocusOffsetX, object.m_gradientFocusOffsetY};
}

// A gradient that ran over all of the first object runs over all that was added, too.
void SpreadGradient(CDiagramObject& result, const CDiagramObject& first) {
  if (result.m_fillKind == FillKind::LinearGradient && RunsOverAll(first)) {
    result.m_fillAxisPlaced = false;
    result.m_fillHandleStart = result.m_fillHandleEnd = {-1, -1};
  }
  if (result.m_fillKind == FillKind::RadialSpot &&
      Distance(first.m_radialSpotCentre, SpotMiddle(first)) < 1) {
    const RectF box = result.OwnBox();
    result.m_radialSpotCentre = SpotMiddle(result);
    result.m_radialSpotRadius = std::hypot(box.width, box.height) / 2;
  }
}

// Takes the other's area away from each copy of a repeat, which become curves of one group.
void CutCopies(Page& page, const CDiagramObject& repeated, const Operand& other) {
  EditStep step(page);
  Selection selection;
  for (const ObjectId& id : ReplaceByPieces(step, repeated)) {
    auto& curve = step.Modify<CCurveObject>(id);
    const VectorPath rest = CombinePaths(curve.PagePath(), other.outline, PathOperation::Subtract);
    if (rest.PointCount() < 2) {
      step.Remove(id);
      continue;
    }
    const std::unique_ptr<CDiagramObject> whole = curve.Clone();
    curve.SetPagePath(rest);
    curve.m_closed = true;
    TakeLook(curve, *whole);
    selection.ids.insert(id);
    selection.current = id;
  }
  step.MergeInto(selection.current, {other.object->m_id});
  step.Select(std::move(selection));
  step.Commit();
}

}  // namespace

bool CanBeShaped(const CDiagramObject& object) {
  return Kinds(Can::Reshape).Has(object.m_objectKind) && !object.IsClipped();
}

QString ShapeSelection(Page& page, Shaping shaping) {
  const bool takesTwo = shaping == Shaping::Subtract || shaping == Shaping::Exclude;
  std::vector<Operand> operands = SelectedOutlines(page);
  const bool isEnough = takesTwo ? operands.size() == 2 : operands.size() > 1;
  if (!isEnough)
    return takesTwo ? QStringLiteral("Select two shapes or curves.")
                    : QStringLiteral("Select at least two shapes or curves.");
  if (shaping == Shaping::Exclude) std::swap(operands[0], operands[1]);

  VectorPath outline;
  if (shaping == Shaping::Combine)
    outline = SideBySide(operands);
  else if (takesTwo)
    outline = CombinePaths(operands[0].outline, operands[1].outline, PathOperation::Subtract);
  else if (HangTogether(operands))
    outline = shaping == Shaping::Unite ? United(operands) : Common(operands);
  if (takesTwo && !IsPart(outline, operands[0].outline))
    return outline.IsEmpty() ? QStringLiteral("Nothing would be left.")
                             : QStringLiteral("The outlines don't overlap.");
  if (outline.PointCount() < 2) return QStringLiteral("The outlines don't cross.");
  if (takesTwo && GlowsInEachCopy(*operands[0].object)) {
    CutCopies(page, *operands[0].object, operands[1]);
    return {};
  }
  auto result = std::make_unique<CCurveObject>();
  if (shaping == Shaping::Combine) {
    result->SetPagePath(outline, CurveKind::TypedPath);
  } else {
    result->SetPagePath(outline);
  }
  result->m_closed = true;
  // What something was cut away from stays as it was.
  TakeLook(*result, *operands.front().object);
  const auto isRoom = [](const Operand& operand) { return IsRoom(*operand.object); };
  if (shaping == Shaping::Unite) result->m_isRoom = std::ranges::any_of(operands, isRoom);
  if (shaping == Shaping::Unite || shaping == Shaping::Combine)
    SpreadGradient(*result, *operands.front().object);

  // It lies where that lay whose look it has, below what stands on it. A frame stays below what it shows.
  const auto isFrame = [](const Operand& operand) { return operand.object->m_linked; };
  const auto frame = std::ranges::find_if(operands, isFrame);
  const ObjectId id = (frame != operands.end() ? *frame : operands.front()).object->m_id;
  EditStep step(page);
  QSet<ObjectId> others;
  for (const Operand& operand : operands)
    if (operand.object->m_id != id) others.insert(operand.object->m_id);
  step.Replace(id, std::move(result));
  step.MergeInto(id, others);
  step.Select(Selection{page.Selected().ids, id});
  step.Commit();
  return {};
}
