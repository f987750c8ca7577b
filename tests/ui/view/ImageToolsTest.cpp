#include <QAbstractButton>
#include <QAbstractSlider>
#include <QClipboard>
#include <QDialogButtonBox>
#include <QDragEnterEvent>
#include <QLineEdit>
#include <QMimeData>
#include <QPushButton>
#include <QStatusBar>
#include <QTemporaryDir>
#include <QUrl>

#include "ViewFixture.h"
#include "controls/NumberBox.h"
#include "controls/XColourPicker.h"
#include "document/Selecting.h"
#include "document/editing/ImageEditing.h"
#include "objects/image/ImageObject.h"
#include "panes/Pane.h"
#include "ui/ModalDialog.h"
#include "view/InplaceEditor.h"
#include "view/WorkBeside.h"

namespace {

// A photo with a red left and a blue right half is dropped on the page.
class ImageToolsTest : public ViewTest {
protected:
  ImageToolsTest() {
    QImage photo(200, 100, QImage::Format_RGB32);
    photo.fill(Qt::blue);
    QPainter(&photo).fillRect(0, 0, 100, 100, Qt::red);
    photo.save(PhotoPath());
    DropPhoto({100, 100});
  }

  QString PhotoPath() const { return m_folder.filePath(QStringLiteral("photo.bmp")); }
  void DropPhoto(PointF at) {
    QMimeData files;
    files.setUrls({QUrl::fromLocalFile(PhotoPath())});
    QDragEnterEvent enter(At(at), Qt::CopyAction, &files, Qt::LeftButton, {});
    QApplication::sendEvent(View().viewport(), &enter);
    QDropEvent drop(At(at), Qt::CopyAction, &files, Qt::LeftButton, {});
    QApplication::sendEvent(View().viewport(), &drop);
  }

  const CImageObject& Image(size_t index = 0) {
    return dynamic_cast<const CImageObject&>(*ActivePage().State().Objects().at(index));
  }

  QTemporaryDir m_folder;
};

}  // namespace

TEST_F(ImageToolsTest, WhatIsDroppedWhileOneWritesIsAStepOfItsOwn) {
  frame.RunCommand(CommandId::TextTool);
  Click({100, 400});
  QTest::keyClicks(CInplaceEditor::Current(), QStringLiteral("Summer"));
  const size_t written = ActivePage().State().Objects().size();
  DropPhoto({400, 100});
  EXPECT_FALSE(CInplaceEditor::Current());
  EXPECT_EQ(ActivePage().State().Objects().size(), written + 1);
  ActivePage().Undo();
  ASSERT_EQ(ActivePage().State().Objects().size(), written);
  EXPECT_EQ(ActivePage().State().Objects().back()->Texts().front().words, "Summer");
}

TEST_F(ImageToolsTest, CropsWhatTheMouseSelected) {
  EXPECT_EQ(Image().m_rect.Width(), 200);
  EXPECT_EQ(ColorAt({120, 120}), QColor(Qt::red));
  const Rect before = Image().m_rect;
  frame.RunCommand(CommandId::SelectPixelRectangle);
  Drag({150, 80}, {250, 150});
  frame.RunCommand(CommandId::CropImage);
  EXPECT_EQ(Image().m_rect.right, 250);
  EXPECT_EQ(Image().m_rect.bottom, 150);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  EXPECT_EQ(ColorAt({160, 120}), QColor(Qt::red));
  EXPECT_EQ(ColorAt({240, 120}), QColor(Qt::blue));
  ActivePage().Undo();
  EXPECT_EQ(Image().m_rect, before);
}

TEST_F(ImageToolsTest, ShapesOfPhotosAreSwitches) {
  const auto shapeAfter = [&](CommandId command) {
    frame.RunCommand(command);
    return Image().m_frameShape;
  };
  EXPECT_EQ(shapeAfter(CommandId::ShowImageInEllipse), FrameShape::Ellipse);
  EXPECT_EQ(shapeAfter(CommandId::ShowImageInRoundRectangle), FrameShape::RoundRectangle);
  EXPECT_EQ(shapeAfter(CommandId::ShowImageInRoundRectangle), FrameShape::Plain);
}

