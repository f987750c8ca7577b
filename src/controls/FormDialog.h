#pragma once

#include <QDialog>

#include "controls/Form.h"
#include "platform/Attempt.h"

// A form with OK and Cancel.
class FormDialog : public QDialog {
  Q_OBJECT

public:
  FormDialog(const QString& title, FormWidget* form, QWidget* parent);
};

// Shows the values in a modal dialog and changes them when the user confirms. `preview` is told every change
// meanwhile, also while a slider is dragged; what it showed has to be taken back when the answer is false.
//
//   EditStep step(page, "Resize");
//   if (EditInDialog<SizeValues>(window, "Size", {...}, values)) { ...; step.Commit(); }
template <class Values>
bool EditInDialog(QWidget* parent, const QString& title, const std::vector<Field<Values>>& fields,
                  Values& values, const std::function<void(const Values&)>& preview = {}) {
  auto* form = new Form<Values>(fields);
  form->SetValues(values);
  FormDialog dialog(title, form, parent);
  // One that fails for want of memory shows nothing; confirming tells the user.
  if (preview)
    for (const auto change : {&FormWidget::Changing, &FormWidget::Changed})
      QObject::connect(form, change, &dialog, [&] { Attempt([&] { preview(form->GetValues()); }); });
  if (dialog.exec() != QDialog::Accepted) return false;
  values = form->GetValues();
  return true;
}

// Whether the user confirmed; else the name stays as it is.
bool AskForName(QWidget* parent, const QString& title, const char* label, QString& name);
