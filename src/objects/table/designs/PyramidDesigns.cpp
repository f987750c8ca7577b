#include "objects/table/designs/DesignItems.h"
#include "platform/PathUtilities.h"

namespace {

constexpr TableShapeId kFlat = 721;

int SliceCount(const CTableObject& table) { return std::max(table.RowCount() - 1, 1); }

// Near the top a slice is too narrow for words. Theirs get a box of their own, for which `roomBeyond` is
// given the length that they need.
void AddText(const CTableObject& table, DesignItem& slice, const TablePart& part, const RectF& room,
             float angle, const std::function<RectF(float)>& roomBeyond) {
  if (!table.HasPart(part)) return;
  slice.field = FieldOn(part, room, slice.color);
  slice.field->angle = angle;
  if (HasRoomWhenSmall(table, *slice.field)) return;
  DesignField& field = *slice.field;
  const float length = MeasureText(DesignFont(table, field), table.TextOf(part)).width;
  field.box = roomBeyond(std::ceil(length) + 2 * kCellPadding);
  field.ground.reset();
  // A click on the words counts, too.
  field.outline = RectangleShape(field.box);
  Turn(field, field.outline);
  field.outline.Append(slice.shape);
  AlignFigures(field.outline);
  field.outline.SetRule(FillRule::Winding);
}

// --- A triangle in level slices ---

std::vector<DesignItem> Slices(const CTableObject& table) {
  const RectF frame = DesignBox(table);
  const int count = SliceCount(table);
  const float middle = frame.width / 2, height = frame.height / static_cast<float>(count);
  std::vector<DesignItem> slices;
  for (int i = 0; i < count; ++i) {
    const auto above = static_cast<float>(i);
    const float top = above * height, bottom = top + height;
    const float upper = middle * above / static_cast<float>(count),
                lower = middle * (above + 1) / static_cast<float>(count);
    const TablePart part = GridCell(table, i + table.HeadingRows(), 1);
    DesignItem slice{Polygon({{middle - upper, top},
                              {middle + upper, top},
                              {middle + lower, bottom},
                              {middle - lower, bottom}}),
                     ItemColor(table, part)};
    // The topmost has room in its lower part.
    const float half = i == 0 ? .7f * lower : (upper + lower) / 2;
    const float room = i == 0 ? .55f * height : height;
    AddText(table, slice, part, {middle - half, bottom - room, 2 * half, room}, 0, [&](float length) {
      const float width = std::min(length, frame.width);
      return RectF{middle - width / 2, top, width, height};
    });
    slices.push_back(std::move(slice));
  }
  return slices;
}

VectorPath SliceLines(const CTableObject& table) {
  const RectF frame = DesignBox(table);
  const int count = SliceCount(table);
  VectorPath lines = Polygon({{frame.width / 2, 0}, {frame.width, frame.height}, {0, frame.height}});
  for (int i = 1; i < count; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(count);
    const float y = frame.height * share, half = frame.width / 2 * share;
    lines.StartFigure();
    lines.AddLine({frame.width / 2 - half, y}, {frame.width / 2 + half, y});
  }
  return lines;
}

// --- Two faces of a pyramid that stands on its corner ---

// How far down the outer edges reach.
constexpr float kOuterShare = 0.75f;

// Points at that share of the way down the edge between the faces, and down an outer edge.
PointF OnMiddleEdge(const RectF& frame, float share) { return {frame.width / 2, frame.height * share}; }
PointF OnOuterEdge(const RectF& frame, float share, float side) {
  return {frame.width / 2 * (1 + side * share), kOuterShare * frame.height * share};
}

// The side is -1 for the left face and 1 for the right one.
std::vector<DesignItem> FaceSlices(const CTableObject& table, float side) {
  const RectF frame = DesignBox(table);
  const int count = SliceCount(table);
  // Texts lie along the slices.
  const float slant = std::atan2(frame.height * (1 - kOuterShare), frame.width / 2);
  const float thickness = frame.height / static_cast<float>(count) * std::cos(slant);
  std::vector<DesignItem> slices;
  for (int i = 0; i < count; ++i) {
    const float top = static_cast<float>(i) / static_cast<float>(count),
                bottom = static_cast<float>(i + 1) / static_cast<float>(count);
    const TablePart part = GridCell(table, i + table.HeadingRows(), side < 0 ? 1 : 2);
    DesignItem slice{Polygon({OnMiddleEdge(frame, top), OnOuterEdge(frame, top, side),
                              OnOuterEdge(frame, bottom, side), OnMiddleEdge(frame, bottom)}),
                     ItemColor(table, part)};
    // The line through its middle, from the edge between the faces outwards.
    const float middle = (top + bottom) / 2;
    const PointF inner = OnMiddleEdge(frame, middle), outer = OnOuterEdge(frame, middle, side);
    const auto along = [&](PointF from, float length) {
      const PointF centre = from + PointF{side * std::cos(slant), -std::sin(slant)} * (length / 2);
      return RectF{centre.x - length / 2, centre.y - thickness / 2, length, thickness};
    };
    constexpr float kDegrees = 57.29578f;
    AddText(table, slice, part, along(inner, Distance(inner, outer)), -side * slant * kDegrees,
            [&](float length) {
              // Beside the pyramid, as far as the frame goes.
              return along(outer, std::min(length, frame.width / 2 * (1 - middle) / std::cos(slant)));
            });
    slices.push_back(std::move(slice));
  }
  return slices;
}

VectorPath FaceLines(const CTableObject& table) {
  const RectF frame = DesignBox(table);
  const int count = SliceCount(table);
  VectorPath lines = Polygon(
      {OnMiddleEdge(frame, 0), OnOuterEdge(frame, 1, 1), OnMiddleEdge(frame, 1), OnOuterEdge(frame, 1, -1)});
  lines.StartFigure();
  lines.AddLine(OnMiddleEdge(frame, 0), OnMiddleEdge(frame, 1));
  for (int i = 1; i < count; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(count);
    const std::array<PointF, 3> points{OnOuterEdge(frame, share, -1), OnMiddleEdge(frame, share),
                                       OnOuterEdge(frame, share, 1)};
    lines.StartFigure();
    lines.AddLines(points);
  }
  return lines;
}

std::vector<DesignItem> Items(const CTableObject& table) {
  if (table.m_shapeId == kFlat) return Slices(table);
  std::vector<DesignItem> items = FaceSlices(table, -1);
  std::ranges::move(FaceSlices(table, 1), std::back_inserter(items));
  return items;
}

std::vector<DesignField> Fields(const CTableObject& table) {
  std::vector<DesignField> fields = FieldsOf(Items(table));
  if (table.m_shapeId == kFlat) return fields;
  // Slices of both faces side by side.
  for (DesignField& field : fields) field.place = Point{field.part.column + 1, field.part.row + 1};
  return fields;
}

void Paint(const CTableObject& table, Canvas& canvas) {
  const Pen pen = OutlinePen(table);
  const CanvasState state(canvas);
  canvas.GoWithStroke(pen.width);
  for (const DesignItem& item : Items(table)) canvas.Fill(item.shape, SolidBrush{ToArgb(item.color)});
  canvas.Stroke(table.m_shapeId == kFlat ? SliceLines(table) : FaceLines(table), pen);
}

}  // namespace

const DesignFamily kPyramids{721, 722, Fields, Paint};
