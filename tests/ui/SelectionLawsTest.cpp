#include <gtest/gtest.h>
#include <map>
#include <ranges>

#include <QPushButton>
#include <QTest>

#include "AlikeObjects.h"
#include "OneFieldUser.h"
#include "app/MainFrame.h"
#include "commands/CommandTable.h"
#include "commands/FileCommands.h"
#include "commands/PageCommands.h"
#include "commands/PaneCommands.h"
#include "commands/WindowCommands.h"
#include "document/EditStep.h"
#include "document/ObjectRecords.h"
#include "document/Selecting.h"
#include "document/editing/GroupEditing.h"
#include "document/editing/LayerEditing.h"
#include "document/editing/MeshEditing.h"
#include "document/records/BaseFields.h"
#include "objects/image/ImageObject.h"
#include "objects/table/TableObject.h"
#include "panes/Pane.h"
#include "view/ToolOptions.h"
#include "view/WorkBeside.h"

// A command means everything that is selected: it does to each object what it does to that one alone, and
// nothing else on the page changes. Every command and every pane is tried on two objects of each kind, which
// differ in what it must not level, and on all kinds together, each by itself and all in one group.

namespace {

// --- What stands apart ---

// Groups of commands for files, pages, panes and windows are left out, too.
struct LeftOut {
  const char* why;
  std::vector<CommandId> commands;
};
const LeftOut kLeftOut[] = {
    {"goes through the history", {CommandId::Undo, CommandId::Redo}},
    {"copies, selects or looks for something",
     {CommandId::Copy, CommandId::CopyImage, CommandId::ClearKeptObjects, CommandId::SelectAll,
      CommandId::GetStyle, CommandId::Search, CommandId::FindNext, CommandId::SpellCheck}},
    {"asks for a file",
     {CommandId::SaveAsImage, CommandId::InsertImage, CommandId::ApplyPicture, CommandId::ImportTable,
      CommandId::ExportTable, CommandId::AnimatedGif}},
    {"puts something new on the page",
     {CommandId::Paste, CommandId::PasteImage, CommandId::InsertTable, CommandId::InsertChart,
      CommandId::InsertCalendar, CommandId::InsertBarCode, CommandId::WordArt, CommandId::SymbolCharacter}},
    {"saves a symbol or a brush",
     {CommandId::SaveAsSymbol, CommandId::SaveAsBristleBrush, CommandId::SaveAsArtisticBrush,
      CommandId::SaveAsScatterBrush}},
    {"takes up a mouse tool or sets it",
     {CommandId::SelectionTool,
      CommandId::TextTool,
      CommandId::PencilTool,
      CommandId::RotateByAngle,
      CommandId::Blend,
      CommandId::DeleteSegment,
      CommandId::Knife,
      CommandId::Roughen,
      CommandId::FloodFill,
      CommandId::ActiveFill,
      CommandId::PickImageColor,
      CommandId::SelectPixelRectangle,
      CommandId::SelectPixelEllipse,
      CommandId::SelectPixelsFreehand,
      CommandId::FreehandSmoothing0,
      CommandId::FreehandSmoothing1,
      CommandId::FreehandSmoothing3,
      CommandId::FreehandSmoothing5,
      CommandId::FreehandSmoothing10,
      CommandId::FreehandSmoothing20,
      CommandId::FreehandSmoothing30,
      CommandId::FreehandSmoothing50,
      CommandId::FreehandSmoothing80,
      CommandId::FreehandSmoothing100,
      CommandId::FreehandSmoothing120,
      CommandId::FreehandSmoothing150}},
    {"moves objects to where others are",
     {CommandId::AlignLeft, CommandId::AlignRight, CommandId::AlignTop, CommandId::AlignBottom,
      CommandId::CenterHorizontally, CommandId::CenterVertically, CommandId::CenterOnPage,
      CommandId::SpaceAcross, CommandId::SpaceDown, CommandId::SameWidth, CommandId::SameHeight}},
    {"moves one thing in the drawing order",
     {CommandId::BringToPageFront, CommandId::SendToPageBack, CommandId::BringToLayerFront,
      CommandId::SendToLayerBack, CommandId::BringForward, CommandId::SendBackward}},
    {"turns all as one thing, which the laws of objects try",
     {CommandId::FlipHorizontally, CommandId::FlipVertically, CommandId::RotateLeft, CommandId::RotateRight}},
    {"makes one thing of several or parts it",
     {CommandId::Group, CommandId::Ungroup, CommandId::Clip, CommandId::ReleaseClip, CommandId::Link,
      CommandId::Weld, CommandId::Combine, CommandId::Intersect, CommandId::Unite, CommandId::Subtract,
      CommandId::Exclude, CommandId::MixImages, CommandId::CombineImages}},
    {"means a text and the picture above it",
     {CommandId::WrapUpperLeft, CommandId::WrapMiddleLeft, CommandId::WrapMiddleRight, CommandId::WrapCenter,
      CommandId::NoWrap}},
    {"means the part of a photo that the mouse selected",
     {CommandId::CropImage, CommandId::TrimImage, CommandId::PixelateImage, CommandId::FadeImagePart}},
    {"means what is picked of one curve or mesh",
     {CommandId::AddPoint, CommandId::DeletePoint, CommandId::MakePointCorner, CommandId::SmoothPoint,
      CommandId::SymmetricalPoint, CommandId::MakeStraightLine, CommandId::BreakPath,
      CommandId::AddMeshIntersection, CommandId::AddMeshRow, CommandId::AddMeshColumn,
      CommandId::DeleteMeshIntersection, CommandId::DeleteMeshRow, CommandId::DeleteMeshColumn,
      CommandId::ApplyToMeshRow, CommandId::ApplyToMeshColumn, CommandId::RemoveMeshNodeColor}},
    {"means one picked cell", {CommandId::SplitCell}},
    {"edits a list that all calendars share", {CommandId::PublicHolidays}},
    {"adds captions in several steps", {CommandId::SubheadingStyle}},
};

const std::map<PaneId, const char*> kPanesLeftOut{
    {PaneId::Drawings, "takes up a mouse tool"},
    {PaneId::Eraser, "takes up a mouse tool"},
    {PaneId::Smudge, "takes up a mouse tool"},
    {PaneId::Liquid, "takes up a mouse tool"},
    {PaneId::SmoothCorner, "takes up a mouse tool"},
    {PaneId::Libraries, "puts something new on the page"},
    {PaneId::Layers, "works on layers"},
};

// These work on one object. For several they do it to one of them, or are grey.
constexpr CommandId kForOne[] = {
    CommandId::FormattedText, CommandId::EditChartLabels, CommandId::January,      CommandId::February,
    CommandId::March,         CommandId::April,           CommandId::May,          CommandId::June,
    CommandId::July,          CommandId::August,          CommandId::September,    CommandId::October,
    CommandId::November,      CommandId::December,        CommandId::EditCurve,    CommandId::EditChartData,
    CommandId::CreateChart,   CommandId::AddRow,          CommandId::InsertRow,    CommandId::DeleteRow,
    CommandId::AddColumn,     CommandId::InsertColumn,    CommandId::DeleteColumn, CommandId::MergeCells,
};
// Their dialogs list rows or columns, of which other kinds of table have others.
constexpr CommandId kForTablesAlike[] = {CommandId::RowHeight, CommandId::ColumnWidth,
                                         CommandId::TableAlignment};
// While cells are picked, these mean only their words: nobody wants to lose another table.
constexpr CommandId kForPickedCellsAlone[] = {CommandId::Delete, CommandId::Cut};
// The handles that they show are those of one object. For several they are grey.
constexpr CommandId kOnlyForOne[] = {
    CommandId::Skew,           CommandId::PerspectiveWarp, CommandId::EnvelopeArc,
    CommandId::EnvelopeSmooth, CommandId::EnvelopeFree,    CommandId::EnvelopeStraight,
};

template <class List>
bool Has(const List& list, const auto& item) {
  return std::ranges::find(list, item) != std::ranges::end(list);
}

// Those that do something to objects.
std::vector<const Command*> TriedCommands() {
  const std::array others{FileCommands().data(), PageCommands().data(), PaneCommands().data(),
                          WindowCommands().data()};
  std::vector<const Command*> tried;
  for (const std::span<const Command> group : CommandGroups()) {
    if (Has(others, group.data())) continue;
    for (const Command& command : group) {
      const auto isHere = [&](const LeftOut& row) { return Has(row.commands, command.id); };
      if (std::ranges::none_of(kLeftOut, isHere)) tried.push_back(&command);
    }
  }
  return tried;
}

// --- What an edit does ---

struct Change {
  // False where the command is grey.
  bool isPossible = false;
  // Of the objects that were there; null for those that went.
  std::map<ObjectId, ObjectPtr> objects = {};
  std::vector<ObjectPtr> added = {};
  // What is selected afterwards.
  QSet<ObjectId> selected = {};