TEST_F(ImageToolsTest, TakesArticleNumbersAsTheyArePrinted) {
  size_t pictures = 1;
  // Books have dashes that don't break, also where their numbers are copied from.
  for (const char* number : {"4 006381 333931", "978\u20113\u201116\u2011148410\u20110"}) {
    // Closes what is still open after OK: the message and the dialog that comes back.
    QTimer rejecting;
    rejecting.callOnTimeout([] {
      if (auto* open = qobject_cast<QDialog*>(QApplication::activeModalWidget())) open->reject();
    });
    InDialogThenOk([&](QDialog& dialog) {
      TypeText(Find<QLineEdit>(dialog, 1133), number);
      rejecting.start(0);
    });
    frame.RunCommand(CommandId::InsertBarCode);
    EXPECT_EQ(ActivePage().State().Objects().size(), ++pictures) << number;
  }
}

TEST_F(ImageToolsTest, AnArticleNumberWithADigitTooFewIsSaidToHaveGotOne) {
  InDialogThenOk([](QDialog& dialog) { QTest::keyClicks(&Find<QLineEdit>(dialog, 1133), "400638133393"); });
  frame.RunCommand(CommandId::InsertBarCode);
  EXPECT_EQ(frame.statusBar()->currentMessage(), "12 digits were typed; the last one was added.");
}

TEST_F(ImageToolsTest, AMistypedDigitOfAnArticleNumberIsMendedWhereItStands) {
  const auto mend = [](QDialog& dialog) {
    QApplication::processEvents();
    QTest::keyClick(dialog.focusWidget(), Qt::Key_Backspace);
    QTest::keyClicks(dialog.focusWidget(), "1");
    EXPECT_EQ(Find<QLineEdit>(dialog, 1133).text(), "4006381333931");
    dialog.reject();
  };
  InDialogThenOk([mend](QDialog& dialog) {
    QTest::keyClicks(&Find<QLineEdit>(dialog, 1133), "4006381333932");
    dialog.findChild<QDialogButtonBox*>()->button(QDialogButtonBox::Ok)->setFocus();
    InDialogThenOk([mend](QDialog&) { InDialog(mend); });
  });
  frame.RunCommand(CommandId::InsertBarCode);
}

TEST_F(ImageToolsTest, ABarCodeWithABareNameIsKeptBesideItsDocument) {
  ASSERT_EQ(frame.Document().SaveAs(m_folder.filePath("labels.kqf")), QString());
  InDialogThenOk([](QDialog& dialog) {
    QTest::keyClicks(&Find<QLineEdit>(dialog, 1133), "4 006381 333931");
    QTest::keyClicks(&Find<QLineEdit>(dialog, 1403), "code");
  });
  frame.RunCommand(CommandId::InsertBarCode);
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  EXPECT_TRUE(QFile::exists(m_folder.filePath("code.bmp"))) << "beside the document";
}

TEST_F(ImageToolsTest, ResampleTakesTheNumberThatIsTypedAtOnce) {
  InDialogThenOk([](QDialog& dialog) {
    ASSERT_TRUE(QTest::qWaitForWindowActive(&dialog));
    QTest::keyClicks(dialog.focusWidget(), "100");
  });
  frame.RunCommand(CommandId::ResampleImage);
  EXPECT_EQ(Image().PixelSize(), (Point{100, 50}));
}

TEST_F(ImageToolsTest, EscapeAsksBeforeItGivesUpPicturesForAnAnimation) {
  InDialog([&](QDialog& dialog) {
    InDialog([&](QDialog& files) {
      files.findChild<QLineEdit*>()->setText(PhotoPath());
      files.accept();
    });
    Find<QAbstractButton>(dialog, 33060).click();
    InDialog([](QDialog& question) { question.reject(); });
    QTest::keyClick(&dialog, Qt::Key_Escape);
    EXPECT_TRUE(dialog.isVisible());
    Find<QAbstractButton>(dialog, 2).click();
    EXPECT_FALSE(dialog.isVisible());
  });
  frame.RunCommand(CommandId::AnimatedGif);
}

