#pragma once

#include <optional>

#include "document/EditStep.h"
#include "view/Tool.h"

// One kind of handles that objects have on the page: how they are found, moved and painted. They are as large
// at every zoom: `pixel` is the length of one on the page.
struct HandleKind {
  bool (*isShown)(const CDiagramObject& object);
  int none;
  int (*hitTest)(const CDiagramObject& object, PointF at, float pixel);
  void (*move)(CDiagramObject& object, int handle, PointF to);
  void (*paint)(Canvas& canvas, const CDiagramObject& object, int grabbed, float pixel);
};

// Drags handles of one of the selected objects. A press beside them goes back to selecting.
class HandleTool : public Tool {
public:
  void Press(const ToolEvent& event) override;
  void Move(const ToolEvent& event) override;
  void Release(const ToolEvent& event) override;
  bool Cancel() override;
  QCursor CursorAt(PointF at) const override;
  void PaintOverlay(QPainter& painter) const override;

protected:
  HandleTool(CKaliqView& view, const HandleKind& kind) : Tool(view), m_kind(kind), m_grabbed(kind.none) {}

  // The object whose handles are shown; null for none.
  const CDiagramObject* Target() const;

  const HandleKind& m_kind;
  // Stays grabbed after its drag.
  int m_grabbed;

private:
  int HandleAt(const CDiagramObject& object, PointF at) const;

  std::optional<EditStep> m_step;
  PointF m_pressedAt;
};

// The corners or, while the object is in an envelope, the points of that.
class CornerWarpTool final : public HandleTool {
public:
  explicit CornerWarpTool(CKaliqView& view);
};

// Ends, middles and colours of a gradient.
class ActiveFillTool final : public HandleTool {
public:
  explicit ActiveFillTool(CKaliqView& view);
  bool TakeColor(ColorRef color) override;
};
