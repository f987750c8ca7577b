#include <QAbstractButton>
#include <QDialog>
#include <QLineEdit>
#include <QMessageBox>
#include <QPrintPreviewWidget>
#include <QPrinter>
#include <QProcess>
#include <QTemporaryDir>
#include <QTimer>

#include "SameDocument.h"
#include "ViewFixture.h"
#include "document/editing/GroupEditing.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "ui/ModalDialog.h"
#include "view/Printing.h"
#include "view/StatusTexts.h"
#include "view/TabbedViewView.h"

class PagesTest : public ViewTest {
protected:
  QStringList Tabs() {
    QStringList names;
    for (int i = 0; i < m_tabs.count(); ++i) names << m_tabs.tabText(i);
    return names;
  }

  // In the options.
  Measure ChooseMeasure(const char* unit, const char* scale) {
    InDialogThenOk([=](QDialog& dialog) {
      for (const auto& [id, text] : {std::pair(1973, unit), {1982, scale}}) {
        auto& list = Find<QComboBox>(dialog, id);
        if (list.currentText() != text) Choose(list, list.findText(text));
      }
    });
    frame.RunCommand(CommandId::Options);
    return ActivePage().Properties().LengthMeasure();
  }

  CTabbedViewView m_tabs{frame};
};

TEST_F(PagesTest, AreTabsThatComeGoAndChangeTheirName) {
  const ObjectId onFirst = AddShape({100, 100, 200, 200});
  frame.RunCommand(CommandId::AddPage);
  EXPECT_EQ(Tabs(), QStringList({"Page 1", "new page"}));
  EXPECT_EQ(m_tabs.currentIndex(), 1);
  EXPECT_TRUE(View().ActivePage().State().Objects().empty());

  m_tabs.setCurrentIndex(0);
  EXPECT_TRUE(View().ActivePage().Find(onFirst));
  frame.RunCommand(CommandId::InsertPageBefore);
  EXPECT_EQ(Tabs(), QStringList({"new page", "Page 1", "new page"}));

  QTimer::singleShot(0, [] {
    auto* dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget());
    dialog->findChild<QLineEdit*>("1133")->selectAll();
    QTest::keyClicks(dialog->findChild<QLineEdit*>("1133"), "Salt & Pepper");
    dialog->accept();
  });
  frame.RunCommand(CommandId::RenamePage);
  EXPECT_EQ(m_tabs.tabText(0), "Salt && Pepper");
  EXPECT_EQ(m_tabs.tabToolTip(0), "Salt & Pepper");
  ActivePage().Undo();
  EXPECT_EQ(m_tabs.tabText(0), "new page");

  frame.RunCommand(CommandId::DeletePage);
  EXPECT_EQ(Tabs(), QStringList({"Page 1", "new page"}));
  EXPECT_EQ(m_tabs.currentIndex(), 0);

  // Only a page with something on it is worth a question.
  for (const auto answer : {QMessageBox::No, QMessageBox::Yes}) {
    QTimer::singleShot(0, [answer] {
      qobject_cast<QMessageBox*>(QApplication::activeModalWidget())->button(answer)->click();
    });
    frame.RunCommand(CommandId::DeletePage);
    EXPECT_EQ(m_tabs.count(), answer == QMessageBox::No ? 2 : 1);
  }
  EXPECT_EQ(Tabs(), QStringList({"new page"}));

  const ObjectId onLast = AddShape({100, 100, 200, 200});
  frame.RunCommand(CommandId::DeletePage);
  EXPECT_EQ(Tabs(), QStringList({"new page"}));
  EXPECT_FALSE(ActivePage().Find(onLast));
  ActivePage().Undo();
  EXPECT_TRUE(ActivePage().Find(onLast));
}