TEST_F(ImageToolsTest, EscapeAsksForNoPicturesThatWereTakenOffAnAnimation) {
  InDialog([&](QDialog& dialog) {
    InDialog([&](QDialog& files) {
      files.findChild<QLineEdit*>()->setText(PhotoPath());
      files.accept();
    });
    Find<QAbstractButton>(dialog, 33060).click();
    Find<QLineEdit>(dialog, 1133).setText(m_folder.filePath("moving.gif"));
    InDialog([](QDialog& ready) { ready.accept(); });
    Find<QAbstractButton>(dialog, 1924).click();
    Find<QAbstractButton>(dialog, 1918).click();
    {
      // Only as long as a question may come.
      const QObject waiting;
      QTimer::singleShot(0, &waiting, [] { QApplication::activeModalWidget()->close(); });
      QTest::keyClick(&dialog, Qt::Key_Escape);
    }
    EXPECT_FALSE(dialog.isVisible());
    Find<QAbstractButton>(dialog, 2).click();
  });
  frame.RunCommand(CommandId::AnimatedGif);
}

TEST_F(ImageToolsTest, ClipImageSaysThatThePhotoStays) {
  ActivePage().Select(AddShape({120, 110, 180, 160}));
  View().SetTool(ToolId::Draw);
  frame.RunCommand(CommandId::ClipImage);
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
  QApplication::processEvents();
  EXPECT_EQ(frame.statusBar()->currentMessage(), "The photo itself is still below.");
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
}

TEST_F(ImageToolsTest, DeleteTrimsALoop) {
  frame.RunCommand(CommandId::SelectPixelsFreehand);
  Press({110, 110});
  for (const PointF at : {PointF{150, 110}, PointF{150, 150}, PointF{110, 150}}) MoveTo(at);
  Release({110, 112});
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_EQ(ColorAt({130, 130}), QColor(Qt::white));
  EXPECT_EQ(ColorAt({170, 130}), QColor(Qt::red));
}

TEST_F(ImageToolsTest, CutAndCopyTakeTheMarkedPartAlone) {
  const ObjectId photo = Image().m_id;
  ActivePage().Select(Selection{{photo, AddShape({500, 500, 600, 600})}, photo});
  frame.RunCommand(CommandId::Group);
  for (const CommandId command : {CommandId::Copy, CommandId::Cut}) {
    frame.RunCommand(CommandId::SelectPixelRectangle);
    Drag({120, 110}, {160, 140});
    frame.RunCommand(command);
    EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
    EXPECT_EQ(ColorAt({130, 120}), QColor(command == CommandId::Cut ? Qt::white : Qt::red));
    frame.RunCommand(CommandId::Paste);
    const CDiagramObject& part = *ActivePage().State().Objects().back();
    EXPECT_NEAR(part.m_rect.Width(), 40, 1);
    EXPECT_NEAR(part.m_rect.Height(), 30, 1);
    EXPECT_EQ(std::abs(part.m_rect.left - 120) <= 1, command == CommandId::Cut) << "back in its place";
    EXPECT_FALSE(part.IsGrouped());
    ActivePage().Undo();
  }
  ActivePage().Undo();
  frame.RunCommand(CommandId::SelectPixelRectangle);
  Drag({120, 110}, {160, 140});
  frame.RunCommand(CommandId::CopyImage);
  const QImage given = QGuiApplication::clipboard()->image();
  EXPECT_NEAR(double(given.width()) / given.height(), 40 / 30.0, 0.1);
}

// Else an unseen photo is left, which catches clicks.
TEST_F(ImageToolsTest, CutTakesThePhotoWhereAllOfItIsMarked) {
  frame.RunCommand(CommandId::SelectPixelRectangle);
  Drag({90, 90}, {400, 400});
  frame.RunCommand(CommandId::Cut);
  EXPECT_TRUE(ActivePage().State().Objects().empty());
}

TEST_F(ImageToolsTest, KeysMeanAllThatWasSelectedAfterAPartWasMarked) {
  const ObjectId photo = Image().m_id, shape = AddShape({500, 500, 600, 600});
  const Rect before = RectOf(photo);
  frame.RunCommand(CommandId::SelectPixelRectangle);
  Drag({120, 110}, {160, 140});
  frame.RunCommand(CommandId::SelectAll);
  QTest::keyClick(&View(), Qt::Key_Right);
  EXPECT_EQ(RectOf(photo), before.MovedBy(1, 0));
  EXPECT_EQ(RectOf(shape).left, 501);
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_TRUE(ActivePage().State().Objects().empty());
}

