#pragma once

#include "objects/base/DiagramObject.h"

// Some words of the active page.
struct TextPlace {
  ObjectId object;
  TextId text;
  qsizetype start = 0;
  qsizetype length = 0;

  bool operator==(const TextPlace&) const = default;
};
