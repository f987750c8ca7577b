#include "platform/Canvas.h"

namespace {

template <class... Cases>
struct Match : Cases... {
  using Cases::operator()...;
};

QBrush ToQBrush(const Brush& brush) {
  return std::visit(Match{[](const SolidBrush& solid) { return QBrush(ToQColor(solid.color)); },
                          [](const LinearGradientBrush& linear) {
                            QLinearGradient gradient(linear.start.x, linear.start.y, linear.end.x,
                                                     linear.end.y);
                            gradient.setSpread(QGradient::RepeatSpread);
                            gradient.setInterpolationMode(QGradient::ComponentInterpolation);
                            for (const GradientStop& stop : linear.stops)
                              gradient.setColorAt(stop.position, ToQColor(stop.color));
                            return QBrush(gradient);
                          },
                          [](const auto&) { return QBrush(Qt::gray); }},
                    brush);
}

}  // namespace

Canvas::Canvas(QPainter& painter) : m_painter(painter), m_base(painter.transform()) {
  m_painter.setRenderHint(QPainter::Antialiasing);
  m_painter.setRenderHint(QPainter::SmoothPixmapTransform);
  m_hasBaseClip = painter.hasClipping();
  if (m_hasBaseClip) m_baseClip = m_clip = m_base.map(painter.clipPath());
  m_hasClip = m_hasBaseClip;
}

void Canvas::Apply() {
  m_painter.resetTransform();
  if (m_hasClip)
    m_painter.setClipPath(m_clip);
  else
    m_painter.setClipping(false);
  m_painter.setTransform(m_transform * m_base);
}

void Canvas::Transform(const QTransform& matrix) {
  m_transform = matrix * m_transform;
  Apply();
}

void Canvas::Translate(float dx, float dy) { Transform(QTransform::fromTranslate(dx, dy)); }

void Canvas::Rotate(float angle, PointF centre) {
  Transform(QTransform().translate(centre.x, centre.y).rotate(angle).translate(-centre.x, -centre.y));
}

void Canvas::ResetTransform() {
  m_transform = {};
  Apply();
}

void Canvas::Clip(const VectorPath& path, ClipMode mode) {
  const QPainterPath added = (m_transform * m_base).map(path.ToPainterPath());
  const bool replaces = mode == ClipMode::Replace || (!m_hasClip && mode != ClipMode::Exclude);
  if (replaces)
    m_clip = added;
  else if (mode == ClipMode::Intersect)
    m_clip = m_clip.intersected(added);
  else if (mode == ClipMode::Unite)
    m_clip = m_clip.united(added);
  else
    m_clip = m_clip.subtracted(added);
  m_hasClip = true;
  Apply();
}

void Canvas::Clip(const RectF& box, ClipMode mode) {
  VectorPath path;
  path.AddRectangle(box);
  Clip(path, mode);
}

void Canvas::Fill(const VectorPath& path, const Brush& brush) {
  m_painter.fillPath(path.ToPainterPath(), ToQBrush(brush));
}

void Canvas::Fill(const RectF& box, const Brush& brush) {
  if (!box.IsEmpty()) m_painter.fillRect(QRectF(box.x, box.y, box.width, box.height), ToQBrush(brush));
}

void Canvas::Stroke(const VectorPath& path, const Pen& pen) {
  m_painter.strokePath(path.ToPainterPath(),
                       QPen(ToQBrush(pen.brush), pen.width, Qt::SolidLine, Qt::FlatCap));
}

float Canvas::Scale() const {
  return static_cast<float>(std::sqrt(std::abs((m_transform * m_base).determinant())));
}

CanvasState::CanvasState(Canvas& canvas)
    : m_canvas(canvas), m_transform(canvas.m_transform), m_clip(canvas.m_clip), m_hasClip(canvas.m_hasClip) {}

CanvasState::~CanvasState() {
  m_canvas.m_transform = m_transform;
  m_canvas.m_clip = m_clip;
  m_canvas.m_hasClip = m_hasClip;
  m_canvas.Apply();
}

RectF Canvas::VisibleArea() const {
  const QRectF device(m_painter.window());
  const QRectF area = (m_transform * m_base).inverted().mapRect(device);
  return {static_cast<float>(area.x()), static_cast<float>(area.y()), static_cast<float>(area.width()),
          static_cast<float>(area.height())};
}
