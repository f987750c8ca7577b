#pragma once

#include "platform/Settings.h"

// The lighter partner of a chart series' colour, for gradients; series count from 0.
ColorRef SecondSeriesColor(const SeriesColors& colors, int series);
