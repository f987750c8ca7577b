#pragma once

#include <optional>

#include "document/Page.h"
#include "objects/connector/Connector.h"

// What the commands and tools for connectors do. Each call that changes something is one step to undo.

// The selected connector that commands show the values of; null for none.
const CConnector* ShownConnector(const Page& page);

// What a connector's end takes hold of there: the topmost object, but before words and photos the card that
// they stand on. A line whose other end is as near to it runs along or over it, and none begins at a floor or
// at what is locked. Null for none. `pixel` is the length of one on the page.
const CDiagramObject* FindGlueTargetAt(const PageState& page, Point at, float pixel,
                                       std::optional<Point> otherEnd = {});

// A connector from one object to another, each from the side that faces the other. Relations go from table to
// table.
std::unique_ptr<CConnector> ConnectObjects(const CDiagramObject& from, const CDiagramObject& to,
                                           bool isRelation);

// --- Arrowheads, of every selected connector and ready-made table ---
// Those at the picked end, or both.
void RemoveArrowhead(Page& page);
void ReverseArrowhead(Page& page);
// Whether that changes anything.
bool CanRemoveArrowhead(const Page& page);
bool CanReverseArrowhead(const Page& page);
// Every selected connector and curve takes its own of them, in drawing order.
void SetArrowheads(Page& page, const std::vector<ArrowheadStyle>& each);

// --- Label, of every selected connector ---
void SetLabelFont(Page& page, const QString& face);
void SetLabelSize(Page& page, int size);
// Whether dimension lines keep their words when they change: all do what the shown one does from now on.
void ToggleMeasuring(Page& page);
