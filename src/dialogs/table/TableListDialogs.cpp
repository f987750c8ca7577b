#include "dialogs/table/TableListDialogs.h"

#include <limits>
#include <set>

#include <QButtonGroup>
#include <QCheckBox>
#include <QDialog>
#include <QDialogButtonBox>
#include <QHeaderView>
#include <QLabel>
#include <QLineEdit>
#include <QObject>
#include <QPushButton>
#include <QRadioButton>
#include <QTreeWidget>
#include <QVBoxLayout>

#include "controls/NumberBox.h"
#include "objects/table/TableTotals.h"

namespace {

// Which items are selected when a list opens: rows or columns that are picked, or else the first.
struct PickedBands {
  int first = 0;
  int last = 0;
};
PickedBands RowsIn(const CellPick& pick) {
  if (!pick.HasCells() || pick.kind == CellPick::Kind::Columns) return {};
  return {pick.range.firstRow, pick.range.lastRow};
}
PickedBands ColumnsIn(const CellPick& pick, int itemsAbove = 0) {
  if (!pick.HasCells() || pick.kind == CellPick::Kind::Rows) return {};
  return {pick.range.firstColumn + itemsAbove, pick.range.lastColumn + itemsAbove};
}

// A list above the controls that change what is selected in it.
class ListDialog : public QDialog {
public:
  ListDialog(QWidget* parent, const char* title, int listId,
             const std::vector<std::pair<const char*, int>>& columns)
      : QDialog(parent), list(new QTreeWidget), m_layout(new QVBoxLayout(this)) {
    setWindowTitle(QObject::tr(title));
    list->setObjectName(QString::number(listId));
    list->setRootIsDecorated(false);
    list->setSelectionMode(QAbstractItemView::ExtendedSelection);
    list->setColumnCount(static_cast<int>(columns.size()));
    int total = 40;
    for (size_t i = 0; i < columns.size(); ++i) {
      list->headerItem()->setText(static_cast<int>(i), QObject::tr(columns[i].first));
      list->setColumnWidth(static_cast<int>(i), columns[i].second);
      total += columns[i].second;
    }
    list->setMinimumSize(total, 240);
    m_layout->addWidget(list, 1);
  }

  template <class Widget>
  Widget* Add(int id, Widget* widget, const char* label = "") {
    widget->setObjectName(QString::number(id));
    widget->setAccessibleName(QObject::tr(label));
    auto* line = new QHBoxLayout;
    if (*label) line->addWidget(new QLabel(QObject::tr(label)));
    line->addWidget(widget);
    if (!qobject_cast<QLineEdit*>(widget)) line->addStretch();
    m_layout->addLayout(line);
    return widget;
  }
  // Beside one another.
  template <class Button>
  std::vector<Button*> AddButtons(const std::vector<std::pair<int, const char*>>& texts) {
    auto* line = new QHBoxLayout;
    std::vector<Button*> buttons;
    for (const auto& [id, text] : texts) {
      buttons.push_back(new Button(QObject::tr(text)));
      buttons.back()->setObjectName(QString::number(id));
      line->addWidget(buttons.back());
    }
    line->addStretch();
    m_layout->addLayout(line);
    return buttons;
  }

  // What the user gives an item in the second column, be it the same again.
  void Change(QTreeWidgetItem& item, const QString& text) {
    item.setText(1, text);
    m_changed.insert(list->indexOfTopLevelItem(&item));
  }
  const std::set<int>& Changed() const { return m_changed; }

  bool Run(const PickedBands& picked = {}) {
    auto* buttons = new QDialogButtonBox(QDialogButtonBox::Ok | QDialogButtonBox::Cancel);
    connect(buttons, &QDialogButtonBox::accepted, this, &QDialog::accept);
    connect(buttons, &QDialogButtonBox::rejected, this, &QDialog::reject);
    m_layout->addWidget(buttons);
    if (list->topLevelItemCount() > 0) list->setCurrentItem(list->topLevelItem(picked.first));
    for (int i = picked.first; i <= picked.last && i < list->topLevelItemCount(); ++i)
      list->topLevelItem(i)->setSelected(true);
    return exec() == QDialog::Accepted;
  }