// However many there are: no name is cut, and the strip stays where it was when one is clicked.
TEST_F(PagesTest, AreFoundAmongMany) {
  constexpr int kPages = 60;
  m_tabs.resize(800, m_tabs.sizeHint().height());
  m_tabs.show();
  for (int i = 1; i < kPages; ++i) frame.Document().InsertPage(i);
  frame.Document().EditPages(EditReach::Editable, [&, i = 0](Page&, EditStep& step) mutable {
    step.Properties().name = QString("Page %1").arg(++i);
  });
  EXPECT_EQ(m_tabs.tabText(36), "Page 37");
  EXPECT_GT(m_tabs.tabRect(36).width(), m_tabs.fontMetrics().horizontalAdvance("Page 37"));
  const int seen = m_tabs.tabAt({400, 5});
  ASSERT_GT(seen, 0);
  for (int click = 0; click < 2; ++click) {
    QTest::mouseClick(&m_tabs, Qt::LeftButton, {}, {400, 5});
    EXPECT_EQ(m_tabs.currentIndex(), seen);
    EXPECT_EQ(m_tabs.tabAt({400, 5}), seen);
  }
  EditStep step(ActivePage());
  step.Properties().name = QString(100, u'x');
  step.Commit();
  EXPECT_LT(m_tabs.tabRect(seen).width(), 220);
}

TEST_F(PagesTest, KeepTheirZoomAndPlace) {
  View().SetZoom(3);
  const QPointF corner = View().ToDevice({0, 0});
  frame.RunCommand(CommandId::AddPage);
  EXPECT_EQ(View().Zoom(), 1);
  m_tabs.setCurrentIndex(0);
  EXPECT_EQ(View().Zoom(), 3);
  EXPECT_EQ(View().ToDevice({0, 0}), corner);
}

TEST_F(PagesTest, PrintOnASheetEach) {
  frame.RunCommand(CommandId::AddPage);
  frame.RunCommand(CommandId::AddPage);
  const QTemporaryDir folder;
  QPrinter printer(QPrinter::HighResolution);
  printer.setOutputFileName(folder.filePath("pages.pdf"));
  PreparePrinter(frame.Document(), printer);
  Progress progress;
  ASSERT_TRUE(PrintPages(frame.Document().Contents(), printer, progress));
  QProcess info;
  info.start("pdfinfo", {printer.outputFileName()});
  ASSERT_TRUE(info.waitForFinished());
  EXPECT_TRUE(info.readAllStandardOutput().contains("Pages:           3"));

  printer.setCopyCount(2);
  ASSERT_TRUE(PrintPages(frame.Document().Contents(), printer, progress));
  info.start("pdfinfo", {printer.outputFileName()});
  ASSERT_TRUE(info.waitForFinished());
  EXPECT_TRUE(info.readAllStandardOutput().contains("Pages:           6"));
  printer.setCopyCount(1);

  // "Pages from 2 to 2".
  printer.setPrintRange(QPrinter::PageRange);
  printer.setFromTo(2, 2);
  ASSERT_TRUE(PrintPages(frame.Document().Contents(), printer, progress));
  info.start("pdfinfo", {printer.outputFileName()});
  ASSERT_TRUE(info.waitForFinished());
  EXPECT_TRUE(info.readAllStandardOutput().contains("Pages:           1"));

  printer.setOutputFileName(folder.filePath("no such folder/pages.pdf"));
  EXPECT_FALSE(PrintPages(frame.Document().Contents(), printer, progress));
}

