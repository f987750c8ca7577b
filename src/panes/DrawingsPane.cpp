#include "panes/DrawingsPane.h"

#include <climits>
#include <span>

#include <QVBoxLayout>

#include "controls/SamplePicture.h"
#include "document/PageState.h"
#include "objects/connector/DimensionLines.h"
#include "objects/curve/CurveTable.h"
#include "objects/shape/ShapeTable.h"
#include "objects/table/TableGallery.h"
#include "objects/table/TableObject.h"
#include "panes/ConnectorSamples.h"
#include "view/InplaceEditor.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/Workspace.h"

struct GallerySection {
  ShapeFamily family{};
  // Above its items; the first of a gallery needs none.
  const char* heading = "";
  // Height of the pictures in shares of their width: what items of the family usually have.
  float height = 1;
  // Of the sub-kinds in it.
  int least = 0;
  int most = INT_MAX;
};

struct GalleryRow {
  CommandId command;
  const char* title;
  ShapeCategory category;
  // Families without a command of their own follow in the nearest gallery. Those without items are left out.
  std::vector<GallerySection> sections;
  // For hundreds of items.
  bool folds = false;
};

namespace {

constexpr int kFirstRelation = static_cast<int>(ConnectorKind::FirstRelation);

const std::vector<GalleryRow>& Galleries() {
  using enum ShapeFamily;
  static const std::vector<GalleryRow> galleries{
      {CommandId::BasicShapes, "Shapes", ShapeCategory::Shapes, {{Basic}, {BlockArrows, "Block Arrows"}}},
      {CommandId::PenTool, "Curves", ShapeCategory::Curves, {{}}},
      {CommandId::Stars, "Star Shapes", ShapeCategory::Shapes, {{Stars}}},
      {CommandId::Banners, "Banners", ShapeCategory::Shapes, {{Banners, "", 0.6f}, {Swirls, "Swirls"}}},
      {CommandId::Shields, "Shield Shapes", ShapeCategory::Shapes, {{Shields}}},
      {CommandId::CommonSymbols,
       "Common Symbols",
       ShapeCategory::Symbols,
       {{CommonSymbols}, {Buildings, "Buildings"}}},
      {CommandId::FloorPlan,
       "Floor Plan",
       ShapeCategory::FloorPlan,
       {{Walls, "Walls, Doors and Windows"},
        {HomeFurniture, "Furniture"},
        {Fixtures, "Fixtures"},
        {OfficeFurniture, "Office"},
        {Electrical, "Electrical"},
        {Stairs, "Stairs"},
        {GardenPlants, "Garden"}},
       true},
      {CommandId::Solids, "3D Solids", ShapeCategory::Solids, {{Solids}}},
      {CommandId::FlowChart,
       "Flow Chart",
       ShapeCategory::FlowChart,
       {{.most = 92}, {.least = 261}, {.heading = "Data Flow", .least = 93, .most = 106}}},
      {CommandId::Plants,
       "Plant",
       ShapeCategory::Nature,
       {{Plants}, {Leaves, "Leaves"}, {Conifer, "Conifer"}}},
      {CommandId::Bpmn,
       "BPMN",
       ShapeCategory::Bpmn,
       {{.heading = "Activities", .most = 133},
        {.heading = "Data and Pools", .least = 155, .most = 167},
        {.heading = "Events", .least = 171, .most = 209},
        {.heading = "Gateways", .least = 251}}},
      {CommandId::TableDesigns,
       "Tables",
       ShapeCategory::Tables,
       {{.least = TableShape::kPlainTable, .most = TableShape::kPlainTable},
        {.most = TableShape::kMenu},
        {.heading = "Cycles and Hubs", .least = TableShape::kFirstDesign, .most = 712},
        {.heading = "Matrices and Steps", .least = 713, .most = 720},
        {.heading = "Pyramids and Boxes", .least = 721, .most = 728},
        {.heading = "Curves", .least = 729, .most = 750},
        {.heading = "Picture Cards", .least = 751, .most = 759},
        {.heading = "Branches and Boxes", .least = 760, .most = TableShape::kLastDesign},
        {.heading = "Diagram Shapes", .least = 301, .most = 385},
        {.heading = "Callouts", .least = TableShape::kFirstCallout, .most = TableShape::kLastCallout}}},
      {CommandId::Connectors,
       "Connectors",
       ShapeCategory::Connectors,
       {{.most = kFirstRelation - 1}, {.heading = "Relations", .least = kFirstRelation}}},
      {CommandId::Dimensions, "Dimensions", ShapeCategory::Dimensions, {{}}},
  };
  return galleries;
}

// Null for a command without one.
const GalleryRow* FindGallery(CommandId command) {
  const CommandId gallery = command == CommandId::ExtendedShapes ? CommandId::BasicShapes : command;
  const auto row = std::ranges::find(Galleries(), gallery, &GalleryRow::command);
  return row == Galleries().end() ? nullptr : &*row;
}

constexpr QSize kPicture{40, 40};
// Names take up to two lines.
constexpr QSize kRoom{74, 78};

struct GalleryItem {
  const char* name;
  int subKind;
};

// Those without a name can't be drawn.
std::vector<GalleryItem> ItemsOf(ShapeCategory category, const GallerySection& section) {
  std::vector<GalleryItem> items;
  const auto add = [&](const auto& rows, auto number) {
    for (const auto& row : rows)
      if (const auto subKind = static_cast<int>(std::invoke(number, row));
          *row.name && subKind >= section.least && subKind <= section.most)
        items.push_back({row.name, subKind});
  };
  switch (category) {
    case ShapeCategory::Connectors:
      add(ConnectorRows(), &ConnectorRow::kind);
      break;
    case ShapeCategory::Dimensions:
      add(DimensionRows(), &DimensionRow::kind);
      break;
    case ShapeCategory::Curves:
      add(CurveRows(), &CurveRow::kind);
      break;
    case ShapeCategory::FlowChart:
      add(FlowchartItems(), &TableGalleryItem::id);
      break;
    case ShapeCategory::Bpmn:
      add(ProcessItems(), &TableGalleryItem::id);
      break;
    case ShapeCategory::Tables:
      add(TableItems(), &TableGalleryItem::id);
      break;
    default:
      add(ShapeRows(section.family), &ShapeRow::subKind);
  }
  return items;
}

// The clicks that draw a typical curve, in shares of its box.
std::vector<PointF> SamplePoints(CurveKind kind) {
  switch (kind) {
    case CurveKind::Cloud:
      return {{0.2f, 0.35f},  {0.55f, 0.2f}, {0.85f, 0.4f}, {0.8f, 0.75f},
              {0.45f, 0.85f}, {0.15f, 0.7f}, {0.2f, 0.35f}};
    case CurveKind::Bezier:
      return {{0, 0.8f}, {0.1f, -0.2f}, {0.9f, 1.2f}, {1, 0.2f}};
    case CurveKind::BSpline:
      return {{0, 0.9f}, {0.1f, 0}, {0.5f, 0}, {0.5f, 1}, {0.9f, 1}, {1, 0.1f}};
    case CurveKind::ArcClockwise:
      return {{0.5f, 0.75f}, {0, 0.75f}, {1, 0.75f}};
    case CurveKind::ArcCounterClockwise:
      return {{0.5f, 0.25f}, {0, 0.25f}, {1, 0.25f}};
    case CurveKind::ThreePointRectangle:
    case CurveKind::ThreePointEllipse:
      return {{0, 0.6f}, {0.6f, 0.1f}, {0.9f, 0.45f}};
    case CurveKind::StraightLine:
      return {{0, 1}, {1, 0}};
    default:
      return {{0, 0.7f}, {0.3f, 0.1f}, {0.65f, 0.9f}, {1, 0.3f}};
  }
}

constexpr int kSide = 80, kMargin = 4;

bool IsTableCategory(ShapeCategory category) {
  return category == ShapeCategory::FlowChart || category == ShapeCategory::Bpmn ||
         category == ShapeCategory::Tables;
}

// Boxes of which little is there to see but their words.
bool IsMostlyWords(TableShapeId id) {
  constexpr TableShapeId kAnnotation = 162;
  return id == kAnnotation || (id >= TableShape::kFirstCallout && id <= TableShape::kLastCallout);
}

std::unique_ptr<CTableObject> MakeTableSample(TableShapeId id) {
  constexpr int kRows = 4, kColumns = 3, kCellWidth = 24, kCellHeight = 20;
  const bool isGrid = TableTraitsOf(id).IsGrid();
  auto table = std::make_unique<CTableObject>(id, isGrid ? kRows : 1, isGrid ? kColumns : 1,
                                              Rect{0, 0, kColumns * kCellWidth, kRows * kCellHeight});
  table->m_titleHidden = true;
  // Without words, which would be too small to read.
  for (TableRow& row : table->m_rows) row.heading.clear();
  for (TableColumn& column : table->m_columns) column.heading.clear();
  if (id == TableShape::kMenu) {
    for (int row = 0; row < kRows; ++row) {
      table->Cell(row, 0).text = QStringLiteral("Aa");
      table->Cell(row, 1).text = QStringLiteral("9");
    }
  }
  if (isGrid)
    table->DistributeRows();
  else
    table->SetDefaultSize();
  // Letters and marks are as large in any box: in the picture of a large one they would be lost.
  constexpr int kLarge = 200;
  const int width = table->m_rect.Width(), height = table->m_rect.Height();
  if (IsMostlyWords(id)) {
    table->MoveResizeTo({0, 0, 60, 45});
    table->Cell(0, 0).text = QStringLiteral("Aa");
  } else if (table->Traits().IsBox() && !table->Traits().isLane && width > kLarge) {
    table->MoveResizeTo({0, 0, width / 2, height / 2});
  }
  return table;
}

// What an item is drawn in for its picture: the size that it looks best at, or a box of the family's usual
// proportions.
Rect SampleBox(const ShapeIdentity& identity, float height) {
  if (IsTableCategory(identity.category)) return MakeTableSample(identity.subKind)->m_rect;
  const ShapeRow* row =
      identity.category == ShapeCategory::Curves ? nullptr : FindShapeRow(identity.family, identity.subKind);
  if (row && row->naturalSize.x > 0) {
    // A long window or wall would be hardly more than a line.
    constexpr int kLongest = 5;
    const RectF frame =
        CDrawObject(identity, {0, 0, row->naturalSize.x, row->naturalSize.y}).TransformedFrame();
    const bool isLong = frame.width > kLongest * std::max(frame.height, 1.f);
    return {0, 0, isLong ? kLongest * Truncate(frame.height) : row->naturalSize.x, row->naturalSize.y};
  }
  const int above = kMargin + Truncate((kSide - 2 * kMargin) * (1 - height) / 2);
  return {kMargin, above, kSide - kMargin, kSide - above};
}

std::unique_ptr<CDiagramObject> MakeSample(const ShapeIdentity& identity, const Rect& box) {
  if (identity.category == ShapeCategory::Connectors || identity.category == ShapeCategory::Dimensions)
    return MakeConnectorSample(static_cast<ConnectorKind>(identity.subKind), box);
  if (IsTableCategory(identity.category)) return MakeTableSample(identity.subKind);
  if (identity.category == ShapeCategory::Curves) {
    const auto kind = static_cast<CurveKind>(identity.subKind);
    std::vector<PointF> points = SamplePoints(kind);
    for (PointF& point : points)
      point = {box.left + point.x * static_cast<float>(box.Width()),
               box.top + point.y * static_cast<float>(box.Height())};
    return std::make_unique<CCurveObject>(kind, std::move(points));
  }
  auto shape = std::make_unique<CDrawObject>(identity, box);
  shape->m_rect = box;
  if (identity.category == ShapeCategory::FloorPlan) {
    shape->m_fillColor = 0xFFFFFF;
    return shape;
  }
  shape->m_fillOn = true;
  shape->m_fillKind = FillKind::Solid;
  shape->m_fillColor = MakeColorRef(200, 222, 245);
  shape->m_secondColor = MakeColorRef(150, 190, 232);
  return shape;
}

// The item as it will be drawn, as large as the picture allows.
QImage PaintItem(const ShapeIdentity& identity, float height, QSize pixels) {
  const Rect box = SampleBox(identity, height);
  const std::unique_ptr<CDiagramObject> sample = MakeSample(identity, box);
  sample->m_outlineColor = MakeColorRef(38, 70, 110);
  sample->CorrectValues();
  RectF shown{0, 0, kSide, kSide};
  if (box.left == 0) {
    // Parts of the item can lie outside its box, as the way of a door does, and outside its outline.
    constexpr float kRoom = kSide - 2 * kMargin, kLargest = 3;
    const bool isWhole = IsTableCategory(identity.category) && IsMostlyWords(identity.subKind);
    const RectF frame = isWhole ? ToFloat(box) : sample->TransformedFrame();
    const float side = kSide * std::max({frame.width / kRoom, frame.height / kRoom, 1 / kLargest});
    shown = {frame.Centre().x - side / 2, frame.Centre().y - side / 2, side, side};
  }
  sample->m_outlineWidth = 2 * shown.width / kSide;
  return PaintSamplePicture(pixels, shown, Qt::white,
                            [&](Canvas& canvas) { sample->Draw(canvas, PageState()); });
}

}  // namespace