  void Add(const Change& more) {
    isPossible |= more.isPossible;
    for (const auto& [id, object] : more.objects) objects[id] = object;
    added.insert(added.end(), more.added.begin(), more.added.end());
    selected |= more.selected;
  }
  bool IsNone() const { return objects.empty() && added.empty(); }
};

// Names of groups and pairs, noise and smoke are others each time.
ObjectPtr WithoutChance(const ObjectPtr& object) {
  if (!object) return {};
  std::unique_ptr<CDiagramObject> copy = object->Clone();
  copy->m_groupName = copy->m_linkName = copy->m_blendName = QString();
  if (auto* image = dynamic_cast<CImageObject*>(copy.get()))
    for (PixelEdit& edit : image->m_pixelEdits)
      if (edit.kind == PixelEditKind::Noise || edit.kind == PixelEditKind::Smoke) edit.values.front() = 0;
  return copy;
}

Change DoneBetween(const PageState& before, const PageState& after) {
  Change change{true};
  for (const ObjectPtr& object : before.Objects()) {
    const ObjectPtr now = FindShared(after, object->m_id);
    if (now != object && !(now && IsStoredAlike(*now, *object)))
      change.objects[object->m_id] = WithoutChance(now);
  }
  for (const ObjectPtr& object : after.Objects())
    if (!before.Find(object->m_id)) change.added.push_back(WithoutChance(object));
  return change;
}

// Empty where they are alike.
QString DifferenceOf(const CDiagramObject* is, const CDiagramObject* expected) {
  if (!is || !expected) return is == expected ? QString() : is ? " is still there" : " is gone";
  if (is->m_objectKind != expected->m_objectKind) return " is of another kind";
  QString difference;
  for (const auto rows : {BaseFields(), FindObjectRecord(is->m_objectKind)->fields}) {
    for (const FieldRow<CDiagramObject>& row : rows) {
      if (row.isSame(*is, *expected)) continue;
      QByteArray now, alone;
      row.write(*is, now);
      row.write(*expected, alone);
      difference += QStringLiteral(" %1 %2, alone %3;").arg(row.name, now.left(40), alone.left(40));
    }
  }
  if (difference.isEmpty() && !IsStoredAlike(*is, *expected)) return " differs in its parts or pixels";
  return difference;
}

// --- The law ---

// A command, or a field of a pane.
struct Deed {
  // As the lists above say.
  enum class Means { Each, One, OnlyOne };
  Means means = Means::Each;
  bool isForPickedCellsAlone = false;
  bool isForTablesAlike = false;
  // Takes a group as one thing.
  bool keepsGroups = false;
  bool isPane = false;
  // Means lines only where nothing else is selected.
  bool isForAreas = false;
  // Which is changed first; without a name it is the first one of whatever opens.
  QString field = {};
  std::function<bool()> isPossible;
  std::function<void()> run;
};

// By the number of the share that is tried: the shards of the tests take one each.
class SelectionLawsTest : public testing::TestWithParam<size_t> {
protected:
  static constexpr size_t kShares = 8;
  static bool IsMine(size_t number) { return number % kShares == GetParam(); }

