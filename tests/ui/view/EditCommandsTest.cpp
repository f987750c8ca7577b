#include <array>

#include <QAbstractButton>
#include <QApplication>
#include <QClipboard>
#include <QLabel>
#include <QMimeData>
#include <QSignalSpy>
#include <QTemporaryDir>
#include <QTreeWidget>
#include <QUrl>

#include "EditingFixture.h"
#include "SameDocument.h"
#include "document/EditStep.h"
#include "document/SymbolLibrary.h"
#include "document/editing/CurveEditing.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LayerEditing.h"
#include "objects/curve/BrushLibrary.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextObject.h"
#include "panes/Pane.h"
#include "view/FileDrop.h"
#include "view/InplaceEditor.h"
#include "view/WorkBeside.h"

namespace {

class EditCommandsTest : public EditingTest {
protected:
  // Every object alone, some together, and all.
  std::vector<Selection> Selections() const {
    std::vector<Selection> selections{Selection{{m_ids[0], m_ids[1]}, m_ids[1]},
                                      Selection{{m_ids[0], m_ids[1], m_ids[2]}, m_ids[0]},
                                      Selection{{m_ids[9], m_ids[10]}, m_ids[10]}};
    Selection all;
    for (const ObjectId& id : m_ids) {
      selections.push_back({{id}, id});
      all.ids.insert(id);
    }
    all.current = m_ids[0];
    selections.push_back(all);
    return selections;
  }
  // Everything that a command may work with is as it was before the first.
  void StartAgain(const std::shared_ptr<const PageState>& start, const Selection& selection, ToolId tool) {
    ActivePage().Reset(start);
    ActivePage().Select(selection);
    View().SetTool(tool);
    frame.Tools().pickedStyle = start->Objects()[0];
    frame.Tools().freehandSmoothing = -1;
    frame.Tools().shapeToDraw = {};
    frame.Document().ClearAppClipboard();
    frame.Document().CopyToAppClipboard(start->Objects()[0]);
    frame.Document().SetModified(false);
  }
  // What else than the page a command may be there for.
  auto Around() {
    size_t brushes = 0;
    for (const BrushKind kind : {BrushKind::Artistic, BrushKind::Bristle, BrushKind::Scatter})
      brushes += BrushesOf(kind).size();
    return std::tuple(brushes, ActivePage().Selected(), View().CurrentToolId(), frame.Tools().shapeToDraw,
                      frame.Tools().freehandSmoothing, m_clipboard.count(), frame.Document().AppClipboard(),
                      SymbolsOf(QLatin1String(kOwnSymbols)).size());
  }

private:
  const QSignalSpy m_clipboard{QApplication::clipboard(), &QClipboard::dataChanged};
};

// In force already for most objects, or seen only where some overlap, cross themselves or have several lines.
bool MayShowNothing(CommandId id) {
  using enum CommandId;
  constexpr std::array kQuiet{TextLeft,         TextCenter,     TextRight,         NoShadow,
                              NoFill,           WindingFill,    ConvertToCurve,    BreakUpSymbol,
                              BringToPageFront, SendToPageBack, BringToLayerFront, SendToLayerBack,
                              BringForward,     SendBackward};
  return std::ranges::find(kQuiet, id) != kQuiet.end();
}

class EachGroupTest : public EditCommandsTest, public testing::WithParamInterface<size_t> {};

}  // namespace

// A case for each group, so that they run side by side.
INSTANTIATE_TEST_SUITE_P(Commands, EachGroupTest, testing::Range<size_t>(0, CommandGroups().size()));

