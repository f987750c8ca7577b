#pragma once

#include "document/FieldTable.h"
#include "objects/base/DiagramObject.h"

// What every kind of object has, whatever its plain record holds of it.
std::span<const FieldRow<CDiagramObject>> BaseFields();