TEST_F(ImageToolsTest, CopyTakesAllThatWasSelectedAfterAPartWasMarked) {
  AddShape({500, 500, 600, 600});
  frame.RunCommand(CommandId::SelectPixelRectangle);
  Drag({120, 110}, {160, 140});
  frame.RunCommand(CommandId::SelectAll);
  frame.RunCommand(CommandId::Copy);
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(ActivePage().State().Objects().size(), 4u);
}

TEST_F(ImageToolsTest, ArrowsMoveTheMarkedPartAndLeaveThePhoto) {
  const Rect before = Image().m_rect;
  for (const CommandId command : {CommandId::SelectPixelRectangle, CommandId::SelectPixelsFreehand}) {
    frame.RunCommand(command);
    Press({110, 110});
    for (const PointF at : {PointF{130, 110}, PointF{130, 130}}) MoveTo(at);
    Release({130, 130});
    for (int i = 0; i < 30; ++i) QTest::keyClick(&View(), Qt::Key_Right);
    EXPECT_EQ(Image().m_rect, before);
    QTest::keyClick(&View(), Qt::Key_Delete);
    EXPECT_EQ(ColorAt({125, 115}), QColor(Qt::red));
    EXPECT_EQ(ColorAt({155, 115}), QColor(Qt::white));
    ActivePage().Undo();
  }
}

TEST_F(ImageToolsTest, ADragInTheLoopMovesIt) {
  frame.RunCommand(CommandId::SelectPixelsFreehand);
  Press({110, 110});
  for (const PointF at : {PointF{140, 110}, PointF{140, 140}, PointF{110, 140}}) MoveTo(at);
  Release({110, 112});
  Drag({125, 125}, {175, 145});
  QTest::keyClick(&View(), Qt::Key_Delete);
  EXPECT_EQ(ColorAt({125, 115}), QColor(Qt::red));
  EXPECT_EQ(ColorAt({185, 155}), QColor(Qt::white));
}

// A drag that was too short isn't the end, and the photo isn't what is selected in it.
TEST_F(ImageToolsTest, AClickOnThePhotoGoesOnSelecting) {
  for (const CommandId command : {CommandId::SelectPixelRectangle, CommandId::SelectPixelsFreehand}) {
    frame.RunCommand(command);
    Click({120, 120});
    EXPECT_EQ(View().CurrentToolId(), ToolId::SelectPixels);
    QTest::keyClick(&View(), Qt::Key_Delete);
    frame.RunCommand(CommandId::Delete);
    ASSERT_EQ(ActivePage().State().Objects().size(), 1u);
  }
  ActivePage().Select(AddShape({500, 500, 600, 600}));
  frame.RunCommand(CommandId::Delete);
  EXPECT_EQ(ActivePage().State().Objects().size(), 1u) << "no photo";
  Click({500, 500});
  EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
}

TEST_F(ImageToolsTest, ThePhotoIsMovedAfterEscape) {
  const Rect before = Image().m_rect;
  frame.RunCommand(CommandId::SelectPixelRectangle);
  Drag({110, 110}, {150, 150});
  QTest::keyClick(&View(), Qt::Key_Escape);
  Drag({130, 130}, {160, 140});
  EXPECT_EQ(Image().m_rect, before.MovedBy(30, 10));
}

TEST_F(ImageToolsTest, APartIsMarkedAsLongAsItsPhotoIsSelected) {
  const ObjectId shape = AddShape({500, 500, 600, 600}, 0x0000FF);
  for (const bool isRightClick : {false, true}) {
    ActivePage().Select(Image().m_id);
    frame.RunCommand(CommandId::SelectPixelRectangle);
    Drag({110, 110}, {150, 150});
    ASSERT_EQ(View().CurrentToolId(), ToolId::SelectPixels);
    if (isRightClick)
      QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At({550, 550}));
    else
      ActivePage().Select(shape);
    EXPECT_EQ(View().CurrentToolId(), ToolId::Select);
    frame.RunCommand(CommandId::Delete);
    EXPECT_FALSE(ActivePage().Find(shape));
    ActivePage().Undo();
  }
}