// What was found out about a selection counts no longer when it or the page is another.
TEST_F(EditCommandsTest, AreEnabledAsOnAPageThatNobodyAskedBefore) {
  FillPage();
  Page& page = ActivePage();
  const auto enabledOn = [](const Page& asked) {
    std::vector<std::string> names;
    const SelectionFacts facts = SelectionFacts::Of(asked);
    for (const Command* command : EditingCommands())
      if (command->enabled && command->id != CommandId::Undo && command->id != CommandId::Redo &&
          command->enabled(facts))
        names.push_back(command->text);
    return names;
  };
  const auto check = [&](const char* change) {
    Page other(page.SharedState());
    other.Select(page.Selected());
    EXPECT_EQ(enabledOn(page), enabledOn(other)) << change;
  };
  const std::shared_ptr<const PageState> start = page.SharedState();
  for (const Selection& selection : Selections()) {
    page.Reset(start);
    page.Select(selection);
    check("selected");
    {
      EditStep step(page);
      for (CDiagramObject* object : step.ModifyAll(page.SelectedObjects())) {
        object->m_fillOn = !object->m_fillOn;
        object->m_layerIndex = 1;
      }
      step.Show();
      check("while it is dragged");
    }
    check("given up");
    ConvertToCurve(page);
    check("converted");
    SetLayerVisible(page, 0, false);
    check("hidden");
    page.Undo();
    check("shown again");
    page.Undo();
    check("taken back");
  }
}

TEST_P(EachGroupTest, EveryEditIsOneStepAndComesBackExactly) {
  CancelsDialogs dialogs;
  FillPage();
  Page& page = ActivePage();
  const std::shared_ptr<const PageState> start = page.SharedState();
  const QByteArray startBytes = BytesOf(start);
  for (const Command* command : EditingCommands(CommandGroups()[GetParam()])) {
    bool wasEnabled = false, didSomething = false;
    for (const Selection& selection : Selections()) {
      StartAgain(start, selection, ToolId::Draw);
      wasEnabled |= IsEnabled(*command, SelectionFacts::Of(page), frame);

      const auto before = Around();
      frame.RunCommand(command->id);
      WaitForWorkBeside(frame);
      didSomething |= dialogs.CloseAll() || Around() != before;
      const std::shared_ptr<const PageState> changed = page.SharedState();
      if (changed == start) continue;
      didSomething = true;
      EXPECT_TRUE(frame.Document().IsModified()) << command->text;
      ASSERT_TRUE(ComesBackTheSame(frame.Document().Contents(), {1120, 620})) << command->text;
      const QByteArray changedBytes = BytesOf(changed);
      const Selection selectedAfter = page.Selected();
      page.Undo();
      ASSERT_EQ(page.SharedState(), start) << command->text;
      EXPECT_EQ(BytesOf(start), startBytes) << command->text;
      EXPECT_EQ(page.Selected(), selection) << command->text;
      EXPECT_FALSE(page.CanUndo()) << command->text;
      page.Redo();
      ASSERT_EQ(page.SharedState(), changed) << command->text;
      EXPECT_EQ(BytesOf(changed), changedBytes) << command->text;
      EXPECT_EQ(page.Selected(), selectedAfter) << command->text;
    }
    EXPECT_EQ(didSomething, wasEnabled) << command->text;
  }
}

// A command that shows what it does on one kind of object shows it on each for which alone it is offered.
TEST_P(EachGroupTest, WhatCanDoNothingToAKindOfObjectIsGrey) {
  constexpr QSize kPainted{1120, 620};
  CancelsDialogs dialogs;
  FillPage();
  Page& page = ActivePage();
  const std::shared_ptr<const PageState> start = page.SharedState();
  const QImage picture = PaintedPage(*start, kPainted);
  for (const Command* command : EditingCommands(CommandGroups()[GetParam()])) {
    if (MayShowNothing(command->id)) continue;
    std::map<ObjectKind, bool> shows;
    for (const ObjectId& id : m_ids) {
      const CDiagramObject& object = *start->Find(id);
      StartAgain(start, {{id}, id}, ToolId::Select);
      const bool isOffered =
          !object.m_locked && !object.IsGrouped() && IsEnabled(*command, SelectionFacts::Of(page), frame);
      if (!isOffered || shows[object.m_objectKind]) continue;
      const auto before = Around();
      frame.RunCommand(command->id);
      WaitForWorkBeside(frame);
      shows[object.m_objectKind] =
          dialogs.CloseAll() || Around() != before || PaintedPage(page.State(), kPainted) != picture;
    }
    if (std::ranges::none_of(shows, &std::pair<const ObjectKind, bool>::second)) continue;
    for (const auto& [kind, isSeen] : shows)
      EXPECT_TRUE(isSeen) << command->text << ", kind " << static_cast<int>(kind);
  }
}

