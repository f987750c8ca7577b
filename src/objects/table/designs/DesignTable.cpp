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

// --- The frame ---

// Items that gave way to others at the edge of the page know by how much, as columns of grids do.
template <class Bands>
int TakeMissing(Bands& bands) {
  return Truncate(-std::exchange(bands.front().grown, 0.f));
}

// All that it shows grows with it.
void Resize(CTableObject& table, Point size) {
  const float growth = static_cast<float>(size.y) / static_cast<float>(std::max(table.m_rect.Height(), 1));
  table.m_rect.right = table.m_rect.left + size.x;
  table.m_rect.bottom = table.m_rect.top + size.y;
  if (table.Traits().HasBranches())
    for (TableRow& row : table.m_rows) row.size *= growth;
  else
    table.FitRowHeights();
  table.FitColumnWidths();
}

// Changes the items in the frame that they would have on an endless page. Then it goes back to the largest
// size that it may have.
void ChangeInFullSize(CTableObject& table, Point largest, const std::function<void()>& change) {
  const int missingWidth = TakeMissing(table.m_columns), missingHeight = TakeMissing(table.m_rows);
  if (missingWidth > 0 || missingHeight > 0)
    Resize(table, {table.m_rect.Width() + missingWidth, table.m_rect.Height() + missingHeight});
  change();
  const Point full{table.m_rect.Width(), table.m_rect.Height()};
  const Point size{std::min(full.x, largest.x), std::min(full.y, largest.y)};
  if (size == full) return;
  Resize(table, size);
  table.m_columns.front().grown = static_cast<float>(size.x - full.x);
  table.m_rows.front().grown = static_cast<float>(size.y - full.y);
}

// The lines to its branches begin in the middle of an edge, below or beside something else.
bool HangsInItsMiddle(const CTableObject& table) {
  return table.Traits().design.heights == DesignHeights::Scaled;
}

// How large the frame may get on one axis, on a page from 0 to that edge.
int LargestOn(int first, int last, int edge, bool isAboutMiddle) {
  if (!isAboutMiddle) return std::max(edge, last) - first;
  const int middle = first + (last - first) / 2;
  return std::max(middle > edge / 2 ? 2 * (edge - middle) : edge, last - first);
}

// Where the page begins, the frame can only grow away from there.
void KeepMiddle(CTableObject& table, const Rect& before) {
  if (!HangsInItsMiddle(table)) return;
  const Rect& now = table.m_rect;
  const auto way = [](int wanted, int from) { return std::max(wanted, std::min(-from, 0)); };
  table.m_rect = now.MovedBy(way((before.left + before.right - now.left - now.right) / 2, now.left),
                             way((before.top + before.bottom - now.top - now.bottom) / 2, now.top));
}

// By the growth of one item.
void ChangeFrame(CTableObject& table, PointF growth) {
  Rect& frame = table.m_rect;
  // One branch is left at least.
  const int smallest = table.Traits().HasBranches() ? Truncate(table.m_rows.front().size) : 1;
  const auto change = [smallest](int from, int& to, float by) {
    if (by != 0) to = std::max(to + Truncate(std::round(by)), std::min(to, from + smallest));
  };
  change(frame.left, frame.right, growth.x);
  change(frame.top, frame.bottom, growth.y);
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

void AddItem(CTableObject& table, bool isRow, Point edge) {
  if (!CanAddItem(table, isRow)) return;
  const std::vector<Item> items = TakeItems(table);
  const Rect frame = table.m_rect;
  const bool isAboutMiddle = HangsInItsMiddle(table);
  const Point largest{LargestOn(frame.left, frame.right, edge.x, isAboutMiddle),
                      LargestOn(frame.top, frame.bottom, edge.y, isAboutMiddle)};
  ChangeInFullSize(table, largest, [&] {
    const PointF growth = table.Traits().design.growth(table, isRow);
    if (isRow) {
      table.InsertRow(table.RowCount());
      table.m_rows.back().heading.clear();
    } else {
      table.InsertColumn(table.ColumnCount());
      table.m_columns.back().heading.clear();
    }
    ChangeFrame(table, growth);
  });
  KeepMiddle(table, frame);
  GiveItems(table, items);
}

void DeleteItem(CTableObject& table, bool isRow, const std::optional<TablePart>& text) {
  if (!CanDeleteItem(table, isRow)) return;
  std::vector<Item> items = TakeItems(table);
  const int gone = TakeAway(items, isRow, text);
  const Rect frame = table.m_rect;
  ChangeInFullSize(table, {table.m_rect.Width(), table.m_rect.Height()}, [&] {
    const PointF growth = table.Traits().design.growth(table, isRow);
    if (isRow) {
      // Branches are all as high as the first.
      if (!table.Traits().HasBranches()) PutSizeLast(table.m_rows, gone);
      table.DeleteRow(table.RowCount() - 1);
    } else {
      PutSizeLast(table.m_columns, gone);
      table.DeleteColumn(table.ColumnCount() - 1);
    }
    ChangeFrame(table, {-growth.x, -growth.y});
  });
  KeepMiddle(table, frame);
  GiveItems(table, items);
}
