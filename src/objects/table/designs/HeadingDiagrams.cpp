/*
 * Lays out and paints two kinds of table design: diagrams that give each table row a box or circle
 * with a connecting line, and single shapes that carry the text of the first cell. For a diagram,
 * BranchRoom gathers the measures, one function per design turns a row number into a Branch, and
 * Branches collects these in row order. Fields and Paint both start from Branches, so words and
 * shapes share one geometry, worked out anew from the table at each call. The two constants at the
 * end tie ranges of design numbers to these functions.
 */
#include <array>

#include "objects/table/designs/DesignItems.h"

namespace {

constexpr TableShapeId kRowOfBoxes = 760, kRowOfCircles = 764, kFanOfCircles = 765;

// One row of the table as the diagram shows it.
struct Branch {
  // Bounds of the shape; in the round designs the ellipse fills them. The connector is a run of
  // points that Paint joins with straight lines, so their order matters.
  RectF box;
  std::vector<PointF> connector;
};

// Lines are sharp on whole units.
PointF At(float x, float y) { return {std::trunc(x), std::trunc(y)}; }
RectF BoxAt(float x, float y, float width, float height) {
  return {std::trunc(x), std::trunc(y), std::trunc(width), std::trunc(height)};
}

// The room that the branches share.
struct BranchRoom {
  // The table needs at least one row, as the constructor reads the first one. That row's height
  // stands for all of them.
  float width, height, count, rowHeight;

  explicit BranchRoom(const CTableObject& table)
      : width(DesignBox(table).width),
        height(DesignBox(table).height),
        count(static_cast<float>(table.RowCount())),
        rowHeight(table.m_rows.front().size) {}

