#include "document/editing/PatternCopies.h"

#include "document/Moving.h"
#include "document/PlaceOnPage.h"
#include "document/editing/Copying.h"
#include "objects/base/ObjectCopies.h"

namespace {

// Of one side: enough to fill any page, and the page stays quick.
constexpr int kMostCopies = 100;

// One copy: how far from the object, and its number, by which every other one is mirrored.
struct Cell {
  int x;
  int y;
  int number;
};

// Counts from the object at the pattern's top left or top.
std::vector<Cell> LayOut(const RepeatStyle& pattern, int dx, int dy) {
  const int count = std::min(pattern.m_repeatTiles, kMostCopies);
  std::vector<Cell> cells;
  // Centred below the object; a hollow row has only its ends.
  const auto addRow = [&](int copies, int y, int row, bool isHollow) {
    for (int i = 0; i < copies; ++i)
      if (!isHollow || i == 0 || i == copies - 1)
        cells.push_back({-((copies - 1) * dx) / 2 + i * dx, y, count * row + i + 1});
  };
  switch (pattern.m_repeatKind) {
    case RepeatKind::HorizontalLine:
      for (int i = 1; i <= count; ++i) cells.push_back({i * dx, 0, i});
      break;
    case RepeatKind::VerticalLine:
      for (int i = 1; i <= count; ++i) cells.push_back({0, i * dy, i});
      break;
    case RepeatKind::Square:
      for (int row = 0; row < count; ++row)
        for (int column = row == 0 ? 1 : 0; column < count; ++column) {
          const bool isInside = row > 0 && row < count - 1 && column > 0 && column < count - 1;
          if (pattern.m_repeatFill || !isInside)
            cells.push_back({column * dx, row * dy, row * count + column});
        }
      break;
    case RepeatKind::Diamond: {
      int y = 0;
      for (int row = 1; row < count; ++row) addRow(row + 1, y = row * dy / 2, row, !pattern.m_repeatFill);
      for (int copies = count - 1; copies > 0; --copies)
        addRow(copies, y += dy / 2, copies, !pattern.m_repeatFill);
      break;
    }
    case RepeatKind::Triangle:
      for (int row = 1; row < count; ++row)
        addRow(row + 1, row * dy / 2, row, !pattern.m_repeatFill && row > 1 && row < count - 1);
      break;
    default:
      break;
  }
  return cells;
}

using Members = std::vector<ObjectPtr>;

// Each object or group by itself, but for what is hidden. What is picked of a group is copied alone.
std::vector<Members> RepeatedUnits(const Page& page) {
  Members objects = page.SelectedObjects();
  std::erase_if(objects, [&](const ObjectPtr& object) { return !page.State().IsVisible(*object); });
  std::vector<Members> units = ByGroups(objects);
  std::erase_if(units, [](const Members& members) {
    return std::ranges::none_of(
        members, [](const ObjectPtr& member) { return Kinds(Can::Repeat).Has(member->m_objectKind); });
  });
  return units;
}

// On the layers of their originals. Answers them as the step has them.
Members AddCopies(EditStep& step, const Members& sources, int dx, int dy) {
  std::vector<std::unique_ptr<CDiagramObject>> copies = CopiesOf(sources);
  for (size_t i = 0; i < copies.size(); ++i) {
    copies[i]->MoveBy(dx, dy);
    CDiagramObject& added = step.Add(std::move(copies[i]));
    added.m_layerIndex = sources[i]->m_layerIndex;
    added.m_locked = false;
  }
  return {step.Objects().end() - static_cast<std::ptrdiff_t>(sources.size()), step.Objects().end()};
}

// What repeats its outline in the same layout becomes objects there; in another it is copied as it shows.
Members WithoutSamePattern(EditStep& step, const Members& sources, RepeatKind layout) {
  const CDiagramObject& first = *sources.front();
  if (sources.size() > 1 || first.m_repeatKind != layout) return sources;
  step.Modify(first.m_id).m_repeatKind = RepeatKind::None;
  return {*std::ranges::find(step.Objects(), first.m_id, &CDiagramObject::m_id)};
}

void AddRectCopies(EditStep& step, const Members& selected, const RepeatStyle& pattern) {
  const Members sources = WithoutSamePattern(step, selected, pattern.m_repeatKind);
  const Rect seen = PlaceOf(Framing(sources), 0).frame;
  for (const Cell& cell :
       LayOut(pattern, seen.Width() + pattern.m_repeatSpacing, seen.Height() + pattern.m_repeatSpacing)) {
    const Members copies = AddCopies(step, sources, cell.x, cell.y);
    if (pattern.m_repeatMirror && cell.number % 2 == 1)
      MirrorObjects(step, copies, pattern.m_repeatMirror == 1);
  }
}

void AddCircularCopies(EditStep& step, const Members& sources, const RepeatStyle& pattern) {
  constexpr int kSmallestStep = 10;
  const int angleStep = std::max(pattern.m_repeatSweep, kSmallestStep);
  const bool isGroup = sources.size() > 1;
  const auto showOnce = [&](const ObjectPtr& object) {
    step.Modify(object->m_id).m_repeatKind = RepeatKind::None;
  };
  if (!isGroup && sources.front()->m_repeatKind != RepeatKind::None) showOnce(sources.front());
  const RectF frame = ToFloat(sources.size() == 1 ? sources.front()->m_rect : PlaceOf(sources).frame);
  // The object itself is the first of the ring.
  const PointF first = frame.Centre() - PivotOf(pattern, frame);
  for (int angle = angleStep; angle < pattern.m_repeatAngle; angle += angleStep) {
    const PointF way = Mapped(QTransform().rotate(angle), first) - first;
    const Members copies = AddCopies(step, sources, qRound(way.x), qRound(way.y));
    if (!isGroup) showOnce(copies.front());
    TurnObjects(step, copies, angle);
  }
}

}  // namespace

void MakeRectPatternCopies(Page& page, const RepeatStyle& pattern) {
  EditStep step(page);
  for (const Members& sources : RepeatedUnits(page)) AddRectCopies(step, sources, pattern);
  step.Commit();
}

void MakeCircularPatternCopies(Page& page, const RepeatStyle& pattern) {
  EditStep step(page);
  for (const Members& sources : RepeatedUnits(page)) AddCircularCopies(step, sources, pattern);
  step.Commit();
}
