#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QApplication>
#include <QDoubleSpinBox>
#include <QLineEdit>
#include <QScreen>
#include <QSignalSpy>
#include <QSlider>
#include <QTest>
#include <QTimer>

#include "controls/FormDialog.h"
#include "controls/SampleButton.h"

namespace {

struct Values {
  float ratio = 0.025f;
  int count = 3;
  int kind = 7;
  bool isOn = false;
  QString name = {};
};
using F = Fields<Values>;

std::vector<Field<Values>> SomeFields() {
  return {F::Slider<&Values::ratio>(1, "Ratio:", 0, 100).Times(100),
          F::Number<&Values::count>(2, "Count:", 0, 10).When<&Values::isOn>(),
          F::Radio<&Values::kind>("Kind:", 2, {{"Five", 5, 5}, {"Seven", 7, 7}}),
          F::Check<&Values::isOn>(3, "On"), F::Text<&Values::name>(4, "Name:")};
}

template <class Widget>
Widget& Find(const FormWidget& form, int id) {
  auto* widget = form.findChild<Widget*>(QString::number(id));
  if (!widget) throw std::runtime_error("no such widget");
  return *widget;
}

}  // namespace

TEST(Form, ChangesOnlyWhatTheUserTouches) {
  Form<Values> form(SomeFields());
  form.show();
  form.SetValues(Values{});
  QSignalSpy changed(&form, &FormWidget::Changed);

  // Two hundredths are shown, but the ratio stays what it is.
  EXPECT_EQ(form.findChild<QSlider*>()->value(), 2);
  EXPECT_FALSE(Find<QWidget>(form, 2).isEnabled());
  Find<QAbstractButton>(form, 3).click();
  EXPECT_TRUE(Find<QWidget>(form, 2).isEnabled());
  Find<QDoubleSpinBox>(form, 2).stepUp();
  EXPECT_EQ(changed.size(), 2);
  EXPECT_EQ(form.GetValues().ratio, 0.025f);
  EXPECT_EQ(form.GetValues().count, 4);

  Values others{.ratio = 0.5f, .count = 0, .kind = 5, .isOn = false, .name = QStringLiteral("x")};
  form.StoreChanges(others);
  EXPECT_EQ(others.ratio, 0.5f);
  EXPECT_EQ(others.count, 4);
  EXPECT_EQ(others.kind, 5);
  EXPECT_TRUE(others.isOn);

  form.findChild<QSlider*>()->setValue(30);
  EXPECT_EQ(form.GetValues().ratio, 0.3f);
}

TEST(Form, RadioButtonsShowOnlyKnownValues) {
  Form<Values> form(SomeFields());
  form.SetValues({.kind = 7});
  EXPECT_TRUE(Find<QAbstractButton>(form, 7).isChecked());
  form.SetValues({.kind = 99});
  EXPECT_FALSE(Find<QAbstractButton>(form, 5).isChecked());
  EXPECT_FALSE(Find<QAbstractButton>(form, 7).isChecked());
  EXPECT_EQ(form.GetValues().kind, 99);
  Find<QAbstractButton>(form, 5).click();
  EXPECT_EQ(form.GetValues().kind, 5);
}

TEST(Form, SamplesAreWrittenInBlackOnTheirWhiteCards) {
  SampleButton sample({20, 20},
                      [](QPainter& painter, const QRectF&) { EXPECT_EQ(painter.pen().color(), Qt::black); });
  sample.setPalette(QColor(Qt::black));
  sample.grab();
}

TEST(Form, TypedTextCountsBeforeTheFieldIsLeft) {
  Form<Values> form(SomeFields());
  form.SetValues({.isOn = true});
  form.show();
  form.activateWindow();
  ASSERT_TRUE(QTest::qWaitForWindowActive(&form));
  auto& count = Find<QDoubleSpinBox>(form, 2);
  count.setFocus();
  count.selectAll();
  QTest::keyClicks(&count, QStringLiteral("8"));
  EXPECT_EQ(form.GetValues().count, 8);
  // From one number to the other, past the slider.
  QTest::keyClick(&count, Qt::Key_Backtab, Qt::ShiftModifier);
  EXPECT_EQ(qobject_cast<QDoubleSpinBox*>(QApplication::focusWidget())->value(), 2);
  QTest::keyClick(QApplication::focusWidget(), Qt::Key_Tab);
  EXPECT_TRUE(count.hasFocus());
}

