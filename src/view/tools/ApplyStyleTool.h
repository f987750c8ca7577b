#pragma once

#include "controls/PictureCursor.h"
#include "view/Tool.h"

// Gives the picked look to every object that is clicked.
class ApplyStyleTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  QCursor CursorAt(PointF) const override { return m_cursor; }

private:
  const QCursor m_cursor = PaintBucketCursor();
};
