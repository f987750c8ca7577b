#pragma once

#include "objects/base/DiagramObject.h"
#include "objects/chart/ChartSettings.h"

// A business chart: up to twelve series of values, their categories, and how all of it looks.
class CGraphObject final : public CDiagramObject, public ChartSettings {
public:
  CGraphObject();

  ChartSettings& Settings() { return *this; }
  const ChartSettings& Settings() const { return *this; }

  std::unique_ptr<CDiagramObject> Clone() const override;
  void CorrectValues() override;
  void TakeOwnStyle(const CDiagramObject& other) override;

  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override { Render(canvas, page); }
  void AddShapePath(VectorPath& path, const RectF& box) const override { path.AddRectangle(box); }
  void ApplyTransforms(VectorPath&, const RectF*) const override {}

protected:
  RectF PaintedArea() const override;

private:
  CGraphObject(const CGraphObject&) = default;
};
