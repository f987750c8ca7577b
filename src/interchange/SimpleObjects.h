#pragma once

#include <memory>

#include "objects/curve/CurveObject.h"
#include "objects/shape/DrawObject.h"

// What drawings of other programs are made of here.

// Of the kind whose nodes are the simplest to edit. Null for what lies beyond any page, and for less than a
// line.
std::unique_ptr<CCurveObject> MakeCurve(const VectorPath& path);

// Of the basic shapes.
enum class PlainShape : int { Rectangle = 1, RoundRectangle = 2, Circle = 3, Ellipse = 4 };

// The shape that fills the unit square, brought to the page; round corners take a part of each side. Null
// where no frame of whole units and whole degrees comes near enough: small shapes stay exact, as icons need,
// and so does all of a small drawing. `drawing` is how large the whole of it is on the page.
std::unique_ptr<CDrawObject> MakeShape(PlainShape shape, const QTransform& toPage, QSizeF corner,
                                       QSizeF drawing);

// How much a drawing may hold of what it repeats: a small file could ask for endless copies.
class DrawingBudget {
public:
  // In points of outlines. False when it is used up.
  bool Take(size_t points) {
    m_left -= std::min(m_left, points);
    return m_left > 0;
  }
  // Words take long to lay out, even those that are there once.
  bool TakeText(qsizetype letters) {
    constexpr size_t kCostOfText = 10, kCostOfLetter = 2;
    return Take(kCostOfText + kCostOfLetter * static_cast<size_t>(letters));
  }
  bool IsUsedUp() const { return m_left == 0; }

private:
  size_t m_left = 5'000'000;
};
