#include "dialogs/document/PageSetupDialog.h"

#include <QLocale>
#include <QObject>

#include "controls/FormDialog.h"
#include "document/Paper.h"

namespace {

constexpr int kOwnSize = QPageSize::Custom;

struct SheetValues {
  // Of QPageSize: not every paper has a number in files.
  int paper = kOwnSize;
  int orientation = 0;
  // Page units.
  double width = 0;
  double height = 0;

  bool operator==(const SheetValues&) const = default;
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
      {"A0", QPageSize::A0},
      {"A1", QPageSize::A1},
      {"A2", QPageSize::A2},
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
  for (const Paper& paper : kPapers) options.push_back({.text = paper.name, .value = paper.id});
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

QPageLayout SheetOf(const SheetValues& values) {
  return {QPageSize(static_cast<QPageSize::PageSizeId>(values.paper)),
          values.orientation == 1 ? QPageLayout::Landscape : QPageLayout::Portrait,
          {}};
}

// Paper, orientation and size always tell the same.
SheetValues Settled(SheetValues values, int changed) {
  if (changed == kWidth || changed == kHeight) {
    values.paper = kOwnSize;
    values.orientation = values.width > values.height;
  } else if (values.paper == kOwnSize) {
    if ((values.width > values.height) != (values.orientation == 1)) std::swap(values.width, values.height);
  } else {
    const QSizeF size = SizeInInches(SheetOf(values)) * kUnitsPerInch;
    values.width = size.width();
    values.height = size.height();
  }
  return values;
}

}  // namespace

bool RunPageSetupDialog(QWidget* parent, PageSetup& setup) {
  auto* form = new Form<SheetValues>(SheetFields());
  const QSizeF size = TrueSizeOf(setup);
  const SheetValues before{QPageSize::id(setup.paperCode), setup.orientation, size.width(), size.height()};
  form->SetValues(before);
  QObject::connect(form, &FormWidget::Changed, form,
                   [form](int id) { form->SetValues(Settled(form->GetValues(), id)); });
  FormDialog dialog(QObject::tr("Page Setup"), form, parent);
  if (dialog.exec() != QDialog::Accepted) return false;

  const SheetValues values = form->GetValues();
  // Nothing changes by a look into the dialog.
  if (values != before)
    setup = values.paper == kOwnSize ? PageSetup{.width = qRound(values.width),
                                                 .height = qRound(values.height),
                                                 .orientation = values.orientation}
                                     : SetupFor(SheetOf(values));
  return true;
}
