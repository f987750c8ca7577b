#include "dialogs/image/ImageDialogs.h"

#include <QObject>

#include "dialogs/image/LiveImageForm.h"
#include "document/Selecting.h"
#include "document/editing/ImageEditing.h"
#include "objects/image/PictureFrames.h"
#include "panes/ColorBalance.h"
#include "platform/ToolkitGeometry.h"

namespace {

const CImageObject& CurrentImage(Workspace& workspace) {
  return static_cast<const CImageObject&>(*ShownObject(workspace.ActivePage(), HasPixels));
}

}  // namespace

void ShowImageColorBalanceDlg(Workspace& workspace) {
  EditImageLive<ColorBalance>(
      workspace, QObject::tr("Image Color Balance"), ColorBalanceFields(),
      ColorBalance::Of(CurrentImage(workspace)),
      [](CImageObject& image, const ColorBalance& values) { values.ApplyTo(image); }, ColorBalance::Follow);
}

// --- Fades ---

namespace {

struct EdgeFadeValues {
  bool left, top, right, bottom;
  int width;
  int curve;
  bool oval, round;
};

struct InnerFadeValues {
  int centreX;
  int centreY;
  int radius;
  int curve = 2;
  bool isWholeImage = true;
};

}  // namespace

void ShowImageEdgeFadeDlg(Workspace& workspace) {
  using V = EdgeFadeValues;
  using F = Fields<V>;
  const CImageObject& image = CurrentImage(workspace);
  // Without a fade yet, it shows what one looks like.
  const bool isNew = image.m_edgeFadeWidth == 0;
  const int width =
      isNew ? std::min(60, std::min(image.m_rect.Width(), image.m_rect.Height()) / 4) : image.m_edgeFadeWidth;
  const auto side = [&](size_t index) { return isNew || image.m_fadedSides[index] != 0; };
  std::vector<Field<V>> fields{F::Number<&V::width>(1133, "Depth:", 0, 300).Unit(" (Pixels)"),
                               F::Number<&V::curve>(1403, "Intensity:", 1, 4),
                               F::Check<&V::left>(1136, "Left Edge"),
                               F::Check<&V::top>(1390, "Top Edge"),
                               F::Check<&V::right>(1391, "Right Edge"),
                               F::Check<&V::bottom>(1392, "Bottom Edge")};
  if (image.IsPhoto()) {
    fields.push_back(F::Check<&V::round>(1393, "Show Image in Round Rectangle"));
    fields.push_back(F::Check<&V::oval>(1394, "Show Image in Oval"));
  }
  EditImageLive<V>(
      workspace, QObject::tr("Fade Edge"), fields,
      {side(0), side(1), side(2), side(3), width, image.m_edgeFadeCurve,
       image.m_frameShape == FrameShape::Ellipse, image.m_frameShape == FrameShape::RoundRectangle},
      [](CImageObject& changed, const V& values) {
        changed.m_fadedSides = {values.left, values.top, values.right, values.bottom};
        changed.m_edgeFadeWidth = values.width;
        changed.m_edgeFadeCurve = values.curve;
        changed.m_frameShape = values.oval    ? FrameShape::Ellipse
                               : values.round ? FrameShape::RoundRectangle
                                              : FrameShape::Plain;
        changed.FadeEdges();
      });
}

