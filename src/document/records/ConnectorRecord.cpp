#include "document/records/ConnectorRecord.h"

#include "objects/connector/Connector.h"

namespace {

using C = CConnector;
using R = Record<CConnector, CDiagramObject>;
using F = NamedFields<CConnector, CDiagramObject>;

constexpr int kTextLength = 255, kFontLength = 50;

// The bounds of what an end is joined to; all zero for a free one.
template <int end>
constexpr RecordRow<CDiagramObject> JoinedBounds(int offset) {
  return {offset, sizeof(Rect),
          [](const CDiagramObject& object, char* bytes) {
            RecordEncoding::Put(static_cast<const C&>(object).m_ends[end].frame, bytes);
          },
          [](CDiagramObject& object, const char* bytes) {
            static_cast<C&>(object).m_ends[end] = {{}, RecordEncoding::Get<Rect>(bytes), {}, {}, {}};
          }};
}

constexpr RecordRow<CDiagramObject> kRows[] = {
    R::Field<&C::m_layerIndex>(4),
    R::Field<&C::m_rect>(528),
    R::Field<&C::m_outlineWidth>(544),
    R::Field<&C::m_outlineColor>(548),
    R::Field<&C::m_dashStyle>(552),
    R::Field<&C::m_innerLineOn>(556),
    R::Field<&C::m_innerColor>(560),
    R::Field<&C::m_secondPenReduction>(564),
    R::Field<&C::m_compoundKind>(568),
    R::Field<&C::m_lineCap>(572),
    R::Field<&C::m_lineJoin>(576),
    R::Field<&C::m_outlineAlpha>(580),
    R::Field<&C::m_boundsOverride>(584),
    R::Field<&C::m_boundsOverrideRect>(588),
    R::Field<&C::m_connectorKind>(604),
    R::Field<&C::m_baseShapeId>(608),
    R::Field<&C::m_startArrowStyle>(612),
    R::Field<&C::m_endArrowStyle>(616),
    R::Field<&C::m_startArrowWidth>(620),
    R::Field<&C::m_startArrowLength>(624),
    R::Field<&C::m_endArrowWidth>(628),
    R::Field<&C::m_endArrowLength>(632),
    R::Field<&C::m_points>(636),
    R::Field<&C::m_pointCount>(716),
    JoinedBounds<0>(720),
    JoinedBounds<1>(736),
    R::Field<&C::m_labelRect>(752),
    R::Text<&C::m_faceName, kFontLength>(768),
    R::Field<&C::m_labelColor>(868),
    R::Converted<&C::m_fontSize, std::int32_t>(872),
    R::Field<&C::m_bold>(876),
    R::Field<&C::m_italic>(880),
    R::Field<&C::m_underline>(884),
    R::Field<&C::m_labelReserved>(888),
    R::Field<&C::m_labelAlignment>(892),
    R::Text<&C::m_labelText, kTextLength>(896),
};

constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&C::m_connectorKind>("connectorKind"),
    F::Reserved<&C::m_baseShapeId>("baseShapeId"),
    F::Field<&C::m_startArrowStyle>("startArrowStyle", 0, kLastArrowStyle),
    F::Field<&C::m_endArrowStyle>("endArrowStyle", 0, kLastArrowStyle),
    F::Field<&C::m_startArrowWidth>("startArrowWidth", 0, 1000),
    F::Field<&C::m_startArrowLength>("startArrowLength", 0, 1000),
    F::Field<&C::m_endArrowWidth>("endArrowWidth", 0, 1000),
    F::Field<&C::m_endArrowLength>("endArrowLength", 0, 1000),
    F::Field<&C::m_points>("points"),
    F::Field<&C::m_pointCount>("pointCount", 2, C::kMostPoints),
    F::Field<&C::m_legShift>("legShift"),
    F::Field<&C::m_pointsInto>("pointsInto"),
    F::Field<&C::m_labelText>("labelText"),
    F::Field<&C::m_labelRect>("labelRect"),
    F::Field<&C::m_faceName>("labelFont"),
    F::Field<&C::m_fontSize>("labelSize", kSmallestFontSize, 10'000),
    F::Field<&C::m_labelColor>("labelColor"),
    F::Field<&C::m_bold>("labelBold"),
    F::Field<&C::m_italic>("labelItalic"),
    F::Field<&C::m_underline>("labelUnderline"),
    F::Reserved<&C::m_labelAlignment>("labelAlignment"),
    F::Reserved<&C::m_labelReserved>("labelReserved"),
    F::Field<&C::m_labelTyped>("labelTyped"),
    F::Field<&C::m_labelLevel>("labelLevel"),
};

}  // namespace

constexpr ObjectRecord kConnectorRecord{
    .kind = ObjectKind::Connector,
    .size = 1408,
    .pageIndexOffset = 0,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CConnector>(); },
    .rows = kRows,
    .fields = kFields,
};