  SelectionLawsTest() {
    // Three layers to move things to.
    for (int i = 0; i < 2; ++i) AddLayer(ThePage());
    EditStep step(ThePage());
    // To clip with what lies on it. It is never selected.
    m_names[step.Add(Samples().front().make({0, 0, 1300, 900})).m_id] = QStringLiteral("ground");
    for (const Sample& sample : SamplesOfAll()) AddPair(step, sample);
    step.Commit();
    for (const char* mesh : {"mesh 1", "mesh 2"}) {
      ThePage().Select(IdOf(mesh));
      ThePage().PickOfMesh({.kind = MeshPick::Kind::Node, .row = 1, .column = 1});
      ColourPickedOfMesh(ThePage(), MakeColorRef(200, 30, 30));
    }
    m_start = ThePage().SharedState();
    ThePage().Select(Selection{{m_ids.begin(), m_ids.end()}, m_ids.front()});
    GroupSelection(ThePage());
    m_grouped = ThePage().SharedState();
    m_frame.Tools().pickedStyle = FindShared(*m_start, IdOf("shape 1"));
  }

  ObjectId IdOf(const char* name) const {
    return *std::ranges::find(m_ids, QLatin1String(name), [&](const ObjectId& id) { return m_names.at(id); });
  }

  Deed DeedOf(const Command& command) {
    using enum Deed::Means;
    return {.means = Has(kForOne, command.id)       ? One
                     : Has(kOnlyForOne, command.id) ? OnlyOne
                                                    : Each,
            .isForPickedCellsAlone = Has(kForPickedCellsAlone, command.id),
            .isForTablesAlike = Has(kForTablesAlike, command.id),
            .isPossible = [&] { return IsEnabled(command, SelectionFacts::Of(ThePage()), m_frame); },
            .run = [&] { m_frame.RunCommand(command.id); }};
  }

