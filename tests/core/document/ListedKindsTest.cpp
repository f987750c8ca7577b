#include "SameDocument.h"
#include "document/Document.h"
#include "document/EditStep.h"
#include "document/editing/ChartEditing.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/TableEditing.h"
#include "document/editing/TextArtEditing.h"
#include "objects/base/DashStyles.h"
#include "objects/calendar/CalendarObject.h"
#include "objects/chart/ChartTable.h"
#include "objects/connector/DimensionLines.h"
#include "objects/curve/BrushLibrary.h"
#include "objects/curve/CurveTable.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/ShapeTable.h"
#include "objects/table/TableGallery.h"

namespace {

constexpr Rect kFrame{40, 40, 240, 200};

void Add(Page& page, std::unique_ptr<CDiagramObject> object) {
  EditStep step(page, QStringLiteral("Add"));
  step.Select(step.Add(std::move(object)).m_id);
  step.Commit();
}

void AddShapes(Page& page) {
  for (int number = 1; number <= kLastOf<ShapeFamily>; ++number) {
    const auto family = static_cast<ShapeFamily>(number);
    if (ShapeRows(family).empty()) continue;
    const ShapeIdentity last{ShapeCategory::Shapes, family, ShapeRows(family).back().subKind};
    Add(page, std::make_unique<CDrawObject>(last, kFrame));
  }
}

void AddDashedShape(Page& page) {
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, kFrame);
  shape->m_dashStyle = static_cast<int>(DashStyles().size()) - 1;
  Add(page, std::move(shape));
}

void AddCurves(Page& page) {
  const std::vector<PointF> points{{50, 50}, {90, 60}, {120, 180}, {200, 100}};
  Add(page, std::make_unique<CCurveObject>(CurveRows().back().kind, points));
  for (int kind = 1; kind <= kLastOf<BrushKind>; ++kind) {
    const std::vector<LibraryBrush> brushes = BrushesOf(static_cast<BrushKind>(kind));
    if (brushes.empty()) continue;
    auto curve = std::make_unique<CCurveObject>(CurveKind::Bezier, points);
    TakeBrush(*curve, static_cast<BrushKind>(kind), brushes.back());
    Add(page, std::move(curve));
  }
}

void AddConnectors(Page& page) {
  const std::array ends{Point{50, 50}, Point{200, 150}};
  for (const ConnectorKind kind : {ConnectorRows().back().kind, DimensionRows().back().kind})
    Add(page, std::make_unique<CConnector>(kind, ends));
}

void AddChart(Page& page) {
  PlaceChartAt(page, static_cast<int>(ChartKinds().size()) - 1, {40, 40});
  ChartSettings settings = *CurrentChart(page);
  settings.gridLineStyle = static_cast<ChartLineStyle>(kLastOf<ChartLineStyle>);
  settings.fillStyle = static_cast<ChartFillStyle>(kLastOf<ChartFillStyle>);
  settings.legendPosition = static_cast<LegendPosition>(kLastOf<LegendPosition>);
  ChangeChart(page, settings);
}

void AddTables(Page& page) {
  for (const std::span<const TableGalleryItem> items : {FlowchartItems(), ProcessItems(), TableItems()})
    PlaceTableAt(page, items.back().id, 3, 3, {}, {40, 40});
}

void AddTextArt(Page& page) {
  for (const TextArtGroup& group : TextArtGroups()) PlaceTextArt(page, group.looks.back(), {40, 40});
}

void AddImage(Page& page) {
  QImage photo(40, 30, QImage::Format_RGB32);
  photo.fill(Qt::red);
  auto image = std::make_unique<CImageObject>();
  image->m_rect = kFrame;
  image->Take(MakePictureFile(photo, QStringLiteral("photo")));
  image->m_frameShape = static_cast<FrameShape>(kLastOf<FrameShape>);
  image->m_borderStyle = static_cast<BorderStyle>(kLastOf<BorderStyle>);
  image->m_tornEdge = static_cast<TornEdge>(kLastOf<TornEdge>);
  Add(page, std::move(image));
}

void AddCalendar(Page& page) {
  auto calendar = std::make_unique<CCalendarObject>();
  calendar->m_rect = kFrame;
  calendar->frameStyle = static_cast<CalendarFrameStyle>(kLastOf<CalendarFrameStyle>);
  calendar->weekdayNameForm = static_cast<WeekdayNameForm>(kLastOf<WeekdayNameForm>);
  Add(page, std::move(calendar));
}

}  // namespace

// A list that got another entry, and a file or a page that still ends before it.
TEST(ListedKinds, TheLastOfEachListIsPlacedAndComesBack) {
  for (const auto add : {AddShapes, AddDashedShape, AddCurves, AddConnectors, AddChart, AddTables, AddTextArt,
                         AddImage, AddCalendar}) {
    CKaliqDoc document;
    Page& page = document.ActivePage();
    add(page);
    ASSERT_FALSE(page.State().Objects().empty());
    for (const ObjectPtr& object : page.State().Objects()) {
      const std::unique_ptr<CDiagramObject> inRange = object->Clone();
      BringIntoRange(*FindObjectRecord(object->m_objectKind), *inRange);
      EXPECT_TRUE(IsStoredAlike(*object, *inRange)) << "kind " << static_cast<int>(object->m_objectKind);
      const QImage painted = PaintedPage(PageState(page.Properties(), {object}), {400, 400});
      EXPECT_NE(painted, PaintedPage({}, {400, 400})) << "kind " << static_cast<int>(object->m_objectKind);
    }
    EXPECT_TRUE(ComesBackTheSame(document.Contents()));
  }
}
