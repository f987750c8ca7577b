#include "interchange/SimpleObjects.h"

#include "objects/text/TextLayouts.h"
#include "platform/TextLayout.h"

namespace {

constexpr int kLargestFont = 2000;
constexpr double kFarthest = 1e6;

// Where the first letter stands, turned with its frame.
PointF BaselineStart(const CTextObject& text) {
  const PlacedText placed = LayOutParagraphs(text);
  if (placed.pieces.empty()) return {};
  const TextPiece& piece = placed.pieces.front();
  const TextLayout layout(piece.font, piece.text, piece.box, piece.format);
  if (layout.Lines().empty()) return {};
  const QPointF start = layout.Lines().front().toPage.map(QPointF());
  const PointF corner{static_cast<float>(start.x()), static_cast<float>(start.y())};
  VectorPath point({corner, corner}, {PathPoint::kStart, PathPoint::kLine});
  text.ApplyTransforms(point);
  return point.Points().front();
}

int Whole(double value) { return static_cast<int>(std::lround(std::clamp(value, -kFarthest, kFarthest))); }

bool HasOnlyLines(const VectorPath& path) {
  return path.FigureCount() == 1 && std::ranges::none_of(path.Segments(), &Segment::isCurve);
}

}  // namespace

std::unique_ptr<CCurveObject> MakeCurve(const VectorPath& path) {
  if (!HasOnlyLines(path)) return std::make_unique<CCurveObject>(path);
  auto curve = std::make_unique<CCurveObject>();
  std::vector<PointF> points = path.Points();
  curve->m_curveKind = CurveKind::Polyline;
  curve->m_closed = path.Types().back() & PathPoint::kClosesFigure;
  if (curve->m_closed && points.size() > 2 && points.back() == points.front()) points.pop_back();
  curve->SetPointsAndTypes(std::move(points));
  curve->RecalcBounds();
  return curve;
}

std::unique_ptr<CTextObject> MakeTextLine(const QString& text, const Font& font, ColorRef color,
                                          QPointF start, double angle) {
  auto object = std::make_unique<CTextObject>();
  object->m_text = text.left(CTextObject::kLongestText);
  object->m_faceName = font.face;
  object->m_fontSize = std::clamp(Whole(font.size), 1, kLargestFont);
  object->m_bold = font.bold;
  object->m_italic = font.italic;
  object->m_underline = font.underline;
  object->m_outlineColor = color;
  object->m_rotation = (Whole(std::remainder(angle, 360)) + 360) % 360;

  constexpr int kSpare = 4;
  const TextSize size = MeasureText(object->TextFont(), object->m_text);
  object->m_rect = {0, 0, Truncate(std::ceil(size.width)) + kSpare, Truncate(std::ceil(size.height))};
  const PointF found = BaselineStart(*object);
  object->MoveBy(Whole(start.x() - found.x), Whole(start.y() - found.y));
  return object;
}
