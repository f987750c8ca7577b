#include "controls/Form.h"

#include <QBoxLayout>
#include <QGridLayout>
#include <QLabel>
#include <QPushButton>
#include <QScrollArea>
#include <QScrollBar>

#include "controls/NumberBox.h"

namespace {

// A field's number as the widget shows it: cut, not rounded, but for the noise of single precision.
QVariant ShownNumber(double value, const FormField& field) {
  const double steps = std::pow(10.0, field.decimals);
  const double scaled = value * field.factor * steps;
  return std::trunc(scaled + std::copysign(1e-4, scaled)) / steps;
}

// A list shows the choice that is nearest.
QVariant ToShown(const QVariant& value, const FormField& field) {
  const bool isTyped = value.typeId() == QMetaType::Double && field.options.empty();
  return isTyped ? ShownNumber(value.toDouble(), field) : value;
}

QVariant FromShown(const QVariant& shown, const FormField& field) {
  return field.factor == 1 ? shown : QVariant(shown.toDouble() / field.factor);
}

class PreviewWidget final : public QWidget {
public:
  using Paint = std::function<void(QPainter& painter, const QRectF& box)>;

  PreviewWidget(QSize size, Paint paint) : m_paint(std::move(paint)) {
    setMinimumSize(size);
    setSizePolicy(QSizePolicy::Expanding, QSizePolicy::Fixed);
  }
  QSize sizeHint() const override { return minimumSize(); }

protected:
  void paintEvent(QPaintEvent*) override {
    QPainter painter(this);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setPen(palette().color(QPalette::Mid));
    painter.setBrush(Qt::white);
    const QRectF frame = QRectF(rect()).adjusted(0.5, 0.5, -0.5, -0.5);
    painter.drawRect(frame);
    painter.setClipRect(frame.adjusted(0.5, 0.5, -0.5, -0.5));
    painter.setPen(Qt::NoPen);
    m_paint(painter, frame);
  }

private:
  Paint m_paint;
};

// Screen readers say the last words before a field with each of its parts.
void NameParts(QWidget& field, const QString& name) {
  field.setAccessibleName(name);
  for (QWidget* part : field.findChildren<QWidget*>())
    if (!qobject_cast<QAbstractButton*>(part)) part->setAccessibleName(name);
}

// Where the next line goes: columns of two cells, for labels and for widgets.
class FormLayout {
public:
  explicit FormLayout(QWidget* parent) : m_columns(new QHBoxLayout(parent)) {
    m_columns->setContentsMargins(8, 6, 8, 6);
    m_columns->setSpacing(16);
    StartColumn();
  }
  ~FormLayout() { FinishColumn(); }

  void NextColumn() {
    FinishColumn();
    StartColumn();
  }
  void AddHeading(QWidget* heading) {
    FinishLine();
    if (m_row > 0) m_grid->setRowMinimumHeight(m_row++, 2);
    m_grid->addWidget(heading, m_row++, 0, 1, 2);
  }
  void AddLabelled(QWidget* label, QWidget* widget) {
    m_grid->addWidget(label, m_row, 0);
    StartLine(1, 1);
    AddBeside(nullptr, widget);
  }
  void AddWide(QWidget* widget) {
    StartLine(0, 2);
    AddBeside(nullptr, widget);
  }
  void AddBeside(QWidget* label, QWidget* widget) {
    if (!m_line) StartLine(0, 2);
    if (label) m_line->addWidget(label);
    m_line->addWidget(widget);
    m_lineFills = m_lineFills || widget->sizePolicy().expandingDirections() & Qt::Horizontal;
  }

private:
  void StartColumn() {
    m_grid = new QGridLayout;
    m_grid->setHorizontalSpacing(6);
    m_grid->setVerticalSpacing(4);
    m_grid->setColumnStretch(1, 1);
    m_columns->addLayout(m_grid, 1);
    m_row = 0;
    m_line = nullptr;
  }
  void FinishColumn() {
    FinishLine();
    m_grid->setRowStretch(m_row, 1);
  }
  void StartLine(int column, int columnSpan) {
    FinishLine();
    m_line = new QHBoxLayout;
    m_line->setSpacing(6);
    m_lineFills = false;
    m_grid->addLayout(m_line, m_row++, column, 1, columnSpan);
  }
  // Widgets keep their own width, so that a click beside one does nothing.
  void FinishLine() {
    if (m_line && !m_lineFills) m_line->addStretch(1);
    m_line = nullptr;
  }

  QHBoxLayout* m_columns;
  QGridLayout* m_grid = nullptr;
  QHBoxLayout* m_line = nullptr;
  bool m_lineFills = false;
  int m_row = 0;
};

}  // namespace

FormWidget::FormWidget(std::vector<FormField> fields, void* values, QWidget* parent)
    : QWidget(parent), m_values(values) {
  for (FormField& field : fields) {
    field.values = values;
    m_lines.push_back(std::make_unique<Line>(Line{std::move(field), {}}));
  }
  Build();
}

