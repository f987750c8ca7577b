#include "Sheet.h"

namespace {

constexpr SolidBrush kInk{0xFF203050};

SheetCell InBox(const QString& label, const QString& text, TextFormat format, Font font = {"Arial", 12}) {
  return {label, [=](Canvas& canvas, const RectF& box) {
            canvas.Fill(box, SolidBrush{0xFFF2EEDD});
            canvas.DrawText(text, font, box, kInk, format);
          }};
}

SheetCell Sized(float size, const Brush& brush) {
  return {QString::number(size), [=](Canvas& canvas, const RectF& box) {
            canvas.DrawText("Hamburg", {"Times New Roman", size}, {box.x, box.y, 0, 0}, brush);
          }};
}

// Sixteen signs a line, as the character map shows them.
SheetCell Signs(const char* face) {
  return {face, [=](Canvas& canvas, const RectF& box) {
            for (int row = 0; row < 14; ++row)
              for (int column = 0; column < 16; ++column)
                canvas.DrawText(QChar(0x20 + row * 16 + column), {face, 9},
                                {box.x + column * 13, box.y + row * 11, 13, 11}, kInk,
                                {TextAlign::Centre, TextAlign::Centre});
          }};
}

const SheetEntry text("text", [] {
  const QString words = "Words that go on in the next line";
  const auto near = TextAlign::Near, centre = TextAlign::Centre, far = TextAlign::Far;
  const LinearGradientBrush gradient({0, 0, 100, 0}, 0, {{0, 0xFFD02020}, {1, 0xFF2020D0}});
  return Sheet{{{InBox("near", words, {near, near}), InBox("centre", words, {centre, centre}),
                 InBox("far", words, {far, far}), InBox("no wrap", words, {near, centre, false})},
                {InBox("bold italic", words, {}, {"Arial", 12, true, true}),
                 InBox("underline", words, {}, {"Arial", 12, false, false, true}),
                 InBox("strike-out", words, {}, {"Courier New", 12, false, false, false, true}),
                 InBox("too long", words + words + words + words, {})},
                {Sized(6, kInk), Sized(11.5f, kInk), Sized(24, kInk), Sized(24, gradient)}}};
});

const SheetEntry signs("signs", [] {
  return Sheet{{{Signs("Symbol"), Signs("Webdings")},
                {Signs("Wingdings"), Signs("Wingdings 2")},
                {Signs("Wingdings 3"),
                 {"bullets",
                  [](Canvas& canvas, const RectF& box) {
                    const QString bullets =
                        QString::fromUtf16(u"\x6E\x6C\x75\x71\x76\xB2\xD8\xFC\x46\xAB\x4A\x9F\x72\x74");
                    canvas.DrawText(bullets, {"Wingdings", 14}, box, kInk);
                    canvas.DrawText("->", {"Symbol", 14, true}, {box.x, box.y + 40, 0, 0}, kInk);
                  }}}},
               210,
               156};
});

}  // namespace
