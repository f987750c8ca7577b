#include "controls/NumberBox.h"

#include <cmath>

#include <QLineEdit>
#include <QRegularExpression>
#include <QTimer>
#include <QToolTip>

#include "controls/MarkWhenClicked.h"
#include "platform/Geometry.h"

namespace {

struct LengthUnit {
  const char* name;
  double perInch;
};

constexpr LengthUnit kLengths[] = {
    {"mm", 25.4}, {"cm", 2.54}, {"in", 1}, {"px", kUnitsPerInch}, {"pixels", kUnitsPerInch}};

const LengthUnit* FindLength(const QString& name) {
  const auto* found = std::ranges::find_if(kLengths, [&](const LengthUnit& unit) {
    return name.compare(QLatin1String(unit.name), Qt::CaseInsensitive) == 0;
  });
  return found == std::end(kLengths) ? nullptr : found;
}

bool BeginsLength(const QString& letters) {
  return std::ranges::any_of(kLengths, [&](const LengthUnit& unit) {
    return QLatin1String(unit.name).startsWith(letters, Qt::CaseInsensitive);
  });
}

// The unit of a field that shows " px" or " (Pixels)".
const LengthUnit* LengthIn(QString suffix) {
  return FindLength(suffix.removeIf([](QChar sign) { return !sign.isLetter(); }));
}

}  // namespace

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

NumberBox::Typed NumberBox::Read(const QString& text) const {
  QString number = text;
  if (number.endsWith(suffix())) number.chop(suffix().size());
  const auto letters = std::ranges::find_if(number, [](QChar sign) { return sign.isLetter(); });
  const QString unit = number.sliced(letters - number.begin()).trimmed();
  number.truncate(letters - number.begin());
  number = number.trimmed().replace(u'\u2212', u'-');
  const QString thousands = QRegularExpression::escape(QLocale().groupSeparator());
  const QRegularExpression parted(QStringLiteral("^-?[1-9]\\d{0,2}(%1\\d{3})+(?!\\d)").arg(thousands));
  const auto length = parted.match(number).capturedLength();
  number.replace(0, length, number.left(length).remove(QLocale().groupSeparator()));
  return {number.replace(u',', u'.'), unit};
}

// Decimals that the field doesn't show are dropped.
double NumberBox::valueFromText(const QString& text) const {
  const auto [number, unit] = Read(text);
  const LengthUnit *typed = FindLength(unit), *own = LengthIn(suffix());
  if (typed && own && typed != own) {
    const double steps = std::pow(10.0, decimals());
    return std::round(number.toDouble() / typed->perInch * own->perInch * steps) / steps;
  }
  const auto point = number.indexOf(u'.');
  return (point < 0 ? number : number.left(point + 1 + decimals())).toDouble();
}

// A number beyond the range becomes the nearest one when it is taken.
QValidator::State NumberBox::validate(QString& text, int&) const {
  static const QRegularExpression strange(QStringLiteral("[^-0-9. ]"));
  const auto [number, unit] = Read(text);
  const bool isLength = LengthIn(suffix()), mayTellLength = isLength || suffix().isEmpty();
  if (!unit.isEmpty() && !(mayTellLength && BeginsLength(unit))) return QValidator::Invalid;
  if (number.contains(strange) || (minimum() >= 0 && number.contains(u'-'))) return QValidator::Invalid;
  bool isNumber = false;
  number.toDouble(&isNumber);
  // Fields without a unit count in pixels, if in lengths at all.
  const LengthUnit* length = FindLength(unit);
  const bool isKnown = unit.isEmpty() || (length && (isLength || length->perInch == kUnitsPerInch));
  return isNumber && isKnown ? QValidator::Acceptable : QValidator::Intermediate;
}

// The number before comes back. Who typed a length where none belongs is told why.
void NumberBox::fixup(QString& text) const {
  if (!suffix().isEmpty() || Read(text).unit.isEmpty()) return;
  // The field loses the keyboard next, which would hide it.
  constexpr int kUntilLeft = 200;  // ms
  QTimer::singleShot(kUntilLeft, this, [this] {
    QToolTip::showText(mapToGlobal(rect().bottomLeft()), tr("Type the number without a unit."));
  });
}

// --- Marking ---

// From 3.4 upwards comes 4, and from there 5. A step marks the number as if it were typed into next, also
// while the keyboard is elsewhere.
void NumberBox::stepBy(int steps) {
  interpretText();
  constexpr double kNoise = 1e-6;
  const double passed = value() / singleStep();
  const double start = steps > 0 ? std::floor(passed + kNoise) : std::ceil(passed - kNoise);
  m_isStepping = true;
  setValue((start + steps) * singleStep());
  m_isStepping = false;
  selectAll();
  if (!hasFocus()) lineEdit()->deselect();
}
