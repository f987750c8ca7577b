#include "document/editing/TextArtEditing.h"

namespace {

constexpr TextArtStyle Solid(int number) { return static_cast<TextArtStyle>(number); }
constexpr TextArtLook Bent(int subStyle) { return {TextArtStyle::Envelope, subStyle}; }
constexpr TextArtLook OnCurve(int subStyle) { return {TextArtStyle::AlongCurve, subStyle}; }
constexpr TextArtLook WithEffect(EffectKind effect, int variant = 0) {
  return {TextArtStyle::Plain, 0, effect, variant};
}

constexpr TextArtLook kEffectLooks[] = {
    {TextArtStyle::Plain},
    {TextArtStyle::DoubleOutline},
    {TextArtStyle::DoubleOutline2},
    {TextArtStyle::Emboss},
    {TextArtStyle::Engrave},
    WithEffect(EffectKind::BevelRelief),
    WithEffect(EffectKind::BevelSoftEdge, 0),
    WithEffect(EffectKind::BevelSoftEdge, 1),
    WithEffect(EffectKind::BevelSoftEdge, 2),
    WithEffect(EffectKind::BevelInnerShadow),
    WithEffect(EffectKind::BevelReliefPlate),
    WithEffect(EffectKind::BevelShadowPlate),
    WithEffect(EffectKind::BevelRing, 5),
};
constexpr TextArtLook kWrapLooks[] = {
    Bent(11), Bent(19), Bent(21), Bent(26), Bent(25), Bent(13),   Bent(12),
    Bent(16), Bent(15), Bent(18), Bent(17), Bent(23), Bent(24),   Bent(20),
    Bent(22), Bent(30), Bent(29), Bent(27), Bent(28), OnCurve(7), OnCurve(10),
};
constexpr TextArtLook kSolidLooks[] = {
    {Solid(4)},  {Solid(5)},  {Solid(7)},  {Solid(8)},  {Solid(9)},  {Solid(10)}, {Solid(11)},
    {Solid(12)}, {Solid(13)}, {Solid(14)}, {Solid(15)}, {Solid(16)}, {Solid(17)}, {Solid(18)},
};
constexpr TextArtGroup kGroups[] = {
    {"Effect Style", kEffectLooks}, {"Wrap Style", kWrapLooks}, {"3D Style", kSolidLooks}};

// --- What belongs to a look besides its style ---

struct EffectRow {
  EffectKind effect;
  int variant;
  ColorRef fill;
  ColorRef shadow;
  int size;
  bool isItalic = true;
};
constexpr ColorRef kRed = MakeColorRef(255, 0, 0), kDarkRed = MakeColorRef(128, 0, 0);
constexpr EffectRow kEffects[] = {
    {EffectKind::BevelRelief, 0, kRed, kRed, 10},
    {EffectKind::BevelSoftEdge, 0, MakeColorRef(255, 255, 0), MakeColorRef(255, 215, 0), 6},
    {EffectKind::BevelSoftEdge, 1, MakeColorRef(255, 255, 255), MakeColorRef(225, 225, 225), 6},
    {EffectKind::BevelSoftEdge, 2, kRed, MakeColorRef(211, 0, 0), 6},
    {EffectKind::BevelRing, 5, kRed, MakeColorRef(0, 128, 0), 10, false},
    {EffectKind::BevelInnerShadow, 0, kRed, kDarkRed, 8},
    {EffectKind::BevelReliefPlate, 0, kRed, kDarkRed, 10},
    {EffectKind::BevelShadowPlate, 0, kRed, kDarkRed, 16},
};

void TakeEffect(CTextArtObject& art, const EffectRow& row) {
  art.m_effectKind = row.effect;
  art.m_effectVariant = row.variant;
  art.m_fillColor = row.fill;
  art.m_shadowColor = row.shadow;
  art.m_effectOffsetX = row.size;
  art.m_lightAngle = 180;
  art.m_lightIntensity = 100;
  art.m_lightGradient = 50;
  art.m_italic = row.isItalic;
  // The rings glow about hollow letters.
  if (row.effect == EffectKind::BevelRing) art.m_fillOn = false;
}

struct SolidRow {
  int style;
  int angleX, angleY, angleZ;
};
constexpr SolidRow kSolids[] = {
    {4, 340, 0, 0},    {5, 350, 350, 0},   {7, 350, 10, 0},  {8, 10, 350, 0},    {9, 10, 10, 0},
    {10, 350, 10, 10}, {11, 350, 10, -10}, {12, 15, 15, 10}, {13, 15, -15, -10},
};

void BecomeSolid(CTextArtObject& art, const SolidRow& row) {
  art.m_threeDMode = ThreeDMode::Extrusion;
  art.m_threeDStyle = 1;
  art.m_threeDDepth = 50;
  art.m_extrudeAngleX = row.angleX;
  art.m_extrudeAngleY = row.angleY;
  art.m_extrudeAngleZ = row.angleZ;
  art.m_extrudeSideFill = 2;
  art.m_extrudeScale = 8;
  art.m_secondColor = MakeColorRef(0, 64, 64);
}

struct BlendRow {
  int style;
  ColorRef from, to;
};
constexpr BlendRow kBlends[] = {
    {14, kRed, MakeColorRef(255, 255, 0)},
    {15, MakeColorRef(72, 184, 255), MakeColorRef(255, 255, 0)},
    {16, MakeColorRef(255, 255, 255), MakeColorRef(192, 192, 192)},
    {17, MakeColorRef(255, 255, 255), MakeColorRef(120, 160, 200)},
    {18, MakeColorRef(255, 200, 120), MakeColorRef(160, 60, 0)},
};

void BecomeBlend(CTextArtObject& art, const BlendRow& row) {
  art.m_threeDMode = ThreeDMode::SteppedBlend;
  art.m_threeDDepth = 40;
  art.m_fillColor = row.from;
  art.m_secondColor = row.to;
}

void TakeDoubleOutline(CTextArtObject& art, ColorRef inner, ColorRef outline) {
  art.m_innerColor = inner;
  art.m_outlineColor = outline;
  art.m_outlineWidth = 8;
}

QString SampleWords(const CTextArtObject& art) {
  return art.m_threeDMode != ThreeDMode::None ? QStringLiteral("3D") : QStringLiteral("WORD ART");
}

}  // namespace

