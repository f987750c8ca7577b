#include "interchange/PagePicture.h"

#include <QFileInfo>
#include <QImageWriter>
#include <QObject>

#include "document/PagePainter.h"
#include "document/Paper.h"
#include "document/Selecting.h"
#include "interchange/EmfWriter.h"
#include "interchange/svg/SvgFile.h"
#include "objects/image/PixelLoops.h"
#include "platform/FileReplacement.h"
#include "platform/GifAnimationWriter.h"
#include "platform/QuickPng.h"
#include "platform/Settings.h"
#include "platform/SizeMark.h"
#include "platform/WantedBytes.h"

namespace {

constexpr double kMostPixels = 300'000'000;
constexpr int kJpegQuality = 95;

QImage Paint(const PageState& page, const PicturePart& part, double scale, const QColor& ground,
             Progress& progress) {
  const double width = std::round(part.size.width() * scale);
  const double height = std::round(part.size.height() * scale);
  if (width < 1 || height < 1 || std::max(width, height) > 0xFFFF || width * height > kMostPixels) return {};
  QImage image(static_cast<int>(width), static_cast<int>(height), QImage::Format_ARGB32_Premultiplied);
  if (image.isNull()) return image;
  image.fill(ground);
  const int dotsPerMetre = qRound(scale * kUnitsPerInch / 0.0254);
  image.setDotsPerMeterX(dotsPerMetre);
  image.setDotsPerMeterY(dotsPerMetre);
  MarkSize(image, {part.area.Width(), part.area.Height()});
  PaintInStrips(
      image, part.area, [&](Canvas& canvas) { PaintObjects(canvas, page, part.objects, progress.Stop()); },
      progress);
  return image;
}

QByteArray Encode(const QImage& image, const QByteArray& format, const Progress& progress) {
  if (format == "gif") {
    GifAnimationWriter gif;
    gif.AddFrame(image);
    return gif.Finish();
  }
  WantedBytes file(progress);
  QImageWriter writer(&file, format);
  if (format == "jpg" || format == "jpeg") writer.setQuality(kJpegQuality);
  if (format == "png") writer.setQuality(kQuickPngQuality);
  return writer.write(image) ? file.data() : QByteArray();
}

// What lies below everything, when pictures of pages are to show the page's colour.
std::optional<ColorRef> GroundOf(const PageState& page, const PictureOptions& options) {
  if (!CurrentSettings().printBackground || options.area != ExportArea::Page) return {};
  return page.PageColor();
}

QByteArray PixelFile(const PageState& page, const PicturePart& part, const PictureOptions& options,
                     std::optional<ColorRef> ground, const QByteArray& format, Progress& progress) {
  const bool isTransparent = format == "png" && !ground;
  QImage image =
      Paint(page, part, options.dotsPerInch / kUnitsPerInch,
            ground ? ToQColor(*ground, 255) : QColor(isTransparent ? Qt::transparent : Qt::white), progress);
  if (image.isNull() || progress.IsCancelled()) return {};
  // In place: another one would take as much memory again.
  image.convertTo(isTransparent ? QImage::Format_ARGB32 : QImage::Format_RGB32);
  // Wherever nothing shows, the pixels keep that colour under their transparency.
  if (isTransparent)
    ChangePixels(image, [hidden = ToArgb(options.pngTransparentColor, 0)](QRgb pixel, int, int) {
      return qAlpha(pixel) == 0 ? hidden : pixel;
    });
  return Encode(image, format, progress);
}

QByteArray MetafileOf(const PageState& page, const PicturePart& part, std::optional<ColorRef> ground,
                      const Progress& progress) {
  EmfWriter metafile;
  {
    QPainter painter(&metafile);
    Canvas canvas(painter);
    canvas.Clip(ToFloat(part.area), ClipMode::Intersect);
    if (ground) canvas.Fill(ToFloat(part.area), SolidBrush{ToArgb(*ground)});
    PaintObjects(canvas, page, part.objects, progress.Stop());
  }
  return metafile.File(part.area);
}

}  // namespace

PicturePart PartOf(const Page& page, const PageSetup& setup, ExportArea area) {
  const PageState& state = page.State();
  PicturePart part;
  part.objects = area == ExportArea::Selection ? SelectedWithGroups(page) : state.Objects();
  std::erase_if(part.objects, [&](const ObjectPtr& object) { return !state.IsVisible(*object); });
  if (area == ExportArea::Page) {
    const Rect& clip = state.Properties().clipRect;
    part.area = clip.IsEmpty() ? PageRect(setup) : clip;
    part.size = clip.IsEmpty() ? TrueSizeOf(setup) : QSizeF(clip.Width(), clip.Height());
    return part;
  }
  part.area = PictureArea(state, part.objects);
  part.size = QSizeF(part.area.Width(), part.area.Height());
  return part;
}

std::function<QString(Progress&)> PictureWriter(const Page& page, const PageSetup& setup,
                                                const PictureOptions& options, const QString& path) {
  return [state = page.SharedState(), part = PartOf(page, setup, options.area),
          ground = GroundOf(page.State(), options), options, path](Progress& progress) {
    if (part.area.IsEmpty())
      return options.area == ExportArea::Selection ? QObject::tr("nothing is selected.")
                                                   : QObject::tr("the page is empty.");
    const QByteArray format = QFileInfo(path).suffix().toLower().toLatin1();
    const QByteArray file = format == "svg"   ? SvgFileOf(*state, part.area, part.objects, ground, progress)
                            : format == "emf" ? MetafileOf(*state, part, ground, progress)
                                              : PixelFile(*state, part, options, ground, format, progress);
    if (!progress.Complete()) return QString();
    return file.isEmpty() ? QObject::tr("the picture would be too large.") : ReplaceFile(path, file);
  };
}

QString WritePicture(const Page& page, const PageSetup& setup, const PictureOptions& options,
                     const QString& path) {
  Progress progress;
  return PictureWriter(page, setup, options, path)(progress);
}
