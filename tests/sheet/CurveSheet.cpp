#include <random>

#include "Sheet.h"
#include "document/PageState.h"
#include "objects/curve/CurveTable.h"
#include "platform/FreehandStroke.h"

namespace {

void Paint(Canvas& canvas, CCurveObject& curve) {
  static const PageState page;
  curve.CorrectValues();
  curve.Draw(canvas, page);
}

// Points that show the kind well, by share of the cell.
std::vector<PointF> PointsFor(CurveKind kind, const RectF& cell) {
  std::vector<PointF> shares;
  switch (kind) {
    case CurveKind::Cloud:
      shares = {{0.2f, 0.3f}, {0.5f, 0.15f}, {0.8f, 0.3f}, {0.85f, 0.7f}, {0.5f, 0.85f}, {0.15f, 0.7f}};
      break;
    case CurveKind::Bezier:
      shares = {{0.1f, 0.5f}, {0.1f, 0},    {0.5f, 0},    {0.5f, 0.5f}, {0.5f, 1},
                {0.9f, 1},    {0.9f, 0.5f}, {0.9f, 0.2f}, {0.7f, 0.1f}, {0.6f, 0.1f}};
      break;
    case CurveKind::ArcClockwise:
    case CurveKind::ArcCounterClockwise:
      shares = {{0.5f, 0.5f}, {0.9f, 0.5f}, {0.5f, 0.9f}};
      break;
    case CurveKind::ThreePointRectangle:
    case CurveKind::ThreePointEllipse:
      shares = {{0.1f, 0.4f}, {0.6f, 0.1f}, {0.85f, 0.5f}};
      break;
    case CurveKind::StraightLine:
      shares = {{0.1f, 0.2f}, {0.9f, 0.8f}};
      break;
    default:
      shares = {{0.1f, 0.8f}, {0.2f, 0.2f}, {0.45f, 0.6f}, {0.6f, 0.1f}, {0.9f, 0.4f}, {0.7f, 0.9f}};
  }
  for (PointF& point : shares) point = {cell.x + point.x * cell.width, cell.y + point.y * cell.height};
  return shares;
}

CCurveObject MakeCurve(CurveKind kind, const RectF& cell, bool isClosed) {
  if (kind == CurveKind::TypedPath) {
    VectorPath path;
    path.AddEllipse(cell.Inflated(-5, -5));
    path.AddRectangle(cell.Inflated(-cell.width / 3, -cell.height / 3));
    return CCurveObject(path);
  }
  CCurveObject curve(kind, PointsFor(kind, cell));
  curve.m_closed = isClosed;
  curve.m_fillColor = MakeColorRef(240, 170, 90);
  curve.m_secondColor = MakeColorRef(60, 90, 200);
  return curve;
}

Sheet Kinds() {
  Sheet sheet{{}, 100, 80};
  for (const CurveRow& row : CurveRows()) {
    std::vector<SheetCell> cells;
    for (const int look : {0, 1, 2, 3, 4, 5, 6}) {
      static const char* const kLooks[] = {"open",   "closed",   "filled", "arrows",
                                           "turned", "reversed", "tube"};
      cells.push_back({cells.empty() ? QString::fromUtf8(row.name) : QLatin1String(kLooks[look]),
                       [kind = row.kind, look](Canvas& canvas, const RectF& cell) {
                         CCurveObject curve = MakeCurve(kind, cell, look == 1 || look == 2 || look == 4);
                         curve.m_fillOn = look == 2 || look == 4;
                         curve.m_outlineWidth = 2;
                         curve.m_startArrowOn = curve.m_endArrowOn = look == 3 || look == 5;
                         curve.m_startArrowStyle = 2;
                         curve.m_endArrowStyle = 4;
                         if (look == 4) curve.m_rotation = 30;
                         curve.m_reversed = look == 5;
                         if (look == 6) {
                           curve.m_brushKind = BrushKind::Tube;
                           curve.m_brushStyle = 1 + static_cast<int>(kind) % 4;
                           curve.m_brushWidth = 14;
                         }
                         Paint(canvas, curve);
                       }});
    }
    sheet.rows.push_back(cells);
  }
  return sheet;
}

constexpr CurveKind kSamples[] = {CurveKind::Spline, CurveKind::Polyline, CurveKind::Bezier,
                                  CurveKind::TypedPath};

struct Style {
  QString name;
  std::function<void(CCurveObject&)> apply;
};

// Each style on all samples, three styles side by side.
Sheet Styled(const std::vector<Style>& styles) {
  Sheet sheet{{}, 100, 90};
  for (size_t i = 0; i < styles.size(); ++i) {
    if (i % 3 == 0) sheet.rows.emplace_back();
    for (const CurveKind kind : kSamples)
      sheet.rows.back().push_back({styles[i].name, [=, style = styles[i]](Canvas& canvas, const RectF& cell) {
                                     CCurveObject curve = MakeCurve(kind, cell.Inflated(-12, -12), true);
                                     curve.m_fillOn = true;
                                     curve.m_fillKind = FillKind::Solid;
                                     curve.m_fillColor = MakeColorRef(240, 170, 90);
                                     curve.m_secondColor = MakeColorRef(60, 90, 200);
                                     style.apply(curve);
                                     Paint(canvas, curve);
                                   }});
  }
  return sheet;
}

Sheet Fills() {
  std::vector<Style> styles;
  const auto add = [&](FillKind kind, int gradientStyle) {
    styles.push_back({QString("fill %1 style %2").arg(static_cast<int>(kind)).arg(gradientStyle),
                      [=](CCurveObject& curve) {
                        curve.m_fillKind = kind;
                        curve.m_gradientStyle = gradientStyle;
                        curve.m_gradientAngle = 30;
                        curve.m_radialSpotCentre = curve.OwnBox().Centre();
                        curve.m_radialSpotRadius = 30;
                        curve.m_patternKind = 3;
                        curve.m_patternCellWidth = curve.m_patternCellHeight = 12;
                        curve.m_gradientStops.count = 3;
                        curve.m_gradientStops.positions = {0, 0.5f, 1};
                        curve.m_gradientStops.colors = {0xFFF0A040, 0xFFFFFFFF, 0xFF3060C0};
                      }});
  };
  for (const int style : {1, 9, 12, 15}) add(FillKind::LinearGradient, style);
  for (const int style : {15, 17}) add(FillKind::PathGradient, style);
  for (const int style : {1, 19, 20, 21}) add(FillKind::StepGradient, style);
  add(FillKind::RadialSpot, 15);
  add(FillKind::Pattern, 1);
  return Styled(styles);
}

Sheet Effects() {
  std::vector<Style> styles;
  for (int effect = 1; effect <= 16; ++effect)
    styles.push_back({"effect " + QString::number(effect), [=](CCurveObject& curve) {
                        curve.m_effectKind = static_cast<EffectKind>(effect);
                        curve.m_effectOffsetX = curve.m_effectOffsetY = effect == 16 ? 0 : 6;
                        curve.m_shadowDirection = ShadowDirection::BottomRight;
                        curve.m_shadowAlpha = effect == 1 ? 10 : 200;
                        curve.m_lightIntensity = 80;
                        curve.m_lightGradient = 50;
                        if (effect == 16) curve.m_outlineWidth = 6;
                      }});
  const auto contour = [](int fill, int even) {
    return [=](CCurveObject& curve) {
      curve.m_contourFill = fill;
      curve.m_contourEven = even;
      curve.m_contourCount = 5;
      curve.m_contourStep = even ? 15 : 1;
    };
  };
  styles.push_back({"contour", contour(0, 1)});
  styles.push_back({"contour growing", contour(0, 0)});
  styles.push_back({"contour colours", contour(1, 1)});
  for (int distortion = 1; distortion <= 6; ++distortion)
    styles.push_back({"distortion " + QString::number(distortion), [=](CCurveObject& curve) {
                        curve.m_distortionKind = static_cast<DistortionKind>(distortion);
                        curve.m_distortionAmount = distortion < 3 ? 0.8f : distortion < 5 ? 90 : 6;
                        curve.m_distortionAmount2 = distortion < 3 ? 0.5f : 4;
                      }});
  styles.push_back({"repeat", [](CCurveObject& curve) {
                      curve.MoveResizeTo({curve.m_rect.left, curve.m_rect.top, curve.m_rect.left + 30,
                                          curve.m_rect.top + 25});
                      curve.m_repeatKind = RepeatKind::Circular;
                      curve.m_repeatSweep = 60;
                      curve.m_repeatAngle = 360;
                      curve.m_repeatCentre = 3;
                    }});
  styles.push_back({"corners", [](CCurveObject& curve) {
                      curve.RecalcBounds();
                      curve.m_cornerMode = CornerMode::Perspective;
                      curve.m_cornerHandles[0] += PointF{20, 0};
                      curve.m_cornerHandles[1] += PointF{-20, 10};
                    }});
  return Styled(styles);
}

Sheet Solids() {
  std::vector<Style> styles;
  const auto revolve = [&](const char* name, auto change) {
    styles.push_back({name, [=](CCurveObject& curve) {
                        curve.MoveResizeTo({curve.m_rect.left, curve.m_rect.top, curve.m_rect.left + 34,
                                            curve.m_rect.top + 60});
                        curve.m_threeDMode = ThreeDMode::Revolve;
                        curve.m_revolveAngleStep = 5;
                        change(curve);
                      }});
  };
  revolve("revolve", [](CCurveObject&) {});
  revolve("left", [](CCurveObject& curve) { curve.m_revolveLight = 1; });
  revolve("right", [](CCurveObject& curve) { curve.m_revolveLight = 2; });
  revolve("flat", [](CCurveObject& curve) { curve.m_revolveFillMode = 0; });
  revolve("no fill", [](CCurveObject& curve) {
    curve.m_fillOn = false;
    curve.m_revolveAngleStep = 20;
  });
  revolve("quarter turn", [](CCurveObject& curve) { curve.m_revolveEndAngle = 270; });
  revolve("open", [](CCurveObject& curve) { curve.m_closed = false; });
  revolve("leaning", [](CCurveObject& curve) { curve.m_revolveRotateZ = 30; });
  revolve("spiral", [](CCurveObject& curve) {
    curve.m_revolveReserved2 = 2;
    curve.m_revolveEndAngle = 900;
  });
  styles.push_back({"extrusion", [](CCurveObject& curve) {
                      curve.m_threeDMode = ThreeDMode::Extrusion;
                      curve.m_threeDDepth = 20;
                      curve.m_extrudeAngleX = 30;
                      curve.m_extrudeAngleY = 30;
                    }});
  styles.push_back({"blend", [](CCurveObject& curve) {
                      curve.m_threeDMode = ThreeDMode::SteppedBlend;
                      curve.m_threeDDepth = 12;
                    }});
  return Styled(styles);
}

// Handles of each kind that has nodes, with its third anchor selected.
Sheet Nodes() {
  Sheet sheet{{}, 130, 110};
  for (const CurveRow& row : CurveRows()) {
    std::vector<SheetCell> cells;
    for (const bool isClosed : {false, true})
      cells.push_back({QString::fromUtf8(row.name), [=, kind = row.kind](Canvas& canvas, const RectF& cell) {
                         CCurveObject curve = MakeCurve(kind, cell.Inflated(-10, -10), isClosed);
                         if (isClosed) curve.ClosePath();
                         Paint(canvas, curve);
                         curve.DrawNodes(canvas, {.anchor = isClosed ? 0 : 6});
                       }});
    if (sheet.rows.empty() || sheet.rows.back().size() > 6) sheet.rows.emplace_back();
    sheet.rows.back().insert(sheet.rows.back().end(), cells.begin(), cells.end());
  }
  return sheet;
}

// What a trembling hand draws with the mouse, in whole pixels: loops, waves, corners and a fast line.
std::vector<PointF> HandStroke(int kind, const RectF& cell) {
  std::minstd_rand random(kind + 1);
  std::normal_distribution<float> tremble(0, 0.4f);
  const int reports = kind == 3 ? 14 : 150;
  std::vector<PointF> stroke;
  for (int i = 0; i <= reports; ++i) {
    const float t = static_cast<float>(i) / static_cast<float>(reports);
    PointF at{t * 0.8f + 0.1f, 0.5f - 0.4f * std::sin(t * 12)};
    if (kind == 0) at = {t * 0.7f + 0.15f - 0.1f * std::sin(t * 25), 0.5f - 0.3f * std::cos(t * 25)};
    if (kind == 2) at.y = std::abs(std::fmod(t * 4, 2.f) - 1) * 0.8f + 0.1f;
    stroke.push_back(ToFloat(Truncate(PointF{cell.x + at.x * cell.width + tremble(random),
                                             cell.y + at.y * cell.height + tremble(random)})));
  }
  return stroke;
}

Sheet Pencil() {
  Sheet sheet{{}, 160, 70};
  for (const int smoothing : {0, 10, 60, 150}) {
    sheet.rows.emplace_back();
    for (int kind = 0; kind < 4; ++kind)
      sheet.rows.back().push_back(
          {QString("smoothing %1").arg(smoothing), [=](Canvas& canvas, const RectF& cell) {
             const std::vector<PointF> stroke = HandStroke(kind, cell);
             CCurveObject curve(CurveKind::Pencil, PointsOfStroke(stroke, FreehandStyle::For(smoothing, 1)));
             Paint(canvas, curve);
             for (const PointF node : curve.PagePoints()) {
               VectorPath dot;
               dot.AddEllipse(RectF{node.x, node.y, 0, 0}.Inflated(0.8f, 0.8f));
               canvas.Fill(dot, SolidBrush{0xFFFF0000});
             }
           }});
  }
  return sheet;
}

const SheetEntry pencil("curve-pencil", Pencil);
const SheetEntry nodes("curve-nodes", Nodes);
const SheetEntry fills("curve-fills", Fills);
const SheetEntry effects("curve-effects", Effects);
const SheetEntry solids("curve-solids", Solids);
const SheetEntry kinds("curve-kinds", Kinds);

}  // namespace
