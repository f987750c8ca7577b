#include "objects/base/PatternCells.h"

#include <array>
#include <charconv>
#include <string_view>

#include "platform/LibraryFolders.h"
#include "platform/PathRecords.h"
#include "platform/PathUtilities.h"

namespace {

// A cell is written as words:
//   stroke, fill, both   what happens to the figures that follow
//   dotted               from here on lines are dotted
//   L P                  open line, closed polygon
//   B Z                  open and closed Beziers: start, then three points each
//   C O                  open and closed spline
//   R E H                rectangle, ellipse, rectangle with cut corners: top left, then size
//   1/2-1,3/4+2          a point: shares of the cell's width and height, with page units added; a share
//   written as
//                        a fraction gives whole page units, one written with a point doesn't
struct PatternRow {
  int kind;
  const char* cell;
};

constexpr PatternRow kPatterns[] = {
    {0, "stroke L 0,1/2 1,1/2"},
    {1, "stroke L 1/2,0 1/2,1"},
    {2, "stroke L 0,0 1,1"},
    {3, "stroke L 1,0 0,1"},
    {4, "stroke R 0,0 1,1"},
    {5, "stroke L 0,0 1,1 L 1,0 0,1"},
    {6,
     "stroke L 0,0 1/6,1/6 1/3,0 L 2/3,0 5/6,1/6 1,0 L 5/6,1/6 5/6,1/2 2/3,2/3 1/2,1/2 1/3,2/3 1/6,1/2 "
     "1/6,1/6 L 1/3,2/3 1/3,1 L 2/3,2/3 2/3,1"},
    {7,
     "stroke L 0,0 1,1 L 0,1 1,0 P 1/2,1/4 1/4,1/2 1/2,3/4 3/4,1/2 P 1/2,0 0,1/2 1/2,1 1,1/2 L 0,1/4 "
     "1/4,0 L 3/4,0 1,1/4 L 1,3/4 3/4,1 L 0,3/4 1/4,1"},
    {8,
     "stroke L 1,1/2 1/2,0 1/4,1/4 0,0 1/4,1/4 0,1/2 1/4,3/4 L 0,1 3/4,1/4 L 1/2,1/2 1,1 L 3/4,3/4 "
     "1/2,1"},
    {9, "stroke L 0,0+4 0,1 1-4,1"},
    {10, "stroke L 3/8,0 0,3/8 L 5/8,0 0,5/8 L 1,3/8 3/8,1 L 1,5/8 5/8,1"},
    {11, "stroke L 0,0 1/6,0 1/3,1/2 1/6,1 0,1 L 1,0 5/6,0 2/3,1/2 5/6,1 1,1 L 1/3,1/2 2/3,1/2"},
    {12, "stroke L 1/2,0 1/2,1/2 0,1/2 L 1,1/2 1,1 1/2,1"},
    {13,
     "stroke L 0,0+2 1/5,0+2 B 1/5,0+2 2/5,0-3 3/5,0-3 4/5,0+2 L 4/5,0+2 1,0+2 L 0,1-2 1/5,1-2 B "
     "1/5,1-2 2/5,1-7 3/5,1-7 4/5,1-2 L 4/5,1-2 1,1-2 L 1/5,0+2 1/5,1-2 L 4/5,0+2 4/5,1-2"},
    {14,
     "stroke L 1/2,0 1/2,1/4 L 1/4,1/2 0,1/2 L 1/2,3/4 1/2,1 L 3/4,1/2 1,1/2 P 1/2,1/4 1/4,1/2 1/2,3/4 "
     "3/4,1/2"},
    {15,
     "stroke L 1/2,1/4 1/2,3/4 L 1/4,1/2 3/4,1/2 L 0,0 1/4,0 1/2,1/4 3/4,0 1,0 L 0,1 1/4,1 1/2,3/4 "
     "3/4,1 1,1 L 0,0 0,1/4 1/4,1/2 0,3/4 0,1 L 1,0 1,1/4 3/4,1/2 1,3/4 1,1"},
    {16,
     "stroke L 0,0+1 1/8,0+1 1/4,1/2-2 3/4,1/2-2 7/8,0+1 1,0+1 L 1/8+2,0 1/4+2,1/2-4 3/4-2,1/2-4 "
     "7/8-2,0 L 0,1-1 1/8,1-1 1/4,1/2+2 3/4,1/2+2 7/8,1-1 1,1-1 L 1/8+2,1 1/4+2,1/2+4 3/4-2,1/2+4 "
     "7/8-2,1"},
    {17,
     "stroke L 1/2-1,0 1/2-1,1/2-1 0,1/2-1 L 1/2+1,0 1/2+1,1/2-1 1,1/2-1 L 0,1/2+1 1/2-1,1/2+1 1/2-1,1 "
     "L 1/2+1,1 1/2+1,1/2+1 1,1/2+1"},
    {27,
     "stroke L 0,1/12 7/12,1/12 L 0,1/4 7/12,1/4 L 0,5/12 7/12,5/12 L 7/12,0 7/12,7/12 L 3/4,0 3/4,7/12 "
     "L 11/12,0 11/12,7/12 L 1/12,5/12 1/12,1 L 1/4,5/12 1/4,1 L 5/12,5/12 5/12,1 L 5/12,7/12 1,7/12 L "
     "5/12,3/4 1,3/4 L 5/12,11/12 1,11/12"},
    {28,
     "stroke L 7/16,0 1,9/16 L 9/16,0 1,7/16 L 9/16,1 0,7/16 L 7/16,1 0,9/16 L 0,7/16 7/16,0 L 1/16,1/2 "
     "1/2,1/16 L 1,9/16 9/16,1 L 15/16,1/2 1/2,15/16"},
    {29, "stroke P 2/5,0 1,3/5 3/5,1 0,2/5 P 0,1/2 1/2,0 1,1/2 1/2,1 P 0,3/5 3/5,0 1,2/5 2/5,1"},
    {30, "stroke L 0,0 0,1/6 1/2,1/3 1/2,2/3 0,5/6 0,1 L 1/2,2/3 1,5/6 1,1 L 1/2,1/3 1,1/6 1,0"},
    {31,
     "stroke P 0,1/4 1/2,1/2 1/2,0 both P 1/2,0 1/2,1/2 1,1/4 stroke P 1/2,1/2 1,1/4 1,3/4 both P "
     "1/2,1/2 1,3/4 1/2,1 stroke P 1/2,1/2 1/2,1 0,3/4 both P 1/2,1/2 0,3/4 0,1/4"},
    {32,
     "both P 0,0 1/4,1/4 1/4,1/2 0,1/4 P 1/4,1/4 1/2,0 1/2,1/4 1/4,1/2 P 1/2,0 3/4,1/4 3/4,1/2 1/2,1/4 "
     "P 3/4,1/4 1,0 1,1/4 3/4,1/2 P 0,3/4 1/4,1/2 1/4,3/4 0,1 P 1/4,1/2 1/2,3/4 1/2,1 1/4,3/4 P 1/2,3/4 "
     "3/4,1/2 3/4,3/4 1/2,1 P 3/4,1/2 1,3/4 1,1 3/4,3/4"},
    {33, "both Z 0,0 1/6,0 1/3,1/2 1/2,1/2 2/3,1/2 5/6,0 1,0 Z 0,1 1/6,1 1/3,1/2 1/2,1/2 2/3,1/2 5/6,1 1,1"},
    {34,
     "both P 0,0 1/3,0 0,1/6 P 0,1/6 1/6,1/2 0,5/6 P 0,5/6 0,1 1/3,1 P 1/3,1 1/2,2/3 2/3,1 P 1/3,0 "
     "1/2,1/3 2/3,0 P 2/3,0 1,0 1,1/6 P 2/3,1 1,1 1,5/6 P 1,5/6 5/6,1/2 1,1/6 P 1/6,1/2 1/2,1/3 5/6,1/2 "
     "1/2,2/3"},
    {35,
     "both R 1/6,1/6 1/6,1/6 R 2/3,1/6 1/6,1/6 R 1/6,2/3 1/6,1/6 R 2/3,2/3 1/6,1/6 stroke L 1/3,1/3 "
     "1/3,2/3 L 2/3,1/3 2/3,2/3 L 1/3,1/6 2/3,1/6 L 1/3,5/6 2/3,5/6 L 1/6,1/6 1/6,0 L 1/6,1/3 0,1/3 L "
     "1/6,2/3 0,2/3 L 1/6,2/3 1/6,1 L 5/6,5/6 5/6,1 L 5/6,2/3 1,2/3 L 5/6,1/3 1,1/3 L 5/6,1/6 5/6,0"},
    {36, "both R 0,0 2/5,2/5 R 0,3/5 2/5,2/5 R 3/5,0 2/5,2/5 R 3/5,3/5 2/5,2/5 R 2/5,2/5 1/5,1/5"},
    {37,
     "both P 1/2,0 5/8,1/8 1/2,1/4 3/8,1/8 P 1,1/2 7/8,5/8 3/4,1/2 7/8,3/8 P 1/2,1 5/8,7/8 1/2,3/4 "
     "3/8,7/8 P 0,1/2 1/8,5/8 1/4,1/2 1/8,3/8"},
    {38, "stroke L 1,0 0,1 1/2,1/2 1,1"},
    {39, "stroke R 0,0 1,1/2 L 1/2,1/2 1/2,1"},
    {40,
     "fill P 0,0 1/2,1/2 1,0 9/10,0 1/2,2/5 1/10,0 P 1/5,0 1/2,3/10 4/5,0 7/10,0 1/2,1/5 3/10,0 P 0,1 "
     "1/2,1/2 1,1 9/10,1 1/2,3/5 1/10,1 P 1/5,1 1/2,7/10 4/5,1 7/10,1 1/2,4/5 3/10,1 P 0,1/10 2/5,1/2 "
     "0,9/10 0,4/5 3/10,1/2 0,1/5 P 0,3/10 1/5,1/2 0,7/10 0,3/5 1/10,1/2 0,2/5 P 1,1/10 3/5,1/2 1,9/10 "
     "1,4/5 7/10,1/2 1,1/5 P 1,3/10 4/5,1/2 1,7/10 1,3/5 9/10,1/2 1,2/5 P 2/5,0 1/2,1/10 3/5,0 P 2/5,1 "
     "1/2,9/10 3/5,1"},
    {41,
     "both R 0,0 1/5,1/5 R 2/5,0 1/5,1/5 R 4/5,0 1/5,1/5 R 1/5,1/5 1/5,1/5 R 3/5,1/5 1/5,1/5 R 0,2/5 "
     "1/5,1/5 R 2/5,2/5 1/5,1/5 R 4/5,2/5 1/5,1/5 R 1/5,3/5 1/5,1/5 R 3/5,3/5 1/5,1/5 R 0,4/5 1/5,1/5 R "
     "2/5,4/5 1/5,1/5 R 4/5,4/5 1/5,1/5"},
    {42,
     "both R 0,0 1/5,1/5 R 2/5,0 1/5,1/5 R 4/5,0 1/5,1/5 R 0,2/5 1/5,1/5 R 4/5,2/5 1/5,1/5 R 0,4/5 "
     "1/5,1/5 R 2/5,4/5 1/5,1/5 R 4/5,4/5 1/5,1/5"},
    {43, "dotted stroke L 0,0 1,0 L 0,0 0,1"},
    {44,
     "fill P 1/4,0 1/2,1/4 1/4,1/2 0,1/4 1/4,1/4 P 3/4,0 1/2,1/4 3/4,1/2 1,1/4 3/4,1/4 P 1,3/4 3/4,1/2 "
     "1/2,3/4 3/4,1 3/4,3/4 P 0,3/4 1/4,1/2 1/2,3/4 1/4,1 1/4,3/4 R 3/8,3/8 1/4,1/4"},
    {45, "both P 7/8,0 1/8,0 1/2,3/8 P 0,1/8 0,7/8 3/8,1/2 P 1,7/8 1,1/8 5/8,1/2 P 7/8,1 1/8,1 1/2,5/8"},
    {46,
     "fill P 0,0 1/2,1/2 1,0 9/10,0 1/2,2/5 1/10,0 P 1/5,0 1/2,3/10 4/5,0 7/10,0 1/2,1/5 3/10,0 P 0,1 "
     "1/2,1/2 1,1 9/10,1 1/2,3/5 1/10,1 P 1/5,1 1/2,7/10 4/5,1 7/10,1 1/2,4/5 3/10,1"},
    {47, "fill E 0,0 1/2,1/2 E 1/2,1/2 1/2,1/2"},
    {48,
     "both R 0+2,0+1 1/2-2,1/4-2 R 0+2,1/4+2 1/4-2,3/4-4 R 1/4+2,1/4+2 1/4-2,3/4-4 R 1/2+2,3/4 "
     "1/2-2,1/4-2 R 1/2+2,0+1 1/4-2,3/4-4 R 3/4+2,0+1 1/4-2,3/4-4"},
    {49,
     "fill Z 0,0 1/4,0 1/2,1/4 1/2,1/2 1/4,1/2 0,1/4 0,0 Z 1/2,1/2 1/2,1/4 3/4,0 1,0 1,1/4 3/4,1/2 "
     "1/2,1/2 Z 1/2,1/2 3/4,1/2 1,3/4 1,1 3/4,1 1/2,3/4 1/2,1/2 Z 1/2,1/2 1/2,3/4 1/4,1 0,1 0,3/4 "
     "1/4,1/2 1/2,1/2"},
    {50, "fill R 0,0 1/2,1/2 R 1/2,1/2 1/2,1/2"},
    {51, "fill P 1/2,1/2 0,0 0,1/2 P 1/2,1/2 1/2,0 1,0 P 1/2,1/2 1,1 1,1/2 P 1/2,1/2 0,1 1/2,1"},
    {52, "fill P 0,1/2 1/2,0 1,1/2 1/2,1"},
    {54,
     "stroke L 0,1/6 2/3,1/6 L 0,1/3 2/3,1/3 L 1,5/6 1/3,5/6 L 1,2/3 1/3,2/3 L 1/6,1 1/6,1/3 L 1/3,1 "
     "1/3,1/3 L 5/6,0 5/6,2/3 L 2/3,0 2/3,2/3 L 5/6,1/6 1,1/6 L 5/6,1/3 1,1/3 L 0,5/6 1/6,5/6 L 0,2/3 "
     "1/6,2/3 L 1/6,0 1/6,1/6 L 1/3,0 1/3,1/6 L 5/6,1 5/6,5/6 L 2/3,1 2/3,5/6"},
    {65,
     "stroke L 0,9/10 0,1/10 4/5,1/10 4/5,7/10 2/5,7/10 2/5,1/2 3/5,1/2 3/5,3/10 1/5,3/10 1/5,9/10 "
     "1,9/10"},
    {66,
     "stroke R 0,0 1,1 L 1/4,0 1/4,3/4 L 0,3/4 3/4,3/4 L 1/4,1/4 1,1/4 L 3/4,1/4 3/4,1 L 1/2,0 1/2,1/4 "
     "L 1/2,3/4 1/2,1 L 0,1/2 1/4,1/2 L 3/4,1/2 1,1/2"},
    {67,
     "stroke R 1/2-2,1/2-2 0+5,0+5 R 0-2,0-2 0+5,0+5 R 0-2,1-2 0+5,0+5 R 1-2,0-2 0+5,0+5 R 1-2,1-2 "
     "0+5,0+5 L 1/2-2,1/2-2 0+2,0+2 L 1/2-2,1/2+2 0+2,1-2 L 1/2+2,1/2+2 1-2,1-2 L 1/2+2,1/2-2 1-2,0+2"},
    {68,
     "stroke L 0,0 1,1 L 1,0 0,1 L 3/5,2/5 1,4/5 L 7/10,3/10 1,3/5 L 4/5,1/5 1,2/5 L 9/10,1/10 1,1/5 L "
     "2/5,3/5 0,1/5 L 3/10,7/10 0,2/5 L 1/5,4/5 0,3/5 L 1/10,9/10 0,4/5 L 2/5,2/5 4/5,0 L 3/10,3/10 "
     "3/5,0 L 1/5,1/5 2/5,0 L 1/10,1/10 1/5,0 L 3/5,3/5 1/5,1 L 7/10,7/10 2/5,1 L 4/5,4/5 3/5,1 L "
     "9/10,9/10 4/5,1"},
    {69,
     "stroke C 0.05,0 0.15,0.05 0.25,0.07 0.35,0 C 0.4,0 0.45,0.065 0.65,0.06 0.7,0 C 0.75,0 0.8,0.055 "
     "0.88,0.065 0.95,0 C 0.05,1 0.15,0.95 0.25,0.95 0.35,1 C 0.4,1 0.45,0.9 0.65,0.91 0.7,1 C 0.75,1 "
     "0.8,0.905 0.88,0.915 0.95,1 C 0,0.05 0.06,0.1 0.07,0.25 0,0.3 C 0,0.35 0.06,0.45 0.08,0.61 0,0.75 "
     "C 0,0.8 0.05,0.805 0.06,0.915 0,0.95 C 1,0.05 0.95,0.09 0.91,0.25 1,0.3 C 1,0.35 0.92,0.4 "
     "0.935,0.61 1,0.75 C 1,0.8 0.95,0.805 0.915,0.9 1,0.95 O 0.16,0.105 0.35,0.13 0.515,0.195 "
     "0.435,0.295 0.185,0.25 O 0.64,0.105 0.745,0.13 0.865,0.195 0.785,0.345 0.585,0.3 O 0.14,0.655 "
     "0.245,0.65 0.515,0.695 0.535,0.8 0.135,0.825 O 0.14,0.305 0.245,0.335 0.41,0.37 0.405,0.55 "
     "0.15,0.525 O 0.51,0.39 0.745,0.415 0.85,0.42 0.809,0.55 0.5,0.525 O 0.56,0.59 0.745,0.615 "
     "0.88,0.62 0.9,0.8 0.8,0.85 0.659,0.8 0.6,0.675"},
    {71,
     "stroke L 0.25,0 0.25,0.05 0.3,0.1 0.4,0.1 0.5,0.11 0.55,0 L 0.6,0 0.6,0.05 0.65,0.07 0.75,0.07 "
     "0.8,0.05 0.8,0 L 0.85,0 0.85,0.05 0.9,0.1 1,0.1 L 0.25,1 0.25,0.9 0.3,0.85 0.5,0.85 0.55,0.9 "
     "0.55,1 L 0.6,1 0.6,0.9 0.7,0.8 0.75,0.825 0.8,0.85 0.85,0.9 0.8,1 L 0.85,1 0.875,0.9 0.9,0.8 "
     "0.95,0.75 1,0.75 L 0,0.1 0.05,0.1 0.1,0.06 0.2,0 L 0,0.15 0.05,0.2 0.05,0.3 0,0.35 L 0,0.4 "
     "0.05,0.4 0.1,0.45 0.2,0.55 0.1,0.7 0.05,0.7 0,0.7 L 0,0.75 0.1,0.75 0.2,0.85 0.2,1 L 1,0.15 "
     "0.85,0.125 0.8,0.15 0.8,0.15 0.85,0.3 0.9,0.35 1,0.35 L 1,0.4 0.95,0.4 0.9,0.5 0.9,0.6 0.95,0.65 "
     "1,0.7 P 0.35,0.5 0.4,0.35 0.55,0.3 0.7,0.4 0.6,0.6 0.5,0.6 P 0.3,0.5 0.5,0.65 0.45,0.8 0.3,0.8 "
     "0.225,0.75 0.175,0.65 P 0.55,0.25 0.55,0.15 0.7,0.125 0.8,0.25 0.7,0.35 0.55,0.25 P 0.2,0.5 "
     "0.1,0.4 0.15,0.3 0.25,0.25 0.35,0.35 0.3,0.45 P 0.05,0.15 0.15,0.05 0.25,0.1 0.25,0.2 0.2,0.25 "
     "0.1,0.25 P 0.3,0.25 0.3,0.15 0.4,0.15 0.5,0.2 0.5,0.25 0.4,0.3 P 0.55,0.65 0.625,0.65 0.7,0.75 "
     "0.6,0.85 0.5,0.8 0.55,0.65 P 0.7,0.5 0.85,0.6 0.8,0.65 0.7,0.7 0.65,0.6 0.7,0.5 P 0.7,0.45 "
     "0.8,0.35 0.85,0.35 0.925,0.4 0.85,0.55 0.7,0.45 P 0.75,0.8 0.75,0.725 0.825,0.675 0.9,0.7 "
     "0.9,0.75 0.85,0.8"},
    {72,
     "stroke L 0,0+2 1/4-1,0+2 1/4,0+3 1/4,1/4+1 1/4-1,1/4+2 0,1/4+2 H 1/4+2,0+2 1/3+1,1/4 H 7/12+5,0+2 "
     "1/4-5,1/4 L 1,0+2 5/6+3,0+2 5/6+2,0+3 5/6+2,1/4+1 5/6+3,1/4+2 1,1/4+2 L 0,1/4+4 1/6-1,1/4+4 "
     "1/6,1/4+5 1/6,1/2+1 1/6-1,1/2+2 0,1/2+2 H 1/6+2,1/4+4 1/2-2,1/4-2 L 1,1/4+4 2/3+3,1/4+4 "
     "2/3+2,1/4+5 2/3+2,1/2+1 2/3+3,1/2+2 1,1/2+2 L 0,1/2+4 1/3+1,1/2+4 1/3+2,1/2+5 1/3+2,3/4+1 "
     "1/3+1,3/4+2 0,3/4+2 H 1/3+4,1/2+4 1/2+4,1/4-2 L 1,1/2+4 5/6+11,1/2+4 5/6+10,1/2+5 5/6+10,3/4+1 "
     "5/6+11,3/4+2 1,3/4+2 L 0,3/4+4 1/4-1,3/4+4 1/4,3/4+5 1/4,1-1 1/4-1,1 0,1 H 1/4+2,3/4+4 1/4,1/4-4 "
     "H 1/2+4,3/4+4 5/12,1/4-4 L 1,3/4+4 11/12+7,3/4+4 11/12+6,3/4+5 11/12+6,1-1 11/12+7,1 1,1"},
};

float ReadNumber(std::string_view& text) {
  float value = 0;
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), value);
  text.remove_prefix(static_cast<size_t>(end - text.data()));
  return value;
}

