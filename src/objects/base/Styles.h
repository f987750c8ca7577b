#pragma once

#include <array>
#include <cstdint>

#include <QString>

#include "objects/base/BrushOutline.h"
#include "platform/Colour.h"
#include "platform/Geometry.h"
#include "platform/PictureFile.h"

// The settings that every page object has, in groups. An object inherits them all, so that a field keeps its
// plain name and a whole group can be read or set at once; panes, copied styles and file records pass the
// same structs. Lengths are page units, angles whole degrees clockwise unless a field says otherwise.

enum class FillKind : int {
  None = 0,
  Solid = 1,
  LinearGradient = 2,
  PathGradient = 3,
  RadialSpot = 4,
  Texture = 5,
  Pattern = 6,
  StepGradient = 7,
};

enum class EffectKind : int {
  None = 0,
  SoftShadow = 1,
  FlatShadow = 2,
  Blur = 3,
  CastShadow = 4,
  Reflection = 5,
  InnerShadow = 6,
  BevelRing = 7,
  BevelRelief = 8,
  BevelSideFaces = 9,
  BevelPathGradient = 10,
  BevelSoftEdge = 11,
  BevelInnerShadow = 12,
  BevelReliefPlate = 13,
  BevelShadowPlate = 14,
  Gloss = 15,
  OutlineOnly = 16,
};
constexpr bool IsBevel(EffectKind kind) {
  return kind >= EffectKind::BevelRing && kind <= EffectKind::BevelShadowPlate;
}

enum class ShadowDirection : int {
  None = 0,
  BottomRight = 1,
  TopLeft = 2,
  BottomLeft = 3,
  TopRight = 4,
  AllRound = 5
};
enum class RepeatKind : int {
  None = -1,
  Circular = 0,
  HorizontalLine = 1,
  VerticalLine = 2,
  Square = 3,
  Diamond = 4,
  Triangle = 5,
  Spiral = 6,
};
enum class CornerMode : int { Off = 0, Perspective = 1, Skew = 2 };
enum class EnvelopeMode : int { Off = 0, Arc = 1, Smooth = 2, Free = 3, Straight = 4 };
enum class DistortionKind : int {
  None = 0,
  Push = 1,
  Pull = 2,
  TwirlClockwise = 3,
  TwirlCounterClockwise = 4,
  ZigzagSharp = 5,
  ZigzagWave = 6,
};
enum class ThreeDMode : int { None = 0, Extrusion = 1, Revolve = 2, SteppedBlend = 3 };

// Places of a fill are {−1, −1} until they are set.
inline bool IsPlaced(PointF place) { return place.x != -1 && place.y != -1; }

// Values of m_gradientStyle that mean more than a variant of the two-colour blend.
namespace GradientStyle {
constexpr int kTwoColoursOfCurve = 12;  // in path gradients
constexpr int kMultiStop = 15;
constexpr int kTwoColours = 17;
}  // namespace GradientStyle

// Up to ten stops. Files hold it as it stands: 124 bytes.
struct GradientStops {
  static constexpr int kCapacity = 10;

  std::array<Argb, kCapacity> colors = {0xFF000000, 0xFF000000, 0xFF000000, 0xFF000000, 0xFF000000,
                                        0xFF000000, 0xFF000000, 0xFF000000, 0xFF000000, 0xFF000000};
  std::array<float, kCapacity> positions{};  // 0 to 1
  std::array<float, kCapacity> alphas{};     // 0 to 255, as edited by the fill handles
  std::int32_t count = 0;

  bool operator==(const GradientStops&) const = default;
};
static_assert(sizeof(GradientStops) == 124);

