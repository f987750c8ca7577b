/*
 * Builds small metafiles record by record, paints them into a bitmap and compares single pixels
 * with the colours a program would show. EmfFile and WmfFile gather the records, Finish turns them
 * into bytes, and Paint sends those bytes through Metafile::Read onto a white picture. One test
 * goes the other way round: it records a drawing with EmfWriter and compares it with the same
 * drawing made directly. The last tests give the reader files that are foreign, cut or damaged,
 * where a null result with a reason, or merely coming back, is what counts.
 */
#include <gtest/gtest.h>
#include <random>

#include "interchange/EmfWriter.h"
#include "platform/Canvas.h"
#include "platform/metafile/Metafile.h"
#include "samples/MetafileFiles.h"

namespace {

// Pictures hold red in the high byte of the three, files hold it in the low one, so red is
// 0xFF0000 here and 0x0000FF below. Mixing up the two sets swaps red and blue, while green would
// hide the mistake.
constexpr QRgb kRed = 0xFFFF0000, kGreen = 0xFF00FF00, kBlue = 0xFF0000FF, kWhite = 0xFFFFFFFF;
// As metafiles write them.
constexpr qint32 kRedInFile = 0x0000FF, kGreenInFile = 0x00FF00, kBlueInFile = 0xFF0000;

// The white ground matters: a place that no record touches reads as kWhite, which is how the cases
// prove that something was left unpainted.
QImage Paint(const QByteArray& file, QSize size) {
  QImage image(size, QImage::Format_RGB32);
  image.fill(Qt::white);
  QPainter painter(&image);
  Metafile::Read(file).Paint(painter, image.rect());
  return image;
}

// The bytes are copied out of the list, which lives no longer than the call. They stand in the
// byte order of the machine, so the tests count on a little-endian one.
QByteArray Places(std::initializer_list<qint32> numbers) {
  return QByteArray(reinterpret_cast<const char*>(numbers.begin()),
                    static_cast<qsizetype>(numbers.size() * sizeof(qint32)));
}

// A bitmap of 2 × 1 pixels in 24 bits: header and pixels.
QByteArray BitmapHeader() { return Places({40, 2, 1, 1 | 24 << 16, 0, 0, 0, 0, 0, 0}); }
// The offsets count from the start of the record, including 8 bytes for its type and size: 18
// numbers make 72 bytes, so the header stands at 80 and, being 40 long, is followed by the pixels
// at 120. A row of two pixels takes 6 bytes and is padded to 8, which is why callers pass 8 bytes.
// The bitmap is stretched over 100 × 50.
QByteArray Copy(const QByteArray& pixels, qint32 rule) {
  return Places({0, 0, 0, 0, 0, 0, 0, 0, 2, 1, 80, 40, 120, 8, 0, rule, 100, 50}) + BitmapHeader() + pixels;
}

// The file is kept unfinished, so that the loop below gives each case the same size.
struct Seen {
  const char* what;
  EmfFile file;
  std::vector<std::pair<QPoint, QRgb>> pixels;
};

}  // namespace

