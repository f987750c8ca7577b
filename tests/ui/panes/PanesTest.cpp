#include <gtest/gtest.h>

#include <QAbstractButton>
#include <QComboBox>
#include <QDoubleSpinBox>
#include <QTest>

#include "app/MainFrame.h"
#include "document/EditStep.h"
#include "panes/Pane.h"

namespace {

class PanesTest : public testing::Test {
protected:
  PanesTest() {
    EditStep step(ThePage(), QStringLiteral("Add"));
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 100, 50});
    shape->m_adjust1 = 0.025f;
    shape->m_outlineColor = 0x123456;
    step.Select(step.Add(std::move(shape)).m_id);
    step.Commit();
  }

  Page& ThePage() { return m_frame.ActivePage(); }
  const CDrawObject& Shape() { return static_cast<const CDrawObject&>(*ThePage().Current()); }
  std::unique_ptr<Pane> Open(int paneId) {
    for (const PaneDescriptor& descriptor : PaneDescriptors())
      if (descriptor.paneId == paneId) {
        std::unique_ptr<Pane> pane(descriptor.make(m_frame));
        pane->resize(1400, 300);
        pane->show();
        // Strips update themselves once the events at hand are done.
        QCoreApplication::processEvents();
        return pane;
      }
    throw std::runtime_error("no such pane");
  }
  template <class Widget>
  static Widget& Find(const Pane& pane, int id) {
    return *pane.findChild<Widget*>(QString::number(id));
  }

  CMainFrame m_frame;
};

}  // namespace

TEST_F(PanesTest, ShadowIsAppliedByButtonAndByEnter) {
  const std::unique_ptr<Pane> pane = Open(2185);
  Find<QDoubleSpinBox>(*pane, 1133).setValue(-8);
  Find<QDoubleSpinBox>(*pane, 1283).setValue(-9);
  EXPECT_EQ(Shape().m_effectKind, EffectKind::None);
  Find<QAbstractButton>(*pane, 1568).click();
  EXPECT_EQ(Shape().m_shadowDirection, ShadowDirection::TopLeft);
  EXPECT_EQ(Shape().m_effectOffsetX, 8);
  Find<QAbstractButton>(*pane, 1629).click();
  EXPECT_EQ(Shape().m_effectKind, EffectKind::None);
  QTest::keyClick(&Find<QDoubleSpinBox>(*pane, 1283), Qt::Key_Return);
  EXPECT_EQ(Shape().m_effectKind, EffectKind::SoftShadow);
}

TEST_F(PanesTest, QuickPropertiesChangeOnlyTheValueTouchedInOneStep) {
  const std::unique_ptr<Pane> pane = Open(2192);
  Find<QDoubleSpinBox>(*pane, 1433).stepUp();
  EXPECT_EQ(Shape().m_startAngle, 1);
  EXPECT_EQ(Shape().m_adjust1, 0.025f);
  ThePage().Undo();
  EXPECT_EQ(Shape().m_startAngle, 0);

  Find<QComboBox>(*pane, 1991).setCurrentIndex(4);
  EXPECT_EQ(Shape().m_outlineWidth, 5);
  EXPECT_EQ(Shape().m_outlineColor, 0x123456u);
  ThePage().Undo();
  QCoreApplication::processEvents();
  EXPECT_EQ(Find<QComboBox>(*pane, 1991).currentText(), QStringLiteral("1"));
}

TEST_F(PanesTest, PaletteColoursTheSelectionOrWhatComesNext) {
  const std::unique_ptr<Pane> pane = Open(2189);
  // On the shared border of two cells: the right one counts.
  QTest::mouseClick(pane.get(), Qt::LeftButton, {}, {4 * 15, 5});
  EXPECT_EQ(Shape().m_fillColor, MakeColorRef(0xD9, 0xE6, 0xEB));
  ThePage().SelectNone();
  QTest::mouseClick(pane.get(), Qt::LeftButton, {}, {3 * 15 + 1, 5});
  EXPECT_EQ(m_frame.View().m_drawingStyle.fillColor, MakeColorRef(0, 0, 0xFF));
}
