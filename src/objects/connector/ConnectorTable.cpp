#include "objects/connector/ConnectorTable.h"

#include <algorithm>
#include <array>

#include "objects/connector/DimensionLines.h"

namespace {

constexpr int kRelationStyles = 7;

constexpr ConnectorRow Relation(int number, const char* name, int startArrow, int endArrow, int arrowSize) {
  constexpr std::array kForms{ConnectorForm::ElbowNearest, ConnectorForm::Corner, ConnectorForm::Steps};
  return {static_cast<ConnectorKind>(static_cast<int>(ConnectorKind::FirstRelation) + number),
          name,
          kForms[static_cast<size_t>(number / kRelationStyles)],
          true,
          startArrow,
          endArrow,
          arrowSize};
}

constexpr ConnectorRow kRows[] = {
    {ConnectorKind::Line, "Line", ConnectorForm::Line, false, 1, 1},
    {ConnectorKind::Arrow, "Arrow", ConnectorForm::Line},
    {ConnectorKind::DoubleArrow, "Double Arrow", ConnectorForm::Line, false, 2, 2},
    {ConnectorKind::Elbow, "Elbow", ConnectorForm::Elbow},
    {ConnectorKind::ElbowDown, "Elbow Down", ConnectorForm::ElbowDown},
    {ConnectorKind::Corner, "Corner", ConnectorForm::Corner},
    {ConnectorKind::RoundElbow, "Round Elbow", ConnectorForm::Elbow, true},
    {ConnectorKind::RoundElbowDown, "Round Elbow Down", ConnectorForm::ElbowDown, true},
    {ConnectorKind::RoundCorner, "Round Corner", ConnectorForm::Corner, true},
    {ConnectorKind::Curve, "Curve", ConnectorForm::Bezier},
    {ConnectorKind::Steps, "Steps", ConnectorForm::Steps},
    {ConnectorKind::RoundSteps, "Round Steps", ConnectorForm::Steps, true},
    {ConnectorKind::Polyline, "Polyline", ConnectorForm::Polyline},
    {ConnectorKind::Spline, "Smooth Line", ConnectorForm::Spline},
    Relation(0, "Flow", 1, 2, 6),
    Relation(1, "Message", 1, 1, 0),
    Relation(2, "Association", 1, 1, 0),
    Relation(3, "Conditional Flow", 1, 2, 6),
    Relation(4, "Default Flow", 1, 2, 6),
    Relation(5, "Data", 1, 3, 10),
    Relation(6, "Data Exchange", 3, 3, 10),
    Relation(7, "Corner Flow", 1, 2, 6),
    Relation(8, "Corner Message", 1, 1, 0),
    Relation(9, "Corner Association", 1, 1, 0),
    Relation(10, "Corner Conditional", 1, 2, 6),
    Relation(11, "Corner Default", 1, 2, 6),
    Relation(12, "Corner Data", 1, 3, 10),
    Relation(13, "Corner Exchange", 3, 3, 10),
    Relation(14, "Stepped Flow", 1, 2, 6),
    Relation(15, "Stepped Message", 1, 1, 0),
    Relation(16, "Stepped Association", 1, 1, 0),
    Relation(17, "Stepped Conditional", 1, 2, 6),
    Relation(18, "Stepped Default", 1, 2, 6),
    Relation(19, "Stepped Data", 1, 3, 10),
    Relation(20, "Stepped Exchange", 3, 3, 10),
};

constexpr std::array<RelationRow, kRelationStyles> kRelations{{
    {false, RelationSymbols::None},
    {true, RelationSymbols::CircleAndTriangle},
    {true, RelationSymbols::None},
    {false, RelationSymbols::Diamond},
    {false, RelationSymbols::Stroke},
    {true, RelationSymbols::None},
    {true, RelationSymbols::None},
}};

}  // namespace

std::span<const ConnectorRow> ConnectorRows() { return kRows; }

const ConnectorRow* FindConnectorRow(ConnectorKind kind) {
  const auto row = std::ranges::find(kRows, kind, &ConnectorRow::kind);
  return row == std::end(kRows) ? nullptr : row;
}

int LeastPoints(ConnectorKind kind) {
  if (const DimensionRow* row = FindDimensionRow(kind)) {
    if (row->form == DimensionForm::Leader || row->form == DimensionForm::Arc) return 3;
    return HasThirdPoint(*row) && row->form != DimensionForm::Ticked ? 4 : 2;
  }
  const ConnectorRow* row = FindConnectorRow(kind);
  return row && (IsElbow(row->form) || row->form == ConnectorForm::Bezier) ? 4 : 2;
}

ConnectorKind SteppedKind(const ConnectorRow& row) {
  const auto looksTheSame = [&](const ConnectorRow& steps) {
    return steps.form == ConnectorForm::Steps && steps.isRounded == row.isRounded &&
           FindRelationRow(steps.kind) == FindRelationRow(row.kind);
  };
  return std::ranges::find_if(kRows, looksTheSame)->kind;
}

const RelationRow* FindRelationRow(ConnectorKind kind) {
  if (kind < ConnectorKind::FirstRelation || kind > ConnectorKind::LastRelation) return nullptr;
  const int number = static_cast<int>(kind) - static_cast<int>(ConnectorKind::FirstRelation);
  return &kRelations[static_cast<size_t>(number % kRelationStyles)];
}
