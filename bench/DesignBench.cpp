/*
 * Compares painting a page of a hundred tables through PaintObjects with a plain QPainter that
 * draws the same paths and words. For the second, the page is painted once on a StepDevice, whose
 * engine notes each path, and which itself notes each run of words, as a Step with its own
 * transform, pen and brush or font. The timed loop then replays these steps in their order on a
 * Sheet like the first one's.
 */
#include <benchmark/benchmark.h>

#include <QImage>

#include "document/PagePainter.h"
#include "objects/table/TableObject.h"
#include "platform/RecordingPaint.h"

// A page of ready-made designs, and what a painter takes for its areas, lines and words alone.

namespace {

constexpr int kCount = 100, kInRow = 10, kPitchX = 310, kPitchY = 210;

PageState DesignPage() {
  constexpr const char* kWords[] = {"Plan", "Build", "Test", "Ship", "Learn", "Rest"};
  std::vector<ObjectPtr> objects;
  for (int i = 0; i < kCount; ++i) {
    constexpr int kFirst = 701, kDiagrams = 31, kFirstCard = 751, kAll = 49;
    // The 49 designs come in turn and start again at object 49. Object 35 gets design 755, since
    // 751 + 35 - 31 = 755, and stands at (1550, 630).
    const int kind = i % kAll, left = i % kInRow * kPitchX, top = i / kInRow * kPitchY;
    auto table =
        std::make_unique<CTableObject>(kind < kDiagrams ? kFirst + kind : kFirstCard + kind - kDiagrams, 1, 1,
                                       Rect{left, top, left + 100, top + 100});
    table->SetDefaultSize();
    size_t next = 0;
    for (const ObjectText& text : table->Texts())
      table->SetTextOf(TablePart::From(text.id), QString::fromLatin1(kWords[next++ % std::size(kWords)]));
    table->SettleOnPage();
    objects.push_back(std::move(table));
  }
  return PageState(PageProperties(), std::move(objects));
}

struct Step {
  QTransform toPage;
  QPainterPath path;
  QBrush brush;
  QPen pen;
  QString words;
  QFont font;
};

class StepEngine final : public RecordingEngine {
public:
  std::vector<Step> steps;

  void drawPath(const QPainterPath& path) override {
    if (path.isEmpty()) return;
    // Here path and gradient are both put in page coordinates, so the step keeps an identity
    // transform. Otherwise the path stays as it came, with its transform beside it.
    if (m_brush.style() == Qt::TexturePattern)
      steps.push_back({{}, m_toPage.map(path), Gradient(path), Qt::NoPen, {}, {}});
    else
      steps.push_back({m_toPage, path, m_brush, m_pen, {}, {}});
  }
  void drawImage(const QRectF&, const QImage&, const QRectF&, Qt::ImageConversionFlags) override {}

protected:
  void ClipChanged() override {}

private:
  // Circles that are lighter in their middle come as pictures of that.
  QBrush Gradient(const QPainterPath& path) const {
    const QImage picture = m_brush.textureImage();
    // The brush's transform leads from picture to path, so its inverse finds the pixel that
    // belongs to a point of the path.
    const QTransform toPicture = m_brush.transform().inverted();
    const QRectF box = path.boundingRect(), onPage = m_toPage.mapRect(box);
    const auto colour = [&](QPointF at) { return picture.pixelColor(toPicture.map(at).toPoint()); };
    QRadialGradient gradient(onPage.center(), onPage.width() / 2);
    gradient.setColorAt(0, colour(box.center()));
    // The outer colour is read 3 units inside the left edge, to stay clear of the rim.
    gradient.setColorAt(1, colour({box.left() + 3, box.center().y()}));
    return gradient;
  }
};

class StepDevice final : public RecordingDevice {
public:
  QPaintEngine* paintEngine() const override { return &engine; }
  bool TakeWords(const PaintedWords& words) override {
    // A painter draws words in the colour of its pen, so the colour goes there. The transform
    // carries the place, which is why Paint draws the words at the origin.
    engine.steps.push_back({words.toDevice, {}, {}, ToQColor(words.color), words.text, ToQFont(words.font)});
    return true;
  }

  // Mutable because paintEngine() is const in Qt but has to return a pointer through which the
  // engine can be changed.
  mutable StepEngine engine;
};

void Paint(QPainter& painter, const Step& step) {
  painter.setTransform(step.toPage);
  painter.setPen(step.pen);
  // Empty words mark a step that holds a path.
  if (step.words.isEmpty()) {
    painter.setBrush(step.brush);
    painter.drawPath(step.path);
  } else {
    painter.setFont(step.font);
    painter.drawText(QPointF(), step.words);
  }
}

struct Sheet {
  // The picture has to stand before the painter: it is made first and destroyed last, as a painter
  // must not outlive what it paints on.
  QImage picture{kInRow * kPitchX, kCount / kInRow* kPitchY, QImage::Format_ARGB32_Premultiplied};
  QPainter painter{&picture};

  Sheet() {
    painter.fillRect(picture.rect(), Qt::white);
    painter.setRenderHint(QPainter::Antialiasing);
  }
};

}  // namespace

// At most 1.2 times what follows.
static void PaintHundredDesigns(benchmark::State& state) {
  const PageState page = DesignPage();
  Sheet sheet;
  Canvas canvas(sheet.painter);
  for (auto _ : state) PaintObjects(canvas, page);
}
BENCHMARK(PaintHundredDesigns)->Unit(benchmark::kMillisecond);

static void PaintTheSameWithAPainter(benchmark::State& state) {
  StepDevice device;
  {
    // The inner block ends the painter before the steps are read, and keeps the recording out of
    // the timing.
    QPainter painter(&device);
    Canvas canvas(painter);
    PaintObjects(canvas, DesignPage());
  }
  Sheet sheet;
  for (auto _ : state)
    for (const Step& step : device.engine.steps) Paint(sheet.painter, step);
  // With SHEET set to a file name, the replayed page is saved there, to be compared by eye.
  if (const QByteArray file = qgetenv("SHEET"); !file.isEmpty()) sheet.picture.save(file);
}
BENCHMARK(PaintTheSameWithAPainter)->Unit(benchmark::kMillisecond);
