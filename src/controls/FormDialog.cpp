#include "controls/FormDialog.h"

#include <QDialogButtonBox>
#include <QVBoxLayout>

#include "controls/DialogPlace.h"

FormDialog::FormDialog(const QString& title, FormWidget* form, QWidget* parent) : QDialog(parent) {
  constexpr int kTitleButtons = 120;
  setWindowTitle(title);
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  auto* layout = new QVBoxLayout(this);
  // Short forms would cut the title. A least width of the dialog itself would let it cut the form.
  layout->addStrut(fontMetrics().horizontalAdvance(title) + kTitleButtons);
  QWidget* content = form;
  if (const int room = RoomAboveButtons(*this); form->minimumSizeHint().height() > room) {
    content = ScrollingArea(form);
    content->setMinimumHeight(room);
  }
  layout->addWidget(content, 1);
  layout->addWidget(buttons);
  form->FocusFirst();
}

void FormDialog::KeepInSight(const QRect& onScreen) { MoveBeside(*this, onScreen); }

bool AskForName(QWidget* parent, const QString& title, const char* label, QString& name) {
  struct Answer {
    QString text;
  };
  Answer answer{name};
  if (!EditInDialog<Answer>(parent, title, {Fields<Answer>::Text<&Answer::text>(1133, label)}, answer))
    return false;
  name = answer.text;
  return true;
}
