#pragma once

#include <algorithm>
#include <functional>
#include <mutex>
#include <utility>

// Runs work(begin, end) over all of 0 to count in pieces of at least `grain`, on whatever threads are free.
// The caller works too and never waits for a thread to become free, so a painting thread may call it and so
// may the work itself. The pieces must not depend on one another. The first exception ends it and reaches the
// caller.
void ParallelFor(int count, int grain, const std::function<void(int begin, int end)>& work);

// What a look at each of many things finds, each piece of them from `start` on: add(found, thing) for every
// thing, join(all, found) for the pieces, in any order.
template <class Found, class Things, class Add, class Join>
Found FindInParallel(const Things& things, const Found& start, const Add& add, const Join& join) {
  constexpr int kGrain = 1000;
  Found all = start;
  std::mutex oneAtATime;
  ParallelFor(static_cast<int>(things.size()), kGrain, [&](int begin, int end) {
    Found found = start;
    std::for_each(things.begin() + begin, things.begin() + end,
                  [&](const auto& thing) { add(found, thing); });
    const std::scoped_lock hold(oneAtATime);
    join(all, found);
  });
  return all;
}

template <class Things, class Test>
bool AreAll(const Things& things, const Test& test) {
  return FindInParallel(
      things, true, [&](bool& all, const auto& thing) { all = all && test(thing); },
      [](bool& all, bool some) { all = all && some; });
}

// The grain for rows of so many pixels: less than this is not worth a second thread.
int RowGrain(int width);
