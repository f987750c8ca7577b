#include "platform/SeriesColours.h"

#include "platform/ColourMath.h"

ColorRef SecondSeriesColor(const SeriesColors& colors, int series) {
  constexpr int kStrongSeries = 3, kStrong = 60, kWeak = 40;
  const ColorRef first = colors.at(static_cast<size_t>(series));
  return ToColorRef(LightenColor(first, series < kStrongSeries ? kStrong : kWeak));
}
