/*
 * Puts the framing, fading, colouring and resampling of images into dialogs. Except for
 * resampling, each dialog hands EditImagesLive a plain struct of values, a form of fields bound to
 * its members, a load function that reads an image into the struct and a take function that writes
 * the struct into an image. Resampling goes through EditInDialog instead and touches the images
 * only after it is confirmed. The structs are filled by position, so the order of their members
 * must match the load functions and the start values.
 */
#include "dialogs/image/ImageDialogs.h"

#include <QObject>

#include "dialogs/image/LiveImageForm.h"
#include "document/editing/Editing.h"
#include "document/editing/Placing.h"
#include "objects/image/ImageFraming.h"
#include "objects/image/PictureFrames.h"
#include "panes/ColorBalance.h"
#include "platform/ToolkitGeometry.h"

void ShowImageColorBalanceDlg(Workspace& workspace) {
  // A colour balance has no state of being off, so this reports true for any image, unlike the
  // loaders further down that return false when their effect is missing.
  const auto load = [](const CImageObject& image, ColorBalance& values) {
    values = ColorBalance::Of(image);
    return true;
  };
  const auto take = [](CImageObject& image, const ColorBalance& values) { values.ApplyTo(image); };
  EditImagesLive<ColorBalance>(workspace, {.title = QObject::tr("Image Color Balance"),
                                           .fields = ColorBalanceFields(),
                                           .load = load,
                                           .take = take,
                                           .follow = ColorBalance::Follow});
}

// --- Fades ---

namespace {

// LoadEdgeFade and the start values of the dialog fill this by position; a member that is moved or
// added needs both changed.
struct EdgeFadeValues {
  int width;
  int curve;
  FrameShape shape;
  bool left, top, right, bottom;
};

bool LoadEdgeFade(const CImageObject& image, EdgeFadeValues& values) {
  // The shape is independent of the fade, so it is stored before the early return: an image
  // without a fade still hands over its own shape.
  values.shape = image.m_frameShape;
  if (image.m_edgeFadeWidth == 0) return false;
  const auto& [left, top, right, bottom] = image.m_fadedSides;
  // This replaces the whole struct, so the shape that was just stored is passed back in. The sides
  // are kept as numbers in the image and become yes or no here.
  values = {image.m_edgeFadeWidth,
            image.m_edgeFadeCurve,
            values.shape,
            left != 0,
            top != 0,
            right != 0,
            bottom != 0};
  return true;
}

void TakeEdgeFade(CImageObject& image, const EdgeFadeValues& values) {
  // FadeEdges takes no arguments and can work only from what the image holds, so sides, width,
  // curve and shape are set before it is called.
  image.m_fadedSides = {values.left, values.top, values.right, values.bottom};
  image.m_edgeFadeWidth = values.width;
  image.m_edgeFadeCurve = values.curve;
  // In a mixed selection, images that aren't photos keep the shape they have. The dialog likewise
  // offers the shapes only when the shown image is a photo.
  if (image.IsPhoto()) SetShape(image, values.shape);
  image.FadeEdges();
}

// One shape takes the place of the other.
template <FrameShape shape>
Field<EdgeFadeValues> ShapeCheck(int id, const char* label) {
  using V = EdgeFadeValues;
  // The shape is no plain yes or no, so only the id and label of this check box are used as made;
  // reading and writing are replaced below.
  Field<V> check = Fields<V>::Check<&V::shape>(id, label);
  check.get = [](const void* values) { return QVariant(static_cast<const V*>(values)->shape == shape); };
  check.set = [](void* values, const QVariant& isOn) {
    FrameShape& own = static_cast<V*>(values)->shape;
    // Ticking one shape overwrites the other, whose box then reads as off. Clearing a box goes
    // back to Plain only if its own shape is the current one: with Ellipse set, a false for
    // RoundRectangle changes nothing.
    if (isOn.toBool())
      own = shape;
    else if (own == shape)
      own = FrameShape::Plain;
  };
  return check;
}

// Centre and radius are whole page units, not pixels. While isWholeImage is set they count only
// for display, as TakeInnerFade works them out anew for each image.
struct InnerFadeValues {
  int centreX = 0;
  int centreY = 0;
  int radius = 0;
  int curve = 2;
  bool isWholeImage = true;
};

// The lower limit of 1 keeps the division in LoadWholeImage from meeting zero, and treats an image
// with less than one pixel per page unit as if it had one.
float UnitOf(const CImageObject& image) { return std::max(image.PixelsPerPageUnit(), 1.0f); }

// Each image has a middle of its own.
bool LoadWholeImage(const CImageObject& image, InnerFadeValues& values) {
  // An image of 800 by 600 pixels at 2 pixels per unit measures 400 by 300 units: its centre is
  // 200, 150 and its radius 250, half the diagonal, so that the circle reaches the corners. The
  // radius stays at least 1, the least its field accepts.
  const PointF size = ToFloat(image.PixelSize()) * (1 / UnitOf(image));
  values.centreX = Truncate(size.x / 2);
  values.centreY = Truncate(size.y / 2);
  values.radius = std::max(1, Truncate(std::hypot(size.x, size.y) / 2));
  return false;
}

// The values come as a copy, since the whole-image case overwrites centre and radius with those of
// this one image; they must not carry over to the next.
void TakeInnerFade(CImageObject& image, InnerFadeValues values) {
  if (values.isWholeImage) LoadWholeImage(image, values);
  // Turns page units back into pixels with the same factor that LoadWholeImage divided by: a
  // radius of 250 units at 2 pixels per unit becomes 500.
  const auto pixels = [unit = UnitOf(image)](int length) {
    return std::round(static_cast<float>(length) * unit);
  };
  // The edit carries bare floats, told apart by position: centre X, centre Y, radius, intensity.
  // The intensity is a step from 1 to 4 and isn't scaled.
  image.EditPixels({PixelEditKind::FadeInner,
                    {pixels(values.centreX), pixels(values.centreY), pixels(values.radius),
                     static_cast<float>(values.curve)}});
}

}  // namespace

