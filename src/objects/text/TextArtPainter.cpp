#include "objects/base/BevelPainter.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "objects/base/ObjectCopies.h"
#include "objects/base/ShapePiece.h"
#include "objects/text/TextArtObject.h"
#include "platform/ColourMath.h"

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

// --- Effects in place of the letters' own paint ---

// Rings about the letters, from the widest to the narrowest.
void PaintRings(Canvas& canvas, const CTextArtObject& art, const VectorPath& letters) {
  constexpr int kLighter = 5, kFadingIn = 3;
  ColorRef color = art.m_shadowColor;
  int alpha = 0;
  for (int width = std::clamp(art.m_effectOffsetX, 0, 500); width > 0; --width) {
    if (art.m_effectVariant == kLighter) color = LightenWithinRange(color, 3);
    if (art.m_effectVariant != kLighter && art.m_effectVariant != kFadingIn) break;
    Pen pen(ToArgb(color, art.m_effectVariant == kLighter ? 255 : std::min(alpha, 255)),
            static_cast<float>(width));
    pen.join = LineJoin::Round;
    canvas.Stroke(letters, pen);
    alpha += 2;
  }
}

void PaintRingGlow(Canvas& canvas, const CTextArtObject& art) {
  const VectorPath letters = *art.OutlinePath();
  const float reach = static_cast<float>(std::clamp(art.m_effectOffsetX, 0, 500)) / 2 + 1;
  const RectF area = ToFloat(Covering(letters.Bounds().Inflated(reach, reach)));
  PictureKey key("ring glow");
  key.Add(letters, Truncate(PointF{area.x, area.y})).Add(art.m_shadowColor);
  key.Add(art.m_effectOffsetX).Add(art.m_effectVariant);
  DrawKept(canvas, area, key, [&](Canvas& own) { PaintRings(own, art, letters); });
  if (art.m_fillOn) PaintOwnFill(canvas, art, letters);
}

// A rim and a face whose colours run against each other.
void PaintRim(Canvas& canvas, const CTextArtObject& art) {
  const VectorPath letters = *art.OutlinePath();
  const auto width = static_cast<float>(std::clamp(art.m_effectOffsetX, 1, 500));
  VectorPath rim = letters;
  Pen wide(0xFF000000, width);
  wide.join = LineJoin::Round;
  rim.Widen(wide);
  rim.SetRule(FillRule::Winding);
  constexpr std::array<float, 10> kAngles{90, 0, 90, 45, 135, 0, 90, 90, 135, 45};
  const int variant = art.m_effectVariant;
  const float angle = variant > 0 && variant < static_cast<int>(kAngles.size()) ? kAngles[variant] : 90;
  const Argb fill = ToArgb(art.m_fillColor), second = ToArgb(art.m_secondColor);
  const bool comesBack = variant == 4 || variant == 6 || variant == 7 || variant == 9;
  const auto lit = [&](Argb from, Argb to) {
    LinearGradientBrush brush(rim.Bounds(), angle,
                              comesBack ? BlendStops(from, to, {0, 1, 0}, {0, 0.5f, 1}, MixAsLight)
                                        : std::vector<GradientStop>{{0, from}, {1, to}});
    brush.gammaCorrected = true;
    return brush;
  };
  canvas.Fill(rim, lit(fill, second));
  if (!IsPlainFill(art))
    PaintOwnFill(canvas, art, letters);
  else if (variant == 8)
    canvas.Fill(letters, SolidBrush{MixColours(fill, second, 0.5f)});
  else
    canvas.Fill(letters, lit(second, fill));
}

BevelForm ReliefOf(const CTextArtObject& art) {
  constexpr int kDarker = 65;
  BevelForm form{.kind = EffectKind::BevelRelief};
  form.hasEvenGround = true;
  if (art.m_effectKind == EffectKind::BevelRelief) form.edgeColor = art.m_fillColor;
  if (art.m_effectKind == EffectKind::BevelReliefPlate)
    form.edgeColor = LightenWithinRange(art.m_fillColor, -kDarker);
  return form;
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
  if (!IsPlain(*this) && IsBevel(m_effectKind)) {
    Render(canvas, page);
    return;
  }
  switch (m_effectKind) {
    case EffectKind::BevelRing:
      PaintRingGlow(canvas, *this);
      break;
    case EffectKind::BevelSideFaces:
      // The other variants come from older documents.
      if (m_effectVariant == 8 || m_effectVariant == 9)
        PaintBevel(canvas, *this, {.hasEvenGround = true});
      else
        PaintRim(canvas, *this);
      break;
    case EffectKind::BevelSoftEdge:
    case EffectKind::BevelInnerShadow:
      PaintBevel(canvas, *this, {.kind = EffectKind::BevelSoftEdge, .hasEvenGround = true});
      break;
    case EffectKind::BevelRelief:
    case EffectKind::BevelReliefPlate:
    case EffectKind::BevelShadowPlate:
      PaintBevel(canvas, *this, ReliefOf(*this));
      break;
    default:
      CDiagramObject::DrawEffect(canvas, page);
  }
}

float CTextArtObject::StrokeReach() const {
  constexpr float kEdgeReach = 3;
  const float wide = IsPlain(*this) && !m_innerLineOn ? 0 : m_outlineWidth * m_secondPenReduction / 2;
  const bool hasRings = m_effectKind == EffectKind::BevelRing || m_effectKind == EffectKind::BevelSideFaces;
  const float ring = hasRings ? static_cast<float>(std::abs(m_effectOffsetX)) / 2 : 0;
  return std::max({CDiagramObject::StrokeReach(), wide, ring, kEdgeReach * m_growth});
}
