/*
 * Shows one generated photo as image objects under many settings: turns and flips, frames and
 * borders, torn edges and pixel edits. Image does the common work for a cell, while Edited and
 * Torn wrap it with a particular sort of change. The photo is painted and saved once, when the
 * first cell is made, and is taken from its file at each drawing. A new object is made for each
 * drawing as well, so edits never build up from one to the next.
 */
#include <QDir>

#include "Sheet.h"
#include "document/PageState.h"
#include "objects/base/WarpHandles.h"
#include "objects/image/ImageObject.h"

namespace {

// A landscape that shows which way up it is and where its corners are.
QString MakePhoto() {
  // Sun, hills and corner mark are all placed off centre, so a turned picture can be told from a
  // mirrored one.
  QImage photo(600, 400, QImage::Format_RGB32);
  QPainter painter(&photo);
  painter.setRenderHint(QPainter::Antialiasing);
  // The gradient ends at 260 of the 400 rows; below that Qt carries on with the last colour,
  // mostly behind the hills.
  QLinearGradient sky(0, 0, 0, 260);
  sky.setColorAt(0, QColor(70, 130, 210));
  sky.setColorAt(1, QColor(250, 220, 170));
  painter.fillRect(photo.rect(), sky);
  painter.setPen(Qt::NoPen);
  painter.setBrush(QColor(255, 240, 120));
  painter.drawEllipse(420, 50, 90, 90);
  painter.setBrush(QColor(60, 110, 70));
  painter.drawPolygon(
      QPolygonF{{0, 400}, {0, 280}, {160, 160}, {330, 300}, {480, 220}, {600, 320}, {600, 400}});
  // Marks the top left corner. The pen is centred on the edge, so 6 of its 12 pixels fall inside
  // the picture.
  painter.setPen(QPen(Qt::red, 12));
  painter.drawLine(0, 0, 60, 0);
  painter.drawLine(0, 0, 0, 60);
  // The painter has to let go of the image before the image is saved.
  painter.end();
  // The name is fixed, so a later run writes over the same file and does not leave more of them
  // behind.
  const QString path = QDir::temp().filePath(QStringLiteral("sheet_photo.bmp"));
  photo.save(path);
  return path;
}

SheetCell Image(const QString& label, const std::function<void(CImageObject&)>& change) {
  // Being static, the photo is painted on the first call only and is shared by all cells. The cell
  // function uses it directly and needs no copy.
  static const QString photo = MakePhoto();
  return {label, [=](Canvas& canvas, const RectF& box) {
            CImageObject image;
            image.Take(PictureFile::At(photo));
            image.m_rect = Truncate(box.Inflated(-15, -10));
            // Values are corrected twice. The first time gives the change a settled object to
            // start from, which matters where it moves corner handles by an offset; the second
            // takes in whatever the change has set.
            image.CorrectValues();
            change(image);
            image.CorrectValues();
            image.Draw(canvas, PageState());
          }};
}

SheetCell Edited(const QString& label, const std::vector<PixelEdit>& edits) {
  // The list of edits is copied into the function, since the caller's temporary is gone by the
  // time the cell is drawn. The edits are applied in the order of the list.
  return Image(label, [=](CImageObject& image) {
    for (const PixelEdit& edit : edits) image.EditPixels(edit);
  });
}

SheetCell Torn(TornEdge edge) {
  // The label shows the number of the enum value, so it changes if TornEdge is reordered.
  return Image(QStringLiteral("torn %1").arg(static_cast<int>(edge)), [=](CImageObject& image) {
    image.m_tornEdgeOn = true;
    image.m_tornEdge = edge;
    image.m_tornEdgeDepth = 10;
  });
}

Sheet Build() {
  using K = PixelEditKind;
  // Four rows, by theme: position and opacity, frames and corners, torn edges, pixel edits. They
  // have 8, 8, 6 and 9 cells, so the rows differ in length. No cell size is given here, which
  // leaves it to the defaults of Sheet.
  return {{{Image("plain", [](CImageObject&) {}),
            Image("turned", [](CImageObject& image) { image.m_rotation = 20; }),
            Image("right", [](CImageObject& image) { image.RotateQuarterTurn(90); }),
            Image("left", [](CImageObject& image) { image.RotateQuarterTurn(-90); }),
            Image("mirrored", [](CImageObject& image) { image.FlipHorizontally(); }),
            Image("flipped", [](CImageObject& image) { image.FlipVertically(); }),
            Image("half clear", [](CImageObject& image) { image.m_fillAlpha = 128; }),
            Image("gone", [](CImageObject& image) { image.LoadImageFile("C:\\photos\\gone.jpg"); })},
           {Image("ellipse", [](CImageObject& image) { image.m_frameShape = FrameShape::Ellipse; }),
            Image("round", [](CImageObject& image) { image.m_frameShape = FrameShape::RoundRectangle; }),
            Image("feather",
                  [](CImageObject& image) {
                    image.m_frameShape = FrameShape::Ellipse;
                    // The fade is combined with an ellipse, so that it has to follow a curved
                    // frame and not just straight sides.
                    image.m_edgeFadeWidth = 20;
                  }),
            Image("line",
                  [](CImageObject& image) {
                    image.m_borderStyle = BorderStyle::Line;
                    image.m_outlineWidth = 4;
                    image.m_outlineColor = 0x2040C0;
                  }),
            Image("mat, shadow",
                  [](CImageObject& image) {
                    image.m_borderStyle = BorderStyle::Mat;
                    image.m_outlineWidth = 5;
                    image.m_imageShadowOn = true;
                    image.m_imageShadowSize = 8;
                    image.m_shadowAlpha = 30;
                  }),
            Image("shadow",
                  [](CImageObject& image) {
                    image.m_frameShape = FrameShape::Ellipse;
                    image.m_imageShadowOn = true;
                    image.m_imageShadowSize = 8;
                    image.m_imageShadowDirection = 1;
                    image.m_shadowAlpha = 20;
                  }),
            Image("corners",
                  [](CImageObject& image) {
                    image.m_cornerMode = CornerMode::Perspective;
                    // Handles 0 and 2 move by different amounts, so the outline is no longer a
                    // parallelogram and needs the perspective mode. The offsets build on the
                    // handles as Image has left them.
                    image.m_cornerHandles[0] += PointF{10, 12};
                    image.m_cornerHandles[2] += PointF{5, -10};
                    image.m_borderStyle = BorderStyle::Line;
                    image.m_outlineWidth = 1;
                  }),
            Image("skew",
                  [](CImageObject& image) {
                    image.m_cornerMode = CornerMode::Skew;
                    // The target is a position and not an offset: the present place of the handle
                    // plus 55 to the right. The flip comes afterwards, so it has to mirror a
                    // picture that is already skewed.
                    MoveCornerHandle(image, 0, image.m_cornerHandles[0] + PointF{55, 0});
                    image.FlipHorizontally();
                  })},
           {Torn(TornEdge::AllSides), Torn(TornEdge::Right), Torn(TornEdge::Top),
            Torn(TornEdge::SlantedRight), Torn(TornEdge::Bottom), Torn(TornEdge::Left)},
           {Edited("brighter", {{K::Brightness, {40, 0}}}), Edited("contrast", {{K::Brightness, {0, 50}}}),
            Edited("saturated", {{K::Saturation, {75}}}), Edited("pale", {{K::Saturation, {-75}}}),
            Edited("balance", {{K::Balance, {1.6f, 1, 0.6f}}}), Edited("grey", {{K::Grey}}),
            Edited("faded edges", {{K::FadeEdges, {1, 1, 1, 1, 100, 2}}}),
            Edited("circle", {{K::FadeCircle}}), Edited("bevel", {{K::Bevel}})}}};
}

const SheetEntry entry("images", Build);

}  // namespace
