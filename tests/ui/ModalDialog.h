#pragma once

#include <QApplication>
#include <QDialog>
#include <QTimer>

// What the user does in the modal dialog that opens next.
template <class Work>
void InDialog(Work work) {
  QTimer::singleShot(0, [work] { work(*qobject_cast<QDialog*>(QApplication::activeModalWidget())); });
}
// The same, with OK at the end.
template <class Work>
void InDialogThenOk(Work work) {
  InDialog([work](QDialog& dialog) {
    work(dialog);
    dialog.accept();
  });
}

template <class Widget>
Widget& Find(const QDialog& dialog, int id) {
  return *dialog.findChild<Widget*>(QString::number(id));
}
