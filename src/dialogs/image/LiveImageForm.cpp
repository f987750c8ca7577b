#include "dialogs/image/LiveImageForm.h"

#include "document/Selecting.h"
#include "document/editing/ImageEditing.h"
#include "view/KaliqView.h"

namespace {

bool LookAlike(const CImageObject& a, const CImageObject& b) {
  return a.Source() == b.Source() &&
         static_cast<const ImageFrameStyle&>(a) == static_cast<const ImageFrameStyle&>(b) &&
         a.m_rect == b.m_rect && a.m_cornerHandles == b.m_cornerHandles && a.Outline() == b.Outline() &&
         a.Fill() == b.Fill() && a.Effect() == b.Effect();
}

}  // namespace

QRect OnScreen(Workspace& workspace, const CDiagramObject& object) {
  QWidget& window = *workspace.View().viewport();
  const QRect shown =
      workspace.View().ToDeviceRect(object.GetBoundRect()).toAlignedRect().intersected(window.rect());
  return {window.mapToGlobal(shown.topLeft()), shown.size()};
}

LiveImageEdit::LiveImageEdit(Workspace& workspace)
    : m_page(workspace.ActivePage()),
      m_before(m_page.SharedState()),
      m_id(ShownObject(m_page, HasPixels)->m_id),
      m_onScreen(OnScreen(workspace, *m_page.Find(m_id))),
      m_step(m_page) {}

void LiveImageEdit::Show(const std::function<void(CImageObject&)>& change) {
  m_step.StartOver();
  change(m_step.Modify<CImageObject>(m_id));
  m_step.Show();
}

bool LiveImageEdit::Keep() {
  const auto* before = static_cast<const CImageObject*>(m_before->Find(m_id));
  const auto* after = static_cast<const CImageObject*>(m_page.Find(m_id));
  return before && after && !LookAlike(*before, *after) && m_step.Commit();
}
