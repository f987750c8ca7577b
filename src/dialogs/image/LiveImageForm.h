#pragma once

#include "controls/FormDialog.h"
#include "document/EditStep.h"
#include "objects/image/ImageObject.h"
#include "view/Workspace.h"

// Where the object shows on the screen.
QRect OnScreen(Workspace& workspace, const CDiagramObject& object);

// Changes the current image while a dialog is open. What was shown last stays once it is kept, as one step to
// undo; nothing is left of it otherwise, nor of a change that changes nothing.
class LiveImageEdit {
public:
  explicit LiveImageEdit(Workspace& workspace);

  void Show(const std::function<void(CImageObject&)>& change);
  bool Keep();
  QRect PlaceOnScreen() const { return m_onScreen; }

private:
  Page& m_page;
  const std::shared_ptr<const PageState> m_before;
  const ObjectId m_id;
  const QRect m_onScreen;
  EditStep m_step;
};

// Shows the values in a modal dialog. The current image shows at once what OK gives, and follows every
// change.
template <class Values>
bool EditImageLive(Workspace& workspace, const QString& title, const std::vector<Field<Values>>& fields,
                   Values values, const std::function<void(CImageObject&, const Values&)>& take,
                   const std::function<void(int id, Values&)>& follow = {}) {
  LiveImageEdit edit(workspace);
  const auto show = [&](const Values& changed) {
    edit.Show([&](CImageObject& image) { take(image, changed); });
  };
  show(values);
  if (!EditInDialog<Values>(workspace.Window(), title, fields, values, {show, follow, edit.PlaceOnScreen()}))
    return false;
  show(values);
  return edit.Keep();
}
