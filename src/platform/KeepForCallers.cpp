#include "platform/KeepForCallers.h"

#include <QObject>
#include <QThread>

namespace {

class Keeper final : public QObject {
public:
  Keeper(std::shared_ptr<void> kept, QObject* owner) : QObject(owner), m_kept(std::move(kept)) {
    constexpr int kPause = 100;  // ms
    startTimer(kPause);
  }

private:
  void timerEvent(QTimerEvent*) override {
    if (QThread::currentThread()->loopLevel() <= 1) deleteLater();
  }

  const std::shared_ptr<void> m_kept;
};

}  // namespace

void KeepForCallers(std::shared_ptr<void> kept, QObject* owner) { new Keeper(std::move(kept), owner); }