void FormWidget::Build() {
  FormLayout layout(this);
  FieldPlace before = FieldPlace::Heading;
  const char* name = "";
  for (const std::unique_ptr<Line>& line : m_lines) {
    const FormField& field = line->field;
    if (field.place == FieldPlace::NextColumn) {
      layout.NextColumn();
    } else {
      MakeWidget(*line);
      QWidget* widget = line->editor.widget;
      if (*field.label) name = field.label;
      if (field.make) NameParts(*widget, tr(name));
      const bool joins = field.beside || (field.place == FieldPlace::Button && before == FieldPlace::Button);
      if (field.place == FieldPlace::Heading) {
        layout.AddHeading(widget);
      } else if (joins) {
        layout.AddBeside(line->label, widget);
      } else if (line->label) {
        layout.AddLabelled(line->label, widget);
      } else {
        layout.AddWide(widget);
      }
    }
    before = field.place;
  }
}

void FormWidget::MakeWidget(Line& line) {
  const FormField& field = line.field;
  const QString text = tr(field.label);
  QWidget*& widget = line.editor.widget;
  if (field.make) {
    line.editor = field.make(field, [this, &line](FieldChange change) { Take(line, change); });
    if (field.place == FieldPlace::Labelled) {
      auto* label = new QLabel(text);
      label->setBuddy(widget);
      line.label = label;
    }
  } else if (field.paint) {
    widget = new PreviewWidget(field.size, [this, &field](QPainter& painter, const QRectF& box) {
      field.paint(painter, box, m_values);
    });
  } else if (field.place == FieldPlace::Button) {
    auto* button = new QPushButton(text);
    button->setAutoDefault(false);
    connect(button, &QPushButton::clicked, this, [this, id = field.id] {
      TakeTypedText();
      emit Pressed(id);
    });
    widget = button;
  } else {
    auto* label = new QLabel(text);
    label->setWordWrap(field.place == FieldPlace::Wide);
    if (field.place == FieldPlace::Heading) {
      QFont font = label->font();
      font.setBold(true);
      label->setFont(font);
    }
    widget = label;
  }
  if (field.id != 0) widget->setObjectName(QString::number(field.id));
  if (*field.tip) widget->setToolTip(tr(field.tip));
}

void FormWidget::Take(Line& line, FieldChange change) {
  if (m_isLoading) return;
  line.field.set(m_values, FromShown(line.editor.value(), line.field));
  line.isTouched = true;
  m_steppedField = change == FieldChange::Stepping ? line.field.id : 0;
  // Others may show the same member.
  for (const std::unique_ptr<Line>& other : m_lines)
    if (other.get() != &line) Show(*other);
  UpdateDependents();
  if (change == FieldChange::Trying) {
    emit Changing(line.field.id);
  } else {
    emit Changed(line.field.id);
  }
}

void FormWidget::UpdateDependents() {
  for (const std::unique_ptr<Line>& line : m_lines) {
    if (line->field.paint) line->editor.widget->update();
    if (line->field.paintSample)
      for (QWidget* sample : line->editor.widget->findChildren<QWidget*>()) sample->update();
    if (!line->editor.widget) continue;
    const bool isEnabled = line->isUseful && (!line->field.isEnabled || line->field.isEnabled(m_values));
    line->editor.widget->setEnabled(isEnabled);
    if (line->label) line->label->setEnabled(isEnabled);
  }
}

void FormWidget::Show(Line& line) {
  if (!line.field.get) return;
  const QVariant shown = ToShown(line.field.get(m_values), line.field);
  if (shown == line.editor.value()) return;
  m_isLoading = true;
  line.editor.show(shown);
  m_isLoading = false;
}

void FormWidget::ShowValues() {
  for (const std::unique_ptr<Line>& line : m_lines) {
    line->isTouched = false;
    Show(*line);
  }
  UpdateDependents();
}

void FormWidget::ShowChangedValues(bool countsAsTouched) {
  for (const std::unique_ptr<Line>& line : m_lines) {
    if (!line->field.get) continue;
    const QVariant before = line->editor.value();
    Show(*line);
    line->isTouched = line->isTouched || (countsAsTouched && before != line->editor.value());
  }
  UpdateDependents();
}

bool FormWidget::IsTouched() const {
  return std::ranges::any_of(m_lines, [](const std::unique_ptr<Line>& line) { return line->isTouched; });
}

void FormWidget::FocusFirst() {
  for (const std::unique_ptr<Line>& line : m_lines)
    if (line->field.get && line->editor.widget->isEnabled()) return line->editor.widget->setFocus();
}

void FormWidget::Let(int id, bool isUseful) {
  for (const std::unique_ptr<Line>& line : m_lines)
    if (line->field.id == id) line->isUseful = isUseful;
  UpdateDependents();
}

void FormWidget::TakeTypedText() const {
  if (auto* number = qobject_cast<NumberBox*>(focusWidget())) number->TakeTypedText();
}

void FormWidget::StoreTouched(void* values) const {
  for (const std::unique_ptr<Line>& line : m_lines)
    if (line->isTouched) line->field.set(values, line->field.get(m_values));
}

QWidget* ScrollingArea(FormWidget* form) {
  auto* area = new QScrollArea;
  area->setFrameShape(QFrame::NoFrame);
  area->setWidgetResizable(true);
  area->setFocusPolicy(Qt::NoFocus);
  area->setWidget(form);
  area->setHorizontalScrollBarPolicy(Qt::ScrollBarAlwaysOff);
  area->setMinimumWidth(form->minimumSizeHint().width() + area->verticalScrollBar()->sizeHint().width());
  return area;
}