TEST(Metafile, PaintsRecordsAsTheirProgramsDo) {
  // Two cases by numbers. With a window of 10 on a viewport of 100, the box from 5 to 10 lands on
  // 50 to 100, and after the restore the box from 0 to 10 keeps its size. The world is given as
  // the bits of floats, 0, 1, -1, 0, 100, 0, so x becomes 100 - y and y becomes x: the box 10 to
  // 20 by 10 to 60 lands on 40 to 90 by 10 to 20. The white place (15, 40) lies where the box
  // would be without the turn.
  const Seen kCases[] = {
      {"A pie is filled between its rays, counted to the left, and nowhere else",
       EmfFile().WithoutPen().Brush(1, kRedInFile).Add(47, {0, 0, 100, 100, 100, 50, 50, 0}),
       {{{70, 30}, kRed}, {{30, 30}, kWhite}, {{50, 80}, kWhite}}},
      {"A chord cuts off the middle",
       EmfFile().WithoutPen().Brush(1, kRedInFile).Add(46, {0, 0, 100, 100, 100, 50, 50, 0}),
       {{{80, 20}, kRed}, {{60, 45}, kWhite}}},
      {"Window and viewport scale, and saved states come back",
       EmfFile()
           .WithoutPen()
           .Brush(1, kRedInFile)
           .Add(33)
           .Add(17, {8})
           .Add(9, {10, 10})
           .Add(11, {100, 100})
           .Add(43, {5, 5, 10, 10})
           .Add(34, {-1})
           .Add(43, {0, 0, 10, 10}),
       {{{75, 75}, kRed}, {{5, 5}, kRed}, {{30, 30}, kWhite}}},
      {"The world turns what is drawn",
       EmfFile()
           .WithoutPen()
           .Brush(1, kRedInFile)
           .Add(35, {0, 0x3F800000, static_cast<qint32>(0xBF800000), 0, 0x42C80000, 0})
           .Add(43, {10, 10, 20, 60}),
       {{{60, 15}, kRed}, {{15, 40}, kWhite}}},
      {"What a clip leaves out stays out until the state is restored",
       EmfFile()
           .WithoutPen()
           .Brush(1, kRedInFile)
           .Add(33)
           .Add(30, {0, 0, 50, 100})
           .Add(29, {0, 0, 100, 50})
           .Add(43, {0, 0, 100, 100})
           .Add(34, {-1})
           .Brush(2, kBlueInFile)
           .Add(43, {90, 90, 100, 100}),
       {{{25, 75}, kRed}, {{25, 25}, kWhite}, {{75, 75}, kWhite}, {{95, 95}, kBlue}}},
      {"A deleted brush goes on painting while it is selected",
       EmfFile().WithoutPen().Brush(1, kRedInFile).Add(40, {1}).Add(43, {0, 0, 50, 50}),
       {{{25, 25}, kRed}}},
      {"Lines have the colour and width of their pen",
       EmfFile().Pen(1, 10, kGreenInFile).Add(27, {0, 50}).Add(54, {100, 50}),
       {{{50, 47}, kGreen}, {{50, 60}, kWhite}}},
      {"A path is filled and outlined at once",
       EmfFile()
           .Brush(1, kRedInFile)
           .Pen(2, 10, kBlueInFile)
           .Add(59)
           .Add(27, {20, 20})
           .Add(6, {0, 0, 0, 0, 3}, Places({80, 20, 80, 80, 20, 80}))
           .Add(61)
           .Add(60)
           .Add(63, {0, 0, 0, 0}),
       {{{50, 50}, kRed}, {{20, 50}, kBlue}}},
      {"A mask and a picture that lightens make one with a hole",
       EmfFile()
           .WithoutPen()
           .Brush(1, kGreenInFile)
           .Add(43, {0, 0, 100, 50})
           .Add(81, {}, Copy(QByteArray::fromHex("000000ffffff0000"), 0x008800C6))
           .Add(81, {}, Copy(QByteArray::fromHex("0000ff0000000000"), 0x00EE0086)),
       {{{10, 25}, kRed}, {{90, 25}, kGreen}}},
      {"So do a mask that lightens and a picture on white that darkens",
       EmfFile()
           .WithoutPen()
           .Brush(1, kGreenInFile)
           .Add(43, {0, 0, 100, 50})
           .Add(81, {}, Copy(QByteArray::fromHex("ffffff0000000000"), 0x00EE0086))
           .Add(81, {}, Copy(QByteArray::fromHex("0000ffffffff0000"), 0x008800C6)),
       {{{10, 25}, kRed}, {{90, 25}, kGreen}}},
      {"The white doesn't show through soft parts",
       EmfFile()
           .WithoutPen()
           .Brush(1, kGreenInFile)
           .Add(43, {0, 0, 100, 50})
           .Add(81, {}, Copy(QByteArray::fromHex("8080808080800000"), 0x00EE0086))
           .Add(81, {}, Copy(QByteArray::fromHex("7f7fff7f7fff0000"), 0x008800C6)),
       {{{10, 25}, 0xFF807F00}, {{90, 25}, 0xFF807F00}}},
      {"A picture that only lightens shows alone",
       EmfFile().Add(81, {}, Copy(QByteArray::fromHex("0000ffff00000000"), 0x00EE0086)),
       {{{10, 25}, kRed}, {{90, 25}, kBlue}}},
  };
  // In the soft case the expected 0xFF807F00 is red laid over green with an opacity of 0x80: 128
  // parts of red, 127 of green and no blue. Any blue would come from the white ground of the
  // picture.
  for (const Seen& seen : kCases) {
    // File and picture have the same size, so a unit in the records is a pixel in the
    // expectations.
    const QImage image = Paint(seen.file.Finish({100, 100}), {100, 100});
    for (const auto& [place, color] : seen.pixels)
      EXPECT_EQ(image.pixel(place), color) << seen.what << " at " << place.x() << ", " << place.y();
  }
}

