#include "objects/base/DiagramObject.h"
#include "objects/base/ExtrudeMesh.h"

namespace {

// A solid with more faces couldn't be turned and painted at once.
constexpr int kMostPoints = 2000;
constexpr int kMostFlatPoints = 5000;
constexpr size_t kMostFigures = 99;

}  // namespace

// Lines only, and each closed figure by itself, so that holes stay holes.
bool CDiagramObject::PrepareExtrusionOutline(VectorPath& path) const {
  if (path.PointCount() >= kMostPoints) return false;
  std::vector<int> starts = path.FigureStarts();
  if (!IsOutlineClosed()) {
    path.Flatten();
  } else if (starts.size() <= 1) {
    path.WindingOutline();
    path.CloseAllFigures();
  } else if (starts.size() <= kMostFigures) {
    starts.push_back(path.PointCount());
    VectorPath prepared;
    for (size_t i = 0; i + 1 < starts.size(); ++i) {
      const auto from = starts[i], to = starts[i + 1];
      if (!(path.Types()[to - 1] & PathPoint::kClosesFigure)) continue;
      VectorPath figure({path.Points().begin() + from, path.Points().begin() + to},
                        {path.Types().begin() + from, path.Types().begin() + to});
      figure.WindingOutline();
      prepared.Append(figure);
    }
    path = std::move(prepared);
  } else {
    return false;
  }
  return path.PointCount() > 1 && path.PointCount() < kMostFlatPoints;
}

std::shared_ptr<const ExtrudeMesh> CDiagramObject::BuildExtrusionMesh(const VectorPath& outline) const {
  VectorPath prepared = outline;
  if (!PrepareExtrusionOutline(prepared)) return nullptr;
  const auto degrees = [](int angle) { return static_cast<float>(angle % 360); };
  return std::make_shared<const ExtrudeMesh>(prepared, m_threeDDepth, IsOutlineClosed(),
                                             degrees(m_extrudeAngleX), degrees(m_extrudeAngleY),
                                             degrees(m_extrudeAngleZ));
}

void CDiagramObject::DrawExtrusion(Canvas& canvas) const {
  const std::shared_ptr<const ExtrudeMesh> mesh = ExtrusionMesh();
  if (!mesh) return;
  mesh->Draw(canvas,
             {.fillColor = m_fillColor,
              .secondColor = m_secondColor,
              .outlineColor = m_outlineColor,
              .outlineWidth = std::trunc(m_outlineWidth),
              .fillOn = m_fillOn,
              .sideFill = m_extrudeSideFill,
              .drawsOutline = m_extrudeOutline},
             OwnBox().Centre());
}
