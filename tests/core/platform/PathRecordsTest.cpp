#include <cstring>
#include <gtest/gtest.h>

#include <QFile>
#include <QTemporaryDir>

#include "platform/PathRecords.h"

namespace {

VectorPath Line() {
  VectorPath path;
  path.AddLine({0, 0}, {1.5f, -2});
  return path;
}

}  // namespace

TEST(PathRecords, HaveTheirPlaces) {
  const QTemporaryDir folder;
  const QString symbols = folder.filePath("a.sbm"), brushes = folder.filePath("a.bsh");
  ASSERT_EQ(AppendPathRecord(RecordFile::Symbols, symbols, {7, Line()}), QString());
  ASSERT_EQ(AppendPathRecord(RecordFile::Brushes, brushes, {9, Line(), 1.5f, 2}), QString());
  const struct {
    QString path;
    int size;
    int points;
  } cases[] = {{symbols, 27008, 8}, {brushes, 27016, 16}};
  for (const auto& [path, size, points] : cases) {
    QFile file(path);
    ASSERT_TRUE(file.open(QFile::ReadOnly));
    const QByteArray bytes = file.readAll();
    ASSERT_EQ(bytes.size(), size);
    float stored[4];
    std::memcpy(stored, bytes.constData() + points, sizeof stored);
    EXPECT_EQ(std::vector(stored, stored + 4), (std::vector<float>{100, 100, 85, 120}));
    EXPECT_EQ(bytes.mid(size - 3000, 3), QByteArray("\0\1\0", 3));
  }
  EXPECT_EQ(ReadPathRecord(RecordFile::Symbols, symbols, 7)->path, Line());
  EXPECT_EQ(ReadPathRecord(RecordFile::Brushes, brushes, 9)->path, Line());
  EXPECT_EQ(ReadPathRecord(RecordFile::Brushes, brushes, 9)->height, 2);
}

TEST(PathRecords, AreNumberedAndNeverLost) {
  const QTemporaryDir folder;
  const QString symbols = folder.filePath("a.sbm"), brushes = folder.filePath("a.bsh");
  for (int i = 0; i < 2; ++i) {
    ASSERT_EQ(
        AppendPathRecord(RecordFile::Symbols, symbols, {NextRecordId(RecordFile::Symbols, symbols), Line()}),
        QString());
    ASSERT_EQ(AppendPathRecord(RecordFile::Brushes, brushes, {NextRecordId(RecordFile::Brushes, brushes)}),
              QString());
  }
  EXPECT_EQ(NextRecordId(RecordFile::Symbols, symbols), 4);
  EXPECT_EQ(NextRecordId(RecordFile::Brushes, brushes), 3);
  EXPECT_FALSE(ReadPathRecord(RecordFile::Symbols, symbols, 1));
  EXPECT_TRUE(ReadPathRecord(RecordFile::Brushes, brushes, 2)->path.IsEmpty());

  // A cut record keeps its room, so that the next one is found.
  QFile(symbols).resize(27008 + 20000);
  ASSERT_EQ(AppendPathRecord(RecordFile::Symbols, symbols, {8, Line()}), QString());
  EXPECT_TRUE(ReadPathRecord(RecordFile::Symbols, symbols, 2) &&
              ReadPathRecord(RecordFile::Symbols, symbols, 3) &&
              ReadPathRecord(RecordFile::Symbols, symbols, 8));
  EXPECT_EQ(QFile(symbols).size(), 3 * 27008);

  EXPECT_NE(AppendPathRecord(RecordFile::Symbols, folder.filePath("missing/a.sbm"), {1, Line()}), QString());
  VectorPath tooLong;
  tooLong.AddLines(std::vector<PointF>(3001, PointF{1, 1}));
  EXPECT_NE(AppendPathRecord(RecordFile::Symbols, symbols, {9, tooLong}), QString());
  EXPECT_EQ(NextRecordId(RecordFile::Symbols, symbols), 9);
}

TEST(PathRecords, ReadAnyBytes) {
  const QTemporaryDir folder;
  const QString path = folder.filePath("a.bsh");
  QFile file(path);
  ASSERT_TRUE(file.open(QFile::WriteOnly));
  file.write(QByteArray(27016 * 2 + 5, '\xFF'));
  file.close();
  EXPECT_EQ(ReadPathRecord(RecordFile::Brushes, path, -1)->path.PointCount(), 0);
  EXPECT_EQ(NextRecordId(RecordFile::Brushes, path), 1);
  // A file of the system that would be read for hours.
  EXPECT_FALSE(ReadPathRecord(RecordFile::Symbols, "/proc/self/pagemap", 1));
}