TEST_F(PagesTest, PrintInTheMiddleOfLargerPaper) {
  frame.Document().SetSetup({.width = 192, .height = 96, .orientation = 1});
  // Hangs over the right edge.
  AddShape({96, 0, 300, 96});
  frame.RunCommand(CommandId::AddPage);
  AddShape({96, 0, 300, 96});
  const QTemporaryDir folder;
  QPrinter printer(QPrinter::HighResolution);
  printer.setOutputFileName(folder.filePath("a.pdf"));
  PreparePrinter(frame.Document(), printer);
  printer.setPageSize(QPageSize(QPageSize::A4));
  Progress progress;
  ASSERT_TRUE(PrintPages(frame.Document().Contents(), printer, progress));
  ASSERT_EQ(
      QProcess::execute("pdftoppm", {"-r", "96", "-png", printer.outputFileName(), folder.filePath("a")}), 0);
  for (const char* name : {"a-1.png", "a-2.png"}) {
    const QImage sheet(folder.filePath(name));
    const QPoint middle = sheet.rect().center();
    EXPECT_GT(sheet.width(), sheet.height());
    EXPECT_EQ(sheet.pixelColor(middle + QPoint(48, 40)), QColor(Qt::red)) << name;
    EXPECT_EQ(sheet.pixelColor(middle + QPoint(48, 56)), QColor(Qt::white)) << name;
    EXPECT_EQ(sheet.pixelColor(middle + QPoint(104, 0)), QColor(Qt::white)) << name;
  }
}