TEST_F(ImageToolsTest, PaintsWithAPickedColour) {
  const auto before = ActivePage().SharedState();
  frame.RunCommand(CommandId::PickImageColor);
  Click({120, 120});
  QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At({120, 120}));
  EXPECT_EQ(ActivePage().SharedState(), before) << "a double click picks, too";
  EXPECT_EQ(View().CurrentToolId(), ToolId::ColourApply);
  Click({280, 150});
  // A single pixel, which scaled screens mix with others.
  EXPECT_EQ(GetPixelColor(Image(), {280, 150}), 0x0000FFu);

  const ObjectId ground = AddShape({400, 400, 600, 600}, 0x00FF00),
                 button = AddShape({450, 450, 500, 500}, 0);
  Click({475, 475});
  EXPECT_EQ(ActivePage().Find(button)->m_fillColor, 0x0000FFu);
  EXPECT_EQ(ActivePage().Find(ground)->m_fillColor, 0x00FF00u);
}

TEST_F(ImageToolsTest, PullsCorners) {
  frame.RunCommand(CommandId::PerspectiveWarp);
  Drag({100, 100}, {140, 140});
  EXPECT_EQ(Image().m_cornerMode, CornerMode::Perspective);
  EXPECT_EQ(ColorAt({110, 110}), QColor(Qt::white));
  EXPECT_EQ(ColorAt({150, 150}), QColor(Qt::red));
}

TEST_F(ImageToolsTest, FillsBetweenLines) {
  EditStep step(ActivePage());
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{400, 400, 500, 480});
  shape->m_fillOn = false;
  step.Add(std::move(shape));
  step.Commit();
  frame.Tools().style.fillColor = 0x00FF00;
  frame.RunCommand(CommandId::FloodFill);
  Click({300, 450});
  WaitForWorkBeside(frame);
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  Click({450, 440});
  const QPoint at = At({450, 440});
  QMouseEvent second(QEvent::MouseButtonDblClick, at, View().viewport()->mapToGlobal(at), Qt::LeftButton,
                     Qt::LeftButton, {});
  QApplication::sendEvent(View().viewport(), &second);
  Release({450, 440});
  WaitForWorkBeside(frame);
  EXPECT_EQ(ActivePage().State().Objects().size(), 3u) << "a double click fills once";
  EXPECT_EQ(ColorAt({420, 420}), QColor(Qt::green));
}

TEST_F(ImageToolsTest, FillsBetweenTheLinesOfEachPage) {
  for (const int left : {400, 600}) {
    EditStep step(ActivePage());
    step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{left, 400, left + 100, 480})).m_fillOn =
        false;
    step.Commit();
    if (left == 400) frame.RunCommand(CommandId::AddPage);
  }
  frame.RunCommand(CommandId::FloodFill);
  Click({650, 440});
  WaitForWorkBeside(frame);
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);
  frame.Document().SetActivePage(0);
  Click({450, 440});
  WaitForWorkBeside(frame);
  EXPECT_EQ(ActivePage().State().Objects().size(), 3u);
}

// Its colour counts as lines: the area in it was said to be open.
TEST_F(ImageToolsTest, FillsADarkShapeAnew) {
  const ObjectId shape = AddShape({400, 400, 500, 480}, MakeColorRef(0, 60, 0));
  frame.Tools().style.fillColor = 0x00FF00;
  frame.RunCommand(CommandId::FloodFill);
  Click({450, 440});
  WaitForWorkBeside(frame);
  EXPECT_EQ(ActivePage().Find(shape)->m_fillColor, 0x00FF00u);
  EXPECT_EQ(ActivePage().State().Objects().size(), 2u);

  const ObjectId ground = AddShape({600, 400, 800, 600}, 0), box = AddShape({650, 450, 750, 550});
  EditStep step(ActivePage());
  step.Modify(box).m_fillOn = false;
  step.Commit();
  frame.RunCommand(CommandId::FloodFill);
  Click({700, 500});
  WaitForWorkBeside(frame);
  EXPECT_EQ(ActivePage().Find(ground)->m_fillColor, 0u) << "the empty box was meant";
}

TEST_F(ImageToolsTest, CornersKeepProportionsAndSidesStretch) {
  Drag({300, 200}, {400, 210});
  EXPECT_EQ(Image().m_rect, (Rect{100, 100, 384, 242}));
  Drag({384, 171}, {300, 171});
  EXPECT_EQ(Image().m_rect, (Rect{100, 100, 300, 242}));
}

