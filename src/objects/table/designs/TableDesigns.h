#pragma once

#include <vector>

#include "objects/table/TableObject.h"

// One text of a ready-made design, where it stands from the design's top left corner.
struct DesignField {
  TablePart part;
  RectF box;
  // In the font of the row headings, else in that of cells.
  bool isTitle = false;
  // Shown while the text is empty.
  const char* placeholder = "";
  // Degrees clockwise about the middle of the box, which is that of the text before it is turned.
  float angle = 0;
  // What a click hits, where that isn't the box.
  VectorPath outline = {};
};

// Designs that are laid out alike. The texts are painted over the rest.
struct DesignFamily {
  TableShapeId first;
  TableShapeId last;
  std::vector<DesignField> (*fields)(const CTableObject& table);
  // On a canvas that counts from the design's top left corner.
  void (*paint)(const CTableObject& table, Canvas& canvas);
};

// Null for a design that draws nothing.
const DesignFamily* FindDesignFamily(TableShapeId id);
// Null where the design has no such text.
std::optional<DesignField> FindDesignField(const CTableObject& table, const TablePart& part);

// --- What the families share ---
RectF DesignBox(const CTableObject& table);
Pen DesignPen(const CTableObject& table);
// With the arrowheads that the table's lines have.
Pen DesignLinePen(const CTableObject& table);
bool HasDesignGround(const CTableObject& table);
VectorPath RoundRectangle(const RectF& box);

extern const DesignFamily kPictureCards;
extern const DesignFamily kHeadingDiagrams;
extern const DesignFamily kSingleShapes;
