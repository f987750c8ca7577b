#include <QScrollBar>

#include "ViewFixture.h"
#include "objects/text/TextObject.h"

namespace {

QImage Shown(CKaliqView& view) {
  view.ActivePage().SelectNone();
  view.WaitForPicture();
  return view.viewport()->grab().toImage().convertToFormat(QImage::Format_RGB32);
}

// The largest difference of any colour component; 256 for pictures of different sizes.
int Difference(const QImage& a, const QImage& b) {
  if (a.size() != b.size()) return 256;
  int largest = 0;
  for (int y = 0; y < a.height(); ++y) {
    const uchar *left = a.constScanLine(y), *right = b.constScanLine(y);
    for (int i = 0; i < a.width() * 4; ++i) largest = std::max(largest, std::abs(left[i] - right[i]));
  }
  return largest;
}

}  // namespace

class PictureTest : public ViewTest {
protected:
  PictureTest() { QApplication::processEvents(); }  // panes find their places

  // What another window shows that has never seen anything but this.
  QImage Fresh() {
    CMainFrame other;
    other.resize(frame.size());
    other.show();
    QApplication::processEvents();
    other.Document().SetContents(frame.Document().Contents());
    other.View().SetZoom(View().Zoom());
    other.View().horizontalScrollBar()->setValue(View().horizontalScrollBar()->value());
    other.View().verticalScrollBar()->setValue(View().verticalScrollBar()->value());
    return Shown(other.View());
  }
};

TEST_F(PictureTest, ShowsTheSheetAndItsShadow) {
  EXPECT_EQ(ColorAt({100, 100}), QColor(255, 255, 255));
  // All of the page is paper; edge and shadow lie outside.
  EXPECT_EQ(ColorAt({0, 100}), QColor(255, 255, 255));
  EXPECT_EQ(ColorAt({799, 100}), QColor(255, 255, 255));
  EXPECT_LT(ColorAt({800, 100}).lightness(), 5);
  EXPECT_EQ(ColorAt({803, 100}), QColor(0xA8, 0xA8, 0xA8));
}

TEST_F(PictureTest, IsTheSameHoweverItCameAbout) {
  AddShape({100, 100, 500, 400}, 0x00FF00);
  const ObjectId moved = AddShape({150, 150, 250, 250}, 0x0000FF);
  AddShape({200, 120, 300, 300}, 0xFF0000);
  EXPECT_LE(Difference(Shown(View()), Fresh()), 2);

  // The event loop runs in between, so that some frames of the drag are painted and some are not.
  ActivePage().Select(moved);
  Press({160, 160});
  for (int x = 160; x < 400; x += 20) {
    MoveTo({float(x), 160});
    QTest::qWait(1);
  }
  Release({400, 160});
  EXPECT_EQ(RectOf(moved).left, 390);
  EXPECT_LE(Difference(Shown(View()), Fresh()), 2);

  ActivePage().Undo();
  View().SetZoom(3);
  EXPECT_LE(Difference(Shown(View()), Fresh()), 2);
  for (int i = 0; i < 5; ++i) View().verticalScrollBar()->triggerAction(QScrollBar::SliderPageStepAdd);
  for (int i = 0; i < 40; ++i) View().verticalScrollBar()->triggerAction(QScrollBar::SliderSingleStepSub);
  EXPECT_LE(Difference(Shown(View()), Fresh()), 2);
  ActivePage().Redo();
  View().SetZoom(0.5);
  EXPECT_LE(Difference(Shown(View()), Fresh()), 2);
}

// What lies above the moved objects was painted for itself meanwhile.
TEST_F(PictureTest, LettersStayWhatTheyAreAboveWhatIsMoved) {
  const ObjectId moved = AddShape({150, 150, 250, 250}, 0xFFD0A0);
  EditStep step(ActivePage());
  auto text = std::make_unique<CTextObject>();
  text->m_rect = {100, 130, 500, 330};
  text->m_text = QStringLiteral("Letters that lie above it stay as they are, wherever it goes.");
  text->m_faceName = QStringLiteral("C059");
  step.Add(std::move(text));
  step.Commit();
  EXPECT_EQ(Difference(Shown(View()), Fresh()), 0);
  const auto drag = [&](PointF from, int way) {
    ActivePage().Select(moved);
    Press(from);
    for (int x = 0; x <= way; x += 20) {
      MoveTo(from + PointF{float(x), 0});
      QTest::qWait(5);
    }
  };
  drag({160, 240}, 200);
  Release({360, 240});
  EXPECT_EQ(RectOf(moved).left, 350);
  EXPECT_EQ(Difference(Shown(View()), Fresh()), 0);
  drag({360, 240}, 100);
  QTest::keyClick(&View(), Qt::Key_Escape);
  Release({460, 240});
  EXPECT_EQ(RectOf(moved).left, 350);
  EXPECT_EQ(Difference(Shown(View()), Fresh()), 0) << "given up";
  drag({360, 240}, 100);
  MoveTo({360, 240});
  QTest::qWait(5);
  Release({360, 240});
  EXPECT_EQ(Difference(Shown(View()), Fresh()), 0) << "back in its place";
}

// Grabbed before any thread has painted, the window shows the sheet or the former picture, never noise.
TEST_F(PictureTest, HasNoGarbageWhileItIsPainted) {
  AddShape({100, 100, 300, 300}, 0x0000FF);
  View().WaitForPicture();
  View().SetZoom(2);
  const QImage scaled = View().viewport()->grab().toImage();
  EXPECT_EQ(scaled.pixelColor(PixelAt({200, 200})), QColor(255, 0, 0));
  EXPECT_EQ(scaled.pixelColor(PixelAt({350, 200})), QColor(255, 255, 255));
}

// On scaled screens the view's corner may lie between two pixels.
TEST_F(PictureTest, HasNoGapsBetweenItsTiles) {
  AddShape({0, 0, 800, 1100}, 0x0000FF);
  ActivePage().SelectNone();
  View().SetZoom(4);
  View().setFrameStyle(QFrame::Box);
  const double ratio = View().devicePixelRatioF();
  for (int edge = 0; edge < 4; ++edge) {
    View().setLineWidth(edge);
    View().verticalScrollBar()->setValue(View().verticalScrollBar()->maximum() / 2 + edge);
    QApplication::processEvents();
    View().WaitForPicture();
    const QImage window = frame.grab().toImage();
    const QWidget& viewport = *View().viewport();
    const QRectF area(QPointF(viewport.mapTo(&frame, QPoint())) * ratio, QSizeF(viewport.size()) * ratio);
    const QRect inside = area.toAlignedRect().adjusted(1, 1, -1, -1);
    int others = 0;
    for (int y = inside.top(); y <= inside.bottom(); ++y)
      for (int x = inside.left(); x <= inside.right(); ++x)
        others += window.pixelColor(x, y) != QColor(255, 0, 0);
    EXPECT_EQ(others, 0) << edge;
  }
}
