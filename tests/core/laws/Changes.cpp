/*
 * Carries out changes to objects on a page, and lists the laws and the positions to try them in. A
 * law gives plain changes, which Do takes one at a time, or a function that works on the whole
 * document and answers how far the picture has moved, or both. Seen and AngleAfter work out what
 * to expect from the same Change without touching a page. Both tables are built at the first call
 * and kept, so the spans stay valid.
 */
#include "Changes.h"

#include <gtest/gtest.h>

#include "document/EditStep.h"
#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "document/editing/ClipboardEditing.h"
#include "document/editing/GroupEditing.h"
#include "platform/Settings.h"

namespace {

std::vector<ObjectPtr> Changed(const Page& page) { return GroupOf(page.State(), *page.Current()); }

// Each side moves by half the growth, so the middle stays: a frame 100 wide at growth 1.2 gets 10
// more on the left and on the right, 120 in all.
Rect Grown(const Rect& frame, double growth) {
  const int across = qRound(frame.Width() * (growth - 1) / 2),
            down = qRound(frame.Height() * (growth - 1) / 2);
  return frame.Inflated(across, down);
}

Changes Times(int count, const Change& change) { return Changes(static_cast<size_t>(count), change); }
Changes Back(int count, int turn) {
  Changes changes = Times(count, {.turn = turn});
  // Keeps the first half and fills the second with the opposite turn: Back(8, 30) gives 16
  // changes, up to 240° and down to 0° again.
  changes.resize(2 * changes.size(), {.turn = -turn});
  return changes;
}

Point Group(CKaliqDoc& document) {
  SelectAll(document.ActivePage());
  GroupSelection(document.ActivePage());
  return {};
}

Point LetGo(CKaliqDoc& document) {
  UngroupSelection(document.ActivePage());
  return {};
}

// Pulled out at its lower right and back to each of its former sizes.
void PullAndBack(Page& page, int times, double growthAcross, double growthDown) {
  const auto pull = [&](auto size) {
    const std::vector<ObjectPtr> members = Changed(page);
    Rect frame = PlaceOf(members).frame;
    const Point to = size(frame);
    frame.right = frame.left + to.x;
    frame.bottom = frame.top + to.y;
    EditStep step(page);
    ResizeObjects(step, members, frame);
    step.Commit();
  };
  std::vector<Point> sizes;
  for (int i = 0; i < times; ++i)
    pull([&](const Rect& frame) {
      sizes.push_back({frame.Width(), frame.Height()});
      return Point{qRound(frame.Width() * growthAcross), qRound(frame.Height() * growthDown)};
    });
  // Takes the noted sizes from last to first instead of dividing, so rounding can't add up. An
  // entry goes only after its pull, which still reads it.
  for (; !sizes.empty(); sizes.pop_back()) pull([&](const Rect&) { return sizes.back(); });
}

Point GrowAndShrink(CKaliqDoc& document) {
  PullAndBack(document.ActivePage(), 8, 1.3, 1.3);
  return {};
}

Point WidenAndBack(CKaliqDoc& document) {
  PullAndBack(document.ActivePage(), 1, 1.5, 1);
  return {};
}

Point GroupAndLetGo(CKaliqDoc& document) {
  Group(document);
  return LetGo(document);
}

Point Copy(CKaliqDoc& document) {
  Page& page = document.ActivePage();
  SelectAll(page);
  const Selection originals = page.Selected();
  CopySelection(document);
  PasteObjects(document, {});
  // With the originals gone only the copies remain, and the paste offset is how far those lie from
  // them.
  page.Select(originals);
  DeleteSelection(page);
  return {CurrentSettings().pasteOffsetX, CurrentSettings().pasteOffsetY};
}

// Goes back as far as the page's history reaches, so steps from before the call are taken back
// too.
Point Undo(CKaliqDoc& document) {
  Page& page = document.ActivePage();
  Do(page, {.turn = 90});
  Do(page, {.growth = 1.5});
  while (page.CanUndo()) page.Undo();
  return {};
}

Point Redo(CKaliqDoc& document) {
  document.ActivePage().Undo();
  document.ActivePage().Redo();
  return {};
}

Point Reopen(CKaliqDoc& document) {
  const ReadResult read = ReadDocument(WriteDocument(document.Contents()));
  EXPECT_TRUE(read.IsGood());
  document.SetContents(read.contents);
  return {};
}

}  // namespace

// Does one thing per change, the first that is set of mirror, turn, growth and way; whatever else
// the change sets is passed over.
void Do(Page& page, const Change& change) {
  if (change.mirror) return FlipSelection(page, *change.mirror);
  if (std::abs(change.turn) == 90) return RotateSelection(page, change.turn);
  const std::vector<ObjectPtr> members = Changed(page);
  EditStep step(page);
  if (change.turn != 0)
    TurnObjects(step, members, change.turn);
  else if (change.growth != 1)
    ResizeObjects(step, members, Grown(PlaceOf(members).frame, change.growth));
  else
    MoveObjects(step, members, change.way.x, change.way.y);
  step.Commit();
}

QTransform Seen(const Change& change) {
  if (change.mirror)
    return *change.mirror == Direction::Across ? QTransform::fromScale(-1, 1) : QTransform::fromScale(1, -1);
  return QTransform().rotate(change.turn).scale(change.growth, change.growth);
}

// Mirroring in either direction makes 30 into -30. The sum isn't brought back into one round: 24
// turns by 15 lead from 0 to 360.
int AngleAfter(int angle, const Change& change) { return change.mirror ? -angle : angle + change.turn; }

// The angle in the last position, followed through AngleAfter from 0: 30, mirrored -30, then 60
// after the quarter turn and 80 at the end.
std::span<const Position> Positions() {
  static const Position positions[] = {
      {"alone", false},
      {"turned and mirrored", false, {{.turn = 30}, {.mirror = Direction::Across}}},
      {"in a group", true},
      {"in a group after a lot",
       true,
       {{.turn = 30},
        {.mirror = Direction::Down},
        {.growth = 1.2},
        {.turn = 90},
        {.way = {10, -8}},
        {.turn = 20}}},
  };
  return positions;
}

// Looks at each change by itself, not at the sum, so turning there and back counts, while a law
// with only a function doesn't.
bool Law::TurnsOrMirrors() const {
  return std::ranges::any_of(changes, [](const Change& change) { return change.turn != 0 || change.mirror; });
}

std::span<const Law> Laws() {
  static const Law laws[] = {
      {"moved", {{.way = {31, -17}}}},
      {"turned by 90°", {{.turn = 90}}},
      {"turned by 30°", {{.turn = 30}}},
      {"mirrored", {{.mirror = Direction::Across}}},
      {"mirrored upside down", {{.mirror = Direction::Down}}},
      {"twice as large", {{.growth = 2}}, nullptr, true},
      {"mirrored ten times", Times(10, {.mirror = Direction::Across})},
      {"turned right round", Times(24, {.turn = 15})},
      {"turned there and back", Back(8, 30)},
      {"larger and back", {}, GrowAndShrink},
      {"wider and back", {}, WidenAndBack},
      {"grouped", {}, Group},
      {"let go", {}, LetGo},
      {"in a group and out", {}, GroupAndLetGo},
      {"copied", {}, Copy},
      {"undone", {}, Undo},
      {"done again", {{.way = {30, 20}}}, Redo},
      {"reopened", {}, Reopen},
  };
  return laws;
}
