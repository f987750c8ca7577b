#include "Sheet.h"
#include "document/PagePainter.h"
#include "objects/text/TextObject.h"

namespace {

const QString kStory = QStringLiteral(
    "Fresh bread every morning, baked in our own kitchen from flour that comes from the mill next door.\r\n"
    "Come early: the first loaves are sold before the sun is up, and nobody wants to go home without one.\r\n"
    "Wholemeal, rye and spelt, with seeds or without, plain or filled.");

SheetCell Frame(const QString& label, const std::function<void(CTextObject&)>& change,
                const QString& text = kStory) {
  return {label, [=](Canvas& canvas, const RectF& box) {
            CTextObject frame;
            frame.m_text = text;
            frame.m_fontSize = 11;
            frame.m_rect = Truncate(box.Inflated(-4, -4));
            canvas.Fill(ToFloat(frame.m_rect), SolidBrush{0xFFF2EEDD});
            change(frame);
            frame.CorrectValues();
            frame.Draw(canvas, PageState());
          }};
}

std::function<void(CTextObject&)> Aligned(ParagraphAlign alignment) {
  return [=](CTextObject& frame) { frame.m_alignment = alignment; };
}

std::function<void(CTextObject&)> Listed(ListKind kind, int style) {
  return [=](CTextObject& frame) {
    frame.m_listOn = true;
    frame.m_listKind = kind;
    frame.m_listStyle = style;
  };
}

SheetCell Cap(int lines, const QString& text = kStory) {
  return Frame(
      QStringLiteral("drop cap %1").arg(lines),
      [=](CTextObject& frame) {
        frame.m_dropCapLines = lines;
        frame.m_dropCapColor = 0x0000C0;
      },
      text);
}

SheetCell Wrapped(const char* label, PictureWrapMode mode, const Rect& picture, int capLines = 0,
                  float paragraphSpacing = 0) {
  SheetCell cell = Frame(label, {});
  cell.paint = [=](Canvas& canvas, const RectF& box) {
    const SheetCell text = Frame(label, [=](CTextObject& frame) {
      frame.m_pictures = {{mode, picture.MovedBy(frame.m_rect.left, frame.m_rect.top)}};
      frame.m_dropCapLines = capLines;
      frame.m_paragraphSpacing = paragraphSpacing;
    });
    text.paint(canvas, box);
    canvas.Fill(ToFloat(picture).MovedBy(box.x + 4, box.y + 4), SolidBrush{0x8040A060});
  };
  return cell;
}

SheetCell OnArc(const char* label, ArcKind kind, const QString& text = QStringLiteral("Letters on an arc")) {
  return Frame(
      label,
      [=](CTextObject& frame) {
        frame.m_textMode = TextMode::ArcText;
        frame.m_arcKind = kind;
        frame.m_rect.right = frame.m_rect.left + frame.m_rect.Height();
      },
      text);
}

const SheetEntry frames("frames", [] {
  const QString html = QStringLiteral(
      "<HTML><BODY><P>Some <STRONG>bold</STRONG>, some <EM>slanted</EM> and <U>underlined</U> text with "
      "x<SUP>2</SUP> and H<SUB>2</SUB>O,</P>\r\n<P><FONT color=#c00000 face=\"Times New Roman\">red &amp; in "
      "another face</FONT>, and <A href=\"http://example.org\">a link</A> &copy; &#8364;</P></BODY></HTML>");
  return Sheet{
      {{Frame("left", {Aligned(ParagraphAlign::Left)}), Frame("centre", Aligned(ParagraphAlign::Centre)),
        Frame("right", Aligned(ParagraphAlign::Right)), Frame("justify", Aligned(ParagraphAlign::Justify)),
        Frame("hyphenated justify", Aligned(ParagraphAlign::HyphenatedJustify))},
       {Frame("hyphenated", [](CTextObject& frame) { frame.m_hyphenation = true; }),
        Frame("numbers", Listed(ListKind::Numbers, 1)), Frame("letters", Listed(ListKind::Numbers, 4)),
        Frame("ticks", Listed(ListKind::Signs, 8)), Frame("greater", Listed(ListKind::Signs, 16))},
       {Cap(1), Cap(2), Cap(3), Cap(4), Cap(2, "W" + kStory)},
       {Wrapped("upper left", PictureWrapMode::UpperLeft, {0, 0, 60, 50}),
        Wrapped("centre", PictureWrapMode::Centre, {60, 25, 120, 60}),
        Wrapped("middle right", PictureWrapMode::MiddleRight, {110, 25, 180, 70}),
        Wrapped("middle left", PictureWrapMode::MiddleLeft, {0, 25, 60, 70}),
        Frame(
            "vertical", [](CTextObject& frame) { frame.m_vertical = true; },
            "Down the page\r\n" + QString::fromUtf8("日本 text 語の文章"))},
       {OnArc("arc", ArcKind::ArcClockwise), OnArc("half circle", ArcKind::HalfCircleClockwise),
        OnArc("half circle, other way", ArcKind::HalfCircleAnticlockwise),
        OnArc("circle", ArcKind::CircleClockwise, "Once round the whole circle and back again * "),
        Frame(
            "marked up", [](CTextObject& frame) { frame.m_textMode = TextMode::Html; }, html)},
       {Frame("underlined justify",
              [](CTextObject& frame) {
                frame.m_alignment = ParagraphAlign::Justify;
                frame.m_underline = true;
              }),
        Frame("spacing",
              [](CTextObject& frame) {
                frame.m_lineSpacing = 1.5f;
                frame.m_firstLineIndentOn = true;
              }),
        Frame(
            "shadow",
            [](CTextObject& frame) {
              frame.m_effectKind = EffectKind::FlatShadow;
              frame.m_effectOffsetX = frame.m_effectOffsetY = 2;
              frame.m_fontSize = 18;
            },
            "A shadow behind two lines"),
        Frame(
            "turned, bordered",
            [](CTextObject& frame) {
              frame.m_rotation = -10;
              frame.m_frameBorder = true;
            },
            "Turned about the lower left corner"),
        Frame("long words", {[](CTextObject&) {}},
              "Donaudampfschifffahrtsgesellschaftskapitaen \r\n\r\nafter an empty line")},
       {Wrapped("picture at a letter's place", PictureWrapMode::MiddleLeft, {0, 5, 50, 40}, 2),
        Wrapped("picture beside a letter", PictureWrapMode::MiddleLeft, {45, 5, 85, 40}, 2),
        Wrapped("picture above a letter", PictureWrapMode::Centre, {30, 0, 150, 30}, 1),
        Wrapped("picture among spread lines", PictureWrapMode::MiddleRight, {110, 40, 180, 75}, 0, 0.5f),
        Frame(
            "marked-up columns", [](CTextObject& frame) { frame.m_textMode = TextMode::Html; },
            "<HTML><BODY><STRONG>Soup</STRONG>\t4.50\r\n<STRONG>Fish</STRONG> (fresh)\t12.00\r\n\r\n"
            "<EM>  and tea</EM>\t2.00</BODY></HTML>")}},
      190,
      140};
});

}  // namespace
