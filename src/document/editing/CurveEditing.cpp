#include "document/editing/CurveEditing.h"

#include "document/editing/Editing.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/Replacing.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/shape/ShapePainter.h"
#include "platform/CurveFitting.h"
#include "platform/Identifiers.h"
#include "platform/PaintedArea.h"
#include "platform/Parallel.h"
#include "platform/PathBooleans.h"
#include "platform/PathUtilities.h"

namespace {

// The nodes of one show next: that becomes the current one.
template <class Change>
void EditCurves(Page& page, const ObjectTest& canTake, Change change) {
  const CDiagramObject* shown = ShownObject(page, canTake);
  if (!shown) return;
  EditStep step(page);
  for (CDiagramObject* object : step.ModifyAll(MeantObjects(page, canTake)))
    change(static_cast<CCurveObject&>(*object));
  if (shown != page.Current()) step.Select(Selection{page.Selected().ids, shown->m_id});
  step.Commit();
}

// Covers what the brush painted, in its colour.
bool BecomeStroke(CCurveObject& curve, const VectorPath& stroke, FillRule rule) {
  if (stroke.IsEmpty()) return false;
  curve.SetPagePath(stroke, CurveKind::TypedPath);
  curve.m_brushKind = BrushKind::None;
  curve.m_fillOn = true;
  curve.m_windingFill = rule == FillRule::Winding;
  curve.m_fillKind = FillKind::Solid;
  // It had none of its own.
  if (curve.m_outlineColor == curve.m_fillColor) curve.m_noOutline = true;
  return true;
}

}  // namespace

bool ConvertBrushToShape(CCurveObject& curve) {
  return BecomeStroke(curve, CalligraphyShape(curve), FillRule::Winding);
}

ObjectPtr WithStrokeAsArea(const ObjectPtr& object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(object.get());
  if (!curve || !curve->HasOwnColours()) return object;
  std::unique_ptr<CDiagramObject> clone = curve->Clone();
  auto& stroke = static_cast<CCurveObject&>(*clone);
  if (ConvertBrushToShape(stroke)) return clone;
  VectorPath area =
      FitCurves(PaintedArea([&](Canvas& canvas) { curve->FillInside(canvas, *curve->OutlinePath()); }),
                StrokeTolerance(BrushThickness(*curve)));
  area.Translate(curve->Origin().x, curve->Origin().y);
  return BecomeStroke(stroke, area, FillRule::Alternate) ? ObjectPtr(std::move(clone)) : object;
}

bool HasCurveForm(const CDiagramObject& object) { return Kinds(Can::BecomeCurve).Has(object.m_objectKind); }

CCurveObject* ReplaceByCurve(EditStep& step, const ObjectId& id, std::optional<CurveKind> kind) {
  const CDiagramObject* object = step.Find(id);
  if (!object || !step.MayChange(id)) return nullptr;
  if (object->m_objectKind == ObjectKind::Curve) return &step.Modify<CCurveObject>(id);
  if (!HasCurveForm(*object)) return nullptr;
  std::unique_ptr<CCurveObject> curve = OneCurveOf(*object, kind);
  if (curve->PointCount() < 2) return nullptr;
  auto& added = static_cast<CCurveObject&>(step.Replace(id, std::move(curve)));
  step.Select(added.m_id);
  return &added;
}

