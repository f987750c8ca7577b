/*
 * Makes a new object for a kind by looking the kind up in a table of maker functions. Another kind
 * needs a row in kKinds and the header of its class, while the lookup stays as it is.
 */
#include "objects/ObjectFactory.h"

#include "objects/calendar/CalendarObject.h"
#include "objects/chart/GraphObject.h"
#include "objects/connector/Connector.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/mesh/MeshObject.h"
#include "objects/shape/DrawObject.h"
#include "objects/symbol/SymbolObject.h"
#include "objects/table/TableObject.h"
#include "objects/text/TextArtObject.h"
#include "objects/text/TextObject.h"

namespace {

struct KindRow {
  ObjectKind kind;
  std::unique_ptr<CDiagramObject> (*make)();
};

// Whatever class it makes, each instance has the same signature, so pointers to them fit into one
// constant table. The class needs a constructor without arguments.
template <class Object>
std::unique_ptr<CDiagramObject> Make() {
  return std::make_unique<Object>();
}

constexpr KindRow kKinds[] = {
    {ObjectKind::Shape, Make<CDrawObject>},        {ObjectKind::Curve, Make<CCurveObject>},
    {ObjectKind::Text, Make<CTextObject>},         {ObjectKind::TextArt, Make<CTextArtObject>},
    {ObjectKind::Chart, Make<CGraphObject>},       {ObjectKind::Connector, Make<CConnector>},
    {ObjectKind::Calendar, Make<CCalendarObject>}, {ObjectKind::Table, Make<CTableObject>},
    {ObjectKind::Image, Make<CImageObject>},       {ObjectKind::Symbol, Make<CSymbolObject>},
    {ObjectKind::Mesh, Make<CMeshObject>},
};

}  // namespace

std::unique_ptr<CDiagramObject> MakeObject(ObjectKind kind) {
  // Rows are found by their kind and not by position, so their order is free.
  for (const KindRow& row : kKinds)
    if (row.kind == kind) return row.make();
  return nullptr;
}
