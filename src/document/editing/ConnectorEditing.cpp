#include "document/editing/ConnectorEditing.h"

#include <ranges>

#include "document/editing/Editing.h"
#include "objects/connector/DimensionLines.h"

namespace {

template <class Change>
void EditSelectedConnectors(Page& page, Change change) {
  if (ShownConnector(page))
    EditSelected(page, ObjectKind::Connector,
                 [&](CDiagramObject& object) { change(static_cast<CConnector&>(object)); });
}

using ArrowheadChange = void (*)(CConnector& connector, int pickedPoint);
constexpr ArrowheadChange kRemoving = [](CConnector& connector, int picked) {
  connector.RemoveArrowhead(picked);
};
constexpr ArrowheadChange kReversing = [](CConnector& connector, int) { connector.ReverseArrowheads(); };

// Whether one would see it.
bool ChangesArrowheads(const Page& page, ArrowheadChange change) {
  constexpr int kNone = 1;
  const CConnector* current = ShownConnector(page);
  if (!current || (current->m_startArrowStyle == kNone && current->m_endArrowStyle == kNone)) return false;
  // The arrowheads of plain lengths belong to them.
  const DimensionRow* dimension = FindDimensionRow(current->m_connectorKind);
  if (dimension && dimension->form == DimensionForm::Ticked) return false;
  const std::unique_ptr<CDiagramObject> copy = current->Clone();
  auto& changed = static_cast<CConnector&>(*copy);
  change(changed, page.Selected().path.anchor);
  return static_cast<const ArrowheadStyle&>(changed) != static_cast<const ArrowheadStyle&>(*current);
}

void EditArrowheads(Page& page, ArrowheadChange change) {
  if (ChangesArrowheads(page, change))
    EditSelected(page, ObjectKind::Connector, [&](CDiagramObject& object) {
      change(static_cast<CConnector&>(object), page.Selected().path.anchor);
    });
}

}  // namespace

const CConnector* ShownConnector(const Page& page) {
  return ShownObject<CConnector>(page, ObjectKind::Connector);
}

const CDiagramObject* FindGlueTargetAt(const PageState& page, Point at, std::optional<Point> otherEnd) {
  constexpr int kReach = 3;
  const CDiagramObject* text = nullptr;
  for (const ObjectPtr& object : page.Objects() | std::views::reverse) {
    if (!page.IsVisible(*object) || !object->TakesConnectors()) continue;
    const Rect bounds = object->GetBoundRect();
    if (!bounds.Inflated(kReach, kReach).Contains(at) || (otherEnd && bounds.Contains(*otherEnd))) continue;
    if (object->m_objectKind != ObjectKind::Text) return object.get();
    if (!text) text = object.get();
  }
  return text;
}

std::unique_ptr<CConnector> ConnectObjects(const CDiagramObject& from, const CDiagramObject& to,
                                           bool isRelation) {
  const Rect first = from.GetBoundRect(), second = to.GetBoundRect();
  const bool isBeside = first.bottom > second.top && first.top < second.bottom;
  const ConnectorKind kind = isRelation ? ConnectorKind::FirstRelation
                             : isBeside ? ConnectorKind::Elbow
                                        : ConnectorKind::ElbowDown;
  const std::array ends{first.Centre(), second.Centre()};
  auto connector = std::make_unique<CConnector>(kind, ends);
  connector->m_baseShapeId = static_cast<int>(kind);
  connector->Attach(0, from, ends[0]);
  connector->Attach(1, to, ends[1]);
  return connector;
}

bool CanRemoveArrowhead(const Page& page) { return ChangesArrowheads(page, kRemoving); }
bool CanReverseArrowhead(const Page& page) { return ChangesArrowheads(page, kReversing); }

void RemoveArrowhead(Page& page) { EditArrowheads(page, kRemoving); }
void ReverseArrowhead(Page& page) { EditArrowheads(page, kReversing); }

void SetArrowheads(Page& page, const ArrowheadStyle& arrows) {
  EditSelected(page, Can::HaveArrowheads,
               [&](CDiagramObject& object) { dynamic_cast<ArrowheadStyle&>(object) = arrows; });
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
  EditSelected(page, ObjectKind::Connector, [isTyped = !shown->m_labelTyped](CDiagramObject& object) {
    auto& connector = static_cast<CConnector&>(object);
    if (std::exchange(connector.m_labelTyped, isTyped) == isTyped) return;
    if (!connector.m_labelTyped) connector.Remeasure();
  });
}
