/*
 * Reshapes selected objects by node, corner, knife and brush, turning them into curves where
 * needed. Commands on a picked node or segment, save breaking at a node, change the current curve
 * through EditPath, which drops a step that left the path the same. Commands aimed at a place hand
 * an edit function to EditPathsIn, which runs it on a scratch page for each selected object there
 * and takes the outcome over as one step. An edit must answer false when it achieved nothing, so
 * that its half-made changes go uncommitted. Where a curve falls in two, AddPiece settles which
 * part keeps the id.
 */
#include "document/editing/PathEditing.h"

#include <functional>
#include <ranges>

#include "document/PressMeaning.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/Editing.h"
#include "document/editing/Replacing.h"
#include "objects/base/ObjectCopies.h"
#include "objects/curve/CurveTable.h"
#include "objects/curve/NodeLinks.h"
#include "objects/curve/PathNodes.h"
#include "platform/FreehandStroke.h"
#include "platform/Identifiers.h"
#include "platform/PathBooleans.h"
#include "platform/PathChain.h"
#include "platform/PathFigures.h"

namespace {

const CCurveObject* CurrentCurve(const Page& page) {
  return dynamic_cast<const CCurveObject*>(page.Current());
}

bool HasClosedFigure(const VectorPath& outline) {
  return std::ranges::any_of(outline.Figures(), &PathFigure::isClosed);
}

// Knife and brush work on areas, so they need something closed. A curve answers by its own flag,
// other objects by whether at least one figure of the outline is closed.
bool TakesUse(const CDiagramObject& object, PathUse use) {
  const VectorPath& outline = *object.OutlinePath();
  if (use == PathUse::SmoothCorner) return HasStraightCorner(outline);
  if (use != PathUse::Knife && use != PathUse::Brush) return true;
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  return curve ? curve->m_closed : HasClosedFigure(outline);
}

// These kinds are made of three points.
bool HasNoSegments(const CCurveObject& curve) {
  return curve.m_curveKind == CurveKind::ThreePointRectangle ||
         curve.m_curveKind == CurveKind::ThreePointEllipse;
}

bool IsTurned(const CCurveObject& curve) { return !curve.ToPage().isIdentity(); }

// Compares shape alone: a change of colour, line or transform doesn't count as a change of the
// path.
bool HasSamePath(const CCurveObject& a, const CCurveObject& b) {
  return a.m_curveKind == b.m_curveKind && a.m_closed == b.m_closed && a.m_rect == b.m_rect &&
         a.Points() == b.Points() && a.PointTypes() == b.PointTypes();
}

// Node editing is the more lenient use: it takes a curve even with a contour, and distorted
// objects too, since PrepareNodes can turn them into plain curves first. The other uses refuse
// both.
bool HasPath(const CDiagramObject& object, PathUse use) {
  if (object.m_locked || object.m_threeDMode != ThreeDMode::None) return false;
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  if (use == PathUse::EditNodes) return curve || !HasContour(object);
  if (HasContour(object) || object.m_distortionKind != DistortionKind::None) return false;
  return TakesUse(object, use);
}

// Needs at least one point, as the area grows from the first.
RectF AreaAround(const std::vector<PointF>& points, float reach) {
  RectF area{points.front().x, points.front().y, 0, 0};
  for (const PointF point : points) area = area.United({point.x, point.y, 0, 0});
  return area.Inflated(reach, reach);
}

// A quick test by frames, before the costly work on paths. Edges that just touch count, so a level
// line with a frame of no height is still found.
bool IsOutlineIn(const RectF& area, const CDiagramObject& object) {
  const RectF outline = OutlineOnPage(object).Bounds();
  return outline.x <= area.Right() && area.x <= outline.Right() && outline.y <= area.Bottom() &&
         area.y <= outline.Bottom();
}

// What the edit is to change of the object: itself, or its pieces, which become objects. The topmost first.
std::vector<ObjectId> PartsToEdit(Page& page, const CDiagramObject& object, LinesOfPieces lines) {
  // An object without pieces costs no step here. Otherwise the split is committed by itself, and
  // EditPathsIn has to undo it when no piece is changed afterwards.
  if (!HasPieces(object)) return {object.m_id};
  EditStep step(page);
  std::vector<ObjectId> pieces = ReplaceByPieces(step, object, lines);
  step.Commit();
  std::ranges::reverse(pieces);
  return pieces;
}

// False when the edit changes none of them.
template <class Edit>
bool EditParts(Page& page, const std::vector<ObjectId>& parts, PathUse use, Edit edit) {
  bool hasChanged = false;
  // Each part has its own step, so a refused one leaves no trace while the others keep their
  // changes. An edit may remove its own part but not a later one, which is looked up here by id.
  for (const ObjectId& id : parts) {
    EditStep step(page);
    if (!edit(step, *page.Find(id)) || !step.Commit()) continue;
    hasChanged = true;
    // A segment is taken from what one sees there.
    if (use == PathUse::DeleteSegment) break;
  }
  return hasChanged;
}

// Selects what is left of an object's parts, with all that came of its group where that was selected whole.
void SelectRest(const Page& page, const ObjectId& object, const std::vector<ObjectId>& parts, bool withGroup,
                Selection& selected) {
  for (const ObjectId& id : parts) {
    const CDiagramObject* rest = page.Find(id);
    // The edit may have removed this part altogether, as when its one segment was deleted.
    if (!rest) continue;
    selected.ids.insert(id);
    if (withGroup) selected.ids |= SelectionOf(page.State(), *rest).ids;
    // Applies at most once: as soon as a part has become the current one, the comparison with the
    // object's id fails. With the topmost part first, that is the topmost one left.
    if (selected.current == object && !page.Find(object)) selected.current = id;
  }
}

// Does to each selected object in the area what the edit does to one alone, all in one step. An object for
// which the edit answers false stays as it is. `settle` sees what became of an object of several pieces.
template <class Edit>
bool EditPathsIn(const RectF& area, Page& page, PathUse use, Edit edit,
                 LinesOfPieces lines = LinesOfPieces::Keep,
                 const std::function<void(Page&, const CDiagramObject&)>& settle = {}) {
  EditStep step(page);
  // Edits pile up here as steps of their own, while `page` stays untouched until the end. That
  // keeps the objects being looped over as they were before the first edit.
  Page edited(page.SharedState());
  Selection selected = page.Selected();
  // Picked nodes and segments are indices into the old path and would point at something else
  // after the edit.
  selected.path = {};
  for (const ObjectPtr& object : MeantObjects(page, HasPathFor(use))) {
    if (!IsOutlineIn(area, *object) || !step.MayChange(object->m_id)) continue;
    // Has to be asked before the edit, while the object's group can still be compared with what
    // was selected.
    const bool isWhole = selected.ids.contains(SelectionOf(page.State(), *object).ids);
    const int before = edited.LastEdit();
    const std::vector<ObjectId> parts = PartsToEdit(edited, *object, lines);
    if (EditParts(edited, parts, use, edit)) {
      if (settle && parts.size() > 1) settle(edited, *object);
      SelectRest(edited, object->m_id, parts, isWhole, selected);
    } else if (edited.LastEdit() != before) {
      // Nothing but the split into pieces was committed, so a single undo brings the object back
      // whole.
      edited.Undo();
    }
  }
  edited.Select(std::move(selected));
  step.TakeOver(edited);
  return step.Commit();
}

// Changes the current curve. The change answers what is picked of the path afterwards.
template <class Change>
void EditPath(Page& page, Change change) {
  // Stays the old version while the step changes its own, which is what makes the comparison below
  // possible.
  const CCurveObject* curve = CurrentCurve(page);
  if (!curve) return;
  EditStep step(page);
  CCurveObject& changed = step.Modify<CCurveObject>(curve->m_id);
  const PathPick pick = change(changed, page.Selected().path);
  // Leaving without a commit keeps a command without effect, such as one with nothing picked, out
  // of the undo history.
  if (HasSamePath(changed, *curve)) return;
  step.Select({{curve->m_id}, curve->m_id, pick});
  step.Commit();
}

std::unique_ptr<CCurveObject> PieceLike(const CCurveObject& source) {
  return std::unique_ptr<CCurveObject>(static_cast<CCurveObject*>(source.CloneAsNew().release()));
}

// Closed curves are measured by area, open ones by the diagonal of their frame, not their length:
// a line that winds about within 30 by 40 counts as 50. The two results can't be compared with
// each other, so both parts must be of the same sort.
double SizeOf(const CCurveObject& curve) {
  const RectF frame = curve.TransformedFrame();
  return curve.m_closed ? PathArea(curve.PagePath()) : std::hypot(frame.width, frame.height);
}

// What was cut off a curve lies right above the rest. The larger one keeps what is tied to the curve.
void AddPiece(EditStep& step, const ObjectId& id, std::unique_ptr<CCurveObject> piece) {
  const auto& rest = static_cast<const CCurveObject&>(*step.Find(id));
  if (SizeOf(*piece) > SizeOf(rest)) {
    // If 70 was cut off and 30 is left, the piece of 70 takes over the id and the 30 goes above it
    // under a new one. The copy must be made before Replace, which puts another object in the
    // place that `rest` refers to. Parts of equal size stay as they are.
    std::unique_ptr<CCurveObject> smaller = PieceLike(rest);
    step.Replace(id, std::move(piece));
    piece = std::move(smaller);
  }
  step.AddAbove(id, std::move(piece));
}

// --- Strokes of the knife ---

std::optional<PointF> NearestOnOutline(const std::vector<PointF>& chain, PointF at, float reach) {
  std::optional<PointF> nearest;
  // Neighbouring Beziers share an end point, hence steps of three: 7 points are two pieces, from 0
  // and from 3.
  for (size_t i = 0; i + 3 < chain.size(); i += 3) {
    const Bezier piece{chain[i], chain[i + 1], chain[i + 2], chain[i + 3]};
    const PointF place = ToPoint(piece.At(NearestParameter(piece, at)));
    if (Distance(place, at) <= reach && (!nearest || Distance(place, at) < Distance(*nearest, at)))
      nearest = place;
  }
  return nearest;
}

// Nearest to `from`.
std::optional<PointF> CrossingOf(const std::vector<Polyline>& outline, PointF from, PointF to) {
  const Vector way = to - from;
  // Places on the way run from 0 to 1, so 2 stands for no crossing yet.
  double first = 2;
  for (const Polyline& figure : outline) {
    for (size_t i = 0; i < figure.points.size(); ++i) {
      // The remainder leads from the last point back to the first, so each figure is treated as
      // closed.
      const Vector start = figure.points[i], side = figure.points[(i + 1) % figure.points.size()] - start;
      const double across = Cross(way, side);
      // Parallel lines have no single crossing, and a side or way without length ends here too,
      // before the division.
      if (across == 0) continue;
      // Solves for both lines at once. On the way from (0, 0) to (10, 0), a side from (4, -5) to
      // (4, 5) gives 40 / 100 = 0.4 and 50 / 100 = 0.5: they meet at (4, 0).
      const double onWay = Cross(start - from, side) / across, onSide = Cross(start - from, way) / across;
      if (onWay >= 0 && onWay <= 1 && onSide >= 0 && onSide <= 1) first = std::min(first, onWay);
    }
  }
  return first <= 1 ? std::optional(ToPoint(Vector(from) + way * first)) : std::nullopt;
}

// A cut needs points only where it bends. Two of them are a straight one, more a chain of Beziers.
std::vector<PointF> SmoothChain(const std::vector<PointF>& stroke, float reach) {
  constexpr float kReachInPixels = 5, kFar = 1000;
  // The reach is taken as five pixels, which gives the size of one: a reach of 10 makes it 2.
  FreehandStyle style = FreehandStyle::For(60, reach / kReachInPixels);
  // Spacing this wide leaves bends as the reason for a point, not the length of the stroke.
  style.spacing = kFar * style.pixel;
  std::vector<PointF> points = PointsOfStroke(stroke, style);
  if (points.size() == 2) return points;
  VectorPath smooth;
  smooth.AddCurve(points);
  return smooth.Points();
}

// All that lies on one side of a stroke that passes the whole frame: it is closed far outside.
VectorPath SideOf(const std::vector<PointF>& stroke, const RectF& frame) {
  // Which of the two sides comes out depends on the angles of the ends. CutAcross can take either,
  // as it uses what lies within and what is left.
  const PointF middle = frame.Centre();
  double reach = std::hypot(frame.width, frame.height);
  for (const PointF point : stroke) reach = std::max<double>(reach, Distance(point, middle));
  const auto angleOf = [&](PointF point) {
    const Vector way = point - middle;
    return std::atan2(way.y, way.x);
  };
  const double from = angleOf(stroke.back()), to = angleOf(stroke.front());
  VectorPath side;
  side.StartFigure();
  if (stroke.size() == 2)
    side.AddLines(stroke);
  else
    side.AddBeziers(stroke);
  // Its chords stay clear of the frame and of the stroke.
  constexpr int kSteps = 8;
  // The leg from each end runs straight away from the middle. If the ends lie beside the frame, as
  // IsAcross asks, the legs can't enter it again.
  std::vector<PointF> way{stroke.back()};
  for (int i = 0; i <= kSteps; ++i) {
    // The angles differ by at most a full turn, so a chord spans 45 degrees at most and stays at
    // least 3 * cos(22.5°), about 2.77 times the reach, from the middle. All of the stroke and the
    // frame lie within one reach.
    const double angle = from + (to - from) * i / kSteps;
    way.push_back(ToPoint(middle + Vector(std::cos(angle), std::sin(angle)) * (3 * reach)));
  }
  side.AddLines(way);
  side.CloseFigure();
  return side;
}

// What of the stroke lies inside the figure, as a chain of Beziers. False when it doesn't pass through.
bool TrimToOutline(std::vector<PointF>& stroke, const VectorPath& outline, float reach) {
  // `stroke` is overwritten at the very end, so it is unchanged whenever the answer is false.
  if (stroke.size() < 2) return false;
  const std::vector<PointF> chain = BezierChain(outline);
  VectorPath flat = outline;
  flat.Flatten();
  const std::vector<Polyline> lines = Polylines(flat);

  std::vector<PointF> inside;
  // A stroke that starts close to the line, on either side of it, is taken to start on it.
  // Otherwise the loop looks for the first crossing.
  if (const auto start = NearestOnOutline(chain, stroke.front(), reach)) inside.push_back(*start);
  bool isThrough = false;
  for (size_t i = 1; i < stroke.size() && !isThrough; ++i) {
    PointF from = stroke[i - 1];
    if (inside.empty()) {
      const auto start = CrossingOf(lines, from, stroke[i]);
      if (!start) continue;
      inside.push_back(*start);
      from = *start;
    }
    // Beyond the place where it came in.
    const float length = Distance(from, stroke[i]), skipped = reach - Distance(inside.front(), from);
    if (skipped > 0 && length <= skipped) continue;
    if (skipped > 0) from = Between(from, stroke[i], skipped / length);
    const auto end = CrossingOf(lines, from, stroke[i]);
    isThrough = end.has_value();
    inside.push_back(end.value_or(stroke[i]));
  }
  if (inside.empty()) return false;
  if (!isThrough) {
    const auto end = NearestOnOutline(chain, stroke.back(), reach);
    if (!end) return false;
    // The snapped end replaces the last point of the stroke, but never the entry.
    if (inside.size() > 1) inside.pop_back();
    inside.push_back(*end);
  }
  // Both ends may lie on the line while the stroke runs round the outside. The middle of its first
  // stretch tells.
  if (inside.size() < 2 || !outline.Contains(Between(inside[0], inside[1], 0.5f))) return false;
  stroke = SmoothChain(inside, reach);
  return true;
}

// Deleting the segment of such a curve leaves nothing, so the caller removes the object. Kinds
// without nodes count as one segment whatever they look like.
bool HasOneSegment(const CCurveObject& curve) {
  VectorPath outline;
  curve.AddCurvePath(outline);
  const SegmentRange segments = outline.Segments();
  return FindCurveRow(curve.m_curveKind)->nodes == NodeModel::None || curve.PointCount() == 2 ||
         std::ranges::distance(segments.begin(), segments.end()) == 1;
}

// Several figures would hang together in one Bezier curve.
CurveKind KindFor(const CDiagramObject& object) {
  return object.OutlinePath()->FigureCount() > 1 ? CurveKind::TypedPath : CurveKind::Bezier;
}

// Whether a figure lies inside an even number of others: it has an area of its own, no hole.
bool IsArea(const VectorPath& outline, const PathFigure& figure) {
  // In a ring with an island, the outer line lies in none and is an area, the hole lies in one and
  // isn't, the island lies in two and is. One point stands for the whole figure, which presumes
  // that figures don't cross.
  return std::ranges::count_if(outline.Figures(),
                               [&](const PathFigure& other) {
                                 return other.first != figure.first &&
                                        VectorPath(other).Contains(figure.points.front());
                               }) %
             2 ==
         0;
}

// The figure that the stroke passes through first. All cuts leave the rest in the curve and answer what is
// cut off.
VectorPath CutFirstFigure(CCurveObject& curve, const std::vector<PointF>& stroke, float reach) {
  const VectorPath outline = curve.PagePath();
  for (const PathFigure& figure : outline.Figures()) {
    // Each figure gets the full stroke afresh. They are tried in the order of the outline, and the
    // first that can be cut ends the search; an empty path means that none could.
    std::vector<PointF> cut = stroke;
    if (figure.isClosed && IsArea(outline, figure) && TrimToOutline(cut, VectorPath(figure), reach))
      return curve.KnifeCut(std::move(cut));
  }
  return {};
}

// From beside the frame to beside it.
bool IsAcross(const RectF& frame, const std::vector<PointF>& stroke) {
  return stroke.size() > 1 && !frame.Contains(stroke.front()) && !frame.Contains(stroke.back());
}

// Everything that lies on the other side.
VectorPath CutAcross(CCurveObject& curve, const std::vector<PointF>& stroke) {
  const VectorPath whole = curve.PagePath(), side = SideOf(stroke, whole.Bounds());
  const VectorPath rest = CombinePaths(whole, side, PathOperation::Subtract);
  const VectorPath cutOff = CombinePaths(whole, side, PathOperation::Intersect);
  // The stroke missed the shape although it passed the frame. The curve hasn't been touched yet.
  if (rest.IsEmpty() || cutOff.IsEmpty()) return {};
  curve.SetPagePath(rest);
  // Both sides are areas now. The piece is cloned from the curve after this and so is closed as
  // well.
  curve.m_closed = true;
  return cutOff;
}

bool LiesIn(const VectorPath& area, const CDiagramObject& object) {
  VectorPath outline = OutlineOnPage(object);
  outline.Flatten();
  const auto inside = std::ranges::count_if(outline.Points(), [&](PointF at) { return area.Contains(at); });
  // A majority decides, since points along the cut lie right on the border and may fall either
  // way: 6 of 10 are enough, 5 are not.
  return 2 * inside > outline.PointCount();
}

// What was one object and is cut through becomes a group on each side.
void PartGroup(Page& page, const CDiagramObject& object, const std::vector<PointF>& stroke) {
  const RectF frame = PageOutline(object).Bounds();
  // `object` is the state before the edit, so this asks whether it already belonged to a group;
  // such a group stays together. A stroke that ends within the frame doesn't part the object
  // either.
  if (object.IsGrouped() || !IsAcross(frame, stroke)) return;
  const VectorPath side = SideOf(stroke, frame);
  // Made once, so that all pieces on this side share one group. Those on the other side keep
  // theirs.
  const GroupStyle other{true, MakeObjectId(), 0};
  EditStep step(page);
  for (const ObjectPtr& piece : GroupOf(page.State(), *page.Find(object.m_id)))
    if (LiesIn(side, *piece)) step.Modify(piece->m_id).Group() = other;
  step.Commit();
}

}  // namespace

