#pragma once

#include "objects/shape/galleries/Sketch.h"

// Gauge and clock with their moving parts. The shape's angles give the scale, its adjust values the places of
// the hands.
void AddNeedle(Sketch& sketch, float w, float h);
void AddGauge(Sketch& sketch, float w, float h);
void AddMinuteHand(Sketch& sketch, float w, float h);
void AddHourHand(Sketch& sketch, float w, float h);
void AddSecondHand(Sketch& sketch, float w, float h);
void AddHub(Sketch& sketch, float w, float h);
void AddShortTicks(Sketch& sketch, float w, float h);
void AddLongTicks(Sketch& sketch, float w, float h);
void AddClock(Sketch& sketch, float w, float h);
