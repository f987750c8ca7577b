/*
 * Keeps the state that a drawing's records change and paints their figures with it. Figures come
 * in the drawing's own units; m_toPicture, which MappingChanged derives from mapping and world,
 * takes them to the picture, where coordinates stay within kFarthest. From there they go into the
 * open path, into m_lines or to Paint. Lines and a masking picture wait before they are painted,
 * so EndLines must come before a change of pen or clip, and Paint lets a waiting mask out first.
 * The painter holds one saved state, to which ApplyClip returns.
 */
#include "platform/metafile/MetafileContext.h"

#include <QPaintEngine>

#include "platform/Geometry.h"

namespace {

// Nothing is seen that far away, and the toolkit takes endless time for endless lines.
constexpr double kFarthest = 50'000;
constexpr size_t kMostSaved = 1000, kMostClips = 30;

// The root of the factor for areas: 2 across and 8 down give 4. Mirroring makes the determinant
// negative, hence the absolute value.
double ScaleOf(const QTransform& matrix) { return std::sqrt(std::abs(matrix.determinant())); }

double Near(double value) { return std::isfinite(value) ? std::clamp(value, -kFarthest, kFarthest) : 0; }

// A path that fits comes back as it is. Otherwise each point is moved inside by itself, control
// points too: (60000, 10) becomes (50000, 10).
QPainterPath BroughtNear(QPainterPath path) {
  const QRectF box = path.controlPointRect();
  const QRectF near(-kFarthest, -kFarthest, 2 * kFarthest, 2 * kFarthest);
  if (std::isfinite(box.width() + box.height()) && near.contains(box)) return path;
  for (int i = 0; i < path.elementCount(); ++i)
    path.setElementPositionAt(i, Near(path.elementAt(i).x), Near(path.elementAt(i).y));
  return path;
}

QPainterPath Everywhere() {
  QPainterPath path;
  path.addRect(-kFarthest, -kFarthest, 2 * kFarthest, 2 * kFarthest);
  return path;
}

// Numbers 0 to 4 are brushes from white to black, 5 is no brush, 6 to 8 are a white, a black and
// an invisible pen, 10 to 17 are fonts. Others give a default object.
MetafileObject StockObject(quint32 number) {
  constexpr quint32 kNullBrush = 5, kFirstPen = 6, kNullPen = 8, kFirstFont = 10, kFixedFont = 11,
                    kLastFont = 17;
  constexpr QRgb kGreys[] = {0xFFFFFFFF, 0xFFC0C0C0, 0xFF808080, 0xFF404040, 0xFF000000};
  if (number < std::size(kGreys)) return MetafileBrush{QColor(kGreys[number])};
  if (number == kNullBrush) return MetafileBrush{Qt::NoBrush};
  if (number >= kFirstPen && number <= kNullPen) {
    MetafilePen pen;
    pen.pen.setColor(number == kFirstPen ? Qt::white : Qt::black);
    if (number == kNullPen) pen.pen.setStyle(Qt::NoPen);
    return pen;
  }
  if (number < kFirstFont || number > kLastFont) return {};
  MetafileFont font;
  if (number <= kFixedFont) font.face = QStringLiteral("Courier New");
  return font;
}

}  // namespace

MetafileContext::MetafileContext(QPainter& painter, const QTransform& toPicture)
    : m_painter(painter), m_deviceToPicture(toPicture) {
  m_painter.setRenderHints(QPainter::Antialiasing | QPainter::SmoothPixmapTransform |
                           QPainter::NonCosmeticBrushPatterns);
  const double pixelsPerUnit = ScaleOf(painter.deviceTransform());
  if (painter.paintEngine()->type() == QPaintEngine::Raster && pixelsPerUnit > 0)
    m_thinnestLine = 1 / pixelsPerUnit;
  // Comes after the hints, so that the restore in ApplyClip keeps them, and before any clip of
  // ours, so that it takes those away.
  m_painter.save();
  MappingChanged();
}

MetafileContext::~MetafileContext() {
  EndLines();
  // EndLines lets the mask out too, but not when there are no lines.
  PaintMask();
  m_painter.restore();
}

// --- State ---

