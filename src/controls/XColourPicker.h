#pragma once

#include <optional>

#include <QAbstractButton>

#include "platform/Colour.h"

// A button that shows a colour and opens a small palette of others.
class CXColourPicker : public QAbstractButton {
  Q_OBJECT

public:
  explicit CXColourPicker(QWidget* parent = nullptr);

  ColorRef Colour() const { return m_colour; }
  void SetColour(ColorRef colour);
  // The button follows the mouse while the palette is open.
  void SetTrackSelection(bool isOn) { m_trackSelection = isOn; }

  QSize sizeHint() const override;

signals:
  // The user chose another colour.
  void ColourChanged(ColorRef colour);
  // The palette opened, or ended with that colour, whether it is another or not.
  void DroppedDown(ColorRef colour);
  void ClosedUp(ColorRef colour);
  void Accepted(ColorRef colour);
  void Cancelled(ColorRef colour);

protected:
  void paintEvent(QPaintEvent* event) override;
  void keyPressEvent(QKeyEvent* event) override;

private:
  void OpenPopup();
  void Accept(ColorRef colour);
  void Cancel(ColorRef colour);

  ColorRef m_colour = 0xFFFFFF;
  // Shown in its place while the mouse is over the palette.
  std::optional<ColorRef> m_tracked;
  bool m_trackSelection = false;
};
