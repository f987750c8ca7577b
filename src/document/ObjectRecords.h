#pragma once

#include <functional>

#include "document/RecordTable.h"
#include "objects/base/DiagramObject.h"

// How the native file keeps one kind of object: a fixed record, then arrays whose lengths stand in it.
struct ObjectRecord {
  ObjectKind kind;
  int size;
  // Where the record holds the index of the object's page.
  int pageIndexOffset;
  // Fixed record and arrays together.
  QByteArray (*write)(const CDiagramObject& object, int pageIndex);
  // Length of the arrays behind this fixed record, −1 when its counts make no sense.
  qint64 (*arraysLength)(std::span<const char> record);
  std::unique_ptr<CDiagramObject> (*read)(std::span<const char> recordAndArrays);
};

// Null for a number that is no kind.
const ObjectRecord* FindObjectRecord(ObjectKind kind);
