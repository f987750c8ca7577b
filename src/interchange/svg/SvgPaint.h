#pragma once

#include <functional>

#include "interchange/ReadDrawing.h"
#include "interchange/svg/SvgGradients.h"
#include "objects/image/ImageObject.h"

// Lines and fills of a drawing's elements for objects of the page. Each gradient and pattern is worked out
// once.
class SvgPaints {
public:
  // What a pattern's tile comes to. Nothing for one that shows nothing.
  using PatternColour = std::function<std::optional<QColor>(const SvgNode& pattern)>;
  // The picture that is all of a pattern, where an element with this box shows it; null for any other
  // pattern.
  using PatternPicture = std::function<std::unique_ptr<CImageObject>(const SvgNode& pattern,
                                                                     const SvgLook& look, const RectF& box)>;

  SvgPaints(const SvgElementsById& elements, DrawingNotes& notes, PatternColour patternColour,
            PatternPicture patternPicture)
      : m_elements(elements),
        m_notes(notes),
        m_patternColour(std::move(patternColour)),
        m_patternPicture(std::move(patternPicture)) {}

  void ApplyStroke(CDiagramObject& object, const SvgLook& look);
  // `box` is the element's own, before its transform. The object's frame must be there.
  void ApplyFill(CDiagramObject& object, const SvgLook& look, const RectF& box);
  // Of letters that need no more than that. Nothing where they have a line, a gradient or show through.
  std::optional<QColor> PlainTextColour(const SvgLook& look) const;

private:
  const std::optional<SvgGradient>& GradientOf(const SvgNode* node);
  std::optional<QColor> ColourOf(const SvgNode* pattern);

  const SvgElementsById& m_elements;
  DrawingNotes& m_notes;
  const PatternColour m_patternColour;
  const PatternPicture m_patternPicture;
  QHash<const SvgNode*, std::optional<SvgGradient>> m_gradients;
  QHash<const SvgNode*, std::optional<QColor>> m_patterns;
};
