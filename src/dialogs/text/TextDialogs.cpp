#include "dialogs/text/TextDialogs.h"

#include <QComboBox>
#include <QIntValidator>
#include <QObject>

#include "controls/FormDialog.h"

namespace {

constexpr int kSizes[] = {8,  9,  10,  11,  12,  13,  15,  16,  19,  21,  24,  27,  29,  32,  35,   37,  48,
                          64, 96, 150, 200, 250, 300, 350, 400, 450, 500, 600, 700, 800, 900, 1000, 1200};
constexpr int kLargestSize = 5000;

struct TextAnswer {
  QString text;
};
using F = Fields<TextAnswer>;

FieldEditor SizeBox(const FormField&, const FieldChanged& changed) {
  QComboBox* box = MakeTextSizeBox();
  QObject::connect(box, &QComboBox::editTextChanged, box, [changed] { changed(true); });
  return {box, [box] { return box->currentText(); },
          [box](const QVariant& value) { box->setEditText(value.toString()); }};
}

}  // namespace

QComboBox* MakeTextSizeBox() {
  auto* box = new QComboBox;
  box->setEditable(true);
  box->setInsertPolicy(QComboBox::NoInsert);
  box->setValidator(new QIntValidator(1, kLargestSize, box));
  // It would make 200 of 20.
  box->setCompleter(nullptr);
  for (const int size : kSizes) box->addItem(QString::number(size));
  return box;
}

bool ChooseFontFace(QWidget* parent, QString& face) {
  TextAnswer answer{face};
  const bool isChosen = EditInDialog<TextAnswer>(
      parent, QObject::tr("Font Name"), {F::FontFace<&TextAnswer::text>(1012, "Font Name:")}, answer);
  if (isChosen) face = answer.text;
  return isChosen;
}

bool ChooseTextSize(QWidget* parent, int& size) {
  TextAnswer answer;
  const bool isChosen =
      EditInDialog<TextAnswer>(parent, QObject::tr("Font Size Selection"),
                               {F::Own<&TextAnswer::text>(1012, "Font Size:", SizeBox)}, answer);
  const int chosen = answer.text.toInt();
  if (!isChosen || chosen < 1) return false;
  size = chosen;
  return true;
}
