#include <gtest/gtest.h>
#include <map>
#include <ranges>

#include <QAbstractButton>
#include <QAbstractItemView>
#include <QApplication>
#include <QButtonGroup>
#include <QColorDialog>
#include <QComboBox>
#include <QFileDialog>
#include <QLineEdit>
#include <QPlainTextEdit>
#include <QTimer>

#include "app/MainFrame.h"
#include "commands/CommandTable.h"
#include "controls/NumberBox.h"
#include "controls/XColourPicker.h"
#include "core/laws/Subjects.h"
#include "document/EditStep.h"
#include "document/ObjectRecords.h"
#include "document/Selecting.h"
#include "document/records/BaseFields.h"
#include "objects/calendar/CalendarObject.h"
#include "objects/chart/GraphObject.h"
#include "objects/connector/Connector.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"
#include "ui/ModalDialog.h"
#include "ui/view/EditingFixture.h"
#include "view/WorkBeside.h"

// A command means everything that is selected: it does to each object what it does to that one alone, and
// nothing else on the page changes. Every command is tried on two objects of each kind, which differ in what
// it must not level, and on all kinds together.

namespace {

// What is no edit of each object by itself.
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
    {"moves objects to where others are",
     {CommandId::AlignLeft, CommandId::AlignRight, CommandId::AlignTop, CommandId::AlignBottom,
      CommandId::CenterHorizontally, CommandId::CenterVertically, CommandId::CenterOnPage,
      CommandId::SpaceAcross, CommandId::SpaceDown, CommandId::SameWidth, CommandId::SameHeight}},
    {"turns all as one thing, which the laws of objects try",
     {CommandId::FlipHorizontally, CommandId::FlipVertically, CommandId::RotateLeft, CommandId::RotateRight}},
    {"makes one thing of several",
     {CommandId::Group, CommandId::Clip, CommandId::Link, CommandId::Weld, CommandId::Combine,
      CommandId::Intersect, CommandId::Unite, CommandId::Subtract, CommandId::Exclude, CommandId::MixImages,
      CommandId::CombineImages}},
    {"moves one thing in the drawing order",
     {CommandId::BringToPageFront, CommandId::SendToPageBack, CommandId::BringToLayerFront,
      CommandId::SendToLayerBack, CommandId::BringForward, CommandId::SendBackward}},
    {"takes up a mouse tool",
     {CommandId::SelectionTool, CommandId::TextTool, CommandId::PencilTool, CommandId::RotateByAngle,
      CommandId::Blend, CommandId::DeleteSegment, CommandId::Knife, CommandId::Roughen, CommandId::FloodFill,
      CommandId::PickImageColor, CommandId::SelectPixelRectangle, CommandId::SelectPixelEllipse,
      CommandId::SelectPixelsFreehand}},
    {"means one object",
     {CommandId::EditCurve, CommandId::EditChartData, CommandId::CropImage, CommandId::TrimImage,
      CommandId::AddRow, CommandId::InsertRow, CommandId::DeleteRow, CommandId::AddColumn,
      CommandId::InsertColumn, CommandId::DeleteColumn}},
};

