#include "document/records/StoredPlace.h"

#include "objects/base/ExtrudeMesh.h"
#include "objects/base/FillHandles.h"
#include "objects/base/FillPainter.h"
#include "objects/text/TextObject.h"
#include "platform/About.h"

namespace {

bool HadFirstTurn(const WarpStyle& warp) {
  return warp.m_firstRotation != 0 || warp.m_firstFlipVertical || warp.m_firstFlipHorizontal;
}

// Copies were made, and tilted, after the turn.
bool IsRepeated(const CDiagramObject& object) {
  return object.m_repeatKind != RepeatKind::None || object.IsTilted();
}

bool IsMirroredFirst(const CDiagramObject& object) { return object.m_objectKind == ObjectKind::Symbol; }

// What is mirrored in one direction before it is turned, turns the other way once it is mirrored last.
void ExchangeOrder(CDiagramObject& object) {
  if (IsMirroredFirst(object) && object.m_flipHorizontal != object.m_flipVertical)
    object.m_rotation = -object.m_rotation;
}

QTransform FlipOf(const TurnStyle& turn) {
  return QTransform::fromScale(turn.m_flipHorizontal ? -1 : 1, turn.m_flipVertical ? -1 : 1);
}

QTransform StoredTurn(const CDiagramObject& object) {
  const RectF frame = ToFloat(object.m_rect);
  const auto* text = dynamic_cast<const CTextObject*>(&object);
  const bool turnsAlone = !object.IsGrouped() || object.m_objectKind == ObjectKind::Calendar;
  const PointF about = text && text->m_alignment != ParagraphAlign::Centre ? PointF{frame.x, frame.Bottom()}
                       : turnsAlone                                        ? frame.Centre()
                                    : ToFloat(object.m_boundsOverrideRect).Centre();
  return About(about, QTransform().rotate(object.m_rotation));
}

// From the frame to where the pulled corners show it, on the page.
QTransform BendOf(const CDiagramObject& object) {
  const PointF origin = object.Origin();
  const auto at = [&](size_t corner) {
    return QPointF(object.m_cornerHandles[corner].x + origin.x, object.m_cornerHandles[corner].y + origin.y);
  };
  QTransform bend;
  if (object.m_cornerMode != CornerMode::Off)
    QTransform::quadToQuad(QPolygonF(ToQRectF(ToFloat(object.m_rect))).sliced(0, 4),
                           QPolygonF(QList<QPointF>{at(0), at(1), at(3), at(2)}), bend);
  return bend;
}

// Corners that were pulled after the object was brought there become those that look the same when they are
// pulled first.
void PullFirst(CDiagramObject& object, const QTransform& there) {
  const bool isPulledLast = object.KeepsPoints() || object.m_objectKind == ObjectKind::TextArt;
  if (object.m_cornerMode == CornerMode::Off || !isPulledLast) return;
  const QTransform bend = there * BendOf(object) * there.inverted();
  const RectF frame = ToFloat(object.m_rect);
  const std::array corners{PointF{frame.x, frame.y}, PointF{frame.Right(), frame.y},
                           PointF{frame.x, frame.Bottom()}, PointF{frame.Right(), frame.Bottom()}};
  for (size_t i = 0; i < corners.size(); ++i)
    object.m_cornerHandles[i] = Mapped(bend, corners[i]) - object.Origin();
}

// Outlines made for a box are mirrored within it, lists of points within the bounds that they have by then.
PointF FlipMiddle(const CDiagramObject& object, const QTransform& turn) {
  if (!object.KeepsPoints()) return ToFloat(object.m_rect).Centre();
  const std::unique_ptr<CDiagramObject> upright = object.Clone();
  upright->OwnTurn() = {};
  upright->Repeat() = {};
  upright->m_cornerMode = CornerMode::Off;
  upright->m_threeDMode = ThreeDMode::None;
  upright->CorrectValues();
  VectorPath outline = upright->BuildOutlinePath();
  outline.Translate(object.Origin().x, object.Origin().y);
  if (!IsMirroredFirst(object)) outline.Transform(turn);
  if (object.m_objectKind == ObjectKind::Curve && object.m_cornerMode != CornerMode::Off) {
    const auto at = [&](size_t corner) { return object.m_cornerHandles[corner] + object.Origin(); };
    outline.Warp(ToFloat(object.m_rect), at(0), at(1), at(2), at(3));
  }
  return outline.Bounds().Centre();
}

// Textures of the library lie still while their object is brought to its place.
void MoveUnderTexture(CDiagramObject& object, PointF middle) {
  const Point texture{object.m_textureOffsetX, object.m_textureOffsetY};
  const PointF before = object.Origin();
  object.MoveMiddleTo(middle);
  const PointF way = object.Origin() - before;
  const auto pixels = [](float units, float scale) {
    return scale > 0 ? Truncate(std::round(units / scale)) : 0;
  };
  object.m_textureOffsetX = texture.x + pixels(way.x, object.m_textureScaleX);
  object.m_textureOffsetY = texture.y + pixels(way.y, object.m_textureScaleY);
}

void TakeTurn(CDiagramObject& object) {
  const QTransform turn = StoredTurn(object);
  const bool isFlipped = object.m_flipHorizontal || object.m_flipVertical;
  const QTransform flip = isFlipped ? About(FlipMiddle(object, turn), FlipOf(object)) : QTransform();
  // Curves are mirrored after their corners were pulled.
  PullFirst(object, IsMirroredFirst(object)                    ? flip * turn
                    : object.m_objectKind == ObjectKind::Curve ? turn
                                                               : turn * flip);
  const PointF frame = ToFloat(object.m_rect).Centre();
  // Spirals stood where their frame did, whatever was turned.
  const PointF middle = object.m_repeatKind == RepeatKind::Spiral ? frame
                        : IsMirroredFirst(object)                 ? Mapped(flip * turn, frame)
                                                                  : Mapped(turn * flip, frame);
  ExchangeOrder(object);
  MoveUnderTexture(object, middle);
  const int degrees = object.m_rotation;
  if (!IsRepeated(object)) return KeepFillOnPage(object, degrees);
  const bool turnsAlong = object.m_fillAxisPlaced || object.m_fillKind == FillKind::PathGradient ||
                          object.m_fillKind == FillKind::RadialSpot;
  if (turnsAlong) KeepFillTurned(object);
  object.m_firstRotation = object.m_rotation;
  object.m_firstFlipHorizontal = object.m_flipHorizontal;
  object.m_firstFlipVertical = object.m_flipVertical;
  object.OwnTurn() = {};
  const PointF way = middle - frame;
  object.m_repeatOffsetX -= Truncate(std::round(way.x));
  object.m_repeatOffsetY -= Truncate(std::round(way.y));
  KeepFillOnPage(object, degrees);
}

// The mean of its outline's points stood where its frame has its middle.
void TakeSolidPlace(CDiagramObject& object) {
  const std::shared_ptr<const ExtrudeMesh> solid = object.ExtrusionMesh();
  if (!solid) return;
  const PointF way = solid->WayOfMeanTo(object.OwnBox().Centre());
  object.MoveBy(Truncate(std::round(way.x)), Truncate(std::round(way.y)));
}

}  // namespace