TEST_F(EditCommandsTest, StyleGoesToWhatIsClicked) {
  const ObjectId red = AddShape({100, 100, 200, 200}), green = AddShape({300, 100, 400, 200}, 0x00FF00);
  ActivePage().Select(red);
  frame.RunCommand(CommandId::GetStyle);
  EXPECT_EQ(View().CurrentToolId(), ToolId::ApplyStyle);
  QApplication::processEvents();
  EXPECT_EQ(frame.findChild<QLabel*>("ObjectFrame")->text(), "Click what shall look the same. Esc ends it.");
  Click({350, 150});
  EXPECT_EQ(ActivePage().Find(green)->m_fillColor, 0x0000FFu);
}

TEST_F(EditCommandsTest, CopyGivesAPictureToOtherPrograms) {
  ActivePage().Select(AddShape({100, 100, 200, 150}));
  frame.RunCommand(CommandId::Copy);
  // It is painted when somebody asks, but as the page was.
  frame.RunCommand(CommandId::Delete);
  const QMimeData& data = *QApplication::clipboard()->mimeData();
  EXPECT_EQ(data.data(QStringLiteral("image/x-emf")).mid(40, 4), " EMF");
  const auto picture = data.imageData().value<QImage>();
  EXPECT_EQ(picture.pixelColor(picture.rect().center()), QColor(Qt::red));
  EXPECT_EQ(picture.pixelColor(0, 0).alpha(), 0);
  EXPECT_EQ(QImage::fromData(data.data(QStringLiteral("image/png")), "PNG").convertToFormat(picture.format()),
            picture);
}

TEST_F(EditCommandsTest, PastesWhatWasCopiedLast) {
  const auto newest = [&] { return ActivePage().State().Objects().back(); };
  ActivePage().Select(AddShape({100, 100, 200, 150}));
  frame.RunCommand(CommandId::Copy);
  QApplication::clipboard()->setText(QStringLiteral("Grüße\n").repeated(20));
  frame.RunCommand(CommandId::Paste);
  ASSERT_EQ(newest()->m_objectKind, ObjectKind::Text);
  EXPECT_EQ(newest()->m_rect.Width(), 300);
  EXPECT_GT(newest()->m_rect.Height(), 20 * 16);
  ActivePage().Select(ActivePage().State().Objects()[0]->m_id);
  frame.RunCommand(CommandId::Copy);
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(newest()->m_objectKind, ObjectKind::Shape);
}

// Some programs don't answer until a while after they copied.
TEST_F(EditCommandsTest, PastesWhatIsAnsweredLate) {
  struct LateCopy : QMimeData {
    bool isReady = false;
    QStringList formats() const override { return isReady ? QMimeData::formats() : QStringList(); }
  };
  ActivePage().Select(AddShape({100, 100, 200, 150}));
  frame.RunCommand(CommandId::Copy);
  auto* copy = new LateCopy;
  copy->setText(QStringLiteral("Grüße"));
  QApplication::clipboard()->setMimeData(copy);
  frame.RunCommand(CommandId::PasteImage);
  copy->isReady = true;
  frame.RunCommand(CommandId::Paste);
  EXPECT_EQ(ActivePage().State().Objects().back()->m_objectKind, ObjectKind::Text);
}

