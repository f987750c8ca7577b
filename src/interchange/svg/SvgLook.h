#pragma once

#include <numbers>

#include "interchange/svg/SvgStyle.h"
#include "interchange/svg/SvgValues.h"

// What may be seen, on the page.
struct SvgClip {
  explicit SvgClip(VectorPath path, double shareOfAll = 1)
      : area(std::move(path)), bounds(area.Bounds()), share(shareOfAll) {}
  const VectorPath area;
  const RectF bounds;
  // How much of what lies there shows, from 0 to 1.
  const double share;
};

// What an element looks like and where it stands.
struct SvgLook {
  SvgProperties properties = {};
  QTransform toPage = {};
  // Of the element and all groups around it.
  double opacity = 1;
  // What percents are of.
  QSizeF view{100, 100};
  // Null for everything.
  std::shared_ptr<const SvgClip> clip = nullptr;

  double FontSize() const;
  QColor Colour() const;
  // A share from 0 to 1.
  double Share(SvgProperty property) const;
  // How much longer lengths are on the page.
  double Scale() const { return std::sqrt(std::abs(toPage.determinant())); }
  // What percents are of where they are of no side.
  double Diagonal() const { return std::hypot(view.width(), view.height()) / std::numbers::sqrt2; }
  // Lines may be as wide on every scale.
  bool HasFixedLines() const { return properties.Is(SvgProperty::VectorEffect, "non-scaling-stroke"); }
  double LineScale() const { return HasFixedLines() ? 1 : Scale(); }
  double LineWidth() const { return Length(properties[SvgProperty::StrokeWidth], Diagonal()).value_or(1); }
  bool IsHidden() const {
    return properties.Is(SvgProperty::Visibility, "hidden") ||
           properties.Is(SvgProperty::Visibility, "collapse");
  }
  // Of the element itself, about the point that it names.
  QTransform OwnTransform() const;
  std::optional<double> Length(const QString& text, double whole) const {
    return ParseSvgLength(text, whole, FontSize());
  }
};

using SvgElementsById = QHash<QString, const SvgNode*>;
