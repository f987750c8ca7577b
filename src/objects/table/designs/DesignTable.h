#pragma once

#include "objects/table/TableStyles.h"
#include "platform/Geometry.h"

class CTableObject;
struct TablePart;

// What users can do to a ready-made design besides writing into it.

enum class DesignArrows {
  None,
  Direction,  // the items are arrows themselves, which can only be turned round
  Lines,
};

// What happens to the heights of a design's rows when the design gets another height.
enum class DesignHeights { Fitted, Scaled, Kept };

struct DesignRules {
  TableShapeId first;
  TableShapeId last;
  // Rows and columns in a design of one item; 0 where their number is fixed.
  int fewestRows = 0;
  int fewestColumns = 0;
  // By how much the frame grows for another row or column.
  PointF (*growth)(const CTableObject& table, bool isRow) = nullptr;
  DesignArrows arrows = DesignArrows::None;
  DesignHeights heights = DesignHeights::Fitted;
};

// All that is no design has the row of one that is fixed.
const DesignRules& RulesOf(TableShapeId id);
inline bool TakesArrows(TableShapeId id) { return RulesOf(id).arrows == DesignArrows::Lines; }
// Boxes or circles that lines join to a common root.
inline bool HasBranches(TableShapeId id) { return RulesOf(id).heights != DesignHeights::Fitted; }

bool CanAddItem(const CTableObject& table, bool isRow);
bool CanDeleteItem(const CTableObject& table, bool isRow);
// After the last one, without text and in a colour of its own.
void AddItem(CTableObject& table, bool isRow);
// The last one with its text.
void DeleteItem(CTableObject& table, bool isRow);
// Which the design itself gives to the item with that text, whatever colour it has now.
ColorRef OwnItemColor(const CTableObject& table, const TablePart& text);
