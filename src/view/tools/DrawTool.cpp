#include "view/tools/DrawTool.h"

#include "document/editing/StyleEditing.h"
#include "objects/shape/FloorPlan.h"
#include "objects/shape/ShapeTable.h"
#include "view/KaliqView.h"
#include "view/ToolOptions.h"
#include "view/tools/TextTool.h"

namespace {

// On the page, but no more than so many pixels.
constexpr int kSmallestSide = 5;

bool IsOpening(const ShapeIdentity& identity) {
  return IsWallOpening(FindShapeRow(identity.family, identity.subKind));
}

std::unique_ptr<CDrawObject> CreateShapeFromTool(const ToolOptions& options, const Rect& box) {
  const DrawingStyle& style = options.style;
  auto shape = std::make_unique<CDrawObject>(options.shapeToDraw, box);
  style.GiveLineTo(*shape);
  shape->FillFrame();
  const bool isFloorPlan = shape->m_category == ShapeCategory::FloorPlan;
  shape->m_fillColor = isFloorPlan ? style.floorPlanColor : style.fillColor;
  // Rooms begin with a floor in any case, and in a wall's opening that of the room shows.
  if (style.fillsShapes && !IsOpening(options.shapeToDraw) && !IsRoom(*shape))
    TakeFillColor(*shape, style.fillColor);
  return shape;
}

bool IsCircle(const ShapeIdentity& identity) {
  return identity == ShapeIdentity{ShapeCategory::Shapes, ShapeFamily::Basic, 3};
}

}  // namespace

float DrawTool::SmallestSide() const {
  return std::min(static_cast<float>(kSmallestSide), m_view.PageLength(kSmallestSide));
}

Rect DrawTool::BoxTo(PointF at) const {
  Rect box;
  const ShapeIdentity& identity = Options().shapeToDraw;
  if (IsCircle(identity)) {
    const float radius = Distance(m_from, at);
    box = Truncate(RectF{m_from.x, m_from.y, 0, 0}.Inflated(radius, radius));
  } else {
    const Point from = Truncate(m_from), to = Truncate(at);
    box = Rect{from.x, from.y, to.x, to.y}.Upright();
    CDrawObject shape(identity, box);
    shape.FillFrame();
    const bool isEven = !shape.m_fillsFrame || CDrawObject::IsNearlyEven(box.Width(), box.Height());
    if (const int side = std::min(box.Width(), box.Height()); isEven && shape.KeepsForm()) {
      box.left += (box.Width() - side) / 2;
      box.top += (box.Height() - side) / 2;
      box.right = box.left + side;
      box.bottom = box.top + side;
    }
  }
  // What is too thin lies about the place where it began, so that walls from one point meet.
  const int thinnest = JoinsOthers() ? kSmallestSide : std::max(Truncate(SmallestSide()), 1);
  const auto isTooThin = [&](int side) { return side < thinnest || (side == thinnest && JoinsOthers()); };
  if (isTooThin(box.Width())) {
    box.left = Truncate(m_from.x) - thinnest / 2;
    box.right = box.left + thinnest;
  } else if (isTooThin(box.Height())) {
    box.top = Truncate(m_from.y) - thinnest / 2;
    box.bottom = box.top + thinnest;
  }
  return box;
}

void DrawTool::DrawTo(PointF at) {
  const ShapeIdentity& identity = Options().shapeToDraw;
  if (!IsOpening(identity)) {
    Rect box = BoxTo(at);
    const ShapeRow* row = FindShapeRow(identity.family, identity.subKind);
    const bool isSlanting = std::min(box.Width(), box.Height()) > kSmallestSide,
               rises = (at.x < m_from.x) != (at.y < m_from.y);
    // Slanting walls run the way that they are drawn.
    TurnStyle turn;
    turn.m_flipVertical = isSlanting && rises && row && row->paint.isStraightWall;
    if (const int taller = box.Height() - box.Width(); taller > 0 && row && row->paint.isAlwaysLying) {
      // On whole units its lines are sharp.
      box = {box.left - (taller + 1) / 2, box.top + taller / 2, box.right + taller / 2,
             box.bottom - taller / 2};
      turn.m_rotation = 90;
    }
    return Draw(box, turn);
  }
  const CDrawObject opening = OpeningInWall(identity, Truncate(m_from), Truncate(at), ActivePage().State(),
                                            ActivePage().Properties().drawingScale, m_view.HitReach());
  Draw(opening.m_rect, opening.OwnTurn());
}

void DrawTool::Draw(const Rect& box, const TurnStyle& turn) {
  std::unique_ptr<CDrawObject> shape = CreateShapeFromTool(Options(), box);
  shape->OwnTurn() = turn;
  // It is one and the same object while it is drawn, but its place in a plan follows from where it ends.
  if (!m_shape.isEmpty()) shape->m_id = m_shape;
  m_step->StartOver();
  m_shape = m_step->Add(std::move(shape)).m_id;
  m_step->Select(m_shape);
  m_step->Show();
}

bool DrawTool::JoinsOthers() const { return Options().shapeToDraw.category == ShapeCategory::FloorPlan; }

// The first click has placed what a plan is made of.
bool DrawTool::DoubleClick(const ToolEvent& event) { return JoinsOthers() || EditTextAt(m_view, event.at); }

void DrawTool::Begin(const ToolEvent& press) {
  m_from = press.at;
  m_step.emplace(ActivePage());
  if (!JoinsOthers()) return;
  const ShapeIdentity& identity = Options().shapeToDraw;
  if (IsOpening(identity)) return DrawTo(m_from);
  // The symbol appears with the press, as large as the thing is in the plan's scale.
  const Point from = Truncate(m_from), size = SizeInPlan(identity, ActivePage().Properties().drawingScale);
  Draw({from.x, from.y, from.x + size.x, from.y + size.y});
}

void DrawTool::Drag(const ToolEvent& move) {
  if (m_step && !m_step->IsOpen()) GiveUp();
  if (!m_step) return;
  const bool isOut = move.IsDragFrom(m_view.ToDevice(m_from)) && Truncate(move.at) != Truncate(m_from);
  // A hand that trembles over a click doesn't take the size away that the press gave.
  m_isDragged = m_isDragged || (isOut && (!JoinsOthers() || Distance(m_from, move.at) > SmallestSide()));
  if (!m_isDragged) return;
  if (isOut) return DrawTo(move.at);
  // Back at its start nothing is left of it.
  m_step->StartOver();
  m_step->Show();
}

void DrawTool::End(const ToolEvent& release) {
  Drag(release);
  if (!m_step) return;
  const bool hasDrawn = m_step->Commit();
  GiveUp();
  if (!hasDrawn) PickAt(release);
}

bool DrawTool::GiveUp() {
  const bool wasDrawing = m_step.has_value();
  m_step.reset();
  m_shape.clear();
  m_isDragged = false;
  return wasDrawing;
}
