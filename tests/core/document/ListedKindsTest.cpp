/*
 * Puts the last entries of the lists that objects choose from on a page, then checks that they can
 * be seen and survive a round trip through the document's contents. One helper per kind builds the
 * objects and passes them to Add, which first checks that no field would be changed by bringing it
 * into range. The test at the end runs each helper on a document of its own. Since the helpers ask
 * the lists for their last entry, an entry appended later is covered without a change here.
 */
#include "SameDocument.h"
#include "document/Document.h"
#include "document/EditStep.h"
#include "document/editing/ImageEditing.h"
#include "document/editing/TextArtEditing.h"
#include "objects/base/DashStyles.h"
#include "objects/calendar/CalendarObject.h"
#include "objects/chart/ChartTable.h"
#include "objects/chart/GraphObject.h"
#include "objects/connector/DimensionLines.h"
#include "objects/curve/BrushLibrary.h"
#include "objects/curve/CurveTable.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/ShapeTable.h"
#include "objects/table/TableGallery.h"
#include "objects/table/TableObject.h"

namespace {

// Left, top, right and bottom, so 200 by 160, which lies well inside the 400 by 400 picture
// painted below.
constexpr Rect kFrame{40, 40, 240, 200};

// A page takes only what files give back, and would bring anything else into range without a word.
void Add(Page& page, std::unique_ptr<CDiagramObject> object) {
  const ObjectRecord& record = *FindObjectRecord(object->m_objectKind);
  // Only the copy is brought into range. The object stays as it was built, so a difference between
  // the two names the field whose limit is too low.
  const std::unique_ptr<CDiagramObject> inRange = object->Clone();
  BringIntoRange(record, *inRange);
  // Fields shared by the kinds and those of this kind are both compared.
  for (const auto rows : {BaseFields(), record.fields})
    for (const FieldRow<CDiagramObject>& row : rows)
      EXPECT_TRUE(row.isSame(*object, *inRange)) << row.name << " ends before its list";
  // Comes after the comparison, because the move leaves the pointer empty.
  EditStep step(page);
  step.Add(std::move(object));
  step.Commit();
}

void AddShapes(Page& page) {
  // Counts in int because an enum class can't be incremented, and starts at 1, so the family
  // numbered 0 is not tried.
  for (int number = 1; number <= kLastOf<ShapeFamily>; ++number) {
    const auto family = static_cast<ShapeFamily>(number);
    // A family without rows has no last one, and back() on an empty list is undefined.
    if (ShapeRows(family).empty()) continue;
    const ShapeIdentity last{ShapeCategory::Shapes, family, ShapeRows(family).back().subKind};
    Add(page, std::make_unique<CDrawObject>(last, kFrame));
  }
}

void AddDashedShape(Page& page) {
  auto shape = std::make_unique<CDrawObject>(ShapeIdentity{}, kFrame);
  // The style is an index into the list, so five styles would give 4.
  shape->m_dashStyle = static_cast<int>(DashStyles().size()) - 1;
  Add(page, std::move(shape));
}

void AddCurves(Page& page) {
  const std::vector<PointF> points{{50, 50}, {90, 60}, {120, 180}, {200, 100}};
  Add(page, std::make_unique<CCurveObject>(CurveRows().back().kind, points));
  // Each kind of brush that has any brushes gives a curve of its own, on the same points. Kinds
  // with none are passed over before back() is called.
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
  // Dimension lines are connectors too, but their kinds stand in a second list with its own end.
  for (const ConnectorKind kind : {ConnectorRows().back().kind, DimensionRows().back().kind})
    Add(page, std::make_unique<CConnector>(kind, ends));
}

void AddChart(Page& page) {
  auto chart = std::make_unique<CGraphObject>();
  chart->m_rect = kFrame;
  chart->chartKind = static_cast<int>(ChartKinds().size()) - 1;
  chart->FillSampleData();
  // kLastOf is a number and has to be cast back to its enum. One chart covers the ends of several
  // lists at once.
  chart->gridLineStyle = static_cast<ChartLineStyle>(kLastOf<ChartLineStyle>);
  chart->fillStyle = static_cast<ChartFillStyle>(kLastOf<ChartFillStyle>);
  chart->legendPosition = static_cast<LegendPosition>(kLastOf<LegendPosition>);
  Add(page, std::move(chart));
}

void AddTables(Page& page) {
  // Three galleries supply ids for the same class, and each must have at least one item for
  // back().
  for (const std::span<const TableGalleryItem> items : {FlowchartItems(), ProcessItems(), TableItems()})
    Add(page, std::make_unique<CTableObject>(items.back().id, 3, 3, kFrame));
}

void AddTextArt(Page& page) {
  // Takes the last look of each group, not just that of the last group.
  for (const TextArtGroup& group : TextArtGroups()) {
    std::unique_ptr<CTextArtObject> art = MakeTextArt(group.looks.back());
    art->m_rect = kFrame;
    Add(page, std::move(art));
  }
}

void AddImage(Page& page) {
  QImage photo(40, 30, QImage::Format_RGB32);
  // A new QImage has undefined pixels until it is filled.
  photo.fill(Qt::red);
  auto image = std::make_unique<CImageObject>();
  image->m_rect = kFrame;
  image->Take(MakePictureFile(photo, QStringLiteral("photo")));
  // Frame shape, border and torn edge are set on one image, so they also have to work together.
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
    // A fresh document per helper keeps the objects of one from counting for another.
    CKaliqDoc document;
    Page& page = document.ActivePage();
    add(page);
    // With no objects the loop below would pass without having checked anything.
    ASSERT_FALSE(page.State().Objects().empty());
    for (const ObjectPtr& object : page.State().Objects()) {
      // Each object is painted alone, so one that paints nothing can't hide behind its neighbours.
      const QImage painted = PaintedPage(PageState(page.Properties(), {object}), {400, 400});
      EXPECT_NE(painted, PaintedPage({}, {400, 400})) << "kind " << static_cast<int>(object->m_objectKind);
    }
    // Unlike the painting, this takes the helper's objects together, as one document.
    EXPECT_TRUE(ComesBackTheSame(document.Contents()));
  }
}
