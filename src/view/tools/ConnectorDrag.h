#pragma once

#include <optional>

#include "document/EditStep.h"
#include "objects/connector/Connector.h"
#include "view/Tool.h"

// Drags an end, a leg or the label of the selected connector, for the select tool. An end takes hold of the
// object that it is dropped on.
class ConnectorDrag {
public:
  explicit ConnectorDrag(CKaliqView& view) : m_view(view) {}

  // False when the press means something else.
  bool Press(const ToolEvent& event);
  bool IsUnderWay() const { return !m_pick.IsNothing(); }
  void Move(const ToolEvent& event);
  void Release(const ToolEvent& event);
  // False when nothing was under way.
  bool Cancel();
  void PaintOverlay(QPainter& painter) const;
  // Null where the mouse finds nothing to drag.
  std::optional<QCursor> CursorAt(PointF at) const;

private:
  // The only selected object, when it is a connector that may be changed. Null for none.
  const CConnector* Target() const;
  ConnectorPick PickAt(const CConnector& connector, PointF at) const;

  CKaliqView& m_view;
  ConnectorPick m_pick;
  PointF m_from;
  QPointF m_pressedAt;
  std::optional<EditStep> m_step;
};
