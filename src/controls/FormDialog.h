#pragma once

#include <QDialog>

#include "controls/Form.h"
#include "platform/Attempt.h"

// A form with OK and Cancel.
class FormDialog : public QDialog {
  Q_OBJECT

public:
  FormDialog(const QString& title, FormWidget* form, QWidget* parent);

  // Opens beside that part of the screen where there is room, so that it stays in sight.
  void KeepInSight(const QRect& onScreen);
};

// What a dialog does while it is open.
template <class Values, class Shown = Values>
struct WhileOpen {
  // Is told every change, also while a slider is dragged. What it showed has to be taken back when the answer
  // is false.
  std::function<void(const Shown&)> preview = {};
  // What else changes with the field of that number.
  std::function<void(int id, Values&)> follow = {};
  // On the screen; the dialog opens beside it.
  QRect keptInSight = {};
  // It changes so in each object's own values. Otherwise the others take what the shown one has then.
  bool eachFollows = false;
  // Where the keyboard begins; 0 for the first field that can be used.
  int firstField = 0;
};

// Shows the values of one of several objects in a modal dialog. When the user confirms, that one has what the
// dialog shows, and each other its own values but for what the user changed.
template <class Values>
bool EditEachInDialog(QWidget* parent, const QString& title, const std::vector<Field<Values>>& fields,
                      std::vector<Values>& each, size_t shown,
                      const WhileOpen<Values, std::vector<Values>>& whileOpen = {}) {
  auto* form = new Form<Values>(fields);
  form->SetValues(each[shown]);
  FormDialog dialog(title, form, parent);
  std::vector<Values> followed = each;
  const auto edited = [&] {
    // What was just typed may still change them all.
    const Values& ofShown = form->GetValues();
    std::vector<Values> now = followed;
    for (Values& own : now) form->StoreChanges(own);
    now[shown] = ofShown;
    return now;
  };
  const auto changed = [&](int id) {
    if (whileOpen.follow && whileOpen.eachFollows) {
      followed = edited();
      for (Values& own : followed) whileOpen.follow(id, own);
      form->SetValues(followed[shown]);
    } else if (whileOpen.follow) {
      form->ChangeValues([&](Values& now) { whileOpen.follow(id, now); });
    }
    // One that fails for want of memory shows nothing; confirming tells the user.
    if (whileOpen.preview) Attempt([&] { whileOpen.preview(edited()); });
  };
  QObject::connect(form, &FormWidget::Changed, &dialog, changed);
  QObject::connect(form, &FormWidget::Changing, &dialog, changed);
  if (whileOpen.firstField != 0) form->Find(whileOpen.firstField)->setFocus();
  if (!whileOpen.keptInSight.isEmpty()) dialog.KeepInSight(whileOpen.keptInSight);
  if (dialog.exec() != QDialog::Accepted) return false;
  each = edited();
  return true;
}

// Shows the values in a modal dialog and changes them when the user confirms.
//
//   EditStep step(page);
//   if (EditInDialog<SizeValues>(window, "Size", {...}, values)) { ...; step.Commit(); }
template <class Values>
bool EditInDialog(QWidget* parent, const QString& title, const std::vector<Field<Values>>& fields,
                  Values& values, const WhileOpen<Values>& whileOpen = {}) {
  std::vector<Values> each{values};
  WhileOpen<Values, std::vector<Values>> around{.preview = {},
                                                .follow = whileOpen.follow,
                                                .keptInSight = whileOpen.keptInSight,
                                                .firstField = whileOpen.firstField};
  if (whileOpen.preview)
    around.preview = [&](const std::vector<Values>& now) { whileOpen.preview(now.front()); };
  const bool isConfirmed = EditEachInDialog(parent, title, fields, each, 0, around);
  values = std::move(each.front());
  return isConfirmed;
}

// Whether the user confirmed; else the name stays as it is.
bool AskForName(QWidget* parent, const QString& title, const char* label, QString& name);