  QTreeWidget* const list;

private:
  QVBoxLayout* m_layout;
  std::set<int> m_changed;
};

QString NameOf(const QString& heading, const char* kind, int number) {
  return heading.isEmpty() ? QStringLiteral("%1 %2").arg(QObject::tr(kind)).arg(number) : heading;
}

// --- Places: where rows and columns stand in any table, whatever headings and totals it has ---

constexpr int kTitle = -2, kHeading = -1, kTotal = std::numeric_limits<int>::max();

// The rows or the columns of one grid. The others are counted from 0.
struct BandPlaces {
  int count;
  int headings;
  int totals;

  int PlaceOf(int index) const {
    if (index < headings) return kHeading;
    return index >= count - totals ? kTotal : index - headings;
  }
  // −1 where the grid has none.
  int Find(int place) const {
    if (place == kHeading) return headings - 1;
    if (place == kTotal) return totals > 0 ? count - 1 : -1;
    return place + headings < count - totals ? place + headings : -1;
  }
};

BandPlaces RowsOf(const CTableObject& table) {
  return {table.RowCount(), table.HeadingRows(), table.TotalRows()};
}
BandPlaces ColumnsOf(const CTableObject& table) {
  return {table.ColumnCount(), table.HeadingColumns(), table.TotalColumns()};
}

// --- Sizes ---

struct SizeTexts {
  const char* title;
  int listId;
  const char* nameColumn;
  const char* sizeColumn;
  int editId;
  const char* editLabel;
  const char* evenly;
  const char* headingName;
  const char* kind;
};

// What the user set, by the places of the rows or columns.
struct SetSizes {
  std::vector<std::pair<int, float>> sizes;
  // None while nobody touched the box.
  std::optional<bool> evenly;
};

// But for rounding.
template <class Bands>
bool AreEven(const Bands& bands, SizeMode mode) {
  const auto [least, most] = std::ranges::minmax(bands, {}, &TableBand::size);
  return mode == SizeMode::Identical && most.size - least.size < 1;
}

// `evenly` is what the box says at first.
template <class Bands>
std::optional<SetSizes> RunSizeDialog(QWidget* parent, const SizeTexts& texts, const Bands& bands,
                                      const BandPlaces& places, const PickedBands& picked, bool evenly) {
  ListDialog dialog(parent, texts.title, texts.listId, {{texts.nameColumn, 200}, {texts.sizeColumn, 100}});
  for (int i = 0; i < places.count; ++i) {
    const int place = places.PlaceOf(i);
    const QString name = place == kHeading ? QObject::tr(texts.headingName)
                         : place == kTotal
                             ? kNameOfTotals
                             : NameOf(bands[static_cast<size_t>(place)].heading, texts.kind, place + 1);
    const double size = static_cast<double>(bands[static_cast<size_t>(i)].size);
    new QTreeWidgetItem(dialog.list, {name, QString::number(std::round(size * 100) / 100)});
  }
  auto* edit = dialog.Add(texts.editId, new NumberBox, texts.editLabel);
  edit->setRange(1, 10'000);
  edit->setDecimals(2);
  QPushButton* set = dialog.AddButtons<QPushButton>({{1008, "Set"}}).front();
  set->setAutoDefault(false);
  auto* box = dialog.Add(1136, new QCheckBox(QObject::tr(texts.evenly)));
  box->setChecked(evenly);
  const auto show = [&] {
    const QSignalBlocker shown(edit);
    if (const QTreeWidgetItem* item = dialog.list->currentItem()) edit->setValue(item->text(1).toDouble());
  };
  const auto update = [&] {
    for (QWidget* widget : std::initializer_list<QWidget*>{dialog.list, edit, set})
      widget->setEnabled(!box->isChecked());
  };
  const auto setSelected = [&] {
    for (QTreeWidgetItem* item : dialog.list->selectedItems())
      dialog.Change(*item, QString::number(edit->value()));
  };
  update();
  SetSizes answer;
  QObject::connect(dialog.list, &QTreeWidget::currentItemChanged, &dialog, show);
  QObject::connect(box, &QCheckBox::toggled, &dialog, update);
  QObject::connect(box, &QCheckBox::toggled, &dialog, [&](bool isOn) { answer.evenly = isOn; });
  QObject::connect(edit, &NumberBox::Given, &dialog, setSelected);
  QObject::connect(set, &QPushButton::clicked, &dialog, setSelected);
  if (!dialog.Run(picked)) return {};
  edit->TakeTypedText();
  for (const int i : dialog.Changed())
    answer.sizes.emplace_back(places.PlaceOf(i), dialog.list->topLevelItem(i)->text(1).toFloat());
  return answer;
}

// Answers whether that changes anything.
template <class Bands>
bool TakeSizes(Bands& bands, const BandPlaces& places, const SetSizes& set, SizeMode& mode) {
  bool isChanged = set.evenly && *set.evenly != AreEven(bands, mode);
  for (const auto& [place, size] : set.sizes) {
    const int index = places.Find(place);
    if (index < 0 || std::abs(size - bands[static_cast<size_t>(index)].size) <= 0.01f) continue;
    static_cast<BandSize&>(bands[static_cast<size_t>(index)]) = {size};
    isChanged = true;
  }
  if (isChanged) mode = set.evenly.value_or(false) ? SizeMode::Identical : SizeMode::Specified;
  return isChanged;
}

template <class Bands>
int TotalOf(const Bands& bands) {
  float sum = 0;
  for (const TableBand& band : bands) sum += band.size;
  return std::max(Truncate(sum), 1);
}

// Asks for the sizes of the grid's rows or columns. `fitFrame` brings the frame in line with them.
template <auto bands, auto mode>
TableChange AskForSizes(QWidget* parent, const SizeTexts& texts, const CTableObject& table,
                        const PickedBands& picked, BandPlaces (*placesOf)(const CTableObject&),
                        void (*fitFrame)(CTableObject&)) {
  const auto set =
      RunSizeDialog(parent, texts, table.*bands, placesOf(table), picked, AreEven(table.*bands, table.*mode));
  if (!set) return {};
  return [=](CTableObject& changed) {
    if (!TakeSizes(changed.*bands, placesOf(changed), *set, changed.*mode)) return;
    fitFrame(changed);
    changed.FitRowsToTexts();
  };
}

void FitFrameToColumns(CTableObject& table) {
  if (table.m_columnWidthMode == SizeMode::Identical)
    table.DistributeColumns();
  else
    table.m_rect.right = table.m_rect.left + TotalOf(table.m_columns);
}

void FitFrameToRows(CTableObject& table) {
  if (table.m_rowHeightMode == SizeMode::Identical)
    table.DistributeRows();
  else if (!table.Traits().IsDesign())
    table.m_rect.bottom = table.m_rect.top + table.Grid().top + TotalOf(table.m_rows);
}

// --- Alignment ---

constexpr const char* kAlignments[] = {"Left", "Center", "Right"};

// Null where the table has no such texts.
int* FindAlignment(CTableObject& table, int place) {
  if (place == kTitle) return &table.m_titleAlignment;
  const int column = ColumnsOf(table).Find(place);
  if (column < 0) return nullptr;
  return place == kHeading ? &table.m_rowHeadingAlignment
                           : &table.m_columns[static_cast<size_t>(column - table.HeadingColumns())].alignment;
}

int AlignmentOf(const QTreeWidgetItem& item) {
  for (int code = 0; code < 2; ++code)
    if (item.text(1) == QObject::tr(kAlignments[code])) return code;
  return 2;
}

// --- Groups ---

constexpr int kName = 0, kCaption = 1, kType = 2;

void ShowBand(QTreeWidgetItem& item, const TableBand& band) {
  item.setText(kName, band.heading);
  item.setText(kCaption, band.groupCaption);
  item.setText(kType, QString::number(static_cast<int>(band.group)));
}

// Neighbours with one caption belong together, from the first to the last.
template <class Band>
void MarkGroups(std::vector<Band>& bands) {
  const auto continues = [&](size_t i) {
    return i < bands.size() && bands[i].IsGrouped() && bands[i - 1].IsGrouped() &&
           bands[i].groupCaption == bands[i - 1].groupCaption;
  };
  for (size_t i = 0; i < bands.size(); ++i) {
    if (!bands[i].IsGrouped()) continue;
    const bool hasBefore = i > 0 && continues(i), hasNext = continues(i + 1);
    bands[i].group = !hasNext ? HeadingGroup::Last : hasBefore ? HeadingGroup::Inside : HeadingGroup::First;
  }
}

}  // namespace

TableChange AskForColumnWidths(QWidget* parent, const CTableObject& table, const CellPick& pick) {
  constexpr SizeTexts kTexts{
      "Column Width Settings",    1095,        "Column Name", "Column Width", 1133, "Column width:",
      "Distribute Column Evenly", "Row Title", "Column"};
  return AskForSizes<&CTableObject::m_columns, &CTableObject::m_columnWidthMode>(
      parent, kTexts, table, ColumnsIn(pick), ColumnsOf, FitFrameToColumns);
}

TableChange AskForRowHeights(QWidget* parent, const CTableObject& table, const CellPick& pick) {
  constexpr SizeTexts kTexts{"Table Row Height Setting",
                             1352,
                             "Row Subheading",
                             "Row Height",
                             1353,
                             "Row Height:",
                             "Distribute Row Evenly",
                             "Column Subheading",
                             "Row"};
  return AskForSizes<&CTableObject::m_rows, &CTableObject::m_rowHeightMode>(
      parent, kTexts, table, RowsIn(pick), RowsOf, FitFrameToRows);
}

TableChange AskForAlignment(QWidget* parent, const CTableObject& table, const CellPick& pick) {
  ListDialog dialog(parent, "Column Alignment Setting", 1095, {{"Column Name", 200}, {"Alignment", 100}});
  std::vector<int> places;
  const auto add = [&](const QString& name, int place, int alignment) {
    places.push_back(place);
    new QTreeWidgetItem(dialog.list, {name, QObject::tr(kAlignments[std::clamp(alignment, 0, 2)])});
  };
  add(QObject::tr("Title"), kTitle, table.m_titleAlignment);
  if (table.HeadingColumns() > 0) add(QObject::tr("Row Subheading"), kHeading, table.m_rowHeadingAlignment);
  for (int i = 0; i < table.DataColumns(); ++i) {
    const TableColumn& column = table.m_columns[static_cast<size_t>(i)];
    const int place = ColumnsOf(table).PlaceOf(i + table.HeadingColumns());
    add(place == kTotal ? kNameOfTotals : NameOf(column.heading, "Column", i + 1), place, column.alignment);
  }
  const std::vector<QRadioButton*> buttons =
      dialog.AddButtons<QRadioButton>({{762, "Left"}, {1162, "Center"}, {1023, "Right"}});
  QObject::connect(dialog.list, &QTreeWidget::currentItemChanged, &dialog, [&](QTreeWidgetItem* item) {
    if (item) buttons[static_cast<size_t>(AlignmentOf(*item))]->setChecked(true);
  });
  for (size_t code = 0; code < buttons.size(); ++code)
    QObject::connect(buttons[code], &QRadioButton::clicked, &dialog, [&, code] {
      for (QTreeWidgetItem* item : dialog.list->selectedItems())
        dialog.Change(*item, QObject::tr(kAlignments[code]));
    });
  // The title is the first.
  if (!dialog.Run(ColumnsIn(pick, 1))) return {};
  std::vector<std::pair<int, int>> set;
  for (const int i : dialog.Changed())
    set.emplace_back(places[static_cast<size_t>(i)], AlignmentOf(*dialog.list->topLevelItem(i)));
  return [set](CTableObject& changed) {
    for (const auto& [place, alignment] : set)
      if (int* own = FindAlignment(changed, place)) *own = alignment;
  };
}

bool EditTableSubheadings(QWidget* parent, CTableObject& table) {
  ListDialog dialog(parent, "Edit Table Subheadings", 1095,
                    {{"Subheading ", 200}, {"Major Subheading", 190}, {"Subheading Type", 110}});
  const std::vector<QRadioButton*> directions =
      dialog.AddButtons<QRadioButton>({{1111, "Column"}, {1112, "Row"}});
  auto* caption = dialog.Add(1639, new QLineEdit, "Major Subheading:");
  auto* onlyCaption = dialog.Add(1640, new QCheckBox(QObject::tr("Show major subheading only")));
  const std::vector<QPushButton*> buttons = dialog.AddButtons<QPushButton>({{1641, "Add"}, {1431, "Remove"}});
  dialog.Add(0, new QLabel(QObject::tr("Note: Select consecutive rows or columns to merge")));
  for (QPushButton* button : buttons) button->setAutoDefault(false);

  std::vector<TableColumn> columns = table.m_columns;
  std::vector<TableRow> rows = table.m_rows;
  bool isShowing = false;
  const auto band = [&](int index) -> TableBand& {
    const auto i = static_cast<size_t>(index);
    return directions[1]->isChecked() ? static_cast<TableBand&>(rows[i]) : columns[i];
  };
  const auto show = [&] {
    const int count = directions[1]->isChecked() ? table.DataRows() - table.TotalRows()
                                                 : table.DataColumns() - table.TotalColumns();
    isShowing = true;
    while (dialog.list->topLevelItemCount() > count) delete dialog.list->takeTopLevelItem(count);
    while (dialog.list->topLevelItemCount() < count) {
      auto* item = new QTreeWidgetItem(dialog.list);
      item->setFlags(item->flags() | Qt::ItemIsEditable);
    }
    for (int i = 0; i < count; ++i) ShowBand(*dialog.list->topLevelItem(i), band(i));
    isShowing = false;
  };
  const auto change = [&](bool isGrouped) {
    for (QTreeWidgetItem* item : dialog.list->selectedItems()) {
      TableBand& selected = band(dialog.list->indexOfTopLevelItem(item));
      selected.group = isGrouped ? HeadingGroup::Inside : HeadingGroup::None;
      selected.groupCaption = isGrouped ? caption->text().left(TableBand::kLongestHeading) : QString();
      if (isGrouped && onlyCaption->isChecked()) selected.heading = selected.groupCaption;
    }
    caption->setModified(false);
    if (!isGrouped) onlyCaption->setChecked(false);
    MarkGroups(columns);
    MarkGroups(rows);
    show();
    dialog.list->clearSelection();
  };
  QObject::connect(buttons[0], &QPushButton::clicked, &dialog, [&] { change(true); });
  QObject::connect(buttons[1], &QPushButton::clicked, &dialog, [&] { change(false); });
  QObject::connect(directions[1], &QRadioButton::toggled, &dialog, show);
  QObject::connect(dialog.list, &QTreeWidget::itemChanged, &dialog, [&](QTreeWidgetItem* item, int column) {
    if (!isShowing && column == kName)
      band(dialog.list->indexOfTopLevelItem(item)).heading =
          item->text(kName).left(TableBand::kLongestHeading);
  });
  directions[0]->setChecked(true);
  show();
  if (!dialog.Run()) return false;
  // Return ends the dialog right after the heading was typed.
  if (caption->isModified() && !caption->text().isEmpty()) change(true);
  table.m_columns = std::move(columns);
  table.m_rows = std::move(rows);
  return true;
}
