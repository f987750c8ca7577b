#include <gtest/gtest.h>
#include <numbers>

#include <QBuffer>
#include <QColorSpace>
#include <QImageReader>
#include <QRegularExpression>
#include <QTemporaryDir>

#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/PagePainter.h"
#include "document/PlaceOnPage.h"
#include "interchange/ImportDrawing.h"
#include "interchange/svg/SvgFile.h"
#include "interchange/svg/SvgReader.h"
#include "interchange/svg/SvgValues.h"
#include "objects/chart/GraphObject.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/Markup.h"
#include "objects/text/TextObject.h"

namespace {

constexpr int kSide = 200;

QByteArray Drawing(const QByteArray& content, const QByteArray& attributes = {}) {
  return QByteArray("<svg xmlns='http://www.w3.org/2000/svg' xmlns:xlink='http://www.w3.org/1999/xlink' ") +
         attributes + ">" + content + "</svg>";
}

PageState StateOf(std::vector<std::unique_ptr<CDiagramObject>> objects) {
  Page page;
  EditStep step(page);
  for (auto& object : objects) step.Add(std::move(object));
  step.Commit();
  return page.State();
}

QImage Paint(const PageState& page) {
  QImage image(kSide, kSide, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QPainter painter(&image);
  Canvas canvas(painter);
  PaintObjects(canvas, page);
  return image;
}

// By the toolkit's own reader of such pictures.
QImage PaintElsewhere(QByteArray file) {
  QImage image(kSide, kSide, QImage::Format_ARGB32_Premultiplied);
  image.fill(Qt::white);
  QBuffer buffer(&file);
  QImageReader reader(&buffer, "svg");
  reader.setScaledSize(image.size());
  const QImage picture = reader.read();
  EXPECT_FALSE(picture.isNull()) << file.toStdString();
  QPainter(&image).drawImage(0, 0, picture);
  return image;
}

// Mean difference of a channel, from 0 to 255.
double Difference(const QImage& a, const QImage& b) {
  double sum = 0;
  for (int y = 0; y < kSide; ++y) {
    for (int x = 0; x < kSide; ++x) {
      const QColor p = a.pixelColor(x, y), q = b.pixelColor(x, y);
      sum += std::abs(p.red() - q.red()) + std::abs(p.green() - q.green()) + std::abs(p.blue() - q.blue());
    }
  }
  return sum / (3.0 * kSide * kSide);
}

}  // namespace

TEST(SvgValues, ReadPathData) {
  using Types = std::vector<std::uint8_t>;
  const auto expect = [](const char* data, std::vector<PointF> points, Types types) {
    const VectorPath path = ParseSvgPath(QString::fromLatin1(data));
    EXPECT_EQ(path.Types(), types) << data;
    ASSERT_EQ(path.Points().size(), points.size()) << data;
    for (size_t i = 0; i < points.size(); ++i)
      EXPECT_LT(Distance(path.Points()[i], points[i]), 0.01f) << data << " point " << i;
  };
  expect("M 0 0 L 100 0 L 100 100 z", {{0, 0}, {100, 0}, {100, 100}}, {0, 1, 0x81});
  expect("m10 10l5 0 5 0h-3v.5.5", {{10, 10}, {15, 10}, {20, 10}, {17, 10}, {17, 10.5f}, {17, 11}},
         {0, 1, 1, 1, 1, 1});
  expect("M1e1-5 2 3", {{10, -5}, {2, 3}}, {0, 1});
  expect("M0,0C10,0 20,10 20,20s0,10 5,5",
         {{0, 0}, {10, 0}, {20, 10}, {20, 20}, {20, 30}, {20, 30}, {25, 25}}, {0, 3, 3, 3, 3, 3, 3});
  expect("M0 0Q30 0 30 30", {{0, 0}, {20, 0}, {30, 10}, {30, 30}}, {0, 3, 3, 3});
  // After a curve of another kind a smooth one starts where the outline is.
  expect("M0 0Q30 0 30 30S40 60 60 60", {{0, 0}, {20, 0}, {30, 10}, {30, 30}, {30, 30}, {40, 60}, {60, 60}},
         {0, 3, 3, 3, 3, 3, 3});
  expect("M0 0C0 9 9 30 30 30T60 60", {{0, 0}, {0, 9}, {9, 30}, {30, 30}, {30, 30}, {40, 40}, {60, 60}},
         {0, 3, 3, 3, 3, 3, 3});
  // Flags may stand together, and a closed figure is followed by one that starts where it did.
  expect("M0 0h9v9zh5", {{0, 0}, {9, 0}, {9, 9}, {0, 0}, {5, 0}}, {0, 1, 0x81, 0, 1});
  expect("M0 0L5 5 nonsense", {{0, 0}, {5, 5}}, {0, 1});
  expect("L5 5 9 9", {}, {});
  const RectF above = ParseSvgPath(u"M0 0a50 50 0 01100 0").Bounds();
  EXPECT_NEAR(above.y, -50, 0.1);
  EXPECT_NEAR(above.Right(), 100, 0.1);
  EXPECT_NEAR(ParseSvgPath(u"M0 0A50 50 0 0 0 100 0").Bounds().Bottom(), 50, 0.1);
}

TEST(SvgReader, PaintsLikeOtherPrograms) {
  const char* const kSize = "width='200' height='200' viewBox='0 0 100 100'";
  const std::pair<const char*, double> kDrawings[] = {
      {"<rect x='10' y='10' width='50' height='30' fill='#f00' stroke='blue' stroke-width='4'/>", 0.3},
      {"<rect x='10' y='10' width='50' height='30' rx='8'/>", 0.3},
      {"<g transform='translate(50 50) rotate(30)' fill='teal'><rect x='-20' y='-10' width='40' height='20'/>"
       "<circle r='6' fill='white'/></g>",
       0.3},
      {"<style type='text/css'>#b,.c{fill:orange}</style><path style='fill:#0a0;stroke:none' d='M10 "
       "10h40v40h-40z"
       "M20 20h20v20h-20z' fill-rule='evenodd'/><ellipse id='b' cx='70' cy='70' rx='20' ry='10'/>",
       0.3},
      {"<defs><linearGradient id='g'><stop offset='0' stop-color='red'/><stop offset='1' stop-color='blue'/>"
       "</linearGradient><linearGradient id='h' xlink:href='#g' x1='0' y1='10' x2='0' y2='60' "
       "gradientUnits='userSpaceOnUse'/></defs><rect x='5' y='5' width='90' height='40' fill='url(#g)'/>"
       "<rect x='5' y='50' width='90' height='40' fill='url(#h)'/>",
       1.5},
      {"<linearGradient id='t' y2='1'><stop stop-color='red'/><stop offset='1' stop-color='blue'/>"
       "</linearGradient><rect x='20' y='30' width='60' height='25' fill='url(#t)' transform='rotate(40 50 "
       "50)'/>"
       "<ellipse cx='50' cy='85' rx='30' ry='12' fill='url(#t)' transform='rotate(-20 50 85)'/>",
       1},
      {"<defs><radialGradient id='r' cx='0.5' cy='0.5' r='0.5'><stop offset='0' stop-color='white'/><stop "
       "offset='1' "
       "stop-color='navy'/>"
       "</radialGradient></defs><circle cx='50' cy='50' r='40' fill='url(#r)'/>",
       2.5},
      {"<defs><path id='p' d='M0 0l20 0 0 20z'/></defs><use xlink:href='#p' x='10' y='10'/>"
       "<use xlink:href='#p' transform='scale(2)' x='20' y='20' fill='red' opacity='0.5'/>",
       0.3},
      {"<polyline points='10,10 50,90 90,10' fill='none' stroke='black' stroke-width='6' "
       "stroke-linejoin='round' stroke-linecap='round'/>",
       0.3},
      {"<text x='50' y='50' text-anchor='middle' font-size='14' font-family='Arial' fill='red'>Hello "
       "<tspan font-weight='bold'>World</tspan></text>",
       1.2},
  };
  for (const auto& [content, tolerance] : kDrawings) {
    const QByteArray file = Drawing(content, kSize);
    ReadDrawing drawing = ReadSvg(file);
    ASSERT_EQ(drawing.error, QString()) << content;
    EXPECT_LT(Difference(Paint(StateOf(std::move(drawing.objects))), PaintElsewhere(file)), tolerance)
        << content;
  }
}

// The same picture, said in two ways: the second is what every reader understands.
TEST(SvgReader, ReadsWhatTheFormatMeans) {
  const char* const kBox = "<rect width='90' height='90' fill='green'/>";
  const std::pair<const char*, const char*> kDrawings[] = {
      // Which rule counts.
      {"<style>rect{fill:green!important} #a{fill:red}</style><rect id='a' width='90' height='90' "
       "style='fill:blue'/>",
       kBox},
      {"<style>.a.b{fill:green} .b{fill:red} g.a{fill:red}</style><rect class='a b' width='90' height='90'/>",
       kBox},
      {"<style>#g > g rect[data-kind^=wa]{fill:green} g rect{fill:red} #g > rect{fill:red}</style><g "
       "id='g'><g><rect data-kind='wall' width='90' height='90'/></g></g>",
       kBox},
      {"<style>@media print{rect{fill:red}} @media screen{rect{fill:green}} rect + rect, rect:hover{fill:red}"
       "</style><rect width='90' height='90'/>",
       kBox},
      {"<rect width='90' height='90' style='/*a;*/fill:green/*b*/;fill:nonsense'/>", kBox},
      {"<g fill='green'><rect width='90' height='90' fill='nonsense'/></g>", kBox},
      {"<rect width='90' height='90' fill='rgb(0 128 0 / 100%)' style='transform:translate(0px, 0px) "
       "rotate(0deg)'/>",
       kBox},
      {"<rect id='r' width='0'/><rect id='g' width='90' height='90' fill='green'/><use xlink:href='#r' "
       "href='#g'/>",
       kBox},
      {"<defs><rect id='r' width='90' height='90' fill='context-stroke' stroke='none'/></defs><use href='#r' "
       "fill='red' "
       "stroke='green'/>",
       kBox},
      {"<style>g :nth-child(2n+1){fill:red} rect:not(.b):nth-child( even ){fill:green} "
       ":nth-child(2):not(rect)"
       "{fill:red}</style><g><rect class='b'/><rect width='90' height='90'/></g>",
       kBox},
      {"<style>rect:not(.a, [x='1,2'], :nth-child(1)){fill:green} rect:not(g, .b){fill:red}</style><g>"
       "<rect class='a'/><rect class='b' width='90' height='90'/></g>",
       kBox},
      {"<style>rect{height:90px; width:auto}</style><rect width='90' height='9' fill='red' "
       "style='fill:green'/>",
       kBox},
      {"<rect width='90' height='90' fill='green' transform='rotate(180)' transform-origin='45 45'/>", kBox},
      {"<rect width='90' height='90' fill='RebeccaPurple'/>", "<rect width='90' height='90' fill='#639'/>"},
      {"<text y='50' style='font: italic bold 30px/2 \"No Font\", Arial'>Abc</text>",
       "<text y='50' font-size='30' font-family='Arial' font-weight='bold' font-style='italic'>Abc</text>"},
      {"<text x='90' y='50' direction='rtl'>Abc</text>", "<text x='90' y='50' text-anchor='end'>Abc</text>"},
      // Where letters stand.
      {"<text y='60 90' x='10 60' dx='0 0 9' font-size='40'>AB<tspan rotate='30 0'>CD</tspan></text>",
       "<g font-size='40'><text x='10' y='60'>A</text><text x='60' y='90'>B<tspan dx='9' "
       "rotate='30'>C</tspan><tspan rotate='0'>D</tspan></text></g>"},
      {"<text x='50 130' y='50' text-anchor='middle' font-size='40'>MW</text>",
       "<g font-size='40' text-anchor='middle'><text x='50' y='50'>M</text><text x='130' "
       "y='50'>W</text></g>"},
      {"<text x='10' y='50' font-size='40' font-family='Arial' dominant-baseline='middle'>M<tspan "
       "baseline-shift='-50%'>M</tspan><tspan alignment-baseline='baseline'>M</tspan></text>",
       "<text x='10' y='60.4' font-size='40' font-family='Arial'>M<tspan dy='20'>M</tspan><tspan "
       "dy='-20'>M</tspan></text>"},
      // Outlines and clips.
      {"<ellipse cx='50' cy='50' rx='40' ry='-3'/>", "<circle cx='50' cy='50' r='40'/>"},
      {"<g visibility='hidden'><rect width='9' height='9'/><rect width='90' height='90' fill='green' "
       "visibility='visible'/></g>",
       kBox},
      {"<g clip-rule='evenodd'><clipPath id='c'><path d='M0 0h90v90h-90zM20 20h50v50h-50z'/><rect width='90' "
       "height='90' display='none'/></clipPath></g><rect width='99' height='99' clip-path='url( #c )'/>",
       "<path d='M0 0h90v90h-90zM20 20h50v50h-50z' fill-rule='evenodd'/>"},
      {"<clipPath id='a'><rect width='90' height='200'/></clipPath><clipPath id='b' "
       "clip-path='url(#a)'><rect "
       "width='200' height='90'/></clipPath><rect width='200' height='200' fill='green' "
       "clip-path='url(#b)'/>",
       kBox},
      // What stands on the nodes of lines: as wide as these, with its own point on the node, turned along.
      {"<marker id='m' viewBox='0 0 4 4' refX='2' refY='2' markerWidth='8' markerHeight='8' orient='auto'>"
       "<path d='M0 0L4 2L0 4z'/></marker><path d='M50 20v100' fill='none' stroke='red' stroke-width='5' "
       "marker-end='url(#m)'/>",
       "<path d='M50 20v100' fill='none' stroke='red' stroke-width='5'/><path d='M70 100L50 140L30 100z'/>"},
      {"<marker id='m' markerWidth='20' markerHeight='20' refX='10' refY='10' markerUnits='userSpaceOnUse' "
       "orient='auto-start-reverse'><path d='M0 0h20v10h-20z' fill='context-stroke'/></marker><path "
       "d='M30 50h60h60' fill='none' stroke='green' marker='url(#m)'/>",
       "<path d='M30 50h120' fill='none' stroke='green'/><path d='M20 50h20v10h-20zM80 40h20v10h-20zM140 "
       "40h20v10h-20z' fill='green'/>"},
      // Drawings within drawings.
      {"<svg width='90' height='90'><circle r='200' fill='green'/></svg>", kBox},
      {"<symbol id='s' viewBox='0 0 9 9'><circle r='20' fill='green'/></symbol><use href='#s' width='90' "
       "height='90'/>",
       kBox},
      {"<svg width='90' height='180' viewBox='0 0 9 9' preserveAspectRatio='xMidYMin'><rect width='9' "
       "height='9' fill='green'/></svg>",
       kBox},
      // Gradients.
      {"<g color='green'><linearGradient id='g'><stop stop-color='currentColor'/></linearGradient></g><rect "
       "color='red' width='90' height='90' fill='url(#g)'/>",
       kBox},
      {"<linearGradient id='g' stop-color='green'><stop stop-color='inherit'/></linearGradient><rect "
       "width='90' height='90' fill='url(#g)'/>",
       kBox},
      {"<linearGradient id='g' x2='.5' spreadMethod='reflect'><stop stop-color='red'/><stop offset='1' "
       "stop-color='blue'/></linearGradient><rect width='90' height='90' fill='url(#g)'/>",
       "<linearGradient id='g'><stop stop-color='red'/><stop offset='.5' stop-color='blue'/><stop offset='1' "
       "stop-color='red'/></linearGradient><rect width='90' height='90' fill='url(#g)'/>"},
      {"<radialGradient id='a' x2='.3' spreadMethod='reflect'/><linearGradient id='g' href='#a'><stop "
       "stop-color='red'/><stop offset='1' stop-color='blue'/></linearGradient><rect width='90' height='90' "
       "fill='url(#g)'/>",
       "<linearGradient id='g'><stop stop-color='red'/><stop offset='1' stop-color='blue'/></linearGradient>"
       "<rect width='90' height='90' fill='url(#g)'/>"},
      {"<radialGradient id='g' fr='.25'><stop stop-color='red'/><stop offset='1' stop-color='blue'/>"
       "</radialGradient><circle cx='50' cy='50' r='40' fill='url(#g)'/>",
       "<radialGradient id='g'><stop offset='.5' stop-color='red'/><stop offset='1' stop-color='blue'/>"
       "</radialGradient><circle cx='50' cy='50' r='40' fill='url(#g)'/>"},
      // Dashes.
      {"<path d='M10 50h160' stroke='red' stroke-width='10' stroke-dasharray='20 -5'/>",
       "<path d='M10 45h160v10h-160z' fill='red'/>"},
      {"<path d='M10 50h160' fill='none' stroke='red' stroke-width='10' stroke-dasharray='10%' "
       "stroke-dashoffset='10'/>",
       "<path d='M10 45h10v10h-10zm30 0h20v10h-20zm40 0h20v10h-20zm40 0h20v10h-20zm40 0h10v10h-10z' "
       "fill='red'/>"},
      {"<rect x='20' y='20' width='120' height='120' fill='none' stroke='red' stroke-width='10' "
       "stroke-dasharray='20 40' stroke-dashoffset='10'/>",
       "<path d='M15 15h15v10h-5v5h-10zm55 0h20v10h-20zm60 0h15v15h-10v-5h-5zm5 55h10v20h-10zm0 "
       "60h10v15h-15v-10h5zm-65 5h20v10h-20zm-55 -5h10v5h5v10h-15zm0 -60h10v20h-10z' fill='red'/>"},
  };
  const auto paint = [](const char* content) {
    return Paint(StateOf(ReadSvg(Drawing(content, "width='200' height='200'")).objects));
  };
  constexpr double kTolerance = 0.4;
  for (const auto& [content, plain] : kDrawings)
    EXPECT_LT(Difference(paint(content), paint(plain)), kTolerance) << content;
}

TEST(SvgReader, MakesTheSimplestObjects) {
  const ReadDrawing drawing =
      ReadSvg(Drawing("<style>path, .sun{fill:#0a0}</style><rect width='30' height='20' class='big "
                      "sun'/><circle cx='9' cy='9' r='4'/>"
                      "<polygon points='0,0 9,0 9,9'/><path d='M0 0h5M1 1h5'/><text>a</text>",
                      "width='25.4mm' viewBox='0 0 96 96'"));
  ASSERT_EQ(drawing.objects.size(), 5u);
  const auto& box = static_cast<const CDrawObject&>(*drawing.objects[0]);
  EXPECT_EQ(box.m_rect, (Rect{0, 0, 30, 20}));
  EXPECT_TRUE(box.m_fillOn && box.m_noOutline);
  EXPECT_EQ(box.m_fillColor, MakeColorRef(0, 170, 0));
  EXPECT_EQ(drawing.objects[1]->m_objectKind, ObjectKind::Shape);
  const auto& triangle = static_cast<const CCurveObject&>(*drawing.objects[2]);
  EXPECT_EQ(triangle.m_curveKind, CurveKind::Polyline);
  EXPECT_TRUE(triangle.m_closed);
  EXPECT_EQ(static_cast<const CCurveObject&>(*drawing.objects[3]).m_curveKind, CurveKind::TypedPath);
  EXPECT_EQ(static_cast<const CTextObject&>(*drawing.objects[4]).m_text, "a");
}

// The whole drawing is as large as the one side that it tells.
TEST(SvgReader, FollowsOneSide) {
  for (const char* side : {"width='100'", "height='50' width='100%'"}) {
    const ReadDrawing drawing =
        ReadSvg(Drawing("<rect width='10' height='5'/>", QByteArray(side) + " viewBox='0 0 10 5'"));
    EXPECT_EQ(drawing.objects.front()->m_rect, (Rect{0, 0, 100, 50})) << side;
  }
}

// Letters that no frame has are areas.
TEST(SvgReader, KeepsTheFormOfLetters) {
  for (const char* form : {"scale(-1 1)", "scale(1 -1)", "scale(2 1)", "skewX(20)"}) {
    const QByteArray file =
        Drawing((std::string("<text font-size='40' font-family='Arial' transform='translate(100 100) ") +
                 form + "'>Fa</text>")
                    .c_str(),
                "width='200' height='200'");
    ReadDrawing drawing = ReadSvg(file);
    ASSERT_EQ(drawing.objects.size(), 1u);
    EXPECT_EQ(drawing.objects[0]->m_objectKind, ObjectKind::Curve);
    EXPECT_EQ(drawing.notes.Sentences().size(), 1);
    EXPECT_LT(Difference(Paint(StateOf(std::move(drawing.objects))), PaintElsewhere(file)), 0.5) << form;
  }
}

TEST(SvgReader, KeepsLinesWholeAndTogether) {
  const auto textsOf = [](const char* content) {
    QStringList texts;
    for (const auto& object : ReadSvg(Drawing(content)).objects)
      texts += static_cast<const CTextObject&>(*object).m_text;
    return texts;
  };
  EXPECT_EQ(textsOf("<text x='10' y='50' font-size='40'>The last word stays</text>"),
            QStringList{"The last word stays"});
  EXPECT_EQ(textsOf("<text font-size='10'><tspan x='5' y='20'>one</tspan><tspan x='5' dy='15'>two</tspan>"
                    "<tspan x='5' dy='30'>four</tspan></text><text x='5' y='90' font-size='10'>far</text>"),
            (QStringList{"one\r\ntwo\r\n\r\nfour", "far"}));
  EXPECT_EQ(textsOf("<text font-size='20'>Some <tspan font-weight='bold'>bold</tspan> text</text>"),
            (QStringList{"Some", "bold", "text"}));
  // Placed alike, whether a line stands alone or in a frame.
  const ReadDrawing drawing =
      ReadSvg(Drawing("<text x='100' y='50' text-anchor='middle' font-size='20'>A long line<tspan x='100' "
                      "dy='30'>short</tspan></text>"));
  ASSERT_EQ(drawing.objects.size(), 1u);
  EXPECT_NEAR(drawing.objects[0]->m_rect.Centre().x, 100, 1);
  // What a frame can't show becomes text art.
  const ReadDrawing art =
      ReadSvg(Drawing("<text y='50' font-size='40' fill='red' stroke='blue'>Sale</text>"));
  EXPECT_EQ(art.objects[0]->m_objectKind, ObjectKind::TextArt);
  EXPECT_FALSE(art.objects[0]->m_noOutline);
}

TEST(SvgReader, KeepsTheDrawingOrder) {
  const ReadDrawing drawing = ReadSvg(Drawing(
      "<clipPath id='c'><path d='M0 0h40L0 40z'/></clipPath><text y='9'>1</text><rect width='30' "
      "height='30'/><g clip-path='url(#c)'><rect x='50' width='30' height='30'/><rect width='30' height='30' "
      "fill='none'/><rect width='30' "
      "height='30'/><text x='60' y='60'>hidden</text><text y='20'>2</text></g><text y='20' "
      "stroke='red'>art</text><circle r='20'/><text y='9'>3</text><text y='90'>4</text>"));
  std::vector<ObjectKind> kinds;
  for (const auto& object : drawing.objects) kinds.push_back(object->m_objectKind);
  using enum ObjectKind;
  EXPECT_EQ(kinds, (std::vector{Text, Shape, Curve, Text, TextArt, Shape, Text, Text}));
}

TEST(SvgReader, SaysWhatItLeavesOut) {
  struct Case {
    const char* content;
    size_t objects;
    const char* leftOut;
    const char* simplified;
  };
  const Case kCases[] = {
      {"<image href='a.png'/><image href='b.png'/>", 0, "2 pictures", ""},
      {"<mask id='m'/><g mask='url(#m)'><rect width='9' height='9'/></g>", 0, "1 masked part", ""},
      {"<mask id='m'><rect width='9' height='9' fill='gray'/><rect width='5' height='5' fill='white'/></mask>"
       "<rect width='9' height='9' mask='url(#m)'/>",
       0, "1 masked part", ""},
      {"<mask id='m' style='mask-type:alpha'><rect width='9' height='9' fill='gray'/></mask><rect width='9' "
       "height='9' mask='url(#m)'/>",
       1, "", ""},
      {"<clipPath id='c'><rect width='5' height='5'/></clipPath><rect x='9' width='9' height='9' "
       "clip-path='url(#c)'/>",
       0, "", ""},
      {"<clipPath id='c'><rect width='5' height='5'/></clipPath><circle r='9' stroke='red' "
       "clip-path='url(#c)'/>",
       1, "", ""},
      {"<rect width='9' height='9' style='mix-blend-mode:multiply'/>", 1, "", "1 blend mode"},
      {"<g opacity='.5'><rect width='9' height='9'/><rect x='9' width='9' height='9'/></g>", 2, "", ""},
      {"<g opacity='.5'><rect width='9' height='9'/><rect x='5' width='9' height='9'/></g>", 2, "",
       "1 transparent overlap"},
      {"<path d='M0 0h99' stroke='red' stroke-width='9' stroke-dasharray='30 2'/>", 1, "", "1 dashed line"},
      {"<path d='M0 0h99' stroke='red' stroke-width='9' transform='skewX(30)'/>", 1, "", "1 slanted line"},
      {"<radialGradient id='g' fx='.2'><stop/><stop offset='1' stop-color='red'/></radialGradient><circle "
       "r='30' fill='url(#g)'/>",
       1, "", "1 gradient"},
      {"<linearGradient id='g' x2='.01' spreadMethod='repeat'><stop/><stop offset='1' stop-color='red'/>"
       "</linearGradient><circle r='30' fill='url(#g)'/>",
       1, "", "1 gradient"},
      {"<text y='9' letter-spacing='3'>spaced</text><text y='9' textLength='300'>long</text>", 2, "",
       "2 texts"},
      {"<text y='9' letter-spacing='0.1' textLength='34'>plain</text>", 1, "", ""},
      {"<switch><foreignObject/><rect width='9' height='9'/><circle r='5'/></switch>", 1, "", ""},
      {"<symbol id='s'><rect width='9' height='9'/><use href='#s'/></symbol><use href='#s'/>", 1, "", ""},
  };
  for (const Case& test : kCases) {
    const ReadDrawing drawing = ReadSvg(Drawing(test.content));
    EXPECT_EQ(drawing.objects.size(), test.objects) << test.content;
    EXPECT_EQ(drawing.notes.LeftOut(), test.leftOut) << test.content;
    EXPECT_EQ(drawing.notes.Simplified(), test.simplified) << test.content;
  }
  const ReadDrawing pattern = ReadSvg(Drawing(
      "<pattern id='p' width='10' height='10' patternUnits='userSpaceOnUse'><rect width='10' height='10' "
      "fill='#fff'/><rect width='5' height='10' fill='#000'/></pattern><circle r='50' fill='url(#p)'/>"));
  ASSERT_EQ(pattern.objects.size(), 1u);
  EXPECT_NEAR(RedOf(pattern.objects[0]->m_fillColor), 128, 8);
  EXPECT_EQ(ReadSvg(Drawing("<text y='9' font-family='No Such Font'>a</text>")).notes.Sentences(),
            QStringList{"In another font, as theirs isn't installed: No Such Font."});
}

// Lines and words end there as areas do.
TEST(SvgReader, CutsWhatClipsAndPlainMasksHide) {
  ReadDrawing drawing = ReadSvg(Drawing(
      "<clipPath id='c'><rect x='50' y='20' width='100' height='100'/></clipPath>"
      "<mask id='m'><rect width='200' height='200' fill='#fff'/><circle cx='100' cy='160' r='10'/></mask>"
      "<g clip-path='url(#c)'><path d='M0 40h200' stroke='red' stroke-width='20'/>"
      "<text x='20' y='110' font-size='50' font-family='Arial'>MMMMM</text></g>"
      "<rect x='60' y='140' width='80' height='40' fill='blue' mask='url(#m)'/>",
      "width='200' height='200'"));
  EXPECT_EQ(drawing.notes.LeftOut() + drawing.notes.Simplified(), "");
  ASSERT_EQ(drawing.objects.size(), 3u);
  for (size_t i = 0; i < 2; ++i) {
    const Rect frame = drawing.objects[i]->GetBoundRect();
    EXPECT_NEAR(frame.left, 50, 5);
    EXPECT_NEAR(frame.right, 150, 5);
  }
  const QImage painted = Paint(StateOf(std::move(drawing.objects)));
  EXPECT_EQ(painted.pixelColor(52, 40), Qt::red);
  EXPECT_EQ(painted.pixelColor(47, 40), Qt::white);
  EXPECT_EQ(painted.pixelColor(70, 160), Qt::blue);
  EXPECT_EQ(painted.pixelColor(100, 160), Qt::white);
}

// A map of dots in the outline of a country: cutting each of them would take too long.
TEST(SvgReader, CutsOnlyWhatADetailedClipComesNear) {
  constexpr int kPoints = 1960, kDots = 60;
  QByteArray outline, dots;
  for (int i = 0; i < kPoints; ++i) {
    const double angle = 2 * std::numbers::pi * i / kPoints, reach = 90 + i % 2;
    outline += QByteArray::number(100 + reach * std::cos(angle)) + ' ' +
               QByteArray::number(100 + reach * std::sin(angle)) + ' ';
  }
  for (int i = 0; i < kDots * kDots; ++i)
    dots += "<circle r='2' cx='" + QByteArray::number(i % kDots * 3.3) + "' cy='" +
            QByteArray::number(i / kDots * 3.3) + "'/>";
  ReadDrawing drawing = ReadSvg(Drawing("<clipPath id='c'><polygon points='" + outline +
                                            "'/></clipPath><g clip-path='url(#c)'>" + dots + "</g>",
                                        "width='400' height='400'"));
  EXPECT_EQ(drawing.notes.Simplified(), "");
  const QImage painted = Paint(StateOf(std::move(drawing.objects)));
  EXPECT_EQ(painted.pixelColor(99, 99), Qt::black);
  EXPECT_EQ(painted.pixelColor(0, 0), Qt::white);
}

// The hole leaves the line as it is.
TEST(SvgReader, CutsHolesIntoShapesWithALine) {
  ReadDrawing drawing = ReadSvg(Drawing(
      "<mask id='m'><rect width='200' height='200' fill='#fff'/><circle cx='100' cy='100' r='30'/></mask>"
      "<rect x='20' y='20' width='160' height='160' fill='blue' stroke='red' stroke-width='10' "
      "mask='url(#m)'/>",
      "width='200' height='200'"));
  EXPECT_EQ(drawing.notes.LeftOut() + drawing.notes.Simplified(), "");
  const QImage painted = Paint(StateOf(std::move(drawing.objects)));
  EXPECT_EQ(painted.pixelColor(100, 100), Qt::white);
  EXPECT_EQ(painted.pixelColor(50, 50), Qt::blue);
  EXPECT_EQ(painted.pixelColor(20, 100), Qt::red);
}

// As design programs write them: a filter that changes nothing, and one that makes all of the mask white.
TEST(SvgReader, ShowsWhatFilteredAndEvenMasksLetThrough) {
  struct Case {
    const char* filter;
    const char* fill;
    int red;
  };
  const Case kCases[] = {
      {"1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0 0 0 1 0", "fill='#fff'", 0},
      {"1 0 0 0 0 0 1 0 0 0 0 0 1 0 0 0 0 0 1 0", "fill='#808080'", 127},
      {"0 0 0 0 1 0 0 0 0 1 0 0 0 0 1 0 0 0 1 0", "fill='#000' fill-opacity='.25'", 191},
  };
  for (const Case& test : kCases) {
    ReadDrawing drawing = ReadSvg(
        Drawing(QByteArray("<filter id='f'><feColorMatrix values='") + test.filter +
                    "'/></filter><mask id='m'><g filter='url(#f)'><rect width='100' height='100' " +
                    test.fill + "/></g></mask><rect width='60' height='60' fill='#00f' mask='url(#m)'/>",
                "width='100' height='100'"));
    EXPECT_EQ(drawing.notes.LeftOut(), "") << test.fill;
    EXPECT_NEAR(Paint(StateOf(std::move(drawing.objects))).pixelColor(30, 30).red(), test.red, 2)
        << test.fill;
  }
}

// By a gradient, in either of a mask's units, and by a grey picture that filters make a mask of.
TEST(SvgReader, FadesMaskedPhotos) {
  const auto picture = [](const QColor& above, const QColor& below) {
    QImage image(60, 60, QImage::Format_RGB32);
    image.fill(above);
    QPainter(&image).fillRect(0, 30, 60, 30, below);
    QBuffer file;
    image.save(&file, "PNG");
    return "<image width='100' height='100' href='data:image/png;base64," + file.data().toBase64() + "'/>";
  };
  const QByteArray kFade =
      "<linearGradient id='g' x2='0' y2='1'><stop stop-color='#fff'/><stop offset='1'/></linearGradient>";
  const QByteArray kMasks[] = {
      kFade + "<mask id='m'><rect width='100' height='100' fill='url(#g)'/></mask>",
      kFade +
          "<mask id='m' maskContentUnits='objectBoundingBox'><rect width='1' height='1' "
          "fill='url(#g)'/></mask>",
      "<filter id='a'><feColorMatrix values='0 0 0 0 1 0 0 0 0 1 0 0 0 0 1 0 0 0 1 0'/></filter>"
      "<filter id='b'><feColorMatrix values='0 0 0 0 1 0 0 0 0 1 0 0 0 0 1 0.2126 0.7152 0.0722 0 0'/>"
      "</filter><mask id='m'><g filter='url(#a)'><g filter='url(#b)'>" +
          picture(Qt::white, Qt::black) + "</g></g></mask>",
  };
  for (const QByteArray& mask : kMasks) {
    ReadDrawing drawing = ReadSvg(Drawing(
        mask + "<g mask='url(#m)' transform='translate(50 50)'>" + picture(Qt::blue, Qt::blue) + "</g>",
        "width='200' height='200'"));
    EXPECT_EQ(drawing.notes.LeftOut() + drawing.notes.Simplified(), "");
    ASSERT_EQ(drawing.objects.size(), 1u);
    const QImage painted = Paint(StateOf(std::move(drawing.objects)));
    EXPECT_LT(painted.pixelColor(100, 54).red(), 20) << mask.toStdString();
    EXPECT_GT(painted.pixelColor(100, 146).red(), 235) << mask.toStdString();
    EXPECT_EQ(painted.pixelColor(100, 54).blue(), 255);
  }
}

TEST(SvgReader, TrimsGroundsToTheDrawing) {
  const ReadDrawing drawing = ReadSvg(
      Drawing("<rect x='-30' y='-30' width='360' height='360' fill='#fff'/>", "width='300' height='300'"));
  EXPECT_EQ(drawing.objects[0]->m_rect, (Rect{0, 0, 300, 300}));
}

TEST(SvgReader, FitsLargeDrawingsToThePage) {
  const ReadDrawing drawing =
      ReadSvg(Drawing("<rect width='2480' height='1754'/>", "viewBox='0 0 2480 1754'"), {800, 1100});
  EXPECT_EQ(drawing.objects[0]->m_rect, (Rect{20, 281, 780, 819}));
  EXPECT_EQ(drawing.notes.Sentences(), QStringList{"Made 3.26 times smaller to fit the page."});
}

TEST(SvgReader, WordsStayOnTheirLineWhenTheyGetLonger) {
  Page page;
  ASSERT_EQ(AddDrawing(page, ReadSvg(Drawing("<text x='100' y='50' font-size='30' text-anchor='middle'>9.50 "
                                             "only</text>")))
                .error,
            "");
  const auto text = [&]() -> const CTextObject& {
    return static_cast<const CTextObject&>(*page.State().Objects()[0]);
  };
  const Rect before = text().m_rect;
  const auto edit = [&](const std::function<void(CTextObject&)>& change) {
    EditStep step(page);
    change(static_cast<CTextObject&>(step.Modify(text().m_id)));
    step.Commit();
  };
  edit([](CTextObject& words) { words.m_text = "12.50 euros only"; });
  edit([](CTextObject& words) { words.m_bold = true; });
  EXPECT_GT(text().m_rect.Width(), before.Width());
  EXPECT_EQ(text().m_rect.Height(), before.Height());
  EXPECT_NEAR(text().m_rect.Centre().x, before.Centre().x, 1);
  // A frame that somebody pulled wider keeps its width.
  edit([](CTextObject& words) { words.m_rect.right += 20; });
  const int width = text().m_rect.Width();
  edit([](CTextObject& words) { words.m_text = "12.50 euros only until Saturday"; });
  EXPECT_EQ(text().m_rect.Width(), width);
}

TEST(SvgReader, TakesInThePicturesThatItHolds) {
  QImage photo(4, 2, QImage::Format_RGB32);
  photo.fill(Qt::red);
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  photo.save(&file, "PNG");
  // A drawing among them could name files of its reader.
  const QByteArray other = "<svg xmlns='http://www.w3.org/2000/svg' width='9' height='9'/>";
  const ReadDrawing drawing = ReadSvg(
      Drawing("<image x='10' y='20' width='80' height='80' opacity='0.5' href='data:image/png;base64," +
              file.data().toBase64() + "'/><image href='data:image/png;base64," + other.toBase64() + "'/>"));
  ASSERT_EQ(drawing.objects.size(), 1u);
  EXPECT_EQ(drawing.objects[0]->m_objectKind, ObjectKind::Image);
  EXPECT_EQ(drawing.objects[0]->m_rect, (Rect{10, 40, 90, 80}));
  EXPECT_EQ(drawing.objects[0]->m_fillAlpha, 128);
  EXPECT_EQ(drawing.notes.LeftOut(), "1 picture");
  const ReadDrawing below = ReadSvg(
      Drawing("<image width='80' height='80' preserveAspectRatio='xMinYMax' href='data:image/png;base64," +
              file.data().toBase64() + "'/>"));
  EXPECT_EQ(below.objects[0]->m_rect, (Rect{0, 40, 80, 80}));
}

TEST(SvgReader, KeepsPicturesMirroredAndCutOut) {
  QImage photo(40, 20, QImage::Format_RGB32);
  photo.fill(Qt::red);
  QPainter(&photo).fillRect(20, 0, 20, 20, Qt::blue);
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  photo.save(&file, "PNG");
  const QByteArray image =
      "<image width='100' height='50' href='data:image/png;base64," + file.data().toBase64() + "'/>";
  ReadDrawing drawing = ReadSvg(
      Drawing("<clipPath id='c'><circle cx='50' cy='20' r='20'/></clipPath><g transform='translate(150 20) "
              "scale(-1 1)'>" +
                  image + "<g transform='translate(0 60)' clip-path='url(#c)'>" + image + "</g></g>",
              "width='200' height='200'"));
  EXPECT_EQ(drawing.notes.Sentences(), QStringList());
  const QImage painted = Paint(StateOf(std::move(drawing.objects)));
  EXPECT_EQ(painted.pixelColor(60, 40), Qt::blue);
  EXPECT_EQ(painted.pixelColor(140, 40), Qt::red);
  EXPECT_EQ(painted.pixelColor(90, 100), Qt::blue);
  EXPECT_EQ(painted.pixelColor(110, 100), Qt::red);
  EXPECT_EQ(painted.pixelColor(125, 100), Qt::white);
}

// As design programs write photos: a frame that a pattern of one picture fills.
TEST(SvgReader, APatternOfOnePhotoIsThePhoto) {
  QImage photo(40, 20, QImage::Format_RGB32);
  photo.fill(Qt::red);
  QPainter(&photo).fillRect(20, 0, 20, 20, Qt::blue);
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  photo.save(&file, "PNG");
  ReadDrawing drawing = ReadSvg(Drawing(
      "<defs><pattern id='p' patternContentUnits='objectBoundingBox' width='1' height='1'><use "
      "href='#i' transform='scale(.025 .05)'/></pattern><image id='i' width='40' height='20' "
      "href='data:image/png;base64," +
      file.data().toBase64() + "'/></defs><rect x='20' y='20' width='160' height='80' fill='url(#p)'/>"));
  ASSERT_EQ(drawing.objects.size(), 1u);
  EXPECT_EQ(drawing.notes.Simplified(), "");
  const QImage painted = Paint(StateOf(std::move(drawing.objects)));
  EXPECT_EQ(painted.pixelColor(30, 60), QColor(Qt::red));
  EXPECT_EQ(painted.pixelColor(170, 60), QColor(Qt::blue));
}

TEST(SvgReader, KeepsShapesThatTurnOrLieBetweenUnits) {
  const ReadDrawing drawing =
      ReadSvg(Drawing("<rect x='10.3' y='20.4' width='60.2' height='40.2' rx='5'/>"
                      "<rect x='50' y='50' width='60' height='40' transform='rotate(30 80 70)'/>"
                      "<circle cx='50.5' cy='50.5' r='3.3'/>"));
  ASSERT_EQ(drawing.objects.size(), 3u);
  EXPECT_EQ(drawing.objects[0]->m_rect, (Rect{10, 20, 71, 61}));
  EXPECT_EQ(drawing.objects[1]->m_rect, (Rect{50, 50, 110, 90}));
  EXPECT_EQ(drawing.objects[1]->m_rotation, 30);
  // Small ones stay exact, and so does all of a small drawing.
  EXPECT_EQ(drawing.objects[2]->m_objectKind, ObjectKind::Curve);
  const ReadDrawing icon =
      ReadSvg(Drawing("<rect x='10.3' y='20.4' width='60.2' height='40.2'/>"
                      "<rect x='10' y='20' width='60' height='40'/>",
                      "width='100' height='100'"));
  const auto& exact = static_cast<const CCurveObject&>(*icon.objects.front());
  ASSERT_EQ(exact.m_objectKind, ObjectKind::Curve);
  EXPECT_LT(Distance(exact.PagePoints().front(), {10.3f, 20.4f}), 0.01f);
  EXPECT_EQ(icon.objects[1]->m_objectKind, ObjectKind::Shape);
}

// On a circle of which a quarter is as long as the words, and on one that they don't fit on.
TEST(SvgReader, WordsAlongAPathAreCurves) {
  const auto read = [](const char* line, const char* words) {
    return ReadSvg(Drawing(QByteArray("<defs>") + line + "</defs><text font-size='10' font-family='Arial' " +
                           words + "</textPath></text>"));
  };
  const auto boundsOf = [](const CDiagramObject& object) {
    return object.BuildOutlinePath().Bounds().MovedBy(object.Origin().x, object.Origin().y);
  };
  const char* const kRing = "<path id='r' d='M100 40a60 60 0 0 1 0 120a60 60 0 0 1 0 -120'/>";
  struct Case {
    const char* line;
    const char* words;
    RectF room;
  };
  const Case kCases[] = {
      // Outside the ring, about its top, its right and, as it goes on there, its top again.
      {kRing, "text-anchor='middle'><textPath href='#r'>HHHHH", {78, 31, 44, 14}},
      {kRing, "text-anchor='middle'><textPath href='#r' startOffset='25%'>HHHHH", {155, 78, 14, 44}},
      {kRing,
       "text-anchor='middle'><textPath href='#r' startOffset='100%'><tspan x='3' y='7'>HHHHH</tspan>",
       {78, 31, 44, 14}},
      // 20 below the line, which is turned itself.
      {"<path id='r' d='M0 0h90' transform='translate(50 10) rotate(90)'/>",
       "dy='20'><textPath href='#r'>HHHHH",
       {29, 10, 9, 37}},
  };
  for (const Case& test : kCases) {
    const ReadDrawing drawing = read(test.line, test.words);
    ASSERT_EQ(drawing.objects.size(), 1u) << test.words;
    const RectF box = boundsOf(*drawing.objects.front()), &room = test.room;
    EXPECT_TRUE(room.Contains({box.x, box.y}) && room.Contains({box.Right(), box.Bottom()}))
        << test.words << ' ' << box.x << ' ' << box.y << ' ' << box.Right() << ' ' << box.Bottom();
    EXPECT_EQ(drawing.notes.LeftOut() + drawing.notes.Simplified(), QString()) << test.words;
  }
  const ReadDrawing coloured =
      read(kRing, "fill='red'><textPath href='#r'>Two <tspan fill='blue'>looks</tspan>");
  ASSERT_EQ(coloured.objects.size(), 2u);
  EXPECT_EQ(coloured.objects[1]->m_fillColor, MakeColorRef(0, 0, 255));
  EXPECT_EQ(read("<path id='r' d='M0 0h20'/>", "><textPath href='#r'>Too long").notes.Simplified(), "1 text");
  EXPECT_EQ(read("", "><textPath href='#r'>lost").notes.LeftOut(), "1 text");
}

TEST(SvgReader, RefusesOrBoundsWhatIsDamagedOrMalicious) {
  EXPECT_NE(ReadSvg("").error, QString());
  EXPECT_NE(ReadSvg("<html/>").error, QString());
  EXPECT_NE(ReadSvg(Drawing("<rect width='3' height='3'>")).error, QString());
  EXPECT_TRUE(ReadSvg(Drawing("")).objects.empty());
  EXPECT_NE(ReadSvg(Drawing(QByteArray("<g>").repeated(100000))).error, QString());
  // A file from outside is never read.
  EXPECT_TRUE(
      ReadSvg("<!DOCTYPE svg [<!ENTITY e SYSTEM 'file:///etc/passwd'>]>" + Drawing("<text>&e;</text>"))
          .objects.empty());
  // Ten times ten times ten ...
  QByteArray uses = "<g id='a0'><rect width='1' height='1'/></g>";
  for (int i = 1; i < 12; ++i)
    uses += "<g id='a" + QByteArray::number(i) + "'>" +
            ("<use href='#a" + QByteArray::number(i - 1) + "'/>").repeated(10) + "</g>";
  EXPECT_LE(ReadSvg(Drawing(uses)).objects.size(), 100000u);
  EXPECT_TRUE(ReadSvg(Drawing("<g id='a'><use href='#a'/></g>")).objects.empty());
  // A pattern that fills itself, with something in its figure that looks like its only picture.
  EXPECT_TRUE(
      ReadSvg(Drawing("<pattern id='p' width='1' height='1'><rect width='9' height='9' fill='url(#p)'>"
                      "<image width='9' height='9'/></rect></pattern>"
                      "<rect width='9' height='9' fill='url(#p)'/>"))
          .objects.empty());
  // Few elements, but long ones, again and again.
  const QByteArray turns = "<g id='a' transform='" + QByteArray("rotate(1)").repeated(20000) +
                           "'><rect width='1' height='1'/></g>";
  const QByteArray clip =
      "<clipPath id='c'><path d='M0 0" + QByteArray("h1v1").repeated(20000) + "'/></clipPath>";
  for (const QByteArray& file :
       {turns + QByteArray("<use href='#a'/>").repeated(1000),
        clip + QByteArray("<rect width='1' height='1' clip-path='url(#c)'/><g transform='scale(2)'><rect "
                          "width='1' height='1' clip-path='url(#c)'/></g>")
                   .repeated(500)})
    EXPECT_EQ(ReadSvg(Drawing(file)).notes.LeftOut(), "the rest of a drawing that is too large");
  // Rules for every element, and selectors that look for ancestors again and again.
  const QByteArray rules = "<style>" + QByteArray("g g g g g g z rect{fill:red}").repeated(1000) + "</style>";
  EXPECT_EQ(ReadSvg(Drawing(rules + QByteArray("<g>").repeated(100) +
                            QByteArray("<rect width='1' height='1'/>").repeated(1000) +
                            QByteArray("</g>").repeated(100)))
                .notes.LeftOut(),
            "the rest of a drawing that is too large");
  // Letters that each have a place of their own and make one endless line.
  QByteArray letters;
  for (int i = 0; i < 20000; ++i) letters += "<tspan x='" + QByteArray::number(i * 8.34) + "'>a</tspan>";
  EXPECT_LT(ReadSvg(Drawing("<text font-size='10'>" + letters + "</text>")).objects.size(), 100u);
  const QByteArray whole = Drawing(
      "<defs><linearGradient id='g' gradientTransform='scale(0)'><stop/></linearGradient></defs>"
      "<rect width='1e30' height='1e38' fill='url(#g)'/><path d='M1e38 0A1 1e-30 0 1 1 1e9 1e9' "
      "stroke='red'/>"
      "<text font-size='1e9' x='nan'>a</text><circle r='-1'/><ellipse rx='1e-20' ry='5' "
      "transform='scale(1e20)'/>",
      "viewBox='0 0 1e-10 1e-10'");
  for (qsizetype length = 0; length <= whole.size(); length += 7) ReadSvg(whole.left(length) + "'/></svg>");
  ReadSvg(whole);
}

TEST(SvgFile, OtherProgramsPaintThePage) {
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  const auto add = [&](int left, int top) -> CDrawObject& {
    auto box = std::make_unique<CDrawObject>(ShapeIdentity(), Rect{left, top, left + 70, top + 50});
    box->m_fillOn = true;
    box->m_fillKind = FillKind::Solid;
    box->m_fillColor = MakeColorRef(250, 200, 0);
    box->m_outlineWidth = 3;
    auto& added = *box;
    objects.push_back(std::move(box));
    return added;
  };
  add(10, 10).m_rotation = 20;
  CDrawObject& gradient = add(110, 10);
  gradient.m_fillKind = FillKind::LinearGradient;
  gradient.m_secondColor = MakeColorRef(0, 0, 255);
  CDrawObject& shadow = add(10, 100);
  shadow.m_effectKind = EffectKind::SoftShadow;
  shadow.m_shadowDirection = ShadowDirection::BottomRight;
  shadow.m_effectOffsetX = shadow.m_effectOffsetY = 8;
  auto text = std::make_unique<CTextObject>();
  text->m_text = "Tom & Anna";
  text->m_rect = {100, 100, 190, 150};
  objects.push_back(std::move(text));
  const PageState page = StateOf(std::move(objects));
  const PageSetup setup{.width = kSide, .height = kSide};
  const QByteArray file = SvgFileOf(page, setup, page.Objects());
  EXPECT_LT(Difference(Paint(page), PaintElsewhere(file)), 5);
  EXPECT_TRUE(file.contains(">Tom &amp; Anna</tspan></text>"));
  // Programs count plain numbers in dots of their own.
  EXPECT_TRUE(file.contains(QStringLiteral("width=\"%1mm\"").arg(kSide * 25.4 / 96, 0, 'g', 8).toLatin1()));
  // An area and its line are one element.
  EXPECT_EQ(file.count("stroke-width:3;"), 3);
  // And back: the texts and shapes are there.
  EXPECT_GE(ReadSvg(file).objects.size(), 4u);
}

// An opaque one that was changed is as small.
TEST(SvgFile, PhotosKeepTheBytesOfTheirFile) {
  QImage photo(1200, 900, QImage::Format_RGB32);
  for (int y = 0; y < photo.height(); ++y)
    for (int x = 0; x < photo.width(); ++x)
      photo.setPixel(x, y, qRgb(x * y % 251, (x + y) % 256, y * 7 % 256));
  QBuffer file;
  file.open(QIODevice::WriteOnly);
  photo.save(&file, "JPG");
  const auto written = [&](const QByteArray& bytes, const std::vector<PixelEdit>& edits = {}) {
    auto image = std::make_unique<CImageObject>();
    image->Take({QStringLiteral("photo.jpg"), bytes});
    image->m_pixelEdits = edits;
    image->m_rect = {0, 0, photo.width(), photo.height()};
    std::vector<std::unique_ptr<CDiagramObject>> objects;
    objects.push_back(std::move(image));
    const PageState page = StateOf(std::move(objects));
    return SvgFileOf(page, {.width = kSide, .height = kSide}, page.Objects());
  };
  EXPECT_TRUE(written(file.data()).contains(file.data().toBase64()));
  EXPECT_TRUE(written(file.data(), {{PixelEditKind::Invert}}).contains("data:image/jpeg;"));
  // Few programs heed the profiles of pictures in drawings.
  photo.setColorSpace(QColorSpace::DisplayP3);
  QBuffer wide;
  wide.open(QIODevice::WriteOnly);
  photo.save(&wide, "JPG");
  const QByteArray converted = written(wide.data());
  EXPECT_FALSE(converted.contains(wide.data().toBase64()));
  EXPECT_TRUE(converted.contains("data:image/jpeg;"));
}

// Only there; all other lines stay lines.
TEST(SvgFile, TipsAreAsSharpElsewhere) {
  constexpr int kRegular = 1, kBurst = 7;
  for (const int kind : {kRegular, kBurst}) {
    std::vector<std::unique_ptr<CDiagramObject>> objects;
    objects.push_back(std::make_unique<CDrawObject>(
        ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Stars, kind}, Rect{30, 30, 170, 170}));
    objects.back()->m_outlineWidth = 8;
    const PageState page = StateOf(std::move(objects));
    const QByteArray file = SvgFileOf(page, {.width = kSide, .height = kSide}, page.Objects());
    EXPECT_LT(Difference(Paint(page), PaintElsewhere(file)), 1) << kind;
    EXPECT_EQ(file.contains("stroke-width:8;"), kind == kRegular);
  }
}

