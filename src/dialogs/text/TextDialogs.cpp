#include "dialogs/text/TextDialogs.h"

#include <QAbstractItemView>
#include <QComboBox>
#include <QIntValidator>
#include <QLineEdit>
#include <QTimer>

#include "controls/FormDialog.h"
#include "controls/MarkWhenClicked.h"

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

// A list that is closed without a choice leaves the keyboard to the box, where the size can be typed instead.
class SizeCombo final : public QComboBox {
public:
  SizeCombo() {
    connect(this, &QComboBox::activated, this, [this] { m_isUnchosen = false; });
  }

  void hidePopup() override {
    m_isUnchosen = view()->isVisible();
    QComboBox::hidePopup();
    // A choice is told next.
    QTimer::singleShot(0, this, [this] {
      if (!std::exchange(m_isUnchosen, false)) return;
      lineEdit()->setFocus(Qt::MouseFocusReason);
      lineEdit()->selectAll();
    });
  }

private:
  bool m_isUnchosen = false;
};

}  // namespace

QComboBox* MakeTextSizeBox() {
  auto* box = new SizeCombo;
  box->setEditable(true);
  box->setInsertPolicy(QComboBox::NoInsert);
  box->setValidator(new QIntValidator(1, kLargestSize, box));
  // It would make 200 of 20.
  box->setCompleter(nullptr);
  MarkWhenClicked(*box->lineEdit());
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
