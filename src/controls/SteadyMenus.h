#pragma once

#include <QObject>
#include <QPoint>

// A right click opens its menu while the button is still down, with the first or the last entry beside the
// mouse, and a field its list with the present choice below it. A hand that trembles or takes its time until
// it lets go chooses nothing there; who drags to an entry does.
class SteadyMenus final : public QObject {
public:
  SteadyMenus();

protected:
  bool eventFilter(QObject* watched, QEvent* event) override;

private:
  // The button that may have opened one, and where it went down.
  Qt::MouseButton m_button = Qt::NoButton;
  QPoint m_pressedAt;
};
