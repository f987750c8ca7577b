#pragma once

#include <vector>

#include "samples/Subjects.h"

// Two objects of each kind, which differ in what no command may level: in their colours, words and numbers.

// More than the laws of objects are tried on: what can do less than others of its kind, and tables of all
// sorts.
std::vector<Sample> SamplesOfAll();
// With something to take away.
std::unique_ptr<CDiagramObject> MakeFirst(const Sample& sample, const Rect& frame);
std::unique_ptr<CDiagramObject> MakeSecond(const Sample& sample, const Rect& frame);
