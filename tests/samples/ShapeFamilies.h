/*
 * Tries the family numbers 0 to 999 and keeps, in rising order, those whose shape table has rows.
 */
#pragma once

#include "objects/shape/ShapeTable.h"

// Every family that has items.
inline std::vector<ShapeFamily> ShapeFamilies() {
  constexpr int kMost = 1000;
  std::vector<ShapeFamily> families;
  for (int number = 0; number < kMost; ++number)
    if (!ShapeRows(ShapeFamily(number)).empty()) families.push_back(ShapeFamily(number));
  return families;
}
