#include <benchmark/benchmark.h>

#include <QApplication>
#include <QKeyEvent>

#include "app/MainFrame.h"
#include "document/EditStep.h"
#include "objects/text/Markup.h"
#include "objects/text/TextObject.h"
#include "view/InplaceEditor.h"
#include "view/tools/TextTool.h"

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

// 10,000 letters, among them 200 words of a look of their own: larger, bold or coloured.
std::unique_ptr<CTextObject> FrameOfManyLooks() {
  constexpr int kWords = 200, kLettersBetween = 45;
  const QString text = LongText().repeated(3);
  std::vector<MarkupRun> runs;
  for (int i = 0; i < kWords; ++i) {
    MarkupLook look;
    if (i % 3 == 0) look.size = 1.5f;
    if (i % 3 == 1) look.bold = true;
    if (i % 3 == 2) look.color = QStringLiteral("#c00000");
    runs.push_back({text.mid(i * kLettersBetween, kLettersBetween), {}});
    runs.push_back({QStringLiteral("word%1 ").arg(i), look});
  }
  std::unique_ptr<CTextObject> frame = LongFrame(ParagraphAlign::Left);
  frame->SetMarkup(WriteMarkup(runs));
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

// A letter in the middle of a long text, from the key to the finished frame: at most 16 ms.
static void TypeIn(benchmark::State& state, std::unique_ptr<CTextObject> frame) {
  CMainFrame window;
  window.resize(1400, 1000);
  window.show();
  EditStep step(window.ActivePage());
  const ObjectId id = step.Add(std::move(frame)).m_id;
  step.Commit();
  EditText(window.View(), id, {});
  auto* editor = window.View().findChild<CInplaceEditor*>();
  QTextCursor cursor = editor->textCursor();
  cursor.setPosition(1000);
  editor->setTextCursor(cursor);
  for (auto _ : state) {
    for (const int key : {int(Qt::Key_A), int(Qt::Key_Backspace)}) {
      QKeyEvent event(QEvent::KeyPress, key, {}, key == Qt::Key_A ? "a" : "\b");
      QCoreApplication::sendEvent(editor, &event);
      editor->viewport()->repaint();
      QCoreApplication::processEvents();
    }
  }
  CInplaceEditor::CommitCurrent();
  window.Document().SetModified(false);
}
static void TypeInLongText(benchmark::State& state) { TypeIn(state, LongFrame(ParagraphAlign::Left)); }
static void TypeAmongManyLooks(benchmark::State& state) { TypeIn(state, FrameOfManyLooks()); }
BENCHMARK(TypeInLongText)->Unit(benchmark::kMillisecond);
BENCHMARK(TypeAmongManyLooks)->Unit(benchmark::kMillisecond);
