#include <gtest/gtest.h>

#include <QApplication>
#include <QColorDialog>
#include <QPointer>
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

}  // namespace

TEST(ColourPicker, TellsWhatTheUserDoesWithThePalette) {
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

TEST(ColourPicker, TheDialogsAnswerHolds) {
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
