#pragma once

#include <functional>
#include <memory>
#include <vector>

#include <QIcon>
#include <QPainter>
#include <QVariant>
#include <QWidget>

#include "platform/Colour.h"
#include "platform/Geometry.h"

// A dialog or pane edits a copy of one plain struct. Its form is a list of fields, one for each member, laid
// out from top to bottom:
//
//   using F = Fields<ShadowValues>;
//   auto* form = new Form<ShadowValues>({
//       F::Colour<&ShadowValues::color>(716, "Shadow color:"),
//       F::Slider<&ShadowValues::darkness>(1285, "Darkness:", 0, 255).Tip("How dark the shadow is"),
//       F::Heading("Shadow size"),
//       F::Number<&ShadowValues::offsetX>(1133, "H:", -50, 50).Unit(" px"),
//       F::Number<&ShadowValues::offsetY>(1283, "V:", -50, 50).Unit(" px").Beside(),
//       F::Check<&ShadowValues::allRound>(1834, "All round"),
//       F::Button(1568, "Apply"),
//   });
//   form->SetValues(values);
//   connect(form, &FormWidget::Pressed, this, [=](int id) { if (id == 1568) Apply(form->GetValues()); });
//
// The identifier becomes the object name of the widget (as a decimal number), by which tests find it. Tab
// goes through the fields in their order. Only what the user touches is written into the struct: a value
// that a widget can't show exactly stays as it was. Several fields may show one member.
// A whole modal dialog is one call: EditInDialog() in FormDialog.h. A docking pane is one FormPane.

// One choice of a list, a row of radio buttons or a grid of pictures.
struct FormOption {
  const char* text = "";
  int value = 0;
  // Of its own button, where it has one.
  int id = 0;
  // For pictures; the text is then the tooltip.
  QIcon picture = {};
};

// How a field was changed.
enum class FieldChange {
  Trying,    // a slider is being dragged
  Stepping,  // by an arrow, a key or the wheel, which often come many in a row
  Given,
};

// What a field's widget tells the form.
using FieldChanged = std::function<void(FieldChange change)>;

// A widget and how to reach what it shows, so that the form need not know its type.
struct FieldEditor {
  QWidget* widget = nullptr;
  std::function<QVariant()> value;
  std::function<void(const QVariant& value)> show;
};

enum class FieldPlace {
  Labelled,    // label to the left, widget to the right
  Wide,        // the whole line
  Button,      // buttons that follow one another share a line
  Heading,     // begins a group
  NextColumn,  // what follows stands to the right
};

// One line of a form. Made by Fields<Values>, whose comments say what each kind is.
struct FormField {
  int id = 0;
  const char* label = "";
  const char* tip = "";
  const char* unit = "";
  FieldPlace place = FieldPlace::Labelled;
  bool beside = false;
  double minimum = 0;
  double maximum = 0;
  // What may be typed beside a slider; nothing more than the slider covers while both are equal.
  double typedMinimum = 0;
  double typedMaximum = 0;
  int decimals = 0;
  double factor = 1;
  int columns = 0;
  QSize size = {};
  std::vector<FormOption> options = {};
  FieldEditor (*make)(const FormField& field, const FieldChanged& changed) = nullptr;
  std::function<QVariant(const void* values)> get = {};
  std::function<void(void* values, const QVariant& value)> set = {};
  std::function<bool(const void* values)> isEnabled = {};
  std::function<void(QPainter& painter, const QRectF& box, const void* values)> paint = {};
  // The picture of one option.
  std::function<void(QPainter& painter, const QRectF& box, const void* values, int option)> paintSample = {};
  // The values that the form shows. The form itself sets this.
  const void* values = nullptr;
};

// A field with what can be added to it.
template <class Values>
struct Field : FormField {
  Field(FormField field) : FormField(std::move(field)) {}

