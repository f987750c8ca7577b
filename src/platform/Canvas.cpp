/*
 * Keeps a transform and a clip of its own beside those of the QPainter and hands them on after a
 * change. The chain runs from page units through m_toPixels to device pixels, and from there
 * through pixelsToPainter to the painter. A change of transform or clip is followed by
 * UpdateVisibleArea(), which works out m_toPixels, the scales and the visible area, and only then
 * by ApplyTransform() or ApplyClip(), which read them.
 */
#include "platform/Canvas.h"

#include <QPaintEngine>

#include "platform/About.h"
#include "platform/AreaOperations.h"
#include "platform/PaintRecorder.h"
#include "platform/ToolkitGeometry.h"

namespace {

// Pictures on paper and in PDF: 300 pixels an inch. Of a preview the screen shows fewer.
constexpr float kPaperPixelsPerUnit = static_cast<float>(300 / kUnitsPerInch);
constexpr float kPreviewPixelsPerUnit = kPaperPixelsPerUnit / 2;

// Polygons of combined clips, in pixels.
constexpr float kClipFlatness = 0.1f;

// The geometric mean of both directions: stretched by 2 across and 8 down gives 4. Mirroring
// doesn't make it negative.
double ScaleOf(const QTransform& matrix) { return std::sqrt(std::abs(matrix.determinant())); }

QRectF BoundsOf(const VectorPath& path) { return ToQRectF(path.Bounds()); }

// An empty box gives an empty path, which as a clip hides everything rather than nothing.
VectorPath BoxPath(const RectF& box) {
  VectorPath path;
  if (!box.IsEmpty()) path.AddRectangle(box);
  return path;
}

// Replace would end up as Subtract here, so Clip() deals with it beforehand.
PathOperation OperationOf(ClipMode mode) {
  return mode == ClipMode::Intersect ? PathOperation::Intersect
         : mode == ClipMode::Unite   ? PathOperation::Unite
                                     : PathOperation::Subtract;
}

}  // namespace

Canvas::Device Canvas::DeviceOf(const QPainter& painter) {
  Device device;
  const QTransform base = painter.transform();
  const QPaintDevice& target = *painter.device();
  QRectF area(0, 0, target.width(), target.height());
  const QPaintEngine::Type engine = painter.paintEngine()->type();
  device.isVector = engine != QPaintEngine::Raster;
  if (device.isVector) {
    device.pixelsPerUnit = engine == QPaintEngine::Picture ? kPreviewPixelsPerUnit : kPaperPixelsPerUnit;
    device.baseToPixels = QTransform::fromScale(device.pixelsPerUnit, device.pixelsPerUnit);
    // Back from pixels to page units first, then through the painter's own base.
    device.pixelsToPainter = device.baseToPixels.inverted() * base;
    area = device.pixelsToPainter.inverted().mapRect(area);
    // Recordings have no size until something is painted.
    constexpr double kFar = 1e6;
    device.area = area.isEmpty() ? QRectF(-kFar, -kFar, 2 * kFar, 2 * kFar) : area;
    return device;
  }
  const double ratio = target.devicePixelRatio();
  // Pictures tell their size in pixels, widgets in units of the painter.
  if (target.devType() == QInternal::Widget) area = {0, 0, area.width() * ratio, area.height() * ratio};
  device.baseToPixels = base * QTransform::fromScale(ratio, ratio);
  // The painter multiplies by the ratio itself, so it is taken out here: at ratio 2, painter unit
  // 10 is pixel 20 and is handed over as 10 again.
  device.pixelsToPainter = QTransform::fromScale(1 / ratio, 1 / ratio);
  device.area = area;
  return device;
}

Canvas::Canvas(QPainter& painter)
    : m_painter(painter),
      m_recorder(dynamic_cast<PaintRecorder*>(painter.device())),
      m_device(DeviceOf(painter)) {
  m_painter.setRenderHint(QPainter::Antialiasing);
  m_painter.setRenderHint(QPainter::SmoothPixmapTransform);
  // The painter gives its clip in the coordinates of its present transform, so this must come
  // before the first ApplyTransform().
  if (painter.hasClipping()) m_baseClip = m_device.baseToPixels.map(painter.clipPath());
  UpdateVisibleArea();
}

// --- Transform ---

void Canvas::ApplyTransform() {
  // Between the two matrices the shift counts in pixels, whatever the zoom.
  const QTransform shift = QTransform::fromTranslate(m_shift, m_shift);
  m_painter.setTransform(m_toPixels * shift * m_device.pixelsToPainter);
}

void Canvas::Transform(const QTransform& matrix) {
  m_transform = matrix * m_transform;
  UpdateVisibleArea();
  ApplyTransform();
}