bool IsStoredOtherwise(const CDiagramObject& object) {
  const TurnStyle& turn = object;
  return object.IsGrouped() || turn != TurnStyle() || HadFirstTurn(object) ||
         object.m_threeDMode == ThreeDMode::Extrusion;
}

void TakeStoredPlace(CDiagramObject& object) {
  // Nobody saw these: charts and tables stand upright, texts can be read, and solids of revolution didn't
  // turn.
  const bool stands = kUprightKinds.Has(object.m_objectKind) || object.m_threeDMode == ThreeDMode::Revolve;
  if (stands) object.OwnTurn() = {};
  if (kReadableKinds.Has(object.m_objectKind)) object.m_flipHorizontal = object.m_flipVertical = false;
  if (!object.ToPage().isIdentity() && object.m_objectKind != ObjectKind::Connector) TakeTurn(object);
  TakeSolidPlace(object);
  // Groups of plain files have no name, only a place.
  const Rect group = std::exchange(object.m_boundsOverrideRect, {});
  if (object.IsGrouped() && object.m_groupName.isEmpty())
    object.m_groupName =
        QStringLiteral("%1 %2 %3 %4").arg(group.left).arg(group.top).arg(group.right).arg(group.bottom);
}

StoredGroups::StoredGroups(const std::vector<ObjectPtr>& objects) {
  QSet<QString> turned;
  for (const ObjectPtr& object : objects) {
    if (!object->IsGrouped()) continue;
    if (object->IsTurned()) turned.insert(object->m_groupName);
    Rect& all = m_groups[object->m_groupName];
    all = all.United(object->GetBoundRect());
  }
  for (const QString& name : turned) m_groups.remove(name);
}

const Rect* StoredGroups::Find(const CDiagramObject& object) const {
  const auto group = m_groups.constFind(object.m_groupName);
  return object.IsGrouped() && group != m_groups.cend() ? &*group : nullptr;
}

std::unique_ptr<CDiagramObject> AsStored(const CDiagramObject& object, const StoredGroups& groups) {
  std::unique_ptr<CDiagramObject> stored = object.Clone();
  const Rect* group = groups.Find(object);
  stored->m_boundsOverride = group != nullptr;
  stored->m_boundsOverrideRect = group ? *group : Rect();
  if (HadFirstTurn(object) && object.ToPage().isIdentity()) {
    stored->m_rotation = object.m_firstRotation;
    stored->m_flipHorizontal = object.m_firstFlipHorizontal;
    stored->m_flipVertical = object.m_firstFlipVertical;
  }
  if (stored->ToPage().isIdentity() && object.m_threeDMode != ThreeDMode::Extrusion) return stored;
  ExchangeOrder(*stored);
  PullFirst(*stored, object.ToPage().inverted());
  const std::unique_ptr<CDiagramObject> read = stored->Clone();
  TakeStoredPlace(*read);
  const PointF way = object.Middle() - read->Middle();
  stored->MoveBy(Truncate(std::round(way.x)), Truncate(std::round(way.y)));
  return stored;
}
