#include "objects/base/EffectPictures.h"

#include "objects/base/OwnColours.h"

namespace {

constexpr float kFar = 1e20f;

// Squared distances along one line to the lower envelope of parabolas that stand on the values.
void SpreadLine(const float* values, float* result, int count, std::vector<int>& roots,
                std::vector<float>& bounds) {
  int last = 0;
  roots[0] = 0;
  bounds[0] = -kFar;
  bounds[1] = kFar;
  const auto meet = [&](int q, int r) {
    return (values[q] + static_cast<float>(q) * q - values[r] - static_cast<float>(r) * r) /
           static_cast<float>(2 * (q - r));
  };
  for (int q = 1; q < count; ++q) {
    if (values[q] >= kFar) continue;
    float at = meet(q, roots[last]);
    while (last > 0 && at <= bounds[last]) at = meet(q, roots[--last]);
    if (values[roots[last]] >= kFar) {
      roots[last] = q;
      continue;
    }
    roots[++last] = q;
    bounds[last] = at;
    bounds[last + 1] = kFar;
  }
  for (int q = 0, k = 0; q < count; ++q) {
    while (k < last && bounds[k + 1] < static_cast<float>(q)) ++k;
    const float away = static_cast<float>(q - roots[k]);
    result[q] = away * away + values[roots[k]];
  }
}

// For each pixel the squared distance to the nearest covered one; partly covered pixels count by their share.
std::vector<float> SquaredDistances(const QImage& mask, bool toUncovered) {
  const int width = mask.width(), height = mask.height();
  std::vector<float> field(static_cast<size_t>(width) * height);
  for (int y = 0; y < height; ++y) {
    const uchar* line = mask.constScanLine(y);
    for (int x = 0; x < width; ++x) {
      const float covered = static_cast<float>(toUncovered ? 255 - line[x] : line[x]) / 255;
      field[static_cast<size_t>(y) * width + x] = covered <= 0 ? kFar : (1 - covered) * (1 - covered);
    }
  }
  const int longest = std::max(width, height);
  std::vector<int> roots(longest + 1);
  std::vector<float> bounds(longest + 2), column(height), spread(longest);
  for (int x = 0; x < width; ++x) {
    for (int y = 0; y < height; ++y) column[y] = field[static_cast<size_t>(y) * width + x];
    SpreadLine(column.data(), spread.data(), height, roots, bounds);
    for (int y = 0; y < height; ++y) field[static_cast<size_t>(y) * width + x] = spread[y];
  }
  for (int y = 0; y < height; ++y) {
    float* line = field.data() + static_cast<size_t>(y) * width;
    SpreadLine(line, spread.data(), width, roots, bounds);
    std::copy_n(spread.data(), width, line);
  }
  return field;
}

QImage MaskOf(const VectorPath& outline, const RectF& area, float scale, ShadeSide side) {
  QImage mask(Truncate(std::ceil(area.width * scale)), Truncate(std::ceil(area.height * scale)),
              QImage::Format_Grayscale8);
  if (mask.isNull()) return mask;
  mask.fill(0);
  QPainter painter(&mask);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.scale(scale, scale);
  painter.translate(-area.x, -area.y);
  const QPainterPath path = outline.ToPainterPath();
  if (side == ShadeSide::BothSides) {
    painter.strokePath(path, QPen(Qt::white, 1 / scale));
  } else {
    painter.fillPath(path, Qt::white);
  }
  return mask;
}

Picture MakeShade(const QImage& mask, float scale, ShadeSide side, Argb color,
                  const std::vector<float>& opacity) {
  if (mask.isNull()) return {};
  const std::vector<float> distances = SquaredDistances(mask, side == ShadeSide::Inside);
  const float reach = static_cast<float>(opacity.size()) - 1;
  QImage shade(mask.size(), QImage::Format_ARGB32);
  for (int y = 0; y < shade.height(); ++y) {
    QRgb* line = reinterpret_cast<QRgb*>(shade.scanLine(y));
    const uchar* covered = mask.constScanLine(y);
    for (int x = 0; x < shade.width(); ++x) {
      const float distance = std::sqrt(distances[static_cast<size_t>(y) * shade.width() + x]) / scale;
      if (distance >= reach || (side == ShadeSide::Inside && covered[x] == 0)) {
        line[x] = color & 0xFFFFFF;
        continue;
      }
      const int step = static_cast<int>(distance);
      const float part = distance - static_cast<float>(step);
      line[x] = WithAlpha(
          color, static_cast<int>(std::lround(255 * std::lerp(opacity[step], opacity[step + 1], part))));
    }
  }
  return Picture(shade);
}

}  // namespace

