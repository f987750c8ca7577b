#pragma once

#include "view/tools/SelectTool.h"

// Drags out boxes, one after another, until another tool is chosen. From the second one on, the handles of
// what is selected are there to be pulled meanwhile, as with the arrow.
class BoxTool : public Tool {
public:
  explicit BoxTool(CKaliqView& view) : Tool(view), m_arrow(view) {}

  void Press(const ToolEvent& event) final;
  void Move(const ToolEvent& event) final;
  void Release(const ToolEvent& event) final;
  bool Cancel() final;
  QCursor CursorAt(PointF at) const final;

protected:
  virtual void Begin(const ToolEvent& press) = 0;
  virtual void Drag(const ToolEvent& move) = 0;
  virtual void End(const ToolEvent& release) = 0;
  // False when nothing was under way.
  virtual bool GiveUp() = 0;
  // What joins others at corners and edges begins on a handle, too.
  virtual bool JoinsOthers() const { return false; }

private:
  bool HasHandleAt(PointF at) const { return m_hasBegun && !JoinsOthers() && m_arrow.HasHandleAt(at); }

  SelectTool m_arrow;
  // What was chosen just now is drawn, wherever that begins.
  bool m_hasBegun = false;
  bool m_isPulling = false;
};
