#include "objects/text/TextArtObject.h"

#include "objects/base/EffectPainters.h"
#include "objects/base/FillPainter.h"
#include "objects/text/TextArtWarps.h"

namespace {

constexpr int kUsualCurve = 10;

bool IsBent(const CTextArtObject& art) {
  const bool isEnvelope = art.m_textArtStyle == TextArtStyle::Envelope && art.m_textArtSubStyle > 11;
  return isEnvelope || art.m_textArtStyle == TextArtStyle::AlongCurve;
}

int BendOf(const CTextArtObject& art) {
  const int form = art.m_textArtSubStyle;
  if (art.m_textArtStyle == TextArtStyle::Envelope) return form;
  return form >= 7 && form < kUsualCurve ? form : kUsualCurve;
}

// In proportion, about its middle, until it lies below all letters: beyond it they would vanish.
void SpreadPhoto(FillStyle& photo, const RectF& letters) {
  const PointF corner = photo.m_fillHandleStart, across = photo.m_fillHandleEnd - corner,
               down = photo.m_midpointHandle1 - corner, middle = corner + (across + down) * 0.5f;
  // In halves of the photo from its middle.
  const QRectF reach = QTransform(across.x / 2, across.y / 2, down.x / 2, down.y / 2, middle.x, middle.y)
                           .inverted()
                           .mapRect(QRectF(letters.x, letters.y, letters.width, letters.height));
  const double growth = std::max({1.0, -reach.left(), reach.right(), -reach.top(), reach.bottom()});
  for (PointF* handle : {&photo.m_fillHandleStart, &photo.m_fillHandleEnd, &photo.m_midpointHandle1})
    *handle = middle + (*handle - middle) * static_cast<float>(growth);
}

}  // namespace

CTextArtObject::CTextArtObject() : CDiagramObject(ObjectKind::TextArt) {
  m_faceName = QStringLiteral("Verdana");
  m_fontSize = 100;
  m_bold = true;
  m_noOutline = true;
  m_lineJoin = 2;
  m_secondPenReduction = 4;
  m_fillKind = FillKind::Solid;
  m_fillColor = MakeColorRef(127, 127, 127);
  m_secondColor = MakeColorRef(216, 228, 248);
  m_innerColor = MakeColorRef(255, 255, 0);
  m_extrudeScale = 9;
  m_isLettering = true;
}

std::unique_ptr<CDiagramObject> CTextArtObject::Clone() const {
  return std::make_unique<CTextArtObject>(*this);
}

Font CTextArtObject::TextFont() const {
  return {.face = m_faceName,
          .size = m_fontSize,
          .bold = m_bold,
          .italic = m_italic,
          .underline = m_underline && !IsBent(*this) && m_threeDMode != ThreeDMode::Extrusion};
}

TextPiece CTextArtObject::Piece() const {
  const Font font = TextFont();
  const TextSize size = MeasureText(font, m_text);
  const TextAlign align = m_textAlignment == 0   ? TextAlign::Near
                          : m_textAlignment == 2 ? TextAlign::Far
                                                 : TextAlign::Centre;
  return {.text = m_text,
          .font = font,
          .color = ToArgb(m_fillColor),
          .box = {0, 0, size.width, size.height},
          .format = {.horizontal = align, .wrap = false},
          .start = 0,
          .count = m_text.size()};
}

VectorPath CTextArtObject::LettersAtOrigin() const {
  const TextPiece piece = Piece();
  VectorPath letters = TextOutline(piece.font, m_text, piece.box, piece.format);
  if (!IsBent(*this)) return letters;
  BendLetters(letters, BendOf(*this), piece.box);
  const RectF bounds = letters.Bounds();
  letters.Translate(-bounds.x, -bounds.y);
  return letters;
}

TextOnPage CTextArtObject::PlaceText(const TextId&) const {
  const TextPiece piece = Piece();
  PointF corner = ToFloat(Point{m_rect.left, m_rect.top});
  if (IsBent(*this)) {
    VectorPath letters = TextOutline(piece.font, m_text, piece.box, piece.format);
    BendLetters(letters, BendOf(*this), piece.box);
    const RectF bounds = letters.Bounds();
    corner = corner - PointF{bounds.x, bounds.y};
  }
  return {{{piece}, {}}, [this, corner, box = piece.box](VectorPath& path) {
            if (IsBent(*this)) BendLetters(path, BendOf(*this), box);
            path.Translate(corner.x, corner.y);
            ApplyTransforms(path);
            MoveToFront(*this, path);
          }};
}

Rect CTextArtObject::FrameAt(Point corner) const {
  const TextSize text = MeasureText(TextFont(), m_text);
  const RectF size = IsBent(*this) ? LettersAtOrigin().Bounds() : RectF{0, 0, text.width, text.height};
  return {corner.x, corner.y, corner.x + Truncate(size.width), corner.y + Truncate(size.height)};
}

