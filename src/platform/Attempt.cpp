#include "platform/Attempt.h"

#include <new>
#include <stdexcept>

#include <QCoreApplication>

QString Attempt(const std::function<void()>& work) {
  try {
    work();
    return {};
  } catch (const std::bad_alloc&) {
  } catch (const std::length_error&) {
    // More than any memory holds.
  } catch (const std::exception& failure) {
    return QCoreApplication::translate("Attempt", "it went wrong (%1)")
        .arg(QString::fromLocal8Bit(failure.what()));
  }
  return QCoreApplication::translate("Attempt", "there is too little memory");
}
