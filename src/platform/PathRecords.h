#pragma once

#include <optional>
#include <vector>

#include <QString>

#include "platform/VectorPath.h"

// Library files of outlines: symbols (.sbm) and brushes (.bsh). A file is a plain row of records of one size,
// each with a number of its own; a record that is cut off at the file's end counts as if zeros followed.

// An outline with more points than this fits no record.
constexpr int kMostRecordPoints = 3000;

struct SymbolPathRecord {
  int id = 0;
  VectorPath path;  // from the top left of its bounds
};

struct BrushPathRecord {
  int id = 0;
  float width = 0;  // of the bounds
  float height = 0;
  VectorPath path;
};

// None when the file can't be read or has no such record.
std::optional<SymbolPathRecord> ReadSymbolRecord(const QString& file, int id);
std::optional<BrushPathRecord> ReadBrushRecord(const QString& file, int id);

// In the file's order; empty when it can't be read.
std::vector<SymbolPathRecord> ReadSymbolRecords(const QString& file);
std::vector<BrushPathRecord> ReadBrushRecords(const QString& file);

// 0 for a file without records. One that can't be opened counts 1 for symbols and 0 for brushes, so the first
// symbol of a new file has number 2.
int GetMaxSymbolRecordId(const QString& file);
int GetMaxBrushRecordId(const QString& file);

// Adds the record at the end; the former file stays until the new one is complete. A number that is taken
// would hide it behind the record that has it, so it gets the next free one. Empty when that went well, else
// the reason.
QString AppendSymbolRecord(const QString& file, const SymbolPathRecord& record);
QString AppendBrushRecord(const QString& file, const BrushPathRecord& record);

// Empties the record. Its number stays taken, since documents may still name it.
QString ClearSymbolRecord(const QString& file, int id);