  Field Tip(const char* text) const { return With(&FormField::tip, text); }
  // Stands behind the number, with the blank that belongs between them.
  Field Unit(const char* text) const { return With(&FormField::unit, text); }
  // Shows the member multiplied: a ratio of 0.5 as 50.
  Field Times(double shownPerValue) const { return With(&FormField::factor, shownPerValue); }
  // Numbers beyond the slider that may be typed.
  Field Typed(double least, double most) const {
    return With(&FormField::typedMinimum, least).With(&FormField::typedMaximum, most);
  }
  // Of the pictures in a list.
  Field PictureSize(QSize pictures) const { return With(&FormField::size, pictures); }
  // In the line of the field before.
  Field Beside() const { return With(&FormField::beside, true); }
  // Greyed out while the test fails.
  Field When(bool (*test)(const Values&)) const {
    return With(&FormField::isEnabled, std::function<bool(const void*)>([test](const void* values) {
      return test(*static_cast<const Values*>(values));
    }));
  }
  template <auto Member>
  Field When() const {
    return When([](const Values& values) { return static_cast<bool>(std::invoke(Member, values)); });
  }

private:
  template <class Part>
  Field With(Part FormField::*part, std::type_identity_t<Part> value) const {
    Field changed = *this;
    changed.*part = std::move(value);
    return changed;
  }
};

// The makers of the usual widgets.
namespace FieldEditors {
FieldEditor Number(const FormField& field, const FieldChanged& changed);
FieldEditor Slider(const FormField& field, const FieldChanged& changed);
FieldEditor Check(const FormField& field, const FieldChanged& changed);
FieldEditor Choice(const FormField& field, const FieldChanged& changed);
FieldEditor Radio(const FormField& field, const FieldChanged& changed);
FieldEditor Option(const FormField& field, const FieldChanged& changed);
FieldEditor Pictures(const FormField& field, const FieldChanged& changed);
FieldEditor Colour(const FormField& field, const FieldChanged& changed);
FieldEditor Text(const FormField& field, const FieldChanged& changed);
FieldEditor Lines(const FormField& field, const FieldChanged& changed);
FieldEditor FontFace(const FormField& field, const FieldChanged& changed);
FieldEditor Folder(const FormField& field, const FieldChanged& changed);
}  // namespace FieldEditors

template <class Values>
struct Fields {
  using Row = Field<Values>;

  // --- Numbers: members of any number type ---
  template <auto Member>
  static Row Number(int id, const char* label, double minimum, double maximum, int decimals = 0) {
    return Bound<Member>({.id = id,
                          .label = label,
                          .minimum = minimum,
                          .maximum = maximum,
                          .decimals = decimals,
                          .make = FieldEditors::Number});
  }
  // An opacity from 0 to 255, shown as a transparency in percent.
  template <auto Member>
  static Row Transparency(int id, const char* label) {
    Row row = Slider<Member>(id, label, 0, 100).Unit(" %");
    row.get = [get = row.get](const void* values) {
      return QVariant((255 - get(values).toInt()) * 100 / 255);
    };
    row.set = [set = row.set](void* values, const QVariant& percent) {
      set(values, AlphaOfTransparency(percent.toInt()));
    };
    return row;
  }
  // With the number beside it, for exact values. Tells a change when it is released.
  template <auto Member>
  static Row Slider(int id, const char* label, double minimum, double maximum, int decimals = 0) {
    return Bound<Member>({.id = id,
                          .label = label,
                          .minimum = minimum,
                          .maximum = maximum,
                          .decimals = decimals,
                          .make = FieldEditors::Slider});
  }