RectF PictureArea(const CDiagramObject& object, const VectorPath& outline) {
  // What is turned reaches as far as its corners.
  constexpr float kCorner = 1.5f;
  const float reach = kCorner * OwnColours::ReachOf(object);
  return outline.Bounds().Inflated(reach, reach);
}

void AddFill(PictureKey& key, const CDiagramObject& object, Point origin) {
  const PointF from = ToFloat(origin), fromPage = from + object.Origin();
  const auto add = [&](const auto&... values) { (key.Add(values), ...); };
  const auto addPlaces = [&](PointF start, auto... places) {
    ((key.Add(places.x - start.x).Add(places.y - start.y)), ...);
  };
  // A new member of FillStyle must be named here, or this doesn't compile.
  const auto& [kind, isOn, isWinding, color, second, inner, alpha, gradientAlpha, secondAlpha, wholeAlpha,
               style, midPoint, midBlend, angle, steps, focusX, focusY, focusScaleX, focusScaleY, stops,
               start, end, midpoint1, midpoint2, spot, radius, follows, isPlaced, textureFile, textureX,
               textureY, textureScaleX, textureScaleY, textureAngle, isTextureMirrored, pattern, cellWidth,
               cellHeight, divisor, patternFile, record, symbol, followsObject, patternTurn, mirror, offset,
               direction, skew, ownSize] = object.Fill();
  add(kind, isOn, isWinding, color, second, inner, alpha, gradientAlpha, secondAlpha, wholeAlpha, style,
      midPoint, midBlend, angle, steps);
  add(focusX, focusY, focusScaleX, focusScaleY, stops.count);
  for (int i = 0; i < GradientStops::kCapacity; ++i)
    add(stops.colors[i], stops.positions[i], stops.alphas[i]);
  // Places that nobody set don't move with the object: it would lose its pictures.
  if (isPlaced) addPlaces(fromPage, start, end, midpoint1, midpoint2);
  if (kind == FillKind::RadialSpot || IsPlaced(spot)) addPlaces(from, spot);
  add(radius, follows, isPlaced, textureFile.Name(), textureScaleX, textureScaleY, textureAngle,
      isTextureMirrored);
  if (kind == FillKind::Texture)
    add(std::string_view(textureFile.Hash()), static_cast<float>(textureX) * textureScaleX + from.x,
        static_cast<float>(textureY) * textureScaleY + from.y);
  add(pattern, cellWidth, cellHeight, divisor, patternFile, record, followsObject, patternTurn, mirror,
      offset, direction, skew, ownSize);
  if (!symbol.IsEmpty()) key.Add(symbol.Path(), {});
  // Patterns hang on the page.
  if (kind == FillKind::Pattern) add(fromPage.x, fromPage.y);
  // What else the fill's painters look at.
  add(object.m_outlineColor, object.m_outlineWidth, object.m_rotation);
  add(object.m_effectKind, object.m_effectOffsetX, object.m_effectOffsetY, object.m_shadowDirection,
      object.m_cornerMode);
  const RectF box = object.OwnBox();
  addPlaces(from, PointF{box.x, box.y}, PointF{box.Right(), box.Bottom()});
  const QTransform turned = object.Turned();
  for (const PointF corner : {PointF{box.x, box.y}, {box.Right(), box.y}, {box.x, box.Bottom()}})
    addPlaces(from, Mapped(turned, corner));
  for (const PointF corner : object.m_cornerHandles) addPlaces(from, corner);
  if (const OwnColours* colours = OwnColours::Of(object)) colours->AddColoursTo(key);
}

