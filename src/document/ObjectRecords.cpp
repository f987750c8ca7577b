#include "document/ObjectRecords.h"

#include "document/records/ShapeRecord.h"

const ObjectRecord* FindObjectRecord(ObjectKind kind) {
  static const ObjectRecord* const records[] = {&kShapeRecord};
  for (const ObjectRecord* record : records)
    if (record->kind == kind) return record;
  return nullptr;
}
