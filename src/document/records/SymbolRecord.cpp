#include "document/records/SymbolRecord.h"

#include "document/records/PointRecords.h"
#include "objects/symbol/SymbolObject.h"

namespace {

using S = CSymbolObject;
using R = Record<CSymbolObject, CDiagramObject>;
using F = NamedFields<CSymbolObject, CDiagramObject>;

constexpr int kPointCountOffset = 1576;

constexpr RecordRow<CDiagramObject> kShadowAlphaCopy{1512, 4,
                                                     [](const CDiagramObject& object, char* bytes) {
                                                       RecordEncoding::Put(
                                                           static_cast<int>(object.m_shadowAlpha), bytes);
                                                     },
                                                     nullptr};
constexpr RecordRow<CDiagramObject> kPointCount{
    kPointCountOffset, 4,
    [](const CDiagramObject& object, char* bytes) {
      RecordEncoding::Put(static_cast<const CSymbolObject&>(object).m_path.PointCount(), bytes);
    },
    nullptr};

constexpr RecordRow<CDiagramObject> kRows[] = {
    kShadowAlphaCopy,
    kPointCount,
    R::Field<&S::m_rect>(0),
    R::Field<&S::m_layerIndex>(20),
    R::Field<&S::m_source>(544),
    R::Text<&S::m_fontName, 50>(548),
    R::Field<&S::m_characterCode>(648),
    R::Field<&S::m_rotation>(652),
    R::Field<&S::m_locked>(660),
    R::Field<&S::m_boundsOverride>(664),
    R::Field<&S::m_boundsOverrideRect>(668),
    R::Field<&S::m_fillColor>(684),
    R::Field<&S::m_secondColor>(688),
    R::Field<&S::m_shadowColor>(692),
    R::Field<&S::m_gradientStops>(696),
    R::Field<&S::m_fillHandleStart>(820),
    R::Field<&S::m_fillHandleEnd>(828),
    R::Field<&S::m_radialSpotRadius>(836),
    R::Field<&S::m_radialSpotCentre>(840),
    R::Field<&S::m_fillHandlesFollow>(848),
    R::Field<&S::m_castShadowScaleX>(852),
    R::Field<&S::m_castShadowScaleY>(856),
    R::Field<&S::m_repeatCentre>(860),
    R::Field<&S::m_repeatOffsetX>(864),
    R::Field<&S::m_repeatOffsetY>(868),
    R::Field<&S::m_repeatSweep>(872),
    R::Field<&S::m_reserved1>(876),
    R::Field<&S::m_gradientStyle>(880),
    R::Field<&S::m_secondAlpha>(884),
    R::Field<&S::m_gradientAlpha>(888),
    R::Field<&S::m_effectKind>(892),
    R::Field<&S::m_shadowDirection>(896),
    R::Field<&S::m_shadowAlpha>(900),
    R::Field<&S::m_effectVariant>(904),
    R::Field<&S::m_castShadowDarkness>(908),
    R::Field<&S::m_effectOffsetX>(912),
    R::Field<&S::m_effectOffsetY>(916),
    R::Field<&S::m_outlineColor>(920),
    R::Field<&S::m_fillOn>(924),
    R::Field<&S::m_fillAlpha>(932),
    R::Field<&S::m_outlineAlpha>(936),
    R::Field<&S::m_outlineWidth>(940),
    R::Field<&S::m_textureOffsetX>(944),
    R::Field<&S::m_textureOffsetY>(948),
    R::WholePoints<&S::m_cornerHandles>(952),
    R::Field<&S::m_cornerMode>(984),
    R::Field<&S::m_reservedFloat>(988),
    R::Field<&S::m_noOutline>(992),
    R::Field<&S::m_fillKind>(996),
    R::Text<&S::m_textureFile, 256>(1000),
    R::Field<&S::m_threeDStyle>(1516),
    R::Field<&S::m_threeDMode>(1520),
    R::Field<&S::m_extrudeSideFill>(1524),
    R::Field<&S::m_extrudeAngleX>(1528),
    R::Field<&S::m_extrudeAngleY>(1532),
    R::Field<&S::m_extrudeAngleZ>(1536),
    R::Converted<&S::m_extrudeScale, float>(1540),
    R::Field<&S::m_threeDDepth>(1544),
    R::Field<&S::m_extrudeOutline>(1548),
    R::Field<&S::m_gradientFocusOffsetX>(1552),
    R::Field<&S::m_gradientFocusOffsetY>(1556),
    R::Field<&S::m_gradientFocusScaleX>(1560),
    R::Field<&S::m_gradientFocusScaleY>(1564),
    R::Field<&S::m_flipHorizontal>(1568),
    R::Field<&S::m_flipVertical>(1572),
    R::Field<&S::m_innerLineOn>(1580),
    R::Field<&S::m_innerColor>(1584),
    R::Field<&S::m_secondPenReduction>(1588),
    R::Field<&S::m_innerLineDashed>(1592),
    R::Field<&S::m_innerLineWidth>(1596),
    R::WrittenOnly<&S::m_linked>(1600),
    R::WrittenOnly<&S::m_linkMode>(1604),
    R::WrittenOnly<&S::m_linkRole>(2120),
    R::WrittenOnly<&S::m_reserved7>(2124),
};

constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&S::m_source>("source"),
    F::Field<&S::m_fontName>("fontName"),
    F::Field<&S::m_characterCode>("characterCode", 0, 0xFFFF),
};

}  // namespace

constexpr ObjectRecord kSymbolRecord{
    .kind = ObjectKind::Symbol,
    .size = 2128,
    .pageIndexOffset = 16,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CSymbolObject>(); },
    .rows = kRows,
    .fields = kFields,
    .arraysLength =
        [](std::span<const char> record) {
          return PointRecordsLength(RecordEncoding::Get<std::int32_t>(record.data() + kPointCountOffset));
        },
    .writeArrays =
        [](const CDiagramObject& object, QByteArray& bytes) {
          const VectorPath& path = static_cast<const CSymbolObject&>(object).m_path;
          WritePointRecords(path.Points(), path.Types(), bytes);
        },
    .readArrays =
        [](CDiagramObject& object, std::span<const char> arrays) {
          std::vector<PointF> points;
          std::vector<std::uint8_t> types;
          ReadPointRecords(arrays, points, types);
          static_cast<CSymbolObject&>(object).m_path = VectorPath(std::move(points), std::move(types));
        },
};
