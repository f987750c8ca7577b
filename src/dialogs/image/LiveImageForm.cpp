#include "dialogs/image/LiveImageForm.h"

#include "view/KaliqView.h"

namespace {

QRect OnScreen(Workspace& workspace, const CDiagramObject& object) {
  QWidget& window = *workspace.View().viewport();
  const QRect shown =
      workspace.View().ToDeviceRect(object.GetBoundRect()).toAlignedRect().intersected(window.rect());
  return {window.mapToGlobal(shown.topLeft()), shown.size()};
}

}  // namespace

LiveImageEdit::LiveImageEdit(Workspace& workspace, const ObjectTest& canTake)
    : m_images(MeantObjects(workspace.ActivePage(), canTake)), m_step(workspace.ActivePage()) {
  const CDiagramObject& shown = *ShownObject(workspace.ActivePage(), canTake);
  while (m_images[m_shown]->m_id != shown.m_id) ++m_shown;
  m_onScreen = OnScreen(workspace, shown);
}

void LiveImageEdit::Show(const std::function<void(CImageObject&, size_t)>& change) {
  m_step.StartOver();
  const std::vector<CDiagramObject*> images = m_step.ModifyAll(m_images);
  for (size_t i = 0; i < images.size(); ++i) change(static_cast<CImageObject&>(*images[i]), i);
  m_step.Show();
}