  float Middle() const { return std::floor(height / 2); }
  // In a row along the bottom: how wide each is, with half of that between them, and its middle.
  float ShareOfRow() const { return width / (1.5f * count - 0.5f); }
  // With a width of 400 and 3 rows a share is 400 / 4 = 100, and the middles lie at 50, 200 and
  // 350. The first box then begins at 0 and the last ends at 400.
  float Across(float row) const { return ShareOfRow() / 2 + 1.5f * ShareOfRow() * row; }
  // The middle of one that is stacked from the bottom.
  float Upwards(float row) const { return height - rowHeight / 2 - 1.5f * rowHeight * row; }
  // The line of a stack begins at the top edge, or at the last box where that stands above.
  float TopOfStack() const { return std::min(0.f, height - (1.5f * count - 1) * rowHeight); }
  // In even bands: the middle of one, and the size that leaves room between them.
  float Band(float row) const { return height * (row + 0.5f) / count; }
  // With a height of 200 and 4 rows the bands are 50 high and a shape is at most 45, which leaves
  // 5 between neighbours however tall the rows are.
  float SizeInBand() const { return std::min(rowHeight / 2, 0.9f * height / count); }
};

// The connector runs from the top middle halfway down to the boxes, then sideways, then down. Each
// row repeats the shared trunk at the same points, so the pieces look like one tree.
Branch BoxInRow(const BranchRoom& room, float row) {
  const float across = room.Across(row), share = room.ShareOfRow(), top = room.height - room.rowHeight;
  return {BoxAt(across - share / 2, top, share, room.rowHeight),
          {At(room.width / 2, 0), At(room.width / 2, top / 2), At(across, top / 2), At(across, top)}};
}

// Row 0 is the lowest box and later rows go upwards. Each row adds only its short level line from
// the left edge.
Branch BoxOfRightStack(const BranchRoom& room, float row) {
  const float third = room.width / 3, y = room.Upwards(row);
  Branch branch{BoxAt(third, y - room.rowHeight / 2, 2 * room.width / 3, room.rowHeight),
                {At(0, y), At(third, y)}};
  // The first row also draws the upright line for the whole stack. It goes in front of the other
  // points, so that the path runs down the edge and then turns to the box.
  if (row == 0) branch.connector.insert(branch.connector.begin(), At(0, room.TopOfStack()));
  return branch;
}

// The mirror image of the right stack: the level line leaves the box towards the right edge, so
// the upright line of row 0 is added at the end instead.
Branch BoxOfLeftStack(const BranchRoom& room, float row) {
  const float end = 2 * room.width / 3, y = room.Upwards(row);
  Branch branch{BoxAt(0, y - room.rowHeight / 2, end, room.rowHeight), {At(end, y), At(room.width, y)}};
  if (row == 0) branch.connector.push_back(At(room.width, room.TopOfStack()));
  return branch;
}

// Each connector starts at the same point at the left, goes along to the spine, up or down it to
// the row's band, and on to the box.
Branch BoxAtBracket(const BranchRoom& room, float row) {
  const float left = room.width / 2, spine = 0.35f * left, y = room.Band(row), size = room.SizeInBand();
  return {BoxAt(left, y - size / 2, left, size),
          {At(0, room.Middle()), At(spine, room.Middle()), At(spine, y), At(left, y)}};
}

// Neighbouring middles are 1.5 shares apart and a circle is at most 1.4 shares wide, so 0.1 of a
// share stays free. A single circle is sized by the height of the whole design, not by its row.
Branch CircleInRow(const BranchRoom& room, float row) {
  const float across = room.Across(row);
  // With room between them.
  const float size =
      std::min(room.count == 1 ? 0.35f * room.height : room.rowHeight, 1.4f * room.ShareOfRow());
  return {{across - size / 2, room.height - size, size, size},
          {At(room.width / 2, 0), At(across, room.height - size)}};
}

Branch CircleOfFan(const BranchRoom& room, float row) {
  const float left = room.width / 2, y = room.Band(row), size = room.SizeInBand();
  return {{left, y - size / 2, size, size}, {At(0, room.Middle()), At(left, y)}};
}

std::vector<Branch> Branches(const CTableObject& table) {
  // By the number of the design, from kRowOfBoxes on.
  constexpr std::array kDiagrams{BoxInRow,     BoxOfRightStack, BoxOfLeftStack,
                                 BoxAtBracket, CircleInRow,     CircleOfFan};
  // The functions must stand in the order of the design numbers: 760 takes the first, 765 the
  // last. A number outside that range makes at() throw.
  const auto branchOf = kDiagrams.at(static_cast<size_t>(table.m_shapeId - kRowOfBoxes));
  const BranchRoom room(table);
  std::vector<Branch> branches;
  for (int row = 0; row < table.RowCount(); ++row)
    branches.push_back(branchOf(room, static_cast<float>(row)));
  return branches;
}

TablePart CellOf(int row) { return {TablePart::Kind::Cell, row, 0}; }

// All alike, but for those that the user filled.
ColorRef ColorOf(const CTableObject& table, int row) {
  // There may be no content for the cell, hence the test for null before the fill is read.
  const CellContent* cell = table.ContentOf(CellOf(row));
  return cell && cell->isFilled ? cell->backgroundColor : table.m_bandColor1;
}

// Circles that are too small for words have theirs beside them.
void PlaceBeside(const CTableObject& table, DesignField& field) {
  // The box still holds the circle here. It is copied first because the box is about to become
  // that of the words.
  const RectF circle = field.box, frame = DesignBox(table);
  constexpr float kLineHeight = 1.2f, kReach = 1.1f;
  const float height = frame.height / static_cast<float>(table.RowCount());
  Font font = DesignFont(table, field);
  // One line has to fit in the row's band: a band 24 high allows a size of 20. The cap is set on
  // the local font, which serves for measuring.
  font.size = std::min(font.size, height / kLineHeight);
  const float length = MeasureText(font, table.TextOf(field.part)).width;
  // The words may reach a tenth of the frame's width beyond it. In a frame of 200 with a circle
  // that ends at 140, they get at most 220 - 140 = 80.
  const float width = std::min(length + 2 * kCellPadding, kReach * frame.width - circle.Right());
  field.box = {circle.Right(), circle.Centre().y - height / 2, width, height};
  KeepWordsWhole(table, field, frame.width);
  // Set again after KeepWordsWhole, so that the words begin at the circle's rim whatever became of
  // the box there.
  field.box.x = circle.Right();
  field.ground.reset();
  // A click on either counts.
  field.outline.AddEllipse(circle);
  field.outline.AddRectangle(field.box);
  field.outline.SetRule(FillRule::Winding);
}

std::vector<DesignField> Fields(const CTableObject& table) {
  std::vector<DesignField> fields;
  for (const Branch& branch : Branches(table)) {
    // Each pass adds exactly one field, on both ways through the loop, so the number of fields so
    // far is the row.
    const int row = static_cast<int>(fields.size());
    DesignField field{{TablePart::Kind::RowHeading, row, 0}, branch.box, true};
    field.look = CellOf(row);
    field.ground = ColorOf(table, row);
    if (table.m_shapeId == kFanOfCircles && !HasRoomWhenSmall(table, field)) {
      PlaceBeside(table, field);
      fields.push_back(std::move(field));
      continue;
    }
    // Without reaching the next one.
    const bool isRow = table.m_shapeId == kRowOfBoxes || table.m_shapeId == kRowOfCircles;
    const float width = DesignBox(table).width, count = static_cast<float>(table.RowCount());
    // In a row the limit is the distance between two middles, 1.5 shares: 150 for a width of 400
    // and 3 rows. Other designs may use the full width.
    KeepWordsWhole(table, field, isRow ? 1.5f * width / (1.5f * count - .5f) : width);
    // Words wider than their shape no longer stand wholly on its colour, so they get no ground.
    if (field.box.width > branch.box.width) field.ground.reset();
    fields.push_back(std::move(field));
  }
  return fields;
}

void Paint(const CTableObject& table, Canvas& canvas) {
  const bool isRound = table.m_shapeId == kRowOfCircles || table.m_shapeId == kFanOfCircles;
  const std::vector<Branch> branches = Branches(table);
  VectorPath connectors;
  for (const Branch& branch : branches) {
    connectors.StartFigure();
    connectors.AddLines(branch.connector);
  }
  // Stroked before the shapes are filled, so that the shapes cover the line where the two meet.
  canvas.Stroke(connectors, DesignLinePen(table));
  for (int row = 0; row < table.RowCount(); ++row) {
    const Branch& branch = branches[static_cast<size_t>(row)];
    VectorPath shape;
    if (isRound)
      shape.AddEllipse(branch.box);
    else
      shape.AddRectangle(branch.box);
    const Argb color = ToArgb(ColorOf(table, row));
    if (table.m_gradientFillRows) {
      // The gradient's box is larger than the shape, which keeps the shape's edges inside the run
      // of colours and off its very ends. Shapes filled this way get no border.
      const std::vector<GradientStop> stops{{0, color}, {1, ToArgb(table.m_bandColor2)}};
      canvas.Fill(shape, LinearGradientBrush(branch.box.Inflated(2, 2), 90, stops));
    } else {
      PaintBordered(canvas, shape, SolidBrush{color}, DesignPen(table));
    }
  }
}

// --- One shape with the text of the first cell ---

constexpr TableShapeId kRound = 767, kEllipse = 768;

// The cell's own fill wins, then the band colour if either gradient is on, then the table's
// background. ShapeField and PaintShape both ask here, so the ground given to the text matches
// what is painted.
ColorRef ShapeColor(const CTableObject& table) {
  const TableCell& cell = table.Cell(0, 0);
  if (cell.isFilled) return cell.backgroundColor;
  return table.m_gradientFillRows || table.m_gradientFillColumns ? table.m_bandColor1
                                                                 : table.m_backgroundColor;
}

std::vector<DesignField> ShapeField(const CTableObject& table) {
  DesignField field{{TablePart::Kind::Cell, 0, 0}, DesignBox(table)};
  if (HasDesignGround(table)) field.ground = ShapeColor(table);
  if (table.m_shapeId == kEllipse) {
    VectorPath ellipse;
    ellipse.AddEllipse(field.box);
    KeepLinesInside(table, field, ellipse);
  }
  return {field};
}

// Design 766 has no constant of its own and takes the last branch, a plain rectangle.
void PaintShape(const CTableObject& table, Canvas& canvas) {
  if (!HasDesignGround(table)) return;
  const RectF box = DesignBox(table);
  VectorPath shape;
  if (table.m_shapeId == kRound)
    shape = RoundRectangle(box);
  else if (table.m_shapeId == kEllipse)
    shape.AddEllipse(box);
  else
    shape.AddRectangle(box);
  PaintBordered(canvas, shape, SolidBrush{ToArgb(ShapeColor(table))}, DesignPen(table));
}

}  // namespace

const DesignFamily kHeadingDiagrams{kRowOfBoxes, kFanOfCircles, Fields, Paint};
const DesignFamily kSingleShapes{766, 768, ShapeField, PaintShape};