void ShowImageEdgeFadeDlg(Workspace& workspace) {
  using V = EdgeFadeValues;
  using F = Fields<V>;
  // The result is dereferenced at once, so an image has to be there before this dialog is opened.
  const CImageObject& image = *ShownImage(workspace.ActivePage());
  std::vector<Field<V>> fields{F::Number<&V::width>(1133, "Depth:", 0, 300).Unit(" (Pixels)"),
                               F::Number<&V::curve>(1403, "Intensity:", 1, 4),
                               F::Check<&V::left>(1136, "Left Edge"),
                               F::Check<&V::top>(1390, "Top Edge"),
                               F::Check<&V::right>(1391, "Right Edge"),
                               F::Check<&V::bottom>(1392, "Bottom Edge")};
  // TakeEdgeFade makes the same distinction; both have to agree on which images can have a shape.
  if (image.IsPhoto()) {
    fields.push_back(ShapeCheck<FrameShape::RoundRectangle>(1393, "Show Image in Round Rectangle"));
    fields.push_back(ShapeCheck<FrameShape::Ellipse>(1394, "Show Image in Oval"));
  }
  // Without a fade yet, it shows what one looks like.
  const int width = std::min(60, std::min(image.m_rect.Width(), image.m_rect.Height()) / 4);
  // The suggested depth is a quarter of the shorter side, but at most 60: an image of 400 by 120
  // starts at 30, one of 400 by 300 at 60.
  EditImagesLive<V>(workspace,
                    {.title = QObject::tr("Fade Edge"),
                     .fields = std::move(fields),
                     .start = {width, image.m_edgeFadeCurve, image.m_frameShape, true, true, true, true},
                     .load = LoadEdgeFade,
                     .take = TakeEdgeFade});
}

