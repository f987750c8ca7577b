#include "document/PagePainter.h"

#include <atomic>

#include "document/Paper.h"
#include "document/Selecting.h"
#include "platform/Parallel.h"

namespace {

constexpr float kShadowWidth = 6;
constexpr ColorRef kShadowColor = 0xA8A8A8;

void DrawObject(Canvas& canvas, const PageState& page, const CDiagramObject& object) {
  const Rect& clip = page.Properties().clipRect;
  // The page's clip rectangle cuts only what it touches, and no connectors.
  const bool isCut =
      object.m_objectKind != ObjectKind::Connector && !clip.IsEmpty() && clip.Intersects(object.m_rect);
  if (!isCut) {
    object.Draw(canvas, page);
    return;
  }
  const CanvasState state(canvas);
  canvas.Clip(ToFloat(clip), ClipMode::Intersect);
  object.Draw(canvas, page);
}

}  // namespace

void PaintObjects(Canvas& canvas, const PageState& page) { PaintObjects(canvas, page, page.Objects()); }

void PaintObjects(Canvas& canvas, const PageState& page, std::span<const ObjectPtr> objects,
                  std::stop_token stop) {
  const Rect visible = Covering(canvas.VisibleArea());
  for (const ObjectPtr& object : objects) {
    if (stop.stop_requested()) return;
    if (page.IsVisible(*object) && object->PaintedExtent(page).Intersects(visible))
      DrawObject(canvas, page, *object);
  }
}

// The strips are a multiple of eight high, so that patterns of eight pixels go on from one to the next.
void PaintInStrips(QImage& picture, const std::function<void(QPainter&)>& paint, Progress& progress) {
  constexpr int kHeight = 128;
  const int count = (picture.height() + kHeight - 1) / kHeight;
  uchar* const pixels = picture.bits();
  std::atomic<int> painted = 0;
  ParallelFor(count, 1, [&](int begin, int end) {
    const int top = begin * kHeight, bottom = std::min(end * kHeight, picture.height());
    QImage strip(pixels + top * picture.bytesPerLine(), picture.width(), bottom - top, picture.bytesPerLine(),
                 picture.format());
    strip.setDotsPerMeterX(picture.dotsPerMeterX());
    strip.setDotsPerMeterY(picture.dotsPerMeterY());
    QPainter painter(&strip);
    painter.translate(0, -top);
    paint(painter);
    progress.Tell(double(painted += end - begin) / count);
  });
}

void PaintInStrips(QImage& picture, const Rect& area, const std::function<void(Canvas&)>& paint,
                   Progress& progress) {
  const auto paintArea = [&](QPainter& painter) {
    painter.scale(double(picture.width()) / area.Width(), double(picture.height()) / area.Height());
    painter.translate(-area.left, -area.top);
    Canvas canvas(painter);
    paint(canvas);
  };
  PaintInStrips(picture, paintArea, progress);
}

Rect PictureArea(const PageState& page, const std::vector<ObjectPtr>& objects) {
  // So that smoothed edges and thin lines at the border are whole.
  constexpr int kMargin = 2;
  constexpr double kMostPixels = 4e6;
  const Rect bounds = BoundsOf(page, objects);
  Rect area = bounds.IsEmpty() ? bounds : bounds.Inflated(kMargin, kMargin), reach = area;
  // What an object can reach is mostly more than what it does.
  std::vector<ObjectPtr> reaching;
  for (const ObjectPtr& object : objects) {
    const Rect extent = object->PaintedExtent(page);
    if (!page.IsVisible(*object) || area.United(extent) == area) continue;
    reach = reach.United(extent);
    reaching.push_back(object);
  }
  if (reaching.empty()) return area;
  const double scale = std::min(std::sqrt(kMostPixels / reach.Width() / reach.Height()), 1.0);
  const auto pixels = [scale](int units) { return std::max(qRound(units * scale), 1); };
  QImage trial(pixels(reach.Width()), pixels(reach.Height()), QImage::Format_ARGB32_Premultiplied);
  if (trial.isNull()) return reach;
  trial.fill(Qt::transparent);
  Progress progress;
  PaintInStrips(
      trial, reach, [&](Canvas& canvas) { PaintObjects(canvas, page, reaching); }, progress);
  const double across = double(reach.Width()) / trial.width(), down = double(reach.Height()) / trial.height();
  for (int y = 0; y < trial.height(); ++y) {
    const auto* row = reinterpret_cast<const QRgb*>(trial.constScanLine(y));
    const auto shows = [](QRgb pixel) { return qAlpha(pixel) != 0; };
    const auto first = std::find_if(row, row + trial.width(), shows);
    if (first == row + trial.width()) continue;
    const auto last =
        std::find_if(std::reverse_iterator(row + trial.width()), std::reverse_iterator(row), shows);
    area = area.United(Covering(RectF{
        static_cast<float>(reach.left + (first - row) * across), static_cast<float>(reach.top + y * down),
        static_cast<float>((last.base() - first) * across), static_cast<float>(down)}));
  }
  return area;
}

void DrawPage(Canvas& canvas, const PageSetup& setup, ColorRef pageColor) {
  const RectF sheet{0, 0, static_cast<float>(setup.width), static_cast<float>(setup.height)};
  // Shadow and edge lie outside, as wide at every zoom.
  const float pixel = 1 / canvas.Scale(), shadow = kShadowWidth * pixel;
  canvas.Fill(sheet.MovedBy(shadow, shadow), SolidBrush{ToArgb(kShadowColor)});
  canvas.Fill(sheet.Inflated(pixel, pixel), SolidBrush{});
  canvas.Fill(sheet, SolidBrush{ToArgb(pageColor)});
}

void PaintOnPaper(QPainter& painter, const PageState& page, const Rect& part, double dotsPerInch,
                  QSizeF sheet, bool withGround, const std::stop_token& stop) {
  const QSizeF size(std::max(part.Width(), 1), std::max(part.Height(), 1));
  const QSizeF inUnits = sheet * (kUnitsPerInch / dotsPerInch);
  const double across = sheet.width() / size.width(), down = sheet.height() / size.height();
  const double whole = std::min({dotsPerInch / kUnitsPerInch, across, down});
  const bool fills = IsNearly(size, inUnits);
  // Sheets are no whole number of dots: the last one at the far edges would be covered by half.
  const double beyond = 1 + dotsPerInch / kUnitsPerInch / 3 / std::min(sheet.width(), sheet.height());
  painter.save();
  painter.scale(fills ? across * beyond : whole, fills ? down * beyond : whole);
  painter.translate(-part.left, -part.top);
  Canvas canvas(painter);
  if (withGround) canvas.Fill(ToFloat(part), SolidBrush{ToArgb(page.PageColor())});
  PaintObjects(canvas, page, page.Objects(), stop);
  painter.restore();
}
