#pragma once

#include <span>
#include <vector>

#include "objects/connector/Connector.h"

// What dimension lines measure, and what they are drawn of. Their points are P0 and P1, between which they
// measure, and up to two more that say where the line stands.

enum class DimensionForm {
  Ticked,    // a line between two ticks; a third point pulls the ticks out
  Sideways,  // the line lies above or below what is measured, between two extension lines
  Upright,   // the same to the left or right of it
  Gap,       // a line between ticks, or two from outside where there is no room
  Leader,    // from P0 to P1 and on to P2
  Plain,
  Shoulder,  // a leader whose arrowhead lies within its first leg
  Arc,       // about P0, from the direction of P1 to that of P2
  Offset,    // a line beside what is measured, between slanted extension lines
};

// Which way the words run.
enum class DimensionText { AlongLine, Level, Upward };

struct DimensionRow {
  ConnectorKind kind;
  const char* name;
  DimensionForm form;
  int startArrow;
  int endArrow;
  DimensionText text = DimensionText::Level;
  const char16_t* prefix = u"";
  // Arrows point at the measured place from outside.
  bool isOutside = false;
  // Short lines across the ends of an arc.
  bool hasTicks = false;
};

// Null for a kind that is no dimension line.
const DimensionRow* FindDimensionRow(ConnectorKind kind);
std::span<const DimensionRow> DimensionRows();

// All points from those that the user gave: the measured ones, then perhaps the third.
std::vector<Point> LayOutDimension(const DimensionRow& row, std::span<const Point> given);
// Whether the mouse places the line after both measured points are set.
bool HasThirdPoint(const DimensionRow& row);
void PlaceThirdPoint(CConnector& dimension, Point at);
// Points and arrowheads that follow from the others.
void CompleteDimension(CConnector& dimension);
// A line that nobody placed stands above or to the left. Before it is turned it gets a place there.
void KeepSide(CConnector& dimension);

ConnectorLines DimensionLinesOf(const CConnector& dimension);
// Degrees clockwise from the direction of P1 to that of P2, both seen from P0.
float SweepOf(const CConnector& dimension);

// As the page tells lengths, or in degrees.
QString MeasureDimension(const CConnector& dimension, Measure measure = Measure::Current());

int DimensionSegmentAt(const CConnector& dimension, PointF at);
void MoveDimensionPoint(CConnector& dimension, int point, int dx, int dy);
void MoveDimensionSegment(CConnector& dimension, int segment, int dx, int dy);
