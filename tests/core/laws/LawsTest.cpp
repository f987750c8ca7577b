#include <gtest/gtest.h>

#include <QCoreApplication>
#include <QDir>
#include <QSet>

#include "Changes.h"
#include "Edits.h"
#include "SameDocument.h"
#include "SeenPicture.h"
#include "document/EditStep.h"
#include "document/Selecting.h"
#include "document/editing/GroupEditing.h"
#include "platform/About.h"
#include "samples/Subjects.h"

// Every kind of object in every look and position keeps the same few laws. `tools/laws` tries all of them,
// the usual tests a part: each law on each object, in one of the positions.
//
// What doesn't hold yet stands in Faults.txt by its name, below its cause. A line that is no longer true is a
// failure, too. Pictures of all that differs lie beside the test program, in laws/: before, expected, now.

namespace {

constexpr int kFewPixels = 80;
// Beside one another, with room to grow.
constexpr Rect kSubject{280, 320, 460, 440}, kOther{480, 340, 560, 480};

struct Subject {
  const Sample* sample;
  const Look* look;
  size_t number;

  QString Name() const {
    return QLatin1String(sample->name) + QStringLiteral(", ") + QLatin1String(look->name);
  }
};
void PrintTo(const Subject& subject, std::ostream* out) { *out << subject.Name().toStdString(); }

std::vector<Subject> Subjects() {
  std::vector<Subject> subjects;
  for (const Sample& sample : Samples())
    for (const Look& look : Looks())
      if (look.kinds.Has(sample.kind)) subjects.push_back({&sample, &look, subjects.size()});
  return subjects;
}

const bool kIsAll = qEnvironmentVariableIsSet("TAVORIN_ALL_LAWS");

// The names of all that doesn't hold yet.
const QSet<QString>& Faults() {
  static const QSet<QString> faults = [] {
    QSet<QString> names;
    QFile file(QStringLiteral(TAVORIN_DATA_FOLDER "/../tests/core/laws/Faults.txt"));
    EXPECT_TRUE(file.open(QFile::ReadOnly));
    for (const QString& line : QString::fromUtf8(file.readAll()).split('\n'))
      if (!line.isEmpty() && !line.startsWith('#')) names.insert(line);
    return names;
  }();
  return faults;
}

void SaveSideBySide(const std::vector<QImage>& pictures, const QString& name) {
  const QDir folder(QCoreApplication::applicationDirPath() + QStringLiteral("/laws"));
  folder.mkpath(QStringLiteral("."));
  QImage row(kPictureSide * static_cast<int>(pictures.size()), kPictureSide, QImage::Format_RGB32);
  row.fill(Qt::white);
  QPainter painter(&row);
  for (size_t i = 0; i < pictures.size(); ++i)
    painter.drawImage(static_cast<int>(i) * kPictureSide, 0, pictures[i]);
  row.save(folder.filePath(name));
}

// Beside what the law is tried on.
bool IsOther(const CDiagramObject& object) { return object.m_name == QStringLiteral("Other"); }

// The object in a position, and where it came to lie there.
struct Scene {
  std::shared_ptr<const PageState> page = {};
  bool isGrouped = false;
  PointF middle = {};  // of the group
  PointF ownMiddle = {};
  int angle = 0;

  void Take(const Change& change) {
    ownMiddle = Mapped(About(middle, Seen(change)), ownMiddle) + ToFloat(change.way);
    middle += ToFloat(change.way);
    angle = AngleAfter(angle, change);
  }
};

QStringList WordsOn(const PageState& page) {
  QStringList words;
  for (const ObjectPtr& object : page.Objects())
    for (const ObjectText& text : object->Texts()) words << text.words;
  return words;
}

PointF MiddleOfSelected(const Page& page) {
  return ToFloat(BoundsOf(page.State(), page.SelectedObjects())).Centre();
}

class LawsTest : public testing::TestWithParam<Subject> {
protected:
  Page& ActivePage() { return document.ActivePage(); }

  Scene Begin(const Position& position, bool isDressed) {
    Page& page = ActivePage();
    page.Reset(std::make_shared<const PageState>());
    const auto isShape = [](const Sample& sample) { return sample.kind == ObjectKind::Shape; };
    EditStep step(page);
    step.Add(std::ranges::find_if(Samples(), isShape)->make(kOther)).m_name = QStringLiteral("Other");
    step.Select(step.Add(GetParam().sample->make(kSubject)).m_id);
    step.Commit();
    Scene scene{.isGrouped = position.isGrouped, .ownMiddle = MiddleOfSelected(page)};
    if (isDressed) GetParam().look->dress(page);
    if (position.isGrouped) SelectAll(page);
    scene.middle = position.isGrouped ? MiddleOfSelected(page) : scene.ownMiddle;
    if (position.isGrouped) GroupSelection(page);
    for (const Change& change : position.changes) {
      SelectSubject();
      Do(page, change);
      scene.Take(change);
    }
    scene.page = page.SharedState();
    return scene;
  }
  // With its group. Edits may have put another object in its place.
  void SelectSubject(bool isAlone = false) {
    const std::vector<ObjectPtr>& objects = ActivePage().State().Objects();
    const ObjectPtr& subject =
        *std::ranges::find_if_not(objects, [](auto& object) { return IsOther(*object); });
    Selection selection{{subject->m_id}, subject->m_id};
    if (!isAlone)
      for (const ObjectPtr& member : GroupOf(ActivePage().State(), *subject))
        selection.ids.insert(member->m_id);
    ActivePage().Select(selection);
  }

