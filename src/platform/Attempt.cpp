#include "platform/Attempt.h"

#include <new>
#include <stdexcept>

#include <QObject>

QString Attempt(const std::function<void()>& work) {
  try {
    work();
    return {};
  } catch (const std::bad_alloc&) {
  } catch (const std::length_error&) {
    // More than any memory holds.
  } catch (const std::exception& failure) {
    return QObject::tr("it went wrong (%1)").arg(QString::fromLocal8Bit(failure.what()));
  }
  return QObject::tr("there is too little memory");
}
