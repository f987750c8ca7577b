#include "dialogs/document/ImageOptionDlg.h"

#include <QFileInfo>
#include <QLineEdit>
#include <QObject>

#include "controls/FormDialog.h"

namespace {

enum ControlId {
  kPage = 1111,
  kAllDrawing = 1112,
  kSelected = 1023,
  kWidth = 1024,
  kHeight = 2008,
  kResolution = 2009,
  kTransparentColor = 2011,
  kFileName = 1133,
};

constexpr double kLeastDots = 1, kMostDots = 2400;

struct PictureValues : PictureOptions {
  // Pixels.
  double width = 0;
  double height = 0;
  QString path;
};

using F = Fields<PictureValues>;

std::vector<Field<PictureValues>> OptionFields(bool hasPixels) {
  constexpr double kLongest = 0xFFFF;
  std::vector<Field<PictureValues>> fields{
      F::Heading("Object"),
      F::Radio<&PictureValues::area>(
          "", 3,
          {{.text = "Page/Clip Rect", .value = static_cast<int>(ExportArea::Page), .id = kPage},
           {.text = "All Drawing", .value = static_cast<int>(ExportArea::AllObjects), .id = kAllDrawing},
           {.text = "Selected", .value = static_cast<int>(ExportArea::Selection), .id = kSelected}})};
  if (hasPixels)
    fields.insert(fields.end(),
                  {F::Heading("Bitmap Size"),
                   F::Number<&PictureValues::width>(kWidth, "Width:", 0, kLongest).Unit(" px"),
                   F::Number<&PictureValues::height>(kHeight, "Height:", 0, kLongest).Unit(" px"),
                   F::Number<&PictureValues::dotsPerInch>(kResolution, "Pixels at:", kLeastDots, kMostDots)
                       .Unit(" dpi"),
                   F::Colour<&PictureValues::pngTransparentColor>(kTransparentColor, "PNG transparent color")
                       .Tip("Programs that know no transparency show it where nothing is")});
  fields.push_back(F::Text<&PictureValues::path>(kFileName, "File Name:"));
  return fields;
}

// Size and resolution always tell the same.
PictureValues Settled(PictureValues values, int changed, const Page& page, const PageSetup& setup) {
  const QSizeF size = PartOf(page, setup, values.area).size;
  if (!size.isEmpty()) {
    if (changed == kWidth) values.dotsPerInch = values.width * kUnitsPerInch / size.width();
    if (changed == kHeight) values.dotsPerInch = values.height * kUnitsPerInch / size.height();
  }
  values.dotsPerInch = std::clamp(values.dotsPerInch, kLeastDots, kMostDots);
  values.width = std::round(size.width() * values.dotsPerInch / kUnitsPerInch);
  values.height = std::round(size.height() * values.dotsPerInch / kUnitsPerInch);
  return values;
}

}  // namespace

bool RunImageOptionDlg(QWidget* parent, const Page& page, const PageSetup& setup, const QString& path,
                       PictureOptions& options) {
  PictureValues values{options, 0, 0, path};
  if (page.Selected().ids.isEmpty() && values.area == ExportArea::Selection) values.area = ExportArea::Page;
  const QString format = QFileInfo(path).suffix().toLower();
  const bool hasPixels = format != QLatin1String("svg") && format != QLatin1String("emf");
  auto* form = new Form<PictureValues>(OptionFields(hasPixels));
  form->SetValues(Settled(values, 0, page, setup));
  QObject::connect(form, &FormWidget::Changed, form, [form, &page, &setup](int id) {
    form->SetValues(Settled(form->GetValues(), id, page, setup));
  });
  // The name was chosen before; here it only tells which file it is about.
  if (auto* name = qobject_cast<QLineEdit*>(form->Find(kFileName))) name->setReadOnly(true);
  FormDialog dialog(QObject::tr("Save as Image Option Dialog"), form, parent);
  if (dialog.exec() != QDialog::Accepted) return false;
  options = form->GetValues();
  return true;
}