TEST(SvgFile, PartsOfChartsAndTablesHaveNames) {
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  auto chart = std::make_unique<CGraphObject>();
  chart->m_rect = {0, 0, 200, 150};
  chart->chartKind = 0;
  chart->categoryCount = 2;
  chart->series[0].values[0] = chart->series[0].values[1] = 5;
  objects.push_back(std::move(chart));
  for (const TableShapeId style : {2, 4, 11, TableShape::kPlainTable})
    objects.push_back(std::make_unique<CTableObject>(style, 3, 3, Rect{0, 150, 200, 200}));
  const PageState page = StateOf(std::move(objects));
  const QByteArray file = SvgFileOf(page, {.width = kSide, .height = kSide}, page.Objects());
  const std::pair<size_t, std::vector<QString>> kNames[] = {
      {0, {"_1", "_2", "_3", "_H_0", "_V_0", "_V_5", "_0_1"}},
      {1, {"_1", "_RF_0", "_RF_1", "_R_0", "_R_1", "_Text_1_0"}},
      {2, {"_1", "_2"}},
      {3, {"_CF_0", "_CF_1", "_C_0", "_C_1"}},
      {4, {"_1", "_C_1", "_C_2", "_R_1", "_R_2"}}};
  for (const auto& [object, names] : kNames)
    for (const QString& name : names)
      EXPECT_EQ(file.count("id=\"" + (page.Objects()[object]->m_id + name).toUtf8() + '"'), 1)
          << object << name.toStdString();
}

