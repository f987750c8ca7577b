#include "controls/KeptColours.h"

#include <QColorDialog>
#include <QEvent>
#include <QPushButton>
#include <QSettings>

#include "controls/ColourTable.h"

namespace {

constexpr ColorRef kFree = 0xFFFFFF;

// Toolkits up to 6.8 keep them there by themselves; newer ones forget them when the program ends.
QSettings StoredColours() { return QSettings(QSettings::UserScope, QStringLiteral("QtProject")); }
QString StoredName(int place) { return QStringLiteral("Qt/customColors/%1").arg(place); }

// Another window of the program may have added some.
void TakeStored() {
  const QSettings stored = StoredColours();
  for (int i = 0; i < QColorDialog::customCount(); ++i)
    if (const QVariant colour = stored.value(StoredName(i)); colour.isValid())
      QColorDialog::setCustomColor(i, QColor::fromRgba(colour.toUInt()));
}

CustomColours DialogColours() {
  CustomColours shown;
  for (size_t i = 0; i < shown.size(); ++i)
    shown[i] = FromQColor(QColorDialog::customColor(static_cast<int>(i)));
  return shown;
}

void Store(const CustomColours& kept) {
  QSettings stored = StoredColours();
  for (int i = 0; i < QColorDialog::customCount(); ++i) {
    const QColor colour = ToQColor(ToArgb(kept.at(i)));
    QColorDialog::setCustomColor(i, colour);
    stored.setValue(StoredName(i), colour.rgba());
  }
}

bool Has(const CustomColours& kept, ColorRef colour) { return std::ranges::find(kept, colour) != kept.end(); }

// Those kept long ago stay: the last place gives way where none is free.
void Keep(CustomColours& kept, ColorRef colour) {
  if (Has(kept, colour)) return;
  const auto free = std::ranges::find(kept, kFree);
  (free == kept.end() ? kept.back() : *free) = colour;
}

bool IsNamed(ColorRef colour) {
  return std::ranges::any_of(ColourTable, [=](const auto& named) { return named.color == colour; });
}

// On a Wayland desktop older toolkits take every place of the screen for black.
void HideBlindPicker(const QColorDialog& dialog) {
  if (QT_VERSION >= QT_VERSION_CHECK(6, 6, 0) || !qEnvironmentVariableIsSet("WAYLAND_DISPLAY")) return;
  for (QPushButton* button : dialog.findChildren<QPushButton*>())
    if (button->text() == QColorDialog::tr("&Pick Screen Color")) button->hide();
}

// A click in the toolkit's rainbow leaves the value as it is, and with none every colour is black.
class FullValueFromBlack final : public QObject {
public:
  explicit FullValueFromBlack(QColorDialog& dialog) : m_dialog(dialog) {
    for (QWidget* part : dialog.findChildren<QWidget*>())
      if (QByteArrayView(part->metaObject()->className()).endsWith("QColorPicker"))
        part->installEventFilter(this);
  }

protected:
  bool eventFilter(QObject*, QEvent* event) override {
    if (event->type() == QEvent::MouseButtonPress && m_dialog.currentColor().value() == 0)
      m_dialog.setCurrentColor(Qt::white);
    return false;
  }

private:
  QColorDialog& m_dialog;
};

}  // namespace

CustomColours KeptColours() {
  TakeStored();
  return DialogColours();
}

bool RunColourDialog(QColorDialog& dialog) {
  const CustomColours before = KeptColours();
  const FullValueFromBlack rainbow(dialog);
  HideBlindPicker(dialog);
  const bool isConfirmed = dialog.exec() == QDialog::Accepted;
  CustomColours kept = isConfirmed ? DialogColours() : before;
  // Each dialog adds from the first place on, whatever is there.
  for (size_t i = 0; i < kept.size(); ++i)
    if (kept[i] != before[i] && Has(kept, kFree)) Keep(kept, before[i]);
  if (const ColorRef chosen = FromQColor(dialog.currentColor()); isConfirmed && !IsNamed(chosen))
    Keep(kept, chosen);
  Store(kept);
  return isConfirmed;
}

QColor AskForColour(const QColor& shown, QWidget* parent) {
  QColorDialog dialog(shown, parent);
  return RunColourDialog(dialog) ? dialog.currentColor() : QColor();
}
