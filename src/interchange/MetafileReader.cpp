/*
 * Turns a metafile into objects for a page by painting it on a device whose engine records what is
 * drawn. Figures and pictures become objects as they come, while lines of words gather until the
 * next figure or picture, so that the text objects can be built from several of them. Finish then
 * puts the texts among the objects, at the places remembered by the number of objects before them.
 * Geometry goes through m_toPage first, so the results lie in page units. ReadMetafile chooses a
 * frame in the middle of the page, BreakMetafile is given one.
 */
#include "interchange/MetafileReader.h"

#include <QCoreApplication>

#include "document/editing/ImageEditing.h"
#include "interchange/SimpleObjects.h"
#include "interchange/TextFrames.h"
#include "platform/RecordingPaint.h"
#include "platform/metafile/Metafile.h"

namespace {

// Objects, finished texts and waiting words count together towards this.
constexpr size_t kMostObjects = 50'000;
// Of what has to become a picture.
constexpr double kDotsPerInch = 300;

// A pen's own pattern of dashes comes as plain dashes, without its lengths. A solid line gives 0.
int DashStyleOf(Qt::PenStyle style) {
  constexpr int kDashed = 1, kDashDotted = 2, kDashDotDotted = 3, kDotted = 4;
  switch (style) {
    case Qt::DashLine:
    case Qt::CustomDashLine:
      return kDashed;
    case Qt::DotLine:
      return kDotted;
    case Qt::DashDotLine:
      return kDashDotted;
    case Qt::DashDotDotLine:
      return kDashDotDotted;
    default:
      return 0;
  }
}

// Rectangles and ellipses stay such. `path` is on the page.
std::unique_ptr<CDrawObject> MakePlainShape(const QPainterPath& path, QSizeF drawing) {
  // Qt builds a closed rectangle from a move and four lines, an ellipse from a move and four
  // curves of three points each: 1 + 4 and 1 + 4 * 3. Other paths may have as many elements, so
  // the points are checked, too. On null AddFigure makes a curve instead.
  constexpr int kRectangle = 5, kEllipse = 13;
  const int count = path.elementCount();
  if (count != kRectangle && count != kEllipse) return nullptr;
  const auto at = [&](int i) { return QPointF(path.elementAt(i)); };
  if (at(0) != at(count - 1)) return nullptr;
  // The corner and both sides of the box that is turned with the figure.
  QPointF corner = at(0), across = at(1) - at(0), down = at(3) - at(0);
  if (count == kEllipse) {
    // Points 0, 3, 6 and 9 lie on the ellipse, a quarter apart. With (40, 10), (20, 20), (0, 10)
    // and (20, 0) the middle is (20, 10), across is (40, 0), down is (0, 20) and the corner is (0,
    // 0). The fourth point has to lie opposite the second, or it is no such ellipse.
    const QPointF middle = (at(0) + at(6)) / 2;
    across = (at(0) - middle) * 2;
    down = (at(3) - middle) * 2;
    corner = middle - across / 2 - down / 2;
    const QPointF away = at(9) - middle + down / 2;
    if (!path.elementAt(1).isCurveTo() || away.manhattanLength() > 0.01) return nullptr;
  } else if (!path.elementAt(1).isLineTo() || (corner + across + down - at(2)).manhattanLength() > 0.01) {
    return nullptr;
  }
  // Takes the unit square to the figure's box: (1, 0) goes to the corner plus across, (0, 1) to
  // the corner plus down.
  const QTransform toPage(across.x(), across.y(), down.x(), down.y(), corner.x(), corner.y());
  return MakeShape(count == kEllipse ? PlainShape::Ellipse : PlainShape::Rectangle, toPage, {0, 0}, drawing);
}

// Relies on the order of Qt::BrushStyle, where the dense patterns and the line patterns stand
// between these two.
bool IsHatched(const QBrush& brush) {
  return brush.style() > Qt::SolidPattern && brush.style() < Qt::LinearGradientPattern;
}

// What repeats in the brush, and how many of its pixels lie on a unit.
struct Tile {
  QImage picture;
  double fineness = 1;
};
Tile TileOf(const QBrush& brush) {
  // A texture has one pixel to a unit, hence the default fineness.
  if (!IsHatched(brush)) return {brush.textureImage()};
  constexpr int kSize = 8, kFineness = 4;
  // Qt's patterns repeat every 8 units, so one repeat is enough: 32 pixels a side at 4 to a unit.
  QImage picture(kSize * kFineness, kSize * kFineness, QImage::Format_ARGB32_Premultiplied);
  // A new QImage holds arbitrary pixels, and the gaps of the pattern have to let the ground show
  // through.
  picture.fill(Qt::transparent);
  QPainter painter(&picture);
  // Without this hint the pattern would ignore the scale and keep the size of device pixels.
  painter.setRenderHint(QPainter::NonCosmeticBrushPatterns);
  painter.scale(kFineness, kFineness);
  painter.fillRect(0, 0, kSize, kSize, brush);
  painter.end();
  return {picture, kFineness};
}

class ObjectRecorder final : public RecordingEngine {
public:
  std::vector<std::unique_ptr<CDiagramObject>> m_objects;
  DrawingNotes m_notes;
  // Of the whole drawing on the page.
  QSizeF m_size;

