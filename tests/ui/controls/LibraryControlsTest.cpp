#include <gtest/gtest.h>

#include <QDir>
#include <QPainter>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTest>

#include "controls/FolderTree.h"
#include "controls/ThumbnailList.h"

TEST(ThumbnailList, MakesOnlyThePicturesInSight) {
  std::atomic<int> madeCount = 0;
  std::vector<Thumbnail> thumbnails;
  for (int i = 0; i < 500; ++i) {
    thumbnails.push_back({QString::number(i), {}, [&madeCount](QSize pixels) {
                            ++madeCount;
                            QImage image(pixels, QImage::Format_ARGB32);
                            image.fill(Qt::red);
                            return image;
                          }});
  }
  ThumbnailList list({50, 50});
  list.resize(300, 300);
  list.SetThumbnails(std::move(thumbnails));
  list.show();
  const auto showsPicture = [&] {
    return list.grab().toImage().pixelColor(list.visualRect(list.model()->index(0, 0)).center()) ==
           QColor(Qt::red);
  };
  EXPECT_TRUE(QTest::qWaitFor(showsPicture, 5000));
  EXPECT_LT(madeCount, 60);

  QSignalSpy chosen(&list, &ThumbnailList::Chosen);
  list.SetCurrent(3);
  QTest::keyClick(&list, Qt::Key_Right);
  ASSERT_EQ(chosen.size(), 1);
  EXPECT_EQ(chosen[0][0].toInt(), 4);

  // A picture that somebody tries to drag out stays chosen.
  const auto at = [&](int row) { return list.visualRect(list.model()->index(row, 0)).center(); };
  QTest::mousePress(list.viewport(), Qt::LeftButton, {}, at(0));
  QMouseEvent move(QEvent::MouseMove, at(2), list.viewport()->mapToGlobal(at(2)), Qt::NoButton,
                   Qt::LeftButton, {});
  QApplication::sendEvent(list.viewport(), &move);
  QTest::mouseRelease(list.viewport(), Qt::LeftButton, {}, at(2));
  EXPECT_EQ(list.Selected(), 0);
}

TEST(FolderTree, JoinsFoldersOfOneNameInNaturalOrder) {
  const QTemporaryDir program, user;
  for (const char* name : {"Set 10/Deep", "Set 2"}) QDir(program.path()).mkpath(QLatin1String(name));
  for (const char* name : {"Set 2/Own", "Set 1"}) QDir(user.path()).mkpath(QLatin1String(name));
  FolderTree tree;
  tree.SetRoot({QStringLiteral("Symbols"), {program.path(), user.path()}});
  QStringList names;
  for (int i = 0; i < tree.topLevelItem(0)->childCount(); ++i)
    names += tree.topLevelItem(0)->child(i)->text(0);
  EXPECT_EQ(names, (QStringList{"Set 1", "Set 2", "Set 10"}));

  QSignalSpy chosen(&tree, &FolderTree::FolderChosen);
  tree.SetCurrent(QStringLiteral("set 2/own"));
  EXPECT_EQ(chosen.size(), 1);
  EXPECT_EQ(tree.Current().paths, QStringList{user.filePath("Set 2/Own")});
}
