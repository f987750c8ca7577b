#pragma once

#include <QApplication>
#include <QComboBox>
#include <QDialog>
#include <QKeyEvent>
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

// Also the one that shows.
inline void Choose(QComboBox& list, int index) {
  list.setCurrentIndex(index);
  emit list.activated(index);
}

// Letters of any language; the toolkit's own way to type takes only plain ones.
inline void TypeText(QWidget& widget, const QString& text) {
  for (const QChar letter : text) {
    for (const QEvent::Type type : {QEvent::KeyPress, QEvent::KeyRelease}) {
      QKeyEvent key(type, 0, {}, QString(letter));
      QCoreApplication::sendEvent(&widget, &key);
    }
  }
}
