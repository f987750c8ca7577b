#include <benchmark/benchmark.h>

#include <QApplication>
#include <QKeyEvent>

#include "app/MainFrame.h"
#include "document/EditStep.h"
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
static void TypeInLongText(benchmark::State& state) {
  CMainFrame window;
  window.resize(1400, 1000);
  window.show();
  EditStep step(window.ActivePage());
  const ObjectId id = step.Add(LongFrame(ParagraphAlign::Left)).m_id;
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
BENCHMARK(TypeInLongText)->Unit(benchmark::kMillisecond);
