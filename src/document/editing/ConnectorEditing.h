#pragma once

#include <optional>

#include "document/Page.h"
#include "objects/connector/Connector.h"

// What the commands and tools for connectors do. Each call that changes something is one step to undo.

// The current object, when it is a connector.
const CConnector* ShownConnector(const Page& page);

// What a connector's end takes hold of there: the topmost object, but one that isn't text before the text
// that stands on it. What holds the other end too is a ground that both lie on. Null for none.
const CDiagramObject* FindGlueTargetAt(const PageState& page, Point at, std::optional<Point> otherEnd = {});

// A connector from one object to another, each from the side that faces the other. Relations go from table to
// table.
std::unique_ptr<CConnector> ConnectObjects(const CDiagramObject& from, const CDiagramObject& to,
                                           bool isRelation);

// --- Arrowheads ---
// Those at the picked end, or both.
void RemoveArrowhead(Page& page);
void ReverseArrowhead(Page& page);
// Whether that changes anything.
bool CanRemoveArrowhead(const Page& page);
bool CanReverseArrowhead(const Page& page);
// Of every selected connector and curve.
void SetArrowheads(Page& page, const ArrowheadStyle& arrows);

// --- Label, of every selected connector ---
void SetLabelFont(Page& page, const QString& face);
void SetLabelSize(Page& page, int size);
// Whether the current dimension line keeps its words when it changes.
void ToggleMeasuring(Page& page);
