#include "objects/table/designs/DesignTable.h"

#include "objects/table/designs/TableDesigns.h"
#include "platform/Settings.h"

// --- What an item says and how it looks ---

namespace {

struct Item {
  // Tiles are known by their place, since their cells can change; all others by their text.
  std::optional<Point> place = {};
  TablePart part = {};
  QString text = {};
  std::optional<CellContent> look = {};
  std::optional<ColorRef> headingFill = {};

  bool Is(const DesignField& field) const {
    if (!place && !field.place) return part == field.part;
    // A heading may stand on the same tile as a cell.
    constexpr auto kCell = TablePart::Kind::Cell;
    return place == field.place && (part.kind == kCell) == (field.part.kind == kCell);
  }
};

void SetItem(CTableObject& table, const DesignField& field, const Item& item) {
  if (CellContent* content = table.ContentOf(field.LookPart())) *content = item.look.value_or(CellContent());
  if (TableBand* band = table.BandOf(field.part)) band->headingFill = item.headingFill;
  table.SetTextOf(field.part, item.text);
}

// Leaves nothing that a later item could find.
std::vector<Item> TakeItems(CTableObject& table) {
  std::vector<Item> items;
  const std::vector<DesignField> fields = DesignFields(table);
  for (const DesignField& field : fields) {
    const CellContent* look = table.ContentOf(field.LookPart());
    const TableBand* band = table.BandOf(field.part);
    items.push_back({field.place, field.part, table.TextOf(field.part),
                     look ? std::optional(*look) : std::nullopt, band ? band->headingFill : std::nullopt});
  }
  for (const DesignField& field : fields) SetItem(table, field, {});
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
    SetItem(table, field, *item);
    if (item->look) taken.push_back(item->look->backgroundColor);
  }
  for (const DesignField& field : added) {
    CellContent look;
    if (table.Traits().hasItemColors && table.ContentOf(field.LookPart()))
      taken.push_back(look.backgroundColor = FreeColor(taken));
    SetItem(table, field, {.look = look});
  }
}

// --- The item that goes ---

// By which the item is known in its row or column. Null for texts that belong to all items.
int* NumberOf(Item& item, bool isRow, bool havePlaces) {
  if (havePlaces) return !item.place ? nullptr : isRow ? &item.place->y : &item.place->x;
  return isRow ? &item.part.row : &item.part.column;
}

// Those behind it move up. Answers its number.
int TakeAway(std::vector<Item>& items, bool isRow, const std::optional<TablePart>& text) {
  const bool havePlaces = std::ranges::any_of(items, [](const Item& item) { return item.place.has_value(); });
  const int first = havePlaces ? 1 : 0;
  int last = first, meant = -1;
  for (Item& item : items) {
    const int* number = NumberOf(item, isRow, havePlaces);
    if (!number) continue;
    last = std::max(last, *number);
    if (item.part == text) meant = *number;
  }
  const int gone = meant >= first ? meant : last;
  std::erase_if(items, [&](Item& item) {
    const int* number = NumberOf(item, isRow, havePlaces);
    return number && *number == gone;
  });
  for (Item& item : items)
    if (int* number = NumberOf(item, isRow, havePlaces); number && *number > gone) --*number;
  return gone;
}

// The last one is deleted, and the others keep their sizes.
template <class Bands>
void PutSizeLast(Bands& bands, int index) {
  for (size_t i = static_cast<size_t>(index) + 1; i < bands.size(); ++i)
    std::swap(static_cast<BandSize&>(bands[i - 1]), static_cast<BandSize&>(bands[i]));
}

void Fit(CTableObject& table) {
  if (!table.Traits().HasBranches()) table.FitRowHeights();
  table.FitColumnWidths();
}

}  // namespace

ColorRef OwnItemColor(const CTableObject& table, const TablePart& text) {
  if (!table.Traits().hasItemColors) return CellContent().backgroundColor;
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
  const DesignRules& row = table.Traits().design;
  return isRow ? row.fewestRows > 0 && table.RowCount() < CTableObject::kMostRows
               : row.fewestColumns > 0 && table.ColumnCount() < CTableObject::kMostColumns;
}

bool CanDeleteItem(const CTableObject& table, bool isRow) {
  const DesignRules& row = table.Traits().design;
  return isRow ? row.fewestRows > 0 && table.RowCount() > row.fewestRows
               : row.fewestColumns > 0 && table.ColumnCount() > row.fewestColumns;
}

void AddItem(CTableObject& table, bool isRow) {
  if (!CanAddItem(table, isRow)) return;
  const PointF growth = table.Traits().design.growth(table, isRow);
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

void DeleteItem(CTableObject& table, bool isRow, const std::optional<TablePart>& text) {
  if (!CanDeleteItem(table, isRow)) return;
  std::vector<Item> items = TakeItems(table);
  const int gone = TakeAway(items, isRow, text);
  if (isRow) {
    PutSizeLast(table.m_rows, gone);
    table.DeleteRow(table.RowCount() - 1);
  } else {
    table.m_rect.right -= Truncate(std::round(table.Traits().design.growth(table, isRow).x));
    PutSizeLast(table.m_columns, gone);
    table.DeleteColumn(table.ColumnCount() - 1);
  }
  Fit(table);
  GiveItems(table, items);
}
