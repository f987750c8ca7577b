#include <gtest/gtest.h>
#include <set>

#include <QAbstractButton>
#include <QAction>
#include <QComboBox>
#include <QDoubleSpinBox>
#include <QLineEdit>
#include <QSlider>
#include <QStatusBar>
#include <QTest>
#include <QToolBar>

#include "SameDocument.h"
#include "app/MainFrame.h"
#include "controls/ThumbnailList.h"
#include "controls/XColourPicker.h"
#include "document/EditStep.h"
#include "document/editing/EffectEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/StyleEditing.h"
#include "objects/chart/GraphObject.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/text/TextObject.h"
#include "panes/Pane.h"
#include "ui/ModalDialog.h"

namespace {

class PanesTest : public testing::Test {
protected:
  PanesTest() {
    EditStep step(ThePage());
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 100, 50});
    shape->m_adjust1 = 0.025f;
    shape->m_outlineColor = 0x123456;
    step.Select(step.Add(std::move(shape)).m_id);
    step.Commit();
  }

  Page& ThePage() { return m_frame.ActivePage(); }
  // As the page shows it.
  QImage Look() {
    QImage image(400, 400, QImage::Format_ARGB32_Premultiplied);
    image.fill(Qt::white);
    QPainter painter(&image);
    painter.translate(150, 150);
    Canvas canvas(painter);
    ThePage().Current()->Draw(canvas, PageState());
    return image;
  }
  const CDrawObject& Shape() { return static_cast<const CDrawObject&>(*ThePage().Current()); }
  std::unique_ptr<Pane> Open(PaneId id) {
    for (const PaneDescriptor& descriptor : PaneDescriptors())
      if (descriptor.id == id) {
        std::unique_ptr<Pane> pane(descriptor.make(m_frame));
        pane->resize(1400, 300);
        pane->show();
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

TEST_F(PanesTest, EachReadyEffectComesWithOneClickAndIsAnother) {
  EditStep step(ThePage());
  auto& shape = step.Modify<CDrawObject>(Shape().m_id);
  shape.m_fillOn = true;
  shape.m_fillColor = 0x80A0FF;
  // Its stripes are too thin for a front between slanted sides.
  shape.m_adjust1 = 0;
  step.Commit();
  const std::unique_ptr<Pane> pane = Open(PaneId::DirectEffect);
  auto& list = Find<ThumbnailList>(*pane, 1095);
  ASSERT_EQ(list.model()->rowCount(), 29);
  std::set<QByteArray> looks;
  for (int row = 0; row < 29; ++row) {
    emit list.clicked(list.model()->index(row, 0));
    EXPECT_NE(Shape().m_effectKind, EffectKind::None) << row;
    const QImage look = Look();
    EXPECT_TRUE(looks.insert({reinterpret_cast<const char*>(look.constBits()), look.sizeInBytes()}).second)
        << row;
    ThePage().Undo();
    EXPECT_EQ(Shape().m_effectKind, EffectKind::None) << row;
  }
}

TEST_F(PanesTest, ShadowIsAppliedByButtonAndByEnter) {
  const std::unique_ptr<Pane> pane = Open(PaneId::Shadow);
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

// One layer as dark as each of a soft shadow's couldn't be seen.
TEST_F(PanesTest, AHardShadowIsAsDarkAsASoftOne) {
  const std::unique_ptr<Pane> pane = Open(PaneId::Shadow);
  auto& softEdge = Find<QAbstractButton>(*pane, 1835);
  softEdge.click();
  Find<QAbstractButton>(*pane, 1568).click();
  EXPECT_EQ(Shape().m_shadowAlpha, UsualDarkness(false));
  softEdge.click();
  EXPECT_EQ(Shape().m_shadowAlpha, UsualDarkness(true));
}

TEST_F(PanesTest, QuickPropertiesChangeOnlyTheValueTouchedInOneStep) {
  const Pane* pane = m_frame.ShowPane(PaneId::QuickProperties);
  Find<QDoubleSpinBox>(*pane, 1433).stepUp();
  EXPECT_EQ(Shape().m_startAngle, 1);
  EXPECT_EQ(Shape().m_adjust1, 0.025f);
  ThePage().Undo();
  EXPECT_EQ(Shape().m_startAngle, 0);

  Choose(Find<QComboBox>(*pane, 1991), 4);
  EXPECT_EQ(Shape().m_outlineWidth, 5);
  EXPECT_EQ(Shape().m_outlineColor, 0x123456u);
  QCoreApplication::processEvents();
  ThePage().Undo();
  QCoreApplication::processEvents();
  EXPECT_EQ(Find<QComboBox>(*pane, 1991).currentText(), QStringLiteral("1"));
}

// Each of many steps would push an earlier edit out of the history.
TEST_F(PanesTest, TheArrowsOfAFieldAreOneStepToUndo) {
  const Pane *strip = m_frame.ShowPane(PaneId::QuickProperties), *stroke = m_frame.ShowPane(PaneId::Stroke),
             *balance = m_frame.ShowPane(PaneId::ColorBalance);
  // The strip now has the fields of the shape.
  QCoreApplication::processEvents();
  const auto* letters = m_frame.findChild<QToolBar*>(QStringLiteral("TextToolBar"));
  QWidget* sizes = letters->findChild<QLineEdit*>()->parentWidget();
  const std::pair<QWidget*, Qt::Key> kFields[] = {
      {Find<QWidget>(*strip, 1119).findChild<QDoubleSpinBox*>(), Qt::Key_Up},
      {&Find<QWidget>(*strip, 1991), Qt::Key_Down},
      {&Find<QWidget>(*stroke, 1607), Qt::Key_Up},
      {balance->findChild<QDoubleSpinBox*>(), Qt::Key_Up},
      {sizes, Qt::Key_Down}};
  for (const auto& [field, key] : kFields) {
    if (field == sizes) {
      EditStep step(ThePage());
      step.Select(step.Add(std::make_unique<CTextObject>()).m_id);
      step.Commit();
    }
    QCoreApplication::processEvents();
    const std::shared_ptr<const PageState> start = ThePage().SharedState();
    for (int i = 0; i < 12; ++i) {
      const std::shared_ptr<const PageState> last = ThePage().SharedState();
      QTest::keyClick(field, key);
      QCoreApplication::processEvents();
      EXPECT_TRUE(ThePage().SharedState() != last) << field->objectName().toStdString() << ", " << i;
    }
    ThePage().Undo();
    EXPECT_TRUE(ThePage().SharedState() == start) << field->objectName().toStdString();
  }
}

TEST_F(PanesTest, QuickPropertiesShowTheLineOfWhatIsSelected) {
  EditStep step(ThePage());
  step.Modify(Shape().m_id).m_outlineWidth = 3.94f;
  const std::array ends{Point{0, 0}, Point{80, 0}};
  const ObjectId connector = step.Add(std::make_unique<CConnector>(ConnectorKind::Arrow, ends)).m_id;
  step.Modify(connector).m_outlineWidth = 7;
  const ObjectId text = step.Add(std::make_unique<CTextObject>()).m_id;
  const ObjectId chart = step.Add(std::make_unique<CGraphObject>()).m_id;
  step.Modify<CGraphObject>(chart).borderWidth = 9;
  step.Commit();
  const std::unique_ptr<Pane> pane = Open(PaneId::QuickProperties);
  m_frame.Tools().style.outlineWidth = 2;
  for (const auto& [id, width] :
       {std::pair{ThePage().Current()->m_id, "4"}, {connector, "7"}, {text, "2"}, {chart, "9"}}) {
    ThePage().Select(id);
    pane->LoadFrom(ThePage().Current());
    EXPECT_EQ(Find<QComboBox>(*pane, 1991).currentText(), QString::fromLatin1(width));
  }
}

// That of a text is its letters' colour, also beside a shape. In a group they would vanish on its ground.
TEST_F(PanesTest, QuickPropertiesColourTheLettersOfTextsWithLines) {
  const ObjectId shape = Shape().m_id;
  EditStep step(ThePage());
  const ObjectId text = step.Add(std::make_unique<CTextObject>()).m_id;
  step.Modify(text).m_rect = step.Find(shape)->m_rect;
  step.Select(Selection{{shape, text}, shape});
  step.Commit();
  const Pane* strip = m_frame.ShowPane(PaneId::QuickProperties);
  const auto choose = [&](ColorRef color) {
    auto& picker = Find<CXColourPicker>(*strip, 1621);
    picker.SetColour(color);
    emit picker.Accepted(color);
  };
  choose(0x0000FF);
  EXPECT_EQ(ThePage().Find(text)->m_outlineColor, 0x0000FFu);
  EXPECT_EQ(ThePage().Find(shape)->m_outlineColor, 0x0000FFu);
  m_frame.RunCommand(CommandId::Group);
  choose(0xFFFFFF);
  EXPECT_EQ(ThePage().Find(text)->m_outlineColor, 0x0000FFu);
  EXPECT_EQ(ThePage().Find(shape)->m_outlineColor, 0xFFFFFFu);
}

// Others of the selected ones may not have yet what shows.
TEST_F(PanesTest, WhatIsChosenCountsThoughItShowsAlready) {
  const ObjectId first = Shape().m_id;
  EditStep step(ThePage());
  const ObjectId second =
      step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{200, 0, 300, 50})).m_id;
  step.Modify(second).m_outlineWidth = 9;
  step.Select(Selection{{first, second}, first});
  step.Commit();
  const auto widthOfOther = [&] { return ThePage().Find(second)->m_outlineWidth; };

  const Pane* strip = m_frame.ShowPane(PaneId::QuickProperties);
  Choose(Find<QComboBox>(*strip, 1991), 0);
  EXPECT_EQ(widthOfOther(), 1);
  emit Find<CXColourPicker>(*strip, 1621).Accepted(0x123456);
  EXPECT_EQ(ThePage().Find(second)->m_outlineColor, 0x123456u);
  ThePage().Undo();
  ThePage().Undo();

  const std::unique_ptr<Pane> stroke = Open(PaneId::Stroke);
  stroke->LoadFrom(ThePage().Current());
  auto& width = Find<QDoubleSpinBox>(*stroke, 1607);
  width.selectAll();
  QTest::keyClicks(&width, QStringLiteral("1"));
  QTest::keyClick(&width, Qt::Key_Return);
  EXPECT_EQ(widthOfOther(), 1);
  // Also when the pane has followed the edit.
  stroke->LoadFrom(ThePage().Current());
  Find<QAbstractButton>(*stroke, 1496).click();
  EXPECT_EQ(ThePage().Find(second)->m_outlineColor, 0u) << "nobody touched it";
  // Selected again.
  stroke->LoadFrom(nullptr);
  stroke->LoadFrom(ThePage().Current());
  Find<QAbstractButton>(*stroke, 1496).click();
  EXPECT_EQ(ThePage().Find(second)->m_outlineColor, 0x123456u) << "the whole line, as none was touched";
}

// A text lies on top and is the current one.
TEST_F(PanesTest, TheStripReachesLinesAndParametersOfTheirKind) {
  EditStep step(ThePage());
  const auto add = [&](std::unique_ptr<CDiagramObject> object) { return step.Add(std::move(object)).m_id; };
  const ObjectId first = Shape().m_id,
                 box = add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{200, 0, 300, 50})),
                 star = add(std::make_unique<CDrawObject>(
                     ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Stars, 1}, Rect{0, 200, 90, 290})),
                 text = add(std::make_unique<CTextObject>());
  for (const ObjectId& id : {first, box}) step.Modify<CDrawObject>(id).m_adjust2 = id == first ? 0.2f : 0.3f;
  step.Modify(star).m_outlineWidth = 3;
  step.Select(Selection{{first, box, star, text}, text});
  step.Commit();
  const auto shape = [&](const ObjectId& id) -> const CDrawObject& {
    return static_cast<const CDrawObject&>(*ThePage().Find(id));
  };
  const AdjustValues ofStar = shape(star).Adjust();
  const CDiagramObject* before = ThePage().Find(text);
  const Pane* strip = m_frame.ShowPane(PaneId::QuickProperties);
  QCoreApplication::processEvents();
  EXPECT_EQ(Find<QComboBox>(*strip, 1991).currentText(), QStringLiteral("3"));
  Choose(Find<QComboBox>(*strip, 1991), 5);
  QCoreApplication::processEvents();
  for (const ObjectId& id : {first, box, star}) EXPECT_EQ(shape(id).m_outlineWidth, 6);
  EXPECT_EQ(ThePage().Find(text), before);
  EXPECT_EQ(Find<QComboBox>(*strip, 1991).currentText(), QStringLiteral("6"));

  ThePage().Select(Selection{{first, box, star, text}, first});
  QCoreApplication::processEvents();
  Find<QWidget>(*strip, 1119).findChild<QDoubleSpinBox*>()->setValue(10);
  for (const ObjectId& id : {first, box}) {
    EXPECT_FLOAT_EQ(shape(id).m_adjust1, 0.1f);
    EXPECT_FLOAT_EQ(shape(id).m_adjust2, id == first ? 0.2f : 0.3f);
  }
  EXPECT_EQ(shape(star).Adjust(), ofStar);
}

