#include "objects/mesh/MeshObject.h"

#include "objects/base/BevelPainter.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/FillPainter.h"
#include "objects/mesh/MeshColours.h"
#include "platform/PatchGradient.h"
#include "platform/PictureCache.h"

CMeshObject::CMeshObject() : CDiagramObject(ObjectKind::Mesh) {
  m_fillColor = MakeColorRef(127, 127, 127);
  m_secondColor = MakeColorRef(216, 228, 248);
  m_innerColor = MakeColorRef(255, 255, 0);
  m_secondPenReduction = 2;
}

CMeshObject::CMeshObject(MeshOutline pageOutline) : CMeshObject() {
  SetPageGrid(MeshGrid(std::move(pageOutline)));
}

MeshGrid CMeshObject::PageGrid() const {
  MeshGrid grid = m_grid;
  grid.Transform(Turned() * QTransform::fromTranslate(Origin().x, Origin().y));
  return grid;
}

void CMeshObject::SetPageGrid(MeshGrid grid) {
  const PointF origin = Origin();
  m_grid = std::move(grid);
  m_rect = {};
  OwnTurn() = {};
  FitFrame();
  if (m_radialSpotCentre != PointF{-1, -1}) m_radialSpotCentre += origin - Origin();
}

void CMeshObject::FitFrame() {
  const PointF shift = LayFrameRound(m_grid.Outline().Points());
  m_grid.Transform(QTransform::fromTranslate(shift.x, shift.y));
}

void CMeshObject::ScaleContent(const QTransform& scale) {
  m_grid.Transform(scale);
  FitFrame();
}

void CMeshObject::AddShapePath(VectorPath& path, const RectF&) const {
  if (m_grid.Outline().IsEmpty()) return;
  path.StartFigure();
  path.AddBeziers(m_grid.Outline().Points());
  path.CloseFigure();
}

bool CMeshObject::HasOwnColours() const { return !m_grid.IsEmpty() && HasColours(m_grid); }

void CMeshObject::FillInside(Canvas& canvas, const VectorPath& area) const {
  const bool isPlain = m_fillKind == FillKind::None || m_fillKind == FillKind::Solid;
  if (!HasOwnColours()) {
    if (m_fillOn) PaintOwnFill(canvas, *this, area);
    return;
  }
  // A plain fill lies in the same picture as the colours: painted below, it would show along smoothed edges.
  if (m_fillOn && !isPlain) PaintOwnFill(canvas, *this, area);
  const Argb ground = m_fillOn && isPlain ? ToArgb(m_fillColor, m_fillAlpha) : 0;
  FillWithPatches(canvas, area, {m_grid.Patches(), ground, Turned()});
}

void CMeshObject::AddColoursTo(PictureKey& key) const {
  const auto add = [&](const auto& values) {
    key.Add(
        std::string_view(reinterpret_cast<const char*>(values.data()), values.size() * sizeof(values[0])));
  };
  add(m_grid.Nodes());
  add(m_grid.Holds());
  key.Add(m_fillOn).Add(m_fillAlpha).Add(m_rotation).Add(m_flipHorizontal).Add(m_flipVertical);
  key.Add(m_rest.x).Add(m_rest.y);
}

void CMeshObject::Render(Canvas& canvas, const ObjectLookup&) const {
  const VectorPath outline = *OutlinePath();
  if (outline.IsEmpty()) return;
  DrawShadow(canvas, *this, outline);
  FillInside(canvas, outline);
  if (!m_noOutline) canvas.Stroke(outline, OutlinePen());
}

void CMeshObject::DrawEffect(Canvas& canvas, const ObjectLookup& page) const {
  if (!IsBevel(m_effectKind)) return CDiagramObject::DrawEffect(canvas, page);
  BevelForm form;
  form.inset = [this](float dx, float) { return InsetTowardsCentre(*OutlinePath(), dx); };
  PaintBevel(canvas, *this, form);
}
