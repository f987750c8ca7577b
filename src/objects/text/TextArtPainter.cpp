#include "objects/base/BevelPainter.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/FillPainter.h"
#include "objects/base/ObjectCopies.h"
#include "objects/base/ShapePiece.h"
#include "objects/text/TextArtObject.h"

namespace {

// A wider line in the inner colour, to be seen on both sides of the outline.
Pen WidePen(const CTextArtObject& art) {
  Pen pen(ToArgb(art.m_innerColor), art.m_outlineWidth * art.m_secondPenReduction);
  pen.join = LineJoin::Round;
  return pen;
}

struct Edge {
  PointF shift;
  Argb color;
  float width;
};

// Light from the left, dark to the right; the nearer the letters, the stronger.
constexpr Edge kEmboss[] = {
    {{-2, 0}, 0x60FFFFFF, 0.5f},    {{-1.5f, 0}, 0x80FFFFFF, 0.5f}, {{-1, 0}, 0xA8FFFFFF, 0.5f},
    {{-0.5f, 0}, 0xC8FFFFFF, 0.5f}, {{2, 0}, 0x60000000, 0.5f},     {{1.5f, 0}, 0x80000000, 0.5f},
    {{1, 0}, 0xA8000000, 0.5f},     {{0.5f, 0}, 0xC8000000, 0.5f},
};
constexpr Edge kEngrave[] = {{{-2, -2}, 0xFF000000, 1}, {{1, 1}, 0xFFFFFFFF, 1}};

// Below the letters.
std::vector<ShapePiece> EdgesOf(const CTextArtObject& art, const VectorPath& letters,
                                std::span<const Edge> edges) {
  std::vector<ShapePiece> pieces;
  for (const Edge& edge : edges) {
    VectorPath moved = letters;
    moved.Translate(edge.shift.x * art.m_growth, edge.shift.y * art.m_growth);
    Pen pen(edge.color, edge.width * art.m_growth);
    pen.join = LineJoin::Round;
    pieces.push_back({.path = std::move(moved), .pen = std::move(pen)});
  }
  return pieces;
}

std::vector<ShapePiece> LinesOf(const CTextArtObject& art, const VectorPath& letters, bool hasWideLine) {
  std::vector<ShapePiece> lines;
  if (hasWideLine) lines.push_back({.path = letters, .pen = WidePen(art)});
  lines.push_back({.path = letters, .pen = art.OutlinePen()});
  return lines;
}

bool IsPlain(const CTextArtObject& art) {
  switch (art.m_textArtStyle) {
    case TextArtStyle::DoubleOutline:
    case TextArtStyle::DoubleOutline2:
    case TextArtStyle::Emboss:
    case TextArtStyle::Engrave:
      return false;
    default:
      return true;
  }
}

}  // namespace

std::vector<ShapePiece> ShownPieces(const CTextArtObject& art) {
  const VectorPath letters = *art.OutlinePath();
  const ShapePiece fill{.path = letters, .brush = SolidBrush{0x00FFFFFF}, .isFill = true};
  std::vector<ShapePiece> pieces;
  switch (art.m_textArtStyle) {
    // The lines show outside the letters only.
    case TextArtStyle::DoubleOutline:
    case TextArtStyle::DoubleOutline2:
      pieces = LinesOf(art, letters, true);
      break;
    case TextArtStyle::Emboss:
      pieces = EdgesOf(art, letters, kEmboss);
      break;
    case TextArtStyle::Engrave:
      pieces = EdgesOf(art, letters, kEngrave);
      break;
    default:
      if (!art.m_noOutline) pieces = LinesOf(art, letters, art.m_innerLineOn);
      if (art.m_fillOn) pieces.insert(pieces.begin(), fill);
      return pieces;
  }
  pieces.push_back(fill);
  return pieces;
}

void CTextArtObject::Render(Canvas& canvas, const ObjectLookup& page) const {
  if (PaintInSpace(canvas, *this)) return;
  const VectorPath letters = *OutlinePath();
  DrawShadow(canvas, *this, letters);
  const CDiagramObject* blendEnd = IsPlain(*this) ? BlendEndOf(*this, page) : nullptr;
  for (const ShapePiece& piece : ShownPieces(*this)) {
    if (piece.isFill) PaintOwnFill(canvas, *this, piece.path);
    if (piece.pen && !blendEnd) canvas.Stroke(piece.path, *piece.pen);
  }
  if (blendEnd) PaintBlendSteps(canvas, *this, *blendEnd, letters);
}

void CTextArtObject::DrawEffect(Canvas& canvas, const ObjectLookup& page) const {
  if (!IsBevel(m_effectKind)) return CDiagramObject::DrawEffect(canvas, page);
  // Lines about the letters leave no room for it, and one is for other shapes only.
  if (!IsPlain(*this) || m_effectKind == EffectKind::BevelPathGradient) return Render(canvas, page);
  PaintBevel(canvas, *this, {});
}

float CTextArtObject::StrokeReach() const {
  constexpr float kEdgeReach = 3;
  const float wide = IsPlain(*this) && !m_innerLineOn ? 0 : m_outlineWidth * m_secondPenReduction / 2;
  return std::max({CDiagramObject::StrokeReach(), wide, kEdgeReach * m_growth});
}
