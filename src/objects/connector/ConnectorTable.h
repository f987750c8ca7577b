#pragma once

#include <span>

// The numbers are those of files.
enum class ConnectorKind : int {
  Line = 104,
  Arrow = 105,
  DoubleArrow = 106,
  Elbow = 107,
  ElbowDown = 108,
  Corner = 109,
  RoundElbow = 110,
  RoundElbowDown = 111,
  RoundCorner = 112,
  Curve = 113,
  Steps = 114,
  RoundSteps = 115,
  Polyline = 116,
  Spline = 117,
  FirstDimension = 119,
  Length = 121,
  Height = 122,
  GapAcross = 123,
  GapDown = 124,
  SlantedHeight = 135,
  SlantedLength = 136,
  LastDimension = 139,
  FirstRelation = 151,
  LastRelation = 171,
};

constexpr bool IsDimension(ConnectorKind kind) {
  return kind >= ConnectorKind::FirstDimension && kind <= ConnectorKind::LastDimension;
}

// The way from end to end.
enum class ConnectorForm {
  Line,
  Elbow,         // leaves both ends sideways, with an upright leg between
  ElbowDown,     // leaves both ends up or down, with a level leg between
  ElbowNearest,  // from one joined object's side to the facing side of the other
  Corner,        // level from the start, then upright to the end
  Bezier,
  Steps,  // level and upright legs through any number of points
  Polyline,
  Spline,
};

struct ConnectorRow {
  ConnectorKind kind;
  const char* name;
  ConnectorForm form;
  bool isRounded = false;
  int startArrow = 1;
  int endArrow = 2;
  // Width and length of the arrowheads; 0 for those of the settings.
  int arrowSize = 0;
};

// What tells relations apart, whatever way their line takes.
enum class RelationSymbols { None, CircleAndTriangle, Diamond, Stroke };
struct RelationRow {
  bool isDashed;
  RelationSymbols symbols;
};

// Dimension lines have a table of their own. Null for them and for numbers that are no kind.
const ConnectorRow* FindConnectorRow(ConnectorKind kind);
std::span<const ConnectorRow> ConnectorRows();
// Null for a kind that is no relation.
const RelationRow* FindRelationRow(ConnectorKind kind);

// Looks the same and takes any points: the legs of elbows and corners are level or upright.
ConnectorKind SteppedKind(const ConnectorRow& row);

constexpr bool IsElbow(ConnectorForm form) {
  return form == ConnectorForm::Elbow || form == ConnectorForm::ElbowDown ||
         form == ConnectorForm::ElbowNearest;
}

// Whether the ends' legs follow from the form, so that they must not run along an edge.
constexpr bool HasOwnLegs(ConnectorForm form) {
  return form == ConnectorForm::Elbow || form == ConnectorForm::ElbowDown || form == ConnectorForm::Corner;
}

// As many points a connector has at least, dimension lines included.
int LeastPoints(ConnectorKind kind);

// Whether the user sets more points than the two ends.
constexpr bool IsDrawnPointByPoint(ConnectorForm form) {
  return form == ConnectorForm::Steps || form == ConnectorForm::Polyline || form == ConnectorForm::Spline;
}
