#include "controls/Messages.h"

#include <QTextDocument>

static QMessageBox::StandardButton Show(QWidget* parent, QMessageBox::Icon icon, const QString& title,
                                        const QString& text, QMessageBox::StandardButtons answers,
                                        QMessageBox::StandardButton usual) {
  QMessageBox box(icon, title, {}, answers, parent);
  box.setDefaultButton(usual);
  box.setTextFormat(Qt::PlainText);
  box.setText(text);
  return static_cast<QMessageBox::StandardButton>(box.exec());
}

void ShowMessage(QWidget* parent, const QString& title, const QString& message, QMessageBox::Icon icon) {
  Show(parent, icon, title, message, QMessageBox::Ok, QMessageBox::Ok);
}

QMessageBox::StandardButton Ask(QWidget* parent, const QString& title, const QString& question,
                                QMessageBox::StandardButton usual, QMessageBox::StandardButtons answers) {
  return Show(parent, QMessageBox::Question, title, question, answers, usual);
}

// Other names keep to one line, as all plain tips do.
QString ToolTipOf(const QString& name) {
  return Qt::mightBeRichText(name) ? Qt::convertFromPlainText(name) : name;
}
