#pragma once

#include <optional>
#include <vector>

#include <QHash>
#include <QString>

// The properties that readers ask for. Those up to Space hold for all that lies inside an element, too.
enum class SvgProperty {
  Colour,
  Fill,
  FillOpacity,
  FillRule,
  ClipRule,
  Stroke,
  StrokeOpacity,
  StrokeWidth,
  StrokeLineCap,
  StrokeLineJoin,
  StrokeMiterLimit,
  StrokeDashes,
  StrokeDashOffset,
  PaintOrder,
  MarkerStart,
  MarkerMiddle,
  MarkerEnd,
  Marker,
  Visibility,
  FontFamily,
  FontSize,
  FontWeight,
  FontStyle,
  TextAnchor,
  TextDecoration,
  LetterSpacing,
  WordSpacing,
  WritingMode,
  Direction,
  DominantBaseline,
  // The paints of the element that shows another one's.
  ContextFill,
  ContextStroke,
  Space,
  Display,
  AlignmentBaseline,
  BaselineShift,
  Opacity,
  Blending,
  VectorEffect,
  Overflow,
  Transform,
  TransformOrigin,
  TransformBox,
  ClipPath,
  Mask,
  Filter,
  StopColour,
  StopOpacity,
  // --- Lengths of figures: attributes, which styles may say, too ---
  X,
  Y,
  Width,
  Height,
  CentreX,
  CentreY,
  Radius,
  RadiusX,
  RadiusY,
};
// Without those lengths.
constexpr size_t kSvgPropertyCount = static_cast<size_t>(SvgProperty::StopOpacity) + 1;
std::optional<SvgProperty> FindSvgProperty(QStringView name);

struct SvgDeclaration {
  SvgProperty property;
  // Of all that is said the strongest counts; attributes are the weakest.
  int strength = 0;
  QString value;
};
// Nothing for colours that nobody can read: they count as not said.
std::optional<SvgDeclaration> MakeSvgDeclaration(SvgProperty property, QStringView value);

// One element of a drawing that was read, or a piece of text, which has no name.
struct SvgNode {
  QString name = {};
  // What it looks like by itself, each property once.
  std::vector<SvgDeclaration> look = {};
  // All others: a few, which a table would take far more memory for.
  std::vector<std::pair<QString, QString>> attributes = {};
  QString text = {};
  std::vector<SvgNode> children = {};
  // Where it lies; null for the root.
  const SvgNode* parent = nullptr;

  QString Get(QAnyStringView attribute) const {
    for (const auto& [name, value] : attributes)
      if (name == attribute) return value;
    return {};
  }
};

struct SvgTree {
  SvgNode root;
  // Empty when the file could be read.
  QString error;
};

// Only what is inside the file is read, and no more than a page could take. Elements of other vocabularies
// are left out with all that they hold.
SvgTree ReadSvgTree(const QByteArray& file);