ObjectTest HasPathFor(PathUse use) {
  // The use is captured by value because the test outlives this call.
  return {Can::Reshape, [use](const CDiagramObject& object) { return HasPath(object, use); }};
}

// Leaves a curve without transforms selected, so that its nodes can be edited in page coordinates.
// A curve that is already so is merely selected, without a step; anything else is replaced by its
// pieces or by one curve. False when there is no such object or the replacement fails.
bool PrepareNodes(Page& page, std::optional<PointF> clicked) {
  const CDiagramObject* object = ShownObject(page, HasPathFor(PathUse::EditNodes));
  if (!object) return false;
  const auto* curve = dynamic_cast<const CCurveObject*>(object);
  if (curve && !IsTurned(*curve)) {
    if (object != page.Current()) page.Select(object->m_id);
    return true;
  }
  EditStep step(page);
  if (HasPieces(*object)) {
    const std::vector<ObjectId> pieces = ReplaceByPieces(step, *object);
    // Searched from the top down, so the piece one sees at the click wins. Without a click, or
    // with none hit, the selection falls back on the object's own id.
    const auto shown = std::ranges::find_if(pieces | std::views::reverse, [&](const ObjectId& id) {
      return clicked && step.Find(id)->HitTest(*clicked);
    });
    step.Select(shown != pieces.rend() ? *shown : object->m_id);
    return step.Commit();
  }
  CCurveObject* path = ReplaceByCurve(step, object->m_id, KindFor(*object));
  if (!path) return false;
  path->BakeTransforms();
  step.Select(path->m_id);
  return step.Commit();
}

