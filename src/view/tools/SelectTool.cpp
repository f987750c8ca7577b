#include "view/tools/SelectTool.h"

#include "view/KaliqView.h"

void SelectTool::Press(const ToolEvent& event) {
  Page& page = ActivePage();
  const std::vector<ObjectPtr>& objects = page.State().Objects();
  const auto hit = std::find_if(objects.rbegin(), objects.rend(), [&](const ObjectPtr& object) {
    return page.State().IsEditable(*object) && object->HitTest(event.at);
  });
  if (hit == objects.rend()) {
    page.SelectNone();
    return;
  }
  if (!page.IsSelected(**hit)) page.Select((*hit)->m_id);
  m_drag.emplace(page, Truncate(event.at));
}

void SelectTool::Move(const ToolEvent& event) {
  if (!m_drag) return;
  const Point at = Truncate(event.at), moved{at.x - m_drag->from.x, at.y - m_drag->from.y};
  for (const ObjectPtr& object : ActivePage().SelectedObjects())
    m_drag->step.Modify(object->m_id).MoveBy(moved.x - m_drag->moved.x, moved.y - m_drag->moved.y);
  m_drag->moved = moved;
  m_drag->step.Show();
}

void SelectTool::Release(const ToolEvent&) {
  if (m_drag && m_drag->moved != Point{}) m_drag->step.Commit();
  m_drag.reset();
}

bool SelectTool::Cancel() {
  const bool wasDragging = m_drag.has_value();
  m_drag.reset();
  return wasDragging;
}