void MetafileContext::MappingChanged() {
  const MetafileMapping& mapping = m_state.mapping;
  const auto ratio = [](double viewport, double window) {
    return viewport != 0 && window != 0 ? viewport / window : 1;
  };
  double across = ratio(mapping.viewportExtent.width(), mapping.windowExtent.width());
  double down = ratio(mapping.viewportExtent.height(), mapping.windowExtent.height());
  constexpr int kKeepsProportions = 7;
  // The smaller scale serves both ways and each keeps its sign: 2 and -3 become 2 and -2.
  if (mapping.mode == kKeepsProportions) {
    const double least = std::min(std::abs(across), std::abs(down));
    across = std::copysign(least, across);
    down = std::copysign(least, down);
  }
  // Qt applies the last of these steps first: with window origin 10, scale 2 and viewport origin
  // 5, 30 becomes (30 - 10) * 2 + 5 = 45.
  QTransform toDevice;
  toDevice.translate(mapping.viewportOrigin.x(), mapping.viewportOrigin.y());
  toDevice.scale(across, down);
  toDevice.translate(-mapping.windowOrigin.x(), -mapping.windowOrigin.y());
  m_toPicture = m_state.world * toDevice * m_deviceToPicture;
  m_scale = ScaleOf(m_toPicture);
}

void MetafileContext::SetMapMode(int mode) {
  constexpr double kMillimetresPerInch = 25.4;
  // Of a unit, in millimetres; 0 for pixels.
  constexpr double kSizes[] = {
      0, 0, 0.1, 0.01, kMillimetresPerInch / 100, kMillimetresPerInch / 1000, kMillimetresPerInch / 1440};
  MetafileMapping& mapping = m_state.mapping;
  mapping.mode = mode;
  // Modes 1 to 6 set the extents; with others those in the state stay. A unit of 0.1 mm on pixels
  // of 0.25 mm spans 0.4 pixels.
  if (mode < static_cast<int>(std::size(kSizes)) && mode > 0) {
    const double units = kSizes[mode] * kUnitsPerInch / kMillimetresPerInch;
    const auto pixels = [&](double unitsPerPixel) {
      return units > 0 && unitsPerPixel != 0 ? units / unitsPerPixel : 1;
    };
    mapping.windowExtent = {1, 1};
    // All but pixels count upwards.
    mapping.viewportExtent = {pixels(m_deviceToPicture.m11()),
                              (units > 0 ? -1 : 1) * pixels(m_deviceToPicture.m22())};
  }
  MappingChanged();
}

void MetafileContext::Save() {
  if (m_saved.size() < kMostSaved) m_saved.push_back(m_state);
}

// With three saved, -1 gives the third, -9 is held at the first, and 1 is the first as well; 0 or
// 4 does nothing. The state that is taken and those saved after it are dropped.
void MetafileContext::Restore(int which) {
  const auto count = static_cast<int>(m_saved.size());
  const int index = which < 0 ? count + std::max(which, -count) : which - 1;
  if (index < 0 || index >= count) return;
  const std::vector<QPainterPath> clip = std::exchange(m_state, std::move(m_saved[index])).clip;
  m_saved.resize(index);
  // Clipping anew paints a waiting mask, so it is left out where the clip is the same.
  if (clip != m_state.clip) ApplyClip();
  MappingChanged();
}

void MetafileContext::KeepNext(MetafileObject object) {
  while (m_objects.contains(m_lowestFree)) ++m_lowestFree;
  m_objects.insert(m_lowestFree, std::move(object));
}

// No number below m_lowestFree is free, which spares KeepNext a search from 0. After 0, 1 and 2,
// forgetting 1 makes the next object 1 and the one after it 3. What is selected stays, as the
// state has its own copy.
void MetafileContext::Forget(quint32 number) {
  m_objects.remove(number);
  m_lowestFree = std::min(m_lowestFree, number);
}

// The highest bit marks stock objects: 0x80000007 is the black pen. The kind of the object decides
// which part of the state it replaces.
void MetafileContext::Select(quint32 number) {
  constexpr quint32 kStock = 0x80000000;
  const MetafileObject object = number & kStock ? StockObject(number & ~kStock) : m_objects.value(number);
  if (const auto* pen = std::get_if<MetafilePen>(&object)) m_state.pen = *pen;
  if (const auto* brush = std::get_if<MetafileBrush>(&object)) m_state.brush = *brush;
  if (const auto* font = std::get_if<MetafileFont>(&object)) m_state.font = *font;
}

// --- Figures ---

QPainterPath MetafileContext::ToPicture(const QPainterPath& path) const {
  return BroughtNear(m_toPicture.map(path));
}

QPainterPath MetafileContext::ToPicture(const QRectF& box) const {
  QPainterPath path;
  path.addRect(box.normalized());
  return ToPicture(path);
}