TEST(SvgFile, KeepsColumnsAndJustifiedEdges) {
  auto text = std::make_unique<CTextObject>();
  text->m_text = "Soup\t3\r\nwords that fill a line and go on in the next";
  text->m_rect = {0, 0, 190, 110};
  text->m_alignment = ParagraphAlign::Justify;
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  objects.push_back(std::move(text));
  const PageState page = StateOf(std::move(objects));
  const QByteArray file = SvgFileOf(page, {.width = kSide, .height = kSide}, page.Objects());
  // The stop lies five ems behind the margin.
  EXPECT_TRUE(QString(file).contains(QRegularExpression("<tspan x=\"82.66[^>]*>3</tspan>")))
      << file.toStdString();
  // Many programs know no wider blanks.
  EXPECT_EQ(file.count("word-spacing"), 0);
  EXPECT_TRUE(QString(file).contains(QRegularExpression("<tspan x=\"[^>]*>that </tspan>")))
      << file.toStdString();
  const ReadDrawing back = ReadSvg(file);
  EXPECT_TRUE(std::ranges::any_of(back.objects, [](const auto& object) {
    const auto* frame = dynamic_cast<const CTextObject*>(object.get());
    return frame && frame->m_text.contains("words that fill");
  }));
}

TEST(SvgFile, WordsLinesAndDashesComeBack) {
  std::vector<std::unique_ptr<CDiagramObject>> objects;
  auto text = std::make_unique<CTextObject>();
  text->m_text = "Dear guests,\r\n\r\nsee you\r\non Friday";
  text->m_rect = {20, 20, 190, 110};
  text->m_alignment = ParagraphAlign::Centre;
  text->m_rotation = 10;
  objects.push_back(std::move(text));
  auto hairline = std::make_unique<CDrawObject>(ShapeIdentity(), Rect{10, 120, 180, 190});
  hairline->m_outlineWidth = 0.25f;
  hairline->m_dashStyle = 5;
  hairline->m_fillOn = false;
  objects.push_back(std::move(hairline));
  auto oldPrice = std::make_unique<CTextObject>();
  MarkupLook struck;
  struck.struck = struck.bold = true;
  oldPrice->SetMarkup(WriteMarkup({{"12.50", struck}}));
  oldPrice->m_rect = {20, 150, 190, 180};
  objects.push_back(std::move(oldPrice));
  const PageState page = StateOf(std::move(objects));
  const QByteArray file = SvgFileOf(page, {.width = kSide, .height = kSide}, page.Objects());
  EXPECT_TRUE(file.contains("stroke-width:0.25;"));
  ReadDrawing drawing = ReadSvg(file);
  ASSERT_EQ(drawing.objects.size(), 3u);
  const auto& back = static_cast<const CTextObject&>(*drawing.objects[0]);
  EXPECT_EQ(back.m_text, "Dear guests,\r\n\r\nsee you\r\non Friday");
  EXPECT_EQ(back.m_rotation, 10);
  EXPECT_EQ(drawing.objects[1]->m_dashStyle, 5);
  const QString price = static_cast<const CTextObject&>(*drawing.objects[2]).Markup();
  const std::vector<MarkupRun> words = ReadMarkup(price, FindBody(price));
  ASSERT_EQ(words.size(), 1u);
  EXPECT_EQ(words[0].text, "12.50");
  EXPECT_TRUE(words[0].look == struck);
  EXPECT_LT(Difference(Paint(StateOf(std::move(drawing.objects))), Paint(page)), 2.5);
}

