#include "document/editing/RichFillEditing.h"

#include "document/editing/Editing.h"
#include "document/editing/FillEditing.h"
#include "objects/base/FillHandles.h"
#include "objects/base/FillPainter.h"
#include "objects/base/PatternCells.h"

namespace {

bool IsDraggable(FillKind kind) {
  return kind == FillKind::LinearGradient || kind == FillKind::PathGradient || kind == FillKind::RadialSpot;
}

// The middle of the spot and how far it reaches.
void PlaceSpot(CDiagramObject& object) {
  const RectF box = object.OwnBox();
  object.m_radialSpotCentre = box.Centre() + PointF{box.width * object.m_gradientFocusOffsetX / 2,
                                                    box.height * object.m_gradientFocusOffsetY / 2};
  object.m_radialSpotRadius = std::hypot(box.width, box.height) / 2;
}

void PlaceHandlesAnew(CDiagramObject& object) {
  object.m_fillHandleStart = object.m_fillHandleEnd = {-1, -1};
  object.m_fillAxisPlaced = false;
  InitFillHandles(object);
}

}  // namespace

void TakePatternFill(FillStyle& fill, const FillStyle& pattern) {
  fill.m_fillKind = FillKind::Pattern;
  fill.m_fillOn = true;
  fill.m_fillColor = pattern.m_fillColor;
  fill.m_secondColor = pattern.m_secondColor;
  fill.m_innerColor = pattern.m_innerColor;
  fill.m_patternKind = pattern.m_patternKind;
  fill.m_patternCellWidth = pattern.m_patternCellWidth;
  fill.m_patternCellHeight = pattern.m_patternCellHeight;
  fill.m_patternFollowsObject = pattern.m_patternFollowsObject;
  fill.m_patternRotation = pattern.m_patternRotation;
  fill.m_patternMirror = pattern.m_patternMirror;
  fill.m_patternOffsetAmount = pattern.m_patternOffsetAmount;
  fill.m_patternOffsetDirection = pattern.m_patternOffsetDirection;
  fill.m_patternSkew = pattern.m_patternSkew;
  fill.m_patternSymbolOwnSize = pattern.m_patternSymbolOwnSize;
  if (pattern.m_patternKind != kSymbolPattern) return;
  fill.m_patternFile = pattern.m_patternFile;
  fill.m_patternRecordId = pattern.m_patternRecordId;
  fill.m_patternOutline = pattern.m_patternOutline;
}

void ApplyPatternFillToSelection(Page& page, const FillStyle& pattern) {
  EditSelected(page, WithoutPhotos(page, CanFillRichly),
               [&](FillStyle& fill) { TakePatternFill(fill, pattern); });
}

void ApplyTextureFillToSelection(Page& page, const QString& textureFile) {
  EditSelected(page, WithoutPhotos(page, CanFillRichly), [&](CDiagramObject& object) {
    object.m_fillKind = FillKind::Texture;
    object.m_fillOn = true;
    object.m_fillAxisPlaced = false;
    TakeTexture(object, textureFile);
    FitTextureToPlan(object, page);
  });
}

void TakeCustomFill(CDiagramObject& object, const FillStyle& custom) {
  const bool isRound =
      custom.m_fillKind == FillKind::PathGradient || custom.m_fillKind == FillKind::RadialSpot;
  object.m_fillKind = custom.m_fillKind;
  object.m_fillOn = true;
  object.m_gradientAngle = custom.m_gradientAngle;
  object.m_gradientStops = custom.m_gradientStops;
  object.m_gradientStyle = custom.m_gradientStyle;
  if (custom.m_fillKind == FillKind::StepGradient) object.m_secondColor = custom.m_secondColor;
  if (custom.m_fillKind == FillKind::StepGradient || isRound) object.m_fillColor = custom.m_fillColor;
  if (isRound) {
    object.m_gradientFocusOffsetX = custom.m_gradientFocusOffsetX;
    object.m_gradientFocusOffsetY = custom.m_gradientFocusOffsetY;
  }
  object.m_fillAxisPlaced = false;
  if (IsDraggable(custom.m_fillKind)) PlaceHandlesAnew(object);
  if (isRound) PlaceSpot(object);
}

void ApplyCustomFillToSelection(Page& page, const FillStyle& custom) {
  EditSelected(page, WithoutPhotos(page, CanFillRichly),
               [&](CDiagramObject& object) { TakeCustomFill(object, custom); });
}

bool TakesActiveFill(const CDiagramObject& object) {
  return Kinds(Can::Gradient).Has(object.m_objectKind) && CanFill(object) && !ShowsPhoto(object);
}