  void drawPath(const QPainterPath& path) override {
    // Comes before the tests, so that even a path that yields nothing ends the run of words.
    EndWords();
    const bool hasPen = m_pen.style() != Qt::NoPen, hasBrush = m_brush.style() != Qt::NoBrush;
    if ((!hasPen && !hasBrush) || IsClippedAway()) return;
    QPainterPath onPage = m_toPage.map(path);
    // The box of the control points may be larger than the curve, never smaller, so a figure taken
    // for uncut really is.
    const QRectF bounds = onPage.controlPointRect();
    const bool isCut = m_clip && !m_clip->contains(bounds);
    if (isCut && !m_clip->intersects(bounds) && !(hasPen && m_clip->boundingRect().intersects(bounds)))
      return;
    if (!isCut) return AddFigure(onPage, hasPen, hasBrush);
    // An area ends at the clip, without a line there.
    if (hasBrush) AddFigure(onPage.intersected(*m_clip), false, true);
    // The outline comes whole, as an object of its own above the area. A cut rectangle with pen
    // and brush can thus give two objects.
    if (hasPen) AddFigure(onPage, true, false);
  }

  void drawImage(const QRectF& box, const QImage& image, const QRectF& part,
                 Qt::ImageConversionFlags) override {
    EndWords();
    if (IsClippedAway()) return;
    const QRectF onPage = m_toPage.mapRect(box);
    const bool isCut = m_clip && !m_clip->contains(onPage);
    // Upright, unmirrored pictures keep their own pixels. Turned, skewed, mirrored or cut ones
    // have to be painted anew.
    if (!isCut && m_toPage.type() <= QTransform::TxScale && m_toPage.m11() > 0 && m_toPage.m22() > 0) {
      const QRect pixels = part.toAlignedRect();
      return AddPicture(pixels == image.rect() ? image : image.copy(pixels), onPage);
    }
    const Substitute picture = PaintSubstitute(onPage, m_opacity, kDotsPerInch, [&](QPainter& painter) {
      // The clip lies on the page, but the picture is painted in the drawing's units, so the clip
      // goes back into those.
      if (isCut) painter.setClipPath(m_toPage.inverted().map(*m_clip));
      painter.drawImage(box, image, part);
    });
    if (!picture.picture.isNull()) AddPicture(picture.picture, picture.box);
  }

  void drawTextItem(const QPointF& at, const QTextItem& item) override {
    if (IsClippedAway() || item.text().trimmed().isEmpty()) return;
    if (IsFull() || !m_budget.TakeText(item.text().size())) return LeaveOutRest();
    // Subtracting the mapped origin leaves out the shift, so right and down hold only turn and
    // scale. The length of down scales the font, the direction of right gives the angle: if right
    // is (0, 1), it is 90 degrees.
    const QPointF origin = m_toPage.map(QPointF());
    const QPointF right = m_toPage.map(QPointF(1, 0)) - origin, down = m_toPage.map(QPointF(0, 1)) - origin;
    const QFont font = item.font();
    // Only bold faces that don't say so are asked for by the name of their style.
    const bool isBold = font.bold() || !font.styleName().isEmpty();
    constexpr double kDegrees = 180 / 3.14159265358979323846;
    m_words.push_back(
        {.text = item.text(),
         .font = {font.family(), static_cast<float>(font.pixelSize() * std::hypot(down.x(), down.y())),
                  isBold, font.italic(), font.underline(), font.strikeOut()},
         .color = FromQColor(m_pen.color()),
         .at = m_toPage.map(at),
         .angle = std::atan2(right.y(), right.x()) * kDegrees});
  }