struct OutlineStyle {
  ColorRef m_outlineColor = 0;
  std::uint8_t m_outlineAlpha = 255;
  bool m_noOutline = false;
  float m_outlineWidth = 1;
  int m_dashStyle = 0;     // 0 to 21
  int m_compoundKind = 0;  // 0 one line, 1 to 4 several
  int m_lineCap = 0;       // 1 round, 2 square, 3 triangle, else flat
  int m_lineJoin = 0;      // 1 bevel, 2 round, 3 clipped miter, else miter
  int m_miterLimit = 5;
  float m_secondPenReduction = 0;  // the second outline pen is this much narrower
  float m_strokeExtra = 0;
  // A white line over the outline.
  bool m_innerLineOn = false;
  bool m_innerLineDashed = false;
  int m_innerLineWidth = 1;

  bool operator==(const OutlineStyle&) const = default;
};

struct FillStyle {
  FillKind m_fillKind = FillKind::None;
  bool m_fillOn = false;
  bool m_windingFill = false;
  ColorRef m_fillColor = 0xFFFFFF;    // also the end colour of two-colour gradients
  ColorRef m_secondColor = 0xFFFFFF;  // also their start colour
  ColorRef m_innerColor = 0xFFFFFF;   // behind a pattern; colour of the second outline pen
  std::uint8_t m_fillAlpha = 255;
  std::uint8_t m_gradientAlpha = 255;  // of the fill colour in gradients
  std::uint8_t m_secondAlpha = 255;
  std::uint8_t m_wholeAlpha = 255;  // of textures, spots, cones and gradients of several stops

  int m_gradientStyle = 1;
  int m_gradientMidPoint = 50;  // percent
  int m_gradientMidBlend = 50;  // percent
  int m_gradientAngle = 0;
  int m_gradientSteps = 256;
  float m_gradientFocusOffsetX = 0;
  float m_gradientFocusOffsetY = 0;
  float m_gradientFocusScaleX = 0;
  float m_gradientFocusScaleY = 0;
  GradientStops m_gradientStops;

  // The gradient's axis in page units, on the object as it stands before it is turned and flipped; −1 marks
  // an end that is not placed yet.
  PointF m_fillHandleStart{-1, -1};
  PointF m_fillHandleEnd{-1, -1};
  PointF m_midpointHandle1;
  PointF m_midpointHandle2;
  PointF m_radialSpotCentre{-1, -1};
  float m_radialSpotRadius = 0;
  bool m_fillHandlesFollow = false;  // moving the object moves them
  // The user dragged an end: a linear gradient runs from end to end, else as its angle says.
  bool m_fillAxisPlaced = false;

  PictureFile m_textureFile;
  int m_textureOffsetX = 0;  // pixels of the picture
  int m_textureOffsetY = 0;
  float m_textureScaleX = 1;  // page units a pixel of the picture
  float m_textureScaleY = 1;
  int m_textureAngle = 0;  // degrees on the page: it turns with its object
  bool m_textureMirrored = false;

  int m_patternKind = 0;
  int m_patternCellWidth = 40;
  int m_patternCellHeight = 40;
  int m_patternDivisor = 4;
  QString m_patternFile;
  int m_patternRecordId = -1;
  BrushOutline m_patternOutline;  // that symbol, which documents carry
  int m_patternFollowsObject = 0;
  int m_patternRotation = 0;
  int m_patternMirror = 0;
  int m_patternOffsetAmount = 0;
  int m_patternOffsetDirection = 0;
  int m_patternSkew = 0;
  bool m_patternSymbolOwnSize = true;

  bool operator==(const FillStyle&) const = default;
};

struct EffectStyle {
  EffectKind m_effectKind = EffectKind::None;
  int m_effectVariant = 0;
  int m_effectOffsetX = 0;  // shadow offsets are magnitudes; also blur radius and bevel size
  int m_effectOffsetY = 0;
  ColorRef m_shadowColor = MakeColorRef(127, 127, 127);
  std::uint8_t m_shadowAlpha = 255;
  int m_shadowDarkness = 100;
  ShadowDirection m_shadowDirection = ShadowDirection::None;
  float m_castShadowDarkness = 1;
  float m_castShadowScaleX = 1;
  float m_castShadowScaleY = 0.5f;
  int m_lightIntensity = 0;
  int m_lightAngle = 45;
  int m_lightGradient = 0;
  int m_glossOffset = 0;
  int m_glossHeight = 0;  // 0 no band
  int m_glossShape = 0;
  std::uint8_t m_glossAlpha = 76;
  // How many times as large its group made the object: lengths that nobody can set grow by it.
  float m_growth = 1;
  // Letters are too thin for the bevels of other shapes. They have their own, also as curves.
  bool m_isLettering = false;

