#include "objects/symbol/SymbolObject.h"

#include "objects/base/BevelPainter.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/FillPainter.h"
#include "platform/About.h"
#include "platform/Text.h"

namespace {

constexpr int kUsualWidth = 100, kUsualHeight = 80, kGlyphSide = 100;

}  // namespace

CSymbolObject::CSymbolObject() : CDiagramObject(ObjectKind::Symbol) {
  m_fillKind = FillKind::Solid;
  m_fillOn = true;
  m_fillColor = MakeColorRef(127, 127, 127);
  m_secondColor = MakeColorRef(216, 228, 248);
  m_innerColor = MakeColorRef(255, 255, 0);
  m_secondPenReduction = 2;
  m_lineJoin = 2;
}

CSymbolObject::CSymbolObject(VectorPath outline, Point at) : CSymbolObject() {
  m_path = std::move(outline);
  m_noOutline = true;
  m_effectOffsetX = m_effectOffsetY = 6;
  int width = 0, height = 0;
  for (const PointF point : m_path.Points()) {
    width = std::max(width, Truncate(point.x));
    height = std::max(height, Truncate(point.y));
  }
  if (width == 0 || height == 0) {
    width = kUsualWidth;
    height = kUsualHeight;
  }
  m_rect = {at.x, at.y, at.x + width, at.y + height};
  ResetCorners();
}

CSymbolObject::CSymbolObject(const QString& fontName, int characterCode, Point at) : CSymbolObject() {
  m_source = SymbolSource::Glyph;
  m_fontName = fontName;
  m_characterCode = characterCode;
  m_rect = {at.x, at.y, at.x + kGlyphSide, at.y + kGlyphSide};
  ResetCorners();
}

void CSymbolObject::ResetCorners() {
  const RectF box = OwnBox();
  m_cornerHandles = {PointF{}, {box.width, 0}, {0, box.height}, {box.width, box.height}};
}

std::unique_ptr<CDiagramObject> CSymbolObject::Clone() const {
  return std::make_unique<CSymbolObject>(*this);
}

void CSymbolObject::AddShapePath(VectorPath& path, const RectF&) const {
  if (m_source == SymbolSource::Path) {
    path.Append(m_path);
    return;
  }
  constexpr float kSmallest = 6;
  const RectF box = OwnBox();
  const Font font{.face = m_fontName, .size = std::max(std::min(box.width, box.height), kSmallest)};
  path.Append(TextOutline(font, QString(QChar(static_cast<char16_t>(m_characterCode))), box,
                          {TextAlign::Centre, TextAlign::Centre, false}));
}

std::span<const TransformStep> CSymbolObject::TransformOrder() const {
  using enum TransformStep;
  static constexpr std::array kOrder{Envelope, Corners, FirstTurn, Repeat, Tilt};
  return kOrder;
}

void CSymbolObject::ScaleContent(const QTransform& scale) { m_path.Transform(scale); }

void CSymbolObject::Render(Canvas& canvas, const ObjectLookup&) const {
  if (PaintInSpace(canvas, *this)) return;
  const VectorPath outline = *OutlinePath();
  DrawShadow(canvas, *this, outline);
  if (m_fillOn) PaintFillBelowStroke(canvas, *this, outline);
  if (!m_noOutline) canvas.Stroke(outline, OutlinePen());
}

void CSymbolObject::DrawEffect(Canvas& canvas, const ObjectLookup& page) const {
  if (!IsBevel(m_effectKind)) return CDiagramObject::DrawEffect(canvas, page);
  const RectF box = OwnBox();
  PaintBevel(canvas, *this, {.inset = [&](float dx, float dy) {
               VectorPath inner = *OutlinePath();
               const double scaleX = std::max(1 - 2 * dx / box.width, 0.f),
                            scaleY = std::max(1 - 2 * dy / box.height, 0.f);
               inner.Transform(About(box.Centre(), QTransform().scale(scaleX, scaleY)));
               return inner;
             }});
}