// What was undone doesn't come back with the next change, nor does what follows from the shown object's
// values.
TEST_F(PanesTest, OthersGetOnlyWhatIsChangedNow) {
  const ObjectId first = Shape().m_id;
  EditStep step(ThePage());
  const ObjectId second =
      step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{200, 0, 300, 50})).m_id;
  step.Modify(second).m_outlineWidth = 9;
  step.Select(Selection{{first, second}, first});
  step.Commit();
  const auto other = [&]() -> const CDiagramObject& { return *ThePage().Find(second); };
  const Pane* stroke = m_frame.ShowPane(PaneId::Stroke);
  // The width that shows, typed again.
  auto& width = Find<QDoubleSpinBox>(*stroke, 1607);
  width.selectAll();
  QTest::keyClicks(&width, QStringLiteral("1"));
  QTest::keyClick(&width, Qt::Key_Return);
  EXPECT_EQ(other().m_outlineWidth, 1);
  QCoreApplication::processEvents();
  ThePage().Undo();
  QCoreApplication::processEvents();
  Choose(Find<QComboBox>(*stroke, 1699), 4);
  EXPECT_EQ(Shape().m_outlineWidth, 5) << "four lines need room";
  EXPECT_EQ(other().m_outlineWidth, 9);
  EXPECT_EQ(other().m_compoundKind, 4);
}