float ReadLength(std::string_view text, int size) {
  const bool isDecimal = text.find('.') != text.npos;
  float length = ReadNumber(text) * static_cast<float>(size);
  if (text.starts_with('/')) {
    text.remove_prefix(1);
    length /= ReadNumber(text);
  }
  // The small addition makes up for thirds and sixths that fall just short of a whole.
  if (!isDecimal) length = std::floor(length + 0.001f);
  if (text.starts_with('+')) text.remove_prefix(1);
  return text.empty() ? length : length + ReadNumber(text);
}

PointF ReadPoint(std::string_view word, int width, int height) {
  const size_t comma = word.find(',');
  return {ReadLength(word.substr(0, comma), width), ReadLength(word.substr(comma + 1), height)};
}

void AddCellFigure(VectorPath& path, char kind, const std::vector<PointF>& points) {
  if (points.size() < 2) return;
  const RectF box{points[0].x, points[0].y, points[1].x, points[1].y};
  path.StartFigure();
  switch (kind) {
    case 'L':
      path.AddLines(points);
      break;
    case 'P':
      path.AddPolygon(points);
      break;
    case 'B':
      path.AddBeziers(points);
      break;
    case 'Z':
      path.AddBeziers(points);
      path.CloseFigure();
      break;
    case 'C':
      path.AddCurve(points);
      break;
    case 'O':
      path.AddClosedCurve(points);
      break;
    case 'R':
      path.AddRectangle(box);
      break;
    case 'E':
      path.AddEllipse(box);
      break;
    case 'H':
      AddChamferedRect(path, box);
      break;
    default:
      break;
  }
}

