/*
 * Turns diagram objects into bytes and back by means of tables. FindObjectRecord picks the table
 * for a kind; the calls for writing, reading and limiting values then work from that record and
 * know no kind themselves. An object becomes a block of fixed size followed by its arrays, and
 * reading takes the same two parts in the same order. IsStoredAlike uses the same tables to
 * compare two objects without a file.
 */
#include "document/ObjectRecords.h"

#include "document/records/BaseFields.h"
#include "document/records/CalendarRecord.h"
#include "document/records/ChartRecord.h"
#include "document/records/ConnectorRecord.h"
#include "document/records/CurveRecord.h"
#include "document/records/ImageRecord.h"
#include "document/records/MeshRecord.h"
#include "document/records/ShapeRecord.h"
#include "document/records/SymbolRecord.h"
#include "document/records/TableRecord.h"
#include "document/records/TextArtRecord.h"
#include "document/records/TextRecord.h"
#include "objects/table/TableObject.h"

// A new kind doesn't compile until it has its record: without one its objects could not be saved.
#pragma GCC diagnostic push
#pragma GCC diagnostic error "-Wswitch"
const ObjectRecord* FindObjectRecord(ObjectKind kind) {
  switch (kind) {
    case ObjectKind::Image:
      return &kImageRecord;
    case ObjectKind::Text:
      return &kTextRecord;
    case ObjectKind::Calendar:
      return &kCalendarRecord;
    case ObjectKind::Shape:
      return &kShapeRecord;
    case ObjectKind::Curve:
      return &kCurveRecord;
    case ObjectKind::Chart:
      return &kChartRecord;
    case ObjectKind::Table:
      return &kTableRecord;
    case ObjectKind::Symbol:
      return &kSymbolRecord;
    case ObjectKind::TextArt:
      return &kTextArtRecord;
    case ObjectKind::Mesh:
      return &kMeshRecord;
    case ObjectKind::Connector:
      return &kConnectorRecord;
  }
  // A number read from elsewhere that matches no enumerator ends up here. A default label would
  // catch it too, but would silence the error for a forgotten kind.
  return nullptr;
}
#pragma GCC diagnostic pop

const FieldRow<CDiagramObject>* FindField(const ObjectRecord& record, QByteArrayView name) {
  // Built once, at the first call. Keys and values point into the rows of BaseFields(), so those
  // rows must stay in place as long as the program runs.
  static const QHash<QByteArrayView, const FieldRow<CDiagramObject>*> baseFields = [] {
    QHash<QByteArrayView, const FieldRow<CDiagramObject>*> fields;
    for (const FieldRow<CDiagramObject>& row : BaseFields()) fields.insert(row.name, &row);
    return fields;
  }();
  // A base field wins over a field of the same name in the object's own class.
  if (const FieldRow<CDiagramObject>* row = baseFields.value(name)) return row;
  for (const FieldRow<CDiagramObject>& row : record.fields)
    if (name == row.name) return &row;
  return nullptr;
}

void WriteObject(const ObjectRecord& record, const CDiagramObject& object, int pageIndex, QByteArray& bytes) {
  const qsizetype start = bytes.size();
  // Zeros first, so that bytes which no row fills are the same in every file.
  bytes.append(record.size, '\0');
  const std::span<char> fixed(bytes.data() + start, static_cast<size_t>(record.size));
  WriteRecord(record.rows, object, fixed);
  // Must come before the arrays: appending them can move the buffer, and the span would then point
  // to freed memory. With 100 bytes present and an offset of 8, the index goes to byte 108.
  RecordEncoding::Put(pageIndex, fixed.data() + record.pageIndexOffset);
  if (record.writeArrays) record.writeArrays(object, bytes);
}

// The bytes must hold at least record.size, as first() does not check this.
void ReadObject(const ObjectRecord& record, CDiagramObject& object, std::span<const char> bytes) {
  ReadRecord(record.rows, object, bytes.first(static_cast<size_t>(record.size)));
  // What follows from these counts on sound ones.
  BringIntoRange(record, object);
  if (record.readArrays) record.readArrays(object, bytes.subspan(static_cast<size_t>(record.size)));
}

void BringIntoRange(const ObjectRecord& record, CDiagramObject& object) {
  for (const std::span<const FieldRow<CDiagramObject>> rows : {BaseFields(), record.fields})
    for (const FieldRow<CDiagramObject>& row : rows)
      if (row.bringIntoRange) row.bringIntoRange(object, row.minimum, row.maximum);
}

// A table is mostly cells, which are compared much sooner than written.
static bool HasSameArrays(const ObjectRecord& record, const CDiagramObject& a, const CDiagramObject& b) {
  if (!record.writeArrays) return true;
  // Casting the second object without a test relies on the caller having compared the kinds.
  if (const auto* first = dynamic_cast<const CTableObject*>(&a)) {
    const auto& second = static_cast<const CTableObject&>(b);
    return first->m_rows == second.m_rows && first->m_columns == second.m_columns &&
           first->m_mergedCells == second.m_mergedCells && first->m_splitCells == second.m_splitCells &&
           first->Cells() == second.Cells();
  }
  QByteArray one, other;
  record.writeArrays(a, one);
  record.writeArrays(b, other);
  return one == other;
}

bool IsStoredAlike(const CDiagramObject& a, const CDiagramObject& b) {
  const ObjectRecord* record = FindObjectRecord(a.m_objectKind);
  if (a.m_objectKind != b.m_objectKind) return false;
  const auto isSameFile = [](const PictureFile* first, const PictureFile* second) {
    return *first == *second;
  };
  if (!std::ranges::equal(a.ShownFiles(), b.ShownFiles(), isSameFile)) return false;
  // Fields are compared as well as records, since a record need not hold all of them.
  for (const std::span<const FieldRow<CDiagramObject>> rows : {BaseFields(), record->fields})
    for (const FieldRow<CDiagramObject>& row : rows)
      if (!row.isSame(a, b)) return false;
  // The page index stays zero here, so objects on different pages can still be alike.
  const auto written = [record](const CDiagramObject& object) {
    QByteArray bytes(record->size, '\0');
    WriteRecord(record->rows, object, {bytes.data(), static_cast<size_t>(bytes.size())});
    return bytes;
  };
  return written(a) == written(b) && HasSameArrays(*record, a, b);
}
