#include "document/editing/TracingEditing.h"

#include "document/PlaceOnPage.h"
#include "document/editing/Editing.h"
#include "document/editing/StyleEditing.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ColourFilters.h"
#include "objects/image/CornerWarp.h"
#include "objects/image/ImageObject.h"
#include "platform/Blur.h"
#include "platform/PictureTracing.h"

namespace {

// More pixels make no better outlines, but long waits.
constexpr double kMostPixels = 2e6;

std::unique_ptr<CCurveObject> MakeCurve(const VectorPath& outline) {
  auto curve = std::make_unique<CCurveObject>();
  curve->SetPagePath(outline, CurveKind::TypedPath);
  curve->m_closed = true;
  curve->m_fillKind = FillKind::Solid;
  curve->m_fillOn = true;
  curve->m_fillColor = curve->m_outlineColor = 0;
  curve->m_outlineWidth = 1;
  return curve;
}

}  // namespace

QImage PixelsToTrace(const CImageObject& image, double scale) {
  Picture picture = image.Load(scale);
  if (picture.IsNull()) return {};
  if (image.m_cornerMode != CornerMode::Off) {
    const RectF frame = ToFloat(image.m_rect);
    picture =
        WarpToCorners(picture, image.m_cornerHandles, frame, picture.Width() / std::max(frame.width, 1.f));
  }
  QImage pixels(picture.Width(), picture.Height(), QImage::Format_ARGB32);
  pixels.fill(Qt::white);
  QPainter(&pixels).drawImage(0, 0, picture.PaintView());
  return pixels;
}

std::vector<std::unique_ptr<CDiagramObject>> TraceCurves(const CImageObject& image,
                                                         const TracingOptions& options) {
  const Point size = image.PixelSize();
  if (size.x <= 0 || size.y <= 0) return {};
  QImage pixels = PixelsToTrace(image, std::min(1.0, std::sqrt(kMostPixels / (double(size.x) * size.y))));
  if (pixels.isNull()) return {};
  // The grain of a photo is finer than a page unit and no part of its outlines.
  const float unit = std::max(1.0f, static_cast<float>(pixels.width()) / std::max(image.m_rect.Width(), 1));
  AverageBlurBitmap(pixels, 2 * std::round(unit) - 1);
  Threshold(pixels, options.threshold);
  std::vector<VectorPath> areas = TraceBlackAreas(pixels, qRound(2 * unit * unit));
  if (options.oneCurve && areas.size() > 1) {
    VectorPath all;
    for (const VectorPath& area : areas) all.Append(area);
    areas = {std::move(all)};
  }
  // Onto the photo, as large as it is shown.
  const QTransform place =
      QTransform(double(image.m_rect.Width()) / pixels.width(), 0, 0,
                 double(image.m_rect.Height()) / pixels.height(), image.m_rect.left, image.m_rect.top) *
      image.ToPage();
  std::vector<std::unique_ptr<CDiagramObject>> curves;
  for (VectorPath& area : areas) {
    area.Transform(place);
    curves.push_back(MakeCurve(area));
    curves.back()->m_fillOn = !options.isOutline;
    curves.back()->m_noOutline = !options.isOutline;
  }
  return curves;
}

void AddTraced(Page& page, std::vector<std::unique_ptr<CDiagramObject>> curves) {
  EditStep step(page);
  Selection traced;
  for (std::unique_ptr<CDiagramObject>& curve : curves) {
    traced.current = step.Add(std::move(curve)).m_id;
    traced.ids.insert(traced.current);
  }
  if (!traced.ids.isEmpty()) step.Select(std::move(traced));
  step.Commit();
}

// --- Flood fill ---