float SoftPictureScale(const Canvas& canvas, const RectF& area) {
  constexpr float kMostPixels = 4e6f, kLongestSide = 1e4f;
  return std::min({canvas.PictureScale(), std::sqrt(kMostPixels / std::max(1.0f, area.width * area.height)),
                   kLongestSide / std::max({1.0f, area.width, area.height})});
}

QImage PaintSoftPicture(const RectF& area, float scale, const std::function<void(Canvas&)>& draw,
                        QImage::Format format, Argb ground) {
  QImage image(Truncate(std::ceil(area.width * scale)), Truncate(std::ceil(area.height * scale)), format);
  if (image.isNull()) return image;
  image.fill(ground);
  QPainter painter(&image);
  painter.scale(scale, scale);
  painter.translate(-area.x, -area.y);
  Canvas own(painter);
  draw(own);
  return image;
}

void DrawKept(Canvas& canvas, const RectF& area, PictureKey key, const std::function<void(Canvas&)>& draw,
              float opacity) {
  if (area.IsEmpty()) return;
  const float scale = SoftPictureScale(canvas, area);
  key.Add(scale).Add(area.width).Add(area.height);
  canvas.Draw(CachedPicture(key, [&] { return Picture(PaintSoftPicture(area, scale, draw)); }), area, {},
              opacity);
}

std::vector<float> StackedRings(int count, float firstAlpha, float step) {
  std::vector<float> opacity(static_cast<size_t>(count) + 1);
  float clear = 1;
  for (int ring = count; ring > 0; --ring) {
    clear *= 1 - std::clamp((firstAlpha + step * static_cast<float>(count - ring)) / 255, 0.0f, 1.0f);
    opacity[ring - 1] = 1 - clear;
  }
  return opacity;
}

std::vector<float> GrownRings(int width, int usualWidth, float growth, float firstAlpha, float step) {
  const int made = std::clamp(Truncate(std::round(static_cast<float>(width) / growth)), 1, usualWidth);
  const std::vector<float> rings = StackedRings(made, firstAlpha, step);
  std::vector<float> opacity(static_cast<size_t>(std::max(width, 0)) + 1);
  for (int distance = 0; distance < width; ++distance) {
    const float place = static_cast<float>(distance * made) / static_cast<float>(width);
    const int ring = Truncate(place);
    opacity[distance] = std::lerp(rings[ring], rings[ring + 1], place - static_cast<float>(ring));
  }
  return opacity;
}

void DrawDistanceShade(Canvas& canvas, const VectorPath& outline, ShadeSide side, Argb color,
                       const std::vector<float>& opacity) {
  if (outline.IsEmpty() || opacity.size() < 2) return;
  const float reach = side == ShadeSide::Inside ? 1 : static_cast<float>(opacity.size());
  const RectF area = ToFloat(Covering(outline.Bounds().Inflated(reach, reach)));
  PictureKey key("shade");
  key.Add(outline, Truncate(PointF{area.x, area.y}));
  DrawDistanceShade(canvas, area, key, side, color, opacity,
                    [&](float scale) { return MaskOf(outline, area, scale, side); });
}

void DrawDistanceShade(Canvas& canvas, const RectF& area, PictureKey key, ShadeSide side, Argb color,
                       const std::vector<float>& opacity, const std::function<QImage(float scale)>& mask) {
  // What fades out on all sides needs no more pixels than one can tell shades apart.
  constexpr float kShades = 128;
  const float finest = side == ShadeSide::Inside ? kShades : kShades / static_cast<float>(opacity.size());
  const float scale = std::min(SoftPictureScale(canvas, area), finest);
  key.Add(side).Add(color).Add(scale);
  for (const float value : opacity) key.Add(value);
  canvas.Draw(CachedPicture(key, [&] { return MakeShade(mask(scale), scale, side, color, opacity); }), area);
}
