#include "dialogs/document/PageSetupDialog.h"

#include <QLocale>
#include <QObject>

#include "controls/FormDialog.h"
#include "document/Paper.h"

namespace {

constexpr int kOwnSize = 0;

struct SheetValues {
  int paper = kOwnSize;
  int orientation = 0;
  // Page units.
  double width = 0;
  double height = 0;
};

using F = Fields<SheetValues>;

enum ControlId { kPaper = 1, kPortrait, kLandscape, kWidth, kHeight };

std::vector<FormOption> Papers() {
  struct Paper {
    const char* name;
    QPageSize::PageSizeId id;
  };
  constexpr Paper kPapers[] = {
      {"Letter", QPageSize::Letter},
      {"Legal", QPageSize::Legal},
      {"Tabloid", QPageSize::Tabloid},
      {"Executive", QPageSize::Executive},
      {"A3", QPageSize::A3},
      {"A4", QPageSize::A4},
      {"A5", QPageSize::A5},
      {"A6", QPageSize::A6},
      {"Envelope 10", QPageSize::Envelope10},
      {"Envelope DL", QPageSize::EnvelopeDL},
      {"Envelope C5", QPageSize::EnvelopeC5},
      {"Envelope C6", QPageSize::EnvelopeC6},
  };
  std::vector<FormOption> options{{.text = "Own size", .value = kOwnSize}};
  for (const Paper& paper : kPapers)
    options.push_back({.text = paper.name, .value = QPageSize(paper.id).windowsId()});
  return options;
}

std::vector<Field<SheetValues>> SheetFields() {
  const bool isMetric = QLocale().measurementSystem() == QLocale::MetricSystem;
  const double shownPerUnit = (isMetric ? 25.4 : 1) / kUnitsPerInch;
  const char* unit = isMetric ? " mm" : " in";
  const double longest = isMetric ? 5000 : 200;
  const double shortest = isMetric ? 5 : 0.2;
  return {
      F::Choice<&SheetValues::paper>(kPaper, "Paper:", Papers()),
      F::Radio<&SheetValues::orientation>("Orientation:", 2,
                                          {{.text = "Portrait", .value = 0, .id = kPortrait},
                                           {.text = "Landscape", .value = 1, .id = kLandscape}}),
      F::Number<&SheetValues::width>(kWidth, "Width:", shortest, longest, 2).Times(shownPerUnit).Unit(unit),
      F::Number<&SheetValues::height>(kHeight, "Height:", shortest, longest, 2)
          .Times(shownPerUnit)
          .Unit(unit),
  };
}

// Paper, orientation and size always tell the same.
SheetValues Settled(SheetValues values, int changed) {
  if (changed == kWidth || changed == kHeight) {
    values.paper = kOwnSize;
    values.orientation = values.width > values.height;
  } else if (values.paper == kOwnSize) {
    if ((values.width > values.height) != (values.orientation == 1)) std::swap(values.width, values.height);
  } else {
    const QSizeF size =
        SizeInInches(SheetOf({.paperCode = values.paper, .orientation = values.orientation})) * kUnitsPerInch;
    values.width = size.width();
    values.height = size.height();
  }
  return values;
}

}  // namespace

bool RunPageSetupDialog(QWidget* parent, PageSetup& setup) {
  auto* form = new Form<SheetValues>(SheetFields());
  const QSizeF size = TrueSizeOf(setup);
  form->SetValues({setup.paperCode, setup.orientation, size.width(), size.height()});
  QObject::connect(form, &FormWidget::Changed, form,
                   [form](int id) { form->SetValues(Settled(form->GetValues(), id)); });
  FormDialog dialog(QObject::tr("Page Setup"), form, parent);
  if (dialog.exec() != QDialog::Accepted) return false;

  const SheetValues values = form->GetValues();
  const PageSetup chosen{qRound(values.width), qRound(values.height), values.paper, values.orientation};
  // A named paper has its own whole units.
  const PageSetup ofPaper = SetupFor(SheetOf(chosen));
  const bool isWholeSheet = chosen.paperCode != kOwnSize && IsNearly(QSizeF(values.width, values.height),
                                                                     QSizeF(ofPaper.width, ofPaper.height));
  // Nothing changes by a look into the dialog.
  if (values.paper != setup.paperCode || values.orientation != setup.orientation ||
      QSizeF(values.width, values.height) != size)
    setup = isWholeSheet ? ofPaper : chosen;
  return true;
}