// One lambda draws both pictures, so a difference can come only from writing, reading and painting
// the metafile.
TEST(Metafile, ShowsWhatWasWritten) {
  VectorPath star;
  star.AddPolygon(std::vector<PointF>{{10, 10}, {90, 50}, {10, 90}});
  const auto paint = [&](QPainter& painter) {
    Canvas canvas(painter);
    canvas.Fill(RectF{0, 0, 100, 100}, SolidBrush{kWhite});
    canvas.Fill(star, SolidBrush{kBlue});
    canvas.Stroke(star, Pen(kRed, 4));
    canvas.Fill(RectF{60, 70, 30, 20}, SolidBrush{0x8000FF00});
    canvas.DrawText(QStringLiteral("Ab"), Font{}, {0, 0, 100, 20}, SolidBrush{});
  };
  EmfWriter writer;
  {
    // The inner block ends the painter before the writer is asked for its file; a painter still at
    // work may not have handed over everything.
    QPainter painter(&writer);
    paint(painter);
  }
  const Metafile drawing = Metafile::Read(writer.File({0, 0, 100, 100}));
  ASSERT_FALSE(drawing.IsNull());
  QImage expected(400, 400, QImage::Format_RGB32), found(400, 400, QImage::Format_RGB32);
  expected.fill(Qt::white);
  found.fill(Qt::white);
  {
    QPainter painter(&expected);
    // Both are painted at four times their size, where coordinates that were rounded in the file
    // would show as shifted edges.
    painter.scale(4, 4);
    paint(painter);
  }
  {
    QPainter painter(&found);
    painter.scale(4, 4);
    drawing.Paint(painter, QRectF(QPointF(), drawing.Size()));
  }
  qint64 difference = 0;
  for (int y = 0; y < 400; ++y)
    for (int x = 0; x < 400; ++x)
      difference += std::abs(qGray(expected.pixel(x, y)) - qGray(found.pixel(x, y)));
  // The limit is a mean over 400 × 400 pixels, which leaves room for edges smoothed differently.
  // It allows 240000 steps of grey in all, so about 940 pixels that are black instead of white
  // already fail.
  EXPECT_LT(difference / 160000.0, 1.5);
}

TEST(Metafile, OlderOnesHaveTheSizeOfTheirHeaderOrAThousandUnits) {
  WmfFile file;
  // Parameters stand in reverse in these records, height before width and bottom, right, top, left
  // for a box. So the window is 1000 wide and 500 high, and the box fills its upper left quarter.
  file.Add(0x020B, {0, 0})
      .Add(0x020C, {500, 1000})
      .Add(0x02FC, {0, 0x00FF, 0, 0})
      .Add(0x012D, {0})
      .Add(0x041B, {250, 500, 0, 0});
  // With 1440 units to the inch, 1440 × 720 is an inch by half an inch, which is 96 × 48 at 96 to
  // the inch. Without this header the window's own 1000 × 500 is the size.
  const QByteArray placeable = file.Finish(QRect(0, 0, 1440, 720), 1440);
  EXPECT_EQ(Metafile::Read(placeable).Size(), QSizeF(96, 48));
  EXPECT_EQ(Metafile::Read(file.Finish()).Size(), QSizeF(1000, 500));
  for (const QByteArray& bytes : {placeable, file.Finish()}) {
    // The box is half as wide and high as the window, so it covers 50 × 25 pixels here, and 75
    // lies to its right.
    const QImage image = Paint(bytes, {100, 50});
    EXPECT_EQ(image.pixel(25, 12), kRed);
    EXPECT_EQ(image.pixel(75, 12), kWhite);
  }
}

// The title of an older one stands where newer ones have their exact size.
TEST(Metafile, ATitleIsNoSize) {
  QByteArray file = EmfFile().WithoutPen().Brush(1, kRedInFile).Add(43, {0, 0, 50, 50}).Finish({100, 100});
  // Ten letters of two bytes from 88 on reach to 108 and so cover the eight bytes at 100. A reader
  // that takes these for a size gets 6750319 by 111, and the box would no longer end at 50.
  constexpr int kTitleLength = 60, kShortHead = 88, kExactSize = 100;
  file.replace(kTitleLength, 8, Places({10, kShortHead}));
  file.replace(kExactSize, 8, Places({0x0067006F, 0x0000006F}));
  const QImage image = Paint(file, {100, 100});
  EXPECT_EQ(image.pixel(45, 45), kRed);
  EXPECT_EQ(image.pixel(55, 55), kWhite);
}