  bool operator==(const EffectStyle&) const = default;
};

// Looks that show an object in other colours than its fill keep those beside it. Files that don't have them
// mean the fill's.
constexpr ColorRef kColourOfFill = 0xFFFFFFFF;
constexpr ColorRef OwnColourOr(ColorRef own, ColorRef ofFill) { return own == kColourOfFill ? ofFill : own; }

// The colour that a look shows in place of the fill, and which fill that was: another one that somebody
// chooses later shows.
struct CoverColour {
  ColorRef colour = kColourOfFill;
  ColorRef over = 0;
  FillKind overKind = FillKind::Solid;

  // A fill of one colour may have been none before.
  static FillKind KindOf(const FillStyle& fill) {
    return fill.m_fillKind == FillKind::None ? FillKind::Solid : fill.m_fillKind;
  }
  static CoverColour Of(ColorRef colour, const FillStyle& fill) {
    return {colour, fill.m_fillColor, KindOf(fill)};
  }
  bool IsShown(const FillStyle& fill) const {
    return colour != kColourOfFill && over == fill.m_fillColor && overKind == KindOf(fill);
  }
  ColorRef Or(const FillStyle& fill) const { return IsShown(fill) ? colour : fill.m_fillColor; }
  bool operator==(const CoverColour&) const = default;
};

struct ThreeDStyle {
  ThreeDMode m_threeDMode = ThreeDMode::None;
  int m_threeDStyle = 1;
  bool m_extrudeOutline = false;
  int m_extrudeSideFill = 0;  // 1 uniform, 2 gradient
  int m_extrudeAngleX = 0;
  int m_extrudeAngleY = 0;
  int m_extrudeAngleZ = 0;
  int m_extrudeScale = 10;                // tenths
  float m_threeDDepth = 5;                // extrusion depth, or steps of the stepped blend
  CoverColour m_threeDFront;              // of the stepped blend; a solid's front shows the fill
  ColorRef m_threeDSide = kColourOfFill;  // its second colour

  ColorRef SideColour(const FillStyle& fill) const { return OwnColourOr(m_threeDSide, fill.m_secondColor); }

  // Copies that the stepped blend paints.
  int BlendSteps() const { return std::clamp(Truncate(std::ceil(m_threeDDepth)), 1, 1000); }
  bool operator==(const ThreeDStyle&) const = default;
};

struct DistortionStyle {
  DistortionKind m_distortionKind = DistortionKind::None;
  int m_distortionCentre = 0;  // 0 to 8
  int m_distortionOffsetX = 0;
  int m_distortionOffsetY = 0;
  float m_distortionAmount = 0;
  float m_distortionAmount2 = 0;

  bool operator==(const DistortionStyle&) const = default;
};

struct RepeatStyle {
  RepeatKind m_repeatKind = RepeatKind::None;
  bool m_repeatWeld = true;  // copies of a curve continue the figure before them
  bool m_repeatFill = true;  // rectangular layouts keep their inner copies
  int m_repeatAngle = 0;     // copies are added below this angle
  int m_repeatSweep = 0;     // angle from copy to copy
  int m_repeatCentre = 0;    // 0 to 8: pivot of the circular layout
  int m_repeatOffsetX = 0;
  int m_repeatOffsetY = 0;
  int m_repeatTiles = 0;  // copies a side
  int m_repeatSpacing = 0;
  int m_repeatMirror = 0;  // every other copy: 1 mirrored, 2 flipped
  int m_spiralGap = 0;
  int m_spiralStartAngle = 0;
  int m_spiralScaling = 0;  // 1 copies grow, 2 shrink
  float m_spiralFactor = 0;

