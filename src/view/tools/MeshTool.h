#pragma once

#include <optional>

#include "document/EditStep.h"
#include "objects/mesh/MeshMarks.h"
#include "objects/mesh/MeshObject.h"
#include "view/Tool.h"

// Shows the grid of the current mesh. Nodes, handles and the outline's points
// are dragged; what was pressed last is what the commands for meshes and the
// colour strip mean.
class MeshTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  void PressRight(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool DoubleClick(const ToolEvent& event) override;
  bool KeyPress(QKeyEvent& event) override;
  bool TakeColor(ColorRef color) override;
  QCursor CursorAt(PointF at) const override;
  bool Cancel() override;
  void PaintOverlay(QPainter& painter) const override;

private:
  // The mesh that can be edited; null for none.
  const CMeshObject* Mesh() const;
  MeshMark MarkUnder(PointF at) const;
  // Picks what lies there. False outside the mesh.
  bool Pick(PointF at);

  std::optional<EditStep> m_step;
  QPointF m_pressedAt;
  // What is dragged, where it was taken, and the mesh as it was then.
  MeshGrip m_grip;
  PointF m_offset;
  MeshGrid m_before;
};