  // Lines of words that follow one another may be one text.
  void EndWords() { m_texts.Add(std::exchange(m_words, {}), m_objects.size()); }

  // Moves everything out, so it can be called only once. The texts go first, as placing them may
  // still add notes.
  ReadDrawing Finish() {
    EndWords();
    DrawnObjects objects = std::move(m_texts).PutAmong(std::move(m_objects), m_notes);
    return {.objects = std::move(objects), .notes = std::move(m_notes)};
  }

protected:
  // The clip is looked at whenever something is drawn, so a change needs no work here.
  void ClipChanged() override {}

private:
  void Add(std::unique_ptr<CDiagramObject> object) {
    if (IsFull()) return LeaveOutRest();
    m_objects.push_back(std::move(object));
  }
  bool IsFull() const { return m_objects.size() + m_texts.Count() + m_words.size() >= kMostObjects; }
  void LeaveOutRest() {
    // One note will do, however much follows.
    if (m_notes.LeftOut().isEmpty()) m_notes.LeaveOut(DrawingPart::Rest);
  }

  void AddFigure(const QPainterPath& path, bool hasPen, bool hasBrush) {
    std::unique_ptr<CDiagramObject> figure = MakePlainShape(path, m_size);
    if (!figure) figure = MakeCurve(VectorPath::FromPainterPath(path));
    if (!figure) return;
    figure->m_noOutline = !hasPen;
    if (hasPen) {
      // One width has to serve for both directions, so it grows with the root of the area: scales
      // of 2 and 8 give 4.
      const double scale = std::sqrt(std::abs(m_toPage.determinant()));
      figure->m_outlineWidth = static_cast<float>(m_pen.widthF() * scale);
      figure->m_outlineColor = FromQColor(m_pen.color());
      figure->m_dashStyle = DashStyleOf(m_pen.style());
    }
    figure->m_fillOn = hasBrush;
    figure->m_windingFill = hasBrush && path.fillRule() == Qt::WindingFill;
    if (hasBrush && (IsHatched(m_brush) || m_brush.style() == Qt::TexturePattern))
      FillWithTile(*figure);
    else if (hasBrush)
      Fill(*figure);
    Add(std::move(figure));
  }

  void Fill(CDiagramObject& figure) const {
    figure.m_fillKind = FillKind::Solid;
    // Stays in force for gradients other than linear ones, which come as a solid area.
    const QColor color = m_brush.color();
    figure.m_fillColor = FromQColor(color);
    figure.m_fillAlpha = static_cast<std::uint8_t>(color.alpha());
    if (const QGradient* gradient = m_brush.gradient();
        gradient && gradient->type() == QGradient::LinearGradient)
      FillWithGradient(figure, static_cast<const QLinearGradient&>(*gradient));
  }

  // Tiles lie from the drawing's corner on.
  void FillWithTile(CDiagramObject& figure) {
    // Figures with an equal brush share one picture file. At first m_tiled is an empty brush,
    // which equals no pattern, so the tile is made before it is used.
    if (m_tiled != m_brush) {
      const Tile tile = TileOf(m_brush);
      m_tile = MakePictureFile(tile.picture, QStringLiteral("Pattern"));
      m_fineness = tile.fineness;
      m_tiled = m_brush;
    }
    figure.m_fillKind = FillKind::Texture;
    figure.m_textureFile = m_tile;
    const auto scaleOf = [&](double x, double y) {
      return static_cast<float>(std::hypot(x, y) / m_fineness);
    };
    // Kept above zero because the offsets below are divided by it. A hatch at scale 2 has 2 / 4 =
    // 0.5 units to a pixel.
    figure.m_textureScaleX = std::max(scaleOf(m_toPage.m11(), m_toPage.m12()), 0.001f);
    figure.m_textureScaleY = std::max(scaleOf(m_toPage.m21(), m_toPage.m22()), 0.001f);
    const PointF way =
        figure.Origin() - PointF(static_cast<float>(m_toPage.dx()), static_cast<float>(m_toPage.dy()));
    // The way from the drawing's corner, in pixels of the tile: 30 units at 0.5 a pixel are 60.
    // This lets the pattern run on from one figure to the next.
    figure.m_textureOffsetX = qRound(way.x / figure.m_textureScaleX);
    figure.m_textureOffsetY = qRound(way.y / figure.m_textureScaleY);
  }

