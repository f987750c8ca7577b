#pragma once

#include <QDoubleSpinBox>

// The field for numbers. Whoever comes to it finds the number marked, so that the one typed replaces it.
//
// Comma and point are both the decimal sign, in every country; shown is the point, as on the page. Only
// before exactly three digits the machine's own sign for thousands parts them. Lengths may be typed in
// another unit than that of the field; one without a unit refuses them.
class NumberBox final : public QDoubleSpinBox {
  Q_OBJECT

public:
  explicit NumberBox(QWidget* parent = nullptr);

  // What was typed counts at once, not only when the field is left.
  void TakeTypedText();
  // The number that is being given comes from an arrow, a key or the wheel.
  bool IsStepping() const { return m_isStepping; }

  double valueFromText(const QString& text) const override;
  QValidator::State validate(QString& text, int& position) const override;
  void fixup(QString& text) const override;
  void stepBy(int steps) override;

signals:
  // The number is another one, or somebody typed the same again.
  void Given();

private:
  struct Typed {
    // As QString::toDouble() takes it.
    QString number;
    // Another than the field's own; empty for none.
    QString unit;
  };
  Typed Read(const QString& text) const;

  bool m_isTyped = false;
  bool m_isStepping = false;
};