TEST_F(PanesTest, EachGradientGoesOnFromItsOwnColours) {
  const ObjectId first = Shape().m_id;
  EditStep step(ThePage());
  const auto addBox = [&](int x) {
    return step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{x, 0, x + 90, 50})).m_id;
  };
  const ObjectId plain = addBox(200), rainbow = addBox(300);
  TakeFillColor(step.Modify(first), 0x0000FF);
  TakeFillColor(step.Modify(plain), 0xFF0000);
  FillStyle& many = step.Modify(rainbow);
  many.m_fillOn = many.m_fillAxisPlaced = true;
  many.m_fillKind = FillKind::LinearGradient;
  many.m_gradientStyle = GradientStyle::kMultiStop;
  many.m_gradientStops.count = 3;
  step.Commit();
  const std::shared_ptr<const PageState> before = ThePage().SharedState();
  const Pane* pane = m_frame.ShowPane(PaneId::Fill);
  ThePage().Select(Selection{{first, plain}, first});
  QCoreApplication::processEvents();
  Find<QAbstractButton>(*pane, 1025).click();
  Find<QAbstractButton>(*pane, 1573).click();
  EXPECT_EQ(ThePage().Find(first)->m_secondColor, 0x0000FFu);
  EXPECT_EQ(ThePage().Find(plain)->m_secondColor, 0xFF0000u);
  ThePage().Select(Selection{{first, plain, rainbow}, first});
  QCoreApplication::processEvents();
  Find<QWidget>(*pane, 1117).findChild<QDoubleSpinBox*>()->setValue(30);
  for (const ObjectId& id : {first, plain, rainbow}) {
    EXPECT_EQ(ThePage().Find(id)->m_gradientMidPoint, 30);
    EXPECT_EQ(ThePage().Find(id)->m_gradientStops.count, id == rainbow ? 3 : 0);
  }
  EXPECT_TRUE(ThePage().Find(rainbow)->m_fillAxisPlaced);
  ThePage().Undo();
  ThePage().Undo();
  EXPECT_EQ(ThePage().SharedState(), before);
}

TEST_F(PanesTest, StripShowsWhatTheNextShapeGets) {
  const Pane* pane = m_frame.ShowPane(PaneId::QuickProperties);
  EXPECT_EQ(Find<CXColourPicker>(*pane, 1621).Colour(), 0x123456u);
  ThePage().SelectNone();
  QCoreApplication::processEvents();
  EXPECT_EQ(Find<CXColourPicker>(*pane, 1621).Colour(), m_frame.Tools().style.outlineColor);
  Choose(Find<QComboBox>(*pane, 1991), 6);
  EXPECT_EQ(m_frame.Tools().style.outlineWidth, 7);
}

TEST_F(PanesTest, WhatIsOnDoesSomething) {
  const Pane* strip = m_frame.ShowPane(PaneId::QuickProperties);
  const auto areOn = [&] {
    QCoreApplication::processEvents();
    QString on;
    for (const auto& [command, letter] :
         {std::pair{CommandId::Lock, u'L'}, {CommandId::Unlock, u'U'}, {CommandId::NoShadow, u'S'}})
      if (m_frame.Action(command)->isEnabled()) on += letter;
    EXPECT_EQ(Find<QAbstractButton>(*strip, 2010).isEnabled(), on.contains(u'U'));
    return on;
  };
  EXPECT_EQ(areOn(), u"L");
  m_frame.RunCommand(CommandId::SoftShadow);
  EXPECT_EQ(areOn(), u"LS");
  m_frame.RunCommand(CommandId::Lock);
  EXPECT_EQ(areOn(), u"US");
  m_frame.RunCommand(CommandId::Unlock);
  m_frame.RunCommand(CommandId::NoShadow);
  EXPECT_EQ(areOn(), u"L");
}