namespace {

// What the object is clipped by clips its part, too.
void ClipWith(CDiagramObject& part, const CDiagramObject& object) {
  if (!object.IsClipped()) return;
  part.m_linked = true;
  part.m_linkName = object.m_linkName;
}

// They take the object's place, the first lowest. The largest keeps what is tied to it.
std::vector<ObjectId> PutInPlace(EditStep& step, const CDiagramObject& object, const GroupStyle& group,
                                 Curves pieces) {
  if (pieces.empty()) return {};
  std::vector<double> sizes(pieces.size());
  ParallelFor(static_cast<int>(pieces.size()), 100, [&](int begin, int end) {
    for (auto i = static_cast<size_t>(begin); i < static_cast<size_t>(end); ++i)
      sizes[i] = pieces[i]->m_fillOn ? PathArea(pieces[i]->PagePath()) : 0;
  });
  const auto largest = pieces.begin() + (std::ranges::max_element(sizes) - sizes.begin());
  std::vector<ObjectId> added;
  for (auto piece = pieces.begin(); piece != pieces.end(); ++piece) {
    CDiagramObject& now = piece == largest  ? step.Replace(object.m_id, std::move(*piece))
                          : piece < largest ? step.AddBelow(object.m_id, std::move(*piece))
                                            : step.AddAbove(object.m_id, std::move(*piece));
    now.Group() = group;
    if (piece != largest) ClipWith(now, object);
    added.push_back(now.m_id);
  }
  return added;
}

// What the line of a curve covers on the page.
VectorPath CoveredByLine(const CDiagramObject& object) {
  if (object.m_noOutline) return {};
  Pen pen = object.OutlinePen();
  VectorPath outline = *object.OutlinePath();
  if (const auto* shape = dynamic_cast<const CDrawObject*>(&object)) AddContourPaths(outline, *shape);
  if (const auto* curve = dynamic_cast<const CCurveObject*>(&object)) {
    curve->AddContourPaths(outline);
    pen = curve->LinePen();
  }
  VectorPath covered = StrokeShape(outline, pen);
  covered.Translate(object.Origin().x, object.Origin().y);
  return covered;
}

// Covers what the line did, in its colour.
std::unique_ptr<CCurveObject> MakeLineShape(const CDiagramObject& object) {
  const VectorPath covered = CoveredByLine(object);
  if (covered.IsEmpty()) return nullptr;
  auto shape = std::make_unique<CCurveObject>();
  shape->SetPagePath(covered, CurveKind::TypedPath);
  shape->m_fillOn = shape->m_noOutline = true;
  shape->m_fillKind = FillKind::Solid;
  shape->m_fillColor = shape->m_outlineColor = object.m_outlineColor;
  shape->m_fillAlpha = object.m_outlineAlpha;
  shape->Group() = object.Group();
  return shape;
}

double LengthOf(VectorPath path) {
  path.Flatten();
  double length = 0;
  for (const Segment& segment : path.Segments()) length += Distance(segment.from, segment.to);
  return length;
}

// Whether a cut keeps all of its line: it leaves only what goes round the area.
bool IsLineOfArea(const CCurveObject& curve) {
  constexpr double kRounding = 0.99;
  const VectorPath path = curve.PagePath();
  return std::ranges::all_of(path.Figures(), &PathFigure::isClosed) &&
         LengthOf(UnitePaths(std::array{path})) > kRounding * LengthOf(path);
}

Curves WithLinesAsAreas(Curves curves, LinesOfPieces lines) {
  Curves parted;
  for (std::unique_ptr<CCurveObject>& curve : curves) {
    const bool isMeant =
        lines == LinesOfPieces::AllAsAreas || (lines == LinesOfPieces::Cuttable && !IsLineOfArea(*curve));
    std::unique_ptr<CCurveObject> line = isMeant ? MakeLineShape(*curve) : nullptr;
    if (line && !curve->m_fillOn) {
      line->Effect() = curve->Effect();
      curve = std::move(line);
    }
    if (line) curve->m_noOutline = true;
    parted.push_back(std::move(curve));
    if (line) parted.push_back(std::move(line));
  }
  return parted;
}

}  // namespace

std::vector<ObjectId> ReplaceByPieces(EditStep& step, const CDiagramObject& object, LinesOfPieces lines) {
  const GroupStyle group = object.IsGrouped() ? object.Group() : GroupStyle{true, MakeObjectId(), 0};
  return PutInPlace(step, object, group, WithLinesAsAreas(CurvesOfWhole(object), lines));
}

