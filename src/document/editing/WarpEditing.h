#pragma once

#include "document/Page.h"

// What changes the outlines of the selected objects: distortions, copies inside and around them; and of a
// single one envelopes and pulled corners. An object of a kind that can't be bent so stays as it is; each
// call that changes something is one step to undo. Of each style only what belongs to the edit is taken.

// --- Shapes and curves ---
// Patterns, links, blends, contours and warped corners leave no outline to twirl.
bool CanTwirl(const CDiagramObject& object);
// Degrees count whole.
void ApplyTwisterDistortion(Page& page, const DistortionStyle& twirl);
void ApplyPushPullDistortion(Page& page, const DistortionStyle& push);
// The amounts are the teeth's width and height. Of the curves only polylines have sides for them.
bool CanZigzag(const CDiagramObject& object);
void ApplyZipperDistortion(Page& page, const DistortionStyle& zigzag);
// The contours of shapes that are lines alone would lie on one another.
bool CanContour(const CDiagramObject& object);
void ApplyContour(Page& page, const ContourStyle& contour);

// --- Shapes, curves and symbols ---
void SetCircularPatternEffect(Page& page, const RepeatStyle& pattern);
void SetRectPatternEffect(Page& page, const RepeatStyle& pattern);
void SetSpiralPatternEffect(Page& page, const RepeatStyle& pattern);

// --- To be bent by its handles afterwards; false when that can't be, or when more than one is selected ---
// A shape in an envelope that still has the form of its frame.
bool StartEnvelope(Page& page, EnvelopeMode mode);
// Neither a lens nor a drawing from elsewhere can be pulled by its corners.
bool CanWarpCorners(const CDiagramObject& object);
// Free corners, or sides that slide along themselves.
bool StartCornerWarp(Page& page, CornerMode mode);