QPen MetafileContext::PenOnPicture() const {
  QPen pen = m_state.pen.pen;
  const double pixel = ScaleOf(m_deviceToPicture);
  // A width that isn't scaled counts in device pixels: 3 of them at 0.5 units each make 1.5. The
  // lower bound stays above 0, which Qt would take for a cosmetic pen.
  const double width = m_state.pen.isScaled ? pen.widthF() * m_scale : std::max(pen.widthF(), 1.0) * pixel;
  // A line without a width is one pixel wide.
  pen.setWidthF(std::clamp(pen.widthF() > 0 ? width : pixel, std::max(m_thinnestLine, 0.01), kFarthest));
  pen.setMiterLimit(m_state.miterLimit);
  return pen;
}

// Takes a path that is on the picture already. The mask goes first, since it was drawn earlier and
// belongs below.
void MetafileContext::Paint(const QPainterPath& path, const QPen& pen, const QBrush& brush) {
  PaintMask();
  if (m_state.paintsNothing || path.isEmpty()) return;
  // Qt leaves the gaps of these patterns see-through, so the ground colour has to be laid under
  // them.
  const bool isHatched = brush.style() > Qt::SolidPattern && brush.style() < Qt::LinearGradientPattern;
  if (isHatched && m_state.hasGround) m_painter.fillPath(path, m_state.groundColor);
  m_painter.setPen(pen);
  m_painter.setBrush(brush);
  m_painter.drawPath(path);
}

void MetafileContext::Draw(const QPainterPath& figure, Paints paints) {
  QPainterPath onPicture = ToPicture(figure);
  // Nothing is painted yet: pen, brush and fill rule count as they are when the path is painted.
  if (m_isPathOpen) return m_path.addPath(onPicture);
  onPicture.setFillRule(m_state.fillRule);
  Paint(onPicture, PenOnPicture(), paints == Paints::Pen ? QBrush() : m_state.brush.brush);
}

void MetafileContext::MoveTo(QPointF place) {
  // A move to where we are keeps the collected lines in one figure, so their corners stay joined.
  if (place != m_state.position) EndLines();
  m_state.position = place;
  const QPointF onPicture = m_toPicture.map(place);
  if (m_isPathOpen) m_path.moveTo(Near(onPicture.x()), Near(onPicture.y()));
}

QPainterPath& MetafileContext::PathAtPosition() {
  QPainterPath& path = m_isPathOpen ? m_path : m_lines;
  const QPointF place = m_toPicture.map(m_state.position);
  // The path holds places brought near, so the position must be compared in that form. Otherwise
  // each line from a far place would start a new figure.
  const QPointF near(Near(place.x()), Near(place.y()));
  if (path.elementCount() == 0 || path.currentPosition() != near) path.moveTo(near);
  return path;
}

void MetafileContext::LineTo(const QPolygonF& places) {
  QPainterPath& path = PathAtPosition();
  for (const QPointF place : places) {
    const QPointF to = m_toPicture.map(place);
    path.lineTo(Near(to.x()), Near(to.y()));
    // The position stays in the drawing's units, as a later mapping applies to it but not to
    // points in the path.
    m_state.position = place;
  }
}

void MetafileContext::CurveTo(const QPolygonF& places) {
  QPainterPath& path = PathAtPosition();
  // Three places make a curve; of seven, the last is left out.
  for (qsizetype i = 0; i + 2 < places.size(); i += 3) {
    QPolygonF curve = m_toPicture.map(places.sliced(i, 3));
    for (QPointF& place : curve) place = {Near(place.x()), Near(place.y())};
    path.cubicTo(curve[0], curve[1], curve[2]);
    m_state.position = places[i + 2];
  }
}