namespace {

void ConvertOne(EditStep& step, const CDiagramObject& object, Selection& selection) {
  if (HasPieces(object)) {
    for (const ObjectId& id : ReplaceByPieces(step, object)) selection.ids.insert(id);
  } else if (HasCurveForm(object)) {
    ReplaceByCurve(step, object.m_id);
  } else {
    CCurveObject& curve = step.Modify<CCurveObject>(object.m_id);
    if (curve.m_brushKind != BrushKind::None) curve.ConvertToBezier();
    curve.BakeOutline();
    curve.ConvertToBezier();
  }
}

}  // namespace

bool CanBecomeCurve(const CDiagramObject& object) {
  if (HasCurveForm(object)) return true;
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  if (!curve) return false;
  return curve->HasBakeableLook() || (!curve->HasHandles() && curve->m_curveKind != CurveKind::StraightLine);
}

void ConvertToCurve(Page& page) { ConvertSelected(page, CanBecomeCurve, ConvertOne); }

namespace {

void ConvertStrokeOf(EditStep& step, const CDiagramObject& object, Selection& selection) {
  const ObjectId id = object.m_id;
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  if (curve && curve->m_brushKind != BrushKind::None) {
    ConvertBrushToShape(step.Modify<CCurveObject>(id));
    return;
  }
  if (HasPieces(object)) {
    for (const ObjectId& piece : ReplaceByPieces(step, object, LinesOfPieces::AllAsAreas))
      selection.ids.insert(piece);
    return;
  }
  std::unique_ptr<CCurveObject> line = MakeLineShape(object);
  if (!line) return;
  if (!object.m_fillOn) {
    line->Effect() = object.Effect();
    step.Replace(id, std::move(line));
    return;
  }
  // A fill stays below as an object of its own, and isn't selected unless its whole group is.
  step.Modify(id).m_noOutline = true;
  CDiagramObject& added = step.AddAbove(id, std::move(line));
  const bool isWithGroup = object.IsGrouped() && selection.ids.size() > 1;
  if (!isWithGroup) selection.ids.remove(id);
  selection.ids.insert(added.m_id);
  if (selection.current == id) selection.current = added.m_id;
}

}  // namespace

bool HasStrokeForShape(const CDiagramObject& object) {
  if (!Kinds(Can::Reshape).Has(object.m_objectKind)) return false;
  if (object.m_threeDMode != ThreeDMode::None) return false;
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  if (curve && curve->m_brushKind != BrushKind::None) return IsOneArea(*curve);
  return !object.m_noOutline && object.m_outlineWidth > 0;
}

void ConvertStrokeToShape(Page& page) { ConvertSelected(page, HasStrokeForShape, ConvertStrokeOf); }

ObjectPtr WithLineAsArea(const ObjectPtr& object) {
  if (HasInside(*object)) return object;
  const auto* curve = dynamic_cast<const CCurveObject*>(object.get());
  if (curve && curve->HasOwnColours()) return WithStrokeAsArea(object);
  std::unique_ptr<CCurveObject> line = MakeLineShape(*object);
  return line ? ObjectPtr(std::move(line)) : object;
}

void WeldSelectedCurves(Page& page) {
  std::vector<const CCurveObject*> open;
  for (const ObjectPtr& object : MeantObjects(page, IsOpenPath))
    if (page.State().IsEditable(*object)) open.push_back(static_cast<const CCurveObject*>(object.get()));
  if (open.size() < 2) return;
  const std::vector<const CCurveObject*> others(open.begin() + 1, open.end());
  const ObjectId target = open.front()->m_id;
  EditStep step(page);
  step.Modify<CCurveObject>(target).WeldCurves(others);
  QSet<ObjectId> welded;
  for (const CCurveObject* curve : others) welded.insert(curve->m_id);
  step.MergeInto(target, welded);
  step.Select(Selection{page.Selected().ids, target});
  step.Commit();
}

