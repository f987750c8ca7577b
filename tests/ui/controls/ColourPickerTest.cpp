#include <gtest/gtest.h>

#include <QApplication>
#include <QColorDialog>
#include <QPointer>
#include <QSettings>
#include <QSignalSpy>
#include <QTest>
#include <QTimer>

#include "controls/XColourPicker.h"
#include "controls/XColourPopup.h"

namespace {

// What the picker tells for a row of keys in its palette, as letters: Dropped down, Closed up, Accepted,
// Cancelled (x), cHanged.
QString Told(CXColourPicker& picker, const std::vector<Qt::Key>& keys) {
  QString told;
  QObject context;
  const auto note = [&](auto signal, QChar letter) {
    QObject::connect(&picker, signal, &context, [&told, letter] { told += letter; });
  };
  note(&CXColourPicker::DroppedDown, u'D');
  note(&CXColourPicker::ClosedUp, u'C');
  note(&CXColourPicker::Accepted, u'A');
  note(&CXColourPicker::Cancelled, u'x');
  note(&CXColourPicker::ColourChanged, u'H');
  picker.click();
  const QPointer<CXColourPopup> popup = picker.findChild<CXColourPopup*>();
  for (const Qt::Key key : keys)
    if (popup) QTest::keyClick(popup.data(), key);
  return told;
}

class ColourPicker : public testing::Test {
protected:
  // Nobody has kept a colour yet.
  ColourPicker() {
    QSettings(QSettings::UserScope, QStringLiteral("QtProject")).clear();
    for (int i = 0; i < QColorDialog::customCount(); ++i) QColorDialog::setCustomColor(i, Qt::white);
  }
};

// "Custom...", where the user does something before the answer.
template <class Work>
void AskForAnother(bool isConfirmed, Work work) {
  CXColourPicker picker;
  picker.SetColour(0);
  picker.show();
  picker.click();
  const QPointer<CXColourPopup> popup = picker.findChild<CXColourPopup*>();
  QTimer::singleShot(0, [&] {
    auto* dialog = qobject_cast<QColorDialog*>(QApplication::activeModalWidget());
    ASSERT_TRUE(dialog);
    work(*dialog);
    isConfirmed ? dialog->accept() : dialog->reject();
  });
  QTest::keyClick(popup.data(), Qt::Key_Down);
  QTest::keyClick(popup.data(), Qt::Key_Return);
}

// What the first places of the next palette hold.
std::vector<ColorRef> NextKept(int count) {
  std::vector<ColorRef> kept;
  for (int place = 0; place < count; ++place) {
    CXColourPicker next;
    next.SetColour(0);
    std::vector<Qt::Key> keys{Qt::Key_Down, Qt::Key_Down};
    keys.insert(keys.end(), static_cast<size_t>(place), Qt::Key_Right);
    keys.push_back(Qt::Key_Return);
    next.show();
    Told(next, keys);
    kept.push_back(next.Colour());
  }
  return kept;
}

}  // namespace

TEST_F(ColourPicker, TellsWhatTheUserDoesWithThePalette) {
  struct Case {
    ColorRef start;
    std::vector<Qt::Key> keys;
    const char* told;
    ColorRef end;
  };
  constexpr ColorRef kRed = MakeColorRef(255, 0, 0), kUnlisted = MakeColorRef(1, 2, 3);
  const Case cases[] = {
      {kRed, {Qt::Key_Right, Qt::Key_Return}, "DCAH", MakeColorRef(255, 0, 128)},
      {kRed, {Qt::Key_Down, Qt::Key_Up, Qt::Key_Return}, "DCA", kRed},
      {kRed, {Qt::Key_Right, Qt::Key_Escape}, "DCx", kRed},
      {kUnlisted, {Qt::Key_Return}, "DCA", kUnlisted},
      // From black over the gap and the box for other colours into the custom colours.
      {0, {Qt::Key_Down, Qt::Key_Down, Qt::Key_Return}, "DCAH", 0xFFFFFF},
  };
  for (const bool tracks : {false, true}) {
    for (const Case& row : cases) {
      CXColourPicker picker;
      picker.SetTrackSelection(tracks);
      picker.SetColour(row.start);
      picker.show();
      EXPECT_EQ(Told(picker, row.keys), QLatin1String(row.told)) << row.start;
      EXPECT_EQ(picker.Colour(), row.end);
    }
  }
}

