#include "document/editing/ShapingEditing.h"

#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/PieceCurves.h"
#include "document/editing/Replacing.h"
#include "objects/base/FillHandles.h"
#include "objects/curve/CurveObject.h"
#include "platform/PathBooleans.h"
#include "platform/PathFigures.h"
#include "platform/PlaneGeometry.h"

namespace {

struct ShapingRow {
  Shaping shaping;
  PathOperation operation;
  bool takesTwo = false;
};

constexpr ShapingRow kShapings[] = {
    {Shaping::Combine, PathOperation::Unite},
    {Shaping::Intersect, PathOperation::Intersect},
    {Shaping::Unite, PathOperation::Unite},
    {Shaping::Subtract, PathOperation::Subtract, true},
    {Shaping::Exclude, PathOperation::Subtract, true},
};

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

// Whether the outlines have at least two points in common.
bool DoOutlinesCross(VectorPath a, VectorPath b) {
  a.Flatten();
  b.Flatten();
  std::vector<PointF> common;
  for (const Polyline& first : Polylines(a)) {
    for (const Polyline& second : Polylines(b)) {
      for (const PointF meeting : IntersectPolygons(first.points, second.points)) {
        // A corner is met by both of its sides.
        if (!common.empty() && Distance(common.front(), meeting) >= 1) return true;
        if (common.empty()) common.push_back(meeting);
      }
    }
  }
  return false;
}

// Whatever order they were drawn in, each next one must cross what the others made so far.
VectorPath Fold(std::vector<Operand> operands, PathOperation operation) {
  VectorPath result = std::move(operands.front().outline);
  operands.erase(operands.begin());
  while (!operands.empty()) {
    const auto next = std::ranges::find_if(
        operands, [&](const Operand& operand) { return DoOutlinesCross(result, operand.outline); });
    if (next == operands.end()) return {};
    result = CombinePaths(result, next->outline, operation);
    operands.erase(next);
  }
  return result;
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
  const ShapingRow& row = *std::ranges::find(kShapings, shaping, &ShapingRow::shaping);
  std::vector<Operand> operands = SelectedOutlines(page);
  const bool isEnough = row.takesTwo ? operands.size() == 2 : operands.size() > 1;
  if (!isEnough)
    return row.takesTwo ? QStringLiteral("Select two shapes or curves.")
                        : QStringLiteral("Select at least two shapes or curves.");
  if (shaping == Shaping::Exclude) std::swap(operands[0], operands[1]);

  VectorPath outline;
  if (shaping == Shaping::Combine)
    outline = SideBySide(operands);
  else if (row.takesTwo)
    outline = CombinePaths(operands[0].outline, operands[1].outline, row.operation);
  else
    outline = Fold(operands, row.operation);
  if (row.takesTwo && !IsPart(outline, operands[0].outline))
    return outline.IsEmpty() ? QStringLiteral("Nothing would be left.")
                             : QStringLiteral("The outlines don't overlap.");
  if (outline.PointCount() < 2) return QStringLiteral("The outlines don't cross.");
  if (row.takesTwo && GlowsInEachCopy(*operands[0].object)) {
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