TEST_F(PanesTest, PaletteColoursTheSelectionOrWhatComesNext) {
  const std::unique_ptr<Pane> pane = Open(PaneId::ColorStrip);
  // On the shared border of two cells: the right one counts.
  QTest::mouseClick(pane.get(), Qt::LeftButton, {}, {4 * 15, 5});
  EXPECT_EQ(Shape().m_fillColor, MakeColorRef(0xD9, 0xE6, 0xEB));
  ThePage().SelectNone();
  QTest::mouseClick(pane.get(), Qt::LeftButton, {}, {3 * 15 + 1, 5});
  EXPECT_EQ(m_frame.Tools().style.fillColor, MakeColorRef(0, 0, 0xFF));
  EXPECT_TRUE(m_frame.Tools().style.fillsShapes);
  QTest::mouseClick(pane.get(), Qt::LeftButton, {}, {3, 5});
  EXPECT_FALSE(m_frame.Tools().style.fillsShapes) << "until \"No Fill\"";
}

// Every pane with an Apply button does something to a shape as it comes, and one Undo takes it back.
TEST_F(PanesTest, ApplyIsOneStepToUndo) {
  struct Case {
    PaneId pane;
    int apply;
    bool (*isApplied)(const CDiagramObject& object);
  };
  const Case kCases[] = {
      {PaneId::Bevel, 1899,
       [](const CDiagramObject& object) { return object.m_effectKind == EffectKind::BevelRelief; }},
      {PaneId::InnerShadow, 1906,
       [](const CDiagramObject& object) { return object.m_effectKind == EffectKind::InnerShadow; }},
      {PaneId::CastShadow, 1906,
       [](const CDiagramObject& object) { return object.m_effectKind == EffectKind::CastShadow; }},
      {PaneId::Reflection, 1906,
       [](const CDiagramObject& object) { return object.m_effectKind == EffectKind::Reflection; }},
      {PaneId::Blur, 1899,
       [](const CDiagramObject& object) { return object.m_effectKind == EffectKind::Blur; }},
      {PaneId::Extrude, 1899,
       [](const CDiagramObject& object) { return object.m_threeDMode == ThreeDMode::Extrusion; }},
      {PaneId::Revolve, 1899,
       [](const CDiagramObject& object) { return object.m_threeDMode == ThreeDMode::Revolve; }},
      {PaneId::Fancy3D, 1906,
       [](const CDiagramObject& object) { return object.m_threeDMode == ThreeDMode::SteppedBlend; }},
      {PaneId::Pipe, 1899,
       [](const CDiagramObject& object) { return object.m_objectKind == ObjectKind::Curve; }},
      {PaneId::PushPull, 1899,
       [](const CDiagramObject& object) { return object.m_distortionKind == DistortionKind::Push; }},
      {PaneId::Zigzag, 1899,
       [](const CDiagramObject& object) { return object.m_distortionKind == DistortionKind::ZigzagSharp; }},
      {PaneId::Contour, 1899, [](const CDiagramObject& object) { return object.m_contourCount == 10; }},
      {PaneId::CircularPattern, 1899,
       [](const CDiagramObject& object) { return object.m_repeatKind == RepeatKind::Circular; }},
      {PaneId::RectangularPattern, 1899,
       [](const CDiagramObject& object) { return object.m_repeatKind == RepeatKind::HorizontalLine; }},
      {PaneId::SpiralPattern, 1899,
       [](const CDiagramObject& object) { return object.m_repeatKind == RepeatKind::Spiral; }},
  };
  {
    EditStep step(ThePage());
    TakeFillColor(step.Modify(Shape().m_id), 0xC08040);
    step.Commit();
  }
  const std::shared_ptr<const PageState> before = ThePage().SharedState();
  const QImage plain = Look();
  for (const Case& row : kCases) {
    const std::unique_ptr<Pane> pane = Open(row.pane);
    pane->LoadFrom(ThePage().Current());
    Find<QAbstractButton>(*pane, row.apply).click();
    EXPECT_NE(Look(), plain) << "pane " << static_cast<int>(row.pane) << " shows nothing at the first try";
    EXPECT_TRUE(row.isApplied(*ThePage().Current())) << static_cast<int>(row.pane);
    ThePage().Undo();
    EXPECT_EQ(ThePage().SharedState(), before) << static_cast<int>(row.pane);
  }
}

// The farthest that the numbers of a pane go is nothing that a file cuts.
TEST_F(PanesTest, WhatPanesGiveComesBackFromTheFile) {
  EditStep step(ThePage());
  const ObjectId shape = ThePage().Current()->m_id;
  const ObjectId curve = step.Add(std::make_unique<CCurveObject>(
                                      CurveKind::Polyline, std::vector<PointF>{{0, 0}, {90.5f, 9}, {20, 80}}))
                             .m_id;
  step.Commit();
  const std::shared_ptr<const PageState> before = ThePage().SharedState();
  for (const PaneDescriptor& descriptor : PaneDescriptors()) {
    for (const auto& [id, isMost] : {std::pair(shape, false), {shape, true}, {curve, false}, {curve, true}}) {
      ThePage().Select(id);
      const std::unique_ptr<Pane> pane = Open(descriptor.id);
      pane->LoadFrom(ThePage().Current());
      for (QDoubleSpinBox* number : pane->findChildren<QDoubleSpinBox*>())
        number->setValue(isMost ? number->maximum() : number->minimum());
      for (const int apply : {1496, 1568, 1573, 1899, 1906})
        if (auto* button = pane->findChild<QAbstractButton*>(QString::number(apply))) button->click();
      EXPECT_TRUE(ComesBackTheSame(m_frame.Document().Contents(), {200, 200})) << descriptor.caption;
      while (ThePage().SharedState() != before) ThePage().Undo();
    }
  }
}

