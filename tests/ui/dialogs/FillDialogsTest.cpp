#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QDialogButtonBox>
#include <QDoubleSpinBox>
#include <QListWidget>
#include <QPushButton>
#include <QTemporaryDir>
#include <QTest>

#include "controls/ThumbnailList.h"
#include "dialogs/fill/DirectSampleDlg.h"
#include "dialogs/fill/FillOPatternSelDlg.h"
#include "dialogs/fill/FillSelectionDlg.h"
#include "document/editing/ImageEditing.h"
#include "objects/base/FillPainter.h"
#include "platform/LibraryFolders.h"
#include "ui/ModalDialog.h"
#include "ui/view/ViewFixture.h"

namespace {

class FillDialogsTest : public ViewTest {};

}  // namespace

TEST_F(FillDialogsTest, PatternDialogFillsWhatIsSelectedWhenItIsConfirmed) {
  const ObjectId first = AddShape({0, 0, 100, 100}), second = AddShape({200, 0, 300, 100});
  ActivePage().Select(first);
  frame.RunCommand(CommandId::PatternFill);
  auto* dialog = frame.findChild<CFillOPatternSelDlg*>();
  ASSERT_TRUE(dialog && dialog->isVisible());
  Find<QAbstractButton>(*dialog, 1290).click();
  ActivePage().Select(second);
  dialog->accept();
  EXPECT_EQ(ActivePage().Find(second)->m_fillKind, FillKind::Pattern);
  EXPECT_EQ(ActivePage().Find(second)->m_patternKind, 11);
  EXPECT_NE(ActivePage().Find(first)->m_fillKind, FillKind::Pattern);
}

TEST_F(FillDialogsTest, CustomFillTakesSamplesAndMovesTheirStops) {
  const ObjectId id = AddShape({0, 0, 100, 100});
  ActivePage().Select(id);
  InDialog([](QDialog& dialog) {
    auto& samples = Find<QListWidget>(dialog, 1095);
    samples.setCurrentItem(samples.findItems(QStringLiteral("Cylinder 13"), Qt::MatchExactly).value(0));
    auto& stops = Find<QWidget>(dialog, 1004);
    // The second of four stops lies at 15 percent.
    const auto at = [&](double part) { return QPoint(qRound(8 + part * (stops.width() - 16)), 5); };
    QTest::mousePress(&stops, Qt::LeftButton, {}, at(0.15));
    QMouseEvent move(QEvent::MouseMove, at(0.4), stops.mapToGlobal(at(0.4)), Qt::NoButton, Qt::LeftButton,
                     {});
    QApplication::sendEvent(&stops, &move);
    dialog.accept();
  });
  frame.RunCommand(CommandId::CustomFill);
  const CDiagramObject& object = *ActivePage().Find(id);
  EXPECT_EQ(object.m_fillKind, FillKind::LinearGradient);
  EXPECT_EQ(object.m_gradientStops.count, 4);
  EXPECT_NEAR(object.m_gradientStops.positions[1], 0.4, 0.01);
  EXPECT_EQ(View().CurrentToolId(), ToolId::ActiveFill);
}

// Whoever fills a label means its ground.
TEST_F(FillDialogsTest, CustomFillLeavesPhotosInTheirShapes) {
  const ObjectId ground = AddShape({0, 0, 300, 200}), portrait = AddShape({20, 20, 100, 120});
  EditStep step(ActivePage());
  QImage photo(80, 100, QImage::Format_RGB32);
  photo.fill(Qt::green);
  FillWithPicture(step.Modify(portrait), MakePictureFile(photo, "photo"), {20, 20, 80, 100});
  step.Commit();
  ActivePage().Select(Selection{{ground, portrait}, portrait});
  InDialogThenOk([](QDialog& dialog) {
    auto& samples = Find<QListWidget>(dialog, 1095);
    samples.setCurrentItem(samples.findItems(QStringLiteral("Cylinder 13"), Qt::MatchExactly).value(0));
  });
  frame.RunCommand(CommandId::CustomFill);
  EXPECT_EQ(ActivePage().Find(ground)->m_fillKind, FillKind::LinearGradient);
  EXPECT_TRUE(ShowsPhoto(*ActivePage().Find(portrait)));
}

