#pragma once

#include <functional>

// Runs work(begin, end) over all of 0 to count in pieces of at least `grain`, on whatever threads are free.
// The caller works too and never waits for a thread to become free, so a painting thread may call it and so
// may the work itself. The pieces must not depend on one another. The first exception ends it and reaches the
// caller.
void ParallelFor(int count, int grain, const std::function<void(int begin, int end)>& work);

// The grain for rows of so many pixels: less than this is not worth a second thread.
int RowGrain(int width);