TEST_F(PagesTest, PreviewBeginsWithTheOneOnScreen) {
  frame.RunCommand(CommandId::AddPage);
  AddShape({0, 0, 800, 1100});
  InDialog([](QDialog& dialog) {
    auto* sheets = dialog.findChild<QPrintPreviewWidget*>();
    const auto isReady = [&] {
      return sheets->grab().toImage().pixelColor(sheets->rect().center()) == QColor(Qt::red);
    };
    EXPECT_TRUE(QTest::qWaitFor(isReady, 30'000));
    EXPECT_EQ(sheets->currentPage(), 2);
    dialog.reject();
  });
  frame.RunCommand(CommandId::PrintPreview);
}

TEST(Printing, SendsThePagesInTheOrderWanted) {
  const QPageRanges range = QPageRanges::fromString("2-3,5");
  EXPECT_EQ(PagesToPrint(3, {}, true, false), (std::vector{3, 2, 1}));
  EXPECT_EQ(PagesToPrint(5, range, false, false), (std::vector{2, 3, 5}));
  EXPECT_EQ(PagesToPrint(5, range, true, false), (std::vector{5, 3, 2}));
  // The printer takes the second, third and fifth that it gets.
  EXPECT_EQ(PagesToPrint(5, range, false, true), (std::vector{1, 2, 3, 4, 5}));
  EXPECT_EQ(PagesToPrint(5, range, true, true), (std::vector{1, 5, 3, 4, 2}));
  EXPECT_EQ(WithCopies({2, 3}, 2, true), (std::vector{2, 3, 2, 3}));
  EXPECT_EQ(WithCopies({2, 3}, 2, false), (std::vector{2, 2, 3, 3}));
}

// A plan keeps its measures: they are the document's, not the program's.
TEST_F(PagesTest, KeepTheirUnitAndScale) {
  EditStep step(ActivePage());
  step.Properties().measuringUnit = MeasuringUnit::Metre;
  step.Properties().drawingScale = 50;
  step.Commit();
  EXPECT_EQ(Measure::Current().Text(kUnitsPerInch), "1.270");
  const QByteArray file = WriteDocument(frame.Document().Contents());
  frame.Document().StartNew();
  EXPECT_EQ(Measure::Current().Text(kUnitsPerInch), "96");
  frame.Document().SetContents(ReadDocument(file).contents);
  EXPECT_EQ(Measure::Current().Text(kUnitsPerInch), "1.270");
  frame.RunCommand(CommandId::AddPage);
  EXPECT_EQ(Measure::Current().Text(kUnitsPerInch), "1.270");
}

// A site, and its garden house on the next page.
TEST_F(PagesTest, HaveScalesOfTheirOwn) {
  EditStep step(ActivePage());
  step.Add(std::make_unique<CConnector>(ConnectorKind::Length, std::array{Point{100, 100}, Point{500, 100}}));
  step.Commit();
  const auto painted = [&](int page) {
    return PaintedPage(frame.Document().PageAt(page).State(), {600, 200});
  };
  ChooseMeasure("meter", "500");
  const QImage site = painted(0);
  frame.RunCommand(CommandId::AddPage);
  EXPECT_EQ(ActivePage().Properties().drawingScale, 500);
  ChooseMeasure("centimeter", "50");
  ChooseMeasure("meter", "50");
  EXPECT_EQ(Measure::Current(), (Measure{MeasuringUnit::Metre, 50}));
  EXPECT_EQ(painted(0), site);
  m_tabs.setCurrentIndex(0);
  EXPECT_EQ(Measure::Current(), (Measure{MeasuringUnit::Metre, 500}));
  ChooseMeasure("meter", "100");
  EXPECT_NE(painted(0), site);
  ActivePage().Undo();
  EXPECT_EQ(painted(0), site);
  EXPECT_EQ(frame.Document().PageAt(1).Properties().drawingScale, 50);
}

TEST_F(PagesTest, OptionsMeanTheOpenDocument) {
  const auto newDocument = [this] {
    frame.Document().StartNew();
    return ActivePage().Properties().LengthMeasure();
  };
  EXPECT_EQ(ChooseMeasure("meter", "50"), (Measure{MeasuringUnit::Metre, 50}));
  EXPECT_EQ(newDocument(), Measure());
  EXPECT_EQ(ChooseMeasure("millimeter", "1"), (Measure{MeasuringUnit::Millimetre, 1}));
  EXPECT_EQ(newDocument(), (Measure{MeasuringUnit::Millimetre, 1}));
  EXPECT_EQ(ChooseMeasure("millimeter", "100"), (Measure{MeasuringUnit::Millimetre, 100}));
  EXPECT_EQ(ChooseMeasure("millimeter", "1"), (Measure{MeasuringUnit::Millimetre, 1}));
  // Nobody touched anything.
  newDocument();
  ChooseMeasure("millimeter", "1");
  EXPECT_FALSE(frame.Document().IsModified());
  ChangeSettings([](Settings& settings) { settings = {}; });
}

TEST_F(PagesTest, StatusTellsTheSizeOfAWholeGroup) {
  const ObjectId a = AddShape({100, 100, 150, 150}), b = AddShape({200, 120, 300, 180});
  EditStep step(ActivePage());
  const std::vector<PointF> points{{150, 100}, {200, 200}};
  const ObjectId line = step.Add(std::make_unique<CCurveObject>(CurveKind::Polyline, points)).m_id;
  step.Commit();
  ActivePage().Select(Selection{{a, b, line}, a});
  const auto status = [this] { return ObjectStatusText(ActivePage(), {MeasuringUnit::Pixel}); };
  EXPECT_EQ(status(), FrameText(RectOf(a), {MeasuringUnit::Pixel}));
  GroupSelection(ActivePage());
  EXPECT_EQ(status(), FrameText({100, 100, 300, 200}, {MeasuringUnit::Pixel}));
  ActivePage().Select(b);
  EXPECT_EQ(status(), FrameText(RectOf(b), {MeasuringUnit::Pixel}));
}

TEST(StatusTexts, CountInTheRulersUnit) {
  const Rect frame{0, 0, 96, 48};
  EXPECT_EQ(FrameText(frame, {MeasuringUnit::Inch}),
            "Left:0.000 x Top:0.000   Width:1.000 x Height:0.500, Unit:inch");
  EXPECT_EQ(FrameText(frame, {MeasuringUnit::Pixel}), "Left:0 x Top:0   Width:96 x Height:48, Unit:pixel");
  EXPECT_EQ(MousePositionText({96, 192}, {MeasuringUnit::Millimetre}), "Left:25.400 x Top:50.800");
  EXPECT_EQ(MousePositionText({96, 192}, {MeasuringUnit::Metre, 50}), "Left:1.270 x Top:2.540");
}
