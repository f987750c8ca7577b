#include <functional>
#include <gtest/gtest.h>
#include <thread>

#include <QFontDatabase>
#include <QImage>
#include <QPdfWriter>
#include <QProcess>
#include <QTemporaryDir>

#include "TimeGrowth.h"
#include "platform/Canvas.h"
#include "platform/PaintedArea.h"
#include "platform/PathBooleans.h"
#include "platform/TextLines.h"

namespace {

QImage Painted(int width, int height, double zoom, const std::function<void(Canvas&)>& paint) {
  QImage image(width, height, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  painter.scale(zoom, zoom);
  Canvas canvas(painter);
  paint(canvas);
  return image;
}

// The dark pixels' bounds; empty for a white picture.
Rect InkOf(const QImage& image) {
  Rect ink;
  for (int y = 0; y < image.height(); ++y)
    for (int x = 0; x < image.width(); ++x)
      if (qGray(image.pixel(x, y)) < 128) ink = ink.United({x, y, x + 1, y + 1});
  return ink;
}

}  // namespace

TEST(Text, MeasuresAThirdOfTheEmMoreThanItsLetters) {
  const Font font{"Arial", 60, false, false, false, false};
  const TextSize one = MeasureText(font, "HHH"), two = MeasureText(font, "HHHHHH");
  EXPECT_NEAR(2 * one.width - two.width, 20, 0.01);
  EXPECT_NEAR(MeasureText(font, "HHH   ").width, one.width, 0.01);
  EXPECT_NEAR(MeasureText(font, "H\r\nH\nH").height, 3 * one.height, 0.01);
  // Sizes between whole pixels and far apart keep the same shape.
  for (const float size : {0.5f, 7.3f, 1000.0f})
    EXPECT_NEAR(MeasureText({font.face, size}, "Wave").width / size, MeasureText(font, "Wave").width / 60,
                1e-4);
}

TEST(Text, FitsTheWidthThatWasMeasuredForIt) {
  const Font font{"Arial", 16};
  const TextSize line = MeasureText(font, "two words");
  EXPECT_EQ(MeasureText(font, "two words", std::floor(line.width)).height, line.height);
  EXPECT_EQ(MeasureText(font, "two words", line.width * 0.7f).height, 2 * line.height);
  EXPECT_GT(MeasureText(font, "unbreakable", 20).height, 2 * line.height);
}

// A page looks the same on the next computer, whatever its toolkit makes of the room between lines.
TEST(Text, LinesLieAsFarApartAsTheirFontsMakersMeant) {
  constexpr std::pair<const char*, float> kFonts[] = {
      {"Liberation Sans", 1.150f},
      {"Liberation Serif", 1.150f},
      {"DejaVu Sans", 1.164f},
      {"Nimbus Sans", 1.374f},
      {"P052", 1.392f},
      {"C059", 1.418f},
  };
  for (const auto& [face, height] : kFonts)
    EXPECT_NEAR(MeasureText({face, 100}, "H").height, 100 * height, 0.1) << face;
}

// What is lettered in Impact elsewhere would be signs here.
TEST(Text, FacesThatAreMissingHaveLettersStandIn) {
  const auto width = [](const char* face) { return MeasureText({face, 100}, "SUMMER SALE").width; };
  for (const char* face : {"Impact", "Verdana"}) EXPECT_EQ(width(face), width("DejaVu Sans")) << face;
}

// Also where the toolkit sees only a part of the word at a time.
TEST(Text, BreaksLongWordsLikeShortOnes) {
  const Font font{"Arial", 16};
  const QString word = QStringLiteral("unbreakable").repeated(9'000);
  const auto textOf = [&](const TextLines::Line& line) {
    return word.mid(line.start, line.end - line.start);
  };
  const auto breakPart = [&](int letters) { BreakIntoLines(font, word.left(letters), {.width = 100}); };
  EXPECT_LT(TimeGrowth(10'000, breakPart), kGrowsWithAmount);
  for (const float width : {5.f, 100.f, 20'000.f}) {
    const auto lines = BreakIntoLines(font, word, {.width = width});
    qsizetype end = 0;
    for (size_t i = 0; i < lines->lines.size(); ++i) {
      const TextLines::Line& line = lines->lines[i];
      ASSERT_EQ(line.start, end);
      end = line.end;
      // What begins a line would not have fitted onto the one before.
      if (i % 50 != 1) continue;
      const QString longer = textOf(lines->lines[i - 1]) + word[line.start];
      ASSERT_EQ(BreakIntoLines(font, longer, {.width = width})->lines.size(), 2u) << i;
    }
    EXPECT_EQ(end, word.size());
  }
}

// Also where the toolkit sees only a part of the line at a time.
TEST(Text, PlacesLettersOfLongLinesLikeThoseOfShortOnes) {
  const auto fromStart = [](const QString& text) {
    const auto lines = BreakIntoLines({}, text, {.withLetters = true});
    const TextLines::Line& line = lines->lines.front();
    std::vector<double> places;
    for (const LetterPlace& letter : line.letters)
      places.push_back(line.runsLeft ? line.width - letter.start : letter.start);
    return places;
  };
  for (const char* part :
       {"AVATAR, To 12 ", "a \t", "one שלום 12 two ", "السلام عليكم ", "e\u0301 \U0001F600"}) {
    const QString text = QString::fromUtf8(part);
    const std::vector<double> few = fromStart(text.repeated(3) + u'.'),
                              many = fromStart(text.repeated(200) + u'.');
    const size_t size = static_cast<size_t>(text.size());
    ASSERT_EQ(many.size(), 200 * size + 1);
    for (size_t i = 0; i < 200 * size; ++i)
      ASSERT_NEAR(many[i], few[i % size] + static_cast<double>(i / size) * (few[size] - few[0]), 1)
          << part << i;
  }
}

TEST(Text, IsPaintedWhereItsOutlineLies) {
  const TextFormat centred{TextAlign::Centre, TextAlign::Centre};
  const Font font{"Arial", 40, true, false, true};
  struct {
    RectF box;
    TextFormat format;
  } cases[] = {{{20, 20, 0, 0}, {}},
               {{100, 60, 0, 0}, centred},
               {{20, 10, 160, 100}, centred},
               {{20, 10, 170, 100}, {TextAlign::Far, TextAlign::Far}}};
  for (const auto& [box, format] : cases) {
    const Rect ink = InkOf(Painted(
        800, 480, 4, [&](Canvas& canvas) { canvas.DrawText("Hip", font, box, SolidBrush{}, format); }));
    const RectF bounds = TextOutline(font, "Hip", box, format).Bounds();
    EXPECT_NEAR(ink.left / 4.0, bounds.x, 0.5);
    EXPECT_NEAR(ink.top / 4.0, bounds.y, 0.5);
    EXPECT_NEAR(ink.right / 4.0, bounds.Right(), 0.5);
    EXPECT_NEAR(ink.bottom / 4.0, bounds.Bottom(), 0.5);
  }
  const RectF bounds = TextOutline({"Arial", 40}, "H", {100, 60, 0, 0}, centred).Bounds();
  EXPECT_NEAR(bounds.Centre().x, 100, 0.5);
}

// Z003 has a single face, whose letters are thickened. The bold one of URW Bookman is called Demi.
TEST(Text, BoldShowsInEveryFont) {
  for (const auto& [face, thicker] : {std::pair("Z003", 1.38), {"URW Bookman", 1.74}, {"Arial", 1.46}}) {
    const auto areaOf = [&](bool bold) {
      const Font font{face, 100, bold};
      const double outline = PathArea(TextOutline(font, "Hamburg", PointF()));
      const QImage image = Painted(600, 150, 1, [&](Canvas& canvas) {
        canvas.DrawText("Hamburg", font, {0, 0, 0, 0}, SolidBrush{0x80000000});
      });
      double ink = 0;
      for (int y = 0; y < image.height(); ++y)
        for (int x = 0; x < image.width(); ++x) ink += (255 - qGray(image.pixel(x, y))) / 128.0;
      EXPECT_NEAR(ink / outline, 1, 0.02) << face << bold;
      return outline;
    };
    EXPECT_NEAR(areaOf(true) / areaOf(false), thicker, 0.03) << face;
  }
}

TEST(Text, ABoxShowsTheLinesThatFit) {
  const Font font{"Arial", 20};
  const float line = MeasureText(font, "H").height;
  const auto bottom = [&](float height) {
    return TextOutline(font, "H\nH\nH", {0, 0, 100, height}, {}).Bounds().Bottom();
  };
  EXPECT_EQ(bottom(line), bottom(1));
  EXPECT_NEAR(bottom(2 * line) - bottom(line), line, 0.01);
  EXPECT_EQ(bottom(3 * line), bottom(0));
}

TEST(Text, ReplacesMissingFaces) {
  for (const char* face : {"Arial", "No Such Face", ""})
    EXPECT_FALSE(TextOutline({face, 20}, "H", {}).IsEmpty());
}

TEST(Text, ShowsPictorialFacesAsSigns) {
  EXPECT_EQ(SymbolText("Wingdings", 252), QString(QChar(0x2713)));
  EXPECT_EQ(SymbolText("wingdings", u'\xF06C'), QString(QChar(0x25CF)));
  EXPECT_EQ(SymbolText("Symbol", u'a'), QString(QChar(0x03B1)));
  EXPECT_EQ(SymbolText("Arial", u'a'), QString("a"));
  // A filled disc covers all four quarters of its box alike, which no letter does.
  const VectorPath disc = TextOutline({"Wingdings", 100}, "l", {});
  const RectF box = disc.Bounds();
  EXPECT_NEAR(box.width, box.height, 1);
  EXPECT_TRUE(disc.Contains(box.Centre()));
  EXPECT_EQ(MeasureText({"Wingdings", 20}, "l").height, MeasureText({"Arial", 20}, "l").height);
}

// A telephone takes two places where its letter has one.
TEST(Text, GivesSignsTheirRoomAmongWords) {
  const Font signs{"Wingdings", 256};
  const std::vector<LineStretch> stretches =
      PlaceStretches("a((b", {{0, {"Arial", 256}}, {1, signs}, {3, {"Arial", 256}}}, {}, 20);
  ASSERT_EQ(stretches.size(), 3u);
  EXPECT_EQ(stretches[1].end, 3);
  EXPECT_NEAR(stretches[1].right - stretches[1].left, BreakIntoLines(signs, "((", {})->widest, 0.1);
  EXPECT_EQ(stretches[2].left, stretches[1].right);
}

TEST(Text, StaysTextInPdf) {
  const QTemporaryDir folder;
  const QString path = folder.filePath("text.pdf");
  {
    QPdfWriter writer(path);
    writer.setResolution(1200);
    writer.setPageMargins({});
    QPainter painter(&writer);
    painter.scale(1200 / 96.0, 1200 / 96.0);
    Canvas canvas(painter);
    canvas.DrawText("Plain", {"Arial", 16}, {10, 10, 0, 0}, SolidBrush{0x80000000});
    canvas.Rotate(30, {100, 100});
    canvas.DrawText("Gradient", {"Arial", 100}, {10, 100, 0, 0},
                    LinearGradientBrush({10, 100, 400, 100}, 0, {{0, 0xFFFF0000}, {1, 0xFF0000FF}}));
  }
  QProcess reader;
  reader.start("pdftotext", {path, "-"});
  ASSERT_TRUE(reader.waitForFinished());
  // Turned text comes out in pieces.
  const QString text = QString::fromUtf8(reader.readAllStandardOutput()).simplified().remove(u' ');
  EXPECT_TRUE(text.contains("Plain") && text.contains("Gradient")) << text.toStdString();
}

// As fonts for emoji do.
TEST(Text, ShowsLettersThatArePictures) {
  // One black square.
  const QByteArray font = qUncompress(QByteArray::fromBase64(
      "AAADFHjajVE7SyNRFP7uJGoMPsZmCUvQCBY2oogGC2HzmOBGRGO0EAudYRyMYDTkASnFQt1C0FIt7GUR/Q1aiaXVVlsIWtiJoF"
      "X87s2oUUH8mPP4zrnnnDn3QgDwYw0ehOIxYzqwm9gGtAVG5+KxsXjfj8gl+Tl5amKqtz8ajp4BopvctLNWDu33e+Q7Mp9xrIWe"
      "i/Q+/b+UcIYBRKHRv6Z0ZbLFMiL0ILao6rNWOce5zAsfeWjFyjqHVyd35P/J7dxqocg8oRkyD/mvlNhRZma+dfiBOdXtZtZ/Wm"
      "tdqM4Ksi6CWgjgA5cR7ZVr+AjO4pZ18OIbqC3/RQAVwv2HyKfjoXdRjytBauFaP+0AZwdUc9We/aTIE02qLvi2y1NBSXVPL8Lu"
      "vgK+1901NJBxgreRER2trq+hBR2pJbtYyjuFtLNYWrbySGEJNoooIQ8HBaSpF8mWYTFSfaMvwLyuyw+Y/JMaH2n2/5QLNSd/G2"
      "laGdd99dQd9xWLJpA0otPlf7Zpmo8Tne2D5tXapGdjU+DgsiJGb713smkyMW4cx8x1vMyXew3J6pcdddW5ilpf3pCuh4T76j7q"
      "NnVPVcw+A6/EXYM="));
  const int id = QFontDatabase::addApplicationFontFromData(font);
  for (const bool isBold : {true, false}) {
    const auto paint = [&](Canvas& canvas) {
      canvas.DrawText(QStringLiteral("\U0001F973"), {"Pictures", 40, isBold}, {}, SolidBrush{});
    };
    const Rect ink = InkOf(Painted(60, 60, 1, paint));
    EXPECT_FALSE(ink.IsEmpty()) << isBold;
    EXPECT_FALSE(PaintedArea(paint).IsEmpty()) << isBold;
    // Exported pictures are scaled unevenly, which slants what is turned.
    const auto slanted = [&](Canvas& canvas) {
      canvas.Transform(QTransform::fromScale(1, 0.98));
      canvas.Rotate(30, {30, 30});
      paint(canvas);
    };
    EXPECT_FALSE(InkOf(Painted(60, 60, 1, slanted)).IsEmpty()) << isBold;
    // No memory has room for the whole letter at that size.
    const QImage close = Painted(60, 60, 10'000, [&](Canvas& canvas) {
      canvas.Translate(-(ink.left + ink.right) / 2.0f, -(ink.top + ink.bottom) / 2.0f);
      paint(canvas);
    });
    EXPECT_EQ(InkOf(close), (Rect{0, 0, 60, 60})) << isBold;
  }
  QFontDatabase::removeApplicationFont(id);
}

// Letters of Gurmukhi; a font that has them shows them as they are.
TEST(Text, ShowsLettersThatNoFontHas) {
  const QString letters = QStringLiteral("\u0A15\u0A16");
  const Font font{"Arial", 40};
  for (const float zoom : {1.0f, 8.0f}) {
    const Rect ink =
        InkOf(Painted(static_cast<int>(120 * zoom), static_cast<int>(60 * zoom), zoom,
                      [&](Canvas& canvas) { canvas.DrawText(letters, font, {}, SolidBrush{}); }));
    const RectF bounds = TextOutline(font, letters, PointF()).Bounds();
    EXPECT_NEAR(ink.left / zoom, bounds.x, 1);
    EXPECT_NEAR(ink.top / zoom, bounds.y, 1);
    EXPECT_NEAR(ink.right / zoom, bounds.Right(), 1);
    EXPECT_NEAR(ink.bottom / zoom, bounds.Bottom(), 1);
  }
}

TEST(Text, IsPaintedAlikeOnManyThreads) {
  const auto paint = [] {
    return Painted(300, 200, 1.7, [](Canvas& canvas) {
      for (int i = 0; i < 20; ++i)
        canvas.DrawText(QString("Line %1 of text").arg(i), {i % 2 ? "Arial" : "Times New Roman", 8.0f + i},
                        {0, i * 5.0f, 0, 0}, SolidBrush{0x80402010});
    });
  };
  const QImage expected = paint();
  std::vector<QImage> pictures(8);
  {
    std::vector<std::jthread> threads;
    for (QImage& picture : pictures) threads.emplace_back([&] { picture = paint(); });
  }
  for (const QImage& picture : pictures) EXPECT_EQ(picture, expected);
}