// What doesn't hold yet. A row that is no longer true is a failure, too: take it out.
constexpr CommandId kFaults[] = {
    // --- Photos ---
    CommandId::ImageColorBalance,
    CommandId::ColorizeImage,
    CommandId::SolarizeImage,
    CommandId::ThresholdImage,
    CommandId::PosterizeImage,
    CommandId::SepiaImage,
    CommandId::FadeImageEdges,
    CommandId::FadeImageInside,
    CommandId::AddImageBorder,
    CommandId::AddImageFrame,
    CommandId::AddImageShadow,
    CommandId::TearImageEdge,
    CommandId::SmokeImage,
    CommandId::ErodeImage,
    CommandId::DilateImage,
    CommandId::JitterImage,
    CommandId::DirectImageEffects,
    // --- Calendars ---
    CommandId::CalendarFont,
    CommandId::January,
    CommandId::February,
    CommandId::March,
    CommandId::April,
    CommandId::May,
    CommandId::June,
    CommandId::July,
    CommandId::August,
    CommandId::September,
    CommandId::October,
    CommandId::November,
    CommandId::December,
    // --- Charts ---
    CommandId::CreateChart,
    CommandId::ChartStyle,
    CommandId::ChartColor,
    CommandId::ChartFont,
    CommandId::ChartPosition,
    CommandId::ChartLineStyle,
    CommandId::EditChartLabels,
    // --- Tables ---
    CommandId::TableStyle,
    CommandId::TableColor,
    CommandId::TableLineStyle,
    CommandId::TableFont,
    // --- Connectors ---
    CommandId::ArrowheadStyle,
    CommandId::ReverseArrowhead,
    CommandId::RemoveArrowhead,
    // --- Curves, shapes and meshes ---
    CommandId::ConvertToCurve,
    CommandId::ConvertStrokeToShape,
    CommandId::BreakUpSymbol,
    CommandId::MeshFill,
    CommandId::IncreaseHorizontalMesh,
    CommandId::DecreaseHorizontalMesh,
    CommandId::IncreaseVerticalMesh,
    CommandId::DecreaseVerticalMesh,
    CommandId::Skew,
    CommandId::PerspectiveWarp,
    CommandId::EnvelopeArc,
    CommandId::EnvelopeSmooth,
    CommandId::EnvelopeFree,
    CommandId::EnvelopeStraight,
    // --- Fills and lines ---
    CommandId::CustomFill,
    CommandId::NoOutline,
    // --- Texts ---
    CommandId::FontName,
    CommandId::FontSize,
    CommandId::Bold,
    CommandId::Italic,
    CommandId::Underline,
    CommandId::TextTop,
    CommandId::FormattedText,
    CommandId::ArcClockwise,
    CommandId::ArcCounterclockwise,
    CommandId::SemicircleClockwise,
    CommandId::SemicircleCounterclockwise,
    CommandId::TextOnCircle,
};
// These end the program, so nobody tries them.
constexpr CommandId kCrashes[] = {CommandId::ResampleImage};

bool IsLeftOut(CommandId id) {
  return std::ranges::any_of(
             kLeftOut,
             [&](const LeftOut& row) { return std::ranges::find(row.commands, id) != row.commands.end(); }) ||
         std::ranges::find(kCrashes, id) != std::end(kCrashes);
}

// --- The page ---

// Other colours, words and numbers than the first of its kind has.
void MakeDifferent(CDiagramObject& object) {
  object.m_fillColor = MakeColorRef(40, 160, 90);
  object.m_secondColor = MakeColorRef(240, 240, 120);
  object.m_outlineColor = MakeColorRef(120, 20, 140);
  object.m_outlineWidth = 4;
  object.m_shadowColor = MakeColorRef(90, 90, 10);
  for (const ObjectText& text : object.Texts())
    object.ReplaceWords(text.id, 0, text.words.size(), QStringLiteral("Other"));
  for (const ObjectLetters& letters : object.Letters()) letters.style->m_fontSize += 3;
  if (auto* shape = dynamic_cast<CDrawObject*>(&object)) shape->m_adjust1 *= 0.8f;
  if (auto* arrows = dynamic_cast<ArrowheadStyle*>(&object)) arrows->m_endArrowStyle = 3;
  if (auto* image = dynamic_cast<CImageObject*>(&object))
    image->EditPixels({PixelEditKind::Saturation, {25}});
  if (auto* chart = dynamic_cast<CGraphObject*>(&object)) {
    chart->backgroundColor = MakeColorRef(230, 240, 250);
    chart->series[0].color = MakeColorRef(10, 120, 120);
    chart->series[1].values[1] = 7;
    chart->axisLineWidth = 2;
  }
  if (auto* table = dynamic_cast<CTableObject*>(&object)) {
    table->m_backgroundColor = MakeColorRef(230, 240, 250);
    table->m_borderColor = MakeColorRef(10, 120, 120);
    table->m_contentLetters.m_color = MakeColorRef(10, 20, 120);
  }
  if (auto* calendar = dynamic_cast<CCalendarObject*>(&object)) {
    calendar->year = 2031;
    calendar->month = 5;
    calendar->monthTitleBarColor = MakeColorRef(230, 240, 150);
    calendar->dayLetters.m_color = MakeColorRef(10, 20, 120);
  }
}

// --- Whoever uses dialogs and panes ---