  static void FillWithGradient(CDiagramObject& figure, const QLinearGradient& gradient) {
    const QPointF way = gradient.finalStop() - gradient.start();
    figure.m_fillKind = FillKind::LinearGradient;
    // Only two directions are kept: a way of (10, 30) gives 90, one of (30, 30) gives 0.
    figure.m_gradientAngle = std::abs(way.y()) > std::abs(way.x()) ? 90 : 0;
    // Stops in between fall away. Qt gives black and white where none were set, so first and last
    // exist.
    figure.m_secondColor = FromQColor(gradient.stops().first().second);
    figure.m_fillColor = FromQColor(gradient.stops().last().second);
  }

  void AddPicture(const QImage& picture, const QRectF& box) {
    auto image = std::make_unique<CImageObject>();
    image->Take(MakePictureFile(picture, QStringLiteral("Picture")));
    // Rounds the edges, not the size, so that pictures side by side still meet: one from 10.4 to
    // 20.6 covers 10 to 21, and its neighbour starts at 21.
    const QRect frame(
        QPoint(qRound(box.left()), qRound(box.top())),
        QSize(qRound(box.right()) - qRound(box.left()), qRound(box.bottom()) - qRound(box.top())));
    // Adds the width to the left edge, as QRect::right() is one less than that. Very thin pictures
    // still get 1 unit.
    image->m_rect = {frame.left(), frame.top(), frame.left() + std::max(frame.width(), 1),
                     frame.top() + std::max(frame.height(), 1)};
    image->m_fillAlpha = static_cast<std::uint8_t>(std::lround(m_opacity * 255));
    Add(std::move(image));
  }

  DrawingBudget m_budget;
  std::vector<DrawnLine> m_words;
  DrawnTexts m_texts;
  // The last brush that came as a picture, which many figures may share.
  QBrush m_tiled;
  // This and the fineness belong to m_tiled and change together with it.
  PictureFile m_tile;
  double m_fineness = 1;
};

class ObjectDevice final : public RecordingDevice {
public:
  QPaintEngine* paintEngine() const override { return &m_engine; }
  // Mutable because paintEngine is const but has to hand out an engine that can be changed.
  mutable ObjectRecorder m_engine;
};

ReadDrawing Read(const Metafile& drawing, const QRectF& frame) {
  ObjectDevice device;
  // Has to be set before painting, as each figure is made with it.
  device.m_engine.m_size = frame.size();
  {
    // The painter ends with this block, before the engine's results are moved out.
    QPainter painter(&device);
    drawing.Paint(painter, frame);
  }
  return device.m_engine.Finish();
}

}  // namespace

ReadDrawing ReadMetafile(const QByteArray& file, QSizeF page) {
  QString reason;
  const Metafile drawing = Metafile::Read(file, &reason);
  if (drawing.IsNull()) return {.error = reason};
  const QSizeF own = drawing.Size();
  DrawingNotes notes;
  const QSizeF size = own * ScaleOnPage(own, 1, page, notes);
  // Puts it in the middle: 400 by 300 on a page of 800 by 600 starts at (200, 150).
  const QPointF corner((page.width() - size.width()) / 2, (page.height() - size.height()) / 2);
  ReadDrawing read = Read(drawing, QRectF(corner, size));
  // The engine has notes of its own, so those on the scale are added afterwards.
  read.notes.Add(notes);
  return read;
}

// Fills the frame as given, without fitting it to a page, so no notes on scale arise.
ReadDrawing BreakMetafile(const QByteArray& file, const QRectF& frame) {
  QString reason;
  const Metafile drawing = Metafile::Read(file, &reason);
  return drawing.IsNull() ? ReadDrawing{.error = reason} : Read(drawing, frame);
}
