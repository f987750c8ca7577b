#include "view/tools/ImageSelectTool.h"

#include "document/editing/ImageEditing.h"
#include "objects/image/ImageObject.h"
#include "view/ArrowKeys.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

namespace {

constexpr int kPhases = 8;
constexpr int kPause = 100;  // ms

}  // namespace

ImageSelectTool::ImageSelectTool(CKaliqView& view)
    : Tool(view), m_shape(Options().imageSelectShape), m_tracker(view) {
  m_timer.setInterval(kPause);
  QObject::connect(&m_timer, &QTimer::timeout, &m_timer, [this] {
    m_phase = (m_phase + 1) % kPhases;
    m_view.UpdateOverlay();
  });
}

const ImageSelection* ImageSelectTool::SelectionIn(CKaliqView& view) {
  const auto* tool = dynamic_cast<const ImageSelectTool*>(&view.CurrentTool());
  return tool && !tool->m_selection.IsEmpty() ? &tool->m_selection : nullptr;
}

void ImageSelectTool::Select(ImageSelection selection) {
  m_selection = std::move(selection);
  m_tracker.SetRect(m_selection.box);
  if (m_selection.IsEmpty()) {
    m_timer.stop();
  } else {
    m_timer.start();
    ActivePage().Select(m_selection.image);
  }
  m_view.UpdateOverlay();
}

bool ImageSelectTool::AreMoreSelected() const {
  return !m_selection.IsEmpty() && ActivePage().Selected().ids.size() > 1;
}

bool ImageSelectTool::IsInLoop(PointF at) const {
  QPolygonF loop;
  for (const PointF corner : m_selection.polygon) loop << QPointF(corner.x, corner.y);
  return loop.containsPoint({at.x, at.y}, Qt::OddEvenFill);
}

// The loop goes along.
void ImageSelectTool::MoveTo(const Rect& box) {
  const PointF way = ToFloat(Point{box.left - m_selection.box.left, box.top - m_selection.box.top});
  for (PointF& at : m_selection.polygon) at += way;
  m_selection.box = box;
}

void ImageSelectTool::Press(const ToolEvent& event) {
  if (IsFreehand() && IsInLoop(event.at)) return m_tracker.BeginMove(event.at);
  if (!m_selection.IsEmpty() && !IsFreehand() && m_tracker.Press(event.at)) return;
  Select({});
  m_loop = {event.at};
  m_isDrawing = true;
}

void ImageSelectTool::Move(const ToolEvent& event) {
  if (m_isDrawing && event.at != m_loop.back()) {
    // A rectangle goes from the first point to the last.
    if (!IsFreehand()) m_loop.resize(1);
    m_loop.push_back(event.at);
  } else if (m_tracker.IsTracking()) {
    m_tracker.Drag(event.at);
    MoveTo(m_tracker.GetRect());
  } else {
    return;
  }
  m_view.UpdateOverlay();
}

void ImageSelectTool::Release(const ToolEvent& event) {
  Move(event);
  const Page& page = ActivePage();
  if (m_tracker.IsTracking()) {
    m_tracker.Cancel();
    Select(IsFreehand() ? SelectInLoop(page, std::vector(m_selection.polygon))
                        : SelectInRect(page, m_shape, m_selection.box));
  } else if (m_isDrawing) {
    m_isDrawing = false;
    const RectF box =
        RectF{m_loop.front().x, m_loop.front().y, 0, 0}.United({m_loop.back().x, m_loop.back().y, 0, 0});
    Select(IsFreehand() ? SelectInLoop(page, m_loop) : SelectInRect(page, m_shape, Truncate(box)));
  }
  // On the photo a click only gives up what was selected: the next drag begins anew.
  const auto isHit = [&](const CDiagramObject& object) {
    return HasPixels(object) && object.HitTest(event.at);
  };
  if (m_selection.IsEmpty() && !ShownImage(page, isHit)) m_view.ResetToolState();
}

void ImageSelectTool::PressRight(const ToolEvent& event) {
  const CDiagramObject* photo = m_selection.IsEmpty() ? nullptr : ActivePage().Find(m_selection.image);
  if (!photo || !photo->HitTest(event.at)) Tool::PressRight(event);
}

