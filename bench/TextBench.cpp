#include <benchmark/benchmark.h>

#include "document/PageState.h"
#include "objects/text/TextObject.h"

namespace {

// 4,000 characters of words that don't repeat often.
QString LongText() {
  QString text;
  unsigned seed = 1;
  while (text.size() < 3990) {
    seed = seed * 1103515245 + 12345;
    const int letters = 2 + seed / 65536 % 9;
    for (int i = 0; i < letters; ++i) text += QChar('a' + (seed >> (i + 3)) % 26);
    text += seed / 65536 % 60 == 0 ? QStringLiteral(".\r\n") : QStringLiteral(" ");
  }
  return text;
}

std::unique_ptr<CTextObject> LongFrame(ParagraphAlign alignment) {
  auto frame = std::make_unique<CTextObject>();
  frame->m_rect = {0, 0, 500, 800};
  frame->m_text = LongText();
  frame->m_alignment = alignment;
  return frame;
}

}  // namespace

// At most 2 ms.
template <ParagraphAlign alignment>
static void LayOutFrame(benchmark::State& state) {
  const auto frame = LongFrame(alignment);
  const PageState page;
  for (auto _ : state) benchmark::DoNotOptimize(frame->PaintedExtent(page));
}
BENCHMARK(LayOutFrame<ParagraphAlign::Left>)->Unit(benchmark::kMillisecond);
BENCHMARK(LayOutFrame<ParagraphAlign::HyphenatedJustify>)->Unit(benchmark::kMillisecond);

// With words and a size that were never measured before.
static void LayOutNewText(benchmark::State& state) {
  const auto frame = LongFrame(ParagraphAlign::Left);
  const PageState page;
  int number = 0;
  for (auto _ : state) {
    state.PauseTiming();
    for (QChar& letter : frame->m_text)
      if (letter.isLetter()) letter = QChar('a' + (letter.unicode() * 7 + ++number) % 26);
    state.ResumeTiming();
    benchmark::DoNotOptimize(frame->PaintedExtent(page));
  }
}
BENCHMARK(LayOutNewText)->Unit(benchmark::kMillisecond);

static void PaintFrame(benchmark::State& state) {
  const auto frame = LongFrame(ParagraphAlign::Left);
  frame->SettleOnPage();
  const PageState page;
  QImage image(500, 800, QImage::Format_ARGB32_Premultiplied);
  for (auto _ : state) {
    image.fill(Qt::white);
    QPainter painter(&image);
    Canvas canvas(painter);
    frame->Render(canvas, page);
  }
}
BENCHMARK(PaintFrame)->Unit(benchmark::kMillisecond);
