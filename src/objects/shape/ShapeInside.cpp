#include "objects/shape/ShapeInside.h"

#include "objects/base/EffectPictures.h"
#include "objects/base/FillPainter.h"
#include "platform/ColourMath.h"
#include "platform/PathUtilities.h"

namespace {

// A gradient goes with the piece that it shades.
void TransformGradient(const CDrawObject& shape, const QTransform& stretch, Brush& brush) {
  if (auto* linear = std::get_if<LinearGradientBrush>(&brush)) linear->transform = stretch * shape.Turned();
  auto* gradient = std::get_if<PathGradientBrush>(&brush);
  if (!gradient) return;
  gradient->outline.Transform(stretch);
  gradient->centre = Mapped(stretch, gradient->centre);
  const PointF before = gradient->outline.Bounds().Centre();
  shape.ApplyTransforms(gradient->outline);
  gradient->centre += gradient->outline.Bounds().Centre() - before;
}

bool HasPlainFill(const CDrawObject& shape) {
  return shape.m_fillKind == FillKind::None || shape.m_fillKind == FillKind::Solid;
}

}  // namespace

VectorPath Placed(OutlineFunction add, const CDrawObject& shape) {
  const CDrawObject::Fit fit = shape.FitInto(shape.OwnBox());
  VectorPath path;
  add(path, shape, fit.box);
  path.Transform(fit.stretch);
  shape.ApplyTransforms(path);
  return path;
}

std::vector<ShapePiece> PiecesOf(const CDrawObject& shape, PiecesFunction pieces) {
  if (!pieces) return {};
  const CDrawObject::Fit fit = shape.FitInto(shape.OwnBox());
  std::vector<ShapePiece> list = pieces(shape, fit.box, FillShades(shape));
  for (ShapePiece& piece : list) {
    piece.path.Transform(fit.stretch);
    shape.ApplyTransforms(piece.path);
    if (piece.brush) TransformGradient(shape, fit.stretch, *piece.brush);
  }
  return list;
}

namespace {

void FillPieceOf(Canvas& canvas, const CDrawObject& shape, const ShapePiece& piece) {
  if (piece.isFill && !HasPlainFill(shape)) PaintOwnFillWithin(canvas, shape, piece.path);
  const auto* solid = piece.brush ? std::get_if<SolidBrush>(&*piece.brush) : nullptr;
  if (piece.brush && !(solid && AlphaOf(solid->color) == 0)) canvas.Fill(piece.path, *piece.brush);
}

}  // namespace

void PaintPieces(Canvas& canvas, const CDrawObject& shape, std::span<const ShapePiece> pieces) {
  for (const ShapePiece& piece : pieces) {
    FillPieceOf(canvas, shape, piece);
    if (piece.pen) canvas.Stroke(piece.path, *piece.pen);
  }
}

void CloseHoles(VectorPath& outline) {
  if (outline.Rule() == FillRule::Winding) AlignFigures(outline);
}

