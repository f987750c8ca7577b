#include "controls/WheelGuard.h"

#include <QEvent>
#include <QWidget>

namespace {

class WheelGuard final : public QObject {
protected:
  bool eventFilter(QObject* watched, QEvent* event) override {
    if (event->type() != QEvent::Wheel || static_cast<QWidget*>(watched)->hasFocus()) return false;
    event->ignore();
    return true;
  }
};

}  // namespace

void GuardFromWheel(QWidget& field) {
  static WheelGuard guard;
  field.setFocusPolicy(Qt::StrongFocus);
  field.installEventFilter(&guard);
}