  Deed DeedOf(const PaneDescriptor& pane) {
    constexpr std::array kOfGroups{PaneId::CircularPattern, PaneId::RectangularPattern, PaneId::SpiralPattern,
                                   PaneId::CastShadow, PaneId::Reflection};
    // A photo has factors where others have a color, but opacity is for all.
    const char* field = pane.id == PaneId::ColorBalance ? "1120" : "";
    return {.keepsGroups = Has(kOfGroups, pane.id),
            .isPane = true,
            .isForAreas = pane.id == PaneId::ColorStrip,
            .field = QLatin1String(field),
            .isPossible = [&] { return ShownObject(ThePage(), pane.CanTake()) != nullptr; },
            .run = [&] { UsePane(pane); }};
  }
  // Made anew each time, as it keeps what the user set.
  void UsePane(const PaneDescriptor& descriptor) {
    const std::unique_ptr<Pane> pane(descriptor.make(m_frame));
    pane->LoadFrom(ShownObject(ThePage(), descriptor.CanTake()));
    const std::shared_ptr<const PageState> before = ThePage().SharedState();
    m_user.Use(*pane);
    // The strip of colours has no parts.
    if (descriptor.id == PaneId::ColorStrip) QTest::mouseClick(pane.get(), Qt::LeftButton, {}, {65, 5});
    // The page follows at once where it shows the effect already.
    if (ThePage().SharedState() != before) return;
    for (auto* button : pane->findChildren<QPushButton*>())
      if (button->text() == QStringLiteral("Apply")) button->click();
  }