TEST_F(PanesTest, FillPaneShowsAndGivesGradients) {
  const std::unique_ptr<Pane> pane = Open(PaneId::Fill);
  Find<QAbstractButton>(*pane, 1513).click();
  Find<QWidget>(*pane, 1032).findChild<QDoubleSpinBox*>()->setValue(50);
  Find<QAbstractButton>(*pane, 1573).click();
  EXPECT_EQ(Shape().m_fillKind, FillKind::LinearGradient);
  EXPECT_EQ(Shape().m_gradientStyle, 9);
  EXPECT_EQ(Shape().m_secondColor, 0xF8E4D8u);
  EXPECT_EQ(Shape().m_gradientAlpha, 127);

  const std::unique_ptr<Pane> another = Open(PaneId::Fill);
  another->LoadFrom(&Shape());
  EXPECT_TRUE(Find<QAbstractButton>(*another, 1513).isChecked());
  EXPECT_EQ(Find<QWidget>(*another, 1032).findChild<QDoubleSpinBox*>()->value(), 50);
}

TEST_F(PanesTest, TwirlFollowsEveryChange) {
  const std::unique_ptr<Pane> pane = Open(PaneId::Twirl);
  Find<QWidget>(*pane, 1118).findChild<QDoubleSpinBox*>()->setValue(120);
  EXPECT_EQ(Shape().m_distortionAmount, 120);
  Find<QAbstractButton>(*pane, 1112).click();
  EXPECT_EQ(Shape().m_distortionKind, DistortionKind::TwirlCounterClockwise);
  ThePage().Undo();
  EXPECT_EQ(Shape().m_distortionKind, DistortionKind::TwirlClockwise);
}

TEST_F(PanesTest, ThePageFollowsASliderInOneStepToUndo) {
  const std::unique_ptr<Pane> twirl = Open(PaneId::Twirl), blur = Open(PaneId::Blur);
  Find<QAbstractButton>(*blur, 1899).click();
  const std::shared_ptr<const PageState> before = ThePage().SharedState();
  const auto drag = [](const Pane& pane, int id, const std::function<int()>& shown) {
    auto* slider = Find<QWidget>(pane, id).findChild<QSlider*>();
    slider->setSliderDown(true);
    for (const int value : {30, 20}) {
      slider->setSliderPosition(value);
      EXPECT_EQ(shown(), value);
    }
    slider->setSliderDown(false);
  };
  drag(*twirl, 1118, [this] { return Truncate(Shape().m_distortionAmount); });
  ThePage().Undo();
  EXPECT_EQ(ThePage().SharedState(), before);
  // The blur was applied already, so that it needs no button any more.
  drag(*blur, 1913, [this] { return Shape().m_effectOffsetX; });
  ThePage().Undo();
  EXPECT_EQ(ThePage().SharedState(), before);
}

TEST_F(PanesTest, LongGalleriesFoldTheirHeadings) {
  const std::unique_ptr<Pane> pane = Open(PaneId::Drawings);
  pane->OpenedBy(CommandId::FloorPlan);
  auto& list = Find<ThumbnailList>(*pane, 1095);
  const auto place = [&](const char* name) {
    return list.model()
        ->match(list.model()->index(0, 0), Qt::DisplayRole, QString::fromLatin1(name), 1, Qt::MatchContains)
        .value(0);
  };
  const QModelIndex heading = place("Furniture"), bed = heading.siblingAtRow(heading.row() + 1);
  EXPECT_FALSE(list.isRowHidden(place("Walls").row() + 1));
  EXPECT_TRUE(list.isRowHidden(bed.row()));
  list.scrollTo(heading);
  QTest::mouseClick(list.viewport(), Qt::LeftButton, {}, list.visualRect(heading).center());
  EXPECT_FALSE(list.isRowHidden(bed.row()));
  QTest::keyClick(&list, Qt::Key_Return);
  EXPECT_TRUE(list.isRowHidden(bed.row()));
}

TEST_F(PanesTest, StrokeBeginsWithTheLineAndGivesOnlyWhatWasChanged) {
  const ObjectId first = Shape().m_id;
  EditStep step(ThePage());
  step.Modify(first).m_outlineWidth = 8;
  const ObjectId second =
      step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{200, 0, 300, 50})).m_id;
  step.Select(Selection{{first, second}, first});
  step.Commit();
  const std::unique_ptr<Pane> pane = Open(PaneId::Stroke);
  pane->LoadFrom(ThePage().Current());
  EXPECT_EQ(Find<QDoubleSpinBox>(*pane, 1607).value(), 8);
  Choose(Find<QComboBox>(*pane, 1698), 1);
  Find<QAbstractButton>(*pane, 1496).click();
  for (const auto& [id, width, color] : {std::tuple{first, 8, 0x123456u}, {second, 1, 0u}}) {
    EXPECT_EQ(ThePage().Find(id)->m_dashStyle, 1);
    EXPECT_EQ(ThePage().Find(id)->m_outlineWidth, width);
    EXPECT_EQ(ThePage().Find(id)->m_outlineColor, color);
  }
}

TEST_F(PanesTest, ValuesFollowOneAnother) {
  const std::unique_ptr<Pane> stroke = Open(PaneId::Stroke);
  Choose(Find<QComboBox>(*stroke, 1699), 4);
  EXPECT_EQ(Find<QDoubleSpinBox>(*stroke, 1607).value(), 5);
  const std::unique_ptr<Pane> circle = Open(PaneId::CircularPattern);
  Find<QAbstractButton>(*circle, 1023).click();
  EXPECT_EQ(Find<QDoubleSpinBox>(*circle, 1136).value(), -50);
  Find<QAbstractButton>(*circle, 1180).click();
  EXPECT_EQ(Find<QDoubleSpinBox>(*circle, 1137).value(), 100);
  // But not what somebody typed.
  Find<QDoubleSpinBox>(*circle, 1137).setValue(150);
  Find<QAbstractButton>(*circle, 1023).click();
  EXPECT_EQ(Find<QDoubleSpinBox>(*circle, 1137).value(), 150);
  EXPECT_EQ(Find<QDoubleSpinBox>(*circle, 1136).value(), 0);
}