TEST(Form, DialogChangesTheValuesOnlyWhenConfirmed) {
  for (const bool isAccepted : {true, false}) {
    Values values;
    int previewedKind = 0;
    QTimer::singleShot(0, [&] {
      auto* dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget());
      ASSERT_TRUE(dialog);
      dialog->findChild<QAbstractButton*>(QStringLiteral("5"))->click();
      EXPECT_EQ(previewedKind, 5);
      isAccepted ? dialog->accept() : dialog->reject();
    });
    EXPECT_EQ(EditInDialog<Values>(nullptr, QStringLiteral("Title"), SomeFields(), values,
                                   {[&](const Values& shown) { previewedKind = shown.kind; }}),
              isAccepted);
    EXPECT_EQ(values.kind, isAccepted ? 5 : 7);
  }
}

// Also where the toolkit would rather leave more of the screen free.
TEST(Form, DialogIsAsWideAsItsForm) {
  auto* form = new Form<Values>(SomeFields());
  form->setMinimumWidth(QGuiApplication::primaryScreen()->size().width() * 3 / 4);
  FormDialog dialog(QStringLiteral("Title"), form, nullptr);
  dialog.show();
  EXPECT_GT(dialog.width(), form->width());
}

TEST(Form, DialogKeepsItsButtonsOnTheScreen) {
  const int screen = QGuiApplication::primaryScreen()->availableGeometry().height();
  const Field<Values> high = F::Preview(1, {10, screen}, [](QPainter&, const QRectF&, const Values&) {});
  FormDialog dialog(QStringLiteral("Title"), new Form<Values>({high}), nullptr);
  dialog.show();
  EXPECT_LT(dialog.height(), screen);
}

TEST(Form, AButtonNeedsItsOwnConditionAndSomethingToDo) {
  std::vector<Field<Values>> fields = SomeFields();
  fields.push_back(F::Button(9, "Apply").When<&Values::isOn>());
  Form<Values> form(fields);
  form.show();
  for (const bool isUseful : {false, true}) {
    form.Let(9, isUseful);
    for (const bool isOn : {true, false}) {
      Find<QAbstractButton>(form, 3).click();
      EXPECT_EQ(Find<QWidget>(form, 9).isEnabled(), isUseful && isOn);
      form.Let(9, isUseful);
      EXPECT_EQ(Find<QWidget>(form, 9).isEnabled(), isUseful && isOn);
    }
  }
}

// What one types first counts, and Return means OK.
TEST(Form, ReturnConfirmsWhateverFieldIsTheFirst) {
  struct Look {
    int alpha = 3;
    ColorRef color = 0x123456;
  };
  using L = Fields<Look>;
  const auto edit = [](const Field<Look>& first, const QString& typed) {
    Look look;
    QTimer::singleShot(0, [&] {
      QWidget* dialog = QApplication::activeModalWidget();
      ASSERT_TRUE(QTest::qWaitForWindowActive(dialog));
      QTest::keyClicks(dialog->focusWidget(), typed);
      QTest::keyClick(dialog->focusWidget(), Qt::Key_Return);
      // Where something else opened instead.
      if (QWidget* popup = QApplication::activePopupWidget()) popup->close();
      if (dialog->isVisible()) static_cast<QDialog*>(dialog)->reject();
    });
    const bool isConfirmed = EditInDialog<Look>(nullptr, {}, {first}, look);
    return std::pair(isConfirmed, look.alpha);
  };
  EXPECT_EQ(edit(L::Slider<&Look::alpha>(1, "Transparency:", 0, 100), QStringLiteral("50")),
            std::pair(true, 50));
  EXPECT_EQ(edit(L::Colour<&Look::color>(1, "Color:"), {}), std::pair(true, 3));
}
