#pragma once

#include "view/tools/PointTool.h"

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
class HandleTool : public PointTool {
public:
  QCursor CursorAt(PointF at) const override;
  void PaintOverlay(QPainter& painter) const override;

protected:
  HandleTool(CKaliqView& view, const HandleKind& kind)
      : PointTool(view), m_kind(kind), m_grabbed(kind.none) {}

  // The object whose handles are shown; null for none.
  const CDiagramObject* Target() const;

  const HandleKind& m_kind;
  // Stays grabbed after its drag.
  int m_grabbed;

private:
  int HandleAt(const CDiagramObject& object, PointF at) const;
  void Take(const ToolEvent& press) override;
  bool HasTaken() const override { return m_isPressed; }
  void LetGo() override { m_isPressed = false; }
  void Drag(EditStep& step, PointF to) override;

  bool m_isPressed = false;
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