void AddPickedNode(Page& page) {
  EditPath(page, [](CCurveObject& curve, const PathPick& pick) -> PathPick {
    return {.anchor = curve.AddNode(pick.segment, pick.at)};
  });
}

void DeletePickedNode(Page& page) {
  EditPath(page, [](CCurveObject& curve, const PathPick& pick) -> PathPick {
    // The pick is cleared afterwards, as its index no longer means this node.
    curve.DeleteNode(pick.anchor);
    return {};
  });
}

// The pick is kept, so `change` must leave the numbering of the nodes as it is.
void ChangePickedNode(Page& page, void (CCurveObject::*change)(int anchor)) {
  EditPath(page, [change](CCurveObject& curve, const PathPick& pick) {
    (curve.*change)(pick.anchor);
    return pick;
  });
}

void MakePickedSegmentStraight(Page& page) {
  EditPath(page, [](CCurveObject& curve, const PathPick& pick) {
    // A negative index means that no segment is picked; then the node's index serves as that of
    // the segment.
    curve.MakeSegmentStraight(pick.segment >= 0 ? pick.segment : pick.anchor);
    return pick;
  });
}

void BreakAtPickedNode(Page& page) {
  const CCurveObject* current = CurrentCurve(page);
  if (!current) return;
  EditStep step(page);
  if (!step.MayChange(current->m_id)) return;
  std::unique_ptr<CCurveObject> first =
      step.Modify<CCurveObject>(current->m_id).BreakAt(page.Selected().path.anchor);
  // Without a part broken off the step is dropped, along with whatever BreakAt did to the curve.
  if (!first) return;
  AddPiece(step, current->m_id, std::move(first));
  // The id belongs to the larger part by now, whichever side of the break that is.
  step.Select(current->m_id);
  step.Commit();
}