TEST(ImportDrawing, LayersTakeFreeOnes) {
  Page page;
  {
    EditStep step(page);
    step.Properties().layers[1] = {.name = "walls", .inUse = true};
    step.Properties().layers[2] = {.name = "Secret", .inUse = true, .visible = false};
    step.Commit();
  }
  ReadDrawing drawing{.layers = {"", "WALLS", "Secret", "Doors"}};
  for (int i = 0; i < 4; ++i) {
    drawing.objects.push_back(std::make_unique<CDrawObject>(ShapeIdentity(), Rect{0, 0, 9, 9}));
    drawing.objects.back()->m_layerIndex = i;
  }
  const ImportedDrawing result = AddDrawing(page, std::move(drawing));
  std::vector<int> layers;
  for (const ObjectPtr& object : page.State().Objects()) layers.push_back(object->m_layerIndex);
  EXPECT_EQ(layers, (std::vector{0, 1, 0, 3}));
  EXPECT_EQ(page.Properties().layers[3].name, "Doors");
  EXPECT_EQ(page.Properties().layers[1].name, "walls");
  EXPECT_TRUE(result.summary.contains("Secret")) << result.summary.toStdString();
  page.Undo();
  EXPECT_FALSE(page.Properties().layers[3].inUse);
}

TEST(SvgReader, UnpacksDrawings) {
  const QTemporaryDir folder;
  QFile file(folder.filePath("icon.svgz"));
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  // A rectangle of 20 × 10.
  file.write(QByteArray::fromHex(
      "1f8b080000000000020315ca3b0e80200c00d0ab74eb462b6e06b88c124ae22fd0588fafbcf985fe14788ffdec1145f5"
      "5e88ccccd9ecae56c83333fd0353687955b0baa944f48c20b916d1881323a53052fa00cc4adb3c4c000000"));
  file.close();
  const ReadDrawing drawing = ReadDrawingFile(file.fileName(), {800, 1100});
  ASSERT_EQ(drawing.objects.size(), 1u) << drawing.error.toStdString();
  EXPECT_EQ(drawing.objects[0]->m_rect.Width(), 20);
}

