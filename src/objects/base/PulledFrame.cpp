#include "objects/base/PulledFrame.h"

#include <cstdlib>
#include <limits>

namespace {

// Frames are whole units, so groups and bent outlines are a little off.
constexpr int kRounding = 1, kOff = 2;

bool AreAlike(Point one, Point other, int mostOff) {
  return std::abs(one.x - other.x) <= mostOff && std::abs(one.y - other.y) <= mostOff;
}

// One direction of something whose size is tried.
struct Trial {
  int wanted;
  int before;  // as large as it is now
  double growth;
  double nextGrowth = growth;

  // A straight line through the size that it has and the one that it would get.
  void Improve(int size) {
    constexpr double kMostAtOnce = 4;
    if (std::abs(size - wanted) <= kRounding) return;
    const double rise = (size - before) / (growth - 1);
    const double next = std::isfinite(rise) && rise > 0 ? growth + (wanted - size) / rise
                                                        : growth * wanted / std::max(size, 1);
    nextGrowth = std::clamp(next, growth / kMostAtOnce, growth * kMostAtOnce);
  }
};

}  // namespace

bool PulledFrame::WasPulledTo(Point size) const {
  // What large frames are off by adds up.
  constexpr int kShareOff = 200;
  return !m_sizes.empty() && AreAlike(size, m_sizes.back().size, kOff + std::min(size.x, size.y) / kShareOff);
}

Growth PulledFrame::GrowthTo(Point wanted, Point now, const std::function<Point(Growth)>& sizeAfter) const {
  const auto known = std::ranges::find(m_sizes, wanted, &Known::size);
  if (known != m_sizes.end() && WasPulledTo(now)) {
    const Growth &then = known->growth, &sinceFirst = m_sizes.back().growth;
    const Growth back{then.across / sinceFirst.across, then.down / sinceFirst.down};
    const Point after =
        sizeAfter ? sizeAfter(back) : Point{qRound(now.x * back.across), qRound(now.y * back.down)};
    if (AreAlike(after, wanted, kOff)) return back;
  }
  const auto ratio = [](int length, int before) { return before > 0 ? double(length) / before : 1; };
  Trial across{wanted.x, now.x, ratio(wanted.x, now.x)}, down{wanted.y, now.y, ratio(wanted.y, now.y)};
  Growth best{across.growth, down.growth};
  if (!sizeAfter) return best;
  constexpr int kMostTrials = 5;
  int leastRest = std::numeric_limits<int>::max();
  for (int trial = 0; trial < kMostTrials; ++trial) {
    const Point size = sizeAfter({across.growth, down.growth});
    const int rest = std::abs(size.x - wanted.x) + std::abs(size.y - wanted.y);
    // Some outlines can't have every size, and would lose their form on the way.
    if (rest > leastRest / 2) break;
    leastRest = rest;
    best = {across.growth, down.growth};
    across.Improve(size.x);
    down.Improve(size.y);
    if (across.nextGrowth == across.growth && down.nextGrowth == down.growth) break;
    across.growth = across.nextGrowth;
    down.growth = down.nextGrowth;
  }
  return best;
}

void PulledFrame::Grow(Growth growth, Point before, Point after) {
  constexpr size_t kMostSizes = 16;
  if (!WasPulledTo(before)) m_sizes = {{}};
  m_sizes.back().size = before;
  const Growth& sinceFirst = m_sizes.back().growth;
  const Growth now{sinceFirst.across * growth.across, sinceFirst.down * growth.down};
  const auto isNow = [&](const Known& known) {
    constexpr double kSame = 1e-6;
    return std::abs(known.growth.across / now.across - 1) < kSame &&
           std::abs(known.growth.down / now.down - 1) < kSame;
  };
  if (const auto same = std::ranges::find_if(m_sizes, isNow); same != m_sizes.end())
    return m_sizes.resize(static_cast<size_t>(same - m_sizes.begin()) + 1);
  if (m_sizes.size() == kMostSizes) m_sizes.erase(m_sizes.begin() + 1);
  m_sizes.push_back({after, now});
}

Point WayBack(const Rect& before, const Rect& target, const Rect& now) {
  const auto way = [](int low, int high, int lowBefore, int highBefore, int lowNow, int highNow) {
    if (low == lowBefore) return low - lowNow;
    if (high == highBefore) return high - highNow;
    return (low + high - lowNow - highNow) / 2;
  };
  return {way(target.left, target.right, before.left, before.right, now.left, now.right),
          way(target.top, target.bottom, before.top, before.bottom, now.top, now.bottom)};
}
