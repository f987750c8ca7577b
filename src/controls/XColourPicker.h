#pragma once

#include <QAbstractButton>

#include "platform/Colour.h"

// A button that shows a colour and opens a small palette of others.
class CXColourPicker : public QAbstractButton {
  Q_OBJECT

public:
  explicit CXColourPicker(QWidget* parent = nullptr);

  ColorRef Colour() const { return m_colour; }
  void SetColour(ColorRef colour);

  QSize sizeHint() const override;

signals:
  // The user chose a colour, whether it is another or not.
  void Accepted();

protected:
  void paintEvent(QPaintEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  void OpenPopup();

  ColorRef m_colour = 0xFFFFFF;
};
