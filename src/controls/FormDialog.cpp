#include "controls/FormDialog.h"

#include <QDialogButtonBox>
#include <QGuiApplication>
#include <QScreen>
#include <QVBoxLayout>

FormDialog::FormDialog(const QString& title, FormWidget* form, QWidget* parent) : QDialog(parent) {
  setWindowTitle(title);
  auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
  connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
  connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
  auto* layout = new QVBoxLayout(this);
  layout->addWidget(form, 1);
  layout->addWidget(buttons);
  form->FocusFirst();
}

void FormDialog::KeepInSight(const QRect& onScreen) {
  constexpr int kGap = 16, kTitleBar = 30;
  const QScreen* screen = parentWidget() ? parentWidget()->screen() : QGuiApplication::primaryScreen();
  if (!screen) return;
  const QRect room = screen->availableGeometry();
  const QSize size = sizeHint() + QSize(0, kTitleBar);
  const int left =
      std::clamp(onScreen.left(), room.left(), std::max(room.left(), room.right() - size.width()));
  const int top = std::clamp(onScreen.top(), room.top(), std::max(room.top(), room.bottom() - size.height()));
  // At the right, else at the left, below or above; over its edge where nothing else is left.
  for (const QPoint corner :
       {QPoint(onScreen.right() + kGap, top), QPoint(onScreen.left() - kGap - size.width(), top),
        QPoint(left, onScreen.bottom() + kGap), QPoint(left, onScreen.top() - kGap - size.height())})
    if (room.contains(QRect(corner, size))) return move(corner);
  move(room.right() - size.width(), room.top());
}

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
