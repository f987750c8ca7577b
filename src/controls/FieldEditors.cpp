#include <QButtonGroup>
#include <QCheckBox>
#include <QComboBox>
#include <QFileDialog>
#include <QGridLayout>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QPushButton>
#include <QRadioButton>
#include <QSlider>

#include "controls/ButtonQx.h"
#include "controls/Form.h"
#include "controls/HotFontCombo.h"
#include "controls/NumberBox.h"
#include "controls/SampleButton.h"
#include "controls/WheelGuard.h"
#include "controls/XColourPicker.h"

namespace {

NumberBox* MakeNumberBox(const FormField& field) {
  auto* box = new NumberBox;
  box->setRange(field.minimum, field.maximum);
  box->setDecimals(field.decimals);
  // Nobody steps by hundredths; halves are for what may be less than one.
  box->setSingleStep(field.minimum > 0 && field.minimum < 1 ? 0.5 : 1);
  box->setSuffix(QString::fromUtf8(field.unit));
  box->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
  // Boxes below one another have one width, whatever their ranges.
  box->setMinimumWidth(box->fontMetrics().horizontalAdvance(QStringLiteral("000000000")));
  GuardFromWheel(*box);
  return box;
}

FieldChange ChangeOf(const NumberBox& box) {
  return box.IsStepping() ? FieldChange::Stepping : FieldChange::Given;
}

// A container without margins for what belongs together.
template <class Layout>
Layout* MakeBox(QWidget*& box) {
  box = new QWidget;
  auto* layout = new Layout(box);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->setSpacing(4);
  return layout;
}

// Buttons of which one is chosen.
FieldEditor MakeButtons(const FormField& field, const FieldChanged& changed,
                        QAbstractButton* (*make)(const FormField& field, const FormOption& option)) {
  QWidget* box = nullptr;
  auto* grid = MakeBox<QGridLayout>(box);
  box->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
  auto* group = new QButtonGroup(box);
  const int columns = std::max(1, field.columns);
  int place = 0;
  for (const FormOption& option : field.options) {
    QAbstractButton* button = make(field, option);
    if (option.id != 0) button->setObjectName(QString::number(option.id));
    group->addButton(button, option.value);
    grid->addWidget(button, place / columns, place % columns);
    ++place;
    if (!*option.text) button->setAccessibleName(QString::number(place));
  }
  QObject::connect(group, &QButtonGroup::idClicked, box, [changed] { changed(FieldChange::Given); });
  return {box, [group] { return group->checkedId(); },
          [group](const QVariant& value) {
            // An exclusive group never lets its last choice go.
            group->setExclusive(false);
            for (QAbstractButton* button : group->buttons())
              button->setChecked(group->id(button) == value.toInt());
            group->setExclusive(true);
          }};
}

CButtonQx* MakeSampleButton(const FormField& field, const FormOption& option) {
  return new SampleButton(field.size, [&field, value = option.value](QPainter& painter, const QRectF& box) {
    field.paintSample(painter, box, field.values, value);
  });
}

}  // namespace

FieldEditor FieldEditors::Number(const FormField& field, const FieldChanged& changed) {
  NumberBox* box = MakeNumberBox(field);
  QObject::connect(box, &NumberBox::Given, box, [=] { changed(ChangeOf(*box)); });
  // What is there shows as it is, also beyond what is usual.
  return {box, [box] { return box->value(); },
          [box, &field](const QVariant& value) {
            const double number = value.toDouble();
            box->setRange(std::min(field.minimum, number), std::max(field.maximum, number));
            box->setValue(number);
          }};
}

FieldEditor FieldEditors::Slider(const FormField& field, const FieldChanged& changed) {
  QWidget* pair = nullptr;
  auto* layout = MakeBox<QHBoxLayout>(pair);
  auto* slider = new QSlider(Qt::Horizontal);
  NumberBox* box = MakeNumberBox(field);
  box->setMinimumWidth(0);
  if (field.typedMinimum < field.typedMaximum) box->setRange(field.typedMinimum, field.typedMaximum);
  const double steps = std::pow(10.0, field.decimals);
  slider->setRange(qRound(field.minimum * steps), qRound(field.maximum * steps));
  slider->setPageStep(std::max(1, (slider->maximum() - slider->minimum()) / 10));
  slider->setMinimumWidth(60);
  GuardFromWheel(*slider);
  layout->addWidget(slider, 1);
  layout->addWidget(box);
  // Who comes by the keyboard types the number, and goes on to the next or the last field.
  slider->setFocusPolicy(Qt::ClickFocus);
  pair->setFocusProxy(box);

  // A slider that is let go where it was taken changed nothing.
  const auto isMoved = std::make_shared<bool>(false);
  QObject::connect(slider, &QSlider::valueChanged, box, [=](int position) {
    if (qRound(box->value() * steps) == position) return;
    const QSignalBlocker blocker(box);
    box->setValue(position / steps);
    *isMoved = slider->isSliderDown();
    changed(*isMoved ? FieldChange::Trying : FieldChange::Stepping);
  });
  QObject::connect(slider, &QSlider::sliderReleased, box, [=] {
    if (std::exchange(*isMoved, false)) changed(FieldChange::Given);
  });
  QObject::connect(box, &NumberBox::Given, slider, [=] {
    const QSignalBlocker blocker(slider);
    slider->setValue(qRound(box->value() * steps));
    changed(ChangeOf(*box));
  });
  return {pair, [box] { return box->value(); },
          [box](const QVariant& value) { box->setValue(value.toDouble()); }};
}

