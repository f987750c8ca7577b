#pragma once

#include "document/ObjectRecords.h"

extern const ObjectRecord kTextRecord;

// Marked-up text had settings of paragraphs in its record that never showed. They are set back, and its empty
// lines count as they did; what shows now stands in the closing text. For an object of any kind that has been
// read and put in its place.
void ForgetUnseen(CDiagramObject& object);