void CTextArtObject::CorrectValues() {
  CDiagramObject::CorrectValues();
  m_fontSize = std::clamp(m_fontSize, kSmallestFontSize, 10'000.f);
  ChangeFrame([this] { m_rect = FrameAt({m_rect.left, m_rect.top}); });
  if (m_cornerMode != CornerMode::Off) return;
  const RectF box = ToFloat(m_rect);
  m_cornerHandles = {PointF{box.x, box.y}, PointF{box.Right(), box.y}, PointF{box.x, box.Bottom()},
                     PointF{box.Right(), box.Bottom()}};
}

void CTextArtObject::FollowWords(const CTextArtObject& before, int pageWidth) {
  // Whoever aligns or turns them means them where they are now.
  if (m_textAlignment != before.m_textAlignment || m_rotation != before.m_rotation) m_shownFrame = {};
  // Most edits only move them, and measuring takes long.
  if (m_text == before.m_text && TextFont() == before.TextFont() && m_textArtStyle == before.m_textArtStyle &&
      m_textArtSubStyle == before.m_textArtSubStyle)
    return;
  const bool isLevel = ToPage().isIdentity();
  ChangeFrame([&] {
    const Rect former = m_rect;
    m_rect = FrameAt({former.left, former.top});
    if (m_rect == former) return;
    if (former != m_shownFrame) m_alignedFrame = former;
    const int width = m_rect.Width();
    int from = m_alignedFrame.left, to = m_alignedFrame.right;
    // Nobody aligned what was too long for the page: once it fits, it is aligned on that.
    if (isLevel && to - from > pageWidth && width <= pageWidth) from = 0, to = pageWidth;
    const int growth = width - (to - from);
    int left = from - (m_textAlignment == 0 ? 0 : m_textAlignment == 2 ? growth : growth / 2);
    // At the page's edge they grow to the side that has room.
    if (isLevel) left = std::max(std::min(left, std::max(pageWidth, to) - width), std::min(0, from));
    m_rect = m_shownFrame = m_rect.MovedBy(left - former.left, 0);
    if (ShowsPhoto(*this)) SpreadPhoto(*this, ToFloat(m_rect));
  });
}

void CTextArtObject::TakeOwnStyle(const CDiagramObject& source) {
  const auto& art = static_cast<const CTextArtObject&>(source);
  static_cast<LetterStyle&>(*this) = art;
  m_textArtStyle = art.m_textArtStyle;
  m_textArtSubStyle = art.m_textArtSubStyle;
  m_textAlignment = art.m_textAlignment;
}

void CTextArtObject::MoveResizeTo(const Rect& target) {
  const Rect before = GetBoundRect();
  const bool isWider = target.Width() != before.Width(), isHigher = target.Height() != before.Height();
  if ((!isWider && !isHigher) || before.IsEmpty()) {
    MoveBy(target.left - before.left, target.top - before.top);
    return;
  }
  // Letters keep their form: the edge that is pulled says how large they are. What an effect adds to them
  // doesn't grow, so they take up the rest in a few steps.
  constexpr int kMostSteps = 4;
  for (int step = 0; step < kMostSteps; ++step) {
    const Rect now = GetBoundRect();
    const double scaleX = static_cast<double>(target.Width()) / std::max(now.Width(), 1),
                 scaleY = static_cast<double>(target.Height()) / std::max(now.Height(), 1);
    const double scale = !isHigher ? scaleX : !isWider ? scaleY : std::max(scaleX, scaleY);
    const auto size = static_cast<float>(std::max(std::round(m_fontSize * scale), 1.0));
    if (size == m_fontSize) break;
    ResizeLetters(size);
  }
  // What wasn't pulled stays.
  const Rect after = GetBoundRect();
  const bool pullsLeft = target.left != before.left, pullsTop = target.top != before.top;
  MoveBy(pullsLeft ? before.right - after.right : before.left - after.left,
         pullsTop ? before.bottom - after.bottom : before.top - after.top);
}

void CTextArtObject::ResizeLetters(float size) {
  m_fontSize = size;
  const Rect frame = FrameAt({m_rect.left, m_rect.top});
  ScaleFrame(ToFloat(m_rect), ToFloat(frame));
  m_rect = frame;
}

// Between the letters, too.
bool CTextArtObject::HitTest(PointF point, float reach) const {
  const bool isFlat = m_threeDMode == ThreeDMode::None;
  return (isFlat && ToFloat(UprightBounds()).Contains(Mapped(ToPage().inverted(), point))) ||
         CDiagramObject::HitTest(point, reach);
}

void CTextArtObject::AddShapePath(VectorPath& path, const RectF&) const {
  VectorPath letters = LettersAtOrigin();
  letters.Translate(static_cast<float>(m_rect.left), static_cast<float>(m_rect.top));
  path.Append(letters);
  path.SetRule(letters.Rule());
}

std::span<const TransformStep> CTextArtObject::TransformOrder() const {
  using enum TransformStep;
  static constexpr std::array kOrder{Envelope, Corners, FirstTurn, Tilt};
  return kOrder;
}