TEST_F(ImageToolsTest, DialogsShowAtOnceWhatOkGives) {
  InDialogThenOk([&](QDialog&) {
    const PixelEdit* edit = Image().FindEdit(PixelEditKind::Threshold);
    ASSERT_TRUE(edit);
    EXPECT_EQ(edit->values[0], 128);
  });
  frame.RunCommand(CommandId::ThresholdImage);
  EXPECT_TRUE(Image().FindEdit(PixelEditKind::Threshold));
  ActivePage().Undo();
  EXPECT_FALSE(Image().FindEdit(PixelEditKind::Threshold));
  const int before = ActivePage().LastEdit();
  // Confirmed without a change, or given up.
  InDialogThenOk([](QDialog&) {});
  frame.RunCommand(CommandId::ImageColorBalance);
  InDialog([](QDialog& dialog) { dialog.reject(); });
  frame.RunCommand(CommandId::SepiaImage);
  EXPECT_EQ(ActivePage().LastEdit(), before);
  EXPECT_TRUE(Image().m_pixelEdits.empty());
}

TEST_F(ImageToolsTest, DirectEffectsAreOneStep) {
  constexpr int kInvert = 9;
  InDialogThenOk([&](QDialog& dialog) {
    const QList<QAbstractButton*> samples = dialog.findChildren<QAbstractButton*>();
    samples.at(2)->click();
    samples.at(kInvert)->click();
  });
  frame.RunCommand(CommandId::DirectImageEffects);
  ASSERT_EQ(Image().m_pixelEdits.size(), 1u);
  EXPECT_EQ(Image().m_pixelEdits[0].kind, PixelEditKind::Invert);
  ActivePage().Undo();
  EXPECT_TRUE(Image().m_pixelEdits.empty());
}

TEST_F(ImageToolsTest, BalancesColoursFromThePane) {
  Pane* pane = frame.ShowPane(PaneId::ColorBalance);
  const auto slider = [&](int id) { return pane->findChild<QWidget*>(QString::number(id)); };
  const auto set = [&](int id, int value) {
    auto* bar = slider(id)->findChild<QAbstractSlider*>();
    bar->setValue(value);
    QMetaObject::invokeMethod(bar, "sliderReleased");
  };
  set(1117, 90);
  set(1117, 100);
  const PixelEdit* edit = Image().FindEdit(PixelEditKind::Balance);
  ASSERT_TRUE(edit);
  EXPECT_NEAR(edit->values[0], 2.55, 0.001);
  EXPECT_EQ(edit->values[1], 1);
  pane->findChild<QAbstractButton*>(QStringLiteral("1"))->click();
  EXPECT_FALSE(Image().FindEdit(PixelEditKind::Balance));

  const ObjectId shape = AddShape({500, 500, 600, 600}, 0x0000FF);
  ActivePage().Select(shape);
  QCoreApplication::processEvents();
  set(1118, 200);
  EXPECT_EQ(ActivePage().Find(shape)->m_fillColor, MakeColorRef(255, 200, 0));
}

namespace {

// With a second photo, upright and already edited, and a shape over it that is current.
class SeveralImagesTest : public ImageToolsTest {
protected:
  SeveralImagesTest() {
    EditStep step(ActivePage());
    std::unique_ptr<CDiagramObject> copy = Image().CloneAsNew();
    auto& second = static_cast<CImageObject&>(*copy);
    QImage upright(100, 300, QImage::Format_RGB32);
    upright.fill(Qt::white);
    QPainter(&upright).fillRect(20, 20, 60, 200, Qt::black);
    second.Take(MakePictureFile(upright, QStringLiteral("upright")));
    second.MoveResizeTo({400, 100, 500, 400});
    // Between two places of the sliders, and below another edit.
    second.SetChannelGamma(1.26f, 1, 1);
    second.EditPixels({PixelEditKind::Sepia, {30}});
    second.m_borderStyle = BorderStyle::Line;
    second.m_outlineWidth = 2.5f;
    step.Add(std::move(copy));
    step.Commit();
    AddShape({420, 120, 480, 180});
    SelectAll(ActivePage());
    m_before = ActivePage().SharedState();
  }

