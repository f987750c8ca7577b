#include "document/StoredObject.h"

namespace {

// More of anything in one object is damage; the products of two such counts still fit 64 bits.
constexpr int kMostEntries = 1'000'000;

constexpr int kPointSize = 12;

// Lengths of the arrays from the counts in the record; −1 for a count that makes no sense.
struct Counts {
  std::span<const char> record;
  bool isSound = true;

  qint64 At(int offset) {
    const auto count = RecordEncoding::Get<std::int32_t>(record.data() + offset);
    isSound = isSound && count >= 0 && count <= kMostEntries;
    return isSound ? count : 0;
  }
  qint64 Result(qint64 length) const { return isSound ? length : -1; }
};

qint64 MeshLength(std::span<const char> record) {
  constexpr int kNodeSize = 64;
  Counts counts{record};
  const qint64 nodes = (counts.At(584) + 1) * (counts.At(588) + 1);
  return counts.Result(nodes * kNodeSize + counts.At(608) * kPointSize);
}

using R = Record<StoredObject, CDiagramObject>;

// The bytes first; what may have changed since goes over them.
template <int size, int rectOffset, int layerOffset>
constexpr std::array kRows{
    RecordRow<CDiagramObject>{0, size,
                              [](const CDiagramObject& object, char* bytes) {
                                const QByteArray& record = static_cast<const StoredObject&>(object).m_record;
                                std::ranges::copy(record, bytes);
                              },
                              [](CDiagramObject& object, const char* bytes) {
                                static_cast<StoredObject&>(object).m_record = QByteArray(bytes, size);
                              }},
    R::Field<&StoredObject::m_rect>(rectOffset),
    R::Field<&StoredObject::m_layerIndex>(layerOffset),
};

template <ObjectKind kind, int size, int rectOffset, int pageOffset>
constexpr ObjectRecord Stored(qint64 (*arraysLength)(std::span<const char>) = nullptr) {
  return {
      .kind = kind,
      .size = size,
      .pageIndexOffset = pageOffset,
      .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<StoredObject>(kind); },
      .rows = kRows<size, rectOffset, pageOffset + 4>,
      .arraysLength = arraysLength,
      .writeArrays = [](const CDiagramObject& object,
                        QByteArray& bytes) { bytes += static_cast<const StoredObject&>(object).m_arrays; },
      .readArrays =
          [](CDiagramObject& object, std::span<const char> arrays) {
            static_cast<StoredObject&>(object).m_arrays =
                QByteArray(arrays.data(), static_cast<qsizetype>(arrays.size()));
          }};
}

// Kind, length of the record, places of the rectangle and of the page index; the layer follows the page.
constexpr ObjectRecord kRecords[] = {
    Stored<ObjectKind::Mesh, 612, 0, 16>(MeshLength),
};

}  // namespace

std::span<const ObjectRecord> StoredObjectRecords() { return kRecords; }