bool HasGalleryItems(CommandId command) {
  const GalleryRow* gallery = FindGallery(command);
  return gallery && std::ranges::any_of(gallery->sections, [&](const GallerySection& section) {
           return !ItemsOf(gallery->category, section).empty();
         });
}

QStringList GalleryItemNames(CommandId command) {
  QStringList names;
  if (const GalleryRow* gallery = FindGallery(command))
    for (const GallerySection& section : gallery->sections)
      for (const GalleryItem& item : ItemsOf(gallery->category, section)) names += QObject::tr(item.name);
  return names;
}

CDrawToolPageDlg::CDrawToolPageDlg(Workspace& workspace)
    : Pane(workspace), m_list(new ThumbnailList(kPicture, this, kRoom)) {
  m_list->setObjectName(QStringLiteral("1095"));
  m_list->setFrameShape(QFrame::NoFrame);
  m_list->setWordWrap(true);
  QFont small = m_list->font();
  // Whole pixels: the toolkit breaks lines wrongly where widths of words have fractions.
  small.setPixelSize(QFontInfo(small).pixelSize() * 9 / 10);
  m_list->setFont(small);
  auto* layout = new QVBoxLayout(this);
  layout->setContentsMargins(0, 0, 0, 0);
  layout->addWidget(m_list);
  WhenUsed(m_list, &ThumbnailList::Chosen, [this](int item) { ApplyToolSelection(item); });
  // Another click on the chosen item takes the tool up again.
  WhenUsed(m_list, &QListView::clicked,
           [this](const QModelIndex& index) { ApplyToolSelection(index.row()); });
  connect(&workspace.View(), &CKaliqView::ToolChanged, this, [this](ToolId id) {
    if (id != ToolId::Draw) m_list->clearSelection();
  });
  Show(Galleries().front());
}