  // What the edit did, one step back.
  void ExpectOneStep() {
    ActivePage().Undo();
    EXPECT_EQ(ActivePage().SharedState(), m_before);
    EXPECT_EQ(ActivePage().Selected().ids.size(), 3);
  }

  std::shared_ptr<const PageState> m_before;
};

void Type(QDialog& dialog, int id, double number) {
  auto& box = Find<NumberBox>(dialog, id);
  box.selectAll();
  TypeText(box, QString::number(number));
}

}  // namespace

TEST_F(SeveralImagesTest, KeepTheirOwnValues) {
  InDialogThenOk([](QDialog&) {});
  frame.RunCommand(CommandId::ImageColorBalance);
  EXPECT_EQ(ActivePage().SharedState(), m_before);

  // The topmost shows its border; the other gets one like it.
  InDialogThenOk([](QDialog& dialog) {
    auto& color = Find<CXColourPicker>(dialog, 1008);
    color.SetColour(0x00FF00);
    emit color.Accepted(0x00FF00);
  });
  frame.RunCommand(CommandId::AddImageBorder);
  for (const size_t index : {0, 1}) {
    EXPECT_EQ(Image(index).m_borderStyle, BorderStyle::Line);
    EXPECT_EQ(Image(index).m_outlineWidth, 2.5f);
    EXPECT_EQ(Image(index).m_outlineColor, 0x00FF00u);
  }
  ExpectOneStep();
}

TEST_F(SeveralImagesTest, AreNotSqueezedAtTheirCommonCorner) {
  Drag({500, 400}, {300, 390});
  EXPECT_LT(Image(1).m_rect.Width(), 90);
  EXPECT_NEAR(Image(1).m_rect.Height(), 3 * Image(1).m_rect.Width(), 3);
}

TEST_F(SeveralImagesTest, KeepTheOtherPartsOfTheirColour) {
  EditStep step(ActivePage());
  const ObjectId first = Image(0).m_id, second = Image(1).m_id;
  step.Modify<CImageObject>(first).SetChannelGamma(4, 1, 1);
  step.Modify<CImageObject>(second).SetChannelGamma(1, 1, 4);
  step.Commit();
  InDialogThenOk([](QDialog& dialog) {
    Find<QAbstractButton>(dialog, 1112).click();
    // The lightness.
    auto* bar = dialog.findChild<QWidget*>("1123")->findChild<QAbstractSlider*>();
    bar->setValue(bar->value() + 40);
    QMetaObject::invokeMethod(bar, "sliderReleased");
  });
  frame.RunCommand(CommandId::ImageColorBalance);
  const auto factors = [&](size_t index) { return Image(index).FindEdit(PixelEditKind::Balance)->values; };
  EXPECT_GT(factors(0)[0], factors(0)[2]) << "still red";
  EXPECT_GT(factors(1)[2], factors(1)[0]) << "still blue";
  EXPECT_GT(factors(0)[1], 1.5f);
  EXPECT_GT(factors(1)[1], 1.5f);
}

TEST_F(SeveralImagesTest, KeepTheirProportionsWithOtherPixels) {
  InDialogThenOk([](QDialog& dialog) {
    Find<QAbstractButton>(dialog, 1015).click();
    Find<QAbstractButton>(dialog, 1023).click();
  });
  frame.RunCommand(CommandId::ResampleImage);
  EXPECT_EQ(ActivePage().SharedState(), m_before);
  InDialogThenOk([](QDialog& dialog) { Type(dialog, 1024, 50); });
  frame.RunCommand(CommandId::ResampleImage);
  EXPECT_EQ(Image(0).PixelSize(), (Point{50, 25}));
  EXPECT_EQ(Image(1).PixelSize(), (Point{50, 150}));
  ExpectOneStep();
}

TEST_F(SeveralImagesTest, OnlyOneHasASelectedPart) {
  frame.RunCommand(CommandId::SelectPixelRectangle);
  Drag({110, 110}, {150, 150});
  SelectAll(ActivePage());
  InDialogThenOk([](QDialog&) {});
  frame.RunCommand(CommandId::PixelateImage);
  EXPECT_TRUE(Image(0).FindEdit(PixelEditKind::Pixelate));
  EXPECT_EQ(ActivePage().State().Objects()[1], m_before->Objects()[1]);
}

