/*
 * Acts as a user through clicks, typed keys and the signals that widgets send. A timer finds the
 * active modal dialog and answers it; dialogs that don't block are answered on request. Apart from
 * file and colour dialogs, an answer walks the widgets, notes the name of each field that can be
 * changed, changes one of them and accepts. The name of that field stays from one dialog to the
 * next until ChooseField sets another.
 */
#include "OneFieldUser.h"

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QApplication>
#include <QButtonGroup>
#include <QColorDialog>
#include <QFileDialog>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTest>

#include "controls/HotFontCombo.h"
#include "controls/NumberBox.h"
#include "controls/XColourPicker.h"
#include "ui/ModalDialog.h"

namespace {

using Change = std::function<void()>;

constexpr ColorRef kColor = MakeColorRef(17, 99, 201);

// Of so many.
constexpr int Chosen(qsizetype count) { return static_cast<int>(count * 2 / 3); }

// Of a group only the button at two thirds yields a change, so the group counts as one field: of 3
// buttons it is index 2. A button without a group is a list of one, where index 0 is itself.
Change ChangeOfButton(QAbstractButton& button) {
  if (!button.isCheckable()) return {};
  const QList<QAbstractButton*> choices = button.group() ? button.group()->buttons() : QList{&button};
  if (choices[Chosen(choices.size())] != &button) return {};
  return [&button] { button.click(); };
}

// Also what shows already is chosen once more; only switches change sides. None for what nobody changes.
Change ChangeOf(QWidget& part) {
  if (auto* number = qobject_cast<NumberBox*>(&part))
    return [number] {
      // A range of 0 to 100 gives 30.
      const double value = number->minimum() + (number->maximum() - number->minimum()) * 0.3;
      number->selectAll();
      QTest::keyClicks(number, QString::number(value, 'f', number->decimals()));
      number->TakeTypedText();
    };
  if (auto* fonts = qobject_cast<CHotFontCombo*>(&part))
    return [fonts] {
      fonts->SetFace(QStringLiteral("DejaVu Serif"));
      emit fonts->FaceChosen(fonts->Face());
    };
  if (auto* list = qobject_cast<QComboBox*>(&part)) return [list] { Choose(*list, Chosen(list->count())); };
  if (auto* colour = qobject_cast<CXColourPicker*>(&part))
    return [colour] {
      colour->SetColour(kColor);
      emit colour->Accepted(colour->Colour());
    };
  if (auto* button = qobject_cast<QAbstractButton*>(&part)) return ChangeOfButton(*button);
  // The line edit inside a spin box or combo box would otherwise count as a field of its own.
  if (qobject_cast<QAbstractSpinBox*>(part.parent()) || qobject_cast<QComboBox*>(part.parent())) return {};
  if (auto* line = qobject_cast<QLineEdit*>(&part))
    return [line] {
      line->selectAll();
      QTest::keyClicks(line, "Typed");
      emit line->editingFinished();
    };
  if (auto* lines = qobject_cast<QPlainTextEdit*>(&part))
    return [lines] { lines->setPlainText(QStringLiteral("Typed")); };
  return {};
}

// By the identifier that dialogs and panes give it.
QString NameOf(const QWidget& part) {
  // Unnamed inner parts go by their nearest named ancestor. The window's own name is never taken;
  // the class name serves instead.
  for (const QWidget* named = &part; !named->isWindow(); named = named->parentWidget())
    if (!named->objectName().isEmpty()) return named->objectName();
  return QString::fromLatin1(part.metaObject()->className());
}

void ChooseItem(QAbstractItemView& list) {
  if (!list.model() || list.model()->rowCount() == 0) return;
  const QModelIndex item = list.model()->index(Chosen(list.model()->rowCount()), 0);
  list.setCurrentIndex(item);
  emit list.clicked(item);
}

}  // namespace

const QString OneFieldUser::kNoField = QStringLiteral("none");

OneFieldUser::OneFieldUser() {
  QObject::connect(&m_timer, &QTimer::timeout, [this] {
    if (auto* dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget())) Answer(*dialog);
  });
  // An interval of 0 fires whenever the event loop is idle, also in the loop that a dialog's
  // exec() runs, so the answer comes while the caller still waits.
  m_timer.start(0);
}

// What is chosen in lists, the fields beside them are for.
void OneFieldUser::Use(const QWidget& window) {
  Change chosen;
  for (QWidget* part : window.findChildren<QWidget*>()) {
    // Both states are asked relative to the window, so a pane that was never shown still has
    // fields to use.
    if (part->window() != window.window() || !part->isEnabledTo(&window) || !part->isVisibleTo(&window))
      continue;
    if (auto* list = qobject_cast<QAbstractItemView*>(part)) {
      if (m_field != kNoField) ChooseItem(*list);
    } else if (Change change = ChangeOf(*part)) {
      m_seen += NameOf(*part);
      if (m_field.isEmpty()) m_field = m_seen.back();
      if (m_field == m_seen.back() && !chosen) chosen = std::move(change);
    }
  }
  // Made after the walk, so that the fields are noted before the change can alter what is shown or
  // enabled.
  if (chosen) chosen();
}

void OneFieldUser::AnswerOpenDialogs(const QWidget& window) {
  for (auto* dialog : window.findChildren<QDialog*>())
    if (dialog->isVisible()) Answer(*dialog);
}

void OneFieldUser::Answer(QDialog& dialog) {
  if (qobject_cast<QFileDialog*>(&dialog)) return dialog.reject();
  if (auto* colours = qobject_cast<QColorDialog*>(&dialog))
    colours->setCurrentColor(ToQColor(kColor, 255));
  else
    Use(dialog);
  dialog.accept();
}
