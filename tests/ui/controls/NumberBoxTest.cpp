#include <gtest/gtest.h>

#include <QLineEdit>
#include <QSignalSpy>
#include <QTest>

#include "controls/NumberBox.h"

namespace {

class NumberBoxTest : public testing::Test {
protected:
  ~NumberBoxTest() override { QLocale::setDefault(m_before); }

  // What the field holds when that was typed over its number.
  static double Typed(const char* text, int decimals = 2, const char* suffix = " px") {
    NumberBox box;
    box.setDecimals(decimals);
    box.setRange(-100, 1'000'000);
    box.setSuffix(QLatin1String(suffix));
    box.setValue(7);
    box.selectAll();
    QTest::keyClicks(&box, QLatin1String(text));
    QTest::keyClick(&box, Qt::Key_Return);
    return box.value();
  }

private:
  const QLocale m_before;
};

}  // namespace

TEST_F(NumberBoxTest, CommaAndPointAreTheSameInEveryCountry) {
  struct Case {
    const char* text;
    double english;
    double german;
  };
  const Case cases[] = {{"2.5", 2.5, 2.5},
                        {"2,5", 2.5, 2.5},
                        {"-.75", -0.75, -0.75},
                        {"0,125", 0.12, 0.12},
                        {"10,000", 10'000, 10},
                        {"10.000", 10, 10'000},
                        {"1250,000", 1250, 1250},
                        {"1,250.5", 1250.5, 7},
                        {"1.250,5", 7, 1250.5},
                        {"2000000", 1e6, 1e6},
                        {"10,000,000", 1e6, 7},
                        {"3x", 3, 3},
                        {"", 7, 7},
                        {"-", 7, 7},
                        {"-200", -100, -100}};
  for (const Case& row : cases) {
    QLocale::setDefault(QLocale(QLocale::English));
    EXPECT_EQ(Typed(row.text), row.english) << row.text;
    QLocale::setDefault(QLocale(QLocale::German));
    EXPECT_EQ(Typed(row.text), row.german) << row.text;
  }
  EXPECT_EQ(Typed("2,9", 0), 2);
  NumberBox box;
  box.setValue(37.5);
  EXPECT_EQ(box.text(), QStringLiteral("37.50"));
}

TEST_F(NumberBoxTest, LengthsComeInAnyUnit) {
  for (const auto& [text, pixels] :
       {std::pair{"1in", 96}, {"2.54 cm", 96}, {"50,8 MM", 192}, {"5 px", 5}, {"5 c", 7}})
    EXPECT_EQ(Typed(text), pixels) << text;
  EXPECT_EQ(Typed("2,54 cm", 0, " (Pixels)"), 96);
  // What is no length takes none, but half of what was typed would be worse.
  EXPECT_EQ(Typed("0,5 mm", 2, ""), 7);
  EXPECT_EQ(Typed("5 px", 2, ""), 5);
  EXPECT_EQ(Typed("5 min", 0, " Minutes"), 5);
}

TEST_F(NumberBoxTest, ArrowsGoToWholeSteps) {
  NumberBox box;
  box.setRange(0.1, 500);
  box.setSingleStep(0.5);
  box.setValue(3.94);
  const auto after = [&](int steps) {
    box.stepBy(steps);
    return box.value();
  };
  EXPECT_EQ(after(1), 4);
  EXPECT_EQ(after(1), 4.5);
  box.setValue(3.94);
  EXPECT_EQ(after(-1), 3.5);
  EXPECT_EQ(after(-10), 0.1);
  EXPECT_EQ(after(1), 0.5);
}

TEST_F(NumberBoxTest, WhatOneTypesReplacesTheNumberThatOneComesTo) {
  for (const bool isDouble : {false, true}) {
    QWidget window;
    QLineEdit other(&window);
    NumberBox box(&window);
    box.move(0, 50);
    box.setValue(1);
    other.setFocus();
    window.show();
    ASSERT_TRUE(QTest::qWaitForWindowActive(&window));
    QWidget* line = box.findChild<QLineEdit*>();
    QTest::mouseClick(line, Qt::LeftButton, {}, {4, 4});
    if (isDouble) QTest::mouseDClick(line, Qt::LeftButton, {}, {4, 4});
    QTest::keyClicks(&box, QStringLiteral("12"));
    box.TakeTypedText();
    EXPECT_EQ(box.value(), 12);
  }
}

TEST_F(NumberBoxTest, TheSameNumberTypedAgainCounts) {
  NumberBox box;
  box.setValue(3);
  QSignalSpy given(&box, &NumberBox::Given);
  QTest::keyClick(&box, Qt::Key_Return);
  EXPECT_EQ(given.size(), 0);
  for (const char* text : {"3", "4"}) {
    box.selectAll();
    QTest::keyClicks(&box, QLatin1String(text));
    QTest::keyClick(&box, Qt::Key_Return);
    EXPECT_EQ(given.size(), 1) << text;
    given.clear();
  }
}
