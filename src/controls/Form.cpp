#include "controls/Form.h"

#include <QCheckBox>
#include <QColorDialog>
#include <QComboBox>
#include <QDoubleSpinBox>
#include <QFormLayout>
#include <QLabel>
#include <QLineEdit>
#include <QPushButton>
#include <QSlider>

namespace {

// Any editor's value, so that one routine loads and stores them all.
QVariant ValueOf(const QWidget* editor) {
  if (const auto* box = qobject_cast<const QDoubleSpinBox*>(editor)) return box->value();
  if (const auto* slider = qobject_cast<const QSlider*>(editor)) return slider->value();
  if (const auto* check = qobject_cast<const QCheckBox*>(editor)) return check->isChecked();
  if (const auto* choice = qobject_cast<const QComboBox*>(editor)) return choice->currentIndex();
  if (const auto* text = qobject_cast<const QLineEdit*>(editor)) return text->text();
  return editor->property("value");
}

void SetValueOf(QWidget* editor, const QVariant& value) {
  if (auto* box = qobject_cast<QDoubleSpinBox*>(editor)) {
    box->setValue(value.toDouble());
  } else if (auto* slider = qobject_cast<QSlider*>(editor)) {
    slider->setValue(value.toInt());
  } else if (auto* check = qobject_cast<QCheckBox*>(editor)) {
    check->setChecked(value.toBool());
  } else if (auto* choice = qobject_cast<QComboBox*>(editor)) {
    choice->setCurrentIndex(value.toInt());
  } else if (auto* text = qobject_cast<QLineEdit*>(editor)) {
    text->setText(value.toString());
  } else {
    editor->setProperty("value", value);
  }
}

}  // namespace

FormWidget::FormWidget(QList<FormField> fields, QWidget* parent) : QWidget(parent) {
  auto* layout = new QFormLayout(this);
  for (const FormField& field : fields) {
    const QString label = tr(field.label);
    if (field.kind == FieldKind::Heading) {
      layout->addRow(new QLabel(QStringLiteral("<b>%1</b>").arg(label.toHtmlEscaped())));
      continue;
    }
    QWidget* editor = MakeEditor(field);
    editor->setObjectName(QString::fromLatin1(field.id));
    if (field.kind == FieldKind::Check) {
      layout->addRow(editor);
    } else {
      layout->addRow(label, editor);
    }
    m_rows.push_back({field, editor});
  }
}

QWidget* FormWidget::MakeEditor(const FormField& field) {
  const auto changed = [this, id = QString::fromLatin1(field.id)] {
    if (!m_loading) emit Changed(id);
  };
  switch (field.kind) {
    case FieldKind::Number: {
      auto* box = new QDoubleSpinBox;
      box->setRange(field.minimum, field.maximum);
      box->setDecimals(field.decimals);
      box->setKeyboardTracking(false);
      connect(box, &QDoubleSpinBox::valueChanged, this, changed);
      return box;
    }
    case FieldKind::Slider: {
      auto* slider = new QSlider(Qt::Horizontal);
      slider->setRange(Truncate(field.minimum), Truncate(field.maximum));
      slider->setTracking(false);
      connect(slider, &QSlider::valueChanged, this, changed);
      return slider;
    }
    case FieldKind::Check: {
      auto* check = new QCheckBox(tr(field.label));
      check->setSizePolicy(QSizePolicy::Maximum, QSizePolicy::Fixed);
      connect(check, &QCheckBox::toggled, this, changed);
      return check;
    }
    case FieldKind::Choice: {
      auto* choice = new QComboBox;
      choice->addItems(field.choices);
      connect(choice, &QComboBox::currentIndexChanged, this, changed);
      return choice;
    }
    case FieldKind::Colour: {
      auto* button = new QPushButton;
      connect(button, &QPushButton::clicked, this, [this, button, changed] {
        const ColorRef old = button->property("value").toUInt();
        const QColor chosen = QColorDialog::getColor(ToQColor(ToArgb(old)), this);
        if (!chosen.isValid()) return;
        button->setProperty("value", FromQColor(chosen));
        changed();
      });
      return button;
    }
    default: {
      auto* text = new QLineEdit;
      connect(text, &QLineEdit::editingFinished, this, changed);
      return text;
    }
  }
}

void FormWidget::Load(const void* values) {
  m_loading = true;
  for (const Row& row : m_rows) SetValueOf(row.editor, row.field.get(values));
  m_loading = false;
}

void FormWidget::Store(void* values) const {
  for (const Row& row : m_rows) row.field.set(values, ValueOf(row.editor));
}