std::span<const TextArtGroup> TextArtGroups() { return kGroups; }

std::unique_ptr<CTextArtObject> MakeTextArt(const TextArtLook& look) {
  auto art = std::make_unique<CTextArtObject>();
  art->m_textArtStyle = look.style;
  art->m_textArtSubStyle = look.subStyle;
  art->m_fillOn = true;
  art->m_fillColor = kRed;
  art->m_noOutline = false;
  if (look.style == TextArtStyle::DoubleOutline)
    TakeDoubleOutline(*art, MakeColorRef(0, 0, 0), MakeColorRef(255, 255, 0));
  if (look.style == TextArtStyle::DoubleOutline2)
    TakeDoubleOutline(*art, MakeColorRef(255, 255, 255), MakeColorRef(96, 96, 96));
  for (const EffectRow& row : kEffects)
    if (row.effect == look.effect && row.variant == look.effectVariant) TakeEffect(*art, row);
  const int number = static_cast<int>(look.style);
  for (const SolidRow& row : kSolids)
    if (row.style == number) BecomeSolid(*art, row);
  for (const BlendRow& row : kBlends)
    if (row.style == number) BecomeBlend(*art, row);
  art->m_text = SampleWords(*art);
  return art;
}

bool HasSampleWords(const CDiagramObject& object) {
  const auto* art = dynamic_cast<const CTextArtObject*>(&object);
  return art && art->m_text == SampleWords(*art);
}

void PlaceTextArt(Page& page, const TextArtLook& look, const NewPlace& place) {
  std::unique_ptr<CTextArtObject> art = MakeTextArt(look);
  const Point at = place.corner;
  art->m_rect = {at.x, at.y, at.x, at.y};
  // As wide as its letters.
  art->CorrectValues();
  PlaceNew(page, std::move(art), place);
}
