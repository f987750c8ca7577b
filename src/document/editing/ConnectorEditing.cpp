#include "document/editing/ConnectorEditing.h"

#include <ranges>

#include "document/editing/Editing.h"
#include "document/editing/TableCellEditing.h"
#include "objects/connector/DimensionLines.h"
#include "objects/curve/CurveObject.h"
#include "objects/shape/FloorPlan.h"

namespace {

template <class Change>
void EditSelectedConnectors(Page& page, Change change) {
  EditSelected(page, ObjectKind::Connector,
               [&](CDiagramObject& object) { change(static_cast<CConnector&>(object)); });
}

// --- Arrowheads of connectors, and those on the lines of ready-made tables ---

using ArrowheadChange = void (*)(CDiagramObject& object, int pickedPoint);

constexpr ArrowheadChange kRemoving = [](CDiagramObject& object, int picked) {
  if (auto* connector = dynamic_cast<CConnector*>(&object)) connector->RemoveArrowhead(picked);
  if (auto* table = dynamic_cast<CTableObject*>(&object); table && table->Traits().TakesArrows())
    table->m_arrowMode = 0;
};

constexpr ArrowheadChange kReversing = [](CDiagramObject& object, int) {
  if (auto* connector = dynamic_cast<CConnector*>(&object)) connector->ReverseArrowheads();
  if (auto* table = dynamic_cast<CTableObject*>(&object)) ReverseTableArrows(*table);
};

bool HasArrowheads(const CDiagramObject& object) {
  constexpr int kNone = 1;
  if (const auto* table = dynamic_cast<const CTableObject*>(&object))
    return table->Traits().design.arrows != DesignArrows::None;
  const auto* connector = dynamic_cast<const CConnector*>(&object);
  if (!connector || (connector->m_startArrowStyle == kNone && connector->m_endArrowStyle == kNone))
    return false;
  // The arrowheads of plain lengths belong to them.
  const DimensionRow* dimension = FindDimensionRow(connector->m_connectorKind);
  return !dimension || dimension->form != DimensionForm::Ticked;
}

// An end is picked of the current connector.
int PickedPoint(const Page& page, const CDiagramObject& object) {
  return object.m_id == page.Selected().current ? page.Selected().path.anchor : -1;
}

// Objects on which one would see it.
ObjectTest TakesChange(const Page& page, ArrowheadChange change) {
  return {Kinds(ObjectKind::Connector) | ObjectKind::Table, [&page, change](const CDiagramObject& object) {
            if (!HasArrowheads(object)) return false;
            const std::unique_ptr<CDiagramObject> changed = object.Clone();
            change(*changed, PickedPoint(page, object));
            if (const auto* table = dynamic_cast<const CTableObject*>(&object))
              return static_cast<const CTableObject&>(*changed).m_arrowMode != table->m_arrowMode;
            return dynamic_cast<const ArrowheadStyle&>(*changed) !=
                   dynamic_cast<const ArrowheadStyle&>(object);
          }};
}

void EditArrowheads(Page& page, ArrowheadChange change) {
  EditSelected(page, TakesChange(page, change),
               [&](CDiagramObject& object) { change(object, PickedPoint(page, object)); });
}

// Words stand on whatever lies below them, a photo on the card that it is grouped with.
bool StandsOn(const CDiagramObject& object, const CDiagramObject& below) {
  if (below.m_objectKind == ObjectKind::Text) return false;
  return object.m_objectKind == ObjectKind::Text ||
         (object.m_objectKind == ObjectKind::Image && AreInOneGroup(object, below) &&
          LiesWithin(object.GetBoundRect(), below.GetBoundRect()));
}

bool IsTrail(const CDiagramObject& object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  return curve && !curve->m_closed;
}

// The ends of a cloud that was drawn by hand may not quite meet.
bool IsNearlyClosed(const CDiagramObject& object) {
  const std::shared_ptr<const VectorPath> line = object.OutlinePath();
  if (!IsTrail(object) || line->IsEmpty()) return false;
  const RectF size = line->Bounds();
  return Distance(line->Points().front(), line->LastPoint()) <= std::min(size.width, size.height) / 3;
}

// In the box round a wall or a trail, but not near its line.
bool IsBesideLine(const CDiagramObject& object, PointF at, float reach) {
  const ShapeRow* row = FindShapeRow(object);
  return (IsTrail(object) || (row && row->paint.wallLine)) && !object.ShowsAt(at) &&
         !object.OutlinePath()->IsOnLine(at - object.Origin(), 2 * reach);
}

}  // namespace

const CConnector* ShownConnector(const Page& page) {
  return ShownObject<CConnector>(page, ObjectKind::Connector);
}

