#include "controls/NumberBox.h"

#include <QLineEdit>
#include <QRegularExpression>

#include "controls/MarkWhenClicked.h"

NumberBox::NumberBox(QWidget* parent) : QDoubleSpinBox(parent) {
  setLocale(QLocale::c());
  setKeyboardTracking(false);
  MarkWhenClicked(*lineEdit(), [this] { selectAll(); });
  // False again when all of it was taken back.
  connect(lineEdit(), &QLineEdit::textEdited, this, [this] { m_isTyped = lineEdit()->isModified(); });
  connect(this, &QDoubleSpinBox::valueChanged, this, [this] {
    m_isTyped = false;
    emit Given();
  });
  connect(this, &QDoubleSpinBox::editingFinished, this, &NumberBox::TakeTypedText);
}

void NumberBox::TakeTypedText() {
  interpretText();
  if (std::exchange(m_isTyped, false)) emit Given();
}

// --- Reading ---

QString NumberBox::PlainNumber(const QString& text) const {
  QString number = text;
  if (number.endsWith(suffix())) number.chop(suffix().size());
  number = number.trimmed().replace(u'\u2212', u'-');
  const QString thousands = QRegularExpression::escape(QLocale().groupSeparator());
  const QRegularExpression parted(QStringLiteral("^-?[1-9]\\d{0,2}(%1\\d{3})+(?!\\d)").arg(thousands));
  const auto length = parted.match(number).capturedLength();
  number.replace(0, length, number.left(length).remove(QLocale().groupSeparator()));
  return number.replace(u',', u'.');
}

// Decimals that the field doesn't show are dropped.
double NumberBox::valueFromText(const QString& text) const {
  const QString number = PlainNumber(text);
  const auto point = number.indexOf(u'.');
  return (point < 0 ? number : number.left(point + 1 + decimals())).toDouble();
}

// A number beyond the range becomes the nearest one when it is taken.
QValidator::State NumberBox::validate(QString& text, int&) const {
  static const QRegularExpression strange(QStringLiteral("[^-0-9. ]"));
  const QString number = PlainNumber(text);
  if (number.contains(strange) || (minimum() >= 0 && number.contains(u'-'))) return QValidator::Invalid;
  bool isNumber = false;
  number.toDouble(&isNumber);
  return isNumber ? QValidator::Acceptable : QValidator::Intermediate;
}

// --- Marking ---

// A step marks the number as if it were typed into next, also while the keyboard is elsewhere.
void NumberBox::stepBy(int steps) {
  QDoubleSpinBox::stepBy(steps);
  if (!hasFocus()) lineEdit()->deselect();
}