namespace {

constexpr double kPixelsPerUnit = 2;
constexpr QRgb kWhite = 0xFFFFFFFF, kFilled = 0xFF000000;

// Blackens the white area that the place belongs to; false when it reaches the picture's edge.
bool Fill(QImage& area, const QImage& picture, QPoint from) {
  std::vector<QPoint> waiting{from};
  bool isClosed = true;
  while (!waiting.empty()) {
    const QPoint at = waiting.back();
    waiting.pop_back();
    const auto* line = reinterpret_cast<const QRgb*>(picture.constScanLine(at.y()));
    auto* filled = reinterpret_cast<QRgb*>(area.scanLine(at.y()));
    if (line[at.x()] != kWhite || filled[at.x()] == kFilled) continue;
    int left = at.x(), right = at.x();
    while (left > 0 && line[left - 1] == kWhite) --left;
    while (right + 1 < picture.width() && line[right + 1] == kWhite) ++right;
    std::fill(filled + left, filled + right + 1, kFilled);
    isClosed =
        isClosed && left > 0 && right + 1 < picture.width() && at.y() > 0 && at.y() + 1 < picture.height();
    for (const int y : {at.y() - 1, at.y() + 1}) {
      if (y < 0 || y >= picture.height()) continue;
      const auto* next = reinterpret_cast<const QRgb*>(picture.constScanLine(y));
      for (int x = left; x <= right; ++x)
        if (next[x] == kWhite && (x == left || next[x - 1] != kWhite)) waiting.push_back({x, y});
    }
  }
  return isClosed;
}

}  // namespace

void FloodFillPicture::Paint() {
  const PageState& page = *m_page;
  constexpr int kMargin = 2;
  constexpr int kDark = 100;
  for (const ObjectPtr& object : page.Objects())
    if (Kinds(Can::Reshape).Has(object->m_objectKind) && page.IsVisible(*object))
      m_area = m_area.United(object->GetBoundRect());
  m_area = m_area.Inflated(kMargin, kMargin);
  // Shapes may lie anywhere; a picture of all the room between them could take all memory.
  constexpr double kMostPixels = 16e6;
  m_scale = std::min(kPixelsPerUnit, std::sqrt(kMostPixels / (double(m_area.Width()) * m_area.Height())));
  m_picture =
      QImage(Truncate(m_area.Width() * m_scale), Truncate(m_area.Height() * m_scale), QImage::Format_ARGB32);
  if (m_picture.isNull()) return;
  m_picture.fill(Qt::white);
  {
    QPainter painter(&m_picture);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.scale(m_scale, m_scale);
    painter.translate(-m_area.left, -m_area.top);
    Canvas canvas(painter);
    for (const ObjectPtr& object : page.Objects())
      if (page.IsVisible(*object)) object->Draw(canvas, page);
  }
  Threshold(m_picture, kDark);
}

QPoint FloodFillPicture::PixelAt(PointF at) const {
  return {Truncate((at.x - m_area.left) * m_scale), Truncate((at.y - m_area.top) * m_scale)};
}

bool FloodFillPicture::IsDarkAt(PointF at) const {
  return m_picture.valid(PixelAt(at)) && m_picture.pixel(PixelAt(at)) != kWhite;
}

VectorPath FloodFillPicture::AreaAt(PointF at) {
  std::call_once(m_painting, [this] { Paint(); });
  const QPoint from = PixelAt(at);
  if (!m_picture.valid(from)) return {};
  QImage area(m_picture.size(), QImage::Format_ARGB32);
  area.fill(Qt::white);
  if (!Fill(area, m_picture, from)) return {};
  VectorPath outline;
  for (const VectorPath& part : TraceBlackAreas(area)) outline.Append(part);
  outline.Transform(QTransform::fromScale(1 / m_scale, 1 / m_scale) *
                    QTransform::fromTranslate(m_area.left, m_area.top));
  return outline;
}

bool FillArea(Page& page, const VectorPath& area, ColorRef color) {
  if (area.IsEmpty()) return false;
  EditStep step(page);
  std::unique_ptr<CCurveObject> curve = MakeCurve(area);
  curve->m_fillColor = color;
  step.Select(step.Add(std::move(curve)).m_id);
  return step.Commit();
}

bool RefillShapeAt(Page& page, PointF at, ColorRef color) {
  const PageState& state = page.State();
  const auto topmost =
      std::find_if(state.Objects().rbegin(), state.Objects().rend(), [&](const ObjectPtr& object) {
        return Kinds(Can::Reshape).Has(object->m_objectKind) && state.IsEditable(*object) &&
               IsHitAt(state, *object, at);
      });
  // Neither a line nor an empty box means the ground below it.
  if (topmost == state.Objects().rend() || !(*topmost)->m_fillOn) return false;
  const ObjectId id = (*topmost)->m_id;
  EditStep step(page);
  TakeFillColor(step.Modify(id), color);
  step.Select(id);
  step.Commit();
  return true;
}
