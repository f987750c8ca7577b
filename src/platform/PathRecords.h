#pragma once

#include <optional>
#include <vector>

#include <QString>

#include "platform/VectorPath.h"

// Library files of outlines: symbols (.sbm) and brushes (.bsh). A file is a plain row of records of one size,
// each with a number of its own; a record that is cut off at the file's end counts as if zeros followed.

// An outline with more points than this fits no record.
constexpr int kMostRecordPoints = 3000;

enum class RecordFile { Symbols, Brushes };

struct PathRecord {
  int id = 0;
  // From the top left of its bounds.
  VectorPath path = {};
  // Of the bounds. Only files of brushes keep them.
  float width = 0;
  float height = 0;
};

// None when the file can't be read or has no such record.
std::optional<PathRecord> ReadPathRecord(RecordFile kind, const QString& file, int id);

// In the file's order; empty when it can't be read.
std::vector<PathRecord> ReadPathRecords(RecordFile kind, const QString& file);

// A number that no record of the file has. The first symbol of a new file has number 2.
int NextRecordId(RecordFile kind, const QString& file);

// Adds the record at the end; the former file stays until the new one is complete. A number that is taken
// would hide it behind the record that has it, so it gets the next free one. Empty when that went well, else
// the reason.
QString AppendPathRecord(RecordFile kind, const QString& file, PathRecord record);

// Empties the record. Its number stays taken, since documents may still name it.
QString ClearPathRecord(RecordFile kind, const QString& file, int id);