namespace {

std::vector<VectorPath> FiguresOf(const VectorPath& outline) {
  std::vector<VectorPath> figures;
  for (const PathFigure& figure : outline.Figures())
    if (figure.points.size() > 1) figures.emplace_back(figure);
  return figures;
}

// Each figure with the holes that lie right inside it, so that letters keep their counters.
std::vector<VectorPath> WithHoles(const VectorPath& outline) {
  const std::vector<VectorPath> figures = FiguresOf(outline);
  // Those that only touch have a point in common, too.
  const auto holdsMostOf = [](const VectorPath& outer, const VectorPath& inner) {
    int inside = 0, all = 0;
    for (const Segment& segment : inner.Segments()) {
      inside += outer.Contains(segment.to);
      ++all;
    }
    return 2 * inside > all;
  };
  const auto isAround = [&](const VectorPath& outer, const VectorPath& inner) {
    return &outer != &inner && outer.Contains(inner.Points().front()) && holdsMostOf(outer, inner);
  };
  std::vector<size_t> depths;
  for (const VectorPath& figure : figures)
    depths.push_back(static_cast<size_t>(
        std::ranges::count_if(figures, [&](const VectorPath& other) { return isAround(other, figure); })));
  std::vector<VectorPath> pieces;
  for (size_t i = 0; i < figures.size(); ++i) {
    if (depths[i] % 2 != 0) continue;
    VectorPath& piece = pieces.emplace_back(figures[i]);
    for (size_t hole = 0; hole < figures.size(); ++hole)
      if (depths[hole] == depths[i] + 1 && isAround(figures[i], figures[hole])) piece.Append(figures[hole]);
  }
  return pieces;
}

// Lines enclose no holes, nor do figures that run the same way where each adds to the fill.
std::vector<VectorPath> PartsOf(const CCurveObject& curve) {
  const VectorPath path = curve.PagePath();
  VectorPath aligned = path;
  AlignFigures(aligned);
  const bool hasHoles = curve.m_fillOn && !(curve.m_windingFill && aligned.Points() == path.Points());
  return hasHoles ? WithHoles(path) : FiguresOf(path);
}

void BreakUp(EditStep& step, const CDiagramObject& object, Selection& selection) {
  constexpr double kLeastArea = 0.01;
  Curves pieces;
  for (const std::unique_ptr<CCurveObject>& curve : CurvesOf(object))
    for (const VectorPath& figure : PartsOf(*curve)) {
      auto piece = std::make_unique<CCurveObject>(figure);
      TakeLook(*piece, *curve);
      // Unfilled pieces without a line would be gone.
      if (!piece->m_fillOn) piece->m_noOutline = false;
      if (piece->m_noOutline && PathArea(figure) < kLeastArea) continue;
      pieces.push_back(std::move(piece));
    }
  for (const ObjectId& id : PutInPlace(step, object, object.Group(), std::move(pieces)))
    selection.ids.insert(id);
}

}  // namespace

void BreakUpSelection(Page& page) { ConvertSelected(page, HasCurveForm, BreakUp); }

bool IsOpenPath(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Curve && !static_cast<const CCurveObject&>(object).m_closed;
}

bool IsClosedPath(const CDiagramObject& object) {
  return object.m_objectKind == ObjectKind::Curve && !IsOpenPath(object);
}

void ClosePaths(Page& page) {
  EditCurves(page, IsOpenPath, [](CCurveObject& curve) { curve.ClosePath(); });
}

void OpenPaths(Page& page) {
  EditCurves(page, IsClosedPath, [](CCurveObject& curve) { curve.OpenPath(); });
}

void ReversePaths(Page& page) {
  EditCurves(page, ObjectKind::Curve, [](CCurveObject& curve) { curve.m_reversed = !curve.m_reversed; });
}