  // --- Switches and choices: members that are bool, int or an enum ---
  template <auto Member>
  static Row Check(int id, const char* label) {
    return Bound<Member>({.id = id, .label = label, .place = FieldPlace::Wide, .make = FieldEditors::Check});
  }
  // A value that no option has shows none of them.
  template <auto Member>
  static Row Choice(int id, const char* label, std::vector<FormOption> options) {
    return Bound<Member>(
        {.id = id, .label = label, .options = std::move(options), .make = FieldEditors::Choice});
  }
  // Radio buttons, so many in a line.
  template <auto Member>
  static Row Radio(const char* label, int columns, std::vector<FormOption> options) {
    return Bound<Member>({.label = label,
                          .place = *label ? FieldPlace::Labelled : FieldPlace::Wide,
                          .columns = columns,
                          .options = std::move(options),
                          .make = FieldEditors::Radio});
  }
  // One radio button in a line of its own, for choices that have a widget beside them.
  template <auto Member>
  static Row Option(int id, const char* label, int value) {
    return Bound<Member>({.id = id,
                          .label = label,
                          .place = FieldPlace::Wide,
                          .minimum = static_cast<double>(value),
                          .make = FieldEditors::Option});
  }
  // Radio buttons as buttons with pictures.
  template <auto Member>
  static Row Pictures(const char* label, int columns, QSize size, std::vector<FormOption> options) {
    return Bound<Member>({.label = label,
                          .place = *label ? FieldPlace::Labelled : FieldPlace::Wide,
                          .columns = columns,
                          .size = size,
                          .options = std::move(options),
                          .make = FieldEditors::Pictures});
  }
  // The same, each painted with the values as they would be were it chosen, whenever a value changes.
  template <auto Member>
  static Row Samples(const char* label, int columns, QSize size, std::vector<FormOption> options,
                     void (*paint)(QPainter&, const QRectF&, const Values&)) {
    Row row = Pictures<Member>(label, columns, size, std::move(options));
    row.paintSample = [paint, set = row.set](QPainter& painter, const QRectF& box, const void* values,
                                             int option) {
      Values chosen = *static_cast<const Values*>(values);
      set(&chosen, option);
      paint(painter, box, chosen);
    };
    return row;
  }

  // --- Others ---
  template <auto Member>
  static Row Colour(int id, const char* label) {
    return Bound<Member>({.id = id, .label = label, .make = FieldEditors::Colour});
  }
  template <auto Member>
  static Row Text(int id, const char* label) {
    return Bound<Member>({.id = id, .label = label, .make = FieldEditors::Text});
  }
  // Text of several lines, at least that many visible.
  template <auto Member>
  static Row Lines(int id, const char* label, int visibleLines) {
    return Bound<Member>({.id = id,
                          .label = label,
                          .place = *label ? FieldPlace::Labelled : FieldPlace::Wide,
                          .columns = visibleLines,
                          .make = FieldEditors::Lines});
  }
  template <auto Member>
  static Row FontFace(int id, const char* label) {
    return Bound<Member>({.id = id, .label = label, .make = FieldEditors::FontFace});
  }
  // A path with a button to look for it; the button has the second identifier.
  template <auto Member>
  static Row Folder(int id, const char* label, int buttonId) {
    return Bound<Member>({.id = id, .label = label, .columns = buttonId, .make = FieldEditors::Folder});
  }
  // Any other widget.
  template <auto Member>
  static Row Own(int id, const char* label, FieldEditor (*make)(const FormField&, const FieldChanged&)) {
    return Bound<Member>({.id = id, .label = label, .make = make});
  }