TEST(SvgReader, ImportIsOneStep) {
  QTemporaryDir folder;
  const QString path = folder.filePath("a.svg");
  QFile file(path);
  ASSERT_TRUE(file.open(QIODevice::WriteOnly));
  file.write(Drawing("<rect width='9' height='9'/><rect x='20' width='9' height='9'/>"));
  file.close();
  Page page;
  EXPECT_EQ(ImportDrawing(page, {}, path).summary, "2 objects imported.");
  EXPECT_EQ(page.Selected().ids.size(), 2);
  std::vector<ObjectPtr> objects = page.State().Objects();
  EXPECT_TRUE(objects[0]->IsGrouped());
  EXPECT_EQ(objects[0]->m_groupName, objects[1]->m_groupName);
  // The next one doesn't hide it.
  ImportDrawing(page, {}, path);
  objects = page.State().Objects();
  EXPECT_FALSE(objects[2]->m_rect.Intersects(objects[0]->m_rect));
  page.Undo();
  page.Undo();
  EXPECT_TRUE(page.State().Objects().empty());
  EXPECT_FALSE(page.CanUndo());
  EXPECT_NE(ImportDrawing(page, {}, folder.filePath("missing.svg")).error, QString());
  EXPECT_FALSE(page.CanUndo());
}