// What shows already is chosen, too: so the same is chosen whatever shows.
bool Use(QWidget& part) {
  const auto chosen = [](int count) { return count * 2 / 3; };
  if (auto* number = qobject_cast<NumberBox*>(&part)) {
    const double value = number->minimum() + (number->maximum() - number->minimum()) * 0.3;
    number->selectAll();
    QTest::keyClicks(number, QString::number(value, 'f', number->decimals()));
    number->TakeTypedText();
  } else if (auto* list = qobject_cast<QComboBox*>(&part)) {
    Choose(*list, chosen(list->count()));
  } else if (auto* colour = qobject_cast<CXColourPicker*>(&part)) {
    colour->SetColour(MakeColorRef(17, 99, 201));
    emit colour->Accepted(colour->Colour());
  } else if (auto* button = qobject_cast<QAbstractButton*>(&part)) {
    if (!button->isCheckable()) return false;
    if (const QButtonGroup* group = button->group()) {
      const QList<QAbstractButton*> buttons = group->buttons();
      buttons[chosen(buttons.size())]->click();
    } else {
      button->click();
      if (!button->isChecked()) button->click();
    }
  } else if (auto* line = qobject_cast<QLineEdit*>(&part)) {
    if (qobject_cast<QAbstractSpinBox*>(line->parent()) || qobject_cast<QComboBox*>(line->parent()))
      return false;
    line->selectAll();
    QTest::keyClicks(line, "Typed");
    emit line->editingFinished();
  } else if (auto* lines = qobject_cast<QPlainTextEdit*>(&part)) {
    lines->setPlainText(QStringLiteral("Typed"));
  } else if (auto* items = qobject_cast<QAbstractItemView*>(&part)) {
    if (items->window() != part.window() || !items->model()) return false;
    const QModelIndex index = items->model()->index(chosen(items->model()->rowCount()), 0);
    items->setCurrentIndex(index);
    emit items->clicked(index);
  } else {
    return false;
  }
  return true;
}

// Changes the first of what can be changed, and says OK.
class AnswersDialogs {
public:
  AnswersDialogs() {
    QObject::connect(&m_timer, &QTimer::timeout, [this] {
      if (auto* dialog = qobject_cast<QDialog*>(QApplication::activeModalWidget())) Answer(*dialog);
    });
    m_timer.start(0);
  }

private:
  static void Answer(QDialog& dialog) {
    if (qobject_cast<QFileDialog*>(&dialog)) return dialog.reject();
    if (auto* colours = qobject_cast<QColorDialog*>(&dialog)) {
      colours->setCurrentColor(QColor(17, 99, 201));
    } else {
      for (QWidget* part : dialog.findChildren<QWidget*>())
        if (part->isEnabled() && part->isVisible() && Use(*part)) break;
    }
    dialog.accept();
  }

  QTimer m_timer;
};

// --- What an edit does ---

struct Change {
  bool isPossible = false;
  // Null for those that went.
  std::map<ObjectId, ObjectPtr> objects = {};
  std::vector<ObjectPtr> added = {};
};

// Noise and smoke are others each time.
ObjectPtr WithoutSeeds(const ObjectPtr& object) {
  const auto* image = dynamic_cast<const CImageObject*>(object.get());
  if (!image || (!image->FindEdit(PixelEditKind::Noise) && !image->FindEdit(PixelEditKind::Smoke)))
    return object;
  std::unique_ptr<CDiagramObject> copy = image->Clone();
  for (PixelEdit& edit : static_cast<CImageObject&>(*copy).m_pixelEdits)
    if (edit.kind == PixelEditKind::Noise || edit.kind == PixelEditKind::Smoke) edit.values.front() = 0;
  return copy;
}

Change ChangeOf(const PageState& before, const PageState& after) {
  Change change{true};
  for (const ObjectPtr& object : before.Objects()) {
    const ObjectPtr now = FindShared(after, object->m_id);
    if (now != object && !(now && IsStoredAlike(*now, *object)))
      change.objects[object->m_id] = WithoutSeeds(now);
  }
  for (const ObjectPtr& object : after.Objects())
    if (!before.Find(object->m_id)) change.added.push_back(object);
  return change;
}

