#include "dialogs/text/TextDialogs.h"

#include <QAbstractItemView>
#include <QComboBox>
#include <QKeyEvent>
#include <QLineEdit>
#include <QRegularExpressionValidator>
#include <QTimer>

#include "controls/FormDialog.h"
#include "controls/MarkWhenClicked.h"
#include "controls/WheelGuard.h"

namespace {

constexpr int kSizes[] = {8,  9,  10,  11,  12,  13,  15,  16,  19,  21,  24,  27,  29,  32,  35,   37,  48,
                          64, 96, 150, 200, 250, 300, 350, 400, 450, 500, 600, 700, 800, 900, 1000, 1200};

struct TextAnswer {
  QString text;
};
using F = Fields<TextAnswer>;

// Its first digits.
int SizeIn(const QString& text) {
  const auto end = std::ranges::find_if_not(text, [](QChar sign) { return sign.isDigit(); });
  return text.left(end - text.begin()).toInt();
}

FieldEditor SizeBox(const FormField&, const FieldChanged& changed) {
  QComboBox* box = MakeTextSizeBox();
  QObject::connect(box, &QComboBox::editTextChanged, box, [changed] { changed(FieldChange::Given); });
  QObject::connect(box, &QComboBox::activated, box, [changed] { changed(FieldChange::Given); });
  return {box, [box] { return box->currentText(); },
          [box](const QVariant& value) { ShowSize(*box, value.toInt()); }};
}

// What the user chose, though it be what showed already; nothing where nobody touched it.
std::optional<QString> Choose(QWidget* parent, const char* title, const Field<TextAnswer>& field,
                              const QString& shown) {
  // The second is like another object: it gets only what was changed.
  std::vector<TextAnswer> answers{{shown}, {}};
  if (!EditEachInDialog<TextAnswer>(parent, QObject::tr(title), {field}, answers, 0)) return {};
  const QString& chosen = answers.back().text;
  return chosen.isEmpty() ? std::nullopt : std::optional(chosen);
}

// Arrow keys and wheel go on from the size that stands there, whether or not the list has it. A click on the
// box that closes its list without a choice gives it the keyboard: the size can be typed instead. After
// Escape and a click elsewhere the keyboard stays where it was.
class SizeCombo final : public QComboBox {
public:
  SizeCombo() {
    connect(this, &QComboBox::activated, this, [this] { m_isUnchosen = false; });
    // Who takes the size shows it anew.
    connect(
        this, &QComboBox::activated, this, [this] { MarkSize(false); }, Qt::QueuedConnection);
  }

  void hidePopup() override {
    m_isUnchosen = view()->isVisible();
    const bool isClicked = rect().contains(mapFromGlobal(QCursor::pos()));
    QComboBox::hidePopup();
    // A choice is told next.
    QTimer::singleShot(0, this, [this, isClicked] {
      if (std::exchange(m_isUnchosen, false)) MarkSize(isClicked);
    });
  }

protected:
  // What is typed while the list is open belongs into the box: the list would look for sizes that begin so.
  bool eventFilter(QObject* watched, QEvent* event) override {
    const auto* key = event->type() == QEvent::KeyPress ? static_cast<QKeyEvent*>(event) : nullptr;
    if (key && key->matches(QKeySequence::Cancel)) {
      hidePopup();
      m_isUnchosen = false;
      MarkSize(false);
      return true;
    }
    if (!key || key->text().isEmpty() || !key->text()[0].isDigit())
      return QComboBox::eventFilter(watched, event);
    hidePopup();
    m_isUnchosen = false;
    MarkSize(true);
    lineEdit()->insert(key->text());
    return true;
  }
  void keyPressEvent(QKeyEvent* event) override {
    const bool isPlain = !(event->modifiers() & (Qt::AltModifier | Qt::ControlModifier));
    if (isPlain && event->key() == Qt::Key_Down) return ChooseNext(1);
    if (isPlain && event->key() == Qt::Key_Up) return ChooseNext(-1);
    // The toolkit would take the size that stands there for one that was chosen.
    const QSignalBlocker blocker(event->key() == Qt::Key_Return || event->key() == Qt::Key_Enter ? this
                                                                                                 : nullptr);
    QComboBox::keyPressEvent(event);
  }
  void wheelEvent(QWheelEvent* event) override {
    if (event->angleDelta().y() != 0) ChooseNext(event->angleDelta().y() < 0 ? 1 : -1);
  }

private:
  // Where the box has the keyboard, what is typed next takes the size's place.
  void MarkSize(bool isClicked) {
    if (isClicked) {
      // It may have it only because its list had it.
      clearFocus();
      lineEdit()->setFocus(Qt::MouseFocusReason);
    }
    if (lineEdit()->hasFocus()) lineEdit()->selectAll();
  }
  void ChooseNext(int way) {
    const int now = TypedSize(*this);
    const int* next = way > 0 ? std::ranges::upper_bound(kSizes, now) : std::ranges::lower_bound(kSizes, now);
    const auto index = static_cast<int>(next - kSizes) - (way < 0 ? 1 : 0);
    if (index < 0 || index >= count()) return;
    setCurrentIndex(index);
    const bool hadKeyboard = hasFocus();
    emit activated(index);
    // A text that is written takes it with its new size, and the next key would go there.
    if (hadKeyboard) setFocus(Qt::OtherFocusReason);
  }

  bool m_isUnchosen = false;
};

}  // namespace

int TypedSize(const QComboBox& sizeBox) { return SizeIn(sizeBox.currentText()); }

QComboBox* MakeTextSizeBox() {
  auto* box = new SizeCombo;
  box->setEditable(true);
  box->setInsertPolicy(QComboBox::NoInsert);
  // Letters have whole sizes; who types 10.5 gets 10.
  static const QRegularExpression kSize(QStringLiteral("([1-9][0-9]{0,2}|[1-4][0-9]{3}|5000)([.,][0-9]*)?"));
  box->setValidator(new QRegularExpressionValidator(kSize, box));
  // It would make 200 of 20.
  box->setCompleter(nullptr);
  MarkWhenClicked(*box->lineEdit());
  GuardFromWheel(*box);
  for (const int size : kSizes) box->addItem(QString::number(size));
  box->view()->installEventFilter(box);
  return box;
}

void ShowSize(QComboBox& sizeBox, int size) {
  const QString text = QString::number(size);
  // Else leaving the box would choose it.
  sizeBox.setCurrentIndex(sizeBox.findText(text));
  sizeBox.setEditText(text);
}

bool ChooseFontFace(QWidget* parent, QString& face) {
  const std::optional<QString> chosen =
      Choose(parent, "Font Name", F::FontFace<&TextAnswer::text>(1012, "Font Name:"), face);
  if (chosen) face = *chosen;
  return chosen.has_value();
}

bool ChooseTextSize(QWidget* parent, int& size) {
  const std::optional<QString> chosen =
      Choose(parent, "Font Size Selection", F::Own<&TextAnswer::text>(1012, "Font Size:", SizeBox),
             QString::number(size));
  if (!chosen || SizeIn(*chosen) < 1) return false;
  size = SizeIn(*chosen);
  return true;
}