void CDrawToolPageDlg::OpenedBy(CommandId command) {
  const GalleryRow* gallery = FindGallery(command);
  if (!gallery) return;
  if (m_gallery != gallery) Show(*gallery);
  if (command != CommandId::ExtendedShapes) return m_list->scrollToTop();
  // To the heading above the first arrow.
  const auto arrow = std::ranges::find(m_items, ShapeFamily::BlockArrows, &ShapeIdentity::family);
  m_list->scrollTo(m_list->model()->index(static_cast<int>(arrow - m_items.begin()), 0),
                   QAbstractItemView::PositionAtTop);
}

void CDrawToolPageDlg::Show(const GalleryRow& gallery) {
  m_gallery = &gallery;
  m_items.clear();
  std::vector<Thumbnail> thumbnails;
  for (const GallerySection& section : gallery.sections) {
    const std::vector<GalleryItem> items = ItemsOf(gallery.category, section);
    if (items.empty()) continue;
    if (*section.heading) {
      thumbnails.push_back(Thumbnail::Heading(tr(section.heading)));
      m_items.push_back({gallery.category, section.family, 0});
    }
    for (const GalleryItem& item : items) {
      const ShapeIdentity identity{gallery.category, section.family, item.subKind};
      thumbnails.push_back({tr(item.name), {}, [identity, height = section.height](QSize pixels) {
                              return PaintItem(identity, height, pixels);
                            }});
      m_items.push_back(identity);
    }
  }
  m_list->SetThumbnails(std::move(thumbnails));
  if (gallery.folds) m_list->FoldHeadings();
  setWindowTitle(tr(gallery.title));
}

void CDrawToolPageDlg::ApplyToolSelection(int item) {
  const ShapeIdentity& identity = m_items[static_cast<size_t>(item)];
  if (identity.subKind == 0) return;
  // The next press draws it, also in a pool whose name was still being typed.
  CInplaceEditor::CommitCurrent();
  CKaliqView& view = m_workspace.View();
  view.Surroundings().Tools().shapeToDraw = identity;
  view.SetTool(ToolId::Draw);
}
