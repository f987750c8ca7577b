/*
 * Checks that ParallelFor covers a range without gaps or repeats, also when called from within
 * itself, and that an exception thrown in a piece reaches the caller.
 */
#include <atomic>
#include <gtest/gtest.h>
#include <stdexcept>

#include "platform/Parallel.h"

TEST(Parallel, DoesEachPieceOnceAlsoWithinOthers) {
  // The counters are atomic because pieces may run at the same time.
  std::vector<std::atomic<int>> visits(200 * 300);
  ParallelFor(200, 1, [&](int begin, int end) {
    for (int row = begin; row < end; ++row)
      ParallelFor(300, 7, [&](int first, int last) {
        for (int i = first; i < last; ++i) ++visits[row * 300 + i];
      });
  });
  EXPECT_TRUE(std::ranges::all_of(visits, [](const auto& count) { return count == 1; }));
}

TEST(Parallel, HandsAnExceptionToTheCaller) {
  const auto fail = [](int begin, int) {
    if (begin >= 50) throw std::runtime_error("no memory");
  };
  EXPECT_THROW(ParallelFor(100, 1, fail), std::runtime_error);
}