bool DeleteSegmentAt(Page& page, PointF at, float reach) {
  const auto deleteFrom = [&](EditStep& step, const CDiagramObject& object) {
    CCurveObject* curve = ReplaceByCurve(step, object.m_id, KindFor(object));
    if (!curve) return false;
    // The click is in page coordinates, so transforms have to go before the segments are tested.
    if (IsTurned(*curve)) curve->BakeTransforms();
    if (HasNoSegments(*curve)) curve->ConvertToBezier();
    const bool hasSegments = FindCurveRow(curve->m_curveKind)->nodes != NodeModel::None;
    // Kinds without segments are hit anywhere on their line. Their -1 never reaches DeleteSegment,
    // because HasOneSegment holds for them and the object is removed.
    const int segment = hasSegments ? curve->HitTestSegment(at, reach) : -1;
    if (hasSegments ? segment < 0 : !curve->PagePath().IsOnLine(at, reach)) return false;
    const ObjectId id = curve->m_id;
    if (HasOneSegment(*curve)) {
      step.Remove(id);
      return true;
    }
    const std::vector<PointF> before = curve->DeleteSegment(segment);
    // What lay ahead of the deleted segment comes back as points, while the curve keeps the rest.
    // A single point makes no line and is dropped.
    if (before.size() > 1) {
      std::unique_ptr<CCurveObject> piece = PieceLike(*curve);
      // The clone still has the frame of the other part, so it is emptied and worked out anew from
      // its own points.
      piece->m_rect = {};
      piece->SetPointsAndTypes(before);
      piece->RecalcBounds();
      AddPiece(step, id, std::move(piece));
    }
    return true;
  };
  return EditPathsIn(AreaAround({at}, reach), page, PathUse::DeleteSegment, deleteFrom);
}

