#include <gtest/gtest.h>

#include "document/Document.h"
#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/NativeFile.h"
#include "document/Selecting.h"
#include "document/editing/ArrangeEditing.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/ClipboardEditing.h"
#include "document/editing/ConnectorEditing.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LayerEditing.h"
#include "document/editing/LinkEditing.h"
#include "document/editing/ShapingEditing.h"
#include "document/editing/TextEditing.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"

namespace {

// A page with one of each thing that belongs to another: a flow chart, a chart with its table, a photo in a
// frame, a blend and a text round its picture.
class TiesTest : public testing::Test {
protected:
  TiesTest() {
    Shape("Start", {0, 0, 100, 50});
    Shape("End", {0, 200, 100, 250});
    {
      EditStep step(page);
      step.Add(ConnectObjects(Named("Start"), Named("End"), false)).m_name = QStringLiteral("Way");
      step.Commit();
    }
    PlaceChartAt(page, 0, NewPlace(200, 0));
    Name("Chart");
    OpenDataOfShownChart(page);
    Name("Table");
    Shape("Frame", {0, 300, 100, 400});
    {
      EditStep step(page);
      auto photo = std::make_unique<CImageObject>();
      photo->m_rect = {20, 300, 120, 400};
      photo->m_name = QStringLiteral("Photo");
      step.Add(std::move(photo));
      step.Commit();
    }
    Select({"Photo", "Frame"});
    ClipSelection(page);
    Shape("Dawn", {0, 500, 50, 550});
    Shape("Dusk", {300, 500, 350, 550});
    LinkBlendObjects(page, {25, 525}, {325, 525});
    {
      EditStep step(page);
      auto text = std::make_unique<CTextObject>();
      text->m_rect = {0, 600, 300, 800};
      text->m_name = QStringLiteral("Text");
      step.Add(std::move(text));
      step.Commit();
    }
    Shape("Picture", {10, 620, 60, 660});
    Select({"Text", "Picture"});
    WrapTextAroundPicture(page, PictureWrapMode::MiddleLeft);
  }

  void Shape(const char* name, const Rect& frame) {
    EditStep step(page);
    auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, frame);
    shape->m_name = QString::fromLatin1(name);
    shape->m_fillOn = true;
    step.Add(std::move(shape));
    step.Commit();
  }
  // The current object.
  void Name(const char* name) {
    EditStep step(page);
    step.Modify(page.Selected().current).m_name = QString::fromLatin1(name);
    step.Commit();
  }
  const CDiagramObject& Named(const QString& name) const {
    for (const ObjectPtr& object : page.State().Objects())
      if (object->m_name == name) return *object;
    throw std::runtime_error("no " + name.toStdString());
  }
  // The first one becomes the current object.
  void Select(const QStringList& names) {
    Selection selection{{}, Named(names.front()).m_id};
    for (const QString& name : names) selection.ids.insert(Named(name).m_id);
    page.Select(selection);
  }

  static std::string TiesOf(const PageState& page) {
    QStringList ties;
    QMap<QString, QStringList> sets;
    for (const ObjectPtr& object : page.Objects()) {
      for (const ObjectId& id : object->JoinedObjects())
        ties += object->m_name + u'>' + (page.Find(id) ? page.Find(id)->m_name : QStringLiteral("?"));
      if (object->m_linked) sets[u'c' + object->m_linkName] += object->m_name;
      if (!object->m_blendName.isEmpty()) sets[u'b' + object->m_blendName] += object->m_name;
    }
    for (QStringList& set : sets) {
      set.sort();
      ties += set.join(u'+');
    }
    ties.sort();
    return ties.join(u' ').toStdString();
  }
  std::string Ties() const { return TiesOf(page.State()); }

  CKaliqDoc document;
  Page& page = document.ActivePage();
  const std::string kAll = "Chart>Table Dawn+Dusk Frame+Photo Text>Picture Way>End Way>Start";
};

}  // namespace