  void AddPair(EditStep& step, const Sample& sample) {
    const int place = static_cast<int>(m_ids.size() / 2);
    const int left = 30 + place % 4 * 300, top = 30 + place / 4 * 160;
    for (const bool isSecond : {false, true}) {
      CDiagramObject& added = step.Add(isSecond ? MakeSecond(sample, {left + 140, top, left + 270, top + 90})
                                                : MakeFirst(sample, {left, top, left + 110, top + 90}));
      added.m_layerIndex = isSecond;
      m_ids.push_back(added.m_id);
      m_names[added.m_id] = QStringLiteral("%1 %2").arg(sample.name).arg(isSecond ? 2 : 1);
    }
  }

  Page& ThePage() { return m_frame.ActivePage(); }

  // False where it is grey.
  bool Run(const Deed& deed, const Selection& selection) {
    ThePage().Select(selection);
    if (!deed.isPossible()) return false;
    deed.run();
    m_user.AnswerOpenDialogs(m_frame);
    WaitForWorkBeside(m_frame);
    m_frame.View().ResetToolState();
    return true;
  }
  Change Do(const Deed& deed, const Selection& selection) {
    ThePage().Reset(m_start);
    if (!Run(deed, selection)) return {};
    Change change = DoneBetween(*m_start, ThePage().State());
    change.selected = ThePage().Selected().ids;
    return change;
  }

  // Tells what differs.
  QString Compare(const Change& now, const Change& expected) const {
    QString difference;
    for (const ObjectPtr& before : m_start->Objects()) {
      const ObjectId& id = before->m_id;
      const auto in = [&](const Change& change) {
        const auto found = change.objects.find(id);
        return found == change.objects.end() ? before : found->second;
      };
      const QString own = DifferenceOf(in(now).get(), in(expected).get());
      if (own.isEmpty()) continue;
      difference += QStringLiteral(" [%1:%2]")
                        .arg(m_names.at(id),
                             now.objects.contains(id) ? own.left(200) : QStringLiteral(" stays as it was"));
    }
    return difference + DifferenceOfAdded(now.added, expected.added) + DifferenceOfSelected(now, expected);
  }
  // In any order.
  static QString DifferenceOfAdded(std::vector<ObjectPtr> now, const std::vector<ObjectPtr>& expected) {
    if (now.size() != expected.size())
      return QStringLiteral(" [%1 new objects, alone %2]").arg(now.size()).arg(expected.size());
    for (const ObjectPtr& object : expected) {
      const auto same = std::ranges::find_if(
          now, [&](const ObjectPtr& other) { return DifferenceOf(other.get(), object.get()).isEmpty(); });
      if (same == now.end()) return " [new object:" + DifferenceOf(now.front().get(), object.get()) + ']';
      now.erase(same);
    }
    return {};
  }
  QString DifferenceOfSelected(const Change& now, const Change& expected) const {
    const auto countNew = [this](const QSet<ObjectId>& selected) {
      return std::ranges::count_if(selected, [this](const ObjectId& id) { return !m_names.contains(id); });
    };
    QStringList lost;
    for (const ObjectId& id : expected.selected - now.selected)
      if (const CDiagramObject* object = m_start->Find(id); object && !object->m_locked)
        lost += m_names.at(id);
    if (!lost.isEmpty()) return " [no longer selected: " + lost.join(", ") + ']';
    if (countNew(now.selected) != countNew(expected.selected)) return " [selects not all that is new]";
    return {};
  }

  // What happens to each of them alone.
  Change ExpectedOf(std::span<const ObjectId> selected) const {
    Change expected;
    for (const ObjectId& id : selected) expected.Add(m_alone.at(id));
    return expected;
  }

