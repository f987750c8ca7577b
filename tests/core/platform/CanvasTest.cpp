#include <array>
#include <functional>
#include <gtest/gtest.h>
#include <numbers>
#include <thread>

#include <QBuffer>
#include <QPdfWriter>

#include "TimeGrowth.h"
#include "platform/Canvas.h"
#include "platform/DenseArea.h"
#include "platform/HatchPatterns.h"

namespace {

constexpr Argb kBlack = 0xFF000000;
constexpr Argb kWhite = 0xFFFFFFFF;

using Paint = std::function<void(Canvas&)>;

// The part of the page that starts at `origin`, in pixels.
QImage Render(QSize size, const Paint& paint, double zoom = 1, QPoint origin = {}) {
  QImage image(size, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  painter.translate(-origin);
  painter.scale(zoom, zoom);
  Canvas canvas(painter);
  paint(canvas);
  return image;
}

// One letter a pixel down the column: black, white or something between.
std::string Column(const QImage& image, int x) {
  std::string column;
  for (int y = 0; y < image.height(); ++y) {
    const QRgb pixel = image.pixel(x, y);
    column += pixel == kBlack ? '#' : pixel == kWhite ? '.' : '?';
  }
  return column;
}

VectorPath Line(PointF from, PointF to) {
  VectorPath path;
  path.AddLine(from, to);
  return path;
}

VectorPath Wave() {
  VectorPath path;
  path.AddCurve(std::array{PointF{10, 90}, PointF{60, 20}, PointF{110, 170}, PointF{190, 40}});
  return path;
}

Picture Chequered() {
  QImage image(6, 6, QImage::Format_ARGB32);
  for (int i = 0; i < 36; ++i)
    image.setPixel(i % 6, i / 6, (i % 6 < 3) == (i / 6 < 3) ? 0xFF208040 : 0x80FFC000);
  return Picture(image);
}

void PaintShapes(Canvas& canvas) {
  VectorPath star;
  star.AddPolygon(
      std::array{PointF{100, 5}, PointF{130, 190}, PointF{5, 70}, PointF{195, 70}, PointF{60, 190}});
  canvas.Fill(RectF{3, 3, 90, 50}, HatchBrush{36, kBlack, 0xFFFFFF80});
  canvas.Fill(star, TextureBrush{Chequered(), {}, QTransform::fromScale(2, 2)});
  {
    const CanvasState state(canvas);
    canvas.Clip(star);
    canvas.Clip(RectF{20, 20, 100, 100}, ClipMode::Exclude);
    canvas.Rotate(20, {100, 100});
    canvas.Fill(RectF{0, 0, 200, 200}, SolidBrush{0x800000FF});
  }
  Pen pen(0xA0C00000, 7);
  {
    const CanvasState state(canvas);
    for (const auto& dashes : {std::vector<float>(), Dashes::kDashDot})
      for (const LineCap cap : {LineCap::Round, LineCap::Arrow}) {
        pen.dashes = dashes;
        pen.startCap = pen.endCap = pen.dashCap = cap;
        canvas.Stroke(Wave(), pen);
        canvas.Translate(0, 15);
      }
  }
  pen.compound = {0, 0.3f, 0.7f, 1};
  canvas.Stroke(star, pen);
}

// What the toolkit rounds by the place on the device.
void PaintShades(Canvas& canvas) {
  VectorPath ellipse;
  ellipse.AddEllipse({20, 30, 150, 120});
  canvas.Fill(
      RectF{0, 0, 200, 200},
      LinearGradientBrush({10, 10, 150, 90}, 30, {{0, 0xFFFF0000}, {0.5f, 0xFF00FF00}, {1, 0xFFFF0000}}));
  canvas.Fill(ellipse, PathGradientBrush(ellipse, kBlack, kWhite));
  canvas.Draw(Chequered(), {120, 120, 60, 60});
}

int GreatestDifference(const QImage& a, const QImage& b) {
  int difference = 0;
  for (int y = 0; y < a.height(); ++y)
    for (int x = 0; x < a.width(); ++x)
      for (const int shift : {0, 8, 16, 24})
        difference = std::max(difference, std::abs(static_cast<int>(a.pixel(x, y) >> shift & 0xFF) -
                                                   static_cast<int>(b.pixel(x, y) >> shift & 0xFF)));
  return difference;
}

}  // namespace

TEST(CanvasStroke, FillsWholeRowsOfPixels) {
  const struct {
    double zoom;
    float width;
    float y;
    const char* column;
  } cases[] = {
      {1, 1, 3, "...#...."}, {1, 0, 3, "...#...."}, {1, 2, 3, "..##...."},     {1, 3, 3, "..###..."},
      {2, 1, 2, "...##..."}, {3, 1, 1, "..###..."}, {0.25, 1, 12, "...#...."}, {0.25, 0.1f, 12, "...#...."},
  };
  for (const auto& [zoom, width, y, column] : cases) {
    for (const bool dashed : {false, true}) {
      Pen pen(kBlack, width);
      // One dash as long as the line: the canvas's own outline instead of the toolkit's pen.
      if (dashed) pen.dashes = {1000, 1};
      const QImage image = Render(
          {8, 8},
          [&](Canvas& canvas) {
            canvas.Stroke(Line({-100, y}, {100, y}), pen);
          },
          zoom);
      EXPECT_EQ(Column(image, 4), column) << zoom << ' ' << width << ' ' << dashed;
    }
  }
}

TEST(CanvasStroke, HairlinesWeighTheSameAtEveryZoom) {
  const auto ink = [](float zoom) {
    const VectorPath line = Line({10 / zoom, 10 / zoom}, {90 / zoom, 60 / zoom});
    const QImage image = Render(
        {100, 100}, [&](Canvas& canvas) { canvas.Stroke(line, Pen(kBlack, 1)); }, zoom);
    double sum = 0;
    for (int y = 0; y < image.height(); ++y)
      for (int x = 0; x < image.width(); ++x) sum += 1 - qGray(image.pixel(x, y)) / 255.0;
    return sum;
  };
  for (const float zoom : {0.75f, 0.6f, 0.3f}) EXPECT_NEAR(ink(zoom), ink(1), 2) << zoom;
}

TEST(CanvasStroke, DotsOfOnePixelStaySharp) {
  Pen pen(kBlack, 1);
  pen.dashes = Dashes::kDot;
  const QImage image = Render({10, 10}, [&](Canvas& canvas) { canvas.Stroke(Line({3, -2}, {3, 20}), pen); });
  EXPECT_EQ(Column(image, 3), "#.#.#.#.#.");
}

TEST(CanvasStroke, CountsPixelsOfDenseScreens) {
  QImage image(16, 16, QImage::Format_ARGB32_Premultiplied);
  image.setDevicePixelRatio(2);
  image.fill(Qt::white);
  QPainter painter(&image);
  Canvas canvas(painter);
  EXPECT_EQ(canvas.Scale(), 2);
  EXPECT_EQ(canvas.VisibleArea(), (RectF{0, 0, 8, 8}));
  canvas.Stroke(Line({0, 1}, {8, 1}), Pen(kBlack, 0));
  canvas.Stroke(Line({0, 3}, {8, 3}), Pen(kBlack, 1));
  canvas.Fill(RectF{0, 4, 8, 4}, HatchBrush{0, kBlack, kWhite});
  EXPECT_EQ(Column(image, 12), "..#..##.#.......");
}

TEST(CanvasStroke, HoldsFarZoomedIn) {
  VectorPath ring;
  ring.AddEllipse({0, 0, 2000, 2000});
  const auto render = [&](const Paint& paint) {
    return Render({100, 100}, paint, 64, {128000 - 50, 64000 - 50});
  };
  const QImage filled = render([&](Canvas& canvas) { canvas.Fill(ring, SolidBrush{kBlack}); });
  const QImage stroked = render([&](Canvas& canvas) { canvas.Stroke(ring, Pen(kBlack, 1)); });
  for (int y = 0; y < 100; y += 33) {
    EXPECT_EQ(filled.pixel(48, y), kBlack);
    EXPECT_EQ(filled.pixel(52, y), kWhite);
    EXPECT_EQ(stroked.pixel(16, y), kWhite);
    EXPECT_EQ(stroked.pixel(20, y), kBlack);
    EXPECT_EQ(stroked.pixel(80, y), kBlack);
    EXPECT_EQ(stroked.pixel(84, y), kWhite);
  }
}

// The toolkit's pen would take half a minute for it.
TEST(CanvasStroke, PaintsLinesAsLongAsAStreetAtOnce) {
  QImage image;
  const double growth = TimeGrowth(125'000, [&](int length) {
    const float way = static_cast<float>(length);
    for (int i = 0; i < 20; ++i) {
      image = Render({100, 100}, [way](Canvas& canvas) {
        canvas.Stroke(Line({-0.03f * way, -way}, {0.03f * way + 100, way + 100}), Pen(kBlack, 4));
      });
    }
  });
  EXPECT_LT(growth, 4);
  EXPECT_EQ(image.pixel(50, 50), kBlack);
  EXPECT_EQ(image.pixel(44, 50), kWhite);
}