TEST_F(TiesTest, LastThroughAllThatMovesOrReplacesOneSide) {
  ASSERT_EQ(Ties(), kAll);
  AddLayer(page);
  const QStringList names{"Start", "End",  "Way",  "Chart", "Table",  "Frame",
                          "Photo", "Dawn", "Dusk", "Text",  "Picture"};
  for (const QString& name : names) {
    const size_t count = page.State().Objects().size();
    Select({name});
    ChooseLayer(page, 1);
    CutSelection(document);
    PasteObjects(document, {});
    EXPECT_EQ(Ties(), kAll) << name.toStdString() << " was cut and pasted";
    EXPECT_EQ(Named(name).m_layerIndex, 1);
    // The next ones are copies.
    PasteObjects(document, {});
    EXPECT_GT(page.State().Objects().size(), count);
    for (int i = 0; i < 3; ++i) page.Undo();
    ChooseLayer(page, 0);

    Select({name});
    ConvertToCurve(page);
    EXPECT_EQ(Ties(), kAll) << name.toStdString() << " became a curve";
    Select({name});
    DeleteSelection(page);
    page.Undo();
    EXPECT_EQ(Ties(), kAll);
  }
  SelectAll(page);
  CutSelection(document);
  PasteObjects(document, {});
  EXPECT_EQ(Ties(), kAll);
  PasteObjects(document, {});
  // Copies have no names yet.
  const std::string copied = TiesOf(PageState(page.Properties(), page.SelectedObjects()));
  EXPECT_EQ(std::ranges::count(copied, '>') + std::ranges::count(copied, '+'), 6);

  DocumentContents contents;
  contents.pages.push_back({page.SharedState(), {}});
  EXPECT_EQ(TiesOf(*ReadDocument(WriteDocument(contents)).contents.pages.at(0).state), Ties());
}

TEST_F(TiesTest, GoToWhatBecomesOfSeveral) {
  Shape("Lid", {20, 180, 60, 210});
  Select({"End", "Lid"});
  EXPECT_EQ(ShapeSelection(page, Shaping::Unite), QString());
  EXPECT_EQ(Ties(), "Chart>Table Dawn+Dusk Frame+Photo Text>Picture Way>End Way>Start");
  page.Undo();

  // What a frame shows takes no part, and the new frame lies below it again.
  Shape("Ear", {90, 320, 130, 360});
  for (const Shaping shaping : {Shaping::Unite, Shaping::Subtract}) {
    Select({"Ear", "Frame", "Photo"});
    EXPECT_EQ(ShapeSelection(page, shaping), QString());
    EXPECT_EQ(Ties(), kAll);
    EXPECT_LT(page.State().PositionOf(Named("Frame").m_id), page.State().PositionOf(Named("Photo").m_id));
    page.Undo();
  }
}

TEST_F(TiesTest, EndOneByOne) {
  Select({"Dawn", "Photo"});
  ClipSelection(page);
  Select({"Dusk"});
  DeleteSelection(page);
  EXPECT_TRUE(Named("Dawn").IsLinkedTo(Named("Photo")));
  EXPECT_TRUE(Named("Dawn").m_blendName.isEmpty());
}

TEST_F(TiesTest, WhatReplacesAnObjectStaysInItsPlace) {
  AddLayer(page);
  const auto place = [&](const char* name) {
    return std::pair(Named(name).m_layerIndex, page.State().PositionOf(Named(name).m_id));
  };
  ChooseLayer(page, 1);
  Shape("Low", {800, 0, 850, 50});
  Shape("Cover", {800, 0, 850, 50});
  ChooseLayer(page, 0);
  const auto before = place("Low");
  constexpr void (*kReplacing[])(Page&) = {ConvertToCurve, BreakUpSelection, ConvertStrokeToShape};
  for (const auto replace : kReplacing) {
    Select({"Low"});
    replace(page);
    EXPECT_EQ(place("Low"), before);
    page.Undo();
  }
}

// Also where one of its layers is locked or hidden.
TEST_F(TiesTest, AGroupStaysWhole) {
  class Listener final : public PageListener {
  public:
    void EditRefused(Page&, const QString& reason) override { reasons += reason; }
    QStringList reasons;
  } listener;
  AddLayer(page);
  ChooseLayer(page, 1);
  Shape("Roof", {800, 0, 850, 50});
  ChooseLayer(page, 0);
  Shape("House", {800, 50, 850, 100});
  Select({"House", "Roof"});
  GroupSelection(page);
  SetLayerLocked(page, 1, true);
  page.AddListener(&listener);
  const auto before = page.SharedState();
  RotateSelection(page, 90);
  FlipSelection(page, Direction::Across);
  DeleteSelection(page);
  CutSelection(document);
  EXPECT_TRUE(document.AppClipboard().empty());
  {
    EditStep step(page);
    MoveObjects(step, page.SelectedObjects(), 5, 5);
    ResizeObjects(step, page.SelectedObjects(), {800, 0, 900, 200});
    step.Commit();
  }
  EXPECT_EQ(page.SharedState(), before);
  EXPECT_EQ(listener.reasons.size(), 5);
  EXPECT_TRUE(listener.reasons.back().contains("a part of the group lies on a locked layer"));
  page.RemoveListener(&listener);
}
