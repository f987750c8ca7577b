#pragma once

#include "objects/base/OwnColours.h"

enum class ShapeCategory : int {
  Connectors = 1,  // the sub-kind is a ConnectorKind
  Dimensions = 2,  // so it is here
  Curves = 3,      // the sub-kind is a CurveKind
  Shapes = 4,
  Symbols = 5,
  FloorPlan = 6,
  Network = 7,
  Solids = 8,
  FlowChart = 9,
  Nature = 10,
  Bpmn = 12,
  Tables = 13,  // as for flow charts and processes, the sub-kind is a TableShapeId
};

enum class ShapeFamily : int {
  Basic = 1,
  BlockArrows = 2,
  Stars = 3,
  Banners = 4,
  Swirls = 5,
  Plants = 6,
  Leaves = 7,
  Conifer = 8,
  Buildings = 9,
  CommonSymbols = 10,
  Walls = 11,
  HomeFurniture = 12,
  Fixtures = 13,
  OfficeFurniture = 15,
  Electrical = 16,
  Stairs = 17,
  GardenPlants = 18,
  FlowChart = 19,
  Bpmn = 22,
  Solids = 42,
  Shields = 49,
  Network = 51,
};

struct ShapeIdentity {
  ShapeCategory category = ShapeCategory::Shapes;
  ShapeFamily family = ShapeFamily::Basic;
  int subKind = 1;

  bool operator==(const ShapeIdentity&) const = default;
};

// What the quick properties show as StartAngle, SweepAngle, Parameter1 and Parameter2. What they mean is up
// to the shape's kind.
struct AdjustValues {
  int m_startAngle = 0;
  int m_sweepAngle = 0;
  float m_adjust1 = 0;
  float m_adjust2 = 0;

  bool operator==(const AdjustValues&) const = default;
};

// A shape from the galleries. Identity and adjust values give its outline for any box.
class CDrawObject final : public CDiagramObject, public AdjustValues, public OwnColours {
public:
  CDrawObject();
  // As the drawing tool makes it: with the kind's adjust values.
  CDrawObject(const ShapeIdentity& identity, const Rect& rect);

  ShapeCategory m_category = ShapeCategory::Shapes;
  ShapeFamily m_family = ShapeFamily::Basic;
  int m_subKind = 1;
  int m_shapeFlag = 0;
  int m_vertexCount = 0;
  float m_spareFloat1 = 0;
  float m_spareFloat2 = 0;
  int m_spareInt1 = 0;
  int m_spareInt2 = 0;
  // Stars, polygons and the explosion are stretched to the frame, and a cross stands in its middle. In older
  // documents they are as wide as high, and a wide cross stands aside.
  bool m_fillsFrame = false;
  bool m_lensOn = false;
  float m_lensScale = 0;

  AdjustValues& Adjust() { return *this; }
  const AdjustValues& Adjust() const { return *this; }

  std::unique_ptr<CDiagramObject> Clone() const override;
  bool IsLens() const;
  bool ShowsOthers() const override;
  bool HitTest(PointF point, float reach = 0) const override;
  bool ShowsAt(PointF point, float reach = 0) const override;
  void CorrectValues() override;
  // Stars, bursts and the like are as wide as high in any box, unless they are stretched to it.
  bool KeepsForm() const;
  // As new ones do. What would look the same doesn't store it.
  void FillFrame();
  // Nobody draws a square without a ruler: what is nearly as wide as high is meant to keep its form.
  static bool IsNearlyEven(double width, double height);
  // The box for which the kind's own functions draw, and what brings that into the other one.
  struct Fit {
    RectF box;
    QTransform stretch;
  };
  Fit FitInto(const RectF& box) const;
  void MoveResizeTo(const Rect& target) override;
  // Doors and windows stay in their wall.
  PointF Pivot() const override;
  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override;
  void AddShapePath(VectorPath& path, const RectF& box) const override;

  // --- Its pieces, which effects show with the fill ---
  bool HasOwnColours() const override;
  void FillInside(Canvas& canvas, const VectorPath& area) const override;
  bool StrokeLines(Canvas& canvas, const VectorPath& outline) const override;
  void AddColoursTo(PictureKey& key) const override;
  bool CoversArea() const override;
  VectorPath CoveredArea(const VectorPath& outline) const override;

protected:
  void ScaleContent(const QTransform& scale) override;
  void ResetForNewCopy() override;
  bool IsEnvelopeTheOutline() const override;
  void ApplyDistortion(VectorPath& path) const override;
  float StrokeReach() const override;

private:
  void ApplyKindDefaults();
};
