#include <gtest/gtest.h>

#include "document/PageState.h"
#include "interchange/EmfWriter.h"
#include "interchange/MetafileReader.h"
#include "objects/image/ImageObject.h"
#include "objects/text/TextObject.h"
#include "platform/Canvas.h"
#include "platform/metafile/Metafile.h"
#include "samples/MetafileFiles.h"

namespace {

constexpr qint32 kRedInFile = 0x0000FF, kBlueInFile = 0xFF0000;

}  // namespace

TEST(MetafileReader, GivesEachFigureItsOwnPenAndBrush) {
  const QByteArray file = EmfFile()
                              .Pen(1, 3, kBlueInFile)
                              .Brush(2, kRedInFile)
                              .Add(43, {10, 20, 110, 70})
                              .Add(47, {0, 0, 100, 100, 100, 50, 50, 0})
                              .Add(27, {0, 90})
                              .Add(54, {50, 90})
                              .Add(54, {50, 60})
                              .Finish({200, 100});
  const ReadDrawing drawing = ReadMetafile(file, {200, 100});
  EXPECT_EQ(drawing.error, QString());
  ASSERT_EQ(drawing.objects.size(), 3u);
  const CDiagramObject &box = *drawing.objects[0], &lines = *drawing.objects[2];
  EXPECT_EQ(box.m_rect, (Rect{10, 20, 110, 70}));
  EXPECT_TRUE(box.m_fillOn);
  EXPECT_EQ(box.m_fillColor, MakeColorRef(255, 0, 0));
  EXPECT_EQ(box.m_outlineColor, MakeColorRef(0, 0, 255));
  EXPECT_NEAR(box.m_outlineWidth, 3, 0.01);
  // A quarter, not the whole ellipse.
  EXPECT_LE(drawing.objects[1]->m_rect.Width(), 51);
  EXPECT_FALSE(lines.m_fillOn);
  EXPECT_FALSE(lines.m_noOutline);
  EXPECT_EQ(lines.m_rect, (Rect{0, 60, 50, 90}));
}

TEST(MetafileReader, BringsWordsAndPictures) {
  const QByteArray words = QByteArray::fromHex("480069002000");
  // The bold face of the second one doesn't say that it is bold.
  for (const std::u16string_view name : {u"A", u"URW Bookman"}) {
    for (const bool isBold : {true, false}) {
      QByteArray face(64, '\0');
      std::memcpy(face.data(), name.data(), name.size() * 2);
      EmfFile emf;
      emf.Add(82, {1, -20, 0, 0, 0, isBold ? 700 : 400, 0}, face).Add(37, {1}).Add(22, {24}).Add(18, {1});
      emf.Add(84, {0, 0, 0, 0, 1, 0, 0, 30, 50, 2, 76, 0, 0, 0, 0, 0, 0}, words + QByteArray(2, '\0'));
      const ReadDrawing drawing = ReadMetafile(emf.Finish({200, 100}), {200, 100});
      ASSERT_EQ(drawing.objects.size(), 1u);
      const auto& text = dynamic_cast<const CTextObject&>(*drawing.objects[0]);
      EXPECT_EQ(text.m_text, QStringLiteral("Hi"));
      EXPECT_EQ(text.m_fontSize, 20);
      EXPECT_EQ(text.m_bold, isBold);
    }
  }

  EmfWriter writer;
  {
    QPainter painter(&writer);
    Canvas canvas(painter);
    QImage photo(4, 4, QImage::Format_RGB32);
    photo.fill(Qt::red);
    canvas.Draw(Picture(photo), {0, 0, 40, 20});
  }
  const ReadDrawing pictures = BreakMetafile(writer.File({0, 0, 40, 20}), {100, 100, 80, 40});
  ASSERT_EQ(pictures.objects.size(), 1u);
  const auto& image = dynamic_cast<const CImageObject&>(*pictures.objects[0]);
  EXPECT_EQ(image.m_rect, (Rect{100, 100, 180, 140}));
  EXPECT_EQ(image.PixelSize(), (Point{4, 4}));
}