// Beside what is there already, which may be far from what the window shows.
TEST_F(EditCommandsTest, ShowsWhatWasPastedFromElsewhere) {
  const Point size = ActivePage().m_size;
  for (int x = 0; x < size.x; x += 100) AddShape({x, 0, x + 100, size.y * 3 / 4});
  View().SetZoom(3);
  View().ScrollIntoView({0, 0, 10, 10});
  QApplication::clipboard()->setText(QStringLiteral("Grüße"));
  frame.RunCommand(CommandId::Paste);
  EXPECT_TRUE(ActivePage().PartInSight().Intersects(ActivePage().Current()->m_rect));
}

TEST_F(EditCommandsTest, PastesTheObjectsOfAnotherWindow) {
  EditStep step(ActivePage());
  auto text = std::make_unique<CTextObject>();
  text->m_rect = {100, 100, 300, 150};
  text->m_text = QStringLiteral("Summer fair");
  const ObjectId id = step.Add(std::move(text)).m_id;
  step.Commit();
  ActivePage().Select(id);
  frame.RunCommand(CommandId::Copy);
  const QMimeData& copied = *QApplication::clipboard()->mimeData();
  auto* other = new QMimeData;
  for (const QString& format : copied.formats())
    if (format != u"application/x-qt-image") other->setData(format, copied.data(format));
  other->setData(QStringLiteral("application/x-tavorin-copy"), "another 200 50");
  QApplication::clipboard()->setMimeData(other);
  frame.Document().ClearAppClipboard();
  frame.RunCommand(CommandId::Delete);

  frame.RunCommand(CommandId::Paste);
  ASSERT_EQ(ActivePage().State().Objects().size(), 1u);
  const ObjectPtr pasted = ActivePage().State().Objects()[0];
  ASSERT_EQ(pasted->m_objectKind, ObjectKind::Text);
  EXPECT_EQ(static_cast<const CTextObject&>(*pasted).m_text, "Summer fair");
  EXPECT_EQ(SizeOf(pasted->m_rect), (Point{200, 50}));
}

// As file managers copy them: with their addresses as text.
TEST_F(EditCommandsTest, PastesCopiedFilesAsPictures) {
  const QTemporaryDir folder;
  QImage photo(60, 40, QImage::Format_RGB32);
  photo.fill(Qt::blue);
  QList<QUrl> files;
  for (const char* name : {"first.png", "second.png"}) {
    const QString path = folder.filePath(QLatin1String(name));
    ASSERT_TRUE(photo.save(path));
    files += QUrl::fromLocalFile(path);
  }
  auto* data = new QMimeData;
  data->setUrls(files);
  data->setText(files.front().toString());
  QApplication::clipboard()->setMimeData(data);
  frame.RunCommand(CommandId::Paste);
  const std::vector<ObjectPtr>& objects = ActivePage().State().Objects();
  ASSERT_GE(objects.size(), 2u);
  for (const ObjectPtr& object : {objects[objects.size() - 2], objects.back()}) {
    EXPECT_EQ(object->m_objectKind, ObjectKind::Image);
    EXPECT_EQ(object->m_rect.Width(), 60);
    EXPECT_TRUE(ActivePage().Selected().ids.contains(object->m_id));
  }
  EXPECT_FALSE(objects[objects.size() - 2]->m_rect.Intersects(objects.back()->m_rect));
}

// A symbol that was dragged elsewhere comes with no file.
TEST_F(EditCommandsTest, PasteLeavesDraggedSymbols) {
  AddShape({100, 100, 200, 150});
  QApplication::clipboard()->setMimeData(DragDataOf(LibrarySymbol{}).release());
  frame.RunCommand(CommandId::Paste);
  frame.RunCommand(CommandId::PasteImage);
  EXPECT_EQ(ActivePage().State().Objects().size(), 1u);
}

