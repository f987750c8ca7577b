#pragma once

#include <QToolButton>

// A flat button with a picture, framed while the mouse is over it and while it is pressed or chosen. It can
// be reached by keyboard, but a click leaves the keyboard where it is.
class CButtonQx : public QToolButton {
  Q_OBJECT

public:
  explicit CButtonQx(QWidget* parent = nullptr);
  CButtonQx(const QIcon& icon, const QString& tooltip, QWidget* parent = nullptr);

protected:
  void keyPressEvent(QKeyEvent* event) override;
};