// Empty where they are alike.
QString DifferenceOf(const CDiagramObject* is, const CDiagramObject* expected) {
  if (!is || !expected) return is == expected ? QString() : is ? "is there" : "is gone";
  if (is->m_objectKind != expected->m_objectKind) return "is of another kind";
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

struct Rows : EditingTest {
  using EditingTest::EditingCommands;
};

class SelectionLawsTest : public testing::Test {
protected:
  SelectionLawsTest() {
    EditStep step(ThePage());
    int place = 0;
    for (const Sample& sample : Samples()) {
      const int left = 30 + place % 3 * 300, top = 30 + place / 3 * 160;
      ++place;
      Add(step, sample, sample.make({left, top, left + 110, top + 90}));
      std::unique_ptr<CDiagramObject> other = sample.make({left + 140, top, left + 270, top + 120});
      MakeDifferent(*other);
      Add(step, sample, std::move(other));
    }
    step.Commit();
    m_start = ThePage().SharedState();
  }

  void Add(EditStep& step, const Sample& sample, std::unique_ptr<CDiagramObject> object) {
    const ObjectId id = step.Add(std::move(object)).m_id;
    m_names[id] = QStringLiteral("%1 %2").arg(sample.name).arg(m_ids.size() % 2 + 1);
    m_ids.push_back(id);
  }

  Page& ThePage() { return m_frame.ActivePage(); }

  Change Do(const Command& command, const Selection& selection) {
    Page& page = ThePage();
    page.Reset(m_start);
    page.Select(selection);
    if (!IsEnabled(command, SelectionFacts::Of(page), m_frame)) return {};
    m_frame.RunCommand(command.id);
    WaitForWorkBeside(m_frame);
    m_frame.View().ResetToolState();
    return ChangeOf(*m_start, page.State());
  }

  // Tells what differs.
  QString Compare(const Change& now, const QSet<ObjectId>& selected,
                  const std::map<ObjectId, Change>& alone) {
    QString difference;
    Change expected;
    for (const ObjectId& id : selected) {
      const Change& own = alone.at(id);
      expected.isPossible |= own.isPossible;
      for (const auto& [changed, object] : own.objects) expected.objects[changed] = object;
      expected.added.insert(expected.added.end(), own.added.begin(), own.added.end());
    }
    if (!now.isPossible) return expected.isPossible ? " is grey" : "";
    for (const ObjectId& id : m_ids) {
      const auto then = std::as_const(expected).objects.find(id), is = now.objects.find(id);
      const ObjectPtr before = FindShared(*m_start, id);
      const QString own = DifferenceOf(is == now.objects.end() ? before.get() : is->second.get(),
                                       then == expected.objects.end() ? before.get() : then->second.get());
      if (own.isEmpty()) continue;
      if (is == now.objects.end())
        difference += QStringLiteral(" [%1 stays as it was]").arg(m_names[id]);
      else
        difference += QStringLiteral(" [%1:%2]").arg(m_names[id], own.left(200));
    }
    if (now.added.size() != expected.added.size())
      difference +=
          QStringLiteral(" [%1 new objects, alone %2]").arg(now.added.size()).arg(expected.added.size());
    return difference;
  }

  void Try(const Command& command) {
    std::map<ObjectId, Change> alone;
    for (const ObjectId& id : m_ids) alone[id] = Do(command, {{id}, id});
    QStringList differences;
    const auto check = [&](const QSet<ObjectId>& selected, const ObjectId& current,
                           const QString& situation) {
      const QString difference = Compare(Do(command, {selected, current}), selected, alone);
      if (!difference.isEmpty())
        differences += situation + ", " + m_names[current] + " current:" + difference;
    };
    for (size_t i = 0; i < m_ids.size(); i += 2) {
      const QSet<ObjectId> pair{m_ids[i], m_ids[i + 1]};
      if (!alone[m_ids[i]].isPossible && !alone[m_ids[i + 1]].isPossible) continue;
      check(pair, m_ids[i], "two alike");
      check(pair, m_ids[i + 1], "two alike");
    }
    const auto isPossible = [&](const ObjectId& id) { return alone[id].isPossible; };
    const QSet<ObjectId> all(m_ids.begin(), m_ids.end());
    if (const auto can = std::ranges::find_if(m_ids, isPossible); can != m_ids.end()) check(all, *can, "all");
    if (const auto cannot = std::ranges::find_if_not(m_ids, isPossible); cannot != m_ids.end())
      check(all, *cannot, "all");
    const bool isFault = std::ranges::find(kFaults, command.id) != std::end(kFaults);
    if (isFault && differences.isEmpty())
      ADD_FAILURE() << "Holds by now, take it out of the faults: " << command.text;
    if (isFault || differences.isEmpty()) return;
    ADD_FAILURE() << command.text << " (" << static_cast<int>(command.id) << ") fails in "
                  << differences.size() << " situations:\n  "
                  << differences.mid(0, 6).join("\n  ").toStdString();
  }

  CMainFrame m_frame;
  std::vector<ObjectId> m_ids;
  std::map<ObjectId, QString> m_names;
  std::shared_ptr<const PageState> m_start;
  AnswersDialogs m_dialogs;
};

}  // namespace

// By the number of the shard that tries them.
class SelectionLaws : public SelectionLawsTest, public testing::WithParamInterface<int> {};

TEST_P(SelectionLaws, Hold) {
  int number = 0;
  for (const Command* command : Rows::EditingCommands())
    if (!IsLeftOut(command->id) && number++ % 8 == GetParam()) Try(*command);
}

INSTANTIATE_TEST_SUITE_P(Commands, SelectionLaws, testing::Range(0, 8));