TEST_F(PanesTest, ARingOfOutlinesBecomesObjectsWhereItStands) {
  const std::unique_ptr<Pane> pane = Open(PaneId::CircularPattern);
  auto& apply = Find<QAbstractButton>(*pane, 1899);
  const auto load = [&] { pane->LoadFrom(ThePage().Current()); };
  load();
  Find<QDoubleSpinBox>(*pane, 1134).setValue(90);
  apply.click();
  load();
  const Rect ring = ThePage().Current()->GetBoundRect();
  EXPECT_EQ(ThePage().State().Objects().size(), 1u);
  Find<QAbstractButton>(*pane, 1023).click();
  for (int i = 0; i < 2; ++i) {
    apply.click();
    load();
  }
  EXPECT_EQ(ThePage().State().Objects().size(), 4u);
  const Rect copies = BoundsOf(ThePage().State(), ThePage().State().Objects());
  EXPECT_LT(Distance(ToFloat(copies).Centre(), ToFloat(ring).Centre()), 2);
  EXPECT_NEAR(copies.Width(), ring.Width(), 2);
}

TEST_F(PanesTest, CopiesInAPatternDontLieOnOneAnother) {
  const std::unique_ptr<Pane> pane = Open(PaneId::RectangularPattern);
  pane->LoadFrom(ThePage().Current());
  Find<QAbstractButton>(*pane, 1111).click();
  auto& spacing = Find<QDoubleSpinBox>(*pane, 1133);
  auto& tiles = Find<QDoubleSpinBox>(*pane, 1403);
  auto& apply = Find<QAbstractButton>(*pane, 1899);
  const auto count = [this] { return ThePage().State().Objects().size(); };
  // Each number is ended by Enter, and then somebody presses the button, too.
  spacing.setValue(10);
  QTest::keyClick(&spacing, Qt::Key_Return);
  EXPECT_EQ(count(), 3u);
  tiles.setValue(5);
  QTest::keyClick(&tiles, Qt::Key_Return);
  EXPECT_EQ(count(), 5u);
  apply.click();
  apply.click();
  EXPECT_EQ(count(), 5u);
  // A column beside the row.
  Find<QAbstractButton>(*pane, 1958).click();
  apply.click();
  EXPECT_EQ(count(), 9u);
  // Not in the place of what has been moved since.
  EditStep step(ThePage());
  step.Modify(ThePage().Current()->m_id).MoveBy(500, 500);
  step.Commit();
  apply.click();
  EXPECT_EQ(count(), 13u);
  for (int i = 0; i < 3; ++i) ThePage().Undo();
  EXPECT_EQ(count(), 5u);
  ThePage().Undo();
  EXPECT_EQ(count(), 1u);
}

// Each outline of a group would repeat itself.
TEST_F(PanesTest, PatternsCopyGroupsWhole) {
  const ObjectId box = ThePage().Current()->m_id;
  EditStep step(ThePage());
  const ObjectId lid = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, -20, 100, 0})).m_id;
  const ObjectId other = step.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 200, 9, 209})).m_id;
  step.Select(Selection{{box, lid}, lid});
  step.Commit();
  GroupSelection(ThePage());
  for (const PaneId id : {PaneId::CircularPattern, PaneId::RectangularPattern}) {
    const std::unique_ptr<Pane> pane = Open(id);
    const auto clonesPath = [&](const ObjectId& shown) {
      pane->LoadFrom(ThePage().Find(shown));
      return Find<QAbstractButton>(*pane, 1180).isChecked();
    };
    EXPECT_TRUE(clonesPath(other));
    EXPECT_FALSE(clonesPath(lid));
    const size_t before = ThePage().State().Objects().size();
    Find<QAbstractButton>(*pane, 1899).click();
    EXPECT_GT(ThePage().State().Objects().size(), before);
    EXPECT_EQ(ThePage().Find(lid)->m_repeatKind, RepeatKind::None);
    // What the user chooses stays.
    Find<QAbstractButton>(*pane, 1180).click();
    EXPECT_TRUE(clonesPath(box));
    EXPECT_TRUE(clonesPath(other));
  }
}

TEST_F(PanesTest, GalleriesChooseWhatIsDrawnNext) {
  const std::unique_ptr<Pane> pane = Open(PaneId::Drawings);
  auto& list = Find<ThumbnailList>(*pane, 1095);
  const auto choose = [&](const char* name) {
    const QModelIndexList found =
        list.model()->match(list.model()->index(0, 0), Qt::DisplayRole, QString::fromLatin1(name));
    list.scrollTo(found.value(0));
    QTest::mouseClick(list.viewport(), Qt::LeftButton, {}, list.visualRect(found.value(0)).center());
  };
  // Coming into the list by keyboard chooses nothing yet.
  list.setFocus();
  EXPECT_EQ(m_frame.View().CurrentToolId(), ToolId::Select);
  choose("Octagon");
  EXPECT_EQ(m_frame.View().CurrentToolId(), ToolId::Draw);
  EXPECT_EQ(m_frame.Tools().shapeToDraw, (ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Basic, 11}));
  choose("Chevron");
  EXPECT_EQ(m_frame.Tools().shapeToDraw.family, ShapeFamily::BlockArrows);
  pane->OpenedBy(CommandId::Stars);
  choose("Sun");
  EXPECT_EQ(m_frame.Tools().shapeToDraw, (ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Stars, 3}));
  // Once the tool was put down, the same item takes it up again.
  m_frame.View().ResetToolState();
  choose("Sun");
  EXPECT_EQ(m_frame.View().CurrentToolId(), ToolId::Draw);
}

