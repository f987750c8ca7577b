/*
 * Writes paths as records of fixed size into symbol and brush files and reads them back by number.
 * The bytes are checked as well as the round trip, since the places within a record are a format
 * that has to stay. Appending tells of failure by a text that isn't empty, while reading gives an
 * empty result for a number that isn't there.
 */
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
  ASSERT_EQ(AppendSymbolRecord(symbols, {7, Line()}), QString());
  ASSERT_EQ(AppendBrushRecord(brushes, {9, 1.5f, 2, Line()}), QString());
  // Behind a head of 8 or 16 bytes follow room for 3000 points of 8 bytes and 3000 types of one
  // byte: 8 + 24000 + 3000 = 27008.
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
    // Coordinates are stored as 100 - 10 × value: 1.5 becomes 85 and -2 becomes 120.
    EXPECT_EQ(std::vector(stored, stored + 4), (std::vector<float>{100, 100, 85, 120}));
    // The types begin 3000 bytes before the end: a start, a line and then the unused room.
    EXPECT_EQ(bytes.mid(size - 3000, 3), QByteArray("\0\1\0", 3));
  }
  EXPECT_EQ(ReadSymbolRecord(symbols, 7)->path, Line());
  EXPECT_EQ(ReadBrushRecord(brushes, 9)->path, Line());
  EXPECT_EQ(ReadBrushRecord(brushes, 9)->height, 2);
}

TEST(PathRecords, AreNumberedAndNeverLost) {
  const QTemporaryDir folder;
  const QString symbols = folder.filePath("a.sbm"), brushes = folder.filePath("a.bsh");
  for (int i = 0; i < 2; ++i) {
    ASSERT_EQ(AppendSymbolRecord(symbols, {GetMaxSymbolRecordId(symbols) + 1, Line()}), QString());
    ASSERT_EQ(AppendBrushRecord(brushes, {GetMaxBrushRecordId(brushes) + 1, 0, 0, {}}), QString());
  }
  // Without a file the highest symbol number counts as 1, so the first one made is 2. Brushes
  // count from 0 and start with 1.
  EXPECT_EQ(GetMaxSymbolRecordId(symbols), 3);
  EXPECT_EQ(GetMaxBrushRecordId(brushes), 2);
  EXPECT_FALSE(ReadSymbolRecord(symbols, 1));
  EXPECT_TRUE(ReadBrushRecord(brushes, 2)->path.IsEmpty());

  // A cut record keeps its room, so that the next one is found.
  QFile(symbols).resize(27008 + 20000);
  ASSERT_EQ(AppendSymbolRecord(symbols, {8, Line()}), QString());
  EXPECT_TRUE(ReadSymbolRecord(symbols, 2) && ReadSymbolRecord(symbols, 3) && ReadSymbolRecord(symbols, 8));
  EXPECT_EQ(QFile(symbols).size(), 3 * 27008);

  EXPECT_NE(AppendSymbolRecord(folder.filePath("missing/a.sbm"), {1, Line()}), QString());
  VectorPath tooLong;
  // One point more than a record has room for. The refused path must leave the file as it was.
  tooLong.AddLines(std::vector<PointF>(3001, PointF{1, 1}));
  EXPECT_NE(AppendSymbolRecord(symbols, {9, tooLong}), QString());
  EXPECT_EQ(GetMaxSymbolRecordId(symbols), 8);
}

TEST(PathRecords, ReadAnyBytes) {
  const QTemporaryDir folder;
  const QString path = folder.filePath("a.bsh");
  QFile file(path);
  ASSERT_TRUE(file.open(QFile::WriteOnly));
  // Two full records and a rest of 5 bytes. Their numbers and counts read as -1, which must give
  // an empty path and no highest number.
  file.write(QByteArray(27016 * 2 + 5, '\xFF'));
  file.close();
  EXPECT_EQ(ReadBrushRecord(path, -1)->path.PointCount(), 0);
  EXPECT_EQ(GetMaxBrushRecordId(path), 0);
  // A file of the system that would be read for hours.
  EXPECT_FALSE(ReadSymbolRecord("/proc/self/pagemap", 1));
}
