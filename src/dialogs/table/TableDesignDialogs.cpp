#include "dialogs/table/TableDesignDialogs.h"

#include <QListWidget>
#include <QObject>

#include "controls/FormDialog.h"
#include "document/PageState.h"
#include "objects/table/TableRestyling.h"
#include "platform/Prompts.h"

namespace {

constexpr int kFormattedTable = 1008;

struct StyleName {
  const char* name;
  TableShapeId id;
};
constexpr StyleName kStyleNames[] = {
    {"Plain Table", TableShape::kPlainTable},
    {"Table Colorful 1", 1},
    {"Table Colorful 2", 2},
    {"Table Colorful 3", 3},
    {"Table Colorful 4", 4},
    {"Table Colorful 5", 5},
    {"Table Colorful 6", 6},
    {"Table Colorful 7", 7},
    {"Table Colorful 8", 8},
    {"Table Colorful 9", 9},
    {"Table Column 1", 20},
    {"Table Column 2", 21},
    {"Table Column 3", 11},
    {"Table Column 4", 22},
    {"Table Column 5", 12},
    {"Table Column 6", 23},
    {"Table Column 7", 24},
    {"Table Column 8", 25},
    {"Table Column 9", 10},
    {"Table Grid 1", 26},
    {"Table Grid 2", 27},
    {"Table Grid 3", 28},
    {"Table Grid 4", 13},
    {"Table Grid 5", 14},
    {"Table Grid 6", 15},
    {"Table Grid 7", 29},
    {"Table Grid 8", 30},
    {"Table Grid 9", 18},
    {"Table Grid 10", 16},
    {"Table Grid 11", 17},
    {"Word Puzzle", 31},
    {"SUDOKU", 32},
    {"Menu", 33},
};

FieldEditor StyleList(const FormField&, const FieldChanged& changed) {
  auto* list = new QListWidget;
  for (const StyleName& style : kStyleNames) {
    auto* item = new QListWidgetItem(QObject::tr(style.name), list);
    item->setData(Qt::UserRole, style.id);
  }
  list->setMinimumHeight(260);
  QObject::connect(list, &QListWidget::itemSelectionChanged, list,
                   [changed] { changed(FieldChange::Given); });
  // Also the one that shows.
  QObject::connect(list, &QListWidget::itemClicked, list, [changed] { changed(FieldChange::Given); });
  // A style without a name stays until another is chosen.
  const auto shown = std::make_shared<QVariant>();
  return {list,
          [=] {
            const QList<QListWidgetItem*> chosen = list->selectedItems();
            return chosen.isEmpty() ? *shown : chosen.front()->data(Qt::UserRole);
          },
          [=](const QVariant& value) {
            *shown = value;
            for (int i = 0; i < list->count(); ++i)
              if (list->item(i)->data(Qt::UserRole) == value) list->setCurrentRow(i);
          }};
}

// A small table of the design, or the user's own.
std::unique_ptr<CTableObject> SampleOf(const TableDesign& design) {
  if (design.table) {
    std::unique_ptr<CTableObject> sample(static_cast<CTableObject*>(design.table->Clone().release()));
    RestyleTable(*sample, design.shapeId, design.layout);
    return sample;
  }
  constexpr int kMostRows = 9, kMostColumns = 9, kCellWidth = 50, kCellHeight = 20;
  const int rows = std::clamp(design.rows, 1, kMostRows),
            columns = std::clamp(design.columns, 1, kMostColumns);
  const int width = columns * kCellWidth;
  const TableTraits& traits = TableTraitsOf(design.shapeId);
  auto sample =
      std::make_unique<CTableObject>(design.shapeId, rows, columns, Rect{0, 0, width, rows * kCellHeight});
  if (traits.hasEvenCells) sample->m_rect.bottom = width;
  sample->m_titleHidden = sample->m_titleHidden || design.layout.m_titleHidden;
  if (traits.hasHeadings) sample->m_columnHeadingsHidden = design.layout.m_columnHeadingsHidden;
  sample->m_lastRowAsSum = design.layout.m_lastRowAsSum;
  sample->m_lastColumnAsSum = design.layout.m_lastColumnAsSum;
  if (sample->HasTitle()) sample->m_rect.bottom += sample->m_titleHeight;
  sample->m_title = QObject::tr("Title");
  sample->DistributeRows();
  return sample;
}

void PaintDesign(QPainter& painter, const QRectF& box, const TableDesign& design) {
  constexpr int kMargin = 8;
  const std::unique_ptr<CTableObject> table = SampleOf(design);
  table->MoveBy(-table->m_rect.left, -table->m_rect.top);
  const QRectF room = box.adjusted(kMargin, kMargin, -kMargin, -kMargin);
  const double scale =
      std::min({1.0, room.width() / table->m_rect.Width(), room.height() / table->m_rect.Height()});
  painter.save();
  painter.translate(room.center() - QPointF(table->m_rect.Width(), table->m_rect.Height()) * scale / 2);
  painter.scale(scale, scale);
  Canvas canvas(painter);
  const ShownPrompts prompts;
  table->Render(canvas, PageState());
  painter.restore();
}

// Styles show a title that a plain table has in its first cell.
bool HasTitleInCells(TableDesign design) {
  if (!design.table || !design.table->Traits().IsPlainGrid() || design.table->HasOwnTitle()) return false;
  design.shapeId = 1;
  design.layout.m_titleHidden = true;
  return SampleOf(design)->HasTitle();
}

// What the form shows of the layout stands beside it.
struct StyleValues : TableDesign {
  explicit StyleValues(const TableDesign& design = {})
      : TableDesign(design),
        isNew(!design.table),
        isTitleInCells(HasTitleInCells(design)),
        titleHidden(design.layout.m_titleHidden && !isTitleInCells),
        columnHeadingsHidden(design.layout.m_columnHeadingsHidden),
        lastRowAsSum(design.layout.m_lastRowAsSum),
        lastColumnAsSum(design.layout.m_lastColumnAsSum) {}
  TableDesign Design() const {
    TableDesign design = *this;
    design.layout.m_titleHidden = titleHidden;
    design.layout.m_columnHeadingsHidden = columnHeadingsHidden;
    design.layout.m_lastRowAsSum = lastRowAsSum;
    design.layout.m_lastColumnAsSum = lastColumnAsSum;
    return design;
  }

