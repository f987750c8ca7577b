#pragma once

#include "interchange/svg/SvgStyle.h"
#include "interchange/svg/SvgValues.h"
#include "objects/base/DiagramObject.h"

// What an element looks like and where it stands.
struct SvgLook {
  SvgProperties properties;
  QTransform toPage;
  // Of the element and all groups around it.
  double opacity = 1;
  // What percents are of.
  QSizeF view{100, 100};

  double FontSize() const;
  QColor Colour() const;
  // A share from 0 to 1.
  double Opacity(const char* name) const;
  // How much longer lengths are on the page.
  double Scale() const { return std::sqrt(std::abs(toPage.determinant())); }
  std::optional<double> Length(const QString& text, double whole) const {
    return ParseSvgLength(text, whole, FontSize());
  }
};

using SvgElementsById = QHash<QString, const SvgNode*>;

void ApplySvgStroke(CDiagramObject& object, const SvgLook& look, const SvgElementsById& elements,
                    const SvgStyleSheet& styles);
// `box` is the element's own, before its transform. The object's frame must be there.
void ApplySvgFill(CDiagramObject& object, const SvgLook& look, const RectF& box,
                  const SvgElementsById& elements, const SvgStyleSheet& styles);
