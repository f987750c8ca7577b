#pragma once

#include <optional>
#include <vector>

#include "objects/table/TableObject.h"

// One text of a ready-made design, where it stands from the design's top left corner.
struct DesignField {
  TablePart part;
  // Where the letters stand. They get smaller until they fit, down to 8.
  RectF box;
  // In the font of the row headings, else in that of cells. Headings have their own unless `look` names a
  // cell.
  bool isTitle = false;
  // Shown while the text is empty.
  const char* placeholder = "";
  // Degrees clockwise about the middle of the box, which is that of the text before it is turned.
  float angle = 0;
  // What a click hits, where that isn't the box. Of several the first counts.
  VectorPath outline = {};
  // The cell that says how text and item look, where the part is a heading.
  std::optional<TablePart> look = {};
  // What the design paints below the text. Letters that nobody gave a colour are white where that is dark.
  std::optional<ColorRef> ground = {};
  // Column and row of the item, counted from 1, where items come in both: so texts stay in their items when
  // others come and go. Headings beside the items have 0 there. Else the order of the items counts.
  std::optional<Point> place = {};

  const TablePart& LookPart() const { return look ? *look : part; }
};

// Designs that are laid out alike. The texts are painted over the rest.
struct DesignFamily {
  TableShapeId first;
  TableShapeId last;
  std::vector<DesignField> (*fields)(const CTableObject& table);
  // On a canvas that counts from the design's top left corner.
  void (*paint)(const CTableObject& table, Canvas& canvas);
  // Of some designs the table keeps sizes, for others who read the document.
  void (*storeSizes)(CTableObject& table) = nullptr;
};

// Where everything is that a click or a painter asks for.
struct DesignLayout {
  std::vector<DesignField> fields;
  // Of each field, in the size that fits its item.
  std::vector<TextPiece> texts;
};

// Null for a design that draws nothing.
const DesignFamily* FindDesignFamily(TableShapeId id);
// None for a design that draws nothing.
std::vector<DesignField> DesignFields(const CTableObject& table);
// Null where the design has no such text.
std::optional<DesignField> FindDesignField(const CTableObject& table, const TablePart& part);
// Null where no text can be reached.
const DesignField* FieldAt(const std::vector<DesignField>& fields, PointF at);

// --- Texts (DesignTexts.cpp) ---
// In the size that fits its item. A placeholder is no text.
TextPiece DesignText(const CTableObject& table, const DesignField& field);
void PaintDesignTexts(const CTableObject& table, Canvas& canvas);
// Items and texts may lie outside the frame.
RectF ReachOfItems(const CTableObject& table);
Font DesignFont(const CTableObject& table, const DesignField& field);
// A word that is too long for its item even in small letters had better stand on it as a whole: widens the
// box for it, up to that width.
void KeepWordsWhole(const CTableObject& table, DesignField& field, float most);
// Narrows the box where lines would cross the edge of that shape, as long as the letters keep their size.
void KeepLinesInside(const CTableObject& table, DesignField& field, const VectorPath& shape);
// As the user chose it, whatever it stands on.
ColorRef DesignTextColor(const CTableObject& table, const DesignField& field);
// The box as the page shows it.
RectF TurnedBox(const DesignField& field);
// From where texts are laid out to where they stand.
void Turn(const DesignField& field, VectorPath& path);

// --- What the families share ---
RectF DesignBox(const CTableObject& table);
Pen DesignPen(const CTableObject& table);
// With the arrowheads that the table's lines have.
Pen DesignLinePen(const CTableObject& table);
bool HasDesignGround(const CTableObject& table);
VectorPath RoundRectangle(const RectF& box);
// The data cell that the grid shows there. It may lie outside the table: HasPart() tells.
TablePart GridCell(const CTableObject& table, int gridRow, int gridColumn);
// Of an item whose look that cell holds; white without such a cell.
ColorRef ItemColor(const CTableObject& table, const TablePart& cell);
// Lighter by that amount of 255, or darker by a negative one. Ends at white and at black.
Argb Shaded(ColorRef color, int amount);
// For words in the middle of an ellipse.
RectF RoomInEllipse(const RectF& ellipse);
// Border and area meet without a gap between them.
void PaintBordered(Canvas& canvas, const VectorPath& shape, const Brush& brush, const Pen& border);
// A circle that is lighter in its middle, where the table's bands fade.
void PaintBubble(const CTableObject& table, Canvas& canvas, const RectF& circle, ColorRef color);

extern const DesignFamily kRings;
extern const DesignFamily kTarget;
extern const DesignFamily kHubs;
extern const DesignFamily kPictureCards;
extern const DesignFamily kHeadingDiagrams;
extern const DesignFamily kSingleShapes;
extern const DesignFamily kTileMatrices;
extern const DesignFamily kProcessSteps;
extern const DesignFamily kHeadedTiles;
extern const DesignFamily kQuadrants;
extern const DesignFamily kPyramids;
extern const DesignFamily kOverlappingCircles;
extern const DesignFamily kSolidBoxes;
extern const DesignFamily kCurves;
