#pragma once

#include "document/FieldTable.h"
#include "document/RecordTable.h"
#include "objects/base/DiagramObject.h"

// How the native file keeps one kind of object: a fixed record, then arrays whose lengths stand in it. What
// the record does not give back follows by name at the end of the file.
struct ObjectRecord {
  ObjectKind kind;
  int size;
  // Where the record holds the index of the object's page.
  int pageIndexOffset;
  // An object for the record to be read into. What the record lacks keeps its defaults, so these must be the
  // same on every machine, whatever the settings.
  std::unique_ptr<CDiagramObject> (*make)();
  std::span<const RecordRow<CDiagramObject>> rows;
  // The members of the object's own class. Those of every object are in BaseFields().
  std::span<const FieldRow<CDiagramObject>> fields = {};
  // Length of the arrays behind this fixed record, −1 when its counts make no sense. The three are null for a
  // kind without arrays.
  qint64 (*arraysLength)(std::span<const char> record) = nullptr;
  void (*writeArrays)(const CDiagramObject& object, QByteArray& bytes) = nullptr;
  void (*readArrays)(CDiagramObject& object, std::span<const char> arrays) = nullptr;
};

// Null for a number that is no kind.
const ObjectRecord* FindObjectRecord(ObjectKind kind);
// Null when objects of that kind have no such field.
const FieldRow<CDiagramObject>* FindField(const ObjectRecord& record, QByteArrayView name);

// Appends record and arrays.
void WriteObject(const ObjectRecord& record, const CDiagramObject& object, int pageIndex, QByteArray& bytes);
// The bytes are the record and its arrays, whole.
void ReadObject(const ObjectRecord& record, CDiagramObject& object, std::span<const char> bytes);
// Whether a file would hold the two alike.
bool IsStoredAlike(const CDiagramObject& a, const CDiagramObject& b);
// Numbers that no document made with the program has are brought to the nearest that it can have.
void BringIntoRange(const ObjectRecord& record, CDiagramObject& object);
