#include <numbers>

#include "objects/base/DashStyles.h"
#include "objects/base/DiagramObject.h"
#include "objects/base/EffectPainters.h"
#include "objects/base/EffectPictures.h"
#include "objects/base/ExtrudeMesh.h"
#include "objects/base/OwnColours.h"
#include "platform/PointBudget.h"

namespace {

// By m_compoundKind: where lines begin and end across the pen's width.
const std::array<std::vector<float>, 5> kCompounds{
    {{}, {0, 0.3f, 0.7f, 1}, {0, 0.4f, 0.8f, 1}, {0, 0.2f, 0.6f, 1}, {0, 0.2f, 0.3f, 0.7f, 0.8f, 1}}};

template <class Table>
const typename Table::value_type& RowOr0(const Table& table, int row) {
  return table[row > 0 && row < static_cast<int>(table.size()) ? row : 0];
}

struct CapRow {
  LineCap ends;
  LineCap dashes;
};
constexpr std::array<CapRow, 4> kCaps{{{LineCap::Flat, LineCap::Flat},
                                       {LineCap::Round, LineCap::Round},
                                       {LineCap::Square, LineCap::Flat},
                                       {LineCap::Triangle, LineCap::Triangle}}};
constexpr std::array<LineJoin, 4> kJoins{LineJoin::Miter, LineJoin::Bevel, LineJoin::Round,
                                         LineJoin::ClippedMiter};

}  // namespace

const std::array<std::vector<float>, kDashStyleCount>& DashStyles() {
  static const std::array<std::vector<float>, kDashStyleCount> styles{{{},
                                                                       Dashes::kDash,
                                                                       Dashes::kDashDot,
                                                                       Dashes::kDashDotDot,
                                                                       Dashes::kDot,
                                                                       {2, 2, 2, 2},
                                                                       {3, 3, 3, 3},
                                                                       {4, 4, 4, 4},
                                                                       {5, 5, 5, 5},
                                                                       {10, 10, 10, 10},
                                                                       {8, 16, 8, 16},
                                                                       {10, 3, 10, 3},
                                                                       {10, 4, 10, 4},
                                                                       {12, 3, 12, 3},
                                                                       {10, 1, 1, 1},
                                                                       {15, 1, 1, 1},
                                                                       {20, 1, 1, 1},
                                                                       {15, 1, 1, 1, 1, 1},
                                                                       {20, 1, 1, 1, 1, 1},
                                                                       {1, 3, 1, 3},
                                                                       {1, 5, 1, 5},
                                                                       {1, 8, 1, 8}}};
  return styles;
}

void CDiagramObject::ApplyPenStyle(Pen& pen) const {
  pen.compound = RowOr0(kCompounds, m_compoundKind);
  pen.dashes = RowOr0(DashStyles(), m_dashStyle);
  // Dashes count in pen widths, what widens their gaps in page units.
  const float wider = m_strokeExtra / std::max(pen.width, 0.01f);
  for (size_t gap = 1; gap < pen.dashes.size(); gap += 2)
    pen.dashes[gap] = std::max(0.f, pen.dashes[gap] + wider);
  const CapRow caps = RowOr0(kCaps, m_lineCap);
  pen.startCap = pen.endCap = caps.ends;
  pen.dashCap = caps.dashes;
  pen.join = RowOr0(kJoins, m_lineJoin);
  pen.miterLimit = static_cast<float>(m_miterLimit);
}

Pen CDiagramObject::OutlinePen() const {
  Pen pen(ToArgb(m_outlineColor, m_outlineAlpha), m_outlineWidth);
  ApplyPenStyle(pen);
  return pen;
}

void CDiagramObject::DrawOutline(Canvas& canvas) const {
  const std::shared_ptr<const VectorPath> outline = OutlinePath();
  canvas.Stroke(*outline, Pen(ToArgb(m_outlineColor), m_outlineWidth));
  if (m_outlineWidth > m_secondPenReduction)
    canvas.Stroke(*outline, Pen(ToArgb(m_secondColor), m_outlineWidth - m_secondPenReduction));
  if (!m_innerLineOn) return;
  Pen inner(0xFFFFFFFF, static_cast<float>(m_innerLineWidth));
  if (m_innerLineDashed) inner.dashes = {15, 12};
  canvas.Stroke(*outline, inner);
}

int WholeTurnOf(const CDiagramObject& object) {
  // Mirroring between them turns the second one round.
  const bool isMirrored = object.m_firstFlipHorizontal != object.m_firstFlipVertical;
  return object.m_firstRotation + (isMirrored ? -object.m_rotation : object.m_rotation);
}

PointF StepOfBlend(const CDiagramObject& object, int step) {
  // What was turned before it was repeated or made solid rises as it did then.
  const double angle = WholeTurnOf(object) * std::numbers::pi / 180;
  // Effects that are gone leave their sizes.
  const int below = object.m_effectKind == EffectKind::None ? 0 : object.m_effectOffsetY;
  return PointF{0, static_cast<float>(below)} +
         PointF{static_cast<float>(std::sin(angle)), static_cast<float>(-std::cos(angle))} *
             static_cast<float>(step);
}

void MoveToFront(const CDiagramObject& object, VectorPath& path) {
  if (object.m_threeDMode == ThreeDMode::SteppedBlend) {
    const PointF way = StepOfBlend(object, object.BlendSteps() - 1);
    path.Translate(way.x, way.y);
  } else if (object.m_threeDMode == ThreeDMode::Extrusion) {
    if (const std::shared_ptr<const ExtrudeMesh> solid = object.ExtrusionMesh())
      solid->ProjectOntoFront(path);
  }
}

// The outline again and again, one page unit higher each time, from the second colour to the fill colour.
static void PaintSteps(Canvas& canvas, const CDiagramObject& object) {
  const int steps = object.BlendSteps();
  const ColorRef bottom = object.SideColour(object), top = object.m_threeDFront.Or(object);
  const VectorPath area = ForCopies(CoveredArea(object, *object.OutlinePath()), steps);
  for (int k = 0; k < steps; ++k) {
    const auto part = [&](int from, int to) {
      return from + Truncate(static_cast<double>(to - from) * k / object.m_threeDDepth);
    };
    const Argb color =
        ToArgb(MakeColorRef(part(RedOf(bottom), RedOf(top)), part(GreenOf(bottom), GreenOf(top)),
                            part(BlueOf(bottom), BlueOf(top))));
    VectorPath path = area;
    const PointF way = StepOfBlend(object, k);
    path.Translate(way.x, way.y);
    canvas.Fill(path, SolidBrush{color});
    canvas.Stroke(path, Pen(color, 1));
  }
}

void CDiagramObject::FillBlend(Canvas& canvas) const {
  const RectF area = ToFloat(Covering(TransformedFrame().Inflated(1, 1)));
  PictureKey key("stepped blend");
  const Point origin = Truncate(PointF{area.x, area.y});
  key.Add(*OutlinePath(), origin).Add(BlendSteps()).Add(m_threeDDepth);
  key.Add(SideColour(*this)).Add(m_threeDFront.Or(*this));
  // A round outline is the same however it is turned.
  const PointF way = StepOfBlend(*this, 1);
  key.Add(way.x).Add(way.y);
  // What the object covers follows from more than its outline.
  AddFill(key, *this, origin);
  DrawKept(canvas, area, key, [this](Canvas& own) { PaintSteps(own, *this); });
}