TEST(Metafile, ShowsBitmapsThatCountOnTheirDevice) {
  // A red pixel and a blue one, first stretched over all, then as the brush of a box.
  WmfFile file;
  // Each bitmap has two pixels of three bytes in a row of 6. The words 0, 0xFFFF, 0 are the bytes
  // 00 00 FF FF 00 00, low byte first, which read as blue, green, red give one red and one blue
  // pixel.
  file.Add(0x0B23, {0x0020, 0x00CC, 1, 2, 0, 0, 50, 100, 0, 0, 0, 2, 1, 6, 0x1801, 0, 0xFFFF, 0})
      .Add(0x01F9, {0, 2, 1, 6, 0x1801, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0xFFFF, 0})
      .Add(0x012D, {0})
      .Add(0x041B, {50, 20, 0, 0});
  const QImage image = Paint(file.Finish(QRect(0, 0, 100, 50), 96), {100, 50});
  // The places at 22 and 75 lie outside the box, which is 20 wide, and show the halves of the
  // stretched bitmap. Inside it the brush repeats every two pixels, so even columns are red and
  // odd ones blue.
  EXPECT_EQ(image.pixel(22, 25), kRed);
  EXPECT_EQ(image.pixel(75, 25), kBlue);
  EXPECT_EQ(image.pixel(10, 25), kRed);
  EXPECT_EQ(image.pixel(11, 25), kBlue);
}

TEST(Metafile, TellsWhyAFileCannotBeShown) {
  QString reason;
  // A comment that says: newer records only.
  const QByteArray newer = EmfFile().Add(70, {12, 0x2B464D45, 0x4001, 12}).Finish({100, 100});
  // One is no metafile, one is empty, and one is well formed but has nothing that could be
  // painted.
  for (const QByteArray& file : {QByteArray("<svg/>"), QByteArray(), newer}) {
    EXPECT_TRUE(Metafile::Read(file, &reason).IsNull());
    EXPECT_FALSE(reason.isEmpty());
  }
}

TEST(Metafile, CutAndDamagedFilesDoNoHarm) {
  EmfFile emf;
  emf.WithoutPen().Brush(1, kRedInFile).Add(43, {0, 0, 50, 50});
  // Where the end record of 20 bytes starts, and so where the records added next will begin.
  const qsizetype cut = emf.Finish({100, 100}).size() - 20;
  // These records carry counts, offsets and lengths of their own, so that the damage done below
  // reaches the code that follows such numbers.
  emf.Add(86, {0, 0, 0, 0, 4}, Places({0, 100, 100, 0}))
      .Add(82, {3, -20, 0, 300, 0, 400, 0}, QByteArray(64, '\0'))
      .Add(37, {3})
      .Add(84, {0, 0, 0, 0, 1, 0, 0, 10, 10, 2, 76, 0, 0, 0, 0, 0, 80}, Places({0x00420041, 9, 9}))
      .Add(91, {0, 0, 0, 0, 2, 4, 2, 2}, Places({0, 100, 100, 0}))
      .Add(118, {0, 0, 0, 0, 2, 1, 0}, Places({0, 0, 0, 0, 50, 50, 0xFFFF, 0, 0, 1}))
      .Add(75, {16 + 32, 5}, Places({32, 1, 1, 16, 0, 0, 9, 9, 0, 0, 50, 50}))
      .Add(81, {}, Copy(QByteArray(8, '\x7F'), 0x00CC0020));
  WmfFile wmf;
  wmf.Add(0x020C, {500, 1000})
      .Add(0x06FF, {0, 6, 0, 0, 0, 1, 2, 0, 0, 9, 9, 2, 0, 9, 1, 5, 2})
      .Add(0x012B, {0})
      .Add(0x0A32, {5, 5, 2, 0, 0x4241, 7, 7})
      .Add(0x0538, {2, 2, 2, 1, 1, 9, 9, 5, 5, 7, 7});
  // The cut falls within the first record added after the box. What stood whole before it must
  // still be painted.
  EXPECT_EQ(Paint(emf.Finish({100, 100}).first(cut + 30), {100, 100}).pixel(25, 25), kRed);

  // A fixed seed repeats the same damage in each run, so a failure can be found again.
  std::mt19937 random(7);
  for (const QByteArray& whole : {emf.Finish({100, 100}), wmf.Finish(), wmf.Finish({0, 0, 100, 100}, 96)}) {
    // There is nothing to compare for these files: the test passes if reading and painting return.
    // The lengths start at 0, so the empty file is among them.
    for (qsizetype size = 0; size < whole.size(); size += 7) Paint(whole.first(size), {20, 20});
    for (int i = 0; i < 300; ++i) {
      QByteArray damaged = whole;
      for (int change = 0; change < 3; ++change)
        damaged[static_cast<qsizetype>(random() % damaged.size())] = static_cast<char>(random());
      Paint(damaged, {20, 20});
    }
  }
}