  QString TryOn(const Deed& deed, const Selection& selection, const Change& expected) {
    using enum Deed::Means;
    m_user.TakeFieldsSeen();
    const Change now = Do(deed, selection);
    // Words and data are one object's own, and no dialog shows them for several.
    const QStringList fields = m_user.TakeFieldsSeen();
    if (!fields.isEmpty() && !fields.contains(m_user.Field()) && m_user.Field() != OneFieldUser::kNoField)
      return {};
    if (!now.isPossible) return expected.isPossible && deed.means == Each ? " is grey" : "";
    if (deed.means == OnlyOne) return " isn't grey";
    ThePage().Undo();
    if (ThePage().CanUndo() || ThePage().SharedState() != m_start) return " takes several steps to undo";
    const auto isAllThereIs = [&](const ObjectId& id) { return Compare(now, m_alone[id]).isEmpty(); };
    if (deed.means == One && std::ranges::any_of(selection.ids, isAllThereIs)) return {};
    return Compare(now, expected);
  }
  void Check(const Deed& deed, const Selection& selection, const Change& expected, const QString& situation) {
    const QString difference = TryOn(deed, selection, expected);
    if (!difference.isEmpty())
      m_differences += situation + ", " + m_names[selection.current] + " current:" + difference;
  }

  using Pair = std::array<ObjectId, 2>;

  // Two alike that can take it.
  std::vector<Pair> Pairs() {
    std::vector<Pair> pairs;
    for (size_t i = 0; i < m_ids.size(); i += 2)
      if (m_alone[m_ids[i]].isPossible || m_alone[m_ids[i + 1]].isPossible)
        pairs.push_back({m_ids[i], m_ids[i + 1]});
    return pairs;
  }
  void TryPair(const Deed& deed, const Pair& pair, const ObjectId& current, const QString& situation) {
    Check(deed, {{pair.begin(), pair.end()}, current}, ExpectedOf(pair), situation);
  }
  void TryField(const Deed& deed, const QString& field, const Pair& pair, const QString& situation) {
    m_user.ChooseField(field);
    TryAlone(deed, pair);
    TryPair(deed, pair, pair.front(), situation + ", field " + field);
  }
  // Both have the effect of the pane already, each with settings of its own.
  void TryWithEffect(const Deed& pane, const QString& field, const QString& another, const Pair& pair) {
    ThePage().Reset(m_start);
    m_user.ChooseField(OneFieldUser::kNoField);
    Run(pane, {{pair[0]}, pair[0]});
    m_user.ChooseField(another);
    Run(pane, {{pair[1]}, pair[1]});
    std::shared_ptr<const PageState> page = ThePage().SharedState();
    // It may have made other objects of them.
    if (!page->HasSameOrderAs(*m_start)) return;
    std::swap(m_start, page);
    TryField(pane, field, pair, "two alike with the effect");
    std::swap(m_start, page);
  }
  // Cells are picked of the current table; any other is meant as a whole.
  void TryPickedCells(const Deed& deed) {
    for (size_t i = 0; i < m_ids.size(); ++i) {
      const ObjectId table = m_ids[i], other = m_ids[i ^ 1];
      const auto* grid = dynamic_cast<const CTableObject*>(m_start->Find(table));
      if (!grid || !grid->Traits().IsGrid()) continue;
      const CellPick pick{CellPick::Kind::Cells, {1, 2, 1, 1}};
      Change expected = Do(deed, {{table}, table, {}, pick});
      m_doesSomething |= !expected.IsNone();
      if (!deed.isForPickedCellsAlone) expected.Add(m_alone[other]);
      Check(deed, {{table, other}, table, {}, pick}, expected, "picked cells");
    }
  }
  void TryAll(const Deed& deed, const QString& situation) {
    const auto can = [&](const ObjectId& id) { return m_alone[id].isPossible; };
    const auto isLine = [&](const ObjectId& id) {
      return m_names[id].startsWith("connector") || m_names[id].startsWith("pen curve");
    };
    std::vector<ObjectId> meant = m_ids;
    if (deed.isForAreas) std::erase_if(meant, isLine);
    for (const auto& current : {std::ranges::find_if(m_ids, can), std::ranges::find_if_not(m_ids, can)})
      if (current != m_ids.end())
        Check(deed, {{m_ids.begin(), m_ids.end()}, *current}, ExpectedOf(meant), situation);
  }
  void TryAlone(const Deed& deed, std::span<const ObjectId> objects) {
    for (const ObjectId& id : objects) {
      m_alone[id] = Do(deed, {{id}, id});
      m_doesSomething |= !m_alone[id].IsNone();
      for (const QString& field : m_user.TakeFieldsSeen()) m_fields[field].push_back(id);
    }
  }
  // A member picked by itself is meant alone.
  void TryInGroup(const Deed& deed) {
    std::swap(m_start, m_grouped);
    TryAlone(deed, m_ids);
    TryAll(deed, "a group");
    std::swap(m_start, m_grouped);
  }

