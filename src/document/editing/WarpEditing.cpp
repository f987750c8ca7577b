#include "document/editing/WarpEditing.h"

#include "document/editing/Editing.h"
#include "document/editing/EffectEditing.h"
#include "objects/base/ObjectCopies.h"
#include "objects/curve/CurveObject.h"
#include "objects/image/ImageObject.h"
#include "objects/shape/DrawObject.h"

namespace {

// Corners and side middles, clockwise from the top left.
std::array<PointF, 8> EnvelopeOf(const RectF& box) {
  const PointF middle = box.Centre();
  return {
      PointF{box.x, box.y},        {middle.x, box.y},        {box.Right(), box.y},  {box.Right(), middle.y},
      {box.Right(), box.Bottom()}, {middle.x, box.Bottom()}, {box.x, box.Bottom()}, {box.x, middle.y}};
}

template <class Change>
bool BendSingle(Page& page, const ObjectTest& canTake, Change change) {
  if (page.Selected().ids.size() != 1 || !ShownObject(page, canTake)) return false;
  EditShown(page, canTake, change);
  return true;
}

}  // namespace

bool CanTwirl(const CDiagramObject& object) {
  return Kinds(Can::Reshape).Has(object.m_objectKind) && object.m_repeatKind == RepeatKind::None &&
         !object.m_linked && !object.m_blendEnd && !HasContour(object) &&
         object.m_cornerMode == CornerMode::Off;
}

void ApplyTwisterDistortion(Page& page, const DistortionStyle& twirl) {
  EditSelected(page, CanTwirl, [&](DistortionStyle& distortion) {
    distortion = twirl;
    distortion.m_distortionAmount = std::trunc(twirl.m_distortionAmount);
    distortion.m_distortionAmount2 = 0;
  });
}

void ApplyPushPullDistortion(Page& page, const DistortionStyle& push) {
  EditSelected(page, Can::Reshape, [&](DistortionStyle& distortion) {
    const int centre = distortion.m_distortionCentre;
    distortion = push;
    distortion.m_distortionCentre = centre;
  });
}

bool CanZigzag(const CDiagramObject& object) {
  const auto* curve = dynamic_cast<const CCurveObject*>(&object);
  return Kinds(Can::Reshape).Has(object.m_objectKind) &&
         (!curve || curve->m_curveKind == CurveKind::Polyline);
}

void ApplyZipperDistortion(Page& page, const DistortionStyle& zigzag) {
  EditSelected(page, CanZigzag, [&](DistortionStyle& distortion) {
    distortion.m_distortionKind = zigzag.m_distortionKind;
    distortion.m_distortionAmount = zigzag.m_distortionAmount;
    distortion.m_distortionAmount2 = zigzag.m_distortionAmount2;
  });
}

bool CanContour(const CDiagramObject& object) {
  return Kinds(Can::Reshape).Has(object.m_objectKind) &&
         (object.m_objectKind != ObjectKind::Shape || HasInside(object));
}

void ApplyContour(Page& page, const ContourStyle& contour) {
  EditSelected(page, CanContour, [&](CDiagramObject& object) {
    object.Contour() = contour;
    object.m_contourCentre = 0xFFFFFF;
  });
}

void SetCircularPatternEffect(Page& page, const RepeatStyle& pattern) {
  EditSelected(page, Can::Repeat, [&](CDiagramObject& object) {
    object.TurnFirst();
    RepeatStyle& repeat = object;
    repeat.m_repeatKind = RepeatKind::Circular;
    repeat.m_repeatAngle = pattern.m_repeatAngle;
    repeat.m_repeatCentre = pattern.m_repeatCentre;
    repeat.m_repeatOffsetX = pattern.m_repeatOffsetX;
    repeat.m_repeatOffsetY = pattern.m_repeatOffsetY;
    repeat.m_repeatSweep = pattern.m_repeatSweep;
    repeat.m_repeatWeld = pattern.m_repeatWeld;
  });
}

void SetRectPatternEffect(Page& page, const RepeatStyle& pattern) {
  EditSelected(page, Can::Repeat, [&](CDiagramObject& object) {
    object.TurnFirst();
    RepeatStyle& repeat = object;
    repeat.m_repeatKind = pattern.m_repeatKind;
    repeat.m_repeatTiles = pattern.m_repeatTiles;
    repeat.m_repeatSpacing = pattern.m_repeatSpacing;
    repeat.m_repeatMirror = pattern.m_repeatMirror;
    repeat.m_repeatWeld = pattern.m_repeatWeld;
    repeat.m_repeatFill = pattern.m_repeatFill;
  });
}

void SetSpiralPatternEffect(Page& page, const RepeatStyle& pattern) {
  EditSelected(page, Can::Repeat, [&](CDiagramObject& object) {
    object.TurnFirst();
    RepeatStyle& repeat = object;
    repeat.m_repeatKind = RepeatKind::Spiral;
    repeat.m_repeatAngle = pattern.m_repeatAngle;
    repeat.m_repeatSweep = pattern.m_repeatSweep;
    repeat.m_spiralGap = pattern.m_spiralGap;
    repeat.m_spiralStartAngle = pattern.m_spiralStartAngle;
    repeat.m_spiralFactor = pattern.m_spiralFactor;
    repeat.m_spiralScaling = pattern.m_spiralScaling;
  });
}

bool StartEnvelope(Page& page, EnvelopeMode mode) {
  return BendSingle(page, Can::Envelope, [&](CDiagramObject& object) {
    // One that bends it already goes on, with sides of another form.
    if (object.m_envelopeMode == EnvelopeMode::Off) object.m_envelopePoints = EnvelopeOf(object.OwnBox());
    object.m_envelopeMode = mode;
  });
}

bool CanWarpCorners(const CDiagramObject& object) {
  const auto* shape = dynamic_cast<const CDrawObject*>(&object);
  const auto* image = dynamic_cast<const CImageObject*>(&object);
  return Kinds(Can::WarpCorners).Has(object.m_objectKind) && !(shape && shape->m_lensOn) &&
         (!image || image->IsPhoto());
}

bool StartCornerWarp(Page& page, CornerMode mode) {
  return BendSingle(page, CanWarpCorners, [&](WarpStyle& warp) { warp.m_cornerMode = mode; });
}