namespace {

// Of several pieces that fade together, what lies below another doesn't show through it.
void HideBelow(Canvas& canvas, std::span<const ShapePiece> above) {
  for (const ShapePiece& piece : above)
    if (piece.brush) canvas.Clip(piece.path, ClipMode::Exclude);
}

void FadeBrush(Brush& brush, int alpha) {
  const auto fade = [alpha](Argb& color) { color = WithAlpha(color, AlphaOf(color) * alpha / 255); };
  if (auto* solid = std::get_if<SolidBrush>(&brush)) fade(solid->color);
  if (auto* linear = std::get_if<LinearGradientBrush>(&brush))
    for (GradientStop& stop : linear->stops) fade(stop.color);
  if (auto* round = std::get_if<PathGradientBrush>(&brush))
    for (GradientStop& stop : round->stops) fade(stop.color);
}

// Two layers that one sees through would be darker than one.
void FillFadedPiece(Canvas& canvas, const CDrawObject& shape, ShapePiece piece, int alpha) {
  const auto* shade = piece.brush ? std::get_if<SolidBrush>(&*piece.brush) : nullptr;
  if (shade && piece.isFill && shape.m_fillKind == FillKind::LinearGradient) {
    LinearGradientBrush shaded = LinearFill(shape);
    const float share = static_cast<float>(AlphaOf(shade->color)) / 255;
    for (GradientStop& stop : shaded.stops)
      stop.color = MixColours(stop.color, WithAlpha(shade->color, AlphaOf(stop.color)), share);
    return canvas.Fill(piece.path, shaded);
  }
  if (piece.brush) FadeBrush(*piece.brush, alpha);
  FillPieceOf(canvas, shape, piece);
}

// The same shape with a fill that hides what lies below it.
std::unique_ptr<CDiagramObject> WithOpaqueFill(const CDrawObject& shape, int alpha) {
  std::unique_ptr<CDiagramObject> opaque = shape.Clone();
  for (std::uint8_t* part : {&opaque->m_gradientAlpha, &opaque->m_secondAlpha})
    *part = static_cast<std::uint8_t>(std::min(*part * 255 / alpha, 255));
  opaque->m_fillAlpha = opaque->m_wholeAlpha = 255;
  opaque->SettleOnPage();
  return opaque;
}

// Lines stay as they are.
void PaintFadedPieces(Canvas& canvas, const CDrawObject& shape, std::span<const ShapePiece> pieces,
                      int alpha) {
  if (alpha <= 0) return;
  if (canvas.IsVector() && (HasPlainFill(shape) || shape.m_fillKind == FillKind::LinearGradient)) {
    for (size_t i = 0; i < pieces.size(); ++i) {
      const CanvasState state(canvas);
      HideBelow(canvas, pieces.subspan(i + 1));
      FillFadedPiece(canvas, shape, pieces[i], alpha);
    }
  } else {
    RectF area;
    for (const ShapePiece& piece : pieces)
      if (piece.brush) area = area.IsEmpty() ? piece.path.Bounds() : area.United(piece.path.Bounds());
    area = ToFloat(Covering(area));
    const Point origin = Truncate(PointF{area.x, area.y});
    PictureKey key("faded pieces");
    AddFill(key, shape, origin);
    for (const ShapePiece& piece : pieces) key.Add(piece.path, origin);
    DrawKept(
        canvas, area, key,
        [&](Canvas& own) {
          const std::unique_ptr<CDiagramObject> opaque = WithOpaqueFill(shape, alpha);
          for (const ShapePiece& piece : pieces)
            FillPieceOf(own, static_cast<const CDrawObject&>(*opaque), piece);
        },
        static_cast<float>(alpha) / 255);
  }
  for (size_t i = 0; i < pieces.size(); ++i) {
    if (!pieces[i].pen) continue;
    const CanvasState state(canvas);
    HideBelow(canvas, pieces.subspan(i + 1));
    canvas.Stroke(pieces[i].path, *pieces[i].pen);
  }
}

bool IsBareFill(const CDrawObject& shape, const ShapePiece& piece) {
  const auto* solid = piece.brush ? std::get_if<SolidBrush>(&*piece.brush) : nullptr;
  return piece.isFill && !piece.pen && solid && solid->color == FillShades(shape).Own();
}

}  // namespace

FillShades::FillShades(const CDrawObject& shape)
    : m_isPlain(HasPlainFill(shape)), m_color(shape.m_fillColor) {}

Argb FillShades::Own() const { return m_isPlain ? ToArgb(m_color) : 0x00FFFFFF; }

Argb FillShades::Lighter(int amount) const {
  if (m_isPlain) return ToArgb(LightenWithinRange(m_color, amount));
  return ToArgb(amount > 0 ? 0xFFFFFF : 0, std::min(2 * std::abs(amount), 255));
}

Argb FillShades::Shadowed() const {
  constexpr int kShadow = 88;
  constexpr auto darker = [](int part) { return std::max(part - kShadow, 0); };
  return m_isPlain
             ? ToArgb(MakeColorRef(darker(RedOf(m_color)), darker(GreenOf(m_color)), darker(BlueOf(m_color))))
             : ToArgb(0, kShadow);
}

ShapePiece FillPiece(VectorPath path, Argb shade) { return {std::move(path), SolidBrush{shade}, {}, true}; }

std::vector<ShapePiece> InsideOf(const CDrawObject& shape, const ShapePaint& paint, VectorPath outline) {
  std::vector<ShapePiece> inside = PiecesOf(shape, paint.piecesBelow);
  if (paint.filledArea) {
    inside.push_back(FillPiece(Placed(paint.filledArea, shape), FillShades(shape).Own()));
  } else if (!paint.onlyPieces) {
    CloseHoles(outline);
    inside.push_back(FillPiece(std::move(outline), FillShades(shape).Own()));
  }
  std::ranges::move(PiecesOf(shape, paint.piecesAbove), std::back_inserter(inside));
  return inside;
}

void PaintInsideOf(Canvas& canvas, const CDrawObject& shape, std::span<const ShapePiece> inside) {
  const int alpha = FillAlphaOf(shape);
  if (inside.size() == 1 && IsBareFill(shape, inside[0]))
    PaintOwnFill(canvas, shape, inside[0].path);
  else if (alpha == 255)
    PaintPieces(canvas, shape, inside);
  else
    PaintFadedPieces(canvas, shape, inside, alpha);
}
