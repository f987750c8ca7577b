#pragma once

#include "objects/mesh/MeshMarks.h"
#include "objects/mesh/MeshObject.h"
#include "view/tools/PointTool.h"

// Shows the grid of the current mesh. Nodes, handles and the outline's points are dragged; what was pressed
// last is what the commands for meshes and the colour strip mean.
class MeshTool final : public PointTool {
public:
  using PointTool::PointTool;

  void PressRight(const ToolEvent& event) override;
  bool DoubleClick(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;
  bool TakeColor(ColorRef color) override;
  QCursor CursorAt(PointF at) const override;
  void PaintOverlay(QPainter& painter) const override;

private:
  void Take(const ToolEvent& press) override;
  bool HasTaken() const override { return m_grip && Mesh(); }
  void LetGo() override { m_grip = {}; }
  void Drag(EditStep& step, PointF to) override;

  // The mesh that can be edited; null for none.
  const CMeshObject* Mesh() const;
  MeshMark MarkUnder(PointF at) const;
  // Picks what lies there. False outside the mesh.
  bool Pick(PointF at);

  // What is dragged, where it was taken, and the mesh as it was then.
  MeshGrip m_grip;
  PointF m_offset;
  MeshGrid m_before;
};
