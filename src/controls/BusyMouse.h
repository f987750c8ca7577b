#pragma once

#include <QGuiApplication>

// Long work, with the mouse showing it.
template <class Work>
auto WithBusyMouse(Work work) {
  struct BusyMouse {
    BusyMouse() { QGuiApplication::setOverrideCursor(Qt::WaitCursor); }
    ~BusyMouse() { QGuiApplication::restoreOverrideCursor(); }
  } busy;
  return work();
}