  // Where the picture of the scene shows what the changes make of it.
  static Placing After(const Scene& scene, const Changes& changes) {
    QTransform whole, own;
    Scene after = scene;
    for (const Change& change : changes) {
      whole *= Seen(change);
      own *= SeenOfSubject(change, after.angle);
      after.Take(change);
    }
    const auto place = [](PointF from, const QTransform& change, PointF to) {
      return About(from, change) * QTransform::fromTranslate(to.x - from.x, to.y - from.y);
    };
    const QTransform subject = place(scene.ownMiddle, own, after.ownMiddle);
    const QTransform other = scene.isGrouped ? place(scene.middle, whole, after.middle) : QTransform();
    return [=](const CDiagramObject& object) { return IsOther(object) ? other : subject; };
  }
  static QTransform SeenOfSubject(const Change& change, int angle) {
    const Keeps keeps = GetParam().sample->keeps;
    if (keeps == Keeps::Nothing || change.growth != 1) return Seen(change);
    if (keeps == Keeps::Direction) return {};
    return change.mirror ? QTransform().rotate(-2 * angle) : Seen(change);
  }

  // What makes the look larger comes last.
  std::shared_ptr<const PageState> DressedAfterwards(const Position& position, const Changes& more) {
    Position upToLook = position;
    std::ranges::copy(more, std::back_inserter(upToLook.changes));
    const auto grows = [](const Change& change) { return change.growth != 1; };
    std::erase_if(upToLook.changes, grows);
    Begin(upToLook, false);
    SelectSubject(true);
    GetParam().look->dress(ActivePage());
    SelectSubject();
    for (const Change& change : position.changes)
      if (grows(change)) Do(ActivePage(), change);
    return ActivePage().SharedState();
  }

  // Tells what differs; empty when the law holds.
  QString Try(const Law& law, const Position& position, const Scene& before, const QString& name) {
    std::shared_ptr<const PageState> like = before.page;
    Placing placing = After(before, law.changes);
    if (law.IsInPlace() && law.TurnsOrMirrors() && GetParam().look->keeps == Keeps::Direction) {
      like = DressedAfterwards(position, law.changes);
      placing = [](const CDiagramObject&) { return QTransform(); };
    }
    ActivePage().Reset(before.page);
    SelectSubject();
    for (const Change& change : law.changes) Do(ActivePage(), change);
    const Point way = law.run ? law.run(document) : Point{};

    const auto paint = [&](const PageState& page, const Placing& place, PointF shift) {
      return PaintSeen(page, [&](const CDiagramObject& object) {
        // Only what changes in its place counts.
        if (law.IsInPlace() && !position.isGrouped && IsOther(object)) return QTransform::fromScale(0, 0);
        return place(object) * QTransform::fromTranslate(shift.x, shift.y);
      });
    };
    const auto asItIs = [](const CDiagramObject&) { return QTransform(); };
    const QImage now = paint(ActivePage().State(), asItIs, {});
    QImage expected = paint(*like, placing, ToFloat(way));
    if (law.IsInPlace())
      if (const PointF shift = MiddleOf(now) - MiddleOf(expected); shift != PointF{})
        expected = paint(*like, placing, shift);
    const Difference difference(expected, now);
    if (difference.count <= kFewPixels) return {};
    const QString file = name + QStringLiteral(".png");
    SaveSideBySide({paint(*before.page, asItIs, {}), expected, now, difference.marks}, file);
    return QStringLiteral("%1 pixels differ, see laws/%2").arg(difference.count).arg(file);
  }