void ShowInnerFadeDlg(Workspace& workspace) {
  using V = InnerFadeValues;
  using F = Fields<V>;
  const CImageObject& photo = CurrentImage(workspace);
  const float unit = std::max(photo.PixelsPerPageUnit(), 1.0f);
  const PointF size = ToFloat(photo.PixelSize()) * (1 / unit);
  const V whole{Truncate(size.x / 2), Truncate(size.y / 2),
                std::max(1, Truncate(std::hypot(size.x, size.y) / 2))};
  constexpr int kWholeImage = 1136, kIntensity = 1117;
  EditImageLive<V>(
      workspace, QObject::tr("Circular Inner Fade"),
      {F::Heading("Circle parameters"), F::Check<&V::isWholeImage>(kWholeImage, "Image center and Radius"),
       F::Number<&V::centreX>(1978, "Center X:", 0, 30'000),
       F::Number<&V::centreY>(1979, "Center Y:", 0, 30'000), F::Number<&V::radius>(1873, "Radius", 1, 30'000),
       F::Slider<&V::curve>(kIntensity, "Intensity", 1, 4)},
      whole,
      [unit](CImageObject& changed, const V& values) {
        const auto pixels = [unit](int length) { return std::round(static_cast<float>(length) * unit); };
        changed.EditPixels({PixelEditKind::FadeInner,
                            {pixels(values.centreX), pixels(values.centreY), pixels(values.radius),
                             static_cast<float>(values.curve)}});
      },
      [whole](int id, V& values) {
        if (id == kWholeImage && values.isWholeImage)
          values = {whole.centreX, whole.centreY, whole.radius, values.curve};
        if (id != kWholeImage && id != kIntensity) values.isWholeImage = false;
      });
}

// --- Border, frame, shadow and torn edge ---

namespace {

struct BorderValues {
  BorderStyle style;
  int width;
  ColorRef color;
};

// What the image looks like with that border, its picture in magenta.
void PaintBorder(QPainter& painter, const QRectF& box, const BorderValues& values) {
  const QColor color = ToQColor(values.color, 255), picture(255, 0, 255);
  const double width = values.width;
  const QRectF inner = box.adjusted(width + 1, width + 1, -width - 1, -width - 1);
  const bool isMat = values.style == BorderStyle::Mat;
  painter.fillRect(box, color);
  if (isMat) painter.fillRect(box.adjusted(1, 1, -1, -1), Qt::white);
  painter.fillRect(inner, picture);
}

struct ShadowValues {
  ColorRef color;
  int size;
  int darkness;
  int direction;
};

void PaintShadow(QPainter& painter, const QRectF& box, const ShadowValues& values) {
  constexpr QPointF kWays[] = {{4, 4}, {-4, 4}, {-4, -4}, {4, -4}, {0, 0}};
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

void PaintTornEdge(QPainter& painter, const QRectF& box, const TornValues& values) {
  constexpr int kDepth = 8;
  const RectF sheet = ToRectF(box.adjusted(3, 3, -3, -3));
  const VectorPath outline = values.edge == TornEdge::AllSides
                                 ? BuildTornOutline(sheet, 1)
                                 : BuildTornSideOutline(sheet, values.edge, kDepth, 1);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.fillPath(outline.ToPainterPath(), QColor(120, 170, 220));
}

struct FrameValues {
  int frame = 0;
};

void PaintFrame(QPainter& painter, const QRectF& box, const FrameValues& values) {
  QImage picture(box.size().toSize() - QSize(20, 20), QImage::Format_ARGB32);
  picture.fill(QColor(215, 225, 235));
  ApplyFrame(picture, FrameTile(values.frame, 10));
  painter.drawImage(box.topLeft(), picture);
}

}  // namespace

void ShowImageBorderDlg(Workspace& workspace) {
  using V = BorderValues;
  using F = Fields<V>;
  const CImageObject& image = CurrentImage(workspace);
  const bool hasBorder = image.m_borderStyle != BorderStyle::None;
  EditImageLive<V>(
      workspace, QObject::tr("Add Border"),
      {F::Number<&V::width>(1010, "Border Width:", 0, 20), F::Colour<&V::color>(1008, "Border Color:"),
       F::Radio<&V::style>("", 2,
                           {{"Style 1", static_cast<int>(BorderStyle::Mat), 1111},
                            {"Style 2", static_cast<int>(BorderStyle::Line), 1112}}),
       F::Preview(999, {160, 110}, PaintBorder)},
      hasBorder ? V{image.m_borderStyle, Truncate(image.m_outlineWidth), image.m_outlineColor}
                : V{BorderStyle::Mat, 10, MakeColorRef(128, 128, 128)},
      [](CImageObject& changed, const V& values) {
        changed.m_borderStyle = values.width > 0 ? values.style : BorderStyle::None;
        changed.m_outlineWidth = static_cast<float>(values.width);
        changed.m_outlineColor = values.color;
      });
}

void ShowImageFrameDlg(Workspace& workspace) {
  constexpr int kFirstButton = 1096;
  using F = Fields<FrameValues>;
  std::vector<FormOption> frames;
  for (int i = 0; i < kFrameCount; ++i)
    frames.push_back({"", i, i == 0 ? 1008 : i == 1 ? 1004 : kFirstButton + i - 2});
  EditImageLive<FrameValues>(
      workspace, QObject::tr("Photo Frame Materials"),
      {F::Samples<&FrameValues::frame>("Select a frame:", 6, {64, 52}, frames, PaintFrame)}, {},
      [](CImageObject& changed, const FrameValues& values) { changed.AddFrame(values.frame); });
}

void ShowImageShadowDlg(Workspace& workspace) {
  using V = ShadowValues;
  using F = Fields<V>;
  const CImageObject& image = CurrentImage(workspace);
  EditImageLive<V>(
      workspace, QObject::tr("Image Shadow"),
      {F::Number<&V::size>(1595, "Shadow Size:", 0, 50).Unit(" (Pixels)"),
       F::Slider<&V::darkness>(1120, "Darkness:", 0, 255), F::Colour<&V::color>(1010, "Shadow Color:"),
       F::Samples<&V::direction>("", 5, {48, 48},
                                 {{"", 2, 1603}, {"", 3, 1604}, {"", 0, 1605}, {"", 1, 1606}, {"", 4, 1621}},
                                 PaintShadow)},
      image.m_imageShadowOn
          ? V{image.m_shadowColor, image.m_imageShadowSize, image.m_shadowAlpha, image.m_imageShadowDirection}
          : V{0, 8, 20, 0},
      [](CImageObject& changed, const V& values) {
        changed.m_imageShadowOn = values.size > 0;
        changed.m_imageShadowSize = values.size;
        changed.m_imageShadowDirection = values.direction;
        changed.m_shadowColor = values.color;
        changed.m_shadowAlpha = static_cast<std::uint8_t>(values.darkness);
      });
}

void ShowTornEdgeDlg(Workspace& workspace) {
  using V = TornValues;
  using F = Fields<V>;
  const CImageObject& image = CurrentImage(workspace);
  EditImageLive<V>(
      workspace, QObject::tr("Torn Edge"),
      {F::Samples<&V::edge>(
           "", 3, {72, 56},
           {{"", 1, 1623}, {"", 2, 1624}, {"", 4, 1625}, {"", 5, 1626}, {"", 6, 1627}, {"", 3, 1628}},
           PaintTornEdge),
       F::Number<&V::depth>(1134, "Size:", 0, 20).Unit(" (Pixels)")},
      {image.m_tornEdgeOn ? image.m_tornEdge : TornEdge::AllSides, image.m_tornEdgeDepth},
      [](CImageObject& changed, const V& values) {
        changed.m_tornEdgeOn = true;
        changed.m_tornEdge = values.edge;
        changed.m_tornEdgeDepth = values.depth;
      });
}

// --- Another number of pixels ---

namespace {

enum class SizeUnit { Percentage = 1, Pixels = 2 };

struct SizeValues {
  int horizontal = 0;
  int vertical = 0;
  SizeUnit unit = SizeUnit::Pixels;
};

// One follows the other, so that the picture keeps its proportions.
void Follow(SizeValues& values, int changed, Point size) {
  constexpr int kVertical = 1021, kHorizontal = 1024;
  const bool isPercentage = values.unit == SizeUnit::Percentage;
  const double ratio = isPercentage ? 1 : static_cast<double>(size.x) / size.y;
  if (changed == kHorizontal)
    values.vertical = std::max(1, Truncate(values.horizontal / ratio + 0.5));
  else if (changed == kVertical)
    values.horizontal = std::max(1, Truncate(values.vertical * ratio + 0.5));
  else
    values = isPercentage ? SizeValues{100, 100, values.unit} : SizeValues{size.x, size.y, values.unit};
}

}  // namespace

void ShowResizePhotoDlg(Workspace& workspace) {
  using V = SizeValues;
  using F = Fields<V>;
  constexpr int kLargest = 10'000;
  const Point size = CurrentImage(workspace).PixelSize();
  if (size.x <= 0 || size.y <= 0) return workspace.Tell(QObject::tr("The picture's file can't be read."));
  auto* form = new Form<V>({F::Heading("Resample by"),
                            F::Radio<&V::unit>("", 2,
                                               {{"Percentage", static_cast<int>(SizeUnit::Percentage), 1015},
                                                {"Pixels", static_cast<int>(SizeUnit::Pixels), 1023}}),
                            F::Number<&V::horizontal>(1024, "Horizontal:", 1, kLargest),
                            F::Number<&V::vertical>(1021, "Vertical:", 1, kLargest)});
  form->SetValues({size.x, size.y});
  FormDialog dialog(QObject::tr("Resample Image"), form, workspace.Window());
  QObject::connect(form, &FormWidget::Changed, form, [&](int id) {
    V values = form->GetValues();
    Follow(values, id, size);
    form->SetValues(values);
  });
  if (dialog.exec() != QDialog::Accepted) return;
  const V values = form->GetValues();
  const bool isPercentage = values.unit == SizeUnit::Percentage;
  const auto length = [&](int before, int value) {
    return std::clamp(isPercentage ? Truncate(double(before) * value / 100) : value, 1, kLargest);
  };
  EditStep step(workspace.ActivePage());
  step.Modify<CImageObject>(workspace.ActivePage().Selected().current)
      .Resample({length(size.x, values.horizontal), length(size.y, values.vertical)});
  step.Commit();
}
