#pragma once

#include "objects/base/DiagramObject.h"

enum class SymbolSource : int { Path = 0, Glyph = 1 };

// An outline from a symbol library or one character of a pictorial font, filled as one piece.
class CSymbolObject final : public CDiagramObject {
public:
  CSymbolObject();
  // The outline counts from its top left corner. One without extent gets the usual size.
  CSymbolObject(VectorPath outline, Point at);
  CSymbolObject(const QString& fontName, int characterCode, Point at);

  SymbolSource m_source = SymbolSource::Path;
  QString m_fontName;
  int m_characterCode = 0;
  // Of path symbols, from the left top of the frame.
  VectorPath m_path;

  std::unique_ptr<CDiagramObject> Clone() const override;
  void AddShapePath(VectorPath& path, const RectF& box) const override;
  void Render(Canvas& canvas, const ObjectLookup& page) const override;
  void DrawEffect(Canvas& canvas, const ObjectLookup& page) const override;

protected:
  std::span<const TransformStep> TransformOrder() const override;
  PointF TiltReach() const override { return {0, 10 * m_growth}; }
  void ScaleContent(const QTransform& scale) override;

private:
  void ResetCorners();
};
