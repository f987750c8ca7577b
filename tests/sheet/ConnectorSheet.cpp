#include "Sheet.h"
#include "document/EditStep.h"
#include "document/PagePainter.h"
#include "document/editing/ConnectorEditing.h"
#include "objects/connector/DimensionLines.h"
#include "objects/shape/DrawObject.h"

namespace {

constexpr ShapeIdentity kRectangle{}, kEllipse{ShapeCategory::Shapes, ShapeFamily::Basic, 4},
    kRhombus{ShapeCategory::Shapes, ShapeFamily::Basic, 7},
    kTriangle{ShapeCategory::Shapes, ShapeFamily::Basic, 8};

struct JoinedPair {
  ShapeIdentity from = kRectangle;
  Rect fromBox;
  ShapeIdentity to = kRectangle;
  Rect toBox;
};

// Two shapes, joined from middle to middle.
SheetCell Joined(const QString& label, ConnectorKind kind, const JoinedPair& pair,
                 const QString& words = {}) {
  return {label, [=](Canvas& canvas, const RectF& box) {
            Page page;
            EditStep step(page);
            std::array<const CDiagramObject*, 2> shapes;
            for (const bool isFirst : {true, false}) {
              auto shape = std::make_unique<CDrawObject>(isFirst ? pair.from : pair.to,
                                                         isFirst ? pair.fromBox : pair.toBox);
              shape->m_fillOn = true;
              shape->m_fillKind = FillKind::Solid;
              shape->m_fillColor = MakeColorRef(214, 230, 247);
              shapes[isFirst ? 0 : 1] = &step.Add(std::move(shape));
            }
            const std::array ends{pair.fromBox.Centre(), pair.toBox.Centre()};
            auto connector = std::make_unique<CConnector>(kind, ends);
            for (const size_t end : {0, 1}) connector->Attach(end, *shapes[end], ends[end]);
            connector->m_labelText = words;
            connector->MeasureLabel();
            step.Add(std::move(connector));
            step.Commit();
            const CanvasState state(canvas);
            canvas.Translate(box.x, box.y);
            PaintObjects(canvas, page.State());
          }};
}

SheetCell Dimension(const DimensionRow& row) {
  return {QString::fromLatin1(row.name) + QStringLiteral(" %1").arg(static_cast<int>(row.kind)),
          [kind = row.kind](Canvas& canvas, const RectF& box) {
            const Point at = Truncate(PointF{box.x, box.y});
            CConnector line(kind, std::array{Point{at.x + 20, at.y + 85}, Point{at.x + 110, at.y + 60}});
            line.PlaceLine({at.x + 95, at.y + 20});
            line.Render(canvas, PageState());
          }};
}

const SheetEntry entry("connectors", [] {
  const JoinedPair aside{kRectangle, {5, 10, 45, 40}, kEllipse, {90, 55, 135, 90}};
  const JoinedPair below{kRhombus, {40, 2, 90, 36}, kRectangle, {50, 62, 120, 92}};
  const JoinedPair left{kTriangle, {90, 55, 135, 90}, kEllipse, {5, 10, 45, 40}};
  Sheet sheet{{}, 140, 95};
  for (const JoinedPair& pair : {aside, below, left}) {
    sheet.rows.emplace_back();
    for (const ConnectorRow& row : ConnectorRows()) {
      if (sheet.rows.back().size() == 9) sheet.rows.emplace_back();
      if (static_cast<int>(row.kind) < 158)
        sheet.rows.back().push_back(
            Joined(QString::fromLatin1(row.name), row.kind, pair,
                   row.kind < ConnectorKind::ElbowDown ? QStringLiteral("Yes") : QString()));
    }
  }
  sheet.rows.emplace_back();
  for (const DimensionRow& row : DimensionRows()) {
    if (sheet.rows.back().size() == 9) sheet.rows.emplace_back();
    sheet.rows.back().push_back(Dimension(row));
  }
  return sheet;
});

}  // namespace