TEST(CanvasStroke, ADotWithCapsIsADot) {
  const std::pair<LineCap, bool> cases[] = {
      {LineCap::Flat, false}, {LineCap::Round, true}, {LineCap::Square, true}, {LineCap::Triangle, true}};
  for (const auto& [cap, isPainted] : cases) {
    Pen pen(kBlack, 6);
    pen.startCap = pen.endCap = cap;
    const QImage image = Render({10, 10}, [&](Canvas& canvas) { canvas.Stroke(Line({5, 5}, {5, 5}), pen); });
    EXPECT_EQ(image.pixel(5, 5) == kBlack, isPainted) << static_cast<int>(cap);
  }
}

TEST(CanvasStroke, WhereALineTurnsBackItEnds) {
  const QImage image = Render({40, 20}, [](Canvas& canvas) {
    VectorPath path;
    path.AddLines(std::array{PointF{5, 10}, PointF{20, 10}, PointF{8, 10}});
    canvas.Stroke(path, Pen(kBlack, 8));
  });
  EXPECT_EQ(image.pixel(18, 10), kBlack);
  EXPECT_EQ(image.pixel(22, 10), kWhite);
}

TEST(CanvasFill, RectanglesOfNegativeSizePaintNothing) {
  const QImage image = Render({10, 10}, [](Canvas& canvas) {
    canvas.Fill(RectF{8, 8, -6, -6}, SolidBrush{kBlack});
    canvas.Fill(RectF{8, 2, -6, 6}, HatchBrush{4, kBlack, kBlack});
    canvas.Draw(Chequered(), {8, 8, -6, -6});
  });
  EXPECT_EQ(Column(image, 5), "..........");
}