const CDiagramObject* FindGlueTargetAt(const PageState& page, Point at, float pixel,
                                       std::optional<Point> otherEnd) {
  constexpr float kReach = 6;
  const int reach = Truncate(std::ceil(kReach * pixel));
  // Looked for once: a map may have thousands of trails.
  std::optional<const ObjectPtr*> lowest;
  const auto hasOthersBelow = [&](const ObjectPtr& object) {
    const auto liesThere = [&](const ObjectPtr& other) {
      return other->GetBoundRect().Inflated(reach, reach).Contains(at) && page.IsVisible(*other) &&
             other->HitTest(ToFloat(at));
    };
    if (!lowest) lowest = std::to_address(std::ranges::find_if(page.Objects(), liesThere));
    return *lowest < &object;
  };
  const CDiagramObject* target = nullptr;
  for (const ObjectPtr& object : page.Objects() | std::views::reverse) {
    if (!page.IsEditable(*object) || !object->TakesConnectors() || IsFloor(*object)) continue;
    // Nobody sees the frame of a text.
    const bool isText = object->m_objectKind == ObjectKind::Text;
    const Rect bounds = object->GetBoundRect(), around = bounds.Inflated(reach, reach);
    if (!(isText ? bounds : around).Contains(at) || (otherEnd && around.Contains(*otherEnd))) continue;
    if (target && !StandsOn(*target, *object)) continue;
    // Beside a line there is nothing to join, and within a trail that comes back one means the map below it.
    if (IsBesideLine(*object, ToFloat(at), static_cast<float>(reach)) &&
        (!IsNearlyClosed(*object) || hasOthersBelow(object)))
      continue;
    target = object.get();
  }
  return target;
}

std::unique_ptr<CConnector> ConnectObjects(const CDiagramObject& from, const CDiagramObject& to,
                                           bool isRelation) {
  const Rect first = from.GetBoundRect(), second = to.GetBoundRect();
  const bool isBeside = first.bottom > second.top && first.top < second.bottom;
  // There a relation would run back through what stands before it in this row.
  const bool isInNextRow = first.bottom <= second.top && second.right < first.left;
  const ConnectorKind kind = isRelation
                                 ? isInNextRow ? ConnectorKind::RoundElbowDown : ConnectorKind::FirstRelation
                             : isBeside ? ConnectorKind::Elbow
                                        : ConnectorKind::ElbowDown;
  const std::array ends{first.Centre(), second.Centre()};
  auto connector = std::make_unique<CConnector>(kind, ends);
  if (isRelation) static_cast<ArrowheadStyle&>(*connector) = CConnector(ConnectorKind::FirstRelation, ends);
  connector->m_baseShapeId = static_cast<int>(kind);
  connector->Attach(0, from, ends[0]);
  connector->Attach(1, to, ends[1]);
  connector->m_pointsInto = {};
  // In the middle between two rows it would often lie on the border of their lanes.
  if (isRelation && isInNextRow) connector->m_legShift = -std::min(8, (second.top - first.bottom) / 4);
  return connector;
}

bool CanRemoveArrowhead(const Page& page) { return ShownObject(page, TakesChange(page, kRemoving)); }
bool CanReverseArrowhead(const Page& page) { return ShownObject(page, TakesChange(page, kReversing)); }

void RemoveArrowhead(Page& page) { EditArrowheads(page, kRemoving); }
void ReverseArrowhead(Page& page) { EditArrowheads(page, kReversing); }

void SetArrowheads(Page& page, const std::vector<ArrowheadStyle>& each) {
  EditSelected(page, Can::HaveArrowheads, [own = each.begin()](CDiagramObject& object) mutable {
    dynamic_cast<ArrowheadStyle&>(object) = *own++;
  });
}

void SetLabelFont(Page& page, const QString& face) {
  EditSelectedConnectors(
      page, [&](CConnector& connector) { connector.ChangeLetters([&] { connector.m_faceName = face; }); });
}

void SetLabelSize(Page& page, int size) {
  EditSelectedConnectors(
      page, [&](CConnector& connector) { connector.ChangeLetters([&] { connector.m_fontSize = size; }); });
}

void ToggleMeasuring(Page& page) {
  const CConnector* shown = ShownConnector(page);
  if (!shown) return;
  EditSelectedConnectors(page, [isTyped = !shown->m_labelTyped](CConnector& connector) {
    // What it tells now, also when it is to stay: another scale may have come since it was measured.
    if (std::exchange(connector.m_labelTyped, false) != isTyped) connector.Remeasure();
    connector.m_labelTyped = isTyped;
  });
}
