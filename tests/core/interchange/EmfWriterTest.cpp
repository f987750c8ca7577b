#include <cstring>
#include <gtest/gtest.h>

#include "interchange/EmfWriter.h"
#include "platform/Canvas.h"

namespace {

struct EmfRecord {
  qint32 type;
  std::vector<qint32> numbers;
};

// Fails on a file whose records don't follow one another to its end.
std::vector<EmfRecord> RecordsOf(const QByteArray& file) {
  std::vector<EmfRecord> records;
  for (qsizetype at = 0; at + 8 <= file.size();) {
    qint32 head[2];
    std::memcpy(head, file.constData() + at, 8);
    if (head[1] < 8 || head[1] % 4 != 0 || at + head[1] > file.size())
      throw std::runtime_error("broken record");
    EmfRecord record{head[0], {}};
    for (qint32 i = 8; i < head[1]; i += 4) {
      std::memcpy(&head[0], file.constData() + at + i, 4);
      record.numbers.push_back(head[0]);
    }
    records.push_back(std::move(record));
    at += head[1];
  }
  return records;
}

QByteArray Record(const std::function<void(Canvas&)>& paint) {
  EmfWriter writer;
  {
    QPainter painter(&writer);
    Canvas canvas(painter);
    paint(canvas);
  }
  return writer.File({0, 0, 200, 100});
}

int CountOf(const std::vector<EmfRecord>& records, int type) {
  return static_cast<int>(std::ranges::count(records, type, &EmfRecord::type));
}

constexpr int kPolyLineTo = 6, kFillPath = 62, kStrokePath = 64, kClip = 67, kStretch = 81, kBlend = 114;

}  // namespace

TEST(EmfWriter, KeepsAreasAndLinesInPageUnits) {
  VectorPath box;
  box.AddRectangle({100, 50, 30, 20});
  const QByteArray file = Record([&](Canvas& canvas) {
    canvas.Fill(box, SolidBrush{0xFF102030});
    canvas.Stroke(box, Pen(0xFFFF0000, 2));
  });
  const std::vector<EmfRecord> records = RecordsOf(file);
  const std::vector<qint32>& header = records.front().numbers;
  EXPECT_EQ(header[8], 0x464D4520);
  EXPECT_EQ(header[10], file.size());
  EXPECT_EQ(header[11], static_cast<qint32>(records.size()));
  // In hundredths of a millimetre.
  EXPECT_NEAR(header[6], 200 * 2540 / 96, 1);
  EXPECT_NEAR(header[7], 100 * 2540 / 96, 1);
  EXPECT_EQ(CountOf(records, kFillPath), 1);
  EXPECT_EQ(CountOf(records, kStrokePath), 1);
  const auto lines = std::ranges::find(records, kPolyLineTo, &EmfRecord::type);
  EXPECT_EQ(lines->numbers[5], 130 * 16);
  EXPECT_EQ(lines->numbers[6], 50 * 16);
}

TEST(EmfWriter, TurnsWhatTheFormatLacksIntoPictures) {
  VectorPath box;
  box.AddRectangle({0, 0, 30, 20});
  const std::vector<EmfRecord> records = RecordsOf(Record([&](Canvas& canvas) {
    canvas.Fill(box, SolidBrush{0x80102030});
    const CanvasState state(canvas);
    canvas.Clip(RectF{5, 5, 5, 5});
    canvas.Fill(box, LinearGradientBrush(box.Bounds(), 30, {{0, 0xFF000000}, {1, 0xFFFFFFFF}}));
    QImage opaque(4, 4, QImage::Format_RGB32);
    opaque.fill(Qt::red);
    canvas.Draw(Picture(opaque), {0, 0, 8, 8});
  }));
  // The gradient is bands.
  EXPECT_GT(CountOf(records, kFillPath), 8);
  EXPECT_EQ(CountOf(records, kBlend), 1);
  EXPECT_EQ(CountOf(records, kStretch), 1);
  EXPECT_GE(CountOf(records, kClip), 1);
}

TEST(EmfWriter, KeepsLettersAsAreas) {
  const std::vector<EmfRecord> records = RecordsOf(Record([](Canvas& canvas) {
    canvas.DrawText(QStringLiteral("Ab"), Font{}, {0, 0, 100, 20}, SolidBrush{});
  }));
  EXPECT_GE(CountOf(records, kFillPath), 1);
}
