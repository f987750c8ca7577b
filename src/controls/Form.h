#pragma once

#include <functional>

#include <QStringList>
#include <QVariant>
#include <QWidget>

#include "platform/Colour.h"
#include "platform/Geometry.h"

// A dialog or pane edits a copy of one plain struct. Its form is a list of fields, one for each member:
//
//   const QList<FormField> fields{
//       Fields<ShadowValues>::Slider<&ShadowValues::darkness>("IDC_DARKNESS", "Darkness", 0, 255),
//       Fields<ShadowValues>::Check<&ShadowValues::allRound>("IDC_ALLROUND", "All round"),
//   };
//
// The identifier becomes the widget's object name, by which tests find it.
enum class FieldKind { Number, Slider, Check, Choice, Colour, Text, Heading };

struct FormField {
  const char* id = "";
  const char* label = "";
  FieldKind kind = FieldKind::Number;
  double minimum = 0;
  double maximum = 0;
  int decimals = 0;
  QStringList choices;
  std::function<QVariant(const void* values)> get;
  std::function<void(void* values, const QVariant& value)> set;
};

template <class Values>
struct Fields {
  template <auto Member>
  static FormField Number(const char* id, const char* label, double minimum, double maximum,
                          int decimals = 0) {
    return Make<Member>({.id = id,
                         .label = label,
                         .kind = FieldKind::Number,
                         .minimum = minimum,
                         .maximum = maximum,
                         .decimals = decimals});
  }
  template <auto Member>
  static FormField Slider(const char* id, const char* label, int minimum, int maximum) {
    return Make<Member>({.id = id,
                         .label = label,
                         .kind = FieldKind::Slider,
                         .minimum = double(minimum),
                         .maximum = double(maximum)});
  }
  template <auto Member>
  static FormField Check(const char* id, const char* label) {
    return Make<Member>({.id = id, .label = label, .kind = FieldKind::Check});
  }
  // The member holds the choice's place in the list.
  template <auto Member>
  static FormField Choice(const char* id, const char* label, QStringList choices) {
    return Make<Member>({.id = id, .label = label, .kind = FieldKind::Choice, .choices = std::move(choices)});
  }
  template <auto Member>
  static FormField Colour(const char* id, const char* label) {
    return Make<Member>({.id = id, .label = label, .kind = FieldKind::Colour});
  }
  template <auto Member>
  static FormField Text(const char* id, const char* label) {
    return Make<Member>({.id = id, .label = label, .kind = FieldKind::Text});
  }
  static FormField Heading(const char* label) { return {.label = label, .kind = FieldKind::Heading}; }

private:
  template <auto Member>
  static FormField Make(FormField field) {
    using Value = std::remove_cvref_t<decltype(std::declval<Values&>().*Member)>;
    field.get = [](const void* values) {
      const Value& value = static_cast<const Values*>(values)->*Member;
      if constexpr (std::is_enum_v<Value>) {
        return QVariant(static_cast<int>(value));
      } else {
        return QVariant::fromValue(value);
      }
    };
    field.set = [](void* values, const QVariant& value) {
      if constexpr (std::is_enum_v<Value>) {
        static_cast<Values*>(values)->*Member = static_cast<Value>(value.toInt());
      } else {
        static_cast<Values*>(values)->*Member = value.value<Value>();
      }
    };
    return field;
  }
};

// The widgets of a list of fields, one below the other.
class FormWidget : public QWidget {
  Q_OBJECT

public:
  explicit FormWidget(QList<FormField> fields, QWidget* parent = nullptr);

  // Shows the values without telling that they changed.
  void Load(const void* values);
  // Puts what the widgets show into the struct.
  void Store(void* values) const;

signals:
  // The user changed a field, named by its identifier. Sliders tell it when they are released.
  void Changed(const QString& id);

private:
  struct Row {
    FormField field;
    QWidget* editor = nullptr;
  };

  QWidget* MakeEditor(const FormField& field);

  QList<Row> m_rows;
  bool m_loading = false;
};
