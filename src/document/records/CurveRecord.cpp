#include "document/records/CurveRecord.h"

#include "document/records/PointRecords.h"
#include "objects/curve/BrushLibrary.h"

namespace {

using C = CCurveObject;
using R = Record<CCurveObject, CDiagramObject>;
using F = NamedFields<CCurveObject, CDiagramObject>;

constexpr int kPointCountOffset = 2156;

constexpr RecordRow<CDiagramObject> kPointCount{
    kPointCountOffset, 4,
    [](const CDiagramObject& object, char* bytes) {
      RecordEncoding::Put(static_cast<const CCurveObject&>(object).PointCount(), bytes);
    },
    nullptr};

// The file and the number of a stroke's brush share their places with those of a pattern fill, which shows
// only without a brush.
bool NamesBrush(const CCurveObject& curve) {
  return curve.m_brushKind != BrushKind::None && !curve.m_brushFile.isEmpty();
}
bool IsOutlineFile(const QString& name) {
  return name.endsWith(QLatin1String(".bsh"), Qt::CaseInsensitive) ||
         name.endsWith(QLatin1String(".sbm"), Qt::CaseInsensitive);
}
constexpr RecordRow<CDiagramObject> kShapeFile{
    2324, 520,
    [](const CDiagramObject& object, char* bytes) {
      const auto& curve = static_cast<const CCurveObject&>(object);
      RecordEncoding::PutText(NamesBrush(curve) ? curve.m_brushFile : curve.m_patternFile, bytes, 260);
    },
    [](CDiagramObject& object, const char* bytes) {
      object.m_patternFile = RecordEncoding::GetText(bytes, 260);
    }};
constexpr RecordRow<CDiagramObject> kShapeNumber{
    2844, 4,
    [](const CDiagramObject& object, char* bytes) {
      const auto& curve = static_cast<const CCurveObject&>(object);
      RecordEncoding::Put(NamesBrush(curve) ? curve.m_brushRecordId : curve.m_patternRecordId, bytes);
    },
    [](CDiagramObject& object, const char* bytes) {
      object.m_patternRecordId = RecordEncoding::Get<std::int32_t>(bytes);
    }};

constexpr RecordRow<CDiagramObject> kRows[] = {
    R::Field<&C::m_curveKind>(0),
    R::Field<&C::m_layerIndex>(8),
    R::Field<&C::m_rect>(532),
    R::Field<&C::m_closed>(548),
    R::Field<&C::m_fillOn>(552),
    R::Field<&C::m_fillColor>(556),
    R::Field<&C::m_secondColor>(560),
    R::Field<&C::m_locked>(564),
    R::Field<&C::m_reversed>(568),
    R::Field<&C::m_outlineWidth>(572),
    R::Field<&C::m_outlineColor>(576),
    R::Field<&C::m_dashStyle>(580),
    R::Field<&C::m_rotation>(584),
    R::WholePoints<&C::m_cornerHandles>(588),
    R::Field<&C::m_fillAlpha>(620),
    R::Field<&C::m_fillKind>(624),
    R::Field<&C::m_reserved1>(628),
    R::Field<&C::m_gradientStyle>(632),
    R::Field<&C::m_patternKind>(636),
    R::Field<&C::m_patternCellWidth>(640),
    R::Field<&C::m_patternCellHeight>(644),
    R::Field<&C::m_reserved3>(648),
    R::Field<&C::m_patternDivisor>(652),
    R::Field<&C::m_curveReserved5>(656),
    R::Field<&C::m_repeatCentre>(668),
    R::Field<&C::m_repeatOffsetX>(672),
    R::Field<&C::m_repeatOffsetY>(676),
    R::Field<&C::m_repeatSweep>(680),
    R::Field<&C::m_repeatWeld>(684),
    R::Field<&C::m_repeatFill>(688),
    R::Field<&C::m_repeatTiles>(692),
    R::Field<&C::m_repeatSpacing>(696),
    R::Field<&C::m_repeatKind>(700),
    R::Field<&C::m_repeatMirror>(704),
    R::Field<&C::m_repeatAngle>(708),
    R::Field<&C::m_extrudeOutline>(712),
    R::Field<&C::m_revolveYOffset>(716),
    R::Field<&C::m_revolveEndAngle>(720),
    R::Field<&C::m_revolveAngleStep>(724),
    R::Field<&C::m_revolveRotateZ>(728),
    R::Field<&C::m_revolveRotateX>(732),
    R::Field<&C::m_revolveLight>(736),
    R::Field<&C::m_revolveFillMode>(740),
    R::Field<&C::m_revolveReserved1>(744),
    R::Field<&C::m_revolveReserved2>(748),
    R::Field<&C::m_gradientStops>(752),
    R::Field<&C::m_fillHandleStart>(876),
    R::Field<&C::m_fillHandleEnd>(884),
    R::Field<&C::m_radialSpotRadius>(892),
    R::Field<&C::m_radialSpotCentre>(896),
    R::Field<&C::m_fillHandlesFollow>(904),
    R::Field<&C::m_castShadowScaleX>(908),
    R::Field<&C::m_castShadowScaleY>(912),
    R::Field<&C::m_cornerMode>(916),
    R::Field<&C::m_shadowColor>(924),
    R::Field<&C::m_shadowAlpha>(928),
    R::Field<&C::m_effectKind>(932),
    R::Field<&C::m_effectVariant>(936),
    R::Field<&C::m_shadowDirection>(940),
    R::Field<&C::m_castShadowDarkness>(944),
    R::Field<&C::m_effectOffsetX>(948),
    R::Field<&C::m_effectOffsetY>(952),
    R::Field<&C::m_lightIntensity>(956),
    R::Field<&C::m_lightGradient>(960),
    R::Field<&C::m_lightAngle>(964),
    R::Text<&C::m_textureFile, 256>(968),
    R::Field<&C::m_startArrowStyle>(1484),
    R::Field<&C::m_endArrowStyle>(1488),
    R::Field<&C::m_startArrowOn>(1492),
    R::Field<&C::m_endArrowOn>(1496),
    R::Field<&C::m_distortionKind>(1500),
    R::Field<&C::m_distortionCentre>(1504),
    R::Field<&C::m_distortionAmount>(1508),
    R::Field<&C::m_distortionAmount2>(1512),
    R::Converted<&C::m_distortionOffsetX, float>(1516),
    R::Converted<&C::m_distortionOffsetY, float>(1520),
    R::Field<&C::m_blendStart>(1524),
    R::Field<&C::m_blendEnd>(1528),
    R::Text<&C::m_blendName, 300>(1532),
    R::Field<&C::m_startArrowWidth>(2132),
    R::Field<&C::m_startArrowLength>(2136),
    R::Field<&C::m_endArrowWidth>(2140),
    R::Field<&C::m_endArrowLength>(2144),
    R::Field<&C::m_brushToShape>(2148),
    R::Field<&C::m_noOutline>(2152),
    kPointCount,
    R::Field<&C::m_shadowDarkness>(2160),
    R::Field<&C::m_boundsOverride>(2164),
    R::Field<&C::m_boundsOverrideRect>(2168),
    R::Field<&C::m_gradientMidPoint>(2184),
    R::Field<&C::m_threeDStyle>(2188),
    R::Field<&C::m_threeDMode>(2192),
    R::Field<&C::m_extrudeSideFill>(2196),
    R::Field<&C::m_extrudeAngleX>(2200),
    R::Field<&C::m_extrudeAngleY>(2204),
    R::Field<&C::m_extrudeAngleZ>(2208),
    R::Converted<&C::m_extrudeScale, float>(2212),
    R::Field<&C::m_threeDDepth>(2216),
    R::Field<&C::m_textureOffsetX>(2220),
    R::Field<&C::m_textureOffsetY>(2224),
    R::Field<&C::m_windingFill>(2228),
    R::Field<&C::m_flipHorizontal>(2232),
    R::Field<&C::m_flipVertical>(2236),
    R::Field<&C::m_gradientFocusOffsetX>(2240),
    R::Field<&C::m_gradientFocusOffsetY>(2244),
    R::Field<&C::m_gradientFocusScaleX>(2248),
    R::Field<&C::m_gradientFocusScaleY>(2252),
    R::Field<&C::m_brushKind>(2256),
    R::Field<&C::m_brushStyle>(2260),
    R::Field<&C::m_curveReserved1>(2264),
    R::Field<&C::m_bristleStiffness>(2276),
    R::Field<&C::m_curveReserved2>(2280),
    R::Field<&C::m_brushWidth>(2288),
    R::Field<&C::m_bristleDensity>(2292),
    R::Field<&C::m_bristleThickness>(2296),
    R::Field<&C::m_artisticScaleType>(2300),
    R::Field<&C::m_artisticDirection>(2304),
    R::Field<&C::m_artisticColorization>(2308),
    R::Field<&C::m_artisticGuideEnd>(2316),
    R::Field<&C::m_artisticPercentage>(2320),
    kShapeFile,
    kShapeNumber,
    R::Field<&C::m_scatterShrink>(2848),
    R::Field<&C::m_innerLineOn>(2852),
    R::Field<&C::m_innerColor>(2856),
    R::Field<&C::m_secondPenReduction>(2860),
    R::Field<&C::m_innerLineDashed>(2864),
    R::Field<&C::m_innerLineWidth>(2868),
    R::Field<&C::m_linked>(2872),
    R::Field<&C::m_linkMode>(2876),
    R::Text<&C::m_linkName, 256>(2880),
    R::Field<&C::m_linkRole>(3392),
    R::Field<&C::m_contourFill>(3396),
    R::Field<&C::m_contourEven>(3400),
    R::Field<&C::m_contourStep>(3404),
    R::Field<&C::m_contourCount>(3408),
    R::Field<&C::m_contourOffsetX>(3412),
    R::Field<&C::m_contourOffsetY>(3416),
    R::Field<&C::m_reserved7>(3420),
};

// Points of grouped curves lose their last digits when they are counted from another corner.
constexpr FieldRow<CDiagramObject> kPoints{
    .name = "points",
    .minimum = 0,
    .maximum = 0,
    .isSame =
        [](const CDiagramObject& a, const CDiagramObject& b) {
          return static_cast<const CCurveObject&>(a).Points() == static_cast<const CCurveObject&>(b).Points();
        },
    .write =
        [](const CDiagramObject& object, QByteArray& text) {
          FieldText::Put(text, static_cast<const CCurveObject&>(object).Points());
        },
    .read =
        [](CDiagramObject& object, QByteArrayView text) {
          auto& curve = static_cast<CCurveObject&>(object);
          std::vector<PointF> points = curve.Points();
          FieldText::Get(text, points);
          curve.SetPointsAndTypes(std::move(points), curve.PointTypes());
        },
    .bringIntoRange = nullptr};

// Documents carry it among their pictures.
constexpr FieldRow<CDiagramObject> kBrushOutline{
    .name = "brushOutline",
    .minimum = 0,
    .maximum = 0,
    .isSame =
        [](const CDiagramObject& a, const CDiagramObject& b) {
          return static_cast<const CCurveObject&>(a).m_brushOutline ==
                 static_cast<const CCurveObject&>(b).m_brushOutline;
        },
    .write = [](const CDiagramObject&, QByteArray& text) { text += "carried"; },
    .read = [](CDiagramObject&, QByteArrayView) {},
    .bringIntoRange =
        [](CDiagramObject& object, double, double) {
          auto& curve = static_cast<CCurveObject&>(object);
          // What an outline is made of goes along, so it comes from no other file.
          if (!IsOutlineFile(curve.m_brushFile)) curve.m_brushFile.clear();
          TakeOutlineFromLibrary(curve, curve.m_patternFile, curve.m_patternRecordId);
        }};

constexpr double kMostDegrees = 3600;

constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&C::m_curveKind>("curveKind", 1, kLastOf<CurveKind>),
    F::Field<&C::m_closed>("closed"),
    F::Field<&C::m_reversed>("reversed"),
    F::Field<&C::m_isRoom>("isRoom"),
    F::Field<&C::m_fillBelowBrush>("fillBelowBrush"),
    F::Field<&C::m_brushKind>("brushKind"),
    F::Field<&C::m_brushStyle>("brushStyle"),
    F::Field<&C::m_brushFile>("brushFile"),
    F::Field<&C::m_brushRecordId>("brushRecordId"),
    F::Field<&C::m_brushWidth>("brushWidth", 0, 10'000),
    F::Field<&C::m_brushToShape>("brushToShape"),
    F::Field<&C::m_bristleDensity>("bristleDensity", 0, 10'000),
    F::Field<&C::m_bristleThickness>("bristleThickness", 0, 100),
    F::Field<&C::m_bristleStiffness>("bristleStiffness", -10'000, 10'000),
    F::Field<&C::m_scatterStep>("scatterStep", 1, 1000),
    F::Field<&C::m_scatterShrink>("scatterShrink"),
    F::Field<&C::m_scatterRotate>("scatterRotate"),
    F::Field<&C::m_artisticScaleType>("artisticScaleType"),
    F::Field<&C::m_artisticDirection>("artisticDirection"),
    F::Field<&C::m_artisticColorization>("artisticColorization"),
    F::Field<&C::m_artisticGuideStart>("artisticGuideStart"),
    F::Field<&C::m_artisticGuideEnd>("artisticGuideEnd"),
    F::Field<&C::m_artisticPercentage>("artisticPercentage", 0, 10'000),
    F::Field<&C::m_pipeColour>("pipeColour"),
    F::Field<&C::m_revolveYOffset>("revolveYOffset"),
    F::Field<&C::m_revolveStartAngle>("revolveStartAngle", -kMostDegrees, kMostDegrees),
    F::Field<&C::m_revolveEndAngle>("revolveEndAngle", -kMostDegrees, kMostDegrees),
    F::Field<&C::m_revolveAngleStep>("revolveAngleStep", 0, 360),
    F::Field<&C::m_revolveRotateX>("revolveRotateX", -1000, 1000),
    F::Field<&C::m_revolveRotateZ>("revolveRotateZ", -kMostDegrees, kMostDegrees),
    F::Field<&C::m_revolveLight>("revolveLight"),
    F::Field<&C::m_revolveFillMode>("revolveFillMode"),
    F::Field<&C::m_revolveArcEdge>("revolveArcEdge"),
    F::Field<&C::m_revolveReserved1>("revolveReserved1", -1000, 1000),
    F::Field<&C::m_revolveReserved2>("revolveReserved2", -1000, 1000),
    F::Field<&C::m_startArrowOn>("startArrowOn"),
    F::Field<&C::m_endArrowOn>("endArrowOn"),
    F::Field<&C::m_startArrowStyle>("startArrowStyle"),
    F::Field<&C::m_endArrowStyle>("endArrowStyle"),
    F::Field<&C::m_startArrowWidth>("startArrowWidth", 0, 1000),
    F::Field<&C::m_startArrowLength>("startArrowLength", 0, 1000),
    F::Field<&C::m_endArrowWidth>("endArrowWidth", 0, 1000),
    F::Field<&C::m_endArrowLength>("endArrowLength", 0, 1000),
    F::Reserved<&C::m_curveReserved1>("curveReserved1"),
    F::Reserved<&C::m_curveReserved2>("curveReserved2"),
    F::Reserved<&C::m_curveReserved5>("curveReserved5"),
    kPoints,
    kBrushOutline,
};

constexpr int kOwnMembers = 9;  // kind, closed, reversed, room, fill below brushes, reserved values, points
static_assert(std::size(kFields) == kOwnMembers + kMembersOf<BrushStrokeStyle, RevolveStyle, ArrowheadStyle>,
              "A member of these structs without a row above is lost when the document is saved.");

// Files count the points of a grouped curve from the corner of its group.
PointF StoredOrigin(const CCurveObject& curve) {
  if (!curve.IsGrouped() || curve.m_linked) return {};
  const Rect& group = curve.m_boundsOverrideRect;
  return ToFloat(Point{group.left, group.top}) - curve.Origin();
}

void MovePoints(std::vector<PointF>& points, PointF distance) {
  if (distance != PointF{})
    for (PointF& point : points) point += distance;
}

}  // namespace

constexpr ObjectRecord kCurveRecord{
    .kind = ObjectKind::Curve,
    .size = 3424,
    .pageIndexOffset = 4,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CCurveObject>(); },
    .rows = kRows,
    .fields = kFields,
    .arraysLength =
        [](std::span<const char> record) {
          return PointRecordsLength(RecordEncoding::Get<std::int32_t>(record.data() + kPointCountOffset));
        },
    .writeArrays =
        [](const CDiagramObject& object, QByteArray& bytes) {
          const auto& curve = static_cast<const CCurveObject&>(object);
          std::vector<PointF> points = curve.Points();
          MovePoints(points, PointF{} - StoredOrigin(curve));
          WritePointRecords(points, curve.PointTypes(), bytes);
        },
    .readArrays =
        [](CDiagramObject& object, std::span<const char> arrays) {
          std::vector<PointF> points;
          std::vector<std::uint8_t> types;
          ReadPointRecords(arrays, points, types);
          auto& curve = static_cast<CCurveObject&>(object);
          MovePoints(points, StoredOrigin(curve));
          curve.SetPointsAndTypes(std::move(points), std::move(types));
          // Older files tell united rooms only by the width of their walls.
          constexpr float kWall = 8;
          curve.m_isRoom = curve.m_closed && curve.m_outlineWidth == kWall;
        },
};