  bool operator==(const RepeatStyle&) const = default;
};

struct ContourStyle {
  int m_contourFill = 0;  // 0 flat, 1 from colour to colour
  int m_contourEven = 1;
  float m_contourStep = 0;
  int m_contourCount = 0;
  int m_contourOffsetX = 0;  // percent
  int m_contourOffsetY = 0;
  ColorRef m_contourCentre = kColourOfFill;  // its second colour

  ColorRef CentreColour(const FillStyle& fill) const {
    return OwnColourOr(m_contourCentre, fill.m_secondColor);
  }
  bool operator==(const ContourStyle&) const = default;
};

// How the finished object is turned and then mirrored, both about the middle of its frame.
struct TurnStyle {
  int m_rotation = 0;
  bool m_flipVertical = false;
  bool m_flipHorizontal = false;
  // Edges are whole numbers: so far beside the middle of the frame lies the one that is meant, less than a
  // unit.
  PointF m_rest;

  bool operator==(const TurnStyle&) const = default;
};

// How the outline is bent, and how it stood before it was repeated or tilted: so rows of turned copies can be
// level.
struct WarpStyle {
  int m_firstRotation = 0;
  bool m_firstFlipVertical = false;
  bool m_firstFlipHorizontal = false;
  CornerMode m_cornerMode = CornerMode::Off;
  // Top left, top right, bottom left, bottom right.
  std::array<PointF, 4> m_cornerHandles;
  EnvelopeMode m_envelopeMode = EnvelopeMode::Off;
  // Clockwise from the top left: corners at even, side middles at odd indices.
  std::array<PointF, 8> m_envelopePoints;

  bool operator==(const WarpStyle&) const = default;
};

// Ties to other objects of the page that carry the same name.
struct LinkStyle {
  bool m_linked = false;
  int m_linkRole = 0;  // 1 the clipping object, 0 a clipped one
  int m_linkMode = 0;
  QString m_linkName;
  bool m_blendStart = false;
  bool m_blendEnd = false;
  QString m_blendName;

  // Shown only within the clipping one.
  bool IsClipped() const { return m_linked && m_linkMode == 0 && m_linkRole == 0; }
  void LeaveClip() {
    m_linked = false;
    m_linkRole = m_linkMode = 0;
    m_linkName.clear();
  }
  void TakeBlend(const LinkStyle& other) {
    m_blendStart = other.m_blendStart;
    m_blendEnd = other.m_blendEnd;
    m_blendName = other.m_blendName;
  }
  void LeaveBlend() { TakeBlend({}); }

  bool operator==(const LinkStyle&) const = default;
};

// What the members of a group share.
struct GroupStyle {
  bool m_boundsOverride = false;
  QString m_groupName;
  // How far the group was turned, clockwise: its frame is what the members cover at that angle.
  int m_groupAngle = 0;

  bool IsGrouped() const { return m_boundsOverride; }

  bool operator==(const GroupStyle&) const = default;
};

// A whole length that a resized group made of another: `exact` until somebody changes it.
struct RoundedLength {
  int whole;
  float exact;
};

// How far resized groups stretched the frame that somebody gave. One of another size is somebody's again.
struct StretchedFrame {
  Point given;
  Point size;
  double across = 1;
  double down = 1;
};

// Values that stored objects carry. They are kept and written back; all but the last do nothing.
struct ReservedValues {
  float m_reservedFloat = 0;
  int m_reserved1 = 0;
  int m_reserved2 = 0;
  int m_reserved3 = 0;
  int m_reserved7 = 0;
  // That of its group: in records, and on the page where an effect falls from all of it (GroupGround.h).
  Rect m_boundsOverrideRect;

  bool operator==(const ReservedValues&) const = default;
};
