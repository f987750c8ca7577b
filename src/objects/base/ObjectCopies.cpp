/*
 * Makes the copies of an outline that blends show, tests for hits on them, and paints the rings of
 * a contour. ForEachBlendStep computes the transform for each step between two objects, and
 * WalkBlend applies it to the outline. Filled blends take steps so close that they run together,
 * while blends of lines keep a visible distance. Painting and hit testing have to use the same
 * spacing, or clicks would miss what shows.
 */
#include "objects/base/ObjectCopies.h"

#include "objects/base/LineHits.h"
#include "objects/base/OwnColours.h"
#include "platform/PointBudget.h"

namespace {

// Step 0 gives `from` and step `steps` gives `to`, in whole numbers: from 0 to 255, step 1 of 4 is
// 63. `steps` must not be 0.
ColorRef MixColours(ColorRef from, ColorRef to, int step, int steps) {
  const auto part = [&](int a, int b) { return a + (b - a) * step / steps; };
  return MakeColorRef(part(RedOf(from), RedOf(to)), part(GreenOf(from), GreenOf(to)),
                      part(BlueOf(from), BlueOf(to)));
}

}  // namespace

const CDiagramObject* BlendEndOf(const CDiagramObject& object, const ObjectLookup& page) {
  if (!object.m_blendStart || object.m_blendName.isEmpty()) return nullptr;
  // The first end with the name decides: if it is of another kind, the search doesn't go on.
  for (const ObjectPtr& end : page.Objects())
    if (end->m_blendEnd && end->m_blendName == object.m_blendName)
      return end->m_objectKind == object.m_objectKind ? end.get() : nullptr;
  return nullptr;
}

namespace {

// Calls `use` with what brings an object's outline to each step on the way to another one. It grows before it
// is turned.
void ForEachBlendStep(const CDiagramObject& object, const CDiagramObject& end, int steps, auto use) {
  const RectF from = ToFloat(object.m_rect), to = ToFloat(end.m_rect);
  // `start` is in the object's own coordinates, like its outline, while `way` is a distance on the
  // page.
  const PointF start = object.Middle() - object.Origin(), way = end.Middle() - object.Middle();
  const QTransform flip =
      QTransform::fromScale(object.m_flipHorizontal ? -1 : 1, object.m_flipVertical ? -1 : 1);
  // Moves the middle to the zero point and takes back the flip and the rotation, so that the
  // growth follows the object's own sides. Qt applies the factors from left to right.
  const QTransform upright =
      QTransform::fromTranslate(-start.x, -start.y) * flip * QTransform().rotate(-object.m_rotation);
  // A side without length has nothing to scale.
  const auto growth = [](float before, float after, float share) {
    // From 100 to 50 wide, halfway gives a factor of 0.75.
    return before > 0 ? std::lerp(1.0f, after / before, share) : 1;
  };
  for (int k = 0; k < steps; ++k) {
    // Runs from 1 / steps to 1: no copy lies on the object itself, and the last one lies at the
    // end's place.
    const float share = static_cast<float>(k + 1) / static_cast<float>(steps);
    const PointF middle = start + way * share;
    use(upright *
            QTransform::fromScale(growth(from.width, to.width, share),
                                  growth(from.height, to.height, share)) *
            QTransform().rotate(std::lerp(object.m_rotation, end.m_rotation, double(share))) * flip *
            QTransform::fromTranslate(middle.x, middle.y),
        k);
  }
}

int CountBlendSteps(const CDiagramObject& object, const CDiagramObject& end, float spacing) {
  constexpr int kMostSteps = 1000;
  const PointF way = end.Middle() - object.Middle();
  // The longer direction counts: a way of 300 by 120 with a spacing of 8 gives 37 steps. Objects
  // with the same middle get none.
  return std::min(Truncate(std::max(std::abs(way.x), std::abs(way.y)) / spacing), kMostSteps);
}

// Calls `use` with the outline at each of them.
void WalkBlend(const CDiagramObject& object, const CDiagramObject& end, const VectorPath& outline,
               float spacing, auto use) {
  const int steps = CountBlendSteps(object, end, spacing);
  const VectorPath plain = ForCopies(outline, steps);
  ForEachBlendStep(object, end, steps, [&](const QTransform& toStep, int step) {
    // Each transform starts from the untouched outline, not from the step before.
    VectorPath copy = plain;
    copy.Transform(toStep);
    use(copy, step, steps);
  });
}

// Fills run into one another.
constexpr float kSpacingOfFills = 1;
// So that lines can be told apart.
float SpacingOfLines(const CDiagramObject& object) { return std::max(8.f, 4 * object.m_outlineWidth); }

}  // namespace

void AddBlendPaths(VectorPath& outline, const CDiagramObject& object, const CDiagramObject& end) {
  // A copy, because `outline` grows while the steps are walked.
  const VectorPath own = outline;
  WalkBlend(object, end, own, SpacingOfLines(object),
            [&](const VectorPath& copy, int, int) { outline.Append(copy); });
}

void PaintBlendSteps(Canvas& canvas, const CDiagramObject& object, const CDiagramObject& end,
                     const VectorPath& outline) {
  WalkBlend(object, end, outline, kSpacingOfFills, [&](const VectorPath& copy, int step, int steps) {
    // Steps count from 0 here, so the first copy has the object's own colour and the last is one
    // step short of the end's.
    canvas.Fill(copy, SolidBrush{ToArgb(MixColours(object.m_fillColor, end.m_fillColor, step, steps))});
  });
}

bool IsOnBlend(const CDiagramObject& object, const CDiagramObject& end, PointF at, float reach) {
  // From the page to the coordinates of the outline.
  const PointF own = at - object.Origin();
  const std::shared_ptr<const VectorPath> outline = object.OutlinePath();
  bool isHit = false;
  if (!IsFilled(object)) {
    WalkBlend(object, end, *outline, SpacingOfLines(object), [&](const VectorPath& copy, int, int) {
      isHit = isHit || IsNearLine(copy, object.m_outlineWidth, own, reach);
    });
    return isHit;
  }
  // The place goes to the outline: that takes less than to bring all of the outline there.
  const RectF box = outline->Bounds();
  ForEachBlendStep(object, end, CountBlendSteps(object, end, kSpacingOfFills),
                   [&](const QTransform& toStep, int) {
                     const PointF there = Mapped(toStep.inverted(), own);
                     // The box rules out most steps before the exact test.
                     isHit = isHit || (box.Contains(there) && outline->Contains(there));
                   });
  return isHit;
}

bool HasContour(const ContourStyle& contour) {
  return contour.m_contourStep > 0 && contour.m_contourCount > 0;
}

// The copies must come from the outside in, because each is painted over those before it. If there
// are any, the object's count must be above 0, as HasContour checks, since MixColours divides by
// it.
void PaintContourRings(Canvas& canvas, const CDiagramObject& object, const std::vector<VectorPath>& copies) {
  const Argb centre = ToArgb(object.CentreColour(object), object.m_secondAlpha);
  const int count = std::min(object.m_contourCount, kMostContours);
  canvas.Fill(*object.OutlinePath(), SolidBrush{centre});
  int step = 0;
  for (const VectorPath& copy : copies) {
    // The step is raised first: with 4 copies the edges lie at 1/4, 2/4, 3/4 and 4/4 of the way to
    // the centre's colour, so the last ring's edge has that colour.
    const ColorRef edge = MixColours(object.m_fillColor, object.CentreColour(object), ++step, count);
    canvas.Fill(copy, PathGradientBrush(copy, ToArgb(edge), centre));
  }
}
