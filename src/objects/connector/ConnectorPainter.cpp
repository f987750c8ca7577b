#include "objects/base/LineHits.h"
#include "objects/connector/Connector.h"
#include "objects/connector/DimensionLines.h"
#include "objects/text/PlacedText.h"

namespace {

constexpr Argb kWhite = 0xFFFFFFFF;

// The first and the last leg, each from its end into the line.
struct EndLegs {
  PointF start, startWay;
  PointF end, endWay;
};

PointF Direction(PointF from, PointF to) {
  const float length = Distance(from, to);
  return length > 0 ? (to - from) * (1 / length) : PointF{};
}

EndLegs LegsOf(const VectorPath& line) {
  const std::vector<PointF>& points = line.Points();
  const size_t last = points.size() - 1;
  return {points[0], Direction(points[0], points[1]), points[last],
          Direction(points[last], points[last - 1])};
}

// White inside, so that the line ends at them.
void PaintHollow(Canvas& canvas, const VectorPath& symbol, const Pen& pen) {
  canvas.Fill(symbol, SolidBrush{kWhite});
  canvas.Stroke(symbol, pen);
}

void PaintRelationSymbols(Canvas& canvas, const VectorPath& line, RelationSymbols symbols, const Pen& pen) {
  const EndLegs legs = LegsOf(line);
  // Counted along a leg and across it.
  const auto at = [](PointF tip, PointF way, float along, float across) {
    return tip + way * along + PointF{-way.y, way.x} * across;
  };
  const auto atStart = [&](float along, float across) {
    return at(legs.start, legs.startWay, along, across);
  };
  const auto atEnd = [&](float along, float across) { return at(legs.end, legs.endWay, along, across); };
  VectorPath symbol;
  switch (symbols) {
    case RelationSymbols::None:
      return;
    case RelationSymbols::CircleAndTriangle:
      symbol.AddPolygon(std::array{legs.end, atEnd(10, 6), atEnd(10, -6)});
      symbol.AddEllipse(RectF{legs.start.x, legs.start.y, 0, 0}.Inflated(4, 4));
      return PaintHollow(canvas, symbol, pen);
    case RelationSymbols::Diamond:
      symbol.AddPolygon(std::array{legs.start, atStart(6, 4), atStart(12, 0), atStart(6, -4)});
      return PaintHollow(canvas, symbol, pen);
    case RelationSymbols::Stroke:
      symbol.AddLine(atStart(6, -6), atStart(16, 6));
      return canvas.Stroke(symbol, pen);
  }
}

}  // namespace

void CConnector::AddShapePath(VectorPath& path, const RectF&) const {
  const ConnectorLines lines = Lines();
  path.Append(lines.plain);
  path.Append(lines.arrowed);
}

bool CConnector::HitTest(PointF point, float reach) const {
  if (!m_labelText.isEmpty() && IsInLabel(point)) return true;
  if (!PaintedArea().Inflated(reach, reach).Contains(point)) return false;
  Pen arrowed = OutlinePen();
  AddArrowheads(arrowed, *this);
  const ConnectorLines lines = Lines();
  return IsOnStroke(lines.plain, OutlinePen(), point, reach) ||
         IsOnStroke(lines.arrowed, arrowed, point, reach);
}

RectF CConnector::PaintedArea() const {
  constexpr float kSymbolReach = 16;
  const auto arrow = static_cast<float>(
      std::max({m_startArrowWidth, m_startArrowLength, m_endArrowWidth, m_endArrowLength, 2}));
  const float reach = std::max(arrow * 2 * std::max(m_outlineWidth, 1.f), kSymbolReach);
  const RectF line = OutlinePath()->Bounds().Inflated(reach, reach);
  if (m_labelText.isEmpty()) return line;
  // Turned any way. A measured length may be told in another unit with more digits.
  const RectF label = ToFloat(m_labelRect);
  const float radius = std::hypot(label.width, label.height) / 2 + 8 * m_fontSize;
  return line.United(RectF{label.Centre().x, label.Centre().y, 0, 0}.Inflated(radius, radius));
}

void CConnector::Render(Canvas& canvas, const ObjectLookup& page) const {
  const TextPiece label = PlaceLabel(page.LengthMeasure()).text.pieces.front();
  if (label.text.isEmpty()) return PaintLines(canvas);
  {
    // The line leaves a gap for its label, whatever lies below.
    const CanvasState state(canvas);
    VectorPath gap;
    gap.AddRectangle(label.box);
    gap.Rotate(LabelAngle(), label.box.Centre());
    canvas.Clip(gap, ClipMode::Exclude);
    PaintLines(canvas);
  }
  const CanvasState state(canvas);
  canvas.Rotate(LabelAngle(), label.box.Centre());
  canvas.DrawText(label.text, label.font, label.box, SolidBrush{label.color}, label.format);
}

void CConnector::PaintLines(Canvas& canvas) const {
  const ConnectorLines lines = Lines();
  Pen pen = OutlinePen();
  canvas.Stroke(lines.plain, pen);
  const RelationRow* relation = FindRelationRow(m_connectorKind);
  if (relation) {
    pen.brush = SolidBrush{ToArgb(m_outlineColor)};
    // What somebody chose for this one counts.
    if (relation->isDashed && pen.dashes.empty()) pen.dashes = {8, 4};
  }
  AddArrowheads(pen, *this);
  if (lines.arrowed.PointCount() > 1) {
    canvas.Stroke(lines.arrowed, pen);
    if (relation)
      PaintRelationSymbols(canvas, lines.arrowed, relation->symbols,
                           Pen(ToArgb(m_outlineColor), m_outlineWidth));
  }
}
