#include "document/Templates.h"

#include <QCoreApplication>
#include <QDir>
#include <QPainter>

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

const QStringList kPictures{"*.jpg", "*.bmp", "*.gif", "*.tif", "*.png", "*.emf", "*.wmf", "*.svg"};

}  // namespace

std::span<const TemplateCategory> TemplateCategories() { return kCategories; }

QString TemplateFolder(const TemplateCategory& category) {
  return QCoreApplication::applicationDirPath() + QStringLiteral("/data/Templates/") +
         QString::fromLatin1(category.folder);
}

std::vector<Template> TemplatesIn(const QString& folder) {
  std::vector<Template> templates;
  for (const QFileInfo& picture :
       QDir(folder).entryInfoList(kPictures, QDir::Files, QDir::Name | QDir::IgnoreCase)) {
    QString name = picture.fileName();
    if (name.endsWith(QLatin1String(".png"))) name.chop(4);
    const QString path = picture.dir().filePath(name + QStringLiteral(".ktf"));
    if (QFile::exists(path)) templates.push_back({name, path, picture.filePath()});
  }
  return templates;
}

QImage TemplatePreview(const QString& previewPath, int size) {
  const Picture picture = Picture::Load(previewPath);
  if (picture.IsNull()) return {};
  const QImage small = picture.View().scaled(size, size, Qt::KeepAspectRatio, Qt::SmoothTransformation);
  QImage preview(size, size, QImage::Format_RGB32);
  preview.fill(Qt::white);
  QPainter(&preview).drawImage((size - small.width()) / 2, (size - small.height()) / 2, small);
  return preview;
}
