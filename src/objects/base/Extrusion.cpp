#include "objects/base/DiagramObject.h"
#include "objects/base/ExtrudeMesh.h"

namespace {

// A solid with more faces couldn't be turned and painted at once.
constexpr int kMostPoints = 2000;
constexpr int kMostFlatPoints = 5000;
constexpr int kMostFigures = 99;

}  // namespace

// Straight lines only, and each closed figure by itself, so that holes stay holes.
bool CDiagramObject::PrepareExtrusionOutline(VectorPath& path) const {
  if (path.PointCount() >= kMostPoints) return false;
  const int figures = path.FigureCount();
  if (!IsOutlineClosed()) {
    path.Flatten();
  } else if (figures <= 1) {
    path.WindingOutline();
    path.CloseAllFigures();
  } else if (figures <= kMostFigures) {
    VectorPath prepared;
    for (const PathFigure& each : path.Figures()) {
      VectorPath figure(each);
      if (each.isClosed)
        figure.WindingOutline();
      else
        figure.Flatten();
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
                                             degrees(m_extrudeAngleZ), m_growth);
}

void CDiagramObject::DrawExtrusion(Canvas& canvas) const {
  const std::shared_ptr<const ExtrudeMesh> mesh = ExtrusionMesh();
  if (!mesh) return;
  mesh->Draw(canvas, {.fillColor = m_fillColor,
                      .secondColor = SideColour(*this),
                      .outlineColor = m_outlineColor,
                      .outlineWidth = std::trunc(m_outlineWidth),
                      .fillOn = m_fillOn,
                      .sideFill = m_extrudeSideFill,
                      .drawsOutline = m_extrudeOutline});
}