  bool isNew;
  bool isTitleInCells;
  bool titleHidden;
  bool columnHeadingsHidden;
  bool lastRowAsSum;
  bool lastColumnAsSum;
};

template <bool TableTraits::*Trait>
bool StyleHas(const StyleValues& values) {
  return TableTraitsOf(values.shapeId).*Trait;
}

void PaintStyle(QPainter& painter, const QRectF& box, const StyleValues& values) {
  PaintDesign(painter, box, values.Design());
}

}  // namespace

bool TableDesign::IsOfTable() const {
  return table && shapeId == table->m_shapeId && layout == table->Layout();
}

bool ChooseTableStyle(QWidget* parent, std::vector<TableDesign>& each, size_t shown) {
  using V = StyleValues;
  using F = Fields<V>;
  std::vector<V> values(each.begin(), each.end());
  for (V& own : values) {
    if (own.isNew && !TableTraitsOf(own.shapeId).IsStyledGrid()) own.shapeId = 1;
    // Others than the styles with headings never show any, so that says nothing about what the user wants.
    if (!TableTraitsOf(own.shapeId).hasHeadings) own.columnHeadingsHidden = false;
  }
  const std::vector<V> before = values;
  const std::vector<Field<V>> fields{
      F::Own<&V::shapeId>(1141, "Table Style", StyleList),
      F::Number<&V::rows>(1133, "Number of Rows:", 1, 100).When<&V::isNew>(),
      F::Number<&V::columns>(1139, "Number of Columns:", 1, 50).When<&V::isNew>(),
      F::Check<&V::lastRowAsSum>(1136, "Last Row as Sum").When(StyleHas<&TableTraits::hasTotals>),
      F::Check<&V::lastColumnAsSum>(1142, "Last Column as Sum").When(StyleHas<&TableTraits::hasTotals>),
      F::Check<&V::columnHeadingsHidden>(1162, "Hide Column Subheading")
          .When(StyleHas<&TableTraits::hasHeadings>),
      F::Check<&V::titleHidden>(1161, "Hide Table Title").When([](const V& own) {
        return !own.isTitleInCells;
      }),
      F::NextColumn(),
      F::Heading("Preview"),
      F::Preview(1144, {330, 330}, PaintStyle),
  };
  if (!EditEachInDialog(parent, QObject::tr("Table Design"), fields, values, shown)) return false;
  bool isChanged = false;
  for (size_t i = 0; i < each.size(); ++i) {
    const TableDesign was = before[i].Design(), chosen = values[i].Design();
    // The same style again would take back what was changed since.
    if (!values[i].isNew && chosen.shapeId == was.shapeId && chosen.layout == was.layout) continue;
    each[i] = chosen;
    isChanged = true;
  }
  return isChanged;
}

bool ChooseNewTable(QWidget* parent, TableDesign& design) {
  using F = Fields<TableDesign>;
  auto* form = new Form<TableDesign>({
      F::Number<&TableDesign::rows>(1133, "Rows:", 1, 100),
      F::Number<&TableDesign::columns>(1403, "Columns:", 1, 50),
      F::Button(kFormattedTable, "Formatted Table"),
      F::NextColumn(),
      F::Preview(1144, {270, 190}, PaintDesign),
  });
  form->SetValues(design);
  FormDialog dialog(QObject::tr("Table Design"), form, parent);
  QObject::connect(form, &FormWidget::Pressed, &dialog, [&](int id) {
    std::vector<TableDesign> styled{form->GetValues()};
    if (id == kFormattedTable && ChooseTableStyle(&dialog, styled, 0))
      form->ChangeValues([&](TableDesign& values) { values = styled.front(); });
  });
  if (dialog.exec() != QDialog::Accepted) return false;
  design = form->GetValues();
  return true;
}
