#include "document/editing/PatternCopies.h"

#include <numbers>

#include "document/editing/Editing.h"
#include "document/editing/GroupEditing.h"

namespace {

// Of one side: enough to fill any page, and the page stays quick.
constexpr int kMostCopies = 100;

// One copy: how far from the object, and its number, by which every other one is mirrored.
struct Cell {
  int x;
  int y;
  int number;
};

// Counts from the object at the pattern's top left or top.
std::vector<Cell> LayOut(const RectangularCopies& pattern, int dx, int dy) {
  const int count = std::min(pattern.count, kMostCopies);
  std::vector<Cell> cells;
  // Centred below the object; a hollow row has only its ends.
  const auto addRow = [&](int copies, int y, int row, bool isHollow) {
    for (int i = 0; i < copies; ++i)
      if (!isHollow || i == 0 || i == copies - 1)
        cells.push_back({-((copies - 1) * dx) / 2 + i * dx, y, count * row + i + 1});
  };
  switch (pattern.layout) {
    case RepeatKind::HorizontalLine:
      for (int i = 1; i <= count; ++i) cells.push_back({i * dx, 0, i});
      break;
    case RepeatKind::VerticalLine:
      for (int i = 1; i <= count; ++i) cells.push_back({0, i * dy, i});
      break;
    case RepeatKind::Square:
      for (int row = 0; row < count; ++row)
        for (int column = row == 0 ? 1 : 0; column < count; ++column) {
          const bool isInside = row > 0 && row < count - 1 && column > 0 && column < count - 1;
          if (pattern.fullyFilled || !isInside)
            cells.push_back({column * dx, row * dy, row * count + column});
        }
      break;
    case RepeatKind::Diamond: {
      int y = 0;
      for (int row = 1; row < count; ++row) addRow(row + 1, y = row * dy / 2, row, !pattern.fullyFilled);
      for (int copies = count - 1; copies > 0; --copies)
        addRow(copies, y += dy / 2, copies, !pattern.fullyFilled);
      break;
    }
    case RepeatKind::Triangle:
      for (int row = 1; row < count; ++row)
        addRow(row + 1, row * dy / 2, row, !pattern.fullyFilled && row > 1 && row < count - 1);
      break;
    default:
      break;
  }
  return cells;
}

// Of the frame, as the pane numbers them.
Point PivotOf(const Rect& frame, int centre) {
  const Point middle = frame.Centre();
  switch (centre) {
    case 1:
      return {frame.left, frame.bottom};
    case 2:
      return {middle.x, frame.bottom};
    case 3:
      return {frame.right, frame.bottom};
    case 4:
      return {frame.right, middle.y};
    case 5:
      return {frame.right, frame.top};
    case 6:
      return {frame.left, middle.y};
    case 7:
      return {middle.x, frame.top};
    case 8:
      return {frame.left, frame.top};
    default:
      return middle;
  }
}

const CDiagramObject* CopiedObject(const Page& page) { return ShownObject(page, Can::Repeat); }

CDiagramObject& AddCopy(EditStep& step, const CDiagramObject& source, int dx, int dy) {
  std::unique_ptr<CDiagramObject> copy = source.CloneAsNew();
  copy->Group() = {};
  copy->MoveBy(dx, dy);
  CDiagramObject& added = step.Add(std::move(copy));
  added.m_layerIndex = source.m_layerIndex;
  return added;
}

}  // namespace

void MakeRectPatternCopies(Page& page, const RectangularCopies& pattern) {
  const CDiagramObject* source = CopiedObject(page);
  if (!source) return;
  const int dx = source->m_rect.Width() + pattern.spacing, dy = source->m_rect.Height() + pattern.spacing;
  EditStep step(page);
  for (const Cell& cell : LayOut(pattern, dx, dy)) {
    CDiagramObject& copy = AddCopy(step, *source, cell.x, cell.y);
    if (pattern.mirrorSymbols && copy.m_objectKind == ObjectKind::Symbol && cell.number % 2 == 1)
      copy.m_flipHorizontal = true;
  }
  step.Commit();
}

void MakeCircularPatternCopies(Page& page, const CircularCopies& pattern) {
  constexpr int kSmallestStep = 10;
  const CDiagramObject* current = CopiedObject(page);
  const int angleStep = std::max(pattern.step, kSmallestStep);
  if (!current) return;

  EditStep step(page);
  if (current->m_repeatKind != RepeatKind::None) step.Modify(current->m_id).m_repeatKind = RepeatKind::None;
  const CDiagramObject& source = *step.Find(current->m_id);
  const Rect frame = source.m_rect;
  const Point middle = frame.Centre(), corner = PivotOf(frame, pattern.centre);
  const Point pivot{corner.x + pattern.offsetX, corner.y + pattern.offsetY};
  const double radius = std::hypot(middle.x - pivot.x, middle.y - pivot.y);
  for (int angle = angleStep; angle < pattern.totalAngle; angle += angleStep) {
    const double turn = angle * std::numbers::pi / 180;
    AddCopy(step, source, pivot.x + Truncate(radius * std::cos(turn)) - middle.x,
            pivot.y + Truncate(radius * std::sin(turn)) - middle.y)
        .m_rotation = angle;
  }
  step.Commit();
}