TEST_F(PanesTest, BrushesGoToTheSelectedCurveAndToTheNext) {
  EditStep step(ThePage());
  auto line =
      std::make_unique<CCurveObject>(CurveKind::Pencil, std::vector<PointF>{{0, 0}, {90, 9}, {20, 80}});
  line->m_outlineColor = 0x123456;
  step.Select(step.Add(std::move(line)).m_id);
  step.Commit();
  const auto curve = [this]() -> const CCurveObject& {
    return static_cast<const CCurveObject&>(*ThePage().Current());
  };
  const std::unique_ptr<Pane> pane = Open(PaneId::Brushes);
  pane->OpenedBy(CommandId::CalligraphyBrushes);
  auto& list = Find<ThumbnailList>(*pane, 1906);
  const auto choose = [&](int place) {
    const QModelIndex item = list.model()->index(place, 0);
    list.scrollTo(item);
    QTest::mouseClick(list.viewport(), Qt::LeftButton, {}, list.visualRect(item).center());
  };
  const std::shared_ptr<const PageState> before = ThePage().SharedState();
  choose(4);
  EXPECT_EQ(curve().m_brushKind, BrushKind::Calligraphy);
  EXPECT_EQ(curve().m_brushStyle, 4);
  EXPECT_EQ(curve().m_fillColor, 0x123456u) << "it keeps its colour";
  EXPECT_EQ(m_frame.Tools().style.brush.m_brushStyle, 4);
  choose(0);
  EXPECT_EQ(curve().m_brushKind, BrushKind::None);
  EXPECT_EQ(curve().m_outlineColor, 0x123456u);
  EXPECT_EQ(curve().m_fillColor, CCurveObject().m_fillColor) << "nobody chose another";
  ThePage().Undo();
  ThePage().Undo();
  EXPECT_EQ(ThePage().SharedState(), before);

  const Selection selected = ThePage().Selected();
  ThePage().SelectNone();
  choose(2);
  EXPECT_EQ(m_frame.View().CurrentToolId(), ToolId::Draw);
  ThePage().Select(selected.current);
  choose(3);
  EXPECT_EQ(curve().m_brushStyle, 3) << "a plain line takes the brush";
  EXPECT_EQ(m_frame.View().CurrentToolId(), ToolId::Draw);
  choose(5);
  EXPECT_EQ(curve().m_brushStyle, 3) << "a stroke keeps it while the next one gets another";
  EXPECT_EQ(m_frame.Tools().style.brush.m_brushStyle, 5);

  VectorPath letters;
  letters.AddRectangle({10, 10, 20, 40});
  letters.AddRectangle({40, 10, 20, 40});
  EditStep others(ThePage());
  const ObjectId word = others.Add(std::make_unique<CCurveObject>(letters)).m_id,
                 card = others.Add(std::make_unique<CDrawObject>(ShapeIdentity{}, Rect{0, 0, 100, 50})).m_id;
  others.Commit();
  for (const auto& [id, message] :
       {std::pair{card, "A brush needs a curve"}, {word, "A brush can't follow"}}) {
    ThePage().Select(id);
    choose(2);
    EXPECT_TRUE(m_frame.statusBar()->currentMessage().startsWith(message)) << message;
    EXPECT_EQ(ThePage().Selected().current, id) << "it can be converted";
  }
  // A white line would make the next document look as if nothing were drawn.
  m_frame.Tools().style.outlineColor = 0xFFFFFF;
  m_frame.Document().SetModified(false);
  m_frame.RunCommand(CommandId::New);
  EXPECT_EQ(m_frame.Tools().style.brush.m_brushKind, BrushKind::None);
  EXPECT_EQ(m_frame.Tools().style.outlineColor, CurrentSettings().outlineColor);
}

TEST_F(PanesTest, TakeTheOptionsAsSoonAsTheyChange) {
  Pane& eraser = *m_frame.ShowPane(PaneId::Eraser);
  m_frame.RunCommand(CommandId::ArtisticBrushes);
  const float own = m_frame.Tools().style.brush.m_brushWidth;
  const auto choose = [this](int width) {
    InDialogThenOk([width](QDialog& dialog) {
      // Of brushes and of the eraser.
      for (auto* field : dialog.findChildren<QDoubleSpinBox*>("1941")) field->setValue(width);
    });
    m_frame.RunCommand(CommandId::Options);
  };
  choose(40);
  EXPECT_EQ(m_frame.Tools().style.brush.m_brushWidth, 40);
  Find<QAbstractButton>(eraser, 1).click();
  EXPECT_EQ(m_frame.Tools().pathBrushes.eraser.width, 40);
  choose(Settings().brushWidth);
  EXPECT_EQ(m_frame.Tools().style.brush.m_brushWidth, own);
  ChangeSettings([](Settings& settings) { settings = {}; });
}