void SmoothCornerAt(Page& page, PointF at, const CornerStyle& style, float reach) {
  const auto smooth = [&](EditStep& step, const CDiagramObject& object) {
    CCurveObject* curve = ReplaceByCurve(step, object.m_id, CurveKind::TypedPath);
    if (!curve) return false;
    curve->BakeTransforms();
    // Taken after the conversion, so that becoming a curve doesn't count as a change. An object
    // without a corner in reach then keeps its kind.
    const CCurveObject before = *curve;
    curve->SmoothCorner(at, style.isFillet, static_cast<float>(style.radius), reach);
    return !HasSamePath(*curve, before);
  };
  EditPathsIn(AreaAround({at}, reach), page, PathUse::SmoothCorner, smooth);
}

bool CutAlong(Page& page, const std::vector<PointF>& stroke, float reach) {
  const auto cut = [&](EditStep& step, const CDiagramObject& object) {
    CCurveObject* curve = ReplaceByCurve(step, object.m_id, KindFor(object));
    if (!curve) return false;
    // A stroke right across the frame divides all figures together, holes included; one that
    // starts or ends within it cuts a single figure.
    const VectorPath cutOff = IsAcross(curve->PagePath().Bounds(), stroke)
                                  ? CutAcross(*curve, SmoothChain(stroke, reach))
                                  : CutFirstFigure(*curve, stroke, reach);
    if (cutOff.IsEmpty()) return false;
    std::unique_ptr<CCurveObject> piece = PieceLike(*curve);
    piece->SetPagePath(cutOff);
    AddPiece(step, object.m_id, std::move(piece));
    return true;
  };
  const auto part = [&](Page& edited, const CDiagramObject& object) {
    PartGroup(edited, object, SmoothChain(stroke, reach));
  };
  // The check comes first because AreaAround needs a point.
  return !stroke.empty() &&
         EditPathsIn(AreaAround(stroke, reach), page, PathUse::Knife, cut, LinesOfPieces::Cuttable, part);
}

void BrushAlong(Page& page, PathBrush use, const std::vector<PointF>& stroke, const StrokeBrush& brush) {
  const VectorPath area = StrokeAreaToKeep(stroke, brush);
  if (area.IsEmpty()) return;
  const auto change = [&](EditStep& step, const CDiagramObject& object) {
    CCurveObject* curve = ReplaceByCurve(step, object.m_id, CurveKind::TypedPath);
    if (!curve) return false;
    bool hasChanged = false;
    if (use == PathBrush::Erase) hasChanged = curve->Erase(area);
    if (use == PathBrush::Smudge) hasChanged = curve->Smudge(area, stroke.front());
    if (use == PathBrush::Roughen) hasChanged = curve->Roughen(area);
    // Too little is left for a line. It still counts as a change, and SelectRest passes over the
    // missing object.
    if (hasChanged && curve->PointCount() < 2) step.Remove(curve->m_id);
    return hasChanged;
  };
  EditPathsIn(area.Bounds(), page, PathUse::Brush, change,
              use == PathBrush::Roughen ? LinesOfPieces::Keep : LinesOfPieces::Cuttable);
}
