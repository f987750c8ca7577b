#pragma once

#include "objects/connector/Connector.h"

// A typical connector or dimension line that fills the box, as the gallery shows it.
std::unique_ptr<CConnector> MakeConnectorSample(ConnectorKind kind, const Rect& box);
