#include "objects/table/designs/DesignTable.h"

#include "objects/table/designs/TableDesigns.h"
#include "platform/Settings.h"

// --- How the frame grows ---

namespace {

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
  return {1.5f * DesignBox(table).width / (1.5f * count - .5f), table.m_rows.front().size};
}

PointF BranchAbove(const CTableObject& table, bool) { return {0, 1.5f * table.m_rows.front().size}; }

constexpr DesignRules kDesigns[] = {
    {701, 701, 1, 0, Nothing, DesignArrows::Direction},
    {702, 706, 1, 0, Nothing},
    {707, 709, 1, 0, Nothing, DesignArrows::Lines},
    {710, 710, 1, 0, Nothing},
    {711, 711, 1, 0, Nothing, DesignArrows::Lines},
    {712, 712, 1, 0, Nothing},
    {713, 714, 2, 2, OneBand},
    {715, 715, 2, 2, OneTile},
    {716, 716, 0, 1, OneBand},
    {717, 719, 2, 2, OneTile},
    {721, 722, 2, 0, OneTile},
    {760, 760, 1, 0, BranchBeside, DesignArrows::Lines, DesignHeights::Scaled},
    {761, 762, 1, 0, BranchAbove, DesignArrows::Lines, DesignHeights::Kept},
    {763, 763, 1, 0, BranchBelow, DesignArrows::Lines, DesignHeights::Scaled},
    {764, 764, 1, 0, BranchBeside, DesignArrows::Lines, DesignHeights::Scaled},
    {765, 765, 1, 0, BranchBelow, DesignArrows::Lines, DesignHeights::Scaled},
};
constexpr DesignRules kFixed{};

}  // namespace

const DesignRules& RulesOf(TableShapeId id) {
  const auto row =
      std::ranges::find_if(kDesigns, [id](const DesignRules& r) { return r.first <= id && id <= r.last; });
  return row == std::end(kDesigns) ? kFixed : *row;
}

// --- What an item says and how it looks ---

namespace {

struct Item {
  // Tiles are known by their place, since their cells can change; all others by their text.
  std::optional<Point> place;
  TablePart part;
  QString text;
  std::optional<CellContent> look;

  bool Is(const DesignField& field) const {
    return place || field.place ? place == field.place : part == field.part;
  }
};

void SetItem(CTableObject& table, const DesignField& field, const QString& text, const CellContent& look) {
  if (CellContent* content = table.ContentOf(field.LookPart())) *content = look;
  table.SetTextOf(field.part, text);
}

// Leaves nothing that a later item could find.
std::vector<Item> TakeItems(CTableObject& table) {
  std::vector<Item> items;
  const std::vector<DesignField> fields = DesignFields(table);
  for (const DesignField& field : fields) {
    const CellContent* look = table.ContentOf(field.LookPart());
    items.push_back(
        {field.place, field.part, table.TextOf(field.part), look ? std::optional(*look) : std::nullopt});
  }
  for (const DesignField& field : fields) SetItem(table, field, {}, {});
  return items;
}

// The first of the series that no item has; the series again where all are taken.
ColorRef FreeColor(const std::vector<ColorRef>& taken) {
  const SeriesColors& series = CurrentSettings().businessColors;
  const auto free =
      std::ranges::find_if(series, [&](ColorRef color) { return std::ranges::count(taken, color) == 0; });
  return free != series.end() ? *free : series[taken.size() % series.size()];
}

void GiveItems(CTableObject& table, const std::vector<Item>& items) {
  std::vector<ColorRef> taken;
  std::vector<DesignField> added;
  for (const DesignField& field : DesignFields(table)) {
    const auto item = std::ranges::find_if(items, [&](const Item& i) { return i.Is(field); });
    if (item == items.end()) {
      added.push_back(field);
      continue;
    }
    SetItem(table, field, item->text, item->look.value_or(CellContent{}));
    if (item->look) taken.push_back(item->look->backgroundColor);
  }
  for (const DesignField& field : added) {
    CellContent look;
    if (HasItemColors(table.m_shapeId) && table.ContentOf(field.LookPart()))
      taken.push_back(look.backgroundColor = FreeColor(taken));
    SetItem(table, field, {}, look);
  }
}

void Fit(CTableObject& table) {
  if (!HasBranches(table.m_shapeId)) table.FitRowHeights();
  table.FitColumnWidths();
}

}  // namespace

ColorRef OwnItemColor(const CTableObject& table, const TablePart& text) {
  if (!HasItemColors(table.m_shapeId)) return CellContent().backgroundColor;
  const SeriesColors& series = CurrentSettings().businessColors;
  size_t place = series.size();
  std::vector<ColorRef> taken;
  for (const DesignField& field : DesignFields(table)) {
    const TablePart& cell = field.LookPart();
    if (field.part == text)
      place = static_cast<size_t>(cell.row * table.ColumnCount() + cell.column);
    else if (const CellContent* look = table.ContentOf(cell))
      taken.push_back(look->backgroundColor);
  }
  const bool isFree = place < series.size() && std::ranges::count(taken, series[place]) == 0;
  return isFree ? series[place] : FreeColor(taken);
}

// --- Items come and go ---

bool CanAddItem(const CTableObject& table, bool isRow) {
  const DesignRules& row = RulesOf(table.m_shapeId);
  return isRow ? row.fewestRows > 0 && table.RowCount() < CTableObject::kMostRows
               : row.fewestColumns > 0 && table.ColumnCount() < CTableObject::kMostColumns;
}

bool CanDeleteItem(const CTableObject& table, bool isRow) {
  const DesignRules& row = RulesOf(table.m_shapeId);
  return isRow ? row.fewestRows > 0 && table.RowCount() > row.fewestRows
               : row.fewestColumns > 0 && table.ColumnCount() > row.fewestColumns;
}

void AddItem(CTableObject& table, bool isRow) {
  if (!CanAddItem(table, isRow)) return;
  const PointF growth = RulesOf(table.m_shapeId).growth(table, isRow);
  const std::vector<Item> items = TakeItems(table);
  if (isRow) {
    table.InsertRow(table.RowCount());
    table.m_rows.back().heading.clear();
  } else {
    table.InsertColumn(table.ColumnCount());
    table.m_columns.back().heading.clear();
  }
  table.m_rect.right += Truncate(std::round(growth.x));
  table.m_rect.bottom += Truncate(std::round(growth.y));
  Fit(table);
  GiveItems(table, items);
}

void DeleteItem(CTableObject& table, bool isRow) {
  if (!CanDeleteItem(table, isRow)) return;
  const std::vector<Item> items = TakeItems(table);
  if (isRow) {
    table.DeleteRow(table.RowCount() - 1);
  } else {
    table.m_rect.right -= Truncate(std::round(RulesOf(table.m_shapeId).growth(table, isRow).x));
    table.DeleteColumn(table.ColumnCount() - 1);
  }
  Fit(table);
  GiveItems(table, items);
}
