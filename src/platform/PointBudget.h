#pragma once

#include "platform/VectorPath.h"

// Whatever one object is made of counts in points: copies, rings and slices of a curve of thousands of nodes
// are as much work as thousands of copies of a star. More than so many can neither be painted at once nor
// told apart.
constexpr int kMostPoints = 2'000'000;

// The shortest pieces that a path of lines can be cut into.
float ShortestPiece(const VectorPath& lines, int most = kMostPoints);

// Lines through its points that lie at least that far from one another.
VectorPath Coarser(const VectorPath& path, float finest);
// A path of more points becomes lines without those that lie nearest to others.
VectorPath WithFewerPoints(const VectorPath& path, int most);
// What stands for the path in so many copies.
VectorPath ForCopies(const VectorPath& path, size_t copies);