  // --- Without a value ---
  static Row Heading(const char* label) { return {{.label = label, .place = FieldPlace::Heading}}; }
  static Row NextColumn() { return {{.place = FieldPlace::NextColumn}}; }
  static Row Note(const char* text) { return {{.label = text, .place = FieldPlace::Wide}}; }
  static Row Button(int id, const char* text) {
    return {{.id = id, .label = text, .place = FieldPlace::Button}};
  }
  // Painted anew whenever a value changes, also while a slider is dragged. On a page's white, whatever the
  // window's look.
  static Row Preview(int id, QSize size, void (*paint)(QPainter&, const QRectF&, const Values&)) {
    return {{.id = id,
             .place = FieldPlace::Wide,
             .size = size,
             .paint = [paint](QPainter& painter, const QRectF& box, const void* values) {
               paint(painter, box, *static_cast<const Values*>(values));
             }}};
  }

private:
  template <auto Member>
  static Row Bound(FormField field) {
    using Value = std::remove_cvref_t<decltype(std::invoke(Member, std::declval<Values&>()))>;
    field.get = [](const void* values) {
      const Value& value = std::invoke(Member, *static_cast<const Values*>(values));
      if constexpr (std::is_enum_v<Value>) {
        return QVariant(static_cast<int>(value));
      } else if constexpr (std::is_floating_point_v<Value>) {
        return QVariant(static_cast<double>(value));
      } else {
        return QVariant::fromValue(value);
      }
    };
    field.set = [](void* values, const QVariant& value) {
      Value& member = std::invoke(Member, *static_cast<Values*>(values));
      if constexpr (std::is_enum_v<Value>) {
        member = static_cast<Value>(value.toInt());
      } else if constexpr (std::is_floating_point_v<Value>) {
        member = static_cast<Value>(value.toDouble());
      } else if constexpr (std::is_integral_v<Value> && !std::is_same_v<Value, bool>) {
        member = static_cast<Value>(value.toLongLong());
      } else {
        member = value.value<Value>();
      }
    };
    return field;
  }
};

// The widgets of a list of fields. Use Form<Values>.
class FormWidget : public QWidget {
  Q_OBJECT

public:
  // The widget of that identifier; null when there is none.
  QWidget* Find(int id) const { return findChild<QWidget*>(QString::number(id)); }
  void FocusFirst();
  // What the button does would be of no use now. Its field's own condition has to hold as well.
  void Let(int id, bool isUseful);
  // The user changed something since the values were set.
  bool IsTouched() const;
  // The field that was stepped last; 0 when the last change stands alone, as a typed number does.
  int SteppedField() const { return m_steppedField; }

signals:
  // A slider is being dragged.
  void Changing(int id);
  // The user changed a field; the values have it already.
  void Changed(int id);
  // A push button of the form.
  void Pressed(int id);

protected:
  FormWidget(std::vector<FormField> fields, void* values, QWidget* parent);

  // Shows the values without telling that they changed.
  void ShowValues();
  // The same after a button changed them: what differs counts as changed by the user.
  void ShowChangedValues(bool countsAsTouched = true);
  // What the user typed counts at once, not only when the field is left.
  void TakeTypedText() const;
  // The members that the user changed since the values were shown.
  void StoreTouched(void* values) const;

private:
  struct Line {
    FormField field;
    FieldEditor editor;
    QWidget* label = nullptr;
    bool isTouched = false;
    bool isUseful = true;
  };

  void Build();
  void MakeWidget(Line& line);
  void Take(Line& line, FieldChange change);
  void Show(Line& line);
  // Previews and what is greyed out.
  void UpdateDependents();

  std::vector<std::unique_ptr<Line>> m_lines;
  void* m_values;
  bool m_isLoading = false;
  int m_steppedField = 0;
};

// For less room than the form needs: scrolls upwards and down.
QWidget* ScrollingArea(FormWidget* form);

template <class Values>
class Form : public FormWidget {
public:
  explicit Form(const std::vector<Field<Values>>& fields, QWidget* parent = nullptr)
      : FormWidget({fields.begin(), fields.end()}, &m_values, parent) {
    ShowValues();
  }

  const Values& GetValues() const {
    TakeTypedText();
    return m_values;
  }
  void SetValues(const Values& values) {
    m_values = values;
    ShowValues();
  }
  // For buttons that set fields.
  template <class Change>
  void ChangeValues(Change change) {
    change(m_values);
    ShowChangedValues();
  }
  // The same object changed meanwhile: what the user changed before still counts as changed.
  void UpdateValues(const Values& values) {
    m_values = values;
    ShowChangedValues(false);
  }
  // Puts into the struct what the user changed, and nothing else.
  void StoreChanges(Values& values) const {
    TakeTypedText();
    StoreTouched(&values);
  }

private:
  Values m_values{};
};