TEST_F(SeveralImagesTest, AreTracedInOneStep) {
  InDialogThenOk([](QDialog&) {});
  frame.RunCommand(CommandId::TraceImage);
  WaitForWorkBeside(frame);
  EXPECT_EQ(ActivePage().State().Objects().size(), 5u);
  EXPECT_EQ(ActivePage().Selected().ids.size(), 2);
  ExpectOneStep();
}

TEST_F(SeveralImagesTest, AreMixedWithoutHiddenOnes) {
  EditStep adding(ActivePage());
  const ObjectId third = adding.Add(Image().CloneAsNew()).m_id;
  adding.Commit();
  SelectAll(ActivePage());
  QApplication::processEvents();
  EXPECT_FALSE(frame.Action(CommandId::MixImages)->isEnabled());
  EditStep hiding(ActivePage());
  hiding.Modify(third).m_layerIndex = 1;
  hiding.Properties().layers[1].visible = false;
  hiding.Commit();
  QApplication::processEvents();
  EXPECT_TRUE(frame.Action(CommandId::MixImages)->isEnabled());
}

TEST_F(ImageToolsTest, AreBalancedFromTheColourStripInADialogAndShapesInThePane) {
  Pane* strip = frame.ShowPane(PaneId::ColorStrip);
  const auto balance = [strip] {
    QTest::mouseClick(strip, Qt::LeftButton, {}, {strip->width() / 88 * 3 / 2, 10});
  };
  const auto pane = [this] { return frame.findChild<QWidget*>("ColorBalancePane"); };
  QString title;
  InDialogThenOk([&](QDialog& dialog) { title = dialog.windowTitle(); });
  balance();
  EXPECT_EQ(title, "Image Color Balance");
  EXPECT_FALSE(pane());
  ActivePage().Select(AddShape({500, 100, 600, 200}, 0));
  balance();
  EXPECT_TRUE(pane());
}

TEST_F(ImageToolsTest, EachKeepsItsColoursInThePane) {
  const ObjectId photo = Image().m_id, red = AddShape({500, 100, 600, 200}, MakeColorRef(255, 0, 0)),
                 blue = AddShape({500, 300, 600, 400}, MakeColorRef(0, 0, 255));
  Pane* pane = frame.ShowPane(PaneId::ColorBalance);
  const auto set = [&](const ObjectId& current, int id, int value) {
    ActivePage().Select(Selection{{photo, red, blue}, current});
    QCoreApplication::processEvents();
    auto* bar = pane->findChild<QWidget*>(QString::number(id))->findChild<QAbstractSlider*>();
    bar->setValue(value);
    QMetaObject::invokeMethod(bar, "sliderReleased");
    QCoreApplication::processEvents();
  };
  const auto expect = [&](int alpha, float factor, ColorRef first, ColorRef second) {
    const PixelEdit* edit = Image().FindEdit(PixelEditKind::Balance);
    EXPECT_NEAR(edit ? edit->values[1] : 1, factor, 0.001);
    EXPECT_EQ(ActivePage().Find(red)->m_fillColor, first);
    EXPECT_EQ(ActivePage().Find(blue)->m_fillColor, second);
    for (const ObjectPtr& object : ActivePage().State().Objects()) EXPECT_EQ(object->m_fillAlpha, alpha);
  };
  constexpr ColorRef kRed = MakeColorRef(255, 0, 0), kBlue = MakeColorRef(0, 0, 255);
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  set(red, 1120, 128);
  expect(128, 1, kRed, kBlue);
  ActivePage().Undo();
  EXPECT_EQ(ActivePage().SharedState(), before);
  set(photo, 1118, 100);
  expect(255, 2.55f, kRed, kBlue);
  set(blue, 1118, 90);
  expect(255, 2.55f, MakeColorRef(255, 90, 0), MakeColorRef(0, 90, 255));
  pane->findChild<QAbstractButton*>(QStringLiteral("1112"))->click();
  set(photo, 1120, 60);
  pane->findChild<QAbstractButton*>(QStringLiteral("1"))->click();
  expect(255, 1, kRed, kBlue);
  set(red, 1123, 60);
  expect(255, 1, MakeColorRef(128, 0, 0), MakeColorRef(0, 0, 128));
}