FieldEditor FieldEditors::Check(const FormField& field, const FieldChanged& changed) {
  auto* check = new QCheckBox(FormWidget::tr(field.label));
  // A click beside it does nothing.
  check->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
  QObject::connect(check, &QCheckBox::clicked, check, [changed] { changed(FieldChange::Given); });
  return {check, [check] { return check->isChecked(); },
          [check](const QVariant& value) { check->setChecked(value.toBool()); }};
}

FieldEditor FieldEditors::Choice(const FormField& field, const FieldChanged& changed) {
  auto* choice = new QComboBox;
  for (const FormOption& option : field.options) {
    const int place = choice->count();
    choice->addItem(option.picture, FormWidget::tr(option.text), option.value);
    if (!*option.text) choice->setItemData(place, QString::number(place + 1), Qt::AccessibleTextRole);
  }
  if (!field.size.isEmpty()) choice->setIconSize(field.size);
  GuardFromWheel(*choice);
  QObject::connect(choice, &QComboBox::activated, choice, [changed] { changed(FieldChange::Stepping); });
  return {choice, [choice] { return choice->currentData(); },
          [choice](const QVariant& value) { choice->setCurrentIndex(choice->findData(value.toInt())); }};
}

FieldEditor FieldEditors::Radio(const FormField& field, const FieldChanged& changed) {
  return MakeButtons(field, changed, [](const FormField&, const FormOption& option) -> QAbstractButton* {
    return new QRadioButton(FormWidget::tr(option.text));
  });
}

FieldEditor FieldEditors::Option(const FormField& field, const FieldChanged& changed) {
  auto* button = new QRadioButton(FormWidget::tr(field.label));
  // The form unchecks the others: they show the same member.
  button->setAutoExclusive(false);
  const int value = static_cast<int>(field.minimum);
  QObject::connect(button, &QRadioButton::clicked, button, [=] {
    button->setChecked(true);
    changed(FieldChange::Given);
  });
  return {button, [=] { return button->isChecked() ? value : value - 1; },
          [=](const QVariant& shown) { button->setChecked(shown.toInt() == value); }};
}

FieldEditor FieldEditors::Pictures(const FormField& field, const FieldChanged& changed) {
  return MakeButtons(
      field, changed, [](const FormField& whole, const FormOption& option) -> QAbstractButton* {
        CButtonQx* button = whole.paintSample ? MakeSampleButton(whole, option) : new CButtonQx;
        button->setIcon(option.picture);
        button->setIconSize(whole.size);
        button->setToolTip(FormWidget::tr(option.text));
        button->setAccessibleName(button->toolTip());
        button->setCheckable(true);
        return button;
      });
}

FieldEditor FieldEditors::Colour(const FormField&, const FieldChanged& changed) {
  auto* picker = new CXColourPicker;
  QObject::connect(picker, &CXColourPicker::Accepted, picker, [changed] { changed(FieldChange::Given); });
  return {picker, [picker] { return picker->Colour(); },
          [picker](const QVariant& value) { picker->SetColour(value.toUInt()); }};
}

FieldEditor FieldEditors::Text(const FormField&, const FieldChanged& changed) {
  auto* text = new QLineEdit;
  QObject::connect(text, &QLineEdit::textEdited, text, [changed] { changed(FieldChange::Trying); });
  QObject::connect(text, &QLineEdit::editingFinished, text, [=] {
    if (text->isModified()) changed(FieldChange::Given);
    text->setModified(false);
  });
  return {text, [text] { return text->text(); },
          [text](const QVariant& value) { text->setText(value.toString()); }};
}

FieldEditor FieldEditors::Lines(const FormField& field, const FieldChanged& changed) {
  auto* text = new QPlainTextEdit;
  text->setTabChangesFocus(true);
  text->setMinimumHeight(field.columns * text->fontMetrics().lineSpacing() + 12);
  QObject::connect(text, &QPlainTextEdit::textChanged, text, [changed] { changed(FieldChange::Stepping); });
  return {text, [text] { return text->toPlainText(); },
          [text](const QVariant& value) { text->setPlainText(value.toString()); }};
}

FieldEditor FieldEditors::FontFace(const FormField&, const FieldChanged& changed) {
  auto* fonts = new CHotFontCombo;
  QObject::connect(fonts, &CHotFontCombo::FaceChosen, fonts, [changed] { changed(FieldChange::Stepping); });
  return {fonts, [fonts] { return fonts->Face(); },
          [fonts](const QVariant& value) { fonts->SetFace(value.toString()); }};
}

FieldEditor FieldEditors::Folder(const FormField& field, const FieldChanged& changed) {
  QWidget* pair = nullptr;
  auto* layout = MakeBox<QHBoxLayout>(pair);
  const FieldEditor text = Text(field, changed);
  auto* path = static_cast<QLineEdit*>(text.widget);
  path->setMinimumWidth(path->fontMetrics().horizontalAdvance(u'x') * 30);
  auto* browse = new QPushButton(QStringLiteral("..."));
  browse->setAutoDefault(false);
  browse->setFixedWidth(browse->fontMetrics().horizontalAdvance(u'x') * 5);
  browse->setObjectName(QString::number(field.columns));
  browse->setToolTip(FormWidget::tr("Choose a folder"));
  layout->addWidget(path, 1);
  layout->addWidget(browse);
  // Paths are long.
  pair->setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  pair->setFocusProxy(path);
  QObject::connect(browse, &QPushButton::clicked, path, [=] {
    const QString chosen = QFileDialog::getExistingDirectory(path->window(), {}, path->text());
    if (chosen.isEmpty()) return;
    path->setText(chosen);
    changed(FieldChange::Given);
  });
  return {pair, text.value, text.show};
}