TEST(MetafileReader, KeepsPicturesWhenTheFileIsGone) {
  for (const QSize size : {QSize(1, 1), QSize(2, 3)}) {
    QImage photo(size, QImage::Format_ARGB32);
    photo.fill(0x80FF0000);
    EmfWriter writer;
    {
      QPainter painter(&writer);
      painter.drawImage(QRect(0, 0, 40, 40), photo);
    }
    QByteArray file = writer.File({0, 0, 40, 40});
    const ReadDrawing drawing = ReadMetafile(file, {40, 40});
    file.fill('\x55');
    ASSERT_EQ(drawing.objects.size(), 1u);
    const auto& image = dynamic_cast<const CImageObject&>(*drawing.objects[0]);
    EXPECT_EQ(image.m_file.Load().View().pixel(0, 0), 0x80FF0000) << size.width();
  }
}

TEST(MetafileReader, KeepsTheLinesOfHatchedBrushes) {
  constexpr qint32 kHatched = 2, kDownwards = 2;
  const QByteArray file = EmfFile()
                              .WithoutPen()
                              .Add(39, {1, kHatched, kRedInFile, kDownwards})
                              .Add(37, {1})
                              .Add(43, {10, 10, 90, 90})
                              .Finish({100, 100});
  const auto painted = [](const std::function<void(QPainter&)>& paint) {
    QImage image(200, 200, QImage::Format_RGB32);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.scale(2, 2);
    paint(painter);
    return image;
  };
  const QImage original =
      painted([&](QPainter& painter) { Metafile::Read(file).Paint(painter, QRectF(0, 0, 100, 100)); });
  const ReadDrawing drawing = ReadMetafile(file, {100, 100});
  const QImage objects = painted([&](QPainter& painter) {
    Canvas canvas(painter);
    for (const auto& object : drawing.objects) object->Draw(canvas, PageState());
  });
  int differing = 0, red = 0;
  for (int y = 0; y < 200; ++y) {
    for (int x = 0; x < 200; ++x) {
      differing += std::abs(qGreen(original.pixel(x, y)) - qGreen(objects.pixel(x, y))) > 128;
      red += qGreen(original.pixel(x, y)) < 128;
    }
  }
  EXPECT_GT(red, 2000);
  EXPECT_LT(differing, red / 5);
}

TEST(MetafileReader, KeepsHoles) {
  QPainterPath ring;
  ring.addRect(0, 0, 90, 90);
  ring.addRect(30, 30, 30, 30);
  for (const Qt::FillRule rule : {Qt::OddEvenFill, Qt::WindingFill}) {
    ring.setFillRule(rule);
    EmfWriter writer;
    QPainter(&writer).fillPath(ring, Qt::red);
    const ReadDrawing drawing = ReadMetafile(writer.File({0, 0, 90, 90}), {90, 90});
    ASSERT_EQ(drawing.objects.size(), 1u);
    QImage image(90, 90, QImage::Format_RGB32);
    image.fill(Qt::white);
    {
      QPainter painter(&image);
      Canvas canvas(painter);
      drawing.objects[0]->Draw(canvas, PageState());
    }
    EXPECT_EQ(image.pixelColor(15, 45), QColor(Qt::red));
    EXPECT_EQ(image.pixelColor(45, 45), QColor(rule == Qt::OddEvenFill ? Qt::white : Qt::red));
  }
}

TEST(MetafileReader, BringsLargeDrawingsDownToThePage) {
  const QByteArray file = EmfFile().Brush(1, kRedInFile).Add(43, {0, 0, 1000, 500}).Finish({1000, 500});
  const ReadDrawing drawing = ReadMetafile(file, {500, 500});
  ASSERT_EQ(drawing.objects.size(), 1u);
  EXPECT_EQ(drawing.objects[0]->m_rect, (Rect{20, 135, 480, 365}));
}
