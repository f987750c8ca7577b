#include "objects/table/TableKinds.h"

#include <array>

#include "objects/table/designs/TableDesigns.h"

namespace {

// --- How the frame of a design grows ---

// Circles would become ellipses.
PointF Nothing(const CTableObject&, bool) { return {}; }

PointF OneOf(const CTableObject& table, int items, bool isRow) {
  const RectF frame = DesignBox(table);
  const auto count = static_cast<float>(std::max(items, 1));
  return isRow ? PointF{0, frame.height / count} : PointF{frame.width / count, 0};
}

PointF OneBand(const CTableObject& table, bool isRow) {
  return OneOf(table, isRow ? table.RowCount() : table.ColumnCount(), isRow);
}

// The first row and column take no room.
PointF OneTile(const CTableObject& table, bool isRow) {
  return OneOf(table, (isRow ? table.RowCount() : table.ColumnCount()) - 1, isRow);
}

PointF BranchBelow(const CTableObject& table, bool) { return {0, table.m_rows.front().size}; }

PointF BranchBeside(const CTableObject& table, bool) {
  const float count = static_cast<float>(table.RowCount());
  return {1.5f * DesignBox(table).width / (1.5f * count - .5f), 0};
}

PointF BranchAbove(const CTableObject& table, bool) { return {0, 1.5f * table.m_rows.front().size}; }

// --- The kinds ---

using enum DesignArrows;
using enum DesignHeights;

constexpr unsigned kOutline = kBorderSetting | kDashSetting, kBands = kBand1Setting | kBand2Setting,
                   kHeadings = kRowLetterSetting | kColumnLetterSetting,
                   kShadowed = kBorderSetting | kShadowSetting | kLetterSetting,
                   kBranches = kOutline | kBands | kFadingSetting | kRowLetterSetting | kRowSizeSetting;

// Most styles can the same.
constexpr TableTraits Style(TableShapeId first, TableShapeId last, GridLook look) {
  return {.first = first,
          .last = last,
          .form = TableForm::StyledGrid,
          .menu = TableMenu::Cells,
          .look = look,
          .hasTitle = true,
          .hasHeadings = true,
          .hasTotals = true,
          .takesHighlights = true,
          .insertsRows = true,
          .changesRows = true,
          .changesColumns = true};
}

constexpr TableTraits Design(TableShapeId first, TableShapeId last, unsigned settings,
                             const DesignRules& rules = {}) {
  return {.first = first,
          .last = last,
          .form = TableForm::Design,
          .menu = TableMenu::Items,
          .settings = settings,
          .design = rules};
}

constexpr TableTraits ColorfulDesign(TableShapeId first, TableShapeId last, unsigned settings,
                                     const DesignRules& rules = {}) {
  TableTraits traits = Design(first, last, settings, rules);
  traits.hasItemColors = true;
  return traits;
}

constexpr TableTraits kKinds[] = {
    Style(1, 9, GridLook::RowBands),
    Style(10, 12, GridLook::ColumnBands),
    Style(13, 18, GridLook::Ruled),
    {.first = TableShape::kHeadedGrid,
     .last = TableShape::kHeadedGrid,
     .form = TableForm::StyledGrid,
     .menu = TableMenu::Cells,
     .look = GridLook::Headed,
     .hasTitle = true,
     .hasHeadings = true,
     .hasEvenCells = true,
     .takesHighlights = true,
     .insertsRows = true,
     .changesRows = true,
     .changesColumns = true},
    Style(20, 25, GridLook::ColumnBands),
    Style(26, 30, GridLook::Ruled),
    {.first = TableShape::kWordPuzzle,
     .last = TableShape::kWordPuzzle,
     .form = TableForm::StyledGrid,
     .menu = TableMenu::Cells,
     .look = GridLook::WordPuzzle,
     .hasTitle = true,
     .hasEvenCells = true,
     .takesHighlights = true,
     .insertsRows = true,
     .changesRows = true,
     .changesColumns = true},
    {.first = TableShape::kNumberPuzzle,
     .last = TableShape::kNumberPuzzle,
     .form = TableForm::StyledGrid,
     .menu = TableMenu::Cells,
     .look = GridLook::NumberPuzzle,
     .hasTitle = true,
     .hasEvenCells = true,
     .takesHighlights = true},
    {.first = TableShape::kMenu,
     .last = TableShape::kMenu,
     .form = TableForm::StyledGrid,
     .menu = TableMenu::Cells,
     .look = GridLook::Menu,
     .hasTitle = true,
     .insertsRows = true,
     .changesRows = true},

    {.first = 34, .last = 110, .steps = StepFamily::Flowchart},
    {.first = 111, .last = 157, .steps = StepFamily::Process},
    {.first = 158, .last = 159, .isLane = true, .isUpright = true},
    {.first = 160, .last = 161, .isLane = true},
    {.first = 162, .last = 256, .steps = StepFamily::Process},
    {.first = 261, .last = 290, .steps = StepFamily::Any},
    {.first = 301, .last = 385, .steps = StepFamily::Diagram},

    {.first = TableShape::kPlainTable,
     .last = TableShape::kPlainTable,
     .form = TableForm::PlainGrid,
     .menu = TableMenu::Cells,
     .hasTitle = true,
     .takesHighlights = true,
     .mergesCells = true,
     .insertsRows = true,
     .changesRows = true,
     .changesColumns = true},
    {.first = TableShape::kGridVariant,
     .last = TableShape::kGridVariant,
     .form = TableForm::PlainGrid,
     .menu = TableMenu::Cells,
     .insertsRows = true},

    ColorfulDesign(701, 701, kOutline | kLetterSetting, {1, 0, Nothing, Direction}),
    ColorfulDesign(702, 705, kOutline | kLetterSetting, {1, 0, Nothing}),
    ColorfulDesign(706, 706, kOutline | kGroundSetting | kBands, {1, 0, Nothing}),
    ColorfulDesign(707, 707, kOutline | kGroundSetting | kFadingSetting | kLetterSetting,
                   {1, 0, Nothing, Lines}),
    ColorfulDesign(708, 708, kOutline | kFadingSetting | kLetterSetting, {1, 0, Nothing, Lines}),
    ColorfulDesign(709, 709, kOutline | kGroundSetting | kFadingSetting | kLetterSetting,
                   {1, 0, Nothing, Lines}),
    ColorfulDesign(710, 710, kFadingSetting | kLetterSetting, {1, 0, Nothing}),
    ColorfulDesign(711, 711, kOutline | kBand1Setting | kFadingSetting | kLetterSetting,
                   {1, 0, Nothing, Lines}),
    ColorfulDesign(712, 712, kOutline | kBand1Setting | kFadingSetting | kLetterSetting, {1, 0, Nothing}),
    ColorfulDesign(
        713, 714,
        kShadowed | kRowFillSetting | kColumnFillSetting | kHeadings | kRowSizeSetting | kColumnSizeSetting,
        {2, 2, OneBand}),
    ColorfulDesign(715, 715, kShadowed, {2, 2, OneTile}),
    ColorfulDesign(716, 716, kBorderSetting | kColumnFillSetting | kLetterSetting | kColumnLetterSetting,
                   {0, 1, OneBand}),
    ColorfulDesign(717, 717, kShadowed | kColumnFillSetting | kHeadings, {2, 2, OneTile}),
    ColorfulDesign(718, 718, kShadowed | kRowFillSetting | kColumnFillSetting | kHeadings, {2, 2, OneTile}),
    ColorfulDesign(719, 719, kShadowed | kColumnFillSetting | kHeadings, {2, 2, OneTile}),
    ColorfulDesign(720, 720, kBorderSetting | kColumnFillSetting | kLetterSetting | kHeadings),
    ColorfulDesign(721, 722, kOutline | kLetterSetting, {2, 0, OneTile}),
    ColorfulDesign(723, 724, kOutline | kLetterSetting),
    ColorfulDesign(725, 727, kBorderSetting | kLetterSetting),
    ColorfulDesign(728, 728, kShadowed),
    ColorfulDesign(729, 731, kBorderSetting | kLetterSetting),
    // Nothing is painted for these yet.
    Design(732, 750, ~0u),
    {.first = 751,
     .last = 759,
     .form = TableForm::Design,
     .menu = TableMenu::Items,
     .settings = kBorderSetting | kGroundSetting | kColumnFillSetting | kLetterSetting | kRowLetterSetting,
     .hasPicture = true},
    Design(760, 760, kBranches, {1, 0, BranchBeside, Lines, Scaled}),
    Design(761, 762, kBranches, {1, 0, BranchAbove, Lines, Kept}),
    Design(763, 763, kBranches, {1, 0, BranchBelow, Lines, Scaled}),
    Design(764, 764, kBranches, {1, 0, BranchBeside, Lines, Scaled}),
    Design(765, 765, kBranches, {1, 0, BranchBelow, Lines, Scaled}),
    {.first = 766,
     .last = 768,
     .form = TableForm::Design,
     .settings = kBorderSetting | kGroundSetting | kBand1Setting | kFadingSetting | kLetterSetting},
};

static_assert(std::ranges::max(kKinds, {}, &TableTraits::last).last == TableShape::kLastDesign,
              "The header tells the last one.");

constexpr TableTraits kNone;

// Cells ask for the kind of their table one by one, so that it is found without a search.
constexpr auto kKindOfId = [] {
  std::array<const TableTraits*, TableShape::kLastDesign + 1> found{};
  found.fill(&kNone);
  for (const TableTraits& kind : kKinds)
    for (TableShapeId id = kind.first; id <= kind.last; ++id) found[static_cast<size_t>(id)] = &kind;
  return found;
}();

}  // namespace

const TableTraits& TableTraitsOf(TableShapeId id) {
  return id >= 0 && id <= TableShape::kLastDesign ? *kKindOfId[static_cast<size_t>(id)] : kNone;
}

bool IsSameTableFamily(TableShapeId first, TableShapeId second) {
  const TableTraits &a = TableTraitsOf(first), &b = TableTraitsOf(second);
  if (!a.IsBox() || !b.IsBox() || a.isLane || b.isLane) return false;
  if (a.steps == StepFamily::Any || b.steps == StepFamily::Any) return true;
  return a.steps != StepFamily::None && a.steps == b.steps;
}