void Canvas::Translate(float dx, float dy) { Transform(QTransform::fromTranslate(dx, dy)); }

void Canvas::Rotate(float angle, PointF centre) { Transform(About(centre, QTransform().rotate(angle))); }

void Canvas::GoWithStroke(float width) {
  // What has already gone is subtracted: after an odd width a second one gives 0.5 - 0.5 = 0, and
  // an even one gives -0.5, which moves back.
  const double way = StrokeShift(std::max(width, 1 / m_scale));
  if (way == 0) return;
  const QTransform& base = m_device.baseToPixels;
  // Out to pixels, moved there, and back, since m_transform ends before the base.
  m_transform = m_transform * base * QTransform::fromTranslate(way, way) * base.inverted();
  m_gone += way;
  UpdateVisibleArea();
  ApplyTransform();
}

PointF Canvas::OnWholePixel(PointF place) const {
  // Between two pixels rounding must not decide: parts of a picture have to meet.
  constexpr double kMiddle = 0.501;
  // Without taking off m_gone, a place on pixel 5 that went to 5.5 would be rounded to 6.
  const QPointF pixel = m_toPixels.map(QPointF(place.x, place.y)) - QPointF(m_gone, m_gone);
  // 2.4995 and 2.5 both become 3, though rounding errors may have parted them.
  const QPointF whole(std::floor(pixel.x() + kMiddle), std::floor(pixel.y() + kMiddle));
  return ToPointF(m_toPixels.inverted().map(whole));
}

void Canvas::UpdateVisibleArea() {
  m_toPixels = m_transform * m_device.baseToPixels;
  m_pictureScale = static_cast<float>(ScaleOf(m_toPixels));
  m_scale = m_pictureScale / m_device.pixelsPerUnit;
  QRectF area = m_device.area;
  if (m_baseClip) area &= m_baseClip->boundingRect();
  if (m_clip) area &= BoundsOf(*m_clip);
  bool isInvertible = false;
  const QTransform toPage = m_toPixels.inverted(&isInvertible);
  // Under a rotation this is the box around the slanted area, so it can hold more than shows. A
  // transform that can't be inverted, such as a scale of 0, leaves nothing visible.
  m_visible = isInvertible && !area.isEmpty() ? ToRectF(toPage.mapRect(area)) : RectF();
}

// --- Clip ---

void Canvas::Clip(const VectorPath& path, ClipMode mode) {
  // Without a clip everything is inside: uniting adds nothing.
  if (!m_clip && mode == ClipMode::Unite) return;
  // Turned into pixels at once, so later transforms don't move the clip.
  VectorPath area = path;
  area.Transform(m_toPixels);
  if (mode == ClipMode::Exclude && !m_clip)
    area = CombineAreas(BoxPath(ToRectF(m_device.area)), area, PathOperation::Subtract, kClipFlatness);
  else if (mode != ClipMode::Replace && m_clip)
    area = CombineAreas(*m_clip, area, OperationOf(mode), kClipFlatness);
  // A new object each time, not a change in place: a CanvasState may share the old one, and
  // compares pointers to see whether the clip has changed.
  m_clip = std::make_shared<const VectorPath>(std::move(area));
  UpdateVisibleArea();
  ApplyClip();
}

void Canvas::Clip(const RectF& box, ClipMode mode) { Clip(BoxPath(box), mode); }

void Canvas::ResetClip() {
  m_clip.reset();
  UpdateVisibleArea();
  ApplyClip();
}

CanvasState::CanvasState(Canvas& canvas)
    : m_canvas(canvas), m_transform(canvas.m_transform), m_clip(canvas.m_clip), m_gone(canvas.m_gone) {}

// Setting the clip again is left out where it is still the same. ApplyClip() sets the transform as
// well, so one of the two calls is enough.
CanvasState::~CanvasState() {
  const bool isClipChanged = m_canvas.m_clip != m_clip;
  m_canvas.m_transform = m_transform;
  m_canvas.m_clip = m_clip;
  m_canvas.m_gone = m_gone;
  m_canvas.UpdateVisibleArea();
  if (isClipChanged)
    m_canvas.ApplyClip();
  else
    m_canvas.ApplyTransform();
}

// --- Names ---

CanvasPart::CanvasPart(const Canvas& canvas, const char* name, int first, int second)
    : m_recorder(canvas.m_recorder) {
  if (!m_recorder) return;
  QString whole = QString::fromLatin1(name);
  for (const int number : {first, second})
    if (number >= 0) whole += u'_' + QString::number(number);
  m_recorder->BeginPart(whole);
}

// Ends the part begun last, so scopes must nest, and the recorder must outlive them.
CanvasPart::~CanvasPart() {
  if (m_recorder) m_recorder->EndPart();
}
