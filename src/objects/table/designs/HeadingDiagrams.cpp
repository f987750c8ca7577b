#include "objects/table/designs/DesignItems.h"

namespace {

constexpr TableShapeId kRowOfBoxes = 760, kRightStack = 761, kLeftStack = 762, kBracket = 763,
                       kRowOfCircles = 764, kFanOfCircles = 765;

// One row of the table as the diagram shows it.
struct Branch {
  RectF box;
  std::vector<PointF> connector;
};

std::vector<Branch> Branches(const CTableObject& table) {
  const RectF frame = DesignBox(table);
  const auto count = static_cast<float>(table.RowCount());
  const float width = frame.width, height = frame.height, middle = std::floor(height / 2);
  const float rowHeight = table.m_rows.front().size;
  const float boxWidth = width / (1.5f * count - 0.5f);
  // Lines are sharp on whole units.
  const auto whole = [](const RectF& box) {
    return RectF{std::trunc(box.x), std::trunc(box.y), std::trunc(box.width), std::trunc(box.height)};
  };
  const auto at = [](float x, float y) { return PointF{std::trunc(x), std::trunc(y)}; };
  std::vector<Branch> branches;
  for (int i = 0; i < table.RowCount(); ++i) {
    const auto row = static_cast<float>(i);
    const float across = boxWidth / 2 + 1.5f * boxWidth * row;              // in a row along the bottom
    const float upwards = height - rowHeight / 2 - 1.5f * rowHeight * row;  // stacked from the bottom
    const float band = height * (row + 0.5f) / count;                       // in even bands
    const float inBand = std::min(rowHeight / 2, 0.9f * height / count);    // with room between them
    // Their line begins at the top edge, or at the last box where that stands above.
    const float start = std::min(0.f, height - (1.5f * count - 1) * rowHeight);
    switch (table.m_shapeId) {
      case kRowOfBoxes: {
        const float top = height - rowHeight;
        branches.push_back(
            {whole({across - boxWidth / 2, top, boxWidth, rowHeight}),
             {at(width / 2, 0), at(width / 2, top / 2), at(across, top / 2), at(across, top)}});
        break;
      }
      case kRightStack: {
        std::vector<PointF> connector{at(0, upwards), at(width / 3, upwards)};
        if (i == 0) connector.insert(connector.begin(), at(0, start));
        branches.push_back(
            {whole({width / 3, upwards - rowHeight / 2, 2 * width / 3, rowHeight}), std::move(connector)});
        break;
      }
      case kLeftStack: {
        std::vector<PointF> connector{at(2 * width / 3, upwards), at(width, upwards)};
        if (i == 0) connector.push_back(at(width, start));
        branches.push_back(
            {whole({0, upwards - rowHeight / 2, 2 * width / 3, rowHeight}), std::move(connector)});
        break;
      }
      case kBracket: {
        const float spine = 0.35f * width / 2;
        branches.push_back({whole({width / 2, band - inBand / 2, width / 2, inBand}),
                            {at(0, middle), at(spine, middle), at(spine, band), at(width / 2, band)}});
        break;
      }
      case kRowOfCircles: {
        // With room between them.
        const float size = std::min(table.RowCount() == 1 ? 0.35f * height : rowHeight, 1.4f * boxWidth);
        branches.push_back(
            {{across - size / 2, height - size, size, size}, {at(width / 2, 0), at(across, height - size)}});
        break;
      }
      case kFanOfCircles:
        branches.push_back(
            {{width / 2, band - inBand / 2, inBand, inBand}, {at(0, middle), at(width / 2, band)}});
        break;
    }
  }
  return branches;
}

TablePart CellOf(int row) { return {TablePart::Kind::Cell, row, 0}; }

// All alike, but for those that the user filled.
ColorRef ColorOf(const CTableObject& table, int row) {
  const CellContent* cell = table.ContentOf(CellOf(row));
  return cell && cell->isFilled ? cell->backgroundColor : table.m_bandColor1;
}

// Circles that are too small for words have theirs beside them.
void PlaceBeside(const CTableObject& table, DesignField& field) {
  const RectF circle = field.box, frame = DesignBox(table);
  constexpr float kLineHeight = 1.2f, kReach = 1.1f;
  const float height = frame.height / static_cast<float>(table.RowCount());
  Font font = DesignFont(table, field);
  font.size = std::min(font.size, height / kLineHeight);
  const float length = MeasureText(font, table.TextOf(field.part)).width;
  const float width = std::min(length + 2 * kCellPadding, kReach * frame.width - circle.Right());
  field.box = {circle.Right(), circle.Centre().y - height / 2, width, height};
  KeepWordsWhole(table, field, frame.width);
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
    KeepWordsWhole(table, field, isRow ? 1.5f * width / (1.5f * count - .5f) : width);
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
      const std::vector<GradientStop> stops{{0, color}, {1, ToArgb(table.m_bandColor2)}};
      canvas.Fill(shape, LinearGradientBrush(branch.box.Inflated(2, 2), 90, stops));
    } else {
      PaintBordered(canvas, shape, SolidBrush{color}, DesignPen(table));
    }
  }
}

// --- One shape with the text of the first cell ---

ColorRef ShapeColor(const CTableObject& table) {
  const TableCell& cell = table.Cell(0, 0);
  if (cell.isFilled) return cell.backgroundColor;
  return table.m_gradientFillRows || table.m_gradientFillColumns ? table.m_bandColor1
                                                                 : table.m_backgroundColor;
}

std::vector<DesignField> ShapeField(const CTableObject& table) {
  DesignField field{{TablePart::Kind::Cell, 0, 0}, DesignBox(table)};
  if (HasDesignGround(table)) field.ground = ShapeColor(table);
  return {field};
}

void PaintShape(const CTableObject& table, Canvas& canvas) {
  constexpr TableShapeId kRound = 767, kEllipse = 768;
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

const DesignFamily kHeadingDiagrams{760, 765, Fields, Paint};
const DesignFamily kSingleShapes{766, 768, ShapeField, PaintShape};