// A group is taken by its handles as one object.
TEST_F(EditCommandsTest, GroupsAreResizedAsOneRightAfterGrouping) {
  const ObjectId first = AddShape({100, 100, 200, 200}), second = AddShape({200, 200, 300, 300});
  ActivePage().Select(Selection{{first, second}, first});
  GroupSelection(ActivePage());
  Drag({300, 300}, {500, 300});
  EXPECT_EQ(RectOf(second), (Rect{300, 200, 500, 300}));
}

TEST_F(EditCommandsTest, LayerPaneFollowsThePage) {
  const std::unique_ptr<Pane> pane(DescriptorOf(PaneId::Layers).make(frame));
  pane->show();
  auto* list = pane->findChild<QTreeWidget*>(QStringLiteral("1080"));
  pane->findChild<QAbstractButton*>(QStringLiteral("1081"))->click();
  QApplication::processEvents();
  ASSERT_EQ(list->topLevelItemCount(), 2);
  const auto click = [&](int row, int column) {
    const QRect cell = list->visualRect(list->model()->index(row, column));
    QTest::mouseClick(list->viewport(), Qt::LeftButton, {}, cell.center());
    QApplication::processEvents();
  };
  click(1, 2);
  EXPECT_EQ(ActivePage().Properties().currentLayer, 1);
  click(0, 0);
  EXPECT_FALSE(ActivePage().Properties().layers[0].visible);
  // The eye chooses nothing.
  EXPECT_EQ(ActivePage().Properties().currentLayer, 1);
  click(1, 1);
  EXPECT_TRUE(ActivePage().Properties().layers[1].locked);
  pane->findChild<QAbstractButton*>(QStringLiteral("1004"))->click();
  QApplication::processEvents();
  EXPECT_EQ(list->topLevelItemCount(), 1);
}

// Nothing shows which of its boxes was written in last.
TEST_F(EditCommandsTest, DeletedBranchesAreThoseThatWereClicked) {
  constexpr TableShapeId kBoxesBelow = 760;
  EditStep step(ActivePage());
  auto chart = std::make_unique<CTableObject>(kBoxesBelow, 3, 1, Rect{100, 100, 500, 300});
  for (int row = 0; row < 3; ++row)
    chart->SetTextOf({TablePart::Kind::RowHeading, row, 0}, QString::number(row));
  const ObjectId id = step.Add(std::move(chart)).m_id;
  step.Commit();
  const auto words = [&] {
    QString all;
    if (const CDiagramObject* found = ActivePage().Find(id))
      for (const ObjectText& text : found->Texts()) all += text.words + u'|';
    return all;
  };
  const auto boxOf = [&](int row) {
    const auto& table = static_cast<const CTableObject&>(*ActivePage().Find(id));
    return ToFloat(table.FrameOf({TablePart::Kind::RowHeading, row, 0}));
  };
  ASSERT_EQ(words(), "0|1|2|");
  // On the line that leads to the first box.
  ActivePage().Select(id);
  QTest::mouseClick(View().viewport(), Qt::RightButton, {}, At({boxOf(0).Centre().x, boxOf(0).y - 10}));
  frame.RunCommand(CommandId::DeleteRow);
  EXPECT_EQ(words(), "1|2|");
  ActivePage().Undo();

  struct Case {
    int box;
    std::array<const char*, 3> left;
  };
  for (const auto& [box, lefts] : {Case{1, {"0||2|", "0|2|", ""}}, Case{2, {"0|1||", "0|1|", ""}}}) {
    QTest::mouseDClick(View().viewport(), Qt::LeftButton, {}, At(boxOf(box).Centre()));
    ASSERT_TRUE(CInplaceEditor::Current());
    CInplaceEditor::CommitCurrent();
    for (const char* left : lefts) {
      frame.RunCommand(CommandId::Delete);
      EXPECT_EQ(words(), left);
    }
    for ([[maybe_unused]] const char* left : lefts) ActivePage().Undo();
  }
}
