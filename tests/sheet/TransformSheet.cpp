#include "../core/objects/TestObjects.h"
#include "Sheet.h"
#include "objects/base/WarpHandles.h"

namespace {

using Change = std::function<void(CDiagramObject&)>;

template <class Object>
SheetCell Cell(const QString& label, const Change& change) {
  return {label, [change](Canvas& canvas, const RectF& box) {
            const int x = Truncate(box.x) + 42, y = Truncate(box.y) + 32;
            Object object({x, y, x + 46, y + 36});
            object.m_outlineWidth = 0.75f;
            change(object);
            VectorPath frame, bounds;
            frame.AddRectangle(ToFloat(object.m_rect));
            bounds.AddRectangle(ToFloat(object.GetBoundRect()));
            Pen dotted(0xFF00A000, 0.5f);
            dotted.dashes = {2, 2};
            canvas.Stroke(frame, Pen(0x60000000, 0.5f));
            if (object.m_threeDMode == ThreeDMode::Extrusion) {
              const CanvasState state(canvas);
              canvas.Translate(object.Origin().x, object.Origin().y);
              object.DrawExtrusion(canvas);
            } else {
              object.Render(canvas, EmptyPage());
            }
            canvas.Stroke(bounds, dotted);
          }};
}

void AddRows(Sheet& sheet, const std::vector<std::pair<QString, Change>>& cases) {
  std::vector<SheetCell> stars, leaves;
  for (const auto& [label, change] : cases) {
    stars.push_back(Cell<TestStar>(label, change));
    leaves.push_back(Cell<TestLeaf>(label, change));
  }
  sheet.rows.push_back(std::move(stars));
  sheet.rows.push_back(std::move(leaves));
}

Change Repeat(RepeatKind kind, int tiles, int mirror = 0, bool isFilled = true) {
  return [=](CDiagramObject& object) {
    object.MoveResizeTo(
        {object.m_rect.left, object.m_rect.top, object.m_rect.left + 16, object.m_rect.top + 12});
    object.m_repeatKind = kind;
    object.m_repeatTiles = tiles;
    object.m_repeatSpacing = 2;
    object.m_repeatMirror = mirror;
    object.m_repeatFill = isFilled;
  };
}

const SheetEntry entry("transforms", [] {
  Sheet sheet;
  sheet.cellWidth = 130;
  sheet.cellHeight = 100;
  using O = CDiagramObject;
  AddRows(sheet, {{"plain", [](O&) {}},
                  {"turned by 30", [](O& o) { o.m_rotation = 30; }},
                  {"flipped left to right, turned",
                   [](O& o) {
                     o.m_rotation = 30;
                     o.m_flipHorizontal = true;
                   }},
                  {"flipped upside down", [](O& o) { o.m_flipVertical = true; }},
                  {"perspective",
                   [](O& o) {
                     o.m_cornerMode = CornerMode::Perspective;
                     o.m_cornerHandles[0] += {12, -8};
                     o.m_cornerHandles[1] += {-12, 6};
                   }},
                  {"skew",
                   [](O& o) {
                     o.m_cornerMode = CornerMode::Skew;
                     MoveCornerHandle(o, 0, PointF{o.m_rect.left + 43.f, 0});
                   }},
                  {"tilt down",
                   [](O& o) {
                     o.m_threeDMode = ThreeDMode::Revolve;
                     o.m_threeDStyle = 5;
                   }},
                  {"tilt up", [](O& o) {
                     o.m_threeDMode = ThreeDMode::Revolve;
                     o.m_threeDStyle = 6;
                   }}});
  const auto envelope = [](EnvelopeMode mode) {
    return [mode](O& o) {
      o.m_envelopeMode = mode;
      const auto at = [&](int i, float dx, float dy) {
        MoveEnvelopeHandle(o, i, o.m_envelopePoints[i] + o.Origin() + PointF{dx, dy});
      };
      at(1, 0, -16);
      at(3, 12, 0);
      at(5, 0, -8);
      at(7, -10, 0);
      at(2, 8, -8);
    };
  };
  AddRows(sheet, {{"envelope: arcs", envelope(EnvelopeMode::Arc)},
                  {"smooth", envelope(EnvelopeMode::Smooth)},
                  {"free", envelope(EnvelopeMode::Free)},
                  {"straight", envelope(EnvelopeMode::Straight)}});
  AddRows(sheet, {{"line of 3", Repeat(RepeatKind::HorizontalLine, 3)},
                  {"line of 3, mirrored", Repeat(RepeatKind::HorizontalLine, 3, 1)},
                  {"column of 3, flipped", Repeat(RepeatKind::VerticalLine, 3, 2)},
                  {"square of 4", Repeat(RepeatKind::Square, 4)},
                  {"square, hollow", Repeat(RepeatKind::Square, 4, 1, false)},
                  {"diamond of 3", Repeat(RepeatKind::Diamond, 3)},
                  {"triangle of 4", Repeat(RepeatKind::Triangle, 4)},
                  {"triangle, hollow", Repeat(RepeatKind::Triangle, 5, 0, false)}});
  const auto round = [](int total, int sweep, int centre) {
    return [=](O& o) {
      Repeat(RepeatKind::Circular, 0)(o);
      o.MoveBy(16, 10);
      o.m_repeatAngle = total;
      o.m_repeatSweep = sweep;
      o.m_repeatCentre = centre;
      o.m_repeatOffsetY = 20;
    };
  };
  const auto spiral = [](int scaling, int rotation) {
    return [=](O& o) {
      Repeat(RepeatKind::Spiral, 0)(o);
      o.MoveBy(16, 10);
      o.m_repeatAngle = 720;
      o.m_repeatSweep = 40;
      o.m_spiralGap = 2;
      o.m_spiralScaling = scaling;
      o.m_spiralFactor = 0.3f;
      o.m_rotation = rotation;
    };
  };
  AddRows(sheet, {{"round", round(360, 45, 0)},
                  {"round, half", round(180, 30, 2)},
                  {"round, turned and flipped",
                   [=](O& o) {
                     round(360, 45, 0)(o);
                     o.m_rotation = 30;
                     o.m_flipHorizontal = true;
                   }},
                  {"spiral", spiral(0, 0)},
                  {"growing", spiral(1, 0)},
                  {"shrinking", spiral(2, 0)}});
  const auto solid = [](int x, int y, int z, int sideFill, bool isFilled = true) {
    return [=](O& o) {
      o.m_threeDMode = ThreeDMode::Extrusion;
      o.m_threeDDepth = 40;
      o.m_extrudeAngleX = x;
      o.m_extrudeAngleY = y;
      o.m_extrudeAngleZ = z;
      o.m_extrudeSideFill = sideFill;
      o.m_secondColor = MakeColorRef(30, 60, 110);
      o.m_fillOn = isFilled;
      o.m_extrudeOutline = false;
    };
  };
  AddRows(sheet, {{"solid", solid(0, 0, 0, 1)},
                  {"tipped", solid(30, 0, 0, 1)},
                  {"turned", solid(20, 35, 0, 1)},
                  {"turned, gradient", solid(20, 35, 10, 2)},
                  {"unfilled", solid(20, 35, 0, 1, false)}});
  return sheet;
});

}  // namespace