  // Tells what differs that the edit doesn't mean; empty when the rest is as it was.
  QString Try(const Edit& edit, const Scene& scene, bool isUpright, const QString& name) {
    Page& page = ActivePage();
    page.Reset(scene.page);
    SelectSubject(true);
    if (edit.first) edit.first(page);
    SelectSubject(true);
    const std::shared_ptr<const PageState> before = page.SharedState();
    const ObjectPtr subject = page.SelectedObjects().front();
    const RectF place = edit.place ? edit.place(*subject) : RectF{};
    edit.run(page);

    QStringList differences;
    const ObjectPtr after = FindShared(page.State(), subject->m_id);
    if (!edit.makesOther && WordsOn(*before) != WordsOn(page.State())) differences << QStringLiteral("words");
    // Turned first, an outline has its fill elsewhere.
    if (!edit.makesOther && isUpright && after) differences << OtherFields(*subject, *after, edit.parts);

    const auto paint = [&](const PageState& state) {
      QImage picture = PaintSeen(state, [](const CDiagramObject&) { return QTransform(); });
      Clear(picture, place);
      return picture;
    };
    const QImage expected = paint(*before), now = paint(page.State());
    const Difference difference(expected, now);
    if (difference.count > kFewPixels) {
      const QString file = name + QStringLiteral(".png");
      SaveSideBySide({expected, now, difference.marks}, file);
      differences << QStringLiteral("%1 pixels, see laws/%2").arg(difference.count).arg(file);
    }
    return differences.join(QStringLiteral(", "));
  }

  // What doesn't hold stands in Faults.txt, and nothing else does.
  static void Check(const QString& name, const std::function<QString()>& findDifference) {
    // It ends the program, or takes minutes.
    if (Faults().contains('!' + name)) return;
    const QString difference = findDifference();
    if (difference.isEmpty() && Faults().contains(name))
      ADD_FAILURE() << "Holds by now, take it out of Faults.txt: " << name.toStdString();
    if (!difference.isEmpty() && !Faults().contains(name))
      ADD_FAILURE() << "Doesn't hold: " << name.toStdString() << ": " << difference.toStdString();
  }
  static QString NameOf(const Position& position, const QString& law) {
    return GetParam().Name() + QStringLiteral(", %1, %2").arg(position.name, law);
  }

  CKaliqDoc document;
};

}  // namespace

TEST_P(LawsTest, Hold) {
  size_t number = GetParam().number;
  for (const Position& position : Positions()) {
    const Scene scene = Begin(position, true);
    for (const Law& law : Laws()) {
      if (law.isForGroups && !position.isGrouped) continue;
      if (number++ % Positions().size() != 0 && !kIsAll) continue;
      const QString name = NameOf(position, QString::fromUtf8(law.name));
      Check(name, [&] { return Try(law, position, scene, name); });
    }
  }
}

TEST_P(LawsTest, LeaveTheRestAlone) {
  // As many edits are left out each time.
  constexpr size_t kSkipped = 16;
  size_t number = GetParam().number;
  // Those between tell nothing more.
  for (const Position& position : {Positions().front(), Positions().back()}) {
    const Scene scene = Begin(position, true);
    for (const Edit& edit : Edits()) {
      if (!edit.kinds.Has(GetParam().sample->kind)) continue;
      if (std::ranges::count(edit.parts, GetParam().look->part) > 0) continue;
      if (number++ % kSkipped != 0 && !kIsAll) continue;
      const QString name = NameOf(position, edit.name);
      Check(name, [&] { return Try(edit, scene, position.changes.empty(), name); });
    }
  }
}

// A look that nobody sees tries nothing.
TEST_P(LawsTest, LookDifferent) {
  const auto plain = Begin(Positions().front(), false).page, dressed = Begin(Positions().front(), true).page;
  // A line that isn't closed has no inside for shadows and bevels.
  if (IsStoredAlike(*plain->Objects().back(), *dressed->Objects().back())) return;
  const auto asItIs = [](const CDiagramObject&) { return QTransform(); };
  EXPECT_GT(Difference(PaintSeen(*plain, asItIs), PaintSeen(*dressed, asItIs)).count, 0);
}

INSTANTIATE_TEST_SUITE_P(Objects, LawsTest, testing::ValuesIn(Subjects()),
                         [](const testing::TestParamInfo<Subject>& info) {
                           std::string name = info.param.Name().toStdString();
                           std::ranges::replace_if(
                               name, [](unsigned char letter) { return !std::isalnum(letter); }, '_');
                           return name;
                         });

// A new kind of object needs a row in Subjects.cpp.
TEST(LawsOfObjects, KnowEveryKind) {
  for (const ObjectRecord* record : EveryRecord())
    EXPECT_TRUE(std::ranges::any_of(Samples(), [&](const Sample& sample) {
      return sample.kind == record->kind;
    })) << static_cast<int>(record->kind);
}

// An edit that does nothing tries nothing. Others than these leave nothing behind.
TEST(LawsOfObjects, KnowEditsThatMakeOthers) {
  for (const Edit& edit : Edits()) {
    const auto isChanged = [&](const Sample& sample) {
      if (!edit.kinds.Has(sample.kind)) return false;
      Page page;
      {
        EditStep step(page);
        step.Select(step.Add(sample.make(kSubject)).m_id);
        step.Commit();
      }
      if (edit.first) edit.first(page);
      const std::shared_ptr<const PageState> before = page.SharedState();
      edit.run(page);
      return page.SharedState() != before;
    };
    EXPECT_TRUE(!edit.makesOther || std::ranges::any_of(Samples(), isChanged)) << edit.name.toStdString();
  }
}