void ShowInnerFadeDlg(Workspace& workspace) {
  using V = InnerFadeValues;
  using F = Fields<V>;
  constexpr int kWholeImage = 1136, kIntensity = 1117;
  // Keeps the check box and the numbers in step. Ticking it brings back the centre and radius of
  // the shown image; typing a centre or radius clears it, so that the typed circle then goes to
  // each image. The intensity belongs to both cases and leaves the box alone.
  const auto follow = [&image = *ShownImage(workspace.ActivePage())](int id, V& values) {
    if (id == kWholeImage && values.isWholeImage) LoadWholeImage(image, values);
    if (id != kWholeImage && id != kIntensity) values.isWholeImage = false;
  };
  EditImagesLive<V>(workspace, {.title = QObject::tr("Circular Inner Fade"),
                                .fields = {F::Heading("Circle parameters"),
                                           F::Check<&V::isWholeImage>(kWholeImage, "Image center and Radius"),
                                           F::Number<&V::centreX>(1978, "Center X:", 0, 30'000),
                                           F::Number<&V::centreY>(1979, "Center Y:", 0, 30'000),
                                           F::Number<&V::radius>(1873, "Radius", 1, 30'000),
                                           F::Slider<&V::curve>(kIntensity, "Intensity", 1, 4)},
                                .load = LoadWholeImage,
                                .take = TakeInnerFade,
                                .follow = follow});
}

// --- Border, frame, shadow and torn edge ---

namespace {

struct BorderValues {
  BorderStyle style;
  float width;
  ColorRef color;
};

bool LoadBorder(const CImageObject& image, BorderValues& values) {
  // The values stay untouched when there is no border.
  if (image.m_borderStyle == BorderStyle::None) return false;
  values = {image.m_borderStyle, image.m_outlineWidth, image.m_outlineColor};
  return true;
}

void TakeBorder(CImageObject& image, const BorderValues& values) {
  // Width 0 means no border, whichever style is chosen, and LoadBorder then reports none. Width
  // and colour are stored all the same.
  image.m_borderStyle = values.width > 0 ? values.style : BorderStyle::None;
  image.m_outlineWidth = values.width;
  image.m_outlineColor = values.color;
}

// What the image looks like with that border, its picture in magenta.
void PaintBorder(QPainter& painter, const QRectF& box, const BorderValues& values) {
  const QColor color = ToQColor(values.color, 255), picture(255, 0, 255);
  const double width = values.width;
  // The picture lies one pixel further in than the border is wide. In a box of 160 by 110, a width
  // of 10 leaves 138 by 88 for it, and the widest border of 20 still leaves 118 by 68.
  const QRectF inner = box.adjusted(width + 1, width + 1, -width - 1, -width - 1);
  const bool isMat = values.style == BorderStyle::Mat;
  painter.fillRect(box, color);
  // A mat keeps only a rim of one pixel in the border's colour and is white inside it; the other
  // style keeps the colour over the whole band. The picture is painted last, over both.
  if (isMat) painter.fillRect(box.adjusted(1, 1, -1, -1), Qt::white);
  painter.fillRect(inner, picture);
}

struct ShadowValues {
  ColorRef color;
  int size;
  int darkness;
  int direction;
};

bool LoadShadow(const CImageObject& image, ShadowValues& values) {
  if (!image.m_imageShadowOn) return false;
  values = {image.m_shadowColor, image.m_imageShadowSize, image.m_shadowAlpha, image.m_imageShadowDirection};
  return true;
}

void TakeShadow(CImageObject& image, const ShadowValues& values) {
  // Size 0 switches the shadow off, while its other settings are still stored.
  image.m_imageShadowOn = values.size > 0;
  image.m_imageShadowSize = values.size;
  image.m_imageShadowDirection = values.direction;
  image.m_shadowColor = values.color;
  // The slider runs from 0 to 255, so the darkness fits the byte without loss.
  image.m_shadowAlpha = static_cast<std::uint8_t>(values.darkness);
}

void PaintShadow(QPainter& painter, const QRectF& box, const ShadowValues& values) {
  // Indexed by direction, with y growing downwards: 0 falls to the lower right, 1 lower left, 2
  // upper left, 3 upper right. Direction 4 spreads to all sides and is handled by growing the
  // sheet instead of moving it.
  constexpr QPointF kWays[] = {{4, 4}, {-4, 4}, {-4, -4}, {4, -4}, {0, 0}};
  // The margin of 8 leaves room for a shadow that is moved by 4 or grown by 3. The sheet is
  // painted after the shadow and covers the rest of it.
  const QRectF sheet = box.adjusted(8, 8, -8, -8);
  const QRectF shadow = values.direction == 4 ? sheet.adjusted(-3, -3, 3, 3)
                                              : sheet.translated(kWays[std::clamp(values.direction, 0, 4)]);
  painter.fillRect(shadow, QColor(140, 140, 140));
  painter.fillRect(sheet, QColor(120, 170, 220));
}

struct TornValues {
  TornEdge edge;
  int depth;
};

bool LoadTornEdge(const CImageObject& image, TornValues& values) {
  if (!image.m_tornEdgeOn) return false;
  values = {image.m_tornEdge, image.m_tornEdgeDepth};
  return true;
}

void TakeTornEdge(CImageObject& image, const TornValues& values) {
  // Taking the values switches the edge on at any size, 0 included; the size isn't a switch here
  // as it is for border and shadow.
  image.m_tornEdgeOn = true;
  image.m_tornEdge = values.edge;
  image.m_tornEdgeDepth = values.depth;
}

void PaintTornEdge(QPainter& painter, const QRectF& box, const TornValues& values) {
  // The samples are there to choose the sides, so they are drawn with a fixed depth and don't
  // follow the size that is typed.
  constexpr int kDepth = 8;
  const RectF sheet = ToRectF(box.adjusted(3, 3, -3, -3));
  const VectorPath outline = values.edge == TornEdge::AllSides
                                 ? BuildTornOutline(sheet, 1)
                                 : BuildTornSideOutline(sheet, values.edge, kDepth, 1);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.fillPath(outline.ToPainterPath(), QColor(120, 170, 220));
}

// One past the last frame: real frames are numbered from 0 to kFrameCount - 1, so this can't be
// mistaken for one.
constexpr int kNoFrame = kFrameCount;

struct FrameValues {
  int frame = 0;
};

bool LoadFrame(const CImageObject& image, FrameValues& values) {
  const PixelEdit* frame = OuterFrameOf(image);
  // The frame's number is the first value of the pixel edit, kept as a float. The clamp ends
  // before kNoFrame, so an image that has a frame is never loaded as having none.
  if (frame) values.frame = std::clamp(Truncate(frame->values.front()), 0, kFrameCount - 1);
  return frame;
}

void TakeFrame(CImageObject& image, const FrameValues& values) {
  if (values.frame == kNoFrame)
    RemoveOuterFrame(image);
  else
    image.AddFrame(values.frame);
}

void PaintFrame(QPainter& painter, const QRectF& box, const FrameValues& values) {
  // The picture starts 20 smaller than the box in both directions to leave a margin around it.
  QImage picture(box.size().toSize() - QSize(20, 20), QImage::Format_ARGB32);
  picture.fill(QColor(215, 225, 235));
  if (values.frame != kNoFrame) ApplyFrame(picture, FrameTile(values.frame, 10));
  // The place is worked out after ApplyFrame from the size the picture has by then, so it stays
  // centred even if the frame changed that size.
  painter.drawImage(box.center() - QRectF(picture.rect()).center(), picture);
}

}  // namespace

void ShowImageBorderDlg(Workspace& workspace) {
  using V = BorderValues;
  using F = Fields<V>;
  EditImagesLive<V>(workspace,
                    {.title = QObject::tr("Add Border"),
                     .fields = {F::Number<&V::width>(1010, "Border Width:", 0, 20),
                                F::Colour<&V::color>(1008, "Border Color:"),
                                F::Radio<&V::style>("", 2,
                                                    {{"Style 1", static_cast<int>(BorderStyle::Mat), 1111},
                                                     {"Style 2", static_cast<int>(BorderStyle::Line), 1112}}),
                                F::Preview(999, {160, 110}, PaintBorder)},
                     .canTake = CanBeFramed,
                     .start = {BorderStyle::Mat, 10, MakeColorRef(128, 128, 128)},
                     .load = LoadBorder,
                     .take = TakeBorder});
}

void ShowImageFrameDlg(Workspace& workspace) {
  constexpr int kFirstButton = 1096;
  using V = FrameValues;
  std::vector<FormOption> frames;
  // The first two samples have ids of their own and the rest count up from kFirstButton: frame 2
  // gets 1096, frame 3 gets 1097. "No frame" carries the count on, one after the last frame.
  for (int i = 0; i < kFrameCount; ++i)
    frames.push_back({"", i, i == 0 ? 1008 : i == 1 ? 1004 : kFirstButton + i - 2});
  frames.push_back({"No frame", kNoFrame, kFirstButton + kNoFrame - 2});
  EditImagesLive<V>(
      workspace,
      {.title = QObject::tr("Photo Frame Materials"),
       .fields = {Fields<V>::Samples<&V::frame>("Select a frame:", 6, {64, 52}, frames, PaintFrame)},
       .load = LoadFrame,
       .take = TakeFrame});
}

void ShowImageShadowDlg(Workspace& workspace) {
  using V = ShadowValues;
  using F = Fields<V>;
  // The samples are listed as upper left, upper right, lower right, lower left and all round,
  // hence the directions 2, 3, 0, 1, 4. The start values are colour 0, size 8, darkness 20 and a
  // shadow to the lower right.
  EditImagesLive<V>(
      workspace, {.title = QObject::tr("Image Shadow"),
                  .fields = {F::Number<&V::size>(1595, "Shadow Size:", 0, 50).Unit(" (Pixels)"),
                             F::Slider<&V::darkness>(1120, "Darkness:", 0, 255),
                             F::Colour<&V::color>(1010, "Shadow Color:"),
                             F::Samples<&V::direction>(
                                 "", 5, {48, 48},
                                 {{"", 2, 1603}, {"", 3, 1604}, {"", 0, 1605}, {"", 1, 1606}, {"", 4, 1621}},
                                 PaintShadow)},
                  .canTake = HasPixels,
                  .start = {0, 8, 20, 0},
                  .load = LoadShadow,
                  .take = TakeShadow});
}

void ShowTornEdgeDlg(Workspace& workspace) {
  using V = TornValues;
  using F = Fields<V>;
  // The samples give the sides as plain numbers of TornEdge, so they depend on the values of that
  // enum. The starting size comes from the shown image even if its torn edge is off.
  EditImagesLive<V>(
      workspace,
      {.title = QObject::tr("Torn Edge"),
       .fields =
           {F::Samples<&V::edge>(
                "", 3, {72, 56},
                {{"", 1, 1623}, {"", 2, 1624}, {"", 4, 1625}, {"", 5, 1626}, {"", 6, 1627}, {"", 3, 1628}},
                PaintTornEdge),
            F::Number<&V::depth>(1134, "Size:", 0, 20).Unit(" (Pixels)")},
       .canTake = CanBeFramed,
       .start = {TornEdge::AllSides, ShownImage(workspace.ActivePage(), CanBeFramed)->m_tornEdgeDepth},
       .load = LoadTornEdge,
       .take = TakeTornEdge});
}

// --- Another number of pixels ---

namespace {

// The radio buttons store these numbers.
enum class SizeUnit { Percentage = 1, Pixels = 2 };

// Both numbers are percentages or pixels, depending on the unit.
struct SizeValues {
  int horizontal = 0;
  int vertical = 0;
  SizeUnit unit = SizeUnit::Pixels;
};

constexpr int kVertical = 1021, kHorizontal = 1024, kLargest = 10'000;

// What a picture of that size gets: the side that was typed last counts, and the other follows in proportion.
Point Resampled(Point size, const SizeValues& values, int typed) {
  // Rounds down, but never to nothing: 1 percent of 50 pixels gives 1.
  const auto share = [](int length, int percent) {
    return std::max(1, Truncate(double(length) * percent / 100));
  };
  // Anything else that changed last, such as the unit or nothing at all, leaves the picture at its
  // size. Follow shows that as 100 percent or as the picture's own pixels.
  if (typed != kHorizontal && typed != kVertical) return size;
  // With pixels, 200 typed as the horizontal of a 400 by 300 picture gives 200 by 150. The side
  // that follows can pass the limit: 10,000 typed as the vertical asks for 13,333 across, which is
  // why the result is still shrunk at the end. Neither side of the given size may be 0, as each
  // serves as a divisor.
  if (values.unit == SizeUnit::Percentage)
    size = {share(size.x, values.horizontal), share(size.y, values.vertical)};
  else if (typed == kHorizontal)
    size = {values.horizontal, std::max(1, qRound(double(values.horizontal) * size.y / size.x))};
  else
    size = {std::max(1, qRound(double(values.vertical) * size.x / size.y)), values.vertical};
  return ShrunkInto(size, {kLargest, kLargest});
}

// Rewrites the fields after each change. Percentages are kept equal, and switching to them starts
// at 100.
void Follow(SizeValues& values, int changed, Point size) {
  const bool isPercentage = values.unit == SizeUnit::Percentage;
  if (isPercentage && changed == kHorizontal) {
    values.vertical = values.horizontal;
  } else if (isPercentage) {
    values.horizontal = values.vertical = changed == kVertical ? values.vertical : 100;
  } else {
    // Both fields are set, the typed one too, because the limit may have made it smaller. After a
    // switch to pixels no side counts as typed, so the picture's own size appears.
    const Point now = Resampled(size, values, changed);
    values.horizontal = now.x;
    values.vertical = now.y;
  }
}

// HasPixels has to come first, since the cast relies on it. An empty size stands for a picture
// that couldn't be read and would lead to a division by zero in Resampled.
bool IsReadable(const CDiagramObject& object) {
  return HasPixels(object) && static_cast<const CImageObject&>(object).PixelSize() != Point{};
}

}  // namespace

void ShowResizePhotoDlg(Workspace& workspace) {
  using V = SizeValues;
  using F = Fields<V>;
  Page& page = workspace.ActivePage();
  const CImageObject* shown = ShownImage(page, IsReadable);
  if (!shown) return workspace.Tell(QObject::tr("The picture's file can't be read."));
  const Point size = shown->PixelSize();
  V values{size.x, size.y};
  // Stays 0, the id of neither side, until a field changes; confirming without a change then
  // resamples to the same size.
  int typed = 0;
  const bool isConfirmed =
      EditInDialog<V>(workspace.Window(), QObject::tr("Resample Image"),
                      {F::Heading("Resample by"),
                       F::Radio<&V::unit>("", 2,
                                          {{"Percentage", static_cast<int>(SizeUnit::Percentage), 1015},
                                           {"Pixels", static_cast<int>(SizeUnit::Pixels), 1023}}),
                       F::Number<&V::horizontal>(kHorizontal, "Horizontal:", 1, kLargest),
                       F::Number<&V::vertical>(kVertical, "Vertical:", 1, kLargest)},
                      values,
                      {.follow =
                           [&](int id, V& now) {
                             // Remembered beyond the dialog, as the final resampling needs to know
                             // which side leads.
                             typed = id;
                             Follow(now, id, size);
                           },
                       .firstField = kHorizontal});
  if (!isConfirmed) return;
  // Each image is worked out from its own size. With 200 typed as the horizontal, one of 400 by
  // 300 becomes 200 by 150 and one of 100 by 400 becomes 200 by 800.
  EditSelected(page, IsReadable, [&](CDiagramObject& object) {
    auto& image = static_cast<CImageObject&>(object);
    image.Resample(Resampled(image.PixelSize(), values, typed));
  });
}
