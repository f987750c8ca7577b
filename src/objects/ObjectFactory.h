#pragma once

#include <memory>

#include "objects/base/DiagramObject.h"

// A new object with its class's defaults; null for a kind that has no class yet.
std::unique_ptr<CDiagramObject> MakeObject(ObjectKind kind);
