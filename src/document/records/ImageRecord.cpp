#include "document/records/ImageRecord.h"

#include "objects/image/ImageObject.h"
#include "objects/image/PixelEdits.h"

// The plain record knows some edits of the pixels, without their order, as settings: they are done again in
// the order of PixelEditKind. The closing text has the list itself where that gives another picture.

namespace {

using I = CImageObject;
using R = Record<CImageObject, CDiagramObject>;
using F = NamedFields<CImageObject, CDiagramObject>;
using Row = RecordRow<CDiagramObject>;

const CImageObject& Image(const CDiagramObject& object) { return static_cast<const CImageObject&>(object); }
CImageObject& Image(CDiagramObject& object) { return static_cast<CImageObject&>(object); }

float TotalOf(const CImageObject& image, PixelEditKind kind, size_t index, float without) {
  if (!image.FindEdit(kind)) return without;
  float total = 0;
  for (const PixelEdit& edit : image.m_pixelEdits)
    if (edit.kind == kind) total += edit.values[index];
  return total;
}

PixelEdit& EditFor(CImageObject& image, PixelEditKind kind) {
  const auto found = std::ranges::find(image.m_pixelEdits, kind, &PixelEdit::kind);
  if (found != image.m_pixelEdits.end()) return *found;
  image.m_pixelEdits.push_back({kind, std::vector<float>(RowOf(kind).valueCount)});
  return image.m_pixelEdits.back();
}

// One number of an edit. `without` stands for no such edit.
template <PixelEditKind kind, size_t index, class Stored>
constexpr Row Setting(int offset) {
  constexpr float kWithout = kind == PixelEditKind::Balance ? 1 : 0;
  return {offset, 4,
          [](const CDiagramObject& object, char* bytes) {
            const float total = TotalOf(Image(object), kind, index, kWithout);
            if constexpr (std::is_floating_point_v<Stored>)
              RecordEncoding::Put(total, bytes);
            else
              RecordEncoding::Put(Truncate(total), bytes);
          },
          [](CDiagramObject& object, const char* bytes) {
            const auto value = static_cast<float>(RecordEncoding::Get<Stored>(bytes));
            EditFor(Image(object), kind).values[index] = std::isfinite(value) ? value : kWithout;
          }};
}

// Whether there is such an edit; of one that takes itself back, whether one is left.
template <PixelEditKind kind>
constexpr Row Flag(int offset) {
  return {offset, 4,
          [](const CDiagramObject& object, char* bytes) {
            const auto count = std::ranges::count(Image(object).m_pixelEdits, kind, &PixelEdit::kind);
            const bool isOn = RowOf(kind).repeated == Repeated::Cancels ? count % 2 != 0 : count > 0;
            RecordEncoding::Put(isOn, bytes);
          },
          [](CDiagramObject& object, const char* bytes) {
            if (RecordEncoding::Get<bool>(bytes)) EditFor(Image(object), kind);
          }};
}

// Starts the list of edits anew: one object is read into again and again.
constexpr Row kFilePath{16, 512,
                        [](const CDiagramObject& object, char* bytes) {
                          RecordEncoding::PutText(Image(object).m_file.Name(), bytes, 256);
                        },
                        [](CDiagramObject& object, const char* bytes) {
                          object.m_name.clear();
                          Image(object).Source() = {};
                          Image(object).LoadImageFile(RecordEncoding::GetText(bytes, 256));
                        }};

// These follow from the path.
constexpr Row kExtension{1072, 10,
                         [](const CDiagramObject& object, char* bytes) {
                           RecordEncoding::PutText(Image(object).m_file.Name().right(3), bytes, 5);
                         },
                         nullptr};
constexpr Row kPictureKind{1228, 4,
                           [](const CDiagramObject& object, char* bytes) {
                             const CImageObject& image = Image(object);
                             RecordEncoding::Put(!image.HasPicture() ? 0 : image.IsMetafile() ? 2 : 1, bytes);
                           },
                           nullptr};

constexpr Row kRows[] = {
    kFilePath,
    R::Field<&I::m_rect>(0),
    R::Field<&I::m_layerIndex>(532),
    R::Field<&I::m_frameShape>(1060),
    R::Field<&I::m_cornerMode>(1064),
    R::Field<&I::m_reservedFloat>(1068),
    kExtension,
    R::WholePoints<&I::m_cornerHandles>(1084),
    R::Field<&I::m_reserved1>(1116),
    R::Field<&I::m_rotation>(1120),
    R::Field<&I::m_fillAlpha>(1124),
    R::Field<&I::m_shadowColor>(1128),
    Flag<PixelEditKind::Bevel>(1132),
    R::Field<&I::m_tornEdgeOn>(1136),
    Flag<PixelEditKind::FadeCircle>(1140),
    R::Field<&I::m_imageShadowOn>(1144),
    Flag<PixelEditKind::Grey>(1148),
    Flag<PixelEditKind::MirrorDown>(1152),
    Flag<PixelEditKind::MirrorAcross>(1156),
    R::Field<&I::m_borderStyle>(1160),
    R::Converted<&I::m_outlineWidth, std::int32_t>(1164),
    R::Field<&I::m_outlineColor>(1168),
    R::Field<&I::m_tornEdge>(1172),
    R::Field<&I::m_tornEdgeDepth>(1176),
    Setting<PixelEditKind::Balance, 0, float>(1180),
    Setting<PixelEditKind::Balance, 1, float>(1184),
    Setting<PixelEditKind::Balance, 2, float>(1188),
    R::Field<&I::m_fadedSides>(1192),
    R::Field<&I::m_edgeFadeWidth>(1208),
    R::Field<&I::m_edgeFadeCurve>(1212),
    Setting<PixelEditKind::Brightness, 0, std::int32_t>(1216),
    Setting<PixelEditKind::Brightness, 1, std::int32_t>(1220),
    Setting<PixelEditKind::Saturation, 0, std::int32_t>(1224),
    kPictureKind,
    R::Field<&I::m_locked>(1232),
    R::Field<&I::m_imageShadowDirection>(1236),
    R::Field<&I::m_imageShadowSize>(1240),
    R::Field<&I::m_shadowAlpha>(1244),
    R::Field<&I::m_effectKind>(1248),
    R::Field<&I::m_boundsOverride>(1252),
    R::Field<&I::m_boundsOverrideRect>(1256),
    R::WrittenOnly<&I::m_reserved7>(1272),
};

constexpr FieldRow<CDiagramObject> kPixelEdits{"pixelEdits",
                                               0,
                                               0,
                                               [](const CDiagramObject& a, const CDiagramObject& b) {
                                                 return Image(a).m_pixelEdits == Image(b).m_pixelEdits;
                                               },
                                               [](const CDiagramObject& object, QByteArray& text) {
                                                 text += PixelEditsToText(Image(object).m_pixelEdits);
                                               },
                                               [](CDiagramObject& object, QByteArrayView text) {
                                                 Image(object).m_pixelEdits = PixelEditsFromText(text);
                                               },
                                               nullptr};

constexpr FieldRow<CDiagramObject> kFields[] = {
    F::Field<&I::m_file>("filePath"),
    kPixelEdits,
    F::Field<&I::m_frameShape>("frameShape", 0, kLastOf<FrameShape>),
    F::Field<&I::m_borderStyle>("borderStyle", 0, kLastOf<BorderStyle>),
    F::Field<&I::m_tornEdgeOn>("tornEdgeOn"),
    F::Field<&I::m_tornEdge>("tornEdge", 0, kLastOf<TornEdge>),
    F::Field<&I::m_tornEdgeDepth>("tornEdgeDepth", 0, 10'000),
    F::Field<&I::m_imageShadowOn>("imageShadowOn"),
    F::Field<&I::m_imageShadowDirection>("imageShadowDirection", 0, 4),
    F::Field<&I::m_imageShadowSize>("imageShadowSize", 0, 1000),
    F::Field<&I::m_fadedSides>("fadedSides", 0, 1),
    F::Field<&I::m_edgeFadeWidth>("edgeFadeWidth", 0, 10'000),
    F::Field<&I::m_edgeFadeCurve>("edgeFadeCurve", 0, 4),
};

bool ChangesNothing(const PixelEdit& edit) {
  const float neutral = edit.kind == PixelEditKind::Balance ? 1 : 0;
  return !edit.values.empty() &&
         std::ranges::all_of(edit.values, [&](float value) { return value == neutral; });
}

// Brings the edits that the record has into their order. Of drawings and PNG files it gives back none: other
// readers of the record do without them there. The closing text has those of a PNG.
void ArrangeEdits(CDiagramObject& object, std::span<const char>) {
  CImageObject& image = Image(object);
  const std::array<int, 4>& sides = image.m_fadedSides;
  if (image.m_edgeFadeWidth != 0 && std::ranges::any_of(sides, [](int side) { return side != 0; })) {
    std::vector<float>& values = EditFor(image, PixelEditKind::FadeEdges).values;
    std::ranges::transform(sides, values.begin(), [](int side) { return side != 0 ? 1.0f : 0.0f; });
    values[4] = static_cast<float>(image.m_edgeFadeWidth);
    values[5] = static_cast<float>(image.m_edgeFadeCurve);
  }
  std::erase_if(image.m_pixelEdits, ChangesNothing);
  std::ranges::sort(image.m_pixelEdits, {}, &PixelEdit::kind);
  if (image.IsMetafile() || image.m_file.HasEnding("png")) image.m_pixelEdits.clear();
}

}  // namespace

constexpr ObjectRecord kImageRecord{
    .kind = ObjectKind::Image,
    .size = 1276,
    .pageIndexOffset = 528,
    .make = []() -> std::unique_ptr<CDiagramObject> { return std::make_unique<CImageObject>(); },
    .rows = kRows,
    .fields = kFields,
    .readArrays = ArrangeEdits,
};
