#include "objects/table/designs/TableDesigns.h"

#include <array>

#include "objects/table/TablePainter.h"
#include "objects/table/outlines/OutlineNotation.h"

const DesignFamily* FindDesignFamily(TableShapeId id) {
  for (const DesignFamily* family : {&kPictureCards, &kHeadingDiagrams, &kSingleShapes})
    if (family->first <= id && id <= family->last) return family;
  return nullptr;
}

std::optional<DesignField> FindDesignField(const CTableObject& table, const TablePart& part) {
  const DesignFamily* family = FindDesignFamily(table.m_shapeId);
  if (!family) return {};
  for (const DesignField& field : family->fields(table))
    if (field.part == part) return field;
  return {};
}

RectF DesignBox(const CTableObject& table) {
  return {0, 0, static_cast<float>(table.m_rect.Width()), static_cast<float>(table.m_rect.Height())};
}

Pen DesignPen(const CTableObject& table) {
  return {ToArgb(table.m_borderColor), static_cast<float>(table.m_borderWidth)};
}

Pen DesignLinePen(const CTableObject& table) {
  constexpr int kAtEnd = 1, kAtBoth = 2, kAtStart = 3;
  constexpr ArrowShape kHead{.width = 4, .length = 6};
  Pen pen =
      TableLinePen(table.m_borderColor, static_cast<float>(table.m_borderWidth), table.m_columnLineStyle);
  if (table.m_arrowMode == kAtEnd || table.m_arrowMode == kAtBoth) pen.endCap = LineCap::Arrow;
  if (table.m_arrowMode == kAtStart || table.m_arrowMode == kAtBoth) pen.startCap = LineCap::Arrow;
  pen.startArrow = pen.endArrow = kHead;
  return pen;
}

bool HasDesignGround(const CTableObject& table) {
  return !table.m_noBackground && table.m_backgroundStyle != TableBackground::Transparent;
}

VectorPath RoundRectangle(const RectF& box) {
  TableOutline shape;
  AddNotation(shape, "@task 0 0 W H", box);
  return shape.outline;
}
