#pragma once

#include <QToolButton>

// A flat button with a picture, framed while the mouse is over it and while it is pressed or chosen. Unlike
// the toolkit's, it can be reached by keyboard.
class CButtonQx : public QToolButton {
  Q_OBJECT

public:
  explicit CButtonQx(QWidget* parent = nullptr);
  CButtonQx(const QIcon& icon, const QString& tooltip, QWidget* parent = nullptr);

protected:
  void keyPressEvent(QKeyEvent* event) override;
};
