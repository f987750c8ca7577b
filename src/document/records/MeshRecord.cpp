#include "document/records/MeshRecord.h"

#include "document/records/PointRecords.h"
#include "objects/mesh/MeshObject.h"

namespace {

using M = CMeshObject;
using R = Record<CMeshObject, CDiagramObject>;

constexpr int kCountsOffset = 584, kPointCountOffset = 608;

// What the record tells of the grid; nodes and outline follow as arrays.
struct GridCounts {
  std::int32_t rows = 0;
  std::int32_t columns = 0;
  std::array<MeshHold, 2> holds;
  std::int32_t points = 0;
};
static_assert(kCountsOffset + offsetof(GridCounts, points) == kPointCountOffset);

constexpr RecordRow<CDiagramObject> kCounts{
    kCountsOffset, sizeof(GridCounts),
    [](const CDiagramObject& object, char* bytes) {
      const MeshGrid& grid = static_cast<const M&>(object).Grid();
      const auto points = static_cast<std::int32_t>(grid.Outline().Points().size());
      RecordEncoding::Put(GridCounts{grid.Rows(), grid.Columns(), grid.Holds(), points}, bytes);
    },
    [](CDiagramObject& object, const char* bytes) {
      const auto counts = RecordEncoding::Get<GridCounts>(bytes);
      MeshGrid grid = MeshGrid::Unread(counts.rows, counts.columns);
      for (const MeshAxis axis : {MeshAxis::Rows, MeshAxis::Columns}) {
        // Nobody presses the commands that often.
        constexpr int kMost = 1'000'000;
        const MeshHold& hold = counts.holds[static_cast<size_t>(axis)];
        grid.Hold(axis) = {std::clamp(hold.start, -kMost, kMost), std::clamp(hold.step, -kMost, kMost)};
      }
      static_cast<M&>(object).SetGrid(std::move(grid));
    }};

constexpr RecordRow<CDiagramObject> kRows[] = {
    R::Field<&M::m_rect>(0),
    R::Field<&M::m_layerIndex>(20),
    R::Field<&M::m_locked>(544),
    R::Field<&M::m_fillOn>(548),
    R::Field<&M::m_noOutline>(552),
    R::Field<&M::m_fillColor>(556),
    R::Field<&M::m_effectKind>(560),
    R::Field<&M::m_shadowColor>(564),
    R::Field<&M::m_shadowAlpha>(568),
    R::Field<&M::m_shadowDirection>(572),
    R::Field<&M::m_effectVariant>(576),
    R::Field<&M::m_castShadowDarkness>(580),
    kCounts,
};

// −1 for counts that make no sense.
qint64 NodeCount(qint64 rows, qint64 columns) {
  constexpr int kMostLines = 1'000'000;
  const bool isSound = rows >= 0 && rows <= kMostLines && columns >= 0 && columns <= kMostLines;
  return isSound ? (rows + 1) * (columns + 1) : -1;
}

qint64 ArraysLength(std::span<const char> record) {
  const auto counts = RecordEncoding::Get<GridCounts>(record.data() + kCountsOffset);
  const qint64 nodes = NodeCount(counts.rows, counts.columns), points = PointRecordsLength(counts.points);
  return nodes < 0 || points < 0 ? -1 : nodes * qint64{sizeof(MeshNode)} + points;
}

void WriteArrays(const CDiagramObject& object, QByteArray& bytes) {
  const MeshGrid& grid = static_cast<const M&>(object).Grid();
  bytes.append(reinterpret_cast<const char*>(grid.Nodes().data()),
               static_cast<qsizetype>(grid.Nodes().size() * sizeof(MeshNode)));
  const std::vector<PointF>& points = grid.Outline().Points();
  WritePointRecords(points, std::vector<std::uint8_t>(points.size()), bytes);
}

void ReadArrays(CDiagramObject& object, std::span<const char> arrays) {
  auto& mesh = static_cast<M&>(object);
  const MeshGrid& counts = mesh.Grid();
  std::vector<MeshNode> nodes(static_cast<size_t>(NodeCount(counts.Rows(), counts.Columns())));
  const size_t length = nodes.size() * sizeof(MeshNode);
  std::memcpy(nodes.data(), arrays.data(), length);
  std::vector<PointF> points;
  std::vector<std::uint8_t> types;
  ReadPointRecords(arrays.subspan(length), points, types);
  MeshGrid grid(MeshOutline(std::move(points)), counts.Rows(), counts.Columns(), std::move(nodes));
  grid.Holds() = counts.Holds();
  mesh.SetGrid(std::move(grid));
}

}  // namespace

constexpr ObjectRecord kMeshRecord{
    .kind = ObjectKind::Mesh,
    .size = 612,
    .pageIndexOffset = 16,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CMeshObject>(); },
    .rows = kRows,
    .arraysLength = ArraysLength,
    .writeArrays = WriteArrays,
    .readArrays = ReadArrays,
};
