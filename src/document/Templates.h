#pragma once

#include <span>
#include <vector>

#include <QImage>
#include <QString>

// Documents to begin with, sorted into folders of the library. A template `Flyer.ktf` shows the picture
// `Flyer.png` that lies beside it.
struct TemplateCategory {
  const char* name;
  const char* folder;
};

// The one list for the gallery and the folders, in the order shown.
std::span<const TemplateCategory> TemplateCategories();

struct Template {
  QString name;
  QString path;
  QString previewPath;
};

std::vector<Template> TemplatesOf(const TemplateCategory& category);
// A square picture, whole and centred on white. Null when the file holds no picture.
QImage TemplatePreview(const QString& previewPath, int size);
