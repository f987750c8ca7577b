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

// Of the object that stands there. Tables give the new words room on their page. False when the text would
// become too long.
bool ReplaceWords(CDiagramObject& object, const TextPlace& place, const QString& words, int pageWidth);
