#include "document/editing/CurveEditing.h"

#include "document/editing/Editing.h"
#include "objects/curve/BrushStrokes.h"
#include "objects/shape/ShapePainter.h"

namespace {

VectorPath PageOutline(const CDiagramObject& object) {
  VectorPath outline = *object.OutlinePath();
  if (const auto* shape = dynamic_cast<const CDrawObject*>(&object)) AddContourPaths(outline, *shape);
  outline.Translate(object.Origin().x, object.Origin().y);
  return outline;
}

// Outline, fill and effects, as far as they don't follow from the object's place.
void TakeLook(CCurveObject& curve, const CDiagramObject& object) {
  curve.Outline() = object.Outline();
  curve.Fill() = object.Fill();
  curve.Effect() = object.Effect();
  if (curve.m_radialSpotCentre != PointF{-1, -1})
    curve.m_radialSpotCentre += object.Origin() - curve.Origin();
}

template <class Change>
void EditCurrentCurve(Page& page, const char* name, Change change) {
  EditCurrent(page, name, ObjectKind::Curve,
              [&](CDiagramObject& object) { change(static_cast<CCurveObject&>(object)); });
}

}  // namespace

bool ConvertBrushToShape(CCurveObject& curve) {
  const VectorPath shape = CalligraphyShape(curve);
  if (shape.IsEmpty()) return false;
  curve.SetPagePath(shape, CurveKind::TypedPath);
  curve.m_brushKind = BrushKind::None;
  curve.m_fillOn = curve.m_windingFill = true;
  curve.m_fillKind = FillKind::Solid;
  // It had none of its own.
  if (curve.m_outlineColor == curve.m_fillColor) curve.m_noOutline = true;
  return true;
}

bool HasCurveForm(const CDiagramObject& object) { return Kinds(Can::BecomeCurve).Has(object.m_objectKind); }

std::unique_ptr<CCurveObject> MakeCurveOf(const CDiagramObject& object, CurveKind kind) {
  if (!HasCurveForm(object)) return nullptr;
  VectorPath outline = PageOutline(object);
  outline.CloseAllFigures();
  if (outline.PointCount() < 2) return nullptr;
  auto curve = std::make_unique<CCurveObject>();
  curve->SetPagePath(outline, kind);
  TakeLook(*curve, object);
  return curve;
}

CCurveObject* ReplaceByCurve(EditStep& step, const ObjectId& id, CurveKind kind) {
  const CDiagramObject* object = step.Find(id);
  if (!object) return nullptr;
  if (object->m_objectKind == ObjectKind::Curve) return &step.Modify<CCurveObject>(id);
  std::unique_ptr<CCurveObject> curve = MakeCurveOf(*object, kind);
  if (!curve) return nullptr;
  const std::vector<ObjectPtr>& objects = step.Objects();
  const auto place = std::ranges::find(objects, id, [](const ObjectPtr& each) { return each->m_id; });
  auto& added =
      static_cast<CCurveObject&>(step.Insert(std::move(curve), static_cast<int>(place - objects.begin())));
  step.Remove(id);
  step.Select(added.m_id);
  return &added;
}

void ConvertToCurve(Page& page) {
  const CDiagramObject* current = page.Current();
  if (!current || current->m_locked) return;
  EditStep step(page, QStringLiteral("Convert to Curve Object"));
  if (HasCurveForm(*current)) {
    const bool isOneFigure = PageOutline(*current).FigureCount() == 1;
    if (!ReplaceByCurve(step, current->m_id, isOneFigure ? CurveKind::Bezier : CurveKind::TypedPath)) return;
  } else if (current->m_objectKind == ObjectKind::Curve) {
    step.Modify<CCurveObject>(current->m_id).BakeOutline();
  }
  step.Commit();
}

void ConvertStrokeToShape(Page& page) {
  const CDiagramObject* current = page.Current();
  if (!current || current->m_locked) return;
  EditStep step(page, QStringLiteral("Convert Stroke to Shape"));
  CCurveObject* curve = ReplaceByCurve(step, current->m_id, CurveKind::TypedPath);
  if (!curve) return;
  if (curve->m_brushKind == BrushKind::None)
    curve->ConvertOutlineToShape();
  else if (!ConvertBrushToShape(*curve))
    return;
  step.Commit();
}

void WeldSelectedCurves(Page& page) {
  std::vector<const CCurveObject*> open;
  for (const ObjectPtr& object : page.SelectedObjects())
    if (const auto* curve = dynamic_cast<const CCurveObject*>(object.get()))
      if (!curve->m_closed && !curve->m_locked) open.push_back(curve);
  if (open.size() < 2) return;
  const std::vector<const CCurveObject*> others(open.begin() + 1, open.end());
  const ObjectId target = open.front()->m_id;
  EditStep step(page, QStringLiteral("Weld"));
  step.Modify<CCurveObject>(target).WeldCurves(others);
  QSet<ObjectId> welded;
  for (const CCurveObject* curve : others) welded.insert(curve->m_id);
  step.Remove(welded);
  step.Select(target);
  step.Commit();
}

void BreakUpCurrent(Page& page) {
  const CDiagramObject* current = page.Current();
  if (!current || current->m_locked || !HasCurveForm(*current)) return;
  const VectorPath outline = PageOutline(*current);
  EditStep step(page, QStringLiteral("Breakup Symbol into Curve Objects"));
  for (const PathFigure& each : outline.Figures()) {
    if (each.points.size() < 2) continue;
    VectorPath figure(each);
    figure.CloseAllFigures();
    auto piece = std::make_unique<CCurveObject>(figure);
    piece->Outline() = current->Outline();
    // Unfilled pieces without a line would be gone.
    piece->m_noOutline = false;
    step.Add(std::move(piece));
  }
  step.Remove(current->m_id);
  step.Select(Selection{});
  step.Commit();
}

void CloseCurrentPath(Page& page) {
  EditCurrentCurve(page, "Close Path", [](CCurveObject& curve) { curve.ClosePath(); });
}

void OpenCurrentPath(Page& page) {
  EditCurrentCurve(page, "Open Path", [](CCurveObject& curve) { curve.OpenPath(); });
}

void ReverseCurrentPath(Page& page) {
  EditCurrentCurve(page, "Reverse Path", [](CCurveObject& curve) { curve.m_reversed = !curve.m_reversed; });
}