TEST(CanvasClip, CombinesInFourWays) {
  const struct {
    ClipMode mode;
    const char* column;
  } cases[] = {{ClipMode::Replace, "....####.."},
               {ClipMode::Intersect, "....##...."},
               {ClipMode::Unite, "..######.."},
               {ClipMode::Exclude, "..##......"}};
  for (const auto& [mode, column] : cases) {
    const QImage image = Render({10, 10}, [&](Canvas& canvas) {
      canvas.Clip(RectF{0, 2, 10, 4});
      canvas.Clip(RectF{0, 4, 10, 4}, mode);
      canvas.Fill(RectF{0, 0, 10, 10}, SolidBrush{kBlack});
    });
    EXPECT_EQ(Column(image, 5), column) << static_cast<int>(mode);
  }
}

TEST(CanvasClip, WithoutAClipEverythingIsInside) {
  const std::pair<ClipMode, const char*> cases[] = {{ClipMode::Intersect, "..####...."},
                                                    {ClipMode::Unite, "##########"},
                                                    {ClipMode::Exclude, "##....####"}};
  for (const auto& [mode, column] : cases) {
    const QImage image = Render({10, 10}, [&](Canvas& canvas) {
      canvas.Clip(RectF{0, 2, 10, 4}, mode);
      canvas.Fill(RectF{0, 0, 10, 10}, SolidBrush{kBlack});
    });
    EXPECT_EQ(Column(image, 5), column) << static_cast<int>(mode);
  }
}