std::vector<PatternStep> ReadCell(std::string_view text, int width, int height) {
  std::vector<PatternStep> steps;
  std::vector<PointF> points;
  char figure = 0;
  bool isDotted = false;
  const auto finish = [&] {
    if (!steps.empty()) AddCellFigure(steps.back().path, figure, points);
    points.clear();
  };
  while (!text.empty()) {
    const size_t end = std::min(text.find(' '), text.size());
    const std::string_view word = text.substr(0, end);
    text.remove_prefix(std::min(end + 1, text.size()));
    if (word.size() == 1) {
      finish();
      figure = word[0];
    } else if (word.find(',') != word.npos) {
      points.push_back(ReadPoint(word, width, height));
    } else {
      finish();
      isDotted = isDotted || word == "dotted";
      using enum PatternStep::Paint;
      if (word != "dotted")
        steps.push_back({word == "stroke" ? Stroke : word == "fill" ? Fill : FillAndStroke, isDotted, {}});
    }
  }
  finish();
  return steps;
}

// A hundred small marks, each by its number.
std::vector<PatternStep> Confetti(int width, int height) {
  PatternStep step;
  for (int k = 0; k < 100; ++k) {
    const float x = static_cast<float>(width) * (static_cast<float>(k / 10) / 10 + 0.05f);
    const float y = static_cast<float>(height) * (static_cast<float>(k % 10) / 10 + 0.05f);
    if (k % 3 == 0) {
      step.path.AddEllipse({x - 2, y - 2, 3, 3});
    } else if (k % 4 == 0) {
      step.path.AddRectangle({x - 1, y + 1, 2, 2});
    } else {
      step.path.AddPolygon(
          std::array{PointF{x + 1, k % 5 == 0 ? y + 1 : y}, PointF{x + 2, y + 2}, PointF{x, y + 2}});
    }
  }
  return {step};
}

