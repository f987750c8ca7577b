#pragma once

#include "objects/base/OwnColours.h"
#include "objects/mesh/MeshGrid.h"

// An outline filled with colours that flow between the nodes of a grid. Nodes without a colour let the
// object's own fill through. Nodes lie in rows and columns; those at the border are anchors of the outline.
// `PatchGradient` paints it as a picture: `CoonsPatch` tells where a patch lies, `PatchColours` which colour
// shows there. `MeshMarks` lists what an edited mesh shows, and so what can be grabbed.
class CMeshObject final : public CDiagramObject, public OwnColours {
public:
  CMeshObject();
  // Lays a first grid into an outline on the page.
  explicit CMeshObject(MeshOutline pageOutline);

  // Counted from Origin(), before the object is turned and flipped.
  const MeshGrid& Grid() const { return m_grid; }
  // As it shows, on the page.
  MeshGrid PageGrid() const;
  // The frame follows, and the object is no longer turned or flipped.
  void SetPageGrid(MeshGrid grid);
  // The frame stays: for changes that leave the outline where it is.
  void SetGrid(MeshGrid grid) { m_grid = std::move(grid); }

  std::unique_ptr<CDiagramObject> Clone() const override { return std::make_unique<CMeshObject>(*this); }
  void AddShapePath(VectorPath& path, const RectF& box) const override;
  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override;
  bool HasOwnColours() const override;
  bool CoversArea() const override { return m_fillOn || HasOwnColours(); }
  void FillInside(Canvas& canvas, const VectorPath& area) const override;
  void AddColoursTo(PictureKey& key) const override;

protected:
  std::span<const TransformStep> TransformOrder() const override { return {}; }
  void ScaleContent(const QTransform& scale) override;

private:
  void FitFrame();

  MeshGrid m_grid;
};
