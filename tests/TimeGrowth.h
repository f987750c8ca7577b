#pragma once

#include <ctime>
#include <functional>

// How many times as long the work takes with eight times as much to do: about 8 where each piece takes its
// time, 64 where each looks at all the others. Only this thread's own time counts, so it holds on a busy
// machine, too. What keeps its results must find them for neither amount.
inline double TimeGrowth(int amount, const std::function<void(int amount)>& work) {
  const auto now = [] {
    timespec time;
    clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
    return static_cast<double>(time.tv_sec) + 1e-9 * static_cast<double>(time.tv_nsec);
  };
  const double start = now();
  work(amount);
  const double between = now();
  work(8 * amount);
  return (now() - between) / (between - start);
}

constexpr double kGrowsWithAmount = 24;
