#pragma once

#include "controls/PictureCursor.h"
#include "document/editing/TracingEditing.h"
#include "view/Tool.h"

// Fills the area between the lines of shapes and curves that is clicked, with a curve of its own.
class FloodFillTool final : public Tool {
public:
  using Tool::Tool;

  void Press(const ToolEvent& event) override;
  // The first click has filled the area.
  bool DoubleClick(const ToolEvent&) override { return true; }
  // That of the next click.
  bool TakeColor(ColorRef color) override;
  // Another page has other lines.
  bool Cancel() override {
    m_picture.reset();
    return false;
  }
  QCursor CursorAt(PointF) const override { return m_cursor; }

private:
  // As the page was at the first click: areas that were filled meanwhile don't get in the way.
  std::shared_ptr<FloodFillPicture> m_picture;
  const QCursor m_cursor = PaintBucketCursor();
};
