#include "objects/table/designs/TileLayout.h"

// Steps of a process, and four boxes about a cross of arrows.

namespace {

using Kind = TablePart::Kind;

constexpr TableShapeId kSteps = 716;

VectorPath StepArrow(float from, float neck, PointF tip, float halfHead) {
  const float halfShaft = std::min(4.f, halfHead / 2);
  return Polygon({{from, tip.y - halfShaft},
                  {neck, tip.y - halfShaft},
                  {neck, tip.y - halfHead},
                  tip,
                  {neck, tip.y + halfHead},
                  {neck, tip.y + halfShaft},
                  {from, tip.y + halfShaft}});
}

std::vector<DesignItem> Steps(const CTableObject& table) {
  constexpr ColorRef kArrow = 0xA7FFBD;
  constexpr float kHeadShare = .35f;
  const RectF frame = DesignBox(table);
  const float between = std::min(10.f, frame.height / 5);
  const float head = kHeadShare * (frame.height - between), body = frame.height - between - head;
  const auto count = static_cast<float>(table.ColumnCount());
  const float share = frame.width / count, width = share * 2 / 3;
  const float pitch = std::min(share + 2, (frame.width - width) / std::max(count - 1, 1.f));
  std::vector<DesignItem> items;
  for (int column = 0; column < table.ColumnCount(); ++column) {
    const float x = static_cast<float>(column) * pitch;
    const RectF boxes[] = {Whole({x, 0, width, head}), Whole({x, head + between, width, body})};
    const TablePart heading{Kind::ColumnHeading, 0, column}, cell{Kind::Cell, 0, column};
    const ColorRef headingColor = table.HeadingFillOf(heading, table.m_columnHeadingFillColor),
                   color = ItemColor(table, cell);
    items.push_back({RectangleShape(boxes[0]), headingColor, FieldOn(heading, boxes[0], headingColor)});
    items.push_back({RectangleShape(boxes[1]), color, FieldOn(cell, boxes[1], color)});
    if (column + 1 == table.ColumnCount()) continue;
    const float free = pitch - width;
    for (const RectF& box : boxes)
      items.push_back({StepArrow(x + width + free / 17, x + width + free * .38f,
                                 {x + pitch - free / 17, box.Centre().y}, head / 4),
                       kArrow});
  }
  return items;
}

// --- Quadrants ---

// The arm to the right. Its first point counts from the middle of the cross, the others from the arm's end.
constexpr PointF kArm[] = {{12, -12}, {-12, -12}, {-12, -24}, {12, 0}, {-12, 24}, {-12, 12}};
enum Arm { kRight, kDown, kLeft, kUp };

std::vector<PointF> ArmPoints(const RectF& frame, float unit, int arm) {
  const float length = arm == kRight || arm == kLeft ? frame.width / 2 : frame.height / 2;
  std::vector<PointF> points;
  for (const PointF& point : kArm) {
    const PointF at{(points.empty() ? 0 : length) + point.x * unit, point.y * unit};
    const PointF turned[] = {at, {-at.y, at.x}, {-at.x, -at.y}, {at.y, -at.x}};
    points.push_back(frame.Centre() + turned[arm]);
  }
  return points;
}

VectorPath Cross(const RectF& frame, float unit) {
  std::vector<PointF> points;
  for (const int arm : {kRight, kDown, kLeft, kUp})
    std::ranges::copy(ArmPoints(frame, unit, arm), std::back_inserter(points));
  VectorPath cross;
  cross.AddPolygon(points);
  return cross;
}

std::vector<DesignItem> Quadrants(const CTableObject& table) {
  const RectF frame = DesignBox(table);
  // In small frames all is smaller.
  constexpr float kFullSize = 160;
  const float unit = std::min({1.f, frame.width / kFullSize, frame.height / kFullSize});
  const PointF middle = frame.Centre();
  const float edge = 22 * unit, half = 12 * unit, near = 24 * unit;
  const float width = middle.x - edge - near + 2 * unit, height = middle.y - edge - near + 2 * unit;
  const ColorRef color = table.m_columnHeadingFillColor;
  std::vector<DesignItem> items{{Cross(frame, unit), color}};

  const auto add = [&](Arm arm, const TablePart& part, const RectF& box) {
    if (!table.HasPart(part)) return;
    const bool isUpright = arm == kUp || arm == kDown;
    DesignItem item{{}, color, FieldOn(part, isUpright ? Upwards(box) : box, color)};
    if (isUpright) item.field->angle = -90;
    // As far as the arrowhead.
    KeepWordsWhole(table, *item.field, item.field->box.width + 2 * half);
    std::vector<PointF> points = ArmPoints(frame, unit, arm);
    points.push_back(middle);
    item.field->outline.AddPolygon(points);
    items.push_back(std::move(item));
  };
  const float armWidth = middle.x - edge - half, armHeight = middle.y - edge - half;
  add(kLeft, {Kind::ColumnHeading, 0, 1}, {edge, middle.y - half, armWidth, 2 * half});
  add(kRight, {Kind::ColumnHeading, 0, 2}, {middle.x + half, middle.y - half, armWidth, 2 * half});
  add(kUp, {Kind::RowHeading, 1, 0}, {middle.x - half, edge, 2 * half, armHeight});
  add(kDown, {Kind::RowHeading, 2, 0}, {middle.x - half, middle.y + half, 2 * half, armHeight});

  for (int row = 1; row <= 2; ++row) {
    for (int column = 1; column <= 2; ++column) {
      const TablePart cell{Kind::Cell, row - 1, column - table.HeadingColumns()};
      const RectF box =
          Whole({column == 1 ? edge : middle.x + near, row == 1 ? edge : middle.y + near, width, height});
      DesignItem item{RectangleShape(box), ItemColor(table, cell)};
      if (table.HasPart(cell)) item.field = FieldOn(cell, box, item.color);
      items.push_back(std::move(item));
    }
  }
  return items;
}

// The heights of headings and of what stands below them.
void StoreStepSizes(CTableObject& table) {
  constexpr float kBetween = 10, kHeadShare = .35f;
  const float height = std::max(DesignBox(table).height - kBetween, 0.f);
  table.m_rowHeadingsShown = false;
  table.m_rows.front().size = kHeadShare * height;
  if (table.RowCount() > 1) table.m_rows[1].size = (1 - kHeadShare) * height;
}

std::vector<DesignItem> Items(const CTableObject& table) {
  return table.m_shapeId == kSteps ? Steps(table) : Quadrants(table);
}

std::vector<DesignField> Fields(const CTableObject& table) { return FieldsOf(Items(table)); }

void Paint(const CTableObject& table, Canvas& canvas) { PaintItems(table, canvas, Items(table)); }

}  // namespace

const DesignFamily kProcessSteps{716, 716, Fields, Paint, StoreStepSizes};
const DesignFamily kQuadrants{720, 720, Fields, Paint};
