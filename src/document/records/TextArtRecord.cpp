/*
 * Describes how a text art object is stored, as two tables of rows hung on one ObjectRecord. kRows
 * ties members to byte offsets in a fixed block of 3208 bytes, while kFields ties some of the same
 * members to names. kTextArtRecord joins both tables with the object's kind, the block's size, the
 * place of the page index and a function that makes the object. The offsets are the stored format:
 * a member may move within its class, but its row must keep its number.
 */
#include "document/records/TextArtRecord.h"

#include "objects/text/TextArtObject.h"

namespace {

using A = CTextArtObject;
using R = Record<CTextArtObject, CDiagramObject>;
using F = NamedFields<CTextArtObject, CDiagramObject>;

// The shadow's opacity stands there twice.
constexpr RecordRow<CDiagramObject> kShadowAlphaCopy{1668, 4,
                                                     [](const CDiagramObject& object, char* bytes) {
                                                       // The opacity goes out as an int, which fills the
                                                       // four bytes the row declares at 1668. The null
                                                       // after this function means that nothing is taken
                                                       // back from the copy; the member's own row stands at
                                                       // 1660.
                                                       RecordEncoding::Put(
                                                           static_cast<int>(object.m_shadowAlpha), bytes);
                                                     },
                                                     nullptr};

// Text lengths count two-byte units, as the offsets bear out: 256 units from 544 end at 1056,
// where the rotation starts, and 300 from 1968 end at 2568. The last row starts at 3204, which
// leaves it four bytes up to the record's size. A wrong offset or length here makes neighbours
// overlap.
constexpr RecordRow<CDiagramObject> kRows[] = {
    kShadowAlphaCopy,
    R::Field<&A::m_rect>(0),
    R::Field<&A::m_layerIndex>(20),
    R::Text<&A::m_text, 256>(544),
    R::Field<&A::m_rotation>(1056),
    R::Field<&A::m_textArtSubStyle>(1060),
    R::Field<&A::m_textArtStyle>(1064),
    R::Text<&A::m_faceName, 32>(1068),
    R::Converted<&A::m_fontSize, std::int32_t>(1132),
    R::Field<&A::m_fillAlpha>(1136),
    R::Text<&A::m_textureFile, 255>(1140),
    R::Field<&A::m_shadowColor>(1656),
    R::Field<&A::m_shadowAlpha>(1660),
    R::Field<&A::m_shadowDirection>(1664),
    R::Field<&A::m_cornerMode>(1672),
    R::Field<&A::m_reservedFloat>(1676),
    R::Field<&A::m_outlineColor>(1680),
    R::Field<&A::m_fillColor>(1684),
    R::Field<&A::m_secondColor>(1688),
    R::Field<&A::m_innerColor>(1692),
    R::Field<&A::m_gradientStops>(1696),
    R::Field<&A::m_fillHandleStart>(1820),
    R::Field<&A::m_fillHandleEnd>(1828),
    R::Field<&A::m_radialSpotRadius>(1836),
    R::Field<&A::m_radialSpotCentre>(1840),
    R::Field<&A::m_fillHandlesFollow>(1848),
    R::Field<&A::m_extrudeOutline>(1852),
    R::Field<&A::m_castShadowScaleX>(1856),
    R::Field<&A::m_castShadowScaleY>(1860),
    R::WholePoints<&A::m_cornerHandles>(1864),
    R::Field<&A::m_fillOn>(1896),
    R::Field<&A::m_effectKind>(1900),
    R::Field<&A::m_effectVariant>(1904),
    R::Field<&A::m_effectOffsetX>(1908),
    R::Field<&A::m_effectOffsetY>(1912),
    R::Field<&A::m_fillKind>(1916),
    R::Field<&A::m_reserved1>(1920),
    R::Field<&A::m_gradientStyle>(1924),
    R::Field<&A::m_locked>(1928),
    R::Field<&A::m_bold>(1932),
    R::Field<&A::m_italic>(1936),
    R::Field<&A::m_underline>(1940),
    R::Field<&A::m_textArtReserved1>(1944),
    R::Field<&A::m_noOutline>(1948),
    R::Field<&A::m_flipVertical>(1952),
    R::Field<&A::m_flipHorizontal>(1956),
    R::Field<&A::m_blendStart>(1960),
    R::Field<&A::m_blendEnd>(1964),
    R::Text<&A::m_blendName, 300>(1968),
    R::Field<&A::m_glossOffset>(2568),
    R::Field<&A::m_glossHeight>(2572),
    R::Field<&A::m_glossShape>(2576),
    R::Field<&A::m_patternKind>(2580),
    R::Field<&A::m_outlineWidth>(2584),
    R::Field<&A::m_textAlignment>(2588),
    R::Field<&A::m_boundsOverride>(2592),
    R::Field<&A::m_boundsOverrideRect>(2596),
    R::Field<&A::m_gradientFocusOffsetX>(2612),
    R::Field<&A::m_gradientFocusOffsetY>(2616),
    R::Field<&A::m_gradientFocusScaleX>(2620),
    R::Field<&A::m_gradientFocusScaleY>(2624),
    R::Field<&A::m_threeDStyle>(2628),
    R::Field<&A::m_threeDMode>(2632),
    R::Field<&A::m_extrudeSideFill>(2636),
    R::Field<&A::m_extrudeAngleX>(2640),
    R::Field<&A::m_extrudeAngleY>(2644),
    R::Field<&A::m_extrudeAngleZ>(2648),
    R::Converted<&A::m_extrudeScale, float>(2652),
    R::Field<&A::m_threeDDepth>(2656),
    R::Field<&A::m_innerLineOn>(2660),
    R::Field<&A::m_secondPenReduction>(2664),
    R::Field<&A::m_innerLineDashed>(2668),
    R::Field<&A::m_innerLineWidth>(2672),
    R::Field<&A::m_linked>(2676),
    R::Field<&A::m_linkMode>(2680),
    R::Text<&A::m_linkName, 256>(2684),
    R::Field<&A::m_linkRole>(3196),
    R::WrittenOnly<&A::m_secondAlpha>(3200),
    R::WrittenOnly<&A::m_gradientAlpha>(3204),
};

// Here a member goes by its name and needs no offset. The two numbers after fontSize are its least
// and greatest value. Colours, fills and the three-dimensional settings have rows above but none
// in this table.
constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&A::m_text>("text"),
    F::Field<&A::m_textArtStyle>("textArtStyle"),
    F::Field<&A::m_textArtSubStyle>("textArtSubStyle"),
    F::Field<&A::m_textAlignment>("textAlignment"),
    F::Field<&A::m_faceName>("faceName"),
    F::Field<&A::m_fontSize>("fontSize", kSmallestFontSize, 10'000),
    F::Field<&A::m_bold>("bold"),
    F::Field<&A::m_italic>("italic"),
    F::Field<&A::m_underline>("underline"),
    F::Reserved<&A::m_textArtReserved1>("textArtReserved1"),
};

}  // namespace

// The size and the page index must agree with kRows: the index lies at 16, between the rectangle
// that starts at 0 and the layer index at 20. The caller of make owns the new object.
constexpr ObjectRecord kTextArtRecord{
    .kind = ObjectKind::TextArt,
    .size = 3208,
    .pageIndexOffset = 16,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CTextArtObject>(); },
    .rows = kRows,
    .fields = kFields,
};