TEST_F(ColourPicker, TheDialogsAnswerHolds) {
  for (const bool isAccepted : {true, false}) {
    CXColourPicker picker;
    picker.SetColour(0);
    picker.show();
    picker.click();
    const QPointer<CXColourPopup> popup = picker.findChild<CXColourPopup*>();
    QTimer::singleShot(0, [&] {
      auto* dialog = qobject_cast<QColorDialog*>(QApplication::activeModalWidget());
      ASSERT_TRUE(dialog);
      dialog->setCurrentColor(QColor(9, 8, 7));
      isAccepted ? dialog->accept() : dialog->reject();
    });
    QTest::keyClick(popup.data(), Qt::Key_Down);
    QTest::keyClick(popup.data(), Qt::Key_Return);
    EXPECT_EQ(picker.Colour(), isAccepted ? MakeColorRef(9, 8, 7) : 0);
    // Cancel leads back to the palette.
    EXPECT_EQ(popup && popup->isVisible(), !isAccepted);
  }
}

TEST_F(ColourPicker, AClickInTheRainbowOfBlackGivesThatColour) {
  const auto clickAt = [](QColorDialog& dialog, double across, double down) {
    for (auto* part : dialog.findChildren<QWidget*>())
      if (QByteArrayView(part->metaObject()->className()).endsWith("QColorPicker"))
        QTest::mouseClick(part, Qt::LeftButton, {},
                          QPoint(qRound(part->width() * across), qRound(part->height() * down)));
    return dialog.currentColor().toHsv();
  };
  AskForAnother(true, [&](QColorDialog& dialog) {
    const QColor blue = clickAt(dialog, 1. / 3, 0.1);
    EXPECT_NEAR(blue.hue(), 240, 5);
    EXPECT_GT(blue.saturation(), 200);
    EXPECT_EQ(blue.value(), 255);
    // A value that somebody chose stays.
    dialog.setCurrentColor(QColor::fromHsv(0, 255, 100));
    EXPECT_EQ(clickAt(dialog, 2. / 3, 0.1).value(), 100);
  });
}

TEST_F(ColourPicker, AColourOfOnesOwnIsThereAtTheNextOne) {
  constexpr ColorRef kHouse = MakeColorRef(17, 85, 204), kSecond = MakeColorRef(3, 99, 33), kWhite = 0xFFFFFF;
  AskForAnother(true, [&](QColorDialog& dialog) { dialog.setCurrentColor(ToQColor(kHouse, 255)); });
  EXPECT_EQ(NextKept(2), (std::vector{kHouse, kWhite}));
  // The dialog itself adds from the first place on.
  const auto add = [&](QColorDialog& dialog) {
    QColorDialog::setCustomColor(0, ToQColor(kSecond, 255));
    dialog.setCurrentColor(ToQColor(kSecond, 255));
  };
  AskForAnother(false, add);
  EXPECT_EQ(NextKept(2), (std::vector{kHouse, kWhite})) << "cancelled";
  AskForAnother(true, add);
  EXPECT_EQ(NextKept(3), (std::vector{kSecond, kHouse, kWhite}));
  // From there the next start has them.
  const QSettings stored(QSettings::UserScope, QStringLiteral("QtProject"));
  EXPECT_EQ(QColor::fromRgba(stored.value("Qt/customColors/1").toUInt()), ToQColor(kHouse, 255));
}