// Parts thinner than a unit, whose frames are lines, and edges between whole units.
TEST(SvgReader, IconsLookTheSameWhenTheyAreLarger) {
  const QByteArray icon = Drawing(
      "<path d='M3 2h14l4 4v16H3z' fill='#eceff1'/><path d='M17 2v4h4z' fill='#90a4ae'/>"
      "<path d='M6 8.1h12v.8H6zM6 10.6h12v.8H6zM6 13.1h12v.8H6z' fill='#455a64'/>"
      "<path d='M5 18.3h14v.6H5z' fill='#d32f2f'/><path d='M4.2 4h.4v16h-.4z' fill='#1976d2'/>",
      "width='24' height='24' viewBox='0 0 24 24'");
  constexpr int kGrowth = 8;
  std::vector<std::unique_ptr<CDiagramObject>> objects = ReadSvg(icon).objects;
  ASSERT_EQ(objects.size(), 5u);
  Page page;
  EditStep step(page);
  for (auto& object : objects) {
    object->Group() = {true, "icon"};
    step.Add(std::move(object));
  }
  step.Commit();
  const Rect frame = PlaceOf(page.State().Objects()).frame;
  const auto resize = [&](int growth) {
    const Rect now = PlaceOf(page.State().Objects()).frame;
    EditStep pull(page);
    ResizeObjects(pull, page.State().Objects(),
                  {now.left, now.top, now.left + growth * frame.Width(), now.top + growth * frame.Height()});
    pull.Commit();
  };
  const auto outlines = [&] {
    std::vector<RectF> boxes;
    for (const ObjectPtr& object : page.State().Objects()) boxes.push_back(object->BoundsIn({}));
    return boxes;
  };
  const std::vector<RectF> before = outlines();
  const auto expectGrown = [&](float growth) {
    const std::vector<RectF> now = outlines();
    for (size_t i = 0; i < now.size(); ++i) {
      SCOPED_TRACE(i);
      EXPECT_NEAR(now[i].x - now[0].x, growth * (before[i].x - before[0].x), 0.01);
      EXPECT_NEAR(now[i].y - now[0].y, growth * (before[i].y - before[0].y), 0.01);
      EXPECT_NEAR(now[i].width, growth * before[i].width, 0.01);
      EXPECT_NEAR(now[i].height, growth * before[i].height, 0.01);
    }
  };
  resize(kGrowth);
  expectGrown(kGrowth);
  resize(1);
  expectGrown(1);
}