// Rings around the middle with an arc above and below; all follows the cell's height.
std::vector<PatternStep> Eyes(int width, int height) {
  const float x = static_cast<float>(width / 2), y = static_cast<float>(height / 2),
              unit = static_cast<float>(height / 20);
  PatternStep step;
  for (int ring = 1; ring <= 4; ++ring) {
    const float r = static_cast<float>(ring) * unit;
    const std::array<PointF, 10> shape{{{0, -1.2f},
                                        {1.2f, -1},
                                        {3, -0.35f},
                                        {3, 0.35f},
                                        {1.2f, 1},
                                        {0, 1.2f},
                                        {-1, 1},
                                        {-3, 0.35f},
                                        {-3, -0.35f},
                                        {-1, -1}}};
    std::vector<PointF> points;
    for (const PointF at : shape) points.push_back({x + at.x * r, y + at.y * r});
    step.path.AddClosedCurve(points);
  }
  for (const float side : {-unit, unit}) {
    std::vector<PointF> arc;
    for (const auto& [quarter, away] : {std::pair{0, 2.0f}, {1, 5.5f}, {2, 6.5f}, {3, 5.5f}, {4, 2.0f}})
      arc.push_back({static_cast<float>(quarter * width / 4), y + away * side});
    step.path.StartFigure();
    step.path.AddCurve(arc);
  }
  return {step};
}

}  // namespace

std::vector<PatternStep> PatternCell(int kind, int width, int height) {
  if (kind == 70) return Confetti(width, height);
  if (kind == 73) return Eyes(width, height);
  for (const PatternRow& row : kPatterns)
    if (row.kind == kind) return ReadCell(row.cell, width, height);
  return {};
}

BrushOutline FindPatternSymbol(const QString& storedFile, int recordId) {
  const QString file = FindStoredFile(storedFile);
  std::optional<SymbolPathRecord> symbol;
  if (!file.isEmpty()) symbol = ReadSymbolRecord(file, recordId);
  if (!symbol) return {};
  const RectF bounds = symbol->path.Bounds();
  return {std::move(symbol->path), bounds.Right(), bounds.Bottom()};
}