TEST_F(PanesTest, ABrushButtonDrawsWithTheBrushUsedLast) {
  m_frame.resize(1400, 1000);
  m_frame.show();
  EditStep step(ThePage());
  auto line = std::make_unique<CCurveObject>(CurveKind::Pencil,
                                             std::vector<PointF>{{300, 300}, {390, 309}, {320, 380}});
  line->m_brushKind = BrushKind::Calligraphy;
  line->m_brushStyle = 3;
  const ObjectId selected = step.Add(std::move(line)).m_id;
  step.Select(selected);
  step.Commit();
  const auto brushOf = [&](const ObjectId& id) {
    const auto& curve = static_cast<const CCurveObject&>(*ThePage().Find(id));
    return std::pair(curve.m_brushKind, curve.m_brushStyle);
  };
  const std::pair before = brushOf(selected);
  CKaliqView& view = m_frame.View();
  const auto draw = [&] {
    const QPoint from = view.ToDevice({100, 100}).toPoint();
    QTest::mousePress(view.viewport(), Qt::LeftButton, {}, from);
    for (int i = 1; i < 9; ++i) QTest::mouseMove(view.viewport(), from + QPoint(10 * i, 3 * i));
    QTest::mouseRelease(view.viewport(), Qt::LeftButton, {}, from + QPoint(90, 30));
    QCoreApplication::processEvents();
    return brushOf(ThePage().Current()->m_id);
  };
  const std::pair<CommandId, BrushKind> buttons[] = {{CommandId::CalligraphyBrushes, BrushKind::Calligraphy},
                                                     {CommandId::ArtisticBrushes, BrushKind::Artistic},
                                                     {CommandId::BristleBrushes, BrushKind::Bristle},
                                                     {CommandId::ScatterBrushes, BrushKind::Scatter}};
  for (const auto& [command, kind] : buttons) {
    view.ResetToolState();
    ThePage().Select(selected);
    QCoreApplication::processEvents();
    m_frame.RunCommand(command);
    QCoreApplication::processEvents();
    const auto& list = Find<ThumbnailList>(*m_frame.ShowPane(PaneId::Brushes), 1906);
    EXPECT_EQ(list.currentIndex().row(), 1);
    EXPECT_EQ(draw(), std::pair(kind, BrushesOf(kind).front().style));
    EXPECT_EQ(list.currentIndex().row(), 1);
    EXPECT_EQ(brushOf(selected), before);
  }
  // A brush that is picked means what was selected before, and is there again after another kind.
  view.ResetToolState();
  ThePage().Select(selected);
  m_frame.RunCommand(CommandId::CalligraphyBrushes);
  auto& list = Find<ThumbnailList>(*m_frame.ShowPane(PaneId::Brushes), 1906);
  emit list.clicked(list.model()->index(5, 0));
  const std::pair picked(BrushKind::Calligraphy, BrushesOf(BrushKind::Calligraphy)[4].style);
  EXPECT_EQ(brushOf(selected), picked);
  m_frame.RunCommand(CommandId::BristleBrushes);
  m_frame.RunCommand(CommandId::CalligraphyBrushes);
  EXPECT_EQ(list.currentIndex().row(), 5);
  EXPECT_EQ(draw(), picked);
  // The pane's own buttons only turn to the brushes for a curve that is selected.
  const auto turn = [&] { Find<QAbstractButton>(*m_frame.ShowPane(PaneId::Brushes), 33872).click(); };
  view.ResetToolState();
  turn();
  EXPECT_EQ(view.CurrentToolId(), ToolId::Select);
  ThePage().SelectNone();
  turn();
  EXPECT_EQ(draw().first, BrushKind::Bristle);
}

TEST_F(PanesTest, ABrushIsThereUntilThePencilIsTakenUp) {
  m_frame.resize(1400, 1000);
  m_frame.show();
  CKaliqView& view = m_frame.View();
  const auto draw = [&]() -> const CCurveObject& {
    const QPoint from = view.ToDevice({100, 100}).toPoint();
    QTest::mousePress(view.viewport(), Qt::LeftButton, {}, from);
    for (int i = 1; i < 9; ++i) QTest::mouseMove(view.viewport(), from + QPoint(10 * i, 3 * i));
    QTest::mouseRelease(view.viewport(), Qt::LeftButton, {}, from + QPoint(90, 30));
    QCoreApplication::processEvents();
    return static_cast<const CCurveObject&>(*ThePage().Current());
  };
  const Pane& strip = *m_frame.ShowPane(PaneId::QuickProperties);
  const auto hasWidth = [&] { return Find<QComboBox>(strip, 1991).isEnabled(); };
  const std::unique_ptr<Pane> palette = Open(PaneId::ColorStrip);
  const auto pickBlue = [&] { QTest::mouseClick(palette.get(), Qt::LeftButton, {}, {3 * 15 + 1, 5}); };
  constexpr ColorRef kBlue = 0xFF0000, kGreen = 0x00FF00;
  ThePage().SelectNone();
  m_frame.RunCommand(CommandId::CalligraphyBrushes);
  QCoreApplication::processEvents();
  EXPECT_FALSE(hasWidth()) << "the brush has its own";
  // The colour that was chosen last counts, wherever that was.
  pickBlue();
  EXPECT_EQ(draw().m_fillColor, kBlue);
  EXPECT_FALSE(hasWidth());
  auto& colour = Find<CXColourPicker>(strip, 1621);
  colour.SetColour(kGreen);
  emit colour.Accepted(kGreen);
  EXPECT_EQ(draw().m_fillColor, kGreen);
  pickBlue();
  EXPECT_EQ(draw().m_fillColor, kBlue) << "also when it was for the stroke before";
  // The pencil doesn't show what is selected.
  const ObjectId shape = ThePage().State().Objects().front()->m_id;
  const CDiagramObject* before = ThePage().Find(shape);
  ThePage().Select(shape);
  m_frame.RunCommand(CommandId::PencilTool);
  pickBlue();
  EXPECT_EQ(ThePage().Find(shape), before);
  EXPECT_EQ(draw().m_brushKind, BrushKind::None);
  EXPECT_TRUE(hasWidth());
  // A brush of one's own is there to be tried.
  m_frame.RunCommand(CommandId::SaveAsScatterBrush);
  EXPECT_EQ(draw().m_brushKind, BrushKind::Scatter);
  EXPECT_EQ(draw().m_brushStyle, BrushesOf(BrushKind::Scatter).back().style);
  m_frame.RunCommand(CommandId::PenTool);
  EXPECT_EQ(m_frame.Tools().style.brush.m_brushKind, BrushKind::None);
}

TEST_F(PanesTest, EachStrokeKeepsItsBrushInTheSettings) {
  EditStep step(ThePage());
  std::vector<ObjectId> ids;
  for (const int style : {2, 5}) {
    auto line =
        std::make_unique<CCurveObject>(CurveKind::Pencil, std::vector<PointF>{{0, 0}, {90, 9}, {20, 80}});
    line->m_brushKind = BrushKind::Calligraphy;
    line->m_brushStyle = style;
    ids.push_back(step.Add(std::move(line)).m_id);
  }
  step.Select(Selection{{ids[0], ids[1]}, ids[0]});
  step.Commit();
  const std::unique_ptr<Pane> pane = Open(PaneId::Brushes);
  pane->OpenedBy(CommandId::CalligraphyBrushes);
  InDialogThenOk([](QDialog& dialog) { ::Find<QDoubleSpinBox>(dialog, 1719).setValue(25); });
  Find<QAbstractButton>(*pane, 33874).click();
  for (const ObjectId& id : ids) {
    const auto& curve = static_cast<const CCurveObject&>(*ThePage().Find(id));
    EXPECT_EQ(curve.m_brushWidth, 25);
    EXPECT_EQ(curve.m_brushStyle, id == ids[0] ? 2 : 5);
  }
}