  // One field on everything, each other one on two alike.
  void TryAllFields(const Deed& deed) {
    m_user.ChooseField(deed.field);
    m_fields.clear();
    TryAlone(deed, m_ids);
    const std::map<QString, std::vector<ObjectId>> fields = m_fields;
    const QString first = m_user.Field();
    const std::vector<Pair> pairs = Pairs();
    for (const Pair& pair : pairs)
      for (const ObjectId& current : pair) TryPair(deed, pair, current, "two alike");
    TryPickedCells(deed);
    if (!deed.isForTablesAlike) TryAll(deed, "all kinds");
    if (!deed.isForTablesAlike && !deed.keepsGroups) TryInGroup(deed);
    // Several kinds have a field: each is tried on another.
    size_t turn = 0;
    QString another = OneFieldUser::kNoField;
    for (const auto& [field, objects] : fields) {
      const ObjectId& object = objects[turn++ % objects.size()];
      const Pair& pair = *std::ranges::find_if(pairs, [&](const Pair& two) { return Has(two, object); });
      if (field != first) TryField(deed, field, pair, "two alike");
      if (deed.isPane) TryWithEffect(deed, field, another, pair);
      another = field;
    }
    // Nobody touched anything, and each keeps what it has. The button of a pane means all that shows.
    if (fields.empty() || deed.isPane) return;
    for (const Pair& pair : pairs) TryField(deed, OneFieldUser::kNoField, pair, "two alike");
  }

  void Try(const Deed& deed, const char* name) {
    m_differences.clear();
    m_doesSomething = false;
    TryAllFields(deed);
    EXPECT_TRUE(m_doesSomething) << name << " does nothing to any object";
    if (m_differences.isEmpty()) return;
    ADD_FAILURE() << name << " fails in " << m_differences.size() << " situations:\n  "
                  << m_differences.mid(0, 6).join("\n  ").toStdString();
  }

  CMainFrame m_frame;
  OneFieldUser m_user;
  std::vector<ObjectId> m_ids;
  std::map<ObjectId, QString> m_names;
  // The page as each try finds it, and the same with all that is selected in one group.
  std::shared_ptr<const PageState> m_start, m_grouped;
  std::map<ObjectId, Change> m_alone;
  // Of dialogs and panes, with the objects that they were opened for.
  std::map<QString, std::vector<ObjectId>> m_fields;
  QStringList m_differences;
  bool m_doesSomething = false;
};

}  // namespace

TEST_P(SelectionLawsTest, HoldForCommands) {
  size_t number = 0;
  for (const Command* command : TriedCommands()) {
    if (!IsMine(number++)) continue;
    Try(DeedOf(*command), command->text);
  }
}

TEST_P(SelectionLawsTest, HoldForPanes) {
  size_t number = 0;
  // Where some have the effect and others lack it, these get the settings of the one that is shown.
  std::erase_if(m_ids, [&](const ObjectId& id) { return m_names[id].startsWith("shape with shadow"); });
  for (const PaneDescriptor& pane : PaneDescriptors()) {
    if (kPanesLeftOut.contains(pane.id) || !IsMine(number++)) continue;
    Try(DeedOf(pane), pane.caption);
  }
}

INSTANTIATE_TEST_SUITE_P(Share, SelectionLawsTest, testing::Range<size_t>(0, 8));
