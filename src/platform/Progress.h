#pragma once

#include <atomic>
#include <stop_token>

// How far long work has come, and whether anybody still wants it. Told and asked on any thread.
class Progress {
public:
  // From 0 to 1; nothing is known before the first call.
  void Tell(double share) { m_share = share; }
  double Share() const { return m_share; }

  void Cancel() { m_stop.request_stop(); }
  bool IsCancelled() const { return m_stop.stop_requested(); }
  std::stop_token Stop() const { return m_stop.get_token(); }

private:
  std::atomic<double> m_share = -1;
  std::stop_source m_stop;
};
