#pragma once

#include <atomic>
#include <mutex>
#include <stop_token>

// How far long work has come, and whether anybody still wants it. Told and asked on any thread.
class Progress {
public:
  // From 0 to 1; nothing is known before the first call.
  void Tell(double share) { m_share = share; }
  double Share() const { return m_share; }

  void Cancel() {
    const std::scoped_lock lock(m_mutex);
    if (!m_isComplete) m_stop.request_stop();
  }
  // The work is about to leave its result where others see it: from now on it is too late to cancel. False
  // when somebody has.
  bool Complete() {
    const std::scoped_lock lock(m_mutex);
    m_isComplete = !IsCancelled();
    return m_isComplete;
  }
  bool IsCancelled() const { return m_stop.stop_requested(); }
  std::stop_token Stop() const { return m_stop.get_token(); }

private:
  std::atomic<double> m_share = -1;
  std::stop_source m_stop;
  std::mutex m_mutex;
  bool m_isComplete = false;
};
