#pragma once

#include "controls/FormDialog.h"
#include "document/EditStep.h"
#include "objects/image/ImageObject.h"
#include "view/Workspace.h"

// Shows the values in a modal dialog. The current image follows every change; when the user cancels it is as
// it was before, and else all of it is one step to undo.
template <class Values>
bool EditImageLive(Workspace& workspace, const QString& title, const std::vector<Field<Values>>& fields,
                   Values values, const std::function<void(CImageObject&, const Values&)>& take) {
  Page& page = workspace.ActivePage();
  const ObjectId id = page.Selected().current;
  EditStep step(page, title);
  const auto show = [&](const Values& changed) {
    step.StartOver();
    take(step.Modify<CImageObject>(id), changed);
    step.Show();
  };
  if (!EditInDialog<Values>(workspace.Window(), title, fields, values, show)) return false;
  show(values);
  return step.Commit();
}