TEST(CanvasClip, StateAndBaseClipComeBack) {
  QImage image(10, 10, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  painter.translate(0, 1);
  painter.setClipRect(0, 0, 10, 7);
  Canvas canvas(painter);
  {
    const CanvasState state(canvas);
    canvas.Translate(50, 50);
    canvas.Clip(VectorPath());
    EXPECT_TRUE(canvas.VisibleArea().IsEmpty());
    painter.fillRect(-100, -100, 200, 200, Qt::black);
  }
  EXPECT_EQ(Column(image, 5), "..........");
  EXPECT_EQ(canvas.VisibleArea(), (RectF{0, 0, 10, 7}));
  canvas.Clip(RectF{0, 3, 10, 100});
  canvas.Fill(RectF{0, 0, 10, 10}, SolidBrush{kBlack});
  EXPECT_EQ(Column(image, 5), "....####..");
  canvas.ResetClip();
  canvas.Fill(RectF{0, 0, 10, 10}, SolidBrush{kBlack});
  EXPECT_EQ(Column(image, 5), ".#######..");
}

TEST(CanvasHatch, DotsArePixelsThatMoveWithThePage) {
  for (const double zoom : {1.0, 3.0}) {
    const QImage image = Render({16, 16},
                                [](Canvas& canvas) {
                                  canvas.Fill(RectF{0, 0, 100, 100}, HatchBrush{0, kBlack, kWhite});
                                },
                                zoom, {0, 3});
    EXPECT_EQ(Column(image, 5), ".....#.......#..") << zoom;
  }
  EXPECT_TRUE(HatchTile({kHatchCount}).isNull());
  EXPECT_TRUE(HatchTile({-1}).isNull());
}

TEST(CanvasTiles, EqualTheWholePicture) {
  const std::pair<Paint, int> scenes[] = {{PaintShapes, 0}, {PaintShades, 2}};
  for (const double zoom : {1.0, 2.5})
    for (const auto& [paint, tolerance] : scenes) {
      const QSize size = QSize(200, 200) * zoom;
      const QImage whole = Render(size, paint, zoom);
      constexpr int kTile = 75;
      for (int top = 0; top < size.height(); top += kTile)
        for (int left = 0; left < size.width(); left += kTile) {
          const QRect area = QRect(left, top, kTile, kTile) & whole.rect();
          const QImage tile = Render(area.size(), paint, zoom, area.topLeft());
          EXPECT_LE(GreatestDifference(tile, whole.copy(area)), tolerance)
              << zoom << ' ' << left << ' ' << top;
        }
    }
}

TEST(CanvasThreads, PaintTheSameThingsAtOnce) {
  VectorPath path = Wave();
  path.CloseFigure();
  const PathGradientBrush gradient(path, kBlack, 0x80FF8000);
  const TextureBrush texture{Chequered(), {1, 1, 4, 5}, {}};
  const auto paint = [&](Canvas& canvas) {
    for (int i = 0; i < 10; ++i) {
      canvas.Fill(path, gradient);
      canvas.Fill(path, texture);
      canvas.Translate(3, 2);
      PaintShades(canvas);
      PaintShapes(canvas);
    }
  };
  const QImage expected = Render({200, 200}, paint);
  std::array<QImage, 8> images;
  {
    std::vector<std::jthread> threads;
    for (QImage& image : images) threads.emplace_back([&] { image = Render({200, 200}, paint); });
  }
  for (const QImage& image : images) EXPECT_EQ(image, expected);
}

TEST(CanvasPdf, LinesStayVectors) {
  const auto write = [](const Paint& paint) {
    QByteArray bytes;
    QBuffer buffer(&bytes);
    buffer.open(QIODevice::WriteOnly);
    QPdfWriter writer(&buffer);
    writer.setResolution(1200);
    writer.setPageMargins({});
    QPainter painter(&writer);
    painter.scale(1200 / 96., 1200 / 96.);
    Canvas canvas(painter);
    EXPECT_FLOAT_EQ(canvas.Scale(), 1);
    EXPECT_NEAR(canvas.VisibleArea().width, 794, 1);
    paint(canvas);
    painter.end();
    return bytes;
  };
  Pen pen(kBlack, 0);
  const QByteArray lines = write([&](Canvas& canvas) {
    canvas.Stroke(Wave(), pen);
    pen.dashes = Dashes::kDot;
    canvas.Stroke(Wave(), pen);
  });
  EXPECT_FALSE(lines.contains("/Subtype /Image"));
  // A pattern's dots are as large on paper as on a screen.
  const QByteArray hatched = write([](Canvas& canvas) { canvas.Fill(RectF{0, 0, 9, 9}, HatchBrush{}); });
  EXPECT_TRUE(hatched.contains("/Subtype /Image"));
}

// A shape that reaches far out of sight is filled like the toolkit's own path, but as quickly as a small one.
TEST(CanvasFill, TakesOnlyWhatIsSeen) {
  VectorPath rings;
  for (const float radius : {4000.f, 4020.f, 4050.f})
    rings.AddEllipse({-radius - 3950, -radius, 2 * radius, 2 * radius});
  for (const double zoom : {1.0, 10.0}) {
    const QSize size(200, 200);
    const QPoint origin(0, -100);
    const QImage picture = Render(
        size, [&](Canvas& canvas) { canvas.Fill(rings, SolidBrush{kBlack}); }, zoom, origin);
    QImage expected(size, picture.format());
    expected.fill(Qt::white);
    QPainter painter(&expected);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.translate(-origin);
    painter.scale(zoom, zoom);
    painter.fillPath(rings.ToPainterPath(), Qt::black);
    painter.end();
    // The toolkit's curves are a quarter of a pixel off.
    int difference = 0;
    for (int y = 0; y < size.height(); ++y)
      for (int x = 0; x < size.width(); ++x)
        difference = std::max(difference, std::abs(qRed(picture.pixel(x, y)) - qRed(expected.pixel(x, y))));
    EXPECT_LT(difference, 70) << zoom;
    EXPECT_EQ(picture.pixel(60, 100), zoom == 1 ? kWhite : kBlack);
  }
}

// Each tile of the screen shows what it sees of a coast, also where that begins and ends.
TEST(CanvasStroke, LongLinesGoOnFromTileToTile) {
  constexpr int kPoints = 5000, kSide = 300, kTile = 100;
  std::vector<PointF> coast;
  for (int i = 0; i < kPoints; ++i) {
    const double angle = 2 * std::numbers::pi * i / kPoints, distance = 110 + 20 * std::sin(8 * angle);
    coast.push_back({static_cast<float>(kSide / 2 + distance * std::cos(angle)),
                     static_cast<float>(kSide / 2 + distance * std::sin(angle))});
  }
  VectorPath open, closed, curved;
  open.AddLines(coast);
  closed.AddPolygon(coast);
  curved.AddClosedCurve(coast);
  for (const VectorPath& line : {open, closed, curved}) {
    for (const float width : {1.f, 7.f}) {
      Pen pen(kBlack, width);
      pen.startCap = pen.endCap = LineCap::Square;
      const Paint paint = [&](Canvas& canvas) { canvas.Stroke(line, pen); };
      const QImage whole = Render({kSide, kSide}, paint);
      for (int x = 0; x < kSide; x += kTile)
        for (int y = 0; y < kSide; y += kTile) {
          const QImage tile = Render({kTile, kTile}, paint, 1, {x, y});
          int different = 0;
          for (int i = 0; i < kTile * kTile; ++i) {
            const QPoint at(i % kTile, i / kTile);
            different += std::abs(qGray(tile.pixel(at)) - qGray(whole.pixel(at + QPoint(x, y)))) > 32;
          }
          EXPECT_EQ(different, 0) << "width " << width << ", tile " << x << " " << y;
        }
    }
  }
}

// Lines that cross thousands of times are painted in another way, which nobody should see.
TEST(CanvasFill, DenseAreasLookLikeOthers) {
  constexpr int kSide = 300;
  std::vector<PointF> points;
  for (int i = 0; i < 3000; ++i) {
    const double angle = 2.6 * i, distance = 140 + i % 50;
    points.push_back({static_cast<float>(kSide / 2 + distance * std::cos(angle)),
                      static_cast<float>(kSide / 2 + distance * std::sin(angle))});
  }
  VectorPath star;
  star.AddPolygon(points);
  ASSERT_TRUE(IsDense(star, {0, 0, kSide, kSide}, 1));
  for (const FillRule rule : {FillRule::Winding, FillRule::Alternate}) {
    star.SetRule(rule);
    const QImage picture =
        Render({kSide, kSide}, [&](Canvas& canvas) { canvas.Fill(star, SolidBrush{0x80FF0000}); });
    QImage expected(picture.size(), picture.format());
    expected.fill(Qt::white);
    QPainter painter(&expected);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.fillPath(star.ToPainterPath(), QColor(255, 0, 0, 128));
    painter.end();
    int sum = 0;
    for (int y = 0; y < kSide; ++y)
      for (int x = 0; x < kSide; ++x)
        sum += std::abs(qGreen(picture.pixel(x, y)) - qGreen(expected.pixel(x, y)));
    EXPECT_LT(sum, (rule == FillRule::Winding ? 0.1 : 3) * kSide * kSide);
  }
}

// The toolkit takes seconds for them, since their outlines cross as often.
TEST(CanvasStroke, JaggedLinesLookLikeOthers) {
  constexpr int kSide = 600, kPoints = 150, kWidth = 2;
  std::vector<PointF> points;
  for (int i = 0; i < kPoints; ++i)
    points.push_back({static_cast<float>(i * kSide) / kPoints, static_cast<float>(i * 7919 % kSide)});
  VectorPath line;
  line.AddLines(points);
  const RectF seen{0, 0, kSide, kSide};
  ASSERT_TRUE(IsDenseStroke(line, kWidth, seen, 1));
  // Lines of one pixel are quick.
  EXPECT_FALSE(IsDenseStroke(line, 1, seen, 1));
  Pen pen(0xFFFF0000, kWidth);
  pen.join = LineJoin::Round;
  const QImage picture = Render({kSide, kSide}, [&](Canvas& canvas) { canvas.Stroke(line, pen); });
  QImage expected(picture.size(), picture.format());
  expected.fill(Qt::white);
  QPainter painter(&expected);
  painter.setRenderHint(QPainter::Antialiasing);
  painter.strokePath(line.ToPainterPath(), QPen(Qt::red, kWidth, Qt::SolidLine, Qt::FlatCap, Qt::RoundJoin));
  painter.end();
  int sum = 0;
  for (int y = 0; y < kSide; ++y)
    for (int x = 0; x < kSide; ++x)
      sum += std::abs(qGreen(picture.pixel(x, y)) - qGreen(expected.pixel(x, y)));
  EXPECT_LT(sum, 0.5 * kSide * kSide);
}