bool ImageSelectTool::KeyPress(QKeyEvent& event) {
  if (AreMoreSelected()) return false;
  const std::optional<ArrowKey> arrow = ArrowKeyOf(event);
  if (arrow && !m_selection.IsEmpty()) {
    if (IsFreehand() && arrow->resizes) return true;
    MoveTo(Nudged(m_selection.box, *arrow));
    Select(ImageSelection(m_selection));
    return true;
  }
  if (event.key() != Qt::Key_Delete) return false;
  if (m_selection.IsEmpty()) {
    // What else was selected since goes.
    if (!ShownImage(ActivePage())) return false;
    m_view.Surroundings().ShowStatus(QStringLiteral("No part of the photo is selected. Esc ends the tool."));
    return true;
  }
  TrimImage(ActivePage(), m_selection);
  m_view.ResetToolState();
  return true;
}

bool ImageSelectTool::Cancel() {
  // Nothing marks the photo any more, so the next drag moves it.
  const bool wasAtWork = m_isDrawing || m_tracker.IsTracking();
  m_isDrawing = false;
  m_tracker.Cancel();
  m_selection = {};
  m_timer.stop();
  m_view.UpdateOverlay();
  return wasAtWork;
}

QCursor ImageSelectTool::CursorAt(PointF at) const {
  if (m_selection.IsEmpty() || IsFreehand()) return IsInLoop(at) ? Qt::SizeAllCursor : Qt::CrossCursor;
  const QCursor cursor = m_tracker.CursorAt(at);
  return cursor.shape() == Qt::ArrowCursor ? QCursor(Qt::CrossCursor) : cursor;
}

void ImageSelectTool::PaintOverlay(QPainter& painter) const {
  QPainterPath outline;
  if (IsFreehand()) {
    QPolygonF loop;
    for (const PointF at : m_isDrawing ? m_loop : m_selection.polygon) loop << m_view.ToDevice(at);
    outline.addPolygon(loop);
    if (!m_isDrawing) outline.closeSubpath();
  } else {
    const QRectF box =
        m_isDrawing ? QRectF(m_view.ToDevice(m_loop.front()), m_view.ToDevice(m_loop.back())).normalized()
                    : m_view.ToDeviceRect(m_selection.box);
    m_shape == SelectionShape::Ellipse ? outline.addEllipse(box) : outline.addRect(box);
  }
  if (!m_isDrawing && m_selection.IsEmpty()) return Tool::PaintOverlay(painter);
  if (AreMoreSelected()) Tool::PaintOverlay(painter);
  painter.save();
  painter.setRenderHint(QPainter::Antialiasing);
  painter.strokePath(outline, QPen(Qt::white, 1));
  QPen dashes(Qt::black, 1);
  dashes.setDashPattern({4, 4});
  dashes.setDashOffset(m_phase);
  painter.strokePath(outline, dashes);
  painter.restore();
  if (!m_isDrawing && !IsFreehand()) m_tracker.Draw(painter);
}

// --- Colours of pixels ---

namespace {

// The selected image whose pixel the mouse is on, not its border; else null.
const CImageObject* PhotoAt(const Page& page, PointF at) {
  return ShownImage(page, [at](const CDiagramObject& object) {
    if (!HasPixels(object) || !object.HitTest(at)) return false;
    const auto& image = static_cast<const CImageObject&>(object);
    const Point size = image.PixelSize();
    return Rect{0, 0, size.x, size.y}.Contains(PixelAt(image, at));
  });
}

}  // namespace

void ColourPickerTool::Press(const ToolEvent& event) {
  const CImageObject* image = PhotoAt(ActivePage(), event.at);
  if (!image) return LeavePressToArrow(event);
  Options().style.ChooseFill(GetPixelColor(*image, event.at));
  m_view.SetTool(ToolId::ColourApply);
}

void ColourApplyTool::Press(const ToolEvent& event) {
  m_wasPressed = true;
  const ColorRef color = Options().style.fillColor;
  if (const CImageObject* image = PhotoAt(ActivePage(), event.at))
    SetPixelColor(ActivePage(), *image, event.at, color);
  else
    FillObjectAt(ActivePage(), event.at, m_view.HitReach(), color);
}
