#pragma once

#include "document/ObjectRecords.h"

extern const ObjectRecord kMeshRecord;