void MetafileContext::DrawArc(const QRectF& box, QPointF from, QPointF to, ArcEnd end) {
  if (box.width() == 0 || box.height() == 0) return;
  const QPointF middle = box.center();
  // To the left from where the hour hand is at three, for an ellipse stretched from a circle.
  const auto angleOf = [&](QPointF place) {
    constexpr double kDegrees = 180 / 3.14159265358979323846;
    const QPointF way = place - middle;
    // Dividing by the box's size undoes the stretching: in a box of 200 by 100, the place 100
    // right of and 50 above the middle is at 45 degrees. The minus is there because y counts
    // downwards.
    return std::atan2(-way.y() / std::abs(box.height()), way.x() / std::abs(box.width())) * kDegrees;
  };
  const double start = angleOf(from);
  double sweep = angleOf(to) - start;
  // Directions are those that are seen.
  const bool turnsRight = m_state.turnsRight != (m_toPicture.determinant() < 0);
  if (turnsRight && sweep >= 0) sweep -= 360;
  if (!turnsRight && sweep <= 0) sweep += 360;
  const QRectF round = box.normalized();
  QPainterPath path;
  if (end == ArcEnd::FromPosition) {
    path.moveTo(m_state.position);
    // Qt joins the position to the start of the arc by a line. This kind alone moves the position,
    // to the arc's end.
    path.arcTo(round, start, sweep);
    m_state.position = path.currentPosition();
  } else if (end == ArcEnd::Pie) {
    path.moveTo(middle);
    path.arcTo(round, start, sweep);
    path.closeSubpath();
  } else {
    // Without this the arc would be joined to the path's origin by a line.
    path.arcMoveTo(round, start);
    path.arcTo(round, start, sweep);
    if (end == ArcEnd::Chord) path.closeSubpath();
  }
  const bool isOpen = end == ArcEnd::Open || end == ArcEnd::FromPosition;
  Draw(path, isOpen ? Paints::Pen : Paints::PenAndBrush);
}

// Uses the pen of this moment, so it has to run before another one is selected.
void MetafileContext::EndLines() {
  if (m_lines.isEmpty()) return;
  const QPainterPath lines = std::exchange(m_lines, {});
  Paint(lines, PenOnPicture(), {});
}

// --- Paths ---

void MetafileContext::BeginPath() {
  m_path = {};
  m_isPathOpen = true;
}

void MetafileContext::CloseFigure() {
  if (m_isPathOpen && !m_path.isEmpty()) m_path.closeSubpath();
}

// Leaves an empty path behind, so a path is used once. Its points were mapped when they came in,
// but the fill rule is the present one.
QPainterPath MetafileContext::TakePath() {
  m_isPathOpen = false;
  QPainterPath path = std::exchange(m_path, {});
  path.setFillRule(m_state.fillRule);
  return path;
}

void MetafileContext::PaintPath(bool fills, bool strokes) {
  const QPainterPath path = TakePath();
  Paint(path, strokes ? PenOnPicture() : QPen(Qt::NoPen), fills ? m_state.brush.brush : QBrush());
}

void MetafileContext::Fill(const QPainterPath& area, const QBrush& brush) {
  if (brush.style() != Qt::NoBrush) Paint(area, Qt::NoPen, brush);
}

// --- Clip ---

QPainterPath MetafileContext::WholeClip() const {
  if (m_state.clip.empty()) return Everywhere();
  QPainterPath whole;
  for (const QPainterPath& clip : m_state.clip) whole = whole.isEmpty() ? clip : whole.intersected(clip);
  return whole;
}

// The clip is a list of areas whose common part counts. Intersect and Subtract add to it; the
// others put one area in its place. For Subtract, a place in the area is in both shapes and drops
// out, while one outside it is in Everywhere alone and stays.
void MetafileContext::ClipTo(const QPainterPath& area, Clip how) {
  std::vector<QPainterPath>& clip = m_state.clip;
  QPainterPath added = area;
  if (how == Clip::Exclusive || how == Clip::Subtract) {
    // By this rule two areas leave out what they share.
    added.addPath(how == Clip::Exclusive ? WholeClip() : Everywhere());
    added.setFillRule(Qt::OddEvenFill);
  } else if (how == Clip::Unite) {
    added = WholeClip().united(area);
  }
  // Not earlier, since WholeClip reads the list.
  if (how != Clip::Intersect && how != Clip::Subtract) clip.clear();
  if (clip.size() < kMostClips) clip.push_back(added);
  ApplyClip();
}

void MetafileContext::ResetClip() {
  if (m_state.clip.empty()) return;
  m_state.clip.clear();
  ApplyClip();
}

void MetafileContext::MoveClip(QPointF way) {
  // Taking off the mapped origin leaves the way without the shift: for x * 2 + 5, 10 gives 25 - 5
  // = 20.
  const QPointF onPicture = m_toPicture.map(way) - m_toPicture.map(QPointF());
  for (QPainterPath& clip : m_state.clip) clip.translate(onPicture);
  ApplyClip();
}

// Clips on a painter can be narrowed but not taken back one by one, so it returns to its saved
// state and gets them all again. The mask is painted before that, under the clip it was drawn
// with. The new save keeps one state there for the next call and the destructor.
void MetafileContext::ApplyClip() {
  PaintMask();
  m_painter.restore();
  m_painter.save();
  for (const QPainterPath& clip : m_state.clip) m_painter.setClipPath(clip, Qt::IntersectClip);
}