// A red and a blue shape; the dialogs show the values of the first.
TEST_F(FillDialogsTest, OthersGetOnlyWhatWasChanged) {
  const std::array ids{AddShape({0, 0, 100, 100}, 0x0000FF), AddShape({200, 0, 300, 100}, 0xFF0000)};
  ActivePage().Select(Selection{{ids[0], ids[1]}, ids[0]});
  const auto each = [&](auto check) {
    for (const ObjectId& id : ids) check(*ActivePage().Find(id), id == ids[0]);
  };
  frame.RunCommand(CommandId::PatternFill);
  auto* dialog = frame.findChild<CFillOPatternSelDlg*>();
  Find<QAbstractButton>(*dialog, 1290).click();
  dialog->accept();
  each([](const CDiagramObject& object, bool isFirst) {
    EXPECT_EQ(object.m_patternKind, 11);
    EXPECT_EQ(object.m_fillColor, isFirst ? 0x0000FFu : 0xFF0000u);
  });
  ActivePage().Undo();

  EditStep step(ActivePage());
  for (const ObjectId& id : ids) {
    FillStyle& fill = step.Modify(id);
    fill.m_fillKind = FillKind::LinearGradient;
    fill.m_gradientStyle = GradientStyle::kMultiStop;
    fill.m_gradientStops.count = id == ids[0] ? 2 : 3;
    fill.m_secondAlpha = id == ids[0] ? 255 : 100;
  }
  step.Commit();
  const std::shared_ptr<const PageState> before = ActivePage().SharedState();
  InDialogThenOk([](QDialog& shown) { Find<QDoubleSpinBox>(shown, 1894).setValue(30); });
  frame.RunCommand(CommandId::CustomFill);
  each([](const CDiagramObject& object, bool isFirst) {
    EXPECT_EQ(object.m_gradientAngle, 30);
    EXPECT_EQ(object.m_gradientStops.count, isFirst ? 2 : 3);
  });
  ActivePage().Undo();
  for (const CommandId command : {CommandId::CustomFill, CommandId::Transparency}) {
    InDialogThenOk([](QDialog&) {});
    frame.RunCommand(command);
    EXPECT_EQ(ActivePage().SharedState(), before) << "nobody touched anything";
  }
}

TEST_F(FillDialogsTest, TexturesComeFromBothLibrariesAndFoldersChangeOnlyInTheUsersOwn) {
  const QTemporaryDir program, user;
  const LibraryRoots before = std::exchange(CurrentLibraryRoots(), {program.path(), user.path()});
  QDir(program.path()).mkpath(QStringLiteral("Textures/Wood"));
  QImage tile(8, 8, QImage::Format_RGB32);
  tile.fill(Qt::red);
  tile.save(program.filePath(QStringLiteral("Textures/Wood/Oak.png")));

  InDialog([&](QDialog& dialog) {
    auto& tree = *dialog.findChild<FolderTree*>();
    auto& images = *dialog.findChild<ThumbnailList*>();
    EXPECT_EQ(images.model()->rowCount(), 1);
    Find<QAbstractButton>(dialog, 1008).click();
    EXPECT_TRUE(QFileInfo::exists(user.filePath(QStringLiteral("Textures/NewFolder_1"))));
    EXPECT_EQ(images.model()->rowCount(), 0);
    tree.currentItem()->setText(0, QStringLiteral("Mine"));
    QCoreApplication::processEvents();
    EXPECT_TRUE(QFileInfo::exists(user.filePath(QStringLiteral("Textures/Mine"))));
    EXPECT_EQ(tree.Current().name, QStringLiteral("Mine"));
    // The program's own folders keep their names.
    tree.SetCurrent(QStringLiteral("Wood"));
    EXPECT_FALSE(tree.currentItem()->flags() & Qt::ItemIsEditable);
    images.SetCurrent(0);
    dialog.accept();
  });
  EXPECT_EQ(CFillSelectionDlg::Choose(&frame, {}), QStringLiteral("\\Textures\\Wood\\Oak.png"));
  CurrentLibraryRoots() = before;
}
