#include "document/Templates.h"

#include <QDir>
#include <QPainter>

#include "platform/FileSearch.h"
#include "platform/LibraryFolders.h"
#include "platform/Picture.h"

namespace {

constexpr TemplateCategory kCategories[] = {
    {"Advertisements", "Advertisements"},
    {"Application Forms", "Application Forms"},
    {"Brochures", "Brochures"},
    {"Business Cards", "Business Cards"},
    {"Business Stationery", "Business Stationary"},
    {"Cards", "Cards"},
    {"Certificates", "Certificates"},
    {"Charts", "Charts"},
    {"Flyers", "Flyers"},
    {"Icons", "Icons"},
    {"Logos", "Logos"},
    {"Marketing", "Marketing"},
    {"Newsletters", "Newsletters"},
    {"Other Promotional", "Other Promotional"},
    {"Posters", "Posters"},
    {"Signs", "Signs"},
    {"Tables", "Tables"},
};

// As stored on other systems, where a list names both cases.
constexpr char kPictures[] = "jpg;JPG;bmp;BMP;gif;GIF;tif;TIF;png;PNG;emf;EMF;wmf;WMF;svg;SVG";

}  // namespace

std::span<const TemplateCategory> TemplateCategories() { return kCategories; }

std::vector<Template> TemplatesOf(const TemplateCategory& category) {
  std::vector<Template> templates;
  const QString folder = QStringLiteral("\\Templates\\") + QString::fromLatin1(category.folder);
  for (const QString& picture : LibraryFiles(folder, QString::fromLatin1(kPictures), false)) {
    const QFileInfo file(picture);
    QString name = file.fileName();
    if (name.endsWith(QLatin1String(".png"))) name.chop(4);
    const QString path = file.dir().filePath(name + QStringLiteral(".ktf"));
    if (QFile::exists(path)) templates.push_back({name, path, picture});
  }
  std::ranges::sort(templates, IsBeforeNaturally, &Template::name);
  return templates;
}

QImage TemplatePreview(const QString& previewPath, int size) {
  const Picture picture = Picture::Load(previewPath);
  if (picture.IsNull()) return {};
  const QImage small = picture.View().scaled(size, size, Qt::KeepAspectRatio, Qt::SmoothTransformation);
  QImage preview(size, size, QImage::Format_RGB32);
  preview.fill(Qt::white);
  QPainter painter(&preview);
  const QPoint corner((size - small.width()) / 2, (size - small.height()) / 2);
  painter.drawImage(corner, small);
  // A white page would have no edge.
  painter.setPen(QColor(0xD0, 0xD0, 0xD0));
  painter.drawRect(QRect(corner, small.size() - QSize(1, 1)));
  return preview;
}
